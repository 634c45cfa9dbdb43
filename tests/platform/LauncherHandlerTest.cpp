/*
 * Checks what the launcher asks the player during a patch, and what follows from each answer. Most
 * tests set up the device, a fault of the server or the settings, start a run with the helpers of
 * PatchFixture, and then take turns between reading a question and pressing one of its buttons
 * until the run has an outcome. One test calls the handler's own methods instead, to control the
 * time between them, and the last only reads a version record from JSON. The device, the settings
 * and the current server are shared state, so they have to be set before a run begins.
 */
#include "PatchFixture.h"
#include "core/text/JsonRecord.h"
#include "engine/Application.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"

namespace game {
namespace {

struct LauncherHandlerTest : PatchFixture {
    std::string Question() {  // waits for the next one of the run
        // Also stops when the run has ended, so a run that asks nothing fails at the comparison
        // soon instead of using up the whole wait.
        EXPECT_TRUE(waitUntil([&] { return outcome || MessageBox::Exists(); }));
        return Box();
    }
};

TEST_F(LauncherHandlerTest, AsksBeforeALargeDownloadAndWhenThereIsNoRoom) {
    ASSERT_TRUE(server.Faults().Add("large"));
    device().freeDiskMB = 4;  // the patcher wants room for one and a half times the download
    Start();
    EXPECT_EQ(Question(), "ERROR_SYSTEM_CAPACITY_SHORTAGE");
    // Nothing has changed on the device, so trying again has to lead to the same question. Only
    // with 100 MB free does the run get to the next one.
    Press("UI_ACCESS_ERROR_RETRY_BUTTON");
    EXPECT_EQ(Question(), "ERROR_SYSTEM_CAPACITY_SHORTAGE");
    device().freeDiskMB = 100;
    Press("UI_ACCESS_ERROR_RETRY_BUTTON");
    EXPECT_EQ(Question(), "ERROR_SYSTEM_EXTRA_DOWNLOAD_NETWORK");
    // Nothing may be downloaded before he has agreed.
    EXPECT_FALSE(std::filesystem::exists(folder + "pack/1_2.zip"));
    Press("UI_LOGIN_SYSTEM_PATCH_BUTTON_DOWN");
    EXPECT_EQ(End(), kSuccess);
    EXPECT_TRUE(std::filesystem::exists(folder + "large.bytes"));
}

TEST_F(LauncherHandlerTest, WhoDeclinesLeavesTheGame) {
    ASSERT_TRUE(server.Faults().Add("large"));
    Start();
    EXPECT_EQ(Question(), "ERROR_SYSTEM_EXTRA_DOWNLOAD_NETWORK");
    application().onQuit.clear();  // otherwise singletons act as if the game ended, in later tests, too
    Press("UI_COMMON_CONFIRM_CLOSE");
    // Reads the flag and clears it in one step, so that later tests don't find the game quitting.
    EXPECT_TRUE(std::exchange(application().quitting, false));
}

TEST_F(LauncherHandlerTest, WithoutANetworkItOffersANewStart) {
    device().reachability = Reachability::None;
    Start();
    EXPECT_EQ(Question(), "UI_LOGIN_SYSTEM_PATCH_INFO");
    EXPECT_EQ(End().level, ERRORLEVEL::ERR_NEEDRETRY);  // so the caller doesn't ask a second time
    Press("UI_ACCESS_ERROR_RETRY_BUTTON");
    EXPECT_EQ(retries, 1);
    device().reachability = Reachability::Local;
    EXPECT_EQ(Run(), kSuccess);  // as after the reboot
}

TEST_F(LauncherHandlerTest, ANetworkThatComesBackByItselfLeavesNoQuestion) {
    auto& handler = QPatch::LauncherHandler::CreateInstance<QPatch::LauncherHandlerCustom>();
    device().reachability = Reachability::None;
    handler.OnProcessAtMainThread({});  // as while it downloads
    // The question comes only after the network has been away for a while. The second half below
    // relies on that: after 1 there is no box yet.
    pass(5);
    EXPECT_EQ(Box(), "UI_LOGIN_SYSTEM_PATCH_INFO");
    device().reachability = Reachability::Local;
    handler.OnFinish(ERRORLEVEL::SUCCESS, "", {});
    EXPECT_FALSE(MessageBox::Exists());

    device().reachability = Reachability::None;
    handler.OnStart();
    handler.OnProcessAtMainThread({});
    pass(1);
    // The patch ends while the question is still pending. The 5 that pass afterwards would be
    // enough to bring it up, so finishing has to cancel it as well as close an open one.
    handler.OnFinish(ERRORLEVEL::SUCCESS, "", {});
    pass(5);
    EXPECT_FALSE(MessageBox::Exists()) << "it isn't needed any more";
}

TEST_F(LauncherHandlerTest, AClientThatIsTooOldEndsQuietlyWithoutData) {
    auto& player = settings.GetApplier<BS_PlayerSettings>();
    // The client counts as version 105. A record that asks for 106 stops the patch, while an equal
    // or unreadable version lets it go on.
    const std::string before = std::exchange(player.bundleVersion, "105");
    struct Case {
        const char* clientversion;
        bool patches;
    };
    for (const Case& c : {Case{"106", false}, {"105", true}, {"unreadable", true}}) {
        SCOPED_TRACE(c.clientversion);
        // Otherwise c.txt from an earlier case could stay and make the check below meaningless.
        std::filesystem::remove_all(folder);
        VersionCheckInfo record;
        record.clientversion = c.clientversion;
        S3URL::CurrentServer = std::make_shared<VersionCheckInfo>(record);
        // Success in all three cases, so only the file tells whether anything was patched.
        EXPECT_EQ(Run(), kSuccess);
        EXPECT_EQ(std::filesystem::exists(folder + "c.txt"), c.patches);
    }
    // Both values are shared with other tests, so they are put back.
    S3URL::CurrentServer = nullptr;
    player.bundleVersion = before;
}

TEST(VersionCheck, KeepsItsDefaultsForWhatTheRecordLacks) {
    const auto record = FromJson<VersionCheck>(
        R"({"patchrootAOS": "root", "versions": [{"clientversion": "105", "onpatchdownload": "", "IsDebugLog": 1}],
            "minimumClientVersions": [{"ServerType": 6, "ClientVersion": 100}]})");
    ASSERT_TRUE(record) << record.Why();
    EXPECT_EQ(record->GetPatchRoot(), "root");
    // The outer record lacks this field and keeps its default "1". The version inside gives an
    // empty text, which counts as a value and isn't replaced by the default.
    EXPECT_EQ(record->onpatchdownload, "1");
    EXPECT_EQ(record->maxPatchVersion, -1);
    EXPECT_EQ(record->QdtPass.size(), 12u);
    EXPECT_EQ(record->versions.at(0).onpatchdownload, "");
    EXPECT_EQ(record->versions[0].IsDebugLog, 1);
    EXPECT_EQ(record->minimumClientVersions.at(0).ClientVersion, 100);
    // The extract must not carry the patch root along.
    EXPECT_EQ(record->ExtractMinimumInfo().find("root"), std::string::npos);
}

}  // namespace
}  // namespace game
