// Shows short notices, one after the other, which disappear by themselves.
//     ToastMessage::Show(Util::Text("COMMON_ERROR_NOT_ENOUGH_ITEM"));
//     ToastMessage::ShowFirst(text);                                       // before those that wait
//     ToastMessage::Show(text, ToastMessage::EVENT_TOAST, ToastMessage::EVENT_PASS_ARGUMENT);
// The same notice isn't shown twice; the one on screen stays longer instead. Each Show returns the toast's number, or 0
// if there is nothing to show.
#pragma once
#include <string>
#include <string_view>
#include <variant>

#include "engine/Callable.h"

namespace game {

class GUI_ToastMessageGadget;

class ToastMessage {
public:
    static constexpr int OBJID_ERROR = 0;
    static constexpr double TIME_TO_READ_PER_CHARACTER = 0.05, TIME_MINIMUM_TO_READ = 3;  // seconds

    // The styles of toasts.
    static constexpr std::string_view TOAST_DEFUALT = "TOAST_DEFAULT_NONE";
    static constexpr std::string_view TOAST_ICON = "TOAST_ICON";
    static constexpr std::string_view GUILD_SEIGE_WAR = "GUILD_SEIGE_WAR";
    static constexpr std::string_view SHOP_TOAST = "GUI_ShopToastMessageGadget";
    static constexpr std::string_view INVENTORY_TOAST = "GUI_ToastMessageItem";
    static constexpr std::string_view TOAST_LOCKREGION_OPEN = "TOAST_LOCKREGION_OPEN";
    static constexpr std::string_view EVENT_TOAST = "EVENT_TOAST";
    static constexpr std::string_view PASS_UNLOCK_TOAST = "GUI_ToastMessagePassUnlock";
    static constexpr std::string_view CUSTOMIZING_ITEM_TOAST = "GUI_ToastMessageItemCoustom";
    static constexpr std::string_view NANOMODE_ACITVE_TOAST = "GUI_ToastMessageNanoActive";
    static constexpr std::string_view PASS_MISSION_CLEAR_TOAST = "GUI_ToastMessagePassMission";

    // Further data that some styles need.
    struct ArgumentDefault {
        std::string IconSpriteKey;
        bool operator==(const ArgumentDefault&) const = default;
    };
    struct ArgumentSiegeWar {
        std::string TitleText;
        bool operator==(const ArgumentSiegeWar&) const { return true; }  // the title makes no difference
    };
    struct ArgumentEventToast {
        std::string_view AnimKey;  // the animation to play
        bool operator==(const ArgumentEventToast&) const = default;
    };
    using Argument = std::variant<std::monostate, ArgumentDefault, ArgumentSiegeWar, ArgumentEventToast>;
    static constexpr ArgumentEventToast EVENT_PASS_ARGUMENT{"fx_ui_toasteessagepass_y"};
    static constexpr ArgumentEventToast EVENT_PASS_NEWBIE{"fx_ui_toasteessagepass_g"};
    static constexpr ArgumentEventToast EVENT_ROLE_ASSIGNMENT_ARGUMENT{"fx_ui_toasteessagepass_b"};
    static constexpr ArgumentEventToast EVENT_ROLE_WANTED_ARGUMENT{"fx_ui_toasteessagepass_r"};
    static constexpr ArgumentEventToast EVENT_PASS_SEASON_UNLOCK{"fx_ui_toastmessage_seasonpass_unlock"};

    struct Data {
        std::string Message;
        std::string StyleID{TOAST_DEFUALT};
        bool Priority = false;        // shown before all others that wait
        double keepAliveTimeSec = 0;  // seconds; 0: as long as it takes to read
        bool duplicatable = false;
        Argument Args;
        int ObjectID = OBJID_ERROR;
        double TimeStamp = 0;  // real time when the toast came on screen
    };
    static int Show(Data toast);
    static int Show(const std::string& message, std::string_view styleID = TOAST_DEFUALT, Argument arg = {});
    static int ShowFirst(const std::string& message, std::string_view styleID = TOAST_DEFUALT);
    static int ShowWithIcon(const std::string& message, const std::string& IconSpriteKey);
    static int ShowSiegeWar(const std::string& title, const std::string& message, bool priority);
    static int ShowUnderConstruction();
    static int ShowErrorCode(int errCode, const std::string& message = {});
    static double CalcStringTime(std::string_view text);

    static bool Remove(int objectID);
    static void RemoveAll();
    static bool Exists() { return Count() > 0; }  // ignores the toast on screen, as Count does
    static bool Exists(int objectID);             // waiting or on screen
    static int Count();

    // Held toasts wait, ignored ones are lost. Calls are counted: each one with true needs another one with false.
    static bool HoldMessage();
    static void SetHoldMessage(bool hold);
    static void ResetHoldMessage();
    static bool IgnoreMessage();
    static void SetIgnoreMessage(bool ignore);
    static void ResetIgnoreMessage();

    // For GUIScene, which creates the displays, and for the displays themselves.
    static void Initialize(engine::Callable<GUI_ToastMessageGadget*(std::string_view styleID)> creatorFunc);
    static void Terminate();
    static void UpdateMessages();  // call in each frame
    static void NotifyFromGUI(int finishedObjectID);
};

}  // namespace game
