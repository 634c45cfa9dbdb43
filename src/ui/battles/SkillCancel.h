// The button that cancels a skill while the player aims it: by a tap, or when the finger that aims is dragged onto it.
//     SkillCancel cancel{"go_SkillCancel"};
//     cancel.Bind(*this);  // in OnBuilt
//     cancel.Refresh();    // in each frame
#pragma once
#include "engine/Animator.h"
#include "ui/controls/Controls.h"

namespace game {

class SkillCancel : WindowPart {
public:
    explicit SkillCancel(const char* name) : m_button(name), m_animator(name) {}
    void Bind(GUIDisplay& window);
    void Refresh();
    UIButtonEx* operator->() const { return m_button.get(); }

private:
    void Grow(float speed);  // 0: stays small
    Bound<UIButtonEx> m_button;
    Bound<Animator> m_animator;
};

}  // namespace game
