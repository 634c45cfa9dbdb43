#include "platform/sdk/Referral.h"

#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "ReferralPlugin";

static std::string Text(const Json& record, std::string_view name) {
    return record.At(name).As<std::string>();
}
static int Number(const Json& record, std::string_view name) {
    return record.At(name).As<int>();
}
static bool Truth(const Json& record, std::string_view name) {
    return IsTrue(record.At(name));
}
static std::int64_t Amount(const Json& record, std::string_view name) {
    return record.At(name).As<std::int64_t>();
}

// One overload for each type of record. The last parameter only selects it.
static Referral::ReferralCode Read(const Json& code, const Referral::ReferralCode*) {
    return {Text(code, "referral_code"), Text(code, "referral_url")};
}
static Referral::RegisterCodeInfo Read(const Json& info, const Referral::RegisterCodeInfo*) {
    return {Text(info, "referral_code_owner")};
}
static Referral::ReferralUserInfo Read(const Json& user, const Referral::ReferralUserInfo*) {
    return {Truth(user, "is_valid"), Truth(user, "is_cellPhone_verified"), Truth(user, "is_exchange"),
            Text(user, "type"), Text(user, "userkey")};
}
static Referral::FriendsInfo Read(const Json& user, const Referral::FriendsInfo*) {
    return {Truth(user, "is_exchange"), Text(user, "userkey")};
}
static Referral::CreditHistory Read(const Json& history, const Referral::CreditHistory*) {
    Referral::CreditHistory read{Number(history, "total"), {}, Truth(history, "is_next"), Truth(history, "is_prev")};
    if (const auto* const details = history.At("account_details").If<Json::Array>()) {
        for (const Json& detail : *details) {
            read.AccountDetails.push_back({Text(detail, "point_type"), Text(detail, "log_type"),
                                           Text(detail, "userkey"), Text(detail, "detail_type"),
                                           Number(detail, "credit_amount"), Text(detail, "type"),
                                           Number(detail, "game_code"), Text(detail, "timestamp")});
        }
    }
    return read;
}
static Referral::CreditInfo Read(const Json& credit, const Referral::CreditInfo*) {
    return {Text(credit, "point_type"), Number(credit, "balance_amount")};
}
static Referral::PaycoUserInfo Read(const Json& user, const Referral::PaycoUserInfo*) {
    return {Text(user, "memberKey"), Text(user, "maskedMemberId"), Amount(user, "restMileage"),
            Amount(user, "availableMileage"), Amount(user, "updatedDate")};
}
static Referral::PaycoPointInfo Read(const Json& point, const Referral::PaycoPointInfo*) {
    return {Text(point, "trade_id"), Amount(point, "credit_balance"), Amount(point, "payco_point")};
}

template <class Record>
static CorvaneDelegate ForRecord(Referral::OnRecord<Record> callback) {
    return [callback = std::move(callback)](const BaseResult& answer) {
        std::optional<Record> record;
        if (answer.IsSuccess()) record = Read(answer.Data, static_cast<const Record*>(nullptr));
        callback(answer.CorvaneResult, record);
    };
}
template <class Record>
static CorvaneDelegate ForList(std::string_view name, Referral::OnList<Record> callback) {
    return [name, callback = std::move(callback)](const BaseResult& answer) {
        std::vector<Record> records;
        for (const Json& record : answer.Items(name))
            records.push_back(Read(record, static_cast<const Record*>(nullptr)));
        callback(answer.CorvaneResult, records);
    };
}

void Referral::InviteFriend(bool isKRUser, Callback<> callback) {
    Ask(kPlugin, "InviteFriend", ForResult(std::move(callback)), isKRUser);
}
void Referral::RequestCode(OnRecord<ReferralCode> callback) {
    Ask(kPlugin, "RequestCode", ForRecord<ReferralCode>(std::move(callback)));
}
void Referral::RegisterCode(bool isKRUser, std::string_view referralCode, OnRecord<RegisterCodeInfo> callback) {
    Ask(kPlugin, "RegisterCode", ForRecord<RegisterCodeInfo>(std::move(callback)), isKRUser, referralCode);
}
void Referral::RequestUserInfo(OnRecord<ReferralUserInfo> callback) {
    Ask(kPlugin, "RequestUserInfo", ForRecord<ReferralUserInfo>(std::move(callback)));
}
void Referral::RequestFriends(OnList<FriendsInfo> callback) {
    Ask(kPlugin, "RequestFriends", ForList<FriendsInfo>("friends", std::move(callback)));
}
void Referral::RequestCreditHistory(int page, int recordPerPage, OnRecord<CreditHistory> callback) {
    Ask(kPlugin, "RequestCreditHistory", ForRecord<CreditHistory>(std::move(callback)), page, recordPerPage);
}
void Referral::RequestCredit(OnRecord<CreditInfo> callback) {
    Ask(kPlugin, "RequestCredit", ForRecord<CreditInfo>(std::move(callback)));
}
void Referral::ShowKRUserCertificationUI(Callback<> callback) {
    Ask(kPlugin, "ShowKRUserCertificationUI", ForResult(std::move(callback)));
}

void Referral::ShowPaycoAgreeUI(Callback<> callback) {
    Ask(kPlugin, "ShowPaycoAgreeUI", ForResult(std::move(callback)));
}
void Referral::ShowPaycoAgreeCancelUI(Callback<> callback) {
    Ask(kPlugin, "ShowPaycoAgreeCancelUI", ForResult(std::move(callback)));
}
void Referral::RequestPaycoUserInfo(OnList<PaycoUserInfo> callback) {
    Ask(kPlugin, "RequestPaycoUserInfo", ForList<PaycoUserInfo>("paycoMemberList", std::move(callback)));
}
void Referral::RequestExchangePaycoPoint(std::string_view paycoMemberKey, int credit,
                                         OnRecord<PaycoPointInfo> callback) {
    Ask(kPlugin, "RequestExchangePaycoPoint", ForRecord<PaycoPointInfo>(std::move(callback)), paycoMemberKey, credit);
}
void Referral::ShowExchangePaycoPointUI(Callback<> callback) {
    Ask(kPlugin, "ShowExchangePaycoPointUI", ForResult(std::move(callback)));
}

}  // namespace game::Corvane
