// Commands for the platform's profile, the phone's game service and the account's end. CorvaneLoginManager runs them.
#pragma once
#include <string_view>

#include "engine/Routine.h"
#include "platform/sdk/User.h"

namespace game {

// The phone's game service. A player who declines it isn't asked again after later logins.
struct Corvane_PGS_SignIn {  // like the next one, ends a login whatever the player answers
    static void Execute();
};
struct Corvane_PGS_SignInWithLoginByUI {
    static void Execute();
};
struct Corvane_PGS_SignInAndShowAchievements {
    static void Execute();
};
struct Corvane_PGS_SignInOption {
    static void Execute();
};
struct Corvane_PGS_Signout {
    static void Execute();
};
struct Corvane_PGS_ShowAchievementsUI {
    static void Execute();
};
struct Corvane_PGS_ShowLeaderboardUI {
    static void Execute(std::string_view leaderboard);
};
struct Corvane_PGS_ReportProgress {
    static void Execute(std::string_view achievement, double percent);
};

// Profile
void KeepAccount(const Corvane::JLocalUser& user);  // saves the account and its token for the next login
struct Corvane_ShowProfileByUI {
    static void Execute();
};
struct Corvane_RequestLinkProfile {  // after the player has linked his account to another service
    static void Execute();
};
struct Corvane_RequestProfile {  // requests the profile and continues the login
    static engine::Routine ExecuteCO();
};
struct Corvane_UpdateProfileImage {
    static void Execute();
};
struct Corvane_CheckUserPolicy {
    static void Execute();
};
struct Corvane_ReqeustUpdateGameCharacter {  // tells the platform about the player, so that it has adverts to offer
    static engine::Routine ExecuteCO();
};
// The player's friends on the platform. The game shows no friends, so an answer only allows the next request.
struct Corvane_AddFriend {
    static void Execute(int userKey);
};
struct Corvane_GetFriends {
    static void Execute();
};
struct Corvane_GetSearchUsers {
    static void Execute(std::string_view nickname);
};
struct Corvane_RequestUpdateFriendStatus {
    static void Execute(int userKey, Corvane::User::FriendStatus status);
};
struct Corvane_ShowChineseRealNameAuthUI {
    static void Execute();
};
struct Corvane_RequestMaintenanceInfo {
    static void Execute();
};
struct Corvane_RequestCorvaneServiceURL {
    static engine::Routine ExecuteCO();
};

// The end of an account
struct Corvane_ResetGuest {
    static void Execute();
};
struct Corvane_Withdraw {
    static void Execute();
};

}  // namespace game
