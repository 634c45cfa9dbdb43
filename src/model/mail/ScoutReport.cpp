/*
 * Turns scouting details into structs and sums them up. ScoutReport checks type, parsing and
 * target first, then builds the target and its supporters through the same MemberOf, which in turn
 * builds squads through SquadOf; names are added afterwards, since the two sides treat them
 * differently. The counting methods work on these lists at each call and add the supporters to the
 * target. ScoutedByUser reads the opposite case, with a record layout chosen by the detail's
 * version.
 */
#include "model/mail/ScoutReport.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/mail/MailDetailContainer.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SCOUT.h"
#include "net/proto/INFO_SCOUTED.h"

namespace game {

static ScoutSquadMailData SquadOf(const proto::INFO_SCOUT_RESULT_SQUAD_DATA& record) {
    ScoutSquadMailData squad;
    // A squad takes its first hero and no further ones. Without a hero the content id stays 0,
    // which GetHeroCount relies on.
    if (!record.HeroData().empty()) {
        const auto& hero = record.HeroData()[0];
        Take(squad.HeroContentID, hero.ContentID());
        Take(squad.HeroLevel, hero.LV());
        Take(squad.HeroAwakenLevel, hero.AwakenLV());
        Take(squad.HeroAwakenPiece, hero.AwakenPiece());
    }
    for (const auto& unit : record.UnitData()) {
        const auto id = static_cast<std::uint64_t>(unit.ContentID());
        // Heroes can turn up among the units too; they are left out so that the list holds troops
        // and the hero isn't shown twice.
        if (ObjID::GetCategory(id) == EnumCategory::Hero) continue;
        squad.list_unit.push_back({id, unit.Level(), unit.Count()});
    }
    return squad;
}
// Fills what target and supporters have in common. Name, rank and kind are left to the callers,
// which have to set them afterwards.
static ScoutMemberMailData MemberOf(const proto::INFO_SCOUT_MEMBER_DATA& record) {
    ScoutMemberMailData member;
    Take(member.GameObjID, record.GameObjID());
    Take(member.level, record.Level());
    Take(member.guildNick, record.GuildNick());
    Take(member.guildName, record.GuildName());
    Take(member.imageID, record.ImageID());
    Take(member.battlePower, record.BattlePower());
    Take(member.buffList, record.Buff());
    // Drops empty ids, so code that walks the buffs needn't test for them.
    std::erase(member.buffList, ObjID());
    for (const auto& squad : record.Squads()) member.squadList.push_back(SquadOf(squad));
    return member;
}

static std::string BuildingName(const ObjID& building) {  // a text key
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(building.KIND()));
    return row ? std::string(row->Name) : std::string();
}
// Unlike SupporterName, this resolves no text keys: a monster's name is returned as it was sent,
// and a building's as the key from the table.
static std::string TargetName(const ObjID& target, const std::string& name) {
    switch (target.Category()) {
        case EnumCategory::User:
        case EnumCategory::Monster:
        case EnumCategory::IsleUser:
        case EnumCategory::IsleResource:
        case EnumCategory::IsleOutpost:
            return name;
        case EnumCategory::GuildBuilding:
            return BuildingName(target);
        default:
            return {};
    }
}
static std::string SupporterName(const ObjID& supporter, bool isPlayed, const std::string& name) {
    switch (supporter.Category()) {
        case EnumCategory::User:
            // A user that nobody plays carries a text key in place of a name of his own.
            return isPlayed ? name : Util::Text(name);
        case EnumCategory::IsleUser:
            return name;
        case EnumCategory::Monster:
        case EnumCategory::IsleResource:
            return Util::Text(name);
        case EnumCategory::GuildBuilding:
            return Util::Text(BuildingName(supporter));
        default:
            return {};
    }
}
static ScoutMemberMailData SupporterOf(const proto::INFO_SCOUT_MEMBER_DATA& record) {
    constexpr std::uint64_t kPlayedByNobody = 1;
    ScoutMemberMailData member = MemberOf(record);
    // False for a User id of kind 1 and nothing else. A User of kind 4711 is played, and a Monster
    // of kind 1 counts as played too, because its category already decides how its name is read.
    const bool isPlayed =
        member.GameObjID.Category() != EnumCategory::User || member.GameObjID.KIND() != kPlayedByNobody;
    member.name = SupporterName(member.GameObjID, isPlayed, Taken<std::string>(record.Name()));
    if (const auto* const user = record.UserInfo()) {
        Take(member.CommanderRank, user->CommanderRank());
        // For a user that nobody plays, the UserID field holds an object id whose kind is kept;
        // for others the kind stays 0.
        if (!isPlayed) Take(member.kind, ObjID::GetKIND(static_cast<std::uint64_t>(user->UserID())));
    }
    return member;
}

ScoutReport::ScoutReport(const MailDetailObj& detail) {
    const bool isScout = EnumMail::ScoutFail <= detail.MailType && detail.MailType <= EnumMail::ScoutOutpost;
    if (!isScout || detail.description.empty()) return;
    const Nested<proto::INFO_SCOUT_RESULT_DATA> report(detail.description);
    const auto* const result = report ? report->Result() : nullptr;
    // Returning here leaves the target's id empty, which is what IsEmpty() tests. The order
    // matters: each pointer is checked before the next test goes through it.
    if (!result || !result->ScoutTarget() || ObjID(result->ScoutTarget()->GameObjID()).IsEmpty()) return;

    target = MemberOf(*result->ScoutTarget());
    target.name = TargetName(target.GameObjID, Taken<std::string>(result->ScoutTarget()->Name()));
    Take(target.CommanderRank, result->ScoutTarget()->CommanderRank());
    // Stable, so buffs of the same kind stay in the order in which they were sent.
    std::ranges::stable_sort(target.buffList, {}, &ObjID::KIND);
    Take(targetFieldObjID, result->FieldObjID());
    Take(posX, result->PosX());
    Take(posY, result->PosY());
    Take(targetCurrentHP, result->CurBuildingHP());
    Take(targetMaxHP, result->MaxBuildingHP());
    for (const auto& plunder : result->Plunders()) {
        // Amounts of 0 or less are dropped, so a listed entry has something to plunder, and
        // GetPlunderAmount gives 0 for the dropped ones.
        if (plunder.Amount() <= 0) continue;
        plunderList.push_back({static_cast<EnumResourcePoint>(plunder.ResourceType()), plunder.Amount()});
    }
    for (const auto& member : result->SupportMember()) {
        // Supporters without an id are skipped and so don't count towards power, heroes or units.
        if (!ObjID(member.GameObjID()).IsEmpty()) supportMembers.push_back(SupporterOf(member));
    }
}

// Counts squads that have a hero, which equals the heroes because a squad keeps at most one.
int ScoutMemberMailData::GetHeroCount() const {
    return static_cast<int>(
        std::ranges::count_if(squadList, [](const ScoutSquadMailData& squad) { return squad.HeroContentID != 0; }));
}
ScoutUnitCount ScoutMemberMailData::GetUnitCount() const {
    ScoutUnitCount count;
    for (const ScoutSquadMailData& squad : squadList) {
        for (const ScoutUnitMailData& unit : squad.list_unit) {
            // The category is derived from the content id. Units of other categories add to none
            // of the three sums: 10 soldiers and 5 of another category give 10, 0 and 0.
            const EnumCategory category = ObjID::GetCategory(unit.contentID);
            if (category == EnumCategory::Soldier) count.soldier += unit.count;
            if (category == EnumCategory::Vehicle) count.vehicle += unit.count;
            if (category == EnumCategory::Aircraft) count.aircraft += unit.count;
        }
    }
    return count;
}

std::int64_t ScoutReport::GetPlunderAmount(EnumResourcePoint type) const {
    // Takes the first entry of the type; amounts of a further entry with the same type aren't
    // added.
    const auto found = std::ranges::find(plunderList, type, &ScoutPlunderMailData::resourceType);
    return found == plunderList.end() ? 0 : found->amount;
}
std::int64_t ScoutReport::GetTotalPower() const {
    std::int64_t power = target.battlePower;
    for (const auto& member : supportMembers) power += member.battlePower;
    return power;
}
int ScoutReport::GetHeroCount() const {
    int count = target.GetHeroCount();
    for (const auto& member : supportMembers) count += member.GetHeroCount();
    return count;
}
// Adds up by category, so a target with 100 soldiers and a supporter with 50 soldiers and 20
// vehicles give 150, 20 and 0.
ScoutUnitCount ScoutReport::GetUnitCount() const {
    ScoutUnitCount count = target.GetUnitCount();
    for (const auto& member : supportMembers) {
        const ScoutUnitCount more = member.GetUnitCount();
        count.soldier += more.soldier;
        count.vehicle += more.vehicle;
        count.aircraft += more.aircraft;
    }
    return count;
}

// A template because the two record versions are separate types with the same accessors.
template <class Record>
static void TakeScout(ScoutedByUser& scout, const Record& record) {
    Take(scout.userName, record.UserName());
    Take(scout.guildNick, record.GuildNick());
    Take(scout.guildName, record.GuildName());
    Take(scout.level, record.LV());
    Take(scout.posX, record.PosX());
    Take(scout.posY, record.PosY());
    Take(scout.imageID, record.ImageID());
    Take(scout.CommanderRank, record.CommanderRank());
    // Decided when compiled: for a record type without ScoutType() the line vanishes, and the
    // field keeps its default.
    if constexpr (requires { record.ScoutType(); }) Take(scout.ScoutType, record.ScoutType());
}
ScoutedByUser::ScoutedByUser(const MailDetailObj& detail) {
    if (detail.MailType != EnumMail::ScoutedByUser || detail.description.empty()) return;
    // Version 1 has a record type of its own; other version numbers are read with the current one.
    if (detail.Version == 1) {
        // The parsed message is held by the if statement, so it lives until TakeScout has copied
        // from it.
        if (const Nested<proto::INFO_SCOUTED_BY_USER_DATA_V1> scout(detail.description); scout)
            TakeScout(*this, *scout);
    } else {
        if (const Nested<proto::INFO_SCOUTED_BY_USER_DATA> scout(detail.description); scout) TakeScout(*this, *scout);
    }
}

}  // namespace game
