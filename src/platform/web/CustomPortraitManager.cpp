/*
 * Counts who shows each player's portrait and leaves the downloads to HttpImageDownloadManager.
 * Download adds a user and Release takes one away; the last Release starts a delay that a new
 * Download calls off. Both share s_uses, so the calls have to come in pairs for an image.
 */
#include "platform/web/CustomPortraitManager.h"

#include <map>

#include "core/system/File.h"
#include "engine/Timer.h"

namespace game {

// Empties the folder on the first call in a run, before a path in it is used. Pictures on the disk
// therefore last for one run of the game.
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

struct Use {
    int users = 0;
    engine::Subscription end;
};
static std::map<std::uint64_t, Use> s_uses;

void CustomPortraitManager::Download(std::uint64_t imageID, HttpImageDownloadManager::OnImage callBack) {
    Use& use = s_uses[imageID];
    ++use.users;
    use.end.end();
    // Already counted at this point, so a Release is due even after this null answer.
    if (PortraitUrl.empty()) return callBack(nullptr, NameOf(imageID));
    HttpImageDownloadManager::Instance().Download(PortraitUrl, NameOf(imageID), std::move(callBack), Folder());
}
void CustomPortraitManager::Release(std::uint64_t imageID) {
    constexpr double kKeptSeconds = 120;
    Use& use = s_uses[imageID];
    if (--use.users > 0) return;
    const auto letGo = [name = NameOf(imageID)] { HttpImageDownloadManager::Instance().ReleaseTexture(name); };
    use.end = engine::after(kKeptSeconds, letGo, engine::TimeKind::Real);
}
void CustomPortraitManager::Replace(std::uint64_t imageID, std::string_view picture) {
    // Has to precede the write, since it deletes the file of that name as well as the entry in
    // memory.
    HttpImageDownloadManager::Instance().DeleteLocalFile(NameOf(imageID), Folder());
    WriteFile(HttpImageDownloadManager::GetLocalPathForFile(NameOf(imageID), Folder()), picture);
}

}  // namespace game
