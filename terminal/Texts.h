// Turns texts of the client into texts for a terminal, and tells what its bare numbers count.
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
std::string TextOf(const engine::Label& label);  // what a player could read there; empty: nothing
std::string Within(std::string_view english);    // for the middle of a sentence; German nouns keep their capital
std::string Mark(std::string_view english);      // " (on)"
void Append(std::string& all, std::string_view text, std::string_view separator);

// Puts a text into the known words for its place. {0} is the whole text, {1} to {3} are its numbers: 6, 24 and 0 in
// "-6(-24)/0". A text without numbers, such as "?", takes the place of each.
std::string Filled(std::string_view known, const std::string& text);
bool HoldsForTexts(std::string_view known);
std::string Counted(const std::string& text, const engine::Label& label, std::optional<std::string_view> known);
bool IsPrice(std::string_view counted);

std::string_view NameOfParent(const engine::SceneObject& object);
bool IsWithin(const engine::SceneObject& object, const engine::SceneObject& place);
bool IsOn(const engine::UIButtonBase& button);

}  // namespace game
