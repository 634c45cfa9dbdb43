/*
 * Decides what the player may do in the guild, and turns a refusal into a message. The checks
 * answer with a FailedReason, where NONE means allowed, and report the first broken rule, so the
 * order of the rules decides what the player is told. Access to contents depends on the kind of
 * server and then on rank, actions on members depend on comparing ranks, and texts are tested for
 * length, characters and banned words. ShowFailedMessage takes the reason and looks up its text.
 * The checks only read the guild, the user and the data tables.
 */
#include "model/guild/GuildRules.h"

#include <algorithm>
#include <initializer_list>

#include "core/PlayerMessage.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_CONTENTS_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/typed/PlayerText.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildRankNameContainer.h"
#include "model/guild/MyGuild.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/ePACKET_ID.h"

namespace game::GuildManager {

using R = FailedReason;
using Rank = EnumGuildMemberRank;

// One condition of a check, already evaluated, with the reason to report when broken is true.
struct Rule {
    bool broken;
    R reason;
};
// Returns the reason of the first broken rule in list order, or NONE. All conditions are evaluated
// while the list is built, even those behind a broken one, so a rule can't protect the next from a
// null pointer. That is why callers test their pointers before they build the list.
static R FirstBroken(std::initializer_list<Rule> rules) {
    const auto* const rule = std::ranges::find(rules, true, &Rule::broken);
    return rule == rules.end() ? R::NONE : rule->reason;
}

// Contents

R VerifyContentsState(EnumGuildContents contents) {
    const auto* const row = COMMON_GUILD_CONTENTS_INFO::Instance().GetTABLE(contents);
    // Contents without a table row aren't restricted.
    if (!row) return R::NONE;
    // Each kind of server has its own column in the row. World War is tested first, so there the
    // InvasionUser column isn't consulted.
    if (RuntimeData::IsServerType(EnumGameServerType::WorldWar)) {
        return row->WorldWar ? R::NONE : R::INVALID_SERVER_TYPE_WORLDWAR;
    }
    if (RuntimeData::IsInAwayServer()) return row->InvasionUser ? R::NONE : R::INVALID_SERVER_TYPE_INVASION;
    return row->User ? R::NONE : R::INVALID_SERVER_TYPE_XXX;
}

// Only R2 to R5 have a reason of their own.
static R LackOf(Rank rank) {
    switch (rank) {
        case Rank::R2:
            return R::COMMON_LACK_MEMBER_RANK_R2;
        case Rank::R3:
            return R::COMMON_LACK_MEMBER_RANK_R3;
        case Rank::R4:
            return R::COMMON_LACK_MEMBER_RANK_R4;
        case Rank::R5:
            return R::COMMON_LACK_MEMBER_RANK_R5;
        default:
            return R::NONE;
    }
}
R VerifyRankPermissions(EnumGuildContents contents) {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return R::COMMON_INVALID_MEMBER;
    const auto* const row = COMMON_GUILD_CONTENTS_INFO::Instance().GetTABLE(contents);
    // Without a table row R0 is enough, so being a member will do.
    const Rank needed = row ? static_cast<Rank>(row->MinRank) : Rank::R0;
    // The reason names the rank that is needed, not the one the player has: an R3 member facing
    // contents for R4 gets COMMON_LACK_MEMBER_RANK_R4.
    return me->Rank < needed ? LackOf(needed) : R::NONE;
}
R Verify(EnumGuildContents contents) {
    const R state = VerifyContentsState(contents);
    // The server's reason comes before the rank's, since a higher rank wouldn't help on the wrong
    // kind of server.
    return state == R::NONE ? VerifyRankPermissions(contents) : state;
}

bool IsActive(EnumGuildActivity activity) {
    const auto* const row = COMMON_GUILD_INFO::Instance().GetACTIVITY(activity);
    // Unlike in VerifyContentsState, a missing row here means no.
    if (!MyGuild::Exists() || !row) return false;
    enum Kind { Players, Empire, Invaders };
    // The kind in the guild's id picks the column: 0 reads User, 1 reads NPC and 2 reads
    // InvasionUser. The order of the names in the enum matters, as it gives them these values.
    switch (MyGuild::GuildID().KIND()) {
        case Players:
            return row->User != 0;
        case Empire:
            return row->NPC != 0;
        case Invaders:
            return row->InvasionUser != 0;
        default:
            return false;
    }
}

// Members

R VerifyRank(std::uint64_t userID, Rank needed) {
    const auto member = MyGuild::GuildMemberContainer().GetData(userID);
    // Someone who isn't a member gets the same reason as a member of too low a rank. Callers that
    // want to tell the two apart look for the member first.
    return member && member->Rank >= needed ? R::NONE : LackOf(needed);
}
R VerifyMyRank(Rank needed) {
    return VerifyRank(static_cast<std::uint64_t>(User::UserID()), needed);
}
bool IsGuildMaster() {
    // Goes by the master in the guild's base info and not by rank R5 in the member list, so it
    // doesn't depend on the player's member entry.
    return MyGuild::Exists() && MyGuild::BaseInfo().MasterID == User::ObjID();
}

R CanOpenSendGuildMessage() {
    return FirstBroken({{VerifyMyRank(Rank::R4) != R::NONE, R::COMMON_LACK_MEMBER_RANK_R4},
                        {GetMemberCount(MyGuild::BaseInfo()) < 2, R::GUILD_MESSAGE_LACK_MEMBER_COUNT}});
}
R CanSendMail() {
    // Membership is tested separately because VerifyMyRank would report a missing member as a lack
    // of rank R2.
    return GuildMemberContainer::MyMember() ? VerifyMyRank(Rank::R2) : R::COMMON_INVALID_MEMBER;
}
R CanInviteUser(Rank rankInHisGuild) {
    if (!GuildMemberContainer::MyMember()) return R::COMMON_INVALID_MEMBER;
    return FirstBroken({{VerifyMyRank(Rank::R4) != R::NONE, R::COMMON_LACK_MEMBER_RANK_R4},
                        {rankInHisGuild == Rank::R5, R::INVITE_USER__RANK_R5}});
}
// The member must rank below the player: R4 can remove R3 but not another R4, and R5 can remove
// R4. As equal ranks are refused, nobody can kick himself.
R CanKickMember(std::uint64_t userID) {
    if (const R state = VerifyContentsState(EnumGuildContents::Member_Kick); state != R::NONE) return state;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const auto member = MyGuild::GuildMemberContainer().GetData(userID);
    // Has to come before the rules below, which read both ranks.
    if (!me || !member) return R::COMMON_INVALID_MEMBER;
    return FirstBroken({{me->Rank < Rank::R4, R::COMMON_LACK_MEMBER_RANK_R4},
                        {member->Rank >= me->Rank, R::COMMON_TARGET_RANK_UPPER_THAN_MINE}});
}
// Covers R1 to R4 only, since R5 passes on through CanChangeMaster. The new rank must also stay
// below the player's own, so R4 can give R1 to R3 and only R5 can give R4.
R CanChangeRank(std::uint64_t userID, Rank rank) {
    if (const R state = VerifyContentsState(EnumGuildContents::Rank); state != R::NONE) return state;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const auto member = MyGuild::GuildMemberContainer().GetData(userID);
    if (!me || !member) return R::COMMON_INVALID_MEMBER;
    return FirstBroken({{me->Rank < Rank::R4, R::COMMON_LACK_MEMBER_RANK_R4},
                        {rank < Rank::R1 || rank > Rank::R4, R::CHANGE_RANK_INAVALID_RANK_REQ},
                        {rank == member->Rank, R::CHANGE_RANK_SAME_RANK},
                        {rank >= me->Rank, R::COMMON_TARGET_RANK_UPPER_THAN_MINE}});
}
// Only the R5 member can hand over the guild, and the successor must be R1 or higher.
R CanChangeMaster(std::uint64_t userID) {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const auto member = MyGuild::GuildMemberContainer().GetData(userID);
    if (!me || !member) return R::COMMON_INVALID_MEMBER;
    return FirstBroken({{me->Rank != Rank::R5, R::COMMON_LACK_MEMBER_RANK_R5},
                        {member->Rank < Rank::R1, R::CHANGE_MASTER_INAVALID_RANK}});
}
R CanRenameRankName(Rank rank, std::string_view name) {
    const auto own = MyGuild::GuildRankNameContainer().GetData(GuildRankNameContainer::IDOf(rank));
    // Compares with the name that the guild has chosen itself. A rank without such an entry
    // passes. Length and characters are the business of CanSetTextGuildRankName.
    return own && own->RankName == name ? R::RENAME_RANKNAME_SAME_NAME : R::NONE;
}

// Texts

using Const = COMMON_CONST_INFO;
constexpr auto kFull = Util::CheckFull::Yes;
// Counts UTF-16 units and not the bytes of the UTF-8 text, so the limits hold for these units. A
// Hangul syllable counts 1 although it takes 3 bytes, and an emoji outside the basic plane counts
// 2.
static int Length(std::string_view text) {
    return static_cast<int>(ToUtf16(text).size());
}
// Both limits are inclusive.
static bool IsNameLength(std::string_view text) {
    return Length(text) >= Const::GUILD_NAME_MIN && Length(text) <= Const::GUILD_NAME_MAX;
}
static bool IsSupported(std::string_view text) {
    return UnicodeFilterZQ::Instance().IsSupportString(text);
}

// Unsupported characters share the reason for special characters but are tested last, so a banned
// word is reported before them.
R CanSetTextGuildFullName(std::string_view text) {
    return FirstBroken({{!IsNameLength(text), R::GUILDTEXT__FULLNAME_LENGTH},
                        {Util::IsSpecialCharAllowSpace(text), R::GUILDTEXT__FULLNAME_SPECIAL_CHAR},
                        {Util::HasBannedWordInWord(text, kFull), R::GUILDTEXT__FULLNAME_BANNED_WORD},
                        {!IsSupported(text), R::GUILDTEXT__FULLNAME_SPECIAL_CHAR}});
}
// The nickname must have one exact length, not a length within a range. The reasons stay separate
// here, but kMessages gives all of them the same text except the one for a banned word.
R CanSetTextGuildNickName(std::string_view text) {
    return FirstBroken({{Length(text) != Const::GUILD_NICK_LENGTH, R::GUILDTEXT__NICKNAME_LENGTH},
                        {Util::IsSpecialChar(text), R::GUILDTEXT__NICKNAME_SPECIAL_CHAR},
                        {Util::IsNumericWord(text), R::GUILDTEXT__NICKNAME_NUMERIC_WORD},
                        {!Util::IsAlphaNumericWord(text), R::GUILDTEXT__NICKNAME_NOT_ALPHANUMERIC_WORD},
                        {Util::HasBannedWordInWord(text, kFull), R::GUILDTEXT__NICKNAME_BANNED_WORD},
                        {Util::HasBannedCharacterInWord(text), R::GUILDTEXT__NICKNAME_SPECIAL_CHAR}});
}
// Only an upper limit applies, so an empty description passes the length test.
R CanSetTextGuildDesc(std::string_view text) {
    return FirstBroken({{Length(text) > Const::GUILD_INTRODUCTION_MAX, R::GUILDTEXT__DESC_LENGTH},
                        {Util::IsFormatChar(text), R::GUILDTEXT__DESC_SPECIAL_CHAR},
                        {Util::HasBannedWordInSentence(text, kFull), R::GUILDTEXT__DESC_BANNED_WORD}});
}
// Checks the three texts together. All lengths come first, then characters, then banned words, so
// the result can differ from calling the single checks in turn: for a full name with a special
// character and a description that is too long, this reports GUILDTEXT__DESC_LENGTH, while the
// single checks would stop at the full name.
R CanSetTextGuild(std::string_view fullName, std::string_view nickName, std::string_view desc) {
    return FirstBroken({{!IsNameLength(fullName), R::GUILDTEXT__FULLNAME_LENGTH},
                        {Length(nickName) != Const::GUILD_NICK_LENGTH, R::GUILDTEXT__NICKNAME_LENGTH},
                        {Length(desc) > Const::GUILD_INTRODUCTION_MAX, R::GUILDTEXT__DESC_LENGTH},
                        {Util::IsSpecialCharAllowSpace(fullName), R::GUILDTEXT__FULLNAME_SPECIAL_CHAR},
                        {Util::IsSpecialChar(nickName) || Util::HasBannedCharacterInWord(fullName) ||
                             Util::HasBannedCharacterInWord(nickName),
                         R::GUILDTEXT__NICKNAME_SPECIAL_CHAR},
                        {Util::IsNumericWord(nickName), R::GUILDTEXT__NICKNAME_NUMERIC_WORD},
                        {!Util::IsAlphaNumericWord(nickName), R::GUILDTEXT__NICKNAME_NOT_ALPHANUMERIC_WORD},
                        {Util::IsFormatChar(desc), R::GUILDTEXT__DESC_SPECIAL_CHAR},
                        {Util::HasBannedWordInWord(fullName, kFull), R::GUILDTEXT__FULLNAME_BANNED_WORD},
                        {Util::HasBannedWordInWord(nickName, kFull), R::GUILDTEXT__NICKNAME_BANNED_WORD},
                        {Util::HasBannedWordInSentence(desc), R::GUILDTEXT__DESC_BANNED_WORD},
                        {!IsSupported(nickName) || !IsSupported(fullName), R::GUILDTEXT__FULLNAME_SPECIAL_CHAR}});
}
// There is no lower limit, and an empty name passes the length test. GuildRankNameObj treats such
// a name as expired.
R CanSetTextGuildRankName(std::string_view text) {
    return FirstBroken({{Length(text) > Const::GUILD_RANKNAME_MAX, R::GUILDTEXT__RANKNAME_LENGTH},
                        {Util::IsSpecialChar(text), R::GUILDTEXT__RANKNAME_SPECIAL_CHAR},
                        {Util::HasBannedWordInWord(text, kFull), R::GUILDTEXT__RANKNAME_BANNED_WORD},
                        {Util::HasBannedCharacterInWord(text), R::GUILDTEXT__RANKNAME_SPECIAL_CHAR}});
}
// Returns a text beside the reason, with the offending parts changed by the two ChangeColor calls.
// A wrong length has no such parts, so its text is empty.
NoticeCheck CanSetTextGuildNotice(std::string_view text) {
    if (Length(text) < Const::GUILD_NOTICE_STR_MIN || Length(text) > Const::GUILD_NOTICE_STR_MAX) {
        return {R::GUILDTEXT__NOTICE_LENGTH, {}};
    }
    const auto format = Util::ChangeColor_FormatChar(text);
    // Works on the result of the first call, if there is one, so a notice with both problems comes
    // back with both changes. The reason is then the banned word's. format must outlive this call,
    // because the view points into it.
    const auto banned = Util::ChangeColor_BannedWord(format ? std::string_view(*format) : text);
    if (banned) return {R::GUILDTEXT__NOTICE_BANNED_WORD, *banned};
    return format ? NoticeCheck{R::GUILDTEXT__NOTICE_SPECIAL_CHAR, *format} : NoticeCheck{R::NONE, {}};
}

// Messages

static constexpr struct {
    // Rows are for reasons whose text takes no arguments; the others have a case in MessageOf.
    // Several reasons may share a text key, but a reason should have one row only, since the
    // search stops at the first.
    R reason;
    std::string_view textKey;
} kMessages[] = {
    {R::COMMON_LACK_MEMBER_RANK_R2, "E_GUILD_MEMBER_NOT_ENOUGH_RANK"},
    {R::COMMON_LACK_MEMBER_RANK_R3, "E_GUILD_MEMBER_NOT_ENOUGH_RANK"},
    {R::BUILDING_CONSTRUCT_CONSTRUCTING_SLOT_MAX_COUNT, "E_GUILD_BUILDING_CONSTRUCTING_MAX_COUNT"},
    {R::BUILDING_UPGRADE_CONSTRUCTING_SLOT_MAX_COUNT, "E_GUILD_BUILDING_CONSTRUCTING_MAX_COUNT"},
    {R::BUILDING_CONSTRUCT_BUILDINGTYPE_MAX_COUNT_HARVEST, "E_GUILD_HARVEST_BUILDING_MAX_COUNT"},
    {R::BUILDING_CONSTRUCT_LACK_OF_CONSUMPTION, "GUILD_GUILDRESOURCE_LACK"},
    {R::BUILDING_CONSTRUCT_LACK_OF_REBUILDPOINT, "GUILD_BUILDING_RELOCATION_POINT_LACK"},
    {R::BUILDING_CONSTRUCT_LACK_OF_REQUIREMENT, "E_BUILDING_REQUIREMENTS"},
    {R::BUILDING_REMOVE_INVALID_DATA, "E_GUILD_INVALID_BUILDING"},
    {R::BUILDING_UPGRADE_NOT_ACTIVE, "E_GUILD_INVALID_BUILDING"},
    {R::BUILDING_REMOVE_NOT_ACTIVE, "GUILD_BUILDING_RETURN_FAIL_1"},
    {R::BUILDING_UPGRADE_HP_NOT_FULL, "E_GUILD_BUILDING_UPGRADE_HP_NOT_FULL"},
    {R::BUILDING_UPGRADE_REGION_OVERLAP_LOCKREGION, "E_FIELD_OBJECT_CREATE_FAIL"},
    {R::GUILD_MESSAGE_LACK_MEMBER_COUNT, "COMMON_UI_SEND_MESSAGE_GUILD_MEMBER_NONE"},
    {R::RENAME_RANKNAME_SAME_NAME, "COMMON_SYSTEM_MESSAGE_GUILD_RATING_SAME_NAME"},
    {R::ATTEND__ALREADY_DONE, "E_GUILD_MEMBER_ALREADY_ATTEND"},
    {R::INVITE_USER__ALREADY_JOINED, "E_GUILD_ALREADY_HAVE"},
    {R::INVITE_USER__RANK_R5, "E_GUILD_ALREADY_HAVE"},
    {R::HARVEST_MINE__DAILY_GATHER_OVER, "E_GUILD_JEM_MINE_DAILY_GATHER_ERROR"},
    {R::GUILDTEXT__FULLNAME_SPECIAL_CHAR, "E_GUILD_INVALID_NAME"},
    {R::GUILDTEXT__FULLNAME_BANNED_WORD, "E_GUILD_INVALID_NAME_BANNED_WORD"},
    {R::GUILDTEXT__FULLNAME_LENGTH, "GUILD_UI_CREAT_ERROR_03"},
    {R::GUILDTEXT__NICKNAME_SPECIAL_CHAR, "GUILD_UI_CREAT_ERROR_01"},
    {R::GUILDTEXT__NICKNAME_NUMERIC_WORD, "GUILD_UI_CREAT_ERROR_01"},
    {R::GUILDTEXT__NICKNAME_NOT_ALPHANUMERIC_WORD, "GUILD_UI_CREAT_ERROR_01"},
    {R::GUILDTEXT__NICKNAME_LENGTH, "GUILD_UI_CREAT_ERROR_01"},
    {R::GUILDTEXT__NICKNAME_BANNED_WORD, "E_GUILD_INVALID_NICKNAME_BANNED_WORD"},
    {R::GUILDTEXT__DESC_SPECIAL_CHAR, "E_GUILD_INVALID_DESCRIPTION"},
    {R::GUILDTEXT__DESC_BANNED_WORD, "E_GUILD_INVALID_DESCRIPTION_BANNED_WORD"},
    {R::GUILDTEXT__DESC_LENGTH, "GUILD_UI_CREAT_ERROR_09"},
    {R::GUILDTEXT__NOTICE_SPECIAL_CHAR, "E_GUILD_INVALID_NOTICE"},
    {R::GUILDTEXT__NOTICE_BANNED_WORD, "E_GUILD_INVALID_NOTICE"},
    {R::GUILDTEXT__NOTICE_LENGTH, "E_GUILD_INVALID_NOTICE"},
    {R::GUILDTEXT__RANKNAME_SPECIAL_CHAR, "E_GUILD_INVALID_RANKNAME"},
    {R::GUILDTEXT__RANKNAME_BANNED_WORD, "E_GUILD_INVALID_RANKNAME"},
    {R::GUILDTEXT__RANKNAME_LENGTH, "E_GUILD_INVALID_RANKNAME"},
    {R::FESTIVAL_INVALID_DATA, "E_INVALID_DATA_QDT"},
    {R::INVALID_SERVER_TYPE_XXX, "E_INVALID_DATA_QDT"},
    {R::FESTIVAL_NOT_START, "COMMON_MESSAGE_FESTIVAL_FAIL_DELAY_TIME"},
    {R::FESTIVAL_NOT_PROCESSING, "COMMON_MESSAGE_FESTIVAL_FAIL_DELAY_TIME"},
    {R::FESTIVAL_CREATE_GUILD_LATE, "E_GUILD_FESTIVAL_CONDITION_CHARGE_CNT"},
    {R::FESTIVLA_JOIN_USER_LATE, "COMMON_MESSAGE_FESTIVAL_FAIL_JOIN_TIME"},
    {R::INVADER_EVENT_INVALID_DATA, "E_GUILD_INVADER_EVENT_START_INVALID"},
    {R::INVADER_EVENT_HEADQUARTER_NOT_INSTALLED, "E_GUILD_INVADER_EVENT_START_GUILDBUILDING"},
    {R::INVADER_EVENT_STATE_SEASON_OFF, "E_GUILD_INVADER_EVENT_START_STATE_WAIT"},
    {R::INVADER_EVENT_STATE_DAILYPREV, "E_GUILD_INVADER_EVENT_START_STATE_WAIT"},
    {R::INVADER_EVENT_STATE_DAILYAFTER, "E_GUILD_INVADER_EVENT_START_OUT_OF_TIME"},
    {R::INVADER_EVENT_STATE_COMPLETE, "E_GUILD_INVADER_EVENT_START_STATE_END"},
    {R::INVADER_EVENT_STATE_PROCESSING, "E_GUILD_INVADER_EVENT_START_STATE_PROCESSING"},
    {R::INVADER_EVENT_STARTPOS_NOT, "E_GUILD_INVADER_EVENT_START_STARTPOS_CONDITION"},
    {R::INVADER_EVENT_SEASON_COUNT_LIMIT, "E_GUILD_INVADER_EVENT_START_SEASON_COUNT_LIMIT"},
    {R::RAID_EVENT_INVALID_DATA, "E_GUILD_RAID_START_INVALID"},
    {R::RAID_EVENT_START_BUILDING_NOT_INSTALLED, "E_GUILD_RAID_START_GUILDBUILDING"},
    {R::RAID_EVENT_START_STATE_PROCESSING, "E_GUILD_RAID_START_STATE_PROCESSING"},
    {R::RAID_EVENT_START_STATE_WAIT, "E_GUILD_RAID_START_STATE_WAIT"},
    {R::RAID_EVENT_REWARD_ALREADY_RECEIVED, "E_GUILD_RAID_REWARD_ALREADY_RECEIVED"},
    {R::RAID_EVENT_REWARD_TIMEOUT, "RAID_EVENT_REWARD_TIMEOUT"},
    {R::ATTACKABLE_INVALID_TARGET, "E_FIELD_TASK_INVALID_TARGET"},
    {R::ATTACKABLE_CANNOT_ATTACK_TARGET, "E_FIELD_TASK_CANNOT_ATTACK"},
    {R::ATTACKABLE_NOT_ADJACENT_RECT_EDGE, "E_FIELDTASK_TERRITORY_NOTATTACK_MESSAGE"},
    {R::INVALID_SERVER_TYPE_INVASION, "E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"},
};

static std::string MissingBuilding(std::int64_t kind) {
    const auto* const row = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(kind);
    // A kind without a table row is shown as its number.
    return Util::TextFormat("GUILD_BUILDING_NOT_ENOUGH_REQ", row ? Util::Text(row->Name) : std::to_string(kind));
}
// The text names the castle level that the first festival row requires. Without that row a general
// text without a level is used.
static std::string FestivalNeedsCastle() {
    const auto* const row = COMMON_GUILD_FESTIVAL_INFO::Instance().GetFESTIVALINFO(1);
    if (!row) return Util::Text("E_GUILD_FESTIVAL_CONDITION_UNDER_HQLV");
    const auto castle = ObjID::MakeContentID(EnumCategory::Building, eBuildingKind::HEAD_QUARTER);
    // The row can list several requirements, so the castle's is found by its content id, and its
    // first value is the level to show.
    return Util::TextFormat("COMMON_MESSAGE_FESTIVAL_FAIL_REQ_LV",
                            ObjIDAnalyzer::FindInElements(row->Requirements, castle).Value1());
}
static std::string WaitFor(std::string_view textKey, const std::string& time) {
    // An empty time means there is no wait to tell of, so the message stays empty too.
    return time.empty() ? "" : Util::TextFormat(textKey, time);
}
// What detail and level hold depends on the reason: for a missing building detail is its kind, and
// for the invader event both are numbers in the text. Reasons without a case go to the table. One
// that is in neither, such as COMMON_INVALID_MEMBER, gives an empty text.
static std::string MessageOf(R reason, std::int64_t detail, std::int64_t level) {
    switch (reason) {
        case R::COMMON_LACK_MEMBER_RANK_R4:
            // The name comes from MyGuild, so the player reads the rank as his guild calls it.
            return Util::TextFormat("E_GUILD_MEMBER_GRADE_POWER", MyGuild::GetRankName(Rank::R4));
        case R::COMMON_LACK_MEMBER_RANK_R5:
            return Util::TextFormat("E_GUILD_MEMBER_GRADE_POWER", MyGuild::GetRankName(Rank::R5));
        case R::HARVEST_MINE__LACK_MEMBER_RANK:
            return Util::TextFormat("E_GUILD_MEMBER_GRADE_POWER",
                                    Util::GetDefaultGuildRankName(Const::GUILD_GEM_MINE_HARVEST_MEMBER_RANK));
        case R::BUILDING_CONSTRUCT_LACK_OF_REQUIREMENT_GUILDBUILDING:
            return MissingBuilding(detail);
        case R::JOIN_GUILD__REJOIN_COOLTIME:
        case R::CREATE_GUILD__REJOIN_COOLTIME:
            return WaitFor("GUILD_ALRAM_REJOIN_ERROR", GetGuildJoinRemainTimeString());
        case R::JOIN_GUILD__INVITE_REJOIN_COOLTIME:
            return WaitFor("E_GUILD_INVITE_ACCEPT_COOLTIME", GetGuildInviteJoinRemainTimeString());
        case R::FESTIVAL_CONDITION_UNDER_HQLV:
            return FestivalNeedsCastle();
        case R::INVADER_EVENT_MEMBERCONDITION_NOT:
            // The text takes level first and detail second, the reverse of the parameter order.
            return Util::TextFormat("E_GUILD_INVADER_EVENT_START_MEMBER_REQUIREMENTS_NUM", level, detail);
        case R::INVALID_SERVER_TYPE_WORLDWAR:
            return Util::Text("[임시]세계 대전에서는 이용할 수 없는 기능입니다.");
        default: {
            const auto* const message =
                std::ranges::find(kMessages, reason, [](const auto& each) { return each.reason; });
            return message == std::end(kMessages) ? "" : Util::Text(message->textKey);
        }
    }
}
// NONE has no text, so the result of a check can be passed on without testing it first; nothing is
// shown then.
void ShowFailedMessage(R reason, std::int64_t detail, std::int64_t level) {
    if (reason == R::ATTEND_REQUEST__ALREADY_DONE) {  // shows the same message as the server's error
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_GUILD_MEMBER_ATTENDANCE_ACK,
                                     proto::Error::E_GUILD_ATTEND_REQUEST_COOLTIME);
        return;
    }
    PlayerMessage::Toast(MessageOf(reason, detail, level));  // an empty text isn't shown
}

}  // namespace game::GuildManager
