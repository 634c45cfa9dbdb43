/*
 * Draws a guild raid on two tabs, progress and rewards, and asks for the reward once the raid no
 * longer runs. Data events redraw the parts registered for them in OnBuilt, while a one-second
 * timer refreshes what depends on the clock. The timer keeps the last state it saw in m_state, so
 * a change that comes with time alone also rebuilds the rewards. A click on the receive button
 * sends a request, and its answer either redraws the rewards or sends them flying and closes the
 * popup.
 */
#include "ui/guild/GUI_GuildRaidInfoPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {
using GuildManager::FailedReason;
using Answer = proto::GS_GUILD_INVADER_EVENT_REWARD_ACK;
static auto Raid() {
    return MyGuild::GuildInvaderEventContainer().Raid();
}
// A guild without a raid counts as Ready, so a state other than Ready also tells callers that a
// raid exists.
static GuildInvaderState StateNow() {
    const auto raid = Raid();
    return raid ? raid->CalcState() : GuildInvaderState::Ready;
}

void GUI_GuildRaidInfoPopup::OnBuilt() {
    using Me = GUI_GuildRaidInfoPopup;
    TakeParam(m_param, &Me::ChooseTab);
    Draws(&Me::ShowRound, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT});
    // The ranking reads its points from the members, so it must follow member data as well; the
    // round comes from the event alone.
    Draws(&Me::ShowRanking, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT, ID::DATA_BASE_INFO_GUILD_MEMBER});
    Draws(&Me::ShowRewards, {ID::DATA_BASE_INFO_GUILD_INVADER_EVENT, ID::DATA_BASE_INFO_GUILD_MEMBER});
    tabs.Bind(this, &Me::OnTab);
    BindHelp(btn_info, CLIENT_HELP_POPUP_INFO::KIND_GUILD_RAID);
    BindControlEvent(btnReceive, &Me::OnClickReceive);
    ReceivePacket(&Me::OnReceived);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildRaidInfoPopup::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
}
void GUI_GuildRaidInfoPopup::ChooseTab() {
    // The enum's values double as tab indices: Reward is 1, and its controls lie under go_Page1.
    tabs.Select(static_cast<int>(m_param.tab));
}
void GUI_GuildRaidInfoPopup::OnTab(int) {
    // The lists are filled before they are scrolled, because the scroll targets are rows of the
    // new contents.
    ShowRanking();
    ShowRewards();
    sheet_Rank->SetViewPositionToItemAt(0);
    GoToOwn(*sheetRoundReward);
    GoToOwn(*sheetPointReward);
    Util::CloseToolTip();
}
void GUI_GuildRaidInfoPopup::PassTime() {
    const auto state = StateNow();
    // The exchange stores the new state and compares the old one, so each change rebuilds the
    // lists once and not on every tick.
    if (std::exchange(m_state, state) != state) ShowRewards();
    ShowRound();
    ShowReceiveTime();
}

// Progress

void GUI_GuildRaidInfoPopup::ShowRound() {
    const auto raid = Raid();
    // isOn implies that raid is not null, which both the round text and the end time below rely
    // on.
    const bool isOn = raid && StateNow() == GuildInvaderState::Processing;
    lbl_Round->text =
        isOn ? Util::TextFormat("GUILD_RAID_PROGRESS_ROUND", raid->Round) : Util::Text("GUILD_RAID_PROGRESS_TIMEOUT");
    Show(lbl_RoundRemainedTime, isOn);
    if (!isOn) return;
    lbl_RoundRemainedTime->text =
        Util::TimeSpanToDigitalString(Util::GetRemainedTime(raid->RoundEndTime, Util::Negative::Zero));
}
// Emptiness is tested before the rows are moved into the sheet; afterwards the vector could no
// longer tell.
void ShowRaidRanking(UISheet& sheet, SceneObject* none, std::vector<GuildRankingRow> rows) {
    Show(none, rows.empty());
    Show(&sheet, !rows.empty());
    sheet.ShowItems<GuildRankingBlock>(std::move(rows), &GuildRankingRow::userID);
}
void GUI_GuildRaidInfoPopup::ShowRanking() {
    auto rows = RankMembers(&GuildMemberObj::RaidPoint, &GuildMemberObj::RaidBeginTime);
    std::erase_if(rows, [](const GuildRankingRow& row) {  // points of an earlier raid
        return MyGuild::GuildMemberContainer().GetData(row.userID)->RaidBeginTime < 1;
    });
    int place = 0;
    // Places are numbered anew after the removal above, so that no gaps remain: if the first of
    // three rows is dropped, the other two become 1 and 2.
    for (GuildRankingRow& row : rows) row.place = ++place;

    // Here, members with equal points share a rank.
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const std::int64_t points = me ? me->RaidPoint : 0;
    // The rank is one more than the number of members with strictly more points. With 100, 80 and
    // 80 points, both members with 80 get rank 2, although the list places them 2 and 3. This has
    // to be counted before the rows are moved away below.
    const auto better = std::ranges::count_if(rows, [&](const GuildRankingRow& row) { return row.points > points; });
    lbl_MyRank->text = points < 1 ? "--" : Util::TextFormat("GUILD_RAID_MY_RANK", better + 1);
    lbl_MyRaidPoint->text = points < 1 ? "0" : *Format("{0:n0}", points);
    ShowRaidRanking(*sheet_Rank, go_EmptyRank.get(), std::move(rows));
}

// Rewards

void GUI_GuildRaidInfoPopup::ShowRewards() {
    sheetRoundReward->ShowItems<InvaderReward::Block>(RaidRoundRewards("GUILD_RAID_ROUND_REWARD_BLOCK_DESC"),
                                                      &InvaderReward::kind);
    auto steps = RaidPointRewards([](std::int64_t points) { return std::to_string(points); });
    // Point steps without a reward are left out here, while the round list is shown as it comes.
    std::erase_if(steps, [](const InvaderReward& step) { return step.rewards.empty(); });
    sheetPointReward->ShowItems<InvaderReward::Block>(std::move(steps), &InvaderReward::kind);
    ShowReceive();
    ShowReceiveTime();
}
void GUI_GuildRaidInfoPopup::ShowReceive() {
    const bool isOn = StateNow() == GuildInvaderState::Processing;
    // While the raid runs, the rule is not even asked: the button stays hidden and the label gives
    // the first of its two reasons.
    const bool canReceive = !isOn && GuildManager::CanReceiveInvaderRaidReward() == FailedReason::NONE;
    Show(btnReceive, canReceive);
    Show(lblCantReceive, !canReceive);
    lblCantReceive->text = Util::Text(isOn ? "GUILD_RAID_CANT_RECEIVE_REWARD" : "GUILD_RAID_CANT_RECEIVE_REWARD_2");
}
void GUI_GuildRaidInfoPopup::ShowReceiveTime() {
    const auto raid = Raid();
    // Without a raid, or while one runs, the label keeps its last text.
    if (raid && StateNow() != GuildInvaderState::Processing) lblRemainedTime->text = TimeUntil(raid->RewardTime);
}
void GUI_GuildRaidInfoPopup::OnClickReceive() {
    // The button may have been drawn before the conditions changed, so the rule is asked again at
    // the click and a refusal is shown as a message.
    const FailedReason reason = GuildManager::CanReceiveInvaderRaidReward();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    AskOnce<Answer>(SendHandle::SendGS_GUILD_INVADER_EVENT_REWARD_REQ, EnumGuildInvaderEventKind::Raid);
}
void GUI_GuildRaidInfoPopup::OnReceived(const Answer& answer) {
    // A zero here means that nothing is let fly: the popup stays open and only redraws its
    // rewards.
    if (answer.RaidMemberReceived() == 0) return ShowRewards();
    LetFly(answer);
    Close();
}

// The rewards fly from the rows that were paid, if these are in view.
void GUI_GuildRaidInfoPopup::LetFly(const Answer& answer) const {
    // Resources outside this list are skipped altogether: they neither fly nor join the other
    // rewards.
    constexpr EnumResourcePoint kFlying[] = {EnumResourcePoint::Food, EnumResourcePoint::Iron,
                                             EnumResourcePoint::Dollar, EnumResourcePoint::Gold};
    std::vector<ObjID> others;
    const auto take = [&](const UISheet& sheet, std::int64_t kind) {
        const int index =
            sheet.FindItemIndexByData<InvaderReward>([&](const InvaderReward& row) { return row.kind == kind; });
        // Without a block for the row there is no place to start from, and none of its rewards are
        // announced, including those that are not resources.
        const auto* const block = sheet.GetSheetBlockHandler<InvaderReward::Block>(index);
        if (!block) return;
        const std::vector<ObjID>& rewards = block->GetItemData()->rewards;
        for (std::size_t i = 0; i < rewards.size(); ++i) {
            const ObjID& reward = rewards[i];
            if (reward.Category() != EnumCategory::Resource) {
                others.push_back(reward);
            } else if (std::ranges::count(kFlying, static_cast<EnumResourcePoint>(reward.KIND()))) {
                const auto& slots = block->arrItemSlots;
                // Slot i belongs to reward i. If a row had six rewards but four slots, the rewards
                // at 4 and 5 would be reserved without a starting object.
                GUI_ResourceDirector::ReserveResourceDirector(reward, i < slots.size() ? &slots.objectAt(i) : nullptr);
            }
        }
    };
    // LetFly has to run before Close, since it looks up the blocks of these sheets. The rewards
    // for points are taken first and so lead the collected list.
    take(*sheetPointReward, answer.RaidMemberRewardKIND());
    take(*sheetRoundReward, answer.RaidRewardKIND());
    // What is not a resource is gathered from both rows and handed over in a single call, which is
    // left out if there is nothing to show.
    if (!others.empty()) {
        GUI_RewardItemDirector::ReserveResourceDirectorShowALL(std::move(others), {.startInterval = 0.1f});
    }
}

static const Named<GUI_GuildRaidInfoPopup> s_named;

}  // namespace game
