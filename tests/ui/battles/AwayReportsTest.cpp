// The reports of what happened while the player was away.
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/INFO_COLLECT.h"
#include "net/answer/INFO_FIRST.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_MISSILE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_FIRST.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/ReportManager.h"
#include "ui/battles/GUI_HuntReportPopup.h"
#include "ui/battles/GUI_MissileReportPopup.h"
#include "ui/battles/GUI_ResourceReportPopup.h"
#include "ui/items/RewardTile.h"

namespace game {
namespace {
using enum EnumCategory;

// Feeds the game made-up server notices of what happened while the player was away, then checks
// the popups that tell of it. Report packs a description into an update notice, and Hunt and
// Gather fill in descriptions for it. The tests open the popups through ReportManager or directly,
// read their labels and rows, and close them. What the player has read must be cleared on the
// server, so the tests also look at the requests that go out.
struct AwayReports : GameFixture {
    AwayReports() {
        LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Level Name Type\n1 5 Bear 9\n2 7 Wolf 9");
        // The Key has the lower KIND but the later sorting group, so a list sorted by KIND instead
        // of by group would show up in the tests.
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name Tier ITEM_SORTING_GROUP\n3 Key 3 2\n4 Box 2 1");
        LoadSample<COMMON_MISSILE_PRODUCT_INFO>("[TABLE]\nKIND Name Tier\n6 Thunder 4");
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND RoundPortraitSpriteKey\n7 ANN");
        LoadSample<COMMON_GUILD_BUILDING_INFO>("[DEFAULT]\nKIND Name\n8 Tower");
    }
    // The content ID is made of category and kind, so reports meant to stand side by side need
    // different kinds within a category. The step lets the game take in the answer before the test
    // goes on.
    template <class Description>
    void Report(EnumCategory category, int kind, const Description& description) {
        Answer(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
            .FirstContents = {{.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(category, kind)),
                               .Description = ToBytes(description)}}});
        step();
    }
    // Each hunt carries the same spoils and losses whatever its counts, so sums over several hunts
    // are multiples of these: kind 4 comes twice per hunt, kind 3 once. The penalty is set even
    // for a hunt without defeats.
    void Hunt(int monster, int won, int lost, std::int64_t wonAt, std::int64_t lostAt) {
        Report(Monster, monster,
               answer::INFO_FIRST_CONTENT_DESC{
                   .WinCount = won,
                   .LoseCount = lost,
                   .PenaltyCount = 1,
                   .WinEndTime = wonAt,
                   .LoseEndTime = lostAt,
                   .AccRewards = {ObjID(Resource, EnumResourcePoint::Iron, 1500),
                                  ObjID(Resource, EnumResourcePoint::CommanderExperiencePoint, 2500), ObjID(Item, 4, 1),
                                  ObjID(Item, 3, 1), ObjID(Item, 4, 1), ObjID(Hero, 7, 1)},
                   .UnitDead = {ObjID(Soldier, 1, 5)}});
    }
    void Gather(int place) {
        Report(IsleResource, place,
               answer::INFO_COLLECT_REPORT_DESC{.ResourceType = 2, .Name = "Well", .Collected = 1234, .posX = 1200});
    }
    // Gives the content ID of the clear request for reports. Hunts are cleared by another request,
    // GS_FIRST_CONTENTS_CLEAR_REQ, so this doesn't serve for them.
    std::int64_t Forgot() { return Asked<proto::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ>()->ContentID(); }
    // Kind 0 stands for the whole category: reading clears all its reports at once, not one by
    // one.
    static std::int64_t All(EnumCategory category) {
        return static_cast<std::int64_t>(ObjID::MakeContentID(category, 0));
    }
};

TEST_F(AwayReports, FollowOneAnotherAndAreForgottenOnceTheyAreRead) {
    Hunt(1, 1, 0, 1, 0);
    Gather(1);
    ReportManager::Open_Report();
    step();
    const auto hunts = Opened<GUI_HuntReportPopup>();
    EXPECT_EQ(hunts->lbl_huntingCount->text, "1");
    // Two won and one lost join the one from before: 1 + 2 + 1 = 4. The popup is already open and
    // must count them without being opened again.
    Hunt(2, 2, 1, 1, 1);
    EXPECT_EQ(hunts->lbl_huntingCount->text, "4") << "reported while he reads";
    Escape();
    EXPECT_TRUE(Asked<proto::GS_FIRST_CONTENTS_CLEAR_REQ>());
    pass(0.1);  // the next report opens a frame later, and its rows with it
    const auto gathered = Opened<GUI_ResourceReportPopup>();
    EXPECT_EQ(gathered->lbl_title->text, "COMMON_RESOURCE_REPORT_TITLE");
    auto& row = *gathered->sheetResorce->GetSheetBlockHandler<GUI_ResourceReportPopup::GatheredBlock>(1);
    EXPECT_EQ(row.lbl_collectValue->text, "1,234");
    // Nobody presses Escape here: going to the place closes the report and counts as having read
    // it.
    EXPECT_TRUE(tap(*row.btn_position));
    // The report said 1200, but the search asks for 1023, so the position is held within the map.
    EXPECT_EQ(Asked<proto::GS_FIELD_POS_SEARCH_REQ>()->PosX(), 1023);
    EXPECT_EQ(Forgot(), All(IsleResource));
    pass(0.1);
    EXPECT_FALSE(Opened<GUI_ResourceReportPopup>());
}

TEST_F(AwayReports, OfOnePopupFollowEachOther) {
    Report(GuildTurret, 1,
           answer::INFO_GUILD_TURRET_REPORT_DESC{
               .Time = 5,
               .Name = "Kim",
               .GuildNick = "FOX",
               .DamagedHeroContentID = static_cast<std::int64_t>(ObjID::MakeContentID(Hero, 7)),
               .DamagedUnits = {ObjID(Soldier, 1, 1500)}});
    // Kind 8 is the Tower of the sample table, which is where the title checked below comes from.
    Report(GuildBuilding, 8,
           answer::INFO_GUILD_BUILDING_REPORT_DESC{
               .TargetContentID = static_cast<std::int64_t>(ObjID::MakeContentID(GuildBuilding, 8)),
               .CurBuildingHP = 5000,
               .MaxBuildingHP = 9000});
    ReportManager::Open_Report();
    step();
    // The sheet is kept past the first Escape and read again for the building, so both reports
    // must be shown by the same popup object.
    const auto& sheet = *Opened<GUI_ResourceReportPopup>()->sheetBattle;
    const auto& shot = *sheet.GetSheetBlockHandler<GUI_ResourceReportPopup::TurretBlock>(1);
    EXPECT_EQ(shot.lbl_nameTitle->text, "[FOX]Kim");
    EXPECT_EQ(shot.lbl_result->text, "BASE_UI_DEFENSE_BASE_DETAIL_DESC_17");
    // The list of lost units is a sheet within a row and gets another step to fill its own rows.
    step();
    EXPECT_EQ(
        shot.sheet_DamagedUnits->GetSheetBlockHandler<GUI_ResourceReportPopup::LostUnitBlock>(0)->unit->lblDamage->text,
        "-1.5K");
    Escape();
    EXPECT_EQ(Forgot(), All(GuildTurret));
    pass(0.1);
    EXPECT_EQ(sheet.GetSheetBlockHandler<GUI_ResourceReportPopup::BuildingBlock>(1)->lbl_buildingTitle->text, "Tower");
    Escape();
    EXPECT_EQ(Forgot(), All(GuildBuilding));
}

TEST_F(AwayReports, WaitForThePlayerWhenTheGameClosesThem) {
    Gather(1);
    ReportManager::Open_Report();
    step();
    scene->CloseAllWindowExceptMainScreenWindows();  // as when the map shows a place
    EXPECT_FALSE(Opened<GUI_ResourceReportPopup>());
    // A popup closed by the game hasn't been read. A clear request here would lose the report
    // before the player saw it.
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(AwayReports, TellHowHuntsEnded) {
    Hunt(1, 3, 0, 50, 0);
    Hunt(2, 1, 2, 30, 30);
    const auto& popup = *Open<GUI_HuntReportPopup>();
    EXPECT_EQ(popup.lbl_huntingCount->text, "6");
    // Experience has its own label, 2 x 2500, and is left out of the resource slots. Iron, 2 x
    // 1500, is thus alone in the first slot and the second stays off.
    EXPECT_EQ(popup.lbl_expCount->text, "5K");
    EXPECT_EQ(popup.resourceSlots[0].lbl_resource->text, "3K");
    EXPECT_FALSE(popup.resourceSlots.objectAt(1).active());
    EXPECT_EQ(popup.lbl_DeadSoldierUnit->text, "- 10");
    EXPECT_EQ(popup.lbl_DeadAircraftUnit->text, "0");
    const auto rewards = popup.sheetList_reward->GetAllItemDatas<RewardTile>();
    ASSERT_EQ(rewards.size(), 2U) << "heroes aren't listed";
    // Equal items are merged across hunts: two boxes from each of two hunts make one tile of four.
    EXPECT_EQ(rewards[0]->reward, ObjID(Item, 4, 4)) << "of the first group";
    EXPECT_EQ(rewards[1]->effect, "FX_UI_ITEM_RARE_01");

    EXPECT_TRUE(tap(*popup.tabs.Tab(GUI_HuntReportPopup::Hunts)));
    step();
    std::string rows;
    for (int i = 0; i < popup.sheetList_huntDetail->ItemCount(); ++i) {
        const auto& sheet = *popup.sheetList_huntDetail;
        // GetItemData gives null when the row holds another type, so trying the types in turn
        // tells what a row is. What is neither outcome nor monster is taken for a reward.
        if (const auto* const outcome = sheet.GetItemData<GUI_HuntReportPopup::Outcome>(i)) {
            rows += (outcome->won ? "won " : "lost ") + std::to_string(outcome->count) + " ";
        } else if (const auto* const monster = sheet.GetItemData<GUI_HuntReportPopup::Monster>(i)) {
            rows += std::to_string(monster->kind) + (monster->hasPenalty ? "! " : " ");
        } else {
            rows += "+" + std::to_string(sheet.GetItemData<GUI_HuntReportPopup::Reward>(i)->reward.KIND()) + " ";
        }
    }
    // Outcomes run from the earliest to the latest: monster 2 at 30, then monster 1 at 50. At the
    // same time the victory precedes the defeat. Penalty mark and rewards go with the victory
    // only, so the two defeats stand bare.
    EXPECT_EQ(rows, "won 1 2! +4 +3 lost 2 2 won 3 1! +4 +3 ");
}

TEST_F(AwayReports, TellWhatMissilesHaveHit) {
    const auto report = [&](int number, bool isAtPlayer, std::int64_t time) {
        answer::INFO_MISSILE_REPORT_DESC shots{
            .TargetUserID = isAtPlayer ? static_cast<std::int64_t>(User::UserID()) : 99, .Time = time, .Name = "Kim"};
        // One missile that did damage and one that did none, so each report has a hit and a miss.
        shots.MissileAttacks = {{.KIND = 6, .Damage = 10, .DamagedUnits = {ObjID(Soldier, 1, 0), ObjID(Soldier, 2, 3)}},
                                {.KIND = 6}};
        Report(Missile, number, shots);
    };
    // Must be set before the reports are made, as report reads the player's ID when it runs.
    User::UserBaseData().MyObjID = ObjID(User, 0, 7);
    report(1, true, 10);
    report(2, false, 20);
    const auto& popup = *Open<GUI_MissileReportPopup>();
    const engine::Color good = Util::MakeRGBAToColor(0xffb700ff), bad = Util::MakeRGBAToColor(0xd7433eff);
    const struct {
        int row;
        // Four shots fill rows 1, 2, 4 and 5, which leaves one row ahead of each report's pair.
        // The later report, on the player's own attack, comes first. Colours follow the player's
        // interest: his hit is good and his miss bad, while a hit on him is bad and a miss good.
        std::string_view text;
        const engine::Color& color;
    } shots[] = {{1, "08", good}, {2, "09", bad}, {4, "17", bad}, {5, "16", good}};
    for (const auto& [row, text, color] : shots) {
        const auto& shot = *popup.m_Sheet->GetSheetBlockHandler<GUI_MissileReportPopup::ShotBlock>(row);
        EXPECT_TRUE(shot.m_lblTitle->text.ends_with(text)) << shot.m_lblTitle->text;
        EXPECT_EQ(shot.m_lblTitle->color, color) << text;
        EXPECT_EQ(shot.m_lblName->text, "Thunder");
    }
    const auto& hit = *popup.m_Sheet->GetSheetBlockHandler<GUI_MissileReportPopup::ShotBlock>(1);
    // A unit type with no losses keeps its slot but shows no number. The third slot is off because
    // only two types were reported.
    EXPECT_FALSE(hit.slots[0].lblDamage->active());
    EXPECT_EQ(hit.slots[1].lblDamage->text, "-3");
    EXPECT_FALSE(hit.slots.objectAt(2).active());
    EXPECT_TRUE(tap(*popup.m_btnOK));
    EXPECT_EQ(Forgot(), All(Missile));
}

}  // namespace
}  // namespace game
