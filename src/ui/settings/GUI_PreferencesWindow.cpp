/*
 * Draws a menu from the constant table kItems and runs the function of the entry that is clicked.
 * That function gets this window, so that it can leave for another one; other entries open a popup
 * directly, a web page or customer service. The Google part stands apart from the table, with its
 * own buttons and its own open state, which starts closed whenever the window opens.
 */
#include "ui/settings/GUI_PreferencesWindow.h"

#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Device.h"
#include "engine/Named.h"
#include "platform/login/AccountCommands.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/PlayGame.h"
#include "ui/chat/GUI_UnblockPopup.h"
#include "ui/guides/GUI_GuidebookWindow.h"
#include "ui/settings/GUI_SystemPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

// Takes a pointer to the member that holds the link, so that one function serves several pages:
// &LanguageRow::SHARE_LINK picks that link from the row of the current language. Without a row, no
// page opens.
static void OpenPage(std::string_view LanguageRow::*link) {
    if (const auto* const language = Language::Instance().GetLanguageRow()) {
        Corvane::Common::ShowWebviewByUI(true, language->*link, {});
    }
}

// The entries appear in this order. Their numbers only pick the icons, so they may have gaps and
// an entry can move without a new number. The lambdas must not capture anything, or they would not
// convert to the plain function pointer in ItemData.
static constexpr GUI_PreferencesWindow::ItemData kItems[] = {
    {1, "COMMON_ACCOUNT", [](auto& from) { from.LeaveFor("GUI_AccountManagementPopup"); }},
    {2, "COMMON_LANGUAGE_SELECTION", [](auto& from) { from.LeaveFor("GUI_LanguageManagementWindow"); }},
    {3, "COMMON_UI_SETTING_BUTTON_03", [](auto&) { Open<GUI_SystemPopup>(); }},
    {4, "COMMON_UI_SETTING_CSCENTER_TITLE", [](auto&) { CorvaneLoginManager::OpenCSView(); }},
    {5, "COMMON_UI_BUTTON_OPINION_SEND", [](auto& from) { from.LeaveFor("GUI_OpinionPopup"); }},
    {6, "COMMON_UI_SETTING_COMMUNITY_TITLE", [](auto&) { OpenPage(&LanguageRow::COMMUNITY_LINK); }},
    {7, "COMMON_UI_SETTING_BAN_TITLE", [](auto&) { Open<GUI_UnblockPopup>(); }},
    {8, "COMMON_UI_OPTION_HOMEPAGE", [](auto&) { OpenPage(&LanguageRow::SHARE_LINK); }},
    {10, "COMMON_UI_SETTING_COUPON_TITLE", [](auto& from) { from.LeaveFor("GUI_CouponPopup"); }},
    {11, "COMMON_UI_SETTING_GUIDEBOOK", [](auto& from) { from.LeaveFor("GUI_GuidebookWindow"); }},
};

std::string GUI_PreferencesWindow::MainTitle() const {
    return Util::Text("COMMON_UI_OPTION");
}
void GUI_PreferencesWindow::OnBuilt() {
    Draws(&GUI_PreferencesWindow::ShowAll);
    BindSheetEvent(sheetList_Preferences, eSheetEvent::ItemClicked, &GUI_PreferencesWindow::OnClick);
    BindControlEvent(m_btnGoogle, &GUI_PreferencesWindow::OnClickGoogle);
    BindControlEvent(m_btnPgsAchievements, &GUI_PreferencesWindow::OnClickAchievements);
}
void GUI_PreferencesWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
    // Reset together with the animation. If the flag stayed true, the first click after reopening
    // would play the closing animation.
    m_isGoogleOpen = false;
    m_aniGoogle->reset();
}
void GUI_PreferencesWindow::ShowAll() {
    sheetList_Preferences->SetItems<Block>({std::begin(kItems), std::end(kItems)});
    sheetList_Preferences->SetViewPositionToItemAt(0);
    const bool isLoggedIn = LocalData::AccountNo != 0;
    Show(m_goGoogle, isLoggedIn && Util::IsGoogleLogin() && device().platform == Platform::Android);
}
void GUI_PreferencesWindow::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_menu->text = Util::Text(item.name);
    // The number is padded to two digits: icon 3 gives SPR_PREFERENCES_ICON_03 and icon 10 gives
    // SPR_PREFERENCES_ICON_10.
    Util::SpriteTo(spr_menuIcon, *Format("SPR_PREFERENCES_ICON_{0:D2}", item.icon));
}
void GUI_PreferencesWindow::OnClickGoogle() {
    m_isGoogleOpen = !m_isGoogleOpen;
    m_aniGoogle->play(m_isGoogleOpen ? "fx_ui_google_achievement_open" : "fx_ui_google_achievement_close");
}
void GUI_PreferencesWindow::OnClickAchievements() {
    // Achievements belong to a signed-in Play Games player, so anyone else gets the command that
    // includes signing in.
    Corvane::PlayGame::IsAuthenticated() ? CorvaneLoginManager::Execute<Corvane_PGS_ShowAchievementsUI>()
                                         : CorvaneLoginManager::Execute<Corvane_PGS_SignInAndShowAchievements>();
}

static const Named<GUI_PreferencesWindow> s_named;

}  // namespace game
