/*
 * Requests pictures from HttpImageDownloadManager and puts them on widgets when they arrive. Each
 * request first goes through Wait, which empties and hides the widget, notes the requested name in
 * textureName and returns the callback that later shows the picture. That name decides whether an
 * answer is still wanted. ReleasePictures gives back what a closed window was the last to show.
 */
#include "ui/controls/WebPicture.h"

#include <set>

#include "platform/shop/ShopPrice.h"
#include "platform/web/HttpImageDownloadManager.h"

namespace game {
using namespace engine;

static HttpImageDownloadManager::OnImage Wait(TextureWidget& target, const std::string& name, SceneObject* loading,
                                              bool fits = false) {
    target.texture = {};
    target.textureName = name;
    target.object().setActive(false);
    if (loading) loading->setActive(!name.empty());  // without an address, no answer comes
    return {target, [&target, name, fits, wait = Ref(loading)](Texture* texture, const std::string&) {
                // If A and then B were requested, A's answer finds B's name here and changes
                // nothing, so `loading` stays on for B.
                if (target.textureName != name) return;
                target.texture = texture;
                if (texture && fits) Util::FitHeight(target, *texture);
                // A failed download brings a null texture: the widget stays hidden, but `loading`
                // still goes away.
                target.object().setActive(texture != nullptr);
                if (wait) wait->setActive(false);
            }};
}
void Util::SetTexture(TextureWidget* target, const std::string& url, SceneObject* loading) {
    if (target) HttpImageDownloadManager::Instance().DownloadUrl(url, Wait(*target, url, loading));
}
void Util::SetWholeTexture(TextureWidget* target, const std::string& url, SceneObject* loading) {
    if (target) HttpImageDownloadManager::Instance().DownloadUrl(url, Wait(*target, url, loading, true));
}
void Util::FitHeight(TextureWidget& target, const Texture& texture) {
    // A widget 400 wide with a picture of 800 by 600 becomes 300 high. A picture without width
    // leaves the height alone.
    if (texture.width > 0) target.height = target.width * texture.height / texture.width;
    target.resizeCollider();
}
void Util::SetTexture(TextureWidget* target, const std::string& url, const std::string& name, const std::string& folder,
                      SceneObject* loading) {
    if (target) HttpImageDownloadManager::Instance().ShopImageDownload(url, name, Wait(*target, name, loading), folder);
}
void Util::TextureFromPackageShopData(TextureWidget* target, SceneObject* loading, const ShopProduct& product,
                                      std::size_t image) {
    SetTexture(target, product.ShopImageUrl, product.GetImageName(image), product.ConturyFolderName, loading);
}
void Util::ReleasePictures(const SceneObject& closed) {
    // A set, because several widgets may show the same picture and it must be released once.
    std::set<Texture*> pictures;
    for (TextureWidget* const widget : closed.getAll<TextureWidget>(true)) {
        if (widget->texture) pictures.insert(widget->texture);
        // Cleared before the search below; otherwise the closed window's own widgets, if still in
        // the scene, would keep their pictures from being released.
        widget->texture = {};
    }
    for (const SceneObject* const root : rootObjects()) {
        for (const TextureWidget* const widget : root->getAll<TextureWidget>(true)) pictures.erase(widget->texture);
    }
    for (Texture* const picture : pictures) HttpImageDownloadManager::Instance().ReleaseTexture(*picture);
}

}  // namespace game
