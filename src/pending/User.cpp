#include "model/User.h"

#include "pending/NotBuilt.h"

namespace game {

std::int64_t User::UserID() {
    NotBuilt("User::UserID");
    return 0;
}

}  // namespace game
