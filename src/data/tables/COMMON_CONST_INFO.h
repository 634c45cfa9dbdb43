// The game's constants: prices, limits, kinds that the code must know, links.
//     if (seconds > COMMON_CONST_INFO::ACCELERATOR_ALL_OVER_TIME) ...
#pragma once
#include <optional>
#include <string_view>

#include "data/tables/base/COMMON_CONST_INFO.h"

namespace game {

class COMMON_CONST_INFO final : public gen::COMMON_CONST_INFO {
public:
    // A constant by its name; empty unless its type is exactly T. For texts, T is std::string_view.
    template <class T>
    std::optional<T> GetValue(std::string_view valueName) const;
};

}  // namespace game
