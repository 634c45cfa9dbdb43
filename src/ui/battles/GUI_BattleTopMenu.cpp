#include "ui/battles/GUI_BattleTopMenu.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/FontColor.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "events/BattleEvents.h"
#include "ui/battles/BattlePortraits.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {

void GUI_BattleTopMenu::OnBuilt() {
    ReceiveGameEvent(&GUI_BattleTopMenu::OnMission);
}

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
    sheetMission->ClearAllItems();
    aniBattleStart->object().setActive(false);
    Hide();
}

static void ShowHealth(const GUI_BattleTopMenu::Side& shown, TeamSide side) {
    const auto& battle = BattleContainer::Instance();
    shown.progGauge->value = battle.GetTeamHealthInfo(side).Ratio01();
    shown.lblGaugeNum->text = std::to_string(battle.GetTeamHealthPercent(side)) + "%";
}
void GUI_BattleTopMenu::OnLoop() {
    const bool hasEnd = clock.Refresh();
    Show(goWarRing, !hasEnd);
    Show(goFXEmergencyFirst, hasEnd && clock.IsRed());
    Show(goFXEmergencySecond, hasEnd && clock.Beats());
    ShowHealth(*attacker, TeamSide::TEAM_SIDE_ATTACKER);
    ShowHealth(*defender, TeamSide::TEAM_SIDE_DEFENDER);
    Show(goMission, !sheetMission->Empty());
}

Wait GUI_BattleTopMenu::ShowStart() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const bar = scene ? scene->GetDisplay<GUI_BattleTopMenu>() : nullptr;
    if (!bar || !bar->IsOpened()) return nextFrame();
    SceneObject& banner = bar->aniBattleStart->object();
    float length = 0;  // of what it plays by itself
    for (const auto& [name, clip] : bar->aniBattleStart->clips) length = std::max(length, clip.length);
    banner.setActive(true);
    engine::after(length, {banner, [&banner] { banner.setActive(false); }});
    return seconds(length);
}

// What has to be done

void GUI_BattleTopMenu::MissionBlock::OnUpdatedBlock(const Mission& mission) {
    lblMission->text = Util::Text(mission.textKey);
    AnimatorExtension::Play(
        aniMission, mission.isDone ? "gui_battletopmenu_missionlabel_complete" : "gui_battletopmenu_missionlabel_start",
        false);
}
void GUI_BattleTopMenu::OnMission(const BATTLE_MISSION_NOTIFY& notice) {
    using enum BATTLE_MISSION_NOTIFY::EnumNotifyType;
    if (!BattleManager::IsDistrict() && BattleManager::BattleType() != EnumBattle::BATTLE_TEST) return;
    if (notice.eNotifyType == Clear) return sheetMission->ClearAllItems();
    if (notice.eNotifyType == Show) {
        for (const std::string& key : notice.MissionTextKeys)
            sheetMission->AddItem<MissionBlock>({key, notice.TriggerID});
        return;
    }
    for (Mission* const mission : sheetMission->GetAllItemDatas<Mission>()) {
        if (mission->trigger == notice.TriggerID) mission->isDone = true;
    }
    sheetMission->UpdateItemsInViewport();
    run(RemoveDone());
}
Routine GUI_BattleTopMenu::RemoveDone() {
    co_await seconds(1);  // he sees that it is
    for (int i = sheetMission->ItemCount(); i-- > 0;) {
        if (sheetMission->GetItemData<Mission>(i)->isDone) sheetMission->RemoveItemAt(i);
    }
}

static const Named<GUI_BattleTopMenu> s_named;

}  // namespace game
