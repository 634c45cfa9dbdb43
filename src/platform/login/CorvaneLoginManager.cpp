/*
 * Sets up the platform's SDK once, then chooses the command that carries out each login, logout,
 * withdrawal or link. The commands report back through the state kept here: the process count, the
 * three login flags and the refresh timer. A login finishes in ConnectToAuth, and a logout in
 * ClientLogOut, which reboots the game. A few facts that must outlast a reboot, such as whether an
 * account has been used on this device, are kept in PlayerPrefsX.
 */
#include "platform/login/CorvaneLoginManager.h"

#include <algorithm>
#include <map>

#include "app/connect/NetGameConnector.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "platform/device/ZQPlugin.h"
#include "platform/login/AccountCommands.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/LoginCommands.h"
#include "platform/login/LoginMarks.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/Facebook.h"
#include "platform/sdk/Message.h"
#include "platform/sdk/QuillonPlatformAuthHelper.h"
#include "platform/sdk/User.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/AdvertiseManager.h"
#include "platform/shop/PaymentManager.h"
#include "ui/account/GUI_AccountDuplicationPopup.h"

namespace game {
using Corvane::Auth;
using Corvane::Common;

// The event is named after the command's type, as in "E_Corvane_Login", so renaming a command also
// renames its event.
void CorvaneLoginManager::Count(std::string_view how, const std::type_info& command) {
    FirebaseAnalyticsManager::LogEvent(std::string(how) + engine::plainName(command));
}

// Start

// Events that the platform raises by itself, mostly about its windows.
static void OnNativeEventReceiver(const Json& event) {
    const auto name = event.At("eventName").As<std::string>();
    if (name == "OnPolicyStart") CorvaneTrackerManager::TrackerEventFunnelPolicyStart();
    if (name == "OnPolicyShow") CorvaneTrackerManager::TrackerEventFunnelKpi(900000, "policy ui show");
    if (name == "OnPolicyEnd") CorvaneTrackerManager::TrackerEventFunnelPolicyEnd();
    if (name == "OnAuthShow") CorvaneTrackerManager::TrackerEventFunnelKpi(900001, "login ui show");
    if (name == "OnExternalPurchase") PaymentManager::RestoreItems();
}

static void ConfigureSDKWithGlobalInfo(const BS_Corvane& settings) {
    using enum Corvane::AuthProviderType;
    Common::Init(settings.clientSecret, ZQCorvaneSettings::GAME_CODE, ZQCorvaneSettings::LAUNCH_STORE,
                 ZQCorvaneSettings::LOG_LEVEL);
    Auth::SetAuthProviders({{.AuthProviderType = GOOGLE, .AuthProviderID = settings.googleServerID},
                            {.AuthProviderType = FACEBOOK, .AuthProviderID = settings.facebookAppID},
                            {.AuthProviderType = APPLE}});
}

void CorvaneLoginManager::Init() {
    // The flag is set as it is read, so a second call returns before it touches the SDK.
    if (std::exchange(m_initialized, true)) return;
    const BS_Corvane& settings = NBuildSettings::Instance().GetApplier<BS_Corvane>();
    QuillonPlatformAuthHelper::SetStoreTypeByCorvane(ZQCorvaneSettings::LAUNCH_STORE);
    ConfigureSDKWithGlobalInfo(settings);
    Common::SetNativeEventReceiver(&OnNativeEventReceiver);
    Corvane::Facebook::ActivateApp(settings.facebookAppID);
    ZQPushPlugin::InitPushPlugin(false);
    Corvane::Message::SetFCMSenderID(settings.pushSenderID);
    Corvane::Settings::Instance().ActiveMarket = Corvane::Market::GOOGLE;
    Common::SetNewPolicyUI(true);
    Common::SetActiveGuestTypeInLoginUI(true);
}

// Login and logout

static bool IsTester() {  // testers log in without the platform
    return NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
}

bool CorvaneLoginManager::EndProcess() {
    // The count stays at 0 or above. From 2 it goes to 1 and returns false, from 1 to 0 and
    // returns true. At 0 it stays there and returns true again, which lets a login through
    // Corvane_LoginByUI connect, although that command never calls StartProcess.
    m_processCount = std::max(m_processCount - 1, 0);
    return m_processCount == 0;
}

void CorvaneLoginManager::OnPlatformLogin(bool backGroundConnect) {
    CorvaneLoginManager& manager = Instance();
    // A login that starts here is a fresh one. Left set, the flag would make the answer skip the
    // steps after a normal login.
    manager.ReconnetLogin = false;
    if (IsTester()) return;
    manager.BackGroundCorvaneConnect = backGroundConnect;
    // Corvane_Login::OnResult removes this mark, whatever the answer is.
    if (backGroundConnect) LoginMarks::Set(LoginMark::Background);
    QDebug::LogForce("OnPlatformLogin Corvane. AlreadyLoing: {0}", Auth::IsAlreadyLogin());
    // A usable token logs in without a window. Without one, a background login can't ask the
    // player, so it reboots. In the foreground, a device that has no known account gets the
    // title's account window, and one that has gets the platform's login window.
    if (Auth::HasAccessToken() && !manager.IsTokenRefused) {
        Execute<Corvane_Login>(Auth::AUTO_LOGIN);
    } else if (backGroundConnect) {
        LocalData::ResetCachedAuthKey();  // so that the next start asks the player to log in
        GameFlow::Reboot();
    } else if (!GetExistUser()) {
        Windows::Open("GUI_TitleAnotherAccount");
    } else {
        Execute<Corvane_LoginByUI>();
    }
}

void CorvaneLoginManager::ConnectToAuth() {
    const auto user = Corvane::User::LocalUser();
    // Without a local user the key is sent as an empty text.
    NetGameConnector::ConnectToAuth(user ? std::to_string(user->UserKey) : "", Auth::GetAccessToken());
}

void CorvaneLoginManager::OnPlatformLogout() {
    LocalData::ResetCachedAuthKey();
    // A token that the platform still has would log in the same player at the next start.
    const bool isKnown = Auth::IsLoggedIn() || (Auth::HasAccessToken() && !Instance().IsTokenRefused);
    // Corvane_Logout calls ClientLogOut itself once the platform has agreed, so only one of the
    // two is started here.
    isKnown ? Execute<Corvane_Logout>() : ClientLogOut();
}
void CorvaneLoginManager::ClientLogOut() {
    // Stops the timer first, so that it can't log in the old player again after his data is gone.
    Instance().CancelRefreshToken();
    LocalData::ResetAccountInfo();
    // Back to the value that a device without a record has, so the next player doesn't inherit the
    // last one's choice.
    SetAgreesToAdverts(true);
    QuillonPlatformAuthHelper::ClearLinkFlag();
    GameFlow::Reboot();
    AdvertiseManager::ForgetPlayer();
}
void CorvaneLoginManager::OnNewGame() {
    // Has to be read before ResetAccountInfo, because IsGUEST also looks at the saved
    // LastLoginType.
    const bool isGuest = Util::IsGUEST();
    LocalData::ResetAccountInfo();
    if (IsTester()) return ClientLogOut();
    // A guest's account is reset rather than logged out.
    isGuest ? Execute<Corvane_ResetGuest>() : Execute<Corvane_Logout>();
}
void CorvaneLoginManager::OnPlatformWithdraw() {
    PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_CONNECT_WITHDRAW_CONFIRM_NOTICE"),
                       Util::Text("COMMON_CONNECT_WITHDRAW_OK"), Util::Text("UI_COMMON_CONFIRM_CANCEL"), [](bool yes) {
                           if (yes) Execute<Corvane_Withdraw>();
                       });
}

void CorvaneLoginManager::RefreshToken(double seconds) {
    // Ends the earlier timer, so at most one runs. A successful login calls this with the default
    // of 5 * 3600 = 18000 seconds, a quiet failure with 60, and each replaces the other's
    // interval.
    CancelRefreshToken();
    m_refreshToken = engine::every(seconds, [] { Execute<Corvane_RefreshTokenLogin>(); });
}

static constexpr std::string_view kExistUser = "ExistUserLogin";
bool CorvaneLoginManager::GetExistUser() {
    return PlayerPrefsX::GetBool(kExistUser, false);
}
void CorvaneLoginManager::SetExistUser(bool exist) {
    PlayerPrefsX::SetData(kExistUser, exist);
}
bool CorvaneLoginManager::IsExistUserSave() {
    // Tells a device without a record from one where false was saved. GetExistUser returns false
    // for both.
    return PlayerPrefsX::HasKey(kExistUser);
}

static constexpr std::string_view kAdverts = "AgreesToAdverts";
bool CorvaneLoginManager::AgreesToAdverts() {
    return PlayerPrefsX::GetBool(kAdverts, true);
}
void CorvaneLoginManager::SetAgreesToAdverts(bool agrees) {
    PlayerPrefsX::SetData(kAdverts, agrees);
}

// Links

void CorvaneLoginManager::OnLinkAccountInfo(const std::optional<LinkAccount>& account) {
    Windows::Open<GUI_AccountDuplicationPopup>({.other = account});
}
void CorvaneLoginManager::ShowAccountConnectUI() {
    // At castle level 0 no window opens. Otherwise the player's account is copied before the
    // window opens, so LinkCurrent shows it as it was before linking.
    if (User::CastleLevel() == 0) return;
    Instance().LinkCurrent = {.userName = User::UserName(),
                              .userLevel = User::CastleLevel(),
                              .guildName = MyGuild::BaseInfo().GuildName,
                              .portraitIndex = User::UserBaseData().GetUsingPortraitID(),
                              .serverId = static_cast<int>(User::ObjID().GetServerID())};
    ShowCorvaneMain();
}
void CorvaneLoginManager::ShowCorvaneMain() {
    Execute<Corvane_ShowProfileByUI>();
}

engine::Routine CorvaneLoginManager::InitCorvaneServiceURL() {
    co_await engine::nextFrame();
    // Testers don't use the platform, so they skip the request but still wait the one frame.
    if (!IsTester()) co_await ExecuteCO<Corvane_RequestCorvaneServiceURL>();
}
engine::Routine CorvaneLoginManager::ReqeustUpdateGameCharacter() {
    return ExecuteCO<Corvane_ReqeustUpdateGameCharacter>();
}

bool CorvaneLoginManager::IsGuestUser() {
    return Auth::IsGuestUser();
}

void CorvaneLoginManager::SetGameLanguage(eLANGUAGE_CODE language) {
    // The platform's windows have no Italian, Turkish or Vietnamese. For these languages it has always been sent "ar".
    static constexpr std::string_view kCodes[] = {"en", "ko", "en", "zh", "ja", "zt", "de", "fr", "id",
                                                  "es", "pt", "th", "ar", "ar", "ar", "ar", "ru"};
    // The language's number is the index into kCodes, so the table must keep the order of
    // eLANGUAGE_CODE. Number 3 gives "zh" and 16, the last, "ru". From 17 on it gives "en", and so
    // does a negative number, which becomes huge in the cast.
    const auto number = static_cast<std::size_t>(language);
    engine::guarded("the platform's language",
                    [&] { Common::SetCorvaneLanguage(number < std::size(kCodes) ? kCodes[number] : "en"); });
}
void CorvaneLoginManager::SetSystemLanuage() {
    using enum engine::SystemLanguage;
    static const std::map<engine::SystemLanguage, std::string_view> kCodes = {
        {Arabic, "ar"}, {Chinese, "zh"},    {French, "fr"},  {German, "de"},  {Indonesian, "id"}, {Japanese, "ja"},
        {Korean, "ko"}, {Portuguese, "pt"}, {Russian, "ru"}, {Spanish, "es"}, {Thai, "th"}};
    // A phone language that isn't in the map gives "en", also where SetGameLanguage would send
    // "ar".
    const auto found = kCodes.find(engine::device().language);
    engine::guarded("the platform's language",
                    [&] { Common::SetCorvaneLanguage(found == kCodes.end() ? "en" : found->second); });
}

}  // namespace game
