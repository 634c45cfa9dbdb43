/*
 * Posts questions about the account to the login server as JSON and turns the answers into message
 * boxes or calls to CorvaneLoginManager. Each job hands Ask an empty shared Json, waits for it,
 * and must check for null before reading the result code. AuthLinkAccountJob also needs
 * LinkUserKey to be set beforehand.
 */
#include "platform/login/AccountJobs.h"

#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "engine/WebRequest.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "platform/device/Phone.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"

namespace game {

// `answer` stays null if none came. No error is shown, since the player may try again.
static engine::Routine Ask(std::string endpoint, Json::Object question, std::shared_ptr<Json> answer) {
    // Without a chosen server `answer` stays null, so callers see the same as after a failed
    // request.
    if (!S3URL::CurrentServer) co_return;
    // A shared_ptr runs its deleter even for a null pointer. The screen is therefore hidden
    // however the routine ends, also when it is destroyed while waiting.
    const std::shared_ptr<void> block(nullptr, [endpoint](void*) { Util::HideWaitingBlockScreen(endpoint); });
    Util::ShowWaitingBlockScreen(endpoint);
    auto request = engine::WebRequest::post(S3URL::CurrentServer->authserver + "/" + endpoint,
                                            Json(std::move(question)).Write(), "application/json");
    request.timeout = 60;
    request.maxSize = 1 << 20;
    co_await request.send();
    const auto read = request.ok() ? Json::Parse(request.text()) : Json();
    // Accepts only a JSON object. Broken text, an array such as [1] or a failed request leaves
    // `answer` null, so the jobs can look up fields by name after a single check.
    if (read && read->If<Json::Object>()) *answer = *read;
}
static proto::Error ResultOf(const Json& answer) {
    return static_cast<proto::Error>(answer.At("result").As<int>());
}
static void ShowError(proto::Error error) {
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, error);
}

engine::Routine AuthLeaveCountJob::OnExecute(Ptr<JobParams>) {
    const auto answer = std::make_shared<Json>();
    co_await Ask("leavegamecount", {{"acct_no", LocalData::AccountNo.Value()}}, answer);
    if (answer->IsNull()) co_return;
    if (ResultOf(*answer) != proto::Error::E_SUCCCEED) co_return ShowError(ResultOf(*answer));
    PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"),
                       Util::TextFormat("COMMON_CONNECT_WITHDRAW_NOTICE", answer->At("Count").As<int>()),
                       Util::Text("COMMON_CONNECT_WITHDRAW_OK"), Util::Text("UI_COMMON_CONFIRM_CANCEL"), [](bool yes) {
                           // The question to the server changes nothing yet; the withdrawal starts
                           // only with this yes.
                           if (yes) CorvaneLoginManager::OnPlatformWithdraw();
                       });
}

engine::Routine AuthLeaveReturnGameJob::OnExecute(Ptr<JobParams>) {
    const auto answer = std::make_shared<Json>();
    co_await Ask("returngame", {{"acct_no", LocalData::AccountNo.Value()}, {"platform", Util::GetPlayerPlatform()}},
                 answer);
    if (answer->IsNull()) co_return GameFlow::Reboot();  // asks again: the start-up still waits for an account
    const proto::Error result = ResultOf(*answer);
    if (result == proto::Error::E_USER_LEAVEGAME) {
        constexpr int kTooLate = 3;
        // Unlike the other errors, this one is shown with values of its own, so it doesn't go
        // through ShowError.
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, result,
                                     Json::Object{{"acct_no", LocalData::AccountNo.Value()}, {"Count", kTooLate}});
    } else if (result != proto::Error::E_SUCCCEED) {
        ShowError(result);
    } else {
        PlayerMessage::Notice(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_CONNECT_WITHDRAW_CANCEL_RECONNECT"),
                              Util::Text("UI_COMMON_CONFIRM_CHECK"), [] {
                                  // Cleared before the restart, so that the new login can't reuse
                                  // the key cached before the withdrawal was taken back.
                                  LocalData::ResetCachedAuthKey();
                                  GameFlow::Reboot();
                              });
    }
}

engine::Routine AuthLinkAccountJob::OnExecute(Ptr<JobParams>) {
    const auto answer = std::make_shared<Json>();
    // OnDuplicateAccount stores this key when the platform reports a duplicate account.
    co_await Ask("linkaccount", {{"accnt_id", CorvaneLoginManager::Instance().LinkUserKey}}, answer);
    if (answer->IsNull()) co_return;
    const proto::Error result = ResultOf(*answer);
    // Not shown as an error: OnLinkAccountInfo gets an empty value and deals with an account that
    // brought no player data.
    if (result == proto::Error::E_AUTH_ACCOUNTID) co_return CorvaneLoginManager::OnLinkAccountInfo({});
    if (result != proto::Error::E_SUCCCEED) co_return ShowError(result);
    CorvaneLoginManager::OnLinkAccountInfo(
        CorvaneLoginManager::LinkAccount{.userName = answer->At("UserName").As<std::string>(),
                                         .userLevel = answer->At("UserLevel").As<int>(),
                                         .guildName = answer->At("GuildName").As<std::string>(),
                                         .portraitIndex = answer->At("PortraitIndex").As<std::uint64_t>(),
                                         .serverId = answer->At("server_id").As<int>()});
}

}  // namespace game
