// Marks an icon of the far field map with the player's own portrait, a wanted mark, a guild's flag, or a city's siege.
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUD_Field_Headup final : public BillboardDisplay {
public:
    Bound<SceneObject> m_goMyObj{"m_goMyObj"}, m_goWantedObj{"m_goWantedObj"}, m_goGuildObj{"m_goGuildObj"};
    Bound<CustomPortrait> m_MyCustomPortrait{"m_goMyObj/m_MyCustomPortrait"};
    Bound<Sprite> m_sprMyPortrait{"m_goMyObj/m_sprMyPortrait"};
    Bound<Label> m_lblGuildNick{"m_goGuildObj/m_lblGuildNick"};
    Bound<Sprite> m_sprGuildFlagBG{"m_goGuildObj/m_sprGuildFlagBG"};
    Bound<Sprite> m_sprGuildFlagSymbol{"m_goGuildObj/m_sprGuildFlagSymbol"};

    GUI_HUD_Field_Headup() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;
    float ScaleAt(const WorldUIScale&) const override { return FieldScale(0.01f, 0.3f); }

private:
    void Draw();
    void ShowGuild();
};

}  // namespace game
