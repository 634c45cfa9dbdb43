// For developers: a menu of panels that put commands together. So far there is one, for battles: it plays any replay.
#pragma once
#include "ui/buttons/UIXRadioButton.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_DebugCheatPopup final : public DebugWindow {
public:
    struct BattlePanel {
        Bound<UIXRadioButton> rdo_ServerType{"rdo_ServerType"};  // the server that has the replay: Dev, QA, Live
        Bound<Input> input_UserID{"input_UserID"}, input_ReplayID{"input_ReplayID"};
        Bound<Input> input_ReplayQDTID{"input_ReplayQDTID"};
        Bound<Button> btn_Replay{"btn_Replay"}, btn_Close{"btn_Close"};
    };
    struct ItemData {
        std::string btnText;
        int panel = 0;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl{"lbl"};
        Bound<Button> btn{"btn"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn); }
        void OnUpdatedBlock(const ItemData& item) override { lbl->text = item.btnText; }
    };

    Bound<SceneObject> go_Menu{"go_Menu"};
    Bound<UISheet> sheet_Menu{"go_Menu/sheet_Menu"};
    Bound<Button> btn_Close{"go_Menu/btn_Close"};
    BoundGroup<BattlePanel> go_Battle{"go_Battle"};

    void ShowMenu();  // instead of any panel
    void ShowTargetUI(int panel);

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void OnClickMenu(const ItemData& item) { ShowTargetUI(item.panel); }
    void OnClickReplay();
};

}  // namespace game
