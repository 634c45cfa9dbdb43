// What ./run shows: a line whenever something changes that the client really holds, and by number the buttons of the
// topmost window. Who types a number touches that button, as a finger would.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"
#include "engine/Frame.h"

namespace game {
class GUIDisplayBase;

class Terminal {
public:
    using Printer = std::function<void(const std::string& line)>;
    explicit Terminal(Printer print) : m_print(std::move(print)) {}

    void Update();  // after each frame
    // Its number, or what stands on it; "buy 6001" for what the shop offers; "listen" to be told of each effect and
    // sound. "/DebugOn" and the like go to the chat.
    void Press(std::string_view button);
    bool Offers(std::string_view button) const;  // now
    bool IsAtHome() const { return m_isAtHome; }
    bool IsAsking() const;                // a window waits for a touch
    bool HasChoices() const;              // which it may also leave alone, as in the home base
    double SecondsWithoutChange() const;  // a client that is long without one gets no further

private:
    struct Choice {
        std::string name;
        std::function<bool()> touch;  // false when something lies above it
        bool canWait = false;         // of the main screen: nothing depends on it
    };
    static std::vector<Choice> ButtonsOf(const GUIDisplayBase& window);
    static std::vector<Choice> ChoicesInWorld();
    static std::vector<Choice> ChoicesAtWeapon();
    static std::vector<Choice> ChoicesOfTopmost();

    void Print(std::string_view about, const std::string& text);
    // Unless only its numbers have changed. What has several parts shows each on its own.
    void Show(std::string_view about, const std::string& text, std::string_view part = {});
    void ShowState();
    void ShowMarches();
    void ShowBattle();
    void ShowPlaying();
    void ShowProgress();
    void ShowWindows();
    void ShowChoices();
    void ShowStuck();
    void ShowHome();
    void ShowShop();
    static void Buy(std::string_view product);

    Printer m_print;
    std::map<std::string, std::string, std::less<>> m_shown;
    std::map<int, std::string> m_windows, m_shownWindows;
    std::vector<Choice> m_choices;
    std::string m_question, m_shownQuestion, m_stuck;
    double m_askedSince = 0;
    engine::Frame m_changed;  // the one in which something last did
    bool m_isAtHome = false, m_isAway = false;
    std::int64_t m_gold = -1;
    bool m_isListening = false;
    std::vector<engine::Ref<engine::Component>> m_playing;
};

}  // namespace game
