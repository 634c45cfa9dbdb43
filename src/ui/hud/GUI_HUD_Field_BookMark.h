// Icon and name of a bookmark on the field map. The name can be shown in the player's language.
#pragma once
#include "engine/Animator.h"
#include "platform/web/TranslateHelper.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUD_Field_BookMark final : public BillboardDisplay {
public:
    Bound<SceneObject> m_trTextUIRoot{"m_trTextUIRoot"};
    Bound<Widget> m_widgetTextToolTip{"m_trTextUIRoot/m_widgetTextToolTip"};
    Bound<Sprite> m_sprIcon{"m_trTextUIRoot/m_sprIcon"};
    Bound<Label> m_lblName{"m_trTextUIRoot/m_widgetTextToolTip/m_lblName"};
    Bound<Button> m_btnTranslate{"m_trTextUIRoot/m_btnTranslate"};
    Bound<Animator> m_ani{"m_trFXRoot"};

    GUI_HUD_Field_BookMark() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void ShowAll();
    void OnClickTranslate();
    void ShowName();
    bool HasTranslation() const;

    std::string m_name, m_translatedName;  // which name the translation belongs to
    TransData m_translation;
    bool m_translated = false;
    float m_effectNear = 1, m_effectFar = 1;  // sizes of the effect
};

}  // namespace game
