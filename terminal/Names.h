// Finds what the player means by his words. Things are called by the text on them, or by the beginning of that text.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct Seen;
struct SeenRow;
struct Thing;

int FrontWindow(const Seen& seen);  // 0 where none is open
std::vector<const Thing*> ThingsIn(const Seen& seen);
bool IsSame(const Thing& thing, const Thing& other);  // even if its text has changed
bool IsThere(const Thing& thing, const Seen& seen);
bool HasGivenWay(const Thing& thing, const Seen& seen);  // to another in its place, such as the next mission or row
bool Leaves(const Thing& thing);                         // closes its window
const Thing* FindScreen(const Seen& seen);  // the screen itself, if a touch of it brings hidden buttons back
std::string SubjectOf(const Seen& seen);    // what the window in front is about
std::string MainScreen(const Seen& seen);   // "home" or "field"; empty: something lies above it
std::string NameOf(const SeenRow& row);
std::string ShortName(std::string_view name);         // without the remarks behind it
std::string_view WithoutMark(std::string_view name);  // without the last mark: "Items (chosen)", "Bread | chosen"

const Thing* FindIn(const std::vector<const Thing*>& things, std::string_view words);  // null: none fits, or several do
const Thing* FindIn(const std::vector<Thing>& things, std::string_view words);
const Thing* FindIn(const Seen& seen, std::string_view words);

const std::string* FindGrey(const Seen& seen, std::string_view words);  // among what is shown but can't be touched
// What the player's words mean: the thing rather than the command, or the grey button rather than the thing.
bool IsThing(const Thing& thing, std::string_view words, std::string_view command);
bool IsRatherGrey(const Thing& thing, std::string_view grey, std::string_view words);

bool HasWords(std::string_view name, std::string_view words);  // only whole words; `words` must be lower case
bool IsLetterAt(std::string_view text, std::size_t at);        // or a digit
std::string_view WithoutGuild(std::string_view name);          // "[ORC]Kim" gives "Kim"

}  // namespace game
