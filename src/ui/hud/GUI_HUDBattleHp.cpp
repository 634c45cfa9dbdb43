/*
 * Draws a unit's health in one of three forms and decides when it may be seen. ShowHealth writes
 * the values for each new parameter, while OnLoop works out the transparency each frame. Gauges
 * and soldier counts fade by the time since the last change, which ShowHealth sets back to zero.
 * The sliding gauge leaves that clock alone and fades by tweens that SetForceShow starts on events
 * of the battle.
 */
#include "ui/hud/GUI_HUDBattleHp.h"

#include <algorithm>

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/Tween.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleObject.h"

namespace game {
using enum EnumHPBarType;

static constexpr double kFullFor = 2, kGoneAfter = 3;  // seconds since the last change
static constexpr Color kFull{1, 1, 1, 1}, kEmpty{1, 0, 0, 1};

// Gives the index in HPBAR_GROUP, or -1 for looks that are drawn by another group. Callers must
// test for -1 before they use it as an index.
static int GaugeOf(EnumHPBarType look) {
    switch (look) {
        case HPB_WIDTH_5:
            return 0;
        case HPB_WIDTH_10:
            return 1;
        case HPB_WIDTH_20:
            return 2;
        case HPB_ARENA_BASE:
            return 3;
        default:
            return -1;
    }
}

void GUI_HUDBattleHp::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDBattleHp::ShowHealth);
    ReceiveGameEvent(&GUI_HUDBattleHp::OnWave);
    ReceiveGameEvent(&GUI_HUDBattleHp::OnFilm);
}
void GUI_HUDBattleHp::OnOpened(const Param&) {
    m_isForced = m_isSeen = m_isGone = m_isFilmed = false;
    for (int i = 0; i < static_cast<int>(HPBAR_GROUP.size()); ++i) {
        HPBAR_GROUP.objectAt(static_cast<std::size_t>(i)).setActive(i == GaugeOf(m_param.look));
    }
    HPBAR_UNIT.object().setActive(m_param.look == HPB_UNIT);
    HPBAR_UNIT_LERP.object().setActive(IsSliding());
    if (!IsSliding()) return;
    cancelTweens(HPBAR_UNIT_LERP.object());
    // The player's own sliding gauge is there from the start; an enemy's stays transparent until
    // SetForceShow fades it in.
    HPBAR_UNIT_LERP->widget_HP->alpha = m_param.isOurs ? 1 : 0;
    HPBAR_UNIT_LERP->health.Set(1);
}

void GUI_HUDBattleHp::ShowHealth() {
    const BattleHealth& health = m_param.health;
    const float part = BattleGauge{health.cur, health.max}.Ratio01();
    m_shownTime = 0;
    if (IsSliding()) return ShowSliding(part);
    if (m_param.look == HPB_UNIT) {
        Util::SpriteTo(HPBAR_UNIT->spr_BG, m_param.isOurs ? "win_battle_hp_01" : "win_battle_hp_02");
        HPBAR_UNIT->progress_HP->value = part;
        HPBAR_UNIT->lbl_Count->text = health.curCount > 0 ? std::to_string(health.curCount) : "";
        // Without living soldiers the clock jumps to its end, so OnLoop makes the plate
        // transparent at once instead of holding it for two seconds.
        if (health.curCount < 1) m_shownTime = kGoneAfter;
        return;
    }
    if (GaugeOf(m_param.look) < 0) return;
    const Gauge& gauge = HPBAR_GROUP[static_cast<std::size_t>(GaugeOf(m_param.look))];
    gauge.progress_HP->value = part;
    // The tint runs from red to white: at half health it is {1, 0.5, 0.5, 1}.
    gauge.spr_Foreground->color = lerp(kEmpty, kFull, part);
    gauge.lbl_SquadIdx->text = m_param.squad < 0 ? "" : std::to_string(m_param.squad + 1);
    Show(gauge.go_SquadIdxBG, m_param.squad >= 0);
}

// A bar over a hidden unit would tell where the unit is.
void GUI_HUDBattleHp::OnLoop() {
    const auto* const unit = dynamic_cast<const BattleObject*>(WorldObject());
    const bool isHidden = unit && !unit->IsVisible() && !unit->IsDying();
    // This hides the whole plate without touching the alpha of its groups, so a running fade isn't
    // lost. A dying unit still shows its bar even if it isn't visible.
    all->alpha = isHidden || (m_isFilmed && IsSliding()) ? 0 : 1;
    if (IsSliding()) return;
    const bool isSelected = unit && unit->IsSelected() && m_param.isOurs;
    const bool isForced = GaugeOf(m_param.look) >= 0 && (m_isForced || isSelected);
    m_shownTime = isForced ? 0 : m_shownTime + frame().delta;
    // Fully opaque for the first 2 seconds, then fading over one more: at 2.5 seconds (3 - 2.5) /
    // (3 - 2) gives 0.5. Clamping covers the time before and after.
    const auto alpha = clamp01(static_cast<float>((kGoneAfter - m_shownTime) / (kGoneAfter - kFullFor)));
    HPBAR_UNIT->widget_HP->alpha = alpha;
    for (const Gauge& gauge : HPBAR_GROUP) {
        gauge.widget_HP->alpha = alpha;
        gauge.widget_SquadIdx->alpha = m_param.isOurs ? alpha : 0;
    }
}
bool GUI_HUDBattleHp::IsVisibleCondition() const {
    // Sliding gauges and an arena base's gauge skip the test of the screen position.
    return IsSliding() || m_param.look == HPB_ARENA_BASE || BillboardDisplay::IsVisibleCondition();
}

// Explore battles

void GUI_HUDBattleHp::ShowSliding(float part) {
    Sliding& shown = *HPBAR_UNIT_LERP;
    constexpr float kLow = 0.5f;
    const Color low = Util::HexStringToColor(CLIENT_CONST_INFO::EXPLOREBATTLE_LOWHEALTH_COLOR).value_or(kFull);
    shown.spr_Foreground->color = !m_param.isOurs ? kEmpty : part <= kLow ? low : kFull;
    // A report that doesn't change the health must not start the slide again.
    if (part != shown.health.Part()) {
        shown.health.SlideTo(part, {.front = CLIENT_CONST_INFO::HPGAGUEDELAY_FIRSTTIME,
                                    .back = CLIENT_CONST_INFO::HPGAGUEDELAY_SECONDTIME});
    }
    // An enemy's gauge first appears when he is hurt but alive. One who falls from full health in
    // a single blow never triggers it here.
    if (!m_param.isOurs && !m_isSeen && 0 < part && part < 1) SetForceShow(true);
}
void GUI_HUDBattleHp::SetForceShow(bool show) {
    m_isForced = show;
    // The flag above is set for every look, since OnLoop reads it for the plain gauges; the tweens
    // below are for the sliding one alone.
    if (!IsSliding() || m_isGone) return;
    constexpr double kFade = 0.3;
    m_isSeen = true;
    // Hiding an enemy's gauge is final: m_isGone then turns away later calls until the plate is
    // opened anew. The player's own can come back.
    const bool isLast = !m_param.isOurs && !show;
    SceneObject& shown = HPBAR_UNIT_LERP.object();
    cancelTweens(shown);
    fade(&shown, show ? 1 : 0, kFade).delay(isLast ? tweenAlphaDelay_Enemy : 0.0f);
    m_isGone = isLast;
}
bool GUI_HUDBattleHp::UnitDeadProc() {
    SetForceShow(false);
    // Set after the call, because SetForceShow would return before starting the fade if the flag
    // were already set.
    m_isGone = true;
    return IsSliding();
}
void GUI_HUDBattleHp::OnWave(const BATTLE_EXPLOREBATTLE_WAVE_NOTIFY& wave) {
    if (wave.IsStart) SetForceShow(wave.StageState == EnumStageState::STAGE_WAVESPAWN);
}
void GUI_HUDBattleHp::OnFilm(const BATTLE_CAM_ANIM_STATE& film) {
    m_isFilmed = film.IsStarted;
    if (!m_isFilmed && IsSliding()) SetForceShow(true);
}

static const Named<GUI_HUDBattleHp> s_named;

}  // namespace game
