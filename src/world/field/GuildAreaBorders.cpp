/*
 * Draws one line for each outline that the area map returns, and keeps m_borders equal to that
 * set. update calls Draw when the map's version has changed; the listeners from awake call it when
 * the zoom level, the guild or the symbol colour changes. Draw compares whole outlines, so an
 * equal one keeps its line, while one that differs is destroyed and made anew.
 */
#include "world/field/GuildAreaBorders.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/events/Hear.h"
#include "data/assets/MakeModel.h"
#include "events/GameEvent.h"
#include "model/field/Field.h"
#include "world/effects/BezierOutlineRenderer.h"
#include "world/field/SeamlessManager.h"

namespace game {

void GuildAreaBorders::awake() {
    using namespace GameEvent::ID;
    SeamlessManager::ShowLevelChanged.add({*this, [this](const ZoomParam&) { Draw(); }});
    Hear(this, &GuildAreaBorders::Draw,
         {UPDATE_DATA_BASE_INFO_GUILD_JOIN, UPDATE_DATA_BASE_INFO_GUILD_QUIT, UPDATE_FIELD_GUILD_SYMBOL_COLOR});
}
void GuildAreaBorders::update() {
    const std::uint32_t version = Field::AreaMap().Version();
    // Stores the new version and compares the old one in one step, so a new version leads to a
    // single Draw from here.
    if (std::exchange(m_version, version) != version) Draw();
}
// From far away only the land of cities, and of objects that have an icon there, has a border.
static bool IsShown(const ObjID& object) {
    return SeamlessManager::ShowsModels() || object.Category() == EnumCategory::City ||
           SeamlessManager::CheckHUDSet(object).icon;
}
void GuildAreaBorders::Draw() {
    const auto outlines = Field::AreaMap().Outlines(&IsShown);
    std::erase_if(m_borders, [&](const Border& border) {
        const bool stays = std::ranges::count(outlines, border.outline) > 0;
        // Destroyed while the entry still holds the line; erase_if drops the entry afterwards.
        if (!stays) destroy(border.line->object());
        return !stays;
    });
    for (const AreaMap::Outline& outline : outlines) {
        if (!std::ranges::count(m_borders, outline, &Border::outline)) m_borders.push_back({outline, Make(outline)});
    }
    // Lines that stayed need this as well, since level and colour can change while the outline is
    // the same.
    for (const Border& border : m_borders) {
        border.line->ObjectShowLV = SeamlessManager::ObjectShowLevel();
        border.line->RefreshLineColor();
    }
}
BezierOutlineRenderer& GuildAreaBorders::Make(const AreaMap::Outline& outline) {
    constexpr float kAboveGround = 0.01f;
    auto& line = MakeModel(GamePath::eAssetType::FIELD, "fo_etc_area", object()).getOrAdd<BezierOutlineRenderer>();
    line.ColorID = outline.owner;
    line.ColorForceWhite = !outline.functionOpen;
    line.Line->properties["_Blend"] = outline.complete ? 1.0f : 0.0f;
    std::vector<Vec3> corners;
    // The map's y is the scene's z: corner (12, 30) becomes (12, 0.01, 30).
    for (const FieldCell corner : outline.corners) corners.emplace_back(corner.x, kAboveGround, corner.y);
    line.GenerateLines(std::move(corners));
    return line;
}

}  // namespace game
