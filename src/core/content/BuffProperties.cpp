#include "core/content/BuffProperties.h"

#include <algorithm>

namespace game {

BuffProperties::BuffProperties(std::span<const ObjID> properties) {
    m_properties.reserve(properties.size());
    for (const ObjID& property : properties) AddValue(property);
}

std::span<const ObjID> BuffProperties::GetValues(std::uint64_t effectID) const {
    const auto first = std::ranges::find(m_properties, effectID, &ObjID::ContentID);
    const auto isOther = [&](const ObjID& property) { return property.ContentID() != effectID; };
    return {first, std::find_if(first, m_properties.end(), isOther)};
}

bool BuffProperties::AddValue(const ObjID& property) {
    if (property.IsEmpty()) return false;
    const auto last =
        std::ranges::find(m_properties.rbegin(), m_properties.rend(), property.ContentID(), &ObjID::ContentID);
    m_properties.insert(last == m_properties.rend() ? m_properties.end() : last.base(), property);
    return true;
}

bool BuffProperties::DelValue(const ObjID& property) {
    if (property.IsEmpty()) return false;
    const auto found = std::ranges::find(m_properties, property);
    if (found != m_properties.end()) m_properties.erase(found);
    return true;
}

}  // namespace game
