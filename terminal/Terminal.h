// The text view that ./run shows: prints the game as a player reads it, once the screen has settled. Everything that
// can be touched has a number, which stays the same as long as its window is open.
//     Terminal terminal([](const std::string& line) { std::cout << line << std::endl; });
//     terminal.Update();    // after each frame
//     terminal.Press("3");  // a line that the player has typed
// This class takes the player's lines. Seeing prints the screen, Hearing tells what doesn't show there, and Finger
// touches things; they share a Turn.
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
    // line: the number or the words of a thing, or a command. "help" lists the commands.
    void Press(std::string_view line);
    bool Offers(std::string_view thing) const;  // it can be touched, and the result of the last touch is printed
    bool IsAtHome() const { return m_isAtHome; }
    bool IsAsking() const;    // a window waits for a touch
    bool HasChoices() const;  // even if nothing has to be touched, as in the base
    bool IsResting() const;   // at home, with nothing to wait for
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
    void SeekWords();  // touches what the player has named, once it appears
    void TellMissing(const std::string& words);

    Printer m_print;
    ClientChanges m_changes;
    Turn m_turn;
    Hearing m_hearing;
    Seeing m_seeing;
    Finger m_finger;
    double m_readAt = 0;
    bool m_isOutdated = false;  // a frame has passed since the last reading
    bool m_isAtHome = false;
    bool m_isLeaving = false;        // "back" waits for the window that the last touch opens
    bool m_isToldOfLeaving = false;  // the player knows that another "back" asks whether to leave the game
};

}  // namespace game
