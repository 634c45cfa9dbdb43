/*
 * Takes the player's marches from departure to return. Depart ties the squads to a new trip
 * through their FieldTaskID, and Release unties them when the trip ends. Between the two, GoOn
 * picks one due trip per call, and GetFurther moves it to its next state: gathering, waiting for
 * the player, standing guard, coming home or finished. A trip is due once its march.EndTime has
 * come, so methods such as Hurry, Recall and EndFight steer it by changing that time. March times
 * are in milliseconds, while the siege counts in seconds.
 */
#include "peer/field/Trips.h"

#include <algorithm>
#include <set>
#include <tuple>
#include <utility>

#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "peer/SampleRows.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Fights.h"
#include "peer/field/MarchSides.h"
#include "peer/field/Middle.h"
#include "peer/field/Muster.h"
#include "peer/field/Siege.h"
#include "peer/mail/FieldReports.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;
using enum EnumFieldTaskState;

static constexpr std::int64_t kIronOfMonsters = 300;                     // for each level of the monster
static constexpr std::int64_t kGathering = 10'000, kMostGathered = 500;  // milliseconds; food

Trips::Trips(FieldMap& map, Siege& siege, Fights& fights, Squads& squads)
    : m_map(map), m_siege(siege), m_fights(fights), m_squads(squads) {}

// Newest first, since Depart puts a new trip at the front. These are copies; changing them doesn't
// change the trips.
std::vector<answer::INFO_FIELD_TASK> Trips::Marches() const {
    std::vector<answer::INFO_FIELD_TASK> marches;
    for (const Trip& trip : m_trips) marches.push_back(trip.march);
    return marches;
}

// The pointer is good until GoOn erases the trip, so don't keep it across that call.
Trip* Trips::Of(const ObjID& march) {
    const auto found = std::ranges::find_if(m_trips, [&](const Trip& trip) { return trip.march.GameObjID == march; });
    return found == m_trips.end() ? nullptr : &*found;
}

bool Trips::IsGatheredAt(const ObjID& place) const {
    return std::ranges::any_of(
        m_trips, [&](const Trip& trip) { return trip.march.DefenderID == place && trip.Is(CollectResource); });
}

// Who is at home

std::int64_t Trips::EndOfSiege() const {
    // Seconds to milliseconds, so that the result can be compared with march times.
    return m_siege.Show().EndGameTime * 1'000;
}

// Marches advance only while the player is connected, so this works out whether the squads would be back by now. Those
// of a joint attack that hasn't started count as home.
bool Trips::IsBack(const Trip& trip, std::int64_t now) const {
    const answer::INFO_FIELD_TASK& march = trip.march;
    const std::int64_t way = march.EndTime - march.BeginTime;
    switch (static_cast<EnumFieldTaskState>(std::int32_t{march.State})) {
        case WaitRally:
            // An empty rally means that the player leads this attack and his squads are still at
            // home. Those that have joined a friend's attack are away.
            return trip.rally.IsEmpty();
        case GoToRallyPoint:
            return false;
        case ComebackHome:
            return now >= march.EndTime;
        case CollectResource:
        case CityWait:
        case BattleThreadWait:
            // BeginTime and EndTime now measure the stay, so the way home comes from trip.way. A
            // stay that ends at 100,000 with a way of 30,000 has the squads back at 130,000.
            return now >= march.EndTime + trip.way;
        default: {
            // On the way out, the way home is taken to be as long, plus the stay. Squads that
            // leave at 0 and reach a resource at 20,000 gather for 10,000 and are back at 50,000.
            // Guards stay until the siege ends, or no time at all if it ends before they arrive.
            // Support squads remain with their host and don't count as back.
            const bool gathers = march.DefenderID.Category() == EnumCategory::IsleResource;
            const bool guards = trip.isGarrison || march.DefenderID == Siege::kTower;
            const std::int64_t there = gathers  ? kGathering
                                       : guards ? std::max<std::int64_t>(EndOfSiege() - march.EndTime, 0)
                                                : 0;
            return !trip.IsOf(EnumFieldTaskKind::SquadSupport) && now >= march.EndTime + way + there;
        }
    }
}

// Squads in a defence slot come first, then the strongest.
std::vector<answer::INFO_SQUAD> Trips::Defenders(std::int64_t now) const {
    constexpr std::size_t kPlaces = 2;  // defence slots of the hero camp
    std::vector<answer::INFO_SQUAD> home = m_squads.All();
    std::set<ObjID> away;
    for (const Trip& trip : m_trips) {
        if (!IsBack(trip, now)) away.insert(trip.march.GameObjID);
    }
    // Squads on a return march keep their old host until GetFurther stations them at the base.
    // They are therefore let through despite their HostID, provided IsBack finds that the march is
    // over.
    std::erase_if(home, [&](const auto& squad) {
        const bool returns =
            ObjID(squad.FieldTaskID).KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::SquadReturn);
        return away.contains(squad.FieldTaskID) || (squad.HostID != m_map.BaseID() && !returns) || squad.Units.empty();
    });
    // False sorts before true, and the negated power puts the strongest first. A squad in a slot
    // with power 3,000 gives (false, -3,000) and comes before one without a slot and with power
    // 9,000, which gives (true, -9,000).
    std::ranges::stable_sort(
        home, {}, [](const auto& squad) { return std::pair(squad.DefensiveSlot == 0, -TroopPower({squad})); });
    if (home.size() > kPlaces) home.resize(kPlaces);
    return home;
}

// On the way to the target

// How many fights in a row the client's choice stands for. The client reads its choices from the same rows.
static int FightsOf(std::int32_t choice) {
    // Choice 0 and choices without a row mean a single fight.
    for (const SampleRow& row : SampleRows("COMMON_FIELD_BUILDING_INFO", "[RELAYATTACK]")) {
        if (choice != 0 && row.Number("KIND") == choice) return static_cast<int>(row.Number("RelayCount"));
    }
    return 1;
}

static std::int64_t RallyWait(int choice) {  // waiting times as in COMMON_CONST_INFO
    constexpr std::int64_t kMinutes[] = {5, 10, 30, 60};
    // Choices count from 1, so 2 gives 10 minutes, or 600,000 milliseconds. Values out of range
    // are clamped: 0 gives 5 minutes and 9 gives 60.
    return kMinutes[std::clamp(choice - 1, 0, 3)] * 60 * 1000;
}

// Returns null if the march can't start. The checks come before the first change, so a refused
// request leaves squads and trips as they were.
Trip* Trips::Depart(const proto::GS_FIELD_TASK_CREATE_REQ& asked, const Help& help, std::int64_t now) {
    constexpr int kSupport = static_cast<int>(EnumFieldTaskKind::SquadSupport);
    constexpr int kReturn = static_cast<int>(EnumFieldTaskKind::SquadReturn);
    constexpr int kLeader = static_cast<int>(EnumFieldTaskRally::RallyLeader);
    const ObjID target(asked.TargetObjID());
    const auto* const neighbour = m_map.Neighbour(target);
    const auto* const outpost = m_map.Outpost(target);
    const bool joins = asked.RallyType() == static_cast<int>(EnumFieldTaskRally::RallyMember);
    // A friend's place can be supported, left again or joined in an attack, but not attacked.
    const bool isAgainstFriend =
        m_map.IsFriends(target) && asked.Type() != kSupport && asked.Type() != kReturn && !joins;
    const bool isThere = !isAgainstFriend && (neighbour || outpost);
    const bool scouts = asked.Type() == static_cast<int>(EnumFieldTaskKind::Scout);
    const auto isHome = [this](const ObjID& id) {
        const auto* const squad = m_squads.SquadOf(id);
        return squad && squad->FieldTaskID.IsEmpty() && Squads::IsWell(*squad);
    };
    const auto& squads = asked.Squads();
    const bool areHome = std::all_of(squads.begin(), squads.end(), [&](const auto& id) { return isHome(ObjID(id)); });
    // A player who sends troops into his guild's city leads the others who may join them there.
    const bool isGarrison = joins && (target == Siege::kCity || target == Siege::kTower);
    // Scouts may go without squads; other marches need at least one.
    if (!isThere || !areHome || (squads.empty() && !scouts) || (isGarrison && !m_siege.IsHeld(target))) return nullptr;
    // At least one of the two pointers is set here, because isThere has been checked.
    const Cell there = outpost ? Cell{outpost->Pos_X, outpost->Pos_Y} : Cell{neighbour->PosX, neighbour->PosY};
    // The kind in the ID is what IsOf reads later to tell support, return and other marches apart.
    const ObjID id = NewID(isGarrison ? static_cast<int>(EnumFieldTaskKind::City) : asked.Type());
    std::vector<answer::INFO_SQUAD> leaving;
    for (const auto& wanted : squads) {
        // Set before the squad is copied, so that the copy in the march carries the ID too.
        m_squads.SquadOf(ObjID(wanted))->FieldTaskID = id;
        leaving.push_back(*m_squads.SquadOf(ObjID(wanted)));
    }
    const auto camp = m_map.CampOf(ObjID(asked.BaseCampID()));
    Trip& trip = m_trips.emplace_front(
        Trip{.march = {.GameObjID = id,
                       .OwnerID = camp.OwnerID,
                       .RallyType = isGarrison ? kLeader : int{asked.RallyType()},
                       .State = static_cast<int>(asked.Type() == kReturn ? ComebackHome : GoToTarget),
                       .AttackerID = camp.GameObjID,
                       .DefenderID = target,
                       .FinalTargetID = target,
                       .BeginTime = now,
                       .BattlePower = PowerInFight(leaving, help),
                       .AttackerSquads = leaving},
             .help = help,
             .fights = FightsOf(asked.RelayActionKIND()),
             .isGarrison = isGarrison});
    trip.march.EndTime = now + SendAlong(trip.march, {camp.Pos_X, camp.Pos_Y}, there);
    // The squads of a leader don't set out yet, so the end of the waiting time replaces the
    // arrival time.
    if (asked.RallyType() == kLeader) {
        trip.march.State = static_cast<int>(WaitRally);
        trip.march.EndTime = now + RallyWait(asked.RallyWaitTime());
        // A raid monster would be gone before the waiting time is over.
        trip.isImpatient = asked.RallyAutoStart() != 0 || FieldMap::IsOfRaid(target);
    }
    trip.march.Description =
        trip.march.RallyType == kLeader ? DescribeRally(m_map, trip) : DescribeFights(m_map, trip, 0);
    return &trip;
}

// A squad exists twice, in m_squads and as a copy in the march. Both must change together, and
// then the power and description that are worked out from the march. The squad has to be in both
// places, since neither lookup is checked.
void Trips::Weaken(Trip& trip, const answer::INFO_SQUAD& squad) {
    m_squads.SquadOf(squad.GameObjID)->Units = squad.Units;
    *std::ranges::find(trip.march.AttackerSquads, squad.GameObjID, &answer::INFO_SQUAD::GameObjID) = squad;
    trip.march.BattlePower = PowerInFight(trip.march.AttackerSquads, trip.help);
    trip.march.Description = DescribeFights(m_map, trip, 0);
}

const Trip* Trips::Hurry(const ObjID& march, std::int64_t now) {
    Trip* const trip = Of(march);
    if (!trip || trip->Is(WaitRally) || now >= trip->march.EndTime) return nullptr;
    // Halves the time that is left. With begin 0, end 100 and now 40, 30 is saved: the march now
    // runs from -30 to 70. Moving both ends keeps its length, from which the way home is worked
    // out later.
    const std::int64_t saved = (trip->march.EndTime - now) / 2;
    trip->march.BeginTime = trip->march.BeginTime - saved;  // moves the march ahead on its way
    trip->march.EndTime = trip->march.EndTime - saved;
    return trip;
}

// Returns how many fights had been ordered, so 5 becomes 1 and the caller gets 5. The result is 0
// if there was nothing to cut down or the squads are no longer on their way to the target.
int Trips::FightOnce(const ObjID& march) {
    Trip* const trip = Of(march);
    if (!trip || !trip->Is(GoToTarget) || trip->fights == 1) return 0;
    const int wanted = std::exchange(trip->fights, 1);
    trip->march.Description = DescribeFights(m_map, *trip, 0);
    return wanted;
}

std::vector<answer::INFO_FIELD_TASK> Trips::RenameMarches() {
    std::vector<answer::INFO_FIELD_TASK> renamed;
    for (Trip& trip : m_trips) {
        if (!trip.Is(WaitRally) && !trip.Is(CityWait)) continue;
        trip.march.Description = DescribeRally(m_map, trip);
        renamed.push_back(trip.march);
    }
    return renamed;
}

// On the way home

static bool IsBusy(const Trip& trip) {  // stays at its target, and remembers the way home
    // Whoever puts a trip into one of these states must set trip.way, because the march's times
    // then measure the stay instead of the road.
    return trip.Is(CollectResource) || trip.Is(CityWait) || trip.Is(BattleThreadWait);
}

std::int64_t Trips::WayHome(Trip& trip) const {  // from where the squads have got to with a friend
    const auto camp = m_map.CampOf(trip.march.AttackerID);
    const answer::INFO_POINT there = *trip.march.PosTarget.Get();
    return SendAlong(trip.march, {camp.Pos_X, camp.Pos_Y}, {there.X, there.Y});
}

std::vector<answer::INFO_FIELD_TASK> Trips::Recall(const ObjID& id, std::int64_t now) {
    Trip* const trip = Of(id);
    if (!trip || trip->Is(ComebackHome) || trip->isTakenOver) return {};
    // At Muster::kTarget the squads of a joined attack can't be called back.
    if (!trip->rally.IsEmpty() && trip->march.DefenderID == Muster::kTarget) return {};  // the friend needs the squads
    answer::INFO_FIELD_TASK& march = trip->march;
    // Must come before BeginTime is overwritten. Of 400 food, squads recalled after 2,500 of
    // 10,000 milliseconds keep 100.
    if (trip->Is(CollectResource)) trip->gathered = trip->gathered * (now - march.BeginTime) / kGathering;
    // Squads on the road need as long back as they have been under way: 12 seconds out, 12 seconds
    // home. A leader who still waits is at home and needs no time, while squads waiting with a
    // friend travel back from there.
    const std::int64_t way = IsBusy(*trip)           ? trip->way
                             : !trip->Is(WaitRally)  ? now - march.BeginTime
                             : trip->rally.IsEmpty() ? 0
                                                     : WayHome(*trip);
    march.State = static_cast<int>(ComebackHome);
    march.BeginTime = now;
    march.EndTime = now + way;
    trip->hasTurned = true;
    std::vector<answer::INFO_FIELD_TASK> changed{march};
    if (trip->ally) {
        trip->ally->State = static_cast<int>(Finish);
        trip->ally->EndTime = now;
        // The friend's march goes out one last time, as finished, and the trip forgets it.
        changed.push_back(*std::exchange(trip->ally, {}));
    }
    return changed;
}

std::vector<answer::INFO_FIELD_TASK> Trips::LeaveCity(std::int64_t now) {
    std::vector<answer::INFO_FIELD_TASK> changed;
    for (const Trip& trip : m_trips) {
        if (!trip.Is(CityWait)) continue;
        // Recall changes the trip in place and neither adds nor removes one, so the loop over
        // m_trips stays valid.
        for (auto& back : Recall(trip.march.GameObjID, now)) changed.push_back(std::move(back));
    }
    return changed;
}

// Changes where the squads are stationed, not their march. Defenders counts on it, as it passes
// over squads whose host isn't the base.
void Trips::Station(const Trip& trip, const ObjID& host) {
    for (auto& squad : m_squads.All()) {
        if (squad.FieldTaskID == trip.march.GameObjID) squad.HostID = host;
    }
}

void Trips::Release(const Trip& trip) {
    for (auto& squad : m_squads.All()) {
        if (squad.FieldTaskID != trip.march.GameObjID) continue;
        squad.FieldTaskID = ObjID();
        if (!Squads::IsWell(squad)) m_squads.Disband(squad);  // while the hero recovers, others may lead the soldiers
    }
}

// At the target

static std::int64_t LoadOf(const Trip& trip) {
    std::int64_t load = 0;
    for (const auto& squad : trip.march.AttackerSquads) {
        for (const auto& hero : squad.Heroes) {
            const auto kind = static_cast<std::int64_t>(ObjID(hero.HeroID).KIND());
            // The load depends on the hero's kind and level; a hero without a matching row adds
            // nothing.
            const auto row = SampleRowOf("COMMON_HERO_INFO", "[TABLE]", {{"KIND", kind}, {"LV", hero.LV}});
            if (row) load += row->Value("CollectProperties", "Labor.0");
        }
    }
    return load;
}

void Trips::Gather(Trip& trip, std::int64_t now) {
    // The full load is fixed at the start: heroes who can carry 800 bring 500. Recall cuts it down
    // if they leave early.
    trip.gathered = std::min(kMostGathered, LoadOf(trip));
    // The length of the road has to be saved before the times are overwritten with those of the
    // stay.
    trip.way = trip.march.EndTime - trip.march.BeginTime;
    trip.march.State = static_cast<int>(CollectResource);
    trip.march.BeginTime = now;
    trip.march.EndTime = now + kGathering;
    trip.march.Description = DescribeGathering(m_map, trip);
}

// Gives the player 60 seconds to take over the fight. If he doesn't, GoOn finds the trip due and
// the fight goes through Act without him.
void Trips::WaitForHim(Trip& trip, std::int64_t now) {
    constexpr std::int64_t kWaits = 60'000;
    trip.way = trip.march.EndTime - trip.march.BeginTime;
    trip.march.State = static_cast<int>(BattleThreadWait);
    trip.march.BeginTime = now;
    trip.march.EndTime = now + kWaits;
    trip.march.Description = DescribeBattle(m_map, trip, EnumBattleEngageState::WaitEngage);
}

void Trips::StandGuard(Trip& trip, std::int64_t way, std::int64_t now) {  // while the siege goes on
    trip.isGarrison = true;
    // The way is passed in because GetFurther has already overwritten the march's times with those
    // of the way home.
    trip.way = way;
    trip.march.State = static_cast<int>(CityWait);
    trip.march.BeginTime = now;
    trip.march.EndTime = EndOfSiege();
    m_siege.Station();
}

void Trips::Act(Trip& trip, std::int64_t way, std::int64_t now) {
    const bool isPeaceful = trip.IsOf(EnumFieldTaskKind::SquadSupport) || trip.IsOf(EnumFieldTaskKind::SquadReturn);
    // Garrisons enter a place that their guild holds, and scouts may have no squads, so neither
    // fights here.
    if (!isPeaceful && !trip.isGarrison && !trip.march.AttackerSquads.empty()) {
        m_fights.Fight(trip);
        for (Trip& other : m_trips) {  // the siege may be over sooner now
            // The minimum can shorten a guard's stay but not prolong it.
            if (other.Is(CityWait)) other.march.EndTime = std::min(std::int64_t{other.march.EndTime}, EndOfSiege());
        }
    }
    trip.march.Description = trip.IsAlone() ? DescribeFights(m_map, trip, trip.fights) : DescribeRally(m_map, trip);
    const bool hasTakenTower = trip.hasWon && trip.march.DefenderID == Siege::kTower;
    // Turns the way home that GetFurther has just set into a stay. If the guild no longer holds
    // the place, the squads simply go home.
    if ((trip.isGarrison || hasTakenTower) && m_siege.IsHeld(trip.march.DefenderID)) StandGuard(trip, way, now);
}

static std::int64_t IronFrom(const Trip& trip) {
    if (!trip.hasWon || trip.isForNothing) return 0;
    const ObjID& place = trip.march.DefenderID;
    const EnumCategory category = place.Category();
    if (category == EnumCategory::IsleUser || category == EnumCategory::IsleOutpost) return kPlunder * trip.fights;
    const auto row = FieldMap::IsOfRaid(place) ? nullptr : MonsterRow(place);
    // A level 7 monster beaten 3 times leaves 300 * 7 * 3 = 6,300 iron. Raid monsters and those
    // without a row count as level 1.
    return kIronOfMonsters * (row ? row->Number("Level") : 1) * trip.fights;
}

// Moves a march on to its next state, once that is due. Beaten enemies run away here, and leave some iron behind.
void Trips::GetFurther(Trip& trip, std::int64_t now) {
    answer::INFO_FIELD_TASK& march = trip.march;
    const ObjID& place = march.DefenderID;
    // A trip in BattleThreadWait is at its target as well, but has had its wait. Without hasFought
    // it would be sent into WaitForHim again and wouldn't get to fight.
    const bool hasFought = trip.Is(BattleThreadWait), isThere = hasFought || trip.Is(GoToTarget);
    if (isThere && place.Category() == EnumCategory::IsleResource) return Gather(trip, now);
    if (isThere && !hasFought && trip.IsAlone() && place == Muster::kTarget) return WaitForHim(trip, now);
    if (trip.Is(GoToRallyPoint)) {
        march.State = static_cast<int>(WaitRally);
        // Starts at the time of arrival, not at now, so a late call doesn't shift the wait.
        march.BeginTime = march.EndTime;
        march.EndTime = trip.rallyEnds;
        return;
    }
    // While the squads are on their way, the player may give up the outpost or leave the friend's guild.
    const bool isGone = !m_map.Neighbour(place) && !m_map.Outpost(place);
    const bool stays = isThere && trip.IsOf(EnumFieldTaskKind::SquadSupport) && !isGone;
    if (stays) Station(trip, place);
    if (trip.IsOf(EnumFieldTaskKind::SquadReturn)) Station(trip, m_map.BaseID());
    trip.hasTurned = trip.hasTurned || trip.isGarrison || trip.Is(WaitRally);  // nobody joined, so they never left
    // Has to be worked out before the state and times below are overwritten, since it depends on
    // both.
    const std::int64_t way = IsBusy(trip)                       ? trip.way
                             : trip.Is(WaitRally)               ? 0
                             : isThere && !trip.rally.IsEmpty() ? WayHome(trip)
                                                                : march.EndTime - march.BeginTime;
    const bool isHome = stays || trip.Is(ComebackHome);
    march.State = static_cast<int>(isHome ? Finish : ComebackHome);
    march.BeginTime = now;
    march.EndTime = isHome ? now : now + way;
    if (isThere && !isHome && isGone) trip.hasTurned = true;
    // Comes after the new state is set, because StandGuard may replace ComebackHome with CityWait.
    if (isThere && !isHome && !isGone) Act(trip, way, now);
    if (!trip.hasTurned) m_map.Build(place);
    if (isHome) trip.iron = IronFrom(trip);
}

// Takes one step of one trip and returns a copy of it, or nothing if none is due. After a pause,
// call it until it returns nothing to catch up.
std::optional<Trip> Trips::GoOn(std::int64_t now) {
    // If several are due, as after a pause, joint attacks that nobody has joined come first, then the earliest.
    const auto due = std::ranges::min_element(m_trips, {}, [now](const Trip& trip) {
        const std::int64_t end = trip.march.EndTime;
        // False sorts before true, so due trips lead. At 100, an attack that has waited for
        // friends until 90 comes before a march that arrived at 60.
        return std::tuple(now < end, !trip.Is(WaitRally), end);
    });
    if (due == m_trips.end() || now < due->march.EndTime) return {};
    GetFurther(*due, now);
    if (!due->Is(Finish)) return *due;
    // Release finds the squads by the march's ID, so it comes before the trip is moved away.
    Release(*due);
    const Trip ended = std::move(*due);
    m_trips.erase(due);
    return ended;
}

// Fights that the player leads

Trip* Trips::Fighting(const ObjID& march) {
    Trip* const trip = Of(march);
    return trip && trip->Is(BattleThreadWait) ? trip : nullptr;
}

void Trips::TakeOver(Trip& trip, std::int64_t now) {
    constexpr std::int64_t kLongest = 2 * 60 * 1'000;  // the player may have left the game
    // Without an end of its own, the trip would stay here if the client didn't report back. After
    // two minutes GoOn moves it on.
    trip.march.EndTime = now + kLongest;
    trip.march.Description = DescribeBattle(m_map, trip, EnumBattleEngageState::Engage);
    // From now on Recall refuses to turn the squads round.
    trip.isTakenOver = true;
}

void Trips::EndFight(Trip& trip, std::int64_t now) {
    // Makes the trip due at once, so that GoOn carries it on.
    trip.march.EndTime = now;
    trip.isSeen = true;
}

void Trips::OfferFights() {
    for (Trip& trip : m_trips) {
        if (trip.Is(BattleThreadWait))
            trip.march.Description = DescribeBattle(m_map, trip, EnumBattleEngageState::WaitEngage);
    }
}

}  // namespace peer
