// Lists the marches of the guild's battles: its rallies, the attacks of its members, and the attacks against it. From
// each row the player can go there, join or help.
//     Open<GUI_GuildMemberBattleWindow>({.tab = GUI_GuildMemberBattleWindow::Tab::Defence});
#pragma once
#include "model/field/FieldTaskContainer.h"
#include "ui/controls/Controls.h"
#include "ui/field/MarchSide.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_GuildMemberBattleWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum class Tab { Rallies, Attacks, Defence };
    struct PARAM {
        Tab tab = Tab::Rallies;
    };
    struct ItemData {
        FieldTaskContainer::Task march;
        bool isOurs = false;  // the guild attacks
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        enum { kGoToAlly, kGoToEnemy, kGo, kTroops };                             // what a tap on a row's button means
        enum class Way { Move, Join, Support, Participating, NonParticipation };  // what a row offers
        BoundGroup<MarchSide> ally{"ally"}, enemy{"enemy"};
        Countdown timer{"lbl_TimedTask", "progress_TimedTask"};
        Bound<Label> lbl_Title{"lbl_Title"}, label_unitInfo{"label_unitInfo"}, label_distanceInfo{"label_distanceInfo"};
        Bound<SceneObject> go_Arrow{"go_Arrow"}, go_Warning{"go_Warning"};
        Bound<RadioObjects> ways{"ways"};
        Bound<Button> btn_Go{"btn_Go"}, btn_TroopInfo{"btn_TroopInfo"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    struct Mark {
        Bound<SceneObject> go_Badge{""};
        Bound<Label> lbl_Badge{"lbl_Badge"};
    };

    Tabs tabs{"btn_Selector", nullptr, 3};
    BoundGroups<Mark> marks{"go_Badge", 3};
    Bound<UISheet> sheetMemberBattle{"sheetMemberBattle"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ChooseTab();
    void OnTab(int tab);
    void ShowAll();
    void PassTime() { sheetMemberBattle->UpdateItemsInViewport(); }
    void OnClickRow(ItemData& item, int button);

    PARAM m_param;
};

}  // namespace game
