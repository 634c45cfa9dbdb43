// The sizes at which a font's glyphs are crisp. A file in resources/Settings/UILabelFontSizePreset, called like the
// font, lists them: {"fixedFontSizeList": [[20, 18], [30, 28]]} draws what asks for up to 20 at 18.
#pragma once
#include <string>

namespace engine {

inline constexpr int kLargestFontSize = 256;
int fixedFontSizeOf(const std::string& fontName, int fontSize);  // the size itself where nothing better is known

}  // namespace engine
