/*
 * Reads the description of a mail's detail into plain structs for guild mails, marches without a
 * target and rankings. The constructors follow one path: check the mail type and that there is a
 * description, parse it as a nested message, then copy the fields. If a check or the parsing fails
 * they return early and the members keep their defaults, so a caller sees an empty struct, not an
 * error.
 */
#include "model/mail/OtherReports.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/mail/MailDetailContainer.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/INFO_GUILD.h"
#include "net/proto/INFO_INVALID.h"
#include "net/proto/INFO_RANKING.h"

namespace game {

// Goes by the declaration order of EnumMail, both ends included. An empty description gives false
// as well, so the constructors needn't test for it before they parse.
static bool IsBetween(EnumMail first, const MailDetailObj& detail, EnumMail last) {
    return first <= detail.MailType && detail.MailType <= last && !detail.description.empty();
}

GuildSummaryInfo::GuildSummaryInfo(const MailDetailObj& detail) {
    if (!IsBetween(EnumMail::GuildInvite, detail, EnumMail::GuildBookmark)) return;
    // Guild messages are turned away by name, whatever the range above says, so their description
    // isn't read as guild data.
    if (detail.MailType == EnumMail::GuildMessage) return;
    const Nested<proto::INFO_GUILD_BASE> guild(detail.description);
    if (!guild) return;
    Take(GuildID, guild->GuildID());
    Take(GuildName, guild->Name());
    Take(GuildNick, guild->NickName());
    Take(BattlePower, guild->BattlePower());
    Take(MemberCount, guild->MemberCount());
    Take(MemberCap, guild->MemberCap());
    Take(Language, guild->Language());
    Take(JoinType, guild->JoinType());
    Take(JoinLevel, guild->JoinLevel());
    Take(JoinPower, guild->JoinPower());
    Take(GuildMark, guild->Mark());
}

// The category decides where the name comes from: players and outposts send it as written,
// monsters and resources send a text key, and a guild building's name is looked up in the table by
// its kind.
static std::string NameOf(const proto::INFO_INVALID_TARGET_DATA& target) {
    const ObjID id = target.GameObjID();
    switch (id.Category()) {
        case EnumCategory::User:
        case EnumCategory::IsleUser:
        case EnumCategory::IsleOutpost:
            return Taken<std::string>(target.Name());
        case EnumCategory::Monster:
        case EnumCategory::IsleResource:
            return Util::Text(Taken<std::string>(target.Name()));
        case EnumCategory::GuildBuilding: {
            const auto* const row =
                COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(id.KIND()));
            return row ? Util::Text(row->Name) : "";
        }
        default:
            return {};
    }
}
InvalidTarget::InvalidTarget(const MailDetailObj& detail) {
    if (!IsBetween(EnumMail::InvalidBattleToShield, detail, EnumMail::InvalidScoutToScoutShield)) return;
    const Nested<proto::INFO_INVALID_REPORT_RESULT_DATA> report(detail.description);
    // Two things can be absent, the parsed report and the result within it; both end up as a null
    // pointer and are handled by one test.
    const auto* const target = report ? report->Result() : nullptr;
    if (!target) return;
    Take(existFlag, target->ExistFlag());
    Take(posX, target->PosX());
    Take(posY, target->PosY());
    // The position is taken before this return, so a report about an empty place still says where
    // it was. The level stays -1 and the name empty.
    if (!existFlag) return;
    Take(targetID, target->GameObjID());
    Take(LV, target->Level());
    name = NameOf(*target);
    Take(guildNick, target->GuildNick());
    Take(imageID, target->ImageID());
}

RankingReport::RankingReport(const MailDetailObj& detail) {
    if (!IsBetween(EnumMail::EventRakingRewardNormal, detail, EnumMail::EventRakingRewardServerLife)) return;
    const Nested<proto::GS_RANK_LIST_ACK> ranking(detail.description);
    if (!ranking) return;
    // Members keep the order in which they were sent; nothing is sorted by rank here.
    for (const auto& member : ranking->RankInfos()) {
        rankMembers.push_back({.userName = Taken<std::string>(member.TargetName()),
                               .guildNick = Taken<std::string>(member.GuildNickName()),
                               .level = member.Lv(),
                               .rank = member.Rank(),
                               .imageID = member.ImageID(),
                               .score = static_cast<std::uint64_t>(member.Point()),
                               .CommanderRank = member.CommanderRank()});
    }
}

}  // namespace game
