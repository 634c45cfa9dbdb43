/*
 * Fades all opened bars in or out together and lets their subclasses hide or show themselves. Each
 * bar keeps the handle of its running fade, which is stopped before another one starts, so that an
 * old fade can't finish late and switch the bar back in.
 */
#include "ui/battles/BattleBar.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "ui/system/GUIScene.h"

namespace game {

static std::vector<BattleBar*> OpenedBars() {
    const GUIScene* const scene = GUIScene::Instance();
    if (!scene) return {};
    return scene->FindAllDisplays<BattleBar>([](const BattleBar& bar) { return bar.IsOpened(); });
}
void BattleBar::TellControl() {
    Raise(ID::BATTLE_CONTROL);
}

Wait BattleBar::FadeInAll() {
    for (BattleBar* const bar : OpenedBars()) {
        bar->m_fading.stop();
        bar->m_fading = bar->run(bar->FadeIn());
    }
    // The bars are looked up again at each check, so one that closes during its fade doesn't hold
    // up the caller. Without a scene the wait is over at once.
    return until(
        [] { return std::ranges::none_of(OpenedBars(), [](const BattleBar* bar) { return bool(bar->m_fading); }); });
}
void BattleBar::FadeOutAll() {
    for (BattleBar* const bar : OpenedBars()) bar->FadeOut();
}

void BattleBar::SetIn(bool isIn) {
    m_isIn = isIn;
    SetHoldCtrlEvent(!isIn);
}
void BattleBar::Hide() {
    SetIn(false);
    aniFade->play(m_in);
    // Speed 0 freezes the bar in its fade-in state. Both fades set the speed back to 1, or they
    // would stand still.
    aniFade->speed = 0;
}
void BattleBar::ShowAtOnce() {
    m_fading.stop();
    SetIn(true);
    aniFade->play(m_in, 0, 1);
}
Routine BattleBar::FadeIn() {
    aniFade->speed = 1;
    co_await Play(aniFade, m_in);
    SetIn(true);
}
void BattleBar::FadeOut() {
    m_fading.stop();
    SetIn(false);
    aniFade->speed = 1;
    AnimatorExtension::Play(aniFade, m_out, false);
}

}  // namespace game
