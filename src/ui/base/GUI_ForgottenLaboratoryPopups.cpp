/*
 * Holds two reward lists that serve several features, chosen by the opener's parameter. The daily
 * popup only displays tiers and marks the player's own. The other lists point rewards that can be
 * claimed: a click travels from the block through the sheet to OnClick, which sends the request
 * that fits the target or leads the player to where points are earned. Later events redraw the
 * rows and let the claimed rewards fly.
 */
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Base.h"
#include "requests/Battles.h"
#include "requests/Guild.h"
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GUI_GuildFestivalWindow.h"
#include "ui/system/GUIScene.h"

namespace game {

// Keeps only the rewards of type REPEAT. Rows and flying rewards both go through here for the
// laboratory, so what flies matches what was listed.
static std::vector<ObjID> Repeated(const List<ObjID>& rewards) {
    return COMMON_REWARDS_INFO::Instance().GetRewardByType(rewards, COMMON_REWARDS_INFO_RewardType::REPEAT);
}

// Daily rewards

void GUI_ForgottenLaboratoryDailyPopup::OnBuilt() {
    NeedParam(m_param);
    m_titleLabels = {lblCaption};
    Draws(&GUI_ForgottenLaboratoryDailyPopup::ShowAll);
}
void GUI_ForgottenLaboratoryDailyPopup::ShowAll() {
    std::vector<ItemData> rows;
    std::size_t focus = 0;
    const std::int64_t score = m_param.score;
    if (m_param.type == Reward::ForgottenLab) {
        SetCaption(Util::Text("COMMON_FORGOTTEN_LAB_REWARD_TITLE"));
        for (const auto& tier : COMMON_FORGOTTENLABORATORY_INFO::Instance().GetDAILYREWARDTABLE()) {
            // Both bounds belong to the tier: with 100 to 199, scores of 100 and 199 both match.
            // If no tier matches, no row is marked and the focus stays on the first.
            const bool isOwn = tier.MinScore <= score && score <= tier.MaxScore;
            // Taken before the push, so the size is the index that this row is about to get.
            if (isOwn) focus = rows.size();
            rows.push_back({Util::TextFormat("COMMON_FORGOTTEN_LAB_REWARD_POINT_SECTION", tier.MinScore, tier.MaxScore),
                            Repeated(tier.Rewards), isOwn});
        }
    } else {
        SetCaption(Util::Text("COMMON_UI_FESTIVAL_PRIVATE_REWARD_TITLE"));
        for (const auto& tier : COMMON_GUILD_FESTIVAL_INFO::Instance().GetUSER_REWARD()) {
            // These tiers have only a lower bound, so the last one reached wins. This relies on
            // the table rising by points: with 100, 200 and 300, a score of 250 ends on index 1.
            if (score >= tier.Point) focus = rows.size();
            rows.push_back({Util::TextFormat("COMMON_UI_FESTIVAL_PRIVATE_REWARD_SCORE", tier.Point),
                            {tier.Rewards.begin(), tier.Rewards.end()}});
        }
        // Marked after the loop, because only then is the last match known. The check for empty
        // rows keeps the index valid.
        if (score > 0 && !rows.empty()) rows[focus].isOwn = true;
    }
    // The rows are moved away here, so marks and focus have to be settled before. Scrolling and
    // selecting come after, as they refer to the new items.
    sheetRewards->SetItems<Block>(std::move(rows));
    sheetRewards->SetViewPositionToItemAt(static_cast<int>(focus));
    sheetRewards->SelectItemAt(static_cast<int>(focus));
}
void GUI_ForgottenLaboratoryDailyPopup::Block::OnUpdatedBlock(const ItemData& item) {
    lblTitle->text = item.text;
    FillSlots(slotRewards, item.rewards);
    goMyReward->setActive(item.isOwn);
}

// Rewards for all points

using AllRewards = GUI_ForgottenLaboratoryAllRewardPopup;

void AllRewards::OnBuilt() {
    NeedParam(m_param, &AllRewards::Begin);
    m_titleLabels = {lblCaption};
    // One popup serves several reward sources, so it listens to the events of all of them,
    // whichever target it was opened for.
    Draws(&AllRewards::ShowAll, {ID::UI_FORGOTTENLAB_POINT_REWARD, ID::DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD,
                                 ID::UI_SUPPRESSION_CHAPTER_REWARD, ID::UI_EXPLORE_BATTLE_POINT_REWARD});
    BindSheetEvent(sheetRewards, eSheetEvent::ItemNotify, &AllRewards::OnClick);
    ReceiveGameEvent(&AllRewards::OnPointReward);
    ReceiveGameEvent(&AllRewards::OnFestivalReward);
}
std::vector<AllRewards::ItemData> AllRewards::Rows() const {
    std::vector<ItemData> rows;
    // Shared by the sources that compare points with the score. With a tier at 500 and a score of
    // 620, an unclaimed row can be taken and a claimed one can't, so isTaken and canTake are never
    // both true.
    const auto add = [&](std::int64_t kind, std::string title, std::vector<ObjID> rewards, bool isTaken,
                         std::int64_t points) {
        rows.push_back({kind, std::move(title), std::move(rewards), isTaken, !isTaken && m_param.score >= points});
    };
    if (m_param.target == EnumCategory::ForgottenLab) {
        for (const auto& tier : COMMON_FORGOTTENLABORATORY_INFO::Instance().GetPOINTREWARDTABLE()) {
            add(tier.KIND, Util::TextFormat("COMMON_FORGOTTEN_LAB_TOTAL_REWARD_POINT_SECTION", tier.MinScore),
                Repeated(tier.Rewards), User::ForgottenLabContainer().AlreadyReceivePointReward(tier.KIND),
                tier.MinScore);
        }
    } else if (IsFestival()) {
        for (const auto& tier : COMMON_GUILD_FESTIVAL_INFO::Instance().GetUSER_REWARD()) {
            // The container's entry for this tier is itself the mark that the reward was claimed;
            // its contents don't matter here.
            const auto taken = User::GuildFestivalPointRewardContainer().GetData(static_cast<std::uint64_t>(tier.KIND));
            add(tier.KIND, Util::TextFormat("COMMON_UI_FESTIVAL_PRIVATE_REWARD_SCORE", tier.Point),
                {tier.Rewards.begin(), tier.Rewards.end()}, taken != nullptr, tier.Point);
        }
    } else {
        const auto& stages = User::SuppressionContainer();
        for (const auto& step : COMMON_EXPLOREBATTLE_INFO::Instance().GetCLEARPOINTREWARD()) {
            // Here the container decides instead of the score: RewardComplete means reached but
            // unclaimed, RewardFinished means claimed. In other states the row is neither taken
            // nor ready.
            const auto state = stages.GetPointRewardState(static_cast<std::int32_t>(step.KIND));
            const bool isReached = state == RewardStateType::RewardComplete;
            rows.push_back({step.KIND,
                            Util::TextFormat("COMMON_UI_FESTIVAL_PRIVATE_REWARD_SCORE", step.Point),
                            {step.rewards.begin(), step.rewards.end()},
                            state == RewardStateType::RewardFinished,
                            isReached});
        }
    }
    return rows;
}
void AllRewards::ShowAll() {
    SetCaption(Util::Text(m_param.target == EnumCategory::ForgottenLab ? "COMMON_FORGOTTEN_LAB_TOTAL_REWARD_POINT_TITLE"
                                                                       : "COMMON_UI_FESTIVAL_PRIVATE_REWARD_TITLE"));
    auto rows = Rows();
    // Looks for the first unclaimed row, which need not be claimable yet. If everything is
    // claimed, the list starts at the top. This must happen before the rows are moved into the
    // sheet.
    const auto first = std::ranges::find(rows, false, &ItemData::isTaken);
    const auto focus = first == rows.end() ? 0 : first - rows.begin();
    sheetRewards->ShowItems<Block>(std::move(rows), &ItemData::kind);
    // Scrolls only on the first draw after m_isNew was set. Later redraws, such as the one after a
    // claim, leave the list where the player has scrolled it.
    if (std::exchange(m_isNew, false)) sheetRewards->SetViewPositionToItemAt(static_cast<int>(focus));
}

void AllRewards::Block::OnInitialized() {
    goFxRoot->setActive(false);
    btnReward->onClick.add({*this, [this] { OnClick(); }});
}
void AllRewards::Block::OnUpdatedBlock(const ItemData& item) {
    lblTitle->text = item.title;
    FillSlots(slotRewards, item.rewards);
    goCanReceive->setActive(item.canTake);
    // Three texts for three states: claimed, ready to claim, and not reached yet. In the last
    // state the button stays usable, because it leads to where points are earned.
    lblReward->text = Util::Text(item.isTaken   ? "COMMON_UI_MISSION_BUTTON_COMPLETE"
                                 : item.canTake ? "COMMON_UI_POPUP_GUILD_PRESENT_REVEIVE_BUTTON_02"
                                                : "BASE_FORGOTTEN_LAB_CHALLENGE");
    if (!item.isTaken) Util::SpriteTo(sprReward, item.canTake ? "Win32_Button_03" : "Win32_Button_02");
    SetUsable(btnReward, !item.isTaken);
}
void AllRewards::Block::OnClick() {
    const ItemData* const item = GetItemData();
    // A block may have no data, and a claimed row must not send another request.
    if (!item || item->isTaken) return;
    // The effect shows only for a reward that can really be claimed; a click that merely leads
    // elsewhere switches it off.
    goFxRoot->setActive(item->canTake);
    // The block doesn't know the target, so it passes the click on to its sheet, whose ItemNotify
    // event ends in AllRewards::OnClick.
    SendEventToSheet(&btnReward->object(), 0);
}

void AllRewards::OnClick(const ItemData& row) {
    const std::int64_t kind = row.kind;
    const auto id = static_cast<std::uint64_t>(kind);
    // Block::OnClick has already dropped claimed rows, so a row that can't be taken here is one
    // whose points are still missing.
    if (!row.canTake) {
        TakeWay();
    } else if (IsFestival()) {
        // The row's kind is passed twice: as the id of this question and as the argument of the
        // request. The other two branches do the same.
        AskOnceFor<proto::GS_GUILD_FESTIVAL_USER_POINT_REWARD_ACK>(
            id, SendHandle::SendGS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ, kind);
    } else if (m_param.target == EnumCategory::ExploreBattle) {
        AskOnceFor<proto::GS_EXPLORE_CLEAR_POINT_REWARD_ACK>(id, SendHandle::SendGS_EXPLORE_CLEAR_POINT_REWARD_REQ,
                                                             static_cast<std::int32_t>(kind));
    } else {
        AskOnceFor<proto::GS_FORGOTTENLAB_POINT_REWARD_ACK>(id, SendHandle::SendGS_FORGOTTENLAB_POINT_REWARD_REQ, kind);
    }
}
void AllRewards::TakeWay() {  // leads to where the player can earn more points
    // Scene and target are read before Close, so that nothing after it depends on this popup's own
    // state.
    GUIScene& scene = *GuiScene();
    const bool isFestival = IsFestival();
    Close();
    if (isFestival) {
        auto* const festival = scene.GetDisplay<GUI_GuildFestivalWindow>();
        // Only a festival window that is already open is switched to its missions; otherwise
        // closing the popup is all that happens.
        if (festival && festival->IsOpened()) festival->SetSelector(GUI_GuildFestivalWindow::Selector::FestivalMission);
        return;
    }
    auto* const window = scene.GetDisplay<GUI_ForgottenlaboratoryWindow>();
    if (!window || !window->IsOpened()) return;
    const auto lowest = User::ForgottenLabContainer().GetLowPointClearStage();
    // Leads to the cleared stage that the container reports as lowest in points, or to the next
    // stage if it reports none.
    lowest ? window->FocusMoveStage(static_cast<std::int64_t>(lowest->KIND())) : window->FocusNextStage();
}
void AllRewards::OnPointReward(const UI_FORGOTTENLAB_POINT_REWARD& taken) {
    const auto* const tier = COMMON_FORGOTTENLABORATORY_INFO::Instance().GetPOINTREWARDTABLE(taken.RewardKIND);
    // An unknown kind makes nothing fly; the list itself is redrawn separately through the events
    // registered in OnBuilt.
    if (tier) GUI_ForgottenlaboratoryWindow::FlyRewards(Repeated(tier->Rewards));
}
void AllRewards::OnFestivalReward(const UI_GUILD_FESTIVAL_POINT_REWARD& taken) {
    const auto* const tier = COMMON_GUILD_FESTIVAL_INFO::Instance().GetUSER_REWARD(taken.RewardKIND);
    // Festival rewards are passed on unfiltered, just as Rows lists them.
    if (tier) GUI_ForgottenlaboratoryWindow::FlyRewards({tier->Rewards.begin(), tier->Rewards.end()});
}

static const Named<GUI_ForgottenLaboratoryDailyPopup> s_daily;
static const Named<AllRewards> s_all;

}  // namespace game
