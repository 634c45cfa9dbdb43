/*
 * Fills two labels from text keys, plays the title in, holds it for playTime seconds, plays it out
 * and closes the window.
 */
#include "ui/battles/GUI_BattleIntro.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_BattleIntro::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_BattleIntro::ShowTexts);
    aniTitle->ignoresTimeScale = true;  // the battle may be paused meanwhile
}
void GUI_BattleIntro::ShowTexts() {
    const auto text = [this](std::size_t at) {
        return at < m_param.TextValues.size() ? Util::Text(m_param.TextValues[at]) : std::string();
    };
    lblTitle->text = text(0);
    lblBody->text = text(1);
}
void GUI_BattleIntro::OnOpened(const Param&) {
    // A run left from an earlier opening would otherwise reach its Close and shut the window
    // during the new one.
    m_directing.stop();
    m_directing = run(Direct());
}
Routine GUI_BattleIntro::Direct() {
    co_await Play(aniTitle, "gui_battleintro_start");
    co_await realSeconds(m_param.playTime);
    co_await Play(aniTitle, "gui_battleintro_end");
    Close();
}

static const Named<GUI_BattleIntro> s_named;

}  // namespace game
