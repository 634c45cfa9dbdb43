// Requests about the session itself: account, login and entering the game.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"

namespace game::SendHandle {

bool SendGS_ACCOUNT_CREATE_REQ();
bool SendGS_ACCOUNT_TRANLATE_REQ();
bool SendGS_ACCOUNT_COPY_REQ();
bool SendGS_ACCOUNT_LEAVE_REQ(std::int64_t userID);
bool SendGS_USER_DELETE_DEL_REQ(int serverID, std::uint64_t userID);
bool SendGS_LOGIN_REQ();
bool SendGS_LOGIN_RELOGIN_REQ();  // with the key of the last login
bool SendGS_LOGIN_CREATE_REQ(std::string_view nickname, std::uint64_t charImageID);
bool SendGS_BASE_INFOEX_REQ(eLoaderGroup_ENUM group, std::span<const EnumUserContents> contents);
bool SendGS_BASE_GAMESTART_REQ();
bool SendGS_SERVER_LIST_REQ();
bool SendGS_USER_PING_REQ();
// Each reason is sent once for each player and version.
bool SendGS_LOG_FUNNEL_REQ(std::int64_t reasonID, std::int64_t funnelVersion,
                           const std::vector<std::int64_t>& paramList = {},
                           const std::vector<std::string>& properties = {});
bool SendGS_LOG_PROFILE_REQ(int profilePos);

}  // namespace game::SendHandle
