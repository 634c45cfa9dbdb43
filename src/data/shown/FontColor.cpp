/*
 * Converts colours between floats, packed integers and hex strings, and wraps texts in colour
 * tags. The packed forms all go through RGBA, so the other byte orders are only shifts of it.
 * Named label colours come from a JSON resource that is loaded at first use, where a FONT_COLOR is
 * the index into the list.
 */
#include "data/shown/FontColor.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <vector>

#include "core/QDebug.h"
#include "core/text/Format.h"
#include "core/text/JsonRecord.h"
#include "core/text/Text.h"
#include "engine/Resources.h"
#include "engine/Widgets.h"

namespace game::Util {

engine::Color MakeColor(int red, int green, int blue, int alpha) {
    // Keeps only the low byte, so MakeRGBAToColor can pass values with higher channels still in
    // them: of 0x1122, only 0x22 counts.
    const auto channel = [](int value) { return static_cast<float>(value & 0xFF) / 255; };
    return {channel(red), channel(green), channel(blue), channel(alpha)};
}
engine::Color MakeRGBAToColor(std::uint32_t rgba) {
    const int low = static_cast<int>(rgba & 0xFF);
    const int rgb = static_cast<int>(rgba >> 8);
    return MakeColor(rgb >> 16, rgb >> 8, rgb, low);
}
engine::Color MakeRGBToColor(std::uint32_t rgb) {
    return MakeRGBAToColor(rgb << 8 | 0xFF);
}
engine::Color MakeARGBToColor(std::uint32_t argb) {
    // Moves alpha from the front to the end: 0x80FF0000 becomes 0xFF000080.
    return MakeRGBAToColor(argb << 8 | argb >> 24);
}
std::uint32_t ToRGBA32(const engine::Color& color) {
    std::uint32_t rgba = 0;
    for (const float channel : {color.r, color.g, color.b, color.a}) {
        // Each round pushes the earlier channels up by a byte, so red ends at the top. Clamping
        // keeps values outside 0 to 1 from spilling into their neighbours.
        rgba = rgba << 8 | static_cast<std::uint32_t>(std::lrint(std::clamp(channel, 0.0f, 1.0f) * 255));
    }
    return rgba;
}
std::uint32_t ToRGB24(const engine::Color& color) {
    return ToRGBA32(color) >> 8;
}
std::uint32_t ToARGB32(const engine::Color& color) {
    return ToRGBA32(color) >> 8 | ToRGBA32(color) << 24;
}
engine::Color MultiplyColor(const engine::Color& color, const engine::Color& tone) {
    return {color.r * tone.r, color.g * tone.g, color.b * tone.b, color.a * tone.a};
}
std::optional<engine::Color> HexStringToColor(std::string_view colorKey) {
    const std::string_view digits = Trim(colorKey);
    std::uint32_t rgb = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), rgb, 16);
    // The whole text must be hex digits. An empty string fails, and so does "#FF8000", as
    // from_chars accepts no prefix.
    if (error != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
    return MakeRGBToColor(rgb);
}

struct FontColorPresetStorage {
    std::vector<std::string> _Colors;
    JSON_RECORD(_Colors)
};

static std::vector<engine::Color> LoadPreset() {
    const auto file = engine::textResource("Settings/FontColorPreset/Font_Color");
    const auto storage = JsonToObject<FontColorPresetStorage>(file.value_or(""));
    if (!storage) QDebug::LogError("Label Color Storage Load Fail");
    std::vector<engine::Color> colors;
    for (const std::string& key : storage ? storage->_Colors : std::vector<std::string>())
        colors.push_back(HexStringToColor(key).value_or(engine::Color()));
    return colors;
}

static const std::vector<engine::Color>& Presets() {
    static std::vector<engine::Color> colors;
    // A failed load leaves the list empty, so the next call tries again.
    if (colors.empty()) colors = LoadPreset();
    return colors;
}

engine::Color GetLabelColor(FONT_COLOR color) {
    const auto place = static_cast<std::size_t>(color);
    if (place < Presets().size()) return Presets()[place];
    QDebug::LogError("Get Label Color Out of Range");
    return {};
}
FONT_COLOR GetFontColor(const engine::Color& color) {
    if (Presets().empty()) return FONT_COLOR::WHITE_1;
    // Compares for equality, not nearness. If two presets are equal, the lower index is returned.
    const auto known = std::ranges::find(Presets(), color);
    return known == Presets().end() ? FONT_COLOR::COLOR_END_DONT_USE
                                    : static_cast<FONT_COLOR>(known - Presets().begin());
}
void LabelColorTo(engine::UIRect* target, FONT_COLOR color) {
    if (target) target->color = GetLabelColor(color);
}

std::string MakeUIColorString(std::string_view text, std::uint32_t rgb) {
    // Always writes six digits, so 0x0060FF keeps its leading zeros: "[0060FF]text[-]". The mask
    // drops anything above them.
    return text.empty() ? std::string() : *Format("[{0:X6}]{1}[-]", rgb & 0xFFFFFF, text);
}
std::string MakeColoredBBCodeText(std::string_view original, const engine::Color& color) {
    // An empty text stays empty, without bare tags around nothing.
    return original.empty() ? std::string() : "[c]" + MakeUIColorString(original, ToRGB24(color)) + "[/c]";
}
std::string MakeLabelColorBBCodeText(std::string_view original, FONT_COLOR color) {
    return original.empty() ? std::string() : MakeColoredBBCodeText(original, GetLabelColor(color));
}

}  // namespace game::Util
