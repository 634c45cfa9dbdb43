// The alliance of the player's guild: a tree of guilds, and who wants to be above or below his own.
#pragma once
#include <string>
#include <vector>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct GS_ALLIANCE_LIST_ACK;
struct GS_ALLIANCE_SEARCH_ACK;
struct INFO_GUILD_ALLIANCE_APPLY;
struct INFO_GUILD_ALLIANCE_GROUP;
}  // namespace proto

class GuildAllianceGroupContainer final {
public:
    static Ptr<GuildAllianceGroupContainer> New();
    void Set(const proto::INFO_GUILD_ALLIANCE_GROUP& group);  // tells of it

    bool IsAllianceGuild(std::uint64_t databaseID) const;
    int GetMyDepth() const;  // how many levels of guilds there are below the player's

    bool IsNeedRefresh = false;  // it has changed since the player last asked

private:
    HashMap<ObjID, std::vector<ObjID>> m_children;  // of each guild in the alliance
};

struct GuildAllianceJoinApplyObj {
    explicit GuildAllianceJoinApplyObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_ALLIANCE_APPLY& record);

    const std::uint64_t MyObjID;  // the database id of the guild that asks
    ObjID SendID, RecvID;
    EnumGuildAlliancApplyType ApplyType{};  // what it wants to be for the other one
    std::string Name;
};

struct DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY;
    bool removed = false;  // of a batch, the last
    void SetCurr(const GuildAllianceJoinApplyObj*, bool isRemoved) { removed = isRemoved; }
};

class GuildAllianceJoinApplyContainer final
    : public TGuildContainer<GuildAllianceJoinApplyContainer, std::uint64_t, GuildAllianceJoinApplyObj,
                             DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_ALLIANCE_APPLY& record);
    EnumGuildAlliancApplyType GetAllianceApplyType(const ObjID& guildID) const;  // DONE: it hasn't asked
};

// A page of the list of alliances, or of a search

struct GuildData {
    ObjID GuildID;
    std::string NickName;
    std::int32_t Nationality = 0;
    std::int64_t Mark = 0;
    std::int32_t CellIndex = 0;  // on the map of alliances
    std::int64_t AllianceBattlePower = 0, AllianceID = 0;
    std::int32_t Depth = 0;
    ObjID ParentID;
    std::vector<ObjID> ChildIDs;
};
struct AllianceListData {
    explicit AllianceListData(const proto::GS_ALLIANCE_LIST_ACK& message);
    explicit AllianceListData(const proto::GS_ALLIANCE_SEARCH_ACK& message);

    std::int64_t RefreshTime = 0;
    std::int32_t CurLayerIndex = 0;
    std::vector<GuildData> AllianceList;
    std::vector<std::int32_t> LayerIndexList;  // of a list
    ObjID TargetGuildID;                       // of a search
};

struct DATA_BASE_INFO_GUILD_ALLIANCE_LIST {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_LIST;
    AllianceListData CashData;
};
struct DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST;
    AllianceListData CashData;
};

}  // namespace game
