/*
 * Crafts a product from a single material, with a slider for how many to make. MixOf is the source
 * for all of it: it reads the recipe, the needed amount and the held amount afresh, and Begin,
 * ShowAll, ShowCount and OnClickMake each call it, so none of them works with an old stock. Begin
 * preselects the largest possible number, and the popup stays open after a request.
 */
#include "ui/items/GUI_ItemMixPopup.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "net/proto/GS_CRAFT.h"
#include "requests/Items.h"
#include "ui/items/ItemUses.h"

namespace game {

void GUI_ItemMixPopup::OnBuilt() {
    using Me = GUI_ItemMixPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM});
    count.Bind(this, &Me::ShowCount);
    BindControlEvent(btnCreate, &Me::OnClickMake);
    BindControlToOnPlaySfx(btnCreate, Defines::SFX_UI_PRODUCTION_COMPLETE);
    // Clicks arrive even while the button is disabled, so OnClickMake has to check the number
    // itself.
    btnCreate->allowOnClickEventWhenDisabled = true;
    btnCreate->tweenTarget = nullptr;  // the button keeps its colour while it is pressed
    BindControlEvent(btnLabelDesc, &Me::OnClickHelp);
}

static const ItemRow* RowOf(const ObjID& item) {
    return COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item.KIND()));
}
// Accepts only the material's first recipe, and only if it is of type CraftItem and its first
// consumption is this very material. Anything else gives an empty Mix, which callers must expect.
GUI_ItemMixPopup::Mix GUI_ItemMixPopup::MixOf(const ObjID& material) {
    const ItemRow* const row = RowOf(material);
    const auto* const recipe =
        row && !row->Recipe.empty() ? COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(row->Recipe.front().KIND()) : nullptr;
    const bool isMixed = recipe && recipe->Type == EnumCraftType::CraftItem && !recipe->Consumptions.empty() &&
                         recipe->Consumptions.front().ContentID() == material.ContentID();
    if (!isMixed) return {};
    return {static_cast<std::int32_t>(recipe->KIND), recipe->Product.empty() ? ObjID() : recipe->Product.front(),
            recipe->Consumptions.front().Value1(), User::InventoryContainer().GetItemCount(material.ContentID())};
}

void GUI_ItemMixPopup::Begin() {  // selects as many as the player can make
    const std::int64_t most = MixOf(m_param.selectItem).Most();
    // The range has to be set before the selection, or the old range could still apply to the new
    // number.
    count.SetRange(1, most);
    count.Select(most);
}
// An item without a table row clears both the slot and the name, so nothing stays from an earlier
// item.
static void ShowItem(const ItemSlot& slot, Label& name, const ObjID& item) {
    const ItemRow* const row = RowOf(item);
    slot.Show(row ? item : ObjID());
    if (row) slot->SetCount(false);
    name.text = row ? Util::Text(row->Name) : "";
}
void GUI_ItemMixPopup::ShowAll() {
    const Mix mix = MixOf(m_param.selectItem);
    const ItemRow* const product = RowOf(mix.product);
    ShowItem(*beforeItemSlot, *lblBeforItemName, m_param.selectItem);
    ShowItem(*AfterItemSlot, *lblAfterItemName, mix.product);
    lblItemDecs->text = product ? Util::Text(product->NameDesc) : "";
    SetUsable(btnCreate, mix.Most() > 0);
    // The stock may have changed since Begin, so the range is renewed, but the player's choice is
    // not reset to the maximum.
    count.SetRange(1, mix.Most());
}
void GUI_ItemMixPopup::ShowCount(std::int64_t products) {
    const Mix mix = MixOf(m_param.selectItem);
    const bool isEnough = mix.Most() > 0;
    if (!isEnough) lblInputSliderCount->value = "1";  // the numbers beside it show what one product takes
    lblSliderCount->text = std::to_string(isEnough ? products : 1);
    // If 5 are needed for one product and 4 products are possible, choosing 2 shows 10 / 20. If
    // only 3 are held, it shows 5 / 3, with the held amount coloured.
    lblTotalCount->text =
        isEnough ? Util::WholeAmount(products * mix.needed) + " / " + Util::WholeAmount(mix.Most() * mix.needed)
                 : Util::WholeAmount(mix.needed) + " / [C64931]" + Util::WholeAmount(mix.held) + "[-]";
}

void GUI_ItemMixPopup::OnClickMake() {
    const Mix mix = MixOf(m_param.selectItem);
    const std::int64_t products = count.Count();
    // The stock is read at the click, so a number that is no longer possible sends nothing.
    if (products < 1 || products > mix.Most()) return;
    AskOnce<proto::GS_CRAFT_ITEM_ACK>(SendHandle::SendGS_CRAFT_ITEM_REQ, mix.recipe,
                                      static_cast<std::int32_t>(products), false);
}
void GUI_ItemMixPopup::OnClickHelp() {
    ExplainNumbers(true, btnLabelDesc->object());
}

static const Named<GUI_ItemMixPopup> s_named;

}  // namespace game
