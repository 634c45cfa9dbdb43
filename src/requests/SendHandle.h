// Every action of the player that the server must learn of. What can't leave now is dropped; the answer, if any comes,
// goes the way of all messages. Each function stands in the file of its family.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game {

struct SendHandle {
    // Session.cpp: account, login and the way into the game
    static void SendGS_ACCOUNT_CREATE_REQ();
    static void SendGS_ACCOUNT_TRANLATE_REQ();
    static void SendGS_ACCOUNT_COPY_REQ();
    static void SendGS_ACCOUNT_LEAVE_REQ(std::int64_t userID);
    static void SendGS_USER_DELETE_DEL_REQ(int serverID, std::uint64_t userID);
    static void SendGS_LOGIN_REQ();
    static void SendGS_LOGIN_RELOGIN_REQ();  // with the key of the last login
    static void SendGS_LOGIN_CREATE_REQ(std::string_view nickname, std::uint64_t charImageID);
    static void GS_BASE_INFOEX_REQ(eLoaderGroup_ENUM group, std::span<const EnumUserContents> contents);
    static void SendGS_BASE_GAMESTART_REQ();
    static void GS_SERVER_LIST_REQ();
    static void GS_USER_PING_REQ();
    // Each reason leaves once for a player and version.
    static void SendGS_LOG_FUNNEL_REQ(std::int64_t reasonID, std::int64_t funnelVersion,
                                      const std::vector<std::int64_t>& paramList = {},
                                      const std::vector<std::string>& properties = {});
    static void SendGS_LOG_PROFILE_REQ(int profilePos);

    // Chat.cpp
    static void SendGetChatRoomNickname();  // under which the player goes in each room

    // Field.cpp: the field map
    static void SendGS_FIELD_TASK_ACCELERATION_REQ(const ObjID& fieldTask, std::int64_t itemKind);

    // Inventory.cpp: what the player owns
    static void SendGS_INVEN_SELL_EQUIP_REQ(const ObjID& equipment);

    // Units.cpp
    static void SendGS_UNIT_STAT_ENHANCE_REQ(const std::vector<std::uint64_t>& stats, std::uint64_t unit,
                                             std::uint64_t level);
};

}  // namespace game
