// Lets the player choose the reward of the chapter's last mission. Closes once the server has confirmed the choice.
//     co_await Closed(Open<GUI_ChapterMissionRewardPopup>({.mission = last.Kind()}));
#pragma once
#include "engine/ScrollView.h"
#include "model/missions/Chapter.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
// Declaring it is enough here, because OnChosen takes it by reference and does not read it.
struct GS_MISSION_CHAPTER_REWARD_SELECT_ACK;
}

class GUI_ChapterMissionRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t mission = 0;  // the mission's kind
    };
    struct ItemData : TutorialSheetItem {
        ChapterChoice choice;
        // Compares the whole choice, so a row that has since been opened or chosen no longer
        // equals its old self.
        bool operator==(const ItemData&) const = default;
    };
    // The controls that a reward has in both its open and its locked look. RewardBlock holds one
    // set for each.
    struct Look {
        BoundGroup<ItemSlot> m_Slot_Item{"m_Slot_Item"};
        Bound<Label> m_lbl_Name{"m_lbl_Name"}, m_lbl_Chapter{"m_lbl_Chapter"};
    };
    class RewardBlock : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "RewardBlock";
        BoundGroup<Look> m_goNormal{"m_goNormal"}, m_goLock{"m_goLock"};
        Bound<SceneObject> m_lbl_Select{"m_lbl_Select"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<UISheet> m_Sheet_Rewards{"m_Sheet_Rewards"};
    Bound<Label> m_lbl_ItemName{"m_lbl_ItemName"}, m_lbl_Dec{"m_scroll_Dec/m_lbl_Dec"}, m_lbl_Info{"m_lbl_Info"};
    Bound<ScrollView> m_scroll_Dec{"m_scroll_Dec"};
    Bound<UIButtonEx> m_btn_Select{"m_btn_Select"}, m_btn_Close{"m_btn_Close"};
    Bound<SceneObject> m_btn_Selected{"m_btn_Selected"}, m_btn_Lock{"m_btn_Lock"};
    BoundGroup<ItemSlot> m_Slot_SelectItem{"m_Slot_SelectItem"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnSelected(ItemData& item);
    void OnClickSelect();
    // The arrival alone closes the popup. Whoever opened it finds the result in the mission data,
    // as GUI_ChapterMissionPopup does by comparing the chosen rewards before and after.
    void OnChosen(const proto::GS_MISSION_CHAPTER_REWARD_SELECT_ACK&) { Close(); }

    PARAM m_param;
    // Its mission is 0 until a row is selected. After that, ShowAll finds the same row again by
    // mission and reward, even if the choice's other fields have changed.
    ChapterChoice m_selected;
};

}  // namespace game
