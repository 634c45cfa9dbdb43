// Prints the screen once it has settled, and then what changes on it. After a touch, it prints the result, or tells why
// there is none.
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
    static constexpr double kMoving = 5;  // seconds to wait for a screen that still moves after a touch

    using Printer = std::function<void(const std::string& line)>;
    Seeing(Printer print, Hearing& hearing, Turn& turn) : m_print(std::move(print)), m_hearing(hearing), m_turn(turn) {}

    void Read(const std::string& price);         // price: of what the game may ask the player to pay for
    void Show();                                 // prints what is due
    void ShowAgain() { m_shown.shape.clear(); }  // prints the whole screen once it has settled
    void ShowNow();                              // even if the screen isn't complete
    bool ShowChangedNumbers();                   // false: there are none
    void ExpectMore();                           // news may change what the player has in front of him
    void ExpectAnswer(bool isTouched);           // what the player hadn't read before the touch is no answer to it

    const Seen& Now() const { return m_seen; }
    const Choices& Offered() const { return m_choices; }
    bool LeafTo(std::string_view words) { return m_choices.LeafTo(words, m_seen); }

    bool IsSettled() const { return m_now.isSettled; }
    bool IsRead() const { return m_now.shape == m_shown.shape; }
    bool IsFrontRead() const;     // changes beside it, such as new reports, wait until the player looks again
    bool HasNewWindow() const;    // one that the player hasn't seen yet
    bool HasCome() const;         // such a window has opened by itself
    bool IsAboutAnother() const;  // the front window has changed its subject since the player read it
    double FrontChangedAt() const { return m_now.frontChangedAt; }
    std::optional<double> TakeGoneAt() { return std::exchange(m_now.goneAt, {}); }  // when a window closed by itself

private:
    void Follow();  // notes what has changed, and when
    bool IsOpening();
    bool IsMoving();
    bool ShowEarly();
    void ShowAll();
    void Answer();  // tells what came of a touch, or why nothing did
    std::string WhyNothingCame();
    Lines Draw();

    Printer m_print;
    Hearing& m_hearing;
    Turn& m_turn;
    Seen m_seen;
    Choices m_choices;
    bool m_isLooking = false;     // the player wants to see the screen even if it isn't complete
    bool m_isToldOfRest = false;  // has been told that an empty line prints the rest again
    std::string m_unread;         // the screen at the last touch, if it hadn't been printed yet

    struct {                                // the screen as it is
        std::string shape, numbers, front;  // texts without numbers; texts without clocks; FrontOf()
        double changedAt = 0, numbersChangedAt = 0, frontChangedAt = 0;
        std::optional<double> goneAt;
        bool isWaiting = false, isSettled = false;
        int playingWindow = 0;  // the front window when the current animation began
        engine::Vec3 place;     // in the middle of the view
    } m_now;
    struct {  // the screen as the player last read it
        Lines lines;
        // place: which main screen it was; subject: what the front window was about
        std::string place, shape, front, subject;
        // window: the latest that the player knows of; titleOf: one of which he only knows the title
        int window = 0, titleOf = 0;
        bool isEarly = false;     // printed during an animation that may change it
        bool isInFlight = false;  // printed before rewards had reached their counters
    } m_shown;
};

}  // namespace game
