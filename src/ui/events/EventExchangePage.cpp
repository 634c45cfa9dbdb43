/*
 * Lists an event's exchange offers and opens a popup for the one tapped. Draw() has OffersOf()
 * gather what a row needs from the schedule and the player's holdings, so a Block draws from its
 * Offer alone. A tap on a row's button brings that Offer to OnExchange(). The amounts are those of
 * the last Draw(), so a change in holdings shows after the next one.
 */
#include "ui/events/EventExchangePage.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/ScheduleObj.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/items/GUI_ItemExchangePopup.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/ToastMessage.h"
#include "world/territory/TerritorySeasonManager.h"

namespace game {

// Gives an empty list if the event has no schedule or no exchange properties. Items that need
// nothing are left out, so the offers returned have at least one entry in needs; Draw() relies on
// this when it reads needs[0].
static std::vector<EventExchangePage::Offer> OffersOf(const LiveEvent& event) {
    std::vector<EventExchangePage::Offer> offers;
    const auto schedule = MissionEventManager::Get_ScheduleObj(event.id);
    if (!schedule || !schedule->Properties_ExChange) return offers;
    const bool isCollection = event.look == EnumEvent_UIType::Event_Collect;
    for (const ExChangeItem& item : schedule->Properties_ExChange->Item) {
        std::vector<ObjID> needs = item.GetConsumptions();
        if (needs.empty()) continue;
        // Outside a collection event only the first need counts. Cutting the list here, before
        // isPayable is worked out, keeps the others from making an offer unpayable.
        if (!isCollection) needs.resize(1);
        const auto counter = static_cast<EnumResourcePoint>(item.EnumResourcePoint);
        offers.push_back({.counter = counter,
                          .reward = item.GetRewardItem(),
                          .made = User::ResourcePointContainer().GetAmount(counter),
                          .limit = item.Limit,
                          .isPayable = Util::VerifyConsumptionsNew(Util::ConvertConsumptions(needs, 1)),
                          .isCollection = isCollection});
        // Fills held and isEnough in step with needs, so that one index fits all three. The move
        // of needs has to wait until this loop is done.
        for (const ObjID& need : needs) {
            const Util::ConsumptionState state = Util::GetConsumptionState(need);
            offers.back().held.push_back(state.Current);
            offers.back().isEnough.push_back(state.IsEnough);
        }
        offers.back().needs = std::move(needs);
    }
    return offers;
}

void EventExchangePage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    ListenToRows<Offer>(window, m_Sheet, eSheetEvent::ItemNotify, [this](const Offer& offer) { OnExchange(offer); });
}
void EventExchangePage::Tick() {
    const TimeSpan left = RealTimer::GetTimeSpanFrom(Event().endTime * 1000);
    // Once the end is reached, the difference is no longer positive and the label stays at
    // "00:00".
    m_lblRemainTime->text = left > TimeSpan() ? Util::TimeSpanToDigitalString(left) : "00:00";
}

void EventExchangePage::Draw(bool isChosen) {
    const LiveEvent& event = Event();
    const auto* const row =
        CLIENT_MISSION_SPECIAL_EVENT::Instance().GetEXCHANGE_EVENT(static_cast<std::int64_t>(event.id.KIND()));
    Util::TextTo(m_lblTitle, event.title);
    Util::TextTo(m_lblSubTitle, event.lines.empty() ? "" : event.lines[0]);
    Util::TextTo(m_lblDetail, row && !row->Event_DescText.empty() ? row->Event_DescText[0] : "");
    game::Show(m_sprIllust, !event.sprite.empty());
    Util::SpriteTo(m_sprIllust, event.sprite);
    const auto season = TerritorySeasonManager::GetTerritorySeasonByType(static_cast<std::uint32_t>(event.id.KIND()));
    // The season's number picks the background: 2 shows the third object and hides the rest. A
    // number outside the list hides them all.
    for (std::size_t i = 0; i < m_goBGs.size(); ++i) game::Show(m_goBGs[i], i == static_cast<std::size_t>(season));
    std::vector<Offer> offers = OffersOf(event);
    // The icon and the points come from the first offer in the schedule's order, so this has to
    // happen before the sort.
    if (!offers.empty()) {
        Util::SetIcon(m_sprPointIcon, offers[0].needs[0]);
        m_lblUserPoint->text = std::to_string(offers[0].held[0]);
    }
    // The stable sort keeps the schedule's order among offers with the same counter.
    std::ranges::stable_sort(offers, {}, &Offer::counter);
    m_Sheet->ShowItems<Block>(std::move(offers), &Offer::counter);
    // Goes back to the top only when the page is chosen; another redraw doesn't ask the sheet to
    // move.
    if (isChosen) m_Sheet->SetViewPositionToItemAt(0);
}

void EventExchangePage::OnExchange(const Offer& offer) const {
    // Ordinary offers keep their button usable even if the player holds too little, so the tap
    // gets here and is answered with a reason.
    if (!offer.isPayable) return void(ToastMessage::Show(Util::Text("E_EXCHANGE_CONSUMPTION_ITEM_LACK")));
    game::Open<GUI_ItemExchangePopup>({.eventRun = static_cast<std::int64_t>(Event().run.DatabaseID()),
                                       .reward = offer.reward,
                                       .needs = offer.needs,
                                       .limit = offer.limit,
                                       .counter = offer.counter,
                                       .isCollection = offer.isCollection});
}

void EventExchangePage::Block::OnUpdatedBlock(const Offer& offer) {
    m_RewardItemSlot->Show(offer.reward);
    m_lblRewardItemName->text = offer.isCollection ? "" : NameOfContent(offer.reward);
    // Goes through the block's places, not the offer's needs. A place without a need gets an empty
    // ObjID and no text, which also clears what an earlier offer left there.
    for (std::size_t i = 0; i < needs.size(); ++i) {
        const bool isNeeded = i < offer.needs.size();
        needs[i].slot->Show(isNeeded ? offer.needs[i] : ObjID());
        needs[i].lblCount->text = "";
        if (!isNeeded) continue;
        // With 2 held and 3 needed, a collection event shows "2/3" and another event just "3".
        needs[i].lblCount->text =
            (offer.isCollection ? std::to_string(offer.held[i]) + "/" : "") + std::to_string(offer.needs[i].Value1());
        Util::LabelColorTo(needs[i].lblCount, offer.isEnough[i] ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    }
    // Shows what is left: a limit of 5 with 2 made gives "3/5".
    m_lblLimitCount->text = std::to_string(offer.limit - offer.made) + "/" + std::to_string(offer.limit);
    game::Show(m_go_soldOut, !offer.IsLeft());
    game::Show(m_go_rewardEffect, offer.isCollection && offer.IsLeft() && offer.isPayable);
    // A collection offer must be payable to be tapped, while another offer only has to be left;
    // OnExchange() then handles the lack.
    SetUsable(m_btnExChange, offer.IsLeft() && (offer.isPayable || !offer.isCollection));
}

}  // namespace game
