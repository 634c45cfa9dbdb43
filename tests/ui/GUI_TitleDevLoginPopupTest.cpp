/*
 * Drives the developers' login popup through its fields and buttons. The fixture puts one server
 * record in place, from which the popup fills its list, and keeps what the popup hands to its
 * callback as "id/password". The test saves servers, then connects with the password and the
 * address missing in turn, and at last with both given. It ends by reopening the popup to see what
 * was remembered.
 */
#include "core/Enums.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "ui/MessageFixture.h"
#include "ui/title/GUI_TitleDevLoginPopup.h"

namespace game {
namespace {

struct DeveloperLogin : MessageFixture {
    std::string login;

    DeveloperLogin() {
        LocalData::Reset();
        VersionCheckInfo server;
        server.gameserver = "dev.example";
        server.servertype = static_cast<int>(EnumAuthServerType::Dev);
        S3URL::CurrentServer = std::make_shared<const VersionCheckInfo>(server);
    }
    // CurrentServer and LocalData outlive the fixture, so both are cleared for the next test.
    ~DeveloperLogin() override {
        S3URL::CurrentServer = nullptr;
        LocalData::Reset();
    }
    GUI_TitleDevLoginPopup& OpenPopup() {
        EXPECT_TRUE(GUI_TitleDevLoginPopup::Open(
            [this](const std::string& id, const std::string& password) { login = id + "/" + password; }));
        return *Opened<GUI_TitleDevLoginPopup>();
    }
};

TEST_F(DeveloperLogin, RemembersServersAndTheLastAccount) {
    GUI_TitleDevLoginPopup& popup = OpenPopup();
    EXPECT_EQ(popup.m_sheetServerList->ItemCount(), 1) << "that of the server's record";
    const auto& chosen = *popup.m_sheetServerList->GetItemData<GUI_TitleDevLoginPopup::ItemData>(0);
    EXPECT_EQ(*popup.m_iptServerIP->value, chosen.serverIP);
    EXPECT_EQ(*popup.m_iptServerName->value, "SERVER_DEV");
    // The whole address, port included, identifies an entry. "Other" shares only the host with
    // "Local" and is added, while "Home" has the very same address and takes over that entry, so
    // three remain and "Home" stands first.
    for (const auto& [name, address] : {std::pair("Local", "10.0.0.5:40000"),
                                        {"Mine", "10.0.0.6"},
                                        {"Other", "10.0.0.5:1"},
                                        {"Home", "10.0.0.5:40000"}}) {
        popup.m_iptServerName->value = name;
        popup.m_iptServerIP->value = address;
        // The name is a plain char pointer, so one side has to be a std::string for the texts to
        // be compared and not the pointers.
        EXPECT_EQ(popup.m_btnSave->isHighlighted(), name != std::string("Home")) << "not saved yet";
        step();
        popup.m_btnSave->click();
        EXPECT_FALSE(popup.m_btnSave->isHighlighted());
    }
    EXPECT_EQ(PlayerPrefsX::GetString("KEY_DEV_SERVERLIST"), "Home|10.0.0.5:40000;Mine|10.0.0.6;Other|10.0.0.5:1");
    popup.m_iptServerName->value = "";
    step();
    popup.m_btnSave->click();
    EXPECT_TRUE(popup.m_iptServerName->isSelected()) << "what is missing";

    popup.m_iptID->value = "tester";
    // Now both the password and the host are missing. The password is reported first, and only the
    // second click gets as far as the address.
    popup.m_iptServerIP->value = ":40000";
    step();
    popup.m_btnConnect->click();
    EXPECT_NE(Box(), "");
    Press("OK");
    step();
    EXPECT_TRUE(popup.m_iptPassword->isSelected());
    popup.m_iptPassword->value = "secret";
    step();
    popup.m_btnConnect->click();
    EXPECT_NE(Box(), "") << "no address";
    Press("OK");
    step();
    popup.m_iptServerIP->value = "10.0.0.5:40001";
    step();
    popup.m_btnConnect->click();
    EXPECT_EQ(login, "tester/secret");
    EXPECT_FALSE(popup.IsOpened());
    // The port typed after the colon is stored for the server type of the current record, here
    // Dev.
    EXPECT_EQ(LocalData::GetGameServerPort(EnumAuthServerType::Dev), 40001);

    EXPECT_EQ(*OpenPopup().m_iptPassword->value, "secret");
    LocalData::AutoLogin = true;
    LocalData::AccountID = std::string("tester");
    // With automatic login on and an account known, Open declines, so the empty callback isn't
    // needed.
    EXPECT_FALSE(GUI_TitleDevLoginPopup::Open({}));
}

}  // namespace
}  // namespace game
