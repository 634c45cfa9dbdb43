/*
 * Describes the player's base for the client and reports what has changed in it. Buildings asks
 * the parts of the player for their buildings in full, Levels gives just ids and levels, and
 * FindWork searches the parts for a timed task. TellReady collects finished work, passes it to the
 * part that keeps it and adds messages to the answers. It compares the present state with me.told,
 * which remembers what was last reported, so that a change is sent once.
 */
#include "peer/base/Buildings.h"

#include <utility>

#include "core/Enums.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/answer/GS_WORLDMISSION.h"
#include "net/answer/INFO_ATTENDANCE.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/messages/Request.h"
#include "peer/Clock.h"
#include "peer/Life.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/Told.h"
#include "peer/base/Arsenal.h"
#include "peer/base/Builder.h"
#include "peer/base/Grounds.h"
#include "peer/base/Laboratory.h"
#include "peer/base/Plots.h"
#include "peer/base/PrisonCamp.h"
#include "peer/base/SecretService.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Campaign.h"
#include "peer/battles/ForgottenLab.h"
#include "peer/events/Attendance.h"
#include "peer/events/HotHour.h"
#include "peer/events/LevelRewards.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Survey.h"
#include "peer/guild/GuildMarket.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/missions/Chronicle.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/missions/StoryTeller.h"
#include "peer/player/Accounts.h"
#include "peer/shop/MarketHall.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/TroopAnswers.h"

namespace peer {

using namespace game;

// The kind also serves as the place in the id, so this suits buildings that are numbered that way.
// Fields on the plots have to be looked up by their own id.
int LevelOf(Player& me, eBuildingKind building) {
    return me.builder->Level(ObjID(EnumCategory::Building, building, building), GameTimeMS(me));
}

int CastleLevel(Player& me) {
    return LevelOf(me, eBuildingKind::HEAD_QUARTER);
}

answer::INFO_BUILDING Headquarters(Player& me) {
    constexpr auto kKind = eBuildingKind::HEAD_QUARTER;
    const ObjID id(EnumCategory::Building, kKind, kKind);
    std::vector<answer::INFO_ATTENDANCE> attendance;
    // The list stays empty in a world that gives no attendance rewards.
    if (me.world.rewardsAttendance) attendance = {me.attendance->Run()};
    const int level = me.builder->Level(id, GameTimeMS(me));
    const auto row = SampleRowOf("COMMON_BUILDING_CASTLE_INFO", "[TABLE]", {{"LV", level}});
    // A level without a row counts as having no walls.
    const std::int64_t walls = row ? row->Number("MaxHP") : 0;
    const std::int64_t first = me.firstTime / 1'000;  // the walls were damaged when the player came, and recover since
    // Until the repair the walls are sent 100 below their full strength, for example 900 of 1'000.
    return {.BuildingID = id,
            .LV = level,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(answer::INFO_BUILDING_DESC_CASTLE{.HP = me.builder->isRepaired ? walls : walls - 100,
                                                                     .HPMAX = walls,
                                                                     .LastRepairTime = first - me.world.startTime,
                                                                     .FreeRepairTime = first,
                                                                     .ServerCreateTime = kCreateTime,
                                                                     .Attendance = std::move(attendance),
                                                                     .Achievement = me.levelRewards->Taken()})};
}

// The flag is the opposite of idle, so TellReady sends this building again whenever idleness
// changes.
answer::INFO_BUILDING BarrackNow(Player& me) {
    constexpr auto kKind = eBuildingKind::BARRACK;
    const int level = LevelOf(me, kKind);
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = level,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description =
                ToBytes(answer::INFO_BUILDING_DESC_BARRACK{.ReceiveFlag = !me.barrack->IsIdle(level, GameTimeMS(me))})};
}

// The level here is a fixed 1; Buildings replaces it with the builder's level when it sends the
// whole base.
answer::INFO_BUILDING AirStrip(Player& me) {
    constexpr auto kKind = eBuildingKind::SUPPLY_PLANE;
    return {.BuildingID = ObjID(EnumCategory::Building, kKind, kKind),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(answer::INFO_BUILDING_DESC_SUPPLYPLANE{.NextSupplyTime = me.grounds->nextSupply})};
}

static std::vector<answer::INFO_BUILDING> FirstBuildings() {
    std::vector<answer::INFO_BUILDING> buildings;
    using enum eBuildingKind;
    // HEAD_QUARTER and BARRACK must stay first and second, because Buildings replaces these two
    // entries by index. Levels are left out here and filled in by the callers.
    for (const auto kind :
         {HEAD_QUARTER, BARRACK, DEPOT, eBuildingKind::LAB, INN, VEHICLE_FACTORY, VEHICLE_GARAGE, AIRCRAFT_FACTORY,
          AIRCRAFT_GARAGE, MAINTENANCE, HEROCAMP, BAR, SECRETSAFE, EQUIPMENT_FACTORY}) {
        buildings.push_back({.BuildingID = ObjID(EnumCategory::Building, kind, kind),
                             .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)});
    }
    return buildings;
}

std::vector<answer::INFO_BUILDING> Buildings(Player& me) {
    std::vector<answer::INFO_BUILDING> buildings = FirstBuildings();
    // The plain entries give way to ones with a description.
    buildings[0] = Headquarters(me);
    buildings[1] = BarrackNow(me);
    buildings.push_back(me.arsenal->MissileCenter(LevelOf(me, eBuildingKind::MISSILE_CENTER)));
    buildings.push_back(Survey::Radar());
    buildings.push_back(me.prison->Camp(GameTimeMS(me)));
    buildings.push_back(me.campaign->Record());
    buildings.push_back(me.secrets->Center(LevelOf(me, eBuildingKind::OPERATIONCENTER)));
    // This building and the market take NowMS in seconds, while the others above are given game
    // time in milliseconds.
    buildings.push_back(me.forgottenLab->Building(NowMS() / 1000));
    buildings.push_back(AirStrip(me));
    for (const auto& field : me.plots->All(GameTimeMS(me))) buildings.push_back(field);
    buildings.push_back(me.market->Building(NowMS() / 1000));
    buildings.push_back(me.guildMarket->Building());
    // One pass sets the levels of everything gathered so far, whatever the parts wrote there. The
    // range has to be added after it: the builder has no entries for its buildings and would set
    // them to 1.
    for (auto& building : buildings) building.LV = me.builder->Level(building.BuildingID, GameTimeMS(me));
    for (const auto& building : me.range->Buildings()) buildings.push_back(building);  // builders don't upgrade these
    return buildings;
}

// Leaves out descriptions, which missions don't need. Raised buildings get the builder's level,
// which during an upgrade is still the old one.
std::vector<answer::INFO_BUILDING> Levels(Player& me) {
    using enum eBuildingKind;
    std::vector<answer::INFO_BUILDING> buildings;
    const auto add = [&](const ObjID& id, int level) { buildings.push_back({.BuildingID = id, .LV = level}); };
    const auto addRaised = [&](const ObjID& id) { add(id, me.builder->Level(id, GameTimeMS(me))); };
    for (const auto& first : FirstBuildings()) addRaised(first.BuildingID);
    for (const auto kind : {MISSILE_CENTER, RADARBASE, POWCAMP, OPERATIONCENTER_EXPLORE, OPERATIONCENTER, FORGOTTENLAB,
                            SUPPLY_PLANE, MARKET, GUILD_MARKET})
        addRaised(ObjID(EnumCategory::Building, kind, kind));
    for (const ObjID& field : me.plots->Standing(GameTimeMS(me))) addRaised(field);
    // The range keeps this level itself, so the builder is not asked.
    add(ObjID(EnumCategory::Building, SNIPERMODE, SNIPERMODE), me.range->Level());
    add(ObjID(EnumCategory::Building, MACHINEGUNMODE, MACHINEGUNMODE), 1);
    return buildings;
}

// Task numbers differ between the parts, so the order of the search does not matter. The pointer
// leads into the part that owns the task and is only good until that part changes its list.
answer::INFO_TIMEDTASK* FindWork(Player& me, std::int64_t task) {
    for (auto* const work : {me.builder->Find(task), me.laboratory->Find(task), me.arsenal->Find(task),
                             me.plots->Find(task), me.barrack->Find(task)}) {
        if (work) return work;
    }
    return nullptr;
}

// Adding up all levels gives one number that grows whenever a research is finished, so TellReady
// needs to remember no more than that.
static int ResearchLevels(Player& me) {
    int levels = 0;
    for (const auto& each : me.laboratory->Levels(GameTimeMS(me))) levels += each.LV;
    return levels;
}

void TellReady(Player& me, Answers& answers) {
    // Missions get all levels at each call, while research below is passed on as a difference.
    TellMoved(answers, me.missions->Build(Levels(me)));
    // If 12 levels were told and there are 14 now, 2 are reported and 14 is remembered. Without
    // storing it, the same 2 would count again at the next call.
    if (const int learned = ResearchLevels(me); learned > me.told->researchLevels) {
        TellMoved(answers,
                  me.missions->Do(EnumMissionCategory::LabCompleteCount, 0, learned - me.told->researchLevels));
        me.told->researchLevels = learned;
    }
    for (const ObjID& units : me.barrack->TakeReady(GameTimeMS(me))) {
        // The units join before the message is made, so the reserve it shows includes them.
        me.squads->Join(units);
        answers.push_back(Changed(me, {.Units = me.squads->Reserve()}));
        answers.push_back(TellTrained(me, units));
    }
    TellRepaired(me, answers);
    // While told->castle is 0 the exchange is skipped, so nothing is sent and the 0 stays. After
    // that, each new level is stored and sent once.
    if (const int castle = CastleLevel(me); me.told->castle > 0 && std::exchange(me.told->castle, castle) != castle)
        answers.push_back(Changed(me, {.Buildings = {Headquarters(me)}}));  // the walls are stronger
    IntroducePlayer(me);
    const Answer base = TellPlace(me, me.map->BaseID());
    // The exchange stores the new message and returns the old one, so the place is sent only if
    // its message differs from the last. The checks below for idleness and hot time work the same
    // way.
    if (std::exchange(me.told->base, base.message) != base.message) answers.push_back(base);
    const bool isIdle = me.barrack->IsIdle(LevelOf(me, eBuildingKind::BARRACK), GameTimeMS(me));
    if (std::exchange(me.told->isIdle, isIdle) != isIdle)
        answers.push_back(Changed(me, {.Buildings = {BarrackNow(me)}}));
    if (const auto stories = me.stories->GoOn(CastleLevel(me)); !stories.empty())
        answers.push_back(Make(answer::GS_TRIGGEREVENT_UPDATE_NFY{.TriggerEvents = stories}));
    const bool isHotTime = me.hotHour->IsOn(NowMS() / 1000);
    if (std::exchange(me.told->isHotTime, isHotTime) != isHotTime)
        answers.push_back(Changed(me, {.MissionSchedule = {me.hotHour->Event(NowMS() / 1000)}}));
    // The same second is used to move the chronicle on and to list its missions, so the message
    // fits the step just taken.
    if (const std::int64_t now = NowMS() / 1000; me.chronicle->GoOn(now))
        answers.push_back(Make(answer::GS_WORLDMISSION_INFO_NFY{.WorldMission = me.chronicle->Missions(now)}));
    // Taking the finished orders removes them from the arsenal, so `made` is the only record of
    // the goods, steel and accelerators. All of them have to be handed out below.
    const auto made = me.arsenal->TakeReady(GameTimeMS(me));
    // Given before the message is built, because that reads supplies and belongings as they are
    // then.
    for (const ObjID& thing : made.goods) Give(me, thing);
    if (!made.goods.empty()) answers.push_back(Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}));
    // The three counts share one message: 2 accelerators alone also send the steel and the missile
    // center.
    if (made.timeSavers + made.steel + made.missiles > 0) {
        me.builder->AddAccelerators(made.timeSavers);
        me.bag->AddSteel(made.steel);
        auto items = me.bag->Items();
        // The builder holds the accelerators, not the bag, so they are added to the list by hand.
        items.push_back(me.builder->Accelerators());
        // The arsenal has already stored the new missiles, so the center shows them.
        answers.push_back(Changed(
            me,
            {.Items = items, .Buildings = {me.arsenal->MissileCenter(LevelOf(me, eBuildingKind::MISSILE_CENTER))}}));
    }
    if (me.secrets->Complete(GameTimeMS(me)))
        answers.push_back(
            Changed(me, {.Buildings = {me.secrets->Center(LevelOf(me, eBuildingKind::OPERATIONCENTER))}}));
    // Only the first building of the range is sent when it renews.
    if (me.range->Renew(GameTimeMS(me))) answers.push_back(Changed(me, {.Buildings = {me.range->Buildings().front()}}));
}

}  // namespace peer
