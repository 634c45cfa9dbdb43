// Lets testers choose a server and an account by hand, because their builds log in without the platform. Remembers the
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
        bool simpleLogin = false;  // no address is needed: the login server knows it
        bool qaDebug = false;      // lists a server of each kind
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

    // False when there is nothing to choose: the game is running, or a known tester logs in automatically.
    static bool Open(StartConnectionDelegate fnCallback);

    Bound<UISheet> m_sheetServerList{"m_sheetServerList"};
    Bound<Label> m_lblAuthServerInfo{"m_lblAuthServerInfo"};
    Bound<Input> m_iptServerName{"m_iptServerName"}, m_iptServerIP{"m_iptServerIP"}, m_iptID{"m_iptID"},
        m_iptPassword{"m_iptPassword"};
    // Both can be clicked while they look disabled, and then show what is missing.
    Bound<UIXButton> m_btnConnect{"m_btnConnect"}, m_btnSave{"m_btnSave"};
    Bound<UIXRadioButton> m_rdoServer{"m_rdoServer"};  // the kind of login server

    void SetAuthServer(EnumAuthServerType type);  // types beyond Live are ignored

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
