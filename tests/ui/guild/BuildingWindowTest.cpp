// What members see of their guild's buildings, walls and mines, and where they go from there.
#include "data/tables/CLIENT_GUILD_RESEARCH_UI_TECHTREE_0_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_JAM_MINE_INFO.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/guild/GUI_GuildBuildingWindow.h"
#include "ui/guild/GUI_GuildDefenseWellInfoPopup.h"
#include "ui/guild/GUI_GuildMineinfoPopup.h"
#include "ui/guild/GUI_GuildTechPreInfoPopup.h"
#include "ui/guild/GUI_GuildTechTreeWindow.h"
#include "ui/tooltips/ToolTipTemplates.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {
namespace {
using Window = GUI_GuildBuildingWindow;
using Walls = GUI_GuildDefenseWellInfoPopup;
using Kind = EnumGuildBuildingKind;
using Status = EnumGuildBuildingStatus;

// Starts every test with the same small tables and with player 7 in guild 50 at rank R4. Buildings
// reach the model as server messages through Tell, the window shows them after the next step, and
// Read turns its sheet into short strings, so that a whole list is compared at once, order
// included.
struct BuildingWindow : GameFixture {  // a guild that may have two towers and three walls
    BuildingWindow() {
        // MUL values count hundredths of a percent, so 250 is 2.5% and 1000 is 10%. Buff 10 is the
        // skill of research 5 and adds one place for a tower; buffs 11 and 12 belong to the places
        // of mines.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type          Recipient  BuffTarget  Properties
            10    GuildPassive  Own        (Guild)     (CapacityStructure.GuildControlTower:ADD:1)
            11    GuildPassive  Own        (Guild)     (BaseDamage.0:MUL:250)
            12    GuildPassive  Own        (Guild)     (Experience.Commander:MUL:1000))");
        // The BASE properties set how many of a kind the guild may have. The build button shows
        // Consumptions, 1,500 for a tower, while the 200 of ConsumptionsConstruct is what
        // contributions are measured against for the percentage. RebuildPoint is the price in
        // points of putting up again what was taken back.
        LoadSample<COMMON_GUILD_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  Consumptions         ConsumptionsConstruct  RebuildPoint  Properties
            1     1      -                    -                      0             -
            2     1      (Resource.701:1500)  (Resource.1:200)       3             (CapacityStructure.GuildControlTower:BASE:2)
            2     2      -                    (Resource.1:200)       3             -
            4     1      -                    (Resource.1:200)       2             (CapacityStructure.GuildWall:BASE:3)
            [DEFAULT]
            KIND  Type  Name   Desc      Size
            1     1     HEAD   SeesAll   4
            2     1     TOWER  SeesFar   2
            4     3     WALL   IsStrong  1)");
        LoadSample<COMMON_GUILD_RESEARCH_INFO>(R"(
            [TABLE]
            KIND  LV  Type  Skills
            5     1   20    (Buff.10)
            [DEFAULT]
            KIND  Name     Category
            5     Banners  20)");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_BUILDING_CONSTRUCTING_MAX_COUNT  9");
        JoinGuild(50, {Member(7, Rank::R4)});
    }
    // Reports one building as the server would and returns its ID. X is ten times the number, so a
    // position read from a row tells which building it shows. The amount given counts towards the
    // 200 of the table, hp towards 1,000.
    static ObjID Tell(Kind kind, int number, Status status, int given = 0, int hp = 0) {
        const ObjID id(EnumCategory::GuildBuilding, kind, number);
        Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
            .GuildBuildings = {
                {.BuildingID = id,
                 .Level = 1,
                 .PosX = 10 * number,
                 .PosY = 20,
                 .Status = status,
                 .AreaFunction = true,
                 .Contribution = {{.KIND = 1, .Value = given}},
                 .Description = ToBytes(answer::INFO_GUILD_BUILDING_DESC_OUTPOST{.HP = hp, .HPMAX = 1000})}}});
        return id;
    }
    // Each active button adds its own part, so a row that shows two at once gives a longer string
    // and fails the comparison.
    static std::string ButtonOf(const GuildBuildingBlock& row) {
        std::string shown;
        if (row.btn_construction->active()) shown += "build " + row.lbl_resource[0]->text;
        if (row.btn_rebuild->active()) shown += "rebuild " + row.lbl_rebuildpoint->text;
        if (row.btn_command->active()) shown += row.lbl_command->text + " " + row.lbl_Percent->text;
        if (row.btn_geted->active()) shown += "complete " + row.lbl_Desc_Slider_Value->text;
        if (row.btn_gotoResearch->active()) shown += "research";
        return shown + (row.btn_position->active() ? " at " + row.lbl_position->text : "");
    }
    // The type of a row's block decides how it is read; the walls' summary is read from its data
    // instead of its labels. A row of another type adds nothing, which would shift the indices of
    // those after it.
    static std::vector<std::string> Read(const UISheet& sheet) {
        std::vector<std::string> rows;
        for (int i = 0; i < sheet.ItemCount(); ++i) {
            if (const auto* const building = sheet.GetSheetBlockHandler<GuildBuildingBlock>(i)) {
                rows.push_back(building->lbl_title->text + ": " + ButtonOf(*building));
            } else if (const auto* const wall = sheet.GetSheetBlockHandler<WallWorkBlock>(i)) {
                rows.push_back(wall->lblPercent->text + " at " + wall->lblPosition->text);
            } else if (const auto* const walls = sheet.GetItemData<WallSummary>(i)) {
                rows.push_back(*Format("{0} stand, {1} don't, of {2}", walls->standing, walls->takenBack, walls->most));
            }
        }
        return rows;
    }
    // The index must belong to a row that shows this type of block, because the pointer is
    // dereferenced at once.
    template <class Block>
    static const Block& Row(const UISheet& sheet, int index) {
        return *sheet.GetSheetBlockHandler<Block>(index);
    }
};

TEST_F(BuildingWindow, ListsWhatStandsWhatIsFreeAndWhatResearchWouldAdd) {
    const Window& window = *Open<Window>();
    step();
    using Rows = std::vector<std::string>;
    // With nothing built, one row offers a tower although two places are free, and a further row
    // stands for the place that research would add.
    EXPECT_EQ(Read(*window.sheetBuilding), (Rows{"HEAD: build -", "TOWER: build 1,500", "TOWER: research"}));
    Tell(Kind::Headquarters, 1, Status::Active, 0, 250);
    Tell(Kind::ControlTower, 1, Status::Removed);
    Tell(Kind::ControlTower, 2, Status::Constructing, 50);
    step();
    // Tower 2 has 50 of 200, thus 25.0%, and lies at X 10 * 2 = 20. Tower 1 was taken back, so it
    // has no position and asks for its three points. Work in progress comes first, what is
    // finished last.
    EXPECT_EQ(Read(*window.sheetBuilding),
              (Rows{"TOWER: GUILD_UI_BUILDING_PRODUCT 25.0% at X:20, Y:20", "TOWER: rebuild 3", "TOWER: research",
                    "HEAD: complete 250 / 1,000 at X:10, Y:20"}))
        << "both towers take a place, also the one that was taken back";
    // Level 1 of research 5 brings Buff.10, so the capacity grows from 2 to 3. Two places are
    // taken, one is left to build on, and its row replaces the one for research.
    Receive(answer::GS_GUILD_RESEARCH_NFY{.GuildResearch =
                                              answer::INFO_GUILD_RESEARCH{.Research = {{.KIND = 5, .LV = 1}}}});
    step();
    EXPECT_EQ(Read(*window.sheetBuilding)[2], "TOWER: build 1,500") << "there is one more place now";

    // The value of a category is one above the index of its tab.
    window.tabs.Tab(Window::DefenceWall - 1)->click();
    step();
    EXPECT_EQ(Read(*window.sheetBuilding), (Rows{"WALL: build -", "0 stand, 0 don't, of 3"}));
    Tell(Kind::Wall, 1, Status::Constructing, 30);
    Tell(Kind::Wall, 2, Status::Active);
    Tell(Kind::Wall, 3, Status::Removed);
    step();
    // 30 of 200 is 15%. The wall under construction has a row with its position and counts neither
    // as standing nor as taken back, so the summary accounts for two of the three.
    EXPECT_EQ(Read(*window.sheetBuilding),
              (Rows{"WALL: GUILD_UI_BUILDING_PRODUCT 15.0%", "(15%) at X:10, Y:20", "1 stand, 1 don't, of 3"}));
    Row<GuildBuildingBlock>(*window.sheetBuilding, 0).btn_command->click();
    EXPECT_TRUE(window.IsOpened()) << "one row stands for all walls, and so leads nowhere";
}

TEST_F(BuildingWindow, TellsWhyNothingCanBeBuiltNow) {
    // In the first case nothing has been gathered either, yet just the toast about the rank
    // appears: the rank is checked before the costs.
    const struct {
        const char* name;
        Rank rank;
        Status tower;
        const char *toast, *box;
    } cases[] = {
        {"too low a rank", Rank::R1, Status::None, "E_GUILD_MEMBER_GRADE_POWER", ""},
        {"nothing gathered", Rank::R4, Status::None, "", "GUILD_UI_POPUP_NOTENOUGH_GUILD_RESOURCES_DESC"},
        {"no points to put it up again", Rank::R4, Status::Removed, "", "GUILD_BUILDING_RELOCATION_POINT_LACK"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        MyGuild::GuildMemberContainer().ModifyRank(7, c.rank);
        // What is told stays in the model for the cases after it, so the one with a removed tower
        // comes last.
        if (c.tower != Status::None) Tell(Kind::ControlTower, 1, c.tower);
        const Window& window = *Open<Window>({.shown = Kind::ControlTower});
        step();
        const int row = window.sheetBuilding->FindItemIndexByData<GuildBuildingRow>(
            [](const GuildBuildingRow& each) { return each.building.KIND() == 2; });
        const auto& block = Row<GuildBuildingBlock>(*window.sheetBuilding, row);
        (c.tower == Status::None ? block.btn_construction : block.btn_rebuild)->click();
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(Box(), c.box);
        EXPECT_TRUE(window.IsOpened());
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
        pass(5);
    }
}

TEST_F(BuildingWindow, LeadsToThePlaceOfANewOne) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_BUILDING_CONSTRUCTING_MAX_COUNT  9\nOPEN_MISSIONKIND_FIELDMOVE 33");
    const auto& window = *Open<Window>();
    // Row 0 is the headquarters, whose price is "-", so a lack of resources can't stop the way to
    // the field.
    const auto build = [&] {
        step();
        Row<GuildBuildingBlock>(*window.sheetBuilding, 0).btn_construction->click();
    };
    build();
    EXPECT_EQ(Toast(), "COMMON_NOTICE_NEED_MISSION_TO_FIELD");
    EXPECT_TRUE(window.IsOpened());
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 33),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    build();
    pass(20);
    ASSERT_TRUE(WOFViewCellCluster::Current());
    // The ground to be placed takes its width from Size, which is 4 for KIND 1.
    EXPECT_EQ(WOFViewCellCluster::Current()->Ground().width, 4) << "that of a headquarters";
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
}

TEST_F(BuildingWindow, LeadsToTheResearchAndBack) {
    LoadSample<CLIENT_GUILD_RESEARCH_UI_TECHTREE_0_INFO>("[TABLE]\nINDEX Slot01\n1 (GuildLab.5)").PostLoad();
    const Window& window = *Open<Window>();
    step();
    Row<GuildBuildingBlock>(*window.sheetBuilding, 2).btn_gotoResearch->click();
    step();
    const auto tree = Opened<GUI_GuildTechTreeWindow>();
    ASSERT_TRUE(tree);
    EXPECT_FALSE(window.IsOpened());
    EXPECT_EQ(Opened<GUI_GuildTechPreInfoPopup>()->research.lbl_TechName->text, "Banners");
    // Going back opens the same window object again, so the reference from before the trip is
    // used.
    tree->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(window.IsOpened());
}

TEST_F(BuildingWindow, TakesWallsBackAndPutsThemUpElsewhere) {
    // 999 of 1,000 is shown as 99%: the share is cut off, not rounded.
    const ObjID standing = Tell(Kind::Wall, 1, Status::Active, 0, 999);
    Tell(Kind::Wall, 2, Status::Removed);
    Tell(Kind::Wall, 3, Status::Constructing);
    const Window& window = *Open<Window>({.category = Window::DefenceWall});
    step();
    const int summary = window.sheetBuilding->FindItemIndexByData<WallSummary>([](const auto&) { return true; });
    Row<WallSummaryBlock>(*window.sheetBuilding, summary).btn_ShowList->click();
    step();
    const auto popup = Opened<Walls>();
    ASSERT_EQ(popup->sheetWalls->ItemCount(), 1);
    const auto wall = [&]() -> const Walls::Block& { return Row<Walls::Block>(*popup->sheetWalls, 0); };
    EXPECT_EQ(wall().lbl_Title->text, "1.WALL(99%)");
    // The second tap comes before any answer and must not send a second request, which the check
    // for nothing more asked proves.
    for (int taps = 0; taps < 2; ++taps) wall().btn_Remove->click();
    EXPECT_EQ(Asked<proto::GS_GUILD_BUILDING_REMOVE_REQ>()->GameObjID(), standing);
    EXPECT_TRUE(HasAskedNothing());

    popup->tabs.Tab(1)->click();
    step();
    ASSERT_EQ(popup->sheetWalls->ItemCount(), 1);
    wall().btn_Rebuild->click();
    EXPECT_EQ(Toast(), "GUILD_BUILDING_RELOCATION_POINT_LACK");
    EXPECT_TRUE(popup->IsOpened());
    ToastMessage::RemoveAll();
    pass(5);
    // Exactly the price of a wall in the table. The points now suffice, and the next check, for
    // the way to the field, gives its toast instead.
    MyGuild::ModifyBaseInfo([](GuildBaseInfoObj& guild) { guild.RebuildPoint = 2; });
    wall().btn_Rebuild->click();
    EXPECT_EQ(Toast(), "COMMON_NOTICE_NEED_MISSION_TO_FIELD") << "the window goes on";
    // A closed popup may be gone already, which empties the reference, so that is tested before
    // the popup is asked.
    EXPECT_FALSE(popup && popup->IsOpened());
}

TEST_F(BuildingWindow, SumsWhatTheMinesGive) {
    LoadSample<COMMON_JAM_MINE_INFO>(R"(
        [CONST]
        USER_MAX_HARVEST 50
        [TABLE]
        KIND  Name    GainForHour
        1     SMALL   10
        2     LARGE   20
        [POSITION]
        KIND  MineID    Buff
        1     (Mine.1)  (Buff.11)
        2     (Mine.2)  (Buff.11),(Buff.12))");
    const Window& window = *Open<Window>({.category = Window::GemMine});
    EXPECT_TRUE(window.sheetGemMine->Empty());
    answer::GS_GUILD_MINE_UPDATE_NFY news;
    // The first mine is large and lies at place 2, the other eight are small at place 1. That
    // makes 20 + 8 * 10 = 100 an hour. Buff 11 is at all nine, 9 * 2.5% = 22.5%, and buff 12 just
    // at the large one, 10%.
    for (int i = 0; i < 9; ++i) {
        news.Mines.push_back({.MineID = ObjID(EnumCategory::Mine, i ? 1 : 2, i + 1),
                              .GuildID = Guild(50),
                              .PosX = i,
                              .PositionKIND = i ? 1 : 2});
    }
    Receive(news);
    // More than USER_MAX_HARVEST, so the label has to stop at 50/50.
    Give(EnumResourcePoint::GuildGemMineDailyHarvest, 70);
    step();
    const UISheet& sheet = *window.sheetGemMine;
    EXPECT_EQ(Row<MineIncomeBlock>(sheet, 0).lbl_GetDollar->text, "100/h");
    const auto& gains = Row<MineGainsBlock>(sheet, 1).halves;
    EXPECT_EQ(gains[0].lbl_BuffNumber->text + gains[1].lbl_BuffNumber->text, "+22.5%+10%");
    EXPECT_EQ(Row<MineHarvestBlock>(sheet, 2).lbl_GatherNumber->text, "50/50");
    std::string list;
    // Income, gains and harvest fill the first three rows. Then each size has a title and rows of
    // up to seven mines, so the eight small ones split into 7 and 1.
    for (int i = 3; i < sheet.ItemCount(); ++i) {
        const auto* const row = sheet.GetItemData<MineRow>(i);
        list +=
            row ? std::to_string(row->mines.size()) + " " : std::string(sheet.GetItemData<MineTitle>(i)->nameKey) + " ";
    }
    EXPECT_EQ(list, "LARGE 1 SMALL 7 1 ");
    AddToolTips(*scene);
    Row<MineHarvestBlock>(sheet, 2).btn_DailyHarvestInfo->click();
    EXPECT_TRUE(LedTo("GUI_ToolTip_L"));
}

TEST_F(BuildingWindow, TellsWhatAMineGivesItsOwner) {
    LoadSample<COMMON_JAM_MINE_INFO>(R"(
        [TABLE]
        KIND  Name   GainForHour
        1     SMALL  10
        [POSITION]
        KIND  MineID    Buff
        1     (Mine.1)  (Buff.11))");
    // Here buff 10, which research 5 carries, raises the profit of mines by 50% instead of adding
    // a tower.
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type          Recipient  BuffTarget  Properties
        10    GuildPassive  Own        (Guild)     (ProfitPerTime.Mine:MUL:5000)
        11    GuildPassive  Own        (Guild)     (BaseDamage.0:MUL:250))");
    Receive(answer::GS_GUILD_RESEARCH_NFY{.GuildResearch =
                                              answer::INFO_GUILD_RESEARCH{.Research = {{.KIND = 5, .LV = 1}}}});
    // The research of guild 50 turns 10 an hour into 15 for its own mine, while the mine of guild
    // 60 keeps the plain 10.
    const struct {
        const char* name;
        int guild, place;
        const char* yield;
    } cases[] = {{"his guild's", 50, 1, "15"}, {"another's, at a place without a buff", 60, 0, "10"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const ObjID mine(EnumCategory::Mine, 1, c.guild);
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(ToBytes(answer::INFO_GAMEOBJECT{
            .GameObjID = mine,
            .Description = answer::INFO_GAMEOBJECT_DESC_GEM_MINE{.GuildID = c.guild, .Pos = c.place}})));
        const auto popup = Ref(Open<GUI_GuildMineinfoPopup>({.mine = mine}));
        EXPECT_EQ(popup->lines[1].lbl_Value->text, c.yield);
        // Place 0 has no row among the positions, hence no buff to name, and its line is hidden.
        EXPECT_EQ(popup->lines[0].lbl_Value->active(), c.place != 0);
        popup->btn_OK->click();
        step();
        EXPECT_FALSE(popup && popup->IsOpened());
    }
}

}  // namespace
}  // namespace game
