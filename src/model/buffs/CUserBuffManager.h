// The buffs that the player has, and from what. Each source says what it grants now; that takes the place of what it
// granted before, so nobody withdraws anything.
//     User::CUserBuffManager().Grant({eBuffContributor::UnitEnhance, statID}, row->GroupBuffs);
#pragma once
#include <span>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "core/containers/MultiValueSetDictionary.h"

namespace game {
struct BuffValue;
struct IQDTBuff;

struct BuffSource {
    eBuffContributor contributor{};
    ObjID id;  // which building, hero or skin; empty when there is only one
    auto operator<=>(const BuffSource&) const = default;
};

class CUserBuffManager final {
public:
    static Ptr<CUserBuffManager> New();
    void Grant(const BuffSource& source, std::span<const ObjID> skills = {});  // none: it grants nothing any more
    // Of one target, and what counts for all of its category.
    BuffValue GetBuffValue(std::uint64_t targetID, std::uint64_t effectID, EnumBuffRecipient recipient) const;

private:
    HashMap<BuffSource, std::vector<const IQDTBuff*>> m_grants;
};

}  // namespace game

template <>
struct std::hash<game::BuffSource> {
    std::size_t operator()(const game::BuffSource& source) const {
        return std::hash<game::ObjID>()(source.id) * 31 + static_cast<std::size_t>(source.contributor);
    }
};
