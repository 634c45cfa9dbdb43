/*
 * Draws an event's achievements as steps with a normal and a premium reward track, and offers the
 * package that unlocks the premium one. Draw() has StepsOf() join the tables with the player's
 * reward states, and a Block shows one step. A tap on either track comes back to the listener in
 * Bind(), which asks the server for that reward if it is ready.
 */
#include "ui/events/EventLadderPage.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_ACHIEVEMENT_INFO.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "net/proto/GS_ACHIEVEMENT.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Missions.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {
using enum AchievementRewardState;

void EventLadderPage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    Listen(window, m_btnPurchase, [this] { OnClickPurchase(); });
    ListenToRows<ItemData>(window, m_sheetReward, eSheetEvent::ItemNotify,
                           [&window](const ItemData& step, int isPremium) {
                               if ((isPremium ? step.premium : step.normal).state != Completed) return;
                               // Each reward needs a key of its own, so that a request for one
                               // doesn't stand in the way of another. Doubling leaves room for the
                               // track: achievement 7 gives 14 for normal and 15 for premium, and
                               // achievement 8 starts at 16.
                               AskOnceFor<proto::GS_ACHIEVEMENT_REWARD_ACK>(
                                   window, static_cast<std::uint64_t>(step.achievement * 2 + (isPremium != 0)),
                                   SendHandle::SendGS_ACHIEVEMENT_REWARD_REQ, step.achievement, isPremium != 0);
                           });
}

static std::vector<EventLadderPage::ItemData> StepsOf(std::int64_t eventKind) {
    std::vector<EventLadderPage::ItemData> steps;
    const auto* const event = CLIENT_MISSION_SPECIAL_EVENT::Instance().GetACHIEVEMENT_EVENT(eventKind);
    const AchievementContainer& own = User::AchievementContainer();
    const bool isBought = AchievementContainer::IsPremiumBought(eventKind);
    // An event that isn't in the table gives an empty list and so no steps. An achievement without
    // a row is skipped.
    for (const ObjID& id : event ? event->Missions : List<ObjID>()) {
        const auto kind = static_cast<std::int64_t>(id.KIND());
        const auto* const row = COMMON_ACHIEVEMENT_INFO::Instance().GetTABLE(kind);
        if (!row) continue;
        // The level shown is that of the first building among the requirements. Without one it is
        // 0, which the block shows as an empty label.
        const auto level = std::ranges::find(row->Requirements, EnumCategory::Building,
                                             [](const ObjID& required) { return required.Category(); });
        // Until the premium track is bought its state is None, whatever the achievement's own
        // progress. Such a reward can't be asked for in Bind() and doesn't draw the view to its
        // step in Draw().
        steps.push_back({.achievement = kind,
                         .level = level == row->Requirements.end() ? 0 : level->Value1(),
                         .normal = {{row->Rewards.begin(), row->Rewards.end()}, own.Get_RewardState(id.ContentID())},
                         .premium = {{row->PremiumRewards.begin(), row->PremiumRewards.end()},
                                     isBought ? own.Get_PremiumRewardState(id.ContentID()) : None}});
    }
    return steps;
}
void EventLadderPage::Draw(bool isChosen) {
    const LiveEvent& event = Event();
    Util::TextTo(m_lblTitle, event.title);
    Util::TextTo(m_lblDesc, event.lines.empty() ? "" : event.lines[0]);
    m_sheetReward->ShowItems<Block>(StepsOf(static_cast<std::int64_t>(event.id.KIND())), &ItemData::achievement);
    ShowOffer();
    // Below here the view moves, which is wanted when the page is chosen but would pull the list
    // away from the player on another redraw.
    if (!isChosen) return;
    const auto find = [&](const auto& wanted) { return m_sheetReward->FindItemIndexByData<ItemData>(wanted); };
    // Prefers the first step with a reward to take on either track, then the first one under way.
    // If neither exists the index is negative and becomes 0, the top of the list.
    int row =
        find([](const ItemData& step) { return step.normal.state == Completed || step.premium.state == Completed; });
    if (row < 0) row = find([](const ItemData& step) { return step.normal.state == Processing; });
    m_sheetReward->SetViewPositionToItemAt(std::max(row, 0));
}

// The lock and the button depend on the purchase alone. The package may be missing from the shop,
// so it is tested before its coin flag and price are read, and a text takes the place of the
// price.
void EventLadderPage::ShowOffer() {
    const auto kind = static_cast<std::int64_t>(Event().id.KIND());
    const auto package = PaymentManager::PackageShop().GetbyKind(AchievementContainer::Get_PremiumRewardProduct(kind));
    const bool isBought = AchievementContainer::IsPremiumBought(kind);
    game::Show(m_goLock, !isBought);
    game::Show(m_btnPurchase, !isBought);
    Util::TextTo(m_lblUnLockInfo, "COMMON_LEVELUP_PREMIUN_REWARD_DESC");
    game::Show(m_goGemPriceGroup, package && package->IsUseCoin);
    Util::TextTo(lblPrice, package ? package->GetPrice().strPrice : "COMMON_OPTION_ACCOUNT_NOT_LINKED");
}
void EventLadderPage::OnClickPurchase() const {
    const std::int64_t package =
        AchievementContainer::Get_PremiumRewardProduct(static_cast<std::int64_t>(Event().id.KIND()));
    // Looked up again at the tap, because the button is shown even if the shop has no such
    // package; the player then gets a message instead of the purchase prompt.
    if (PaymentManager::PackageShop().GetbyKind(package)) {
        return Util::ShowPackagePurchaseCheckBox(static_cast<int>(package));
    }
    ToastMessage::Show(Util::Text("SHOP_RECONNECT_MESSAGE3"));
}

void EventLadderPage::Block::OnInitialized() {
    // The flag tells the tracks apart and arrives as isPremium in the listener in Bind(). Swapping
    // the two would ask for the wrong reward.
    NotifyOnClick(normal->btnSelect, false);
    NotifyOnClick(premium->btnSelect, true);
}
void EventLadderPage::Block::OnUpdatedBlock(const ItemData& step) {
    lblLevel->text = step.level > 0 ? std::to_string(step.level) : "";
    normal->Show(step.normal);
    premium->Show(step.premium);
    normal->mark.Show(*this, step.normal.state, {.taken = "fx_ui_event_command_check1"});
    premium->mark.Show(*this, step.premium.state, {.taken = "fx_ui_event_command_check"});
}
void EventLadderPage::Block::OnStateAppeared() {
    normal->mark.Forget();
    premium->mark.Forget();
}
void EventLadderPage::Block::TrackView::Show(const Track& track) const {
    // Goes through the slots, not the rewards: with three slots and two rewards, the third gets an
    // empty ObjID and skips the rest. Rewards beyond the number of slots aren't drawn.
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i].Show(i < track.rewards.size() ? track.rewards[i] : ObjID());
        if (i >= track.rewards.size()) continue;
        slots[i]->SetDimmed(track.state == Finished);
        slots[i]->SetCollider(track.state != Completed);  // if the reward waits, a touch is for the button below
    }
}

}  // namespace game
