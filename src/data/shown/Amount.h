// Amounts as players read them: 12.3K, or 12,345 in full. Each language has its own units and signs.
//     lblGold->text = Util::MakeAmountString(gold);
//     lblPower->text = Util::WholeAmount(power);
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Label;
class SceneObject;
}  // namespace engine

namespace game::Util {

struct AmountLook {
    bool fullset = false;  // with all digits
    bool showSeparator = true;
    bool showDecimal = true;  // only below 100 units: 12.3K, but 123K
    int decimalUnit = 1;      // 1 or 2 decimals, cut off and not rounded: 1999 is 1.9K
};

std::string MakeAmountString(std::int64_t amount, const AmountLook& look = {});
std::string WholeAmount(std::int64_t amount);  // the same with all digits
std::string MakeAmountStringF(double amount, const AmountLook& look = {});
// These use K, M, B and T in every language.
std::string MakeAmountStringInvariant(std::int64_t amount, const AmountLook& look = {});
std::string MakeAmountStringInvariantF(double amount, const AmountLook& look = {});

// Sets how many of one unit make the next, and the units' names. Invalid values become 1000, and K, M, B and T.
void SetCultureNumGroupSpec(int numGroupSize, std::vector<std::string> numGroupSuffixList);

// Shows on a mark how much there is to see behind it: "7" or "99+". EmptyMark: whether a mark with 0 is shown.
enum class EmptyMark { Hidden, Shown };
void SetCountIconUI(engine::SceneObject* mark, engine::Label* label, std::int64_t count,
                    EmptyMark empty = EmptyMark::Hidden);

std::string GetForgottenTotalScoreString(std::int64_t score);
std::string GetForgottenStageScoreString(std::int64_t score);  // "1,200 / 3,000"

}  // namespace game::Util
