// Events in which guilds fight invaders. In the defence, a guild's tier determines the rounds that it plays, and how
// far it gets determines its next tier. A raid has rounds of its own.
#pragma once
#include <vector>

#include "data/tables/base/COMMON_GUILD_INVADER_EVENT_INFO.h"

namespace game {

struct DefenseTierRow : gen::COMMON_GUILD_INVADER_EVENT_INFO_DEFENSETIER {
    std::uint32_t DowngradeRequireRANK() const;  // the last round after which the tier falls; 0 when there is none
};

class COMMON_GUILD_INVADER_EVENT_INFO final : public gen::COMMON_GUILD_INVADER_EVENT_INFO<DefenseTierRow> {
public:
    std::vector<const tagRANK*> GetDefenseTierRankList(std::int64_t Tier) const;  // in the order of play
    std::vector<ObjID> GetDefenseTierRewardMerged(std::int64_t Tier) const;       // of all its rounds together
};

}  // namespace game
