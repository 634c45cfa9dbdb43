#include "model/buffs/CUserBuffManager.h"

#include "core/content/BuffValue.h"
#include "core/events/GameEventHandler.h"
#include "data/rows/CBuffHelper.h"
#include "data/tables/COMMON_BUFF_INFO.h"

namespace game {

Ptr<CUserBuffManager> CUserBuffManager::New() {
    return std::make_shared<CUserBuffManager>();
}

void CUserBuffManager::Grant(const BuffSource& source, std::span<const ObjID> skills) {
    std::vector<const IQDTBuff*> buffs;
    for (const ObjID& skill : skills) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
        if (buff && buff->GetBuffType() == EnumBuffType::Passive) buffs.push_back(buff);
    }
    auto& granted = m_grants[source];
    const bool changed = granted != buffs;
    granted = std::move(buffs);
    if (granted.empty()) m_grants.erase(source);
    if (changed) GameEventHandler::Instance().AddUpdatedEvent("UPDATE.USER_BUFF");
}

BuffValue CUserBuffManager::GetBuffValue(std::uint64_t targetID, std::uint64_t effectID,
                                         EnumBuffRecipient recipient) const {
    BuffValue sum;
    for (const auto& [source, buffs] : m_grants) {
        for (const IQDTBuff* const buff : buffs) {
            const std::uint64_t target = buff->GetBuffTarget();
            if (target != targetID && target != ObjID::MakeKIND(targetID, 0)) continue;
            if (buff->GetRecipient() == recipient) sum += CBuffHelper::GetBuffValue(buff->GetProperties(), effectID);
        }
    }
    return sum;
}

}  // namespace game
