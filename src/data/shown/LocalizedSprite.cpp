/*
 * Finds the table row for a picture's key and puts the picture into a widget. Both lookups go
 * through FindRow, and the widget functions finish the lookup before they write anything, which is
 * how an unknown key leaves the widget unchanged.
 */
#include "data/shown/LocalizedSprite.h"

#include "data/assets/ResourcesEx.h"
#include "data/shown/QdtText.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/CLIENT_TEXTURE_INFO.h"
#include "engine/Widgets.h"

namespace game::Util {

// Tries the key itself first and then, once, the text stored under that key. A direct row thus
// wins over a text, and a text that names another text isn't followed further.
template <class Find>
static auto FindRow(std::string_view key, const Find& find) {
    auto row = find(key);
    if (row || key.empty()) return row;
    const auto text = QdtText::GetText(key);
    return text ? find(*text) : row;
}

std::optional<LocalizedSprite> FindSprite(std::string_view spriteKey) {
    const auto& table = CLIENT_SPRITE_INFO::Instance();
    const auto* const row = FindRow(spriteKey, [&](std::string_view key) { return table.GetSPRITE(key); });
    if (!row) return std::nullopt;
    if (row->AtlasKey.empty()) return LocalizedSprite{row->SpriteName, {}, {}};
    const auto* const atlas = table.GetATLAS(row->AtlasKey);
    // A row whose atlas is unknown counts as not found, so its sprite name is never combined with
    // the wrong atlas.
    return atlas ? std::optional(LocalizedSprite{row->SpriteName, atlas->Path, atlas->AtlasName}) : std::nullopt;
}

std::optional<std::string_view> FindTexture(std::string_view textureKey) {
    const auto& table = CLIENT_TEXTURE_INFO::Instance();
    const auto* const row = FindRow(textureKey, [&](std::string_view key) { return table.GetTEXTURE(key); });
    return row ? std::optional(row->FullPath) : std::nullopt;
}

bool SpriteTo(engine::Sprite* target, std::string_view spriteKey) {
    const auto sprite = target ? FindSprite(spriteKey) : std::nullopt;
    if (!sprite) return false;
    target->spriteName = sprite->spriteName;
    // The atlas is loaded only when its name differs from the one in the widget.
    if (!sprite->atlasName.empty() && sprite->atlasName != target->atlasName) {
        target->atlasName = sprite->atlasName;
        target->atlas = ResourcesEx::Load<Atlas>(sprite->atlasPath, sprite->atlasName);
    }
    return true;
}

bool ButtonSpriteTo(engine::Button* target, std::string_view spriteKey) {
    const auto sprite = target ? FindSprite(spriteKey) : std::nullopt;
    if (!sprite) return false;
    target->normalSprite = sprite->spriteName;
    // The button takes only the name; the atlas is changed by SpriteTo on the sprite of the tween
    // target.
    if (target->tweenTarget) SpriteTo(target->tweenTarget->get<engine::Sprite>(), spriteKey);
    return true;
}

bool TextureTo(engine::TextureWidget* target, std::string_view textureKey) {
    const auto texture = target ? FindTexture(textureKey) : std::nullopt;
    if (!texture) return false;
    target->texture = nullptr;  // removes a picture from the web
    target->textureName = *texture;
    return true;
}

}  // namespace game::Util
