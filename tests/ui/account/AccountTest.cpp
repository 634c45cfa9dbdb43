/*
 * Tests the account windows against a faked login platform. The fixture replaces two plugins with
 * functions that read its fields when they are called, so a test sets services, authType or
 * loginError and then acts on a popup. Calls to log out or merge do nothing but leave their name
 * in asked, which Take reads and empties. The last test hands account data straight to
 * CorvaneLoginManager and lets that bring up the popup.
 */
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "engine/Plugin.h"
#include "platform/login/CorvaneLoginManager.h"
#include "ui/GameFixture.h"
#include "ui/account/GUI_AccountDuplicationPopup.h"
#include "ui/account/GUI_AccountManagementPopup.h"

namespace game {
namespace {

// A platform that knows the player's account, and lists in `asked` what it is told to do.
struct AccountWindows : GameFixture {
    int authType = 5;
    int loginError = 0;  // 0: he is logged in
    std::string services, asked;

    AccountWindows() {
        LocalData::AccountNo = 1;
        LocalData::AccountID = std::string("1001");
        // Makes a plugin function that adds its name to asked and returns an empty value. Keeping
        // the bare pointer is enough, as the names are string literals.
        const auto told = [this](const char* name) {
            return [this, name](const PluginArguments&) -> PluginValue { return asked += name, PluginValue(); };
        };
        setPlugin("UserPlugin",
                  {{"GetCorvaneLocalUser", [this](auto&) -> PluginValue {
                        return R"({"user_info": {"join_date": 0, "quit_date": 0, "blocked_date": 0}, "services": [)" +
                               services + "]}";
                    }}});
        // Answers during the call itself and sends back the caller's callback_id. The status stays
        // 0 and the outcome sits deeper: a loginError of -3 arrives as status 0 with error_code
        // -3.
        const auto logIn = [this](const PluginArguments& arguments) -> PluginValue {
            const Json::Object error = {{"error", Json::Object{{"error_code", loginError}}}};
            const Json::Object answer = {
                {"callback_id", std::get<std::string>(arguments[0])}, {"status", 0}, {"result", error}};
            answerObject("CorvanePluginObject", "onComplete", Json(answer).Write());
            return {};
        };
        setPlugin("AuthPlugin", {{"IsLoggedIn", [this](auto&) -> PluginValue { return loginError == 0; }},
                                 {"SetIgnoreEULA", [](auto&) -> PluginValue { return {}; }},
                                 {"LoginWithType", logIn},
                                 {"IsGuestUser", [](auto&) -> PluginValue { return false; }},
                                 {"GetCurrentAuthType", [this](auto&) -> PluginValue { return authType; }},
                                 {"Logout", told("Logout")},
                                 {"RequestMergeAccount", told("Merge")}});
    }
    ~AccountWindows() override {
        // These functions hold the fixture's address, so they have to go before it does.
        setPlugin("UserPlugin", {});
        setPlugin("AuthPlugin", {});
        LocalData::AccountNo = 0;
    }
    std::string Take() {
        // A frame passes first, so that a call made in the course of it is caught too.
        step();
        return std::exchange(asked, "");
    }
};

TEST_F(AccountWindows, TellsItsLogins) {
    const struct {
        const char* service;  // the platform's name for it
        // An index into m_lblLink. The loop reads labels 0 to 3, so 4 means that none of them may
        // show a link.
        std::size_t label;
    } cases[] = {{"corvane", 0}, {"google", 1}, {"facebook", 2}, {"sign_in_with_apple", 3}, {"other", 4}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.service);
        services = R"({"service_type": ")" + std::string(c.service) + R"(", "status": 1})";
        const auto& popup = *Open<GUI_AccountManagementPopup>();
        for (std::size_t i = 0; i < 4; ++i) {
            EXPECT_EQ(popup.m_lblLink[i]->text,
                      i == c.label ? "COMMON_OPTION_ACCOUNT_LINKAGE" : "COMMON_OPTION_ACCOUNT_NOT_LINKED");
        }
        EXPECT_EQ(popup.m_lblMemberNum->text, "COMMON_OPTION_MEMBERNUM : 1001");
    }
}

TEST_F(AccountWindows, AsksGuestsBeforeTheyLogOut) {
    const auto& popup = *Open<GUI_AccountManagementPopup>();
    // Changed after the popup has opened, so the click has to ask for the login type afresh.
    authType = 1;
    popup.m_btnLogout->click();
    EXPECT_EQ(Box(), "COMMON_GUEST_ACCOUNT_LOGOUT_NOTICE");
    Press("COMMON_UI_BUTTON_CANCEL");
    EXPECT_EQ(Take(), "");
    popup.m_btnLogout->click();
    Press("COMMON_CONFIRM_LOGOUT");
    EXPECT_EQ(Take(), "Logout");
    authType = 5;
    LocalData::LastLoginType = 5;
    popup.m_btnLogout->click();
    EXPECT_EQ(Take(), "Logout") << "others can come back";
}

TEST_F(AccountWindows, EndTheGameOnlyIfThePlatformRefusesTheLogin) {
    // Either error makes IsLoggedIn false, but -1 must leave the stored key alone while -3 must
    // empty it.
    for (const int error : {-1, -3}) {
        SCOPED_TRACE(error);
        loginError = error;
        LocalData::AuthEncryptKey = std::string_view("key");
        Open<GUI_AccountManagementPopup>();
        for (int frames = 0; frames < 5; ++frames) step();
        EXPECT_EQ(LocalData::AuthEncryptKey.Value().empty(), error == -3) << "without it, he has to log in anew";
        scene->CloseDisplay<GUI_AccountManagementPopup>();
    }
}

TEST_F(AccountWindows, GoesOnWithOneOfTwoCommanders) {
    CorvaneLoginManager::Instance().LinkCurrent = {.userName = "Kim", .serverId = 1};
    CorvaneLoginManager::OnLinkAccountInfo(LinkAccount{.userName = "Lee", .guildName = "ORC", .serverId = 2});
    step();
    const auto popup = Opened<GUI_AccountDuplicationPopup>();
    EXPECT_EQ(popup->CommanderInfoObj[0].Label_Name->text, "Kim");
    EXPECT_EQ(popup->CommanderInfoObj[1].Label_Name->text, "[ORC]Lee");
    const auto choose = [&](std::size_t commander, const char* button) {
        popup->Btn_Link[commander]->click();
        Press(button);
        return Take();
    };
    // The same popup serves all three choices. Keeping the current commander merges the accounts,
    // taking the other one logs out, and canceling does neither.
    EXPECT_EQ(choose(0, "UI_COMMON_CONFIRM_CANCEL"), "");
    EXPECT_EQ(choose(0, "UI_COMMON_CONFIRM_CHECK"), "Merge");
    EXPECT_EQ(choose(1, "UI_COMMON_CONFIRM_CHECK"), "Logout");
    // The empty account takes the second place in the open popup: its button then brings up no box
    // and its part is hidden.
    CorvaneLoginManager::OnLinkAccountInfo({});  // an account without a commander
    popup->Btn_Link[1]->click();
    EXPECT_EQ(Box(), "");
    EXPECT_FALSE(popup->CommanderInfoObj.objectAt(1).active());
}

}  // namespace
}  // namespace game
