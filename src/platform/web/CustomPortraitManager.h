// Pictures that players have sent in as their portraits.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/web/HttpImageDownloadManager.h"

namespace game {

class CustomPortraitManager {
public:
    static inline std::string PortraitUrl;  // where they lie, once a server has told

    // At once when it has come before, and null when there is none.
    static void Download(std::uint64_t imageID, HttpImageDownloadManager::OnImage callBack);
    static void Replace(std::uint64_t imageID, std::string_view picture);  // who asks from now on gets this one
};

}  // namespace game
