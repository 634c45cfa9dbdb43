// Knows what players have paid for. The store takes the money and issues a key, and the game server gives the goods for
// that key, once. Both use the same file, so they can run as separate programs.
#pragma once
#include <cstdint>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace peer {

class Payments {
public:
    explicit Payments(std::string file = {}) : m_file(std::move(file)) {}  // no file: payments stay in this object

    // The store knows the phone, not its player: `userID` is the player that the client names; 0: it names none.
    std::string Pay(std::int64_t userID, std::string_view product);
    std::vector<std::string> NotGiven() const;  // keys whose goods weren't given yet

    enum class Outcome { Given, Unknown, AlreadyGiven, PaidForAnother };
    Outcome Give(const std::string& key, std::int64_t userID, std::string& product);
    // `discount`: the id of the player's discount, or 0. False: he has too few coins or no such discount, or has bought
    // the product too often.
    bool GiveForCoins(std::int64_t userID, std::string_view product, int count, std::int64_t discount = 0);
    bool HasDiscount(std::int64_t userID) const;                    // each player can use it once
    void GiveCoins(std::int64_t userID, std::string_view product);  // a product whose price is negative

    // A code that each player can redeem once, for a gift by mail.
    static constexpr std::string_view kCoupon = "WELCOME";
    bool Redeem(std::int64_t userID);                                 // false: already redeemed
    std::optional<std::int64_t> Redeemed(std::int64_t userID) const;  // when, in ms since 1970; none: he hasn't

    static constexpr std::int64_t kFirstCoins = 1000;
    std::int64_t Coins(std::int64_t userID) const;
    std::int64_t Gold(std::int64_t userID) const;  // all that he was ever given

    std::vector<std::string> Given(std::int64_t userID) const;  // all products, in the order in which he paid for them
    // Whether the player got a product whose name begins like this, between two times in ms since 1970.
    bool HasGiven(std::int64_t userID, std::string_view product, std::int64_t since, std::int64_t until) const;
    std::vector<std::string> GivenSince(std::int64_t userID, std::int64_t time) const;
    std::vector<std::int64_t> GivenTimes(std::int64_t userID) const;  // of those in Given, in ms since 1970; 0: unknown

    // The rewards for purchases that the player has taken, by package. When an offer begins anew, so do its rewards.
    void TakeReward(std::int64_t userID, int package, int index);
    bool HasTakenReward(std::int64_t userID, int package, int index, std::int64_t since) const;

private:
    struct Payment {
        std::string key, product;
        std::int64_t paidFor = 0, givenTo = 0;
        int count = 1;
        std::int64_t saved = 0;  // coins, by a discount
        std::int64_t time = 0;   // when the product was given
    };
    std::vector<Payment> Read() const;
    void Write(const std::string& line);

    std::string m_file;
    mutable std::mutex m_mutex;
    std::string m_lines;
};

}  // namespace peer
