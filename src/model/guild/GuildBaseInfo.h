// What a guild shows of itself: the player's own, another one that he looks at, or a row in a list of guilds.
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct GS_USER_RECOMMEND_GUILD_NFY;
struct INFO_GUILD_ALLIANCE_DESC;
struct INFO_GUILD_ALLIANCE_GROUP;
struct INFO_GUILD_BASE;
struct INFO_GUILD_LIST;
}  // namespace proto

struct GuildBaseInfoObj {
    struct AllianceData {
        ObjID GuildID;  // empty: there is no such guild
        std::string NickName;
        std::int32_t Nationality = 0;
        std::int64_t Mark = 0;
    };

    GuildBaseInfoObj() = default;
    template <class Record>
    explicit GuildBaseInfoObj(const Record& record) {
        SetData(record);
    }
    void SetData(const proto::INFO_GUILD_BASE& record);
    void SetData(const proto::INFO_GUILD_LIST& record);
    void SetData(const proto::GS_USER_RECOMMEND_GUILD_NFY& record);
    void SetData(const proto::INFO_GUILD_ALLIANCE_GROUP& record);  // its place in the alliance

    std::string LanguageUIText() const;
    std::string NationalNameUI() const;
    bool IsGuildRelation(std::uint64_t databaseID) const;  // whether it is this guild's parent or child in the alliance

    ObjID MyObjID;
    std::string GuildName, GuildNick, GuildDesc;
    std::int64_t Level = 0, Exp = 0;
    std::int64_t GuildMark = 0;  // see data/shown/GuildMark.h
    std::int32_t SymbolColor = 0;
    EnumGuildJoinType JoinType{};
    std::int32_t JoinLevel = 0;  // castle level that a new member needs
    std::int64_t JoinPower = 0;
    std::int64_t BattlePower = 0;
    std::int64_t RebuildPoint = 0;
    std::int64_t RebuildPointTime = 0;  // seconds of game time, from which the next point is counted
    std::int64_t GuildCash = 0, GuildCapital = 0;
    std::int32_t Language = 0;  // 0: all languages
    std::int32_t Nationality = 0;
    std::int64_t Created = 0;  // the server's time in milliseconds
    std::string MasterName;
    ObjID MasterID;
    // For the player's own guild, ask GuildManager::GetMemberCap and GetMemberCount.
    std::int32_t MemberCap = 0, MemberCount = 0;

    std::int64_t AllianceID = 0;
    EnumAllianceDepth MyAllianceDepth = EnumAllianceDepth::Depth_1;
    AllianceData ParentGuild;
    std::vector<AllianceData> ChildGuilds;
};

struct DATA_BASE_INFO_GUILD_BASE_INFO {  // of any guild that the player asked for
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_BASE_INFO;
    GuildBaseInfoObj GuildInfo;
};

}  // namespace game
