/*
 * Gathers what can add the wanted points, namely resource items from the inventory and the
 * player's gold, and lets the player spend one of these sources. Sources makes the list; ShowAll
 * draws it and keeps the chosen source as long as it is still there; OnSelect and OnCount then
 * bring buttons, range and texts in line with the choice. The click handlers check the missing
 * points again before they send a request, and the events for items and resources lead back to
 * ShowAll.
 */
#include "ui/player/GUI_CommanderChargePopup.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_INVEN.h"
#include "requests/Heroes.h"
#include "requests/Items.h"
#include "ui/controls/Controls.h"
#include "ui/items/ListedContent.h"

namespace game {

using Me = GUI_CommanderChargePopup;

void Me::OnBuilt() {
    NeedParam(m_param, &Me::Begin);
    m_titleLabels = {lblCaption};
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    m_sheetItem->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_sheetItem, eSheetEvent::ItemSelected, &Me::OnSelect);
    count.Bind(this, &Me::OnCount);
    BindControlEvent(m_btnUseItem, &Me::OnClickUseItem);
    BindControlEvent(m_btnChargeByCash, &Me::OnClickChargeByCash);
}
void Me::Begin() {
    // A choice from an earlier opening must not survive, as the popup may now be about other
    // points. ShowAll finds no match for the empty id and takes the first source.
    m_source = {};
}

static const COMMON_COMMANDER_POINT::tagTABLE* Offer(EnumResourcePoint points) {  // null: can't be bought for gold
    const auto* const row = COMMON_COMMANDER_POINT::Instance().GetTABLE(static_cast<std::int64_t>(points));
    // Callers read the first entry of both lists without a check, so a row counts as an offer only
    // if neither list is empty.
    return row && !row->Consumptions.empty() && !row->Properties.empty() ? row : nullptr;
}
std::int64_t Me::Lack() const {
    // Falls below 0 if the player has more than the capacity: 100 - 120 gives -20. Callers
    // therefore compare with < 1 or > 0, never with == 0.
    return User::GetResourcePointCapacity(m_param.points) - User::ResourcePointContainer().GetAmount(m_param.points);
}
std::vector<Me::Source> Me::Sources() const {
    std::vector<Source> sources;
    const ObjID points(EnumCategory::Resource, m_param.points);
    for (const ObjID& id : User::InventoryContainer().GetItemIDsByProperty(points.ContentID())) {
        const auto item = User::InventoryContainer().GetData(id);
        const auto* const row =
            item ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item->MyObjID.KIND())) : nullptr;
        if (!row || item->MyObjID.Category() != EnumCategory::Item || row->Type != EnumItemType::RESOURCE) continue;
        const ObjID gain = ObjIDAnalyzer::FindInProperties(row->Properties, EnumCategory::Resource, m_param.points);
        // The sign of the table's value is dropped, because the amount is used as a gain and as a
        // divisor.
        sources.push_back({item->MyObjID, std::abs(gain.Value1()), item->Count(), NameOfContent(item->MyObjID)});
    }
    const std::int64_t gold = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold);
    // Any gold at all is enough to be listed; whether it covers the price is decided in OnSelect.
    if (const auto* const offer = Offer(m_param.points); offer && gold > 0) {
        const ObjID id(EnumCategory::Resource, EnumResourcePoint::Gold);
        sources.push_back({id, std::abs(offer->Properties[0].Value1()), gold, Util::Text("COMMON_RESOURCE_5_NAME")});
    }
    // Sorts by category and, within it, by points per item, smallest first. Equal entries keep the
    // order in which they were added.
    std::ranges::stable_sort(sources, {},
                             [](const Source& source) { return std::pair(source.id.Category(), source.amount); });
    return sources;
}

void Me::ShowAll() {
    SetCaption(Util::Text("COMMANDER_POPNAME_02"));
    auto sources = Sources();
    const auto chosen = std::ranges::find(sources, m_source.id, &Source::id);
    const bool isThere = chosen != sources.end();
    // A copy, because sources is moved away in the next step. It comes from the new list and not
    // from m_source, so that the number held is current. Without any sources it is empty, and
    // OnSelect hides both the item part and the gold part.
    const Source source = isThere ? *chosen : sources.empty() ? Source() : sources.front();
    m_sheetItem->ShowItems<Block>(std::move(sources), [](const Source& source) { return source.id.ContentID(); });
    // Needed even if the choice is unchanged: the lack of points and the number held may differ
    // now, and the range depends on both.
    OnSelect(source);
    // A source that is still there keeps its selection and the player's scroll position.
    if (isThere) return;
    m_sheetItem->SelectItemAt(0);
    m_sheetItem->SetViewPositionToItemAt(0);
}
void Me::Block::OnUpdatedBlock(const Source& source) {
    m_itemSlot->Show(source.id, {.count = source.held});
    (*m_itemSlot)->SetCollider(false);
    m_lblName->text = source.title;
}

// Proposes all that is needed, until the player has chosen a count.
void Me::OnSelect(const Source& source) {
    // Has to be worked out before m_source is overwritten.
    const bool isOther = source.id != m_source.id;
    m_source = source;
    const bool isGold = source.id.Category() == EnumCategory::Resource, isItem = !isGold && !source.id.IsEmpty();
    m_goUseItemUI->setActive(isItem);
    Show(m_btnUseItem, isItem);
    m_goUseCashUI->setActive(isGold);
    Show(m_btnChargeByCash, isGold);
    if (const auto* const offer = isGold ? Offer(m_param.points) : nullptr) {
        const std::int64_t price = offer->Consumptions[0].Value1();
        m_lblChargeByCashDesc->text =
            Util::TextFormat("COMMANDER_POPSTRING_02", Util::MakeAmountString(source.amount, {.fullset = true}));
        SetUsable(m_btnChargeByCash, ShowCost(m_lblChargeCostCash, price, EnumResourcePoint::Gold));
    }
    if (!isItem) return;
    // Divides and rounds up: 250 missing points at 100 each need (250 - 1) / 100 + 1 = 3 items,
    // and 200 need 2. The first test also prevents a division by 0.
    const std::int64_t needed = source.amount < 1 || Lack() < 1 ? 0 : (Lack() - 1) / source.amount + 1;
    const std::int64_t most = std::min(needed, source.held);
    // If nothing is needed, most is 0 and the range is empty; OnCount shows "--" for that.
    count.SetRange(1, most);
    isOther ? count.Select(most) : count.Propose(most);
    // Called directly because the texts also depend on the source and the lack of points, which
    // can change while the count stays the same.
    OnCount(count.Count());
}
void Me::OnCount(std::int64_t chosen) {
    const std::int64_t capacity = User::GetResourcePointCapacity(m_param.points);
    m_lblItemCount->text = count.Most() < 1 ? "--" : *Format("{0}/{1}", chosen, count.Most());
    // The points after use, not capped: with 50 of 300 points, three items of 100 read "350/300".
    m_lblTargetState->text = *Format("{0}/{1}", capacity - Lack() + chosen * m_source.amount, capacity);
    SetUsable(m_btnUseItem, chosen > 0);
}

void Me::OnClickUseItem() {
    if (Lack() > 0 && count.Count() > 0) {
        AskOnce<proto::GS_INVEN_USE_RESOURCE_ACK>(SendHandle::SendGS_INVEN_USE_RESOURCE_REQ, m_source.id, count.Count(),
                                                  true);
    }
}
void Me::OnClickChargeByCash() {
    const auto* const offer = Offer(m_param.points);
    const auto& means = User::ResourcePointContainer();
    // The price is checked against the gold at the moment of the click, which may be less than
    // when the button was drawn.
    if (Lack() > 0 && offer && means.IsEnough(EnumResourcePoint::Gold, offer->Consumptions[0].Value1())) {
        AskOnce<proto::GS_COMMANDER_CHARGE_POINT_ACK>(SendHandle::SendGS_COMMANDER_CHARGE_POINT_REQ,
                                                      static_cast<std::int64_t>(m_param.points), 1);
    }
}

static const Named<Me> s_named;

}  // namespace game
