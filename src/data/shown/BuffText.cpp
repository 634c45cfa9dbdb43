/*
 * Writes the changes that buffs make as signed text, coloured on request, and finds the titles for
 * them. The BuffValueToString overloads lead into one another: a buff yields its first shown
 * property, an effect's ID yields its meaning and operator from the table, and the overload with
 * VAL, operator and meaning does the work. That one passes the change to NumericToBuffString or
 * PercentToBuffString, then to BuffStringWithColor. The options travel along as bit flags, and the
 * steps on the way may add some.
 */
#include "data/shown/BuffText.h"

#include <cmath>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "data/rows/IQDT.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"

namespace game::Util {
namespace {

std::string Write(double value, std::string_view look) {
    return *FormatArgument(value).Text(look);
}

// Chooses the sign separately and writes the digits from the absolute value, so HIDEALLSIGN can
// drop even a minus. INVERSE acts first: 5 with INVERSE becomes "-5", and SHOWALLSIGN then adds
// nothing.
std::string WriteWithSign(double value, eBuffString option, std::string_view look) {
    if (ExistsFlag(option, eBuffString::INVERSE)) value = -value;
    const std::string_view sign = ExistsFlag(option, eBuffString::HIDEALLSIGN)                ? ""
                                  : value < 0                                                 ? "-"
                                  : value > 0 && ExistsFlag(option, eBuffString::SHOWALLSIGN) ? "+"
                                                                                              : "";
    return std::string(sign) + Write(std::abs(value), look);
}

// DECIMAL_ALWAYS keeps the first decimal even if it is 0, so 15 is written "15.0" and otherwise
// "15". DECIMAL_1 limits the text to one decimal instead of two.
std::string_view PercentLook(eBuffString option) {
    const bool one = ExistsFlag(option, eBuffString::DECIMAL_1);
    if (ExistsFlag(option, eBuffString::DECIMAL_ALWAYS)) return one ? "#,0.0" : "#,0.0#";
    return one ? "#,0.#" : "#,0.##";
}

const CLIENT_BUFF_CONTENT_INFO::tagBUFFEFFECT* FindEffect(std::uint64_t buffEffectID) {
    return CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFEFFECT(buffEffectID);
}
BuffMeaning MeaningOf(std::uint64_t buffEffectID) {
    const auto* const effect = FindEffect(buffEffectID);
    // Without a row in the table, more counts as better and ADD has no special notation.
    return effect ? BuffMeaning{effect->PositiveDirection, effect->BuffNotation} : BuffMeaning();
}
// A wanted operator that can be calculated with wins; otherwise the effect's main one is used, and
// MUL if the effect is unknown.
EnumBuffOperator OperatorOf(std::uint64_t buffEffectID, EnumBuffOperator wanted) {
    if (BuffValue::IsCalcOperator(wanted)) return wanted;
    const auto* const effect = FindEffect(buffEffectID);
    return effect ? effect->MajorOperator : EnumBuffOperator::MUL;
}

// A buff without shown properties gives an empty ObjID, so callers needn't look into the list
// themselves.
ObjID ShownProperty(const IQDTBuff& buff) {
    const BuffProperties& shown = buff.GetShownProperties();
    return shown.empty() ? ObjID() : *shown.begin();
}

eBuffString ColorOf(std::int64_t change, int positiveDirection, eBuffString option) {
    if (change == 0 || positiveDirection == 0) return eBuffString::COLORNEUTRAL;
    // A change in the better direction is a gain: -200 with direction -1 is one, as both sides are
    // false. COLORREVERSE then swaps the two colours.
    const bool gain = (change > 0) == (positiveDirection > 0);
    return gain != ExistsFlag(option, eBuffString::COLORREVERSE) ? eBuffString::COLORPOSITIVE
                                                                 : eBuffString::COLORNEGATIVE;
}

std::string GapText(double gap, ZeroGap zero, std::string (*write)(double)) {
    // Both callers pass in a plain difference, so equal values end here and `write` gets a real
    // change.
    if (gap == 0) return zero == ZeroGap::Shown ? "0" : "";
    // The plus is added here because `write` brings a minus but no plus.
    return (gap > 0 ? "+" : "") + write(gap);
}

}  // namespace

// Buffs

std::string BuffValueToString(std::int64_t VAL, EnumBuffOperator targetOperator, const BuffMeaning& meaning,
                              eBuffString option) {
    if (!BuffValue::IsCalcOperator(targetOperator)) return {};
    // Factors are stored with their 100%: 11500 basis points mean a change of 1500, written as
    // 15%.
    const std::int64_t change = targetOperator == EnumBuffOperator::DIS ? VAL - BuffValue::BP : VAL;
    // Must come before the sign is turned below. ColorOf weighs the direction itself, so with the
    // turned value it would count twice. A colour that the caller has chosen stays.
    if (!ExistsFlag(option, eBuffString::_COLORS)) option = option | ColorOf(change, meaning.positiveDirection, option);
    // Where less is better, a fall is shown as a plus: a price change of -1000 basis points
    // becomes 1000, or 10%.
    const std::int64_t shown = meaning.positiveDirection < 0 ? -change : change;
    // The notation matters for ADD alone; MUL and DIS are written as percents.
    return BuffStringWithColor(targetOperator == EnumBuffOperator::ADD
                                   ? NumericToBuffString(shown, option, meaning.notationADD)
                                   : PercentToBuffString(shown, option),
                               option);
}

std::string BuffValueToString(const BuffValue& buffValue, const BuffMeaning& meaning, eBuffString option) {
    std::string text;
    // If there is no value to visit, the callback doesn't run and the text stays empty.
    buffValue.CheckExistValues([&](EnumBuffOperator op, std::int64_t value) {
        text = BuffValueToString(value, op, meaning, option);
        return true;
    });
    return text;
}

std::string BuffValueToString(std::uint64_t buffEffectID, std::int64_t VAL, EnumBuffOperator targetOperator,
                              eBuffString option) {
    return BuffValueToString(VAL, OperatorOf(buffEffectID, targetOperator), MeaningOf(buffEffectID), option);
}
std::string BuffValueToString(std::uint64_t buffEffectID, const BuffValue& buffValue, EnumBuffOperator targetOperator,
                              eBuffString option) {
    // Resolved first, because the same operator must pick the part of the sum and decide how it is
    // written.
    const EnumBuffOperator op = OperatorOf(buffEffectID, targetOperator);
    return BuffValueToString(buffValue.GetValue(op), op, MeaningOf(buffEffectID), option);
}
std::string BuffValueToString(std::uint64_t buffEffectID, const BuffValue& buffValue, eBuffString option) {
    return BuffValueToString(buffValue, MeaningOf(buffEffectID), option);
}

std::string BuffValueToString(const ObjID& property, eBuffString option) {
    return BuffValueToString(property.GetValue(), property.GetOperator(), MeaningOf(property.ContentID()), option);
}
std::string BuffValueToString(const IQDTBuff* pData, eBuffString option) {
    if (!pData) return {};
    // What helps an enemy is bad for the player, so the colours are swapped. The sign isn't
    // touched.
    if (pData->GetRecipient() == EnumBuffRecipient::Enemy) option = option | eBuffString::COLORREVERSE;
    return BuffValueToString(ShownProperty(*pData), option);
}

std::string BuffTitleString(const IQDTBuff* pData, BuffTitle title) {
    // A null buff and one without shown properties both end in the empty ObjID, so pData is valid
    // after the next line.
    const ObjID shown = pData ? ShownProperty(*pData) : ObjID();
    if (shown.IsEmpty()) return {};
    return BuffTitleString(shown.ContentID(), pData->GetBuffTarget(), pData->GetBuffType(), pData->GetRecipient(),
                           title);
}
std::string BuffTitleString(std::uint64_t buffEffectID, std::uint64_t buffTargetID, EnumBuffType type,
                            EnumBuffRecipient recipient, BuffTitle title) {
    const auto* const info =
        CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFINFO(buffEffectID, buffTargetID, type, recipient);
    if (!info) return {};
    // The title for factors needs both the request and a filled key.
    const bool hasOwn = title == BuffTitle::OfFactor && !info->TextKeyOnDIS.empty();
    return Text(hasOwn ? info->TextKeyOnDIS : info->Textkey);
}

// Compares the first shown property of each buff and writes the difference with the operator and
// effect of the base. Both buffs must therefore show the same kind of property first, or the
// result means nothing.
std::string BuffGapValueToString(const IQDTBuff* pBaseData, const IQDTBuff* pTargetData, eBuffString option,
                                 ZeroGap zero) {
    if (!pBaseData || !pTargetData) return {};
    const ObjID base = ShownProperty(*pBaseData);
    std::int64_t gap = ShownProperty(*pTargetData).GetValue() - base.GetValue();
    // Has to be tested before 100% is added for factors, as equal ones would no longer give 0
    // then. For 11000 and 12500, the gap of 1500 becomes 11500 and is written as 15%.
    if (gap == 0) return zero == ZeroGap::Shown ? "0" : "";
    if (base.GetOperator() == EnumBuffOperator::DIS) gap += BuffValue::BP;  // BuffValueToString takes 100% off a factor
    return BuffValueToString(gap, base.GetOperator(), MeaningOf(base.ContentID()), option);
}

// Numbers

std::string NumericToBuffString(std::int64_t n, eBuffString option, EnumBuffNotation notation) {
    const bool percents = notation == EnumBuffNotation::Percents;
    // Whole minutes only: 150 becomes 2, and 59 becomes 0. That is why the test for 0 comes after
    // this line.
    if (notation == EnumBuffNotation::Minute) n /= 60;
    if (n == 0) return ExistsFlag(option, eBuffString::SHOWEMPTY) ? "0" : "";
    // Here n is in basis points: 150 is written as 1.5%.
    if (percents) return WriteWithSign(BuffValue::BPToPCT(n), option, PercentLook(option)) + "%";
    return WriteWithSign(static_cast<double>(n), option, "#,0");
}

std::string PercentToBuffString(std::int64_t bp, eBuffString option) {
    if (bp == 0 && !ExistsFlag(option, eBuffString::SHOWEMPTY)) return {};
    const std::string_view symbol = ExistsFlag(option, eBuffString::HIDESYMBOL) ? "" : "%";
    // Zero is written here and not by WriteWithSign, so it gets no sign with any option.
    if (bp == 0) return (ExistsFlag(option, eBuffString::DECIMAL_ALWAYS) ? "0.0" : "0") + std::string(symbol);
    return WriteWithSign(BuffValue::BPToPCT(bp), option, PercentLook(option)).append(symbol);
}

std::string MultiplierToBuffString(std::int64_t bp, eBuffString option) {
    // A factor of exactly 100% changes nothing and counts as empty, as 0 does for percents. 15000
    // gives "x1.5".
    if (bp == BuffValue::BP && !ExistsFlag(option, eBuffString::SHOWEMPTY)) return {};
    const std::string prefix = ExistsFlag(option, eBuffString::HIDESYMBOL) ? "" : "x";
    return prefix + Write(std::abs(BuffValue::BPToREAL(bp)),
                          ExistsFlag(option, eBuffString::DECIMAL_ALWAYS) ? "#,0.0#" : "#,0.##");
}

// Colour flags have no effect without COLORED, so BuffValueToString can add one each time. If
// several are set, neutral goes before positive and positive before negative.
std::string BuffStringWithColor(std::string_view result, eBuffString option) {
    if (ExistsFlag(option, eBuffString::COLORED)) {
        if (ExistsFlag(option, eBuffString::COLORNEUTRAL)) return BuffStringWithColor(result, 0);
        if (ExistsFlag(option, eBuffString::COLORPOSITIVE)) return BuffStringWithColor(result, 1);
        if (ExistsFlag(option, eBuffString::COLORNEGATIVE)) return BuffStringWithColor(result, -1);
    }
    return std::string(result);
}
std::string BuffStringWithColor(std::string_view result, int positive) {
    return MakeLabelColorBBCodeText(result, positive == 0  ? FONT_COLOR::GRAY_1
                                            : positive < 0 ? FONT_COLOR::RED_1
                                                           : FONT_COLOR::GREEN_1);
}

// Battle

std::string BattleStatValueToString(double baseValue) {
    return Write(baseValue, "0.##");
}
std::string BattleStatValueToAmountString(double baseValue) {
    return MakeAmountString(ToInteger<std::int64_t>(baseValue), {.fullset = true});
}
std::string BattleStatGapValueToString(double baseValue, double buffedValue, ZeroGap zero) {
    // The lambda must stay without captures, or it wouldn't convert to the function pointer that
    // GapText takes.
    return GapText(buffedValue - baseValue, zero, [](double gap) { return Write(gap, "#,0.##"); });
}
std::string BattleStatGapValueToAmountString(double baseValue, double buffedValue, ZeroGap zero) {
    return GapText(buffedValue - baseValue, zero, BattleStatValueToAmountString);
}

}  // namespace game::Util
