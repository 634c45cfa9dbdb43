/*
 * Gathers buff lines for two sheets that both depend on the set number in m_param. ShowPieces
 * collects the options of the single pieces through the slots and the inventory, while ShowSet
 * looks up the set's own bonus by the tier and level that the slots report. Neither method uses a
 * result of the other.
 */
#include "ui/items/GUI_EquipmentEffectPopup.h"

#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "ui/items/EquipmentCard.h"
#include "ui/items/EquipmentOptions.h"

namespace game {

void GUI_EquipmentEffectPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_EquipmentEffectPopup::ShowPieces);
    Draws(&GUI_EquipmentEffectPopup::ShowSet);
    m_closeButtons = {m_btnOK};
}
void GUI_EquipmentEffectPopup::ShowPieces() {
    std::vector<Util::BuffLine> options;
    for (const ObjID& id : User::EquipmentSlotContainer().GetCollectionSetGroup(static_cast<int>(m_param.set))) {
        const auto piece = User::EquipInventoryContainer().GetData(id);
        // An ID in the slots without a piece in the inventory is skipped, and the rest are still
        // listed.
        if (!piece) continue;
        // Lines are appended and not added up here: two pieces with three options each hand six
        // lines to ShowOptions.
        for (Util::BuffLine& option : OptionsOf(*piece, Util::AwakenText::Gain)) options.push_back(std::move(option));
    }
    ShowOptions(*m_SheetOption, std::move(options));
}
void GUI_EquipmentEffectPopup::ShowSet() {
    const auto& sets = COMMON_ITEM_EQUIP_SET_INFO::Instance();
    const auto worn = User::EquipmentSlotContainer().GetSetBuffInfo(static_cast<int>(m_param.set));
    // Tier and level are used only while the bonus is active. Otherwise both rows stay null, the
    // title says that there is no effect, and the sheet is given an empty list.
    const auto* const name = worn.isActive ? sets.GetDEFAULT(m_param.set, worn.tier) : nullptr;
    const auto* const row = worn.isActive ? sets.GetTABLE(m_param.set, worn.tier, worn.level) : nullptr;
    m_lblSetGroup->text = name && row ? Util::Text("EQUIPMENT_COMMAMDER_SET_EFFECT") + " - " + Util::Text(name->Name) +
                                            " " + Util::MakeEquipmentLVText(row->LV, true)
                                      : Util::Text("EQUIPMENT_COMMAMDER_SET_NO_EFFECT");
    ShowOptions(*m_SheetSetOption, row ? Util::GetSkillText(row->SetOption) : std::vector<Util::BuffLine>());
}

static const Named<GUI_EquipmentEffectPopup> s_named;

}  // namespace game
