/*
 * Drives the upper bar from three sources: OnLoop for progress and visibility, a repeated check
 * for the star conditions, and events for waves and pauses. OnOpened resets the state of the last
 * battle and picks the progress bar by wave count; the first spawning wave then lets ShowAdvance
 * move it. A boss enters through two static functions. ActiveBossAppear runs a warning that
 * finally sets m_isBossThere, upon which OnLoop replaces the progress bar by the boss's gauge, and
 * ShowBossHealth feeds that gauge.
 */
#include "ui/battles/GUI_BattleSuppressionTop.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "engine/Named.h"
#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "model/missions/StageText.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/ExploreClearGrade.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/effects/SceneEffects.h"

namespace game {

using ExploreStage::StageKind, ExploreStage::StageRow;

void GUI_BattleSuppressionTop::OnBuilt() {
    using Me = GUI_BattleSuppressionTop;
    Draws(&Me::ShowStage);
    cancel.Bind(*this);
    BindControlEvent(btn_pause, &Me::OnClickPause);
    BindControlEvent(btn_speed, &Me::OnClickSpeed);
    BindControlEvent(btn_ClearGrade, &Me::OnClickConditions);
    BindControlEvent(btn_autoSkill, &Me::OnClickAutoSkill);
    ReceiveGameEvent(&Me::OnWave);
    ReceiveGameEvent(&Me::OnPaused);
    Every(400ms, &Me::CheckConditions);
}

// Whether one of the stage's waves brings a boss.
static bool HasBoss() {
    // Follows the tables from stage to waves to spawns to units and stops at the first boss. A
    // missing row at any step counts as having none.
    const auto* const stage = StageRow();
    if (!stage) return false;
    const auto& table = COMMON_EXPLOREBATTLE_WAVE_INFO::Instance();
    const auto isBoss = [](const ObjID& unit) { return unit.Category() == EnumCategory::Boss; };
    return std::ranges::any_of(stage->Waves, [&](std::uint32_t wave) {
        const auto* const row = table.GetWAVE(wave);
        return row && std::ranges::any_of(row->Spawns, [&](std::uint32_t kind) {
                   const auto* const spawn = table.GetSPAWN(kind);
                   return spawn && std::ranges::any_of(spawn->Unit, isBoss);
               });
    });
}
// Backward squads finish at point 0 instead of the highest one, so the bar's direction, its final
// point and the computed progress all depend on this.
static bool IsBackward() {
    return ExploreStage::Current().StageType == EnumStageType::Backward;
}

void GUI_BattleSuppressionTop::OnOpened(const Param&) {
    ShowAtOnce();
    const auto* const row = CLIENT_EXPLOREBATTLE_INFO::Instance().GetSTAGE(StageKind());
    // Kind 0 passes without an error and simply leaves the bar without a way.
    if (!row && StageKind() != 0) QDebug::LogError("Invalid Stage KIND - {0}", StageKind());
    // The cast gives both branches the common type Way*. Any wave count other than 2 or 3 gives
    // null, and both progress bars stay hidden.
    m_way = row && row->WaveCount == 2 ? static_cast<Way*>(&*stage2) : row && row->WaveCount == 3 ? &*stage3 : nullptr;
    m_hasBoss = HasBoss();
    m_isOnItsWay = m_isBossThere = false;
    // Makes ShowAdvance choose a unit again and measure its start and end anew; the old values
    // belong to the last battle.
    m_followed = nullptr;
    for (Way* const way : {static_cast<Way*>(&*stage2), static_cast<Way*>(&*stage3)}) {
        Show(way->prg_stage, way == m_way);
        way->prg_stage->value = 0;
        way->prg_stage->object().localScale.x = IsBackward() ? -1 : 1;  // the bar fills in the squads' direction
        for (const Way::Point& point : way->points) {
            Util::SpriteTo(point.spr_wavepoint, "SPR_ICON_WAVE_ING");
            Show(point.ani_wavepoint, false);
        }
    }
    // Has to follow the loop, which gives every point the ordinary icon. With three points the
    // boss is marked at index 2, or at 0 when the stage runs backward.
    if (m_way && m_hasBoss) {
        const std::size_t last = IsBackward() ? 0 : m_way->points.size() - 1;
        Util::SpriteTo(m_way->points[last].spr_wavepoint, "SPR_ICON_WAVE_BOSS");
    }
    for (const Condition& condition : conditions) {
        Show(condition.ani_clearGrade_Line, false);
        condition.ani_clearGrade_Star->reset();
    }
    m_isListOpen = true;
    ani_ClearGradeTap->play("fx_ui_condition_open");
    Show(go_BattleWarning, false);
    // With no boss remembered, the next health report loads a portrait and starts from a full
    // gauge.
    m_boss = {};
    boss->health.Set(1);
    OnPaused({});
    ShowSpeed();
    ShowAutoSkill();
}
void GUI_BattleSuppressionTop::OnClosed(bool) {
    autoSkillEffect.Show("");
}
void GUI_BattleSuppressionTop::ShowStage() {
    lbl_StageDesc->text = Util::StageTitle(StageKind());
    lbl_autoSkill->text = Util::Text("COMMON_UI_EXPLORE_BUTTON_SKILL_AUTO");
    const auto* const stage = StageRow();
    for (std::size_t i = 0; i < conditions.size(); ++i) {
        // Slots beyond the stage's conditions are switched off, and all of them if the stage has
        // no row.
        const bool isWanted = stage && i < stage->ClearCondition.size();
        conditions.objectAt(i).setActive(isWanted);
        if (!isWanted) continue;
        constexpr int kBeside = 10;
        Label& text = *conditions[i].lbl_ClearGradeCondition;
        text.text = Util::ClearConditionText(stage->ClearCondition[i]);
        // Measured after the text is set, so that the line fits the current language: a printed
        // width of 120.7 gives 120 + 10 = 130.
        conditions[i].tex_ConditionLine->width = static_cast<int>(text.printedSize().x) + kBeside;
    }
}

void GUI_BattleSuppressionTop::OnLoop() {
    clock.Refresh();
    cancel.Refresh();
    Show(btn_autoSkill, !BattleSkillManager::IsAiming() && !BattleManager::Info().IsAutoSkillBlocked);
    if (m_isOnItsWay) ShowAdvance();
    // Progress bar and boss gauge exclude each other through the same flag.
    if (m_way) Show(m_way->prg_stage, !m_isBossThere);
    boss.object().setActive(m_isBossThere);
    // Copies the front bar's present value in each loop, so the line moves along with a slide
    // instead of jumping to its end.
    boss->prg_BossHPGauge_Line->value = boss->prg_BossHPGauge_Bar->value.operator const float&();
    Show(boss->obj_HpDownFx, boss->health.IsFalling());
}

// How far the squads have come

static BattleObject* FirstOfSquads() {
    for (const ObjID& unit : BattleContainer::Instance().GetFirstLiveUnits(BattleManager::GetPlayerTeamSide())) {
        // Live units without a battle object are passed over. If none has one, the caller gets
        // null and tries again in the next loop.
        if (auto* const view = WBattleObjContainer::FindBattleObject(unit)) return view;
    }
    return nullptr;
}
static float GoalOf(const BattleObject& unit, std::size_t wave) {
    const BattleInfo& battle = BattleManager::Info();
    std::int32_t type = 0;
    // Starts at zero, so the result is 0 if the call leaves it untouched.
    Vec3 goal{0, 0, 0};
    BattleAPI::Battle_GetUnitGoalPointPos(&battle.CombatID, &battle.PlayerID, &type, &goal, unit.UnitID,
                                          static_cast<std::int32_t>(wave));
    return goal.x;
}
void GUI_BattleSuppressionTop::ShowAdvance() {
    const EnumStageType way = ExploreStage::Current().StageType;
    if (!m_way || (way != EnumStageType::Forward && way != EnumStageType::Backward)) return;
    // One unit is kept, because m_from and m_to are its own goals; measuring another unit against
    // them would make the bar jump.
    if (!m_followed) {
        m_followed = FirstOfSquads();
        if (!m_followed) return;
        m_from = GoalOf(*m_followed, 0);
        m_to = GoalOf(*m_followed, m_way->points.size() - 1);
    }
    // Equal ends would divide by zero below.
    if (m_from == m_to) return;
    const float part = (m_followed->Position().x - m_from) / (m_to - m_from);
    // From 10 to 50, a unit at 20 has covered 0.25. Backward squads start at the m_to end, where
    // part is 1, so 1 - part lets their bar begin at 0 as well. The clamp covers units standing
    // outside the two goals.
    m_way->prg_stage->value = clamp01(IsBackward() ? 1 - part : part);
}
void GUI_BattleSuppressionTop::OnWave(const BATTLE_EXPLOREBATTLE_WAVE_NOTIFY& wave) {
    if (wave.StageState != EnumStageState::STAGE_WAVESPAWN) return;
    // Set before the check for a way, and stays set until the window is opened again.
    m_isOnItsWay = true;
    if (!m_way) return;
    // A negative index becomes a huge one and matches no point, which hides every marker.
    const auto here = static_cast<std::size_t>(wave.PosGroupIndex);
    const std::size_t last = IsBackward() ? 0 : m_way->points.size() - 1;
    for (std::size_t i = 0; i < m_way->points.size(); ++i) {
        const Way::Point& point = m_way->points[i];
        // Only the marker of the reported wave stays visible, so the end effect of the previous
        // one disappears with the next report.
        Show(point.ani_wavepoint, i == here);
        if (i != here) continue;
        if (wave.IsStart) {
            point.ani_wavepoint->play("fx_ui_wavepoint_loop");
        } else if (!m_hasBoss || i != last) {
            // Skipped for the final point of a stage with a boss, which keeps its boss icon.
            Util::SpriteTo(point.spr_wavepoint, "SPR_ICON_WAVE_END");
            point.ani_wavepoint->play("fx_ui_wavepoint_end");
        }
    }
}

// Conditions for the stars

void GUI_BattleSuppressionTop::CheckConditions() {
    if (!BattleManager::IsPlaying()) return;  // the units may not be there yet
    Util::ExploreBattle_ClearGradeCondition([this](int index, bool isMet) {
        const auto at = static_cast<std::size_t>(index);
        // The visible line doubles as the memory that a condition has failed. The clips therefore
        // play once, and a struck condition stays struck until OnOpened hides the line.
        if (isMet || at >= conditions.size() || conditions[at].ani_clearGrade_Line->active()) return;
        Show(conditions[at].ani_clearGrade_Line, true);
        conditions[at].ani_clearGrade_Line->play("fx_ui_label_line");
        conditions[at].ani_clearGrade_Star->play("fx_ui_star_close 1");
    });
}
void GUI_BattleSuppressionTop::OnClickConditions() {
    TellControl();
    m_isListOpen = !m_isListOpen;
    ani_ClearGradeTap->play(m_isListOpen ? "fx_ui_condition_open" : "fx_ui_condition_close");
}

// Pause, speed, and whether heroes use their skills by themselves

void GUI_BattleSuppressionTop::OnClickPause() {
    const auto* const stage = StageRow();
    if (!stage) return;
    // A tutorial can't be paused from here; the player gets a message, and TellControl isn't
    // reached.
    if (stage->Type == EnumExploreBattleType::Tutorial) {
        ToastMessage::Show(Util::Text("E_EXPLORE_TUTORIAL_ALREADY"));
        return;
    }
    TellControl();
    // The icons aren't touched here but in OnPaused, so they also follow pauses that start
    // elsewhere.
    BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_MSGBOX);
}
void GUI_BattleSuppressionTop::OnPaused(const PAUSE_BATTLE& event) {
    Show(spr_pauseIcon, !event.pause);
    Show(spr_playIcon, event.pause);
}
void GUI_BattleSuppressionTop::OnClickSpeed() {
    // The speed can't be changed during a pause.
    if (BattleManager::IsPauseBattle()) return;
    TellControl();
    BattleManager::CirculateTimeScale();
    ShowSpeed();
}
void GUI_BattleSuppressionTop::ShowSpeed() {
    Show(btn_speed, !BattleManager::Info().IsBattleSpeedControlBlocked);
    // Lit only when the stored speed equals the maximum exactly; slower steps all look the same.
    Show(spr_speedSeleted,
         LocalData::BattleTimeScale.Value() == static_cast<float>(COMMON_BATTLE_VALUE::BATTLE_TIME_MAX_SCALE));
}
void GUI_BattleSuppressionTop::OnClickAutoSkill() {
    TellControl();
    // The stored value means paused, hence the negations here and in ShowAutoSkill.
    LocalData::PauseCombatAutoSkill_ExploreBattle = !LocalData::PauseCombatAutoSkill_ExploreBattle;
    ShowAutoSkill();
}
void GUI_BattleSuppressionTop::ShowAutoSkill() {
    const bool fires = !LocalData::PauseCombatAutoSkill_ExploreBattle;
    Show(obj_autoSkillSelect, fires);
    autoSkillEffect.Show(fires ? Defines::FX_TOGGLEUI_EXPLOREBATTLE : "");
}

// The boss

static GUI_BattleSuppressionTop* OpenedBar() {
    // Null without a scene, without the window or while it is closed. Both static functions rely
    // on this to do nothing then.
    const GUIScene* const scene = GUIScene::Instance();
    auto* const bar = scene ? scene->GetDisplay<GUI_BattleSuppressionTop>() : nullptr;
    return bar && bar->IsOpened() ? bar : nullptr;
}
void GUI_BattleSuppressionTop::ActiveBossAppear() {
    auto* const bar = OpenedBar();
    // The handle keeps a second call from starting another warning on top of the first.
    if (bar && !bar->m_warning) bar->m_warning = bar->run(bar->WarnOfBoss());
}
// Length of the animator's longest clip in seconds.
static float LengthOf(const Animator& animator) {
    float length = animator.clips.empty() ? Animator::kStandInLength : 0;
    for (const auto& [name, clip] : animator.clips) length = std::max(length, clip.length);
    return length;
}
// Music comes first, then after a delay the rest of the bar fades out and the warning appears for
// the length of its clip. The light is optional and is skipped if the scene has none.
Routine GUI_BattleSuppressionTop::WarnOfBoss() {
    Raise(ID::BGM_PLAY, USE_BGM_EVENT{BGMSound(Defines::BGM_EXPLORE_BATTLE, 0.3f, 0.3f, 0.5f, true)});
    co_await seconds(BattleWarningDelay);
    FadeOutAll();
    Show(go_BattleWarning, true);
    const SceneObject* const light = findObject("Directional light");
    if (auto* const flickering = light ? light->get<MapDirectionLightFlickering>() : nullptr) {
        flickering->PlayLight_Flickering();
    }
    co_await seconds(LengthOf(*ani_BattleWarning));
    // Set before the fade-in, so that the bar comes back with the boss's gauge in place of the
    // progress bar.
    m_isBossThere = true;
    FadeInAll();
    Show(go_BattleWarning, false);
}

void GUI_BattleSuppressionTop::ShowBossHealth(const ObjID& unit, float part, bool bySkill) {
    auto* const bar = OpenedBar();
    if (!bar) return;
    const Boss& shown = *bar->boss;
    // Stores the new boss and compares it with the former one in a single step. Only a change
    // loads a portrait and refills the gauge, so the first report slides down from 1.
    if (std::exchange(bar->m_boss, unit) != unit) {
        const auto* const row = COMMON_UNIT_BOSS_INFO::Instance().GetTABLE(static_cast<std::int64_t>(unit.KIND()));
        const auto* const look =
            row ? COMMON_UNIT_PUBLIC_INFO::Instance().GetTABLE(static_cast<std::int64_t>(row->PublicInfoKIND))
                : nullptr;
        if (look) Util::SpriteTo(shown.spr_BossFace, look->RoundPortraitSpriteKey);
        bar->boss->health.Set(1);
    }
    // Repeated reports of the same health must not start the slide again.
    if (part == shown.health.Part()) return;
    // Only a loss shakes the gauge: 0.8 to 0.6 shakes and slides, 0.6 to 0.7 only slides.
    if (part < shown.health.Part()) {
        shown.ani_BossProgressbar->play(bySkill ? "fx_ui_gauge_shake_p" : "fx_ui_gauge_shake_l");
    }
    bar->boss->health.SlideTo(
        part, {.front = CLIENT_CONST_INFO::HPGAGUEDELAY_FIRSTTIME, .back = CLIENT_CONST_INFO::HPGAGUEDELAY_SECONDTIME});
}

static const Named<GUI_BattleSuppressionTop> s_named;

}  // namespace game
