// How buffs are shown: a list of effects, and a list of effects on certain kinds of content.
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
    // An effect on a target, both by content id. Without a row for its type or recipient, the row for a passive buff on
    // one's own side is used.
    const tagBUFFINFO* GetBUFFINFO(std::uint64_t buffEffectID, std::uint64_t buffTargetID,
                                   EnumBuffType type = EnumBuffType::Passive,
                                   EnumBuffRecipient recipient = EnumBuffRecipient::Own) const;

private:
    using EffectOnTarget = std::tuple<std::uint64_t, std::uint64_t, EnumBuffType, EnumBuffRecipient>;
    HashMap<EffectOnTarget, const tagBUFFINFO*> m_effectsOnTargets;
};

}  // namespace game
