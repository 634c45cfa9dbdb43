/*
 * Keeps a log of payments, gifts and rewards to which lines are only ever added, and answers each
 * question by reading it from the start. Balances and limits are thus results of the log, not
 * stored values, and a program sees what another one has added to the same file. Read and Write
 * don't lock: the public methods hold the mutex around them. The mutex can't be locked twice by
 * one thread, so a method that needs another public one calls it before it takes the lock itself.
 */
#include "peer/shop/Payments.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "peer/Clock.h"
#include "peer/player/Accounts.h"
#include "peer/shop/Goods.h"

namespace peer {

// The lines of the file: paid KEY PRODUCT USER | given KEY USER TIME | coins PRODUCT USER COUNT TIME |
// saved USER COINS | reward USER:PACKAGE:INDEX TIME | coupon CODE USER TIME. Older files have no times.
std::vector<Payments::Payment> Payments::Read() const {
    std::stringstream lines(m_lines);
    // A missing or empty file makes this output fail, which ends the loop below at once: there are
    // no payments then.
    if (!m_file.empty()) lines << std::ifstream(m_file).rdbuf();
    std::vector<Payment> payments;
    for (std::string text; std::getline(lines, text);) {
        std::istringstream line(text);
        std::string what;
        line >> what;
        Payment payment;
        if (what == "given") {
            line >> payment.key >> payment.givenTo >> payment.time;
            // This line completes an earlier payment instead of adding one, so the list keeps the
            // order of the payments, not of the deliveries. Without a time in the line, the time
            // stays 0.
            const auto found = std::ranges::find(payments, payment.key, &Payment::key);
            if (found == payments.end()) continue;
            found->givenTo = payment.givenTo;
            found->time = payment.time;
            continue;
        }
        if (what == "saved") {
            // A count of 0 marks the line as a used discount. It adds nothing to the products, and
            // HasDiscount looks for it.
            payment.count = 0;
            line >> payment.givenTo >> payment.saved;
        } else if (what == "paid") {
            line >> payment.key >> payment.product >> payment.paidFor;
        } else if (what == "coins") {
            line >> payment.product >> payment.givenTo >> payment.count >> payment.time;
        } else {
            continue;
        }
        payments.push_back(payment);
    }
    return payments;
}
void Payments::Write(const std::string& line) {
    if (m_file.empty()) {
        m_lines += line + '\n';
    } else {
        // The temporary stream closes at the end of the statement, so the line is written out
        // before the caller goes on.
        std::ofstream(m_file, std::ios::app) << line + '\n';
    }
}

std::string Payments::Pay(std::int64_t userID, std::string_view product) {
    const std::string key = MakeKey();
    const std::lock_guard lock(m_mutex);
    // This alone gives the player nothing: until Give adds its line, the payment belongs to
    // nobody.
    Write("paid " + key + ' ' + std::string(product) + ' ' + std::to_string(userID));
    return key;
}
std::vector<std::string> Payments::NotGiven() const {
    const std::lock_guard lock(m_mutex);
    std::vector<std::string> keys;
    for (const Payment& payment : Read()) {
        if (payment.givenTo == 0) keys.push_back(payment.key);
    }
    return keys;
}

Payments::Outcome Payments::Give(const std::string& key, std::int64_t userID, std::string& product) {
    const std::lock_guard lock(m_mutex);
    const auto payments = Read();
    const auto found = std::ranges::find(payments, key, &Payment::key);
    // Purchases with coins have no key, so an empty key would find one of them.
    if (key.empty() || found == payments.end()) return Outcome::Unknown;
    // Set before the next checks, so the caller also learns the product when it was already given
    // or is another player's. For an unknown key it stays as it was.
    product = found->product;
    if (found->givenTo != 0) return Outcome::AlreadyGiven;
    if (found->paidFor != 0 && found->paidFor != userID) return Outcome::PaidForAnother;
    Write("given " + key + ' ' + std::to_string(userID) + ' ' + std::to_string(NowMS()));
    return Outcome::Given;
}
static std::string CoinsLine(std::string_view code, std::int64_t userID, int count) {
    return "coins " + std::string(code) + ' ' + std::to_string(userID) + ' ' + std::to_string(count) + ' ' +
           std::to_string(NowMS());
}
bool Payments::GiveForCoins(std::int64_t userID, std::string_view code, int count, std::int64_t discount) {
    const Product* const product = FindProduct(code);
    // Products for money and those that bring coins have no positive price in coins, so they can't
    // be bought this way.
    if (!product || product->coins <= 0 || count < 1) return false;
    if (discount != 0 && (discount != kDiscount.id || !HasDiscount(userID))) return false;
    // The discount is for one piece only. At 80 coins and 20 percent, 80 - 64 = 16 are saved, so
    // three pieces cost 240 - 16 = 224.
    const int saved = discount == 0 ? 0 : product->coins - product->coins * (100 - kDiscount.percent) / 100;
    if (std::int64_t{product->coins} * count - saved > Coins(userID)) return false;
    const std::lock_guard lock(m_mutex);
    // For a product with 48 hours, the periods have 172,800,000 ms: at 400,000,000 the present one
    // began at 345,600,000. Purchases without a time count only where this is 0.
    const std::int64_t since = BeginOfOffer(*product, NowMS());
    int held = 0;
    for (const Payment& payment : Read()) {
        if (payment.product == code && payment.givenTo == userID && payment.time >= since) held += payment.count;
    }
    // With a limit of 5 and 3 already held, 2 more are possible, but 3 are refused as a whole.
    if (product->most != 0 && held + count > product->most) return false;
    std::string lines = CoinsLine(code, userID, count);  // one write: a crash in between would charge the full price
    if (discount != 0) lines += "\nsaved " + std::to_string(userID) + ' ' + std::to_string(saved);
    Write(lines);
    return true;
}
bool Payments::HasDiscount(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    return std::ranges::none_of(
        Read(), [userID](const Payment& payment) { return payment.givenTo == userID && payment.count == 0; });
}

void Payments::GiveCoins(std::int64_t userID, std::string_view code) {
    const std::lock_guard lock(m_mutex);
    // The negative price does the rest: Coins subtracts -300 and so adds 300.
    Write(CoinsLine(code, userID, 1));
}

std::optional<std::int64_t> Payments::Redeemed(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    // Reads the lines itself, because Read skips coupons. A coupon line without a time gives 0,
    // which still counts as redeemed.
    std::stringstream lines(m_lines);
    if (!m_file.empty()) lines << std::ifstream(m_file).rdbuf();
    for (std::string text; std::getline(lines, text);) {
        std::istringstream line(text);
        std::string what, code;
        std::int64_t user = 0, time = 0;
        line >> what >> code >> user;
        if (what != "coupon" || code != kCoupon || user != userID) continue;
        line >> time;
        return time;
    }
    return std::nullopt;
}
bool Payments::Redeem(std::int64_t userID) {
    if (Redeemed(userID)) return false;
    const std::lock_guard lock(m_mutex);
    Write("coupon " + std::string(kCoupon) + ' ' + std::to_string(userID) + ' ' + std::to_string(NowMS()));
    return true;
}

std::int64_t Payments::Coins(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    // Prices come from Goods.h at each call, so changing one there also changes the balance of
    // everybody who has bought that product. Supplies for 80 coins with 16 saved leave 1000 - 80 +
    // 16 = 936.
    std::int64_t coins = kFirstCoins;
    for (const Payment& payment : Read()) {
        const Product* const product = FindProduct(payment.product);
        if (payment.givenTo != userID) continue;
        // Comes before the check of the product, since the line of a discount names none.
        coins += payment.saved;
        if (product) coins -= std::int64_t{product->coins} * payment.count;
    }
    return coins;
}
std::int64_t Payments::Gold(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    std::int64_t gold = 0;
    for (const Payment& payment : Read()) {
        const Product* const product = FindProduct(payment.product);
        if (product && payment.givenTo == userID) gold += std::int64_t{product->gold} * payment.count;
    }
    return gold;
}

std::vector<std::string> Payments::Given(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    std::vector<std::string> products;
    for (const Payment& payment : Read()) {
        // A purchase of 5 pieces gives 5 entries. GivenTimes repeats its times in the same way, so
        // both lists match by index.
        if (payment.givenTo == userID)
            products.insert(products.end(), static_cast<std::size_t>(payment.count), payment.product);
    }
    return products;
}
std::vector<std::int64_t> Payments::GivenTimes(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    std::vector<std::int64_t> times;
    for (const Payment& payment : Read()) {
        if (payment.givenTo == userID) times.insert(times.end(), static_cast<std::size_t>(payment.count), payment.time);
    }
    return times;
}
bool Payments::HasGiven(std::int64_t userID, std::string_view product, std::int64_t since, std::int64_t until) const {
    const std::lock_guard lock(m_mutex);
    return std::ranges::any_of(Read(), [&](const Payment& payment) {
        // A prefix is enough: "season.pass" also finds "season.pass.plus". Both ends of the time
        // span are included.
        return payment.givenTo == userID && payment.count > 0 && payment.product.starts_with(product) &&
               since <= payment.time && payment.time <= until;
    });
}
std::vector<std::string> Payments::GivenSince(std::int64_t userID, std::int64_t time) const {
    std::vector<std::string> products = Given(userID);
    const std::vector<std::int64_t> times = GivenTimes(userID);
    // Goes backwards, because erasing an entry moves only those behind it, and the remaining
    // indices still fit `times`. The times needn't ascend, so each one is checked.
    for (std::size_t i = products.size(); i-- > 0;) {
        if (times[i] < time) products.erase(products.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return products;
}

static std::string RewardID(std::int64_t userID, int package, int index) {
    // Without spaces, so that >> reads it back as one word. The colons keep 1:23 apart from 12:3.
    return std::to_string(userID) + ':' + std::to_string(package) + ':' + std::to_string(index);
}
void Payments::TakeReward(std::int64_t userID, int package, int index) {
    const std::lock_guard lock(m_mutex);
    // Doesn't check for an earlier line: the same reward may be taken again when its offer begins
    // anew.
    Write("reward " + RewardID(userID, package, index) + ' ' + std::to_string(NowMS()));
}
bool Payments::HasTakenReward(std::int64_t userID, int package, int index, std::int64_t since) const {
    const std::lock_guard lock(m_mutex);
    std::stringstream lines(m_lines);
    if (!m_file.empty()) lines << std::ifstream(m_file).rdbuf();
    for (std::string text; std::getline(lines, text);) {
        std::istringstream line(text);
        std::string what, id;
        std::int64_t time = 0;
        line >> what >> id >> time;
        // Lines from before `since` belong to an earlier offer, so the search goes on past them.
        if (what == "reward" && id == RewardID(userID, package, index) && time >= since) return true;
    }
    return false;
}

}  // namespace peer
