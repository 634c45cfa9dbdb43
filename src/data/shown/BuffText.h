// What buffs change, as the player reads it: "+15%". For what is better when there is less of it, such as a price, the
// sign is turned, so that plus always means a gain.
//     lblValue->text = Util::BuffValueToString(building.Properties[0]);
//     lblValue->text = Util::BuffValueToString(effectID, value, eBuffString::DEFAULT | eBuffString::COLORED);
#pragma once
#include <cstdint>
#include <string>

#include "core/Enums.h"
#include "core/content/BuffValue.h"

namespace game {

struct IQDTBuff;

constexpr eBuffString operator|(eBuffString one, eBuffString other) {
    return static_cast<eBuffString>(static_cast<std::int32_t>(one) | static_cast<std::int32_t>(other));
}

namespace Util {

constexpr bool ExistsFlag(eBuffString src, eBuffString flags) {  // any of them
    return (static_cast<std::int32_t>(src) & static_cast<std::int32_t>(flags)) != 0;
}

// A property, or the first one of a buff that players are shown. What is known of its effect comes from the table.
std::string BuffValueToString(const ObjID& property, eBuffString option = eBuffString::DEFAULT);
std::string BuffValueToString(const IQDTBuff* pData, eBuffString option = eBuffString::DEFAULT);

// What it changes: "Attack of soldiers". Where a factor reads better with a title of its own, there can be one.
enum class BuffTitle { Usual, OfFactor };
std::string BuffTitleString(const IQDTBuff* pData, BuffTitle title = BuffTitle::Usual);
std::string BuffTitleString(std::uint64_t buffEffectID, std::uint64_t buffTargetID, EnumBuffType type,
                            EnumBuffRecipient recipient, BuffTitle title = BuffTitle::Usual);

// A part of a sum for an effect. Without an operator it is the first part that isn't empty; for a plain number, the
// operator that the effect mostly has.
std::string BuffValueToString(std::uint64_t buffEffectID, const BuffValue& buffValue, EnumBuffOperator targetOperator,
                              eBuffString option = eBuffString::DEFAULT);
std::string BuffValueToString(std::uint64_t buffEffectID, const BuffValue& buffValue,
                              eBuffString option = eBuffString::DEFAULT);
std::string BuffValueToString(std::uint64_t buffEffectID, std::int64_t VAL, EnumBuffOperator targetOperator,
                              eBuffString option = eBuffString::DEFAULT);

// The same for what has no effect in the table: whether more is better (1), less (-1), or neither (0).
struct BuffMeaning {
    int positiveDirection = 1;
    EnumBuffNotation notationADD = EnumBuffNotation::None;  // of a plain amount
};
std::string BuffValueToString(const BuffValue& buffValue, const BuffMeaning& meaning, eBuffString option);
std::string BuffValueToString(std::int64_t VAL, EnumBuffOperator targetOperator, const BuffMeaning& meaning,
                              eBuffString option);

enum class ZeroGap { Hidden, Shown };  // an equal value is no text, or "0"

// What the second buff has more than the first.
std::string BuffGapValueToString(const IQDTBuff* pBaseData, const IQDTBuff* pTargetData, eBuffString option,
                                 ZeroGap zero = ZeroGap::Hidden);

// Bare numbers. Rates and factors are basis points.
std::string NumericToBuffString(std::int64_t n, eBuffString option = eBuffString::DEFAULT,
                                EnumBuffNotation notation = EnumBuffNotation::None);
std::string PercentToBuffString(std::int64_t bp, eBuffString option = eBuffString::DEFAULT);
std::string MultiplierToBuffString(std::int64_t bp, eBuffString option = eBuffString::DEFAULT);  // "x1.5"

std::string BuffStringWithColor(std::string_view result, eBuffString option);  // what the option's colours say
std::string BuffStringWithColor(std::string_view result, int positive);        // green above 0, red below, else gray

// Values of units in battle, and what buffs add to them: "+2.5". The amounts are whole numbers.
std::string BattleStatValueToString(double baseValue);
std::string BattleStatValueToAmountString(double baseValue);
std::string BattleStatGapValueToString(double baseValue, double buffedValue, ZeroGap zero = ZeroGap::Hidden);
std::string BattleStatGapValueToAmountString(double baseValue, double buffedValue, ZeroGap zero = ZeroGap::Hidden);

}  // namespace Util
}  // namespace game
