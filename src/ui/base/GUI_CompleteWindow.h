// Celebrates a building's new level with all changes, an unlocked building or a piece of a hero, and closes by itself.
//     Open<GUI_CompleteWindow>(GUI_CompleteWindow::PARAM_BUILDING_UPGRADE{kind, position});
//     Open<GUI_CompleteWindow>(GUI_CompleteWindow::PARAM_BUILDING_UNLOCK{kind});
//     Open<GUI_CompleteWindow>(GUI_CompleteWindow::PARAM_GET_ITEM{piece});
#pragma once
#include "core/EnumsFwd.h"
#include "engine/Animator.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// The struct passed to Open decides which parts are visible. Only PARAM_BUILDING_UPGRADE leads to
// rows in sheet_info; the other two need just the icon and the labels.
class GUI_CompleteWindow final : public PopupDisplay {
public:
    // The level isn't passed: it is read from the building found by kind and position, and the one
    // below it is shown as the old level.
    struct PARAM_BUILDING_UPGRADE {
        eBuildingKind buildingKind{};
        std::int32_t buildingPosition = 0;
    };
    // The kind is enough, as name, description and portrait come from the kind's table row.
    struct PARAM_BUILDING_UNLOCK {
        eBuildingKind buildingKind{};
    };
    struct PARAM_GET_ITEM {
        ObjID itemObjID;
    };
    // A row has either newUnitName or both value1 and value2. With none of them the block shows
    // its title alone.
    struct ItemData {
        std::string title, newUnitName;  // newUnitName: only for something new
        std::string value1, value2;      // before and after
    };
    // Both the unit's name and the two values lie under obj_beforeAfterInfo, so hiding that object
    // hides them whatever their own state.
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_title{"lbl_title"}, lbl_unitName{"obj_beforeAfterInfo/lbl_unitName"};
        Bound<SceneObject> obj_beforeAfterInfo{"obj_beforeAfterInfo"};
        Bound<SceneObject> obj_upgradeInfo{"obj_beforeAfterInfo/obj_upgradeInfo"};
        Bound<Label> lbl_upgradeInfoValue1{"obj_beforeAfterInfo/obj_upgradeInfo/lbl_upgradeInfoValue1"};
        Bound<Label> lbl_upgradeInfoValue2{"obj_beforeAfterInfo/obj_upgradeInfo/lbl_upgradeInfoValue2"};
        Bound<Animator> anim{"anim"};

    protected:
        void OnUpdatedBlock(const ItemData& line) override;
    };
    Bound<SceneObject> obj_systemMessage{"obj_systemMessage"}, obj_buildingIcon{"obj_buildingIcon"};
    Bound<SceneObject> obj_itemIcon{"obj_itemIcon"}, obj_info{"obj_info"};
    Bound<Label> lbl_systemMessage{"obj_systemMessage/lbl_systemMessage"}, lbl_title{"lbl_title"};
    Bound<Label> lbl_info{"obj_info/lbl_info"};
    Bound<Sprite> spr_buildingIcon{"obj_buildingIcon/spr_buildingIcon"};
    BoundGroup<ItemSlot> slot_item{"obj_itemIcon/slot_item"};
    Bound<UISheet> sheet_info{"sheet_info"};
    Bound<Animator> animator{""};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowBuilding(eBuildingKind kind, std::string_view message);
    void ShowItem(const ObjID& piece);
    void ShowLevel(const PARAM_BUILDING_UPGRADE& upgrade);
    Routine ShowLines();
    Routine HideLines(double seconds);
    void ShowAllLines();
    // Holds only rows that are in the viewport at the moment of the call and have a block. Call it
    // anew after a wait or a scroll, as HideLines does.
    std::vector<Block*> Lines() const;

    // Kept so that a drag can stop the reveal midway.
    RoutineHandle m_lines;
};

}  // namespace game
