// The pictures of guild marks, and texts that recommend a guild to the player.
#pragma once
#include <algorithm>

#include "core/math/Random.h"
#include "data/tables/base/CLIENT_GUILD_INFO.h"

namespace game {

class CLIENT_GUILD_INFO final : public gen::CLIENT_GUILD_INFO {
public:
    int GetSymbolCount() const { return static_cast<int>(GetMARKSYMBOL().size()); }
    int GetBackgroundCount() const { return static_cast<int>(GetMARKBACKGROUND().size()); }

    // Recommendations count from 0, in the order of their rows. The text is empty beyond the last one.
    int GetRecommendInfoCount() const {
        return static_cast<int>(std::ranges::count_if(GetGUILDINFO(), IsRecommendation));
    }
    std::string_view GetRecommendTextKey(int index) const {
        for (const tagGUILDINFO& info : GetGUILDINFO()) {
            if (IsRecommendation(info) && index-- == 0) return info.TextKey;
        }
        return {};
    }
    std::string_view GetRandomRecommendInfo() const {
        return GetRecommendTextKey(static_cast<int>(RandomBelow(GetRecommendInfoCount())));
    }

private:
    static bool IsRecommendation(const tagGUILDINFO& info) { return info.Index != 0; }
};

}  // namespace game
