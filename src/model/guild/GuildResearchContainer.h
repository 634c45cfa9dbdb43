// What the player's guild has researched, which grants it buffs, and what it can research now.
//     if (MyGuild::GuildResearchContainer().HasLearned(kind, level)) ...
#pragma once
#include <map>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_CONTRIBUTION;
struct INFO_GUILD_RESEARCH;
struct INFO_LAB;
}  // namespace proto

struct GuildResearchObj {
    explicit GuildResearchObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_LAB& record);
    bool Expired() const { return LV < 1; }
    std::int64_t KIND() const { return static_cast<std::int64_t>(ObjID::GetKIND(MyObjID)); }
    bool HasCompleted() const;  // there is no higher level

    const std::uint64_t MyObjID;  // a content id
    std::int32_t LV = 0;
};

struct DATA_BASE_INFO_GUILD_RESEARCH {  // describes the last level change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_RESEARCH;
    std::uint64_t ResearchID = 0;
    std::int32_t preLearnLV = 0, curLearnLV = 0;
    bool IsChange() const { return preLearnLV != curLearnLV; }
};

class GuildResearchContainer final
    : public TGuildContainer<GuildResearchContainer, std::uint64_t, GuildResearchObj, DATA_BASE_INFO_GUILD_RESEARCH> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_LAB& record);
    void SetResearch(const proto::INFO_GUILD_RESEARCH& record);

    Ptr<const GuildResearchObj> GetDataByKIND(std::int64_t kind) const;
    bool HasLearned(std::int64_t kind, std::int32_t level) const;
    ObjID GetOpenKIND(std::int32_t type) const;  // the research with its level; empty when there is nothing to research

    bool ShowKIND = false;  // for developers: windows show the number of each research

private:
    bool AllowDispatchEvent(DATA_BASE_INFO_GUILD_RESEARCH& event) override { return event.IsChange(); }
    void OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_GUILD_RESEARCH* event) override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<GuildResearchObj>& research,
                           DATA_BASE_INFO_GUILD_RESEARCH* event) override;

    std::map<std::int32_t, ObjID> m_open;  // by type
    std::int32_t m_levelBefore = 0;
};

// What members and allied guilds have contributed to the next level of a research.
struct GuildResearchContributeObj {
    explicit GuildResearchContributeObj(std::uint64_t kind) : MyObjID(kind) {}
    void SetData(const proto::INFO_GUILD_CONTRIBUTION& record);

    const std::uint64_t MyObjID;                                               // the research's kind
    HashMap<std::int64_t, std::int64_t> Contribution, ContributionByAlliance;  // how much of each resource
};
struct DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE;
};

class GuildResearchContributeContainer final
    : public TGuildContainer<GuildResearchContributeContainer, std::uint64_t, GuildResearchContributeObj,
                             DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_CONTRIBUTION& record);
    std::int64_t GetContribution(std::int64_t kind, std::int64_t resource) const;
    std::int64_t GetAllianceContribution(std::int64_t kind, std::int64_t resource) const;
    float GetLabProgressValue(std::int64_t kind, std::int32_t level) const;  // 1: complete

private:
    std::optional<DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE> CreateDispatchEvent() override { return {}; }
};

}  // namespace game
