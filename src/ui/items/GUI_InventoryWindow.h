// The player's bag. A panel describes the chosen thing and has buttons for what the player can do with it.
//     Open<GUI_InventoryWindow>();                             // at the first thing
//     Open<GUI_InventoryWindow>({.tab = BagTab::Materials});
#pragma once
#include <set>

#include "engine/ScrollView.h"
#include "ui/controls/CountSelector.h"
#include "ui/items/BagItems.h"
#include "ui/items/EquipmentCard.h"
#include "ui/items/ItemUses.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct DATA_BASE_INFO_EQUIPMENT_SLOT;
struct UI_PACKAGE_OPEN;
struct USE_ITEM_EVENT;

class GUI_InventoryWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        BagTab tab = BagTab::Items;
        ObjID item = {};      // chosen when the window opens
        std::size_t row = 0;  // chosen instead if the player doesn't have `item`
    };
    static constexpr int kTabs = static_cast<int>(BagTab::Count);

    Tabs tabs{"m_btnCategories", nullptr, kTabs, "m_rdoCategories"};
    BoundList<Label> lblTabs{"lblTabs", kTabs};
    struct NewMark {
        Bound<Label> lblCount{"lblCount"};
    };
    BoundGroups<NewMark> obj_tabGroupNew{"obj_tabGroupNew", kTabs};
    Bound<UISheet> sheetItemList{"sheetItemList"};
    Bound<SceneObject> obj_notice{"obj_notice"}, obj_noticeDetail{"obj_noticeDetail"};
    Bound<Label> lbl_notice{"obj_notice/lbl_notice"}, lbl_noticeDetail{"obj_noticeDetail/lbl_noticeDetail"};

    struct ItemPanel {
        BoundGroup<ItemSlot> itemDetailIcon{"itemDetailIcon"};
        Bound<Label> lbl_packageTitle{"lbl_packageTitle"}, lbl_packageSubTitle{"lbl_packageSubTitle"};
        Bound<Label> lbl_packageCountInfo{"lbl_packageCountInfo"};
        Bound<UIButtonEx> btn_lableDesc{"btn_lableDesc"};
        Bound<ScrollView> scroll_packageDetail{"scroll_packageDetail"};
    };
    BoundGroup<ItemPanel> item{"obj_packageDetailRoot"};
    Bound<SceneObject> obj_packageSlide{"obj_packageSlide"};
    CountSelector count{{.slider = "obj_packageSlide/slider_packageInfo",
                         .minus = "obj_packageSlide/btn_packageMinus",
                         .plus = "obj_packageSlide/btn_packagePlus",
                         .input = "obj_packageSlide/input_packageUseCount",
                         .sliderRoundsDown = true}};
    Bound<UIButtonEx> btn_Use{"btn_Use"}, btn_Make{"btn_Make"}, btn_Change{"btn_Change"}, btn_Event{"btn_Event"};
    Bound<UIButtonEx> btn_RewardGet{"btn_RewardGet"};

    BoundGroup<EquipmentCard> equipment{"obj_GearGroup"};
    Bound<UIButtonEx> m_btnUse{"obj_GearGroup/m_btnUse"}, m_btnSell{"obj_GearGroup/m_btnSell"};
    Bound<UIButtonEx> m_btnUpgrade{"obj_GearGroup/m_btnUpgrade"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void Choose();
    void ShowTabs();
    void ShowChosen();
    void ShowButtons();
    void ShowCount(std::int64_t chosen);
    void ShowTimes();

    void OnTab(int tab);
    void OnClickItem(BagItem& clicked);
    void ForgetMarks();  // "new" marks of the tab that the player has just seen
    void OnClickUse();
    void OnClickMake();
    void OnClickChange();
    void OnClickEvent();
    void OnClickWhere();
    void OnClickHelp();
    void OnClickWear();
    void OnClickSell();
    void OnClickUpgrade();
    void OnUsed(const USE_ITEM_EVENT& used);
    void OnOpenedPackage(const UI_PACKAGE_OPEN& opened);
    void OnWorn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed);
    void Leave(BagThen then);

    PARAM m_param;  // follows the player's choice, so that going back returns to it
    Bag m_bag;
    BagItem m_chosen;
    std::set<ObjID> m_seen;  // new things that the player has looked at, while the server still marks them
    ObjID m_lastUsed;
};

}  // namespace game
