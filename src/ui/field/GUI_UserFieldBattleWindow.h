// The board of the marches that concern the player: his own scouts and attacks, and those against him, in his support
// or against his guild. Each section can be folded, and the alarm of another player's march can be muted.
//     Open<GUI_UserFieldBattleWindow>();
#pragma once
#include "model/field/FieldTaskContainer.h"
#include "ui/controls/Controls.h"
#include "ui/field/MarchSide.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_UserFieldBattleWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct PARAM {};
    struct Title {
        std::size_t section = 0;
        std::string_view textKey;
        bool isOpen = true;
    };
    class TitleBlock : public UISheetBlock<Title> {
    public:
        static constexpr const char* OBJECTID = "sheetblockTitle";
        Bound<Label> lbl_Title{"lbl_Title"};
        Bound<Button> btn_Fold{"btn_Fold"};
        Bound<Sprite> spr_Toggle_Folded{"btn_Fold/spr_Toggle_Folded"}, spr_Toggle_Opened{"btn_Fold/spr_Toggle_Opened"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Fold); }
        void OnUpdatedBlock(const Title& title) override;
    };
    struct ItemData {
        FieldTaskContainer::Task march;
        bool isFromMe = false, isWarning = false;  // isWarning: a hostile march comes
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kGoToAlly, kGoToEnemy, kTroops, kMute };  // what a tap on a row's button means
        BoundGroup<MarchSide> ally{"ally"}, enemy{"enemy"};
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_TimedTask{"lbl_TimedTask"};
        Bound<ProgressBar> progress_TimedTask{"progress_TimedTask"};
        Bound<SceneObject> go_Arrow{"go_Arrow"}, go_Warning{"go_Warning"};
        Bound<Button> btn_TroopInfo{"btn_TroopInfo"};
        Bound<UIButtonEx> btn_AlarmMuteOption{"btn_AlarmMuteOption"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Button> btnUseShield{"btnUseShield"};
    Bound<UISheet> sheetUserBattle{"sheetUserBattle"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void PassTime() { sheetUserBattle->UpdateItemsInViewport(); }
    void OnFold(Title& title);
    void OnClickRow(ItemData& item, int button);

    std::vector<bool> m_isFolded;  // by section
};

}  // namespace game
