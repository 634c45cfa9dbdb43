// What the game server answers about the arena.
#include "net/answer/GS_GLOBALPVP.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/base/Buildings.h"
#include "peer/battles/Arena.h"
#include "peer/battles/BattleAnswers.h"
#include "peer/items/Purse.h"
#include "peer/player/Strength.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

Answers OnRequest::GS_GLOBALPVP_ENTER_MAIN_REQ(Player& me, const proto::GS_GLOBALPVP_ENTER_MAIN_REQ&) {
    // Asked on each visit, so that the proposed defence keeps up with the player's present squads,
    // factories and headquarters until he chooses one himself.
    me.arena->ProposeDefence(me.squads->All(), FactoriesNow(me), CastleLevel(me));
    // A braced list is worked out from left to right, so Enter reads the arena before Offer, which
    // isn't const, can change it.
    return {Make(me.arena->Enter(NowMS() / 1000)), Make(me.arena->Offer(NowMS() / 1000)),
            Make(me.arena->Market(NowMS() / 1000))};
}

Answers OnRequest::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ(Player& me, const proto::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ&) {
    return {Make(me.arena->Winners(Know(me, me.id)))};
}

Answers OnRequest::GS_GLOBALPVP_USER_INFO_REQ(Player& me, const proto::GS_GLOBALPVP_USER_INFO_REQ& asked) {
    return {Make(me.arena->Describe(Know(me, asked.UserID())))};
}

Answers OnRequest::GS_GLOBALPVP_MARKET_REFRESH_REQ(Player& me, const proto::GS_GLOBALPVP_MARKET_REFRESH_REQ&) {
    // The price is asked and paid before the goods change: a player who can't pay keeps the goods
    // he sees and gets no answer.
    if (!Pay(me, {.gold = me.arena->GoldForOtherGoods()})) return {};
    auto others = me.arena->RefreshMarket();
    // The arena doesn't know the purse, so the supplies are filled in here, after Pay, and show
    // the gold that is left.
    others.Asset = Supplies(me);
    return {Make(others)};
}

Answers OnRequest::GS_GLOBALPVP_MARKET_PURCHASE_REQ(Player& me, const proto::GS_GLOBALPVP_MARKET_PURCHASE_REQ& asked) {
    const ObjID slot(asked.SlotItem());
    // Two refusals end alike, in an empty optional and no answer: a slot that isn't on offer, for
    // which Buy is never called, and too few coins.
    const auto bought = me.arena->Offers(slot) ? me.arena->Buy(slot) : std::nullopt;
    if (!bought) return {};
    Give(me, *bought);
    return {Make(answer::GS_GLOBALPVP_MARKET_PURCHASE_ACK{
        .SlotItem = slot, .Asset = {me.arena->Coins()}, .Item = Belongings(me)})};
}

Answers OnRequest::GS_GLOBALPVP_MATCH_REFRESH_REQ(Player& me, const proto::GS_GLOBALPVP_MATCH_REFRESH_REQ&) {
    // Without beaten opponents to bring back, the left side is false and Pay isn't called, so the
    // refresh goes through free of charge.
    if (me.arena->HasOthers() && !Pay(me, {.gold = me.arena->GoldForOthers()})) return {};
    auto others = me.arena->Refresh();
    others.Asset = Supplies(me);
    return {Make(others)};
}

Answers OnRequest::GS_GLOBALPVP_ENTER_REPLAY_REQ(Player& me, const proto::GS_GLOBALPVP_ENTER_REPLAY_REQ& asked) {
    return {Make(me.arena->Records(asked.IsAttack(), me.id))};
}

Answers OnRequest::GS_GLOBALPVP_REWARD_GET_REQ(Player& me, const proto::GS_GLOBALPVP_REWARD_GET_REQ& asked) {
    const int tier = asked.Tier();
    const auto rewards = me.arena->Reward(tier);
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}),
            Make(answer::GS_GLOBALPVP_REWARD_GET_ACK{.UserID = me.id, .Tier = tier})};
}

Answers OnRequest::GS_GLOBALPVP_SEASONREWARD_GET_REQ(Player& me, const proto::GS_GLOBALPVP_SEASONREWARD_GET_REQ&) {
    // Unlike the reward for a league, this one is confirmed even if the list is empty, so asking
    // twice gives nothing more but still gets an answer.
    for (const ObjID& reward : me.arena->RewardSeason()) Give(me, reward);
    return {Make(answer::GS_GLOBALPVP_SEASONREWARD_GET_ACK{.UserID = me.id}),
            Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)})};
}

Answers OnRequest::GS_GLOBALPVP_DECK_GET_REQ(Player& me, const proto::GS_GLOBALPVP_DECK_GET_REQ&) {
    return {Make(me.arena->Defence())};
}

Answers OnRequest::GS_GLOBALPVP_DECK_SET_REQ(Player& me, const proto::GS_GLOBALPVP_DECK_SET_REQ& asked) {
    return {Make(me.arena->Defend(asked, me.squads->All(), FactoriesNow(me)))};
}

Answers OnRequest::GS_GLOBALPVP_BATTLE_READY_REQ(Player& me, const proto::GS_GLOBALPVP_BATTLE_READY_REQ& asked) {
    const std::int64_t opponent = asked.UserID();
    if (!Arena::IsOpponent(opponent)) return {};
    return {Make(me.arena->Show(opponent))};
}

Answers OnRequest::GS_GLOBALPVP_BATTLE_START_REQ(Player& me, const proto::GS_GLOBALPVP_BATTLE_START_REQ& asked) {
    // An unknown opponent or an empty stock of tickets ends the request here, before Attack
    // changes the arena.
    if (!Arena::IsOpponent(asked.TargetUserID()) || me.arena->Tickets(NowMS() / 1000).Value == 0) return {};
    const auto begun = me.arena->Attack(asked, me.squads->All(), FactoriesNow(me), HelpInFight(me), NowMS() / 1000);
    // Enter takes the arena's squads and losses only while IsFighting is true for this id, so
    // Attack has to come first.
    return {Make(begun), Enter(me, begun.FieldTaskID)};
}

}  // namespace peer
