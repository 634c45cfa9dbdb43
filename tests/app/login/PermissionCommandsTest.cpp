/*
 * Exercises the login's permission requests, for the camera and for storage, against a simulated
 * phone whose alerts the tests click. The fixture clears stored settings and reinstalls the phone
 * plugins, so that each test begins as if nothing had been asked. Ask starts a request whose
 * callbacks write to `end`; Answer then handles the phone's own alert, while Press, Box and Toast
 * deal with what the game itself shows.
 */
#include "data/LocalStore.h"
#include "engine/Application.h"
#include "engine/Device.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/PermissionCommands.h"
#include "terminal/phone/PhonePlugins.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

struct Permissions : MessageFixture {
    std::string end;  // "yes" or "no"

    Permissions() {
        std::filesystem::remove(engine::dataFolder() + "/preferences.phone");
        LocalData::Reset();
        phone::InstallPlugins("");
        CorvaneLoginManager::DestroyInstance();
    }
    ~Permissions() override { LocalData::Reset(); }

    void Ask(bool isOptional) {
        // An empty `end` means that neither callback has run, so an earlier outcome can't pass for
        // this one.
        end.clear();
        CorvaneLoginManager::Execute<Corvane_ShowPermissionSnack>(
            PermissionRequest{.permission = "CAMERA",
                              .isOptional = isOptional,
                              .onSuccess = [this] { end = "yes"; },
                              .onFail = [this] { end = "no"; }});
        step();
    }
    // Answers the phone's question, and returns its text.
    std::string Answer(const char* button) {
        // No test expects this text, so a missing alert fails the caller's comparison instead of
        // reaching back() on an empty list.
        if (!waitUntil([] { return !device().alerts.empty(); })) return "no question";
        // Copied before the click, which may take the alert away.
        const std::string question = device().alerts.back().message;
        EXPECT_TRUE(clickAlert(button));
        step();
        step();
        return question;
    }
};

TEST_F(Permissions, AreExplainedAskedForAndLeftToTheSettingsInTheEnd) {
    const std::string why = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_POPUP_CONTENT";
    Ask(true);
    EXPECT_EQ(Box(), why);
    // Cancelling the game's explanation fails the request without any question from the phone.
    Press("COMMON_UI_BUTTON_CANCEL");
    EXPECT_EQ(end, "no");

    Ask(true);
    Press("COMMON_UI_BUTTON_OK");
    EXPECT_EQ(Answer("Refuse"), "May the game use the camera?");
    EXPECT_EQ(end, "no");
    Press("COMMON_UI_BUTTON_OK");  // the game explains once more why it asks
    EXPECT_EQ(Answer("Refuse"), "May the game use the camera?");

    EXPECT_EQ(Toast(), "COMMON_GO_TERMS_AGREE") << "the phone asks no more";
    Ask(true);
    Press("COMMON_GO_APP_OPTION");
    EXPECT_EQ(Answer("Allow"), "Settings of the game");
    EXPECT_EQ(end, "yes");
    // Once allowed, the request succeeds within Ask, without a box or an alert.
    Ask(true);
    EXPECT_EQ(end, "yes");
    EXPECT_EQ(Box(), "");
}

TEST_F(Permissions, ThatTheGameNeedsAreAskedForAgain) {
    Ask(false);
    EXPECT_EQ(Answer("Refuse"), "May the game use the camera?");
    EXPECT_EQ(end, "no");
    // The warning is an alert of the phone too; its OK leads to the second question.
    const std::string warning = Answer("OK");
    EXPECT_NE(warning.find("the required permission"), warning.npos) << warning;
    EXPECT_EQ(Answer("Allow"), "May the game use the camera?");
    EXPECT_EQ(end, "yes");
}

TEST_F(Permissions, NeverHoldUpTheStart) {
    for (const char* const last : {"Allow", "Refuse"}) {
        SCOPED_TRACE(last);
        std::filesystem::remove(engine::dataFolder() + "/preferences.phone");
        phone::InstallPlugins("");
        RoutineHandle asking =
            scene->run(CorvaneLoginManager::ExecuteCO<Corvane_ShowPermissionSnack_WRITE_EXTERNAL_STORAGE>());
        Answer("Refuse");
        Answer("Refuse");
        EXPECT_TRUE(asking);
        // The routine ends whichever button closes this last alert.
        EXPECT_EQ(Answer(last), "Settings of the game");
        EXPECT_FALSE(asking);
    }
}

}  // namespace
}  // namespace game
