#include "model/User.h"

#include "pending/NotBuilt.h"

namespace game {

std::int64_t User::UserID() {
    NotBuilt("User::UserID");
    return 0;
}
std::string User::UserName() {
    NotBuilt("User::UserName");
    return "";
}

}  // namespace game
