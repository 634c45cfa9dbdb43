// A box that lists contents with their amounts, such as what the player gets back for a piece of equipment.
#pragma once
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_ListMsgPopup final : public MessageBoxDisplay {
public:
    struct OPTION {
        std::vector<ObjID> ListIDs;  // each with its amount
    };
    class Block final : public UISheetBlock<ObjID> {
    public:
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<Label> lblName{"lblName"}, lblText{"lblText"};

    protected:
        void OnUpdatedBlock(const ObjID& content) override;
    };
    Bound<UISheet> sheetComsumptions{"sheetComsumptions"};

protected:
    void ShowMessage() override;
};

}  // namespace game
