// Commands for what the player agrees to, and for push messages. CorvaneLoginManager runs them.
#pragma once
#include <functional>
#include <string>

namespace game {

struct Corvane_ShowKRAgreeAdPushUI {  // no longer shows anything, but ends a login
    static void Execute();
};
struct Corvane_RequestPushStatus {
    static void Execute();
};
struct Corvane_UpdateAdPushStatus {
    static void Execute(bool agreed = true);
};
struct Corvane_RegisterCorvanePush {
    static void Execute(const std::string& userKey, const std::string& pushToken);
};
struct Corvane_RequestPolicyInfo {
    static void Execute();
};
struct Corvane_ShowPolicyUI {
    static void Execute(std::function<void()> done = {});
};
struct Corvane_ShowClickWrapByUI {
    static void Execute(std::function<void()> done = {});
};
struct Corvane_UpdateUserPolicy {
    static void Execute(bool agreedToAdvertising);
};

}  // namespace game
