/*
 * Runs a stage sweep in two states told apart by m_isDone: choosing a count, and showing the
 * rewards of the answer. Begin and BeginAgain enter the first state and fill the sheet with
 * possible rewards from the tables; OnClickSweep sends the request, and OnRewarded enters the
 * second state and starts Reveal, which uncovers the tiles one by one. The count, its limit and
 * the shown cost rest on the first consumption of the stage's row. Received rewards fly to their
 * counters only when the player leaves the result, by closing the popup or by sweeping again.
 */
#include "ui/missions/GUI_SuppressionSweepPopup.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_SUPPRESSION.h"
#include "requests/Battles.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/RewardTile.h"

namespace game {

static const auto* StageRow(std::int64_t kind) {
    return COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE(kind);
}
// Only the first consumption counts as the price. A missing row or an empty list gives an empty
// ObjID, for which ShowPrice draws nothing.
static ObjID PriceOf(std::int64_t stage) {  // for clearing the stage once
    const auto* const row = StageRow(stage);
    return row && !row->Consumptions.empty() ? row->Consumptions[0] : ObjID();
}
// The price's KIND is read as a resource point, so a price of another category would look up the
// wrong amount.
static std::int64_t Owned(const ObjID& price) {
    return User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(price.KIND()));
}

void GUI_SuppressionSweepPopup::OnBuilt() {
    using Me = GUI_SuppressionSweepPopup;
    NeedParam(m_param, &Me::Begin);
    m_closeButtons = {btn_close, btn_confirm};
    count.Bind(this, &Me::OnCount);
    Draws(&Me::ShowAll);
    // Limit and ShowPrice are both tied to the resource points, since a change in what the player
    // owns affects the range as well as the labels.
    Draws(&Me::Limit, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(btn_sweep, &Me::OnClickSweep);
    BindControlEvent(btn_sweep2, &Me::OnClickAgain);
    ReceiveGameEvent(&Me::OnRewarded);
}
void GUI_SuppressionSweepPopup::Begin() {
    BeginAgain();
    count.Select(1);
}
void GUI_SuppressionSweepPopup::BeginAgain() {
    // The old reveal must end first: it walks the sheet by index and would go on uncovering tiles
    // in the list that ShowPossible puts there.
    m_revealing.stop();
    // Cleared before Limit, which returns at once while a result is shown.
    m_isDone = false;
    Limit();
    ani_sweep->reset();
    ani_sweep->play("Entry");
    ShowPossible();
}
void GUI_SuppressionSweepPopup::Limit() {  // to as many times as the player can pay for
    // The range stays as it is while the result is shown, and BeginAgain catches up on it.
    if (m_isDone) return;
    const ObjID price = PriceOf(m_param.stageKind);
    // With 50 owned and a price of 12 the top is 4; with 5 owned the division gives 0, which the
    // clamp raises to 1; 5000 owned at a price of 10 gives 500, cut to 99. A price of zero or none
    // allows one sweep and avoids dividing by zero.
    const std::int64_t payable = price.Value1() > 0 ? Owned(price) / price.Value1() : 1;
    count.SetRange(1, std::clamp<std::int64_t>(payable, 1, MAX_SWEEP_COUNT));
}
void GUI_SuppressionSweepPopup::OnClosed(bool forced) {
    // Closing from the result is the player's last chance to see the rewards fly. A forced close
    // skips that, but still brings back the display behind.
    if (m_isDone && !forced) FlyRewards();
    if (m_param.behind) m_param.behind->Show(true);
}

// Switches between the two states by m_isDone alone, so whoever changes that flag has to ask for a
// redraw.
void GUI_SuppressionSweepPopup::ShowAll() {
    obj_group_progress->setActive(!m_isDone);
    obj_group_1button->setActive(!m_isDone);
    obj_group_key_use->setActive(m_isDone);
    obj_group_2button->setActive(m_isDone);
    lbl_title->text = Util::Text(m_isDone ? "COMMON_UI_EXPLORE_SWEEP_RESULT_TITLE" : "COMMON_UI_EXPLORE_SWEEP_TITLE");
    lbl_notice->text = m_isDone ? Util::TextFormat("COMMON_UI_EXPLORE_SWEEP_RESULT_DESC", m_swept)
                                : Util::Text("COMMON_UI_EXPLORE_SWEEP_DESC");
}
void GUI_SuppressionSweepPopup::ShowPrice() {
    const ObjID price = PriceOf(m_param.stageKind);
    if (price.IsEmpty()) return;
    const std::int64_t owned = Owned(price);
    lbl_current_energy_num->text =
        *Format("{0}/{1}", owned, User::GetResourcePointCapacity(static_cast<EnumResourcePoint>(price.KIND())));
    // The last argument asks whether one sweep can be paid for, not the chosen count; Limit
    // already keeps the count within what is payable once one is. In the result the label is left
    // alone.
    if (!m_isDone) ShowCost(lbl_energy_num, price.Value1() * count.Count(), owned >= price.Value1());
}

// Possible rewards

static std::vector<RewardTile> PossibleRewards(std::int64_t stage) {
    std::vector<RewardTile> tiles;
    const auto* const row = StageRow(stage);
    const auto* const rewards =
        row && !row->Rewards.empty() ? COMMON_REWARDS_INFO::Instance().GetTABLE(row->Rewards[0].KIND()) : nullptr;
    // Each random entry names a package, and each content of that package becomes a tile. A
    // content that is in two packages appears twice.
    for (const ObjID& random : rewards ? rewards->Random : List<ObjID>()) {
        const auto* const box = COMMON_PACKAGE_INFO::Instance().GetTABLE(random.KIND());
        if (!box) continue;
        for (const auto& content : box->Properties) {
            // Only a resource takes its first object value along; other contents get 0.
            const bool isResource = ObjID::GetCategory(content.ContentID) == EnumCategory::Resource;
            tiles.push_back({.reward = ObjID(content.ContentID, isResource ? content.GetObjValue(0) : 0)});
        }
    }
    return tiles;
}
void GUI_SuppressionSweepPopup::ShowPossible() {
    sheet_sweep_reward_list->SetItems<RewardTileBlock>(PossibleRewards(m_param.stageKind));
    sheet_sweep_reward_list->SetViewPositionToItemAt(0);
}
void GUI_SuppressionSweepPopup::OnClickSweep() {
    // If nothing was sent, the count and the label kept for the result stay as they were.
    if (!AskOnce<proto::GS_SUPPRESSION_SWEEP_ACK>(SendHandle::SendGS_SUPPRESSION_SWEEP_REQ, m_param.stageKind,
                                                  count.Count()))
        return;
    m_swept = count.Count();  // kept, since paying may lower the count before the answer comes
    // Copied now for the same reason as the count: ShowPrice may rewrite the label once the price
    // is paid.
    lbl_consume_energy_num->text = lbl_energy_num->text;
}

// Rewards

void GUI_SuppressionSweepPopup::OnRewarded(const DISPATCH_SUPPRESSION_SWEEP_REWARD& rewarded) {
    if (!IsOwnAnswer()) {  // the rewards are for a sweep before the popup was opened again
        GUI_RewardItemDirector::ReserveResourceDirector(rewarded.RewardList);
        return;
    }
    m_isDone = true;
    m_rewards = rewarded.RewardList;
    // Rarest first. What is not an item, or has no row, counts as -1 and comes last, and equal
    // rarities keep the order they were received in: rarities 3, none, 5, 3 become 5, 3, 3, none.
    std::ranges::stable_sort(m_rewards, std::greater(), [](const ObjID& reward) {
        const auto* const item =
            reward.Category() == EnumCategory::Item ? COMMON_ITEM_INFO::Instance().GetTABLE(reward.KIND()) : nullptr;
        return item ? item->Rare : -1;
    });
    std::vector<RewardTile> tiles;
    // The tiles start hidden, and Reveal uncovers them in this same order.
    for (const ObjID& reward : m_rewards) tiles.push_back({.reward = reward, .isHidden = true});
    sheet_sweep_reward_list->SetItems<RewardTileBlock>(std::move(tiles));
    sheet_sweep_reward_list->SetViewPositionToItemAt(0);
    ani_sweep->reset();
    ani_sweep->play("GUI_SuppressionSweepPopup");
    m_revealing = run(Reveal());
    DrawSoon();
}
// Waits 0.3 s, uncovers a tile every 0.1 s while scrolling to it, and then ends the effects. Ten
// rewards take 0.3 + 1.0 + 0.3 + 0.3 = 1.9 s.
Routine GUI_SuppressionSweepPopup::Reveal() {
    constexpr std::string_view kEffect = "FX_UI_SUPPRESSION_SWEEP_REWARD";
    UISheet& sheet = *sheet_sweep_reward_list;
    co_await seconds(0.3);
    for (int i = 0; i < sheet.ItemCount(); ++i) {
        RewardTile& tile = *sheet.GetItemData<RewardTile>(i);
        tile.isHidden = false;
        tile.effect = kEffect;
        sheet.UpdateItemAt(i);
        sheet.SetViewPositionToItemAt(i, EnumScrollMode::Animated, EnumScrollPlace::Inside);
        co_await seconds(0.1);
    }
    co_await seconds(0.3);
    // Only blocks in the viewport are asked to play the closing animation, and a place without a
    // block or an animator is passed over.
    for (const int i : sheet.GetItemsInViewport()) {
        const auto* const block = sheet.GetSheetBlockHandler<RewardTileBlock>(i);
        SceneObject* const root = block ? (*block->slot_Item)->GetEffectRoot() : nullptr;
        const auto animators = root ? root->getAll<Animator>(true) : std::vector<Animator*>();
        if (!animators.empty()) animators[0]->play("fx_ui_rewards_secretoperation_1_end");
    }
    co_await seconds(0.3);
    // The effect is taken from every tile, also those out of view, so that scrolling back to one
    // doesn't start it again.
    for (RewardTile* const tile : sheet.GetAllItemDatas<RewardTile>()) tile->effect = {};
    sheet.UpdateItemsInViewport();
}
void GUI_SuppressionSweepPopup::FlyRewards() const {
    GUI_RewardItemDirector::ReserveResourceDirector(m_rewards);
}
void GUI_SuppressionSweepPopup::OnClickAgain() {
    // Has to come before BeginAgain, which clears m_isDone; after that OnClosed would no longer
    // fly these rewards.
    FlyRewards();
    BeginAgain();
    DrawSoon();
}

static const Named<GUI_SuppressionSweepPopup> s_named;

}  // namespace game
