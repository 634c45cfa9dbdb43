// For testers, whose builds log in without the platform: they choose a server and an account by hand. It remembers the
// servers and the last login for each kind of login server.
//     if (!GUI_TitleDevLoginPopup::Open(&LogInByHand)) LogInByHand(LocalData::AccountID, LocalData::AccountPW);
#pragma once
#include <functional>
#include <optional>
#include <utility>

#include "data/settings/BS_ServerInfo.h"
#include "ui/buttons/UIXButton.h"
#include "ui/buttons/UIXRadioButton.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_TitleDevLoginPopup final : public PopupDisplay {
public:
    using StartConnectionDelegate = std::function<void(const std::string& accountID, const std::string& accountPW)>;
    struct PARAM {
        bool simpleLogin = false;  // the address is the login server's business
        bool qaDebug = false;      // the list is that of all kinds of servers
        StartConnectionDelegate callback = {};
    };
    struct ItemData {
        std::string serverName, serverIP;
        EnumAuthServerType serverType{};
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_name{"lbl_name"}, lbl_ip{"lbl_ip"};
        Bound<Button> btn_delete{"btn_delete"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_delete); }
        void OnUpdatedBlock(const ItemData& item) override;
    };

    // False when there is nothing to choose: in the game, or when a known tester logs in by himself.
    static bool Open(StartConnectionDelegate fnCallback);

    Bound<UISheet> m_sheetServerList{"m_sheetServerList"};
    Bound<Label> m_lblAuthServerInfo{"m_lblAuthServerInfo"};
    Bound<Input> m_iptServerName{"m_iptServerName"}, m_iptServerIP{"m_iptServerIP"}, m_iptID{"m_iptID"},
        m_iptPassword{"m_iptPassword"};
    Bound<UIXButton> m_btnConnect{"m_btnConnect"}, m_btnSave{"m_btnSave"};  // off, they still say what is missing
    Bound<UIXRadioButton> m_rdoServer{"m_rdoServer"};                       // the kind, by its number

    void SetAuthServer(EnumAuthServerType type);  // what lies beyond Live is passed over

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    std::vector<ItemData> Servers() const;
    void SaveServers(const std::vector<ItemData>& servers) const;
    void ShowLastLogin();
    void CheckButtons();
    void StopTyping();
    void OnSubmit();
    void OnChoose(ItemData& server);
    void OnDelete(ItemData& server);
    void OnChangeServer();
    void OnSave();
    void OnConnect();

    PARAM m_param;
    EnumAuthServerType m_authServerType{};
    BS_ServerInfo BSServerInfo;
};

}  // namespace game
