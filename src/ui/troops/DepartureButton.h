// The button that sends squads off: red for a fight, with the price if there is one, otherwise green. Beside it stands
// how much the player has to pay with and, once, a note on why the price is lower or higher than usual.
//     DepartureButton button{"exec"};
//     button.Bind(this, &GUI_X::OnDepart);                        // in OnBuilt
//     button.Show(mode.Button(), mode.IsPeaceful(), cost, isEnough);
#pragma once
#include "model/troops/Departures.h"
#include "ui/controls/Controls.h"

namespace game {

class DepartureButton : WindowPart {
public:
    struct Part {
        Bound<UIButtonEx> btnExec_RedNone{"btnExec_RedNone"}, btnExec_RedCost{"btnExec_RedCost"};
        Bound<UIButtonEx> btnExec_GreenNone{"btnExec_GreenNone"};
        Bound<Label> lblExec_RedNone{"btnExec_RedNone/lbl"}, lblExec_RedCost{"btnExec_RedCost/lbl"};
        Bound<Label> lblExec_GreenNone{"btnExec_GreenNone/lbl"};

        Bound<SceneObject> goNormalUseCost{"btnExec_RedCost/goNormalUseCost"};
        Bound<Sprite> sprUseCost{"btnExec_RedCost/goNormalUseCost/sprUseCost"};
        Bound<Label> lblUseCount{"btnExec_RedCost/goNormalUseCost/lblUseCount"};
        Bound<SceneObject> goDiscountUseCost{"btnExec_RedCost/goDiscountUseCost"};
        Bound<Sprite> sprDiscountOriginCost{"btnExec_RedCost/goDiscountUseCost/sprDiscountOriginCost"};
        Bound<Label> lblDiscountOriginCount{"btnExec_RedCost/goDiscountUseCost/lblDiscountOriginCount"};
        Bound<Label> lblDiscountBuffedCount{"btnExec_RedCost/goDiscountUseCost/lblDiscountBuffedCount"};
        Bound<SceneObject> goDiscountCostTag{"btnExec_RedCost/goDiscountUseCost/goDiscountCostTag"};
        Bound<Label> lblDiscountCostTag{"btnExec_RedCost/goDiscountUseCost/goDiscountCostTag/lbl"};

        Bound<SceneObject> panelDiscountNoticeTooltip{"panelDiscountNoticeTooltip"};
        Bound<Label> lblDiscountNoticeTooltip{"panelDiscountNoticeTooltip/lbl"};

        Bound<SceneObject> go_ResourceCounterRoot{"go_ResourceCounterRoot"};
        Bound<Label> lbl_ResourceCounter{"go_ResourceCounterRoot/lbl_ResourceCounter"};
        Bound<Sprite> spr_ResourceCounterType{"go_ResourceCounterRoot/spr_ResourceCounterType"};
    };
    explicit DepartureButton(const char* name) : m_part(name) {}
    template <class D>
    void Bind(D* window, void (D::*onClick)()) {
        BindControls(*window, {window, onClick});
    }
    void Reset();  // lets the note appear again
    void Show(std::string_view text, bool isPeaceful, const DepartureCost& cost, bool isEnough);
    Part* operator->() const { return &*m_part; }
    UIButtonEx* Current() const { return m_current.get(); }

private:
    void BindControls(GUIDisplay& window, const Callable<void()>& onClick);
    void ShowCost(const DepartureCost& cost, bool isEnough);
    void ShowNote(const std::string& text);
    Routine FadeNote();

    BoundGroup<Part> m_part;
    Ref<GUIDisplay> m_window;
    Ref<UIButtonEx> m_current;
    RoutineHandle m_note;
    bool m_isNoted = false;
};

}  // namespace game
