// Speeds up a march with an item, or with one bought for gold. Closes when the march ends, turns back or gets another
// target.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct DATA_BASE_INFO_FIELDTASK;
struct FieldTaskObj;
struct ItemRow;

class GUI_TroopAccelerationPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID fieldTaskID;
    };
    struct ItemData {
        const ItemRow* qdtData;
        std::int64_t Count = 0;
        std::int64_t UseGold = 0;  // price of one item, for a player who has none
        bool SatisfyGold = false;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_itemtitle{"lbl_itemtitle"}, lbl_itemexplain{"lbl_itemexplain"};
        Bound<Sprite> spr_item{"spr_item"};
        Bound<SceneObject> go_quantity{"go_quantity"};
        Bound<Label> lbl_quantity{"go_quantity/lbl_quantity"};
        Bound<Button> btn_useitem{"btn_useitem"}, btn_usegold{"btn_usegold"};
        Bound<Label> lbl_usegold{"lbl_usegold"}, lbl_usegoldcount{"btn_usegold/lbl_usegoldcount"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> lbl_Title{"lbl_Title"}, lbl_JointAttackTimerTitle{"lbl_JointAttackTimerTitle"};
    Countdown timer{"lbl_Timer", "prog_TimerBar", Countdown::Style::Fully};
    Countdown jointAttackTimer{"lbl_JointAttackTimer", "prog_JointAttackTimerBar", Countdown::Style::Fully};
    Bound<UISheet> sheetItem{"sheetItem"};

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void Begin();
    Ptr<const FieldTaskObj> March() const;  // null once the march has ended, turned back or changed its target
    void ShowMarch();
    void ShowItems();
    void OnUseOrBuy(ItemData& item);
    void OnFieldTasksChanged(const DATA_BASE_INFO_FIELDTASK& changed);

    PARAM m_param;
    ObjID m_lastTargetID;
    EnumFieldTaskState m_lastState{};
};

}  // namespace game
