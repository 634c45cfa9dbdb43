// Heals wounded heroes at once, for dollars: all of them, or those that the player picks.
//     Open<GUI_HealPopup>({.hero = hero});  // if the hero can be healed, he is listed first, and only he is picked
#pragma once
#include "ui/messages/MessageBox.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_TIMEDTASK_FINISH_HERO_HEAL_ACK;
}

class GUI_HealPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID hero = {};  // listed first
        // The windows below this popup, the nearest first. They come back with it.
        std::function<std::vector<MessageBox::WayBack>()> windowsBelow = {};
    };
    struct Wounded {
        ObjID id;
        ShownHero hero;
        HeroUseStateData use;
        bool operator==(const Wounded&) const = default;
    };
    class Block : public UISheetBlock<Wounded> {
    public:
        BoundGroup<HeroSlot> heroSlot{"heroSlot"};

    protected:
        void OnUpdatedBlock(const Wounded& wounded) override;
        void OnStateSelected() override { (*heroSlot)->SetChecked(true); }
        void OnStateUnselected() override { (*heroSlot)->SetChecked(false); }
    };

    Bound<UISheet> sheet_List{"sheet_List"};
    Bound<Label> lbl_Cost{"lbl_Cost"};
    Bound<Sprite> spr_Check{"spr_Check"}, spr_ToggleAutoRefill{"btn_ToggleAutoRefill/spr_ToggleAutoRefill"};
    Bound<UIButtonEx> btn_Goto{"btn_Goto"}, btn_Heal{"btn_Heal"}, btn_ToggleAutoRefill{"btn_ToggleAutoRefill"};
    Bound<UIButtonEx> btn_ToggleSelect{"btn_ToggleSelect"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void Begin();
    void ShowAll();
    void ShowCost();
    void Tick();
    std::vector<ObjID> Picked() const;
    void OnClickSelectAll();
    void OnClickRefill();
    void OnClickHeal();
    void OnClickGoto();
    void OnHealed(const proto::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK& answer);

    PARAM m_param;
    bool m_refills = true;  // healed heroes get their units back
};

}  // namespace game
