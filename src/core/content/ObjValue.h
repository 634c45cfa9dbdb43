// A piece of content with a list of numbers, as tables write it.
#pragma once
#include <cstdint>
#include <vector>

#include "core/ObjID.h"

namespace game {

struct ObjValue {
    std::uint64_t ContentID = 0;
    std::int32_t First = 0;
    std::vector<std::int32_t> Values;

    // 0 past the end.
    std::int32_t GetObjValue(std::size_t i) const { return i < Values.size() ? Values[i] : 0; }
    void SetCategory(EnumCategory category) { ContentID = ObjID::MakeCategory(ContentID, category); }
    void SetKIND(std::uint64_t kind) { ContentID = ObjID::MakeKIND(ContentID, kind); }
};

}  // namespace game
