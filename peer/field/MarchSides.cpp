/*
 * Turns a trip and its target into the bytes that the client reads as a march's description. Sides
 * fills in what all forms share: attacker, defender and result. Each Describe function then adds
 * the one block that its state of the march needs and serializes the whole. Nothing is kept, so a
 * description must be made anew whenever the trip changes.
 */
#include "peer/field/MarchSides.h"

#include "core/Enums.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "peer/People.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Trip.h"
#include "peer/mail/FieldReports.h"

namespace peer {

using namespace game;

// These numbers name a side both in TeamSide and in BattleResult, where 0 means that the fight is
// still undecided.
static constexpr int kAttackers = 1, kDefenders = 2;

// Works on a copy of the player's own entry, so the map keeps the power stored there.
static answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT Attacker(const FieldMap& map, const Trip& trip) {
    auto attacker = map.Self();  // with the power of the marching squads
    attacker.BattlePower = trip.march.BattlePower;
    return attacker;
}

// The defender is looked up among the neighbours first and among the planned outposts last. A
// target found in neither place keeps a power of 0 and no name or level.
static answer::INFO_FIELD_TASK_BASE_CLIENT Sides(const FieldMap& map, const Trip& trip) {
    const ObjID& target = trip.march.DefenderID;
    const auto* const neighbour = map.Neighbour(target);
    answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT other{.BattlePower = neighbour ? GarrisonOf(target).power : 0,
                                                     .HomeServer = int{map.Self().HomeServer}};
    // This has to be a local value: the pointers taken below point into it, and without a
    // neighbour it holds a default description.
    const auto stands = neighbour ? neighbour->Description : answer::INFO_SIMPLE_GAMEOBJECT().Description;
    if (const auto* const base = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_USER>(&stands)) {
        const Person& person = KnownPerson(static_cast<std::int64_t>(target.DatabaseID()));
        other.Name = other.ObjectName = person.name;
        other.Level = other.ObjectLevel = int{base->LV};
    } else if (const auto* const outpost = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_OUTPOST>(&stands)) {
        other.ObjectName = outpost->Name;
        other.ObjectLevel = int{outpost->LV};
    } else if (const auto* const resource = std::get_if<answer::INFO_SIMPLE_DESC_ISLE_RESOURCE>(&stands)) {
        other.ObjectLevel = int{resource->LV};
    } else if (const auto* const own = map.Outpost(target)) {
        // Throws if the object has another kind of description, so the map must return nothing but
        // outposts here.
        const auto& planned = std::get<answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST>(own->Description);
        other.ObjectName = planned.Name;
        other.ObjectLevel = int{planned.LV};
    }
    return {.Attacker = {Attacker(map, trip)},
            .Defender = {other},
            .BattleResult = trip.hasWon    ? kAttackers
                            : trip.hasLost ? kDefenders
                                           : 0,
            .TeamSide = kAttackers};
}

std::vector<std::uint8_t> DescribeFights(const FieldMap& map, const Trip& trip, int done) {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(map, trip);
    // A single fight is no series: 1 is sent as 0, while 5 stays 5.
    const int many = trip.fights > 1 ? trip.fights : 0;  // 0 is sent, too, or the client keeps an earlier number
    description.RelayActionInfo = {{.CurRelayCount = done, .MaxRelayAction = many}};
    return ToBytes(description);
}

std::vector<std::uint8_t> DescribeGathering(const FieldMap& map, const Trip& trip) {
    // Sides names the resource's level only; the amount gathered so far comes from the trip.
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(map, trip);
    description.ResourceInfo = {
        {.ResourceType = static_cast<int>(EnumResourcePoint::Food), .ResourceAmount = trip.gathered}};
    return ToBytes(description);
}

std::vector<std::uint8_t> DescribeBattle(const FieldMap& map, const Trip& trip, EnumBattleEngageState engaged) {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(map, trip);
    description.BattleEngageState = static_cast<int>(engaged);
    return ToBytes(description);
}

std::vector<std::uint8_t> DescribeRally(const FieldMap& map, const Trip& trip) {
    // For the player's own part, the member is the same attacker that Sides has already put in.
    return DescribeRally(map, trip, Attacker(map, trip));
}
std::vector<std::uint8_t> DescribeRally(const FieldMap& map, const Trip& trip,
                                        const answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& member) {
    answer::INFO_FIELD_TASK_BASE_CLIENT description = Sides(map, trip);
    description.Attacker = {member};
    // The member gets the player's guild whatever he came with, since only guild members attack
    // together.
    description.Attacker[0].GuildID = map.Self().GuildID;
    // An empty rally means that the player leads, so the leader's ID and march are his own.
    // Otherwise they are those of the friend whom he joined.
    const bool isLed = trip.rally.IsEmpty();
    description.RallyInfo = {{.LeaderID = isLed ? trip.march.OwnerID : ObjID(EnumCategory::User, 0, trip.joined),
                              .SquadCount = static_cast<int>(trip.march.AttackerSquads.size()),
                              .LeaderFieldTaskID = isLed ? trip.march.GameObjID : trip.rally}};
    return ToBytes(description);
}

}  // namespace peer
