// Asks the player to confirm that he sends resources to one member of his guild, and shows how much will arrive.
//     Open<GUI_GuildSupportResourcePopup>({.userID = member, .assets = {ObjID(EnumCategory::Resource, kind, count)}});
#pragma once
#include "core/ObjID.h"
#include "ui/player/PlayerTag.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_GUILD_SUPPORT_ASSET_ACK;
}

class GUI_GuildSupportResourcePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t userID = 0;
        std::vector<ObjID> assets;     // with their amounts
        Callable<void()> onSent = {};  // once the server has accepted the order
    };
    PlayerTag player;
    Bound<Label> lbl_Level{"lbl_Level"}, lbl_Power{"lbl_Power"}, lbl_Contents{"lbl_Contents"};
    Bound<Sprite> spr_Rank{"spr_Rank"};
    BoundList<Label> lbl_Assets{"lbl_Assets", 4};  // food, oil, iron and dollars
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
