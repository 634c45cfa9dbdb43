/*
 * Turns the remaining battle time into two labels and an animation. It may run in every frame,
 * since the labels and the animation are touched only when the remaining second has changed.
 */
#include "ui/battles/BattleClock.h"

#include <utility>

#include "core/scene/AnimatorExtension.h"
#include "core/text/Format.h"
#include "data/shown/FontColor.h"
#include "world/battle/BattleManager.h"

namespace game {

bool BattleClock::Refresh() {
    const bool hasEnd = BattleManager::GetGameOverMSTime() > 0;
    m_minute->object().setActive(hasEnd);
    m_second->object().setActive(hasEnd);
    const std::int64_t left = BattleManager::GetRemainBattleTime();
    // The exchange stores the new second and returns the old one. With 125 seconds left the labels
    // become 02 and 05.
    if (!hasEnd || left == std::exchange(m_left, left)) return hasEnd;
    const FONT_COLOR color = m_look == TurnsRed && IsRed() ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1;
    const std::string_view minutes = m_look == TurnsRed ? "{0:D2}:" : "{0:D2}";
    m_minute->text = Util::MakeLabelColorBBCodeText(*Format(minutes, left / 60 % 60), color);
    m_second->text = Util::MakeLabelColorBBCodeText(*Format("{0:D2}", left % 60), color);
    if (Beats() || IsWarning()) {
        m_animator->play(m_beat);
    } else if (m_look == TurnsRed) {  // the previous battle may have ended during a beat
        AnimatorExtension::Play(m_animator, "fx_ui_battletimer_label_idle", false);
    }
    return true;
}
bool BattleClock::IsWarning() {
    // Arms the warning down to second 30, where IsRed also holds, so it fires there; at 29 the
    // flag is already set.
    if (m_left >= kRedFrom) m_isWarned = false;
    return m_look == White && IsRed() && !std::exchange(m_isWarned, true);
}

}  // namespace game
