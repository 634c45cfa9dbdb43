// What the game server answers about donations to the guild, its research, help among members, and the guild market.
#include <algorithm>

#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_GUILD.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/Buildings.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildMarket.h"
#include "peer/guild/GuildYard.h"
#include "peer/guild/Membership.h"
#include "peer/guild/YardAnswers.h"
#include "peer/items/Price.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

// Only the first row of the table is read for the gold that one step costs. An empty table gives
// 0, which both callers refuse because they need at least 1, so a missing price never turns into a
// free donation.
static std::int64_t GoldForStep(std::string_view table) {
    const auto rows = SampleRows(table, "[TABLE]");
    return rows.empty() ? 0 : rows.front().Number("ConsumptionPerGoldDonation");
}

// The food for one step of a donation, as in the guild's tables, and the most steps at once.
static constexpr std::int64_t kStep = 200, kMostSteps = 100;

// Gold given to a building. The client names a number of steps; each costs the gold from the table
// and counts as 200 food, so 3 steps bring the building 600. A request that fails any condition
// gets no answer and costs nothing.
Answers OnRequest::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ(Player& me,
                                                         const proto::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ& asked) {
    const std::int64_t steps = asked.ContributeCount(), gold = GoldForStep("COMMON_GUILD_BUILDING_INFO");
    // The bounds on steps come before the product in CanPay, so gold is multiplied by at most 100.
    if (steps < 1 || steps > kMostSteps || gold < 1 || !CanPay(me, {.gold = gold * steps})) return {};
    // The yard may still turn the gift down with null, so it is asked before the gold is taken.
    // CanPay above has made sure that the payment can follow.
    const auto* const building = me.yard->Give(ObjID(asked.BuildingID()), kStep * steps);
    if (!building) return {};
    Pay(me, {.gold = gold * steps});
    return TellGift(me,
                    Make(answer::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_ACK{.Member = MemberNow(me), .Building = *building}),
                    *building, kStep * steps);
}

// Begin decides whether the research may start. Where most handlers here stay silent on failure,
// this one sends a refusal with an error code. On success the whole state of the research is sent,
// not just the one that was opened.
Answers OnRequest::GS_GUILD_RESEARCH_OPEN_REQ(Player& me, const proto::GS_GUILD_RESEARCH_OPEN_REQ& asked) {
    if (!me.friends->Begin(asked, me.map->IsAtWar())) {
        return {
            Refusal(ePACKET_ID::GS_GUILD_RESEARCH_OPEN_ACK, static_cast<int>(proto::Error::E_BUILDING_REQUIREMENTS))};
    }
    return {Make(answer::GS_GUILD_RESEARCH_OPEN_ACK{.GuildResearch = me.friends->Research(me.map->IsAtWar())})};
}

// Food given to research. Unlike the gift of gold below, it uses up one of the limited chances in
// forResearch, and the amount is free to choose as long as the barrack holds that much food.
Answers OnRequest::GS_GUILD_RESEARCH_CONTRIBUTE_REQ(Player& me, const proto::GS_GUILD_RESEARCH_CONTRIBUTE_REQ& asked) {
    const bool isFood = asked.AssetKind() == static_cast<std::int64_t>(EnumResourcePoint::Food);
    // GameTimeMS counts milliseconds and forResearch counts seconds. Left here and Take below must
    // use the same clock, or the chances would come back at the wrong time.
    const bool hasChance = me.friends->forResearch.Left(GameTimeMS(me) / 1000) > 0;
    // Give stands last because it changes the research: the conditions before it stop the
    // evaluation, so nothing is credited for another asset, an amount of zero or less, or food
    // that the player lacks.
    const bool isGiven = isFood && hasChance && asked.AssetAmount() > 0 &&
                         me.barrack->Food().Value >= asked.AssetAmount() &&
                         me.friends->Give(asked.Kind(), asked.AssetAmount(), me.map->IsAtWar());
    if (!isGiven) return {};
    Pay(me, {.food = asked.AssetAmount()});
    // The chance is spent only after the gift was accepted, so a refused request leaves it to the
    // player.
    me.friends->forResearch.Take(GameTimeMS(me) / 1000);
    // A braced list is evaluated from left to right: the member and the research are read first,
    // then RaiseGuild runs, and Supplies is read last, after the food has been paid.
    return {Make(answer::GS_GUILD_RESEARCH_CONTRIBUTE_ACK{.GuildMember = MemberNow(me),
                                                          .GuildResearch = me.friends->Research(me.map->IsAtWar())}),
            RaiseGuild(me, asked.AssetAmount(), EnumResourcePoint::GuildCoinAmountLab),
            Changed(me, {.Assets = Supplies(me)})};
}

// Gold given to research. It is reckoned in steps as for a building, but with the price from the
// research table: 5 steps count as 1000 for the research and for the guild coins. No chance of
// forResearch is needed or used.
Answers OnRequest::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ(Player& me,
                                                         const proto::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ& asked) {
    const std::int64_t steps = asked.ContributeCount(), gold = GoldForStep("COMMON_GUILD_RESEARCH_INFO");
    const bool isAble = steps > 0 && steps <= kMostSteps && gold > 0 && CanPay(me, {.gold = gold * steps});
    // Give is reached only if the payment is possible, and the gold is taken only if Give accepts
    // the kind of research.
    if (!isAble || !me.friends->Give(asked.Kind(), kStep * steps, me.map->IsAtWar())) return {};
    Pay(me, {.gold = gold * steps});
    return {Make(answer::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK{
                .GuildMember = MemberNow(me), .GuildResearch = me.friends->Research(me.map->IsAtWar())}),
            RaiseGuild(me, kStep * steps, EnumResourcePoint::GuildCoinAmountLab),
            Changed(me, {.Assets = Supplies(me)})};
}

Answers OnRequest::GS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ(Player& me,
                                                            const proto::GS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ&) {
    return {Make(answer::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK{.MemberInfo = MemberNow(me)})};
}

// Help for the tasks of other members. Both answers name every task that the client sent, while
// the mission advances by the count that Help returns, which may differ from the length of the
// list.
Answers OnRequest::GS_GUILD_HELP_MEMBER_REQ(Player& me, const proto::GS_GUILD_HELP_MEMBER_REQ& asked) {
    const auto& tasks = asked.TaskUIDs();
    const std::vector<std::int64_t> helped(tasks.begin(), tasks.end());
    const int count = me.friends->Help(helped, me.guilds->Members());
    Answers answers{Make(answer::GS_GUILD_HELP_MEMBER_ACK{.WorkerIDs = helped}),
                    Make(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = helped})};
    TellMoved(answers, me.missions->Do(EnumMissionCategory::GuildHelpTask, 0, count));
    return answers;
}

// Asks the guild for help with the player's own tasks. Each task is judged by itself, so one that
// doesn't qualify is left out without spoiling the rest. The first answer confirms the accepted
// tasks, and the second carries the work that members can help with, in the same order.
Answers OnRequest::GS_GUILD_HELP_MEMBER_REQUEST_REQ(Player& me,
                                                    const proto::GS_GUILD_HELP_MEMBER_REQUEST_REQ& request) {
    if (!me.guilds->HasPlayer()) return {};
    answer::GS_GUILD_HELP_MEMBER_REQUEST_ACK asked;
    answer::GS_GUILD_MEMBER_WORKERS_NFY works;
    for (const std::int64_t task : request.TaskUIDs()) {
        const answer::INFO_TIMEDTASK* const work = FindWork(me, task);
        // Both times are in milliseconds. A task that ends at this very moment counts as over.
        const bool goesOn = work && work->EndTime > GameTimeMS(me);
        // A task that is already among those asked for is passed over, so repeating a request
        // doesn't ask for it twice.
        if (!goesOn || std::ranges::count(me.friends->Asked(), task) > 0) continue;
        asked.TaskUIDs.push_back(task);
        works.Workers.push_back(me.friends->Ask(*work, Know(me, me.id), GameTimeMS(me)));
    }
    // With no task accepted there is nothing to confirm, and the client gets no answer.
    if (asked.TaskUIDs.empty()) return {};
    return {Make(asked), Make(works)};
}

Answers OnRequest::GS_GUILD_MEMBER_DEPOT_INFO_REQ(Player& me, const proto::GS_GUILD_MEMBER_DEPOT_INFO_REQ&) {
    return {Make(me.friends->Depots(me.guilds->Members()))};
}

// Sends supplies to an ally. The amounts are summed into one price, paid at once, and only then
// recorded by Send and put on the way by Carry.
Answers OnRequest::GS_GUILD_SUPPORT_ASSET_REQ(Player& me, const proto::GS_GUILD_SUPPORT_ASSET_REQ& asked) {
    // Send is given seconds of NowMS, while Carry below is given milliseconds of the game time;
    // the two must not be swapped.
    const std::int64_t now = NowMS() / 1000;
    Price sent;
    for (const ObjID asset : asked.SupportAsset()) {
        // One negative amount refuses the whole request before anything is paid. Otherwise 500 and
        // -400 food would cost only 100.
        if (asset.Value1() < 0) return {};
        // Entries of the same kind add up: 300 and 200 food make a price of 500.
        if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Food)) sent.food += asset.Value1();
        if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Oil)) sent.oil += asset.Value1();
        if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Iron)) sent.iron += asset.Value1();
        if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Dollar)) sent.dollars += asset.Value1();
    }
    // Pay both tests and charges here. If it fails, neither the record nor the march comes into
    // being.
    if (!Pay(me, sent)) return {};
    const auto& gift = me.friends->Send(asked, now);
    return {Tell(me.allies->Carry(asked, GameTimeMS(me))), Make(answer::GS_GUILD_SUPPORT_ASSET_ACK{}),
            Make(answer::GS_GUILD_SUPPORT_ASSET_NFY{.SupportAsset = {gift}}),
            Make(answer::GS_GUILD_SUPPORT_ASSET_POINT_NFY{.SenderID = ObjID(EnumCategory::User, 0, me.id),
                                                          .SupportPoint = me.friends->Given()}),
            Changed(me, {.Assets = Supplies(me)})};
}

// Accepts one waiting gift. Take yields nothing if none is waiting, and then no food is added.
Answers OnRequest::GS_GUILD_SUPPORT_ASSET_ASSIGN_REQ(Player& me, const proto::GS_GUILD_SUPPORT_ASSET_ASSIGN_REQ&) {
    const auto taken = me.friends->Take();
    if (!taken) return {};
    // The amount is the fixed kFood of GuildFriends and depends neither on the request nor on the
    // gift taken.
    me.barrack->AddFood(GuildFriends::kFood);
    return {Make(answer::GS_GUILD_SUPPORT_ASSET_ASSIGN_ACK{.GuildSupportAsset = *taken}),
            Changed(me, {.Assets = Supplies(me)})};
}

// Buys one item of the guild market. Place and content must both match the offer, so that a client
// with an old list doesn't get something else in the same place.
Answers OnRequest::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ(Player& me,
                                                         const proto::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ& asked) {
    const int place = asked.ItemIndex();
    const std::int64_t content = asked.ItemContentID();
    // Diaries hold purchases from a time when other goods were on offer that day.
    const bool isOffered = IsPast() || me.guildMarket->Offers(place, content);
    const auto bought = isOffered ? me.guildMarket->Buy(place, content) : std::nullopt;
    if (!bought) return {};
    // The goods are handed over before the answer is built, because Supplies and Belongings must
    // show them already.
    Give(me, *bought);
    return {Make(answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK{.Building = me.guildMarket->Building(),
                                                               .Asset = Supplies(me),
                                                               .Item = Belongings(me),
                                                               .ProductIndex = place,
                                                               .ProductContentID = content})};
}

// Refresh alone decides whether new goods may be had. The answer carries the coins as its only
// asset, next to the building with the new offers.
Answers OnRequest::GS_BUILDING_GUILD_MARKET_REFRESH_REQ(Player& me,
                                                        const proto::GS_BUILDING_GUILD_MARKET_REFRESH_REQ&) {
    if (!me.guildMarket->Refresh()) return {};
    return {Make(answer::GS_BUILDING_GUILD_MARKET_REFRESH_ACK{.Building = me.guildMarket->Building(),
                                                              .Asset = {me.guildMarket->Coins()}})};
}

Answers OnRequest::GS_GUILD_REFRESH_TIME_MARKET_REQ(Player& me, const proto::GS_GUILD_REFRESH_TIME_MARKET_REQ&) {
    return {Make(answer::GS_GUILD_REFRESH_TIME_MARKET_ACK{.Building = me.guildMarket->Building()})};
}

}  // namespace peer
