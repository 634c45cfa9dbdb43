// The developers' menu: switches, buttons for the other tools, and a line whose commands go to the server. "/DebugOn"
// in the chat opens it, and in a debug build it stays until "/DebugOff".
//     Open<GUI_DebugPopup>({.strCommand = "/GNATIONAL 7", .bShowMenu = true});  // ready to be sent
#pragma once
#include "ui/debug/DebugEntries.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {

namespace MessageBoxDefine {
struct Feedback;
}

class GUI_DebugPopup final : public DebugWindow {
public:
    struct PARAM {
        std::string strCommand;
        bool bShowMenu = false;
    };
    struct ItemData {
        const DebugEntry* entry = nullptr;
        bool IsOn() const { return entry->isOn && entry->isOn(); }
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_menu{"lbl_menu"};
        Bound<Button> btn_menu{"btn_menu"};
        Bound<Sprite> spr_menu{"spr_menu"};  // marks a switch that is off

    protected:
        void OnInitialized() override { NotifyOnClick(btn_menu); }
        void OnUpdatedBlock(const ItemData& item) override;
    };
    struct ToolData {
        DebugWindowEntry tool;
    };
    class ToolBlock : public UISheetBlock<ToolData> {
    public:
        Bound<Label> lbl_menu{"lbl_menu"};

    protected:
        void OnUpdatedBlock(const ToolData& item) override { lbl_menu->text = std::string(item.tool.text); }
    };

    Bound<SceneObject> goEntry{"goEntry"}, goBlock{"goBlock"};
    Bound<SceneObject> goPannelMenu{"goPannelMenu"}, goPannelBattle{"goPannelBattle"};
    Bound<SceneObject> goResMenu{"goPannelMenu/goResMenu"}, goPTestMenu{"goPannelMenu/goPTestMenu"};
    Bound<SceneObject> goSniperMenu{"goPannelMenu/goSniperMenu"};
    Bound<Button> btnOpenMenu{"goEntry/btnOpenMenu"}, btnCloseMenu{"goPannelMenu/btnCloseMenu"};
    Bound<Button> btnGmCommnad{"goPannelMenu/btnGmCommnad"};
    Bound<Input> iptGmCommand{"goPannelMenu/iptGmCommand"};
    Bound<Label> lblScreenResolution{"goPannelMenu/lblScreenResolution"}, lblFPS{"lblFPS"},
        lblTitleFPS{"goPannelMenu/lblTitleFPS"};
    Bound<Button> btnBattle{"goPannelMenu/btnBattle"}, btnBattleDebug{"goPannelMenu/btnBattleDebug"},
        btn_Cheat{"goPannelMenu/btn_Cheat"};
    Bound<Button> btnConsole{"goPannelMenu/btnConsole"}, btnBuildInfo{"goPannelMenu/btnBuildInfo"};
    Bound<Toggle> toggleProfiler{"goPannelMenu/toggleProfiler"}, toggleFPSCounter{"goPannelMenu/toggleFPSCounter"};
    Bound<Label> lblProfiler{"goPannelMenu/lblProfiler"};
    Bound<Input> iptX{"goPannelMenu/iptX"}, iptY{"goPannelMenu/iptY"};
    Bound<Button> bntMove{"goPannelMenu/bntMove"};
    Bound<Button> btnAnimsOn{"goPannelMenu/btnAnimsOn"}, btnAnimsOff{"goPannelMenu/btnAnimsOff"};
    Bound<Button> btnQualityLow{"goPannelMenu/btnQualityLow"}, btnQualityMiddle{"goPannelMenu/btnQualityMiddle"};
    Bound<Button> btnQualityHigh{"goPannelMenu/btnQualityHigh"};
    Bound<Button> btnPTest{"goPannelMenu/btnPTest"}, btnPShow{"goPannelMenu/btnPShow"};
    Bound<Button> btnBreathOn{"goPannelMenu/btnBreathOn"}, btnBreathOff{"goPannelMenu/btnBreathOff"};
    Bound<UISheet> sheetList_DebugPopup{"goPannelMenu/sheetList_DebugPopup"}, sheetTools{"goPannelMenu/sheetTools"};

    static void Init();  // resets an open menu to how it looked at first
    void ShowMenu(bool show);
    void OnTutorialEnd();
    void OnClickTutorialBattleEnd();
    void OnClickSkipInitialAll();  // ends the tutorials, and grants heroes, items and sectors

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowReadings();
    void OnClickOpenMenu();
    void OnClickEntry(const ItemData& item);
    void OnClickTool(const ToolData& item);
    void OnClickCommand();
    void OnChangeProfiler();
    void OnClickMove();
    void OnClickBuildInfo();
    void OnClickPTest();
    void OnPTest(const MessageBoxDefine::Feedback& answer);
    Routine SkipInitialAll();
};

}  // namespace game
