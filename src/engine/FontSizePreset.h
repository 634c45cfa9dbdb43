// The sizes at which a font's glyphs are crisp. A file in resources/Settings/UILabelFontSizePreset, called like the
// font, lists them: {"fixedFontSizeList": [[20, 18], [30, 28]]} draws what asks for up to 20 at 18. A font that is
// loaded later brings its own; what is known of a font first stays.
#pragma once
#include <string>
#include <utility>
#include <vector>

namespace engine {

inline constexpr int kLargestFontSize = 256;
using FixedFontSizes = std::vector<std::pair<int, int>>;  // up to this size: drawn at that one; 0: as asked for

bool addFontSizePreset(const std::string& fontName, FixedFontSizes sizes);  // false: it isn't taken
void removeFontSizePreset(const std::string& fontName);                     // by whoever's was taken
int fixedFontSizeOf(const std::string& fontName, int fontSize);  // the size itself where nothing better is known

}  // namespace engine
