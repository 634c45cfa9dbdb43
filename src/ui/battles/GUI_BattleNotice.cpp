/*
 * Shows three independent things over a battle: a gain of points, a skip button and an aiming
 * hand. OnLoop compares the hero now aiming with the one last explained and starts or stops the
 * Guide routine on a change. SetGuide and RemoveGuide just edit the map, and the next OnLoop acts
 * on it.
 */
#include "ui/battles/GUI_BattleNotice.h"

#include <utility>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

void GUI_BattleNotice::OnBuilt() {
    aniSkillGuide->ignoresTimeScale = true;  // the battle is paused while the player aims
    BindControlEvent(btnSkip, [this] {
        if (m_skip) m_skip();
    });
}
void GUI_BattleNotice::OnOpened(const Param&) {
    goLPEffect->setActive(false);
    goSkillGuide->setActive(false);
    m_guides.clear();
    m_guided = 0;
    OfferSkip({});
}

Routine GUI_BattleNotice::TellGain(int percent) {
    goLPEffect->setActive(true);
    lblDesc->text = Util::TextFormat("BATTLE_UI_TAKE_FEVERPOINT", percent);
    // Hiding is left to the callback, because this routine is done before the animation is.
    AnimatorExtension::Play(animator, "gui_battlenotice", true,
                            {*this, [this](bool) { goLPEffect->setActive(false); }});
    co_await seconds(animator->state().length / 2);
}

// Skipping a film

void GUI_BattleNotice::OfferSkip(std::function<void()> skip) {
    m_skip = std::move(skip);
    Show(btnSkip, bool(m_skip));
}
bool GUI_BattleNotice::OnKeyDown(Key key) {
    if (key != Key::Escape || !m_skip) return false;
    // The callback leaves the member before it runs, so a second Escape finds nothing to skip and
    // the callback may itself call OfferSkip.
    std::exchange(m_skip, nullptr)();
    return true;
}

// The hand that shows how to aim

void GUI_BattleNotice::SetGuide(const BattleSkillGuide& guide) {
    m_guides[guide.HeroKind] = guide;
    m_guided = -1;  // shows the new guide even if the player is aiming already
}
static std::int64_t AimingHero() {  // the hero's kind; 0: no skill is being aimed
    const auto squad = BattleSkillManager::IsAiming() ? BattleSkillManager::GetSquadID() : std::nullopt;
    if (!squad) return 0;
    return static_cast<std::int64_t>(
        BattleContainer::Instance().FindHeroID(BattleManager::GetPlayerTeamSide(), *squad).KIND());
}
void GUI_BattleNotice::OnLoop() {
    const auto guide = m_guides.find(AimingHero());
    const std::int64_t now = guide == m_guides.end() ? 0 : guide->first;
    // Stores the new kind and compares it with the old one in one step, so frames without a change
    // leave the running hand alone.
    if (now == std::exchange(m_guided, now)) return;
    m_guiding.stop();
    goSkillGuide->setActive(false);
    // Guide takes its own copy, so it can go on after the map entry is replaced or erased.
    if (now != 0) m_guiding = run(Guide(guide->second));
}

static bool IsDrawn() {  // aimed along a line
    const EnumInvokeType type = BattleSkillManager::GetInvokeType();
    return type == EnumInvokeType::INVOKE_DRAG_DIRECTION || type == EnumInvokeType::INVOKE_DRAG_VERTICAL;
}
Routine GUI_BattleNotice::Guide(BattleSkillGuide guide) {
    constexpr std::string_view kPress = "gui_battlenotice_skillguide_start", kRest = "gui_battlenotice_skillguide_idle",
                               kRelease = "gui_battlenotice_skillguide_end";
    const bool isDrawn = IsDrawn();
    // A skill that isn't drawn has the same start and end, so the hand stays in place.
    const auto line = [&] {
        return isDrawn ? BattleSkillManager::GetGuideEffectPos() : std::pair(guide.Position, guide.Position);
    };
    while (!line()) co_await nextFrame();
    const auto [from, to] = *line();
    const auto place = [&](float part) { goSkillGuide->setPosition(GUIWorkspace::PlaceOf(lerp(from, to, part))); };
    goSkillGuide->setActive(true);
    goSkillGuide->localScale = Vec3(guide.Scale);
    for (;; co_await realSeconds(0.75)) {
        place(0);
        co_await Play(aniSkillGuide, isDrawn ? kPress : kRest);
        // Runs the curve on real time: with a Duration of 2, 0.5 seconds passed reads it at 0.25.
        // A Duration of 0 skips the loop and its division.
        for (double passed = 0; passed < guide.Duration; passed += frame().realDelta) {
            place(guide.CurveData.at(static_cast<float>(passed) / guide.Duration));
            co_await nextFrame();
        }
        place(1);
        if (!isDrawn) co_await Play(aniSkillGuide, kPress);
        co_await Play(aniSkillGuide, kRelease);
    }
}

static const Named<GUI_BattleNotice> s_named;

}  // namespace game
