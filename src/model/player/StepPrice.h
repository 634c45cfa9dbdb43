// What the next step of something at home costs in time and resources: a building's next level, or a research.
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
    bool acceptable = false;                    // gold, of which he may have too little, can replace what is missing
    std::optional<std::vector<ObjID>> boxes;    // to open for what is missing instead; none: the player has too few
    std::int64_t seconds = 0, baseSeconds = 0;  // after and before the free time is taken off
    std::int64_t gold = 0;                      // to complete the step at once
};
struct Step {
    EnumCategory what;  // the category whose buffs count
    List<ObjID> consumptions;
    const BuffProperties& properties;
    ObjID condition;  // the building that the step is about
};
StepPrice PriceOf(const Step& step);

}  // namespace game
