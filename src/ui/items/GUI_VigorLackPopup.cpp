/*
 * Lets the player refill one kind of points with items or, for one of the kinds, by watching an
 * advert. ShowAll picks the bar and title for m_param.type, then ShowPoints and ShowItems fill in
 * the numbers and rows, which they also do every second and when data changes. A click on a row
 * goes through OnUse to WatchAdvert or to a request for the item. m_isAdvertAsked keeps the
 * advert's button unusable from the request until the answer or the next opening.
 */
#include "ui/items/GUI_VigorLackPopup.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "core/scene/AnimatorExtension.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_ADVERTISE.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/Events.h"
#include "requests/Items.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"

namespace game {

struct PointKind {
    EnumResourcePoint points;
    const char* titleKey;
    std::vector<std::int64_t> items;
};
static std::vector<PointKind> Kinds() {  // in the order of the bars
    using Const = COMMON_CONST_INFO;
    // ShowAll pairs each entry with the bar at the same index, so a new kind must stand at the
    // place of its bar.
    return {{EnumResourcePoint::CommanderHaviorPoint,
             "COMMANDER_POPNAME_02",
             {Const::ACTIONPOINT_RECOVERY_ITEM_01, Const::ACTIONPOINT_RECOVERY_ITEM_02,
              Const::ACTIONPOINT_RECOVERY_ITEM_03, Const::ACTIONPOINT_RECOVERY_ITEM_04}},
            {EnumResourcePoint::CommanderPointNano,
             "COMMANDER_POPNAME_06",
             {Const::LOOTINGPOINT_RECOVERY_ITEM_01, Const::LOOTINGPOINT_RECOVERY_ITEM_02,
              Const::LOOTINGPOINT_RECOVERY_ITEM_03, Const::LOOTINGPOINT_RECOVERY_ITEM_04}},
            {EnumResourcePoint::GlobalPVPTicket,
             "COMMON_UI_COMBAT_TICKET_CHARGE",
             {Const::GLOBAL_PVP_BATTLE_TICKET_ITEM_01}}};
}

void GUI_VigorLackPopup::OnBuilt() {
    using Me = GUI_VigorLackPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindSheetEvent(sheetItem, eSheetEvent::ItemNotify, &Me::OnUse);
    RefreshOn({ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_ADVERTISE_REWARD}, &Me::ShowItems);
    ReceiveGameEvent(ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE, &Me::OnAdvertAnswered);
    ReceiveGameEvent(&Me::OnPointsChanged);
    Every(1s, &Me::ShowPoints);
    // The cool time and the time left until tomorrow run down without any change of data, so the
    // rows have to be built again each second.
    Every(1s, &Me::ShowItems);
    Every(1s, &Me::AskForNewDay);
}
void GUI_VigorLackPopup::OnOpened(const Param&) {
    AdvertiseManager::LoadAdMobRV();
    // A request that was never answered would otherwise keep the button unusable when the popup is
    // opened again.
    m_isAdvertAsked = false;
}
void GUI_VigorLackPopup::ShowAll() {
    const auto* const look = CLIENT_RESOURCE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(m_param.type));
    const auto kinds = Kinds();
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        const bool isShown = kinds[i].points == m_param.type;
        // Goes through every kind, not just the shown one, so that the bars of the others are
        // switched off.
        _UIs.objectAt(i).setActive(isShown);
        if (isShown) lbl_Title->text = Util::Text(kinds[i].titleKey);
        if (isShown && look) Util::SpriteTo(_UIs[i].spr_Type, look->SpritePortraitKey);
    }
    ShowPoints();
    ShowItems();
}

void GUI_VigorLackPopup::ShowPoints() {
    const std::int64_t amount = User::ResourcePointContainer().GetAmount(m_param.type);
    const std::int64_t most = User::GetResourcePointCapacity(m_param.type);
    // A capacity of 0 gives an empty bar instead of a division by zero.
    const double part = most > 0 ? static_cast<double>(amount) / static_cast<double>(most) : 0;
    for (PBar& bar : _UIs) {
        bar.lbl_Value->text = std::to_string(amount) + "/" + std::to_string(most);
        // Points may exceed the capacity: 150 of 100 is written as "150/100", while the bar stops
        // at 1.
        bar.pbar_Curr->value = static_cast<float>(std::clamp(part, 0.0, 1.0));
    }
}
// Watched adverts are counted per day, so on a new day the client asks for the new count.
void GUI_VigorLackPopup::AskForNewDay() {
    // This is tested every second, hence AskOnce and not a plain send.
    if (User::AdHistoryContainer().IsOfEarlierDay())
        AskOnce<proto::GS_ADVERTISE_REFRESH_ACK>(SendHandle::SendGS_ADVERTISE_REFRESH_REQ);
}

// Adverts

constexpr EnumAdvertiseType kAdvert = EnumAdvertiseType::HaviorPoint;

static const COMMON_ADVERTISE_INFO::tagITEMTYPETABLE* AdvertRow() {
    return COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(kAdvert);
}
static int CountWatched() {
    return User::AdHistoryContainer().GetCompleteRewardCount(kAdvert);
}
static bool IsEveryAdvertWatched() {
    return CountWatched() >= COMMON_ADVERTISE_INFO::AD_BEHAVIOR_TYPE_REWARD_LIMIT_CNT;
}
static TimeSpan CoolTime() {  // until the next advert can be watched
    const auto* const row = AdvertRow();
    const auto last =
        row ? User::AdHistoryContainer().GetData(kAdvert, static_cast<std::uint64_t>(row->KIND)) : nullptr;
    // Without a record of an earlier advert there is nothing to wait for.
    if (!last) return TimeSpan();
    // Both parts must be in the same unit, since the sum is multiplied by 1000 as a whole for the
    // timer.
    const std::int64_t end = last->EndTime + COMMON_ADVERTISE_INFO::AD_BEHAVIOR_TYPE_VIEW_COOL_TIME;
    // An end that has passed would give a negative span. The callers get zero instead.
    return std::max(RealTimer::GetTimeSpanFrom(end * 1000), TimeSpan());
}

std::optional<GUI_VigorLackPopup::ItemData> GUI_VigorLackPopup::Advert() const {
    const ObjID reward = AdHistoryContainer::GetCurAdvertiseReward(kAdvert);
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()));
    // ShowItems leaves the advert's row out in this case. WatchAdvert relies on that, as it reads
    // AdvertRow() without a check.
    if (!AdvertRow() || reward.IsEmpty() || !row) return std::nullopt;
    const int most = COMMON_ADVERTISE_INFO::AD_BEHAVIOR_TYPE_REWARD_LIMIT_CNT;
    // One item may give several things, so the description takes only the amount of the points
    // shown here.
    const ObjID points = ObjIDAnalyzer::FindInProperties(row->Properties, EnumCategory::Resource, m_param.type);
    const TimeSpan cool = CoolTime();
    ItemData advert{.qdtData = row, .isAdvert = true};
    advert.title = Util::TextFormat("COMMON_STAMINA_FREE_AD_COUNT", CountWatched(), most);
    advert.desc = Util::TextFormat("COMMON_STAMINA_FREE_AD_COUNT_DESC", most, points.Value1());
    // Needs an advert left for today, no cool time and no request under way.
    advert.canWatch = !IsEveryAdvertWatched() && cool <= TimeSpan() && !m_isAdvertAsked;
    // The daily limit comes first: after the last advert the player sees the time until tomorrow,
    // even if a cool time is still running.
    advert.coolTime = IsEveryAdvertWatched() ? Util::Text("COMMON_UI_MISSION_BUTTON_COMPLETE") + "\n" +
                                                   Util::DigitalStringRemainTimeToTomorrow()
                      : cool > TimeSpan() ? Util::TimeSpanToDigitalString(cool)
                                          : Util::Text("COMMON_UI_ADVERTISING_REWARD_SNIPER");
    return advert;
}
void GUI_VigorLackPopup::WatchAdvert() {
    // Tested again at the click, because the row may be up to a second old.
    if (IsEveryAdvertWatched() || CoolTime() > TimeSpan()) {
        ToastMessage::Show(Util::Text(IsEveryAdvertWatched() ? "E_AD_REWARD_ALREADY" : "E_AD_REWARD_COOLTIME"));
        return;
    }
    // Takes the result of Watch, so the button stays usable if no advert was started. The callback
    // captures only the kind and not the popup, so it doesn't depend on the popup still being
    // there.
    m_isAdvertAsked = AdvertiseManager::Watch([kind = AdvertRow()->KIND](std::int32_t step) {
        return SendHandle::SendGS_ADVERTISE_ITEM_REWARD_REQ(step, kAdvert, kind, User::UserID());
    });
    // Shows the unusable button at once, not only at the next tick.
    ShowItems();
}
void GUI_VigorLackPopup::OnAdvertAnswered() {
    m_isAdvertAsked = false;
    ShowItems();
}

// Items

void GUI_VigorLackPopup::ShowItems() {
    std::vector<ItemData> rows;
    for (const auto& [points, titleKey, items] : Kinds()) {
        if (points != m_param.type) continue;
        // Only this kind of points can be refilled by adverts. The advert's row comes before the
        // items.
        if (points == EnumResourcePoint::CommanderHaviorPoint) {
            if (auto advert = Advert()) rows.push_back(std::move(*advert));
        }
        for (const std::int64_t kind : items) {
            const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(kind);
            if (!row) continue;
            // Items that the player has none of are listed too. Block::OnUpdatedBlock makes their
            // button unusable.
            const auto count = User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, kind));
            rows.push_back(
                {.qdtData = row, .Count = count, .title = Util::Text(row->Name), .desc = Util::Text(row->NameDesc)});
        }
    }
    sheetItem->ShowItems<Block>(std::move(rows), &ItemData::qdtData);
}
void GUI_VigorLackPopup::OnUse(ItemData& item) {
    if (item.isAdvert) return WatchAdvert();
    const std::uint64_t content = ObjID::MakeContentID(EnumCategory::Item, item.qdtData->KIND);
    const auto held = User::InventoryContainer().GetItem(content);
    // Names the owned item if there is one. Otherwise the request carries the content ID of the
    // kind, and the last argument is false.
    SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(held ? held->MyObjID : ObjID(content), 1, held != nullptr);
}

// Plays a state of an effect once.
static Routine PlayEffect(KeptUIEffect& effect, std::string_view key, std::string_view state) {
    // As a coroutine this goes on after the call has returned, so the effect and the characters
    // behind both views must last until it ends. The callers pass a member and literals.
    effect.Show(key);
    const auto animators = effect.at->getAll<Animator>(true);
    // Without an animator there is nothing to wait for, and the effect is taken away at once.
    if (!animators.empty()) co_await Play(animators.front(), state);
    effect.Show("");
}
void GUI_VigorLackPopup::OnPointsChanged(const DATA_BASE_INFO_RESOURCEPOINT& changed) {
    const auto own = changed.m_diffamount.find(m_param.type);
    // The event covers all resources. A change of other points, or one of 0, neither redraws nor
    // plays the effect.
    if (own == changed.m_diffamount.end() || own->second == 0) return;
    ShowPoints();
    run(PlayEffect(barEffect, "FX_UI_ACTING_POWER_PRG", "fx_ui_acting_power_bar"));
}

void GUI_VigorLackPopup::Block::OnInitialized() {
    NotifyOnClick(btn_useitem);
    NotifyOnClick(btn_AdView);
    // A click does two things: the notice above leads to the popup's OnUse, which sends the
    // request, and this handler plays the effect on the row without waiting for an answer.
    btn_useitem->onClick.add({this, &Block::OnUse});
    btn_AdView->onClick.add({this, &Block::OnUse});
}
void GUI_VigorLackPopup::Block::OnUse() {
    run(PlayEffect(useEffect, "FX_UI_ACTING_POWER_ITEMSLOT", "fx_ui_acting_power_usebox"));
}
void GUI_VigorLackPopup::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_itemtitle->text = item.title;
    lbl_itemexplain->text = item.desc;
    // The count is written only above 0, so the advert's row shows the item without a number.
    slot_item->Show(ObjID(EnumCategory::Item, item.qdtData->KIND, item.Count));
    (*slot_item)->SetCount(item.Count > 0, Util::WholeAmount(item.Count));
    // Each row shows one of the two buttons. Both are updated all the same, because a block may be
    // given another item later.
    Show(btn_useitem, !item.isAdvert);
    Show(btn_AdView, item.isAdvert);
    SetUsable(btn_useitem, item.Count > 0);
    SetUsable(btn_AdView, item.canWatch);
    Show(go_AdButtonEffect, item.canWatch);
    lbl_CoolTime->text = item.coolTime;
}

static const Named<GUI_VigorLackPopup> s_named;

}  // namespace game
