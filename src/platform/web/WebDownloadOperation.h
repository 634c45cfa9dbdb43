// Loads pictures from the web, or from files that earlier downloads left. Windows use HttpImageDownloadManager instead.
#pragma once
#include <string>
#include <string_view>

#include "engine/Object.h"
#include "engine/Routine.h"

namespace engine {
class Texture;
}

namespace game::WebDownloadOperation {

enum class Picture { Common, Shop };  // Common: PNG and JPEG; Shop: compressed textures in a container

struct Source {
    std::string url;
    std::string file;  // where the picture is kept on the disk; empty: nowhere
    Picture kind = Picture::Common;
    bool isForced = false;  // downloads it even if the file exists
};
// Leaves the result empty when there is no such picture.
engine::Routine Download(Source source, engine::Ref<engine::Texture>& result);
engine::Routine PreShopImageDownloadWithSave(Source source);  // only writes the file

// Null if it isn't a picture of that kind.
engine::Texture* MakeTexture(std::string_view bytes, Picture kind, const std::string& name);

}  // namespace game::WebDownloadOperation
