// Friends whom the player has invited to the game, and the credit that he gets for them.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class Referral {
public:
    struct ReferralCode {
        std::string Code, URL;
        std::string ToString() const;
    };
    struct RegisterCodeInfo {
        std::string CodeOwner;
        std::string ToString() const;
    };
    struct ReferralUserInfo {
        bool IsValid = false, IsCellPhoneVerified = false, IsExchange = false;
        std::string Type, UserKey;
        std::string ToString() const;
    };
    struct FriendsInfo {
        bool IsExchange = false;
        std::string UserKey;
        std::string ToString() const;
    };
    struct AccountDetail {
        std::string PointType, LogType, UserKey, DetailType;
        int CreditAmount = 0;
        std::string Type;
        int GameCode = 0;
        std::string Timestamp;
        std::string ToString() const;
    };
    struct CreditHistory {
        int Total = 0;
        std::vector<AccountDetail> AccountDetails;
        bool IsNext = false, IsPrev = false;  // whether there is a next or a previous page
        std::string ToString() const;
    };
    struct CreditInfo {
        std::string Type;
        int BalanceAmount = 0;
        std::string ToString() const;
    };
    struct PaycoUserInfo {
        std::string MemberKey, MaskedMemberId;
        std::int64_t RestMileage = 0, AvailableMileage = 0, UpdatedDate = 0;
        std::string ToString() const;
    };
    struct PaycoPointInfo {
        std::string TradeId;
        std::int64_t CreditBalance = 0, PaycoPoint = 0;
        std::string ToString() const;
    };

    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;
    template <class Record>
    using OnRecord = Callback<const std::optional<Record>&>;  // nothing when the call fails
    template <class Record>
    using OnList = Callback<const std::vector<Record>&>;

    static void InviteFriend(bool isKRUser, Callback<> callback);
    static void RequestCode(OnRecord<ReferralCode> callback);
    static void RegisterCode(bool isKRUser, std::string_view referralCode, OnRecord<RegisterCodeInfo> callback);
    static void RequestUserInfo(OnRecord<ReferralUserInfo> callback);
    static void RequestFriends(OnList<FriendsInfo> callback);
    static void RequestCreditHistory(int page, int recordPerPage, OnRecord<CreditHistory> callback);
    static void RequestCredit(OnRecord<CreditInfo> callback);
    static void ShowKRUserCertificationUI(Callback<> callback);

    // Payco, another service: the player can exchange his credit for its points.
    static void ShowPaycoAgreeUI(Callback<> callback);
    static void ShowPaycoAgreeCancelUI(Callback<> callback);
    static void RequestPaycoUserInfo(OnList<PaycoUserInfo> callback);
    static void RequestExchangePaycoPoint(std::string_view paycoMemberKey, int credit,
                                          OnRecord<PaycoPointInfo> callback);
    static void ShowExchangePaycoPointUI(Callback<> callback);
};

}  // namespace game::Corvane
