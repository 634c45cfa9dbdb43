// Shows the portraits of a battle's players.
//     Util::SetPortraitRound(sprFace, portFace, *BattleManager::GetTeam(side).leader);
#pragma once

namespace engine {
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {
class CustomPortrait;
struct BattleUserInfo;

namespace Util {

bool SetPortraitRound(engine::Sprite* face, CustomPortrait* custom, const BattleUserInfo& user);  // false: no portrait
void SetPortraitBig(engine::Sprite* sprite, engine::TextureWidget* texture, const BattleUserInfo& user);

}  // namespace Util
}  // namespace game
