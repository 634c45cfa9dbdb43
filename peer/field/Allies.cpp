/*
 * Carries out joint marches with guild friends in both directions, and sends supplies. When the
 * player leads, Join hangs a friend's march on the trip as its ally, and Start or StartDue merges
 * the two into one march. When a friend leads, the Muster holds that friend's march; GoAlong sends
 * the player to the meeting, and FollowCaller takes him on from there or calls him back. Time
 * passes only through the "now" handed in, so these methods have to be called again as the game
 * goes on. They change the trips, squads and map shared with other classes, and hand back copies
 * of marches that changed.
 */
#include "peer/field/Allies.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "net/answer/INFO_PATH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/messages/Protocol.h"
#include "net/request/GS_FIELD.h"
#include "peer/People.h"
#include "peer/field/FieldMap.h"
#include "peer/field/MarchSides.h"
#include "peer/field/Middle.h"
#include "peer/field/Trips.h"
#include "peer/mail/FieldReports.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;
using enum EnumFieldTaskState;

// Joint attacks that the player leads

static bool IsLed(const Trip& trip) {  // a joint attack of the player's that hasn't started
    // WaitRally alone isn't enough: a player who waits at a friend's meeting point is in that
    // state too, but as RallyMember.
    return trip.Is(WaitRally) && trip.march.RallyType == static_cast<int>(EnumFieldTaskRally::RallyLeader);
}

// Looks at the first led attack only, and gives it a friend once it has waited 3 seconds: begun at
// 10'000, it gets nobody before 13'000. The friend's march starts as a copy of the leader's, so it
// keeps the same target and times, and then gets its own ID, owner, squads and power.
std::optional<answer::INFO_FIELD_TASK> Allies::Join(std::int64_t now) {
    constexpr std::int64_t kOnTheWay = 3'000;
    const auto led = std::ranges::find_if(m_trips.All(), IsLed);
    if (m_ally == 0 || led == m_trips.All().end() || led->ally || now < led->march.BeginTime + kOnTheWay) return {};
    const Person& person = KnownPerson(m_ally);
    answer::INFO_FIELD_TASK ally = led->march;
    ally.GameObjID = ObjID(EnumCategory::FieldTask, led->march.GameObjID.KIND(), 1'000 + m_trips.Count());
    ally.OwnerID = ObjID(EnumCategory::User, 0, person.id);
    ally.RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember);
    ally.AttackerSquads = {TroopOf(person, kSoldiersOfAlly)};
    // Needs the squads set just above, and is itself needed for the description below. The friend
    // fights with the help that the leader's trip has.
    ally.BattlePower = PowerInFight(ally.AttackerSquads, led->help);
    ally.Description = DescribeRally(m_map, *led,
                                     {.Name = person.name,
                                      .Level = person.level,
                                      .ObjectLevel = person.level,
                                      .BattlePower = ally.BattlePower,
                                      .HomeServer = int{m_map.Self().HomeServer}});
    // From here on the trip counts as joined: Join passes it over, and Start and StartDue may
    // begin it.
    led->ally = ally;
    return ally;
}

// An unknown attack and one that nobody has joined both give an empty list, and the trip stays as
// it was.
Allies::Marches Allies::Start(const ObjID& attack, std::int64_t now) {
    Trip* const trip = m_trips.Of(attack);
    return trip && trip->ally ? Start(*trip, now) : Marches();
}

Allies::Marches Allies::StartDue(std::int64_t now) {
    Marches changed;
    for (Trip& trip : m_trips.All()) {
        // An attack without a friend doesn't start here, even after its EndTime. With one, an
        // impatient trip starts at the next call, another at its EndTime. Start empties trip.ally,
        // so a later call doesn't start the same attack again.
        if (!trip.ally || (!trip.isImpatient && now < trip.march.EndTime)) continue;
        for (auto& march : Start(trip, now)) changed.push_back(std::move(march));
    }
    return changed;
}

// The trip must have an ally, as it is read without a check; both callers see to that. Returns the
// player's march first, then the friend's as finished.
Allies::Marches Allies::Start(Trip& trip, std::int64_t now) {
    constexpr std::int64_t kWay = 4'000;
    // Has to be read before the ally is emptied below. Afterwards this ID is what the trip still
    // knows of the friend.
    trip.joined = static_cast<std::int64_t>(trip.ally->OwnerID.DatabaseID());
    for (auto& squad : trip.march.AttackerSquads)
        squad.Units = m_squads.SquadOf(squad.GameObjID)->Units;  // some may have fallen defending the base
    trip.march.State = static_cast<int>(GoToTarget);
    // The times of the wait give way to those of the way: started at 50'000, the march arrives at
    // 54'000.
    trip.march.BeginTime = now;
    trip.march.EndTime = now + kWay;
    answer::INFO_FIELD_TASK joined = *std::exchange(trip.ally, {});  // from now on both are one march
    joined.State = static_cast<int>(Finish);
    joined.EndTime = now;
    return {trip.march, std::move(joined)};
}

static bool IsAllyOf(const Trip& trip, const ObjID& march) {
    return trip.ally && trip.ally->GameObjID == march;
}

// Takes the friend's march off the trip and returns it as finished. The player's attack goes on
// waiting, and its EndTime stays. An ID that belongs to no joined friend gives an empty list.
Allies::Marches Allies::SendHome(const ObjID& march, std::int64_t now) {
    const auto led = std::ranges::find_if(m_trips.All(), [&](const Trip& trip) { return IsAllyOf(trip, march); });
    if (led == m_trips.All().end()) return {};
    answer::INFO_FIELD_TASK gone = *std::exchange(led->ally, {});
    gone.State = static_cast<int>(Finish);
    gone.EndTime = now;
    // Join counts its 3 seconds from BeginTime. Sent home at 20'000, a friend can be back at
    // 23'000; without this line the next call of Join could bring him at once.
    led->march.BeginTime = now;  // the friend may come again some seconds later
    return {std::move(gone)};
}

// The friend's march may be either of the two IDs, so their order doesn't matter. Each call turns
// the flag over, and a second one restores the old order. The pointer leads to the trip itself,
// not to a copy.
const Trip* Allies::SwapOrder(const ObjID& march, const ObjID& other) {
    const auto led = std::ranges::find_if(
        m_trips.All(), [&](const Trip& trip) { return IsAllyOf(trip, march) || IsAllyOf(trip, other); });
    if (led == m_trips.All().end()) return nullptr;
    led->isAllyFirst = !led->isAllyFirst;
    return &*led;
}

// The wanted march may be the player's, that of a friend who joined him, or the caller's own. In
// the last case the player's trip is found through its rally. If he has no trip there, the caller
// is listed alone; if nothing matches, the list is empty.
answer::GS_FIELD_TASK_RALLY_INFO_ACK Allies::Members(const ObjID& wanted, int castleLevel) const {
    const auto& caller = m_muster.March();
    const bool isCallersOwn = caller && caller->GameObjID == wanted;
    const auto trip = std::ranges::find_if(m_trips.All(), [&](const Trip& each) {
        return each.march.GameObjID == wanted || IsAllyOf(each, wanted) || (isCallersOwn && each.rally == wanted);
    });
    const bool isHis = trip != m_trips.All().end();
    // The enemy's level is known only if the target is a neighbour with a user's base; otherwise
    // it is 1.
    const auto* const target = isHis ? m_map.Neighbour(trip->march.DefenderID) : nullptr;
    const auto* const base = target ? std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&target->Description) : nullptr;
    answer::GS_FIELD_TASK_RALLY_INFO_ACK rally{.EnemyLV = base ? int{base->LV} : 1};
    const auto add = [&](const answer::INFO_FIELD_TASK& march, const request::Bytes& name, int level,
                         const Help& help) {
        // The place in the fight is the size of the list before this entry: the first gets 0, the
        // second 1. So the order of the calls below decides who fights first.
        rally.Members.push_back({.UserID = static_cast<std::int64_t>(march.OwnerID.DatabaseID()),
                                 .Name = name,
                                 .Level = level,
                                 .BattlePower = PowerInFight(march.AttackerSquads, help),
                                 .Capacity = 5,
                                 .RallyCombatOrder = static_cast<int>(rally.Members.size()),
                                 .FieldTaskInfo = march});
    };
    const auto addOther = [&](const answer::INFO_FIELD_TASK& march, const Help& help) {
        const Person& person = KnownPerson(static_cast<std::int64_t>(march.OwnerID.DatabaseID()));
        add(march, person.name, person.level, help);
    };
    // The leader of a friend's attack comes before the player, and gets no help from the player's
    // side.
    if (isCallersOwn || (isHis && caller && trip->rally == caller->GameObjID)) addOther(*caller, {});
    if (!isHis) return rally;
    // With isAllyFirst the friend gets place 0 and the player 1, otherwise the other way round.
    // SwapOrder turns this flag over.
    if (trip->ally && trip->isAllyFirst) addOther(*trip->ally, trip->help);
    add(trip->march, m_map.Self().Name, castleLevel, trip->help);
    if (trip->ally && !trip->isAllyFirst) addOther(*trip->ally, trip->help);
    return rally;
}

// Joint attacks that a friend leads

Trip* Allies::Meeting() const {
    // The rally tells such a trip from an attack that the player leads, which can be in WaitRally
    // too. Once FollowCaller sets GoToTarget, the trip is no longer found here, though it keeps
    // its rally.
    const auto meets = [](const Trip& trip) {
        return !trip.rally.IsEmpty() && (trip.Is(GoToRallyPoint) || trip.Is(WaitRally));
    };
    const auto found = std::ranges::find_if(m_trips.All(), meets);
    return found == m_trips.All().end() ? nullptr : &*found;
}

// The player can be on his way to one meeting, or wait there, but not two at once. IsCalling is
// asked before the caller's march is read. Null means that no march has set out.
const Trip* Allies::GoAlong(const proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked, const Help& help, std::int64_t now) {
    const ObjID rally(asked.LeaderFieldTaskID());
    if (!m_muster.IsCalling() || m_muster.March()->GameObjID != rally || Meeting()) return nullptr;
    // The request to join is rewritten as an ordinary order to move to the friend's home, so that
    // Depart can handle it like other marches.
    const auto order =
        ToBytes(request::GS_FIELD_TASK_CREATE_REQ{.BaseCampID = ObjID(asked.BaseCampID()),
                                                  .TargetObjID = m_muster.Home(),
                                                  .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                  .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                  .Squads = {asked.Squads().begin(), asked.Squads().end()}});
    Trip* const trip = m_trips.Depart(*Open<proto::GS_FIELD_TASK_CREATE_REQ>(order), help, now);
    if (!trip) return nullptr;
    // Only now does the ordinary march become one to a meeting: Meeting needs both this ID and the
    // state GoToRallyPoint.
    trip->rally = rally;
    trip->rallyEnds = m_muster.March()->EndTime;
    trip->joined = m_muster.Friend();
    trip->march.State = static_cast<int>(GoToRallyPoint);
    trip->march.FinalTargetID = Muster::kTarget;
    trip->march.Description = DescribeRally(m_map, *trip);
    return trip;
}

// Passes on when the player comes to the meeting: the begin of his wait if he is there, the end of
// his way if not, and nothing if he isn't coming.
std::optional<std::int64_t> Allies::CallersNext(std::int64_t now) const {
    const Trip* const meeting = Meeting();
    if (!meeting) return m_muster.Due(now, {});
    return m_muster.Due(now, meeting->Is(WaitRally) ? meeting->march.BeginTime : meeting->march.EndTime);
}

Allies::Marches Allies::FollowCaller(std::int64_t now) {
    Trip* const meeting = Meeting();
    // A march whose EndTime has passed counts as there, even if its state hasn't been changed to
    // WaitRally yet.
    const bool hasCome = meeting && (meeting->Is(WaitRally) || now >= meeting->march.EndTime);
    const int squads = hasCome ? static_cast<int>(meeting->march.AttackerSquads.size()) : 0;
    m_muster.ShowGuildOf(m_map.Self());
    Marches changed{m_muster.GoOn(now, squads)};
    if (!meeting) return changed;
    // The caller moves on without a player who is still on his way; his march is called back, and
    // no squads of his were counted.
    if (!hasCome) {
        for (auto& late : m_trips.Recall(meeting->march.GameObjID, now)) changed.push_back(std::move(late));
        return changed;
    }
    // The player's march takes the times, path and ends of the caller's, which is changed[0], so
    // that both travel as one.
    meeting->march.State = static_cast<int>(GoToTarget);
    meeting->march.DefenderID = Muster::kTarget;
    meeting->march.BeginTime = changed[0].BeginTime;
    meeting->march.EndTime = changed[0].EndTime;
    meeting->march.Path = changed[0].Path;
    meeting->march.PosBegin = changed[0].PosBegin;
    meeting->march.PosTarget = changed[0].PosTarget;
    meeting->march.Description = DescribeRally(m_map, *meeting);
    changed.push_back(meeting->march);
    return changed;
}

// The former friend has to be cleared away before the Muster meets the next: his march ends, the
// player's march to him is recalled, and squads at his home go back to the base. All this still
// needs the old March and Home.
Allies::Marches Allies::Meet(std::int64_t friendID, std::int64_t now) {
    Marches changed;
    if (m_muster.March()) {
        changed.push_back(*m_muster.March());
        changed[0].State = static_cast<int>(Finish);
        changed[0].EndTime = now;
    }
    if (const Trip* const meeting = Meeting()) {
        for (auto& back : m_trips.Recall(meeting->march.GameObjID, now)) changed.push_back(std::move(back));
    }
    for (auto& squad : m_squads.All()) {
        if (squad.HostID == m_muster.Home()) squad.HostID = m_map.BaseID();
    }
    m_muster.Meet(friendID, m_map.Self(), m_map.FreeCell(Muster::kHome), now);
    // Comes after Meet, so that the map gets the bases of the new friend.
    m_map.Settle(m_muster.Bases());
    return changed;
}

// Help and supplies

answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK Allies::Helpers(const ObjID& place, const Help& help) const {
    answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK helpers{.TargetCapacity = 5};
    const auto add = [&](const std::vector<answer::INFO_SQUAD>& squads, std::int64_t begin, std::int64_t end) {
        // Without this, a place where no squads stand would still show the player as a helper.
        if (squads.empty()) return;
        helpers.Members.push_back({.UserID = static_cast<std::int64_t>(m_map.BaseID().DatabaseID()),
                                   .BeginTime = begin,
                                   .EndTime = end,
                                   .Name = m_map.Self().Name,
                                   .BattlePower = PowerInFight(squads, help),
                                   .Capacity = helpers.TargetCapacity,
                                   .StartObjID = m_map.BaseID(),
                                   .SquadDatas = squads,
                                   .LV = m_map.Level()});
    };
    const bool isBase = place == m_map.BaseID();
    std::vector<answer::INFO_SQUAD> there;
    // Squads on a march are left out, as the trips below bring them in; they would be listed
    // twice. The player's own squads at his own base aren't helpers.
    std::ranges::copy_if(m_squads.All(), std::back_inserter(there), [&](const auto& squad) {
        return !isBase && squad.HostID == place && squad.FieldTaskID.IsEmpty();
    });
    // Zero times: these squads are there already, while those on their way show the times of their
    // march.
    add(there, 0, 0);
    if (const auto friends = m_muster.Helpers(); isBase && !friends.empty()) {
        const Person& person = KnownPerson(m_muster.Friend());
        helpers.Members.push_back({.UserID = person.id,
                                   .Name = person.name,
                                   .BattlePower = TroopPower(friends),
                                   .Capacity = helpers.TargetCapacity,
                                   .StartObjID = m_muster.Home(),
                                   .SquadDatas = friends,
                                   .LV = person.level});
    }
    for (const Trip& trip : m_trips.All()) {
        if (trip.IsOf(EnumFieldTaskKind::SquadSupport) && trip.march.DefenderID == place)
            add(trip.march.AttackerSquads, trip.march.BeginTime, trip.march.EndTime);
    }
    return helpers;
}

answer::INFO_FIELD_TASK Allies::Carry(const proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now) {
    constexpr Cell kMembers{122, 73};  // where the guild's members live, beside its headquarters
    constexpr std::int64_t kWay = 10'000;
    // If no receiver is named, the supplies go to the friend set by Befriend; of several, only the
    // first counts.
    const std::int64_t receiver = asked.ReceiverID().empty() ? m_ally : asked.ReceiverID()[0];
    answer::INFO_FIELD_TASK_BASE_CLIENT description{.Attacker = {m_map.Self()}, .Defender = {{}}};
    description.TransportInfo = {{.SupportAssetKIND = asked.SupportType()}};
    for (const ObjID asset : asked.SupportAsset()) description.TransportInfo[0].Assets.push_back(asset);
    const auto base = m_map.Base();
    // A reference, so that SendAlong changes the march kept in the list, and the copy returned
    // afterwards is the same. Sent at 5'000, it arrives at 15'000, whoever receives it.
    answer::INFO_FIELD_TASK& march = m_supplies.emplace_back(
        answer::INFO_FIELD_TASK{.GameObjID = m_trips.NewID(static_cast<int>(EnumFieldTaskKind::Transport)),
                                .OwnerID = base.OwnerID,
                                .State = static_cast<int>(GoToTarget),
                                .AttackerID = base.GameObjID,
                                .DefenderID = ObjID(EnumCategory::IsleUser, 1, receiver),
                                .BeginTime = now,
                                .EndTime = now + kWay,
                                .Description = ToBytes(description)});
    SendAlong(march, {base.Pos_X, base.Pos_Y}, kMembers);
    return march;
}

// Hands over one march at a time and removes it from the list, so call it until it returns
// nothing. The march is moved out before erase makes the iterator invalid.
std::optional<answer::INFO_FIELD_TASK> Allies::Arrive(std::int64_t now) {
    const auto there = std::ranges::find_if(m_supplies, [&](const auto& march) { return now >= march.EndTime; });
    if (there == m_supplies.end()) return {};
    answer::INFO_FIELD_TASK arrived = std::move(*there);
    m_supplies.erase(there);
    arrived.State = static_cast<int>(Finish);
    return arrived;
}

}  // namespace peer
