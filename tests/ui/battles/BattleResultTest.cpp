// The end of a battle: what its result window shows, and where the player goes from there.
#include "app/StageManager.h"
#include "core/SceneChangeManager.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "events/jobs/BattleJobs.h"
#include "handlers/Receive.h"
#include "model/missions/SuppressionContainer.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/GS_SERVER.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_EXPLORE.h"
#include "ui/GameFixture.h"
#include "ui/battles/GUI_BattleResult.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/battles/GUI_GlobalPvpBattleListWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleResult.h"
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"
#include "ui/battles/GUI_GlobalPvpTierLevelupPopup.h"
#include "ui/battles/GUI_ReplayResult.h"
#include "ui/battles/GUI_SuppressionBattleResult.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/items/RewardTile.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "world/battle/BattleAutoConnect.h"
#include "world/battle/BattleFixture.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"

namespace game {
namespace {
using enum EnumBattle;

// Ends battles by a notice from the server, by the battle itself or as a replay, and checks the
// result window and where its buttons lead. Fight() enters a battle, Result() makes the outcome,
// Receive() delivers it, and a click leads on; IsAtHome() then lets time pass until the player is
// back. Some windows that follow are only reserved and open once the history is played. Windows
// and managers outlast a single battle, so tests that run several cases tidy up between them. The
// tests of first kills need no battle and open their window directly.
const ObjID kFood(EnumCategory::Resource, EnumResourcePoint::Food, 10), kItem(EnumCategory::Item, 5, 2);
const ObjID kCommanderExp(EnumCategory::Resource, EnumResourcePoint::CommanderExperiencePoint, 1200);
const ObjID kOfficerExp(EnumCategory::Resource, EnumResourcePoint::CommanderOfficerExpPoint, 30);

// Gives the kinds in the order of the sheet, with "!" after a tile marked as first. An expected
// text without "!" thus also says that no tile is marked.
std::string RewardsIn(const UISheet& sheet) {
    std::string kinds;
    for (const RewardTile* const tile : sheet.GetAllItemDatas<RewardTile>()) {
        kinds += std::to_string(tile->reward.KIND()) + (tile->isFirst ? "!" : "") + " ";
    }
    return kinds;
}

struct BattleEnds : BattleFixture, MessagePlace {
    BattleEnds() {
        // Monster 3 is of type 1, whose battles can bring advice about stars; monster 4 is of type
        // 2, which has no stars.
        LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Rewards\n3 1 (Item.5:1)\n4 2 -");
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND\n7");
        StandIn::Instance().onStep = [] {};
        LocalData::LowFrameAlarmed = true;  // a test's frames are long
    }
    // Can be called repeatedly within a test, since it begins by changing to the InGame stage. The
    // opponent goes into monster before the battle is entered, whatever it is: a monster, a
    // district, a laboratory floor, an explore stage, or nothing for the arena.
    void Fight(EnumBattle kind, const ObjID& story) {
        StandIn::Instance().onStep = [] {};
        StageManager::ChangeStage<InGame>();
        Pass(1);
        monster = story;
        Enter(Data(CombatOf(kind)));
        Pass(2);
    }
    // The player is on side 1, so WinSide 1 is a victory and 2 a defeat, which has neither rewards
    // nor a grade. kFood is in both reward lists, yet the tests expect its kind once, so the
    // windows have to join the two.
    answer::INFO_FIELD_BATTLE_RESULT Result(bool won) const {
        answer::INFO_FIELD_BATTLE_RESULT result{.FieldTaskID = march, .WinSide = won ? 1 : 2, .TeamSide = 1};
        if (won) result.RepeatReward = {kItem, kCommanderExp, kFood, kOfficerExp};
        if (won) result.RandomReward = {kFood};
        if (won) result.ClearGrade = 2;
        result.Squads = {{.GameObjID = squad,
                          .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 7), .LV = 1}},
                          .Units = {{.ContentID = static_cast<std::int64_t>(soldier.ContentID()),
                                     .Count = 50,
                                     .Properties = R"({"DeadUnit": 8})"}}}};
        return result;
    }
    // Colours are gone after a defeat. This is also false when the current camera component isn't
    // the battle's, so a false alone doesn't prove that the battle is still in view.
    static bool IsGrey() {
        const auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
        return view && view->GetBasicSettings().saturation == 0;
    }
    // Lets time pass before it looks, so that the change of stage can finish. Checks of the
    // battle's own window belong before this call.
    static bool IsAtHome() {
        Pass(8);
        return StageManager::IsCurrentStage(StageType::StageTerritory);
    }
};

TEST_F(BattleEnds, TellWhatWasWonAndLost) {
    struct Case {
        const char* name;
        std::int64_t monster;
        bool won;
        int remainingHealth;
        std::string rewards, advice;
    };
    const std::string better = "COMMON_BATTLE_END_STAR_NOTICE";
    // The limit for advice lies at 70 health: 70 still brings the text ending in "_01", 71 brings
    // none. After a defeat it is the text without that ending.
    const Case cases[] = {
        {"won", 3, true, 70, "1 5 ", better + "_01"},
        {"nearly unhurt", 3, true, 71, "1 5 ", ""},
        {"of a kind that has no stars", 4, true, 70, "1 5 ", ""},
        {"lost", 3, false, 0, "", better},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Fight(BATTLE_MONSTER, ObjID(EnumCategory::Monster, static_cast<std::uint32_t>(c.monster)));
        auto result = Result(c.won);
        // The health of side 1, the player's, stands at index 1.
        result.RemainHP = {0, static_cast<std::int16_t>(c.remainingHealth)};
        Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = result});
        const auto window = Opened<GUI_BattleResult>();
        EXPECT_EQ(window->goWin->active(), c.won);
        EXPECT_EQ(IsGrey(), !c.won);
        EXPECT_EQ(window->displayBGMData.m_bgmSoundName, c.won ? "bgm_result_win" : "bgm_result_lose");
        // 1200 is shortened to "+1.2K". Experience has labels of its own here, so the sheet below
        // lists just food and item, "1 5 ".
        EXPECT_EQ(window->lbl_CommanderExp->text, c.won ? "+1.2K" : "+0");
        EXPECT_EQ(window->icons_Heroes[0].slot_Units[0].lbl_DeadCount->text, "-8");
        // Rewards and advice get time to appear before they are read.
        Pass(3);
        EXPECT_EQ(RewardsIn(*window->sheet_Reward), c.rewards);
        EXPECT_EQ(window->grade->go_ToolTip->active() ? window->grade->lbl_ToolTip->text : "", c.advice);
        window->btnOk_Normal->button->click();
        EXPECT_TRUE(IsAtHome());
        // The window has to go with the battle, or the next case could find this one.
        EXPECT_FALSE(Opened<GUI_BattleResult>());
    }
}

// The server may have fought on while the connection was lost, and the player was aiming.
TEST_F(BattleEnds, AlsoEndAPause) {
    Fight(BATTLE_MONSTER, ObjID(EnumCategory::Monster, 3));
    // If the pause outlasted the notice, the rewards wouldn't appear in the time that passes
    // below.
    BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_SKILL);
    Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Result(true)});
    Pass(3);
    EXPECT_EQ(RewardsIn(*Opened<GUI_BattleResult>()->sheet_Reward), "1 5 ") << "the button to leave comes after them";
}

TEST_F(BattleEnds, GiveAHintThreeTimesADay) {
    Fight(BATTLE_MONSTER, ObjID(EnumCategory::Monster, 3));
    // Sets the clock to a day, ends the same battle several times and marks with x where the hint
    // was shown. No new Fight() is needed, as each notice opens the result window again.
    const auto hints = [&](int day, int battles) {
        RealTimer::Instance().Set(DateTime(std::chrono::sys_days(std::chrono::days(20'000 + day))) + 23h);
        std::string given;
        for (; battles > 0; --battles) {
            Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Result(true)});
            const auto window = Opened<GUI_BattleResult>();
            given += window->lbl_ForgottenBattleInfo->active() ? 'x' : '-';
            window->Close();
            // Lets the closing finish before the next notice opens a window.
            engine::step();
        }
        return given;
    };
    EXPECT_EQ(hints(0, 5), "xxx--");
    // The count starts anew with the day: the fourth battle of the day before got no hint, the
    // first of this one does.
    EXPECT_EQ(hints(1, 4), "xxx-");
}

TEST_F(BattleEnds, InTheArenaLeadBackToItsOpponents) {
    using Arena = GUI_GlobalPvpBattleWindow;
    struct Case {
        const char* name;
        int winSide;
        std::int64_t gained;
        bool isRevenge, hasNewTier;
    };
    // A draw has WinSide 2 just like a defeat and differs from it by its points, 0 against -20.
    // That is why the titles and colours are checked against gained and not against winSide.
    const Case cases[] = {{"won", 1, 20, false, false},
                          {"lost, and with it his tier", 2, -20, false, true},
                          {"a draw", 2, 0, false, false},
                          {"avenged", 1, 20, true, false}};
    auto& arena = GlobalPvpBattleManager::Instance();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Fight(BATTLE_GLOBAL_PVP, {});
        Receive(answer::GS_SERVER_CONTENTSTATE_NFY{
            .ContentStates = {{.ContentStateID = static_cast<std::uint32_t>(EnumContentState::GLOBAL_PVP)}}});
        Receive(answer::GS_GLOBALPVP_BATTLE_RESULT_NFY{
            .FieldTaskID = march,
            .WinSide = c.winSide,
            .AttackerPVPUser = answer::INFO_PVP_USER{.WinningPoint = 120},
            .DefenderPVPUser = answer::INFO_PVP_USER{.UserID = 9, .Name = "Kim"},
            .ADeltaPoint = c.gained,
            .DDeltaPoint = -c.gained,
            .UnitResult = answer::INFO_PVP_UNIT_RESULT{.AttackerResult = {{.SoldierDead = 5}, {.SoldierDead = 7}}}});
        // These have to be set before the click on OK, as they decide which windows follow.
        // hasNewTier adds 0 or 1, so the tier changes in the second case alone.
        arena.seasonActive = true;
        arena.isRevenge = c.isRevenge;
        arena.newTier = arena.currentTier + c.hasNewTier;
        const auto window = Opened<GUI_GlobalPvpBattleResult>();
        EXPECT_EQ(window->go_LoseTitle->active(), c.gained < 0);
        EXPECT_EQ(window->lbl_DrawInfo->active(), c.gained == 0);
        EXPECT_EQ(IsGrey(), c.gained < 0);
        // The dead of both entries are added up before the slash: 5 + 7 = 12.
        EXPECT_EQ(window->AttackerUnitResult->lbl_InfantryVal->text, "12/0");
        window->btn_Detail->click();
        window->btn_Detail->click();  // ignored while the page still turns
        Pass(3);
        // With one of the two clicks taken, the label offers the simple view after a victory or
        // defeat, but the details after a draw.
        EXPECT_EQ(window->lbl_Detail->text,
                  c.gained == 0 ? "BATTLE_UI_COMBAT_RESULT_DETAIL" : "BATTLE_UI_COMBAT_RESULT_SIMPLE");
        window->btn_Ok->click();
        EXPECT_TRUE(IsAtHome());
        HistoryManager::Instance().PlayReserve();  // the stage does so once its windows are open
        engine::step();
        // The popup comes in addition to the list of opponents, not instead of it: after the lost
        // battle both are expected.
        EXPECT_EQ(Opened<GUI_GlobalPvpTierLevelupPopup>() != nullptr, c.hasNewTier);
        EXPECT_EQ(Opened<GUI_GlobalPvpBattleListWindow>() != nullptr, !c.isRevenge);
        // A revenge leads to the arena's own window instead, on its tab of replays.
        if (c.isRevenge) EXPECT_EQ(Opened<Arena>()->tabs.Selected(), Arena::REPLAY);
        // Without this the next case could find the windows of this one, or have them opened again
        // from the history.
        scene->CloseAllWindowExceptMainScreenWindows();
        HistoryManager::Instance().ClearUIStack();
    }
    // The singleton still holds the season, tier and revenge set above, which mustn't reach other
    // tests. arena refers to it and can't be used from here on.
    GlobalPvpBattleManager::DestroyInstance();
}

TEST_F(BattleEnds, OfTheLaboratoryLeadToItsNextFloor) {
    // Both floors are of difficulty 1 and follow each other, so 31 has a next floor to lead to.
    // The multiplier is that of grade 2, which Result() gives for a victory.
    LoadSample<COMMON_FORGOTTENLABORATORY_INFO>(R"(
        [CONST]
        SCORE_GRADE_2_MULTIPLIER  1.5
        [TABLE]
        KIND  LevelOfDifficulty  FloorNum
        31    1                  1
        32    1                  2)");
    Fight(BATTLE_FORGOTTON_LAB, ObjID(EnumCategory::ForgottenLab, 31));
    // The score is measured against this record: 61 * 1.5 = 91.5 becomes 92, and 92 - 100 gives
    // -8, so the sign for a lower score is on.
    BattleManager::Info().PrevForgottenRecord = 100;
    auto result = Result(true);
    result.RemainHP = {0, 61};
    Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = result});
    const auto window = Opened<GUI_BattleResult>();
    EXPECT_EQ(window->go_ForgottenScore->lbl_ForgottenScoreUpValue->text, "-8") << "61 by half more, rounded up";
    EXPECT_TRUE(window->go_ForgottenScore->spr_ForgottenScoreDown->active());
    EXPECT_FALSE(window->btnOk_Normal->button->active());
    window->btnNextStage->button->click();
    EXPECT_TRUE(IsAtHome());
    // The click itself only leads home. The window for the departure is reserved and opens when
    // the history is played.
    HistoryManager::Instance().PlayReserve();
    Pass(1);
    EXPECT_TRUE(Opened<GUI_SquadDepartureWindow>());
}

TEST_F(BattleEnds, OfDistrictsAreDecidedHere) {
    LoadSample<COMMON_DISTRICT_INFO>(
        "[DISTRICTBATTLE]\nKIND Reward HeroEXP\n9 (District.9:1),(Item.5:2),(Resource.1:10) (Resource.30:40)");
    Fight(BATTLE_DISTRICT, ObjID(EnumCategory::District, 9));
    // No notice is received in this test: the battle itself tells who won and that it is over, and
    // the window has to open from that while time passes.
    StandIn::Instance().winner = attackers;
    StandIn::Instance().isOver = true;
    Pass(6);
    const auto window = Opened<GUI_BattleResult>();
    EXPECT_TRUE(window->goWin->active());
    EXPECT_FALSE(window->_ResultRoots->active());
    EXPECT_EQ(window->lbl_OfficerExp->text, "+40");
    Pass(2);
    // District.9 heads the reward in the table but isn't shown as a tile; item and food follow in
    // the table's order. The 40 of Resource.30 went into the label for the officer.
    EXPECT_EQ(RewardsIn(*window->sheet_Reward), "5 1 ");
    // Escape has to leave the battle just as the button does in the other tests.
    Escape();
    EXPECT_TRUE(IsAtHome());
}

TEST_F(BattleEnds, OfReplaysShowWhoDidTheDamage) {
    Fight(BATTLE_MONSTER, ObjID(EnumCategory::Monster, 3));
    BattleInfo& battle = BattleManager::Info();
    battle.WinTeamID = attackers;
    // Each call also makes its user the leader of the side, replacing the one before, so the
    // attackers end up led by P8.
    const auto join = [&](TeamSide side, std::uint32_t id, std::int64_t before, std::int64_t after) {
        const BattleUserInfo user{.UserID = ObjID(EnumCategory::User, 0, id),
                                  .Name = "P" + std::to_string(id),
                                  .BeforeBattlePower = before,
                                  .AfterBattlePower = after};
        battle.Teams[side].users[id] = user;
        battle.Teams[side].leader = user;
    };
    join(TeamSide::TEAM_SIDE_ATTACKER, 7, 1000, 900);
    join(TeamSide::TEAM_SIDE_ATTACKER, 8, 1000, 900);
    join(TeamSide::TEAM_SIDE_DEFENDER, 9, 5, 0);
    const auto window = Ref(Open<GUI_ReplayResult>());
    EXPECT_TRUE(window->m_ObjWin->active());
    // Sums over both attackers: 900 + 900 left of 1000 + 1000.
    EXPECT_EQ(window->attacker->totalHP->text, "1,800/2,000");
    // There are as many rows as the larger side has users, so two attackers and one defender make
    // two rows, the second without a defender. The test stops here if the count is wrong, as both
    // rows are used below.
    ASSERT_EQ(window->m_SheetDamage->ItemCount(), 2);
    Pass(3.2);
    // The attackers have equal figures, so the 5 that the defender lost are split evenly between
    // them: 50% and 2.5 each.
    const auto& best = *window->m_SheetDamage->GetSheetBlockHandler<GUI_ReplayResult::RankBlock>(0);
    EXPECT_EQ(best.attacker->mvp->value->text, "+2") << "half of 5, rounded to the even one";
    EXPECT_EQ(best.attacker->percent->text, "50%");
    EXPECT_FALSE(
        window->m_SheetDamage->GetSheetBlockHandler<GUI_ReplayResult::RankBlock>(1)->defender.object().active());
    window->m_ButtonOK->click();
    Pass(3);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
}

// Adds explore stages to the battles above. Stages 1 and 2 form chapter 1, and stage 3 begins
// chapter 2. A try costs 5 of resource 11, and stage 1 alone has conditions to clear.
struct ExploreEnds : BattleEnds {
    ExploreEnds() {
        LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
            [STAGE]
            KIND  Type         Chapter  Stage  Consumptions    ClearCondition
            1     Suppression  1        1      (Resource.11:5) (ExploreHp.50),(ExploreTime.90)
            2     Suppression  1        2      (Resource.11:5) -
            3     Suppression  2        1      (Resource.11:5) -)");
    }
    // Ends the battle with the notice for explore battles, which opens another window than
    // GS_BATTLE_FINISH_NFY. The squad is marked as leader because a further try names the leader's
    // squad in its request.
    Ref<GUI_SuppressionBattleResult> End(int stage, bool won, bool isFirst) {
        Fight(BATTLE_EXPLORE, ObjID(EnumCategory::ExploreBattle, static_cast<std::uint32_t>(stage)));
        auto result = Result(won);
        result.IsFirstKill = isFirst;
        result.Squads[0].LineNum = 2;
        result.Squads[0].IsLeader = true;
        Receive(answer::GS_EXPLORE_BATTLE_RESULT_NFY{.BattleResult = result});
        return Opened<GUI_SuppressionBattleResult>();
    }
};

TEST_F(ExploreEnds, LeadBackToTheMapOrToAnotherTry) {
    const auto won = End(1, true, true);
    // Unlike the window for monsters, this one shows the experience as tiles too, ahead of item
    // and food.
    EXPECT_EQ(RewardsIn(*won->sheet_Reward), "30 10 5 1 ");
    EXPECT_FALSE(won->btn_Retry->button->active());
    EXPECT_TRUE(tap(*won->ClearGrade->btn_GradeRoot));
    Pass(2);
    EXPECT_TRUE(won->ClearGrade->go_ToolTip->active());
    // One line for each ClearCondition of stage 1, ExploreHp.50 and ExploreTime.90.
    EXPECT_EQ(won->ClearGrade->lbl_ToolTip->text, "- COMMON_EXPLORE_STAR_HP\n- COMMON_EXPLORE_STAR_TIME");
    won->btn_Ok->button->click();
    EXPECT_TRUE(IsAtHome());

    const auto lost = End(1, false, false);
    EXPECT_TRUE(IsGrey());
    EXPECT_FALSE(lost->btn_Ok->button->active());
    // The server leaves the request for a new battle unanswered, so the test can see what happens
    // during the wait.
    server.Faults().Add("silent:GS_EXPLORE_BATTLE_START_REQ=9");
    lost->btn_Retry->button->click();
    // The user doesn't have the 5 of resource 11 that a try costs, so the click opens this popup
    // instead of starting a battle.
    Opened<GUI_VigorLackPopup>()->Close();
    Pass(1);
    const auto points = ToBytes(answer::INFO_ASSET{.KIND = 11, .Value = 5});
    // Grants exactly the price of one try, which has to be enough.
    User::ResourcePointContainer().Upsert(*static_cast<const proto::INFO_ASSET*>(Root(points)));
    // Two quick taps must send one request: Asked() takes it out, and the loop at the end finds no
    // second one, even after time has passed.
    for (int taps = 0; taps < 2; ++taps) lost->btn_Retry->button->click();
    const auto* const asked = Asked<proto::GS_EXPLORE_BATTLE_START_REQ>();
    EXPECT_EQ(asked->KIND(), 1);
    EXPECT_EQ(ObjID(asked->LeaderSquadID()), squad);
    Pass(5);
    EXPECT_TRUE(SceneChangeManager::IsFadeScreenOpen()) << "until the new battle comes";
    for (const auto& request : server.TakeRequests())
        EXPECT_NE(request.protocol, ePACKET_ID::GS_EXPLORE_BATTLE_START_REQ);
}
TEST_F(ExploreEnds, LeadIntoAnotherTryWhoseAnswerWasLost) {
    End(1, false, false);
    const ObjID next(EnumCategory::FieldTask, 0, 99);
    // The new battle is known by its field task alone, 99. Run() has to find it here and ask the
    // server to continue it under that ID.
    User::SuppressionContainer().FieldTaskID = next;  // as the server tells at the login
    BattleAutoConnect::Run();
    EXPECT_EQ(ObjID(Asked<proto::GS_EXPLORE_BATTLE_CONTINUE_REQ>()->FieldWorkerID()), next);
}
TEST_F(ExploreEnds, LeadOnToTheNextStageOfTheChapter) {
    // A first victory offers the next stage, a repeated one the same stage again. Stage 3 isn't
    // offered after stage 2 although it exists, because it belongs to chapter 2.
    const struct {
        const char* name;
        int stage;
        bool isFirst;
        int next;  // 0: only to the map
    } cases[] = {{"the first victory", 1, true, 2}, {"another one", 1, false, 1}, {"the chapter's last", 2, true, 0}};
    RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;  // the home base waits for this
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        End(c.stage, true, c.isFirst)->btn_Ok->button->click();
        EXPECT_TRUE(IsAtHome());
        EXPECT_TRUE(Opened<GUI_SuppressionWindow>());
        const auto popup = Opened<GUI_SuppressionPopup2>();
        // No popup counts as 0, which isn't the kind of any stage in the table.
        EXPECT_EQ(popup ? popup->CurStageKind() : 0, c.next);
        scene->CloseAllWindowExceptMainScreenWindows();
    }
}

// Opens the window for a first kill directly, without a battle. Wolf and bear share Rewards.8, so
// an advert watched for one could wrongly count for the other, which the test rules out.
struct FirstKills : GameFixture {
    const ObjID wolf{EnumCategory::Monster, 3}, bear{EnumCategory::Monster, 4};

    FirstKills() { LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Rewards\n3 1 (Rewards.8)\n4 1 (Rewards.8)"); }
    // Hidden goes before dimmed: "." isn't shown yet, "-" is shown but still waits for the advert,
    // and "x" is fully shown.
    static std::string Tiles(const GUI_FirstKill& window) {
        std::string shown;
        for (const RewardTile* const tile : window.sheet_Reward->GetAllItemDatas<RewardTile>()) {
            shown += tile->isHidden ? '.' : tile->isDimmed ? '-' : 'x';
        }
        return shown;
    }
};

TEST_F(FirstKills, AnAdvertDoublesTheRewardsOfThisMonsterAlone) {
    const Ref<GUI_FirstKill> window = Open<GUI_FirstKill>({wolf, {kItem, kFood}});
    EXPECT_EQ(Tiles(*window), "....");
    engine::pass(5, 0.05);
    // Two rewards make four tiles: the rewards themselves and, dimmed, as many again for the
    // advert.
    EXPECT_EQ(Tiles(*window), "xx--");
    // The second tap has to be ignored. Asked() takes one request out, and CountAsked() then finds
    // none left.
    for (int taps = 0; taps < 2; ++taps) tap(*window->btn_AdReward.operator->());
    engine::step();
    EXPECT_FALSE(window->go_AdEffectRoot->active()) << "until the answer";
    const auto* const asked = Asked<proto::GS_ADVERTISE_DOUBLE_REWARD_REQ>();
    EXPECT_EQ(asked->Command(), 1);
    // This is the 8 of Rewards.8, not the monster's kind, which is 3.
    EXPECT_EQ(asked->KIND(), 8);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_ADVERTISE_DOUBLE_REWARD_REQ), 0);
    // The reward ID repeats the 8 that was asked for. With this answer the dimmed tiles turn full
    // and the button goes.
    Answer(answer::GS_ADVERTISE_DOUBLE_REWARD_ACK{
        .AdvertiseReward =
            answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(EnumAdvertiseType::FirstKillReward, 8),
                                          .EndTime = 99},
        .Type = 10,
        .Command = 2});
    EXPECT_EQ(Tiles(*window), "xxxx");
    EXPECT_FALSE(window->btn_AdReward->active());
    window->btn_Close->click();
    engine::pass(0.5, 0.05);
    EXPECT_EQ(Opened<GUI_RewardItemDirector>()->object().getAll<GUI_ItemSlotWrapper>().size(), 2u) << "the item twice";
    EXPECT_FALSE(scene->HiddenMainMenuGroup());
    // Although the advert for Rewards.8 has been watched, the bear's extra tile has to stay
    // dimmed.
    Open<GUI_FirstKill>({bear, {kItem}});
    engine::pass(5, 0.05);
    EXPECT_EQ(Tiles(*Opened<GUI_FirstKill>()), "x-");
}

}  // namespace
}  // namespace game
