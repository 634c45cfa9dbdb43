/*
 * Sums buffs as ADD, MUL and DIS, applies the sum to a number and rounds the result to an integer.
 * The operators collect buffs first, Buff then runs its three stages, and CEIL, FLOOR or Modify
 * comes last, so no fraction is dropped between stages.
 */
#include "core/content/BuffValue.h"

#include <cmath>

#include "core/text/Number.h"

namespace game {

// Rounding comes first because the product can land just under a whole number. The constructor
// turns a negative factor into a DIS of 0.
BuffValue BuffValue::FromFactor(double factor) {
    return BuffValue(0, 0, ToInteger<std::int64_t>(std::nearbyint(factor * BP)));
}

int BuffValue::CheckExistValues(const OnFeedback& feedback) const {
    int count = 0;
    // Starting at true without a callback keeps the empty function from being called. Counting
    // goes on after the callback has had enough.
    bool enough = !feedback;
    for (EnumBuffOperator op : {EnumBuffOperator::ADD, EnumBuffOperator::MUL, EnumBuffOperator::DIS}) {
        if (IsEmpty(op)) continue;
        ++count;
        enough = enough || feedback(op, GetValue(op));
    }
    return count;
}

BuffValue& BuffValue::operator+=(const BuffValue& other) {
    ADD += other.ADD;
    MUL += other.MUL;
    // Example: 8000 and 5000 give 4000. The division drops fractions, so a later -= may not
    // restore the exact old DIS.
    if (other.DIS > 0) DIS = std::max<std::int64_t>(DIS * other.DIS / BP, 0);
    return *this;
}

BuffValue& BuffValue::operator-=(const BuffValue& other) {
    ADD -= other.ADD;
    MUL -= other.MUL;
    if (other.DIS > 0) DIS = std::max<std::int64_t>(DIS * BP / other.DIS, 0);
    return *this;
}

double BuffValue::Buff(double original, double multiplier) const {
    // With ADD 10, MUL 2000 and DIS 8000, 100 becomes 120, then 130, then 104.
    return BuffDIS(BuffADD(BuffMUL(original), multiplier), multiplier);
}

double BuffValue::BuffADD(double original, double multiplier) const {
    return ADD == 0 ? original : original + static_cast<double>(ADD) * multiplier;
}

// A negative rate never brings a number to zero: -10000 halves it.
double BuffValue::BuffMUL(double original) const {
    if (MUL == 0) return original;
    const double rate = static_cast<double>(MUL);
    // Both branches give 1 near a rate of zero. 2500 multiplies by 1.25 and -2500 divides by 1.25,
    // so 100 becomes 125 or 80.
    return original * (rate > 0 ? (rate + BP) / BP : BP / (BP - rate));
}

double BuffValue::BuffDIS(double original, double multiplier) const {
    return DIS == BP ? original : static_cast<double>(DIS) * multiplier * BPRATE * original;
}

// Rounding errors may leave a tiny rest where the result is zero. CEIL must not make 1 of it.
static bool IsZero(double value) {
    return std::abs(value) < 0.0001;
}

std::int64_t BuffValue::CEIL(double value) {
    // std::ceil alone would move -2.1 to -2; the sign test makes it -3.
    return IsZero(value) ? 0 : ToInteger<std::int64_t>(value > 0 ? std::ceil(value) : std::floor(value));
}

std::int64_t BuffValue::FLOOR(double value) {
    return IsZero(value) ? 0 : ToInteger<std::int64_t>(value);
}

std::int64_t BuffValue::Modify(eModifier modifier, double value) {
    switch (modifier) {
        case eModifier::CEIL:
        case eModifier::REQUIREMENT:
            return CEIL(value);
        case eModifier::FLOOR:
        case eModifier::ALLOWABLE:
            return FLOOR(value);
        default:
            return ToInteger<std::int64_t>(value);
    }
}

std::int64_t BuffValue::REALToBP(double value) {
    return ToInteger<std::int64_t>(value * BP);
}

std::int64_t BuffValue::PCTToBP(double value) {
    return ToInteger<std::int64_t>(value * 100);
}

}  // namespace game
