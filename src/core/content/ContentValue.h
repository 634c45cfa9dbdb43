// An amount of some content: a price or a reward, before or after buffs.
//     ContentValue(EnumCategory::Resource, EnumResourcePoint::Food, 500)
#pragma once
#include <cstdint>

#include "core/ObjID.h"

namespace game {

// ContentID says what it is, category and kind packed in one number, and Value says how much.
struct ContentValue {
    constexpr ContentValue() = default;
    constexpr ContentValue(std::uint64_t contentID, std::int64_t value) : ContentID(contentID), Value(value) {}
    template <class Kind>
    constexpr ContentValue(EnumCategory category, Kind kind, std::int64_t value)
        : ContentValue(ObjID::MakeContentID(category, kind), value) {}
    // Takes the amount stored in the id and repeats it: a content of 500 with a count of 3 gives
    // 1500. It also lets an ObjID convert implicitly.
    constexpr ContentValue(const ObjID& content, std::int64_t count = 1)
        : ContentValue(content.ContentID(), content.Value1() * count) {}

    constexpr EnumCategory Category() const { return ObjID::GetCategory(ContentID); }
    constexpr std::uint64_t KIND() const { return ObjID::GetKIND(ContentID); }
    // Looks at the category only, so an amount of 0 is still valid.
    constexpr bool IsValid() const { return Category() != EnumCategory::NoneCategory; }
    constexpr bool operator==(const ContentValue&) const = default;

    std::uint64_t ContentID = 0;
    std::int64_t Value = 0;
};

}  // namespace game
