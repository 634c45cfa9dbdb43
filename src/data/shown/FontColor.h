// Text colours by name, and the mark-up that gives a colour to a part of a text.
//     Util::LabelColorTo(lblPower, FONT_COLOR::RED_1);
//     lblInfo->text = Util::MakeLabelColorBBCodeText(name, FONT_COLOR::ORANGE_1) + " has joined";
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Math.h"

namespace engine {
class UIRect;
}

namespace game {

enum class FONT_COLOR {  // the order of Font_Color.json
    WHITE_1,
    WHITE_2,
    SKYBLUE_1,
    SKYBLUE_2,
    ORANGE_1,
    GREEN_1,
    RED_1,
    PUPLE_1,
    GRAY_1,
    ORANGE_2,
    TOOLTIP_GRAY_1,
    TOOLTIP_GRAY_2,
    TOOLTIP_ORANGE_1,
    TOOLTIP_BLUE_1,
    TOOLTIP_GREEN_1,
    COLOR_END_DONT_USE,  // no colour
};

namespace Util {

engine::Color MakeColor(int red, int green, int blue, int alpha = 255);  // only the low eight bits of each count
engine::Color MakeRGBAToColor(std::uint32_t rgba);
engine::Color MakeRGBToColor(std::uint32_t rgb);
engine::Color MakeARGBToColor(std::uint32_t argb);
std::uint32_t ToRGB24(const engine::Color& color);  // 0x00RRGGBB
std::uint32_t ToARGB32(const engine::Color& color);
std::uint32_t ToRGBA32(const engine::Color& color);
engine::Color MultiplyColor(const engine::Color& color, const engine::Color& tone);
std::optional<engine::Color> HexStringToColor(std::string_view colorKey);  // "FF8000"

engine::Color GetLabelColor(FONT_COLOR color);
FONT_COLOR GetFontColor(const engine::Color& color);  // COLOR_END_DONT_USE when it has no name
void LabelColorTo(engine::UIRect* target, FONT_COLOR color);

// An empty text stays empty. The colour of MakeUIColorString, "[RRGGBB]text[-]", mixes with that of the label.
std::string MakeUIColorString(std::string_view text, std::uint32_t rgb);
std::string MakeColoredBBCodeText(std::string_view original, const engine::Color& color);
std::string MakeLabelColorBBCodeText(std::string_view original, FONT_COLOR color);

}  // namespace Util
}  // namespace game
