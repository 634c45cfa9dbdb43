/*
 * Passes the player's consents and push settings to the platform and copies its answers into the
 * game's own records, AgreesToAdverts and PolicyAgree. Two of the commands block themselves while
 * they wait for an answer, so a second call does nothing. Corvane_ShowKRAgreeAdPushUI is
 * different: it is the step that ends a login and may connect to the game's servers.
 */
#include "platform/login/ConsentCommands.h"

#include <algorithm>
#include <utility>

#include "core/QDebug.h"
#include "data/local/LocalData.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginMarks.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/Message.h"

namespace game {
using Corvane::Auth;
using Corvane::Common;
using Corvane::CorvanePolicyInfo;
using Corvane::Message;
using Policies = std::vector<CorvanePolicyInfo>;

static void TakeAdPolicy(const Policies& policies) {
    const auto found = std::ranges::find(policies, Corvane::PolicyType::AD, &CorvanePolicyInfo::Type);
    // A list without an advert policy leaves the saved choice as it is.
    if (found != policies.end()) CorvaneLoginManager::SetAgreesToAdverts(found->AgreePolicyed);
}

void Corvane_ShowKRAgreeAdPushUI::Execute() {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    LoginMarks::Remove(LoginMark::PublisherWindow);
    // Of two logins in progress, the first to get here lowers the count to 1 and doesn't connect;
    // the second lowers it to 0 and does. A background login doesn't connect either, because the
    // game already uses the saved one, unless the game's server has asked for the repetition.
    if (manager.EndProcess()) {
        const bool isInBackground = std::exchange(manager.BackGroundCorvaneConnect, false);
        if (!isInBackground || manager.ReconnetLogin) manager.ConnectToAuth();
    }
    manager.Execute<Corvane_RequestPushStatus>();
}

void Corvane_RequestPushStatus::Execute() {
    Message::RequestPushStatus([](const Corvane::Result& result, std::optional<Message::PUSH_STATUS> status) {
        // Any status but PUSH_OFF counts as consent, also an absent one.
        if (result.Success) CorvaneLoginManager::SetAgreesToAdverts(status != Message::PUSH_STATUS::PUSH_OFF);
    });
}
void Corvane_UpdateAdPushStatus::Execute(bool agreed) {
    const auto status = agreed ? Message::PUSH_STATUS::PUSH_ON : Message::PUSH_STATUS::PUSH_OFF;
    Message::UpdateAdPushStatus(
        true, status, [](const Corvane::Result&, const std::optional<Message::AdPushInfo>& changed) {
            if (!changed) return;
            CorvaneLoginManager::SetAgreesToAdverts(changed->PushStatus == Message::PUSH_STATUS::PUSH_ON);
        });
}
void Corvane_RegisterCorvanePush::Execute(const std::string& userKey, const std::string& pushToken) {
    Message::RequestRegisterPushToken(userKey, pushToken, {});  // after a failure, the next login tries again
}

void Corvane_RequestPolicyInfo::Execute() {
    Common::RequestPolicyInfo([](const Corvane::Result& result, const Policies& policies) {
        if (!result.Success) QDebug::LogError("{0} ({1})", result.ErrorMessage, result.ErrorCode.value_or(0));
        TakeAdPolicy(policies);
    });
}
void Corvane_ShowPolicyUI::Execute(std::function<void()> done) {
    Common::ShowPolicyUI([done](const Corvane::Result& result, const Policies& policies) {
        LocalData::PolicyAgree = result.Success;
        // With no policies there is nothing to send, so done runs at once. Otherwise it waits for
        // the platform's answer, whether that is a success or not.
        if (policies.empty()) {
            if (done) done();
            return;
        }
        // The lambda keeps its own copy of the policies, since the reference may be gone when the
        // answer comes.
        Common::UpdateUserPolicy(policies, [done, policies](const Corvane::Result& updated) {
            if (updated.Success) TakeAdPolicy(policies);
            if (done) done();
        });
    });
}
void Corvane_ShowClickWrapByUI::Execute(std::function<void()> done) {
    // A blocked call returns without running done.
    if (!CorvaneLoginManager::Instance().AddBlock<Corvane_ShowClickWrapByUI>()) return;
    const auto end = [done](const Corvane::Result& result) {
        LocalData::PolicyAgree = result.Success;
        if (done) done();
    };
    Auth::ShowClickWrapByUI([end](const Corvane::Result& result, const Policies& policies) {
        CorvaneLoginManager::Instance().RemoveBlock<Corvane_ShowClickWrapByUI>();
        // After consent, the result of the update decides PolicyAgree. If the window itself
        // failed, its result goes straight to end and nothing is sent.
        result.Success ? Common::UpdateUserPolicy(policies, end) : end(result);
    });
}
void Corvane_UpdateUserPolicy::Execute(bool agreedToAdvertising) {
    using enum Corvane::PolicyType;
    if (!CorvaneLoginManager::Instance().AddBlock<Corvane_UpdateUserPolicy>()) return;
    Common::UpdateUserPolicy(
        {{.Type = PRIVACY, .AgreePolicyed = true},
         {.Type = SERVICE, .AgreePolicyed = true},
         {.Type = AD, .AgreePolicyed = agreedToAdvertising}},
        [](const Corvane::Result&) { CorvaneLoginManager::Instance().RemoveBlock<Corvane_UpdateUserPolicy>(); });
}

}  // namespace game
