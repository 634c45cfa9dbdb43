// Adverts that the player may watch for a reward, each once a day; one brings equipment, once the first story is told.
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

    // None: it can't be watched.
    std::optional<game::answer::GS_ADVERTISE_REWARD_ACK> Watch(const game::proto::GS_ADVERTISE_REWARD_REQ& asked,
                                                               std::int64_t now, const Inventory::Giver& give);
    // Adverts that double his next harvest. None: it is for something else.
    std::optional<game::answer::GS_ADVERTISE_DOUBLE_REWARD_ACK> Watch(
        const game::proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked, std::int64_t now);
    // One that has its effect at once, which is the caller's business.
    game::answer::INFO_ADVERTISE_REWARD Watch(game::EnumAdvertiseType type, std::int64_t kind, std::int64_t owner,
                                              bool isSeen, std::int64_t now);
    // One that he may watch once, if he begins within a day of the first time that he sees the offer. None: he has
    // watched it, or is too late.
    std::optional<game::answer::INFO_ADVERTISE_REWARD> Watch(const game::proto::GS_ADVERTISE_LIMITED_REWARD_REQ& asked,
                                                             std::int64_t now);
    bool HasWatched(game::EnumAdvertiseType type, std::int64_t kind) const;
    std::optional<game::answer::INFO_ADVERTISE_REWARD> TakeDoubling();  // none: he hasn't watched one since the last
    // At midnight UTC they begin anew.
    void Forget(std::int64_t now);

private:
    std::map<int, std::int64_t> m_seen;                             // those of each day, and when
    std::set<int> m_paid;                                           // of them
    std::vector<game::answer::INFO_ADVERTISE_REWARD> m_others;      // watched for something else
    bool m_hasBegunOffer = false;                                   // to watch what is offered for a day
    std::optional<game::answer::INFO_ADVERTISE_REWARD> m_doubling;  // watched, and not used yet
};

}  // namespace peer
