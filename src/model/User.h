// The account of the logged-in player, with a content for each kind of thing that the player owns (Contents.def).
//     User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, price)
//     User::Instance().GuildID
// It is empty until the player enters the game. A reboot destroys it, and the next use creates it anew.
#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>

#include "core/ObjID.h"
#include "core/TSingleton.h"
#include "core/time/Time.h"

namespace game {
#define CONTENT(name) class name;
#include "model/Contents.def"
#undef CONTENT
struct CommanderRow;
namespace proto {
struct INFO_GAMEOBJECT;
struct INFO_GUILD;
}  // namespace proto

class User final : public TSingleton<User> {
public:
#define CONTENT(name) static game::name& name();
#include "model/Contents.def"
#undef CONTENT

    static game::ObjID ObjID();
    static std::int64_t UserID();
    static std::string UserName();  // the name that all players see

    // The player's level and points, each with its maximum.
    static int UserLevel();
    static std::int64_t UserExp();
    static std::int64_t UserMaxExp();
    static std::int64_t UserHaviorPoint();
    static std::int64_t UserMaxHaviorPoint();
    static std::int64_t UserRankExp();
    static const CommanderRow* CommanderQDTCurLv();   // null without such a row
    static const CommanderRow* CommanderQDTNextLv();  // at the last level, the row of that level
    static std::int64_t GetResourcePointCapacity(EnumResourcePoint kind);

    static int CastleLevel();  // 0 without a castle
    static int GetCastleLevel() {
        return std::max(1, CastleLevel());
    }

    // The position of the player's base on the field map.
    void SetIsleData(const proto::INFO_GAMEOBJECT& base);
    game::ObjID IsleObjID;
    std::int32_t PosX = 0, PosY = 0;

    void SetGuildData(const proto::INFO_GUILD& guild);
    static std::int64_t GuildDBID() {
        return Instance().GuildID.Value1();
    }
    static std::uint64_t GuildContentID() {
        return Instance().GuildID.ContentID();
    }
    game::ObjID GuildID;  // empty without a guild

    std::int64_t LoginGameTimeMS = 0, LoginRealTimeMS = 0;
    std::int64_t UserCreateTime = 0;
    std::int64_t ServerCreateTime = 0;   // seconds since 1970
    DateTime GetServerCreateDateTime();  // keeps the first value of ServerCreateTime that it sees
    std::int64_t ChronicleStartTime = 0, ChronicleTimePer = 0, UserChronicleJoinTime = 0;

private:
    friend TSingleton;
    User();
    ~User() override;

    struct Contents;
    std::unique_ptr<Contents> m_contents;
    DateTime m_serverCreateDateTime;
};

}  // namespace game
