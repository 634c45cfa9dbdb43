/*
 * Checks what a guild gets from its buildings and mines and what it may do with them: buffs, land,
 * attacks, costs, and permission to build or rebuild. Small tables are loaded first, then the
 * guild is joined, and state arrives as server messages just as in play. The containers take those
 * messages in, and the tests query them through MyGuild, or through the GuildManager rules built
 * on top. Much of the state is cumulative, so the order of messages within a test matters.
 */
#include "core/content/BuffValue.h"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_JAM_MINE_INFO.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/FODGuildBuilding.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/GuildLand.h"
#include "model/guild/GuildPlayer.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

using Kind = EnumGuildBuildingKind;
using Status = EnumGuildBuildingStatus;
using R = GuildManager::FailedReason;

ObjID Building(Kind kind, int id = 1) {
    return ObjID(EnumCategory::GuildBuilding, kind, id);
}

// Headquarters and towers cover 2 x 2 cells, and claim two more on each side for the guild.
struct GuildBuildings : MessageFixture {
    GuildBuildings() {
        // The values 1, 10 and 100 make a sum tell which buffs are active: 101 can only be buffs
        // 12 and 10 together.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type          Recipient  BuffTarget  Properties
            10    GuildPassive  Own        (Guild)     (Labor.0:ADD:1)
            11    GuildPassive  Own        (Guild)     (Labor.0:ADD:10)
            12    GuildPassive  Own        (Guild)     (Labor.0:ADD:100)
        )");
        // Headquarters and towers grant their buffs as UniqueSkills, the hall as Skills, and this
        // column decides whether buffs add up or replace one another. The first tower falls under
        // consumption row 1, the second to ninth under row 2.
        LoadSample<COMMON_GUILD_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  Consumptions        ConsumptionsConstruct                   Requirements           Properties                      Skills     UniqueSkills  RebuildPoint
            1     1      -                   -                                       -                      (FieldAreaBuff.Guild:BASE:4)    -          (Buff.11)     0
            2     1      (Resource.1:100)    (Resource.1:100),(Resource.2:50)        (GuildBuilding.1:2:3)  (FieldAreaBuff.Guild:BASE:4),(CapacityStructure.GuildControlTower:BASE:3)  -  -  5
            2     2      -                   -                                       -                      (FieldAreaBuff.Guild:BASE:4)    -          (Buff.12)     5
            9     1      -                   -                                       -                      -                               (Buff.10)  -             0
            [CONSUMPTIONTABLE]
            KIND  BuildingKind  Level  MinCount  MaxCount  ConsumptionsWeight                   ConsumptionsConstructWeight
            1     2             1      1         1         -                                    (Resource.1:100)
            2     2             1      2         9         (Resource.1:20),(Resource.3:7)       -
            [DEFAULT]
            KIND  Name   Size
            1     HEAD   2
            2     TOWER  2
            9     HALL   2
        )");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nGUILD_BUILDING_CONSTRUCTING_MAX_COUNT  2");
        JoinGuild(50, {Member(7, Rank::R4)});
    }
    // Sends an update for a single building. The defaults describe a level 1 building with its
    // area function on, and the message carries no Description, which one test relies on.
    static void Tell(const ObjID& id, Status status, int x = 0, int y = 0, int level = 1, bool open = true,
                     std::vector<answer::INFO_GUILD_CONTRIBUTION> given = {}) {
        Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{.GuildBuildings = {{.BuildingID = id,
                                                                         .Level = level,
                                                                         .PosX = x,
                                                                         .PosY = y,
                                                                         .Status = status,
                                                                         .AreaFunction = open,
                                                                         .Contribution = std::move(given)}}});
    }
    // Sums the guild's Labor buffs through the buff manager, so a test also notices when a change
    // in the buildings has not reached it.
    static double Buffs() {
        const BuffValue sum =
            MyGuild::BuffManager().GetBuffValue({.target = ObjID::MakeContentID(EnumCategory::Guild, 0),
                                                 .effect = ObjID::MakeContentID(EnumBuffCategory::Labor, 0)});
        return sum.Buff(0);
    }
    static const GuildBuildingContainer& All() { return MyGuild::GuildBuildingContainer(); }
};

TEST_F(GuildBuildings, GiveBuffsWhileTheyWork) {
    const ObjID hall = Building(Kind::ArmyHall), head = Building(Kind::Headquarters),
                tower = Building(Kind::ControlTower);
    // The steps build on each other. A repeated Active must not count the hall twice, an Upgrading
    // building keeps its buffs, and switching the area function off takes them away. The tower at
    // level 2 then turns 1 + 10 into 1 + 100, and its removal brings the 10 of the headquarters
    // back.
    const struct {
        ObjID id;
        Status status;
        int level;
        bool open;
        double buffs;
    } steps[] = {
        {hall, Status::Constructing, 1, true, 0}, {hall, Status::Active, 1, true, 1},
        {hall, Status::Active, 1, true, 1},       {hall, Status::Active, 1, false, 0},
        {hall, Status::Upgrading, 1, true, 1},    {head, Status::Active, 1, true, 11},
        {tower, Status::Active, 2, true, 101},  // the highest building's unique buffs replace those of the headquarters
        {tower, Status::Removed, 2, true, 11},    {hall, Status::Destroyed, 1, true, 10},
    };
    for (const auto& step : steps) {
        Tell(step.id, step.status, 0, 0, step.level, step.open);
        // The pointer difference prints the index of the failing step.
        EXPECT_EQ(Buffs(), step.buffs) << &step - steps;
    }
    EXPECT_FALSE(All().Contains(hall));
    Receive(answer::GS_GUILD_QUIT_ACK());
    // The player has no guild after the quit message, so this update must add neither a building
    // nor a buff.
    Tell(head, Status::Active);  // late news of the last guild
    EXPECT_EQ(Buffs(), 0);
    EXPECT_EQ(MyGuild::GuildBuildingContainer().Count(), 0);
}

TEST_F(GuildBuildings, TellWhatHasChanged) {
    // Pairs of previous and current status, in the order in which the events arrive.
    std::vector<std::pair<Status, Status>> heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        for (const auto& [id, change] : param.As<DATA_BASE_INFO_GUILD_BUILDING_STATUS>()->dicChangedData) {
            heard.emplace_back(change.PrevStatus, change.CurrStatus);
        }
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_GUILD_BUILDING_STATUS::ID});
    // Four messages give three events, since the second Active changes nothing. A building heard
    // of for the first time comes from Status::None.
    for (const auto status : {Status::Constructing, Status::Active, Status::Active, Status::Upgrading}) {
        Tell(Building(Kind::ControlTower), status);
    }
    EXPECT_EQ(heard, (decltype(heard){{Status::None, Status::Constructing},
                                      {Status::Constructing, Status::Active},
                                      {Status::Active, Status::Upgrading}}));
}

TEST_F(GuildBuildings, HaveNoStockOrHitPointsUntold) {
    const ObjID head = Building(Kind::Headquarters), farm = Building(Kind::ResourceFood);
    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
        .GuildBuildings = {
            {.BuildingID = head,
             .Status = Status::Active,
             .Description = ToBytes(answer::INFO_GUILD_BUILDING_DESC_OUTPOST{.HP = 5, .HPMAX = 9})},
            {.BuildingID = farm,
             .Status = Status::Active,
             .Description = ToBytes(answer::INFO_GUILD_BUILDING_DESC_RESOURCE{.Total = 9, .Collected = 2})}}});
    ASSERT_EQ(All().GetData(head)->outpostInfo.HP, 5);
    ASSERT_EQ(All().GetData(farm)->resourceInfo.Remain(), 7);
    // Tell sends no Description, so the details of the earlier message must be cleared rather than
    // kept: HPMAX drops from 9 to 0 and the remaining stock from 9 - 2 = 7 to 0.
    Tell(head, Status::Active);
    Tell(farm, Status::Active);
    EXPECT_EQ(All().GetData(head)->outpostInfo.HPMAX, 0);
    EXPECT_EQ(All().GetData(farm)->resourceInfo.Remain(), 0);
}

TEST_F(GuildBuildings, HoldTheLandTogether) {
    const ObjID head = Building(Kind::Headquarters), near = Building(Kind::ControlTower, 1),
                far = Building(Kind::ControlTower, 2), apart = Building(Kind::ControlTower, 3);
    // A building of size 2 at x = 10 stands on 10 and 11, and two more cells on each side make 8
    // to 13. Lands are joined when they share a cell, as here at 13 and at 18.
    Tell(head, Status::Active, 10, 10);        // its land: 8 to 13
    Tell(near, Status::Constructing, 15, 10);  // 13 to 18
    Tell(far, Status::Active, 20, 10);         // 18 to 23
    Tell(apart, Status::Active, 26, 10);       // 24 to 29: beside, but not joined
    // The tower under construction already links the far one to the headquarters.
    EXPECT_EQ(All().CollectUnConnectedBuildings(), std::vector{apart});
    // The argument is treated as gone. Without the near tower both others lose their link, and
    // without the headquarters all three towers do.
    EXPECT_EQ(All().CollectUnConnectedBuildings(near).size(), 2u);
    EXPECT_EQ(All().CollectUnConnectedBuildings(head).size(), 3u);

    const ObjID base(EnumCategory::IsleUser, 0, 7);  // of 2 x 2 cells
    const struct {
        const char* name;
        int x;
        // The first flag asks whether a cell of the base touches open land, the second whether the
        // land covers the whole base.
        bool overlaps, isCovered;
    } places[] = {
        {"inside", 12, true, true},
        {"half out", 13, true, false},
        {"where they only build", 15, false, false},
        {"on two lands", 23, true, true},
        {"beyond the last column", 30, false, false},
    };
    for (const auto& place : places) {
        EXPECT_EQ(GuildManager::IsFieldObjectOverlapInGuildRegion(base, {place.x, 10}), place.overlaps) << place.name;
        EXPECT_EQ(GuildManager::IsFieldObjectInAreaFunctionOpen(base, {place.x, 10}), place.isCovered) << place.name;
    }
    // With the area function off the land still belongs to the guild, but it no longer counts as
    // covered by an open function.
    Tell(apart, Status::Active, 26, 10, 1, false);
    EXPECT_TRUE(GuildManager::IsFieldObjectOverlapInGuildRegion(base, {26, 10}));
    EXPECT_FALSE(GuildManager::IsFieldObjectInAreaFunctionOpen(base, {26, 10}));
}

TEST_F(GuildBuildings, AreAttackedFromLandBesideTheirs) {
    Tell(Building(Kind::Headquarters), Status::Active, 10, 10);  // its land: 8 to 13 in both directions
    const auto reason = [](Kind kind, int x, int y) {
        // The target is built locally and never enters the guild's own container, so its land is
        // computed from its kind, level and position.
        FODGuildBuilding target(Building(kind, 9));
        target.PosX = x, target.PosY = y, target.Level = 1;
        return GuildManager::IsAttackable(target);
    };
    // At 16 the target's land is 14 to 19 and borders on 13. At 17 it begins at 15, and the free
    // column 14 separates the two.
    EXPECT_EQ(reason(Kind::Headquarters, 16, 10), R::NONE);
    EXPECT_EQ(reason(Kind::Headquarters, 16, 16), R::ATTACKABLE_NOT_ADJACENT_RECT_EDGE) << "corners only touch";
    EXPECT_EQ(reason(Kind::Headquarters, 17, 10), R::ATTACKABLE_NOT_ADJACENT_RECT_EDGE);
    // A wall can be attacked at any distance, while the hall below is refused even where a
    // headquarters would be accepted.
    EXPECT_EQ(reason(Kind::Wall, 500, 500), R::NONE);
    EXPECT_EQ(reason(Kind::ArmyHall, 16, 10), R::ATTACKABLE_INVALID_TARGET);
}

TEST_F(GuildBuildings, CostMoreTheMoreThereAre) {
    const ObjID food(EnumCategory::Resource, 1, 100);
    // Without a tower, row 1 applies, which adds nothing to the base cost of 100.
    EXPECT_EQ(All().GetConsumptions(Kind::ControlTower, 1), std::vector{food});
    Tell(Building(Kind::ControlTower), Status::Constructing, 0, 0, 1, true,
         {{.KIND = 1, .Value = 200}, {.KIND = 2, .Value = 25}});
    // One tower exists now, even if unfinished, so the next is the second and row 2 applies: 100 +
    // 20 of resource 1 and 7 of resource 3.
    EXPECT_EQ(All().GetConsumptions(Kind::ControlTower, 1),
              (std::vector{ObjID(EnumCategory::Resource, 1, 120), ObjID(EnumCategory::Resource, 3, 7)}));
    const auto tower = All().GetData(Building(Kind::ControlTower));
    EXPECT_EQ(tower->GetCurrentContribution(), 225);
    // The tower itself was the first, so row 1 sets its construction cost: 100 + 100 of resource 1
    // plus 50 of resource 2.
    EXPECT_EQ(All().GetTotalContribution(*tower), 250);  // 200 of one resource and 50 of another
    // Progress is the mean of the shares per resource, 200 / 200 and 25 / 50, hence 0.75 and not
    // 225 / 250 = 0.9.
    EXPECT_FLOAT_EQ(All().GetConstructionProgressValue(tower->MyObjID), 0.75f);
}

TEST_F(GuildBuildings, NeedRankRoomAndStock) {
    const auto check = [] { return GuildManager::CanBuildBuilding(Kind::ControlTower); };
    // The tower requires building 1 at level 2 to 3, so the check fails without a headquarters and
    // also with one at level 4.
    EXPECT_EQ(check().reason, R::BUILDING_CONSTRUCT_LACK_OF_REQUIREMENT_GUILDBUILDING);
    EXPECT_EQ(check().missingBuilding, 1);
    Tell(Building(Kind::Headquarters), Status::Active, 0, 0, 4);
    EXPECT_EQ(check().missingBuilding, 1) << "too high";
    Tell(Building(Kind::Headquarters), Status::Active, 0, 0, 2);
    EXPECT_EQ(check().reason, R::BUILDING_CONSTRUCT_LACK_OF_CONSUMPTION);
    // The stock is exactly the price of a second tower, so the check after the first tower also
    // shows that an exact amount is enough.
    Receive(answer::GS_GUILD_TAX_NFY{.Asset = {{.KIND = 1, .CurrTax = 120}, {.KIND = 3, .CurrTax = 7}}});
    EXPECT_EQ(check().reason, R::NONE);
    Tell(Building(Kind::ControlTower, 1), Status::Constructing);
    EXPECT_EQ(check().reason, R::NONE);
    // Constructing and upgrading share the same two slots, so one of each fills them.
    Tell(Building(Kind::ControlTower, 2), Status::Upgrading);
    EXPECT_EQ(check().reason, R::BUILDING_CONSTRUCT_CONSTRUCTING_SLOT_MAX_COUNT);
    // With the work finished the slots are free again, and the limit of 3 from the
    // CapacityStructure property takes over. The limitless message below lifts that limit.
    for (int id = 1; id <= 3; ++id) Tell(Building(Kind::ControlTower, id), Status::Active);
    EXPECT_EQ(check().reason, R::BUILDING_CONSTRUCT_MAX_COUNT);
    Receive(answer::GS_GUILD_BUILDCOUNT_LIMITLESS_NFY{.Enabled = 1});
    EXPECT_EQ(check().reason, R::NONE);
    // R4 is the lowest rank that may build, so the same player as R3 is refused.
    JoinGuild(60, {Member(7, Rank::R3)});
    EXPECT_EQ(check().reason, R::COMMON_LACK_MEMBER_RANK_R4);
}

TEST_F(GuildBuildings, ComeBackElsewhereForPoints) {
    const ObjID tower = Building(Kind::ControlTower);
    // A removed building stays known, unlike a destroyed one, which is what makes a rebuild
    // possible.
    Tell(tower, Status::Removed);
    EXPECT_EQ(GuildManager::CanReBuildBuilding(tower), R::BUILDING_CONSTRUCT_LACK_OF_REBUILDPOINT);
    EXPECT_TRUE(GuildManager::FindCanRebuildBuilding(Kind::ControlTower).IsEmpty());
    // Level 1 of the tower costs 5 points, so having exactly 5 is enough.
    Receive(answer::GS_GUILD_REBUILD_POINT_NFY{.RebuildPoint = 5});
    EXPECT_EQ(GuildManager::FindCanRebuildBuilding(Kind::ControlTower), tower);
    // A building that stands again cannot be rebuilt, whatever the points.
    Tell(tower, Status::Active);
    EXPECT_EQ(GuildManager::CanReBuildBuilding(tower), R::BUILDING_CONSTRUCT_INVALID_DATA);
}

TEST_F(GuildBuildings, MinesGiveGemsAndBuffsToWhoHoldsThem) {
    LoadSample<COMMON_JAM_MINE_INFO>(R"(
        [CONST]
        NEWMARK_RATE  5000
        [TABLE]
        KIND  GainForHour  MaxAmount
        1     10           100
        [POSITION]
        KIND  Buff
        2     (Buff.10)
    )");
    const ObjID mine(EnumCategory::Mine, 1, 1);
    const std::int64_t now = GameTimer::Now() / std::chrono::seconds(1);
    const auto tell = [&](const ObjID& guild) {
        // The last harvest was five hours ago. At 10 an hour the mine has gained 50 of its 100 and
        // needs another five hours to be full.
        Receive(answer::GS_GUILD_MINE_UPDATE_NFY{
            .Mines = {{.MineID = mine, .GuildID = guild, .HarvestTime = now - 5 * 3600, .PositionKIND = 2}}});
    };
    const auto& mines = MyGuild::GuildGemMineContainer();
    // The same news twice must give the buff of position 2 once, not twice.
    for (int i = 0; i < 2; ++i) tell(Guild(50));
    EXPECT_EQ(Buffs(), 1);
    EXPECT_EQ(mines.GetMaxGainForHour(), 10);
    EXPECT_EQ(mines.GetHarvestableCount(), 1);
    EXPECT_EQ(mines.GetData(mine)->GetRemainHarvestTimeSeconds(), 5 * 3600);
    Receive(answer::GS_GUILD_MINE_HARVEST_ACK{.MineID = mine, .HarvestTime = now});
    EXPECT_EQ(mines.GetHarvestableCount(), 0);
    // An empty guild id means that nobody holds the mine, so it leaves the container and takes its
    // buff along.
    tell({});
    EXPECT_EQ(mines.Count(), 0);
    EXPECT_EQ(Buffs(), 0);
}

}  // namespace
}  // namespace game
