// Shows what the player can do for a hero next: raise his level, heal him, or buy him free.
//     HeroStatePanel state{"stateUI"};
//     state.Bind(*this, [this] { return Param(WayBack()); });  // in OnBuilt: what the way back opens the window with
//     state.Show(hero);                                        // whenever the hero or what he takes has changed
#pragma once
#include "core/Ptr.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/controls/HeldButton.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct HeroObj;

class HeroStatePanel : WindowPart {
public:
    struct Normal {
        Bound<Label> lblEXP{"lblEXP"}, lbl_Discount{"lbl_Discount"};
        HeldButton levelUp{"btnLevelUp_Normal"};
        Bound<UIButtonEx> btnLevelUp_UseGem{"btnLevelUp_UseGem"}, btnLevelUp_Disable{"btnLevelUp_Disable"};
        Bound<Label> lblNeedGem{"btnLevelUp_UseGem/lblNeedGem"};
        Bound<Label> lblLevelUp_Disable{"btnLevelUp_Disable/lblLevelUp_Disable"};
    };
    struct Prison {  // who holds the hero, and the ransom
        Bound<Sprite> m_sprPortrait{"m_sprPortrait"};
        Bound<CustomPortrait> m_customPortrait{"m_customPortrait"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<Label> lbl_CaptiveInfo{"lbl_CaptiveInfo"}, lbl_CaptiveLV{"lbl_CaptiveLV"};
        Bound<UIButtonEx> btn_CaptiveCoord{"btn_CaptiveCoord"}, btn_CaptiveCost{"btn_CaptiveCost"};
        Bound<Label> lbl_CaptiveCoord{"btn_CaptiveCoord/lbl_CaptiveCoord"};
        Bound<Label> lbl_CaptiveCost{"btn_CaptiveCost/lbl_CaptiveCost"};
    };
    struct Panel {
        BoundGroup<Normal> normal{"goNormal"};
        Bound<SceneObject> goHeal{"goHeal"};
        Bound<UIButtonEx> btnHeal{"goHeal/btnHeal"};
        BoundGroup<Prison> prison{"goImprisoned"};
        Bound<SceneObject> goLevelUpNudge{"goLevelUpNudge"};
    };

    explicit HeroStatePanel(const char* name) : panel(name) {}
    void Bind(GUIDisplay& window, std::function<Param()> wayBack);
    void Show(const Ptr<const HeroObj>& hero);
    void Tick();  // call it each second
    void OpenHeal() const;
    void ExplainLack();  // tells whether the next level needs a higher grade or headquarters

    BoundGroup<Panel> panel;

private:
    void ShowLevelUp();
    void ShowPrison();
    void LevelUp(int repeats);
    void AskForLevelUp(bool useGem) const;
    std::optional<std::int64_t> Ransom() const;  // in dollars; none: the hero can't be bought free
    void BuyFree();
    void SearchCaptor();

    Ref<GUIDisplay> m_window;
    std::function<Param()> m_wayBack;
    Ptr<const HeroObj> m_hero;
    int m_question = 0;  // the open question about the ransom; 0: none
};

}  // namespace game
