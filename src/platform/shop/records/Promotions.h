// Promotions of the publisher, and the codes that players enter.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

// Describes the call by which a player joins a promotion or enters a coupon, and its outcome. The
// request gives the type and, for a coupon, the code; the response gives a status and the ids of
// mails.
struct CorvanePromotionType {
    enum : int { Nomal, Coupon };
};
// The negative numbers name refusals and the positive ones above Ok name failed steps. Success is
// 1, not 0, so test for Ok itself and not for a nonzero value.
enum class CorvanePromotionSatus : int {
    DECRYPTION_FAILED = -217,
    PROMOTION_REWARD_FAILED = -726,
    UNKNOWN_COUPON = -740,
    ALREADY_USED_COUPON = -741,
    OVER_TOTAL_LIMIT_COUPON = -742,
    DUPLICATE_PARTICIPATION_COUPON = -746,
    RewardCountZero = 0,
    Ok = 1,
    PromotionParticipationInfoNull = 2,
    PromotionParticipationResultInfoNull = 3,
    PromotionParticipationResultPListInfoNull = 4,
    PromotionCouponStringEmpty = 5,
    PromotionCouponSetNoResult = 6,
    PromotionCouponSetExist = 7,
    PromotionCouponSetInsertError = 8,
    PromotionCouponSetException = 9
};
struct PlatformPromotionRequest : WasRequest {
    int PromotionType = 0;
    std::string Mcc, Coupon;
    JSON_RECORD_AFTER(WasRequest, PromotionType, Mcc, Coupon)
};
struct PlatformPromotionResponse : WasResponse {
    // Starts at 0, which is RewardCountZero, so an unset status is not taken for Ok.
    CorvanePromotionSatus status{};
    std::vector<std::uint64_t> mailList;
    JSON_RECORD_AFTER(WasResponse, status, mailList)
};

}  // namespace game
