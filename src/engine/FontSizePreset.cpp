#include "engine/FontSizePreset.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/Log.h"
#include "engine/Resources.h"

namespace engine {

struct FixedFontSize {
    int upTo = 0;
    int drawnAt = 0;  // 0 or less: as asked for
};

static std::vector<FixedFontSize> Load(const std::string& fontName) {
    std::vector<FixedFontSize> sizes;
    const auto file = fontName.empty() ? std::nullopt : textResource("Settings/UILabelFontSizePreset/" + fontName);
    if (!file) return sizes;
    guarded([&] { return "the font sizes of " + fontName; },
            [&] {
                for (const auto& entry : nlohmann::json::parse(*file).at("fixedFontSizeList")) {
                    sizes.push_back({entry.at(0).get<int>(), entry.at(1).get<int>()});
                }
            });
    std::ranges::stable_sort(sizes, {}, &FixedFontSize::upTo);
    return sizes;
}

int fixedFontSizeOf(const std::string& fontName, int fontSize) {
    static std::map<std::string, std::vector<FixedFontSize>> s_presets;
    const int asked = std::clamp(fontSize, 0, kLargestFontSize);
    auto known = s_presets.find(fontName);
    if (known == s_presets.end()) known = s_presets.emplace(fontName, Load(fontName)).first;
    const auto fits =
        std::ranges::find_if(known->second, [&](const FixedFontSize& size) { return size.upTo >= asked; });
    return fits != known->second.end() && fits->drawnAt > 0 ? fits->drawnAt : asked;
}

}  // namespace engine
