// What the player does on the field map with others of his guild: joint attacks, supplies, and help for who defends
// himself. A joint attack of his waits until he starts it, which he can once a friend has come, some seconds later. It
// starts by itself when it is due: if he wants so then, else at the end of the time that he has set.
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

    void Befriend(std::int64_t userID) { m_ally = userID; }               // who joins his attacks; 0: nobody
    std::optional<game::answer::INFO_FIELD_TASK> Join(std::int64_t now);  // who has just come to the last of them
    Marches Start(const game::ObjID& attack, std::int64_t now);           // none: he is alone
    Marches StartDue(std::int64_t now);
    Marches SendHome(const game::ObjID& march, std::int64_t now);  // a friend
    // Who fights first, of these two. Null: nobody has come.
    const Trip* SwapOrder(const game::ObjID& march, const game::ObjID& other);
    // Who takes part in a joint attack, or whose march it is.
    game::answer::GS_FIELD_TASK_RALLY_INFO_ACK Members(const game::ObjID& march, int castleLevel) const;

    // Another friend calls him to his own.
    const Muster& Caller() const { return m_muster; }
    Marches Meet(std::int64_t friendID, std::int64_t now);  // the friend's march first; 0: nobody any more
    std::optional<std::int64_t> CallersNext(std::int64_t now) const;
    Marches FollowCaller(std::int64_t now);
    const Trip* GoAlong(const game::proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked, const Help& help, std::int64_t now);

    void BeHelped(bool isHelped) { m_muster.Help(isHelped); }  // by that friend, at home
    // His squads that defend a place of somebody else, or are on their way there.
    game::answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK Helpers(const game::ObjID& place, const Help& help) const;

    // Supplies for members of his guild need no squads, and go beside his marches.
    game::answer::INFO_FIELD_TASK Carry(const game::proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> Arrive(std::int64_t now);  // those that have just come there
    const Marches& Supplies() const { return m_supplies; }

private:
    Trip* Meeting() const;  // on its way to the caller, or waits there; null: none
    Marches Start(Trip& trip, std::int64_t now);

    FieldMap& m_map;
    Trips& m_trips;
    Squads& m_squads;
    std::int64_t m_ally = 0;
    Muster m_muster;
    Marches m_supplies;
};

}  // namespace peer
