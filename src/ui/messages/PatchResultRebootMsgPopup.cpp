/*
 * Puts up a one-button box about a failed patch and logs the failure. The call returns at once
 * with the box's number; the restart comes later, from the box's callback.
 */
#include "ui/messages/PatchResultRebootMsgPopup.h"

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "ui/messages/MessageBox.h"

namespace game {

int Util::PatchResultRebootMsgPopup(ERRORLEVEL errorLevel, Launcher_TaskUnique task, std::string_view errorMsg) {
    // The box shows the translation of errorMsg, while the log below gets the key itself.
    const int box = MessageBox::Show({.guiID = std::string(MessageBox::GUIID_1BUTTON),
                                      .messageID = std::string(MessageBoxDefine::MSGID_CALLBACKONLY),
                                      .title = Text("UI_LOGIN_SYSTEM_PATCH_TITLE"),
                                      .message = Text(errorMsg),
                                      .buttonTitles = {Text("UI_ACCESS_ERROR_RETRY_BUTTON")},
                                      .allowEasyToClose = false},
                                     [](const MessageBox::Feedback& answer) {
                                         // An answer other than yes leaves the game running as it
                                         // is.
                                         if (answer.Yes()) GameFlow::Reboot();
                                     });
    QDebug::LogError("[ERROR_StagePatch] Error Level: {0}  msg: {1}  task: {2}", errorLevel, errorMsg, task);
    return box;
}

}  // namespace game
