// Ranks of players that the server reports without being asked.
//     if (User::UserRankContainer().MyRank(kind) <= 10) ...
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_RANKING_RANKUSER;
}

struct UserRankObj {
    explicit UserRankObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_RANKING_RANKUSER& record);

    const ObjID MyObjID;  // the ranking's kind, and the player's id
    std::int32_t Rank = 0;
};

struct DATA_BASE_INFO_USER_RANK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER_RANK;
};

class UserRankContainer final : public TBaseObjContainer<UserRankContainer, UserRankObj, DATA_BASE_INFO_USER_RANK> {
public:
    static ObjID ExportObjID(const proto::INFO_RANKING_RANKUSER& record);
    std::int32_t MyRank(std::int32_t rankKind) const;  // 1000: no rank
};

}  // namespace game
