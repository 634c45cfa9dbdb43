/*
 * Draws two events with the same code, each half paired with a constant Kind that says which
 * schedule, points and ranking to read. ShowEvents redraws missions, buffs and steps from the
 * user's local data, ShowRankers the leader and the player's own rank, and ShowTimes the countdown
 * each second. The rankings have to be asked for from the server, while the rest is read from
 * containers already held. The count of new events is kept in m_new when the window opens, as the
 * marks themselves are deleted on the server.
 */
#include "ui/events/GUI_MissionEventWindow.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffLines.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/battles/UserRankContainer.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_RANK.h"
#include "requests/Battles.h"
#include "requests/Player.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/controls/RewardProgress.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

// Ties together the numbers under which one event is known elsewhere: category for schedules,
// buffs and rewards, points for the balance and end time, ranking for the leaderboard. They must
// belong to the same event, or a half would mix two.
struct GUI_MissionEventWindow::Kind {
    EnumEventCategory category;
    EnumResourcePoint points;
    std::int32_t ranking;
    std::string_view titleKey;
};
using Kind = GUI_MissionEventWindow::Kind;
static constexpr Kind kNormal{EnumEventCategory::EventNormal, EnumResourcePoint::MissionEventNormalPoint,
                              RankingManager::KIND_NORMALECHALLENGE, "MISSION_TITLE_EVENT_MISSION_NORMAL"};
static constexpr Kind kLimited{EnumEventCategory::EventExtreame, EnumResourcePoint::MissionEventExtreamePoint,
                               RankingManager::KIND_EXTREMECHALLENGE, "MISSION_TITLE_EVENT_MISSION_EXTREME"};

GUI_MissionEventWindow* GUI_MissionEventWindow::OpenUI() {
    if (!RuntimeData::IsInAwayServer()) return Open<GUI_MissionEventWindow>();
    ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return nullptr;
}
std::string GUI_MissionEventWindow::MainTitle() const {
    return Util::Text("MISSION_TITLE_EVENT_MISSION");
}

void GUI_MissionEventWindow::OnBuilt() {
    using Me = GUI_MissionEventWindow;
    Draws(&Me::ShowEvents,
          {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_RESOURCEPOINT});
    // Rankers have their own list of messages, so a new ranking doesn't rebuild the missions and
    // steps.
    Draws(&Me::ShowRankers, {ID::UPDATE_DATA_BASE_INFO_RANKING, ID::DATA_BASE_INFO_USER_RANK});
    Asks(&Me::AskForRankers);
    // A change of missions or schedule also asks for the rankings again. A change of points alone
    // doesn't.
    RefreshOn({ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_MISSION_SCHEDULE}, &Me::AskForRankers);
    Asks(&Me::DeleteNewMarks);
    // Both buttons share one handler, and the bound Kind tells it which event was tapped.
    BindControlEvent(normal->btnRewards, &Me::OnClickRewards, kNormal);
    BindControlEvent(limited->btnRewards, &Me::OnClickRewards, kLimited);
    Every(1s, &Me::ShowTimes);
}
void GUI_MissionEventWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    const bool countsForPass =
        !MissionEventManager::isProcessingBattlePassEvent(EnumResourcePoint::PassPoint).IsEmpty();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = countsForPass ? eWindowTitleMenuBarStyle::PassPointOnly
                                                         : eWindowTitleMenuBarStyle::ResourcePointOnly});
    m_new = User::MissionScheduleContainer().Get_NewMissionEventCount();  // stays marked while the window is open
}
void GUI_MissionEventWindow::DeleteNewMarks() {
    // ShowHalf draws from m_new and not from this list, so a redraw after the deletion still shows
    // the marks.
    const auto marks = User::MissionScheduleContainer().Get_NewMissionEventList();
    if (!marks.empty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(marks);
}

// An event counts as running if its category has at least one mission kind in the schedule.
static bool IsRunning(const Kind& kind) {
    return !User::MissionScheduleContainer().Get_ContainMissionKinds(kind.category).empty();
}
static void ShowMission(const GUI_MissionEventWindow::Half& half, const Kind& kind) {
    const auto schedule = User::MissionScheduleContainer().GetServerScheduleObj(kind.category);
    const auto& events = COMMON_MISSION_EVENT_INFO::Instance();
    // The schedule's KIND and Serial lead to the event's row, and its MissionKIND leads to the
    // missions. If a link is absent, the list is empty and the mission's part is hidden.
    const auto* const run = schedule ? events.GetMEMBERS(schedule->GetKIND(), schedule->Serial) : nullptr;
    // The call inside decltype isn't executed. It only names the type, so that the other branch
    // can give an empty list of the same type.
    const auto missions = run ? events.GetCollectMISSION(run->MissionKIND) : decltype(events.GetCollectMISSION(0))();
    Show(half.mission, !missions.empty());
    if (missions.empty()) return;
    const auto& mission = *missions.begin();
    Show(half.officer, mission.SpritePortraitKey.empty());
    Show(half.sprOfficer, !mission.SpritePortraitKey.empty());
    Util::SpriteTo(half.sprOfficer, mission.SpritePortraitKey);
    Util::TextTo(half.lblMission, mission.NameTextKey);
}
static void ShowPoints(const GUI_MissionEventWindow::Half& half, const Kind& kind) {
    const auto& schedules = User::MissionScheduleContainer();
    // The factor changes only the numbers on screen. With 0.5, a step of 1000 is shown as 500 but
    // is still compared with the held points as 1000.
    const float factor = schedules.GetDisplayPerCentValue(kind.category);
    const auto shown = [&](std::int64_t points) {
        return Util::MakeAmountString(static_cast<std::int64_t>(static_cast<float>(points) * factor),
                                      {.fullset = true});
    };
    const std::int64_t held = User::ResourcePointContainer().GetAmount(kind.points);
    std::vector<std::int64_t> steps;
    for (const auto* const step : schedules.Meet_RequirementPointRewardList(kind.category))
        steps.push_back(step->Point);
    // There are widgets for kSteps steps only, so further ones are dropped. The min keeps a
    // shorter list from being padded with zeros, which would count as reached.
    steps.resize(std::min(steps.size(), GUI_MissionEventWindow::kSteps));
    // Below, this count also serves as an index, so the steps have to come in ascending order.
    // With steps 100, 200, 300 and 250 held, it is 2 and the effect sits on the second step.
    const auto reached =
        static_cast<std::size_t>(std::ranges::count_if(steps, [&](std::int64_t step) { return step <= held; }));
    for (std::size_t i = 0; i < GUI_MissionEventWindow::kSteps; ++i)
        half.lblSteps[i]->text = i < steps.size() ? shown(steps[i]) : "";
    half.lblPoints->text = Util::Text("MISSION_TITLE_EVENT_POINT") + " " + shown(held);
    Util::LabelColorTo(half.lblPoints, FONT_COLOR::ORANGE_1);
    // The bar has room for three steps. If an event has two, they fill 2/3 of it: a RewardProgress
    // of 0.5 gives about 0.33. Once all its steps are reached, the factor is 1 instead.
    const float places = static_cast<float>(steps.size()) / static_cast<float>(GUI_MissionEventWindow::kSteps);
    half.progress->value = Util::RewardProgress(steps, held) * (reached < steps.size() ? places : 1);
    Show(half.stepEffect, reached > 0);
    // Taking over the local position works because the effect and the steps both lie under
    // "progress".
    if (reached > 0) half.stepEffect->localPosition = half.steps[reached - 1]->localPosition;
    Show(half.complete, reached == GUI_MissionEventWindow::kSteps);
    Show(half.rankingEffect, reached == GUI_MissionEventWindow::kSteps);
}
static void ShowHalf(const GUI_MissionEventWindow::Half& half, const Kind& kind, int newEvents) {
    const bool isRunning = IsRunning(kind);
    Util::TextTo(half.lblTitle, kind.titleKey);
    Util::TextTo(half.lblRewards, "COMMON_UI_BUTTON_REWARD_INFO");
    Show(half.cover, !isRunning);
    Show(half.lblPoints, isRunning);
    Show(half.lblBuffs, isRunning);
    Show(half.lblRemainTime, isRunning);
    Show(half.newMark, isRunning && newEvents > 0);
    std::string buffs;
    // Each buff ends with a line break, and without buffs the label is emptied, so no old text
    // remains.
    for (const std::uint64_t buff : User::MissionScheduleContainer().Get_ContainBuffKinds(kind.category))
        buffs += Util::BuffFullString(COMMON_BUFF_INFO::Instance().GetBuffTable(buff)) + "\n";
    half.lblBuffs->text = buffs;
    ShowMission(half, kind);
    ShowPoints(half, kind);
}
void GUI_MissionEventWindow::ShowEvents() {
    ShowHalf(*normal, kNormal, m_new.first);
    ShowHalf(*limited, kLimited, m_new.second);
}
void GUI_MissionEventWindow::ShowTimes() {
    // The pairs hold pointers, so the halves aren't copied. The first pair names its type, from
    // which the braces of the second are understood.
    for (const auto& [half, kind] : {std::pair(&*normal, &kNormal), {&*limited, &kLimited}}) {
        // The end time is in seconds and the timer calls take milliseconds: 60 becomes 60000.
        const std::int64_t end = User::ResourcePointContainer().GetCurEndTime(kind->points) * 1000;
        if (RealTimer::GetTimeSpanFrom(end) < TimeSpan()) continue;  // the label stays at the last second
        half->lblRemainTime->text = Util::RealTimeSpanToDigitalString(end, {.showHours = true});
    }
}

void GUI_MissionEventWindow::AskForRankers() {
    // One request covers both rankings.
    AskOnce<proto::GS_RANK_SIMPLE_ACK>(SendHandle::SendGS_RANK_SIMPLE_REQ, {kNormal.ranking, kLimited.ranking});
}
void GUI_MissionEventWindow::ShowRankers() {
    for (const auto& [half, kind] : {std::pair(&*normal, &kNormal), {&*limited, &kLimited}}) {
        const std::vector<Ranker> rankers = RankersOf(kind->ranking);
        // The leader is looked up by rank 1, so the order of the list doesn't matter. Without one,
        // an empty Ranker replaces whoever was shown before.
        const auto best = std::ranges::find(rankers, 1, &Ranker::rank);
        half->best->Show(best == rankers.end() ? Ranker() : *best);
        const int own = User::UserRankContainer().MyRank(kind->ranking);
        // Ranks 1 to 999 are shown as numbers; 0 and anything from 1000 up read as out of the
        // ranking.
        const bool isRanked = own > 0 && own < 1000;
        half->lblRank->text = isRanked ? Util::TextFormat("MISSION_EVENT_MISSION_RANKING", own)
                                       : Util::Text("MISSION_EVENT_MISSION_OUT_OF_RANKING");
    }
}
void GUI_MissionEventWindow::OnClickRewards(const Kind& kind) {
    // The category's number doubles as the reward group, so the detail window opens on this
    // event's rewards.
    LeaveFor(DisplayID<GUI_RankDetailWindow>(), {},
             GUI_RankDetailWindow::PARAM{.ranking = kind.ranking,
                                         .tab = GUI_RankDetailWindow::REWARD,
                                         .showTabButtons = true,
                                         .rewardGroup = static_cast<std::int64_t>(kind.category)});
}

static const Named<GUI_MissionEventWindow> s_named;

}  // namespace game
