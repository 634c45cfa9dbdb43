// From a key to the picture that a widget shows. The key of a text will do, too, when that text is the picture's key:
// so a picture can differ between languages.
#pragma once
#include <optional>
#include <string_view>

namespace engine {
class Button;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

struct LocalizedSprite {  // belongs to the table
    std::string_view spriteName;
    std::string_view atlasPath, atlasName;  // empty: that of the widget
};

namespace Util {

enum class SpriteSize { Icon, Big };  // many pictures come in both

std::optional<LocalizedSprite> FindSprite(std::string_view spriteKey);
std::optional<std::string_view> FindTexture(std::string_view textureKey);

// False, and no change, for an unknown key.
bool SpriteTo(engine::Sprite* target, std::string_view spriteKey);
bool ButtonSpriteTo(engine::Button* target, std::string_view spriteKey);  // while nobody touches it
bool TextureTo(engine::TextureWidget* target, std::string_view textureKey);

}  // namespace Util
}  // namespace game
