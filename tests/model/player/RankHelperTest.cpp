/*
 * Feeds rank notices through the two steps of RankHelper and reads back which rank it has stored
 * as shown. A rise is measured from the rank before, while a fall leaves the stored value alone.
 */
#include "data/LocalStore.h"
#include "model/User.h"
#include "model/player/RankHelper.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"
#include "net/proto/GS_BASE.h"

namespace game {
namespace {

struct Ranks : LocalStore {
    // The helper's state outlives a test, so each one starts logged out.
    Ranks() { RankHelper::OnLogout(); }
    static std::string Shown(int rank) {  // returns the highest rank that was shown so far
        const auto bytes = ToBytes(answer::GS_BASE_ASSET_UPDATE_NFY{.Rank = rank});
        const auto& notice = *static_cast<const proto::GS_BASE_ASSET_UPDATE_NFY*>(Root(bytes));
        RankHelper::PreProcess(notice);
        RankHelper::PostProcess(notice);
        EXPECT_EQ(User::UserBaseData().Rank, rank);
        return LocalData::CommanderRankUpFXSeen;
    }
};

TEST_F(Ranks, AreShownOnceWhenTheyRise) {
    EXPECT_EQ(Shown(3), "") << "he had it when he came";
    EXPECT_EQ(Shown(2), "") << "he fell";
    EXPECT_EQ(Shown(4), "4");
    EXPECT_EQ(Shown(3), "4");
    EXPECT_EQ(Shown(5), "5");
    // After a logout the next rank only sets where to start, so 9 isn't a rise.
    RankHelper::OnLogout();
    EXPECT_EQ(Shown(9), "5") << "another player";
}

}  // namespace
}  // namespace game
