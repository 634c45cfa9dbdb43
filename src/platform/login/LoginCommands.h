// Commands for the player's platform account: login, logout and change of account. CorvaneLoginManager runs them.
#pragma once
#include "platform/sdk/Auth.h"

namespace game {

struct Corvane_Login {
    static void Execute(Corvane::Auth::AuthType type);
    static void OnResult(const Corvane::Result& result);
};
struct Corvane_LoginByUI {  // the player chooses in the platform's window
    static void Execute();
    static void OnResult(const Corvane::Result& result);
};
struct Corvane_RefreshTokenLogin {  // keeps the platform's token alive
    static void Execute();
    static void OnResult(const Corvane::Result& result);
};
struct Corvane_ChangeLogin {
    static void Execute();
    static void OnResult(const Corvane::Result& result);
};
struct Corvane_Logout {
    static void Execute();
    static void OnResult(const Corvane::Result& result);
};
struct Corvane_CheckExistUserWithVXID {  // whether this device has an account already
    static void Execute();
    static void OnResult(const Corvane::Result& result, const Corvane::Auth::ExistUser& user);
};

namespace Util {
bool IsTokenRefused(int platformError);  // whether the platform doesn't accept the saved token any more
}

}  // namespace game
