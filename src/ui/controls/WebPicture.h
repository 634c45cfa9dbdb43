// Pictures of shop and events that come from the web: fetched once and then kept, so they may show at once.
#pragma once
#include <string>

#include "engine/Widgets.h"

namespace game {
struct ShopProduct;

namespace Util {
// Nothing is shown until it has come; `loading` is what shows meanwhile. A later picture for the same widget counts.
void SetTexture(engine::TextureWidget* target, const std::string& url,
                engine::SceneObject* loading);  // a whole address
void SetWholeTexture(engine::TextureWidget* target, const std::string& url, engine::SceneObject* loading);
// As high as the picture's shape asks for, so that it isn't distorted. SetWholeTexture does it.
void FitHeight(engine::TextureWidget& target, const engine::Texture& texture);
void SetTexture(engine::TextureWidget* target, const std::string& url, const std::string& name,
                const std::string& folder, engine::SceneObject* loading = nullptr);
void TextureFromPackageShopData(engine::TextureWidget* target, engine::SceneObject* loading, const ShopProduct& product,
                                std::size_t image = 0);
// Once a window has closed: those that only it showed leave the memory.
void ReleasePictures(const engine::SceneObject& closed);
}  // namespace Util
}  // namespace game
