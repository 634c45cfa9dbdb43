/*
 * Holds two stores: the levels the guild has finished, and what has been given towards the next
 * ones. A finished level passes through the hooks, which hand its skills to MyGuild::Grant and
 * note the level change for the event. Beside the levels, SetResearch keeps one open research for
 * each type, which GetOpenKIND checks against the finished levels. The two stores use different
 * keys: content ids for finished research, plain kinds for contributions.
 */
#include "model/guild/GuildResearchContainer.h"

#include <utility>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildResearchContainer, std::uint64_t, GuildResearchObj,
                                    DATA_BASE_INFO_GUILD_RESEARCH>;
template class TDefaultObjContainer<GuildResearchContributeContainer, std::uint64_t, GuildResearchContributeObj,
                                    DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE>;

static std::uint64_t IDOf(std::int64_t kind) {
    return ObjID::MakeContentID(EnumCategory::GuildLab, kind);
}

// Finished research

void GuildResearchObj::SetData(const proto::INFO_LAB& record) {
    Take(LV, record.LV());
}
bool GuildResearchObj::HasCompleted() const {
    // A maximum of 0 means that no levels are known for this kind, and such a research never
    // counts as completed. With a maximum of 5, level 4 is not completed and level 5 is.
    const std::int64_t max = COMMON_GUILD_RESEARCH_INFO::Instance().GetMaxLevel(KIND());
    return max != 0 && LV >= max;
}

std::uint64_t GuildResearchContainer::ExportObjID(const proto::INFO_LAB& record) {
    return IDOf(record.KIND());
}
void GuildResearchContainer::SetResearch(const proto::INFO_GUILD_RESEARCH& record) {
    Upsert(record.Research());
    std::map<std::int32_t, ObjID> open;
    for (const auto& research : record.OpenedResearch()) {
        // If two open researches share a type, the later record replaces the earlier.
        open[research.Type()] = ObjID(IDOf(research.KIND()), research.LV());
    }
    // AllowDispatchEvent refuses events without a level change, so a change in the open list alone
    // has to be announced here. The new map is copied in, not moved, because it is still needed
    // for the comparison with the old one.
    if (std::exchange(m_open, open) != open) GameEventHandler::Instance().AddUpdatedEvent(DefaultEventID());
}

Ptr<const GuildResearchObj> GuildResearchContainer::GetDataByKIND(std::int64_t kind) const {
    return GetData(IDOf(kind));
}
bool GuildResearchContainer::HasLearned(std::int64_t kind, std::int32_t level) const {
    const auto research = GetDataByKIND(kind);
    return research && research->LV >= level;
}
ObjID GuildResearchContainer::GetOpenKIND(std::int32_t type) const {
    const auto open = m_open.find(type);
    if (open == m_open.end()) return {};
    const auto research = GetData(open->second.ContentID());
    // The open entry can name a research that is already at its top level, and then there is
    // nothing left to do for this type. One that hasn't been learned at all is returned as it
    // stands.
    return research && research->HasCompleted() ? ObjID() : open->second;
}

void GuildResearchContainer::OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_GUILD_RESEARCH*) {
    const auto known = GetData(id);
    // Saved now because the object holds the new level by the time of the post hook. An unknown
    // research counts as level 0, so learning its first level is a change from 0 to 1.
    m_levelBefore = known ? known->LV : 0;
}
void GuildResearchContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                               const Ptr<GuildResearchObj>& research,
                                               DATA_BASE_INFO_GUILD_RESEARCH* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    const auto* const row = result == eObjContainerProcess::PostUpserted
                                ? COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(research->KIND(), research->LV)
                                : nullptr;
    // A removed research, or a level without a table row, passes an empty list.
    MyGuild::Grant(ObjID(id), row ? row->Skills : List<ObjID>());
    // Written only when the level differs, so an unchanged research can't overwrite an earlier
    // change of the same batch: after A goes from 2 to 3 and B stays at 4, the event still tells
    // of A.
    if (event && research->LV != m_levelBefore) *event = {id, m_levelBefore, research->LV};
}

// Contributions to the next level

void GuildResearchContributeObj::SetData(const proto::INFO_GUILD_CONTRIBUTION& record) {
    // A record covers one resource, so the maps fill up over several records. A value replaces the
    // old one and isn't added: 100 followed by 120 leaves 120.
    Contribution[record.KIND()] = record.Value();
    ContributionByAlliance[record.KIND()] = record.SupportedValue();
}
std::uint64_t GuildResearchContributeContainer::ExportObjID(const proto::INFO_GUILD_CONTRIBUTION& record) {
    return static_cast<std::uint64_t>(record.LabKIND());
}

static std::int64_t AmountOf(const HashMap<std::int64_t, std::int64_t>& amounts, std::int64_t resource) {
    const auto found = amounts.find(resource);
    return found == amounts.end() ? 0 : found->second;
}
std::int64_t GuildResearchContributeContainer::GetContribution(std::int64_t kind, std::int64_t resource) const {
    const auto given = GetData(static_cast<std::uint64_t>(kind));
    return given ? AmountOf(given->Contribution, resource) : 0;
}
std::int64_t GuildResearchContributeContainer::GetAllianceContribution(std::int64_t kind, std::int64_t resource) const {
    const auto given = GetData(static_cast<std::uint64_t>(kind));
    return given ? AmountOf(given->ContributionByAlliance, resource) : 0;
}
float GuildResearchContributeContainer::GetLabProgressValue(std::int64_t kind, std::int32_t level) const {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(kind, level);
    if (!row || row->Consumptions.empty()) return 0;
    float sum = 0;
    for (const ObjID& price : row->Consumptions) {
        const std::int64_t given = GetContribution(kind, static_cast<std::int64_t>(price.KIND()));
        // Each resource adds its given share, and the sum is divided by the number of prices. With
        // 50 of 100 and 50 of 50 given, that is (0.5 + 1) / 2 = 0.75. The test for a price above 0
        // avoids a division by zero.
        if (given > 0 && price.Value1() > 0) sum += static_cast<float>(given) / static_cast<float>(price.Value1());
    }
    return sum / static_cast<float>(row->Consumptions.size());
}

}  // namespace game
