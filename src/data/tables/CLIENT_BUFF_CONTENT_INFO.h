// How buffs are shown: the effects that they can have, and each effect on one kind of content.
#pragma once
#include <cstdint>
#include <tuple>

#include "core/Enums.h"
#include "core/containers/HashMap.h"
#include "data/tables/base/CLIENT_BUFF_CONTENT_INFO.h"

namespace game {

class CLIENT_BUFF_CONTENT_INFO final : public gen::CLIENT_BUFF_CONTENT_INFO {
public:
    using gen::CLIENT_BUFF_CONTENT_INFO::GetBUFFEFFECT;
    using gen::CLIENT_BUFF_CONTENT_INFO::GetBUFFINFO;

    bool PostLoad() override;

    const tagBUFFEFFECT* GetBUFFEFFECT(std::uint64_t buffEffectID) const { return GetBUFFEFFECT(ObjID(buffEffectID)); }
    // An effect on a target, both by content id. What has no row for its type or recipient is shown like a passive buff
    // of one's own.
    const tagBUFFINFO* GetBUFFINFO(std::uint64_t buffEffectID, std::uint64_t buffTargetID,
                                   EnumBuffType type = EnumBuffType::Passive,
                                   EnumBuffRecipient recipient = EnumBuffRecipient::Own) const;

private:
    using EffectOnTarget = std::tuple<std::uint64_t, std::uint64_t, EnumBuffType, EnumBuffRecipient>;
    HashMap<EffectOnTarget, const tagBUFFINFO*> m_effectsOnTargets;
};

}  // namespace game
