// Shows the rewards for beating a kind of monster for the first time, and offers them a second time for an advert.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "ui/controls/AdvertButton.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace proto {
struct GS_ADVERTISE_DOUBLE_REWARD_ACK;
}

class GUI_FirstKill final : public WindowDisplay {
public:
    struct PARAM {
        ObjID targetOID;
        std::vector<ObjID> rewards;
    };
    Bound<Sprite> spr_Portrait{"spr_Portrait"}, spr_Portrait_BG{"spr_Portrait_BG"};
    Bound<Label> lbl_Name{"lbl_Name"}, lbl_Level{"lbl_Level"};
    Bound<UISheet> sheet_Reward{"sheet_Reward"};  // the rewards for the advert come last, dimmed
    Bound<UIButtonEx> btn_Close{"btn_Close"};
    AdvertButton btn_AdReward{"btn_AdReward"};
    Bound<SceneObject> go_AdEffectRoot{"go_AdEffectRoot"};
    // Places of the close button: alone, and beside the button for the advert.
    Setting<Vec3> USE_BUTTON1_POS{"USE_BUTTON1_POS"}, USE_BUTTON2_POS{"USE_BUTTON2_POS"};

    int DisplayLayerID() const override { return MainGUIManager::OverWindow; }  // opens above other windows
    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    void ShowMonster();
    void ShowButtons();
    Routine Reveal();
    void OnClickClose();
    void OnClickAdReward();
    void OnAdvert(const proto::GS_ADVERTISE_DOUBLE_REWARD_ACK& message);

    PARAM m_param;
    bool m_isDoubled = false;
};

}  // namespace game
