/*
 * Shows a pass: its tiers, the player's points, the next big reward and the ways to buy or earn
 * more. Draw looks the pass and its schedule up anew from the event's id, so an update needs no
 * state kept here beyond the rows in the sheet. Touches on tiers come back as notices of the sheet
 * and send requests. The big reward depends on the sheet, so it is worked out after the tiers are
 * in place and again whenever scrolling stops.
 */
#include "ui/events/EventPassPage.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/ScheduleObj.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_PASS.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Events.h"
#include "ui/controls/RewardProgress.h"
#include "ui/controls/WebPicture.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/events/GUI_MissionEventWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_PassUnlockPopup.h"
#include "ui/shop/GUI_PointPurchasePopup.h"
#include "ui/system/HistoryManager.h"

namespace game {

// Finds the pass by the kind in the event's id. The result may have no tiers or no package, so
// callers check for what they need.
static Pass PassOf(const LiveEvent& event) {
    return FindPass(EnumPassCategory::Battle, static_cast<std::int64_t>(event.id.KIND()));
}

void EventPassPage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    Listen(window, m_btnReceiveAll, [this] { OnClickReceiveAll(); });
    Listen(window, m_btnSpecialPurchase, [this] { OnClickPurchase(); });
    Listen(
        window, m_btnPointPlus, [this] { OnClickPointPlus(); }, "");
    Listen(
        window, m_btnGotoMission, [this] { OnClickMissions(); }, "");
    ListenToRows<PassTierState>(
        window, m_SheetRewardItem, eSheetEvent::ItemNotify, [&window](const PassTierState& tier, int isPremium) {
            // The request is keyed by the tier's number combined with the normal or premium side,
            // as both sides of a tier are separate rewards. Either answer may settle it, the same
            // pair that OnClickReceiveAll names.
            AskOnceFor<proto::GS_PASS_REWARD_ACK, proto::GS_BATTLE_PASS_REWARD_ALL_ACK>(
                window, NumberOfReward(tier, isPremium != 0), SendTakeRequest, tier, isPremium != 0);
        });
    m_SheetRewardItem->onEvent[eSheetEvent::StopViewMoving].add(
        {*this, [this](const SheetNotice&) { ShowBigReward(); }});
}
void EventPassPage::Tick() {
    const TimeSpan left = RealTimer::GetTimeSpanFrom(Event().endTime * 1000);
    // Unlike ShowEventTime, this shows the closing text already when exactly nothing is left.
    m_lblRemainTime->text =
        left > TimeSpan() ? Util::TimeSpanToDigitalString(left, {.absolutely = true}) : Util::Text("COMMON_PASS_TIME");
}

void EventPassPage::Draw(bool isChosen) {
    const LiveEvent& event = Event();
    Util::TextTo(m_lblTitle, event.title);
    Util::TextTo(m_lblSubTitle, event.lines.empty() ? "" : event.lines[0]);
    Util::SpriteTo(m_sprIllust, event.sprite);
    m_lblUserPassPoint->text = std::to_string(User::ResourcePointContainer().GetAmount(event.points));
    if (const auto package = PassOf(event).Package()) {
        Util::TextureFromPackageShopData(m_TextureMain, _go_Group_Loading, *package, 1);
        // The lock and the offer go away together once the package is bought.
        game::Show(m_goSpecialLock, !package->bBuyItem);
        game::Show(m_btnSpecialPurchase, !package->bBuyItem);
    }
    const auto schedule = MissionEventManager::Get_ScheduleObj(event.id);
    SetUsable(m_btnReceiveAll,
              User::PassRewardContainer().Get_AvailableRewardCount(EnumPassCategory::Battle, schedule.get()) > 0);
    ShowTiers(isChosen);
}
// A player who has taken all rewards is shown the tiers that are added at the end.
void EventPassPage::ShowTiers(bool isChosen) {
    const Pass pass = PassOf(Event());
    if (isChosen && pass.tiers.empty()) QDebug::LogError("Nobody knows the tiers of the pass {0}.", Event().id.KIND());
    std::vector<PassTierState> tiers = StatesOf(pass, pass.IsBought());
    const auto schedule = MissionEventManager::Get_ScheduleObj(Event().id);
    const bool hasAll =
        User::PassRewardContainer().Get_PassEventCompleted(EnumPassCategory::Battle, schedule.get(), false);
    // Has to be read before ShowItems replaces the rows, after which both counts would agree. With
    // 30 rows in the sheet and 31 tiers arriving, this is true.
    const bool hasMore = std::ssize(tiers) > m_SheetRewardItem->ItemCount();
    m_SheetRewardItem->ShowItems<PassTierRow>(std::move(tiers), &PassTierState::number);
    // Goes to the end when the event is chosen or tiers were added. Other updates leave the list
    // where the player scrolled it.
    if (hasAll && (isChosen || hasMore)) {
        m_SheetRewardItem->SetViewPositionToItemAt(m_SheetRewardItem->ItemCount() - 1, EnumScrollMode::Animated);
    } else if (isChosen) {
        // With no open tier the index is negative, and the list starts at the top.
        m_SheetRewardItem->SetViewPositionToItemAt(std::max(FirstOpenTier(*m_SheetRewardItem), 0));
    }
    // Collects the points in the order of the sheet's rows, so that entry and row match in the
    // progress bar. The search is dereferenced unchecked, which relies on the rows holding only
    // tiers of this pass; they were just made from it.
    std::vector<std::int64_t> needed;
    for (const auto* const tier : m_SheetRewardItem->GetAllItemDatas<PassTierState>())
        needed.push_back(std::ranges::find(pass.tiers, tier->number, &PassTier::number)->needPoint);
    Util::ShowRewardProgress(*m_SheetRewardItem, *m_pgRewardPoint, needed,
                             User::ResourcePointContainer().GetAmount(Event().points));
    ShowBigReward();
}
void EventPassPage::ShowBigReward() const {
    // Takes the sheet as well as the pass, which is why a scroll can change the result. If there
    // is none, the label and slots stay as they are.
    const auto next = NextBigReward(*m_SheetRewardItem, PassOf(Event()));
    if (!next) return;
    m_lblBigRewardPoint->text = next->label;
    FillTierSlots(m_ListItemBigReward, *next);
}

void EventPassPage::OnClickReceiveAll() const {
    const auto schedule = MissionEventManager::Get_ScheduleObj(Event().id);
    // Counts again at the touch, since the button reflects the count of the last Draw.
    if (User::PassRewardContainer().Get_AvailableRewardCount(EnumPassCategory::Battle, schedule.get()) < 1) return;
    AskOnce<proto::GS_BATTLE_PASS_REWARD_ALL_ACK, proto::GS_PASS_REWARD_ACK>(
        Window(), SendHandle::SendGS_BATTLE_PASS_REWARD_ALL_REQ, schedule->MyObjID);
}
void EventPassPage::OnClickPointPlus() const {
    const Pass pass = PassOf(Event());
    // Also protects the next line, as the maximum of an empty range is undefined.
    if (pass.tiers.empty()) return;
    // The highest need of any tier, wherever it stands in the list. For tiers at 100, 200 and 300
    // points, a player holding 300 gets the message instead of the offer.
    const std::int32_t most = std::ranges::max(pass.tiers, {}, &PassTier::needPoint).needPoint;
    if (User::ResourcePointContainer().GetAmount(Event().points) >= most)
        return void(ToastMessage::Show(Util::Text("E_PASS_POINTCOMPLETE")));
    if (pass.Package()) game::Open<GUI_PointPurchasePopup>({.EventID = Event().id});
}
void EventPassPage::OnClickPurchase() const {
    // The popup's text and main rewards come from this table; an event without a row there opens
    // nothing.
    const auto* const row =
        CLIENT_MISSION_SPECIAL_EVENT::Instance().GetMISSIONPASS_EVENT(static_cast<std::int64_t>(Event().id.KIND()));
    if (!row) return;
    game::Open<GUI_PassUnlockPopup>({.EventID = Event().id,
                                     .BannerDescTextKey = std::string(row->Popup_DescKey),
                                     .MainRewardObjs = {row->Popup_ItemList.begin(), row->Popup_ItemList.end()}});
}
// Missions bring the points. The way back from them leads to this page.
void EventPassPage::OnClickMissions() const {
    // The order matters: the history entry and the closing follow only if the missions window
    // opened. Otherwise the player stays on this page, and no way back is recorded for a step
    // never made.
    if (!GUI_MissionEventWindow::OpenUI()) return;
    HistoryManager::Instance().Push_History<GUI_EventPopup>(Param(GUI_EventPopup::PARAM{Event().id}));
    Window().Close();
}

}  // namespace game
