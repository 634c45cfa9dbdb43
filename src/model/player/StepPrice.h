// What the next step of something at home takes of the player's time and means: a building's level, a research.
//     const StepPrice price = PriceOf({EnumCategory::Lab, row->Consumptions, row->Properties, lab});
//     SetUsable(btnLearn, price.acceptable && price.boxes);
#pragma once
#include <optional>
#include <vector>

#include "core/ObjID.h"
#include "core/content/BuffProperties.h"
#include "data/loading/Rows.h"

namespace game {

struct StepPrice {
    bool acceptable = false;                    // gold would do for what is missing
    std::optional<std::vector<ObjID>> boxes;    // to open for it instead; none: he has too few
    std::int64_t seconds = 0, baseSeconds = 0;  // with and without what is free
    std::int64_t gold = 0;                      // to have it at once
};
struct Step {
    EnumCategory what;  // whose buffs count
    List<ObjID> consumptions;
    const BuffProperties& properties;
    ObjID condition;  // the building that it is about
};
StepPrice PriceOf(const Step& step);

}  // namespace game
