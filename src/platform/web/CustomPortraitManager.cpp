#include "platform/web/CustomPortraitManager.h"

#include "core/system/File.h"

namespace game {

static const std::string& Folder() {
    static const std::string kFolder = [] {
        // A player may have another picture by now, under the same name.
        HttpImageDownloadManager::DeleteDownloadFolder("CustomPortrait");
        return "CustomPortrait";
    }();
    return kFolder;
}
static std::string NameOf(std::uint64_t imageID) {
    return std::to_string(imageID) + ".jpg";
}

void CustomPortraitManager::Download(std::uint64_t imageID, HttpImageDownloadManager::OnImage callBack) {
    if (PortraitUrl.empty()) return callBack(nullptr, NameOf(imageID));
    HttpImageDownloadManager::Instance().Download(PortraitUrl, NameOf(imageID), std::move(callBack), Folder());
}
void CustomPortraitManager::Replace(std::uint64_t imageID, std::string_view picture) {
    HttpImageDownloadManager::Instance().DeleteLocalFile(NameOf(imageID), Folder());
    WriteFile(HttpImageDownloadManager::GetLocalPathForFile(NameOf(imageID), Folder()), picture);
}

}  // namespace game
