// What ./run shows: a line whenever something changes that the client really holds, and by number the buttons of the
// topmost window. Who types a number touches that button, as a finger would.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Object.h"

namespace engine {
class UIButtonBase;
}

namespace game {

class GUIDisplayBase;

class Terminal {
public:
    using Printer = std::function<void(const std::string& line)>;
    explicit Terminal(Printer print) : m_print(std::move(print)) {}

    void Update();  // after each frame
    void Press(std::string_view number);
    bool IsAtHome() const { return m_isAtHome; }
    bool IsAsking() const;                                   // a window waits for a touch
    const std::string& WhyStuck() const { return m_stuck; }  // empty while the client goes on

private:
    struct Waiting {
        std::string what;
        double since = 0;  // seconds; 0 once it was named
    };

    void Print(std::string_view about, const std::string& text);
    void Show(std::string_view about, const std::string& text);  // unless only its numbers have changed
    void ShowState();
    void ShowProgress();
    void ShowWindows();
    void ShowButtons();
    void ShowWorks();
    void ShowHome();

    Printer m_print;
    std::map<std::string, std::string, std::less<>> m_shown;
    std::map<int, std::string> m_windows;  // the open ones by their number
    std::vector<engine::Ref<engine::UIButtonBase>> m_buttons;
    std::map<std::string, Waiting, std::less<>> m_works;
    std::string m_stuck;
    double m_askedSince = 0;
    bool m_isAtHome = false;
};

}  // namespace game
