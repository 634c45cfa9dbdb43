/*
 * Reports a failed patch and checks that it is logged with its level, text and task, and that the
 * game starts anew only once the player presses retry.
 */
#include "app/StageManager.h"
#include "core/Enums.h"
#include "events/ClientEvents.h"
#include "ui/MessageFixture.h"
#include "ui/messages/PatchResultRebootMsgPopup.h"

namespace game {
namespace {

TEST_F(MessageFixture, AFailedPatchIsReadBeforeTheGameStartsAnew) {
    Util::PatchResultRebootMsgPopup(ERRORLEVEL::ERR_TIMEOUT, Launcher_TaskUnique::DOWNLOAD_FILE);
    const auto log = takeLog();
    EXPECT_NE(log.back().find("Error Level: ERR_TIMEOUT  msg: UI_LOGIN_SYSTEM_PATCH_INFO  task: DOWNLOAD_FILE"),
              log.back().npos);
    EXPECT_EQ(Box(), "UI_LOGIN_SYSTEM_PATCH_INFO");
    // Escape must not close this box, or the failure would go by unanswered.
    Escape();
    EXPECT_NE(Box(), "");
    Press("UI_ACCESS_ERROR_RETRY_BUTTON");
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageCleanup));
}

}  // namespace
}  // namespace game
