// Shows the two sides of a rally's attack on a city. The plate closes with the battle's gauge.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

struct FieldTaskObj;

class GUI_HUDUnionPlate final : public BillboardDisplay {
public:
    using PARAM = Plate::RallyBattle;
    struct Side {
        Bound<Sprite> spr_BattleSide{"spr_BattleSide"}, spr_MarkBG{"spr_MarkBG"}, spr_MarkIcon{"spr_MarkIcon"};
        Bound<Label> lbl_Union{"lbl_Union"}, lbl_Leader{"lbl_Leader"};
        void Show(const FieldTaskObj& rally, std::string_view sideSprite);
    };
    Bound<SceneObject> go_UIRoot{"go_UIRoot"};
    BoundGroup<Side> m_left{"go_UIRoot/Left"}, m_right{"go_UIRoot/Right"};  // defender and attacker

    GUI_HUDUnionPlate() : BillboardDisplay(eHUDMirroredTransform::HPBar) {}
    void Hide(bool hide) { go_UIRoot->setActive(!hide); }  // while the order menu is open there

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
