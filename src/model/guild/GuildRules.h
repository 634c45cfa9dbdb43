// What the player may do in his guild, and the message that he gets when he may not.
//     if (const auto reason = GuildManager::CanKickMember(userID); reason != FailedReason::NONE) {
//         return GuildManager::ShowFailedMessage(reason);
//     }
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game::GuildManager {

enum class FailedReason {
    // General
    NONE = 0,
    COMMON_LACK_MEMBER_RANK_R2,
    COMMON_LACK_MEMBER_RANK_R3,
    COMMON_LACK_MEMBER_RANK_R4,
    COMMON_LACK_MEMBER_RANK_R5,
    COMMON_INVALID_MEMBER,
    COMMON_TARGET_RANK_UPPER_THAN_MINE,
    COMMON_INVASION_GUILD,
    // Buildings
    BUILDING_CONSTRUCT_INVALID_DATA = 101,
    BUILDING_CONSTRUCT_MAX_COUNT,
    BUILDING_CONSTRUCT_CONSTRUCTING_SLOT_MAX_COUNT,
    BUILDING_CONSTRUCT_BUILDINGTYPE_MAX_COUNT_HARVEST,
    BUILDING_CONSTRUCT_LACK_OF_CONSUMPTION,
    BUILDING_CONSTRUCT_LACK_OF_REBUILDPOINT,
    BUILDING_CONSTRUCT_LACK_OF_REQUIREMENT,
    BUILDING_CONSTRUCT_LACK_OF_REQUIREMENT_GUILDBUILDING,
    BUILDING_REMOVE_INVALID_DATA,
    BUILDING_REMOVE_NOT_ACTIVE,
    BUILDING_UPGRADE_INVALID_DATA,
    BUILDING_UPGRADE_CONSTRUCTING_SLOT_MAX_COUNT,
    BUILDING_UPGRADE_NOT_ACTIVE,
    BUILDING_UPGRADE_HP_NOT_FULL,
    BUILDING_UPGRADE_REGION_OVERLAP_LOCKREGION,
    // Guild message
    GUILD_MESSAGE_LACK_MEMBER_COUNT = 201,
    // Ranks and rank names
    CHANGE_RANK_INAVALID_RANK_REQ = 401,
    CHANGE_RANK_SAME_RANK,
    RENAME_RANKNAME_SAME_NAME = 451,
    RENAME_RANKNAME_SPECIAL_CHAR,
    RENAME_RANKNAME_BANNED_WORD,
    // Master
    CHANGE_MASTER_INAVALID_RANK = 501,
    // Attendance
    ATTEND_REQUEST__ALREADY_DONE = 601,
    ATTEND__ALREADY_DONE = 701,
    ATTEND__ATTEND_NEWMARK,
    ATTEND__ATTEND_ASSET,
    // Invitation
    INVITE_USER__ALREADY_JOINED = 801,
    INVITE_USER__RANK_R5,
    // Gem mines
    HARVEST_MINE__LACK_MEMBER_RANK = 901,
    HARVEST_MINE__DAILY_GATHER_OVER,
    // Join and create
    JOIN_GUILD__REJOIN_COOLTIME = 1001,
    JOIN_GUILD__INVITE_REJOIN_COOLTIME,
    CREATE_GUILD__REJOIN_COOLTIME = 1101,
    CREATE_GUILD__LACK_OF_CONSUMPTION,
    // Texts
    GUILDTEXT__FULLNAME_SPECIAL_CHAR = 1201,
    GUILDTEXT__FULLNAME_BANNED_WORD,
    GUILDTEXT__FULLNAME_LENGTH,
    GUILDTEXT__NICKNAME_SPECIAL_CHAR,
    GUILDTEXT__NICKNAME_BANNED_WORD,
    GUILDTEXT__NICKNAME_NUMERIC_WORD,
    GUILDTEXT__NICKNAME_NOT_ALPHANUMERIC_WORD,
    GUILDTEXT__NICKNAME_LENGTH,
    GUILDTEXT__DESC_SPECIAL_CHAR,
    GUILDTEXT__DESC_BANNED_WORD,
    GUILDTEXT__DESC_LENGTH,
    GUILDTEXT__NOTICE_SPECIAL_CHAR,
    GUILDTEXT__NOTICE_BANNED_WORD,
    GUILDTEXT__NOTICE_LENGTH,
    GUILDTEXT__RANKNAME_SPECIAL_CHAR,
    GUILDTEXT__RANKNAME_BANNED_WORD,
    GUILDTEXT__RANKNAME_LENGTH,
    // Festival
    FESTIVAL_INVALID_DATA = 1301,
    FESTIVAL_NOT_START,
    FESTIVAL_NOT_PROCESSING,
    FESTIVAL_CREATE_GUILD_LATE,
    FESTIVLA_JOIN_USER_LATE,
    FESTIVAL_CONDITION_UNDER_HQLV,
    // Invader defense
    INVADER_EVENT_INVALID_DATA = 1401,
    INVADER_EVENT_HEADQUARTER_NOT_INSTALLED,
    INVADER_EVENT_STATE_NOT,
    INVADER_EVENT_STATE_SEASON_OFF,
    INVADER_EVENT_STATE_DAILYPREV,
    INVADER_EVENT_STATE_DAILYAFTER,
    INVADER_EVENT_STATE_COMPLETE,
    INVADER_EVENT_STATE_PROCESSING,
    INVADER_EVENT_STARTPOS_NOT,
    INVADER_EVENT_MEMBERCONDITION_NOT,
    INVADER_EVENT_SEASON_COUNT_LIMIT,
    // Raid
    RAID_EVENT_INVALID_DATA = 1501,
    RAID_EVENT_START_BUILDING_NOT_INSTALLED,
    RAID_EVENT_START_STATE_PROCESSING,
    RAID_EVENT_START_STATE_WAIT,
    RAID_EVENT_REWARD_ALREADY_RECEIVED,
    RAID_EVENT_REWARD_TIMEOUT,
    RAID_EVENT_REWARD_EMPTY,
    // Attack
    ATTACKABLE_INVALID_TARGET = 1601,
    ATTACKABLE_CANNOT_ATTACK_TARGET,
    ATTACKABLE_NOT_ADJACENT_RECT_EDGE,
    // Server type
    INVALID_SERVER_TYPE_XXX = 1700,
    INVALID_SERVER_TYPE_INVASION,
    INVALID_SERVER_TYPE_WORLDWAR,
};

// Whether a guild content is open on this server, and to members of the player's rank.
FailedReason VerifyContentsState(EnumGuildContents contents);
FailedReason VerifyRankPermissions(EnumGuildContents contents);
FailedReason Verify(EnumGuildContents contents);  // both
bool IsActive(EnumGuildActivity activity);        // whether the player's kind of guild has it

FailedReason VerifyRank(std::uint64_t userID, EnumGuildMemberRank needed);
FailedReason VerifyMyRank(EnumGuildMemberRank needed);
bool IsGuildMaster();

FailedReason CanOpenSendGuildMessage();
FailedReason CanSendMail();
FailedReason CanInviteUser(EnumGuildMemberRank rankInHisGuild);
FailedReason CanKickMember(std::uint64_t userID);
FailedReason CanChangeRank(std::uint64_t userID, EnumGuildMemberRank rank);
FailedReason CanChangeMaster(std::uint64_t userID);
FailedReason CanRenameRankName(EnumGuildMemberRank rank, std::string_view name);

// Checks of texts that the player types.
FailedReason CanSetTextGuild(std::string_view fullName, std::string_view nickName, std::string_view desc);  // new guild
FailedReason CanSetTextGuildFullName(std::string_view text);
FailedReason CanSetTextGuildNickName(std::string_view text);
FailedReason CanSetTextGuildDesc(std::string_view text);
FailedReason CanSetTextGuildRankName(std::string_view text);
struct NoticeCheck {
    FailedReason reason;
    std::string marked;  // the text, with its forbidden parts in red
};
NoticeCheck CanSetTextGuildNotice(std::string_view text);

// Details of some reasons: the kind of the missing building; how many members are missing, and their castle level.
void ShowFailedMessage(FailedReason reason, std::int64_t detail = 0, std::int64_t level = 0);

}  // namespace game::GuildManager
