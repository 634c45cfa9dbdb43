/*
 * Shows a level number and the plate behind it, each only if its widget is there. Colour and
 * grayscale are set on every call, so a widget that was gray turns normal again when it is used
 * anew.
 */
#include "data/shown/LevelPlate.h"

#include "data/shown/LocalizedSprite.h"
#include "engine/Widgets.h"

namespace game::Util {

// Indexed by LevelPlate, so the order must match the enum and a new look needs an entry here:
// Type02Red is 3 and takes SPR_UI_LEVEL_ICON_BG_04.
static constexpr std::string_view kPlates[] = {"SPR_UI_LEVEL_ICON_BG_01", "SPR_UI_LEVEL_ICON_BG_02",
                                               "SPR_UI_LEVEL_ICON_BG_03", "SPR_UI_LEVEL_ICON_BG_04"};

void SetLevelUI(engine::Label* label, engine::Sprite* plate, const FormatArgument& level, LevelPlate look,
                LevelState state) {
    const bool isGray = state == LevelState::Gray;
    if (label) {
        label->text = *Format("{0}", level);
        LabelColorTo(label, isGray ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
        label->updateAnchors();
    }
    if (plate) {
        SpriteTo(plate, kPlates[static_cast<int>(look)]);
        plate->grayscale = isGray;
        plate->updateAnchors();
    }
}

void MakeLevelUIForNameTag(engine::Label* label, engine::Sprite* plate, const FormatArgument& level,
                           EnumNameTagTarget target) {
    SetLevelUI(label, plate, level, target == EnumNameTagTarget::Enemy ? LevelPlate::Red : LevelPlate::Normal);
}

}  // namespace game::Util
