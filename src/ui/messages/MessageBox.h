// Questions and notices that wait for the player's answer. One is on screen: the latest, and before all others those of
// the system.
//     MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("GUILD_UI_LEAVE"), MessageBox::YesNo,
//                      {this, &GuildManager::OnAnswer});
//     void GuildManager::OnAnswer(const MessageBox::Feedback& answer) { if (answer.Yes()) ... }
// A window that waits only for the yes asks shorter: Ask(Util::Text("GUILD_UI_LEAVE"), &GUI_X::OnLeave).
//
// Each Show gives the message's number, or 0 when there is nothing to show. Texts are ready to read, not keys.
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

// What a message's id begins with says who hears of the answer, and how urgent it is.
inline constexpr std::string_view PREFIX_MSGID_SIMPLE = "SYSMSGID_SIMPLE_";         // only who asked
inline constexpr std::string_view PREFIX_MSGID_ABSOLUTE = "SYSMSGID_ABS_";          // shown before all others
inline constexpr std::string_view MSGID_NOTIFYONLY = "SYSMSGID_SIMPLE_NOTIFYONLY";  // nobody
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
    std::string guiID;      // which box shows it; see below
    std::string messageID;  // messages of one id are one message, the latest
    eStyle style = eStyle::Ok;
    std::string title, message;
    std::vector<std::string> buttonTitles;
    bool allowEasyToClose = true;  // Escape and a touch beside the box answer too
    bool duplicatable = false;     // may wait beside others of its id, unless the id is absolute
    Param parameter;               // comes back with the answer
    Param customStyleParameter;    // what this box wants to know besides: its OPTION
};

struct Feedback {
    std::string messageID;
    int objectID = OBJID_ERROR;
    Param parameter;
    int result = RESULT_NONE;  // an eResult, or the number of a button of one's own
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

    // The boxes.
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

    // For the system. Those of one id are one question: asked again, the first stays as it is.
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

    // For the game.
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

    // With "don't ask again". Once that is ticked, such a question is answered with its first button at once.
    struct Checkbox {
        std::string messageID = "MSGID_CHECKBOX";  // GUIID_CHECKBOX_2BUTTON gives it a second button
        std::string title, message;
        std::string CheckBoxText;
        std::string PlayerPrefsKey;  // under which the choice is kept; GUI_CheckMsgbox.h names the game's own
        bool CheckTimer = false;     // only until the day ends
        bool ActiveCheckBox = true;  // else it is a plain question
        Titles buttonTitles;
    };
    static int ShowCheckbox(Checkbox question, Callback callback);

    // "You lack this. Go where it is to be had?" On yes all windows close, and from there the way leads back to D:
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
                                            std::vector<WayBack> way);    // the last one is met first
    static std::string_view GetResourceLackText(EnumResourcePoint kind);  // a text key

    // What waits, the message on screen included. Nobody hears of what is removed.
    static int Count();
    static int Count(std::string_view messageID);
    static int Find(std::string_view messageID);  // the first one's number; 0 when there is none
    static bool Exists() { return Count() > 0; }
    static bool Exists(std::string_view messageID) { return Find(messageID) != MessageBoxDefine::OBJID_ERROR; }
    static bool Exists(int objectID);
    static void RemoveAll();
    static int Remove(std::string_view messageID);  // how many there were
    static bool Remove(int objectID);
    static void ChangeMessage(int objectID, const std::string& message);  // as a countdown does each second

    static inline Event<void(const Feedback&)> onFeedback;  // every answer but to simple messages
    static const Feedback& LastMessageFeedback();

    // For the scene, which makes the boxes, and for the boxes.
    static void Initialize(Callable<MessageBoxDisplay*(std::string_view guiID)> creatorFunc);
    static void Terminate();
    static void UpdateMessages();  // each frame
    static void NotifyFromGUI(int buttonNo, bool touchSpace);
};

}  // namespace game
