// Turns text keys into what the player reads. A key without a text is shown as it is.
//     Util::Text("UI_COMMON_NOTICE")
//     Util::TextFormat("GUILD_UI_MEMBERS", count, most)
//     Util::TextFormatTo(lblMembers, "GUILD_UI_MEMBERS", count, most);
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "core/text/Format.h"

namespace engine {
class Input;
class Label;
}  // namespace engine

namespace game::Util {

std::string Text(std::string_view textKey);

std::string TextFormatAll(std::string_view formattedTextKey, std::span<const FormatArgument> arguments);
template <class... Args>
std::string TextFormat(std::string_view formattedTextKey, const Args&... args) {  // empty if the arguments don't fit
    const FormatArgument arguments[] = {FormatArgument(args)..., FormatArgument(0)};
    return TextFormatAll(formattedTextKey, std::span(arguments, sizeof...(args)));
}

// Shows a text in a widget, which may be null. An input shows the text only while it is empty.
void ShowText(engine::Label* target, std::string text);
void ShowText(engine::Input* target, std::string text);
template <class TWidget>
void TextTo(const TWidget& target, std::string_view textKey) {
    ShowText(target, Text(textKey));
}
template <class TWidget, class... Args>
void TextFormatTo(const TWidget& target, std::string_view formattedTextKey, const Args&... args) {
    ShowText(target, TextFormat(formattedTextKey, args...));
}

}  // namespace game::Util
