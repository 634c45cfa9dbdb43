#include "terminal/words/KnownWords.h"

#include "terminal/words/Said.h"
#include "terminal/words/WordFiles.h"

namespace game {

std::optional<std::string_view> KnownWords(std::string_view place, std::string_view name) {
    const auto english = WordFiles::Instance().OfThing(place, name);
    return english ? std::optional(SaidWords(*english)) : std::nullopt;
}

std::string_view WhyNothing(std::string_view button) {
    const auto find = [](std::string_view name) { return WordFiles::Instance().WhyNothing(name); };
    auto reason = find(button);
    if (!reason) reason = find(button.substr(0, button.find_last_not_of(" 0123456789") + 1));
    const auto isOf = [&](std::string_view one, std::string_view other) {
        return button.ends_with(one) || button.ends_with(other);
    };
    if (!reason && isOf("inus", "ecrease")) reason = find("btnMinus");
    if (!reason && isOf("lus", "ncrease")) reason = find("btnPlus");
    return SaidWords(reason ? *reason : find("").value_or(""));
}

}  // namespace game
