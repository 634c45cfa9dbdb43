/*
 * Reads the effect, operator and value out of property ids, searches lists of ids for a content,
 * and totals the buffs of one effect. Both totals walk the same range from GetValues but pick
 * different operators: base amounts become a plain integer, the calculating ones a BuffValue.
 */
#include "core/content/ObjIDAnalyzer.h"

#include <algorithm>
#include <iterator>

namespace game::ObjIDAnalyzer {

// Only buffs and accelerators are read by operator and value. Other ids give NONE and their
// Value1.
static bool HasOperator(const ObjID& property) {
    return IsBuffProperty(property) || property.Category() == EnumCategory::Accelerator;
}

BuffEffect AnalyzeBuffProperty(const ObjID& property) {
    // The kind of a buff property is itself a category: the one whose objects the effect changes.
    return {property.Category<EnumBuffCategory>(), static_cast<EnumCategory>(property.KIND()),
            GetPropertyBuffOperator(property), GetPropertyValue(property)};
}

bool IsBuffProperty(const ObjID& property) {
    const auto category = property.Category<EnumBuffCategory>();
    return EnumBuffCategory::__BUFFFIRST <= category && category <= EnumBuffCategory::__BUFFMAX;
}

EnumBuffOperator GetPropertyBuffOperator(const ObjID& property) {
    return HasOperator(property) ? property.GetOperator() : EnumBuffOperator::NONE;
}

std::int64_t GetPropertyValue(const ObjID& property) {
    return HasOperator(property) ? property.GetValue() : property.Value1();
}

ObjID FindInElements(Elements elements, std::uint64_t contentID) {
    // 0 means no content, so it must not match an empty element.
    if (contentID == 0) return ObjID();
    return FindInElements(elements, [=](const ObjID& element) { return element.ContentID() == contentID; });
}

std::vector<ObjID> FindAllInElements(Elements elements, std::uint64_t contentID) {
    std::vector<ObjID> found;
    if (contentID == 0) return found;
    std::ranges::copy_if(elements, std::back_inserter(found),
                         [=](const ObjID& element) { return element.ContentID() == contentID; });
    return found;
}

std::int64_t FindBaseValueInBuffProperties(const BuffProperties& properties, std::uint64_t effectID) {
    std::int64_t sum = 0;
    for (const ObjID& property : properties.GetValues(effectID)) {
        // Base values of 500 and 250 give 750; an ADD of the same effect is left out.
        if (BuffValue::IsBaseOperator(GetPropertyBuffOperator(property))) sum += GetPropertyValue(property);
    }
    return sum;
}

BuffValue FindBuffValueInBuffProperties(const BuffProperties& properties, std::uint64_t effectID) {
    BuffValue sum;
    for (const ObjID& property : properties.GetValues(effectID)) {
        // The property converts to a BuffValue on its own, so += adds ADD and MUL and multiplies
        // DIS.
        if (BuffValue::IsCalcOperator(GetPropertyBuffOperator(property))) sum += property;
    }
    return sum;
}

}  // namespace game::ObjIDAnalyzer
