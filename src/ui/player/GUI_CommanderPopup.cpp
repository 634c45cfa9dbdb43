/*
 * Fills one card with the player's own commander and draws it again when the user or guild data
 * changes. Switching tabs needs no work here, so OnTab is empty.
 */
#include "ui/player/GUI_CommanderPopup.h"

#include "engine/Named.h"
#include "model/heroes/HeroShow.h"

namespace game {

void GUI_CommanderPopup::OnBuilt() {
    using Me = GUI_CommanderPopup;
    m_closeButtons = {m_BtnClose};
    card->Bind(*this);
    card->tabs.Bind(this, &Me::OnTab);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_USER, ID::DATA_BASE_INFO_GUILD_BASEINFO});
}
void GUI_CommanderPopup::ShowAll() {
    const CommanderShowObj own = CommanderShowObj::Own();
    card->Show(own);
    Show(card->m_lblGuild, !own.GuildID.IsEmpty());
}

static const Named<GUI_CommanderPopup> s_named;

}  // namespace game
