// The player's guild: what it is, and a content for each kind of thing it has (GuildContents.def).
//     MyGuild::GuildMemberContainer().GetData(userID)
//     MyGuild::BaseInfo().GuildNick
// Without a guild all of it is empty. Whoever joins, leaves or enters the game gets a new one.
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
struct DATA_BASE_INFO_GUILD_NEW_SET {  // the player has joined it, and all of it is there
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

    // Whether news are about the player's guild, and not about one that he has just left. Some don't say whose: 0.
    static bool Is(std::int64_t databaseID) {
        return Exists() && (databaseID == 0 || databaseID == GuildID().Value1());
    }

    static void Clear();                                  // User::GuildID tells already which is next
    static void SetData(const proto::INFO_GUILD& guild);  // adds to what is there
    static void SetMembers(const proto::List<proto::INFO_GUILD_MEMBER>& members);

    static void SetResearch(const proto::INFO_GUILD_RESEARCH* research);  // and what was given for more
    static void SetGifts(std::span<const std::uint8_t> packed);           // new ones

    // These do nothing without a guild: a message about the last one may still be under way.
    static void ModifyBaseInfo(const std::function<void(GuildBaseInfoObj&)>& change);
    static void SetRebuildPoint(std::int64_t point, std::int64_t time);
    static void SetAllianceData(const proto::INFO_GUILD_ALLIANCE_GROUP& group);
    static void ChangeMaster(const ObjID& from, const ObjID& to);

    static std::string GetRankName(EnumGuildMemberRank rank);  // the guild's own, or the common one

    // The guild's buffs. A source says what it grants now; each of the two keeps buffs of its type.
    static void Grant(const ObjID& source, std::span<const ObjID> skills = {});
    static const CUserBuffManager& BuffManager();      // for all members
    static const CUserBuffManager& AreaBuffManager();  // for those whose base lies in the guild's region

    struct {
        std::shared_ptr<const GuildBaseInfoObj> Guild;
        int InfoIndex = 0;  // for CLIENT_GUILD_INFO::GetRecommendTextKey
    } Recommended;          // GuildManager.h

private:
    friend TSingleton;
    MyGuild();
    ~MyGuild() override;
    void OnCreateSingleton() override;
    void OnDestroySingleton() override;
    void OnDispatchGameEvent(std::string_view eventID, const EventParam& param);
    static void GrantCityBuffs();  // of those that the guild holds, or its alliance

    struct Contents;
    std::unique_ptr<Contents> m_contents;
};

}  // namespace game
