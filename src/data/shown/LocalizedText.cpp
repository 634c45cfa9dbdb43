/*
 * Looks up the text for a key, fills in arguments if there are any, and puts the result into a
 * label or an input.
 */
#include "data/shown/LocalizedText.h"

#include "core/text/Text.h"
#include "data/shown/QdtText.h"
#include "engine/Widgets.h"

namespace game::Util {

// The view may point into the caller's own key, so Text copies it. Spaces around a key without a
// text are dropped too.
static std::string_view Find(std::string_view textKey) {
    const std::string_view key = Trim(textKey);
    return key.empty() ? key : QdtText::GetText(key).value_or(key);
}

std::string Text(std::string_view textKey) {
    return std::string(Find(textKey));
}

std::string TextFormatAll(std::string_view formattedTextKey, std::span<const FormatArgument> arguments) {
    auto text = FormatAll(Find(formattedTextKey), arguments);
    return text ? std::move(*text) : std::string();
}

void ShowText(engine::Label* target, std::string text) {
    if (target) target->text = std::move(text);
}
void ShowText(engine::Input* target, std::string text) {
    if (target) target->defaultText = std::move(text);
}

}  // namespace game::Util
