// A level of a research, the player's or his guild's.
#pragma once
#include "data/rows/StandardRow.h"

namespace game {

template <class Columns>
struct ResearchRow : StandardRow<Columns, EnumCategory::Lab>, IQDTTechTreeObject {
    std::int64_t GetLevel() const override { return this->LV; }
    List<ObjID> GetRequirementsOR() const override { return this->RequirementsOR; }
};

}  // namespace game
