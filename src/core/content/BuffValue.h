// The sum of several buffs, and what it makes of a number. Rates are in basis points: 10000 is 100 %.
//     BuffValue buffs;
//     for (const ObjID& property : row.Properties.GetValues(effectID)) buffs += property;
//     const std::int64_t seconds = BuffValue::REQUIREMENT(buffs.Buff(row.Seconds));
#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>

#include "core/ObjID.h"

namespace game {

struct BuffValue {
    enum class eModifier { None, CEIL, FLOOR, REQUIREMENT, ALLOWABLE };
    using OnFeedback = std::function<bool(EnumBuffOperator, std::int64_t)>;

    static constexpr std::int64_t BP = 10'000;
    static constexpr double BPRATE = 0.0001;
    static constexpr double PCTRATE = 0.01;
    static const BuffValue Zero;

    std::int64_t ADD = 0;   // a plain amount
    std::int64_t MUL = 0;   // a rate: 2000 makes a number 20 % larger
    std::int64_t DIS = BP;  // a factor: 8000 leaves 80 %

    constexpr BuffValue() = default;
    constexpr BuffValue(std::int64_t add, std::int64_t mul, std::int64_t dis = BP)
        : ADD(add), MUL(mul), DIS(std::max<std::int64_t>(dis, 0)) {}
    constexpr BuffValue(const ObjID& property) {
        switch (property.GetOperator()) {
            case EnumBuffOperator::ADD:
                ADD = property.GetValue();
                break;
            case EnumBuffOperator::MUL:
                MUL = property.GetValue();
                break;
            case EnumBuffOperator::DIS:
                DIS = std::max<std::int64_t>(property.GetValue(), 0);
                break;
            default:
                break;  // other operators don't count in a sum
        }
    }
    static BuffValue FromFactor(double factor);  // 1.25 gives a DIS of 12500

    static constexpr bool IsBaseOperator(EnumBuffOperator op) { return op == EnumBuffOperator::BASE; }
    static constexpr bool IsCalcOperator(EnumBuffOperator op) {
        return op == EnumBuffOperator::ADD || op == EnumBuffOperator::MUL || op == EnumBuffOperator::DIS;
    }
    constexpr bool IsEmpty() const { return *this == BuffValue(); }
    constexpr bool IsEmpty(EnumBuffOperator op) const { return GetValue(op) == BuffValue().GetValue(op); }
    constexpr std::int64_t GetValue(EnumBuffOperator op) const {
        return op == EnumBuffOperator::ADD   ? ADD
               : op == EnumBuffOperator::MUL ? MUL
               : op == EnumBuffOperator::DIS ? DIS
                                             : 0;
    }
    // Returns how many of ADD, MUL and DIS aren't empty. `feedback` gets these in order until it returns true.
    int CheckExistValues(const OnFeedback& feedback = nullptr) const;

    // ADD and MUL are added, DIS is multiplied. A DIS of 0 on the right side is ignored.
    BuffValue& operator+=(const BuffValue& other);
    BuffValue& operator-=(const BuffValue& other);
    friend BuffValue operator+(BuffValue left, const BuffValue& right) { return left += right; }
    friend BuffValue operator-(BuffValue left, const BuffValue& right) { return left -= right; }
    constexpr bool operator==(const BuffValue&) const = default;

    // Applies MUL first, then ADD, then DIS. `multiplier` scales ADD and DIS.
    double Buff(double original, double multiplier = 1) const;
    double BuffADD(double original, double multiplier = 1) const;
    double BuffMUL(double original) const;
    double BuffDIS(double original, double multiplier = 1) const;

    static std::int64_t CEIL(double value);   // away from zero
    static std::int64_t FLOOR(double value);  // toward zero
    static std::int64_t REQUIREMENT(double value) { return CEIL(value); }
    static std::int64_t ALLOWABLE(double value) { return FLOOR(value); }
    static std::int64_t Modify(eModifier modifier, double value);

    static constexpr double BPToREAL(std::int64_t value) { return static_cast<double>(value) * BPRATE; }
    static constexpr double BPToPCT(std::int64_t value) { return static_cast<double>(value) * PCTRATE; }
    static constexpr double PCTToREAL(double value) { return value * PCTRATE; }
    static constexpr double REALToPCT(double value) { return value * 100; }
    static std::int64_t REALToBP(double value);
    static std::int64_t PCTToBP(double value);
};
inline constexpr BuffValue BuffValue::Zero;

}  // namespace game
