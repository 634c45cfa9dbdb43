/*
 * Hands out pictures by name from memory, from the disk or from the web. The public downloads
 * describe where a picture lies and pass it to Ask, which answers from m_TexturePoolList or puts
 * the callback on a waiting list. The first to wait starts Fetch, which stores the texture and has
 * Tell call everybody on the list. Names are the keys without their folder or address, so two
 * pictures of one name in different folders would share an entry.
 */
#include "platform/web/HttpImageDownloadManager.h"

#include <filesystem>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "data/settings/GamePath.h"
#include "engine/Application.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/Widgets.h"

namespace game {

using WebDownloadOperation::Picture;

// Beside the data folder, so that deleting one spares the other; but inside it on iPhones, which allow no other place.
static std::string DownloadFolder(const std::string& FolderName) {
    // With the data folder /a/files, the folder GUI_X becomes /a/ZQ/GUI_X, or /a/files/ZQ/GUI_X on
    // an iPhone.
    const std::filesystem::path data(engine::dataFolder());
    const bool isIPhone = engine::device().platform == engine::Platform::IPhone;
    return ((isIPhone ? data : data.parent_path()) / "ZQ" / FolderName).string();
}
// An empty result means that there is no place on the disk. A download with it still fetches the
// picture but doesn't write it.
std::string HttpImageDownloadManager::GetLocalPathForFile(const std::string& name, const std::string& FolderName) {
    if (!GamePath::StaysInFolder(name) || !GamePath::StaysInFolder(FolderName)) {
        QDebug::LogError("A picture's name leaves its folder: {0}", name);
        return {};
    }
    return (std::filesystem::path(DownloadFolder(FolderName)) / name).string();
}
bool HttpImageDownloadManager::IsLocalExists(const std::string& fileName, const std::string& FolderName) {
    return IsExistFile(GetLocalPathForFile(fileName, FolderName));
}
void HttpImageDownloadManager::CreateDownloadFolder(const std::string& FolderName) {
    // Taking an error code keeps a failure from throwing; here it is ignored.
    std::error_code failure;
    if (GamePath::StaysInFolder(FolderName)) std::filesystem::create_directories(DownloadFolder(FolderName), failure);
}

static std::string ShopFileName(const std::string& name) {
    // "banner.png" becomes "banner_aos.pvr". A folder in the name is dropped: "a/banner.png" gives
    // the same.
    return std::filesystem::path(name).stem().string() + "_aos.pvr";
}

void HttpImageDownloadManager::Download(const std::string& url, const std::string& name, OnImage callBack,
                                        const std::string& FolderName, bool bForceDownload) {
    if (name.empty()) return callBack(nullptr, name);
    if (bForceDownload) m_TexturePoolList.erase(name);  // not destroyed: windows may still show the old picture
    // An early download of the same file is stopped, so that two routines don't write it at once.
    // If the texture is in memory, nothing will be fetched and the early download may go on.
    if (const auto ahead = m_PreDownLoadList.find(name);
        ahead != m_PreDownLoadList.end() && !m_TexturePoolList.contains(name)) {
        ahead->second.stop();
        m_PreDownLoadList.erase(ahead);
    }
    Ask(name, std::move(callBack),
        {.url = url + name, .file = GetLocalPathForFile(name, FolderName), .isForced = bForceDownload});
}
// The picture is kept under the converted file name, which the callback receives. CancelDownload
// and ReleaseTexture need that name, "banner_aos.pvr", and not the one passed here.
void HttpImageDownloadManager::ShopImageDownload(const std::string& url, const std::string& name, OnImage callBack,
                                                 const std::string& FolderName) {
    if (name.empty()) return callBack(nullptr, name);
    const std::string file = ShopFileName(name);
    Ask(file, std::move(callBack),
        {.url = url + file, .file = GetLocalPathForFile(file, FolderName), .kind = Picture::Shop});
}
void HttpImageDownloadManager::DownloadUrl(const std::string& url, OnImage callBack) {
    if (url.empty()) return;
    if (const auto known = m_TexturePoolList.find(url); known != m_TexturePoolList.end())
        return callBack(known->second, "");
    // The whole address serves as the key, so releasing by name takes the address.
    Ask(url, std::move(callBack), {.url = url});
}

void HttpImageDownloadManager::Ask(const std::string& name, OnImage callBack, Source source) {
    if (const auto known = m_TexturePoolList.find(name); known != m_TexturePoolList.end())
        return callBack(known->second, name);
    const auto [askers, isFirst] = m_TextureLoadingList.try_emplace(name);
    // Has to come before run: a picture on the disk needs no wait, so Fetch could empty the list
    // before run returns.
    askers->second.push_back(std::move(callBack));
    if (isFirst) run(Fetch(name, std::move(source)));
}

// A failed download leaves no entry in the pool, so the next request tries again.
engine::Routine HttpImageDownloadManager::Fetch(std::string name, Source source) {
    engine::Ref<engine::Texture> texture;
    co_await WebDownloadOperation::Download(std::move(source), texture);
    if (texture) {
        engine::Ref<engine::Texture>& kept = m_TexturePoolList[name];
        if (kept) engine::destroy(*texture);  // after a ClearAll, two downloads may have run at once
        // Whichever download finished first stays in the pool, and later askers get that texture
        // too. An entry whose texture is gone takes the new one.
        texture = kept = kept ? kept : texture;
    }
    // The list leaves the map before the calls, so an asker may request or cancel the same name
    // without changing the list being walked. There is no list if a release has already answered
    // the askers.
    if (const auto askers = m_TextureLoadingList.extract(name)) Tell(askers.mapped(), texture, name);
}
void HttpImageDownloadManager::Tell(const std::vector<OnImage>& askers, engine::Texture* texture,
                                    const std::string& name) {
    for (const OnImage& asker : askers) engine::guarded("who asked for " + name, [&] { asker(texture, name); });
}

void HttpImageDownloadManager::PreShopImageDownloadWithSave(const std::string& url, const std::string& name,
                                                            const std::string& FolderName) {
    const std::string file = ShopFileName(name), path = GetLocalPathForFile(file, FolderName);
    engine::RoutineHandle& fetching = m_PreDownLoadList[file];
    // Without a path there is nothing to do, as the file is the sole result. A repeated call
    // leaves the first download running.
    if (path.empty() || fetching) return;
    fetching = run(WebDownloadOperation::PreShopImageDownloadWithSave({.url = url + file, .file = path}));
}
void HttpImageDownloadManager::ClearPreDownload() {
    for (auto& [name, routine] : m_PreDownLoadList) routine.stop();
    m_PreDownLoadList.clear();
}

// Takes back the callback but not the download, whose texture still goes into the pool. The list
// stays in the map even when empty, so a later asker joins the running download.
void HttpImageDownloadManager::CancelDownload(const std::string& name, const OnImage& callBack) {
    if (const auto askers = m_TextureLoadingList.find(name); askers != m_TextureLoadingList.end())
        std::erase(askers->second, callBack);
}
// Destroys the texture for whoever still shows it, and answers those who wait for the name with
// null.
void HttpImageDownloadManager::ReleaseTexture(const std::string& name) {
    if (const auto known = m_TexturePoolList.extract(name); known && known.mapped()) engine::destroy(*known.mapped());
    if (const auto askers = m_TextureLoadingList.extract(name)) Tell(askers.mapped(), nullptr, "");
}
void HttpImageDownloadManager::ReleaseTexture(engine::Texture& texture) {
    const auto isIt = [&](const auto& known) { return known.second == &texture; };
    // A texture that isn't in the pool is left alone.
    if (std::erase_if(m_TexturePoolList, isIt) > 0) engine::destroy(texture);
}
void HttpImageDownloadManager::ClearAll() {
    // The maps are emptied before their contents are walked, so a callback that asks for a picture
    // again enters a fresh list. Running downloads aren't stopped.
    for (const auto& [name, texture] : std::exchange(m_TexturePoolList, {})) {
        if (texture) engine::destroy(*texture);
    }
    for (const auto& [name, askers] : std::exchange(m_TextureLoadingList, {})) Tell(askers, nullptr, "");
}

void HttpImageDownloadManager::DeleteLocalFile(const std::string& fileName, const std::string& FolderName) {
    // Otherwise the next Download would be answered from memory with the old picture. The texture
    // isn't destroyed.
    m_TexturePoolList.erase(fileName);
    std::error_code failure;
    const std::string file = GetLocalPathForFile(fileName, FolderName);
    if (!file.empty()) std::filesystem::remove(file, failure);
}
// Textures in memory stay in the pool; this clears the disk alone.
void HttpImageDownloadManager::DeleteDownloadFolder(const std::string& FolderName) {
    std::error_code failure;
    if (GamePath::StaysInFolder(FolderName)) std::filesystem::remove_all(DownloadFolder(FolderName), failure);
}

}  // namespace game
