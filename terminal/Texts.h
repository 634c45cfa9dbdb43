// How texts of the client read in a terminal, and what its bare numbers count.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {
class Label;
class SceneObject;
class UIButtonBase;
}  // namespace engine

namespace game {

bool HasLetter(std::string_view text);           // "12K/ 500" has none: its letter belongs to the number
std::string TextOf(const engine::Label& label);  // what a player could read there
std::string Within(std::string_view english);    // in the middle of a sentence; German nouns stay as they are
std::string Mark(std::string_view english);      // " (on)"
void Append(std::string& all, std::string_view text, std::string_view separator);

// Known words for a place may hold the text, or its numbers one by one: "-6(-24)/0" are 6, 24 and 0. What has none,
// such as "?", stands for each.
std::string Filled(std::string_view known, const std::string& text);
bool HoldsForTexts(std::string_view known);
std::string Counted(const std::string& text, const engine::Label& label, std::optional<std::string_view> known);
bool IsPrice(std::string_view counted);

std::string_view NameOfParent(const engine::SceneObject& object);
bool IsWithin(const engine::SceneObject& object, const engine::SceneObject& place);
bool IsOn(const engine::UIButtonBase& button);

}  // namespace game
