// Shows that a resource building has goods to collect. A touch collects them.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDResource final : public BillboardDisplay {
public:
    using PARAM = Plate::Harvest;
    Bound<Button> m_btnAction{"m_btnAction"};
    Bound<Sprite> spr_resourceIcon{"spr_resourceIcon"};
    Bound<ProgressBar> progress_resource{"progress_resource"};

    GUI_HUDResource() : BillboardDisplay(eHUDMirroredTransform::HeadUP, ForMenu | ForSniperView) {}

protected:
    void OnBuilt() override;
    float ScaleAt(const WorldUIScale& zoom) const override { return LeveledScale(zoom); }

private:
    void ShowAll();
    void OnClick() { GiveOrder(eWorldObjectOrder::AssignProduct); }
    PARAM m_param;
};

}  // namespace game
