/*
 * Derives a gem mine's stock from the clock and an hourly rate, without keeping a running count.
 * SetHarvestTime has to run first, since it stores both the moment of emptying and the time needed
 * to fill up; the remaining time and the current value are then worked out from these two on each
 * call. The figures for a mine come through Row(), which looks its kind up in the normal or the
 * world war table, depending on the server type.
 */
#include "model/field/GemMineStock.h"

#include <algorithm>
#include <cmath>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_WORLD_WAR_FIELD_INFO.h"
#include "model/buffs/BuffContents.h"
#include "net/RuntimeData.h"

namespace game {

const COMMON_JAM_MINE_INFO::tagTABLE* GemMineStock::Row() const {
    return FIELD_CASE_JAM_MINE_INFO::GetTABLE(m_kind);
}
std::int64_t GemMineStock::GetHourlyHarvestValue() const {
    constexpr std::uint64_t kGain = BuffContents::EffectID(EnumBuffCategory::ProfitPerTime, EnumCategory::Mine);
    return Row() ? BuffContents::Guild.GetBuffedQuantity(kGain, Row()->GainForHour) : 0;
}
std::int64_t GemMineStock::GetMaxHarvestValue() const {
    return Row() ? Row()->MaxAmount : 0;
}
// The fill time is worked out with the buffs of this moment and then kept, while
// GetCurrentHarvestValue reads the hourly value anew. With a maximum of 1000 and 400 an hour it is
// 1000 / 400 * 3600 = 9000 seconds. Without a row or a gain it is 0, which also avoids a division
// by zero.
void GemMineStock::SetHarvestTime(std::int64_t seconds) {
    BuildingHarvestTime = seconds;
    const auto hourly = static_cast<float>(GetHourlyHarvestValue());
    maxHarvestTimeSeconds =
        hourly == 0 ? 0 : static_cast<std::int64_t>(static_cast<float>(GetMaxHarvestValue()) / hourly * 3600);
}

std::int64_t GemMineStock::GetRemainHarvestTimeSeconds() const {
    const std::int64_t now = GameTimer::Now() / std::chrono::seconds(1);
    return std::max<std::int64_t>(BuildingHarvestTime + maxHarvestTimeSeconds - now, 0);
}
float GemMineStock::GetCurrentHarvestValue() const {
    // The remaining time stops at 0, so the stock stops growing at the fill time. With 400 an
    // hour, 9000 seconds to fill and 5400 left, it is 400 * 3600 / 3600 = 400.
    return static_cast<float>(GetHourlyHarvestValue() * (maxHarvestTimeSeconds - GetRemainHarvestTimeSeconds())) / 3600;
}
bool GemMineStock::IsFilled(std::int64_t rate) const {
    // The threshold is cut to a whole number: a maximum of 1001 at rate 5000 gives 500.5, so a
    // stock of 500 is enough.
    return std::trunc(static_cast<float>(GetMaxHarvestValue() * rate) / 10000) <= GetCurrentHarvestValue();
}

// Rows

using Normal = COMMON_JAM_MINE_INFO;
using WorldWar = COMMON_WORLD_WAR_FIELD_INFO;

// Reading each row as Base lets both tables fill the same kind of list. The pointers refer to the
// elements of rows, so they hold only while that container keeps them in place.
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
