// The buildings of the player's guild on the field map, what they cost, and the land that they claim for the guild.
//     if (const auto headquarters = MyGuild::GuildBuildingContainer().GuildHeadQuarter()) ...
//     const auto price = MyGuild::GuildBuildingContainer().GetConsumptions(EnumGuildBuildingKind::Turret, 1);
#pragma once
#include <vector>

#include "core/FieldCell.h"
#include "core/content/GuildBuildingKind.h"
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_GUILD_BUILDING;
struct INFO_GUILD_BUILDING_DESC_OUTPOST;
struct INFO_GUILD_CONTRIBUTION;
}  // namespace proto

using GuildContributions = HashMap<std::int64_t, std::int64_t>;  // amounts by resource

struct GuildBuildingObj {
    explicit GuildBuildingObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_BUILDING& record);
    void ModifyContribution(const proto::List<proto::INFO_GUILD_CONTRIBUTION>& contributions);
    bool Expired() const { return eStatus == EnumGuildBuildingStatus::Destroyed; }

    EnumGuildBuildingKind Kind() const { return static_cast<EnumGuildBuildingKind>(MyObjID.KIND()); }
    std::int32_t WorkingLevel() const {  // the level that members contribute to
        return Level + (eStatus == EnumGuildBuildingStatus::Upgrading);
    }
    bool HasOpenArea() const { return Util::IsInFieldActive(eStatus) && AreaFunctionOpen; }
    std::int64_t ContributeAmount(std::int64_t resource) const;
    std::int64_t GetCurrentContribution() const;  // of all resources together

    const ObjID MyObjID;
    ObjID GuildID;
    std::int32_t Level = 0;
    std::int32_t PosX = 0, PosY = 0;
    EnumGuildBuildingStatus eStatus{};
    GuildContributions Contribution;  // what members gave for its construction or upgrade
    bool AreaFunctionOpen = true;     // members can use its land
    CellRect AreaRect;                // land that it claims, or only its own ground; empty while it isn't active
    CellRect AreaRectConst;           // the same, whether it is active or not

    struct {
        std::int64_t HP = 0, HPMAX = 0;
    } outpostInfo;  // only for buildings that can be attacked
    struct {
        std::int64_t KIND = 0, Total = 0, Collected = 0;
        std::int64_t Remain() const { return Collected > Total ? 0 : Total - Collected; }
    } resourceInfo;  // only for buildings that members gather from
};

struct DATA_BASE_INFO_GUILD_BUILDING {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_BUILDING;
    struct SimpleInfo {
        bool IsRemoved = false;
        std::int32_t Level = 0;
        EnumGuildBuildingStatus Status{};
        GuildContributions Contribution;
    };
    void SetPrev(const GuildBuildingObj* building);
    void SetCurr(const GuildBuildingObj* building, bool removed);

    HashMap<ObjID, SimpleInfo> dicPrevData, dicCurrData;  // before and after the whole batch
};
struct DATA_BASE_INFO_GUILD_BUILDING_STATUS {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_BUILDING_STATUS;
    struct ChangedInfo {
        EnumGuildBuildingStatus PrevStatus{}, CurrStatus{};  // PrevStatus None: the building is new
    };
    HashMap<ObjID, ChangedInfo> dicChangedData;
};

class GuildBuildingContainer final
    : public TGuildContainer<GuildBuildingContainer, ObjID, GuildBuildingObj, DATA_BASE_INFO_GUILD_BUILDING> {
public:
    using Building = Ptr<const GuildBuildingObj>;
    static ObjID ExportObjID(const proto::INFO_GUILD_BUILDING& record);

    Index<EnumGuildBuildingKind>::IDs GetCollectionByKIND(EnumGuildBuildingKind kind) const {
        return m_byKind->GetValues(kind);
    }
    std::vector<Building> GetRegionBuildings() const;  // buildings that claim land for the guild
    Building GuildHeadQuarter() const;                 // null without one
    int GetCountInField(EnumGuildBuildingKind kind) const;
    int GetConstructingCount() const;         // being built or upgraded
    int GetConstructingHarvestCount() const;  // the same, but only buildings that members gather from

    // Buildings whose land isn't connected to the headquarters, or wouldn't be if the building `without` were gone.
    std::vector<ObjID> CollectUnConnectedBuildings(const ObjID& without = {}) const;

    // What one more building of the kind costs the guild, and what its members contribute to build it up to a level.
    // Both grow with the number of such buildings.
    std::vector<ObjID> GetConsumptions(EnumGuildBuildingKind kind, std::int32_t level) const;
    std::vector<ObjID> GetConstructConsumptions(EnumGuildBuildingKind kind, std::int32_t level) const;
    std::int64_t GetTotalContribution(const GuildBuildingObj& building) const;  // total needed for its current work
    float GetConstructionProgressValue(const ObjID& id) const;                  // 1: complete

    void ModifyHP(const ObjID& id, const proto::INFO_GUILD_BUILDING_DESC_OUTPOST* record);
    void ModifyContribution(const ObjID& id, const proto::List<proto::INFO_GUILD_CONTRIBUTION>& contributions);

    bool Limitless = false;  // the guild may have any number of buildings of each kind

private:
    bool VerifyData(const GuildBuildingObj& building) const override;
    bool AllowDispatchEvent(DATA_BASE_INFO_GUILD_BUILDING& event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildBuildingObj>& building,
                           DATA_BASE_INFO_GUILD_BUILDING* event) override;
    void OnPostWork(eObjContainerMethod method) override;

    Index<EnumGuildBuildingKind> m_byKind{this, [](const GuildBuildingObj& building) { return building.Kind(); }};
};

}  // namespace game
