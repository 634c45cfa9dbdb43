/*
 * Gives the game its referral functions on top of Referral. Apart from IsKRUser, each public
 * method returns silently when IsOff, and otherwise wraps its callback in OrToast, so `done` runs
 * on success and a failure ends in a toast. UserInfo, Friends and Credit store the answer in the
 * public members first, so `done` can read it there. The exchange depends on isCellPhoneVerified,
 * which UserInfo and the certification set.
 */
#include "platform/sdk/CorvaneReferralManager.h"

#include "core/PlayerMessage.h"
#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "platform/sdk/ZQCorvaneSettings.h"

namespace game {
using Corvane::Referral;

static bool IsOff() {
    return !NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
}
// Calls `done` with the answer, or shows the player the error.
template <class F>
static auto OrToast(F done) {
    // Takes any number of records, so it also fits calls that report just a result. `done` is
    // copied in, because the answer comes after this function has returned.
    return [done](const Corvane::Result& result, const auto&... record) {
        if (result.Success) return done(record...);
        // An error "Failed" with code 12 shows as "Failed(12)"; without a code the number is 0.
        PlayerMessage::Toast(*Format("{0}({1})", result.ErrorMessage, result.ErrorCode.value_or(0)));
    };
}

bool CorvaneReferralManager::IsKRUser() {
    // Both must match. 450 is the mobile country code of South Korea, so the country setting alone
    // isn't enough.
    return ZQCorvaneSettings::CountryCode == "KR" && ZQCorvaneSettings::MCC == "450";
}
void CorvaneReferralManager::InviteFriend(Done done) {
    if (!IsOff()) Referral::InviteFriend(IsKRUser(), OrToast(std::move(done)));
}
void CorvaneReferralManager::RegisterCode(std::string_view referralCode) {
    // The empty callback means that success is silent here.
    if (!IsOff()) Referral::RegisterCode(IsKRUser(), referralCode, OrToast([](const auto&) {}));
}
void CorvaneReferralManager::UserInfo(Done done) {
    if (IsOff()) return;
    Referral::RequestUserInfo(OrToast([this, done](const std::optional<Referral::ReferralUserInfo>& info) {
        // An answer for a different account than the current one is ignored, with neither `done`
        // nor a toast.
        if (!info || info->UserKey != LocalData::AccountID.Value()) return;
        isValid = info->IsValid;
        isCellPhoneVerified = info->IsCellPhoneVerified;
        isExchange = info->IsExchange;
        userType = info->Type;
        // For a player without certification, `done` waits until that has succeeded.
        isCellPhoneVerified ? done() : ShowKRUserCertificationUI(done);
    }));
}
void CorvaneReferralManager::Friends(Done done) {
    if (IsOff()) return;
    Referral::RequestFriends(OrToast([this, done](const std::vector<Referral::FriendsInfo>& friends) {
        // Emptied first so that friends missing from the new answer disappear. If a user key comes
        // twice, the later entry wins.
        FriendInfos.clear();
        for (const auto& info : friends) FriendInfos.insert_or_assign(info.UserKey, info);
        // With no friends the map is left empty and `done` isn't called.
        if (!friends.empty()) done();
    }));
}
void CorvaneReferralManager::Credit(Done done) {
    if (IsOff()) return;
    Referral::RequestCredit(OrToast([this, done](const std::optional<Referral::CreditInfo>& credit) {
        // A missing record counts as a credit of 0, and `done` still runs.
        CreditCount = credit ? credit->BalanceAmount : 0;
        done();
    }));
}
void CorvaneReferralManager::CreditHistory(int pageNum, int rowCount,
                                           engine::Callable<void(const CreditDetails&, bool hasNext)> done) {
    if (IsOff()) return;
    Referral::RequestCreditHistory(pageNum, rowCount,
                                   OrToast([done](const std::optional<Referral::CreditHistory>& history) {
                                       if (history) done(history->AccountDetails, history->IsNext);
                                   }));
}
void CorvaneReferralManager::ShowKRUserCertificationUI(Done done) {
    if (IsOff()) return;
    Referral::ShowKRUserCertificationUI(OrToast([this, done] {
        // Remembered so that a later exchange goes straight to its own screen.
        isCellPhoneVerified = true;
        done();
    }));
}
void CorvaneReferralManager::ShowExchangePaycoPointUI(Done done) {
    if (IsOff()) return;
    // `done` then follows the certification, not an exchange. The exchange screen needs another
    // call.
    if (!isCellPhoneVerified) return ShowKRUserCertificationUI(std::move(done));
    Referral::ShowExchangePaycoPointUI(OrToast(std::move(done)));
}

}  // namespace game
