// Writes what buffs change, such as "+15%". For values that are better when they are lower, such as prices, the sign is
// inverted, so that plus always means a gain.
//     lblValue->text = Util::BuffValueToString(*building.Properties.begin());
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

constexpr bool ExistsFlag(eBuffString src, eBuffString flags) {  // whether any of the flags is set
    return (static_cast<std::int32_t>(src) & static_cast<std::int32_t>(flags)) != 0;
}

// Writes a property, or the first property that players are shown of a buff. The table of effects tells how.
std::string BuffValueToString(const ObjID& property, eBuffString option = eBuffString::DEFAULT);
std::string BuffValueToString(const IQDTBuff* pData, eBuffString option = eBuffString::DEFAULT);

// Names what a buff changes: "Attack of soldiers". OfFactor takes the title for factors, if there is one.
enum class BuffTitle { Usual, OfFactor };
std::string BuffTitleString(const IQDTBuff* pData, BuffTitle title = BuffTitle::Usual);
std::string BuffTitleString(std::uint64_t buffEffectID, std::uint64_t buffTargetID, EnumBuffType type,
                            EnumBuffRecipient recipient, BuffTitle title = BuffTitle::Usual);

// Writes one part of an effect's sum, or a plain number, as `targetOperator` says. Any operator but ADD, MUL and DIS
// stands for the effect's main one. Without the parameter, the first part that isn't empty is written.
std::string BuffValueToString(std::uint64_t buffEffectID, const BuffValue& buffValue, EnumBuffOperator targetOperator,
                              eBuffString option = eBuffString::DEFAULT);
std::string BuffValueToString(std::uint64_t buffEffectID, const BuffValue& buffValue,
                              eBuffString option = eBuffString::DEFAULT);
std::string BuffValueToString(std::uint64_t buffEffectID, std::int64_t VAL, EnumBuffOperator targetOperator,
                              eBuffString option = eBuffString::DEFAULT);

// The same for values that have no effect in the table.
struct BuffMeaning {
    // 1: more is better; -1: less is better; 0: neither
    int positiveDirection = 1;
    EnumBuffNotation notationADD = EnumBuffNotation::None;  // for the operator ADD
};
std::string BuffValueToString(const BuffValue& buffValue, const BuffMeaning& meaning, eBuffString option);
std::string BuffValueToString(std::int64_t VAL, EnumBuffOperator targetOperator, const BuffMeaning& meaning,
                              eBuffString option);

enum class ZeroGap { Hidden, Shown };  // how to write a difference of 0: as an empty text, or as "0"

// How much more the second buff gives than the first.
std::string BuffGapValueToString(const IQDTBuff* pBaseData, const IQDTBuff* pTargetData, eBuffString option,
                                 ZeroGap zero = ZeroGap::Hidden);

// Bare numbers. Rates and factors are basis points.
std::string NumericToBuffString(std::int64_t n, eBuffString option = eBuffString::DEFAULT,
                                EnumBuffNotation notation = EnumBuffNotation::None);
std::string PercentToBuffString(std::int64_t bp, eBuffString option = eBuffString::DEFAULT);
std::string MultiplierToBuffString(std::int64_t bp, eBuffString option = eBuffString::DEFAULT);  // "x1.5"

std::string BuffStringWithColor(std::string_view result, eBuffString option);  // in the colour that the option names
std::string BuffStringWithColor(std::string_view result, int positive);        // green above 0, red below, else gray

// Values of units in battle, and what buffs add to them: "+2.5". The functions with "Amount" write whole numbers.
std::string BattleStatValueToString(double baseValue);
std::string BattleStatValueToAmountString(double baseValue);
std::string BattleStatGapValueToString(double baseValue, double buffedValue, ZeroGap zero = ZeroGap::Hidden);
std::string BattleStatGapValueToAmountString(double baseValue, double buffedValue, ZeroGap zero = ZeroGap::Hidden);

}  // namespace Util
}  // namespace game
