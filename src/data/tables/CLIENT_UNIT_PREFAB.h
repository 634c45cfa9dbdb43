// How units look and fight on the field map.
#pragma once
#include <map>

#include "data/tables/base/CLIENT_UNIT_PREFAB.h"

namespace game {

class CLIENT_UNIT_PREFAB final : public gen::CLIENT_UNIT_PREFAB {
public:
    // Assets that fights need often and that are worth loading ahead: of effects and of players' units, by kind.
    std::map<std::int64_t, std::string_view> GetDicPoolEffect() const;
    std::map<std::int64_t, std::string_view> GetDicPoolUnit() const;
};

}  // namespace game
