// A gem mine, which fills by the hour for the guild that holds it. World wars have mines of their own.
#pragma once
#include "data/tables/COMMON_JAM_MINE_INFO.h"
#include "model/field/FieldObjectData.h"

namespace game {

struct FODGemMine final : FieldObjectData {
    explicit FODGemMine(const ObjID& id);
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;

    std::int64_t GetHourlyHarvestValue() const;  // with the guild's buffs
    std::int64_t GetMaxHarvestValue() const;
    std::int64_t GetHeadUpDisplayRate() const;  // how full it must be to say so, in 1/10000
    std::int64_t GetRemainHarvestTimeSeconds() const;
    float GetCurrentHarvestValue() const;
    bool CheckShowHarvestIcon() const;

    std::int64_t BuildingHarvestTime = 0;  // when it was last emptied, in seconds of game time
    std::int32_t PositionKIND = 0;
    std::int64_t maxHarvestTimeSeconds = 0;  // until it is full, as its last message found the buffs

private:
    const COMMON_JAM_MINE_INFO::tagTABLE* Row() const;
    void RefreshHarvestTime();
};

// The gem mines of the server that the player is on.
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
