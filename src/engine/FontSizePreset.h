// The sizes at which a font's glyphs are crisp. A file in resources/Settings/UILabelFontSizePreset, named like the
// font, lists them: with {"fixedFontSizeList": [[20, 18], [30, 28]]}, text of any size up to 20 is drawn at size 18. A
// font that is loaded later can add its own sizes, but never replaces known ones.
#pragma once
#include <string>
#include <utility>
#include <vector>

namespace engine {

inline constexpr int kLargestFontSize = 256;
// Pairs of sizes: text up to the first is drawn at the second; 0: at its own size.
using FixedFontSizes = std::vector<std::pair<int, int>>;

bool addFontSizePreset(const std::string& fontName, FixedFontSizes sizes);  // false: the font has sizes already
void removeFontSizePreset(const std::string& fontName);                     // only for callers whose sizes were added
int fixedFontSizeOf(const std::string& fontName, int fontSize);  // `fontSize` itself if no better size is known

}  // namespace engine
