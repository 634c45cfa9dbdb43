/*
 * Builds the lists of raid rewards from the tables and draws their rows. Each list function sorts
 * pointers to table rows, then copies them into InvaderReward rows and marks the one that applies
 * to the player or the guild. GoToOwn looks for that mark in the sheet, so it must be called after
 * the rows were given to it.
 */
#include "ui/guild/InvaderRewards.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"

namespace game {
using Invaders = COMMON_GUILD_INVADER_EVENT_INFO;

void InvaderReward::Block::OnInitialized() {
    for (const auto& slot : arrItemSlots) slot->SetDragScrollView(true);
}
void InvaderReward::Block::OnUpdatedBlock(const InvaderReward& row) {
    lblTitle->text = row.title;
    FillSlots(arrItemSlots, row.rewards);
    Show(goSelected, row.isOwn);
    // An Open result shows neither tag.
    Show(goTagWin, row.result == Won);
    Show(goTagLose, row.result == Lost);
    if (row.ground) sprBG->color = *row.ground;
}
void GoToOwn(UISheet& sheet) {
    const int own = sheet.FindItemIndexByData<InvaderReward>([](const InvaderReward& row) { return row.isOwn; });
    // A negative index, for a list without a marked row, becomes 0, the start.
    sheet.SetViewPositionToItemAt(std::max(own, 0));
}

std::int64_t RaidRoundKind() {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    if (!raid) return 0;
    // While a round is being fought, that round counts; in any other state it is the one whose
    // reward was reached.
    return raid->CalcState() == GuildInvaderState::Processing ? raid->ProcessingKIND : raid->RoundRewardKIND;
}
std::vector<InvaderReward> RaidRoundRewards(std::string_view textKey) {
    std::vector<const Invaders::tagRAID*> rounds;
    for (const auto& round : Invaders::Instance().GetRAID()) {
        if (round.UIShow) rounds.push_back(&round);
    }
    // The kind settles the order of rounds with the same UIRank.
    std::ranges::sort(rounds, {}, [](const auto* round) { return std::pair(round->UIRank, round->KIND); });
    std::vector<InvaderReward> rows;
    for (const auto* const round : rounds) {
        rows.push_back({.kind = round->KIND,
                        .title = Util::TextFormat(textKey, round->UIRank),
                        .rewards = {round->Rewards.begin(), round->Rewards.end()},
                        .isOwn = round->KIND == RaidRoundKind()});
    }
    return rows;
}
std::vector<InvaderReward> RaidPointRewards(std::string (*writePoints)(std::int64_t)) {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // A player without a member entry is treated as having 0 points.
    const auto* const own = GuildManager::FindRaidMemberRewardQDT(me ? me->RaidPoint : 0);
    std::vector<const Invaders::tagRAIDMEMBERREWARD*> steps;
    for (const auto& step : Invaders::Instance().GetRAIDMEMBERREWARD()) steps.push_back(&step);
    // Steps with the same PointMin keep the order of the table.
    std::ranges::stable_sort(steps, {}, [](const auto* step) { return step->PointMin; });
    std::vector<InvaderReward> rows;
    for (const auto* const step : steps) {
        // The step is compared by address, so `steps` has to point at the table's own rows;
        // pointers to copies would never match.
        rows.push_back({.kind = step->KIND,
                        .title = Util::TextFormat("GUILD_RAID_POINT_REWRAD_BLOCK_DESC", writePoints(step->PointMin)),
                        .rewards = {step->Rewards.begin(), step->Rewards.end()},
                        .isOwn = step == own});
    }
    return rows;
}

std::string TimeUntil(DateTime end) {
    return Util::TimeSpanToDigitalString(Util::GetRemainedTime(end, Util::Negative::Zero));
}

}  // namespace game
