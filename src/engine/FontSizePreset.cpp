/*
 * Maps a requested font size to the size at which the glyphs are drawn. The first lookup of a font
 * loads its file into a shared table, and later lookups use that entry until it is removed.
 */
#include "engine/FontSizePreset.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/Log.h"
#include "engine/Resources.h"

namespace engine {

static std::map<std::string, FixedFontSizes>& Presets() {
    static std::map<std::string, FixedFontSizes> presets;
    return presets;
}

static FixedFontSizes Load(const std::string& fontName) {
    FixedFontSizes sizes;
    const auto file = fontName.empty() ? std::nullopt : textResource("Settings/UILabelFontSizePreset/" + fontName);
    if (!file) return sizes;
    guarded([&] { return "the font sizes of " + fontName; },
            [&] {
                for (const auto& entry : nlohmann::json::parse(*file).at("fixedFontSizeList")) {
                    sizes.emplace_back(entry.at(0).get<int>(), entry.at(1).get<int>());
                }
            });
    return sizes;
}

bool addFontSizePreset(const std::string& fontName, FixedFontSizes sizes) {
    if (fontName.empty()) return false;
    // An empty entry doesn't count as known, so a font looked up before its sizes arrived can
    // still get them.
    FixedFontSizes& known = Presets()[fontName];
    if (!known.empty()) return false;
    // The lookup takes the first pair that is large enough, so the pairs must rise.
    std::ranges::stable_sort(sizes, {}, &std::pair<int, int>::first);
    known = std::move(sizes);
    return true;
}
void removeFontSizePreset(const std::string& fontName) {
    Presets().erase(fontName);
}

int fixedFontSizeOf(const std::string& fontName, int fontSize) {
    const int asked = std::clamp(fontSize, 0, kLargestFontSize);
    if (!Presets().contains(fontName)) {
        // The entry stays even if nothing is loaded, which saves trying the file again at each
        // lookup.
        Presets()[fontName];
        addFontSizePreset(fontName, Load(fontName));
    }
    for (const auto& [upTo, drawnAt] : Presets()[fontName]) {
        if (upTo >= asked) return drawnAt > 0 ? drawnAt : asked;
    }
    return asked;
}

}  // namespace engine
