/*
 * Opens the developers' windows and carries out their typed commands. HearChat takes the chat
 * lines that show or hide the menu and the status, and both choices are stored for the next start.
 * Run looks for a command of its own first and hands the line to Send if the server must hear of
 * it or if no command fits. Send in turn lets CheatManager try before the line goes out as a
 * system chat message.
 */
#include "ui/debug/DebugTools.h"

#include "core/QDebug.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "engine/Frame.h"
#include "model/CheatManager.h"
#include "model/User.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "model/missions/UserGooglePlayMissioManager.h"
#include "model/player/AdHistoryContainer.h"
#include "platform/device/DisplayDeviceManager.h"
#include "requests/Battles.h"
#include "requests/Chat.h"
#include "ui/debug/GUI_DebugPopup.h"
#include "ui/debug/GUI_StatusPopup.h"
#include "ui/items/GUI_EquipmentAwakenPopup.h"

namespace game {

// Off by default and stored, so the menu stays away until "/debugon" has been typed once.
static CacheValue<bool> s_showsMenu(LocalScope::Common, "ShowDebugPopup", false);

template <class D>
static void OpenOrClose(bool open) {
    if (open) {
        Open<D>();
    } else if (GUIScene* const scene = GUIScene::Instance()) {
        scene->CloseDisplay<D>();
    }
}

void DebugTools::OpenAtStart() {
    if (!DebugWindow::isTestBuild || !s_showsMenu) return;
    Open<GUI_DebugPopup>();
    if (LocalData::ShowDebugStatus) Open<GUI_StatusPopup>();
}
void DebugTools::ReopenMenu() {
    if (!QDebug::isDebugBuild) return;
    // The stored choice is read only when the posted call runs, so a "/debugoff" in the meantime
    // still counts.
    engine::post([] {
        if (DebugWindow::isTestBuild && s_showsMenu) Open<GUI_DebugPopup>();
    });
}
static void ShowMenu(bool show) {
    s_showsMenu = show;
    OpenOrClose<GUI_DebugPopup>(show);
}
void DebugTools::ShowStatus(bool show) {
    LocalData::ShowDebugStatus = show;
    OpenOrClose<GUI_StatusPopup>(show);
}
bool DebugTools::HearChat(std::string_view line) {
    if (!DebugWindow::isTestBuild) return false;
    // Upper and lower case don't matter, but the line must be the bare word: "/DebugOn" works,
    // "/debugon 1" does not. True tells the caller that the line has been handled.
    const std::string word = ToLower(line);
    if (word == "/debugon" || word == "/debugoff") return ShowMenu(word == "/debugon"), true;
    if (word == "/statuson" || word == "/statusoff") return ShowStatus(word == "/statuson"), true;
    return false;
}

// Commands

void DebugTools::Send(std::string_view command) {
    // Only what CheatManager finds Invalid goes on to the server; any other result means that it
    // has dealt with the command.
    if (command.empty() || CheatManager::Execute(command) != CheatManager::eResult::Invalid) return;
    SendHandle::SendChatToAll(command, "", static_cast<eChatSystemType>(EnumChatType::Chat_SYSTEM));
}

namespace {
struct Command {
    std::string_view text;                                    // anywhere in the line
    bool needsNumber;                                         // the second word must be a number, or nothing happens
    bool (*run)(std::string_view line, std::int64_t number);  // returns true if the server must hear of it, too
};
}  // namespace
static bool Has(std::string_view line, std::string_view text) {
    return line.find(text) != line.npos;
}
static void Switch(bool& flag, std::string_view line) {
    // Looks for the digits anywhere in the line. With neither the flag stays as it is, and with
    // both, as in "/touched 10", the later test wins and turns it on.
    if (Has(line, "0")) flag = false;
    if (Has(line, "1")) flag = true;
}
// Since the texts are searched for anywhere in the line, a command whose text contains another's
// must stand before it. Case matters here. Entries that end in `, false` keep the line on this
// device, and those with `, true` also send it.
static const Command kCommands[] = {
    // Only the first command that fits the line runs.
    {"/googleplay", false,
     [](std::string_view line, std::int64_t) {
         UserGooglePlayMissioManager::Process_Cheat(line);
         return false;
     }},
    {"/touched", false,
     [](std::string_view line, std::int64_t) { return Switch(CheatManager::IsOnOffTouched, line), false; }},
    {"/refreshad", false,
     [](std::string_view, std::int64_t) {
         // Moves the last refresh a week into the past; the server gets the line as well.
         User::AdHistoryContainer().SetLastRefreshTime(RealTimer::Now() - std::chrono::days(7));
         return true;
     }},
    {"/adcool", false,
     [](std::string_view line, std::int64_t) {
         Switch(User::AdHistoryContainer().bIsRemoveCooltime, line);
         return true;
     }},
    {"/gflagon", false, [](std::string_view, std::int64_t) { return CheatManager::ShowNational = true, false; }},
    {"/supmonster", true,
     [](std::string_view, std::int64_t kind) { return SendHandle::SendGS_EXPLORE_MONSTER_CREATE_REQ(kind), false; }},
    {"/adtutocool", true,
     [](std::string_view, std::int64_t seconds) {
         User::AdHistoryContainer().nSpecialRewardIntervalTime = seconds;
         return true;
     }},
    {"/adrefresh", false, [](std::string_view, std::int64_t) { return User::AdHistoryContainer().SetClear(), true; }},
    {"/equipawakenexp", false,  // for the piece in the awakening popup
     [](std::string_view line, std::int64_t) {
         // Without a value after the command there is nothing to send.
         if (Split(line, ' ').size() < 2) return false;
         const GUIScene* const scene = GUIScene::Instance();
         const auto* const popup = scene ? scene->GetDisplay<GUI_EquipmentAwakenPopup>() : nullptr;
         // Stays empty if the popup or the whole scene is missing, and then nothing is sent.
         const ObjID piece = popup ? popup->Piece() : ObjID();
         // The piece's two IDs are added to the line, so "/equipawakenexp 500" goes out with four
         // words. The entry returns false because Run would otherwise send the short line, too.
         if (!piece.IsEmpty()) DebugTools::Send(*Format("{0} {1} {2}", line, piece.ContentID(), piece.DatabaseID()));
         return false;
     }},
    {"/gsnocheck", true,
     [](std::string_view, std::int64_t number) {
         // Without a guild the local flag stays untouched, but the server still gets the line. A
         // number above 0 turns the flag on, and 0 or less turns it off.
         if (User::GuildDBID() != 0) MyGuild::GuildSupportAssetContainer().bNoCheckSendCondition = number > 0;
         return true;
     }},
    {"/gstime", true,
     [](std::string_view, std::int64_t number) {
         if (User::GuildDBID() != 0) MyGuild::GuildSupportAssetContainer().bShowExpiredTime = number > 0;
         return true;
     }},
};

void DebugTools::Run(std::string_view line) {
    const auto* const command = std::ranges::find_if(kCommands, [&](const Command& it) { return Has(line, it.text); });
    if (command != std::end(kCommands)) {
        const auto words = Split(line, ' ');
        const auto number = words.size() > 1 ? ParseNumber<std::int64_t>(words[1]) : std::nullopt;
        // "/supmonster" without a number ends here and isn't sent either. Commands that need no
        // number get 0 if there is none.
        if ((command->needsNumber && !number) || !command->run(line, number.value_or(0))) return;
    }
    Send(line);
}

std::string DebugTools::ScreenText() {
    static constexpr std::string_view kQualities[] = {"Unknown", "Low", "Medium", "High", "Custom"};
    const ScreenSize size = DisplayDeviceManager::ScreenResolution();
    const auto quality = static_cast<std::size_t>(DisplayDeviceManager::Instance().GetResolutionQuality(size));
    // The names must follow the order of the quality values. Anything beyond the last, such as 7,
    // is shown as Custom instead of reading past the array.
    return *Format("[{0}] {1}/ {2}dpi ({3})", kQualities[std::min(quality, std::size(kQualities) - 1)], size,
                   DisplayDeviceManager::DisplayDPI(), DisplayDeviceManager::ExistsSafeArea());
}

}  // namespace game
