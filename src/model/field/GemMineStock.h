// The stock of a gem mine, which grows by the hour until somebody empties the mine.
#pragma once
#include <cstdint>
#include <vector>

#include "data/tables/COMMON_JAM_MINE_INFO.h"

namespace game {

struct GemMineStock {
    explicit GemMineStock(std::uint64_t kind) : m_kind(static_cast<std::int64_t>(kind)) {}
    const COMMON_JAM_MINE_INFO::tagTABLE* Row() const;  // null without such a row

    std::int64_t GetHourlyHarvestValue() const;  // with the guild's buffs
    std::int64_t GetMaxHarvestValue() const;
    std::int64_t GetRemainHarvestTimeSeconds() const;  // until it is full
    float GetCurrentHarvestValue() const;
    bool IsFilled(std::int64_t rate) const;  // rate: share of the maximum, in 1/10000
    void SetHarvestTime(std::int64_t seconds);

    std::int64_t BuildingHarvestTime = 0;    // when it was last emptied, in seconds of game time
    std::int64_t maxHarvestTimeSeconds = 0;  // from then until it is full, with the guild's buffs at the last message

private:
    std::int64_t m_kind;
};

// Table rows of the gem mines on the server that the player is on.
namespace FIELD_CASE_JAM_MINE_INFO {
bool isLoadWorldWar();
std::int32_t USER_MAX_HARVEST();
std::uint16_t USER_GAIN_RATE();
std::uint16_t NEWMARK_RATE();
const COMMON_JAM_MINE_INFO::tagTABLE* GetTABLE(std::int64_t kind);        // null without such a row
const COMMON_JAM_MINE_INFO::tagPOSITION* GetPOSITION(std::int64_t kind);  // likewise
std::vector<const COMMON_JAM_MINE_INFO::tagTABLE*> GetTABLE();
std::vector<const COMMON_JAM_MINE_INFO::tagPOSITION*> GetPOSITION();
}  // namespace FIELD_CASE_JAM_MINE_INFO

}  // namespace game
