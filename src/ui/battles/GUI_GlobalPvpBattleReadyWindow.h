// Prepares a battle in the arena: shows who defends the opponent, and lets the player choose the attackers.
//     Open<GUI_GlobalPvpBattleReadyWindow>({.opponent = opponent});
#pragma once
#include "model/battles/GlobalPvpBattleManager.h"
#include "ui/battles/PvpDeckEditor.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {

class GUI_GlobalPvpBattleReadyWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        PvpUser opponent;
        bool isRevenge = false;   // for a battle that the opponent won against the player
        std::int64_t replay = 0;  // the replay of that battle
    };
    Bound<Label> lbl_myName{"lbl_myName"}, lbl_myWinningPoint{"lbl_myWinningPoint"};
    PvpDeckEditor deck{{.sheets = "sheet_myDeck", .powers = "lbl_myBattlePower", .fill = "btn_autoOrganization"}};
    Bound<Label> lbl_opponentName{"lbl_opponentName"}, lbl_opponentWinningPoint{"lbl_opponentWinningPoint"};
    BoundList<UISheet> sheet_opponentDeck{"sheet_opponentDeck", PvpDeck::kParts};
    BoundList<Label> lbl_opponentBattlePower{"lbl_opponentBattlePower", PvpDeck::kParts};

    Bound<SceneObject> obj_defaultNotice{"obj_defaultNotice"}, obj_paneltyNotice{"obj_paneltyNotice"};
    Bound<Label> lbl_peneltyNotice{"lbl_peneltyNotice"};  // fewer points for an opponent who was attacked before
    Bound<UIButtonEx> btn_battle{"btn_battle"};

    std::string MainTitle() const override { return {}; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForOpponent();
    void ShowPlayers();
    void OnOpponentsDeck(const DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK& told);
    void ShowOpponentsDeck(const DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK& told);
    void OnClickBattle();

    PARAM m_param;
};

}  // namespace game
