/*
 * Records that the plunder message box was asked for, without its number.
 */
#include "model/base/PlunderContainer.h"

#include "pending/NotBuilt.h"

namespace game {

void PlunderContainer::ShowPlunderMessageBox(std::int64_t) {
    NotBuilt("PlunderContainer::ShowPlunderMessageBox");
}

}  // namespace game
