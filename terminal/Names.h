// What a player means by his words: things are called by what stands on them, whole or only how that begins.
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
bool IsSame(const Thing& thing, const Thing& other);  // whatever it says by now
bool IsThere(const Thing& thing, const Seen& seen);
bool HasGivenWay(const Thing& thing, const Seen& seen);  // to another one in its place, such as a mission or a row
bool Leaves(const Thing& thing);                         // its window
const Thing* FindScreen(const Seen& seen);  // a touch of it brings back what hides while nobody touches anything
std::string SubjectOf(const Seen& seen);    // of what lies in front of him
std::string MainScreen(const Seen& seen);   // "home" or "field"; empty: something lies above it
std::string NameOf(const SeenRow& row);
std::string ShortName(std::string_view name);         // without what stands behind it
std::string_view WithoutMark(std::string_view name);  // the last one: "Items (chosen)", "Bread | chosen"

const Thing* FindIn(const std::vector<const Thing*>& things, std::string_view words);  // null: nothing, or several
const Thing* FindIn(const std::vector<Thing>& things, std::string_view words);
const Thing* FindIn(const Seen& seen, std::string_view words);

const std::string* FindGrey(const Seen& seen, std::string_view words);  // what is there, but can't be touched
bool IsThing(const Thing& thing, std::string_view words, std::string_view command);    // that one, not the command
bool IsRatherGrey(const Thing& thing, std::string_view grey, std::string_view words);  // of the two that he may mean

bool HasWords(std::string_view name, std::string_view words);  // as whole ones, these in small letters
bool IsLetterAt(std::string_view text, std::size_t at);        // or a digit
std::string_view WithoutGuild(std::string_view name);          // "[ORC]Kim"

}  // namespace game
