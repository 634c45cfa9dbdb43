// Requests about purchases.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game::SendHandle {

struct Purchase {
    ProductType type{};
    std::string_view paymentKey, productID;
    bool isCoin = false;  // paid with the game's coins
    std::int32_t count = 1;
    std::int64_t mailID = 0;
    std::int64_t couponUnique = 0;  // 0: without a coupon
    std::int32_t couponItemKind = 0;
};
bool SendPurchaseReq(const Purchase& purchase);  // asks for the goods once the store has been paid
bool SendGS_HERO_PIECE_PURCHASE_REQ(std::int64_t heroKind, std::int64_t productKind);

}  // namespace game::SendHandle
