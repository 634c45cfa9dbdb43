/*
 * Checks the container of everything seen on the field: what enters and leaves it with the sectors
 * the server reports, how short and detailed records fill the same object, and what it derives for
 * allies, colours and events. The fixture sets the player, his isle and his guild, which decide
 * what counts as his own. Records go through bytes as in a server answer. An object is updated in
 * place under its ID, so many tests fetch a pointer once and check it again after the next record.
 */
#include <gtest/gtest.h>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_JAM_MINE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Log.h"
#include "model/User.h"
#include "model/field/FODCity.h"
#include "model/field/FODGemMine.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumCategory;
constexpr auto LOD_1 = EnumLODType::LOD_1, LOD_2 = EnumLODType::LOD_2;

struct FieldObjects : testing::Test {
    FieldObjects() {
        Field::DestroyInstance();
        User::DestroyInstance();
        // A sector's side is 100 at LOD_1 and 300 at LOD_2, so x = 150 lies in sector 1 of the
        // first and in sector 0 of the second.
        LoadSample<COMMON_FIELD_SECTOR_INFO>(R"(
            [LODTABLE]
            LODKIND  SectorVolume
            1        100
            2        300)");
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  FullName  Level  Type
            1     BEAR      7      3)");
        // The player is number 7 and his guild number 50. The tests below use these numbers for
        // what is his, and 60 for strangers.
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        User::Instance().IsleObjID = ObjID(IsleUser, 0, 7);
        User::Instance().GuildID = ObjID(Guild, 0, 50);
    }
    ~FieldObjects() override {
        Field::DestroyInstance();
        User::DestroyInstance();
    }
    FieldObjectContainer& objects = Field::FieldObjectContainer();

    // Plays the server's answer for some sectors. An object known to be in one of them that the
    // answer doesn't name is removed, if that level of detail shows its kind.
    void See(EnumLODType lod, std::vector<FieldSector> sectors, std::vector<answer::INFO_SIMPLE_GAMEOBJECT> seen) {
        const auto bytes = ToBytes(answer::INFO_SIMPLE_GAMEOBJECTS{.SimpleGameObjects = std::move(seen)});
        objects.UpsertBySector(lod, sectors, Nested<proto::INFO_SIMPLE_GAMEOBJECTS>(bytes)->SimpleGameObjects());
    }
    template <class T>
    Ptr<const T> Describe(answer::INFO_GAMEOBJECT record) {
        // The ID is taken from the record so that the caller gets back the object that the
        // detailed record was about.
        const ObjID id = record.GameObjID;
        const auto bytes = ToBytes(record);
        objects.Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
        return objects.GetData<T>(id);
    }
    template <class T, class Description>
    Ptr<const T> Show(const ObjID& id, Description description) {
        // Without sectors nothing can be missing from the answer, so this adds or updates one
        // object and removes none.
        See(LOD_1, {}, {{.GameObjID = id, .Description = std::move(description)}});
        return objects.GetData<T>(id);
    }
};

TEST_F(FieldObjects, GoWhenTheirSectorNoLongerNamesThem) {
    const ObjID bear(Monster, 1, 1), moved(Monster, 1, 2), away(Monster, 1, 3), city(City, 5);
    See(LOD_1, {{0, 0, LOD_1}},
        {{.GameObjID = bear, .PosX = 10, .PosY = 10},
         {.GameObjID = moved, .PosX = 20},
         {.GameObjID = city, .PosX = 9}});
    See(LOD_1, {{1, 0, LOD_1}}, {{.GameObjID = away, .PosX = 150}});
    EXPECT_EQ(objects.Count(), 4);

    // The large sector also covers the three monsters, and the answer doesn't name them. They
    // stay, because their absence at this level says nothing.
    See(LOD_2, {{0, 0, LOD_2}}, {{.GameObjID = city, .PosX = 9}});  // LOD_2 shows no monsters
    EXPECT_EQ(objects.Count(), 4);
    // The bear is gone, as its sector no longer names it. The moved monster is named and stays,
    // although x = 120 is now outside the sector, and the one at 150 wasn't asked about.
    See(LOD_1, {{0, 0, LOD_1}}, {{.GameObjID = moved, .PosX = 120}, {.GameObjID = city, .PosX = 9}});
    EXPECT_FALSE(objects.Contains(bear));
    EXPECT_EQ(objects.GetData(moved)->PosX, 120);
    EXPECT_TRUE(objects.Contains(away));
    // Cities are shown at LOD_2, so here an empty answer does remove one.
    See(LOD_2, {{0, 0, LOD_2}}, {});
    EXPECT_FALSE(objects.Contains(city));
}

TEST_F(FieldObjects, AreTheClassOfTheirKindAndReadBothDescriptions) {
    // State 2 in the short record means a shield. The detailed record below carries no such state,
    // so the shield ends although the same object is kept.
    const auto isle =
        Show<FODIsleUser>(ObjID(IsleUser, 0, 9),
                          answer::INFO_SIMPLE_DESC_ISLE_USER{.Name = "Ann", .LV = 3, .State = 2, .MoveIsleState = 1});
    EXPECT_EQ(isle->Name, "Ann");
    EXPECT_TRUE(isle->Shield() && !isle->IsCreateWorldObject() && !isle->Damaged());
    Describe<FODIsleUser>(
        {.GameObjID = isle->MyObjID,
         .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.Name = "Ann", .LV = 4, .ImageID = 8}});
    EXPECT_TRUE(isle->Level == 4 && isle->ImageID == 8u && isle->HasDetailInfo && !isle->Shield());

    // The short record has no name or level, so both come from the table row of KIND 1. The raid's
    // owner becomes the monster's guild, and as it is 50, the raid is the player's.
    const auto monster = Show<FODMonster>(
        ObjID(Monster, 1, 1), answer::INFO_SIMPLE_DESC_RAID_MONSTER{.HP = 5, .HPMax = 9, .RaidOwnerID = 50});
    EXPECT_EQ(monster->Name, "BEAR");
    EXPECT_TRUE(monster->Level == 7 && monster->HP == 5 && monster->IsMultiAttackable());
    EXPECT_TRUE(monster->isMyGuildRaidMonster());
    EXPECT_EQ(monster->GuildID, 50);
    // A level in the detailed record wins over the 7 from the table. What this record leaves out
    // is reset, so the maximum HP and the raid's owner are gone.
    Describe<FODMonster>({.GameObjID = monster->MyObjID, .Description = answer::INFO_GAMEOBJECT_DESC_MONSTER{.LV = 2}});
    EXPECT_TRUE(monster->Level == 2 && monster->HPMax == 0 && !monster->isMyGuildRaidMonster());

    // The numbers of city and tower are swapped between the short and the detailed description.
    const auto city = Show<FODCity>(ObjID(City, 5), answer::INFO_SIMPLE_DESC_CITY{.GuildID = 50, .Status = 3});
    EXPECT_TRUE(city->GuildID == 50 && city->IsDuringSiegeWar());
    Describe<FODCity>(
        {.GameObjID = city->MyObjID,
         .Description = answer::INFO_GAMEOBJECT_DESC_CITY{
             .ScheduleStatus = 3, .SiezeGuildID = ObjID(Guild, 0, 60), .PreSiezeGuildID = ObjID(Guild, 0, 50)}});
    // The two guilds serve different questions: GuildID follows the guild that has seized the
    // city, while IsHeldBy goes by the one before the siege. An empty ID holds no city.
    EXPECT_EQ(city->GuildID, 60);
    EXPECT_TRUE(city->IsHeldBy(ObjID(Guild, 0, 50)) && !city->IsHeldBy(ObjID(Guild, 0, 60)) && !city->IsHeldBy({}));
    const auto tower =
        Show<FODCityTower>(ObjID(CityTower, 5), answer::INFO_SIMPLE_DESC_CITY_TOWER{.OwnerCityID = city->MyObjID});
    EXPECT_EQ(tower->OwnerCityID, city->MyObjID);

    // This kind of description is enough to make the building an active AI building with an open
    // area. Its owner's ID has a 1 where guilds of players have a 0, so AI guild 3 can't be
    // mistaken for guild 3 of the players.
    const auto building = Show<FODGuildBuilding>(
        ObjID(GuildBuilding, 1, 1), answer::INFO_SIMPLE_DESC_AI_GUILD_REGION_BUILDING{.LV = 2, .GuildID = 3});
    EXPECT_TRUE(building->IsAI && building->AreaFunctionOpen && building->Status == EnumGuildBuildingStatus::Active);
    EXPECT_EQ(building->OwnerID, ObjID(Guild, 1, 3));
    Describe<FODGuildBuilding>(
        {.GameObjID = building->MyObjID,
         .Description = answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION{.DeployedPriority = 4, .HPMAX = 10}});
    // The detailed record says nothing of an open area, which closes it.
    EXPECT_TRUE(building->DeployedPriority == 4u && building->HPMAX == 10 && !building->AreaFunctionOpen);
}

// While the status is 1, the task lasts from 100 to 700, hence 600. Once the outpost is active the
// duration is 0, though the record still carries both times. The guild's short name appears in
// brackets when there is one.
TEST_F(FieldObjects, OutpostsTellTheirNameAndTask) {
    answer::INFO_SIMPLE_DESC_ISLE_OUTPOST record{.Name = "Alpha",
                                                 .LV = 3,
                                                 .OwnerID = ObjID(EnumCategory::User, 0, 7),
                                                 .Status = 1,
                                                 .BeginTime = 100,
                                                 .EndTime = 700};
    const ObjID id(IsleOutpost, 1, 1);
    const auto outpost = Show<FODIsleOutpost>(id, record);
    EXPECT_EQ(outpost->GetOutpostName(), "Lv.3 Alpha");
    EXPECT_EQ(outpost->TaskDuration(), 600);
    record.GuildNick = "ABC";
    record.Status = EnumOutpostStatus::Active;
    Show<FODIsleOutpost>(id, record);
    EXPECT_EQ(outpost->GetOutpostName(), "Lv.3[ABC] Alpha");
    EXPECT_EQ(outpost->TaskDuration(), 0);
}

// At 100 an hour the mine needs 6 hours, or 21600 seconds, to reach 600. The harvest was an hour
// ago, which leaves 18000 seconds and a value of 100.
TEST_F(FieldObjects, AGemMineFillsByTheHour) {
    LoadSample<COMMON_JAM_MINE_INFO>(R"(
        [TABLE]
        KIND  GainForHour  MaxAmount  HeadUpDisplayRate
        1     100          600        1600)");
    const std::int64_t now = GameTimer::Now() / std::chrono::seconds(1);
    const auto mine = Show<FODGemMine>(ObjID(Mine, 1, 1), answer::INFO_SIMPLE_DESC_GEM_MINE{.HarvestTime = now - 3600});
    EXPECT_EQ(mine->maxHarvestTimeSeconds, 21600);
    EXPECT_EQ(mine->GetRemainHarvestTimeSeconds(), 18000);
    EXPECT_EQ(mine->GetCurrentHarvestValue(), 100);
    // The rate counts in ten-thousandths: 1600 of 10000 is 0.16, and 0.16 of 600 is 96.
    EXPECT_TRUE(mine->CheckShowHarvestIcon());  // shown from 96 on
}

// The bases of the player and his guild's members stay, and so do cities, whoever holds them.
// Being an ally isn't enough: the monster of guild 50 goes.
TEST_F(FieldObjects, SomeStayKnownWhereverThePlayerLooks) {
    struct Case {
        const char* name;
        ObjID id;
        std::int64_t guild;
        bool stays, isAlly;
    };
    const Case cases[] = {
        {"the player's base", ObjID(IsleUser, 0, 7), 0, true, true},
        {"a member's", ObjID(IsleUser, 0, 8), 50, true, true},
        {"a stranger's", ObjID(IsleUser, 0, 9), 60, false, false},
        {"a city", ObjID(City, 5), 60, true, false},
        {"a monster", ObjID(Monster, 1, 1), 50, false, true},
    };
    for (const Case& c : cases) {
        Show<FieldObjectData>(c.id, answer::INFO_SIMPLE_DESC_ISLE_USER{.GuildID = c.guild});
        // The monster is sent again with a description of its own kind, which carries guild 50.
        if (c.id.Category() == Monster) Show<FieldObjectData>(c.id, answer::INFO_SIMPLE_DESC_AI_MONSTER{.GuildID = 50});
        EXPECT_EQ(objects.IsAllyFieldObject(c.id), c.isAlly) << c.name;
    }
    // All five have to be known at this point, so the sight is cleared once after the first loop
    // and not for each case.
    objects.ClearSight();
    for (const Case& c : cases) EXPECT_EQ(objects.Contains(c.id), c.stays) << c.name;
}

// The first guild gets the plain colour, 50 of 100 giving a red of 0.5. The next two get 0.09 more
// and 0.09 less, so neighbours with the same choice can be told apart.
TEST_F(FieldObjects, GuildsOfOneColourGetShadesOfIt) {
    LoadSample<COMMON_GUILD_INFO>(R"(
        [SYMBOLCOLOR]
        KIND  ColorValue01  ColorValue02  ColorValue03
        5     0             100           50)");
    const auto show = [&](std::int64_t guild, int color) {
        Show<FODGuildBuilding>(ObjID(GuildBuilding, 1, guild),
                               answer::INFO_SIMPLE_DESC_GUILD_REGION_BUILDING{.GuildID = guild, .SymbolColor = color});
        const auto shown = objects.GetRenderSymbolColor(guild);
        // -1 stands for no colour, which no real colour value can be. It is what a number without
        // a table row gives, such as 0 or 6 here.
        return shown ? shown->r : -1;
    };
    EXPECT_EQ(show(1, 0), -1);
    EXPECT_FLOAT_EQ(show(1, 5), 0.5f);
    EXPECT_FLOAT_EQ(show(2, 5), 0.59f);
    EXPECT_FLOAT_EQ(show(3, 5), 0.41f);
    // A guild keeps the shade it was given first, even after others have joined that colour.
    EXPECT_FLOAT_EQ(show(1, 5), 0.5f);
    EXPECT_EQ(show(2, 6), -1);
}

TEST_F(FieldObjects, TheirEventTellsHowTheyWere) {
    const ObjID id(GuildBuilding, 1, 1);
    const auto show = [&](int level) {
        Show<FODGuildBuilding>(id, answer::INFO_SIMPLE_DESC_GUILD_BUILDING{.LV = static_cast<std::uint8_t>(level)});
    };
    // The first record comes before the listener is attached: the event's previous state, which
    // the listener looks up by ID, exists from the second record on.
    show(1);
    std::string heard;
    // The delegate is kept in a variable because detaching needs the same one again. It refers to
    // the local text, so it has to be detached before the test ends.
    const OnEventDispatchDelegate listener = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<DATA_BASE_INFO_FIELD_OBJECT>();
        const auto& change = event->foDataChanged.at(id);
        heard += std::to_string(event->foDataPrevGuildBuilding.at(id).Level) + (change.removed ? "gone" : ">") +
                 std::to_string(change.data->Level) + " ";
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listener, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_FIELD_OBJECT::ID});
    show(2);
    objects.Remove(id);
    // An update gives the old level and the new one. A removal gives the last known state on both
    // sides, so listeners can still read the object that has gone.
    EXPECT_EQ(heard, "1>2 2gone2 ");
    GameEventHandler::Instance().Dispatcher().DetachListener(listener);
}

TEST_F(FieldObjects, ADetailedRecordLeavesTheLandItsColour) {  // the record has no colour
    LoadSample<COMMON_GUILD_INFO>(R"(
        [SYMBOLCOLOR]
        KIND  ColorValue01  ColorValue02  ColorValue03
        5     0             100           50
        6     0             100           80)");
    const ObjID hall(GuildBuilding, 1, 1), tower(GuildBuilding, 1, 2);
    Show<FODGuildBuilding>(hall, answer::INFO_SIMPLE_DESC_GUILD_REGION_BUILDING{.GuildID = 1, .SymbolColor = 5});
    // Sets the colour for the whole guild without a new record for the hall, whose own record
    // still said 5.
    objects.SetSymbolColor(1, 6);  // the guild has chosen a new colour since
    // The hall was known before its detailed record and the tower wasn't. Both must leave the
    // guild with colour 6, whose 80 of 100 gives 0.8; falling back to the hall's first colour
    // would give 0.5.
    for (const ObjID& building : {hall, tower}) {
        Describe<FODGuildBuilding>({.GameObjID = building,
                                    .OwnerID = ObjID(Guild, 0, 1),
                                    .Description = answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION{.GuildID = 1}});
        const auto shown = objects.GetRenderSymbolColor(1);
        ASSERT_TRUE(shown);
        EXPECT_FLOAT_EQ(shown->r, 0.8f);
    }
}

}  // namespace
}  // namespace game
