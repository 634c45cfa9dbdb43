// Pictures that players have sent in as their portraits. One that nobody shows any more is let go after two minutes.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/web/HttpImageDownloadManager.h"

namespace game {

class CustomPortraitManager {
public:
    static inline std::string PortraitUrl;  // where they lie, once a server has told

    // At once when it has come before, and null when there is none. Whoever asks releases it in the end.
    static void Download(std::uint64_t imageID, HttpImageDownloadManager::OnImage callBack);
    static void Release(std::uint64_t imageID);
    static void Replace(std::uint64_t imageID, std::string_view picture);  // who asks from now on gets this one
};

}  // namespace game
