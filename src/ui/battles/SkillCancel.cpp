#include "ui/battles/SkillCancel.h"

#include "core/scene/AnimatorExtension.h"
#include "world/battle/BattleSkillManager.h"

namespace game {

void SkillCancel::Bind(GUIDisplay& window) {
    m_animator->ignoresTimeScale = true;  // the battle is paused while the player aims
    Listen(window, m_button, [] {
        if (BattleSkillManager::CanCancel()) BattleSkillManager::ClearSkillController();
    });
    auto& touches = m_button->object().getOrAdd<TouchEvents>();
    touches.onDragOver.add({window, [this](SceneObject* dragged) {
                                Grow(1);
                                // Wherever the finger goes from here, the skill isn't fired.
                                if (dragged != &m_button->object()) BattleSkillManager::IsCancelHeld = true;
                            }});
    touches.onDragOut.add({window, [this](SceneObject*) {
                               m_animator->speed = 1;
                               AnimatorExtension::Play(m_animator, "gui_battlebottom_skillcancel_sizedown", false);
                           }});
}
void SkillCancel::Grow(float speed) {
    m_animator->play("gui_battlebottom_skillcancel_sizeup");
    m_animator->speed = speed;
}
void SkillCancel::Refresh() {
    const bool isShown = BattleSkillManager::CanCancel();
    if (isShown && !m_button->active()) Grow(0);  // resets the size: the last aim may have ended on the button
    Show(m_button, isShown);
}

}  // namespace game
