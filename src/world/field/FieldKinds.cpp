#include "world/field/FieldKinds.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/field/FODIsle.h"
#include "world/field/WOFViewUser.h"

namespace game {

static std::string BaseCampAsset(const FieldObjectData& object) {
    const int skin = static_cast<const FODIsleUser&>(object).IsleSkin, level = std::max(object.Level, 1);
    const auto* const look = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(skin);
    if (look && skin != COMMON_CUSTOMIZING_INFO::DEFAULT_ISLE_SKIN_KIND && !look->AssetName.empty()) {
        return std::string(look->AssetName);
    }
    const auto* const castle = COMMON_BUILDING_CASTLE_INFO::Instance().GetTABLE(level);
    return castle ? std::string(castle->AssetName) : *Format("fov_basecamp_{0:00}", level);
}

template <class View>
static WOViewField& AddView(engine::SceneObject& model) {
    return model.getOrAdd<View>();
}
static constexpr FieldKind kFieldKinds[] = {
    {EnumCategory::IsleUser, &AddView<WOFViewUser>, &BaseCampAsset},
};

std::span<const FieldKind> FieldKinds() {
    return kFieldKinds;
}
const FieldKind* FindFieldKind(EnumCategory category) {
    const auto* const found = std::ranges::find(kFieldKinds, category, &FieldKind::category);
    return found == std::end(kFieldKinds) ? nullptr : found;
}

}  // namespace game
