// What members still have to donate, step by step, for a research or a building of their guild.
//     if (const auto project = FindProject(building)) …
//     const std::int64_t steps = StepsForGold(*project, held, COMMON_CONST_INFO::GUILD_DONATION_GOLD_MAX);
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {

struct GuildDonation {  // of one resource
    EnumResourcePoint resource{};
    std::int64_t needed = 0, given = 0;
    std::int64_t perStep = 0;  // amount that one donation gives
    bool IsComplete() const { return given >= needed; }
    std::int64_t StepsLeft() const;
};
struct GuildProject {
    EnumGuildContribution type{};
    std::vector<GuildDonation> donations;
    std::int64_t goldPerStep = 0;  // gold that replaces a step of any resource
};
std::optional<GuildProject> FindProject(std::int64_t research, std::int64_t level);
std::optional<GuildProject> FindProject(const ObjID& building);  // only while it is being built or upgraded

// How many steps to offer a member for gold at once: at least 1, even if he can't pay it, but 0 when nothing is left to
// give.
std::int64_t StepsForGold(const GuildProject& project, std::int64_t held, std::int64_t mostAtOnce);

}  // namespace game
