/*
 * Turns corner points into a rounded outline and colours it by who holds the area. Shape and
 * colour are set separately, so a change of owner needs no new points.
 */
#include "world/effects/BezierOutlineRenderer.h"

#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/GuildAreas.h"
#include "world/effects/BezierPath.h"
#include "world/graphics/ShaderColor.h"

namespace game {

void BezierOutlineRenderer::GenerateLines(std::vector<Vec3> corners) {
    Line->startWidth = Line->endWidth = 0.5f;
    Line->points.clear();
    // Fewer than two corners make no line; the old points are gone by then, so the outline
    // vanishes.
    if (corners.size() > 1) Line->points = BezierPath(std::move(corners), curveOffset, true).Rounded(curveSegment);
}

void BezierOutlineRenderer::RefreshLineColor() {
    const auto color = [&]() -> Color {
        // The first match wins, so white beats a forced side, and both beat city and guild.
        if (ColorForceWhite) return areafunctionclose;
        if (ForcedColor) return *ForcedColor == Side::Ally ? ally : enemy;
        if (Util::GetFODCityByKIND(static_cast<std::uint64_t>(ColorID))) return city;
        if (ObjectShowLV >= 2) return Util::GetGuildAreaSymbolColor(ColorID);
        // A ColorID of 0 is ruled out first, or it would match a player whose GuildDBID is 0 and
        // show as ally.
        return ColorID != 0 && ColorID == User::GuildDBID() ? ally : enemy;
    }();
    Line->properties["_LineColor"] = ToVec4(color);
}

static const Named<BezierOutlineRenderer> s_outline;

}  // namespace game
