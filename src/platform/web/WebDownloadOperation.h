// Brings pictures from the web, or from the files that earlier downloads left. HttpImageDownloadManager is where
// windows ask for them.
#pragma once
#include <string>
#include <string_view>

#include "engine/Object.h"
#include "engine/Routine.h"

namespace engine {
class Texture;
}

namespace game::WebDownloadOperation {

enum class Picture { Common, Shop };  // PNG and JPEG; compressed textures in a container

struct Source {
    std::string url;
    std::string file;  // where it lies, or shall lie; empty: nowhere
    Picture kind = Picture::Common;
    bool isForced = false;  // from the web, even when the file is there
};
// Leaves the result empty when there is no such picture.
engine::Routine Download(Source source, engine::Ref<engine::Texture>& result);
engine::Routine PreShopImageDownloadWithSave(Source source);  // only the file

// Null for what is no such picture.
engine::Texture* MakeTexture(std::string_view bytes, Picture kind, const std::string& name);

}  // namespace game::WebDownloadOperation
