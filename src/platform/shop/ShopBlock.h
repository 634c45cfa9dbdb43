// Keeps the player from buying twice: the open windows of the shop show that something is under way, for as long as one
// of these lives, but a minute at most.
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
