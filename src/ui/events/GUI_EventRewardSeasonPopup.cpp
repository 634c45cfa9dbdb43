/*
 * Fills three tabs from the shared ranking data: rewards for places, the current rankers and the
 * earlier seasons. Requests go out through AskForRankings and when a tab is opened, while ShowAll
 * rebuilds all three sheets from the model, whatever has arrived so far. Two flags, cleared at
 * each opening, hide a ranking that may be partial and keep the earlier seasons from being fetched
 * again. The remaining time runs on its own timer, apart from those redraws.
 */
#include "ui/events/GUI_EventRewardSeasonPopup.h"

#include <algorithm>
#include <ranges>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "net/proto/GS_RANK.h"
#include "requests/Battles.h"
#include "ui/events/EventPage.h"

namespace game {

static std::int32_t Ranking() {
    // The same number goes into the request and is used to read the list back in ShowAll, so both
    // must take it from here.
    return static_cast<std::int32_t>(COMMON_RANKING_INFO::Instance().GetRankingKind(
        EnumRankingTargetKind::User, EnumRankingPointType::Event_Season_ServerLife));
}
static auto Schedule() {
    // The result can be null when no such schedule exists, and both callers test it before use.
    return User::MissionScheduleContainer().GetServerScheduleObj(EnumEventCategory::Event_Season_ServerLife);
}
static std::vector<GUI_EventRewardSeasonPopup::Season> EarlierSeasons() {
    const RankingManager& rankings = Global::RankingManager();
    std::vector<GUI_EventRewardSeasonPopup::Season> seasons;
    // Walks from the back, so the season stored last comes first in the sheet.
    for (const auto& [number, season] : rankings.Seasons() | std::views::reverse) {
        if (number == rankings.CurSeason()) continue;
        const auto day = [](std::int64_t time) { return Util::DateTimeToStringFully(time * 1000); };
        seasons.push_back({.title = Util::TextFormat("COMMON_UI_EVENT_TOTALWAR_SEASON_TIMES", number) + "(" +
                                    day(season.startTime) + "~" + day(season.endTime) + ")"});
        // This reference stays valid because nothing more is added to seasons until the next turn
        // of the loop.
        std::vector<Ranker>& best = seasons.back().best;
        for (const auto& user : season.userInfo) {
            // Empty places are skipped before a rank is given, so ranks have no gaps: user ids 7,
            // 0, 9 give ranks 1 and 2.
            if (user.userID == 0) continue;
            best.push_back({.rank = static_cast<std::int32_t>(best.size()) + 1,
                            .id = static_cast<std::uint64_t>(user.userID),
                            .name = user.userName,
                            .guildNick = user.guildName,
                            .portrait = user.commanderPortrait,
                            .commanderRank = user.commanderRank,
                            .level = user.level,
                            .points = user.point});
        }
    }
    return seasons;
}

void GUI_EventRewardSeasonPopup::OnBuilt() {
    using Me = GUI_EventRewardSeasonPopup;
    Asks(&Me::AskForRankings);
    Draws(&Me::ShowAll, {ID::UPDATE_DATA_BASE_INFO_RANKING, ID::DATA_BASE_INFO_RANKING_SEASON_POINT});
    m_closeButtons = {btn_close};
    tabs.Bind(this, &Me::OnTab);
    ReceivePacket(&Me::OnRankers);
    ReceivePacket(&Me::OnBest);
    ReceivePacket(&Me::OnEarlier);
    Every(500ms, &Me::ShowTimeLeft);
}
void GUI_EventRewardSeasonPopup::OnOpened(const Param&) {
    m_hasRankers = m_hasEarlier = false;
    tabs.Select(kRanking);
}
void GUI_EventRewardSeasonPopup::AskForRankings() {
    AskForRankers();
    // The selected tab may need data of its own, so its check is run by hand here.
    OnTab(tabs.Selected());
}
void GUI_EventRewardSeasonPopup::AskForRankers() {
    AskOnce<proto::GS_RANK_LIST_ACK>(SendHandle::SendGS_RANK_LIST_REQ, Ranking());
}
// Neither argument is read, so an answer that brings an error also ends the waiting and reveals
// what the model holds.
void GUI_EventRewardSeasonPopup::OnRankers(const proto::GS_RANK_LIST_ACK*, const IPACKET_ERROR*) {
    m_hasRankers = true;
    ShowAll();
}
// Windows below this one ask only for the best, who then replace the whole list.
void GUI_EventRewardSeasonPopup::OnBest(const proto::GS_RANK_SIMPLE_ACK&) {
    // While the full list is still being asked for, its answer is yet to come, so a second request
    // is not needed.
    if (!IsAsking<proto::GS_RANK_LIST_ACK>()) AskForRankers();
}
void GUI_EventRewardSeasonPopup::OnTab(int tab) {
    if (tab == kEarlier && !m_hasEarlier)
        AskOnce<proto::GS_RANK_SEASON_POINT_LIST_ACK>(SendHandle::SendGS_RANK_SEASON_POINT_LIST_REQ, false);
}
void GUI_EventRewardSeasonPopup::OnEarlier(const proto::GS_RANK_SEASON_POINT_LIST_ACK&) {
    // Nothing is drawn here. The sheet is filled when one of the events given to Draws calls
    // ShowAll.
    m_hasEarlier = true;
}

void GUI_EventRewardSeasonPopup::ShowAll() {
    const auto schedule = Schedule();
    sheet_reward->SetItems<RankReward::Block>(RankRewards(schedule ? schedule->Serial : 0));
    std::vector<Ranker> rankers = RankersOf(Ranking());
    const auto own = std::ranges::find(rankers, static_cast<std::uint64_t>(User::UserID()), &Ranker::id);
    constexpr int kLast = 200;
    // A player who is not in the list counts as place 200. Rank 57 is shown as 57, while rank 200,
    // rank 350 and no rank all give 200 with the "over" text.
    const int rank = own == rankers.end() ? kLast : std::min(own->rank, kLast);
    Show(sheet_ranking, m_hasRankers);  // until the answer, the list may be short and lack the player
    Show(lbl_myRanking, m_hasRankers && !rankers.empty());
    Util::TextFormatTo(lbl_myRanking, rank < kLast ? "COMMON_RANKING_MY_RANKING" : "COMMON_RANKING_OVER", rank);
    // The move must come last, since own points into this vector and the lines above still ask
    // whether it is empty.
    sheet_ranking->SetItems<RankerView::Block>(std::move(rankers));
    sheet_earlier->SetItems<SeasonBlock>(EarlierSeasons());
}
void GUI_EventRewardSeasonPopup::ShowTimeLeft() {
    const auto schedule = Schedule();
    // The cast makes both branches void, which the conditional operator needs here.
    schedule ? ShowEventTime(lbl_seasonRemainTime, schedule->EndTime) : void(lbl_seasonRemainTime->text = "00:00:00");
}

void GUI_EventRewardSeasonPopup::SeasonBlock::OnUpdatedBlock(const Season& season) {
    lbl_season->text = season.title;
    // Every place is written each time, so a reused block keeps no leader of another season. With
    // one leader, places 1 and 2 get an empty Ranker.
    for (std::size_t i = 0; i < best.size(); ++i) best[i].Show(i < season.best.size() ? season.best[i] : Ranker());
}

static const Named<GUI_EventRewardSeasonPopup> s_named;

}  // namespace game
