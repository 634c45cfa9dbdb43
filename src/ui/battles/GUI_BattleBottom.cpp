/*
 * Refills the hero buttons and the aiming guide from the battle's current state on each loop while
 * the bar is active, and lets events bring skill points, selections, pauses and network changes.
 * Two settings in LocalData, PauseCombatAutoSkill and BattleSkillCommandable, are flipped by
 * clicks and drawn by ShowAutoSkill. Sliding parts run as routines whose handles are kept, so that
 * a new slide can stop the one before it. Announced point gains wait in m_gains, which one
 * TellGains routine empties in order. Status effects gather in m_statuses until OnClosed destroys
 * them.
 */
#include "ui/battles/GUI_BattleBottom.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "model/User.h"
#include "net/NetGame.h"
#include "ui/battles/GUI_BattleNotice.h"
#include "ui/battles/fx_ui_passiveinfo.h"
#include "ui/chat/ChattingBars.h"
#include "ui/controls/UIEffect.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/tooltips/ToolTip.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/effects/EffectManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::string_view kAutoTargetIdle = "fx_ui_battlebottom_skill_autotarget_activation_idle";

static bool IsTargetLocked() {  // below this castle level, heroes always choose their own targets
    return User::CastleLevel() < COMMON_CONST_INFO::BATTLE_AUTO_SKILL_LOCK_LEVEL;
}

void GUI_BattleBottom::OnBuilt() {
    using Me = GUI_BattleBottom;
    Draws(&Me::ShowPause);
    cancel.Bind(*this);
    BindControlEvent(btnAutoSkill, &Me::OnClickAutoSkill);
    BindControlEvent(autoTarget->btnAutoSkillTarget, &Me::OnClickAutoSkillTarget);
    BindControlEvent(btnPause, &Me::OnClickPause);
    ReceiveGameEvent(&Me::OnSkillPoints);
    ReceiveGameEvent(&Me::OnSkillUsed);
    ReceiveGameEvent(&Me::OnHeroSelected);
    ReceiveGameEvent(&Me::OnPaused);
    ReceiveGameEvent(&Me::OnNetwork);
    // The switch slides at its usual speed even when the battle's time scale has changed.
    autoTarget->animator->ignoresTimeScale = true;
}
void GUI_BattleBottom::OnOpened(const Param&) {
    // Below the lock level, a choice saved earlier must not stay in force, so it is reset before
    // ShowAutoSkill reads it.
    if (IsTargetLocked()) LocalData::BattleSkillCommandable = false;
    // A simple replay has no hero bar. OnLoop and OnSkillPoints test the same object and then do
    // nothing, so hiding it here switches them off as well.
    Show(goBottom, BattleManager::Info().ReplayMode != EnumReplayMode::Simple);
    // Puts the target switch straight into its final state, without the slide that a click plays.
    autoTarget.object().setActive(LocalData::PauseCombatAutoSkill);
    autoTarget->animator->play(kAutoTargetIdle);
    ShowAutoSkill();
    // Events tell only of changes, so both handlers are called by hand to give the icons a state
    // from the start.
    OnPaused({});
    OnNetwork({NetGame::Instance().PingChecker().PingState()});
    Util::OpenChattingBar();
    Hide();
}
void GUI_BattleBottom::ShowPause() {
    Show(btnPause, !GameFlow::IsInForcedTutorial());
}
void GUI_BattleBottom::OnClosed(bool) {
    Util::CloseChattingBar();
    scope.Show("");
    // The routine has to stop before its queue is cleared: TellGains pops the front entry after
    // its waits and relies on that entry still being there.
    m_telling.stop();
    m_gains.clear();
    // The list is emptied first and the effects are destroyed from the moved copy, so m_statuses
    // never holds destroyed ones.
    for (const auto& status : std::exchange(m_statuses, {})) ResourcesEx::Destroy(status);
}

// The heroes

void GUI_BattleBottom::OnLoop() {
    if (!goBottom->active()) return;
    std::vector<SkillRow> rows = SkillRows();
    std::ranges::reverse(rows);  // the first squad stands at the right
    // Glows are hidden for dead heroes, and also while the bar itself is not in.
    for (SkillRow& row : rows) row.glows = row.isAlive && IsIn();
    // Rows are matched to buttons by squad. ButtonOf searches these same rows, so a hero has no
    // button until this has run with that hero among them.
    sheetSkill->ShowItems<HeroButton>(std::move(rows), &SkillRow::squad);
    ShowAiming();
}

void GUI_BattleBottom::HeroButton::OnInitialized() {
    SkillButton::OnInitialized();
    anim->ignoresTimeScale = true;  // the battle is paused while the player aims
}
// Works out what has changed by comparing the row with what the gauges still show, so the gauges
// must be written after those comparisons.
void GUI_BattleBottom::HeroButton::OnUpdatedBlock(const SkillRow& row) {
    SkillButton::OnUpdatedBlock(row);
    // The portrait and rarity depend on the hero alone, so they are set only when the button gets
    // another item. A hero missing from the table gets an empty portrait and no rarity effect.
    if (ChangedItem()) {
        const auto* const hero =
            COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(row.hero->UnitID.KIND()));
        Util::SpriteTo(spr_Hero, hero ? hero->BattlePortraitSpriteKey : "");
        rarity.Show(hero ? Util::GetHeroRareEffectKey(hero->Rare, Util::HeroCard::Battle) : "");
    }
    const bool isReady = row.points >= 1;
    Show(go_FX_Root, row.glows);
    // Plays once, when the gauge becomes full. If it goes from 0.8 to 1, slid_LP still reads 0.8
    // here and the effect runs; on the next update it reads 1 and nothing happens. A button that
    // has just received another hero is left out, since its old gauge value belonged to someone
    // else.
    if (isReady && slid_LP->value < 1 && !ChangedItem())
        run(PlayUIEffect(go_FX_Root, std::string(Defines::FX_ON_SKILLPOINT_FULL_KEY)));
    if (const SceneObject* const glow = ready.Show(isReady ? Defines::FX_SKILL_ICON_ACTIVE_KEY : "")) {
        // The glow is created from a key and brings its own animators, so they have to be told
        // separately to run on while the battle is paused.
        for (Animator* const animator : glow->getAll<Animator>(true)) animator->ignoresTimeScale = true;
    }
    slid_LP->value = row.points;
    slid_HP->value = row.health;
    Show(goSilence, row.isSilent);
    for (Sprite* const sprite : btnSkill.button->object().getAll<Sprite>(true)) sprite->grayscale = !row.isAlive;
    // A dead hero's icon goes down even if it is still being aimed.
    const bool isUp = row.isAlive && row.isAimed;
    AnimatorExtension::Play(anim, isUp ? "gui_battlebottom_skillicon_moveup" : "gui_battlebottom_skillicon_movedown",
                            false);
}
// Neither effect is started again while it is still running, so gains in quick succession share
// one. The special effect comes on top of the plain one, and its sound is played only if that
// effect has really started.
void GUI_BattleBottom::HeroButton::PlayGain(bool isSpecial) {
    if (!GetItemData()->isAlive) return;  // the hero died while the points flew to the button
    if (!m_gain) m_gain = run(PlayUIEffect(go_FX_Root, std::string(Defines::FX_LP_GAIN_KEY)));
    if (!isSpecial || m_specialGain) return;
    constexpr std::string_view kTank = Defines::FX_LP_GAIN_ENERGY_TANK_KEY;
    m_specialGain = run(PlayUIEffect(go_FX_Root, std::string(kTank)));
    if (m_specialGain) SoundManager::Play_SFX(CLIENT_EFFECT_UI_INFO::Instance().GetTABLE(kTank)->SoundKey);
}

GUI_BattleBottom::HeroButton* GUI_BattleBottom::ButtonOf(const ObjID& hero) const {
    const auto isHis = [&](const SkillRow& row) { return row.hero->UnitID == hero; };
    return sheetSkill->GetSheetBlockHandler<HeroButton>(sheetSkill->FindItemIndexByData<SkillRow>(isHis));
}
// Handles gains only; a change below 1 is ignored. Without a notice, the button plays its effect
// at once, unless the gain is marked as full. With a notice, the points are first reserved in the
// hero's skill info and then queued, and TellGains releases each reservation later.
void GUI_BattleBottom::OnSkillPoints(const BATTLE_SKILL_POINT_CHANGED& gain) {
    if (gain.IncPoint < 1 || !goBottom->active()) return;
    if (!gain.IsShowNoticeUI) {
        HeroButton* const button = ButtonOf(gain.UnitID);
        if (button && !gain.IsFull) button->PlayGain(false);
        return;
    }
    if (auto* const skill = BattleContainer::Instance().GetSkillInfo(gain.UnitID)) skill->EnqueReserveLP(gain.IncPoint);
    m_gains.push_back(gain);
    // One routine serves the whole queue. A second one would pop entries that the first is still
    // telling.
    if (!m_telling) m_telling = run(TellGains());
}
// Tells the gains one after the other. A hero's gauge waits until the points have flown to the button.
Routine GUI_BattleBottom::TellGains() {
    constexpr double kFlight = 1;
    for (; !m_gains.empty(); m_gains.pop_front()) {
        // A copy, because the entry is used across waits and in callbacks that run after it has
        // been popped.
        const BATTLE_SKILL_POINT_CHANGED gain = m_gains.front();
        // Whole percent, rounded down and at most 100. 30 of 400 points give 3000 / 400 = 7. 3 of
        // 400 give 0, so no notice opens. A maximum of 0 counts as 1, which avoids dividing by
        // zero.
        const std::int64_t percent =
            std::min<std::int64_t>(gain.IncPoint * 100 / std::max<std::int64_t>(gain.MaxPoint, 1), 100);
        const Ref<GUI_BattleNotice> notice = percent > 0 ? Open<GUI_BattleNotice>() : nullptr;
        if (notice) co_await notice->TellGain(static_cast<int>(percent));
        // Looked up only after the notice has been told, because the buttons may have changed in
        // the meantime.
        const Ref<HeroButton> button = ButtonOf(gain.UnitID);
        if (notice && button) {
            // Runs when the icon lands. The button can be gone by then, so the reference is tested
            // again.
            const auto charge = [button] {
                if (button) button->PlayGain(true);
            };
            const std::string_view skill = button->GetItemData()->hero->Skill()->SpriteKey;
            GUI_ResourceDirector::Fly(*notice->goFxRoot, *button->spr_skill,
                                      {.sprite = skill, .shrinks = true, .landed = charge});
        }
        // Releases one reservation for each queued gain, even if no icon flew. With a notice it
        // waits for the second that the flight takes; without one there is nothing to wait for.
        // The unit is captured by value and its skill looked up again, since it may no longer
        // exist.
        after(notice ? kFlight : 0, [unit = gain.UnitID] {
            if (auto* const skill = BattleContainer::Instance().GetSkillInfo(unit)) skill->DequeReserveLP();
        });
    }
}
// The event serves only as a signal; its content is not read.
void GUI_BattleBottom::OnSkillUsed(const BATTLE_SKILL_USE_NOTIFY&) {
    BattleSkillManager::TryShowSkillCutIn();
}

// Selects the squad whose icon the player tapped. After a selection on the battlefield nothing is left to do.
void GUI_BattleBottom::OnHeroSelected(const BATTLE_HERO_SELECTED& selected) {
    if (!BattleManager::IsPlaying()) return;
    const bool isSelected = BattleOrders::Current().squadID == selected.SquadID;
    // Selecting again is needed if the squad is not the current one, or if the camera should focus
    // on it.
    if (!isSelected || selected.UseFocus) BattleOrders::SelectPlayerSquad(selected.SquadID, selected.UseFocus);
}

// Starts one routine for each squad, each with a longer delay. With a step of D seconds and three
// squads, the delays are 0, D and 2D, and 3D is returned. A squad that began without units is
// skipped and takes no time.
double GUI_BattleBottom::StartHeroStatusAnim(TeamSide side) {
    double length = 0;
    for (const auto& [player, squad, hero] : BattleContainer::Instance().GetHeroes(side)) {
        if (BattleContainer::Instance().GetInitUnitsInSquad(squad).empty()) continue;
        run(ShowStatus(squad, hero, length));
        length += COMMON_BATTLE_VALUE::BATTLE_START_HERO_STATUS_DIRECT;
    }
    return length;
}
// The ids are taken by value because the routine outlives the loop that started it.
Routine GUI_BattleBottom::ShowStatus(ObjID squad, ObjID hero, double delay) {
    const auto effectOn = [](EnumCategory unit) -> std::int64_t {
        if (unit == EnumCategory::Soldier) return Defines::FX_BATTLE_STATEBUFF_01;
        return unit == EnumCategory::Vehicle || unit == EnumCategory::Aircraft ? Defines::FX_BATTLE_STATEBUFF_02 : 0;
    };
    // Units and positions are read only after the delay, so that the effects appear where the
    // units stand at that moment.
    if (delay > 0) co_await seconds(delay);
    const auto& battle = BattleContainer::Instance();
    std::vector<ObjID> units;
    for (const auto& unit : battle.GetInitUnitsInSquad(squad)) {
        units.push_back(unit->UnitID);
        auto* const view = WBattleObjContainer::FindBattleObject(unit->UnitID);
        const std::int64_t effect = effectOn(unit->UnitID.Category());
        // Categories for which effectOn returns 0 get no effect of their own, but still count
        // towards the squad's centre.
        if (view && effect != 0) EffectManager::PlayEffect(effect, &view->object());
    }
    if (HeroButton* const button = ButtonOf(hero))
        button->run(PlayUIEffect(button->go_FX_Root, std::string(Defines::FX_STATUS_EFF)));
    const auto center = WBattleObjContainer::GetCenterPosition(units);
    SceneObject* const status = center ? Util::UIEffectTo(Defines::FX_UI_PASSIVEINFO, scope.at) : nullptr;
    if (!status) co_return;
    // Kept as soon as it exists, so that OnClosed destroys it even if the lines below leave early.
    m_statuses.emplace_back(*status);
    status->setPosition(GUIWorkspace::PlaceOf(*center));
    const auto infos = status->getAll<fx_ui_passiveinfo>(true);
    if (infos.empty()) co_return;
    std::vector<std::pair<EnumBuffCategory, std::string>> lines;
    for (const auto buff : {EnumBuffCategory::BaseDamage, EnumBuffCategory::Defense, EnumBuffCategory::MaxLife}) {
        lines.emplace_back(buff, Util::BuffValueToString(battle.GetBuffValue(squad, buff), {.positiveDirection = 0},
                                                         eBuffString::SHOWALLSIGN));
    }
    infos.front()->SetData(lines);
}

// Aiming

static std::string_view GuideKey(EnumInvokeType type) {
    switch (type) {
        case EnumInvokeType::INVOKE_SELECT_UNIT:
            return "COMMON_SYSTEM_MESSAGE_SKILL_GUIDE_SELECTDIRECTION";
        case EnumInvokeType::INVOKE_DRAG_POSITION:
            return "COMMON_SYSTEM_MESSAGE_SKILL_GUIDE_SELECTAREA";
        case EnumInvokeType::INVOKE_DRAG_DIRECTION:
        case EnumInvokeType::INVOKE_DRAG_VERTICAL:
            return "COMMON_SYSTEM_MESSAGE_SKILL_GUIDE_DRAG";
        default:
            return {};
    }
}
// Called on each loop, so the guide and the switches follow the aiming state without an event.
// Ways of aiming for which GuideKey has no text leave the guide hidden.
void GUI_BattleBottom::ShowAiming() {
    const bool isAiming = BattleSkillManager::IsAiming();
    const std::string_view guide = isAiming ? GuideKey(BattleSkillManager::GetInvokeType()) : "";
    Show(goSkillTargeting, !guide.empty());
    if (!guide.empty()) lblSkillTargeting->text = Util::Text(guide);
    cancel.Refresh();
    const bool isFight = BattleManager::IsPlaying() && !BattleManager::IsReplayMode();
    // The switches make sense only in a live battle, and they give way while the player aims.
    Show(goAutoSkill, isFight && !isAiming && !BattleManager::Info().IsAutoSkillBlocked);
}

// Whether heroes use their skills by themselves, and who chooses the targets

void GUI_BattleBottom::OnClickAutoSkill() {
    TellControl();
    LocalData::PauseCombatAutoSkill = !LocalData::PauseCombatAutoSkill;
    ShowAutoSkill();
    // A slide that is still running must stop first. After two quick taps, the earlier one would
    // otherwise end by hiding the switch that the later one has just shown.
    m_autoTarget.stop();
    m_autoTarget = run(SlideAutoTarget(LocalData::PauseCombatAutoSkill));
}
void GUI_BattleBottom::OnClickAutoSkillTarget() {
    TellControl();
    // While locked, a tap only explains which castle level is needed, and the setting stays as it
    // is.
    if (IsTargetLocked()) {
        Util::OpenToolTip(
            "", Util::TextFormat("BATTLE_UI_SKILL_AUTO_TARGET_NOTICE", COMMON_CONST_INFO::BATTLE_AUTO_SKILL_LOCK_LEVEL),
            {.position = Vec2(autoTarget->btnAutoSkillTarget->object().position()),
             .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT,
             .openTime = 5});
        return;
    }
    LocalData::BattleSkillCommandable = !LocalData::BattleSkillCommandable;
    ShowAutoSkill();
}
void GUI_BattleBottom::ShowAutoSkill() {
    // Both settings are stored the other way round: PauseCombatAutoSkill means that heroes do not
    // fire by themselves, BattleSkillCommandable that the player picks the targets.
    const bool fires = !LocalData::PauseCombatAutoSkill, chooses = !LocalData::BattleSkillCommandable;
    autoSkillEffect.Show(fires ? Defines::FX_TOGGLEUI : "");
    Util::LabelColorTo(lblAutoSkill, fires ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    Show(autoTarget->goAutoSkillTargetLock, IsTargetLocked());
    Show(autoTarget->sprAutoSkillTargetSelect, !IsTargetLocked() && chooses);
    autoTarget->lblAutoSkillTarget->color = *Util::HexStringToColor(IsTargetLocked() ? "A4A4A4"
                                                                    : chooses        ? "F8B133"
                                                                                     : "FFFFFF");
}
// To show the switch, it is activated before its animation plays; to hide it, it is deactivated
// only once the animation has ended.
Routine GUI_BattleBottom::SlideAutoTarget(bool shown) {
    if (shown) autoTarget.object().setActive(true);
    co_await Play(autoTarget->animator, shown ? "fx_ui_battlebottom_skill_autotarget_activation"
                                              : "fx_ui_battlebottom_skill_autotarget_disable");
    if (shown) autoTarget->animator->play(kAutoTargetIdle);
    autoTarget.object().setActive(shown);
}

// Pause, network and scope

void GUI_BattleBottom::OnClickPause() {
    // The icons are left alone here; OnPaused changes them when the pause is announced.
    TellControl();
    BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_MSGBOX);
}
void GUI_BattleBottom::OnPaused(const PAUSE_BATTLE& event) {
    Show(sprPauseIcon, !event.pause);
    Show(sprPlayIcon, event.pause);
}
void GUI_BattleBottom::OnNetwork(const REFRESH_NETWORK_STATE& state) {
    goNetStateIcon->setActive(state.PingState != EnumPingState::Normal);
}

// Stopping the earlier slide keeps a closing scope from removing the effect after the scope has
// been asked for again.
void GUI_BattleBottom::ShowScope(bool shown) {
    m_scope.stop();
    m_scope = run(SlideScope(shown));
}
Routine GUI_BattleBottom::SlideScope(bool shown) {
    // Also needed when hiding, because the closing animation belongs to this effect. An effect
    // without animators appears or vanishes at once.
    scope.Show("FX_UI_BATTLESKILL_SCOPE");
    const auto animators = scope.at->getAll<Animator>();
    if (!animators.empty()) {
        animators.front()->ignoresTimeScale = true;
        co_await Play(animators.front(), shown ? "fx_ui_scope_start" : "fx_ui_scope_end");
    }
    if (!shown) scope.Show("");
}

static const Named<GUI_BattleBottom> s_named;

}  // namespace game
