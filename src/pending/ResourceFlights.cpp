/*
 * Records flights of resources to their counters. A HeldBack remembers its type but not the
 * amount, and landing simply releases it.
 */
#include "pending/NotBuilt.h"
#include "ui/main/GUI_ResourceDirector.h"

namespace game {

// These need the counters of ResourcePointTopMenuBar.
void GUI_ResourceDirector::FlyToCounter(const ObjID&, Vec3, bool) {
    NotBuilt("GUI_ResourceDirector::ReserveResourceDirector");
}
HeldBack::HeldBack(PointType type, std::int64_t) : m_type(type) {
    NotBuilt("ResourcePointTopMenuBar::GetPossibleReserveValue");
}
void HeldBack::Land() {
    Release();
}

}  // namespace game
