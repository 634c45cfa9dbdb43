// How the scene shows message boxes and toasts, and what the answers to the system's own questions do.
#include <algorithm>

#include "core/GameFlow.h"
#include "ui/messages/GUI_ToastMessageGadget.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIScene.h"

namespace game {

// Each id has a display of its own, even where ids share a template.
static constexpr struct {
    // The id is what CreateDisplay is asked for, the path what it then loads. Registering and
    // unregistering both run over this table, so a new row takes effect in both.
    std::string_view id, path;
} kMessageDisplays[] = {
    {MessageBox::GUIID_NONE, "messagebox/GUI_StandardNoBtnMsgbox"},
    {MessageBox::GUIID_1BUTTON, "messagebox/GUI_StandardMsgbox"},
    {MessageBox::GUIID_2BUTTON, "messagebox/GUI_StandardMsgbox"},
    {MessageBox::GUIID_3BUTTON, "messagebox/GUI_StandardMsgbox"},
    {MessageBox::GUIID_2BUTTON_ICONCOUNT, "messagebox/GUI_StandardMsgbox"},
    {MessageBox::GUIID_SCROLL_MESSAGE, "messagebox/GUI_StandardScrollMsgbox"},
    {MessageBox::GUIID_ICONLIST, "messagebox/GUI_ListMsgPopup"},
    {MessageBox::GUIID_CHECKBOX, "messagebox/GUI_CheckMsgbox"},
    {MessageBox::GUIID_CHECKBOX_2BUTTON, "messagebox/GUI_CheckMsgbox"},
    {ToastMessage::TOAST_DEFUALT, "messagebox/GUI_ToastMessageGadget"},
    {ToastMessage::TOAST_ICON, "messagebox/GUI_IconToastMessageGadget"},
    {ToastMessage::GUILD_SEIGE_WAR, "messagebox/GUI_GuildToastStartMessageGadget"},
    {ToastMessage::SHOP_TOAST, "messagebox/GUI_ShopToastMessageGadget"},
    {ToastMessage::INVENTORY_TOAST, "messagebox/GUI_ToastMessageItem"},
    {ToastMessage::TOAST_LOCKREGION_OPEN, "messagebox/GUI_ToastMessageFieldOpen"},
    {ToastMessage::EVENT_TOAST, "messagebox/GUI_ToastMessagePass"},
    {ToastMessage::PASS_UNLOCK_TOAST, "messagebox/GUI_ToastMessagePassUnlock"},
    {ToastMessage::CUSTOMIZING_ITEM_TOAST, "messagebox/GUI_ToastMessageItemCustom"},
    {ToastMessage::NANOMODE_ACITVE_TOAST, "messagebox/GUI_ToastMessageNanoActive"},
    {ToastMessage::PASS_MISSION_CLEAR_TOAST, "messagebox/GUI_ToastMessagePassMission"},
};

void GUIScene::InitMessageControlSystem() {
    // Comes before the Initialize calls, because messages that have queued up may ask for their
    // displays as soon as there is a way to create them.
    for (const auto& [id, path] : kMessageDisplays) RegisterDisplayPrefabPath(id, path);
    MessageBox::Initialize({this, &GUIScene::CreateMessageBoxDisplay});
    // Removing first leaves a single subscription even if this method runs again. With two, one
    // answer would start its action twice.
    MessageBox::onFeedback.remove({this, &GUIScene::OnMessageBox});
    MessageBox::onFeedback.add({this, &GUIScene::OnMessageBox});
    ToastMessage::Initialize({this, &GUIScene::CreateToastMessageDisplay});
}
void GUIScene::ResetMessageControlSystem() {
    // Both systems are stopped before their ids go, so that neither asks for a display whose path
    // is no longer known.
    MessageBox::Terminate();
    ToastMessage::Terminate();
    for (const auto& [id, path] : kMessageDisplays) UnregisterDisplayPrefabPath(id);
}

template <class D>
static D* CreateOnly(GUIScene& scene, std::string_view id) {
    // Reuses the display of this id if there is one, so each kind of message is built once while
    // it lives.
    GUIDisplayBase* display = scene.CreateDisplay(id);
    D* wanted = dynamic_cast<D*>(display);
    // A display of the wrong class would stay listed under this id and be returned again by every
    // later call, so it is removed. The caller gets null, just as when nothing could be built.
    if (display && !wanted) scene.DestroyDisplay(display);
    return wanted;
}
MessageBoxDisplay* GUIScene::CreateMessageBoxDisplay(std::string_view id) {
    return CreateOnly<MessageBoxDisplay>(*this, id);
}
GUI_ToastMessageGadget* GUIScene::CreateToastMessageDisplay(std::string_view id) {
    return CreateOnly<GUI_ToastMessageGadget>(*this, id);
}

static void RemoveAllMessages() {
    MessageBox::RemoveAll();
    ToastMessage::RemoveAll();
}
static void RemoveNotices() {  // the game goes on, so all questions still need their answers
    MessageBox::Remove(MessageBoxDefine::MSGID_NOTIFYONLY);
    ToastMessage::RemoveAll();
}
void GUIScene::ShutDown() {
    // Messages go first, so none is left on show or waiting while the program shuts down.
    RemoveAllMessages();
    GUIMain::DoShutdown();
}
static void Restart() {
    // Likewise cleared before the reboot, so that old questions don't reach into the new run.
    RemoveAllMessages();
    GameFlow::Reboot();
}

void GUIScene::OnMessageBox(const MessageBoxDefine::Feedback& answer) {
    using namespace MessageBoxDefine;
    // Links a question to what happens on Yes. Several ids may share an action: three of them end
    // in ShutDown.
    constexpr struct {
        std::string_view id;
        // A plain function pointer, so the entries must be free functions or static methods, as
        // ShutDown is.
        void (*run)();
    } kActions[] = {
        {MSGID_CONFIRMTOLOGOUTORSHUTDOWN, &GUIScene::ShutDown},
        {MSGID_NOTIFYTOSHUTDOWN, &GUIScene::ShutDown},
        {MSGID_CONFIRMTOSHUTDOWN, &GUIScene::ShutDown},
        {MSGID_NOTIFYTORESTART, &Restart},
        {MSGID_CONFIRMTORESTART, &Restart},
        {MSGID_CONFIRMTOMSG, &RemoveNotices},
    };
    for (const auto& [id, run] : kActions) {
        // Yes to MSGID_CONFIRMTORESTART passes the first four rows and runs Restart at the fifth.
        // Other answers, and ids that aren't in the table, do nothing here.
        if (answer.Yes() && answer.messageID == id) run();
    }
}

}  // namespace game
