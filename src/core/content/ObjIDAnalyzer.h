// Reads the lists of ids by which tables say what something needs, costs, grants or produces. Each id is a piece of
// content with a value:
//     const auto [category, kind, level, _] = ObjIDAnalyzer::AnalyzeRequirement(requirement);
//     ObjIDAnalyzer::FindInProperties(row.Properties, EnumCategory::Accelerator, EnumAcceleration::Common)
// A search returns the first match, or an empty id.
#pragma once
#include <concepts>
#include <span>
#include <vector>

#include "core/ObjID.h"
#include "core/content/BuffProperties.h"
#include "core/content/BuffValue.h"

namespace game::ObjIDAnalyzer {

using Elements = std::span<const ObjID>;

struct Content {
    EnumCategory category;
    std::uint64_t kind;
    std::int64_t value;   // a level or an amount
    std::int64_t value2;  // of a price: the discount in percent
};
constexpr Content AnalyzeRequirement(const ObjID& requirement) {
    return {requirement.Category(), requirement.KIND(), requirement.Value1(), requirement.Value2()};
}
constexpr Content AnalyzeConsumption(const ObjID& consumption) {
    return AnalyzeRequirement(consumption);
}
constexpr std::int64_t GetRequirementValue(const ObjID& requirement) {
    return requirement.Value1();
}
constexpr std::int64_t GetConsumptionValue(const ObjID& consumption) {
    return consumption.Value1();
}
constexpr Content AnalyzeProduct(const ObjID& product) {
    return AnalyzeRequirement(product);
}

// A condition that an object on the field map must meet.
struct FieldCondition {
    EnumFieldConCategory category;
    std::uint64_t value0;
    std::int64_t value1, value2;
};
constexpr FieldCondition AnalyzeRequirementFO(const ObjID& requirement) {
    return {requirement.Category<EnumFieldConCategory>(), requirement.KIND(), requirement.Value1(),
            requirement.Value2()};
}

struct BuffEffect {
    EnumBuffCategory effectedCategory;
    EnumCategory effectedKind;
    EnumBuffOperator op;
    std::int64_t value;
};
BuffEffect AnalyzeBuffProperty(const ObjID& property);

// Buffs and accelerators keep an operator where other properties have their value.
bool IsBuffProperty(const ObjID& property);
EnumBuffOperator GetPropertyBuffOperator(const ObjID& property);
std::int64_t GetPropertyValue(const ObjID& property);

ObjID FindInElements(Elements elements, std::uint64_t contentID);
template <std::predicate<const ObjID&> Fits>
ObjID FindInElements(Elements elements, Fits fits) {
    for (const ObjID& element : elements) {
        if (!element.IsEmpty() && fits(element)) return element;
    }
    return ObjID();
}
bool ExistsInElements(Elements elements, const auto& wanted) {
    return !FindInElements(elements, wanted).IsEmpty();
}
std::vector<ObjID> FindAllInElements(Elements elements, std::uint64_t contentID);

ObjID FindInRequirements(Elements requirements, auto category, auto kind) {
    return FindInElements(requirements, ObjID::MakeContentID(category, kind));
}
ObjID FindInConsumptions(Elements consumptions, auto category, auto kind) {
    return FindInElements(consumptions, ObjID::MakeContentID(category, kind));
}
ObjID FindInProperties(Elements properties, auto effectedCategory, auto effectedKind) {
    return FindInElements(properties, ObjID::MakeContentID(effectedCategory, effectedKind));
}
// These return 0 if there is no match.
std::int64_t FindValueInRequirements(Elements requirements, auto category, auto kind) {
    return FindInRequirements(requirements, category, kind).Value1();
}
std::int64_t FindValueInConsumptions(Elements consumptions, auto category, auto kind) {
    return FindInConsumptions(consumptions, category, kind).Value1();
}
std::int64_t FindValueInProperties(Elements properties, auto effectedCategory, auto effectedKind) {
    return GetPropertyValue(FindInProperties(properties, effectedCategory, effectedKind));
}

// These sum up one effect: the base value of the content itself, and the buffs on it.
std::int64_t FindBaseValueInBuffProperties(const BuffProperties& properties, std::uint64_t effectID);
BuffValue FindBuffValueInBuffProperties(const BuffProperties& properties, std::uint64_t effectID);

}  // namespace game::ObjIDAnalyzer
