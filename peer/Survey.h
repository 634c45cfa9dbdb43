// The player's radar, which finds what stands around his base three times, and the places that he keeps there.
//     if (survey.TakeSearch()) …
#pragma once
#include <vector>

#include "net/answer/GS_USER.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_USER.h"

namespace peer {

class Survey {
public:
    static constexpr int kPriceInGold = 5;  // GOLD_PER_SEARCH: of one more

    static game::answer::INFO_BUILDING Radar();
    game::answer::INFO_ASSET Searches() const;
    bool TakeSearch();  // false: none is left

    const std::vector<game::answer::INFO_BOOKMARK>& Places() const { return m_places; }
    game::answer::GS_USER_BOOKMARK_CREATE_ACK Keep(const game::proto::GS_USER_BOOKMARK_CREATE_REQ& asked);
    game::answer::GS_USER_BOOKMARK_MODIFY_ACK Rename(const game::proto::GS_USER_BOOKMARK_MODIFY_REQ& asked);
    game::answer::GS_USER_BOOKMARK_DELETE_ACK Forget(const game::proto::GS_USER_BOOKMARK_DELETE_REQ& asked);

private:
    int m_searches = 3, m_kept = 0;
    std::vector<game::answer::INFO_BOOKMARK> m_places;
};

}  // namespace peer
