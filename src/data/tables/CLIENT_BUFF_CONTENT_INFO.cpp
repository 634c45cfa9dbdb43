/*
 * Indexes the rows by effect, target, type and recipient on loading, so that a lookup needs at
 * most three probes of the map, from the exact key to the most general one. The index points at
 * the table's rows, so it has to be rebuilt when they are loaded anew.
 */
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"

namespace game {

bool CLIENT_BUFF_CONTENT_INFO::PostLoad() {
    m_effectsOnTargets.clear();
    for (const tagBUFFINFO& info : GetBUFFINFO()) {
        if (info.BuffEffectID.IsEmpty()) continue;
        m_effectsOnTargets.emplace(
            {info.BuffEffectID.ContentID(), info.BuffTarget.ContentID(), info.Type, info.Recipient}, &info);
    }
    return true;
}

const CLIENT_BUFF_CONTENT_INFO::tagBUFFINFO* CLIENT_BUFF_CONTENT_INFO::GetBUFFINFO(std::uint64_t buffEffectID,
                                                                                   std::uint64_t buffTargetID,
                                                                                   EnumBuffType type,
                                                                                   EnumBuffRecipient recipient) const {
    // The type is given up before the recipient: a passive row for the wanted recipient beats a
    // passive one for one's own side. A row of the wanted type for one's own side isn't tried.
    const EffectOnTarget keys[] = {{buffEffectID, buffTargetID, type, recipient},
                                   {buffEffectID, buffTargetID, EnumBuffType::Passive, recipient},
                                   {buffEffectID, buffTargetID, EnumBuffType::Passive, EnumBuffRecipient::Own}};
    for (const EffectOnTarget& key : keys) {
        const auto info = m_effectsOnTargets.find(key);
        if (info != m_effectsOnTargets.end()) return info->second;
    }
    return nullptr;
}

}  // namespace game
