// Announces a new level of the commander, and shows what has grown with it.
//     Open<GUI_CommanderLevelup>({.newLevel = 5, .prevLevel = 4});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderLevelup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t newLevel = 0, prevLevel = 0;
    };
    struct Figures {
        Bound<Label> lbl_CommanderPoint{"lbl_CommanderPoint"}, lbl_Energy{"lbl_Energy"},
            lbl_BattlePoint{"lbl_BattlePoint"};
        void Show(std::int64_t level) const;
    };
    Bound<Label> lbl_CommanderLevel{"lbl_CommanderLevel"};
    BoundGroup<Figures> prevPoint{"prevPoint"}, curPoint{"curPoint"};
    Bound<UIButtonEx> btn_Close{"btn_Close"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
