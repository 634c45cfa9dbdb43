// The buffs that a piece of content grants. Each property is an id that holds an effect (what changes, and for which
// category of objects), an operator and a value. Properties of the same effect stand together; otherwise they keep the
// order in which they were added.
//     for (const ObjID& property : row.Properties) ...
//     for (const ObjID& property : row.Properties.GetValues(effectID)) ...
#pragma once
#include <span>
#include <vector>

#include "core/ObjID.h"

namespace game {

class BuffProperties {
public:
    BuffProperties() = default;
    explicit BuffProperties(std::span<const ObjID> properties);

    bool empty() const { return m_properties.empty(); }
    std::size_t size() const { return m_properties.size(); }
    auto begin() const { return m_properties.begin(); }
    auto end() const { return m_properties.end(); }
    std::span<const ObjID> GetValues(std::uint64_t effectID) const;

    // Both return false for an empty id.
    bool AddValue(const ObjID& property);
    bool DelValue(const ObjID& property);
    void Clear() { m_properties.clear(); }

private:
    std::vector<ObjID> m_properties;
};

// The name for buffs that a window or a calculation collects itself; tables return const ones.
using DynamicBuffProperties = BuffProperties;

}  // namespace game
