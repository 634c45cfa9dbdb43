// Lists what an invasion brings to the server that wins, to the one that loses, and to the best player of all.
//     Open<GUI_ServerInvasionRewardPopup>();
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ServerInvasionRewardPopup final : public PopupDisplay {
public:
    class Block : public UISheetBlock<ObjID> {
    public:
        BoundGroup<ItemSlot> slot{"ItemSlot"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override { slot->Show(reward); }
    };
    Bound<UISheet> sheet_Win{"sheet_Win"}, sheet_Lose{"sheet_Lose"};
    BoundGroup<ItemSlot> slot_MVP{"slot_MVP"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
};

}  // namespace game
