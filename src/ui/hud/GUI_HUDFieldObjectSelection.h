// Marks the selected object on the field map and shows where it is; for a march also whose it is and where it goes.
#pragma once
#include "engine/WidgetTween.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDFieldObjectSelection final : public BillboardDisplay {
public:
    Bound<Button> m_btnShortCut{"m_btnShortCut"}, m_btnShare{"m_btnShare"}, m_btnTarget{"m_btnTarget"};
    Bound<Sprite> m_sprSelection{"m_sprSelection"};
    Bound<TweenFill> m_twFill{"m_sprSelection"};
    Bound<Label> m_lblCoordination{"m_lblCoordination"};
    Bound<Label> m_lblOwnerName{"go_OwnerRoot/m_lblOwnerName"}, m_lblTargetName{"go_TargetRoot/m_lblTargetName"};
    Bound<Label> m_lblDescription{"go_Description/m_lblDescription"};

    GUI_HUDFieldObjectSelection() : BillboardDisplay(eHUDMirroredTransform::SelectCenter) {}

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void ShowAll();
    void ShowMarch();
    void Bookmark(bool isShared) const;  // saves this place, or shares it with others
    void GoToTarget() const;
};

}  // namespace game
