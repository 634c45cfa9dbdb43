/*
 * Answers requests about a guild's gifts and its festival. Each handler lets the player's fair
 * decide and change its own state first, then hands out rewards or reads balances, and only then
 * builds the answers, so that these show the state after the change. Where the fair declines, the
 * handlers that check for it return no answers and give nothing. Paid requests ask the fair before
 * they take coins, and change the fair only after the payment.
 */
#include "peer/guild/FairAnswers.h"

#include <algorithm>
#include <utility>

#include "net/answer/GS_GEM.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/INFO_GUILD.h"
#include "net/proto/GS_GUILD.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/Membership.h"
#include "peer/items/Purse.h"
#include "peer/mail/FieldReports.h"
#include "peer/shop/Payments.h"

namespace peer {

using namespace game;

// Gifts and the festival
void TellCelebrated(Player& me, Answers& answers) {
    // To be called after the fair has changed, because the festival and the member are read as
    // they are now. The log entry is written to the guild's board at the same time, so each call
    // adds one.
    answers.push_back(Make(answer::GS_GUILD_FESTIVAL_BASE_NFY{.Base = me.fair->Festival()}));
    answers.push_back(TellMember(me));
    answers.push_back(Make(
        answer::GS_GUILD_LOG_NFY{.Log = me.board->Log(GuildBoard::kCelebrated, {Name(me, me.id)}, NowMS() / 1000)}));
}

static Answer TellGems(Player& me) {
    // The balance is read at the moment of the call, so this belongs after the payment.
    return Make(answer::GS_GEM_REFRESH_NFY{.CurCoin = me.world.payments.Coins(me.id)});
}

Answers OnRequest::GS_GUILD_GIFT_REWARD_REQ(Player& me, const proto::GS_GUILD_GIFT_REWARD_REQ& asked) {
    const auto taken = me.fair->Take(asked);
    // The rewards must be given before the last answer is built, since Belongings is read there.
    // If nothing was taken, the loop does nothing and the answers still go out.
    for (const ObjID& reward : taken.RewardItem) Give(me, reward);
    return {TellMember(me), Make(taken), Make(me.fair->TellBox()), Changed(me, {.Items = Belongings(me)})};
}

Answers OnRequest::GS_GUILD_GIFT_DELETE_REQ(Player& me, const proto::GS_GUILD_GIFT_DELETE_REQ& asked) {
    return {Make(me.fair->Delete(asked.Tab()))};
}

Answers OnRequest::GS_GUILD_GIFTBOX_REWARD_REQ(Player& me, const proto::GS_GUILD_GIFTBOX_REWARD_REQ&) {
    const auto opened = me.fair->OpenBox();
    if (!opened) return {};
    for (const ObjID& reward : opened->Rewards) Give(me, reward);
    // Supplies are sent along with the items, as a box can hold both; a taken gift sends the items
    // only.
    return {Make(*opened), Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)})};
}

Answers OnRequest::GS_GUILD_USE_BULLET_POINT_REQ(Player& me, const proto::GS_GUILD_USE_BULLET_POINT_REQ& asked) {
    return {Make(me.fair->Shoot(asked.BulletPoint()))};
}

Answers OnRequest::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ(Player& me,
                                                        const proto::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ& asked) {
    const int slot = asked.SlotNumber();
    // Has to be asked before Start, which may change what is in the slots. The answer is used
    // further down, and only if the new mission did start.
    const bool hasDone = me.fair->HasDone();
    const auto changed = me.fair->Start(slot, Name(me, me.id), Time(me));
    if (!changed) return {};
    Answers answers{Make(answer::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK{.SlotNumber = slot, .Mission = *changed}),
                    Make(answer::GS_GUILD_FESTIVAL_ASSET_NFY{.Assets = me.fair->Assets()})};
    // The celebration follows the mission and the assets, so the player first gets the answer to
    // his request.
    if (hasDone) TellCelebrated(me, answers);
    return answers;
}

Answers OnRequest::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ(Player& me,
                                                         const proto::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ& asked) {
    const int slot = asked.SlotNumber();
    const auto changed = me.fair->GiveUp(slot, Time(me));
    if (!changed) return {};
    return {Make(answer::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK{.SlotNumber = slot, .Mission = *changed})};
}

Answers OnRequest::GS_GUILD_FESTIVAL_MISSION_REMOVE_REQ(Player& me,
                                                        const proto::GS_GUILD_FESTIVAL_MISSION_REMOVE_REQ& asked) {
    const int slot = asked.SlotNumber();
    const auto changed = me.fair->Remove(slot, Time(me));
    if (!changed) return {};
    return {Make(answer::GS_GUILD_FESTIVAL_MISSION_REMOVE_ACK{.SlotNumber = slot, .Mission = *changed})};
}

Answers OnRequest::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ(Player& me,
                                                         const proto::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ&) {
    // The order matters: if no try can be added, PayCoins isn't reached and no coins are lost. If
    // the payment fails, nothing is charged to the fair.
    if (!me.fair->CanCharge() || !PayCoins(me, "festival.try")) return {};
    me.fair->Charge();
    return {Make(answer::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_ACK{.Asset = me.fair->Assets()}), TellGems(me)};
}

Answers OnRequest::GS_GUILD_FESTIVAL_RANK_REWARD_REQ(Player& me,
                                                     const proto::GS_GUILD_FESTIVAL_RANK_REWARD_REQ& asked) {
    const auto choice = GuildFair::RewardsOf(asked.Rank());
    // The choice is searched by its key, not by position: index 3 finds the pair whose first is 3,
    // wherever it stands.
    const auto reward = std::ranges::find(choice, int{asked.SelectIndex()}, &std::pair<const int, ObjID>::first);
    // The index is checked before RewardRank, which marks the rank as rewarded. An unknown index
    // therefore doesn't use up the reward, and the player can choose again.
    if (reward == choice.end() || !me.fair->RewardRank(asked.Rank())) return {};
    Give(me, reward->second);
    return {Make(answer::GS_GUILD_FESTIVAL_RANK_REWARD_ACK{
                .Rank = asked.Rank(), .Reward = reward->second, .Member = MemberNow(me)}),
            Changed(me, {.Items = Belongings(me)})};
}

Answers OnRequest::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ(Player& me,
                                                         const proto::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ& asked) {
    const int rank = asked.Rank();
    if (!me.fair->CanReward(rank) || !PayCoins(me, "festival.rank")) return {};
    // CanReward has just agreed, so the result isn't checked again. This must come before
    // MemberNow, which is to show the rank as rewarded.
    me.fair->RewardRank(rank);
    answer::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_ACK taken{.Rank = rank, .Member = MemberNow(me)};
    // Here the player gets every reward of the rank instead of one, and the answer lists them in
    // the same order.
    for (const auto& [index, reward] : GuildFair::RewardsOf(rank)) {
        Give(me, reward);
        taken.Reward.push_back(reward);
    }
    return {Make(taken), Changed(me, {.Items = Belongings(me)}), TellGems(me)};
}

Answers OnRequest::GS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ(
    Player& me, const proto::GS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ& asked) {
    const std::int64_t kind = asked.KIND();
    // RewardPoints comes first and lets a reward through only once it agrees. The row below is
    // used without a check, so it must accept only kinds that have a row in the table.
    if (!me.fair->RewardPoints(kind)) return {};
    const auto row = SampleRowOf("COMMON_GUILD_FESTIVAL_INFO", "[USER_REWARD]", {{"KIND", kind}});
    for (const ObjID& reward : row->Things("Rewards")) Give(me, reward);
    return {Make(answer::GS_GUILD_FESTIVAL_USER_POINT_REWARD_ACK{
                .PointReward = answer::INFO_GUILD_FESTIVAL_USER_POINT_REWARD{.RewardKIND = kind}}),
            Changed(me, {.Items = Belongings(me)})};
}

}  // namespace peer
