// Keeps the player from buying twice: while a ShopBlock exists, but for a minute at most, the open windows of the shop
// show that something is under way.
//     const ShopBlock block;
//     co_await call.Send();
#pragma once
#include "engine/Timer.h"

namespace game {

class ShopBlock {
public:
    ShopBlock();
    ShopBlock(const ShopBlock&) = delete;
    ~ShopBlock();
    static bool IsShown();

private:
    void LetGo();

    bool m_isShown;
    engine::Subscription m_timeout;
};

}  // namespace game
