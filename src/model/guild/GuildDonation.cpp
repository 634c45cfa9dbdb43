/*
 * Describes what members can donate to a research or to a building under work, and how many steps
 * gold can buy of it. Both FindProject functions pick the table row, the costs and a way to look
 * up what was given, and Make joins them into one GuildProject. StepsForGold then works on that
 * project alone, whichever kind it is.
 */
#include "model/guild/GuildDonation.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"

namespace game {

std::int64_t GuildDonation::StepsLeft() const {
    // Rounds up, since a last partial step is still a step: with 100 needed, 30 given and 20 per
    // step, (70 + 19) / 20 gives 4. The test of `perStep` also prevents a division by zero.
    return IsComplete() || perStep < 1 ? 0 : (needed - given + perStep - 1) / perStep;
}

template <class Row, class Given>
static GuildProject Make(EnumGuildContribution type, const Row& row, std::span<const ObjID> costs, const Given& given) {
    GuildProject project{.type = type, .goldPerStep = row.ConsumptionPerGoldDonation};
    for (const ObjID& cost : costs) {
        const auto step = std::ranges::find(row.ConsumptionsPerDonation, cost.ContentID(), &ObjID::ContentID);
        const bool hasStep = step != row.ConsumptionsPerDonation.end();
        // A cost without a matching step gets 0 per step, so StepsLeft reports nothing to donate
        // for it.
        project.donations.push_back({.resource = static_cast<EnumResourcePoint>(cost.KIND()),
                                     .needed = cost.Value1(),
                                     .given = given(static_cast<std::int64_t>(cost.KIND())),
                                     .perStep = hasStep ? step->Value1() : 0});
    }
    return project;
}
std::optional<GuildProject> FindProject(std::int64_t research, std::int64_t level) {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(research, level);
    if (!row) return std::nullopt;
    const auto given = [&](std::int64_t resource) {
        return MyGuild::GuildResearchContributeContainer().GetContribution(research, resource);
    };
    const std::vector<ObjID> costs(row->Consumptions.begin(), row->Consumptions.end());
    return Make(EnumGuildContribution::Lab, *row, costs, given);
}
std::optional<GuildProject> FindProject(const ObjID& id) {
    const auto& buildings = MyGuild::GuildBuildingContainer();
    const auto building = buildings.GetData(id);
    if (!building || !Util::IsInWorking(building->eStatus)) return std::nullopt;
    // During an upgrade this is the next level, and both the row and the costs must be taken for
    // it.
    const std::int32_t level = building->WorkingLevel();
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()), level);
    if (!row) return std::nullopt;
    const auto given = [&](std::int64_t resource) { return building->ContributeAmount(resource); };
    return Make(EnumGuildContribution::Construction, *row, buildings.GetConstructConsumptions(building->Kind(), level),
                given);
}

// Gold replaces food, iron and dollars. It buys one step of another resource if that one has the most steps left.
std::int64_t StepsForGold(const GuildProject& project, std::int64_t held, std::int64_t mostAtOnce) {
    using enum EnumResourcePoint;
    const auto isSold = [](const GuildDonation& donation) {
        return donation.resource == Food || donation.resource == Iron || donation.resource == Dollar;
    };
    std::int64_t left = 0;
    for (const GuildDonation& donation : project.donations) left += isSold(donation) ? donation.StepsLeft() : 0;
    // Of equal maxima the first is returned. With 3 steps of food and 5 of an unsold resource
    // left, gold can buy 3 + 1 = 4 steps.
    const auto most = std::ranges::max_element(project.donations, {}, &GuildDonation::StepsLeft);
    if (most != project.donations.end() && !isSold(*most) && most->StepsLeft() > 0) ++left;
    const std::int64_t paid = std::min(held, mostAtOnce) / std::max<std::int64_t>(project.goldPerStep, 1);
    // With 500 held, at most 300 at once and 100 per step, 3 steps result if that many are left.
    // The lower bound gives 1 even if the gold doesn't cover a step. No steps left must be handled
    // apart, as clamp needs bounds in order.
    return left == 0 ? 0 : std::clamp<std::int64_t>(paid, 1, left);
}

}  // namespace game
