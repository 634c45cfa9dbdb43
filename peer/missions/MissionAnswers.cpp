/*
 * Answers the player's requests about missions, steps of points, stories and the chronicle. A
 * handler lets the part of Player that owns a reward check the request and record it as taken,
 * gives him what comes back, and only then builds the answer, so that the supplies and belongings
 * in it already include the reward. Where that part returns no rewards, several handlers send no
 * answer.
 */
#include "peer/missions/MissionAnswers.h"

#include "net/answer/GS_ACHIEVEHERO.h"
#include "net/answer/GS_CHRONICLE.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/answer/INFO_MISSION.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "net/proto/GS_CHRONICLE.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"
#include "net/proto/GS_TRIGGEREVENT.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/base/Buildings.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/GreatWar.h"
#include "peer/events/SeasonHall.h"
#include "peer/guild/FairAnswers.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/Membership.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/missions/Chronicle.h"
#include "peer/missions/MissionBook.h"
#include "peer/missions/StoryTeller.h"

namespace peer {

using namespace game;

// An empty list adds no message, so the result of MissionBook::Do or Build can be passed on
// without a check.
void TellMoved(Answers& answers, const std::vector<answer::INFO_MISSION>& missions) {
    if (!missions.empty()) answers.push_back(Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = missions}));
}

// The order matters: rewards can begin new missions, Build can complete these at once, and the
// next step and the points are read when all that has happened.
static Answers RewardMissions(Player& me, const proto::GS_MISSION_REWARD_REQ& asked) {
    answer::GS_MISSION_REWARD_ACK rewarded;
    for (const ObjID mission : asked.Mission()) {
        const auto rewards = me.missions->Reward(mission);
        for (const ObjID& reward : rewards) Give(me, reward);
        // A mission that isn't completed, or was rewarded before, gives nothing and is left out of
        // the answer.
        if (rewards.empty()) continue;
        // Find can't return null here, because Reward gives something only for a mission that is
        // in the book.
        rewarded.Missions.push_back(*me.missions->Find(mission));
        // Reward has just begun these missions. After relies on that, so it can't be called
        // earlier.
        for (const auto& next : me.missions->After(mission)) rewarded.Missions.push_back(next);
    }
    // Build also completes a chapter's last mission if the rewards above were the last ones
    // missing, and may begin the opening of the next chapter. Reward does neither.
    for (const auto& done : me.missions->Build(Levels(me)))
        rewarded.Missions.push_back(done);  // the player had built it before the mission began
    if (const auto* const next = me.missions->NextStep()) rewarded.Missions.push_back(*next);
    rewarded.Asset = Supplies(me);
    // The day's points are summed from finished missions, so they must be read after the loop that
    // finishes them.
    for (const auto& points : {me.missions->Points(), me.missions->DayPoints()}) rewarded.Asset.push_back(points);
    return {Changed(me, {.Items = Belongings(me)}), Make(rewarded)};
}

Answers OnRequest::GS_MISSION_REWARD_REQ(Player& me, const proto::GS_MISSION_REWARD_REQ& asked) {
    // Guild fair, first week and mission book share this request, and the first that returns a
    // reward answers it. The book must come last, because RewardMissions sends an answer even when
    // it has nothing to give.
    if (const auto reward = me.fair->Reward(asked, Time(me))) {
        Answers answers{Make(*reward),
                        Make(answer::GS_GUILD_FESTIVAL_MISSION_NFY{.FestivalMission = me.fair->Board()})};
        TellCelebrated(me, answers);
        return answers;
    }
    if (const auto reward = me.firstWeek->Reward(asked, NowMS() / 1000, *me.bag)) {
        return {Make(*reward)};
    }
    return RewardMissions(me, asked);
}

Answers OnRequest::GS_MISSION_CHAPTER_UNLOCK_REQ(Player& me, const proto::GS_MISSION_CHAPTER_UNLOCK_REQ& asked) {
    const ObjID opening(asked.Mission());
    const auto begun = me.missions->OpenChapter(opening);
    // Nothing begins unless the mission is a chapter's opening and still in progress, so a
    // repeated request gets no answer.
    if (begun.empty()) return {};
    return {Make(
        answer::GS_MISSION_CHAPTER_UNLOCK_ACK{.Missions = begun, .KIND = static_cast<std::int64_t>(opening.KIND())})};
}

Answers OnRequest::GS_MISSION_CHAPTER_REWARD_SELECT_REQ(Player& me,
                                                        const proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ& asked) {
    // This only stores the choice. The player gets it when he takes the mission's reward.
    return {Make(me.missions->Choose(asked))};
}

Answers OnRequest::GS_POINT_REWARD_REQ(Player& me, const proto::GS_POINT_REWARD_REQ& asked) {
    const bool isOfSeason = SeasonHall::IsOfDay(asked.KIND()), isOfDay = MissionBook::IsOfDay(asked.KIND());
    const bool isOfWar = GreatWar::IsOf(asked.KIND());
    // The last branch of the choice below has no test of its own: it is reached only if HasSteps
    // was true here. A new owner needs both a flag in this condition and a branch there.
    if (isOfSeason || isOfDay || isOfWar || FirstWeek::HasSteps(asked.RewardGroup())) {
        const auto rewards = isOfSeason ? me.season->TakeOfDay(asked.SerialID()).rewards
                             : isOfDay  ? me.missions->TakeDayStep(asked.SerialID())
                             : isOfWar  ? me.war->TakeStep(asked.SerialID())
                                        : me.firstWeek->TakeStep(asked);
        // For a daily step this means that it is unknown, already taken, or needs more points than
        // the player has.
        if (rewards.empty()) return {};
        for (const ObjID& reward : rewards) Give(me, reward);
        return {Make(answer::GS_POINT_REWARD_ACK{.KIND = asked.KIND(),
                                                 .RewardGroup = asked.RewardGroup(),
                                                 .SerialID = asked.SerialID(),
                                                 .Asset = Supplies(me),
                                                 .Item = Belongings(me)})};
    }
    // This check must come first, because Reward marks the step as taken without looking at the
    // points.
    if (!me.missions->HasPointsFor(asked)) return {};
    // This Reward puts its oil straight into the bag, so there is no call of Give.
    if (const auto reward = me.missions->Reward(asked, *me.bag)) return {Make(*reward)};
    return {};
}

Answers OnRequest::GS_POINT_REWARD_ALL_REQ(Player& me, const proto::GS_POINT_REWARD_ALL_REQ& asked) {
    // Only the season's daily steps can be taken all at once. Any other kind gets an empty
    // DaySteps and so no answer.
    const auto taken = SeasonHall::IsOfDay(asked.KIND()) ? me.season->TakeOfDay() : SeasonHall::DaySteps();
    if (taken.steps.empty()) return {};
    for (const ObjID& reward : taken.rewards) Give(me, reward);
    return {Make(answer::GS_POINT_REWARD_ALL_ACK{.KIND = asked.KIND(),
                                                 .RewardGroup = asked.RewardGroup(),
                                                 .SerialIDs = {taken.steps.begin(), taken.steps.end()},
                                                 .Asset = Supplies(me),
                                                 .Item = Belongings(me)})};
}

Answers OnRequest::GS_POINT_BONUS_REWARD_REQ(Player& me, const proto::GS_POINT_BONUS_REWARD_REQ& asked) {
    // Bonus steps are numbered on from the ordinary daily ones, so the same method checks and
    // records both.
    const auto rewards = me.missions->TakeDayStep(asked.SerialID());
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_POINT_BONUS_REWARD_ACK{.KIND = asked.KIND(),
                                                   .RewardGroup = asked.RewardGroup(),
                                                   .SerialID = asked.SerialID(),
                                                   .Asset = Supplies(me),
                                                   .Item = Belongings(me)})};
}

Answers OnRequest::GS_ACHIEVEHERO_REWARD_REQ(Player& me, const proto::GS_ACHIEVEHERO_REWARD_REQ& asked) {
    const std::int64_t kind = asked.KIND();
    // The list is empty while a deed is still in progress and after the reward has been given. The
    // answers below are sent all the same.
    for (const ObjID& reward : me.missions->RewardDeeds(kind)) Give(me, reward);
    Answers answers{Make(answer::GS_ACHIEVEHERO_REWARD_ACK{.KIND = kind, .Items = me.camp->Items()}),
                    Changed(me, {.Assets = Supplies(me)})};
    TellMoved(answers, me.missions->All());  // the button in the base only disappears on news of missions
    return answers;
}

Answers OnRequest::GS_TRIGGEREVENT_REWARD_REQ(Player& me, const proto::GS_TRIGGEREVENT_REWARD_REQ& asked) {
    const ObjID story(asked.TriggerEvent());
    const auto rewards = me.stories->Hear(story, CastleLevel(me));
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_TRIGGEREVENT_REWARD_ACK{
        .TriggerEvents = me.stories->All(CastleLevel(me)), .Asset = Supplies(me), .Item = Belongings(me)})};
}

Answers OnRequest::GS_CHRONICLE_WORLDMISSION_REQ(Player& me, const proto::GS_CHRONICLE_WORLDMISSION_REQ&) {
    // The chronicle counts in seconds, NowMS in milliseconds.
    return {Make(answer::GS_CHRONICLE_WORLDMISSION_ACK{.WorldMission = me.chronicle->Missions(NowMS() / 1000)})};
}

Answers OnRequest::GS_CHRONICLE_WORLDMISSION_REWARD_REQ(Player& me,
                                                        const proto::GS_CHRONICLE_WORLDMISSION_REWARD_REQ& asked) {
    const int step = asked.ChronicleKIND();
    const auto rewards = me.chronicle->Reward(step, NowMS() / 1000);
    // The step isn't over, ended before the player joined, or has already been paid.
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(me, reward);
    // Taken is read after Reward, so the history includes this step.
    return {Make(answer::GS_CHRONICLE_WORLDMISSION_REWARD_ACK{.ChronicleKIND = step,
                                                              .WorldMissionHistory = me.chronicle->Taken(),
                                                              .Item = Belongings(me),
                                                              .Assets = Supplies(me)})};
}

}  // namespace peer
