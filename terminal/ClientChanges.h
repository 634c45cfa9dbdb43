// Prints a line for each change in the client, for its developers: stages, connection, data, windows by their class
// names, marches, fights. "details" in ./run shows them.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"
#include "engine/Frame.h"

namespace game {

class ClientChanges {
public:
    using Printer = std::function<void(const std::string& line)>;
    explicit ClientChanges(Printer print) : m_print(std::move(print)) {}

    bool areTold = false, arePlayingTold = false;  // the second: also effects and sounds, as they begin
    void Update();                                 // after each frame
    double SecondsSinceLast() const;               // a client that goes long without a change is stuck

private:
    void NoteChange();
    void Print(std::string_view about, const std::string& text);
    // Prints the text if more than its numbers has changed. `part` separates several parts of one subject.
    void Show(std::string_view about, const std::string& text, std::string_view part = {});
    void ShowState();
    void ShowMarches();
    void ShowBattle();
    void ShowPlaying();
    void ShowProgress();
    void ShowWindows();

    Printer m_print;
    std::map<std::string, std::string, std::less<>> m_shown;
    std::map<int, std::string> m_windows, m_shownWindows;
    engine::Frame m_last;  // the one in which something last changed
    double m_restedBefore = 0;
    bool m_isAway = false;
    std::vector<engine::Ref<engine::Component>> m_playing;
};

}  // namespace game
