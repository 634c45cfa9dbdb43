// Lists the buffs of each player in a battle, as the battle's mail tells them. A touch on a player folds that list.
//     Open<GUI_BattleBuffPopup>({.detailID = mail.ReferenceID});
#pragma once
#include <set>

#include "ui/battles/ReportRows.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BattleBuffPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t detailID = 0;  // id in MailDetailContainer
    };
    struct Side {
        Bound<UISheet> sheet{"sheet"};
        Bound<SceneObject> go_WinTitle{"go_WinTitle"}, go_LoseTitle{"go_LoseTitle"};
    };
    Bound<Label> lbl_Title{"lbl_Title"};
    BoundGroup<Side> attacker{"attacker"}, defender{"defender"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClickPlayer(const ReportPlayer& player);
    PARAM m_param;
    std::set<ObjID> m_folded;  // players
};

}  // namespace game
