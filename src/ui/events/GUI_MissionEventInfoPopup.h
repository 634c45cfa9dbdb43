// Explains how a mission of the mission events brings points.
//     Open<GUI_MissionEventInfoPopup>({.missionKind = kind});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_MissionEventInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t missionKind = 0;
    };
    struct ItemData {  // a resource, and the points for each piece of it
        std::string iconSpriteKey, title, point;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_icon{"spr_icon"};
        Bound<Label> lbl_quantity{"lbl_quantity"}, lbl_point{"lbl_point"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> lbl_title{"lbl_title"}, lbl_infoTitle{"lbl_infoTitle"}, lbl_textInfo{"go_textInfo/lbl_textInfo"};
    Bound<UIButtonEx> btn_confirm{"btn_confirm"};
    Bound<Label> lbl_confirm{"btn_confirm/lbl_confirm"};
    Bound<SceneObject> go_textInfo{"go_textInfo"}, go_pointInfo{"go_pointInfo"};
    Bound<UISheet> sheet_list{"go_pointInfo/sheet_list"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void ShowPoints();

    PARAM m_param;
};

}  // namespace game
