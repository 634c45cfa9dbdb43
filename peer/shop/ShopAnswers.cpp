/*
 * Carries out what players buy or claim: products for coins or a paid key, spins of the wheel,
 * rewards for purchases, and the slots of the market. The handlers first let world.payments, Pay
 * or the market decide, and hand out goods only after a yes. Most refusals give an empty list of
 * answers, while a product purchase reports its status. The position of a purchase in
 * payments.Given is its number for letters and prizes, so DeliverAgain and Shoot can bring the
 * same things again from that list.
 */
#include "peer/shop/ShopAnswers.h"

#include <algorithm>
#include <map>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "data/loading/Parser.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_PRODUCT.h"
#include "net/answer/GS_ROULETTE.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_MAIL.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_PRODUCT.h"
#include "net/proto/GS_ROULETTE.h"
#include "net/proto/GS_USER.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Words.h"
#include "peer/events/Challenges.h"
#include "peer/events/EventNews.h"
#include "peer/events/SeasonHall.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/player/Strength.h"
#include "peer/shop/Goods.h"
#include "peer/shop/MarketHall.h"
#include "peer/shop/Payments.h"

namespace peer {

using namespace game;

// The parameter since is in seconds, while payments count in ms: 1'700'000'000 becomes
// 1'700'000'000'000.
bool Has(Player& me, std::string_view product, std::int64_t since) {
    // While the player's past is replayed, later purchases don't count yet.
    return me.world.payments.HasGiven(me.id, product, since * 1'000, NowMS());
}

// Delivers a product by mail. None: it comes at once, without a letter.
static std::optional<answer::INFO_MAIL> Deliver(Player& me, int number, std::string_view product) {
    const Product* const known = FindProduct(product);
    std::vector<ObjID> goods;
    // The null test must come first, since the others read the product. Spins get no letter
    // because Shoot gives their prizes. Contents that can't be parsed, or that name no goods,
    // bring none either.
    if (!known || known->shots > 0 || !Parser::GetColumn(known->contents, goods, "EnumCategory") || goods.empty())
        return std::nullopt;
    const std::string title = InLanguage(me.language, known->title);  // in the shop a second line may follow
    // A title like "Chest;Today only" is cut to "Chest". Without a ';' find returns npos, and
    // substr keeps the whole title.
    return me.mail->Deliver(number, title.substr(0, title.find(';')), std::move(goods), NowMS() / 1000);
}

// The prizes are those of COMMON_PACKAGE_INFO. The same purchase always wins the same ones.
std::vector<ObjID> Shoot(Player& me, const Spin& spin) {
    struct Prize {
        ObjID id;
        Inventory::Thing thing;
    };
    // The id is what the player is told, thing and Value1 are what the bag gets. Both halves of a
    // row must stay in step.
    static constexpr Prize kPrizes[] = {{ObjID(EnumCategory::Item, 201, 1), Inventory::Thing::Barrel},
                                        {ObjID(EnumCategory::Package, 1, 1), Inventory::Thing::Crate},
                                        {ObjID(EnumCategory::Item, 201, 3), Inventory::Thing::Barrel},
                                        {ObjID(EnumCategory::Package, 1, 2), Inventory::Thing::Crate},
                                        {ObjID(EnumCategory::Item, 201, 8), Inventory::Thing::Barrel}};
    std::vector<ObjID> won;
    for (int shot = 0; shot < spin.product->shots; ++shot) {
        // No chance is involved, only the two numbers. Purchase 2 with three shots gives 14 % 5 =
        // 4, 17 % 5 = 2 and 20 % 5 = 0. As 3 and 5 share no factor, five shots in a row hit five
        // different prizes. Another order or number of rows would change what old purchases win.
        const Prize& prize = kPrizes[(spin.purchase * 7 + static_cast<std::size_t>(shot) * 3) % std::size(kPrizes)];
        me.bag->Add(prize.thing, static_cast<int>(prize.id.Value1()));
        won.push_back(prize.id);
    }
    return won;
}

std::vector<Spin> DeliverAgain(Player& me) {
    std::vector<Spin> spins;
    // Read before the times: a purchase recorded between the two calls then only makes the list of
    // times longer, and times[number] stays within range.
    const std::vector<std::string> given = me.world.payments.Given(me.id);
    const std::vector<std::int64_t> times = me.world.payments.GivenTimes(me.id);  // at least as many as in `given`
    for (std::size_t number = 0; number < given.size(); ++number) {
        const Product* const known = FindProduct(given[number]);
        // Only collected here, for the caller to pass to Shoot later. The time stays as recorded,
        // so that 0 still means unknown.
        if (known && known->shots > 0) spins.push_back({known, number, times[number]});
        // An unknown time, 0, is raised to the player's firstTime. The object must live until
        // Deliver has run, as Deliver reads NowMS for the letter.
        const Then then(std::max(times[number], me.firstTime));
        Deliver(me, static_cast<int>(number), given[number]);
    }
    return spins;
}

// Any code but "challenge.pass" is measured by the season, so callers check isOfRun first. A pass
// from an earlier run doesn't count.
static bool HasPass(Player& me, const Product& pass) {  // for the present season or challenge
    const std::int64_t begin = pass.code == "challenge.pass" ? me.challenges->BeginTime() : me.season->BeginTime();
    return Has(me, pass.code, begin);
}

// Gold and gems come at once, all else by mail.
template <class Request>
static Answer Purchase(Player& me, const Request& request) {
    const std::string key = Util::GetString(request.PaymentKey());
    std::string product = Util::GetString(request.ProductID());
    auto status = PurchaseStatus::Ok;
    if (request.IsUseCoin()) {
        const Product* const wanted = FindProduct(product);
        // The pass is checked first, because GiveForCoins would already spend the coins on a
        // second one for the same run.
        const bool isGiven = !(wanted && wanted->isOfRun && HasPass(me, *wanted)) &&
                             me.world.payments.GiveForCoins(me.id, product, request.Count(), request.CouponUnique());
        // Counts only if nothing was given, since a successful purchase has already lowered the
        // coins. With a price of 300, a count of 2 and 500 coins, 600 > 500 means too dear; with
        // 700 coins the refusal has another reason. 64 bits keep the product from overflowing.
        const bool isTooDear =
            !wanted || std::int64_t{wanted->coins} * request.Count() > me.world.payments.Coins(me.id);
        if (!isGiven) status = isTooDear ? PurchaseStatus::UseCoinNotEnoughByCoin : PurchaseStatus::TooManyCountByCoin;
    } else {
        using enum Payments::Outcome;
        // Each outcome that Give can return needs a row, or at() throws std::out_of_range.
        const std::map<Payments::Outcome, PurchaseStatus> reasons = {
            {Given, PurchaseStatus::Ok},
            {Unknown, PurchaseStatus::BillingPaymentKeySetNoResult},
            {AlreadyGiven, PurchaseStatus::BillingPaymentKeySetAlreadyProcessed},
            {PaidForAnother, PurchaseStatus::RequestUserIDAndPayloadUserIDNotSame}};
        status = reasons.at(me.world.payments.Give(key, me.id, product));
    }
    const Product* const known = FindProduct(product);
    std::vector<answer::INFO_MAIL> mails;
    std::vector<std::int64_t> mailIDs;
    if (status == PurchaseStatus::Ok) {
        const auto given = me.world.payments.Given(me.id);
        const int count = request.IsUseCoin() ? request.Count() : 1;
        for (int left = count; left > 0; --left) {
            // The list already holds the new purchases. With 10 entries after buying 3, the
            // letters get the numbers 7, 8 and 9, the same that DeliverAgain uses for them.
            const auto mail = Deliver(me, static_cast<int>(given.size()) - left, product);
            // Whether there is a letter depends on the product, which is the same in each pass, so
            // the first miss ends the loop.
            if (!mail) break;
            mails.push_back(*mail);
            mailIDs.push_back(mail->MailID);
        }
    }
    return Make(answer::GS_PRODUCT_PURCHASE_ACK{
        .Status = static_cast<int>(status),
        .ProductType = request.ProductType(),
        .ProductKind = known ? known->kind : 0,
        .ProductID = product,
        .PaymentKey = key,
        .MailIDs = mailIDs,
        .MailInfo = mails,
        .Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Gold), .Value = Gold(me)}},
        .CurCoin = me.world.payments.Coins(me.id),
        .GroupCode = known ? known->group : 0});
}

static Answer TellMarket(Player& me) {
    return Make(
        answer::GS_BUILDING_MARKET_REFRESH_ACK{.Building = me.market->Building(NowMS() / 1000), .Asset = Supplies(me)});
}

Answers OnRequest::GS_PRODUCT_PURCHASE_REQ(Player& me, const proto::GS_PRODUCT_PURCHASE_REQ& asked) {
    // Must be read before Purchase, to notice below that this very purchase brought the plus.
    // Later purchases then don't send the unlocking again.
    const bool hadPlus = HasSeasonPlus(me);
    // Braces evaluate from left to right, so Changed sees the player after the purchase.
    std::vector answers{Purchase(me, asked), Changed(me, {.Labs = LearnedForGood(me)})};
    if (!hadPlus && HasSeasonPlus(me)) answers.push_back(Make(SeasonHall::Unlock()));
    return answers;
}

Answers OnRequest::GS_ROULETTE_PURCHASE_REQ(Player& me, const proto::GS_ROULETTE_PURCHASE_REQ& asked) {
    const Product* const spin = FindProduct(Util::GetString(asked.ProductID()));
    // GiveForCoins stands last because it spends coins: an unknown product, or one without shots,
    // must end here before that.
    if (!spin || spin->shots == 0 || !me.world.payments.GiveForCoins(me.id, spin->code, 1)) return {};
    // The purchase just recorded is the last of the list, so its number is the size less one.
    // DeliverAgain finds the same number, and the spin wins the same prizes again.
    auto won = Shoot(me, {spin, me.world.payments.Given(me.id).size() - 1});
    return {Make(answer::GS_ROULETTE_PURCHASE_ACK{
        .Item = me.bag->Items(), .Rewards = std::move(won), .CurCoin = me.world.payments.Coins(me.id)})};
}

Answers OnRequest::GS_USER_PURCHASE_EVENT_REWARD_REQ(Player& me,
                                                     const proto::GS_USER_PURCHASE_EVENT_REWARD_REQ& asked) {
    const int package = asked.PackageKind(), step = asked.Index();
    // In a replay the reward is neither checked nor recorded again; only the bag is filled.
    if (!IsPast()) {
        const auto* const offer = std::ranges::find(kSpecialGoods, package, &Product::kind);
        // A package that isn't among the special goods has no offer to begin, and the end of the
        // array must not be dereferenced.
        const auto begin = offer == std::end(kSpecialGoods) ? 0 : BeginOfOffer(*offer, NowMS());
        if (me.world.payments.HasTakenReward(me.id, package, step, begin)) return {};
        me.world.payments.TakeReward(me.id, package, step);
    }
    me.bag->Add(Inventory::Thing::Barrel, asked.GoalValue() / 10);
    return {Changed(me, {.Items = me.bag->Items()}),
            Make(answer::GS_USER_PURCHASE_EVENT_REWARD_ACK{.Index = step, .PackageKind = package})};
}

Answers OnRequest::GS_BUILDING_MARKET_PURCHASE_REQ(Player& me, const proto::GS_BUILDING_MARKET_PURCHASE_REQ& asked) {
    const ObjID slot(asked.SlotItemID());
    const auto price = MarketHall::PriceOf(slot);
    if (!me.market->Offers(slot)) {
        auto answers = Refuse(me, ePACKET_ID::GS_BUILDING_MARKET_PURCHASE_REQ);
        if (!answers.empty()) answers.push_back(TellMarket(me));  // a new day may have begun
        return answers;
    }
    // Price is tested before it is dereferenced, and Pay comes before Give, so a player who can't
    // pay gets nothing and loses nothing.
    if (!price || !Pay(me, *price)) return {};
    Give(me, MarketHall::GoodsOf(slot));
    // The fields are filled in the order written: supplies and belongings are read after Give, and
    // Buy comes last.
    std::vector answers{Make(answer::GS_BUILDING_MARKET_PURCHASE_ACK{
        .Asset = Supplies(me), .Item = Belongings(me), .SlotItem = me.market->Buy(slot)})};
    if (slot.Category<EnumSlotCategory>() == EnumSlotCategory::SuperSale) answers.push_back(TellMarket(me));
    return answers;
}

Answers OnRequest::GS_BUILDING_MARKET_REFRESH_REQ(Player& me, const proto::GS_BUILDING_MARKET_REFRESH_REQ&) {
    // Without payment the market stays as it is, and no answer is sent.
    if (!Pay(me, me.market->PriceOfRefresh())) return {};
    me.market->Refresh();
    return {TellMarket(me)};
}

}  // namespace peer
