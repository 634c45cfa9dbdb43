#include "requests/Shop.h"

#include "net/NetGame.h"
#include "net/request/GS_HERO.h"

namespace game {

bool SendHandle::SendGS_HERO_PIECE_PURCHASE_REQ(std::int64_t heroKind, std::int64_t productKind) {
    return Send(request::GS_HERO_PIECE_PURCHASE_REQ{.HeroKind = heroKind, .ProductKind = productKind});
}

}  // namespace game
