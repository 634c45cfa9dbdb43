// The player's guild: its basic data, and a content for each kind of thing that it has (GuildContents.def).
//     MyGuild::GuildMemberContainer().GetData(userID)
//     MyGuild::BaseInfo().GuildNick
// Everything is empty without a guild, and created anew when the player joins or leaves one, or enters the game.
#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>

#include "core/ObjID.h"
#include "core/TSingleton.h"
#include "events/GameEvent.h"

namespace game {
#define CONTENT(name) class name;
#include "model/guild/GuildContents.def"
#undef CONTENT
class CUserBuffManager;
class EventParam;
struct GuildBaseInfoObj;
namespace proto {
template <class T>
class List;
struct INFO_GUILD;
struct INFO_GUILD_ALLIANCE_GROUP;
struct INFO_GUILD_MEMBER;
struct INFO_GUILD_RESEARCH;
}  // namespace proto

struct DATA_BASE_INFO_GUILD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD;
    ObjID PrevGuildID, GuildID;
};
struct DATA_BASE_INFO_GUILD_NEW_SET {  // the player has joined a guild, and all its data has arrived
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_NEW_SET;
    ObjID GuildID;
};
struct DATA_BASE_INFO_GUILD_REBUILD_POINT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_REBUILD_POINT;
    std::int64_t nPrevPoint = 0, nCurrPoint = 0;
};

class MyGuild final : public TSingleton<MyGuild> {
public:
#define CONTENT(name) static game::name& name();
#include "model/guild/GuildContents.def"
#undef CONTENT

    static const GuildBaseInfoObj& BaseInfo();
    static ObjID GuildID();  // empty without a guild
    static bool Exists() {
        return !GuildID().IsEmpty();
    }

    // Whether a message is about the player's guild, not one that he has just left. 0: the message doesn't say.
    static bool Is(std::int64_t databaseID) {
        return Exists() && (databaseID == 0 || databaseID == GuildID().Value1());
    }

    static void Clear();                                  // User::GuildID must already name the next guild
    static void SetData(const proto::INFO_GUILD& guild);  // adds to the existing data
    static void SetMembers(const proto::List<proto::INFO_GUILD_MEMBER>& members);

    static void SetResearch(const proto::INFO_GUILD_RESEARCH* research);  // and contributions to the next level
    static void SetGifts(std::span<const std::uint8_t> packed);           // adds new gifts

    // These do nothing without a guild, since a message about the last one may still arrive.
    static void ModifyBaseInfo(const std::function<void(GuildBaseInfoObj&)>& change);
    static void SetRebuildPoint(std::int64_t point, std::int64_t time);
    static void SetAllianceData(const proto::INFO_GUILD_ALLIANCE_GROUP& group);
    static void ChangeMaster(const ObjID& from, const ObjID& to);

    static std::string GetRankName(EnumGuildMemberRank rank);  // the guild's own name for it, or the default one

    // The guild's buffs. Grant replaces what the source granted before; each manager keeps the buffs of its type.
    static void Grant(const ObjID& source, std::span<const ObjID> skills = {});
    static const CUserBuffManager& BuffManager();      // for all members
    static const CUserBuffManager& AreaBuffManager();  // for those whose base lies in the guild's region

    struct {
        std::shared_ptr<const GuildBaseInfoObj> Guild;
        int InfoIndex = 0;  // for CLIENT_GUILD_INFO::GetRecommendTextKey
    } Recommended;          // see GuildManager.h

private:
    friend TSingleton;
    MyGuild();
    ~MyGuild() override;
    void OnCreateSingleton() override;
    void OnDestroySingleton() override;
    void OnDispatchGameEvent(std::string_view eventID, const EventParam& param);
    static void GrantCityBuffs();  // of cities that the guild or its alliance holds

    struct Contents;
    std::unique_ptr<Contents> m_contents;
};

}  // namespace game
