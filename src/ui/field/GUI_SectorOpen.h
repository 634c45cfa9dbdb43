// Shows a district of the player's base that has to be won in a battle: its rewards, and which other districts are open
// already.
//     Open<GUI_SectorOpen>({.district = 3});
#pragma once
#include "engine/Animator.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SectorOpen final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t district = 0;  // its kind
    };
    struct Reward {
        ObjID id;
    };
    class RewardBlock : public UISheetBlock<Reward> {
    public:
        BoundGroup<ItemSlot> m_ItemSloit{"m_ItemSloit"};
        BoundGroup<UnitSlot> m_UnitSlot{"m_UnitSlot"};

    protected:
        void OnUpdatedBlock(const Reward& reward) override;
    };
    struct Sector {
        Bound<SceneObject> go_Lock{"go_Lock"}, go_Open{"go_Open"}, go_Select{"go_Select"};
        Bound<Label> lbl_OpenTitle{"go_Open/lbl_OpenTitle"}, lbl_LockTitle{"go_Lock/lbl_LockTitle"};
    };
    static constexpr int kSectors = 12;

    Bound<Animator> m_Animator{"m_Animator"};  // turns the strip to the chosen sector
    BoundGroups<Sector> m_ListSectorData{"m_Animator/m_ListSectorData", kSectors};
    Bound<UISheet> m_Sheet_Reward{"m_Sheet_Reward"};
    Bound<UIButtonEx> m_btn_Attack{"m_btn_Attack"}, m_btn_Close{"m_btn_Close"};
    Bound<TextureWidget> m_texture_BG{"m_texture_BG"};
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_Dec{"m_lbl_Dec"}, m_lbl_SelectName{"m_lbl_SelectName"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void OnClickAttack();

    PARAM m_param;
};

}  // namespace game
