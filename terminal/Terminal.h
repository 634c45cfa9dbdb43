// What ./run shows: the game as a player reads it, printed once it has settled, and everything that he can touch under
// a number that stays the same as long as its window does.
//     Terminal terminal([](const std::string& line) { std::cout << line << std::endl; });
//     terminal.Update();    // after each frame
//     terminal.Press("3");
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/time/Time.h"
#include "engine/Math.h"
#include "terminal/Choices.h"
#include "terminal/ClientChanges.h"
#include "terminal/Page.h"
#include "terminal/Screen.h"
#include "terminal/news/News.h"

namespace game {

class Terminal {
public:
    using Printer = std::function<void(const std::string& line)>;
    explicit Terminal(Printer print);

    void Update();  // after each frame
    // The number or the words of a thing, or a command; "help" tells which there are.
    void Press(std::string_view typed);
    bool Offers(std::string_view thing) const;  // it can be touched, and what came of the last touch is on the screen
    bool IsAtHome() const { return m_isAtHome; }
    bool IsAsking() const;    // a window waits for a touch
    bool HasChoices() const;  // which it may also leave alone, as in the home base
    bool IsResting() const;   // nobody waits for anything there
    double SecondsWithoutChange() const { return m_changes.SecondsSinceLast(); }

private:
    // What he hears
    void Print(std::string_view about, const std::vector<std::string>& words);
    void Tell(const std::string& news);  // what comes of a touch, or by itself
    void TellToWait();
    void TellNotices();
    void TellNews();
    void TakeRefusal();
    void TellRefusal();
    void CheckStuck();

    // The screen
    bool IsReadingDue() const;
    void CatchUp();  // with all that has happened since the last reading
    void Read();
    void Follow();  // what changes on it
    bool IsOpening();
    bool IsMoving();
    bool HasCome() const;  // a window by itself, which he hasn't seen yet
    void ShowScreen();     // once it has settled
    bool ShowEarly();
    void ShowAll();
    void ShowAgain() { m_shown.shape.clear(); }  // once what comes of his touch is there
    bool ShowChangedNumbers();
    void Answer();  // who waits for what comes of his touch
    Lines Draw();

    // What he types
    struct Command {
        std::string_view name, arguments, help;
        void (Terminal::*run)(std::string_view arguments);
    };
    static const Command kCommands[];
    const Command* FindCommand(std::string_view typed, bool isOffered) const;
    void Help(std::string_view);
    void Look(std::string_view);
    void Back(std::string_view);
    void Buy(std::string_view product);
    void Details(std::string_view);
    void Listen(std::string_view);
    void ShowExample(std::string_view words);
    void Await();
    bool Write(std::string_view typed);
    void TellWritten(std::string_view typed, std::string_view before, std::string_view now,
                     const engine::SceneObject* field);
    void SeekWords();  // which nothing has yet
    void TellMissing(const std::string& words);

    // What he touches
    void Touch(const Thing& thing);
    void TryTouch();  // until it can be reached
    bool WakesScreen();
    bool IsAnotherNow(const Thing& thing) const;
    bool RefusesPrice(const Thing& thing);  // in his place
    void TellToLeave(const Thing& thing);

    Printer m_print;
    ClientChanges m_changes;
    std::vector<std::unique_ptr<News>> m_news = AllNews();
    Seen m_seen;
    double m_readAt = 0;
    bool m_isOutdated = false;  // another frame has passed since then
    Choices m_choices;
    bool m_isAtHome = false;
    std::string m_stuck;

    struct {                                // the screen as it is
        std::string shape, numbers, front;  // its words without numbers, or without clocks; what he must know of
        double changedAt = 0, numbersChangedAt = 0, frontChangedAt = 0;
        std::optional<double> goneAt;  // a window, by itself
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

    std::vector<std::string> m_notices;  // the game's own, which he has before him
    std::set<std::string> m_posters;
    std::string m_whyClosed;  // a window, by itself, since he typed
    std::string m_refusal;
    double m_refusedAt = 0;

    double m_typedAt = 0, m_toastEnd = 0;  // the second: of what was told when he typed
    TimeSpan m_sentBefore{};               // the last request when he typed or touched
    std::string m_sought;                  // words that nothing has yet
    std::string m_unread;                  // what lay before him when he touched, if he wasn't shown it yet
    std::string m_whyNothing;              // comes of what he has typed, if nothing else does
    bool m_isAwaited = true;               // he has typed, and wants to see what comes of it
    bool m_hasHeard = false;               // of something since he typed
    bool m_isRenumbered = true;
    bool m_isLooking = false;        // he wants to see what there is, even if it isn't complete
    bool m_isLeaving = false;        // what he has touched, once it is there
    bool m_isToldToWait = false;     // until there is something to touch again
    bool m_isToldOfLeaving = false;  // where "back" leads, since he typed anything else
    bool m_isToldOfRest = false;     // how he sees again what he has read

    struct Touched {
        std::string name, words, subject;             // the second: which he typed for it
        const engine::SceneObject* object = nullptr;  // only compared
        std::optional<std::int64_t> price;
        double at = 0;
    } m_touched;
    std::optional<Thing> m_wanted;  // what he touches, until it can be reached
    std::optional<Thing> m_again;   // what he has touched, as long as nothing came of it
    std::optional<Thing> m_slider;  // which his next line moves
    bool m_isWantedAgain = false;   // soon after the last time
    std::string m_price;            // what the last button said that he may have to pay for
    std::string m_warning;          // which the last thing came with
    double m_wokenAt = 0;           // the screen
};

}  // namespace game
