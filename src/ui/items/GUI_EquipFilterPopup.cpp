/*
 * Edits three filters, each a row of check boxes backed by the bits of one number. ShowAll copies
 * the saved numbers into the sheet, and toggles change only those copies. Confirming writes them
 * back, while cancelling writes zeros. Both save before End runs the callback, so the callback
 * already finds the new choice in LocalData.
 */
#include "ui/items/GUI_EquipFilterPopup.h"

#include "data/local/LocalData.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "engine/Named.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_EquipFilterPopup::OnBuilt() {
    using Me = GUI_EquipFilterPopup;
    NeedParam(m_param, &Me::ShowAll);
    BindSheetEvent(m_SheetOptionList, eSheetEvent::ItemNotify, &Me::OnToggle);
    BindControlEvent(m_btnConfirm, &Me::OnClickConfirm);
    BindControlEvent(m_btnCancel, &Me::OnClickCancel);
}

// The first box is for tier 1, for level 0, and for the sets whose number ends with 1.
static std::vector<std::string> Tiers() {
    std::vector<std::string> names;
    // The number of names so far gives the next tier to ask for, so the list ends at the first
    // tier without a row.
    while (const auto* const tier = CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERTIER(std::ssize(names) + 1))
        names.push_back(Util::Text(tier->Name));
    return names;
}
static std::vector<std::string> Levels() {
    std::vector<std::string> names;
    while (CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERLV(std::ssize(names)))
        names.push_back(Util::MakeEquipmentLVText(std::ssize(names), true));
    return names;
}
static std::vector<std::string> Sets() {
    std::vector<std::string> names;
    for (const std::int64_t set : COMMON_ITEM_EQUIP_INFO::Instance().GetRepoCommanderSetGroup()) {
        const auto* const row = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetSETGROUP(set);
        // A set is taken only if its last digit is the next in turn, which keeps box and digit
        // together. After 1001 comes 1002; a second set ending in 1 is passed over, and so is 1003
        // if it comes before 1002. No more than nine sets can fit.
        if (row && set % 10 == std::ssize(names) + 1) names.push_back(Util::Text(row->Name));
    }
    return names;
}
void GUI_EquipFilterPopup::ShowAll() {
    m_SheetOptionList->SetItems<Block>(
        {{Util::Text("EQUIPMENT_SELECT_TIER"), Tiers(), LocalData::SaveEquipmentFilterTier},
         {Util::Text("EQUIPMENT_SELECT_GRADE"), Levels(), LocalData::SaveEquipmentFilterClass},
         {Util::Text("EQUIPMENT_SELECT_SET"), Sets(), LocalData::SaveEquipmentFilterSet}});
    m_SheetOptionList->SetViewPositionToItemAt(0);
}

void GUI_EquipFilterPopup::Block::OnInitialized() {
    // The index sent with the click reaches OnToggle as its box and is also the number of the bit.
    for (int i = 0; i < kMost; ++i) NotifyOnClick(m_btnCheckBox[static_cast<std::size_t>(i)].button, i);
}
void GUI_EquipFilterPopup::Block::OnUpdatedBlock(const Filter& filter) {
    m_lblTitle->text = filter.title;
    for (std::size_t i = 0; i < m_btnCheckBox.size(); ++i) {
        const Box& box = m_btnCheckBox[i];
        const bool isUsed = i < filter.options.size();
        Show(box.button, isUsed);
        if (isUsed) box.button->SetTitleText(filter.options[i]);
        // With chosen at 5, which is binary 101, the first and third boxes are checked.
        box.check->setActive((filter.chosen >> i & 1) != 0);
    }
}

void GUI_EquipFilterPopup::OnToggle(Filter& filter, int box) {
    SoundManager::Play_SFX(kClickSound);
    // Flips one bit and leaves the others: 5 becomes 7 with box 1, and 4 with box 0.
    filter.chosen ^= 1 << box;
    m_SheetOptionList->UpdateItem(filter);
}
void GUI_EquipFilterPopup::OnClickConfirm() {
    ToastMessage::Show(Util::Text("COMMON_EQUIP_CMD_SELECT"));
    // The indices follow the order in which ShowAll lists the filters, so both must be changed
    // together.
    const auto filters = m_SheetOptionList->GetAllItemDatas<Filter>();
    LocalData::SaveEquipmentFilterTier = filters[0]->chosen;
    LocalData::SaveEquipmentFilterClass = filters[1]->chosen;
    LocalData::SaveEquipmentFilterSet = filters[2]->chosen;
    End(false);
}
void GUI_EquipFilterPopup::OnClickCancel() {  // it clears the filter
    LocalData::SaveEquipmentFilterTier = 0;
    LocalData::SaveEquipmentFilterClass = 0;
    LocalData::SaveEquipmentFilterSet = 0;
    End(true);
}
void GUI_EquipFilterPopup::End(bool isReset) {
    // The callback is copied first, so it stays intact while it runs even if it causes m_param to
    // be replaced.
    const auto closed = m_param.onClosed;
    closed(isReset);
    Close();
}

static const Named<GUI_EquipFilterPopup> s_named;

}  // namespace game
