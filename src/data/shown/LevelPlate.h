// A level number on its plate.
//     Util::SetLevelUI(lblLevel.get(), sprLevel.get(), building->BuildingLevel);
#pragma once
#include "core/text/Format.h"
#include "data/shown/NameTag.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game::Util {

enum class LevelPlate { Normal, Red, Type02, Type02Red };
enum class LevelState { Normal, Gray };

// Label and plate may be null.
void SetLevelUI(engine::Label* label, engine::Sprite* plate, const FormatArgument& level,
                LevelPlate look = LevelPlate::Normal, LevelState state = LevelState::Normal);
void MakeLevelUIForNameTag(engine::Label* label, engine::Sprite* plate, const FormatArgument& level,
                           EnumNameTagTarget target = EnumNameTagTarget::Default);

}  // namespace game::Util
