/*
 * Looks up the row for a piece's kind and level, and fills a card from it: slot, names, level
 * plates, options and set options. Show leaves the plates and the progress bar to EquipmentLevels,
 * and both option sheets to ShowOptions. OptionsOf also works without a card.
 */
#include "ui/items/EquipmentCard.h"

#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentNames.h"
#include "ui/items/EquipmentLevels.h"
#include "ui/items/EquipmentOptions.h"

namespace game {

static const EquipmentRow* RowOf(const ShownEquipment& piece) {
    return COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(static_cast<std::int64_t>(piece.id.KIND()), piece.level);
}

std::vector<Util::BuffLine> OptionsOf(const ShownEquipment& piece, Util::AwakenText awakened) {
    const EquipmentRow* const row = RowOf(piece);
    if (!row) return {};
    const auto* const awakening = COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance().GetTABLE(row->KIND, piece.awakenLv);
    // A piece that was never awakened, or whose awakening has no row, gets the plain text of its
    // skills.
    if (piece.awakenLv < 1 || !awakening) return Util::GetSkillText(row->Skills);
    return Util::GetAwakenOptionText(row->Skills, awakening->Skills, piece.awakenLv, awakened);
}

bool EquipmentCard::Show(const ShownEquipment& piece, Util::AwakenText awakened) const {
    const EquipmentRow* const row = RowOf(piece);
    // Has to come before the first change, so that a failed call leaves the card alone.
    if (!row) return false;
    const ItemSlot& slot = *m_ItemSlot;
    slot->SetCollider(false);
    // A piece the player owns is drawn from its id; any other has to be described by kind, level
    // and awakening.
    if (User::EquipInventoryContainer().Contains(piece.id)) {
        slot->MakeEquipment(piece.id, true);
    } else {
        slot->MakeEquipment({.KIND = row->KIND, .level = piece.level, .awakenLv = piece.awakenLv}, true);
    }
    m_lblTitle->text = Util::GetEquipmentName(row->KIND);
    m_lblTitleTier->text = Util::MakeEquipmentLVText(piece.level, true);
    const EquipmentLevels levels(row->KIND);
    levels.ShowNames(m_arrTierName, m_arrTierBar);
    levels.ShowExp(piece.level, piece.exp, m_lblTierCurr, m_lblTierNext, m_barExp);
    levels.Select(piece.level, m_arrTierSelected);
    ShowOptions(*m_SheetOption, OptionsOf(piece, awakened));
    ShowOptions(*m_SheetSetOption, SetOptions(row->SetGroup, row->Tier));
    return true;
}

}  // namespace game
