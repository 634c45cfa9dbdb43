// Downloads pictures that aren't among the game's assets: for shop packages, notices and portraits. Each is fetched
// once, however many windows ask for it, and stays in memory until it is released. Most are also kept on the disk.
//     HttpImageDownloadManager::Instance().Download(url, "banner.png", {this, &GUI_X::OnImage}, "GUI_X");
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/TMonoSingleton.h"
#include "engine/Callable.h"
#include "engine/Object.h"
#include "platform/web/WebDownloadOperation.h"

namespace game {

class HttpImageDownloadManager final : public TMonoSingleton<HttpImageDownloadManager> {
public:
    // The texture is null when there is no picture. `name` is what the picture is kept under, or empty.
    using OnImage = engine::Callable<void(engine::Texture*, const std::string& name)>;

    // `url` is the address of the folder: `name` is appended to it.
    void Download(const std::string& url, const std::string& name, OnImage callBack, const std::string& FolderName,
                  bool bForceDownload = false);
    void ShopImageDownload(const std::string& url, const std::string& name, OnImage callBack,
                           const std::string& FolderName);
    void PreShopImageDownloadWithSave(const std::string& url, const std::string& name, const std::string& FolderName);
    void DownloadUrl(const std::string& url, OnImage callBack);  // takes a complete address, and keeps no file

    void CancelDownload(const std::string& name, const OnImage& callBack);
    void ReleaseTexture(const std::string& name);
    void ReleaseTexture(engine::Texture& texture);
    void ClearAll();
    void ClearPreDownload();

    static std::string GetLocalPathForFile(const std::string& name, const std::string& FolderName = {});
    static bool IsLocalExists(const std::string& fileName, const std::string& FolderName = {});
    static void CreateDownloadFolder(const std::string& FolderName);
    void DeleteLocalFile(const std::string& fileName, const std::string& FolderName = {});
    static void DeleteDownloadFolder(const std::string& FolderName);

private:
    using Source = WebDownloadOperation::Source;
    void Ask(const std::string& name, OnImage callBack, Source source);
    engine::Routine Fetch(std::string name, Source source);
    static void Tell(const std::vector<OnImage>& askers, engine::Texture* texture, const std::string& name);

    std::map<std::string, engine::Ref<engine::Texture>> m_TexturePoolList;
    std::map<std::string, std::vector<OnImage>> m_TextureLoadingList;  // callbacks that wait for a picture
    std::map<std::string, engine::RoutineHandle> m_PreDownLoadList;
};

}  // namespace game
