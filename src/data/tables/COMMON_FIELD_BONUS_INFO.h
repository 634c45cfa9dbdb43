// The bonus for an object on the field map that attacks another. Of the rows whose requirements both objects meet, the
// one with the lowest priority counts.
#pragma once
#include "data/tables/base/COMMON_FIELD_BONUS_INFO.h"

namespace game {

struct FieldBonusRow final : gen::COMMON_FIELD_BONUS_INFO_TABLE {
    bool isDefault() const { return CategoryAttacker == 0 && CategoryDefender == 0 && KIND == 1; }
};

class COMMON_FIELD_BONUS_INFO final : public gen::COMMON_FIELD_BONUS_INFO<FieldBonusRow> {};

}  // namespace game
