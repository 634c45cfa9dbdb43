/*
 * Takes a portrait along the whole way from the picker to what other players download, and checks
 * the crop in between. The fixture plays the player numbered 7. Upload results come through one
 * callback, which gathers them in `heard` until Hear takes them out, so a result left unread would
 * run into the next one. The last two tests need no fixture and call the web server's site and the
 * crop directly. stb is compiled in with internal linkage, so it can't clash with another copy.
 */
#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

#include "ShopFixture.h"
#include "core/BlockScreen.h"
#include "core/system/File.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Preferences.h"
#include "engine/Widgets.h"
#include "model/player/UserBaseData.h"
#include "net/proto/GS_USER.h"
#include "platform/web/CustomPortraitManager.h"
#include "platform/web/CustomPortraitUploadManager.h"
#include "tools/TableWriter.h"
#include "ui/player/GUI_CommanderCustomPortraitPopup.h"

namespace game {
namespace {

// Green in the middle, and red at the ends of the longer side.
std::string Picture(int width, int height) {
    std::string points, png;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // At 300x200 the columns 50 to 250 are green over the full height, which is about the
            // square that a crop to the middle keeps; the rest is red.
            const bool isMiddle = std::abs(2 * x - width) <= height && std::abs(2 * y - height) <= width;
            // The length is given because the bytes contain zeros, at which a plain C string would
            // end.
            points += isMiddle ? std::string("\0\xff\0", 3) : std::string("\xff\0\0", 3);
        }
    }
    stbi_write_png_to_func(
        [](void* to, void* bytes, int size) {
            static_cast<std::string*>(to)->append(static_cast<char*>(bytes), static_cast<std::size_t>(size));
        },
        &png, width, height, 3, points.data(), 0);
    return png;
}

struct PortraitUpload : ShopFixture {
    const std::string file = engine::dataFolder() + "/picture.png";
    std::string heard;
    // Results are appended, so a callback that is called twice shows as "yes;yes;".
    CustomPortraitUploadManager::OnDone hear = [this](bool success) { heard += success ? "yes;" : "no;"; };

    PortraitUpload() {
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        const auto allowed = [](auto&) -> engine::PluginValue { return true; };
        engine::setPlugin("PermissionPlugin",
                          {{"IsPermissionGranted", allowed}, {"SetAutoOpenPermissionView", allowed}});
    }
    // The preference and the static managers outlive a test; without this the next one could start
    // with a picture chosen and portraits cached.
    ~PortraitUpload() override {
        engine::preferences().remove("CustomImagePath");
        CustomPortraitManager::PortraitUrl.clear();
        HttpImageDownloadManager::Instance().ClearAll();
    }
    std::string Hear() {
        EXPECT_TRUE(Until([this] { return !heard.empty(); }));
        return std::exchange(heard, {});
    }
    std::string Choose(const char* picture) {
        clickAlert(picture);
        return Hear();
    }
};

TEST_F(PortraitUpload, BringsAChosenPictureToAllWhoSeeThePlayer) {
    CustomPortraitUploadManager::UploadProfileImage(hear);
    EXPECT_EQ(heard, "no;") << "none is chosen yet";
    heard.clear();
    CustomPortraitUploadManager::ProfileChangeOnCamera(hear);
    EXPECT_EQ(Choose("picture.png"), "no;") << "there is no such file";

    ASSERT_TRUE(WriteFile(file, Picture(300, 200)));
    CustomPortraitUploadManager::ProfileChangeOnGallery(hear);
    EXPECT_EQ(Choose("picture.png"), "yes;");
    CustomPortraitUploadManager::ProfileChangeOnGallery(hear);
    EXPECT_EQ(Choose("None"), "no;") << "the first one stays chosen";
    auto* const chosen = CustomPortraitUploadManager::GetCustomImageTextureByLocalTempFile();
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->width, 300);
    engine::destroy(*chosen);

    // The fault spoils one upload; the next one, with the same picture, goes through.
    Make(web.Faults(), "shop-result:PortraitImageUpload:100");
    CustomPortraitUploadManager::UploadProfileImage(hear);
    EXPECT_EQ(Hear(), "no;");
    CustomPortraitUploadManager::UploadProfileImage(hear);
    EXPECT_EQ(Hear(), "yes;");

    const auto shownWidth = [this] {
        engine::Ref<engine::Texture> shown;
        // The texture may come after the call has returned. The Ref keeps it beyond the callback,
        // and 0 stands for a download that didn't come in time.
        CustomPortraitManager::Download(7, [&](engine::Texture* texture, auto&) { shown = texture; });
        EXPECT_TRUE(Until([&] { return bool(shown); }));
        return shown ? shown->width : 0;
    };
    EXPECT_EQ(shownWidth(), 128);
    // Both the files and the images in memory have to go, or the portrait could come from the
    // device again.
    HttpImageDownloadManager::DeleteDownloadFolder("CustomPortrait");
    HttpImageDownloadManager::Instance().ClearAll();
    EXPECT_EQ(shownWidth(), 128) << "from the server, as others see it";

    // A picture this small isn't scaled, so a width of 100 tells the new portrait from the old one
    // with 128.
    ASSERT_TRUE(WriteFile(file, Picture(100, 60)));
    // The second tap falls into the running upload and gets no callback of its own.
    for (int taps = 0; taps < 2; ++taps) CustomPortraitUploadManager::UploadProfileImage(hear);
    EXPECT_EQ(Hear(), "yes;");
    EXPECT_EQ(shownWidth(), 100) << "the new one replaces it at once";
    EXPECT_EQ(heard, "") << "one upload is enough";
}

TEST_F(PortraitUpload, WaitsUntilItsFolderIsKnown) {
    ASSERT_TRUE(WriteFile(file, Picture(300, 200)));
    engine::preferences().set("CustomImagePath", file);
    PaymentManager::Reset();
    CustomPortraitManager::PortraitUrl.clear();
    // It fails while PortraitUrl is empty, but the url arrives afterwards without another call
    // from here, and then the same picture can be sent.
    CustomPortraitUploadManager::UploadProfileImage(hear);
    EXPECT_EQ(Hear(), "no;");
    ASSERT_TRUE(Until([] { return !CustomPortraitManager::PortraitUrl.empty(); }));
    CustomPortraitUploadManager::UploadProfileImage(hear);
    EXPECT_EQ(Hear(), "yes;");
}

TEST_F(PortraitUpload, IsChosenSentAndThenWaitedFor) {
    // The wait is 3600 seconds, and the update time set to now further down puts the player at its
    // very beginning.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nCOMMANDER_CUSTOM_IMAGE_UPDATE_COOL 3600");
    using Popup = GUI_CommanderCustomPortraitPopup;
    const Ref popup = Open<Popup>();
    EXPECT_FALSE(popup->btn_applyChange->isEnabled()) << "nothing is chosen";
    ASSERT_TRUE(WriteFile(file, Picture(300, 200)));
    popup->btn_Gallery->click();
    clickAlert("picture.png");
    EXPECT_TRUE(Until([&] { return popup->btn_applyChange->isEnabled(); }));
    EXPECT_TRUE(popup->custom_Portrait->m_PortraitTexture->texture);
    // With the session closed the picture can still go to the web server, but the game server
    // can't be told, so the popup has to stay open for another try.
    session.Close(TNetFB::EnumClose::Silently);
    session.Update();
    popup->btn_applyChange->click();
    EXPECT_TRUE(Until([] { return !Util::GetIDsOfWaitingBlockScreen().contains("Portrait"); }));
    EXPECT_TRUE(popup && popup->IsOpened()) << "the game server hasn't heard of it";
    Connect();
    popup->btn_applyChange->click();
    EXPECT_TRUE(Until([&] { return !popup || !popup->IsOpened(); }));
    EXPECT_EQ(Asked<proto::GS_USER_IMAGE_UPDATE_REQ>()->ImageID(), 7);
    User::UserBaseData().CustomPortraitUpdateTime = RealTimer::UtcNow().time_since_epoch() / 1s;
    const Ref again = Open<Popup>();
    EXPECT_TRUE(again->go_timedtaskButton->active());
    EXPECT_FALSE(again->btn_applyChange->active());
}

TEST(Portrait, OutlivesTheServerThatTookIt) {
    const std::string folder = engine::dataFolder() + "/servers";
    const auto ask = [&](const peer::WebServer::Request& request) {  // each call asks a server that has just started
        // Nothing but the folder is shared between two calls, so a portrait found by the second
        // one was read from there.
        peer::Payments payments;
        peer::Faults faults(peer::ShopSite::kFaults, [](std::string_view) { return true; });
        return peer::ShopSite(payments, peer::ShopSite::Range::Plain, folder).Answer(request, faults);
    };
    ask({"POST", "/shop/PortraitImageUpload", R"({"FileName": "portraits/7.jpg", "Image": "Z3JlZW4="})"});
    EXPECT_EQ(ask({"GET", "/shop/portraits/7.jpg", ""}).body, "green");
    EXPECT_EQ(ask({"GET", "/shop/portraits/8.jpg", ""}).status, 404);
}

TEST(Portrait, IsTheMiddleOfAPicture) {
    // A side above 128 leads to a 128x128 square: of 150x1000 the middle 150x150 is scaled down,
    // and of 130x40 the middle 40x40 is scaled up. With 128x60 neither side is above it, and the
    // size stays.
    const struct {
        int width, height;
        std::pair<int, int> size;
    } cases[] = {{300, 200, {128, 128}}, {150, 1000, {128, 128}}, {130, 40, {128, 128}}, {128, 60, {128, 60}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.width);
        const std::string portrait =
            CustomPortraitUploadManager::ResampleAndCrop(Picture(c.width, c.height) + "taken at home");
        EXPECT_EQ(portrait.find("taken at home"), portrait.npos);
        int width = 0, height = 0, channels = 0;
        // The final 3 asks for RGB whatever the file holds, which the indices below count on.
        stbi_uc* const points = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(portrait.data()),
                                                      static_cast<int>(portrait.size()), &width, &height, &channels, 3);
        ASSERT_TRUE(points);
        EXPECT_EQ(std::pair(width, height), c.size);
        for (const int corner : {0, width - 1, width * (height - 1), width * height - 1}) {
            if (width != height) break;  // not cropped, so it keeps its red ends
            EXPECT_LT(points[3 * corner], 60) << corner;
            EXPECT_GT(points[3 * corner + 1], 195) << corner;
        }
        stbi_image_free(points);
    }
    EXPECT_EQ(CustomPortraitUploadManager::ResampleAndCrop("no picture"), "");
}

}  // namespace
}  // namespace game
