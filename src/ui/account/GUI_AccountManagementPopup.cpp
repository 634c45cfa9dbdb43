/*
 * Shows the player's commander, numbers and linked logins, and carries out the account actions
 * behind the buttons. On opening it restores a missing platform session through LogIn, a coroutine
 * that touches no member of the window. HasPlatformLogin decides both whether that login runs and
 * what the labels say, so testers see no member number and no linked login. Linking, logging out
 * and changing the login are handed to CorvaneLoginManager, withdrawing to a job.
 */
#include "ui/account/GUI_AccountManagementPopup.h"

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/jobs/Coming.h"
#include "core/jobs/SingleJobManager.h"
#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/FontColor.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "model/player/UserBaseData.h"
#include "net/RuntimeData.h"
#include "platform/device/ZQPlugin.h"
#include "platform/login/AccountCommands.h"
#include "platform/login/AccountJobs.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/ConsentCommands.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginCommands.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/User.h"
#include "platform/shop/PaymentManager.h"
#include "ui/account/GUI_ChangeCommanderPopup.h"
#include "ui/controls/Controls.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {
using Corvane::Auth;

// False for testers, who log in without the platform, and before a login, when there is no account.
static bool HasPlatformLogin() {
    return LocalData::AccountNo != 0 && !NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
}

void GUI_AccountManagementPopup::OnBuilt() {
    using Me = GUI_AccountManagementPopup;
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnChangeAccount, &Me::OnClick_ChangeAccount);
    BindControlEvent(m_btnLinkAccount, &Me::OnClick_LinkAccount);
    BindControlEvent(m_btnLinkAccount_02, &Me::OnClick_LinkAccount);
    BindControlEvent(m_btnNewGame, &Me::OnClick_ChangeLogin);
    BindControlEvent(m_btnLogout, &Me::OnClick_Logout);
    BindControlEvent(m_btnWithdraw, &Me::OnClick_Withdraw);
    BindControlEvent(m_btnAccountIdCopy, &Me::OnClick_AccountIdCopy);
    BindControlEvent(m_btnUserNoCopy, &Me::OnClick_UserNoCopy);
    BindControlEvent(m_btnAccountLinkReward, &Me::OnClick_LinkAccountReward);
    ReceiveGameEvent(&Me::OnRewarded);
    Show(m_btnAccountLinkReward, false);  // the missions' window pays it
}
void GUI_AccountManagementPopup::OnOpened(const Param&) {
    // A session that still stands is left alone; only a missing one is renewed.
    if (HasPlatformLogin() && !Auth::IsLoggedIn()) run(LogIn());
}

// The game may have started with a login that it remembered, although the platform's own session had ended.
Routine GUI_AccountManagementPopup::LogIn() {
    // Logs each failed step, but gives up the remembered login only when the platform refused the
    // token. A result without an error code is judged as 0.
    const auto fail = [](std::string_view step, const Corvane::Result& result) {
        QDebug::LogError("{0} Failed: {1}", step, result.ErrorMessage);
        if (!Util::IsTokenRefused(result.ErrorCode.value_or(0))) return;  // the phone may only lack a network
        // The key has to go before the reboot, so that the restart can't pick up the refused login
        // again.
        LocalData::ResetCachedAuthKey();
        GameFlow::Reboot();
    };
    // Has to come before Login. The flag is true only when the last login was a guest's.
    Auth::SetIgnoreEULA(LocalData::LastLoginType == Auth::GUEST);
    // Each serves as the callback of one request and then as the thing waited for. Both live in
    // the coroutine, so they last across the waits.
    const Coming<Corvane::Result> login, profile;
    Auth::Login(Auth::AUTO_LOGIN, login);
    co_await login.Come();
    if (!login->Success) co_return fail("OnLogin", *login);
    Corvane::User::RequestProfile(profile);
    co_await profile.Come();
    const auto user = Corvane::User::LocalUser();
    // A profile that arrives without a local user counts as a failure as well, since KeepAccount
    // needs that user.
    if (!profile->Success || !user) co_return fail("RequestProfile", *profile);
    // Reached only after login and profile have both succeeded, so a failed login starts neither
    // billing nor the push status request.
    KeepAccount(*user);
    PaymentManager::InitBilling();
    CorvaneLoginManager::Execute<Corvane_RequestPushStatus>();
    LocalData::RefreshServiceStatus();
}

void GUI_AccountManagementPopup::ShowAll() {
    const std::int64_t number = LocalData::UserID;
    const std::string member = LocalData::AccountID;
    m_lblAccountLink->text = Util::Text("COMMON_BUTTON_CONNECT_ACCOUNT");
    m_lblName->text = User::UserName();
    m_lblUserID->text = *Format("{0} : {1}", Util::Text("COMMON_OPTION_COMMANDER_NUM"), number);
    // Stays blank without a member number, and for testers even if one is remembered. Otherwise a
    // number such as 1234 gives the localized caption followed by " : 1234".
    m_lblMemberNum->text = member.empty() || !HasPlatformLogin()
                               ? ""
                               : *Format("{0} : {1}", Util::Text("COMMON_OPTION_MEMBERNUM"), member);
    Util::SetCommanderRankUI(wrapper_Rank, User::UserBaseData().Rank);
    m_lblInfo->text = Util::TextFormat("COMMON_OPTION_COMMAND_POST_LV", User::GetCastleLevel());
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, User::GetCastleLevel());
    Util::SetPortraitRound(m_sprImage, m_customPortrait, User::UserBaseData().GetUsingPortraitID());
    ShowLinks();
}
void GUI_AccountManagementPopup::ShowLinks() {
    // The order must match the m_lblLink labels, because one index reads both: index 1 takes
    // UseGoogleLogin and fills the second label. Being pointers, they give the present values at
    // each drawing.
    static CacheValue<bool>* const kLinks[kLogins] = {&LocalData::UseEmailLogin, &LocalData::UseGoogleLogin,
                                                      &LocalData::UseFacebookLogin, &LocalData::UseAppleLogin};
    const bool hasLogin = HasPlatformLogin();
    // Has to come before the loop, which reads the flags, and is done only while the platform has
    // a local user.
    if (hasLogin && Corvane::User::LocalUser()) LocalData::RefreshServiceStatus();
    for (std::size_t i = 0; i < kLogins; ++i) {
        // Without a platform login all labels say not linked, whatever the flags still hold.
        const bool isLinked = hasLogin && *kLinks[i];
        m_lblLink[i]->text =
            Util::Text(isLinked ? "COMMON_OPTION_ACCOUNT_LINKAGE" : "COMMON_OPTION_ACCOUNT_NOT_LINKED");
        Util::LabelColorTo(m_lblLink[i], isLinked ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);
    }
}

void GUI_AccountManagementPopup::OnClick_ChangeAccount() {
    // On the invasion server the click only brings a notice, and this window stays open.
    if (RuntimeData::IsInInvasionServer()) {
        ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
        return;
    }
    Open<GUI_ChangeCommanderPopup>();
    Close();
}
void GUI_AccountManagementPopup::OnClick_LinkAccount() {
    CorvaneLoginManager::ShowAccountConnectUI();
}
void GUI_AccountManagementPopup::OnClick_LinkAccountReward() {
    const auto& missions = User::MissionContainer();
    if (LocalData::IsLinked() && missions.CanReceiveAccountLinkReward()) missions.ReceiveAccountLinkReward();
}
void GUI_AccountManagementPopup::OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded) {
    // Rewards of any other KIND are passed over here.
    if (rewarded.KIND == COMMON_CONST_INFO::COMMANDER_ACCOUNT_LINK_MISSION)
        GUI_RewardItemDirector::ReserveResourceDirector(rewarded.items);
}
void GUI_AccountManagementPopup::OnClick_ChangeLogin() {
    CorvaneLoginManager::Execute<Corvane_ChangeLogin>();
}

// A guest who logs out can't come back to the base, so the game asks first.
void GUI_AccountManagementPopup::OnClick_Logout() {
    if (!Util::IsGUEST()) return CorvaneLoginManager::OnPlatformLogout();
    const auto answered = [](const MessageBox::Feedback& answer) {
        if (answer.touchSpace) return;
        // Results count the buttons from 1: the first links an account, the second logs out, and
        // the third, which cancels, matches neither line and changes nothing.
        if (answer.result == 1) CorvaneLoginManager::ShowAccountConnectUI();
        if (answer.result == 2) CorvaneLoginManager::OnPlatformLogout();
    };
    MessageBox::Show(Util::Text("SHOP_MESSAGE_GUEST_ACCOUNT"), Util::Text("COMMON_GUEST_ACCOUNT_LOGOUT_NOTICE"),
                     answered,
                     {Util::Text("COMMON_BUTTON_CONNECT_ACCOUNT"), Util::Text("COMMON_CONFIRM_LOGOUT"),
                      Util::Text("COMMON_UI_BUTTON_CANCEL")});
}
void GUI_AccountManagementPopup::OnClick_Withdraw() {
    SingleJobManager::Instance().Execute<AuthLeaveCountJob>();
}

void GUI_AccountManagementPopup::OnClick_AccountIdCopy() {
    // Copies the bare number, without the caption that the label puts before it.
    ZQPlugin::SetCopyBufferString(LocalData::AccountID.Value());
    ToastMessage::Show(Util::Text("COMMON_OPTION_MEMBERNUM_COPY_MESSAGE"));
}
void GUI_AccountManagementPopup::OnClick_UserNoCopy() {
    ZQPlugin::SetCopyBufferString(std::to_string(LocalData::UserID));
    ToastMessage::Show(Util::Text("COMMON_OPTION_COMMANDER_NUM_COPY_MESSAGE"));
}

static const Named<GUI_AccountManagementPopup> s_named;

}  // namespace game
