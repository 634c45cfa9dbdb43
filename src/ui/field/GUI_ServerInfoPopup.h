// Shows another server: its age, and whether the player may move his base there.
//     Open<GUI_ServerInfoPopup>({.serverID = server, .verdict = error, .cost = cost});
#pragma once
#include "model/player/TransServerProperty.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct ServerListObj;
namespace proto {
enum class Error : std::int32_t;
}

class GUI_ServerInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t serverID = 0;
        proto::Error verdict{-1};  // whether the player may move, as the server has answered; 0: yes
        std::optional<TransServerProperty> cost = {};  // none: the move costs one item
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Birth{"lbl_Birth"}, lbl_ServerMessage{"lbl_ServerMessage"};
    Bound<Label> lbl_MaxLimitBattlePower{"lbl_MaxLimitBattlePower"}, lbl_MaxLimitCastleLV{"lbl_MaxLimitCastleLV"};
    Bound<Sprite> spr_MessageBG{"spr_MessageBG"};
    Bound<UIButtonEx> btn_Help{"btn_Help"}, btn_Move{"btn_Move"};

protected:
    void OnBuilt() override;

private:
    bool IsOwn() const;
    void ShowAll();
    void ShowAge(const ServerListObj& server);
    void ShowLimits(const ServerListObj& server);
    void ShowMessage();
    void OnClick_ChangeServer();
    void OnClick_Help();
    PARAM m_param;
};

}  // namespace game
