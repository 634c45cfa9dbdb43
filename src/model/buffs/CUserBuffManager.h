// The buffs that the player has, and from what. Each source says what it grants now; that takes the place of what it
// granted before, so nobody withdraws anything.
//     User::CUserBuffManager().Grant({eBuffContributor::UnitEnhance, statID}, row->GroupBuffs);
// What they make of a number is asked in BuffContents.h. A guild has two more of these.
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
    ObjID id = {};  // which building, hero or skin; empty when there is only one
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
    std::uint64_t target = 0;  // what is buffed, and of which tier; buffs for tier 0 count for all
    std::uint64_t effect = 0;  // which of its numbers
    ObjID condition = {};      // the very thing with its level, since some buffs count for a few only
    EnumBuffRecipient recipient = EnumBuffRecipient::Own;
};

class CUserBuffManager final {
public:
    // A source may name buffs of any type; these are kept.
    explicit CUserBuffManager(EnumBuffType type = EnumBuffType::Passive) : m_type(type) {}
    static Ptr<CUserBuffManager> New(EnumBuffType type = EnumBuffType::Passive);

    void Grant(const BuffSource& source, std::span<const ObjID> skills = {});  // none: it grants nothing any more
    int Changes() const { return m_changes; }  // another number than before: what was summed up is out of date

    BuffValue GetBuffValue(const BuffQuery& query, BuffValue sum = {}) const;                 // on top of those before
    BuffValue GetBuffValue(const BuffQuery& query, bool (*counts)(const BuffSource&)) const;  // from such sources alone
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
    int m_changes = 0;
};

}  // namespace game
