// How far the figures of units can be enhanced, and what each step costs and gives.
#pragma once
#include <utility>

#include "core/containers/HashMap.h"
#include "data/tables/base/COMMON_UNIT_BUFF_INFO.h"

namespace game {

class COMMON_UNIT_BUFF_INFO final : public gen::COMMON_UNIT_BUFF_INFO {
public:
    bool PostLoad() override;

    // For one figure of a unit: the Key of its rows, and their highest level; 0 if it can't be enhanced.
    std::int64_t GetKey(std::uint64_t targetID, EnumBuffCategory statKind) const;
    std::int64_t GetMaxLevel(std::uint64_t targetID, EnumBuffCategory statKind) const;

private:
    struct Steps {
        std::int64_t key = 0;
        std::int64_t maxLevel = 0;
    };
    Steps Find(std::uint64_t targetID, EnumBuffCategory statKind) const;

    HashMap<std::pair<std::uint64_t, EnumBuffCategory>, Steps> m_steps;
};

}  // namespace game
