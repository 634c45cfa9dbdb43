// Shows a kind of unit that the player doesn't have, with the way to its factory. Or asks how many units to dismiss.
//     Open<GUI_BuildinginfoPopup>({.unit = unit, .dismisses = true});
#pragma once
#include "ui/controls/CountSelector.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/UnitsAtHome.h"

namespace game {
namespace proto {
struct GS_BUILDING_FIRE_ACK;
}

class GUI_BuildinginfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID unit;
        bool dismisses = false;
    };
    BoundGroup<UnitPanel> panel{""};
    Bound<Label> lblPossesion{"lblPossesion"}, lblInfo{"goInfo/lblInfo"}, lblProduce{"btnProduce/lblProduce"};
    Bound<Label> lblSliderCount{"goSlider/lblSliderCount"};
    Bound<SceneObject> goInfo{"goInfo"}, goSlider{"goSlider"};
    Bound<UIButtonEx> btnProduce{"btnProduce"};
    CountSelector count{{.slider = "goSlider/sldrCount",
                         .minus = "goSlider/btnMinus",
                         .plus = "goSlider/btnPlus",
                         .input = "goSlider/inptCount",
                         .zeroIsNone = true,
                         .tooManyIsRefused = true}};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnCount(std::int64_t chosen);
    void OnClickProduce();
    void GoToFactory();
    void OnDismissed(const proto::GS_BUILDING_FIRE_ACK& answer);

    PARAM m_param;
    std::int64_t m_asked = 0;  // how many units are to be dismissed
};

}  // namespace game
