// A guild's mark: a symbol on a background, sent as one number.
#pragma once
#include <cstdint>
#include <string>

#include "data/shown/LocalizedSprite.h"

namespace game::Util {

struct GuildConst {
    static constexpr std::int64_t DIGIT_MARK = 100'000'000;
};

constexpr std::int64_t MakeGuildMarkValue(int background, int symbol) {
    return symbol * GuildConst::DIGIT_MARK + background;
}
constexpr int GetGuildMarkBackGroundValue(std::int64_t mark) {
    return static_cast<int>(mark % GuildConst::DIGIT_MARK);
}
constexpr int GetGuildMarkSymbolValue(std::int64_t mark) {
    return static_cast<int>(mark / GuildConst::DIGIT_MARK);
}

// Sprite keys; empty if there is none. An int is the number of a background or symbol, an std::int64_t a whole mark.
std::string GetGuildMarkBackGroundSpriteKey(int background, SpriteSize size);
std::string GetGuildMarkBackGroundSpriteKey(std::int64_t mark, SpriteSize size);
std::string GetGuildMarkSymbolSpriteKey(int symbol, SpriteSize size);
std::string GetGuildMarkSymbolSpriteKey(std::int64_t mark, SpriteSize size);
std::string GetGuildNationalitySpriteKey(int nationality);

}  // namespace game::Util
