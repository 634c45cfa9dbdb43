// Shows questions and notices that wait for the player's answer. Only one is on screen: the latest, though messages of
// the system come before all others.
//     MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("GUILD_UI_LEAVE"), MessageBox::YesNo,
//                      {this, &GuildManager::OnAnswer});
//     void GuildManager::OnAnswer(const MessageBox::Feedback& answer) { if (answer.Yes()) ... }
// A window that only waits for a yes can use a shorter form: Ask(Util::Text("GUILD_UI_LEAVE"), &GUI_X::OnLeave).
//
// Each Show returns the message's number, or 0 if there is nothing to show. Texts are ready to read, not keys.
//
// Whoever asks waits for the answer: remove your own messages by their numbers, and leave those of others alone.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/Param.h"
#include "engine/Callable.h"

namespace game {

class MessageBoxDisplay;

namespace MessageBoxDefine {

enum class eStyle { None, Ok, Cancel, YesNo, OkCancel, YesNoCancel, Custom, Shop };
enum eResult { RESULT_NONE = 0, RESULT_YES = 1, RESULT_OK = 1, RESULT_NO = 2, RESULT_CANCEL = 3 };
inline constexpr int OBJID_ERROR = 0;

// The prefix of a message's id decides who gets the answer, and how urgent the message is.
inline constexpr std::string_view PREFIX_MSGID_SIMPLE = "SYSMSGID_SIMPLE_";         // only the caller is told
inline constexpr std::string_view PREFIX_MSGID_ABSOLUTE = "SYSMSGID_ABS_";          // shown before all others
inline constexpr std::string_view MSGID_NOTIFYONLY = "SYSMSGID_SIMPLE_NOTIFYONLY";  // nobody is told
inline constexpr std::string_view MSGID_CALLBACKONLY = "SYSMSGID_SIMPLE_CALLBACKONLY";
inline constexpr std::string_view MSGID_NOTIFYTOSHUTDOWN = "SYSMSGID_ABS_NOTIFYTOSHUTDOWN";
inline constexpr std::string_view MSGID_NOTIFYTORESTART = "SYSMSGID_ABS_NOTIFYTORESTART";
inline constexpr std::string_view MSGID_CONFIRMTOSHUTDOWN = "SYSMSGID_ABS_CONFIRMTOSHUTDOWN";
inline constexpr std::string_view MSGID_CONFIRMTOLINKORSHUTDOWN = "SYSMSGID_ABS_CONFIRMTOLINKORSHUTDOWN";
inline constexpr std::string_view MSGID_CONFIRMTORESTART = "SYSMSGID_ABS_CONFIRMTORESTART";
inline constexpr std::string_view MSGID_CONFIRMTOLOGOUTORSHUTDOWN = "SYSMSGID_ABS_MSGID_CONFIRMTOLOGOUTORSHUTDOWN";
inline constexpr std::string_view MSGID_CONFIRM = "SYSMSGID_ABS_MSGID_CONFIRM";
inline constexpr std::string_view MSGID_CONFIRMTOMSG = "SYSMSGID_ABS_CONFIRMTOMSG";
inline bool isInstantMessage(std::string_view messageID) {
    return messageID.starts_with(PREFIX_MSGID_SIMPLE);
}
inline bool isAbsoluteMessage(std::string_view messageID) {
    return messageID.starts_with(PREFIX_MSGID_ABSOLUTE);
}

struct CreateSetting {
    std::string guiID;  // id of the box that shows it, such as GUIID_1BUTTON
    // A new message replaces a waiting one with the same id. The ids below SYSMSGID_ are shared by many questions, so
    // there the text and the buttons have to be the same, too.
    std::string messageID;
    eStyle style = eStyle::Ok;
    std::string title, message;
    std::vector<std::string> buttonTitles;
    bool allowEasyToClose = true;  // Escape or a touch beside the box also answers
    bool duplicatable = false;     // waits along with others of the same id; not for absolute messages
    Param parameter;               // returned with the answer
    Param customStyleParameter;    // further data for the box: the OPTION of its class
};

struct Feedback {
    std::string messageID;
    int objectID = OBJID_ERROR;
    Param parameter;
    int result = RESULT_NONE;  // an eResult, or the number of a custom button
    bool touchSpace = false;   // answered without a button
    bool Yes() const { return result == RESULT_YES; }
};
using OnMessageBoxFeedbackDelegate = Callable<void(const Feedback&)>;

}  // namespace MessageBoxDefine

class MessageBox {
public:
    using enum MessageBoxDefine::eStyle;
    using eStyle = MessageBoxDefine::eStyle;
    using Setting = MessageBoxDefine::CreateSetting;
    using Feedback = MessageBoxDefine::Feedback;
    using Callback = MessageBoxDefine::OnMessageBoxFeedbackDelegate;
    using Titles = std::vector<std::string>;

    // Ids of the boxes.
    static constexpr std::string_view GUIID_NONE = "MSGBOX_DEFAULT_NONE";
    static constexpr std::string_view GUIID_1BUTTON = "MSGBOX_DEFAULT_1BUTTON";
    static constexpr std::string_view GUIID_2BUTTON = "MSGBOX_DEFAULT_2BUTTON";
    static constexpr std::string_view GUIID_3BUTTON = "MSGBOX_DEFAULT_3BUTTON";
    static constexpr std::string_view GUIID_2BUTTON_ICONCOUNT = "MSGBOX_CUSTOM_2BUTTON_ICONCOUNT";
    static constexpr std::string_view GUIID_SCROLL_MESSAGE = "GUIID_SCROLL_MESSAGE";
    static constexpr std::string_view GUIID_ICONLIST = "MSGBOX_ICONLIST";
    static constexpr std::string_view GUIID_CHECKBOX = "MSGBOX_CHECKBOX";
    static constexpr std::string_view GUIID_CHECKBOX_2BUTTON = "MSGBOX_CHECKBOX_2BUTTON";

    static int Show(const std::string& title, const std::string& message);
    static int Show(const std::string& title, const std::string& message, eStyle style, Callback callback = {},
                    Param parameter = {});
    static int Show(const std::string& title, const std::string& message, Callback callback, Titles buttonTitles,
                    Param parameter = {});  // the result is the button's number
    static int Show(Setting setting, Callback callback = {});

    // Messages of the system. Most of them wait only once: a second one that asks the same changes nothing.
    static int ShowUnderConstruction(const std::string& title);
    static int ShowErrorCode(int errCode, const std::string& message = {});
    static int ShowShutDownNotify(const std::string& message);
    static int ShowRestartNotify(const std::string& message, const std::string& btnText1 = {});
    static int ShowRestartConfirm(const std::string& message);
    static int ShowShutDownConfirm();  // guests may link their account instead
    static int ShowConfirmLogoutOrShutDown(const std::string& message, Callback feedback);
    static int ShowConfirm(const std::string& message, const std::string& btnText1, const std::string& btnText2,
                           Callback feedback);
    static int ShowConfirm(const std::string& message, const std::string& btnText1, Callback feedback);
    static int ShowConfirmMsg(const std::string& message, Callback feedback);
    static int ShowConfirmMsg(const std::string& btnText1, const std::string& message, Callback feedback);

    // Messages of the game.
    static int ShowRemoveShieldConfirm(int MessageType, bool isUserBirthDayPopup, Callback feedback);
    static int ShowRemoveShieldConfirmForNewbieAtkEmpire(int MessageType, Callback feedback);
    static int ShowAttacktoAllianceConfirm(Callback feedback);
    static int ShowRaidStart(Callback feedback);
    static int ShowItemCountConfirm(const std::string& title, const std::string& message, std::string_view itemSprID,
                                    std::int64_t curCount, Callback callback, bool allowEasyToClose);
    static int ShowItemCountConfirm(const std::string& title, const std::string& message, std::string_view itemSprID,
                                    std::int64_t curCount, std::int64_t maxCount, Callback callback);
    static int ShowHeroUpgradeConfirm(const std::string& title, const std::string& message, const ObjID& hero,
                                      Callback callback);
    static int ShowScrollMessage(std::string_view messageID, const std::string& title, const std::string& message,
                                 eStyle style = OkCancel, Callback callback = {});
    static int ShowIconList(std::string_view messageID, const std::string& title, const std::string& message,
                            const std::string& ExecText, std::vector<ObjID> listIDs, Callback callback);
    static int ShowEquipmentSell(const ObjID& itemID);

    // A question with a "don't ask again" box. Once that is ticked, later calls answer with the first button at once.
    struct Checkbox {
        std::string messageID = "MSGID_CHECKBOX";  // use GUIID_CHECKBOX_2BUTTON for a second button
        std::string title, message;
        std::string CheckBoxText;
        std::string PlayerPrefsKey;  // the choice is stored under this key; see GUI_CheckMsgbox.h
        bool CheckTimer = false;     // the choice lasts only until the day ends, unless it is a setting
        bool ActiveCheckBox = true;  // false: a plain question without the box
        Titles buttonTitles;
    };
    static int ShowCheckbox(Checkbox question, Callback callback);

    // Tells the player that he lacks a resource, and offers to lead him to where he can get it. On yes, all windows
    // close, and going back from there reopens D:
    //     MessageBox::ShowGotoResourceRequirement<GUI_X>(EnumResourcePoint::Gold, m_param);
    struct WayBack {
        std::string displayID;
        Param param;
    };
    template <class D>
    static void ShowGotoResourceRequirement(EnumResourcePoint lacking, Param param = {},
                                            const ObjID& requirement = {}) {
        ShowGotoResourceRequirement(lacking, requirement, {{DisplayID<D>(), std::move(param)}});
    }
    static void ShowGotoResourceRequirement(EnumResourcePoint lacking, const ObjID& requirement,
                                            std::vector<WayBack> way);    // going back reopens the last one first
    static std::string_view GetResourceLackText(EnumResourcePoint kind);  // a text key

    // All waiting messages, including the one on screen. Removing a message doesn't answer it.
    static int Count();
    static int Count(std::string_view messageID);
    static int Find(std::string_view messageID);  // number of the first one; 0: there is none
    static bool Exists() { return Count() > 0; }
    static bool Exists(std::string_view messageID) { return Find(messageID) != MessageBoxDefine::OBJID_ERROR; }
    static bool Exists(int objectID);
    static void RemoveAll();
    static int Remove(std::string_view messageID);  // returns how many it removed
    static bool Remove(int objectID);
    static void ChangeMessage(int objectID, const std::string& message);  // such as each second, for a countdown

    static inline Event<void(const Feedback&)> onFeedback;  // answers, except to messages with PREFIX_MSGID_SIMPLE
    static const Feedback& LastMessageFeedback();

    // For GUIScene, which creates the boxes, and for the boxes themselves.
    static void Initialize(Callable<MessageBoxDisplay*(std::string_view guiID)> creatorFunc);
    static void Terminate();
    static void UpdateMessages();  // call in each frame
    static void NotifyFromGUI(int buttonNo, bool touchSpace);
};

}  // namespace game
