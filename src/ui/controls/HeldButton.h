// A button that does one thing when it is tapped and another while it is held. Releasing a held button isn't a tap.
//     HeldButton btnLevelUp{"btnLevelUp"}, btnSkill{"btnSkill"};
//     btnLevelUp.Repeat(*this, [this](int repeats) { … }, {});  // called again and again while held; 0: a tap
//     btnSkill.Bind(window, {.tapped = [this] { Fire(); }, .held = [this] { Explain(); }, .released = …});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/Controls.h"

namespace game {

class HeldButton : WindowPart {
public:
    struct Answers {
        std::function<void()> tapped, held;
        std::function<void()> released = {};  // called when a held button is released
    };
    struct Pace {
        std::chrono::milliseconds patience{500}, interval{100};  // before the first repetition, and between them
    };
    explicit HeldButton(const char* name) : button(name) {}
    void Bind(GUIDisplay& window, Answers answers);
    void Repeat(GUIDisplay& window, std::function<void(int repeats)> work, const Pace& pace,
                std::string_view sfxID = kClickSound);

    Bound<UIButtonEx> button;

private:
    void Begin(GUIDisplay& window, std::function<void()> tapped, std::function<Routine()> hold, std::string_view sfxID);
    Routine WaitAndTell();
    Routine RepeatWhileHeld(Pace pace);

    Answers m_answers;
    std::function<void(int)> m_work;
    RoutineHandle m_holding;
    bool m_wasHeld = false;  // stays set until the next press
};

}  // namespace game
