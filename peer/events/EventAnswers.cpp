// What the game server answers about events, their passes and rewards.
#include "net/answer/GS_ACHIEVEMENT.h"
#include "net/answer/GS_GEM.h"
#include "net/answer/GS_PASS.h"
#include "net/proto/GS_ACHIEVEMENT.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_SEASON.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/Buildings.h"
#include "peer/events/Attendance.h"
#include "peer/events/Challenges.h"
#include "peer/events/EventNews.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/LevelRewards.h"
#include "peer/events/SeasonHall.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/shop/Payments.h"
#include "peer/shop/ShopAnswers.h"

namespace peer {

using namespace game;

// The caller's argument is built before this runs, so its reward has already been given and the
// items listed here include it.
template <class Ack>
static Answers RewardedBy(Player& me, Ack answer) {  // adds the player's items, which Giver has changed
    answer.Items = Belongings(me);
    return {Make(answer)};
}

Answers OnRequest::GS_MISSION_EVENT_FINAL_REWARD_REQ(Player& me,
                                                     const proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked) {
    if (const auto reward = me.firstWeek->Reward(asked, *me.bag)) {
        return {Make(*reward)};
    }
    return {};
}

// Pays the reward for a level of the headquarters, either the free one or the premium one, which
// also needs the level pass.
Answers OnRequest::GS_ACHIEVEMENT_REWARD_REQ(Player& me, const proto::GS_ACHIEVEMENT_REWARD_REQ& asked) {
    const auto row = SampleRowOf("COMMON_ACHIEVEMENT_INFO", "[TABLE]", {{"KIND", asked.KIND()}});
    // A missing row counts as not reached, so row is set wherever the rewards are read below.
    const bool isReached = row && CastleLevel(me) >= row->Value("Requirements", "Building.1") &&
                           (!asked.PremiumFlags() || Has(me, "level.pass"));
    // Take() is asked only once the level and the pass are checked, and its result decides whether
    // anything is given, so it stands before Give().
    const auto taken = isReached ? me.levelRewards->Take(asked.KIND(), asked.PremiumFlags()) : std::nullopt;
    if (!taken) return {};
    for (const ObjID& reward : row->Things(asked.PremiumFlags() ? "PremiumRewards" : "Rewards")) Give(me, reward);
    // Built after the rewards were given, so that assets and items show the new amounts.
    return {Make(
        answer::GS_ACHIEVEMENT_REWARD_ACK{.Achievement = {*taken}, .Assets = Supplies(me), .Items = Belongings(me)})};
}

Answers OnRequest::GS_COMMANDER_ATTENDANCE_REWARD_REQ(Player& me,
                                                      const proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ& asked) {
    // NowMS() counts milliseconds, while the events count seconds.
    if (const auto reward = me.attendance->Reward(asked, NowMS() / 1000, Giver(me))) return RewardedBy(me, *reward);
    return {};
}

// Three passes share this request. The content ID picks the newcomer's pass; otherwise the
// challenge's pass is tried and then the season's, and if that refuses too, the list stays empty.
Answers OnRequest::GS_PASS_REWARD_REQ(Player& me, const proto::GS_PASS_REWARD_REQ& request) {
    if (const auto& asked = request; asked.ContentID() == me.firstWeek->TakenTiers().ContentID) {
        const auto rewards =
            me.firstWeek->TakeTier(asked.PassTier(), asked.IsPremium(), Has(me, "newcomer.pass"), NowMS() / 1000);
        // Nothing new was brought, and the request isn't handed on, because the ID belongs to this
        // pass.
        if (rewards.empty()) return {};
        for (const ObjID& reward : rewards) Give(me, reward);
        return {Make(answer::GS_PASS_REWARD_ACK{
            .PassReward = me.firstWeek->TakenTiers(), .Assets = Supplies(me), .Items = Belongings(me)})};
    }
    if (const auto reward = me.challenges->Reward(request, HasChallengePass(me), Giver(me))) {
        return RewardedBy(me, *reward);
    }
    if (const auto reward = me.season->Reward(request, HasSeasonPass(me), Giver(me))) return RewardedBy(me, *reward);
    return {};
}

// Only the newcomer's pass is served here; the challenge's and the season's have requests of their
// own below.
Answers OnRequest::GS_PASS_REWARD_ALL_REQ(Player& me, const proto::GS_PASS_REWARD_ALL_REQ&) {
    const auto rewards = me.firstWeek->TakeTiers(Has(me, "newcomer.pass"), NowMS() / 1000);
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_PASS_REWARD_ALL_ACK{
        .PassReward = me.firstWeek->TakenTiers(), .Assets = Supplies(me), .Items = Belongings(me)})};
}

Answers OnRequest::GS_PASS_EXP_PURCHASE_REQ(Player& me, const proto::GS_PASS_EXP_PURCHASE_REQ& asked) {
    const int points = asked.PurchaseExp();
    // Payment comes first: if PayCoins() fails, no points are added. Asset and CurCoin are read
    // afterwards and show the state after the purchase.
    if (!PayCoins(me, "challenge.point", points)) return {};
    me.challenges->AddPoints(points);
    return {Make(
        answer::GS_PASS_EXP_PURCHASE_ACK{.Asset = me.challenges->Points(), .CurCoin = me.world.payments.Coins(me.id)})};
}

Answers OnRequest::GS_BATTLE_PASS_REWARD_ALL_REQ(Player& me, const proto::GS_BATTLE_PASS_REWARD_ALL_REQ&) {
    // RewardAll() gives the tiers while the argument is evaluated, before RewardedBy() lists the
    // items.
    return RewardedBy(me, me.challenges->RewardAll(HasChallengePass(me), Giver(me)));
}

Answers OnRequest::GS_SEASON_PASS_REWARD_ALL_REQ(Player& me, const proto::GS_SEASON_PASS_REWARD_ALL_REQ&) {
    return RewardedBy(me, me.season->RewardAll(HasSeasonPass(me), Giver(me)));
}

Answers OnRequest::GS_SEASON_PASS_MISSION_REWARD_REQ(Player& me,
                                                     const proto::GS_SEASON_PASS_MISSION_REWARD_REQ& asked) {
    return {Make(me.season->Reward(asked, HasSeasonPass(me), HasSeasonPlus(me)))};
}

Answers OnRequest::GS_SEASON_PASS_TIER_PURCHASE_REQ(Player& me, const proto::GS_SEASON_PASS_TIER_PURCHASE_REQ& asked) {
    const int tiers = asked.TierCount();
    // The tiers are paid for before the season rises by them. In the list below the rise is
    // evaluated first, and the coins that follow are read after the payment.
    if (!PayCoins(me, "season.tier", tiers)) return {};
    return {Make(me.season->Rise(tiers)), Make(answer::GS_GEM_REFRESH_NFY{.CurCoin = me.world.payments.Coins(me.id)})};
}

}  // namespace peer
