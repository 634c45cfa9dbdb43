// Lists the opponents that the player may attack in the arena. For gold the player gets a new selection.
//     Open<GUI_GlobalPvpBattleListWindow>();
#pragma once
#include "model/battles/GlobalPvpBattleManager.h"
#include "ui/battles/PvpTickets.h"
#include "ui/battles/PvpUsers.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

// Binds its controls by their names in the scene, so an object that is renamed there must be
// renamed here too. Drawing is split into the player, the opponents and the price, so that each
// can be shown anew without the others.
class GUI_GlobalPvpBattleListWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {};
    // One row for one opponent. What OnUpdatedBlock shows should depend on the opponent it is
    // given and on nothing left from an earlier call.
    class Block : public UISheetBlock<PvpMatchList::Opponent> {
    public:
        BoundGroup<PvpUserRow> user{""};
        Bound<Label> lbl_winningPoint{"lbl_winningPoint"}, lbl_ranking{"lbl_ranking"};
        Bound<Sprite> spr_IconTier{"spr_IconTier"}, spr_IconTierNum{"spr_IconTierNum"};
        Bound<UIButtonEx> btn_gotoBattle{"btn_gotoBattle"};

    protected:
        // Done when the block is initialized and not in OnUpdatedBlock, so that new data doesn't
        // register the button again.
        void OnInitialized() override { NotifyOnClick(btn_gotoBattle); }
        void OnUpdatedBlock(const PvpMatchList::Opponent& opponent) override;
    };
    Bound<UISheet> sheet_userList{"sheet_userList"};
    Bound<SceneObject> obj_sheetEmptyNotice{"obj_sheetEmptyNotice"};
    Bound<UIButtonEx> btn_refreshList{"btn_refreshList"};
    // The path leads through the button, so the price label and the sprite below must stay
    // children of btn_refreshList.
    Bound<Label> lbl_btnRefreshCost{"btn_refreshList/lbl_btnRefreshCost"};
    Bound<Sprite> spr_btnRefreshCostCategory{"btn_refreshList/spr_btnRefreshCostCategory"};
    Bound<Label> lbl_refreshListRemainTime{"lbl_refreshListRemainTime"};  // until the server refreshes the list itself

    PvpTickets tickets{"lbl_ticketCount", "lbl_dailyPlayRemainTime", "btn_addTicket"};
    BoundGroup<PvpStanding> me{""};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForOpponents();
    void ShowPlayer();
    void ShowOpponents();
    void ShowPrice();
    void PassTime();
    void OnClickRefresh();
    Routine WaitForOthers();
    void OnClickBattle(PvpMatchList::Opponent& opponent);
};

}  // namespace game
