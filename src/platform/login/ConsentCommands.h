// What the player agrees to, and where messages reach him. CorvaneLoginManager runs them.
#pragma once
#include <functional>
#include <string>

namespace game {

struct Corvane_ShowKRAgreeAdPushUI {  // shows nothing any more: it ends a login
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
