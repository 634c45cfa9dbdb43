// Shown while the player aims a skill: a tap on it gives the skill up, and so does a finger that aims and comes here.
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
    void Grow(float speed);  // 0: not yet
    Bound<UIButtonEx> m_button;
    Bound<Animator> m_animator;
};

}  // namespace game
