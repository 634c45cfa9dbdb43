/*
 * Stores one rank for each pair of ranking kind and player, under a key that KeyOf builds both for
 * incoming records and for MyRank's lookup.
 */
#include "model/battles/UserRankContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "model/User.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_RANKING.h"

namespace game {
template class TDefaultObjContainer<UserRankContainer, ObjID, UserRankObj, DATA_BASE_INFO_USER_RANK>;

void UserRankObj::SetData(const proto::INFO_RANKING_RANKUSER& record) {
    Take(Rank, record.Rank());
}

static ObjID KeyOf(std::int32_t rankKind, std::int64_t userID) {
    return ObjID(static_cast<std::uint64_t>(rankKind), userID);
}
ObjID UserRankContainer::ExportObjID(const proto::INFO_RANKING_RANKUSER& record) {
    return KeyOf(record.RankKIND(), record.UserObjID());
}
std::int32_t UserRankContainer::MyRank(std::int32_t rankKind) const {
    const auto mine = GetData(KeyOf(rankKind, User::UserID()));
    // The fallback is a high number, so that a test like "rank <= 10" fails for a player without a
    // record.
    return mine ? mine->Rank : 1000;
}

}  // namespace game
