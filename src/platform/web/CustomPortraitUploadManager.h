// Makes a picture of the player's own his portrait: he chooses it on his phone, sees how it looks, and uploads it.
//     CustomPortraitUploadManager::ProfileChangeOnGallery({this, &GUI_X::OnChosen});
//     CustomPortraitUploadManager::UploadProfileImage({this, &GUI_X::OnUploaded});
// After the upload, SendHandle::SendGS_USER_IMAGE_UPDATE_REQ with the player's user id makes it his portrait.
#pragma once
#include <string>
#include <string_view>

#include "engine/Callable.h"

namespace engine {
class Texture;
}

namespace game {

class CustomPortraitUploadManager {
public:
    using OnDone = engine::Callable<void(bool success)>;

    // If the player doesn't give the game access to his pictures, the callback isn't called.
    static void ProfileChangeOnGallery(OnDone callback);
    static void ProfileChangeOnCamera(OnDone callback);

    // The chosen picture, which is remembered after a restart; or null. The caller has to destroy it.
    static engine::Texture* GetCustomImageTextureByLocalTempFile();
    static void UploadProfileImage(OnDone callback);

    // Returns the middle square of a picture, as a JPEG in the size of portraits. Small pictures keep their size.
    static std::string ResampleAndCrop(std::string_view picture);  // empty if it isn't a picture
};

}  // namespace game
