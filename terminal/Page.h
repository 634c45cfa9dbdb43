// Turns what the player has in front of him into lines of text, and finds the lines that are worth printing again.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

class Choices;
struct Seen;
using Lines = std::vector<std::string>;

// Adds the words to `lines`, behind `about`. A long line breaks between two words, and goes on below the first.
void Put(Lines& lines, std::string_view about, const std::vector<std::string>& words);

Lines LinesOf(const Seen& seen, Choices& choices);         // numbers the things that have no number yet
Lines NewIn(const Lines& lines, const Lines& before);      // and all orders; if nothing is new, the first line
Lines ChangedIn(const Lines& lines, const Lines& before);  // by more than a clock

std::string WordsOf(const Seen& seen);
std::string FrontOf(const Seen& seen);  // what the player must learn of, even if it comes by itself

std::string WithoutClocks(std::string_view text);  // they go on by themselves
std::string WithoutNumbers(std::string text);      // they change all the time

}  // namespace game
