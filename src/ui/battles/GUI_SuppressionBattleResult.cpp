/*
 * Turns the result of an explore battle into a closing window and leads on from there. The result
 * comes in as the parameter and stays in m_param, from which the window draws, while the stage is
 * looked up through ExploreStage. Two helpers make rows of it: one adds a tutorial's heroes, the
 * other marks and sorts the rewards. After a defeat the window also shows what another try costs,
 * and a retry rebuilds the squads from the same result. The OK buttons return from the battle with
 * a callback that picks the map or the next stage.
 */
#include "ui/battles/GUI_SuppressionBattleResult.h"

#include <algorithm>

#include "core/SceneChangeManager.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/missions/StageText.h"
#include "net/proto/GS_EXPLORE.h"
#include "requests/Battles.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/items/RewardTile.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/missions/StagePrice.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/ExploreStage.h"

namespace game {
using Stage = COMMON_EXPLOREBATTLE_INFO::tagSTAGE;

using ExploreStage::StageKind, ExploreStage::StageRow;

void GUI_SuppressionBattleResult::OnBuilt() {
    using Me = GUI_SuppressionBattleResult;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    // The price is drawn apart from the rest, so a change in the player's points doesn't rebuild
    // the heroes and rewards.
    Draws(&Me::ShowRetry, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    ClearGrade.Bind(*this);
    BindControlEvent(btn_Ok->button, &Me::OnClickOK);
    BindControlEvent(btn_Ok2->button, &Me::OnClickOK);
    BindControlEvent(btn_Retry->button, &Me::OnClickRetry);
    BindControlEvent(btn_Report, &Me::OnClickReport);
}
void GUI_SuppressionBattleResult::OnOpened(const Param&) {
    const BATTLE_FINISHI_RESULT& result = m_param.resultData;
    panel.Begin(*this, result.bWin);
    ClearGrade.Show(result.bWin, result.ClearGrade, Util::ClearConditions(StageKind()));
    if (result.bWin) {
        btn_Ok->animator->play("fx_ui_battleresult_button_ok_active");
        return;
    }
    btn_Ok2->animator->play("fx_ui_battleresult_button_ok_active");
    btn_Retry->animator->play("fx_ui_battleresult_button_retry_active");
    const Stage* const stage = StageRow();
    // The stage's own cutscene may still be running after a defeat. It is stopped by name, so
    // another one would go on.
    if (stage && CutSceneManager::IsRunningWithName(stage->CutScene)) CutSceneManager::StopCutScene();
    // Victories have returned above, so the guide to the retry button appears only after a lost
    // tutorial battle.
    if (BattleManager::IsExploreTutorial()) run(ShowRetryAgain());
}
void GUI_SuppressionBattleResult::OnClosed(bool) {
    Util::CloseToolTip();
}

// Adds a tutorial's heroes, who may be missing in the server's result.
static std::vector<GUI_SuppressionBattleResult::FoughtHero> HeroesOf(const BATTLE_FINISHI_RESULT& result) {
    constexpr float kWhole = 10000;
    const auto& battle = BattleContainer::Instance();
    const auto healthOf = [&](const ObjID& hero, int aliveRatio) {
        // The result gives health in ten-thousandths, so 2500 becomes 0.25. In a tutorial the
        // ratio is ignored and the battle's own unit is asked instead; a unit that isn't found
        // counts as 0.
        if (!BattleManager::IsExploreTutorial()) return static_cast<float>(aliveRatio) / kWhole;
        const auto unit = battle.FindUnitData(hero);
        return unit ? unit->HealthRate() : 0;
    };
    std::vector<GUI_SuppressionBattleResult::FoughtHero> heroes;
    for (const auto& hero : result.HeroResultData) {
        heroes.push_back({{static_cast<std::int64_t>(hero.id.KIND()),
                           static_cast<std::int32_t>(hero.Level),
                           {hero.AwakeLv, hero.AwakenPiece}},
                          healthOf(hero.id, hero.AliveRatio)});
    }
    const auto* const tutorial = CLIENT_EXPLOREBATTLE_INFO::Instance().GetTUTORIAL(StageKind());
    // Unless the stage's tutorial row asks for inserted officers, the heroes in the result are the
    // whole list.
    if (!tutorial || !tutorial->IsInsertOfficer) return heroes;
    for (const auto& own : battle.GetHeroes(BattleManager::GetPlayerTeamSide(), BattleManager::Info().PlayerID)) {
        const auto kind = static_cast<std::int64_t>(own.heroID.KIND());
        // Heroes are compared by kind with everything listed so far, including those this loop has
        // added, so no kind is added twice.
        const bool isTold = std::ranges::any_of(heroes, [&](const auto& hero) { return hero.hero.kind == kind; });
        // An added hero is shown with level 1 whatever the unit has. The ratio of 0 matters only
        // if healthOf doesn't read the unit.
        if (!isTold) heroes.push_back({{kind, 1, {1, 0}}, healthOf(own.heroID, 0)});
    }
    return heroes;
}
static std::vector<RewardTile> RewardsOf(const BATTLE_FINISHI_RESULT& result) {
    std::vector<RewardTile> tiles;
    for (const ObjID& reward : result.MergeRewards()) {
        if (reward.Category() == EnumCategory::District) continue;
        const auto& first = result.FirstReward;
        // Only the ContentID has to agree with one of the first rewards; other differences between
        // the two don't matter.
        const bool isFirst = std::ranges::find(first, reward.ContentID(), &ObjID::ContentID) != first.end();
        tiles.push_back({.reward = reward, .isFirst = isFirst});
    }
    // Tuples compare from left to right, and std::greater puts the larger one first. First rewards
    // lead, then items of kinds 40001 to 49999, then the two sorts of experience points, then
    // higher rarity, and at last the higher kind. A first reward of rarity 1 thus stands before a
    // repeated one of rarity 5.
    const auto rank = [](const RewardTile& tile) {
        const std::uint64_t kind = tile.reward.KIND();
        const auto isPoints = [&](EnumResourcePoint points) {
            return tile.reward.Category() == EnumCategory::Resource && kind == static_cast<std::uint64_t>(points);
        };
        const bool isSpecial = tile.reward.Category() == EnumCategory::Item && 40001 <= kind && kind <= 49999;
        const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
        return std::tuple(tile.isFirst, isSpecial, isPoints(EnumResourcePoint::CommanderOfficerExpPoint),
                          isPoints(EnumResourcePoint::CommanderExperiencePoint), item ? item->Rare : 0, kind);
    };
    std::ranges::stable_sort(tiles, std::greater(), rank);
    return tiles;
}
void GUI_SuppressionBattleResult::ShowAll() {
    const bool won = m_param.resultData.bWin;
    Show(go_WinTitle, won);
    Show(go_LoseTitle, !won);
    Show(btn_Ok->button, won);
    Show(btn_Ok2->button, !won);
    Show(btn_Retry->button, !won);
    lbl_Title->text = Util::StageTitle(StageKind());
    lbl_Reward->text = Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_03");
    sheet_Heroes->SetItems<HeroBlock>(HeroesOf(m_param.resultData));
    sheet_Reward->SetItems<RewardTileBlock>(RewardsOf(m_param.resultData));
}
void GUI_SuppressionBattleResult::HeroBlock::OnUpdatedBlock(const FoughtHero& hero) {
    slotHero->Show(hero.hero, {.icon = HeroSlotOptions::Icon::ExplorePosition});
    (*slotHero)->SetDimmed(hero.health <= 0);
    progHP->value = hero.health;
}

// Another try

void GUI_SuppressionBattleResult::ShowRetry() {
    const Stage* const stage = StageRow();
    // After a victory the retry button is hidden, so its price isn't filled in.
    if (!m_param.resultData.bWin && stage) ShowStagePrice(lbl_RetryCost, *stage);
}
void GUI_SuppressionBattleResult::OnClickRetry() {
    const Stage* const stage = StageRow();
    if (!stage || !CanPayForStage(*stage)) return;
    ObjID leader;
    // There is one squad for each line from 0 to 3, and a line without a hero keeps an empty id. A
    // line number of 4 or more is skipped below, and a negative one too, since the cast makes it
    // huge. If several heroes share a line, the last one's squad stays.
    std::vector<ObjID> squads(4);
    for (const auto& hero : m_param.resultData.HeroResultData) {
        const auto line = static_cast<std::size_t>(hero.LineNum);
        if (line < squads.size()) squads[line] = hero.SquadID;
        if (hero.IsLeader) leader = hero.SquadID;
    }
    const bool isAsked = AskOnce<proto::GS_EXPLORE_BATTLE_START_ACK>(SendHandle::SendGS_EXPLORE_BATTLE_START_REQ,
                                                                     stage->KIND, leader, squads);
    // The cover waits for a battle, so it must not appear when no request has gone out.
    if (isAsked) SceneChangeManager::CoverUntilBattle(EnumBattle::BATTLE_EXPLORE);
}
Routine GUI_SuppressionBattleResult::ShowRetryAgain() {
    const Ref<GUI_TutorialCutscene> guide = Open<GUI_TutorialCutscene>();
    if (!guide) co_return;
    co_await guide->Focus({.target = btn_Retry->button->object(), .display = guide, .ForcedTuchExit = true});
    // The guide may have been closed while the routine was waiting, so the reference is tested
    // again before it is used.
    if (guide) guide->Close();
}
void GUI_SuppressionBattleResult::OnClickReport() {
    ToastMessage::Show(Util::Text("COMMON_ERROR_NOTICE_IN_THE_MAKE"));
}

// The way back

static void OpenMap(std::int64_t kind, bool isFirstClear) {
    const auto& stages = COMMON_EXPLOREBATTLE_INFO::Instance();
    // The next stage is the one whose kind is higher by one: after 12 comes 13. It is null if the
    // table has no such row.
    const Stage *const stage = stages.GetSTAGE(kind), *const next = stages.GetSTAGE(kind + 1);
    if (!stage) return;
    if (stage->Type == EnumExploreBattleType::Tutorial) {
        const auto* const tutorial = CLIENT_EXPLOREBATTLE_INFO::Instance().GetTUTORIAL(kind);
        // A tutorial stage opens no map. Its end is forced only after a first clear, and only if
        // its row opens no popup.
        if (tutorial && !tutorial->OpenPopup && isFirstClear) TutorialManager::ForceBattleEndProcess();
        return;
    }
    const bool isEvent = stage->Type == EnumExploreBattleType::SuppressionEvent;
    if (stage->Type != EnumExploreBattleType::Suppression && !isEvent) return;
    // Without an event in progress, an event stage has no map to return to.
    if (isEvent && !stages.IsExistProgressEvent()) return;
    // The map opens before the popup, so it is there even if the finished chapter ends the
    // function below.
    Open<GUI_SuppressionWindow>({.ExploreBattleType = stage->Type});
    const bool leadsOn = isFirstClear && next;
    if (leadsOn && (next->Chapter != stage->Chapter || next->Type != stage->Type)) return;  // the chapter is over
    // A first clear leads to the next stage. A repeated one, or one with no next row, shows the
    // same stage again.
    Open<GUI_SuppressionPopup2>({.stageKind = leadsOn ? next->KIND : kind});
}
void GUI_SuppressionBattleResult::OnClickOK() {
    // The kind and the flag are copied into the callback, because it may run after Close, when
    // this window and its m_param may be gone.
    ReturnFromBattle({}, [kind = StageKind(), isFirst = m_param.resultData.bFirstKill] { OpenMap(kind, isFirst); });
    Close();
}

static const Named<GUI_SuppressionBattleResult> s_named;

}  // namespace game
