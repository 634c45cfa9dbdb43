/*
 * Empties the callback field before calling, so a nested onDisable() can't run it twice.
 */
#include "core/scene/TsDisableControl.h"

#include "engine/Frame.h"

namespace game {

void TsDisableControl::onDisable() {
    std::exchange(m_callback, {})();
    engine::destroy(*this);
}

}  // namespace game
