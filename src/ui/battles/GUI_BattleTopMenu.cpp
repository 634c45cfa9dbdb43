/*
 * Shows both sides' leaders and health, the missions, the passive buffs before the fight and the
 * pips of a repeatable skill. OnOpened draws the leaders, empties the sheets and hides the window;
 * OnLoop then refreshes clock and health and shows the mission and pip panels only while their
 * sheets hold rows. Events and static functions change those rows, and routines spread the changes
 * over time. ShowStart and PreBattleStatusAnimation let their caller wait until the animation is
 * over.
 */
#include "ui/battles/GUI_BattleTopMenu.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/FontColor.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "events/BattleEvents.h"
#include "model/buffs/BuffContents.h"
#include "ui/battles/BattlePortraits.h"
#include "ui/battles/GUI_BattleBottom.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {

void GUI_BattleTopMenu::OnBuilt() {
    using Me = GUI_BattleTopMenu;
    ReceiveGameEvent(&Me::OnMission);
    ReceiveGameEvent(&Me::OnSkillSelected);
    ReceiveGameEvent(&Me::OnSkillRepeated);
    BindSheetEvent(attacker->sheet_Passive, eSheetEvent::ItemClicked, &Me::OnClickAttackersPassive);
    BindSheetEvent(defender->sheet_Passive, eSheetEvent::ItemClicked, &Me::OnClickDefendersPassive);
}

// Visibility is settled before the early return, so a side without a leader doesn't keep the
// portrait or level of an earlier battle. A level of 0 hides the level plate as well.
static void ShowLeader(const GUI_BattleTopMenu::Side& shown, TeamSide side) {
    const auto& leader = BattleManager::GetTeam(side).leader;
    const bool isOwn = side == BattleManager::GetPlayerTeamSide(), hasLevel = leader && leader->Level > 0;
    shown.lblName->text = leader ? Util::MakeTextNameTagOnly(leader->Name) : "";
    Show(shown.sprPortrait, leader.has_value());
    Show(shown.lblLevel, hasLevel);
    Show(shown.sprLevelBack, hasLevel);
    if (!leader) return;
    Util::SetPortraitRound(shown.sprPortrait, shown.customPortrait, *leader);
    Util::SetCommanderRankUI(shown.wrapper_Rank, leader->Rank);
    // Colours follow whose side it is, not who attacks: a defending player still sees the own side
    // in the own colours.
    Util::SpriteTo(shown.sprBG, isOwn ? "Win32_window_31_1_1" : "Win32_window_31_2_1");
    Util::SpriteTo(shown.sprGauge, isOwn ? "Win_result_exp_bg_1" : "Win_result_exp_bg_5");
    shown.sprGauge->color = isOwn ? Color() : Util::MakeRGBAToColor(0xf39a8dff);
    if (hasLevel) {
        Util::SetLevelUI(shown.lblLevel, shown.sprLevelBack, leader->Level,
                         isOwn ? Util::LevelPlate::Normal : Util::LevelPlate::Red);
    }
}
void GUI_BattleTopMenu::OnOpened(const Param&) {
    ShowLeader(*attacker, TeamSide::TEAM_SIDE_ATTACKER);
    ShowLeader(*defender, TeamSide::TEAM_SIDE_DEFENDER);
    for (const Ref<UISheet>& sheet :
         {attacker->sheet_Passive, defender->sheet_Passive, sheet_SkillCtrl, sheetMission}) {
        sheet->ClearAllItems();
    }
    aniBattleStart->object().setActive(false);
    Hide();
}

static void ShowHealth(const GUI_BattleTopMenu::Side& shown, TeamSide side) {
    const auto& battle = BattleContainer::Instance();
    shown.progGauge->value = battle.GetTeamHealthInfo(side).Ratio01();
    shown.lblGaugeNum->text = std::to_string(battle.GetTeamHealthPercent(side)) + "%";
}
void GUI_BattleTopMenu::OnLoop() {
    // A battle without an end shows the ring and neither of the two emergency effects.
    const bool hasEnd = clock.Refresh();
    Show(goWarRing, !hasEnd);
    Show(goFXEmergencyFirst, hasEnd && clock.IsRed());
    Show(goFXEmergencySecond, hasEnd && clock.Beats());
    ShowHealth(*attacker, TeamSide::TEAM_SIDE_ATTACKER);
    ShowHealth(*defender, TeamSide::TEAM_SIDE_DEFENDER);
    for (const Side* const side : {&*attacker, &*defender}) Show(side->sheet_Passive, IsIn());
    Show(goMission, !sheetMission->Empty());
    // Runs after the mission panel's visibility is set, so the panel disappears one loop after its
    // last row.
    RemoveDone();
    Show(goSkillControl, !sheet_SkillCtrl->Empty());
}

Wait GUI_BattleTopMenu::ShowStart() {
    const GUIScene* const scene = GUIScene::Instance();
    auto* const bar = scene ? scene->GetDisplay<GUI_BattleTopMenu>() : nullptr;
    // With no open window the caller waits just one frame.
    if (!bar || !bar->IsOpened()) return nextFrame();
    float length = 0;  // of the longest clip, in seconds
    for (const auto& [name, clip] : bar->aniBattleStart->clips) length = std::max(length, clip.length);
    // A banner still running would otherwise switch off the new one when its own time is up.
    bar->m_banner.stop();
    bar->m_banner = bar->run(bar->ShowBanner(length));
    return seconds(length);
}
Routine GUI_BattleTopMenu::ShowBanner(float length) {
    SceneObject& banner = aniBattleStart->object();
    banner.setActive(false);  // restarts its particles
    banner.setActive(true);
    co_await seconds(length);
    banner.setActive(false);
}

// Missions

static constexpr std::string_view kMissionDone = "gui_battletopmenu_missionlabel_complete";

void GUI_BattleTopMenu::MissionBlock::OnUpdatedBlock(const Mission& mission) {
    lblMission->text = Util::Text(mission.textKey);
    // RemoveDone waits for this same completion clip before it takes the row away.
    AnimatorExtension::Play(aniMission, mission.isDone ? kMissionDone : "gui_battletopmenu_missionlabel_start", false);
}
void GUI_BattleTopMenu::OnMission(const BATTLE_MISSION_NOTIFY& notice) {
    using enum BATTLE_MISSION_NOTIFY::EnumNotifyType;
    // Mission notices count only in districts and test battles.
    if (!BattleManager::IsDistrict() && BattleManager::BattleType() != EnumBattle::BATTLE_TEST) return;
    if (notice.eNotifyType == Clear) return sheetMission->ClearAllItems();
    if (notice.eNotifyType == Show) {
        for (const std::string& key : notice.MissionTextKeys)
            sheetMission->AddItem<MissionBlock>({key, notice.TriggerID});
        return;
    }
    // Reached by any notice that neither clears nor shows. Rows added by one notice share its
    // trigger, so they are all marked together.
    for (Mission* const mission : sheetMission->GetAllItemDatas<Mission>()) {
        if (mission->trigger == notice.TriggerID) mission->isDone = true;
    }
    // The data was changed through pointers, so the visible rows have to be redrawn explicitly.
    sheetMission->UpdateItemsInViewport();
}
void GUI_BattleTopMenu::RemoveDone() {  // each once its row has shown that it is done
    // Counts down because a removal shifts the rows behind it: with five rows, removing index 3
    // moves index 4 to 3, which has been dealt with already.
    for (int i = sheetMission->ItemCount(); i-- > 0;) {
        if (!sheetMission->GetItemData<Mission>(i)->isDone) continue;
        const auto* const row = sheetMission->GetSheetBlockHandler<MissionBlock>(i);
        // A row without a block, such as one scrolled out of view, has no clip to wait for and
        // goes at once.
        if (!row || WaitForAnimator(row->aniMission, std::string(kMissionDone)).ready()) sheetMission->RemoveItemAt(i);
    }
}

// Passive buffs

// Heroes who fight bring all their passive buffs, the leader's other heroes only those that help units in the battle.
static std::vector<PassiveBuff> PassivesOf(TeamSide side) {
    const BattleTeam& team = BattleManager::GetTeam(side);
    if (!team.leader) return {};
    const auto& heroes = COMMON_HERO_INFO::Instance();
    std::vector<const HeroRow*> fighting;
    // Only heroes of the leader's own user are taken as fighting, not those of others on the same
    // side.
    for (const auto& hero : BattleContainer::Instance().GetHeroes(side, team.leader->UserID)) {
        const auto* const row = heroes.GetDEFAULT(static_cast<std::int64_t>(hero.heroID.KIND()));
        if (row) fighting.push_back(row);
    }
    // A buff has to target the battle and must not be meant for the enemy. Rally buffs need a
    // rally, and PvP buffs a PvP battle.
    const auto counts = [&](const IQDTBuff& buff) {
        return ObjID(buff.GetBuffTarget()).Category() == EnumCategory::Battle &&
               buff.GetRecipient() != EnumBuffRecipient::Enemy &&
               (team.IsRally() || !BuffContents::IsRallyBattleBuff(buff)) &&
               (BattleManager::IsPvPBattle() || !BuffContents::IsPVPBattleBuff(buff));
    };
    const auto helpsSomebody = [&](const IQDTBuff& buff) {
        const std::uint64_t units = ObjID::GetKIND(buff.GetBuffTarget());  // 0: all
        // With nobody fighting this is false even for buffs that help all units, since any_of
        // finds nothing in an empty list.
        return buff.GetBuffType() == EnumBuffType::Passive && std::ranges::any_of(fighting, [&](const HeroRow* hero) {
                   return units == 0 || static_cast<std::uint64_t>(hero->UnitType) == units;
               });
    };
    std::vector<PassiveBuff> passives;
    for (const ObjID& hero : team.leader->OwnHeroes) {
        const auto kind = static_cast<std::int64_t>(hero.KIND());
        const auto* const grade = heroes.GetGRADE(kind, hero.Value1(), COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE);
        if (!grade) continue;
        const bool fights = std::ranges::find(fighting, kind, &HeroRow::KIND) != fighting.end();
        for (const ObjID& skill : Util::ConvertHeroSkills(grade->Skills, EnumSkillType::PassiveBuff)) {
            const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
            // Applies to fighting heroes too: their buffs skip only the test for helping somebody.
            // Skills without a buff row are left out.
            if (buff && counts(*buff) && (fights || helpsSomebody(*buff))) passives.push_back({kind, buff});
        }
    }
    return passives;
}

// Starts both windows' animations together and waits for the longer one: 1.5 and 2 seconds take 2.
// If neither has anything to show, the routine ends without waiting.
Routine GUI_BattleTopMenu::PreBattleStatusAnimation(TeamSide side) {
    const GUIScene* const scene = GUIScene::Instance();
    auto* const top = scene ? scene->GetDisplay<GUI_BattleTopMenu>() : nullptr;
    auto* const bottom = scene ? scene->GetDisplay<GUI_BattleBottom>() : nullptr;
    double length = 0;
    if (bottom && bottom->IsOpened()) length = bottom->StartHeroStatusAnim(side);
    if (top && top->IsOpened() && !BattleManager::IsGlobalPVP()) length = std::max(length, top->ShowPassives(side));
    if (length > 0) co_await seconds(length);
}
double GUI_BattleTopMenu::ShowPassives(TeamSide side) {
    std::vector<PassiveBuff> passives = PassivesOf(side);
    // Matches AddPassives, which waits once after each icon, the last included. It is computed
    // before the list is moved away.
    const double length = static_cast<double>(passives.size()) * COMMON_BATTLE_VALUE::BATTLE_START_BUFF_ICON_DIRECT;
    Of(side).sheet_Passive->ClearAllItems();
    run(AddPassives(side, std::move(passives)));
    return length;
}
// Takes the list by value because the routine goes on after ShowPassives has returned; a reference
// would dangle after the first wait.
Routine GUI_BattleTopMenu::AddPassives(TeamSide side, std::vector<PassiveBuff> passives) {
    const Ref<UISheet> sheet = Of(side).sheet_Passive;
    for (const PassiveBuff& passive : passives) {
        sheet->AddItem<PassiveBlock>(passive);
        // Scrolls along so that the newest icon is in view.
        sheet->SetViewPositionToItemAt(sheet->ItemCount() - 1);
        co_await seconds(COMMON_BATTLE_VALUE::BATTLE_START_BUFF_ICON_DIRECT);
    }
}
void GUI_BattleTopMenu::PassiveBlock::OnUpdatedBlock(const PassiveBuff& passive) {
    Util::SpriteTo(spr_Icon, passive.buff->GetSpriteKey());
    effect.Show("FX_UI_STATEBUFF_ICON01");
}
void GUI_BattleTopMenu::ExplainPassives(TeamSide side) const {
    const auto& leader = BattleManager::GetTeam(side).leader;
    GUI_PassiveInfoPopup::PARAM param{.b_IsPlayer = side == BattleManager::GetPlayerTeamSide()};
    // Taken from the sheet rather than worked out again, so the popup explains exactly the icons
    // added so far, and doesn't open while there are none.
    for (const PassiveBuff* const passive : Of(side).sheet_Passive->GetAllItemDatas<PassiveBuff>()) {
        param.list_buffInfo.push_back(*passive);
    }
    if (!leader || param.list_buffInfo.empty()) return;
    for (const auto& hero : BattleContainer::Instance().GetHeroes(side, leader->UserID)) {
        param.list_heroID.push_back(hero.heroID);
    }
    Open<GUI_PassiveInfoPopup>(std::move(param));
}

// Pips: how often the skill can still be placed. The battle is paused meanwhile.

static constexpr double kBetweenPips = 0.1;

void GUI_BattleTopMenu::OnSkillSelected(const BATTLE_SKILL_SELECT_CHANGED& selected) {
    const auto* const skill = COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(selected.l_Kind);
    // Kind 0 means that no skill is selected and leads to RemovePips. A skill that is unknown or
    // placed fewer than two times changes nothing here.
    if (selected.l_Kind != 0 && (!skill || skill->Repeat < 2)) return;
    // AddPips and RemovePips work on the same sheet, so the running one is stopped before another
    // starts.
    m_pips.stop();
    m_pips = run(selected.l_Kind == 0 ? RemovePips() : AddPips(skill->Repeat));
}
void GUI_BattleTopMenu::OnSkillRepeated(const BATTLE_SKILL_REPEAT_CHANGED& repeated) {
    int left = repeated.CurCount;
    // Marks the first CurCount pips as used: with 2 of 3, left is 2, 1 and 0 at the comparisons,
    // which gives used, used, free.
    for (Pip* const pip : sheet_SkillCtrl->GetAllItemDatas<Pip>()) pip->isUsed = left-- > 0;
    sheet_SkillCtrl->UpdateItemsInViewport();
    // The pips stay while the skill is selected, repeatable and not used up; otherwise they are
    // removed.
    if (repeated.SkillKind != 0 && repeated.MaxCount >= 2 && repeated.CurCount != repeated.MaxCount) return;
    m_pips.stop();
    m_pips = run(RemovePips());
}
Routine GUI_BattleTopMenu::AddPips(int count) {
    sheet_SkillCtrl->ClearAllItems();
    for (; count > 0; --count) {
        sheet_SkillCtrl->AddItem<PipBlock>();
        // No wait after the last pip, so three of them take 0.2 seconds. Real seconds are needed
        // because the battle is paused.
        if (count > 1) co_await realSeconds(kBetweenPips);
    }
}
Routine GUI_BattleTopMenu::RemovePips() {
    if (sheet_SkillCtrl->Empty()) co_return;
    co_await realSeconds(0.5);  // the player sees that none is left
    // Pips leave one after another, and the sheet is cleared only at the end, so that each can
    // play its clip. Three pips take 0.5 + 3 * 0.1 = 0.8 seconds.
    for (Pip* const pip : sheet_SkillCtrl->GetAllItemDatas<Pip>()) {
        pip->isLeaving = true;
        sheet_SkillCtrl->UpdateItemsInViewport();
        co_await realSeconds(kBetweenPips);
    }
    sheet_SkillCtrl->ClearAllItems();
}
void GUI_BattleTopMenu::PipBlock::OnInitialized() {
    // Like the real-time waits above, this keeps the pips moving during the pause.
    anim_Block->ignoresTimeScale = anim_Eff->ignoresTimeScale = true;
}
void GUI_BattleTopMenu::PipBlock::OnUpdatedBlock(const Pip& pip) {
    // Two animators work side by side: one moves the pip in or out, the other shows whether it is
    // used, so a used pip can still leave.
    AnimatorExtension::Play(
        anim_Block, pip.isLeaving ? "gui_battletopmenu_skillcontrol_out" : "gui_battletopmenu_skillcontrol_in", false);
    AnimatorExtension::Play(anim_Eff, pip.isUsed ? "fx_ui_skillcontrol_off" : "fx_ui_skillcontrol_on", false);
}

static const Named<GUI_BattleTopMenu> s_named;

}  // namespace game
