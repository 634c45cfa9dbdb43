// What the player sees: the screen is printed once it has settled, and then what changes on it. What comes of his touch
// shows there, or he hears why nothing does.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Math.h"
#include "terminal/Choices.h"
#include "terminal/Page.h"
#include "terminal/Screen.h"

namespace game {

class Hearing;
struct Turn;

class Seeing {
public:
    static constexpr double kMoving = 5;  // seconds after a touch in which he waits for a screen that still moves

    using Printer = std::function<void(const std::string& line)>;
    Seeing(Printer print, Hearing& hearing, Turn& turn) : m_print(std::move(print)), m_hearing(hearing), m_turn(turn) {}

    void Read(const std::string& price);         // of what he may be asked to pay for
    void Show();                                 // as far as it is time for that
    void ShowAgain() { m_shown.shape.clear(); }  // once what comes of his touch is there
    void ShowNow();                              // though it may not be complete
    bool ShowChangedNumbers();                   // false: there are none
    void ExpectMore();                           // news may be about what he has in front of him
    void ExpectAnswer(bool isTouched);           // which what he hasn't read yet is not

    const Seen& Now() const { return m_seen; }
    const Choices& Offered() const { return m_choices; }
    bool LeafTo(std::string_view words) { return m_choices.LeafTo(words, m_seen); }

    bool IsSettled() const { return m_now.isSettled; }
    bool IsRead() const { return m_now.shape == m_shown.shape; }
    bool IsFrontRead() const;     // what only changes beside it, such as new reports, is shown when he looks again
    bool HasNewWindow() const;    // which he hasn't seen yet
    bool HasCome() const;         // one, by itself
    bool IsAboutAnother() const;  // than what he has read
    double FrontChangedAt() const { return m_now.frontChangedAt; }
    std::optional<double> TakeGoneAt() { return std::exchange(m_now.goneAt, {}); }  // a window, by itself

private:
    void Follow();  // what changes
    bool IsOpening();
    bool IsMoving();
    bool ShowEarly();
    void ShowAll();
    void Answer();  // who waits for what comes of his touch
    Lines Draw();

    Printer m_print;
    Hearing& m_hearing;
    Turn& m_turn;
    Seen m_seen;
    Choices m_choices;
    bool m_isLooking = false;     // he wants to see what there is, even if it isn't complete
    bool m_isToldOfRest = false;  // how he sees again what he has read
    std::string m_unread;         // what lay before him when he touched, if he wasn't shown it yet

    struct {                                // the screen as it is
        std::string shape, numbers, front;  // its words without numbers, or without clocks; what he must know of
        double changedAt = 0, numbersChangedAt = 0, frontChangedAt = 0;
        std::optional<double> goneAt;
        bool isWaiting = false, isSettled = false;
        int playingWindow = 0;  // in front when nothing may be touched
        engine::Vec3 place;     // in the middle of the view
    } m_now;
    struct {  // and as he has read it
        Lines lines;
        std::string place, shape, front, subject;  // whose main screen it was; what he had in front of him
        int window = 0, titleOf = 0;               // which he has seen, or knows of; of which he knows the title alone
        bool isEarly = false;                      // something still played, which may change what it shows
        bool isInFlight = false;                   // its counters hadn't yet what he has won
    } m_shown;
};

}  // namespace game
