// Adverts that bring the player rewards. Most can be watched once a day, those that speed up work or bring bullets
// three times, and the one that doubles a harvest before each harvest. The one offered after the first story brings
// equipment.
//     if (const auto watched = me.adverts->Watch(request, now, Giver(me))) answers.push_back(Make(*watched));
#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/proto/GS_ADVERTISE.h"
#include "peer/items/Inventory.h"

namespace peer {

class Adverts {  // times are seconds since 1970
public:
    std::vector<game::answer::INFO_ADVERTISE_REWARD> All() const;

    // The daily adverts. None: the request isn't possible now.
    std::optional<game::answer::GS_ADVERTISE_REWARD_ACK> Watch(const game::proto::GS_ADVERTISE_REWARD_REQ& asked,
                                                               std::int64_t now, const Inventory::Giver& give);
    // Adverts that double the player's next harvest. None: the request is for another kind of advert.
    std::optional<game::answer::GS_ADVERTISE_DOUBLE_REWARD_ACK> Watch(
        const game::proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked, std::int64_t now);
    // Adverts with an immediate effect, which the caller must apply.
    game::answer::INFO_ADVERTISE_REWARD Watch(game::EnumAdvertiseType type, std::int64_t kind, std::int64_t owner,
                                              bool isSeen, std::int64_t now);
    // The advert that the player may watch only once, if he begins within a day of first seeing the offer. None: he has
    // watched it already, or is too late.
    std::optional<game::answer::INFO_ADVERTISE_REWARD> Watch(const game::proto::GS_ADVERTISE_LIMITED_REWARD_REQ& asked,
                                                             std::int64_t now);
    bool HasWatched(game::EnumAdvertiseType type, std::int64_t kind) const;
    std::optional<game::answer::INFO_ADVERTISE_REWARD> TakeDoubling();  // none: no such advert since the last call
    // Lets the player watch the daily adverts again after midnight UTC.
    void Forget(std::int64_t now);

private:
    std::map<int, std::int64_t> m_seen;                             // daily adverts watched today, by kind: when
    std::set<int> m_paid;                                           // kinds whose reward was taken today
    std::vector<game::answer::INFO_ADVERTISE_REWARD> m_others;      // adverts of all other types
    bool m_hasBegunOffer = false;                                   // the one-time advert has been begun
    std::optional<game::answer::INFO_ADVERTISE_REWARD> m_doubling;  // watched, but not used for a harvest yet
};

}  // namespace peer
