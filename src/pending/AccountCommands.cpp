/*
 * Runs login commands that have no platform work behind them yet. Each passes its name to
 * NotBuilt; the two sign-in commands then start the next command of the login, while the others
 * end there.
 */
#include "app/login/AccountCommands.h"

#include "app/login/ConsentCommands.h"
#include "app/login/CorvaneLoginManager.h"
#include "pending/NotBuilt.h"

namespace game {

// Whether the player signs in or not, his login goes on.
void Corvane_PGS_SignIn::Execute() {
    NotBuilt("Corvane_PGS_SignIn");
    // Without this call the login would stop here, as nothing else in this command starts the next
    // step.
    CorvaneLoginManager::Execute<Corvane_ShowKRAgreeAdPushUI>();
}
void Corvane_PGS_SignInWithLoginByUI::Execute() {
    NotBuilt("Corvane_PGS_SignInWithLoginByUI");
    CorvaneLoginManager::Execute<Corvane_ShowKRAgreeAdPushUI>();
}
void Corvane_ShowProfileByUI::Execute() {
    NotBuilt("Corvane_ShowProfileByUI");
}
void Corvane_ResetGuest::Execute() {
    NotBuilt("Corvane_ResetGuest");
}
void Corvane_Withdraw::Execute() {
    NotBuilt("Corvane_Withdraw");
}
engine::Routine Corvane_RequestCorvaneServiceURL::ExecuteCO() {
    NotBuilt("Corvane_RequestCorvaneServiceURL");
    // The co_return makes this a coroutine, so an engine::Routine comes back although no return
    // statement builds one.
    co_return;
}
engine::Routine Corvane_ReqeustUpdateGameCharacter::ExecuteCO() {
    NotBuilt("Corvane_ReqeustUpdateGameCharacter");
    co_return;
}

}  // namespace game
