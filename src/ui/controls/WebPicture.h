// Shows pictures of the shop and of events from the web. They are downloaded once and then kept.
#pragma once
#include <string>

#include "engine/Widgets.h"

namespace game {
struct ShopProduct;

namespace Util {
// The widget stays hidden until the picture has come; `loading` is shown meanwhile. If the widget gets another picture
// before that, only the later one counts.
void SetTexture(engine::TextureWidget* target, const std::string& url,
                engine::SceneObject* loading);  // url: the complete address
void SetWholeTexture(engine::TextureWidget* target, const std::string& url, engine::SceneObject* loading);
// Adapts the widget's height to the picture's shape, so that it isn't distorted. SetWholeTexture does this by itself.
void FitHeight(engine::TextureWidget& target, const engine::Texture& texture);
void SetTexture(engine::TextureWidget* target, const std::string& url, const std::string& name,
                const std::string& folder, engine::SceneObject* loading = nullptr);
void TextureFromPackageShopData(engine::TextureWidget* target, engine::SceneObject* loading, const ShopProduct& product,
                                std::size_t image = 0);
// Call this once a window has closed: pictures that only this window showed leave the memory.
void ReleasePictures(const engine::SceneObject& closed);
}  // namespace Util
}  // namespace game
