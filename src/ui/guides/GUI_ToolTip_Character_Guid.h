// Shows a text for a while, with or without the picture of a hero.
//     Open<GUI_ToolTip_Character_Guid>({.Text = text, .DurationTime = 5, .HeroIconKind = kind});
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToolTip_Character_Guid final : public WindowDisplay {
public:
    struct PARAM {
        std::string Text;
        float DurationTime = 0;         // seconds
        std::int64_t HeroIconKind = 0;  // 0: no picture
    };
    Bound<SceneObject> go_CharacterRoot{"go_CharacterRoot"}, go_SpriteRoot{"go_SpriteRoot"};
    Bound<SceneObject> go_NotCaracterRoot{"go_NotCaracterRoot"};
    Bound<Sprite> spr_Character{"go_SpriteRoot/spr_Character"};
    Bound<Label> lbl_ChracterText{"go_CharacterRoot/lbl_ChracterText"}, lbl_Text{"go_NotCaracterRoot/lbl_Text"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();

    PARAM m_param;
};

}  // namespace game
