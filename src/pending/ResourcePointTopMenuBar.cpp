/*
 * Records updates of the top bar and changes of resources by name; nothing is moved or passed on.
 */
#include "ui/main/ResourcePointTopMenuBar.h"

#include "pending/NotBuilt.h"

namespace game {

void ResourcePointTopMenuBar::UpdateTitleMenuBar() {
    NotBuilt("ResourcePointTopMenuBar::UpdateTitleMenuBar");
}
void ResourcePointTopMenuBar::UpdateResourcePointGroupPosition() {
    NotBuilt("ResourcePointTopMenuBar::UpdateResourcePointGroupPosition");
}
bool ResourcePointTopMenuBar::CheckActiveStatusByType(PointType) const {
    NotBuilt("ResourcePointTopMenuBar::CheckActiveStatusByType");
    // False for each type, so callers take the counter for inactive.
    return false;
}
void ResourcePointTopMenuBar::InvokeResourceChangeEvent(const std::map<EnumResourcePoint, std::int64_t>&) {
    NotBuilt("ResourcePointTopMenuBar::InvokeResourceChangeEvent");
}
void ResourcePointTopMenuBar::InvokeResourceChangeEvent(PointType, std::int64_t, bool) {
    // Logged under the same name as the overload with the map.
    NotBuilt("ResourcePointTopMenuBar::InvokeResourceChangeEvent");
}

}  // namespace game
