// What players have paid, as the servers here tell each other: the store takes the money and issues a key, the game
// server gives the goods for it, once. They meet in a file, so they may run apart.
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
    explicit Payments(std::string file = {}) : m_file(std::move(file)) {}  // without one they are known here alone

    // The store knows the phone, not who plays on it: `userID` is whom the client says he pays for; 0: it says nothing.
    std::string Pay(std::int64_t userID, std::string_view product);
    std::vector<std::string> NotGiven() const;  // the keys

    enum class Outcome { Given, Unknown, AlreadyGiven, PaidForAnother };
    Outcome Give(const std::string& key, std::int64_t userID, std::string& product);
    // With the id of his discount, or 0. False: he hasn't so many coins, or no such discount.
    bool GiveForCoins(std::int64_t userID, std::string_view product, int count, std::int64_t discount = 0);
    bool HasDiscount(std::int64_t userID) const;                    // which he may use once
    void GiveCoins(std::int64_t userID, std::string_view product);  // one whose price is negative

    // A code brings each player a gift, by mail.
    static constexpr std::string_view kCoupon = "WELCOME";
    bool Redeem(std::int64_t userID);                                 // false: not again
    std::optional<std::int64_t> Redeemed(std::int64_t userID) const;  // when, in ms since 1970; none: he hasn't

    static constexpr std::int64_t kFirstCoins = 1000;
    std::int64_t Coins(std::int64_t userID) const;
    std::int64_t Gold(std::int64_t userID) const;  // all that he was ever given

    std::vector<std::string> Given(std::int64_t userID) const;  // all products, one after the other
    // One whose name begins so, between these times in ms since 1970.
    bool HasGiven(std::int64_t userID, std::string_view product, std::int64_t since, std::int64_t until) const;
    std::vector<std::string> GivenSince(std::int64_t userID, std::int64_t time) const;
    std::vector<std::int64_t> GivenTimes(std::int64_t userID) const;  // of each of them, in ms since 1970; 0: unknown

    // The rewards for purchases that he has taken, of each package. Offers begin anew, and these with them.
    void TakeReward(std::int64_t userID, int package, int index);
    bool HasTakenReward(std::int64_t userID, int package, int index, std::int64_t since) const;

private:
    struct Payment {
        std::string key, product;
        std::int64_t paidFor = 0, givenTo = 0;
        int count = 1;
        std::int64_t saved = 0;  // coins
        std::int64_t time = 0;   // when it was given
    };
    std::vector<Payment> Read() const;
    void Write(const std::string& line);

    std::string m_file;
    mutable std::mutex m_mutex;
    std::string m_lines;
};

}  // namespace peer
