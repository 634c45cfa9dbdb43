// The suppression: its map, the way into a battle, and sweeps without one.
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "model/missions/SuppressionContainer.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_SUPPRESSION.h"
#include "net/answer/INFO_SUPPRESSION.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_SUPPRESSION.h"
#include "net/proto/INFO_SUPPRESSION.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/items/RewardTile.h"
#include "ui/missions/GUI_SuppressionOfficerPopup.h"
#include "ui/missions/GUI_SuppressionPopup.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionSweepPopup.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

// Ann has level 2, Bob 9 and Cid 5, and nothing is won yet, so stage 11 is the one that can be
// fought. Stars and saved squads have to be set before a window is opened if it should begin with
// them.
struct SuppressionMap : SquadsFixture {  // two chapters; a stage costs 5 vigor
    using Popup = GUI_SuppressionPopup2;

    SuppressionMap() {
        LoadSample<CLIENT_CONST_INFO>("[CONST]\nTOOLTIP_CREATE_DELAYTIME 0.3");
        LoadSample<COMMON_HERO_INFO>(R"(
            [DEFAULT]
            KIND  Name  UnitType  ExplorePosType
            1     Ann   Soldier   DEALER
            2     Bob   Vehicle   TANKER
            3     Cid   Soldier   NUKER
            [GRADE]
            KIND  GradeLV  GradePiece
            1     0        0
            2     0        0
            3     0        0)");
        LoadSample<COMMON_EXPLORE_HERO_INFO>(R"(
            [GRADE]
            KIND  GradeLV  PublicInfoKIND
            1     0        1
            2     0        1
            3     0        1
            [LEVEL]
            KIND  MinLV  MaxLV  LvATT
            1     1      99     10
            2     1      99     10
            3     1      99     10)");
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Name AssetName\n1 Recruit body");
        LoadSample<CLIENT_EXPLOREBATTLE_INFO>(R"(
            [CHAPTER]
            KIND  Chapter  Type  Name
            71    1        2     Coast
            72    2        2     Hills
            [STAGE]
            KIND  Desc     MonsterTitle  WaveCount  RecommendedLv
            11    Harbour  Pirates       2          3
            12    School   Bullies       3          9
            21    Road     Robbers       1          1)");
        // Chapter 1 has two stages and chapter 2 has one; at three stars each this makes the 6 and
        // the 9 in the labels. The first point reward needs 3 stars, all that stage 11 can give,
        // and the second needs 6.
        LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
            [STAGE]
            KIND  Type         Chapter  Stage  Consumptions     Rewards
            11    Suppression  1        1      (Resource.11:5)  (Rewards.4)
            12    Suppression  1        2      (Resource.11:5)  (Rewards.4)
            21    Suppression  2        1      (Resource.11:5)  -
            [CLEARPOINTREWARD]
            KIND  Point  rewards
            1     3      (Item.5:1)
            2     6      (Item.6:1))");
        // First has two entries, Repeat and Random one each. The popup of stage 11 therefore shows
        // four tiles before the first victory, two of them marked.
        LoadSample<COMMON_REWARDS_INFO>(
            "[TABLE]\nKIND First Repeat Random\n4 (Item.5:1)(Resource.1:1:50) (Item.6:1) (Package.8:1)");
        LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Properties\n8 (Item.7:1:3)(Resource.1:1:50)");
        Own({{.level = 2}, {.level = 9}, {.level = 5}});
        Give(EnumResourcePoint::CommanderHaviorPoint, 12);
    }
    // Stores the stars of a stage through the same kind of record the container reads elsewhere. A
    // second call for the same stage replaces them, as the sweep test does to go from two stars to
    // three.
    static void Clear(int stage, int stars) {
        const auto record = ToBytes(answer::INFO_SUPPRESSION_CLEAR{.KIND = stage, .ClearGrade = stars});
        User::SuppressionContainer().Upsert(*static_cast<const proto::INFO_SUPPRESSION_CLEAR*>(Root(record)));
    }
    static void TapRow(const UISheet& sheet, int row) {
        EXPECT_TRUE(tap(*sheet.FindBlockGameObjectAt(row))) << row;
        step();
    }
    static void ChooseHeroes(const StagePopup& popup) {
        EXPECT_TRUE(tap(*popup.sheet_Squadlist->GetSheetBlockHandler<StagePopup::SquadPlaceBlock>(0)->btn_squad));
        step();
    }
    static std::string Text(const ExploreDeck& deck) {  // "2*31-": the leader has a star
        std::string text;
        for (int place = 0; place < ExploreDeck::kPlaces; ++place) {
            const auto& hero = deck.At(place);
            text += hero ? std::to_string(hero->Kind()) : "-";
            if (hero && place == deck.LeaderPlace()) text += "*";
        }
        return text;
    }
};

TEST_F(SuppressionMap, LeadsIntoABattle) {
    const auto& map = *Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression});
    const auto chapter = [&](int row) {
        return map.sheet_chapterlist->GetSheetBlockHandler<GUI_SuppressionWindow::ChapterBlock>(row);
    };
    EXPECT_TRUE(tap(*chapter(1)->btn_Chapter));
    EXPECT_FALSE(Opened<Popup>()) << "the first chapter is still to be won";
    EXPECT_TRUE(tap(*chapter(0)->btn_Chapter));
    step();
    const auto popup = Opened<Popup>();
    EXPECT_EQ(popup->lbl_monsterName->text, "Pirates");
    std::string firstOnes;  // rewards of the first victory are marked, whatever they are
    for (int row = 0; row < popup->sheet_Rewardlist->ItemCount(); ++row) {
        const auto* const tile = popup->sheet_Rewardlist->GetSheetBlockHandler<RewardTileBlock>(row);
        firstOnes += tile->slot_Item->wrapper->SLOT().Layout().goFirest->active() ? "*" : "-";
    }
    EXPECT_EQ(firstOnes, "**--");

    ChooseHeroes(*popup);
    SuppressionDeckEditor& editor = *popup->editor;
    EXPECT_TRUE(tap(*editor.btn_Auto));
    // Four places, filled by level: Bob 9, Cid 5, Ann 2 and one empty. The strongest leads.
    EXPECT_EQ(Text(editor.Deck()), "2*31-");
    TapRow(*editor.sheet_OfficerList, 0);  // takes out the strongest hero
    // Nobody moves up into Bob's place; just the lead passes on, to Cid.
    EXPECT_EQ(Text(editor.Deck()), "-3*1-");
    EXPECT_TRUE(tap(*editor.btn_Confirm));
    step();
    EXPECT_FALSE(editor.IsOpen());

    // Runs the whole way to a start request and hands it back. The warning is due each time, since
    // Ann's 2 and Cid's 5 make 7, or 1.75 a place, below the RecommendedLv 3 of stage 11. The
    // extra click after the warning must not send a second request; HasAskedNothing further down
    // would reveal it.
    const auto play = [&] {
        EXPECT_TRUE(tap(*popup->btn_Deplay));
        step();
        EXPECT_EQ(Box(), "COMMON_UI_EXPLORE_RECOMMENDED_OFFICER_WARNING") << "seven levels in four places";
        Press("COMMON_HERO_STATE_BATTLE");
        popup->btn_Deplay->click();
        step();
        return Asked<proto::GS_EXPLORE_BATTLE_START_REQ>();
    };
    play();
    // A refusal must leave the popup open and free the button again, or the second play() would
    // get no request.
    Refuse(ePACKET_ID::GS_EXPLORE_BATTLE_START_ACK, 1);
    pass(1);
    ASSERT_TRUE(Opened<Popup>()) << "he can try it again";
    const auto* const asked = play();
    EXPECT_EQ(asked->KIND(), 11);
    // Cid leads since Bob was taken out. Four ids are sent though two heroes go, so empty places
    // count as well.
    EXPECT_EQ(ObjID(asked->LeaderSquadID()), Squad(3));
    EXPECT_EQ(asked->SquadIDs().size(), 4U);
    Answer(answer::GS_EXPLORE_BATTLE_START_ACK{.Success = true});
    EXPECT_FALSE(tap(*popup->btn_Deplay)) << "the battle is on its way";
    EXPECT_TRUE(HasAskedNothing());
    pass(1);
    EXPECT_FALSE(Opened<Popup>());
}

TEST_F(SuppressionMap, KeepsWhomThePlayerHasChosen) {
    // The order matters: the first round finds an empty squad and fills it, the second must find
    // it filled and confirms it without btn_Auto. Between them the popup is closed, so only what
    // was kept outside it can bring the heroes back.
    for (const bool hasChosen : {false, true}) {
        const auto& popup = *Open<Popup>({.stageKind = 11});
        EXPECT_EQ(popup.sheet_Squadlist->GetItemData<StagePopup::SquadPlace>(0)->hero.has_value(), hasChosen);
        ChooseHeroes(popup);
        if (!hasChosen) EXPECT_TRUE(tap(*popup.editor->btn_Auto));
        EXPECT_TRUE(tap(*popup.editor->btn_Confirm));
        step();
        EXPECT_TRUE(tap(*popup.btn_Close));
        pass(1);
        EXPECT_FALSE(Opened<Popup>());
    }
}

TEST_F(SuppressionMap, OpensWhereThePlayerFoughtLast) {
    Clear(11, 1);
    Clear(12, 1);
    // The key ends with the user's id, so each player has his own last stage. Both stages are won
    // with one star, which gives 2 of 6, and the saved 12 makes the popup begin with School
    // instead of Harbour in row 0.
    engine::preferences().set("latest_chapter_stage_Suppression_1_" + std::to_string(User::UserID()), 12);
    const auto& map = *Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression});
    const auto& chapter = *map.sheet_chapterlist->GetSheetBlockHandler<GUI_SuppressionWindow::ChapterBlock>(0);
    EXPECT_EQ(chapter.lbl_Chapter->text, "2 / 6");
    EXPECT_TRUE(tap(*chapter.btn_Chapter));
    step();
    const auto popup = Opened<Popup>();
    EXPECT_EQ(popup->lbl_monsterName->text, "Bullies");
    TapRow(*popup->sheet_Stagelist, 0);
    EXPECT_EQ(popup->lbl_monsterName->text, "Pirates");
    EXPECT_TRUE(popup->spr_Star[0]->active());
    EXPECT_FALSE(popup->spr_Star[1]->active());
}

TEST_F(SuppressionMap, TellsWhyABattleCantBegin) {
    struct Case {
        const char* name;
        int stage;
        std::int64_t vigor;
        bool hasDeck;
        // Empty if the popup about lacking vigor should open in place of a toast.
        std::string toast;
    };
    // The first row must stay first, because the squad written for the second remains in the
    // preferences. In the third, stage 12 is still locked and 4 vigor is below the price of 5;
    // that no toast is expected shows that vigor comes before the lock.
    const Case cases[] = {
        {"nobody goes", 11, 12, false, "COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR"},
        {"another stage comes first", 12, 12, true, "E_EXPLORE_SPEED_NOT_YET"},
        {"he is tired", 12, 4, false, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Give(EnumResourcePoint::CommanderHaviorPoint, c.vigor);
        if (c.hasDeck) engine::preferences().set("Suppression_Squad_" + std::to_string(User::UserID()) + "/", "1,5001");
        const Ref<Popup> popup = Open<Popup>({.stageKind = c.stage});
        popup->btn_Deplay->click();
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(bool(Opened<GUI_VigorLackPopup>()), c.toast.empty());
        EXPECT_TRUE(HasAskedNothing());
        popup->Close();
        // Long enough for the toast to go; the third round expects none and would otherwise find
        // that of the second.
        pass(9);
    }
}

TEST_F(SuppressionMap, LetsHeroesChangeTheirPlaces) {
    // This squad has Ann leading in place 0 and Bob in place 1, or "1*2--" as Text writes it.
    engine::preferences().set("Suppression_Squad_" + std::to_string(User::UserID()) + "/", "1,1002,5001");
    const auto& popup = *Open<Popup>({.stageKind = 11});
    ChooseHeroes(popup);
    SuppressionDeckEditor& editor = *popup.editor;
    for (std::size_t place = 0; place < editor.places.size(); ++place) {
        // Sets the places 200 units apart, at x = -400, -200, 0 and 200, and moves each detail
        // button below its hero, so a touch meant for one place doesn't meet another or the
        // details.
        editor.places.objectAt(place).localPosition = {200 * static_cast<int>(place) - 400, -200, 0};
        editor.places[place].btn_detail->object().localPosition = {0, -100, 0};
    }
    step();
    const auto at = [&](std::size_t place) {
        const Vec3 point = scene->Workspace()->MainCamera()->worldToScreen(
            editor.places[place].btn_officer.button->object().position());
        return Vec2(point);
    };
    const auto drag = [&](std::size_t from, Vec2 to) {
        // The pause comes first: Obj_Swap has to be there before the finger moves, and gone once
        // it is lifted.
        touchDown(1, at(from));
        pass(0.5);
        EXPECT_TRUE(editor.Obj_Swap->active());
        touchMoved(1, to);
        step();
        touchUp(1);
        step();
        EXPECT_FALSE(editor.Obj_Swap->active());
    };
    // Place 2 is empty, so Ann just moves there and takes the lead with her, while Bob stays in
    // place 1. The next drag ends on Bob, and the two change places.
    drag(0, at(2));
    EXPECT_EQ(Text(editor.Deck()), "-21*-");
    drag(2, at(1));
    EXPECT_EQ(Text(editor.Deck()), "-1*2-");
    drag(1, {5, 5});
    EXPECT_EQ(Text(editor.Deck()), "-1*2-") << "beside all places";

    EXPECT_TRUE(tap(*editor.btn_changeLeader));
    step();
    const auto leaders = Opened<GUI_SuppressionOfficerPopup>();
    EXPECT_FALSE(leaders->btn_Confirm->isEnabled());
    // The rows follow the places of the deck, empty ones included: row 2 is Bob in place 2. Before
    // a row is tapped there is nothing to confirm.
    TapRow(*leaders->sheet_hero, 2);
    EXPECT_TRUE(tap(*leaders->btn_Confirm));
    EXPECT_EQ(Toast(), "COMMON_UI_SUPPRESSION_CHANGE_LEADER_MSG");
    EXPECT_EQ(Text(editor.Deck()), "-12*-");

    // Closed without btn_Confirm, so the popup must still have the squad it began with, Ann first
    // and leading.
    EXPECT_TRUE(tap(*editor.btn_OfficerClose));
    step();
    const auto first = popup.sheet_Squadlist->GetItemData<StagePopup::SquadPlace>(0);
    EXPECT_EQ(first->hero->kind, 1) << "he has given it up";
    EXPECT_TRUE(first->isLeader);
}

TEST_F(SuppressionMap, SweepsWhatWasWonWithThreeStars) {
    Clear(11, 2);
    const auto& popup = *Open<Popup>({.stageKind = 11});
    popup.btn_Sweep->click();
    EXPECT_EQ(Toast(), "E_EXPLORE_SWEEP_NOT_YET");
    Clear(11, 3);
    popup.btn_Sweep->click();
    step();
    const auto sweep = Opened<GUI_SuppressionSweepPopup>();
    EXPECT_FALSE(popup.Shown());
    ASSERT_EQ(sweep->sheet_sweep_reward_list->ItemCount(), 2);
    EXPECT_EQ(sweep->sheet_sweep_reward_list->GetItemData<RewardTile>(1)->reward.Value1(), 50);
    // Nine are wished for, but 12 vigor pays for two at 5 each: the label shows 10 and the request
    // asks for 2.
    sweep->count.Select(9);
    EXPECT_EQ(sweep->lbl_energy_num->text, "10") << "he can pay for two";
    for (int taps = 0; taps < 2; ++taps) sweep->btn_sweep->click();
    EXPECT_EQ(Asked<proto::GS_SUPPRESSION_SWEEP_REQ>()->Count(), 2);
    EXPECT_TRUE(HasAskedNothing());
    Give(EnumResourcePoint::CommanderHaviorPoint, 2);  // the server takes the price just before it answers
    step();
    Answer(answer::GS_SUPPRESSION_SWEEP_ACK{.Rewards = {ObjID(EnumCategory::Item, 7, 6)}});
    pass(2);
    // Only 2 vigor is left now, too little for a single sweep; the price shown has to be that of
    // the sweep just made, not one worked out afresh.
    EXPECT_EQ(sweep->lbl_consume_energy_num->text, "10");
    EXPECT_EQ(sweep->lbl_title->text, "COMMON_UI_EXPLORE_SWEEP_RESULT_TITLE");
    EXPECT_FALSE(sweep->sheet_sweep_reward_list->GetItemData<RewardTile>(0)->isHidden);
    // Fifty pays for nine sweeps at 45. The test takes no price from it in between, so nine can be
    // offered again after the next result.
    Give(EnumResourcePoint::CommanderHaviorPoint, 50);
    sweep->btn_sweep2->click();
    sweep->count.Select(9);
    sweep->btn_sweep->click();
    Answer(answer::GS_SUPPRESSION_SWEEP_ACK{.Rewards = {ObjID(EnumCategory::Item, 7, 6)}});
    step();
    sweep->btn_sweep2->click();
    EXPECT_EQ(sweep->count.Count(), 9) << "as often as before";
    sweep->btn_sweep->click();
    Answer(answer::GS_SUPPRESSION_SWEEP_ACK{.Rewards = {ObjID(EnumCategory::Item, 7, 6)}});
    step();
    EXPECT_TRUE(tap(*sweep->btn_confirm));
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>());
    EXPECT_TRUE(popup.Shown());
}

TEST_F(SuppressionMap, ComparesBothSidesInItsOlderLook) {
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND Damage Defense MaxLife\n1 1 3 3 10");
    LoadSample<COMMON_EXPLOREBATTLE_WAVE_INFO>(
        "[WAVE]\nKIND Spawns\n1 (1,2)\n[SPAWN]\nKIND Unit UnitCount SpawnCount\n1 (Soldier.1) 2 4\n2 (Soldier.9) 1 1");
    // Here stage 11 has the waves 1 and 9. Of these only wave 1 has a row, and of its spawns 1 and
    // 2 only the first names a soldier in the table, so the rest must add nothing.
    LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
        [STAGE]
        KIND  Type         Chapter  Stage  Waves  AttackScale  DefenceScale  HPScale  Consumptions
        11    Suppression  1        1      (1,9)  5000         5000          10000    (Resource.11:5))");
    engine::preferences().set("Suppression_Squad_" + std::to_string(User::UserID()) + "/", "1,1002,5001");
    const auto& popup = *Open<GUI_SuppressionPopup>({.stageKind = 11});
    // The scales halve damage and defense and leave life alone: 3 becomes 1.5, cut to 1, twice,
    // and 10 stays, in all 12. Two units in four spawns make 8 soldiers, and 8 * 12 = 96. Cutting
    // only the sum would give 13 and so 104.
    EXPECT_EQ(popup.lbl_power_monster->text, "96") << "each part of a soldier's power is cut off by itself";
    // At LvATT 10, Ann brings 2 * 10 and Bob 9 * 10, together 110. Without Ann 90 is left, first
    // in the editor and after btn_Confirm in the popup too.
    EXPECT_EQ(popup.lbl_PowerAllMain->text, "110");
    ChooseHeroes(popup);
    OfficerDeckEditor& editor = *popup.editor;
    EXPECT_TRUE(editor.places[0].obj_skillCooltime->active()) << "he leads";
    EXPECT_TRUE(tap(*editor.places[0].btn_officer.button));
    EXPECT_EQ(editor.lbl_PowerAll->text, "90");
    EXPECT_TRUE(tap(*editor.btn_Confirm));
    step();
    EXPECT_EQ(popup.lbl_PowerAllMain->text, "90");
}

TEST_F(SuppressionMap, RewardsAllStarsTogether) {
    Clear(11, 3);
    const auto& map = *Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression});
    EXPECT_EQ(map.lbl_star->text, "3/9");
    for (int row = 0; row < 2; ++row) {  // a tap on the second one only explains it
        (*map.pointRewards.sheet->GetSheetBlockHandler<PointStepRow>(row)->itemSlot)->btnItemSlot->click();
    }
    // Three stars reach the first step; the second needs six, so its click sends nothing.
    EXPECT_EQ(Asked<proto::GS_EXPLORE_CLEAR_POINT_REWARD_REQ>()->StepKind(), 1);
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_EXPLORE_CLEAR_POINT_REWARD_ACK{.StepKind = 1});
    step();
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>());
    EXPECT_EQ(map.pointRewards.sheet->GetItemData<PointStep>(0)->state, AchievementRewardState::Finished);
}
TEST_F(SuppressionMap, TellsAllThatStarsBring) {
    Clear(11, 3);
    const auto& map = *Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression});
    map.sheet_chapterlist->GetSheetBlockHandler<GUI_SuppressionWindow::ChapterBlock>(0)->btn_Star->click();
    step();
    const auto popup = Opened<GUI_ForgottenLaboratoryAllRewardPopup>();
    ASSERT_EQ(popup->sheetRewards->ItemCount(), 2);
    const auto button = [&](int row) {
        return popup->sheetRewards->GetSheetBlockHandler<GUI_ForgottenLaboratoryAllRewardPopup::Block>(row)->btnReward;
    };
    button(0)->click();
    // A second click before the answer must not ask again.
    button(0)->click();
    EXPECT_EQ(Asked<proto::GS_EXPLORE_CLEAR_POINT_REWARD_REQ>()->StepKind(), 1);
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_EXPLORE_CLEAR_POINT_REWARD_ACK{.StepKind = 1});
    step();
    EXPECT_FALSE(button(0)->isEnabled());
    // Step 2 still lacks three stars; its button sends nothing and closes the popup.
    button(1)->click();
    step();
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_FALSE(Opened<GUI_ForgottenLaboratoryAllRewardPopup>()) << "back to where more stars are to be had";
}

}  // namespace
}  // namespace game
