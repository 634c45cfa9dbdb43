// Requests about the mail box.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// Mails older than `mailID`; 0 for the newest.
bool SendGS_MAIL_INFO_REQ(std::int64_t mailID, EnumMailCategory category, std::int32_t reqCount);
bool SendGS_MAIL_RECEIVE_REWARD_REQ(const std::vector<std::int64_t>& list);    // one request at a time
void SendGS_MAIL_REPLAY_REQ(std::int64_t replayID, std::int64_t replayQDTID);  // downloads the replay from the web
bool SendGS_MAIL_SHARE_REQ(std::int64_t mailID, std::int32_t level, std::string_view name, TeamSide teamSide,
                           bool isWin, bool isRally);
bool SendGS_MAIL_SEND_REQ(const ObjID& id, std::string_view contents);
bool SendGS_MAIL_DELETE_REQ(const std::vector<std::int64_t>& list);
bool SendGS_MAIL_RECEIVER_SEARCH_REQ(std::string_view nickName);
bool SendGS_MAIL_DETAIL_INFO_REQ(std::int64_t mailID);
bool SendGS_MAIL_LOCK_STATE_UPSERT_REQ(std::int64_t mailID, std::int32_t state);
bool SendGS_MAIL_SHARE_GET_REQ(std::int64_t hostID, std::int64_t mailID, std::int64_t expireTime);
bool SendGS_MAIL_READFLAGS_UPSERT_REQ(const std::vector<std::int64_t>& list);
bool SendGS_MAIL_NEWFLAGS_GET_REQ();
bool SendGS_MAIL_INDIVIDUAL_SEND_REQ(std::uint64_t userID, std::string_view contents);

}  // namespace game::SendHandle
