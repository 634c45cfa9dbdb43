/*
 * Shows the stars of a battle result and, on a click after a victory, explains them in a tooltip
 * that fades by itself.
 */
#include "ui/battles/ClearGradeStars.h"

#include "engine/Tween.h"

namespace game {

void ClearGradeStars::Bind(GUIDisplay& window) {
    Listen(window, m_part->btn_GradeRoot, [this, &window] {
        if (m_hasWon) Explain(window);
    });
}
void ClearGradeStars::Explain(GUIDisplay& window) {
    // The handle counts as set while the tooltip runs, so further clicks don't restart it. Full
    // marks or an empty text need no explanation.
    if (m_grade < Part::kMost && !m_isMute && !m_explaining) m_explaining = window.run(ShowToolTip());
}

void ClearGradeStars::ShowAlways(bool won, int grade, const std::string& explanation) {
    Show(won, grade, explanation);
    // Must follow Show, which hides the root after a defeat.
    m_part->go_GradeRoot->setActive(true);
}
void ClearGradeStars::Show(bool won, int grade, const std::string& explanation) {
    // A tooltip still running would otherwise appear over the new result.
    m_explaining.stop();
    m_grade = grade;
    m_hasWon = won;
    m_part->lbl_ToolTip->text = explanation;
    m_isMute = explanation.empty();
    m_part->go_GradeRoot->setActive(won);
    m_part->go_ToolTip->object().setActive(false);
    for (int i = 0; i < Part::kMost; ++i) m_part->go_Grades[static_cast<std::size_t>(i)]->setActive(i < grade);
}

Routine ClearGradeStars::ShowToolTip() {
    constexpr double kFade = 0.5, kShown = 3;
    SceneObject& tip = m_part->go_ToolTip->object();
    co_await seconds(1);
    tip.setActive(true);
    m_part->go_ToolTip->alpha = 0;
    fade(&tip, 1, kFade);
    // Counts from the start of the fade-in, so the tip is fully visible for 2.5 of these 3
    // seconds.
    co_await seconds(kShown);
    fade(&tip, 0, kFade);
    co_await seconds(kFade);
    tip.setActive(false);
}

}  // namespace game
