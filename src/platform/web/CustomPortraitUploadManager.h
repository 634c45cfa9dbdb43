// A picture of the player's own as his portrait: he chooses it on his phone, sees how it looks, and sends it in.
//     CustomPortraitUploadManager::ProfileChangeOnGallery({this, &GUI_X::OnChosen});
//     CustomPortraitUploadManager::UploadProfileImage({this, &GUI_X::OnUploaded});
// Once it is there, SendHandle::SendGS_USER_IMAGE_UPDATE_REQ with his user id makes it his portrait.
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

    // Whoever doesn't let the game see his pictures has chosen nothing, and nobody hears of it.
    static void ProfileChangeOnGallery(OnDone callback);
    static void ProfileChangeOnCamera(OnDone callback);

    // The chosen one, also after a restart; or null. Whoever asks destroys it.
    static engine::Texture* GetCustomImageTextureByLocalTempFile();
    static void UploadProfileImage(OnDone callback);

    // The square in the middle of a picture, as a JPEG of the size that portraits have. Small ones keep their size.
    static std::string ResampleAndCrop(std::string_view picture);  // empty for what is none
};

}  // namespace game
