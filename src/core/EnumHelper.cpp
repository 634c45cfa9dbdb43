/*
 * Filters the enum's members once, on the first call, and from then on hands out the same list by
 * reference, in the order of their declaration.
 */
#include "core/EnumHelper.h"

#include "core/EnumNames.h"
#include "core/Enums.h"

namespace game {

const std::vector<EnumResourcePoint>& EnumHelper::EnumResourcePoints() {
    static const auto points = [] {
        auto all = EnumValues<EnumResourcePoint>();
        std::erase(all, EnumResourcePoint::NonePoint);
        std::erase(all, EnumResourcePoint::MAX);
        return all;
    }();
    return points;
}

}  // namespace game
