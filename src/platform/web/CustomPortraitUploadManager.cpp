/*
 * Brings a picture from the player's gallery or camera to the server. Keep stores the path of the
 * chosen file in the preferences, and the preview and the upload both read the file from there, so
 * a choice has to come first. UploadProfileImage crops the picture and starts the routine Upload,
 * which sends it and, on success, puts the same bytes into the local portrait folder. The
 * preferences hold the path and not the picture: if the file is gone by then, the upload reports
 * false.
 */
#include "platform/web/CustomPortraitUploadManager.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_NO_STDIO
#define STBI_ONLY_JPEG
#define STBI_ONLY_PNG
#define STB_IMAGE_RESIZE_IMPLEMENTATION
#define STB_IMAGE_RESIZE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_resize.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

#include <algorithm>
#include <array>
#include <memory>

#include "core/BlockScreen.h"
#include "core/system/File.h"
#include "core/text/Base64.h"
#include "core/text/Json.h"
#include "engine/Preferences.h"
#include "engine/Timer.h"
#include "engine/Widgets.h"
#include "model/User.h"
#include "net/connection/OpenRequests.h"
#include "platform/device/ZQPlugin.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/PermissionCommands.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/WasCall.h"
#include "platform/shop/records/PortraitUpload.h"
#include "platform/web/CustomPortraitManager.h"

namespace game {

// The choice

static constexpr std::string_view kChosen = "CustomImagePath";

static void AskFor(std::string permission, std::function<void()> then) {
    CorvaneLoginManager::Execute<Corvane_ShowPermissionSnack>(
        PermissionRequest{.permission = std::move(permission), .isOptional = true, .onSuccess = std::move(then)});
}
// An answer that can't be parsed, reports no success or names a missing file gives false and
// leaves the earlier choice in place. With succeeded true and the path of an existing file, the
// path is stored before the callback runs, so the callback can show the preview at once.
static void Keep(const std::string& answer, const CustomPortraitUploadManager::OnDone& callback) {
    const auto choice = Json::Parse(answer);
    const std::string path = choice ? choice->At("path").As<std::string>() : "";
    const bool isChosen = choice && choice->At("succeeded").As<bool>() && IsExistFile(path);
    if (isChosen) {
        engine::preferences().set(kChosen, path);
        engine::preferences().save();
    }
    callback(isChosen);
}
void CustomPortraitUploadManager::ProfileChangeOnGallery(OnDone callback) {
    AskFor("WRITE_EXTERNAL_STORAGE",
           [=] { ZQPlugin::OpenGallery([=](const std::string& answer) { Keep(answer, callback); }); });
}
void CustomPortraitUploadManager::ProfileChangeOnCamera(OnDone callback) {
    // The second question is asked once the first is granted, and the camera opens after both.
    AskFor("CAMERA", [=] {
        AskFor("WRITE_EXTERNAL_STORAGE",
               [=] { ZQPlugin::OpenCamera([=](const std::string& answer) { Keep(answer, callback); }); });
    });
}

// A missing file gives an empty string, which ResampleAndCrop turns into an empty result and
// UploadProfileImage into false.
static std::string ChosenPicture() {
    const auto picture = ReadFile(engine::preferences().get(kChosen));
    return picture ? *picture : std::string();
}
engine::Texture* CustomPortraitUploadManager::GetCustomImageTextureByLocalTempFile() {
    return WebDownloadOperation::MakeTexture(ChosenPicture(), WebDownloadOperation::Picture::Common,
                                             std::string(kChosen));
}

// The portrait

// Always encoded anew: the camera writes into its pictures where and when they were taken.
static std::string Encode(const stbi_uc* points, int width, int height, int colors) {
    constexpr int kQuality = 75;
    std::string jpeg;
    // The encoder hands over the JPEG in pieces and passes &jpeg back as the first argument, so
    // the pieces have to be appended in turn.
    const auto append = [](void* to, void* bytes, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(bytes), static_cast<std::size_t>(size));
    };
    stbi_write_jpg_to_func(append, &jpeg, width, height, colors, points, kQuality);
    return jpeg;
}
std::string CustomPortraitUploadManager::ResampleAndCrop(std::string_view picture) {
    constexpr int kSide = 128, kColors = 3;
    int width = 0, height = 0, channels = 0;
    // Asking for kColors makes the decoder deliver three bytes a point whatever the file holds, so
    // a PNG loses its transparency. The sizes below rely on this; channels merely receives the
    // file's own number. The pointer frees the points on each way out.
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> points(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(picture.data()), static_cast<int>(picture.size()),
                              &width, &height, &channels, kColors),
        stbi_image_free);
    if (!points) return {};
    // Both sides have to fit: 100 x 50 stays as it is, without a crop, while 200 x 100 is cropped
    // to 100 x 100 and enlarged to 128 x 128.
    if (width <= kSide && height <= kSide) return Encode(points.get(), width, height, kColors);

    // For 400 x 300 the side is 300, left is 50 and top is 0, so the square starts 150 bytes into
    // the picture.
    const int side = std::min(width, height), left = (width - side) / 2, top = (height - side) / 2;
    std::array<stbi_uc, kSide * kSide * kColors> portrait;
    // The row length given is that of the whole picture, 1200 bytes at a width of 400, because the
    // rows of the square lie that far apart. The 0 for the target means rows without gaps.
    stbir_resize_uint8(points.get() + kColors * (top * width + left), side, side, kColors * width, portrait.data(),
                       kSide, kSide, 0, kColors);
    return Encode(portrait.data(), kSide, kSide, kColors);
}

static constexpr std::string_view kBlock = "Portrait";
static void HideUpload() {
    Util::HideWaitingBlockScreen(kBlock);
}
static void ShowUpload() {
    Util::ShowWaitingBlockScreen(kBlock);
    engine::after(OpenRequests::kLongestBlock, &HideUpload, engine::TimeKind::Real);  // the web may take minutes
}
// Takes its arguments by value, because it goes on after UploadProfileImage has returned.
static engine::Routine Upload(std::string picture, CustomPortraitUploadManager::OnDone callback) {
    // Noted before the wait, since another user may be logged in when the answer comes. The
    // picture is then still filed under the user who sent it, but the callback isn't called.
    const std::int64_t user = User::UserID();
    WasCall<PortraitImageUploadResonpse> call(
        "PortraitImageUpload",
        PortraitImageUploadRequest{
            .FileName = PaymentManager::Instance().Settings.PortraitImageUploadFolder + std::to_string(user) + ".jpg",
            .Image = ToBase64(picture)},
        WasCaller::Unnamed);
    ShowUpload();
    co_await call.Send();
    HideUpload();
    if (call) CustomPortraitManager::Replace(static_cast<std::uint64_t>(user), picture);
    if (User::UserID() == user) callback(bool(call));
}
void CustomPortraitUploadManager::UploadProfileImage(OnDone callback) {
    std::string picture = ResampleAndCrop(ChosenPicture());
    if (picture.empty() || User::UserID() <= 0) return callback(false);
    if (CustomPortraitManager::PortraitUrl.empty()) {  // the folder for portraits isn't known yet, either
        PaymentManager::RequestBillingType();
        return callback(false);
    }
    static engine::RoutineHandle last;
    // A stopped upload doesn't get past its wait, so its Replace and its callback don't run.
    last.stop();  // otherwise the older picture could arrive last
    last = HttpImageDownloadManager::Instance().run(Upload(std::move(picture), std::move(callback)));
}

}  // namespace game
