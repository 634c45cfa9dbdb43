/*
 * Turns the table of adverts and the player's history into a list of rows, and taps on those rows
 * into requests to the server. ShowAdverts works out the state of each row, and Block draws it
 * without looking anything up. Taps come back through OnAdvert, which asks the history again
 * before it acts. m_isBusy ties the two directions together: starting an advert sets it, each
 * rebuild copies it into the rows, and OnWatched clears it. Tick keeps the clocks moving once a
 * second without rebuilding the list.
 */
#include "ui/events/GUI_AdvertisementDlgPopup.h"

#include <algorithm>
#include <utility>

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "net/proto/GS_ADVERTISE.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/Events.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_Utility.h"
#include "world/sound/SoundManager.h"

namespace game {

using Adverts = COMMON_ADVERTISE_INFO;
static constexpr auto kDaily = EnumAdvertiseType::DailyReward;

// The steps of watching and the collecting of a reward go out as the same request, and the step
// number tells them apart.
static bool AskServer(std::int32_t step, std::int64_t advert) {
    return SendHandle::SendGS_ADVERTISE_REWARD_REQ(step, advert, enumAdViewType::ADXType);
}

void GUI_AdvertisementDlgPopup::OnBuilt() {
    using Me = GUI_AdvertisementDlgPopup;
    m_closeButtons = {btn_Exit};
    // ShowAdverts is tied to both kinds of data because it reads both: the history gives the
    // states and pauses, the mission schedule gives the bonus rewards. ShowLast reads the table
    // alone.
    Draws(&Me::ShowAdverts, {ID::DATA_BASE_INFO_ADVERTISE_REWARD, ID::DATA_BASE_INFO_MISSION_SCHEDULE});
    Draws(&Me::ShowLast);
    BindSheetEvent(sheet_List, eSheetEvent::ItemNotify, &Me::OnAdvert);
    ReceiveGameEvent(ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE, &Me::OnWatched);
    Every(1s, &Me::Tick);
}
void GUI_AdvertisementDlgPopup::OnOpened(const Param&) {
    AdvertiseManager::LoadAdMobRV();
    // Drops what the last opening left behind. A busy flag that stayed set would keep the view
    // buttons shut, and an old m_confirmed would keep Tick from reporting the same new mark again.
    m_isBusy = false;
    m_confirmed = 0;
    if (go_Character_Pos)
        GUI_Utility::OpenProductGuideToolTip(*this, go_Character_Pos,
                                             {.closeDisplays = {this}, .objIDs = {}, .scale = {1.4f, 1.4f, 1.4f}});
}
// Opened again while it is open, the popup closes. Otherwise it scrolls to what the player can do next.
void GUI_AdvertisementDlgPopup::OnRefreshed(const Param&, bool opening) {
    if (!opening) return Close();
    // A reward waiting to be collected comes first, and among several the last one wins. Without
    // one, the search goes to the first unwatched advert whose pause is over. If that fails too,
    // the negative index becomes 0, the top of the list.
    int place = sheet_List->FindLastItemIndexByData<ItemData>(
        [](const ItemData& advert) { return advert.state == State::Viewed; });
    if (place < 0) {
        place = sheet_List->FindItemIndexByData<ItemData>([](const ItemData& advert) {
            return advert.state == State::ToView && RealTimer::IsPastTime(advert.CoolEndTimeMS);
        });
    }
    sheet_List->SetViewPositionToItemAt(std::max(place, 0));
}

void GUI_AdvertisementDlgPopup::ShowAdverts() {
    const AdHistoryContainer& history = User::AdHistoryContainer();
    const auto& schedules = User::MissionScheduleContainer();
    std::vector<ItemData> adverts;
    bool isMarked = false;
    for (const auto& row : Adverts::Instance().GetTABLE()) {
        const auto kind = static_cast<std::uint64_t>(row.KIND);
        const int index = static_cast<int>(adverts.size());
        ItemData& advert = adverts.emplace_back();
        // Adverts are watched in table order, so the number already watched is also the index of
        // the next one: after two, the row with index 2, shown as number 3, is next.
        advert = {.Kind = row.KIND,
                  .Index = index,
                  .state = history.IsCompleteReward(kDaily, kind) ? State::Rewarded
                           : history.IsCompleteView(kDaily, kind) ? State::Viewed
                                                                  : State::ToView,
                  .isNext = index == history.GetViewCompleteCount(kDaily),
                  .isBusy = m_isBusy,
                  .listRewards = {row.Rewards.begin(), row.Rewards.end()}};
        // Marks the first unwatched row and no other. For the states Rewarded, ToView, ToView, the
        // first row stops at the comparison, the second finds isMarked false and sets it, and the
        // third finds it true and stays unmarked.
        advert.isMarked =
            advert.state == State::ToView && !std::exchange(isMarked, isMarked || advert.state == State::ToView);
        const std::int64_t before = history.GetPrevAdvertiseTime(kDaily, kind);
        // The sum is in seconds and the field in milliseconds: a last view at 5000 with a pause of
        // 600 gives 5600000. Without an earlier view, or with the pause lifted, the field stays 0,
        // which Block takes as no pause.
        if (before > 0 && !history.bIsRemoveCooltime)
            advert.CoolEndTimeMS = (before + Adverts::AD_VIEW_COOLTIME) * 1000;
        const ObjID bonus = schedules.Get_BonusRewardObjID(EnumBonusRewardsSupplyPlace::Advertise, row.KIND);
        // The bonus takes a free place behind the row's own rewards. When the row is already full,
        // it is left out.
        if (std::ssize(advert.listRewards) < Adverts::AD_MAX_REWARD_COUNT && !bonus.IsEmpty())
            advert.listRewards.push_back(bonus);
    }
    // The size has to be read here, before the list is moved into the sheet.
    lbl_Num->text =
        Util::TextFormat("COMMON_MARKET_FREE_AD_COUNT", history.GetCompleteRewardCount(kDaily), std::ssize(adverts));
    sheet_List->ShowItems<Block>(std::move(adverts), &ItemData::Kind);
}
void GUI_AdvertisementDlgPopup::Block::OnInitialized() {
    NotifyOnClick(btn_View, View);
    NotifyOnClick(btn_Receive, Receive);
}
void GUI_AdvertisementDlgPopup::Block::OnUpdatedBlock(const ItemData& item) {
    // The pause is compared with the clock at each drawing, not stored as a flag. That is why the
    // button can open by itself when Tick redraws the visible rows.
    const bool cools = item.CoolEndTimeMS > 0 && !RealTimer::IsPastTime(item.CoolEndTimeMS);
    const bool isUsable = !cools && item.isNext && !item.isBusy;
    lbl_Index->text = std::to_string(item.Index + 1);
    FillSlots(itemSlots, item.listRewards);
    game::Show(go_Effect, item.isMarked);
    game::Show(btn_Complete, item.state == State::Rewarded);
    game::Show(btn_Receive, item.state == State::Viewed);
    game::Show(btn_View, item.state == State::ToView);
    game::Show(spr_Dimmed, !isUsable);
    SetUsable(btn_View, isUsable);
    lbl_View->text = cools ? Util::TextFormat("COMMON_MARKET_FREE_AD_COOLTIME",
                                              Util::RealTimeSpanToDigitalString(item.CoolEndTimeMS))
                           : Util::Text("COMMON_MARKET_FREE_AD_VIEW");
}
// The last advert is the one with the highest KIND, wherever it stands in the table. With two
// rewards, slots 0 and 1 are filled and get the effect, while slots 2 and 3 are shown with an
// empty id. An empty table empties all the slots.
void GUI_AdvertisementDlgPopup::ShowLast() {
    const auto& rows = Adverts::Instance().GetTABLE();
    const auto last = std::ranges::max_element(rows, {}, [](const auto& row) { return row.KIND; });
    for (std::size_t i = 0; i < FinalRewars.size(); ++i) {
        const bool isThere = last != rows.end() && i < (*last).Rewards.size();
        FinalRewars[i].Show(isThere ? (*last).Rewards[i] : ObjID());
        if (!isThere) continue;
        FinalRewars[i]->BindEffect("FX_UI_AD_ITEM_REWARD");
        FinalRewars[i]->SetEffect(true);
    }
}

// The row may have been drawn before the latest answer of the server, so both branches check the
// history instead of trusting advert.state.
void GUI_AdvertisementDlgPopup::OnAdvert(ItemData& advert, int wish) {
    const AdHistoryContainer& history = User::AdHistoryContainer();
    const std::int64_t kind = advert.Kind;
    if (wish == Block::Receive) {
        if (!history.IsCompleteView(kDaily, static_cast<std::uint64_t>(kind)))
            return void(ToastMessage::Show(Util::Text("E_AD_REWARD_ALREADY")));
        SoundManager::Play_SFX("sfx_ui_button_chaptermission_reward");
        constexpr auto kReward = static_cast<std::int32_t>(EnumAdCommand::Reward);
        AskOnce<proto::GS_ADVERTISE_REWARD_ACK>([kind] { return AskServer(kReward, kind); });
        return;
    }
    SoundManager::Play_SFX(kClickSound);
    if (history.IsExistRewardHistory(static_cast<std::uint64_t>(kind)))
        return void(ToastMessage::Show(Util::Text("E_AD_INVALID_COMMAND")));
    if (m_isBusy) return;
    // The lambda holds its own copy of kind, so it doesn't depend on the row, which ShowAdverts
    // replaces right after. The flag takes the result of Watch: if no advert starts, the buttons
    // stay usable.
    m_isBusy = AdvertiseManager::Watch([kind](std::int32_t step) { return AskServer(step, kind); });
    ShowAdverts();
}
// Gives the buttons back but grants nothing. The reward still needs its own tap on the receive
// button.
void GUI_AdvertisementDlgPopup::OnWatched() {
    m_isBusy = false;
    ShowAdverts();
}

// On a new day, the server resets the adverts only when it is asked to.
void GUI_AdvertisementDlgPopup::Tick() {
    AdHistoryContainer& history = User::AdHistoryContainer();
    lbl_DailyRefreshTime->text =
        Util::TextFormat("COMMON_MARKET_FREE_AD_DESC01", Util::DigitalStringRemainTimeToTomorrow());
    if (history.IsOfEarlierDay()) AskOnce<proto::GS_ADVERTISE_REFRESH_ACK>(SendHandle::SendGS_ADVERTISE_REFRESH_REQ);
    const std::uint64_t isNew = history.NewMarkState();
    // Reports each new state once, though this runs every second. With a state of 5, the first
    // tick swaps 0 for 5 and sends; the next swaps 5 for 5 and stays silent.
    if (isNew > 0 && std::exchange(m_confirmed, isNew) != isNew)
        SendHandle::SendGS_ADVERTISE_REWARD_NEWMARK_REQ(static_cast<std::int64_t>(isNew));
    sheet_List->UpdateItemsInViewport();  // updates the countdowns
}

static const Named<GUI_AdvertisementDlgPopup> s_named;

}  // namespace game
