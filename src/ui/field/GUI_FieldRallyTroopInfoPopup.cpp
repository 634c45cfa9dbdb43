/*
 * Draws one block for each member passed in, with the sum of all their squads above the list. Both
 * totals and blocks go through SquadCounts, fed with the joined squads or with those of one
 * member. The buttons in the blocks notify the sheet, which passes the touched member to
 * OnClickMember.
 */
#include "ui/field/GUI_FieldRallyTroopInfoPopup.h"

#include "engine/Named.h"
#include "model/field/FieldTaskDetailData.h"
#include "model/guild/GuildRelations.h"
#include "ui/guild/GUI_GuildJointAttackSquadPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_FieldRallyTroopInfoPopup::OnBuilt() {
    using Me = GUI_FieldRallyTroopInfoPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindSheetEvent(sheetSquad, eSheetEvent::ItemNotify, &Me::OnClickMember);
}
void GUI_FieldRallyTroopInfoPopup::ShowAll() {
    counts.Show(SquadsOf(m_param.members));
    sheetSquad->SetItems<Block>(m_param.members);
    sheetSquad->SetViewPositionToItemAt(0);
}
void GUI_FieldRallyTroopInfoPopup::OnClickMember(Member& member) {
    Open<GUI_GuildJointAttackSquadPopup>(GUI_GuildJointAttackSquadPopup::PARAM(*member));
}
void GUI_FieldRallyTroopInfoPopup::Block::OnUpdatedBlock(const Member& member) {
    player.Show({.portrait = member->ImageID,
                 .rank = member->Rank,
                 .guildNick = GuildRelations::MyGuildNick(),
                 .name = member->Name});
    // Blocks are filled per member, so everything shown has to be set again here.
    counts.Show(member->Squads);
}

static const Named<GUI_FieldRallyTroopInfoPopup> s_named;

}  // namespace game
