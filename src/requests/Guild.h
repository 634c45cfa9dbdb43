// Requests about guilds and their alliances.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// Declares one function per guild or alliance request, so that a caller passes plain values and
// never handles the request type itself. Each returns a bool and takes no callback or output
// parameter, so the server's answer has to reach the client by another path. Ids and lists come in
// by const reference and text as string_view: the caller owns them and must keep them alive during
// the call. Many neighbouring parameters share a type, so the compiler won't notice two swapped
// arguments.
bool SendGS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(const ObjID& guildID);
bool SendGS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(const ObjID& guildID);
// The sender's id comes first and the receiver's second, in the refuse request and the WORLDWAR
// variant too. Both are ObjID, so a swapped call compiles and reverses the direction of the
// application.
bool SendGS_ALLIANCE_APPLY_ASSIGN_REQ(const ObjID& sendID, const ObjID& recvID);
bool SendGS_ALLIANCE_REFUSE_APPLY_REQ(const ObjID& sendID, const ObjID& recvID);
bool SendGS_ALLIANCE_INFO_REFRESH_REQ();
bool SendGS_ALLIANCE_QUIT_REQ();
bool SendGS_ALLIANCE_KICK_REQ(const ObjID& targetGuildID);
// The index is 32 bits wide and the time 64. If they are swapped, the implicit conversion still
// compiles and can cut off the upper half of the time.
bool SendGS_ALLIANCE_LIST_REQ(std::int32_t currentLayerIndex, std::int64_t refreshTime);
// There are no default arguments, so a caller passes all three values even when searching by just
// one. The two ids are bare numbers here, not ObjID, and nothing but their order tells them apart.
bool SendGS_ALLIANCE_SEARCH_REQ(std::string_view name, std::int64_t allianceID, std::int64_t guildID);
// The three WORLDWAR requests take the same parameters as their plain counterparts above, so only
// the function name decides which kind of alliance is meant.
bool SendGS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(const ObjID& guildID);
bool SendGS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(const ObjID& guildID);
bool SendGS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_REQ(const ObjID& sendID, const ObjID& recvID);
// Three texts are followed by four numbers of one type. A call ending in 1, 2, 3, 4 means symbol
// 1, background 2, language 3 and nationality 4.
bool SendGS_GUILD_CREATE_REQ(std::string_view shortGuildName, std::string_view guildName, std::string_view introduce,
                             std::int32_t symbol, std::int32_t background, std::int32_t language,
                             std::int32_t nationality);
// The flag comes last because page and count are both integers. An integer passed as the flag
// converts silently, and each value other than 0 becomes true.
bool SendGS_GUILD_LIST_REQ(std::int32_t page, std::int32_t count, bool guildFlag);
bool SendGS_GUILD_LIST_SEARCH_REQ(std::string_view name);
bool SendGS_GUILD_BASE_INFO_REQ(const ObjID& guildID);
bool SendGS_GUILD_INFO_REQ(const ObjID& guildID);
// Asks for older log entries. The client already has `count` entries, the oldest from `lastTime`. Nothing is sent once
// it has them all.
bool SendGS_GUILD_LOG_REQ(const ObjID& guildID, EnumGuildLogType type, std::int32_t count, std::int64_t lastTime);
bool SendGS_GUILD_APPLY_REQ(const ObjID& guildID, std::string_view msg);
bool SendGS_GUILD_JOIN_REQ(const ObjID& guildID);
bool SendGS_GUILD_JOIN_BY_INVITE_REQ(const ObjID& guildID);
bool SendGS_GUILD_MEMBER_REQ(const ObjID& guildID);
bool SendGS_GUILD_QUIT_REQ();
bool SendGS_GUILD_DISMISS_REQ();
// The two flags are independent: (text, true, false) asks for the mail but not for a new main
// notice, and (text, false, true) for the reverse.
bool SendGS_GUILD_NOTICE_CREATE_REQ(std::string_view notice, bool sendWholeMail, bool setMainNotice);
bool SendGS_GUILD_NOTICE_INFO_REQ();
bool SendGS_GUILD_NOTICE_REMOVE_REQ(const ObjID& id);
bool SendGS_GUILD_NOTICE_SET_MAIN_REQ(const ObjID& id);
bool SendGS_GUILD_MEMBER_ATTENDANCE_REQ(std::int32_t request);
bool SendGS_GUILD_REFRESH_TIME_ATTEND_REQ();
bool SendGS_GUILD_MAIL_SEND_REQ(std::string_view contents);
bool SendGS_GUILD_RECOMMEND_USER_REQ();
bool SendGS_GUILD_INVITE_SEND_REQ(const ObjID& userID);
// Takes the bare 64-bit user number, whereas the refuse request below takes an ObjID. Code that
// handles both answers to an application needs the id in both forms.
bool SendGS_GUILD_ACCEPT_MEMBER_REQ(std::int64_t userID);
bool SendGS_GUILD_REFUSE_APPLY_REQ(const ObjID& userID);
bool SendGS_GUILD_APPLY_INFO_BY_USER_REQ(const ObjID& userID);
bool SendGS_GUILD_CHANGE_NAME_REQ(std::string_view name);
bool SendGS_GUILD_CHANGE_NICKNAME_REQ(std::string_view nickName);
bool SendGS_GUILD_CHANGE_DESC_REQ(std::string_view desc);
bool SendGS_GUILD_CHANGE_RANKNAME_REQ(EnumGuildMemberRank rank, std::string_view name);
// battlePower is 64 bits wide between two 32-bit values. Swapped with castleLevel, a power of
// 5,000,000,000 would not fit and would arrive as 705,032,704.
bool SendGS_GUILD_CHANGE_JOIN_OPTION_REQ(std::int32_t joinType, std::int64_t battlePower, std::int32_t castleLevel);
bool SendGS_GUILD_CHANGE_LANGUAGE_REQ(std::int32_t language);
bool SendGS_GUILD_CHANGE_NATIONALITY_REQ(std::int32_t nationality);
// The third number is the colour of the symbol. In SendGS_GUILD_CREATE_REQ the number after symbol
// and background is the language, so the two argument lists can't be copied from each other.
bool SendGS_GUILD_CHANGE_MARK_REQ(std::int32_t markSymbol, std::int32_t markBackground, std::int32_t symbolColor);
bool SendGS_GUILD_KICK_MEMBER_REQ(const ObjID& userID);
// The rank is a plain integer here but an EnumGuildMemberRank in SendGS_GUILD_CHANGE_RANKNAME_REQ,
// so the compiler can't reject a number that is no rank.
bool SendGS_GUILD_CHANGE_RANK_REQ(const ObjID& userID, std::int32_t rank);
bool SendGS_GUILD_CHANGE_MASTER_REQ(const ObjID& userID);
// Help with timed tasks: the first asks members for help, the second helps them. Without a task nothing is sent.
bool SendGS_GUILD_HELP_MEMBER_REQUEST_REQ(const std::vector<std::int64_t>& taskUIDs);
bool SendGS_GUILD_HELP_MEMBER_REQ(const std::vector<std::int64_t>& taskUIDs);
// User and role are unsigned here, while other requests use signed user numbers. A signed -1 would
// turn into 18446744073709551615, so check for such markers before the call.
bool SendGS_GUILD_ROLE_ASSIGN_REQ(std::uint64_t targetUserID, std::uint64_t roleKind);
// Takes no user, unlike assign and change: the role alone says what is to be discharged.
bool SendGS_GUILD_ROLE_DISCHARGE_REQ(std::uint64_t roleKind);
bool SendGS_GUILD_ROLE_CHANGE_REQ(std::uint64_t targetUserID, std::uint64_t roleKind);
bool SendGS_GUILD_OLD_GIFT_REQ(const ObjID& guildID);
bool SendGS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ();
bool SendGS_GUILD_REFRESH_TIME_MARKET_REQ(const ObjID& id);
bool SendGS_GUILD_RESEARCH_OPEN_REQ(std::int32_t type, std::int64_t kind, std::int64_t level);
bool SendGS_GUILD_RESEARCH_CONTRIBUTE_REQ(std::int32_t type, std::int64_t kind, std::int64_t assetKind,
                                          std::int64_t amount);
// The gold variant has no assetKind, and its last argument counts contributions instead of giving
// an amount. The building requests below split in the same way.
bool SendGS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ(std::int32_t type, std::int64_t kind, std::int32_t contributeCount);
bool SendGS_GUILD_BUILDING_CONTRIBUTE_REQ(const ObjID& id, std::int64_t assetKind, std::int64_t amount);
bool SendGS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ(const ObjID& id, std::int32_t contributeCount);
// A new building is described by its kind and position. The remove, cancel, rebuild and upgrade
// requests name an existing one by its id.
bool SendGS_GUILD_BUILDING_CONSTRUCT_REQ(std::uint64_t buildKind, std::int32_t x, std::int32_t y);
bool SendGS_GUILD_BUILDING_REMOVE_REQ(const ObjID& id);
bool SendGS_GUILD_BUILDING_CANCEL_REQ(const ObjID& id);
bool SendGS_GUILD_BUILDING_REBUILD_REQ(const ObjID& id, std::int32_t x, std::int32_t y);
bool SendGS_GUILD_BUILDING_UPGRADE_REQ(const ObjID& id);
bool SendGS_GUILD_ABANDON_CITY_REQ(const ObjID& cityID);
bool SendGS_GUILD_GIFT_REWARD_REQ(std::int32_t type, const std::vector<ObjID>& list);
bool SendGS_GUILD_GIFT_DELETE_REQ(std::int32_t tabNum);
bool SendGS_GUILD_GIFTBOX_REWARD_REQ();
bool SendGS_GUILD_MINE_HARVEST_REQ(const ObjID& id);
bool SendGS_GUILD_MEMBER_DEPOT_INFO_REQ();
bool SendGS_GUILD_REFRESH_TIME_SUPPORT_ASSET_REQ();
// Sends resources to a member that the player chose, or to `receiverCount` members that the server picks.
bool SendGS_GUILD_SUPPORT_ASSET_PERSONAL_REQ(const std::vector<std::int64_t>& receivers,
                                             const std::vector<ObjID>& assets);
bool SendGS_GUILD_SUPPORT_ASSET_RANDOM_REQ(std::int64_t receiverCount, const std::vector<ObjID>& assets);
bool SendGS_GUILD_SUPPORT_ASSET_ASSIGN_REQ(const ObjID& supportID);
bool SendGS_GUILD_USE_BULLET_POINT_REQ(std::int64_t bulletPoint);
// Slot numbers are 16 bits wide in the three mission requests. A larger integer is cut on
// conversion, so 40000 would arrive as -25536.
bool SendGS_GUILD_FESTIVAL_MISSION_SELECT_REQ(std::int16_t slotNumber, bool isAcceptAbandon);
bool SendGS_GUILD_FESTIVAL_MISSION_ABANDON_REQ(std::int16_t slotNumber);
bool SendGS_GUILD_FESTIVAL_MISSION_REMOVE_REQ(std::int16_t slotNumber);
bool SendGS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ();
bool SendGS_GUILD_FESTIVAL_RANK_REWARD_REQ(std::int32_t rank, std::int32_t selectIndex);
// Has no selectIndex, so a choice between rewards can only be passed through the single-rank
// request above.
bool SendGS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ(std::int32_t rank);
bool SendGS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ(std::int64_t rewardKIND);
bool SendGS_GUILD_FIND_FIELD_POS_REQ(std::int32_t type);
bool SendGS_GUILD_REFRESH_JOIN_MOVE_REQ();
bool SendGS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ();
bool SendGS_GUILD_INVADER_EVENT_START_REQ(EnumGuildInvaderEventKind kind);
bool SendGS_GUILD_INVADER_EVENT_REWARD_REQ(EnumGuildInvaderEventKind kind);
bool SendGS_GUILD_BOOKMARK_CREATE_REQ(std::int32_t kind, std::string_view name, std::int32_t posX, std::int32_t posY,
                                      const ObjID& targetObjID);
bool SendGS_GUILD_BOOKMARK_DELETE_REQ(const ObjID& id);
// Only the name and position can be changed. The kind and target given at creation have no
// parameter here.
bool SendGS_GUILD_BOOKMARK_MODIFY_REQ(const ObjID& id, std::string_view name, std::int32_t posX, std::int32_t posY);

}  // namespace game::SendHandle
