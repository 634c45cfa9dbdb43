// Shows what the player has just got, one reward after the other.
//     Open<GUI_RewardsPopup>({.rewardList = rewards, ._okCB = [] { … }});  // called after a tap on OK
#pragma once
#include <functional>

#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_RewardsPopup final : public WindowDisplay {
public:
    struct PARAM {
        std::vector<ObjID> rewardList;  // what no tile can show is left out
        std::function<void()> _okCB = {};
    };
    class Block final : public UISheetBlock<ObjID> {
    public:
        static constexpr const char* OBJECTID = "sheet_Reward";
        BoundGroup<ItemSlot> _itemslot{"_itemslot"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override;
    };

    Bound<UISheet> _rewardSheet{"_rewardSheet"};
    Bound<Animator> _animator{""};  // plays when the popup opens
    Bound<UIButtonEx> _ButtonOK{"_ButtonOK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    Routine ShowRewards();
    void OnClickOK();

    PARAM m_param;
    RoutineHandle m_showing;
};

}  // namespace game
