// The rules of guilds: levels, ranks, what each kind of guild may do, and the colours to choose from.
#pragma once
#include "data/tables/base/COMMON_GUILD_INFO.h"
#include "engine/Math.h"

namespace game {

struct SymbolColorRow : gen::COMMON_GUILD_INFO_SYMBOLCOLOR {
    engine::Hsv ColorHSV() const { return {ColorValue01 / 360.0f, ColorValue02 / 100.0f, ColorValue03 / 100.0f}; }
    engine::Color ColorRGB() const {
        const auto [hue, saturation, value] = ColorHSV();
        return engine::Color::fromHsv(hue, saturation, value);
    }
};

class COMMON_GUILD_INFO final : public gen::COMMON_GUILD_INFO<SymbolColorRow> {};

}  // namespace game
