// Upgrades a piece of equipment that a hero wears, by as many levels at once as the player likes.
//     HeroEquipmentPanel equipment{"equipmentUI"};
//     equipment.Bind(this, &GUI_X::OnClickEquipmentClose, [this] { return Param(WayBack()); });  // in OnBuilt
//     equipment.Show(hero, piece);   // an empty piece hides the panel
//     equipment.Refresh();           // whenever the piece or what it takes has changed
#pragma once
#include "core/Ptr.h"
#include "engine/Animator.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class HeroEquipmentPanel : WindowPart {
public:
    struct Panel {
        Bound<Label> lblItemName{"lblItemName"}, lblOptionName{"lblOptionName"}, lblOptionValue{"lblOptionValue"};
        Bound<Label> lblOptionValueNext{"lblOptionValueNext"}, lblBarValue{"lblBarValue"};
        Bound<SceneObject> goOptionNextArrow{"goOptionNextArrow"}, goBarUpgradeLevel{"goBarUpgradeLevel"};
        Bound<SceneObject> goDiscount{"goDiscount"};
        Bound<Label> lblDiscount{"goDiscount/lblDiscount"};
        BoundGroup<ItemSlot> itemSlotONE{"itemSlotONE"};
        CountSelector levels{{.slider = "goBarUpgradeLevel/barUpgradeLevel",
                              .minus = "goBarUpgradeLevel/btnBarMinus",
                              .plus = "goBarUpgradeLevel/btnBarPlus"}};
        NeedSheet needs{"sheetRequirements"};
        Bound<UIButtonEx> btnExec{"btnExec"}, btnClose{"btnClose"};
        Bound<Animator> fxSlotPart{"itemSlotONE/fxSlotPart"}, fxLabelPart{"fxLabelPart"};
    };

    explicit HeroEquipmentPanel(const char* name) : panel(name) {}
    template <class D>
    void Bind(D* window, void (D::*onClose)(), std::function<Param()> wayBack) {
        BindControls(*window, {window, onClose}, std::move(wayBack));
    }
    void Show(const ObjID& hero, const ObjID& piece);
    void Refresh();
    const ObjID& Piece() const { return m_piece; }
    static bool CanRaise(const HeroObj& hero, const ObjID& piece, std::int64_t levels);  // and pay for it

    BoundGroup<Panel> panel;

    bool IsTelling() const { return static_cast<bool>(m_telling); }  // an upgrade is being shown

private:
    void BindControls(GUIDisplay& window, const Callable<void()>& onClose, std::function<Param()> wayBack);
    std::int64_t MostAllowed(std::int64_t levels) const;
    void OnLevels(std::int64_t levels);
    void ShowOptions();
    Routine TellRaised();
    void EndEffects();
    void Upgrade();

    Ref<GUIDisplay> m_window;
    ObjID m_hero, m_piece;
    std::int64_t m_level = -1;  // the piece's level when it was last shown; -1: not shown yet
    RoutineHandle m_telling;    // shows an upgrade; the values change a little later
};

}  // namespace game
