/*
 * Opens the popup for players of different grades and follows its picture from the request until
 * it is drawn, then closes it with the daily box ticked. A local server holds back its answer
 * until the test raises a flag, so the loading sign can be seen before the picture arrives. The
 * sample table and the title of the notice together decide whether a popup opens at all.
 */
#include <atomic>

#include "core/text/Base64.h"
#include "core/time/RealTimer.h"
#include "data/LocalStore.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_VVIP_POPUP_INFO.h"
#include "engine/HttpServer.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/main/GUI_VVIPnoticePopup.h"

namespace game {
namespace {

struct VVIPnotice : LocalStore, GuiPlace {
    const std::string png =  // one grey pixel
        *FromBase64("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR42mNgAAAAAgAB5Sfe/AAAAABJRU5ErkJggg==");
    std::atomic<bool> comes = false;
    HttpServer server{[this](const auto&) {
        comes.wait(false);
        return HttpServer::Answer{200, png};
    }};

    VVIPnotice() {
        LoadSample<CLIENT_VVIP_POPUP_INFO>(R"(
            [TABLE]
            KIND      TitleName  ActiveEffect  ActivePopup
            Gold      club       true          true
            Silver    other      true          true
            Platinum  club       true          false)");
    }
    // A request may still wait in the handler when a test ends early. This body runs before the
    // members are destroyed, so nothing is held back when server goes.
    ~VVIPnotice() override { LetPictureCome(); }
    void LetPictureCome() {
        comes = true;
        comes.notify_all();
    }
    GUI_VVIPnoticePopup* Invite(EnumVIPUserGrade grade) {
        Corvane::CorvaneNoticeInfos notices;
        notices.ImageNoticeInfos.emplace_back().Title = "club";
        notices.ImageNoticeInfos[0].ImagePath = server.url("/club.png");
        return Open<GUI_VVIPnoticePopup>({.grade = grade, .CorvaneBannerInfos = notices});
    }
};

TEST_F(VVIPnotice, ShowsThePictureThatThereIsForThePlayer) {
    EXPECT_FALSE(Invite(EnumVIPUserGrade::Silver)) << "no picture has his title";
    // The title fits here, but ActivePopup is false in this row.
    EXPECT_FALSE(Invite(EnumVIPUserGrade::Platinum));
    auto& popup = *Invite(EnumVIPUserGrade::Gold);
    // The picture is 1 by 1, so a width of 50 must lead to a height of 50.
    popup.tex_PopupImage->width = 50;
    EXPECT_TRUE(popup.go_TextureLoading->active());
    LetPictureCome();
    ASSERT_TRUE(waitUntil([&] { return popup.tex_PopupImage->active(); }));
    EXPECT_EQ(popup.tex_PopupImage->height, 50);
    EXPECT_FALSE(popup.go_TextureLoading->active());

    LocalData::VIPLastActiveTime = 0;
    popup.toggle_DailyCheck->value = true;
    popup.btn_Close->click();
    pass(1);
    EXPECT_FALSE(popup.IsOpened());
    EXPECT_GT(LocalData::VIPLastActiveTime, 0);
}

}  // namespace
}  // namespace game
