// Manages the player's login with the platform. Each request to the platform is a command, see platform/login/:
//     CorvaneLoginManager::Execute<Corvane_Login>(Corvane::Auth::GUEST);
// An answer may come after a reboot, so commands have no state: what they need to remember is kept here, or passed
// along with the request.
#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <typeindex>
#include <utility>

#include "core/EnumsFwd.h"
#include "core/TSingleton.h"
#include "engine/Routine.h"
#include "engine/Timer.h"
#include "model/player/LinkAccount.h"

namespace game {

class CorvaneLoginManager final : public TSingleton<CorvaneLoginManager> {
public:
    void Init();  // call it once, before anything else here

    template <class Command, class... Arguments>
    static void Execute(Arguments&&... arguments) {
        Count("E_", typeid(Command));
        Command::Execute(std::forward<Arguments>(arguments)...);
    }
    template <class Command>
    static engine::Routine ExecuteCO() {  // for commands that take several frames
        Count("ECO_", typeid(Command));
        return Command::ExecuteCO();
    }
    // Returns false while an earlier call of the command waits for its answer. The command then does nothing.
    template <class Command>
    bool AddBlock() {
        return m_blockCall.insert(typeid(Command)).second;
    }
    template <class Command>
    void RemoveBlock() {
        m_blockCall.erase(typeid(Command));
    }
    void ClearBlock() { m_blockCall.clear(); }

    // Counts the logins in progress. The last one to end connects to the game's own servers, unless it ran in the
    // background.
    void StartProcess() { ++m_processCount; }
    bool EndProcess();  // true for the last one

    void ForgetCalls() {  // at a reboot: an answer that has been lost must not stop the next start, too
        ClearBlock();
        m_processCount = 0;
    }

    bool ReconnetLogin = false;   // the game's server has refused the platform's login, so it is repeated
    bool IsTokenRefused = false;  // the platform has refused the saved token, so the next login asks the player
    bool BackGroundCorvaneConnect = false;  // a login runs in the background, while the game uses the saved one

    // With backGroundConnect, the player sees nothing of the login unless the platform refuses him.
    static void OnPlatformLogin(bool backGroundConnect);
    static void ConnectToAuth();  // after the platform's login: connects to the game's own servers
    static void OnPlatformLogout();
    static void OnPlatformWithdraw();  // asks the player first
    static void OnNewGame();
    static void ClientLogOut();                    // logs out of the game, not of the platform
    void RefreshToken(double seconds = 5 * 3600);  // from now on, logs in again this often
    void CancelRefreshToken() { m_refreshToken.end(); }

    // Whether a platform account has logged in on this device before.
    static bool GetExistUser();
    static void SetExistUser(bool exist);
    static bool IsExistUserSave();  // whether the device has this record

    // Whether the player wants adverts as notifications, as far as the platform has told.
    static bool AgreesToAdverts();
    static void SetAgreesToAdverts(bool agrees);

    using LinkAccount = game::LinkAccount;
    LinkAccount LinkCurrent;                 // the player's own account when linking began
    std::string LinkUserKey, LinkAccountID;  // the other account that linking has found
    static void OnLinkAccountInfo(const std::optional<LinkAccount>& account);  // shows who plays with the other account
    static void ShowAccountConnectUI();                                        // where guests link their account
    static void ShowCorvaneMain();

    // Customer service, and the player's grade as a customer: empty or -1 if the platform doesn't tell it.
    static void OpenCSView();  // asks for access to the phone's storage first
    static void ShowCSView();
    static std::string GetGameGrade();
    static std::string GetGameGradeName();
    static std::string GetVipLevelName();
    static int GetUserGradeFromRegistrationPage();  // -1 also if the player has registered already
    static void ShowRegisterWebPage();

    static engine::Routine CheckMCC();         // finds out in which country the phone is
    static engine::Routine CheckFileAccess();  // once per device: makes sure that the game can read its files
    static engine::Routine InitCorvaneServiceURL();
    static engine::Routine ReqeustUpdateGameCharacter();

    static bool IsGuestUser();
    static void SetGameLanguage(eLANGUAGE_CODE language);  // language of the platform's own windows
    static void SetSystemLanuage();                        // the same, with the phone's language

private:
    friend TSingleton;
    CorvaneLoginManager() = default;
    ~CorvaneLoginManager() override { CancelRefreshToken(); }

    static void Count(std::string_view how, const std::type_info& command);

    bool m_initialized = false;
    int m_processCount = 0;
    std::set<std::type_index> m_blockCall;
    engine::Subscription m_refreshToken;
};

}  // namespace game
