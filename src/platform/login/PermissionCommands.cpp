/*
 * Leads the player from an explanation to the phone's own question and, if that no longer helps,
 * to the phone's settings. Optional permissions are explained in the game's own message box, the
 * others by the platform's view. Commands start one another through CorvaneLoginManager and pass
 * the request along, with its callbacks. Most hold a block while the platform works, which keeps a
 * second call of the same command out and has to be removed before anything else is started. A
 * stored mark remembers optional permissions that the phone won't ask about again. The storage
 * permission has its own coroutine without blocks or callbacks.
 */
#include "platform/login/PermissionCommands.h"

#include <memory>
#include <optional>

#include "core/PlayerMessage.h"
#include "data/local/PlayerPrefsX.h"
#include "data/shown/LocalizedText.h"
#include "engine/Device.h"
#include "platform/device/Phone.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/sdk/AndroidPermission.h"
#include "ui/messages/MessageBox.h"

namespace game {
using Corvane::AndroidPermission;
using Done = std::function<void()>;

// The platform's error codes for a permission request.
static constexpr int kGranted = -603, kRefused = -604, kAskThePhone = -605;

// Unknown covers every error code other than the two for granted and refused, so it says nothing
// about what the player chose.
enum class Outcome { Granted, Refused, Unknown };
// After a successful call the status decides, and whatever isn't USER_ALLOWED is a refusal. After
// a failed call the code decides: -603 still means granted, -604 refused, and -605 or any other
// gives Unknown.
static Outcome OutcomeOf(const Corvane::Result& result, const AndroidPermission::CorvanePermissionResult& answer) {
    using enum AndroidPermission::CorvanePermissionStatus;
    if (result.Success) return answer.PermissionStatus == USER_ALLOWED ? Outcome::Granted : Outcome::Refused;
    return result.ErrorCode == kGranted   ? Outcome::Granted
           : result.ErrorCode == kRefused ? Outcome::Refused
                                          : Outcome::Unknown;
}
// Both callbacks of a request are empty by default, and calling an empty std::function throws.
static void Call(const Done& done) {
    if (done) done();
}

// The key that marks a permission as refused for good. Then only the phone's settings help.
static std::string DontAskKey(std::string_view permission) {
    return *Format("PERMISSION_DENIED_DONT_ASK_{0}", permission);
}
// Also clears the mark of an optional permission that is granted by now, perhaps through the
// settings. If the player withdraws it later, the phone's question is tried first again.
static bool IsGranted(const PermissionRequest& request) {
    if (!AndroidPermission::IsPermissionGranted(request.permission)) return false;
    if (request.isOptional) PlayerPrefsX::SetData(DontAskKey(request.permission), 0);
    return true;
}
// A permission that isn't optional is never marked, so for it this is false and the question can
// be repeated.
static bool IsRefusedForGood(const PermissionRequest& request) {
    return request.isOptional && PlayerPrefsX::GetInt32(DontAskKey(request.permission), 0) != 0;
}

static void Explain(const PermissionRequest& request) {
    // Decided once, before the window opens, so that the button's text and what it does agree even
    // if the mark changes meanwhile.
    const bool goToSettings = IsRefusedForGood(request);
    MessageBox::Show(Util::Text(request.title), Util::Text(request.text),
                     [=](const MessageBox::Feedback& answer) {
                         if (answer.touchSpace) return;
                         if (!answer.Yes()) return Call(request.onFail);
                         goToSettings ? CorvaneLoginManager::Execute<Corvane_RequestShowApplicationDetailSetting>(
                                            request.permission, request.onSuccess, request.onFail)
                                      : CorvaneLoginManager::Execute<Corvane_RequestPermission>(request);
                     },
                     {Util::Text(goToSettings ? "COMMON_GO_APP_OPTION" : "COMMON_UI_BUTTON_OK"),
                      Util::Text("COMMON_UI_BUTTON_CANCEL")});
}

// An optional request, unless granted, goes to Explain and from there to the phone's question or
// the settings. The others use the platform's view, whose answer leads on to
// Corvane_RequestPermission. If the block can't be added, the call ends here and neither callback
// runs.
void Corvane_ShowPermissionSnack::Execute(const PermissionRequest& request) {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    if (!manager.AddBlock<Corvane_ShowPermissionSnack>()) return;
    AndroidPermission::SetAutoOpenPermissionView(!request.isOptional);
    if (request.isOptional || IsGranted(request)) {
        // Removed before the callback or window, so that whatever they start can run this command
        // again.
        manager.RemoveBlock<Corvane_ShowPermissionSnack>();
        return IsGranted(request) ? Call(request.onSuccess) : Explain(request);
    }
    // The lambda takes a copy of the request, because the answer may come after the caller's
    // object is gone.
    AndroidPermission::ShowPermissionSnack(
        request.permission, false, [request](const Corvane::Result& result, const auto&) {
            CorvaneLoginManager::Instance().RemoveBlock<Corvane_ShowPermissionSnack>();
            // The code -605 comes with a failed call but still leads to the phone's question, just
            // as a success does.
            if (result.Success || result.ErrorCode == kAskThePhone)
                return CorvaneLoginManager::Execute<Corvane_RequestPermission>(request);
            Call(result.ErrorCode == kGranted ? request.onSuccess : request.onFail);
        });
}

// Calls onFail in each case, even when it has just offered another round. A caller must therefore
// be ready for onFail first and onSuccess later, if the player then agrees. An Unknown outcome of
// an optional permission sets no mark, since nothing shows that the player refused.
static void OnRefused(const PermissionRequest& request, Outcome outcome) {
    if (!request.isOptional) {
        const auto again = [request] { CorvaneLoginManager::Execute<Corvane_RequestPermission>(request); };
        engine::showAlert({"Warning", std::string(Util::GetPermissionMessage()), {{"OK", again}, {"END"}}});
    } else if (outcome == Outcome::Refused) {
        // After a refusal, Android answers true as long as the question may be shown again. When
        // it answers false, asking is pointless, so the mark is set and later requests lead to the
        // settings.
        if (AndroidPermission::ShouldShowRequestPermissionRationale(request.permission)) {
            CorvaneLoginManager::Execute<Corvane_ShowPermissionSnack>(request);
        } else {
            PlayerPrefsX::SetData(DontAskKey(request.permission), 1);
            PlayerMessage::Toast(Util::Text("COMMON_GO_TERMS_AGREE"));
        }
    }
    Call(request.onFail);
}
// Shows the phone's question unless the permission is granted already or marked as refused for
// good. In the marked case Explain offers the settings instead.
void Corvane_RequestPermission::Execute(const PermissionRequest& request) {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    if (!manager.AddBlock<Corvane_RequestPermission>()) return;
    AndroidPermission::SetAutoOpenPermissionView(!request.isOptional);
    const bool isGranted = IsGranted(request);
    if (isGranted || IsRefusedForGood(request)) {
        manager.RemoveBlock<Corvane_RequestPermission>();
        return isGranted ? Call(request.onSuccess) : Explain(request);
    }
    AndroidPermission::RequestPermission(
        request.permission, request.isOptional, [request](const Corvane::Result& result, const auto& answer) {
            // The block has to go first: OnRefused and the callbacks may lead back to this same
            // command, which would be turned away while it is held.
            CorvaneLoginManager::Instance().RemoveBlock<Corvane_RequestPermission>();
            const Outcome outcome = OutcomeOf(result, answer);
            if (outcome == Outcome::Granted) return Call(request.onSuccess);
            result.Success ? Call(request.onFail) : OnRefused(request, outcome);  // success: the player left it open
        });
}

void Corvane_ShowPermissionSnack_RECORD_AUDIO::Execute(Done onSuccess, Done onFail) {
    CorvaneLoginManager::Execute<Corvane_ShowPermissionSnack>(
        PermissionRequest{.permission = "RECORD_AUDIO",
                          .isOptional = true,
                          .onSuccess = std::move(onSuccess),
                          .onFail = std::move(onFail),
                          .title = "COMMANDER_VOICE_CHAT_NOTICE_MIKE_POPUP_TITLE",
                          .text = "COMMANDER_VOICE_CHAT_NOTICE_POPUP_MIKE_CONTENT"});
}

// Only a successful call with the status USER_ALLOWED counts here, so the code -603, which
// OutcomeOf takes as granted, ends in onFail. The stored mark isn't touched; the next IsGranted
// clears it.
void Corvane_RequestShowApplicationDetailSetting::Execute(std::string_view permission, Done onSuccess, Done onFail) {
    if (!CorvaneLoginManager::Instance().AddBlock<Corvane_RequestShowApplicationDetailSetting>()) return;
    AndroidPermission::ShowApplicationDetailSetting(permission, [=](const Corvane::Result& result, const auto& answer) {
        CorvaneLoginManager::Instance().RemoveBlock<Corvane_RequestShowApplicationDetailSetting>();
        const bool isGranted = result.Success && OutcomeOf(result, answer) == Outcome::Granted;
        Call(isGranted ? onSuccess : onFail);
    });
}

// The phone shows its question only a few times. After that, the phone's settings are opened once, and the game goes on
// in any case: this early, it has no window in which to tell the player more.
engine::Routine Corvane_ShowPermissionSnack_WRITE_EXTERNAL_STORAGE::ExecuteCO() {
    static constexpr std::string_view kStorage = "WRITE_EXTERNAL_STORAGE";
    // Empty means that no answer has come yet. The platform's callbacks write it and the coroutine
    // waits for it; shared ownership keeps it alive for whichever of them lasts longer.
    const auto outcome = std::make_shared<std::optional<Outcome>>();
    const auto isAnswered = [outcome] { return outcome->has_value(); };
    const auto take = [outcome](const Corvane::Result& result, const auto& answer) {
        *outcome = OutcomeOf(result, answer);
    };
    if (AndroidPermission::IsPermissionGranted(kStorage)) co_return;
    AndroidPermission::ShowDetailPermissionViewByUI(
        {std::string(kStorage)}, false, [outcome](const Corvane::Result& result, const auto&) {
            *outcome = result.Success || result.ErrorCode == kAskThePhone ? Outcome::Refused : Outcome::Unknown;
        });
    co_await engine::until(isAnswered);
    // Refused was used above only to say that the phone's question comes next. Unknown means that
    // the view ended otherwise, and the routine stops.
    if (*outcome == Outcome::Unknown) co_return;
    do {
        // Must come before the request, or the wait below would end at once with the previous
        // answer.
        outcome->reset();
        AndroidPermission::RequestPermission(kStorage, false, take);
        co_await engine::until(isAnswered);
        if (*outcome != Outcome::Refused) co_return;
    } while (AndroidPermission::ShouldShowRequestPermissionRationale(kStorage));
    outcome->reset();
    AndroidPermission::ShowApplicationDetailSetting(kStorage, take);
    // Waits only until the player is done with the settings; the outcome itself isn't read any
    // more.
    co_await engine::until(isAnswered);
}

}  // namespace game
