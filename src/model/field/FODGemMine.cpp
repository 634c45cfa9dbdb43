#include "model/field/FODGemMine.h"

#include <algorithm>
#include <cmath>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_WORLD_WAR_FIELD_INFO.h"
#include "model/buffs/BuffContents.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

FODGemMine::FODGemMine(const ObjID& id) : FieldObjectData(id) {
    const auto* const row = Row();
    if (!row) return;
    Name = row->Name;
    Level = row->Level;
}
const COMMON_JAM_MINE_INFO::tagTABLE* FODGemMine::Row() const {
    return FIELD_CASE_JAM_MINE_INFO::GetTABLE(static_cast<std::int64_t>(MyObjID.KIND()));
}

void FODGemMine::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const mine = record.Description<proto::INFO_SIMPLE_DESC_GEM_MINE>()) {
        Take(GuildID, mine->GuildID());
        Take(GuildNick, mine->GuildNick());
        Take(PositionKIND, mine->PositionKIND());
        Take(BuildingHarvestTime, mine->HarvestTime());
    }
    OwnerID = ObjID(EnumCategory::Guild, 0, GuildID);
    RefreshHarvestTime();
}
void FODGemMine::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto* const described = record.Description<proto::INFO_GAMEOBJECT_DESC_GEM_MINE>();
    const auto& mine = OrEmpty(described);
    if (described) Take(Level, mine.LV());
    Take(GuildID, mine.GuildID());
    Take(GuildNick, mine.GuildNick());
    Take(PositionKIND, mine.Pos());
    Take(BuildingHarvestTime, mine.HavestTime());
    RefreshHarvestTime();
}

std::int64_t FODGemMine::GetHourlyHarvestValue() const {
    constexpr std::uint64_t kGain = BuffContents::EffectID(EnumBuffCategory::ProfitPerTime, EnumCategory::Mine);
    return Row() ? BuffContents::Guild.GetBuffedQuantity(kGain, Row()->GainForHour) : 0;
}
std::int64_t FODGemMine::GetMaxHarvestValue() const {
    return Row() ? Row()->MaxAmount : 0;
}
std::int64_t FODGemMine::GetHeadUpDisplayRate() const {
    return Row() ? Row()->HeadUpDisplayRate : 0;
}
void FODGemMine::RefreshHarvestTime() {
    const auto hourly = static_cast<float>(GetHourlyHarvestValue());
    maxHarvestTimeSeconds =
        hourly == 0 ? 0 : static_cast<std::int64_t>(static_cast<float>(GetMaxHarvestValue()) / hourly * 3600);
}

std::int64_t FODGemMine::GetRemainHarvestTimeSeconds() const {
    const std::int64_t now = GameTimer::Now() / std::chrono::seconds(1);
    return std::max<std::int64_t>(BuildingHarvestTime + maxHarvestTimeSeconds - now, 0);
}
float FODGemMine::GetCurrentHarvestValue() const {
    return static_cast<float>(GetHourlyHarvestValue() * (maxHarvestTimeSeconds - GetRemainHarvestTimeSeconds())) / 3600;
}
bool FODGemMine::CheckShowHarvestIcon() const {
    const auto wanted = static_cast<float>(GetMaxHarvestValue() * GetHeadUpDisplayRate()) / 10000;
    return GetHeadUpDisplayRate() < 1 || std::trunc(wanted) <= GetCurrentHarvestValue();
}

// Rows

using Normal = COMMON_JAM_MINE_INFO;
using WorldWar = COMMON_WORLD_WAR_FIELD_INFO;

template <class Base, class Rows>
static std::vector<const Base*> PointersTo(const Rows& rows) {
    std::vector<const Base*> all;
    for (const Base& row : rows) all.push_back(&row);
    return all;
}

bool FIELD_CASE_JAM_MINE_INFO::isLoadWorldWar() {
    return RuntimeData::IsServerType(EnumGameServerType::WorldWar);
}
std::int32_t FIELD_CASE_JAM_MINE_INFO::USER_MAX_HARVEST() {
    return isLoadWorldWar() ? WorldWar::USER_MAX_HARVEST : Normal::USER_MAX_HARVEST;
}
std::uint16_t FIELD_CASE_JAM_MINE_INFO::USER_GAIN_RATE() {
    return isLoadWorldWar() ? WorldWar::USER_GAIN_RATE : Normal::USER_GAIN_RATE;
}
std::uint16_t FIELD_CASE_JAM_MINE_INFO::NEWMARK_RATE() {
    return Normal::NEWMARK_RATE;
}
const Normal::tagTABLE* FIELD_CASE_JAM_MINE_INFO::GetTABLE(std::int64_t kind) {
    if (isLoadWorldWar()) return WorldWar::Instance().GetMINE(kind);
    return Normal::Instance().GetTABLE(kind);
}
const Normal::tagPOSITION* FIELD_CASE_JAM_MINE_INFO::GetPOSITION(std::int64_t kind) {
    if (isLoadWorldWar()) return WorldWar::Instance().GetMINEPOSITION(kind);
    return Normal::Instance().GetPOSITION(kind);
}
std::vector<const Normal::tagTABLE*> FIELD_CASE_JAM_MINE_INFO::GetTABLE() {
    return isLoadWorldWar() ? PointersTo<Normal::tagTABLE>(WorldWar::Instance().GetMINE())
                            : PointersTo<Normal::tagTABLE>(Normal::Instance().GetTABLE());
}
std::vector<const Normal::tagPOSITION*> FIELD_CASE_JAM_MINE_INFO::GetPOSITION() {
    return isLoadWorldWar() ? PointersTo<Normal::tagPOSITION>(WorldWar::Instance().GetMINEPOSITION())
                            : PointersTo<Normal::tagPOSITION>(Normal::Instance().GetPOSITION());
}

}  // namespace game
