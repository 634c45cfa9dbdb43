/*
 * Fills one guild object from four kinds of record that overlap but don't carry the same fields.
 * Each SetData writes only what its record has, so an object can be built from one and completed
 * by another. The alliance part comes from a record of its own, and until that is taken the
 * relation check finds no parent or child.
 */
#include "model/guild/GuildBaseInfo.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_NATIONAL_FLAG_INFO.h"
#include "model/guild/GuildLanguage.h"
#include "net/messages/Take.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_GUILD.h"

namespace game {

// The fullest of the records, but without the place in the alliance: AllianceID, the rank, the
// parent and the children stay as they were.
void GuildBaseInfoObj::SetData(const proto::INFO_GUILD_BASE& record) {
    Take(MyObjID, record.GuildID());
    Take(Level, record.Level());
    Take(Exp, record.Exp());
    Take(GuildName, record.Name());
    Take(GuildNick, record.NickName());
    Take(GuildDesc, record.Description());
    Take(GuildMark, record.Mark());
    Take(SymbolColor, record.SymbolColor());
    Take(JoinType, record.JoinType());
    Take(JoinLevel, record.JoinLevel());
    Take(JoinPower, record.JoinPower());
    Take(RebuildPoint, record.RebuildPoint());
    Take(RebuildPointTime, record.RebuildPointTime());
    Take(GuildCash, record.GuildCash());
    Take(GuildCapital, record.GuildCapital());
    Take(BattlePower, record.BattlePower());
    Take(MemberCount, record.MemberCount());
    Take(MemberCap, record.MemberCap());
    Take(Language, record.Language());
    Take(Nationality, record.Nationality());
    Take(Created, record.Created());
    Take(MasterName, record.MasterName());
    Take(MasterID, record.MasterID());
}
// A row of a list has no description, level, cash or master. In an object made from it these keep
// their defaults, so an empty text there doesn't mean that the guild has none.
void GuildBaseInfoObj::SetData(const proto::INFO_GUILD_LIST& record) {
    Take(MyObjID, record.GuildID());
    Take(BattlePower, record.BattlePower());
    Take(MemberCount, record.MemberCount());
    Take(MemberCap, record.MemberCap());
    Take(Language, record.Language());
    Take(Nationality, record.Nationality());
    Take(GuildMark, record.Mark());
    Take(GuildNick, record.NickName());
    Take(GuildName, record.Name());
    Take(JoinType, record.JoinType());
    Take(JoinLevel, record.JoinLevel());
    Take(JoinPower, record.JoinPower());
}
// Doesn't carry the conditions for joining. A JoinLevel of 0 after this alone means that it is
// unknown, not that anyone may join.
void GuildBaseInfoObj::SetData(const proto::GS_USER_RECOMMEND_GUILD_NFY& record) {
    Take(MyObjID, record.GuildID());
    Take(GuildName, record.Name());
    Take(GuildNick, record.NickName());
    Take(GuildDesc, record.Description());
    Take(GuildMark, record.Mark());
    Take(Language, record.Language());
    Take(MemberCount, record.MemberCount());
    Take(MemberCap, record.MemberCap());
}

static GuildBaseInfoObj::AllianceData Ally(const proto::INFO_GUILD_ALLIANCE_DESC& record) {
    return {.GuildID = record.AllianceGuildID(),
            .NickName = Taken<std::string>(record.NickName()),
            .Nationality = record.Nationality(),
            .Mark = record.Mark()};
}
// Sets only the guild's place in its alliance and leaves MyObjID and the rest alone, so it is
// meant for an object that already describes the guild.
void GuildBaseInfoObj::SetData(const proto::INFO_GUILD_ALLIANCE_GROUP& record) {
    Take(AllianceID, record.AllianceID());
    Take(MyAllianceDepth, record.Depth());
    // A guild at the top has no parent record. The empty one used instead also overwrites a parent
    // from before.
    ParentGuild = Ally(proto::OrEmpty(record.ParentID()));
    // The children are appended, so without this a second record would list them twice.
    ChildGuilds.clear();
    for (const auto& child : record.ChildID()) ChildGuilds.push_back(Ally(child));
}

std::string GuildBaseInfoObj::LanguageUIText() const {
    return Util::GetLanguageName(Language);
}
std::string GuildBaseInfoObj::NationalNameUI() const {
    const auto* const row = COMMON_NATIONAL_FLAG_INFO::Instance().GetTABLE(Nationality);
    // A nationality without a table row gives an empty text.
    return row ? Util::Text(row->Name) : "";
}

bool GuildBaseInfoObj::IsGuildRelation(std::uint64_t databaseID) const {
    const auto is = [&](const AllianceData& ally) { return ally.GuildID.DatabaseID() == databaseID; };
    // Zero is refused first, so that it can't match the empty id of a missing parent. Only direct
    // neighbours count: a parent's parent or another child of the same parent gives false.
    return databaseID != 0 && (is(ParentGuild) || std::ranges::any_of(ChildGuilds, is));
}

}  // namespace game
