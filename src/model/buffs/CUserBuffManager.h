// Keeps the player's buffs by their source. A source always reports everything that it grants now, which replaces what
// it granted before.
//     User::CUserBuffManager().Grant({eBuffContributor::UnitEnhance, statID}, row->GroupBuffs);
// BuffContents.h applies the buffs to a number, such as a price. The player's guild has two more of these managers.
#pragma once
#include <span>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "core/content/BuffValue.h"

namespace game {
struct IQDTBuff;

struct BuffSource {
    eBuffContributor contributor{};
    ObjID id = {};  // the building, hero or skin; empty if there can be only one source
    auto operator<=>(const BuffSource&) const = default;
};
}  // namespace game

template <>
struct std::hash<game::BuffSource> {
    std::size_t operator()(const game::BuffSource& source) const {
        return std::hash<game::ObjID>()(source.id) * 31 + static_cast<std::size_t>(source.contributor);
    }
};

namespace game {

struct BuffQuery {
    std::uint64_t target = 0;  // category and tier of what is buffed; buffs for tier 0 apply to all tiers
    std::uint64_t effect = 0;  // which of the target's numbers
    ObjID condition = {};      // the thing itself and its level, for buffs that apply only to some
    EnumBuffRecipient recipient = EnumBuffRecipient::Own;
};

class CUserBuffManager final {
public:
    // Keeps only buffs of the given type; sources may name others, too.
    explicit CUserBuffManager(EnumBuffType type = EnumBuffType::Passive) : m_type(type) {}
    static Ptr<CUserBuffManager> New(EnumBuffType type = EnumBuffType::Passive);

    void Grant(const BuffSource& source, std::span<const ObjID> skills = {});  // none: it grants nothing any more

    BuffValue GetBuffValue(const BuffQuery& query, BuffValue sum = {}) const;                 // added to `sum`
    BuffValue GetBuffValue(const BuffQuery& query, bool (*counts)(const BuffSource&)) const;  // where `counts` is true
    std::vector<const IQDTBuff*> GetBuffs(const BuffQuery& query) const;  // for the target, whatever their effect

private:
    struct Held {
        const IQDTBuff* buff;
        BuffSource source;
    };
    template <class Step>
    void ForEach(const BuffQuery& query, const Step& step) const;

    const EnumBuffType m_type;
    HashMap<BuffSource, std::vector<const IQDTBuff*>> m_grants;
    HashMap<std::uint64_t, std::vector<Held>> m_byTarget;
};

}  // namespace game
