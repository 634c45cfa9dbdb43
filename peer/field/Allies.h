// What the player does on the field map together with members of his guild: joint attacks, supplies, and help in
// defence. A joint attack that he leads waits for a friend, who comes some seconds later. The attack starts when the
// player says so, at the end of the time that he has set, or, if he chose that, as soon as the friend is there.
//     if (const auto march = allies.Join(now)) …
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/ObjID.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_FIELD.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "peer/field/Muster.h"
#include "peer/player/Power.h"

namespace peer {
class FieldMap;
class Squads;
class Trips;
struct Trip;

class Allies {  // all times are game time in milliseconds
public:
    using Marches = std::vector<game::answer::INFO_FIELD_TASK>;  // that have changed

    Allies(FieldMap& map, Trips& trips, Squads& squads) : m_map(map), m_trips(trips), m_squads(squads) {}

    void Befriend(std::int64_t userID) { m_ally = userID; }               // who joins the player's attacks; 0: nobody
    std::optional<game::answer::INFO_FIELD_TASK> Join(std::int64_t now);  // the friend who has just joined an attack
    Marches Start(const game::ObjID& attack, std::int64_t now);           // none: nobody has joined the attack
    Marches StartDue(std::int64_t now);
    Marches SendHome(const game::ObjID& march, std::int64_t now);  // march: that of a friend who has joined
    // Swaps the order in which the two fight. Null: no friend has joined.
    const Trip* SwapOrder(const game::ObjID& march, const game::ObjID& other);
    // All who take part in a joint attack, or the owner of any other march.
    game::answer::GS_FIELD_TASK_RALLY_INFO_ACK Members(const game::ObjID& march, int castleLevel) const;

    // Another friend calls the player to joint attacks that this friend leads.
    const Muster& Caller() const { return m_muster; }
    Marches Meet(std::int64_t friendID, std::int64_t now);  // 0: nobody; the former friend's march comes first
    std::optional<std::int64_t> CallersNext(std::int64_t now) const;
    Marches FollowCaller(std::int64_t now);
    const Trip* GoAlong(const game::proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked, const Help& help, std::int64_t now);

    void BeHelped(bool isHelped) { m_muster.Help(isHelped); }  // by that friend, in defending the base
    // Squads that help to defend a place, or are on their way there: the player's, or at his own base a friend's.
    game::answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK Helpers(const game::ObjID& place, const Help& help) const;

    // Supplies for guild members need no squads, and travel apart from the player's marches.
    game::answer::INFO_FIELD_TASK Carry(const game::proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> Arrive(std::int64_t now);  // supplies that have just arrived
    const Marches& Supplies() const { return m_supplies; }

private:
    Trip* Meeting() const;  // the player's march to the caller, or waiting there; null: none
    Marches Start(Trip& trip, std::int64_t now);

    FieldMap& m_map;
    Trips& m_trips;
    Squads& m_squads;
    std::int64_t m_ally = 0;
    Muster m_muster;
    Marches m_supplies;
};

}  // namespace peer
