/*
 * Checks what is filled in when squads are about to leave, and to which window that leads.
 * PrepareDeparture completes a request from the player's home, the remembered heroes and the tasks
 * on the field, or gives nothing; OpenDeparture goes on to a window. The fixture therefore sets
 * the home, two heroes with squads and the memory before each test.
 */
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "handlers/Receive.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/troops/DepartureMemory.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_FIELD.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/troops/OpenDeparture.h"

namespace game {
namespace {

struct OpenDepartures : GameFixture {
    const ObjID base{EnumCategory::IsleUser, 0, 7}, bear{EnumCategory::Monster, 1, 99};

    OpenDepartures() {
        User::Instance().IsleObjID = base;
        answer::GS_BASE_ASSET_UPDATE_NFY troops;
        // Hero 1 leads squad 10 and hero 2 squad 20, so a squad's number tells whose it is.
        for (const int hero : {1, 2}) {
            troops.Heroes.push_back({.HeroID = ObjID(EnumCategory::Hero, hero, hero), .LV = 1, .SquadID = hero * 10});
            troops.Squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, hero * 10)});
        }
        Receive(troops);
        SquadAutoRegist::Set(EnumCategory::Monster, 1, {2, 3, 1});  // the player doesn't have hero 3 any more
    }
    // Steps once so that the request is carried out, then counts the window as reached if it is
    // open or if a line of the log names it.
    bool LeadsTo(std::string_view window) {
        step();
        bool leads = scene->IsDisplayOpened(window);
        for (const std::string& line : takeLog()) leads = leads || line.find(window) != line.npos;
        return leads;
    }
};

TEST_F(OpenDepartures, BeginWithTheLastSquadsAndTheTarget) {
    const auto hunt = PrepareDeparture(FieldDeparture{.targetID = bear, .kind = EnumFieldTaskKind::Move});
    ASSERT_TRUE(hunt);
    // The remembered order 2, 3, 1 is kept and the missing hero 3 is left out, which gives squads
    // 20 and 10.
    EXPECT_EQ(hunt->squads, (std::vector{ObjID(EnumCategory::Squad, 0, 20), ObjID(EnumCategory::Squad, 0, 10)}));
    // No start was given, so the player's own isle is filled in.
    EXPECT_EQ(std::get<FieldDeparture>(hunt->departure).startID, base);

    const ObjID rallyID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 5), stranger(EnumCategory::IsleUser, 0, 8);
    // The rally isn't on the field yet, so nothing can be prepared.
    EXPECT_FALSE(PrepareDeparture(RallyDeparture{.rallyID = rallyID}));
    // The description is a message of its own, packed as bytes inside the task; the defender's
    // level and guild are read from there, not from DefenderID.
    const auto bytes = ToBytes(
        answer::INFO_FIELD_TASK{.GameObjID = rallyID,
                                .State = static_cast<std::int32_t>(EnumFieldTaskState::WaitRally),
                                .AttackerID = stranger,
                                .DefenderID = ObjID(EnumCategory::IsleUser, 0, 9),
                                .EndTime = 77,
                                .Path = answer::INFO_PATH{},
                                .Description = ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{
                                    .Defender = {{.GuildID = ObjID(EnumCategory::Guild, 0, 50), .Level = 12}}})});
    Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
    const auto joined = PrepareDeparture(RallyDeparture{.rallyID = rallyID});
    ASSERT_TRUE(joined);
    const auto& rally = std::get<RallyDeparture>(joined->departure);
    // The squads meet at the attacker's isle, and the guild is kept as the bare number 50 of its
    // ID.
    EXPECT_EQ(std::tuple(rally.meetingID, rally.targetLevel, rally.targetGuild, rally.endTime),
              std::tuple(stranger, 12, 50, 77));
}

TEST_F(OpenDepartures, AskWhenceWhereThatCanBeChosen) {
    // Only a target is given here, so the battle popup comes first; the return from a construction
    // and the district go straight to the choice of squads.
    OpenDeparture(FieldDeparture{.targetID = bear, .kind = EnumFieldTaskKind::Move});
    EXPECT_TRUE(LeadsTo("GUI_BattleInfoPopup3"));
    OpenDeparture(FieldDeparture{.startID = ObjID(EnumCategory::IsleOutpost, 0, 3),
                                 .kind = EnumFieldTaskKind::SquadReturn,
                                 .startsAtConstruction = true});
    EXPECT_TRUE(LeadsTo("GUI_SquadDepartureWindow"));
    OpenDeparture(DistrictDeparture{.kind = 2});
    EXPECT_TRUE(LeadsTo("GUI_SquadDepartureWindow"));
}

TEST_F(OpenDepartures, LeadToTheEventInWhichTheTargetDropsThings) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Level\n1 1 5");
    // The monster's level 5 is within LvMax 10, and banner 4 stands both in the event and in
    // BannerInfos, which ties the event to its notice.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_Item_Drop),
                             .KIND = 1,
                             .DataBaseID = 1,
                             .EndTime = 9'000'000'000,
                             .Properties = R"({"InGameBannerID":4,"TargetGroup":1,"LvMax":10})"}}});
    PaymentManager::Instance().BannerInfos = {{.BannerID = 4}};
    OpenDeparture(FieldDeparture{.targetID = bear, .kind = EnumFieldTaskKind::Move});
    step();
    Opened<GUI_BattleInfoPopup3>()->btnGoEvent->click();
    EXPECT_TRUE(LeadsTo("GUI_EventNoticePopup"));
    // The manager is shared by all tests, so the banner mustn't stay behind.
    PaymentManager::Instance().BannerInfos.clear();
}

}  // namespace
}  // namespace game
