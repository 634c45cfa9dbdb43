/*
 * Builds the answers about what lies around the player's base and runs the joint marches, of which
 * there are two kinds. In a rally that he leads, a friend is added as m_friend and merged into
 * m_march when it starts. In a friend's rally, kept by m_muster, his own march goes along and
 * takes over the friend's times and path. Many methods first turn to the trip concerned, because
 * the code after that works on m_march. Time comes in as now and nothing here waits, so the caller
 * has to ask again when something may be due.
 */
#include "peer/field/FieldLife.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <random>
#include <set>
#include <utility>

#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_PATH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/request/GS_FIELD.h"
#include "peer/People.h"
#include "peer/field/Lairs.h"
#include "peer/field/Middle.h"
#include "peer/field/Muster.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

// Echoes the asked view, then gathers the objects in a fixed order: neighbours, his own base,
// summoned monsters and the muster's bases, guild buildings, outposts. The fixed neighbours are
// copied first, so that the changes for this player stay in the answer.
answer::GS_FIELD_EYESIGHT_UPDATE_ACK FieldLife::See(const proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked) const {
    answer::GS_FIELD_EYESIGHT_UPDATE_ACK seen{.ServerID = asked.ServerID(),
                                              .OnOff = asked.OnOff(),
                                              .PosX = asked.PosX(),
                                              .PosY = asked.PosY(),
                                              .EyesightLOD = asked.EyesightLOD()};
    for (const std::int64_t id : asked.FieldObjectSectorIDs()) {
        seen.FieldObjectSectorIDs.push_back(static_cast<std::uint64_t>(id));
    }
    for (const std::int64_t id : asked.FieldTaskSectorIDs()) {
        seen.FieldTaskSectorIDs.push_back(static_cast<std::uint64_t>(id));
    }
    answer::INFO_SIMPLE_GAMEOBJECTS objects{Neighbours()};
    // This runs before the other objects are added, so only neighbours are ever hidden by
    // IsHere().
    std::erase_if(objects.SimpleGameObjects, [this](const auto& object) { return !IsHere(object.GameObjID); });
    for (auto& object : objects.SimpleGameObjects) {
        if (object.GameObjID == Siege::kCity) object.Description = m_city.Show();
        if (object.GameObjID == Siege::kTower) object.Description = m_city.ShowTower();
        auto* const resource = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_RESOURCE>(&object.Description);
        if (resource && IsGatheredAt(object.GameObjID))
            resource->Status = static_cast<int>(EnumIsleResourceState::StatusUser);
        auto* const mine = std::get_if<answer::INFO_SIMPLE_DESC_GEM_MINE>(&object.Description);
        // Without a guild building the mine keeps the description that it has. Otherwise the owner
        // of the first building counts as the holder of the mine.
        if (!mine || m_buildings.empty()) continue;
        mine->GuildID = static_cast<std::int64_t>(m_buildings.front().OwnerID.DatabaseID());
        mine->HarvestTime = m_harvested;
    }
    objects.SimpleGameObjects.push_back({m_base, m_x, m_y, DescribeBase<answer::INFO_SIMPLE_DESC_ISLE_USER>()});
    for (const auto* const more : {&m_summoned, &m_muster.Bases()})
        objects.SimpleGameObjects.insert(objects.SimpleGameObjects.end(), more->begin(), more->end());
    for (const auto& building : m_buildings) {
        // std::get throws if the variant holds another type, so m_buildings may only contain
        // region buildings. The same goes for m_outposts and outpost descriptions below.
        const auto& told = std::get<answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION>(building.Description);
        objects.SimpleGameObjects.push_back(
            {.GameObjID = building.GameObjID,
             .PosX = building.Pos_X,
             .PosY = building.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_GUILD_REGION_BUILDING{
                 .LV = int{told.LV}, .GuildID = told.GuildID, .Status = int{told.Status}, .AreaFunction = 1}});
    }
    for (const auto& outpost : m_outposts) {
        const auto& told = std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(outpost.Description);
        objects.SimpleGameObjects.push_back(
            {.GameObjID = outpost.GameObjID,
             .PosX = outpost.Pos_X,
             .PosY = outpost.Pos_Y,
             .Description = answer::INFO_SIMPLE_DESC_ISLE_OUTPOST{
                 .Name = told.Name, .LV = int{told.LV}, .OwnerID = m_player, .Status = int{told.Status}}});
    }
    // The objects travel as one packed byte block inside the answer, so they must be complete at
    // this point; what is added to the list later would not be sent.
    seen.CompSimpleGameObjects = ToBytes(objects);
    seen.FieldTasks = Marches();
    return seen;
}

// Gives the detailed form of the places asked for, in their order. A number that is hidden or not
// found adds nothing, so the result can be shorter than the question and must be matched by
// GameObjID, not by index.
std::vector<answer::INFO_GAMEOBJECT> FieldLife::Describe(std::span<const ObjID> places) const {
    std::vector<answer::INFO_GAMEOBJECT> told;
    for (const ObjID& id : places) {
        if (!IsHere(id)) continue;
        const auto* const neighbour = Neighbour(id);
        const auto building = std::ranges::find(m_buildings, id, &answer::INFO_GAMEOBJECT::GameObjID);
        if (neighbour) told.push_back(Detail(*neighbour));
        // back() is the detail pushed one line above, which holds only while the city and the
        // tower are among the neighbours. If they were not, this would overwrite the place before,
        // or touch an empty vector.
        if (id == Siege::kCity) told.back().Description = m_city.Describe();
        if (id == Siege::kTower) told.back().Description = m_city.DescribeTower();
        if (neighbour && id.Category() == EnumCategory::Mine && !m_buildings.empty()) {
            told.back().Description = answer::INFO_GAMEOBJECT_DESC_GEM_MINE{
                .LV = 1,
                .HavestTime = m_harvested,
                .GuildID = static_cast<std::int64_t>(m_buildings.front().OwnerID.DatabaseID()),
                .Pos = 1};
        }
        // Only a neighbour with a resource description may pass here, since std::get throws on any
        // other. The status is changed in the copy that was just pushed.
        if (IsGatheredAt(id)) {
            std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_RESOURCE>(told.back().Description).FieldResourceStatus =
                static_cast<int>(EnumIsleResourceState::StatusUser);
        }
        if (building != m_buildings.end()) told.push_back(*building);
        const auto outpost = std::ranges::find(m_outposts, id, &answer::INFO_GAMEOBJECT::GameObjID);
        if (outpost != m_outposts.end()) told.push_back(*outpost);
        if (id == m_base) told.push_back(Base());
    }
    return told;
}

// Finding a rally is not certain: m_march may be empty or another march afterwards. That is why
// the callers test IsLed(m_march) or m_friend again.
void FieldLife::TurnToRally() {
    TurnTo([](const auto& march) { return IsLed(march); });
}

std::optional<answer::INFO_FIELD_TASK> FieldLife::Join(std::int64_t now) {
    constexpr std::int64_t kOnTheWay = 3'000;
    TurnToRally();
    // Nobody comes without an ally, without a rally of his own, when a friend is there already, or
    // too early. With a BeginTime of 50'000 the friend comes at 53'000 at the earliest.
    if (m_ally == 0 || !IsLed(m_march) || m_friend || now < m_march->BeginTime + kOnTheWay) return {};
    const Person& ally = KnownPerson(m_ally);
    // The friend's march starts as a copy of the leader's, so it shares target, path, state and
    // times. What follows replaces only what differs: number, owner, role, squads, power and
    // description.
    m_friend = m_march;
    // His own marches take their numbers from m_marches directly, so the added 1'000 keeps the
    // friend's apart: with m_marches at 7 it is 1'007. The kind stays that of the rally.
    m_friend->GameObjID = ObjID(EnumCategory::FieldTask, m_march->GameObjID.KIND(), 1'000 + m_marches);
    m_friend->OwnerID = ObjID(EnumCategory::User, 0, ally.id);
    m_friend->RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember);
    m_friend->AttackerSquads = {TroopOf(ally, kSoldiersOfAlly)};
    // The power is worked out from the squads set just before, so the order of these lines
    // matters; the description below then repeats the same number.
    m_friend->BattlePower = PowerInFight(m_friend->AttackerSquads, m_help);
    m_friend->Description = DescribeRally({.Name = ally.name,
                                           .Level = ally.level,
                                           .ObjectLevel = ally.level,
                                           .BattlePower = m_friend->BattlePower,
                                           .HomeServer = int{m_self.HomeServer}});
    return m_friend;
}

// Lists the members in fighting order, for his own rally as well as for a friend's. It turns to
// the wanted march and may turn once more, so the current trip can be another one after the call.
answer::GS_FIELD_TASK_RALLY_INFO_ACK FieldLife::Rally(const ObjID& wanted, int castleLevel) {
    TurnTo([&](const auto& march) { return march.GameObjID == wanted; });
    const auto* const target = m_march ? Neighbour(m_march->DefenderID) : nullptr;
    const auto* const base = target ? std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&target->Description) : nullptr;
    // Only the base of a player brings its level along; for a monster or an unknown target the
    // enemy counts as level 1.
    answer::GS_FIELD_TASK_RALLY_INFO_ACK rally{.EnemyLV = base ? int{base->LV} : 1};
    const auto add = [&](const std::optional<answer::INFO_FIELD_TASK>& march, const request::Bytes& name, int level,
                         const Help& help) {
        if (!march) return;
        // RallyCombatOrder is the size of the list before the new member is in it, so the first
        // gets 0 and the second 1. The order of the calls to add is therefore the order of the
        // fight.
        rally.Members.push_back({.UserID = static_cast<std::int64_t>(march->OwnerID.DatabaseID()),
                                 .Name = name,
                                 .Level = level,
                                 .BattlePower = PowerInFight(march->AttackerSquads, help),
                                 .Capacity = 5,
                                 .RallyCombatOrder = static_cast<int>(rally.Members.size()),
                                 .FieldTaskInfo = *march});
    };
    const auto addFriend = [&] {
        if (!m_friend) return;
        const Person& ally = KnownPerson(static_cast<std::int64_t>(m_friend->OwnerID.DatabaseID()));
        add(m_friend, ally.name, ally.level, m_help);
    };
    const auto& caller = m_muster.March();
    // The friend's rally can be asked for by the friend's own march or by the player's march that
    // goes along with it. For the second case m_rally must already belong to the wanted trip,
    // hence the turn at the top.
    const bool isCallers = caller && (wanted == caller->GameObjID || m_rally == caller->GameObjID);
    if (isCallers) {
        const Person& person = KnownPerson(m_muster.Friend());
        // The caller always comes first in his own rally and is counted without the player's help,
        // as that belongs to the player's squads.
        add(caller, person.name, person.level, {});
        TurnTo([&](const auto& march) { return march.RallyType == static_cast<int>(EnumFieldTaskRally::RallyMember); });
        // No trip of the player belongs to this rally, so the friend stands alone in the list.
        // Otherwise the code below adds the player's march as the second.
        if (m_rally != caller->GameObjID) return rally;
    }
    if (m_isFriendFirst) addFriend();
    add(m_march, m_self.Name, castleLevel, m_help);
    if (!m_isFriendFirst) addFriend();
    return rally;
}

// Takes the friend out of the rally and tells his march as finished. Nothing happens if the number
// is not that of the friend now waiting.
std::vector<answer::INFO_FIELD_TASK> FieldLife::SendHome(const ObjID& march, std::int64_t now) {
    TurnToRally();
    if (!m_friend || m_friend->GameObjID != march) return {};
    // Emptying m_friend lets Join() bring somebody again. As BeginTime is reset as well, that
    // takes the full wait: sent home at 60'000, the next one comes from 63'000 on.
    answer::INFO_FIELD_TASK gone = *std::exchange(m_friend, {});
    gone.State = static_cast<int>(EnumFieldTaskState::Finish);
    gone.EndTime = now;
    m_march->BeginTime = now;  // who may come again
    return {std::move(gone)};
}

// The order is turned round even while he is alone and then applies to a friend who comes later.
// The result only says whether there are two to swap at the moment.
bool FieldLife::SwapOrder() {
    TurnToRally();
    m_isFriendFirst = !m_isFriendFirst;
    return m_friend.has_value();
}

// Starts a transport and keeps it in m_supplies, apart from m_march, so it neither needs the
// current trip nor disturbs it. The caller gets a copy; the stored one waits for Arrive().
answer::INFO_FIELD_TASK FieldLife::Carry(const proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now) {
    constexpr int kX = 122, kY = 73;  // where members live, beside their headquarters
    constexpr std::int64_t kWay = 10'000;
    // Only the first receiver counts. If none is named, the supplies go to the ally.
    const std::int64_t receiver = asked.ReceiverID().empty() ? m_ally : asked.ReceiverID()[0];
    answer::INFO_FIELD_TASK_BASE_CLIENT description{.Attacker = {m_self}, .Defender = {{}}};
    description.TransportInfo = {{.SupportAssetKIND = asked.SupportType()}};
    for (const ObjID asset : asked.SupportAsset()) description.TransportInfo[0].Assets.push_back(asset);
    return m_supplies.emplace_back(
        answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Transport, ++m_marches),
                                .OwnerID = m_player,
                                .State = static_cast<int>(EnumFieldTaskState::GoToTarget),
                                .AttackerID = m_base,
                                .DefenderID = ObjID(EnumCategory::IsleUser, 1, receiver),
                                .BeginTime = now,
                                .EndTime = now + kWay,
                                .Path = answer::INFO_PATH{.PathBegin = Middle(m_x, m_y), .PathEnd = Middle(kX, kY)},
                                .PosBegin = answer::INFO_POINT{m_x, m_y},
                                .PosTarget = answer::INFO_POINT{kX, kY},
                                .Description = ToBytes(description)});
}

// Hands out at most one transport a call, the first in the list whose time is up. When several are
// due, it has to be called again until it returns nothing.
std::optional<answer::INFO_FIELD_TASK> FieldLife::Arrive(std::int64_t now) {
    const auto there = std::ranges::find_if(m_supplies, [&](const auto& march) { return now >= march.EndTime; });
    if (there == m_supplies.end()) return {};
    // The march is moved out before the erase, which ends the life of the element and makes the
    // iterator invalid.
    answer::INFO_FIELD_TASK arrived = std::move(*there);
    m_supplies.erase(there);
    arrived.State = static_cast<int>(EnumFieldTaskState::Finish);
    return arrived;
}

bool FieldLife::IsRallyDue(std::int64_t now) {
    TurnToRally();
    // Without a friend the rally is never due, not even after EndTime. With one, impatience makes
    // it due at once.
    return IsLed(m_march) && m_friend && (m_isImpatient || now >= m_march->EndTime);
}

// Turns the waiting rally into an attack and returns two marches: the rally on its way to the
// target, then the friend's as finished. Alone he cannot start, and the result is empty.
std::vector<answer::INFO_FIELD_TASK> FieldLife::StartRally(std::int64_t now) {
    TurnToRally();
    if (!IsLed(m_march) || !m_friend) return {};
    // The friend's number has to be saved before m_friend is reset below.
    m_joined = static_cast<std::int64_t>(m_friend->OwnerID.DatabaseID());
    constexpr std::int64_t kWay = 4'000;
    // Each squad of the march must still exist in m_squads, since the result of SquadOf() is used
    // without a test.
    for (auto& squad : m_march->AttackerSquads)
        squad.Units = m_squads.SquadOf(squad.GameObjID)->Units;  // some may have fallen at home
    m_march->State = static_cast<int>(EnumFieldTaskState::GoToTarget);
    m_march->BeginTime = now;
    m_march->EndTime = now + kWay;
    answer::INFO_FIELD_TASK joined = *m_friend;  // from here on it is one march
    joined.State = static_cast<int>(EnumFieldTaskState::Finish);
    joined.EndTime = now;
    m_friend.reset();
    return {*m_march, std::move(joined)};
}

// Looks at the current trip first, then at the others. The pointer leads to this object or into
// m_others, so it should not be kept across calls that turn to, add or remove trips.
const Trip* FieldLife::Meeting() const {
    const auto isIt = [](const Trip& trip) {
        const int state = trip.m_march ? int{trip.m_march->State} : 0;
        // m_rally alone is not enough: it stays set when the attack sets off, but the state
        // GoToTarget then ends the meeting.
        return !trip.m_rally.IsEmpty() && (state == static_cast<int>(EnumFieldTaskState::GoToRallyPoint) ||
                                           state == static_cast<int>(EnumFieldTaskState::WaitRally));
    };
    if (isIt(*this)) return this;
    const auto found = std::ranges::find_if(m_others, isIt);
    return found == m_others.end() ? nullptr : &*found;
}

std::optional<answer::INFO_FIELD_TASK> FieldLife::GoAlong(const proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked,
                                                          const Help& help, std::int64_t now) {
    const ObjID rally(asked.LeaderFieldTaskID());
    // IsCalling() has to be asked first, because March() is dereferenced right after it. He can be
    // on his way to one meeting only, so a second request is refused.
    if (!m_muster.IsCalling() || m_muster.March()->GameObjID != rally || Meeting()) return {};
    // A plain move order to the friend's home is packed and opened again as a request, so that
    // Depart() handles this march like one that the player orders himself.
    const auto order =
        ToBytes(request::GS_FIELD_TASK_CREATE_REQ{.BaseCampID = ObjID(asked.BaseCampID()),
                                                  .TargetObjID = m_muster.Home(),
                                                  .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                  .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                  .Squads = {asked.Squads().begin(), asked.Squads().end()}});
    if (!Depart(*Open<proto::GS_FIELD_TASK_CREATE_REQ>(order), help, now)) return {};
    // From here m_march is the march that has just departed. m_rally may only be set after this
    // success, since Meeting() and Rally() recognise the trip by it.
    m_rally = rally;
    m_joined = m_muster.Friend();
    m_march->State = static_cast<int>(EnumFieldTaskState::GoToRallyPoint);
    // DefenderID remains the friend's home for now; the monster is the final target and takes its
    // place in FollowFriend().
    m_march->FinalTargetID = Muster::kTarget;
    m_march->Description = DescribeRally(Attacker());
    return m_march;
}

std::optional<std::int64_t> FieldLife::FriendsNext(std::int64_t now) const {
    const Trip* const meeting = Meeting();
    if (!meeting) return m_muster.Due(now, {});
    // A march that already waits passes its BeginTime, one still under way its EndTime, as the
    // moment that the friend reckons with.
    return m_muster.Due(now, IsWaiting(meeting->m_march) ? meeting->m_march->BeginTime : meeting->m_march->EndTime);
}

// Lets the friend's rally go on and brings the player's march in line with it. The friend's march
// is the first in the result; after it come the player's own changes, if he has a march for this
// rally.
std::vector<answer::INFO_FIELD_TASK> FieldLife::FollowFriend(std::int64_t now) {
    const Trip* const meeting = Meeting();
    // Arrival counts by time as well: at now equal to EndTime he is there, even if the state still
    // says that he is on his way.
    const bool hasCome = meeting && (IsWaiting(meeting->m_march) || now >= meeting->m_march->EndTime);
    const int squads = hasCome ? static_cast<int>(meeting->m_march->AttackerSquads.size()) : 0;
    // With 0 squads the friend goes on without him. This call comes first because its times and
    // path are copied below.
    std::vector<answer::INFO_FIELD_TASK> changed{m_muster.GoOn(now, squads)};
    if (!meeting) return changed;
    if (!hasCome) {
        // He is too late for the attack, so his march is called back instead of going on to an
        // empty meeting place.
        for (auto& late : Recall(meeting->m_march->GameObjID, now)) changed.push_back(std::move(late));
        return changed;
    }
    // The number is copied into the lambda, so the test does not read through meeting while trips
    // may change places.
    TurnTo([id = meeting->m_march->GameObjID](const auto& march) { return march.GameObjID == id; });
    m_march->State = static_cast<int>(EnumFieldTaskState::GoToTarget);
    m_march->DefenderID = Muster::kTarget;
    // Same times and same path, so that both marches move as one and reach the target together.
    m_march->BeginTime = changed[0].BeginTime;
    m_march->EndTime = changed[0].EndTime;
    m_march->Path = changed[0].Path;
    m_march->PosBegin = changed[0].PosBegin;
    m_march->PosTarget = changed[0].PosTarget;
    m_march->Description = DescribeRally(Attacker());
    changed.push_back(*m_march);
    return changed;
}

// Ends everything that hangs on the old friend before the new one takes over: his march, the
// player's march to it and the squads at his home.
std::vector<answer::INFO_FIELD_TASK> FieldLife::Meet(std::int64_t friendID, std::int64_t now) {
    std::vector<answer::INFO_FIELD_TASK> changed;
    if (m_muster.March()) {
        changed.push_back(*m_muster.March());
        changed[0].State = static_cast<int>(EnumFieldTaskState::Finish);
        changed[0].EndTime = now;
    }
    if (const Trip* const meeting = Meeting()) {
        for (auto& back : Recall(meeting->m_march->GameObjID, now)) changed.push_back(std::move(back));
    }
    // Home() still means the old friend's home here. After Meet() below these squads could no
    // longer be found by it and would stay with a base that is gone.
    for (auto& squad : m_squads.All()) {
        if (squad.HostID == m_muster.Home()) squad.HostID = m_base;
    }
    m_muster.Meet(friendID, m_self, FreeCell(Muster::kHome), now);
    return changed;
}

// Lists one entry for the squads that already stand at the place and one more for each supporting
// march on its way there. For the player's own base it lists the friend's helpers instead of
// squads of his own.
answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK FieldLife::Helpers(const ObjID& place, const Help& help) const {
    answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK helpers{.TargetCapacity = 5};
    const auto add = [&](const std::vector<answer::INFO_SQUAD>& squads, std::int64_t begin, std::int64_t end) {
        // A group without squads makes no entry, so a place without help gives an empty list.
        if (squads.empty()) return;
        helpers.Members.push_back({.UserID = static_cast<std::int64_t>(m_player.DatabaseID()),
                                   .BeginTime = begin,
                                   .EndTime = end,
                                   .Name = m_self.Name,
                                   .BattlePower = PowerInFight(squads, help),
                                   .Capacity = helpers.TargetCapacity,
                                   .StartObjID = m_base,
                                   .SquadDatas = squads,
                                   .LV = Level()});
    };
    std::vector<answer::INFO_SQUAD> there;
    std::ranges::copy_if(m_squads.All(), std::back_inserter(there), [&](const auto& squad) {
        // A squad with a march is left out, even if it is hosted there, so that it is not counted
        // both as present and as travelling.
        return place != m_base && squad.HostID == place && squad.FieldTaskID.IsEmpty();
    });
    // Zero for both times marks those who have arrived; only marches have a real begin and end.
    add(there, 0, 0);
    if (const auto friends = m_muster.Helpers(); place == m_base && !friends.empty()) {
        const Person& person = KnownPerson(m_muster.Friend());
        helpers.Members.push_back({.UserID = person.id,
                                   .Name = person.name,
                                   .BattlePower = TroopPower(friends),
                                   .Capacity = helpers.TargetCapacity,
                                   .StartObjID = m_muster.Home(),
                                   .SquadDatas = friends,
                                   .LV = person.level});
    }
    for (const auto& march : Marches()) {
        const bool isHelp = march.GameObjID.KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::SquadSupport);
        if (isHelp && march.DefenderID == place) add(march.AttackerSquads, march.BeginTime, march.EndTime);
    }
    return helpers;
}

}  // namespace peer
