/*
 * Lets the player choose how many items of one kind to use and shows the result before anything is
 * sent. Begin sets the counter's range and first choice from the parameter, and the counter passes
 * each choice to ShowGain, which writes the outcome. ShowAll redraws when items or resources
 * change and sets the range anew. OnClickUse sends the request and closes the popup.
 */
#include "ui/items/GUI_ItemUsePopup.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserVIPData.h"
#include "requests/Items.h"

namespace game {

void GUI_ItemUsePopup::OnBuilt() {
    TakeParam(m_param, &GUI_ItemUsePopup::Begin);
    Draws(&GUI_ItemUsePopup::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    count.Bind(this, &GUI_ItemUsePopup::ShowGain);
    BindControlEvent(m_btn_Use, &GUI_ItemUsePopup::OnClickUse);
}

static std::uint64_t ContentOf(std::int64_t kind) {
    return ObjID::MakeContentID(EnumCategory::Item, kind);
}
static ObjID GainOf(std::int64_t kind) {  // what one item gives
    // Only the first property counts. An unknown kind or an item without properties gives an empty
    // ObjID, so Begin checks Value1 before it divides by it.
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(kind);
    return row && !row->Properties.empty() ? row->Properties.front() : ObjID();
}
static std::int64_t AmountOf(const ObjID& resource) {
    return User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(resource.KIND()));
}

// Selects as many items as the player needs, or one if that isn't known.
void GUI_ItemUsePopup::Begin() {
    const ObjID gain = GainOf(m_param.kind);
    const std::int64_t lack = m_param.purpose == RESOURCE_LACK ? m_param.needed - AmountOf(gain) : 0;
    count.SetRange(1, User::InventoryContainer().GetItemCount(ContentOf(m_param.kind)));
    // Rounds up, since a part of an item can't be used: a lack of 2,500 at 1,000 per item gives
    // (2,500 + 999) / 1,000 = 3. A lack of 0 gives 999 / 1,000 = 0, which is below the range's
    // least of 1 set just above.
    count.Select(gain.Value1() > 0 ? (lack + gain.Value1() - 1) / gain.Value1() : 1);
}
void GUI_ItemUsePopup::ShowAll() {
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(m_param.kind);
    if (!row) return Close();
    m_lbl_Title->text = Util::TextFormat("COMMON_UI_RESOURCE_CHARGE_USE_ITEM_DESC", Util::Text(row->Name));
    // The number held may have changed since Begin, so the range has to follow it before Most() is
    // read for the slot.
    count.SetRange(1, User::InventoryContainer().GetItemCount(ContentOf(m_param.kind)));
    m_Item_Slot->Show(ObjID(ContentOf(m_param.kind)), {.count = count.Most()});
}

static std::string HonourWith(std::int64_t points) {
    const auto [level, part] = User::UserVIPData().CalculateAddExpPoint(points);
    // The cast drops the fraction: a part of 0.459 is shown as 45%.
    return Util::TextFormat("COMMON_UI_POPUP_VIP_SUB_TITLE", level) + " [" +
           std::to_string(static_cast<int>(part * 100)) + "%]";
}
void GUI_ItemUsePopup::ShowGain(std::int64_t chosen) {
    const ObjID gain = GainOf(m_param.kind);
    // With 4,000 held, 1,000 per item and 3 chosen this is 7,000. A need of exactly 7,000 then
    // counts as met.
    const std::int64_t after = AmountOf(gain) + gain.Value1() * chosen;
    const bool isHonour = m_param.purpose == USER_POINT;
    m_lbl_Count->text = std::to_string(chosen) + " / " + std::to_string(count.Most());
    SetUsable(m_btn_Use, chosen > 0);
    Show(m_lbl_ValueCondition, !isHonour);
    Show(m_lbl_ValueConditionBefore, isHonour);
    Show(m_lbl_ValueConditionAfter, isHonour);
    if (isHonour) {
        // Adding 0 points gives the level as it is now, in the same format as the level after use.
        m_lbl_ValueConditionBefore->text = HonourWith(0);
        m_lbl_ValueConditionAfter->text = HonourWith(gain.Value1() * chosen);
    } else if (m_param.purpose == RESOURCE_LACK) {
        const bool isEnough = after >= m_param.needed;
        m_lbl_ValueCondition->text =
            Util::TextFormat(isEnough ? "COMMON_UI_RESOURCE_CHARGE_DESC_002" : "COMMON_UI_RESOURCE_CHARGE_DESC_003",
                             Util::WholeAmount(after), Util::WholeAmount(m_param.needed));
    } else {
        m_lbl_ValueCondition->text = Util::WholeAmount(after);
    }
}

void GUI_ItemUsePopup::OnClickUse() {
    // Looked up at the click because the request names the owned item by its MyObjID. If the item
    // is gone, nothing is sent and the popup stays open, as it does when the send returns false.
    const auto item = User::InventoryContainer().GetItem(ContentOf(m_param.kind));
    // The answer to an earlier use may be late. The server must not buy for gold what is used up already.
    if (item && SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(item->MyObjID, count.Count(), true)) Close();
}

static const Named<GUI_ItemUsePopup> s_named;

}  // namespace game
