// For developers: edits the factors by which each side's stats are multiplied in a test battle, in ten-thousandths.
// GUI_DebugBattlePopup saves them.
#pragma once
#include "core/Enums.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_DebugBattleBuffPopup final : public DebugWindow {
public:
    static constexpr int MIN_BUFF_VALUE = 1, BASE_BUFF_VALUE = 10'000;
    struct ItemData {
        TeamSide eTeamSide;
        EnumStatType eStatType;
        int BuffValue = BASE_BUFF_VALUE;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblName{"lblName"};
        Bound<Input> inputBuff{"inputBuff"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;

    private:
        void OnSubmit();
    };
    Bound<UISheet> sheetAttacker{"sheetAttacker"}, sheetDefender{"sheetDefender"};
    Bound<Button> buttonClose{"buttonClose"}, buttonReset{"buttonReset"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickReset();
};

}  // namespace game
