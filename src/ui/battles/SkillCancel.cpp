#include "ui/battles/SkillCancel.h"

#include "core/scene/AnimatorExtension.h"
#include "world/battle/BattleSkillManager.h"

namespace game {

void SkillCancel::Bind(GUIDisplay& window) {
    m_animator->ignoresTimeScale = true;  // the battle stands still meanwhile
    Listen(window, m_button, [] {
        if (BattleSkillManager::CanCancel()) BattleSkillManager::ClearSkillController();
    });
    auto& touches = m_button->object().getOrAdd<TouchEvents>();
    touches.onDragOver.add({window, [this](SceneObject* dragged) {
                                AnimatorExtension::Play(m_animator, "gui_battlebottom_skillcancel_sizeup", false);
                                // Wherever the finger goes from here, the skill isn't fired.
                                if (dragged != &m_button->object()) BattleSkillManager::IsCancelHeld = true;
                            }});
    touches.onDragOut.add({window, [this](SceneObject*) {
                               AnimatorExtension::Play(m_animator, "gui_battlebottom_skillcancel_sizedown", false);
                           }});
}
void SkillCancel::Refresh() {
    Show(m_button, BattleSkillManager::CanCancel());
}

}  // namespace game
