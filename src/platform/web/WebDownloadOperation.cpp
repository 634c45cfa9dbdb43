/*
 * Gets the bytes of a picture from the disk or the web and makes a texture of them. Download tries
 * the file first, then the address, and stores what it fetched once a texture could be made of it.
 * PreShopImageDownloadWithSave just fills the disk, so that a later Download finds the file.
 * Failures show as a null result.
 */
#include "platform/web/WebDownloadOperation.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_NO_STDIO
#define STBI_ONLY_JPEG
#define STBI_ONLY_PNG
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma clang diagnostic pop

#include <cstring>

#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/system/File.h"
#include "core/system/ZQLogger.h"
#include "data/shown/LocalizedText.h"
#include "engine/Device.h"
#include "engine/WebRequest.h"
#include "engine/Widgets.h"

namespace game::WebDownloadOperation {

constexpr std::size_t kMaxSize = 64 << 20;

// Makes a texture of a format that the graphics chip uses as it is: a header, then blocks of 4 x 4 points.
static engine::Texture* MakeShopTexture(std::string_view bytes, const std::string& name) {
    // The fields read below end at byte 52 at the latest, so this one check covers them.
    constexpr std::size_t kHeaderSize = 52;
    if (bytes.size() < kHeaderSize) {
        ZQLogger::Error("WebDownloadOperaion Exception.", {{"Message", "too short"}, {"Filename", name}});
        return nullptr;
    }
    const auto read = [&](std::size_t at) {
        std::uint32_t number = 0;
        // Copied, because the bytes needn't be aligned for a 32-bit number.
        std::memcpy(&number, bytes.data() + at, sizeof number);
        return number;
    };
    // The number at 48 is the length of further data between the header and the blocks. The sums
    // are made in 64 bits, so large numbers in a file can't wrap around and slip past the size
    // check.
    const std::uint64_t format = read(8), height = read(24), width = read(28), start = kHeaderSize + read(48);
    constexpr std::uint64_t kETC1 = 6, kETC2 = 23, kMaxLength = 16'384;
    if ((format != kETC1 && format != kETC2) || width > kMaxLength || height > kMaxLength) return nullptr;
    // A block begun counts in full: 130 x 64 points make 33 x 16 = 528 blocks, which take 4224
    // bytes in ETC1 and 8448 in ETC2.
    const std::uint64_t blocks = ((width + 3) / 4) * ((height + 3) / 4);
    if (bytes.size() < start + blocks * (format == kETC2 ? 16 : 8)) return nullptr;
    auto* const texture = new engine::Texture;
    texture->width = static_cast<int>(width);
    texture->height = static_cast<int>(height);
    return texture;
}

// The caller owns the texture and has to destroy it. Null means that the bytes don't fit the kind
// asked for.
engine::Texture* MakeTexture(std::string_view bytes, Picture kind, const std::string& name) {
    engine::Texture* texture = nullptr;
    if (kind == Picture::Shop) {
        texture = MakeShopTexture(bytes, name);
    } else if (int width = 0, height = 0, channels = 0;
               stbi_info_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), static_cast<int>(bytes.size()),
                                     &width, &height, &channels)) {
        texture = new engine::Texture;
        texture->width = width;
        texture->height = height;
    }
    if (texture) texture->name = name;
    return texture;
}

static void TellWhenFull(const engine::WebRequest& request) {
    // Both sides are in kilobytes. With 4 MB free and a picture of 5 MB, 4096 is not above 5120
    // and the player is told.
    if (engine::freeDiskMB() * 1024 > static_cast<double>(request.text().size()) / 1024) return;
    PlayerMessage::Notice(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("SHOP_NOTICE_CHECK_CAPACITY"));
}

// The result is written through a reference after the wait, so it has to outlive the routine.
engine::Routine Download(Source source, engine::Ref<engine::Texture>& result) {
    if (!source.isForced && IsExistFile(source.file)) {
        if (const auto kept = ReadFile(source.file)) result = MakeTexture(*kept, source.kind, source.url);
        // An unreadable file leads on to the web, and a good picture from there overwrites it.
        if (result) co_return;  // else the file isn't a picture
    }
    engine::WebRequest request(source.url);
    request.maxSize = kMaxSize;
    co_await request.send();
    if (!request.ok()) {
        QDebug::LogError("{0}: {1}", request.url, request.error());
        co_return;
    }
    result = MakeTexture(request.text(), source.kind, source.url);
    if (!result) QDebug::LogError("{0} is no picture that can be shown", source.url);
    if (!result && source.kind == Picture::Shop) TellWhenFull(request);
    // Comes after the texture, so that an answer which isn't a picture, such as an error page,
    // isn't kept. Sources without a file are skipped.
    if (result && !source.file.empty()) WriteFile(source.file, request.text());
}

engine::Routine PreShopImageDownloadWithSave(Source source) {
    // The mere presence of the file is enough here; whether it is a picture shows in Download.
    if (IsExistFile(source.file)) co_return;
    engine::WebRequest request(source.url);
    request.maxSize = kMaxSize;
    co_await request.send();
    // A failed request passes in silence; the disk is checked when the write fails.
    if (request.ok() && !WriteFile(source.file, request.text())) TellWhenFull(request);
}

}  // namespace game::WebDownloadOperation
