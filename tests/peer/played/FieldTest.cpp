// Tests the field map, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldSector.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/HelpInFight.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SIMPLE.h"
#include "peer/People.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/field/Muster.h"
#include "requests/Base.h"
#include "requests/Field.h"
#include "requests/Guild.h"
#include "requests/Heroes.h"
#include "requests/Items.h"

namespace game {
namespace {

// Plays the field map: searching, scouting, moving the base, marching and joint attacks. The tests
// reach a window by touching one label after another, and part of a label is enough. Some states
// are made faster with a SendHandle request, or by passing a server's message straight to Receive.
// Text that was shown gathers in seen, while terminal->Offers tells what can be touched now, so
// only the latter can prove that something has gone. Tests clear seen where an older text could be
// taken for a new one.
struct SmallWorldOfField : SmallWorld {};

TEST_F(SmallWorldOfField, FindsWhatItsRadarSearches) {
    ASSERT_TRUE(Touch("To the field map") && Touch("Search") && Touch("Search now")) << seen;
    EXPECT_TRUE(Shows("Your radar has found Bear, 5 km")) << seen;
    EXPECT_TRUE(Touch("Search again")) << seen;
    EXPECT_TRUE(Touch("Search") && Shows("A used one comes back in")) << "on a new server, too" << seen;
}

TEST_F(SmallWorldOfField, FindsFarCitiesOfWhichServersTellOnlyFromTheFarthest) {
    const FieldCell place{900, 800};
    // Tells whether the place lies in one of the sectors around the player's base. The level of
    // detail is read anew at each call, because it decides how sectors are cut and changes when he
    // looks from farther away.
    const auto isAskedFor = [&] {
        const EnumLODType lod = Field::Instance().EyesightLOD();
        const auto asked = FieldSector::Of({User::Instance().PosX, User::Instance().PosY}, lod).Around();
        return std::ranges::count(asked, FieldSector::Of(place, lod)) > 0;
    };
    ASSERT_TRUE(Touch("To the field map") && Touch("See it from far away")) << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("See it from farther still"); })) << seen;
    // Must be false at this step, or the next one wouldn't show that it is the farthest view that
    // brings the place in.
    EXPECT_FALSE(isAskedFor());
    ASSERT_TRUE(Touch("See it from farther still") && Until(isAskedFor)) << seen;
    Wait(1);  // until the small server has answered: it has no city there
    const EnumLODType lod = Field::Instance().EyesightLOD();
    const answer::INFO_SIMPLE_GAMEOBJECTS objects{
        {{ObjID(EnumCategory::City, 945, 2), place.x, place.y, answer::INFO_SIMPLE_DESC_CITY()}}};
    // Stands for a server that does know a city there. The level and the sector are worked out
    // from the current view, so that the answer fits what the client has just asked for.
    Receive(answer::GS_FIELD_EYESIGHT_UPDATE_ACK{
        .EyesightLOD = static_cast<int>(lod),
        .FieldObjectSectorIDs = {static_cast<std::uint64_t>(FieldSector::Of(place, lod).ID)},
        .CompSimpleGameObjects = ToBytes(objects)});
    EXPECT_TRUE(Until([this] { return terminal->Offers("Small Milltown (1061 km)"); })) << seen;
}

TEST_F(SmallWorldOfField, TellsOnTheMapThatTheHeadquartersHasGrown) {
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER, 1);
    const auto work = [&] { return User::UserTimedTaskManager().First(castle, [](auto&) { return true; }); };
    // He needs a guild because MyMember() further down is his own entry in its list of members.
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    ASSERT_TRUE(Touch("HEAD_QUARTER") && Touch("Upgrade") && Touch("Upgrade (it")) << seen;
    // The task must exist before its ID is read below, since First gives null without one. Waiting
    // for Nora makes sure that the map is already filled when the upgrade ends, so the new level
    // has to change objects that are there.
    ASSERT_TRUE(Until([&] { return work() != nullptr; }) && Touch("To the field map") && Shows("Nora")) << seen;
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work()->MyObjID);
    EXPECT_TRUE(Shows("Headquarters has reached level 4")) << seen;
    EXPECT_TRUE(Until([] { return GuildMemberContainer::MyMember()->CastleLV == 4; })) << "his guild knows it, too";
    const auto walls = [] { return User::BuildingContainer().Castle()->HPMAX; };
    EXPECT_TRUE(Until([&] { return walls() == 1'500; })) << walls();
    // Looked up by ID at each call, so that the wait sees the map's present object and not an
    // earlier one.
    const auto base = [] { return Field::FieldObjectContainer().GetData(User::Instance().IsleObjID); };
    EXPECT_TRUE(Until([&] { return base()->Level == 4; })) << "the map knows it, too";
    ComeBack();
    EXPECT_TRUE(Shows("Your headquarters has grown")) << "he is home again" << seen;
}

TEST_F(SmallWorldOfField, MovesTheBaseIntoTheBlueFromTheBag) {
    const auto place = [] { return std::pair(User::Instance().PosX, User::Instance().PosY); };
    const auto before = place();
    ASSERT_TRUE(Touch("Bag") && Touch("Down the list")) << seen;
    // Lets the list finish showing itself before seen is cleared. Text that came later would look
    // as if the unknown words had moved the list.
    Wait(2);
    seen.clear();
    terminal->Press("nowhere in it");
    ASSERT_TRUE(Shows("There is no such thing here")) << seen;
    Wait(2);
    EXPECT_EQ(seen.find("Up the list"), seen.npos) << "he sees what he saw before: " << seen;
    terminal->Press("Into the blue");  // far down the list
    ASSERT_TRUE(Shows("Into the blue 1 | chosen") && Touch("Use")) << seen;
    // Nobody can tell beforehand where the base lands, so any place but the old one counts. After
    // ComeBack it must still be that same place.
    ASSERT_TRUE(Until([&] { return place() != before; })) << seen;
    const auto after = place();
    ComeBack();
    EXPECT_EQ(place(), after);
}

TEST_F(SmallWorldOfField, FindsWhatHisScoutsSawAfterComingBack) {
    for (const char* const touch : {"To the field", "Nora", "Send scouts", "Scout"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("New in your mail")) << seen;
    // He comes back without having opened the report, so the window asked below can't merely
    // repeat what he read before.
    ComeBack();
    for (const char* const touch : {"To the field", "Nora", "Send scouts", "The last report"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("What can be taken there:")) << seen;
}

TEST_F(SmallWorldOfField, FindsAJointAttackAgainWhileItGathers) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    const auto& slots = User::EquipmentSlotContainer();
    SendHandle::SendGS_CRAFT_ITEM_REQ(9350, 1, false);
    // The second piece is of the kind 9350 that was crafted just above. Each piece must have
    // reached its slot before the next is put on, and both before the battle power is read.
    for (const ObjID& piece : {ObjID(EnumCategory::Equipment, 9351, 300), ObjID(EnumCategory::Equipment, 9350, 301)}) {
        SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ(piece, {});
        ASSERT_TRUE(Until([&] { return slots.GetData(piece) != nullptr; })) << piece.ToString() << seen;
    }
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    for (const char* const touch : {"To the field map", "Nora", "Joint attack", "Choose your heroes"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    // Remembered before the attack is called, so that the map can be held against the very number
    // he saw when choosing, whatever his equipment adds to it.
    const std::string power = PowerOfSquads();
    for (const char* const touch :
         {"Call a joint attack", "OK", "Show the opponent on the map", "Joint attack on Nora"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Nora | Level 5")) << seen;
    EXPECT_TRUE(Shows("Battle power " + power)) << "with what he wears" << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Nora")) << seen;
    EXPECT_TRUE(Until([this] { return terminal->Offers("Send scouts"); }))
        << "she has other orders than before" << seen;
    ASSERT_TRUE(Touch("Guild") && Touch("Fights that go on")) << seen;
    EXPECT_TRUE(Shows("[OPN]Player")) << seen;
}

TEST_F(SmallWorldOfField, TurnsBackHomeAsSoonAsHeSeesTheMap) {
    ASSERT_TRUE(Touch("To the field map") && Touch("Raise your farm")) << seen;
    EXPECT_TRUE(Shows("orders   Farm")) << seen;
}

TEST_F(SmallWorldOfField, ShowsAHideoutThatHeHasFoundUntilItIsBeaten) {
    for (const char* const touch : {"To the field map", "Search", "Hideouts", "Search now"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Your radar has found Smugglers")) << seen;
    for (const char* const touch : {"Smugglers", "Choose hero 1", "Fill the squads", "Take these heroes", "Fight"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("You have won the fight")) << seen;
    // The line break belongs to the check: the title must end here, with no stage after it.
    EXPECT_TRUE(Shows("window   Their hideout\n")) << "it has no other stages" << seen;
    ASSERT_TRUE(Touch("Leave the battle")) << seen;
    // The mammoth proves that the map is there again. Without it, an empty map would also count as
    // one without Smugglers.
    EXPECT_TRUE(Until([this] { return terminal->Offers("Iron mammoth") && !terminal->Offers("Smugglers"); })) << seen;
}

TEST_F(SmallWorldOfField, OffersNoOrdersToSquadsThatHaveLeft) {
    for (const char* const touch :
         {"To the field map", "Iron mammoth", "Attack", "Choose your heroes", "Attack", "Attack", "Go there"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("Call back"); })) << seen;
    // Called back by request and not by touch, so that the squads leave while the window with
    // their orders is still open.
    for (const auto& march : Field::FieldTaskContainer().GetMyData())
        SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(march->MyObjID);
    EXPECT_TRUE(Until([this] { return !terminal->Offers("Call back") && !terminal->Offers("Lead the battle"); }))
        << seen;
}

TEST_F(SmallWorldOfField, KeepsFreeGroundWhereItIs) {
    // The label holds the distance and both coordinates, so offering any other ground would change
    // it and fail the last check.
    constexpr const char* kGround = "Free ground (5 km, X:123, Y:75)";
    ASSERT_TRUE(Touch("To the field map") && Shows(kGround)) << seen;
    ASSERT_TRUE(Touch("Iron mammoth")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers(kGround); })) << "whatever else he looks at" << seen;
}

TEST_F(SmallWorldOfField, OffersGroundWhereHeGoes) {
    // Goes to a place by typing its coordinates, and stops with false at the first touch that
    // fails. It clears seen first, so that what is found afterwards comes from this journey.
    const auto goTo = [this](const char* x, const char* y) {
        seen.clear();
        if (!Touch("Remembered places") || !Touch("Any place") || !Touch("Write X")) return false;
        terminal->Press(x);
        if (!Touch("Write Y")) return false;
        terminal->Press(y);
        return Touch("Go there");
    };
    ASSERT_TRUE(Touch("To the field map") && Touch("Free ground") && Shows("] Move here")) << seen;
    ASSERT_TRUE(goTo("106", "96") && Shows("X:106, Y:96, you look at it")) << seen;
    EXPECT_EQ(seen.find("Move here"), seen.npos) << "that would be elsewhere" << seen;
    ASSERT_TRUE(Touch("Free ground") && Shows("X:106, Y:96 | nearest to it: ")) << seen;
    ASSERT_TRUE(Touch("Move here") && Shows("It goes to X:106, Y:96")) << seen;
    // The same words were shown after goTo. Only with an empty seen do they prove that Back leads
    // to the place he looked at and not to his base.
    seen.clear();
    ASSERT_TRUE(Touch("Back") && Shows("X:106, Y:96, you look at it")) << seen;
    ASSERT_TRUE(goTo("135", "70")) << seen;
    EXPECT_TRUE(Shows("close to where you look")) << "a city stands there" << seen;
}

TEST_F(SmallWorldOfField, FindsFreeGroundAlsoBesideACity) {
    ASSERT_TRUE(Touch("To the field map")) << seen;
    // Puts the base beside a city by request, since the way through the windows isn't what is
    // tested here.
    SendHandle::SendGS_FIELD_TASK_ISLE_MOVE_REQ({128, 77}, {}, 0, {});
    ASSERT_TRUE(Until([] { return User::Instance().PosX == 128; })) << seen;
    ASSERT_TRUE(Touch("Free ground")) << seen;
    EXPECT_TRUE(Shows("Build an outpost")) << "not the lighthouse" << seen;
}

TEST_F(SmallWorldOfField, MarksOnTheMapWhereAMissionGoesOn) {
    for (const std::uint64_t kind : {960'502, 960'601}) {  // missions to beat a monster, and to build an outpost
        // Hands him both missions as if the server had just sent them, already in progress, so he
        // needn't earn them first.
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kind, kind),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing)}}});
    }
    ASSERT_TRUE(Touch("To the field map")) << seen;
    EXPECT_TRUE(Shows("Free ground (5 km, X:123, Y:75) | for your mission")) << seen;
    EXPECT_TRUE(Shows("Rusty colossus (12 km) | for your mission")) << seen;
    // The mark was already shown on the map. Cleared, seen can hold it only if the search window
    // shows it as well.
    seen.clear();
    ASSERT_TRUE(Touch("Search") && Shows("Rusty colossus")) << seen;
    EXPECT_TRUE(Shows("| for your mission")) << seen;
    ASSERT_TRUE(Touch("Back")) << seen;
    SendHandle::SendGS_FIELD_CREATE_OUTPOST_REQ(124, 76, "Plum", 1);
    ASSERT_TRUE(Until([this] { return terminal->Offers("Plum"); })) << seen;
    // Offers knows the outpost as soon as it can be touched, but the check below needs its full
    // line, so he has the window described again.
    terminal->Press("look");
    EXPECT_TRUE(Shows("stands once your squads are there | for your mission")) << seen;
}

TEST_F(SmallWorldOfField, TellsWhereOthersFightBeforeHeChoosesHisHeroes) {
    ASSERT_TRUE(Touch("To the field map") && Shows("Iron mammoth (8 km)")) << seen;
    // Reports a joint attack that Ben leads and that still waits for others. Its owner isn't the
    // player, which is why the map must speak of others. The mammoth was waited for above, so the
    // news meets a map that already shows it.
    Receive(answer::GS_FIELD_TASK_UPDATE_NFY{
        .CompFieldTaskInfos =
            ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 9),
                                            .OwnerID = ObjID(EnumCategory::User, 0, peer::kBen),
                                            .RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader),
                                            .State = static_cast<int>(EnumFieldTaskState::WaitRally),
                                            .DefenderID = peer::Muster::kTarget})});
    terminal->Press("look");
    terminal->Update();
    EXPECT_TRUE(Shows("Iron mammoth (8 km) | Others fight there now")) << seen;
}

TEST_F(SmallWorldOfField, CallsOthersToAJointAttackOnACity) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);  // research that helps his soldiers
    const ObjID rifleman(EnumCategory::Soldier, 1, 1);
    // HelpInFight is a factor, and above 1 it shows that the research has taken effect. The exact
    // power expected below counts on that, so the heroes may be chosen only afterwards.
    ASSERT_TRUE(Until([&] { return MyGuild::Exists() && HelpInFight(std::vector{rifleman}) > 1; })) << seen;
    for (const char* const touch : {"To the field map", "Small Milltown", "Joint attack", "OK", "Choose your heroes"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Battle power of these squads: 1,533")) << seen;
    // The line break makes sure that the number ends here and that nothing is added behind it.
    EXPECT_TRUE(Shows("Their defenders have a battle power of 1,980\n")) << seen;
    ASSERT_TRUE(Touch("Call a joint attack") && Shows("How long you wait for others")) << seen;
    ASSERT_TRUE(Touch("OK")) << seen;
    EXPECT_TRUE(Shows("Battle power 1,533")) << "that of his squads alone, as before" << seen;
    for (const char* const touch : {"Show the opponent on the map", "Guild", "Fights that go on"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("1,533") && Shows("1,980")) << "the power of his squads, and of its defenders" << seen;
}

TEST_F(SmallWorldOfField, ChoosesWhatATowerDoesThatHeHasTaken) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);  // research that helps his soldiers
    const ObjID rifleman(EnumCategory::Soldier, 1, 1);
    ASSERT_TRUE(Until([&] { return MyGuild::Exists() && HelpInFight(std::vector{rifleman}) > 1; })) << seen;
    for (const char* const touch :
         {"To the field map", "Windmill", "Joint attack", "OK", "Choose your heroes", "Call a joint attack", "OK"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // Ada must have joined before he starts, because Start now ends the waiting for others.
    ASSERT_TRUE(Shows("[OPN]Ada") && Touch("Start now")) << seen;
    ASSERT_TRUE(Touch("Fire at the city") && Shows("Your tower fires at the city!")) << seen;
    ASSERT_TRUE(Touch("Windmill") && Touch("Information")) << seen;
    EXPECT_TRUE(Shows("The city is weakened: 10 % (chosen)")) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Windmill") && Touch("Troops in it")) << seen;
    // Ada's squads went along, but his line must hold his own two heroes and their 1,533 alone.
    EXPECT_TRUE(Shows("[OPN] Player1001 | Battle power 1,533 | Heroes: 2")) << "as before they left" << seen;
    ASSERT_TRUE(Touch("Call yours home")) << seen;
    EXPECT_TRUE(Shows("Your squads come home.")) << seen;
}

}  // namespace
}  // namespace game
