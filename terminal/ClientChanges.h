// A line for each change that the client goes through, for who develops it: stages, connection, data, windows by the
// names of their classes, marches, fights. "details" in ./run shows them.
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

    bool areTold = false, arePlayingTold = false;  // the second: each effect and sound as it begins
    void Update();                                 // after each frame
    double SecondsSinceLast() const;               // a client that is long without one gets no further

private:
    void NoteChange();
    void Print(std::string_view about, const std::string& text);
    // Unless only its numbers have changed. What has several parts shows each on its own.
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
