// Turns units into those of the next kind, for gold.
//     Open<GUI_UnitMixPopup>({.buildingKind = eBuildingKind::INN, .kind = kind});
#pragma once
#include "engine/Animator.h"
#include "ui/controls/CountSelector.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct IQDTProductObject;
namespace proto {
struct GS_BUILDING_ADVANCE_ACK;
}

class GUI_UnitMixPopup final : public PopupDisplay {
public:
    struct PARAM {
        eBuildingKind buildingKind{};  // houses the units: INN, VEHICLE_GARAGE or AIRCRAFT_GARAGE
        std::int64_t kind = 0;
    };
    BoundGroup<UnitSlot> m_beforeUnitSlot{"m_beforeUnitSlot"}, m_afterUnitSlot{"m_afterUnitSlot"};
    Bound<Label> m_lblBeforeItemName{"m_lblBeforeItemName"}, m_lblAfterItemName{"m_lblAfterItemName"};
    Bound<Label> m_lblDesc{"m_lblDesc"}, lblSliderCount{"lblSliderCount"}, lblTotalCount{"lblTotalCount"};
    CountSelector count{{.slider = "sldrCount",
                         .minus = "btnMinus",
                         .plus = "btnPlus",
                         .input = "inputCount",
                         .stepsClick = false,
                         .zeroIsNone = true,
                         .tooManyIsRefused = true}};
    Bound<UIButtonEx> btnCreate{"btnCreate"};
    Bound<Label> lblValue{"btnCreate/lblValue"};
    Bound<SceneObject> goFX_Root{"goFX_Root"};

    ObjID After() const;                         // the kind that the units become
    bool IsClosing() const { return m_isMade; }  // it closes once its effect is over

protected:
    void OnBuilt() override;

private:
    void Begin();
    ObjID Before() const;
    const IQDTProductObject* RowOf(const ObjID& unit) const;
    bool CanBeMade() const;  // the player can make units of the next kind
    std::int64_t Cost() const;
    void ShowAll();
    void OnCount(std::int64_t chosen);
    void ShowButton();
    void OnClickMake();
    void OnMade(const proto::GS_BUILDING_ADVANCE_ACK& answer);
    Routine PlayAndClose();

    PARAM m_param;
    std::int64_t m_held = 0;   // how many units of the first kind the player has
    std::int64_t m_asked = 0;  // how many units are being turned
    bool m_isMade = false;     // the result is shown until the effect is over
};

}  // namespace game
