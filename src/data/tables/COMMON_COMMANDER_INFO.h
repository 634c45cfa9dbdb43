// What the commander can hold at each level, and what reaching it gives.
#pragma once
#include "data/rows/IQDT.h"
#include "data/tables/base/COMMON_COMMANDER_INFO.h"

namespace game {

struct CommanderRow final : gen::COMMON_COMMANDER_INFO_TABLE, IQDTBattlePowerObject {
    std::int64_t GetBattlePower() const override { return BattlePower; }
};

class COMMON_COMMANDER_INFO final : public gen::COMMON_COMMANDER_INFO<CommanderRow> {};

}  // namespace game
