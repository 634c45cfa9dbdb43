/*
 * Holds the granted buff rows in two maps: by source, so that a new grant can be compared with the
 * previous one and replace it, and by target, so that a query needn't look through the sources.
 * Grant changes both maps together. The queries read only the map by target, through ForEach,
 * which also filters by recipient.
 */
#include "model/buffs/CUserBuffManager.h"

#include "core/events/GameEventHandler.h"
#include "data/rows/CBuffHelper.h"
#include "data/rows/IQDT.h"
#include "events/GameEvent.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Requirements.h"

namespace game {

Ptr<CUserBuffManager> CUserBuffManager::New(EnumBuffType type) {
    return std::make_shared<CUserBuffManager>(type);
}

void CUserBuffManager::Grant(const BuffSource& source, std::span<const ObjID> skills) {
    std::vector<const IQDTBuff*> buffs = BuffContents::ExtractBuffs(skills, m_type);
    // An empty grant from a known source goes on, since its earlier buffs still have to be
    // removed.
    if (buffs.empty() && !m_grants.contains(source)) return;  // most sources grant no buffs
    auto& granted = m_grants[source];
    // The same rows in the same order change nothing and raise no event.
    if (granted != buffs) {
        for (const IQDTBuff* const buff : granted) {
            std::erase_if(m_byTarget[buff->GetBuffTarget()], [&](const Held& held) { return held.source == source; });
        }
        for (const IQDTBuff* const buff : buffs) m_byTarget[buff->GetBuffTarget()].push_back({buff, source});
        granted = std::move(buffs);
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_USER_BUFF);
    }
    // Without this, an empty entry would stay, and the check at the top would take the source for
    // one that still has buffs.
    if (granted.empty()) m_grants.erase(source);
}

template <class Step>
void CUserBuffManager::ForEach(const BuffQuery& query, const Step& step) const {
    const auto visit = [&](std::uint64_t target) {
        const auto found = m_byTarget.find(target);
        if (found == m_byTarget.end()) return;
        for (const Held& held : found->second) {
            if (held.buff->GetRecipient() == query.recipient) step(held);
        }
    };
    // A query for tier 3 visits the buffs of tier 3, then those of tier 0. A query for tier 0
    // visits one list, or its buffs would count twice.
    const std::uint64_t all = ObjID::MakeKIND(query.target, 0);
    visit(query.target);
    if (all != query.target) visit(all);
}

// Some buffs apply only when `query.condition` meets their requirements.
static void Add(BuffValue& sum, const IQDTBuff& buff, const BuffQuery& query) {
    if (!Util::VerifyRequirementsBuff(buff.GetTargetRequirement(), query.condition)) return;
    sum = CBuffHelper::GetBuffValue(buff.GetProperties(), query.effect, sum);
}
BuffValue CUserBuffManager::GetBuffValue(const BuffQuery& query, BuffValue sum) const {
    ForEach(query, [&](const Held& held) { Add(sum, *held.buff, query); });
    return sum;
}
BuffValue CUserBuffManager::GetBuffValue(const BuffQuery& query, bool (*counts)(const BuffSource&)) const {
    BuffValue sum;
    ForEach(query, [&](const Held& held) {
        if (counts(held.source)) Add(sum, *held.buff, query);
    });
    return sum;
}
// Doesn't check the requirements of the buffs, so the query's condition has no effect here.
std::vector<const IQDTBuff*> CUserBuffManager::GetBuffs(const BuffQuery& query) const {
    std::vector<const IQDTBuff*> buffs;
    ForEach(query, [&](const Held& held) { buffs.push_back(held.buff); });
    return buffs;
}

}  // namespace game
