// What goes on around the player's base: his marches, and those that he makes with others of his guild. A joint attack
// waits for a member, who comes after some seconds.
//     FieldLife life(userID, squads);
//     if (const auto march = life.Join(now)) …
#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "peer/field/Trips.h"

namespace peer {

class FieldLife : public Trips {
public:
    using Trips::Trips;

    game::answer::GS_FIELD_EYESIGHT_UPDATE_ACK See(const game::proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked) const;
    std::vector<game::answer::INFO_GAMEOBJECT> Describe(std::span<const game::ObjID> places) const;
    // A rally waits until he starts it, which he can once a friend has come. It starts by itself when it is due: if he
    // wants so then, else at the end of the time that he has set.
    std::optional<game::answer::INFO_FIELD_TASK> Join(std::int64_t now);  // who has just come
    // Who takes part in a joint attack, or whose march it is.
    game::answer::GS_FIELD_TASK_RALLY_INFO_ACK Rally(const game::ObjID& march, int castleLevel);
    std::vector<game::answer::INFO_FIELD_TASK> StartRally(std::int64_t now);  // none: he is alone
    bool IsRallyDue(std::int64_t now);
    std::vector<game::answer::INFO_FIELD_TASK> SendHome(const game::ObjID& march, std::int64_t now);  // a friend
    bool SwapOrder();                                                                                 // of the two
    // Another friend calls him to his own. What changes is told, the friend's march first.
    std::vector<game::answer::INFO_FIELD_TASK> Meet(std::int64_t friendID, std::int64_t now);  // 0: nobody any more
    std::optional<std::int64_t> FriendsNext(std::int64_t now) const;
    std::vector<game::answer::INFO_FIELD_TASK> FollowFriend(std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> GoAlong(const game::proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked,
                                                         const Help& help, std::int64_t now);
    // His squads that defend a place of somebody else, or are on their way there.
    game::answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK Helpers(const game::ObjID& place, const Help& help) const;
    // Supplies for members of his guild need no squads, and go beside his march.
    game::answer::INFO_FIELD_TASK Carry(const game::proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> Arrive(std::int64_t now);  // those that have just come there

private:
    void TurnToRally();
    const Trip* Meeting() const;  // on its way to a friend's attack, or waits there; null: none
};

}  // namespace peer
