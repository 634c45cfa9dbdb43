#include "world/field/GuildAreaBorders.h"

#include "core/events/Hear.h"
#include "events/GameEvent.h"
#include "model/field/AreaMap.h"
#include "model/field/Field.h"
#include "platform/assets/MakeModel.h"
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
    if (std::exchange(m_version, version) != version) Draw();
}
void GuildAreaBorders::Draw() {
    constexpr float kAboveGround = 0.02f;
    for (const auto& border : std::exchange(m_borders, {})) destroy(border->object());
    for (const AreaMap::Outline& outline : Field::AreaMap().Outlines()) {
        auto& border =
            MakeModel(GamePath::eAssetType::FIELD, "fo_etc_area", object()).getOrAdd<BezierOutlineRenderer>();
        border.ColorID = outline.owner;
        border.ObjectShowLV = SeamlessManager::ObjectShowLevel();
        border.ColorForceWhite = !outline.functionOpen;
        border.Line->properties["_Blend"] = outline.complete ? 1.0f : 0.0f;
        std::vector<Vec3> corners;
        for (const FieldCell corner : outline.corners) corners.emplace_back(corner.x, kAboveGround, corner.y);
        border.GenerateLines(std::move(corners));
        border.RefreshLineColor();
        m_borders.emplace_back(border);
    }
}

}  // namespace game
