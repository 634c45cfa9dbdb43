/*
 * Keeps the choice of a leader apart from the deck until the player confirms. A click on a hero
 * only changes m_leader and asks for a redraw; ShowAll rebuilds the rows and the confirm button
 * from it. Confirming passes the place to the callback, and the popup's own deck is left as it
 * was.
 */
#include "ui/missions/GUI_SuppressionOfficerPopup.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/heroes/HeroContainer.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_SuppressionOfficerPopup::OnBuilt() {
    using Me = GUI_SuppressionOfficerPopup;
    NeedParam(m_param, &Me::Begin);
    m_closeButtons = {btn_Cancel};
    Draws(&Me::ShowAll);
    BindSheetEvent(sheet_hero, eSheetEvent::ItemClicked, &Me::OnClickHero);
    BindControlEvent(btn_Confirm, &Me::OnClickConfirm);
}
void GUI_SuppressionOfficerPopup::ShowAll() {
    std::vector<ItemData> rows;
    for (int place = 0; place < ExploreDeck::kPlaces; ++place) {
        const auto& hero = m_param.deck.At(place);
        // An empty place is never marked as the leader, even if m_leader points to it.
        rows.push_back({place, hero, hero && place == m_leader});
    }
    sheet_hero->ShowItems<Block>(std::move(rows), &ItemData::place);
    // Confirming is possible only for a place other than the deck's present leader; choosing the
    // old leader again disables the button.
    const bool isNew = m_leader != m_param.deck.LeaderPlace();
    btn_Confirm->normalSprite = isNew ? "Win32_Button_02" : "Win32_Button_07";
    SetUsable(btn_Confirm, isNew);
    lbl_Confirm->color = Util::MakeRGBToColor(isNew ? 0xFFFFFF : 0x828282);
}
void GUI_SuppressionOfficerPopup::Block::OnUpdatedBlock(const ItemData& item) {
    card.object().setActive(bool(item.hero));
    obj_empty->setActive(!item.hero);
    obj_sprite_select->setActive(item.isLeader);
    if (item.hero) card->Show(*item.hero);
}
void GUI_SuppressionOfficerPopup::OnClickHero(ItemData& item) {
    if (!item.hero) return;
    m_leader = item.place;
    DrawSoon();
}
void GUI_SuppressionOfficerPopup::OnClickConfirm() {
    m_param.chosen(m_leader);
    ToastMessage::Show(Util::Text("COMMON_UI_SUPPRESSION_CHANGE_LEADER_MSG"));
    Close();
}

static const Named<GUI_SuppressionOfficerPopup> s_named;

}  // namespace game
