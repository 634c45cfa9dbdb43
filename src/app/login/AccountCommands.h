// The platform's profile, its game service, and the end of an account. CorvaneLoginManager runs them.
#pragma once
#include "engine/Routine.h"

namespace game {

struct Corvane_PGS_SignIn {
    static void Execute();
};
struct Corvane_PGS_SignInWithLoginByUI {
    static void Execute();
};
struct Corvane_ShowProfileByUI {
    static void Execute();
};
struct Corvane_ResetGuest {
    static void Execute();
};
struct Corvane_Withdraw {
    static void Execute();
};
struct Corvane_RequestCorvaneServiceURL {
    static engine::Routine ExecuteCO();
};
struct Corvane_ReqeustUpdateGameCharacter {
    static engine::Routine ExecuteCO();
};

}  // namespace game
