// Offers to move the player's base to a place on his guild's land, for an item of the guild.
//     Open<GUI_GuildMoveUserIslePopup>({cell});
#pragma once
#include "core/FieldCell.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildMoveUserIslePopup final : public PopupDisplay {
public:
    struct PARAM {
        FieldCell cell;
    };
    Bound<Label> lbl_GuildNick{"lbl_GuildNick"};
    Bound<Sprite> spr_MarkSymbol{"spr_MarkSymbol"}, spr_MarkBG{"spr_MarkBG"}, spr_Portrait{"spr_Portrait"};
    Bound<CustomPortrait> customPortrait{"customPortrait"};
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};
    Bound<Button> btn_Move{"btn_Move"};
    FieldCell Target() const { return m_param.cell; }

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickMove();

    PARAM m_param;
};

}  // namespace game
