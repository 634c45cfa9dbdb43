// Lets the player pick squads for the free places of a deck.
//     Open<GUI_OfficerSelectionPopup>({.rules = rules, .deck = squads, .count = free, .chosen = …});
#pragma once
#include "ui/system/PopupDisplay.h"
#include "ui/troops/SquadRow.h"

namespace game {

class GUI_OfficerSelectionPopup final : public PopupDisplay {
public:
    struct PARAM {
        DeckRules rules;
        std::vector<ObjID> deck;  // the squads in it aren't offered
        int count = 0;            // how many may be chosen
        Callable<void(const std::vector<ObjID>& squads)> chosen;
        // Called when the player picks a hero who is wounded (`heal`) or who leads no units (`goToHeroCamp`).
        Callable<void(const ObjID&hero)> heal, goToHeroCamp;
    };
    Bound<UISheet> sheet_Hero{"sheet_Hero"};
    Bound<Label> lblContent{"lblContent"}, lblSort{"btnSort/lblSort"};
    Bound<UIButtonEx> btnSort{"btnSort"}, btnOK{"btnOK"};
    Bound<SceneObject> goForgottenInfo{"goForgottenInfo"};  // which heroes the laboratory's stage excludes
    Bound<Label> lblForgettenInfo{"goForgottenInfo/lblForgettenInfo"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void Begin();
    void ShowAll();
    void PassTime() { sheet_Hero->UpdateItemsInViewport(); }
    void ShowChoice();
    void OnClickSquad(SquadRow& row);
    void OnClickSort();
    void OnClickOK();
    Routine AskForUnits(ObjID hero);

    PARAM m_param;
    SquadSort m_sort{};
    std::vector<ObjID> m_chosen;  // squads, in the order of the choice
};

}  // namespace game
