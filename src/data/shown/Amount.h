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
    bool showDecimal = true;  // a short amount of 100 units or more shows none
    int decimalUnit = 1;      // how many, up to two; the others are cut off, and 1999 stays below 2K
};

std::string MakeAmountString(std::int64_t amount, const AmountLook& look = {});
std::string WholeAmount(std::int64_t amount);  // fullset
std::string MakeAmountStringF(double amount, const AmountLook& look = {});
// With K, M, B and T in every language.
std::string MakeAmountStringInvariant(std::int64_t amount, const AmountLook& look = {});
std::string MakeAmountStringInvariantF(double amount, const AmountLook& look = {});

// How many of one unit make the next, and what the units are called. What makes no sense becomes 1000; K, M, B and T.
void SetCultureNumGroupSpec(int numGroupSize, std::vector<std::string> numGroupSuffixList);

// How much there is to see behind a mark: "7", "99+".
enum class EmptyMark { Hidden, Shown };
void SetCountIconUI(engine::SceneObject* mark, engine::Label* label, std::int64_t count,
                    EmptyMark empty = EmptyMark::Hidden);

std::string GetForgottenTotalScoreString(std::int64_t score);
std::string GetForgottenStageScoreString(std::int64_t score);  // "1,200 / 3,000"

}  // namespace game::Util
