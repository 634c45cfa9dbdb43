/*
 * Keeps the player's record for each content, such as wins and losses against a monster or a
 * report about a missile. The content's category decides which type Info holds: SetData parses the
 * description into it, and Expired reads it back. The container groups records by category to
 * count them and to find beaten monsters. After an upsert it also notes monsters that the player
 * has lost to, as long as the castle is at a low enough level.
 */
#include "model/base/FirstContentsContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_COLLECT.h"
#include "net/proto/INFO_FIRST.h"
#include "net/proto/INFO_GUILD.h"
#include "net/proto/INFO_MISSILE.h"

namespace game {
template class TDefaultObjContainer<FirstContentsContainer, std::uint64_t, FirstContentsObj,
                                    DATA_BASE_INFO_FIRST_TIME_CONTENTS>;

void FirstContentInfo::SetInfo(const proto::INFO_FIRST_CONTENT_DESC& record) {
    Take(WinCount, record.WinCount());
    Take(LoseCount, record.LoseCount());
    Take(PenaltyCount, record.PenaltyCount());
    Take(WinEndTime, record.WinEndTime());
    Take(LoseEndTime, record.LoseEndTime());
    Take(AccRewards, record.AccRewards());
    Take(UnitDead, record.UnitDead());
}
void FirstTimeRecordServerInfo::SetInfo(const proto::INFO_FIRST_TIME_RECORD_SERVER_DESC& record) {
    IsAllServer = record.IsAllServer() == 1;
    Take(lstServerID, record.ServerID());
}
bool FirstTimeRecordServerInfo::IsExist() const {
    // The record applies here if it covers all servers or if its list contains the server stored
    // in LocalData.
    return IsAllServer || std::ranges::find(lstServerID, LocalData::ServerID.Value()) != lstServerID.end();
}

template <class Info, class Record>
static void Read(FirstContentsObj& content, proto::Bytes description) {
    // emplace builds a new Info, so nothing of the previous report remains in it. A description
    // that yields no record leaves the old Info in place.
    if (const Nested<Record> record(description); record) content.Info.emplace<Info>().SetInfo(*record);
}
void FirstContentsObj::SetData(const proto::INFO_FIRST_CONTENT& record) {
    Take(Grade, record.Grade());
    const proto::Bytes description = record.Description();
    // Grade has already been taken at this point, so a record without a description updates the
    // grade and keeps the earlier report.
    if (description.empty()) return;
    // The types chosen here must match those in Expired and in the callers of Get; a category that
    // gets a type of its own has to be changed in all these places.
    switch (GetContentCategory()) {
        case EnumCategory::IsleResource:
            return Read<CollectReportInfo, proto::INFO_COLLECT_REPORT_DESC>(*this, description);
        case EnumCategory::GuildBuilding:
            return Read<GuildBuildingReportInfo, proto::INFO_GUILD_BUILDING_REPORT_DESC>(*this, description);
        case EnumCategory::Missile:
            return Read<MissileReportInfo, proto::INFO_MISSILE_REPORT_DESC>(*this, description);
        case EnumCategory::GuildTurret:
            return Read<GuildTurretReportInfo, proto::INFO_GUILD_TURRET_REPORT_DESC>(*this, description);
        case EnumCategory::LockRegion:
            return Read<FirstTimeRecordServerInfo, proto::INFO_FIRST_TIME_RECORD_SERVER_DESC>(*this, description);
        default:
            return Read<FirstContentInfo, proto::INFO_FIRST_CONTENT_DESC>(*this, description);
    }
}
bool FirstContentsObj::Expired() const {
    switch (GetContentCategory()) {
        case EnumCategory::IsleResource:
            return Get<CollectReportInfo>().Expired();
        case EnumCategory::GuildBuilding:
            return Get<GuildBuildingReportInfo>().Expired();
        case EnumCategory::Missile:
            return Get<MissileReportInfo>().Expired();
        case EnumCategory::GuildTurret:
            return Get<GuildTurretReportInfo>().Expired();
        case EnumCategory::LockRegion:
            // A region's record counts as expired until a server description has been read into
            // Info. Once it holds one, it doesn't expire.
            return !std::holds_alternative<FirstTimeRecordServerInfo>(Info);
        default:
            // Other categories, monsters among them, keep their records for good.
            return false;
    }
}

std::uint64_t FirstContentsContainer::ExportObjID(const proto::INFO_FIRST_CONTENT& record) {
    return record.ContentID();
}
int FirstContentsContainer::GetGrade(std::uint64_t contentID) const {
    const auto content = GetData(contentID);
    // An unknown content has grade 0, the same as one whose grade is 0.
    return content ? content->Grade : 0;
}
int FirstContentsContainer::GetCountByCategory(EnumCategory category) const {
    return m_byCategory->GetValuesCount(category);
}
std::int64_t FirstContentsContainer::GetMonsterDataTotalCount() const {
    std::int64_t fights = 0;
    for (const std::uint64_t id : m_byCategory->GetValues(EnumCategory::Monster)) {
        const auto& info = GetData(id)->Get<FirstContentInfo>();
        // Wins and losses both count as fights, penalties don't: 3 wins and 2 losses add 5. The
        // first operand is widened so that the sum is made in 64 bits.
        fights += std::int64_t{info.WinCount} + info.LoseCount;
    }
    return fights;
}
// Monsters count once per fight, the other categories once per record. Two monsters with 5 fights
// and 1 fight plus four turrets give 10.
std::int64_t FirstContentsContainer::GetAllCountSimpleReport() const {
    return GetMonsterDataTotalCount() + GetCountByCategory(EnumCategory::GuildTurret) +
           GetCountByCategory(EnumCategory::IsleResource) + GetCountByCategory(EnumCategory::GuildBuilding) +
           GetCountByCategory(EnumCategory::Missile);
}

static const COMMON_MONSTER_INFO::tagTABLE* MonsterOf(std::uint64_t contentID) {
    return COMMON_MONSTER_INFO::Instance().GetTABLE(ObjID::GetKIND(contentID));
}
// Finds the highest monster of the given type that has a grade of at least 1 and isn't above
// `level`. With such monsters at levels 5, 8 and 12, a `level` of 10 gives the one at 8; null
// means that none fits.
Ptr<const FirstContentsObj> FirstContentsContainer::GetLowClosestLVMonsterData(std::int64_t monsterType,
                                                                               std::int64_t level) const {
    Ptr<const FirstContentsObj> strongest;
    for (const std::uint64_t id : m_byCategory->GetValues(EnumCategory::Monster)) {
        const auto monster = GetData(id);
        const auto* const row = MonsterOf(id);
        if (monster->Grade < 1 || !row || row->Type != monsterType || row->Level > level) continue;
        // The row of `strongest` needs no null check, because a monster gets there only after its
        // row was found. On equal levels the earlier one stays.
        if (!strongest || row->Level > MonsterOf(strongest->MyObjID)->Level) strongest = monster;
    }
    return strongest;
}

void FirstContentsContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                               const Ptr<FirstContentsObj>& content,
                                               DATA_BASE_INFO_FIRST_TIME_CONTENTS*) {
    // The result is tested first, so the content is used only after an upsert.
    if (result != eObjContainerProcess::PostUpserted || content->GetContentCategory() != EnumCategory::Monster) return;
    const auto* const row = MonsterOf(id);
    if (!row || (row->Type != 1 && row->Type != 2)) return;
    // The limit is inclusive: at exactly BATTLE_GROWTH_GUIDE_LEVEL a defeat is still noted.
    if (User::CastleLevel() > COMMON_CONST_INFO::BATTLE_GROWTH_GUIDE_LEVEL) return;
    // LoseCount is a running total, so a later win doesn't keep the monster from being noted again
    // at its next upsert.
    if (content->Get<FirstContentInfo>().LoseCount > 0) NoticeReports.insert(id);
}

}  // namespace game
