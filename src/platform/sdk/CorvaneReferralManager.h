// Friends whom the player invites, and the rewards for that. Only builds without the platform's own login use it: with
// that login, every call here does nothing.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/TSingleton.h"
#include "platform/sdk/Referral.h"

namespace game {

class CorvaneReferralManager final : public TSingleton<CorvaneReferralManager> {
public:
    using Done = engine::Callable<void()>;  // called on success; a failure shows a toast
    using CreditDetails = std::vector<Corvane::Referral::AccountDetail>;

    bool isValid = false, isCellPhoneVerified = false, isExchange = false;
    std::string userType;
    int CreditCount = 0;
    std::map<std::string, Corvane::Referral::FriendsInfo> FriendInfos;  // by user key

    static bool IsKRUser();
    void InviteFriend(Done done);
    void RegisterCode(std::string_view referralCode);
    void UserInfo(Done done);
    void Friends(Done done);
    void Credit(Done done);
    void CreditHistory(int pageNum, int rowCount, engine::Callable<void(const CreditDetails&, bool hasNext)> done);
    void ShowKRUserCertificationUI(Done done);
    void ShowExchangePaycoPointUI(Done done);  // shows the certification instead if it is missing

private:
    friend TSingleton;
    CorvaneReferralManager() = default;
};

}  // namespace game
