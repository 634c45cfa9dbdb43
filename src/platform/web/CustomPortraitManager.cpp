#include "platform/web/CustomPortraitManager.h"

namespace game {

void CustomPortraitManager::Download(std::uint64_t imageID, HttpImageDownloadManager::OnImage callBack) {
    static const std::string kFolder = [] {
        // A player may have another picture by now, under the same name.
        HttpImageDownloadManager::DeleteDownloadFolder("CustomPortrait");
        return "CustomPortrait";
    }();
    const std::string name = std::to_string(imageID) + ".jpg";
    if (PortraitUrl.empty()) return callBack(nullptr, name);
    HttpImageDownloadManager::Instance().Download(PortraitUrl, name, std::move(callBack), kFolder);
}

}  // namespace game
