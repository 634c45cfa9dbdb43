// Tells that a member of the player's guild has just come online.
#pragma once
#include "model/guild/GuildLoginMessages.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_GuildLoginToastMessageGadget final : public WindowDisplay {
public:
    using PARAM = GuildLoginMessage;
    Bound<Label> lblContent{"lblContent"};
    Bound<Sprite> sprPortrait{"sprPortrait"};
    Bound<CustomPortrait> customPortrait{"customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};

    int DisplayLayerID() const override { return MainGUIManager::TopMost; }

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
