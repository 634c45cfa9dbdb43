// Asks the player to confirm that he shares a resource among members of his guild whom the server picks, and shows how
// much each of them will get.
//     Open<GUI_GuildSupportDistributionPopup>({.members = 10, .asset = ObjID(EnumCategory::Resource, kind, count)});
#pragma once
#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/controls/RollingText.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_GUILD_SUPPORT_ASSET_ACK;
}

class GUI_GuildSupportDistributionPopup final : public PopupDisplay {
public:
    struct PARAM {
        int members = 0;
        ObjID asset;                   // with its amount
        Callable<void()> onSent = {};  // once the server has accepted the order
    };
    Bound<Label> lbl_Content{"pnl_Content/lbl_Content"}, lbl_AssetValue{"lbl_AssetValue"}, lbl_Count{"lbl_Count"};
    Bound<RollingText> rolling{"pnl_Content/lbl_Content"};
    Bound<Sprite> spr_Asset{"spr_Asset"};
    Bound<Button> btn_Ok{"btn_Ok"}, btn_Cancel{"btn_Cancel"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickOk();
    void OnSent(const proto::GS_GUILD_SUPPORT_ASSET_ACK&) {
        Close();
        m_param.onSent();
    }

    PARAM m_param;
};

}  // namespace game
