// The alliance of the player's guild: a tree of guilds, and applications to join it above or below that guild.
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
    void Set(const proto::INFO_GUILD_ALLIANCE_GROUP& group);  // also raises the change event

    bool IsAllianceGuild(std::uint64_t databaseID) const;
    int GetMyDepth() const;  // how many levels of guilds there are below the player's

    bool IsNeedRefresh = false;  // the alliance has changed since its data last came

private:
    HashMap<ObjID, std::vector<ObjID>> m_children;  // by parent guild
};

struct GuildAllianceJoinApplyObj {
    explicit GuildAllianceJoinApplyObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_ALLIANCE_APPLY& record);

    const std::uint64_t MyObjID;  // database id of the guild that applies
    ObjID SendID, RecvID;
    EnumGuildAlliancApplyType ApplyType{};  // whether the applicant becomes the other guild's parent or its child
    std::string Name;
};

struct DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY;
    bool removed = false;  // whether the last change of a batch was a removal
    void SetCurr(const GuildAllianceJoinApplyObj*, bool isRemoved) { removed = isRemoved; }
};

class GuildAllianceJoinApplyContainer final
    : public TGuildContainer<GuildAllianceJoinApplyContainer, std::uint64_t, GuildAllianceJoinApplyObj,
                             DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_ALLIANCE_APPLY& record);
    EnumGuildAlliancApplyType GetAllianceApplyType(const ObjID& guildID) const;  // DONE: the guild hasn't applied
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
    std::vector<std::int32_t> LayerIndexList;  // only in a list
    ObjID TargetGuildID;                       // only in a search result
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
