// What ./run shows: the game as a player reads it, printed once it has settled, and everything that he can touch under
// a number that stays the same as long as its window does.
//     Terminal terminal([](const std::string& line) { std::cout << line << std::endl; });
//     terminal.Update();    // after each frame
//     terminal.Press("3");
// It takes what he types. The rest is done by his senses, which share his turn: Seeing.h, Hearing.h and Finger.h.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "terminal/ClientChanges.h"
#include "terminal/Finger.h"
#include "terminal/Hearing.h"
#include "terminal/Seeing.h"
#include "terminal/Turn.h"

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
    bool IsReadingDue() const;
    void CatchUp();  // with all that has happened since the last reading
    void Read();
    bool IsStuck() const;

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

    void Touch(const Thing& thing, std::string_view words);
    void SeekWords();  // which nothing has yet
    void TellMissing(const std::string& words);

    Printer m_print;
    ClientChanges m_changes;
    Turn m_turn;
    Hearing m_hearing;
    Seeing m_seeing;
    Finger m_finger;
    double m_readAt = 0;
    bool m_isOutdated = false;  // another frame has passed since then
    bool m_isAtHome = false;
    bool m_isLeaving = false;        // what he has touched, once it is there
    bool m_isToldOfLeaving = false;  // where "back" leads, since he typed anything else
};

}  // namespace game
