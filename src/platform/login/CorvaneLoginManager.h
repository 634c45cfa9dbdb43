// The player's login with the platform. What the client asks of the platform is a command each, see login/:
//     CorvaneLoginManager::Execute<Corvane_Login>(Corvane::Auth::GUEST);
// An answer may come after a reboot, so commands keep nothing: what they need to remember is here, or travels with the
// question.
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
    void Init();  // once; before all else here

    template <class Command, class... Arguments>
    static void Execute(Arguments&&... arguments) {
        Count("E_", typeid(Command));
        Command::Execute(std::forward<Arguments>(arguments)...);
    }
    template <class Command>
    static engine::Routine ExecuteCO() {  // one that takes several frames
        Count("ECO_", typeid(Command));
        return Command::ExecuteCO();
    }
    // False while the answer to this command is still awaited: then it does nothing.
    template <class Command>
    bool AddBlock() {
        return m_blockCall.insert(typeid(Command)).second;
    }
    template <class Command>
    void RemoveBlock() {
        m_blockCall.erase(typeid(Command));
    }
    void ClearBlock() { m_blockCall.clear(); }

    // Logins that are under way; the last one to end goes on to the game's own servers.
    void StartProcess() { ++m_processCount; }
    bool EndProcess();  // true for the last one

    bool ReconnetLogin = false;             // the game's server has refused the platform's login, so it is made anew
    bool IsTokenRefused = false;            // so the next login asks the player
    bool BackGroundCorvaneConnect = false;  // until it ends, the game goes on with the login that it still knows
    bool AD_Push_AgreePolicyed = true;      // the player wants advertising

    // With backGroundConnect the player sees nothing of it.
    static void OnPlatformLogin(bool backGroundConnect);
    static void ConnectToAuth();  // once it has come to its end: on to the game's own servers
    static void OnPlatformLogout();
    static void OnPlatformWithdraw();  // asks first
    static void OnNewGame();
    static void ClientLogOut();  // of the game alone
    void RefreshToken();         // from now on, every five hours
    void CancelRefreshToken() { m_refreshToken.end(); }

    // Whether a platform account has logged in on this device before.
    static bool GetExistUser();
    static void SetExistUser(bool exist);
    static bool IsExistUserSave();  // whether that is known

    using LinkAccount = game::LinkAccount;
    LinkAccount LinkCurrent;                 // the player's own, when he began to link it
    std::string LinkUserKey, LinkAccountID;  // the other one that he found then
    static void OnLinkAccountInfo(const std::optional<LinkAccount>& account);  // that the player's own is linked to
    static void ShowAccountConnectUI();                                        // where guests link their account
    static void ShowCorvaneMain();

    // Customer service, and how good a customer the player is; empty or -1 when the platform doesn't tell.
    static void OpenCSView();  // asks for the player's leave first
    static void ShowCSView();
    static std::string GetGameGrade();
    static std::string GetGameGradeName();
    static std::string GetVipLevelName();
    static int GetUserGradeFromRegistrationPage();  // -1 also for who has registered already
    static void ShowRegisterWebPage();

    static engine::Routine CheckMCC();         // in which country the phone is
    static engine::Routine CheckFileAccess();  // once, until the game may read its files
    static engine::Routine InitCorvaneServiceURL();
    static engine::Routine ReqeustUpdateGameCharacter();

    static bool IsGuestUser();
    static void SetGameLanguage(eLANGUAGE_CODE language);  // of the platform's own windows
    static void SetSystemLanuage();                        // they take the phone's instead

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
