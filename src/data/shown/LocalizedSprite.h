// Finds the picture for a key and shows it in a widget. The key can also be that of a text that is the picture's key,
// so that a picture can differ between languages.
#pragma once
#include <optional>
#include <string_view>

namespace engine {
class Button;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

struct LocalizedSprite {  // its texts belong to the table
    std::string_view spriteName;
    std::string_view atlasPath, atlasName;  // empty: the widget keeps its atlas
};

namespace Util {

enum class SpriteSize { Icon, Big };  // many pictures come in both

std::optional<LocalizedSprite> FindSprite(std::string_view spriteKey);
std::optional<std::string_view> FindTexture(std::string_view textureKey);

// These return false, and change nothing, if the key is unknown.
bool SpriteTo(engine::Sprite* target, std::string_view spriteKey);
bool ButtonSpriteTo(engine::Button* target, std::string_view spriteKey);  // for the button's normal state
bool TextureTo(engine::TextureWidget* target, std::string_view textureKey);

}  // namespace Util
}  // namespace game
