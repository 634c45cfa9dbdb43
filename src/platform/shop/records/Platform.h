// Answers of the publisher's platform to the web application server, and the credit that players get for invitations.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

// Mirrors the JSON of the publisher's platform, and adds the game's own calls for referral credit.
// Most platform answers share one envelope: a status, a result whose type depends on the call, and
// a PlatformError. These are plain records with lower-case names, while the Referral records
// derive from WasRequest and WasResponse and so belong to the web application server's protocol.
struct PlatformError {
    std::string errorType;
    int errorCode = 0;
    std::string description;
    // In milliseconds, unlike the cool times of packages, which are in seconds.
    std::int64_t timestamp_ms = 0;
    int http_status = 0;
    std::string service, trace_id;
    JSON_RECORD(errorType, errorCode, description, timestamp_ms, http_status, service, trace_id)
};
struct PlatformResultSubscription {
    std::string payment_key, product_id;
    // Both are in milliseconds. Divide by 1000 before comparing with a time in seconds: 5000 here
    // is 5 there.
    std::int64_t expires_time_ms = 0, purchase_time_ms = 0;
    int is_trial = 0;
    std::string original_payment_key;
    JSON_RECORD(payment_key, product_id, expires_time_ms, purchase_time_ms, is_trial, original_payment_key)
};
struct PlatformResult {  // of a purchase
    std::string userkey, product_id;
    int market_code = 0;
    std::int64_t regdate = 0;
    std::string to_user_key;
    // Held by value, so it exists for every purchase. If the answer brings no subscription, its
    // keys stay empty and its times 0.
    PlatformResultSubscription subscription;
    std::string developer_payload;
    JSON_RECORD(userkey, product_id, market_code, regdate, to_user_key, subscription, developer_payload)
};
// The innermost level of a promotion answer: the response has a result, the result a p_list of
// promotions, and each promotion an r_list of these rewards.
struct PromotionRewardInfo {
    int reward_code = 0, reward_type = 0, reward_cnt = 0;
    std::string reward_etc;
    JSON_RECORD(reward_code, reward_type, reward_cnt, reward_etc)
};
struct PromotionInfo {
    int flag = 0;
    std::string title, msg;
    int idx = 0;
    std::int64_t restTimestamp = 0;
    WasList<PromotionRewardInfo> r_list;
    JSON_RECORD(flag, title, msg, idx, restTimestamp, r_list)
};
struct PlatformPromotionParticipationResult {
    WasList<PromotionInfo> p_list;
    JSON_RECORD(p_list)
};
struct PlatformPromotionParticipationResponse {
    int status = 0;
    PlatformPromotionParticipationResult result;
    PlatformError error;
    JSON_RECORD(status, result, error)
};
// Has no result: status and error are all there is to examine.
struct PlatformPromotionSetLogResponse {
    int status = 0;
    PlatformError error;
    JSON_RECORD(status, error)
};
// The reward fields stand directly beside the status here, with no result object around them.
struct PlatformCouponCheckResponse {
    int status = 0, reward_type = 0, reward_code = 0;
    std::string user_msg;
    PlatformError error;
    JSON_RECORD(status, reward_type, reward_code, user_msg, error)
};
struct PlatformCreditAddResult {
    std::string point_type;
    int invited_user_balance = 0;
    std::string add_type;
    JSON_RECORD(point_type, invited_user_balance, add_type)
};
struct PlatformCreditAddResponse {
    int status = 0;
    PlatformCreditAddResult result;
    PlatformError error;
    JSON_RECORD(status, result, error)
};
struct PlatformCreditUseResult {
    int balance_amount = 0;
    JSON_RECORD(balance_amount)
};
struct PlatformCreditUseResponse {
    int status = 0;
    PlatformCreditUseResult result;
    PlatformError error;
    JSON_RECORD(status, result, error)
};
// Includes the client_secret, so the JSON of this record must not end up in a log.
struct PlatformPayInfoRequest {
    std::string client_secret, payment_key, userkey;
    JSON_RECORD(client_secret, payment_key, userkey)
};
struct PlatformPayInfoResponse {
    int status = 0;
    PlatformResult result;
    PlatformError error;
    JSON_RECORD(status, result, error)
};
struct PlatformPaySetLogResponse {
    int status = 0;
    // Plain text here, where PlatformPayInfoResponse has a PlatformResult under the same name.
    std::string result;
    PlatformError error;
    JSON_RECORD(status, result, error)
};
// PointType is a number in this request but a string in ReferralCreditAddResponse, so the two
// can't be compared directly.
struct ReferralCreditAddRequest : WasRequest {
    int PointType = 0;
    std::string AddType;
    int Stamp = 0;
    JSON_RECORD_AFTER(WasRequest, PointType, AddType, Stamp)
};
struct ReferralCreditAddResponse : WasResponse {
    // Status and ReferralErrorCode come on top of whatever WasResponse reports, so they need a
    // check of their own.
    int Status = 0, ReferralErrorCode = 0;
    std::string PointType;
    int CreditCount = 0;
    std::string AddType;
    JSON_RECORD_AFTER(WasResponse, Status, ReferralErrorCode, PointType, CreditCount, AddType)
};
struct ReferralCreditUseRequest : WasRequest {
    int PointType = 0, UseCreditCount = 0, UseType = 0;
    std::string ProductID;
    JSON_RECORD_AFTER(WasRequest, PointType, UseCreditCount, UseType, ProductID)
};
// Unlike the answer to adding credit, this one doesn't repeat the point type. The caller has to
// remember which one it asked for.
struct ReferralCreditUseResponse : WasResponse {
    int Status = 0, ReferralErrorCode = 0, CreditCount = 0;
    JSON_RECORD_AFTER(WasResponse, Status, ReferralErrorCode, CreditCount)
};

}  // namespace game
