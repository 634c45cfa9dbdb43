/*
 * Follows a defence tier's chain of rounds from BeginRANK over each NextKIND to EndRANK.
 * DowngradeRequireRANK and GetDefenseTierRewardMerged both work on the list that
 * GetDefenseTierRankList makes, so an unknown tier gives them 0 and an empty list.
 */
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"

#include <algorithm>

namespace game {

std::uint32_t DefenseTierRow::DowngradeRequireRANK() const {
    std::uint32_t last = 0;
    for (const auto* const round : COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetDefenseTierRankList(KIND)) {
        // This finds the round just before StayRequireRANK: in the chain 11, 12, 13 with
        // StayRequireRANK 13 it is 12. If no round of the tier leads there, 0 remains.
        if (round->NextKIND == StayRequireRANK) last = static_cast<std::uint32_t>(round->KIND);
    }
    return last;
}

std::vector<const COMMON_GUILD_INVADER_EVENT_INFO::tagRANK*> COMMON_GUILD_INVADER_EVENT_INFO::GetDefenseTierRankList(
    std::int64_t Tier) const {
    constexpr std::size_t kMostRounds = 300;  // in case a chain of rounds never ends
    std::vector<const tagRANK*> rounds;
    const tagDEFENSETIER* const tier = GetDEFENSETIER(Tier);
    const tagRANK* round = tier ? GetRANK(tier->BeginRANK) : nullptr;
    while (round && rounds.size() < kMostRounds) {
        rounds.push_back(round);
        // The end is checked after the round is added, so EndRANK itself is in the list.
        round = round->KIND == tier->EndRANK ? nullptr : GetRANK(round->NextKIND);
    }
    return rounds;
}

std::vector<ObjID> COMMON_GUILD_INVADER_EVENT_INFO::GetDefenseTierRewardMerged(std::int64_t Tier) const {
    std::vector<ObjID> merged;
    for (const tagRANK* const round : GetDefenseTierRankList(Tier)) {
        for (const ObjID& reward : round->Rewards) {
            if (reward.Value1() == 0) continue;
            const auto same = std::ranges::find(merged, reward.ContentID(), &ObjID::ContentID);
            if (same == merged.end()) {
                merged.emplace_back(reward.ContentID(), reward.Value1());
            } else {
                // Amounts add up at the place of the first: 100 and later 50 of one reward become
                // a single entry of 150.
                same->SetValue1(same->Value1() + reward.Value1());
            }
        }
    }
    return merged;
}

}  // namespace game
