// Downloads the portraits that players have uploaded. One that nobody shows any more is released after two minutes.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/web/HttpImageDownloadManager.h"

namespace game {

class CustomPortraitManager {
public:
    static inline std::string PortraitUrl;  // address of the pictures; empty until a server has sent it

    // Calls back at once if the picture is there already, with null if there is none. Each call needs a Release.
    static void Download(std::uint64_t imageID, HttpImageDownloadManager::OnImage callBack);
    static void Release(std::uint64_t imageID);
    static void Replace(std::uint64_t imageID, std::string_view picture);  // later calls of Download get this picture
};

}  // namespace game
