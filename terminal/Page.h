// What the player has in front of him as lines of text, and what of it is worth another word.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

class Choices;
struct Seen;
using Lines = std::vector<std::string>;

// Words between which a line may break; the next one begins below the first.
void Put(Lines& lines, std::string_view about, const std::vector<std::string>& words);

Lines LinesOf(const Seen& seen, Choices& choices);         // gives numbers to what has none yet
Lines NewIn(const Lines& lines, const Lines& before);      // with all orders; if nothing is new, where he stands
Lines ChangedIn(const Lines& lines, const Lines& before);  // by more than a clock

std::string WordsOf(const Seen& seen);
std::string FrontOf(const Seen& seen);  // what a player must know of, also when it comes by itself

std::string WithoutClocks(std::string_view text);  // they go on by themselves
std::string WithoutNumbers(std::string text);      // they change all the time

}  // namespace game
