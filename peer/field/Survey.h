// The player's radar and his bookmarks. The radar finds things around his base three times for free, and gets one
// search back every five minutes.
//     if (survey.TakeSearch(seconds)) …
#pragma once
#include <vector>

#include "net/answer/GS_USER.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_USER.h"

namespace peer {

class Survey {
public:
    static constexpr int kPriceInGold = 5;  // GOLD_PER_SEARCH, when no free search is left

    static game::answer::INFO_BUILDING Radar();
    game::answer::INFO_ASSET Searches() const;
    bool TakeSearch(std::int64_t now);  // now in seconds; false: no free search is left
    bool GoOn(std::int64_t now);        // true: a search has come back

    const std::vector<game::answer::INFO_BOOKMARK>& Places() const { return m_places; }
    game::answer::GS_USER_BOOKMARK_CREATE_ACK Keep(const game::proto::GS_USER_BOOKMARK_CREATE_REQ& asked);
    game::answer::GS_USER_BOOKMARK_MODIFY_ACK Rename(const game::proto::GS_USER_BOOKMARK_MODIFY_REQ& asked);
    game::answer::GS_USER_BOOKMARK_DELETE_ACK Forget(const game::proto::GS_USER_BOOKMARK_DELETE_REQ& asked);

private:
    static constexpr int kSearches = 3;
    int m_searches = kSearches, m_kept = 0;
    std::int64_t m_since = 0;  // when the last search came back, or the first was taken
    std::vector<game::answer::INFO_BOOKMARK> m_places;
};

}  // namespace peer
