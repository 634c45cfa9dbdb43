/*
 * Turns what happens to a player into what his client hears of it: event letters for his mailbox,
 * and new totals, missions and schedules. No state is kept here; the functions work on the parts
 * that hang on Player, and change those first so that the answers built afterwards carry the new
 * values. What comes with a new day or with the end of a ranking goes to the player's news, while
 * a hunt adds to the answers that its caller hands in. The rest gathers lists from several parts
 * into one, or asks whether a pass is held.
 */
#include "peer/events/EventNews.h"

#include "core/Enums.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_MISSION.h"
#include "net/answer/INFO_POINT.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/battles/Arena.h"
#include "peer/events/Adverts.h"
#include "peer/events/Challenges.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/GreatWar.h"
#include "peer/events/HotHour.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/Reports.h"
#include "peer/guild/GuildHall.h"
#include "peer/items/Inventory.h"
#include "peer/mail/FieldReports.h"
#include "peer/mail/Mailbox.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/player/RankingAnswers.h"
#include "peer/player/Rankings.h"
#include "peer/shop/MarketHall.h"
#include "peer/shop/ShopAnswers.h"

namespace peer {

using namespace game;

// Mails that a step of a challenge is reached. Otherwise the player would take its reward for spoils of the hunt.
static Answer TellStep(Player& me, int barrels) {
    // The count goes up before it is used and once for each letter, however many barrels that
    // names: after 4 comes letter 5, even if it tells of two barrels.
    return Make(me.mail->Bring({.category = EnumMailCategory::Alarm,
                                .type = EnumMail::SpecialEventReward,
                                .title = "MAIL_CHALLENGE_STEP",
                                .contents = "MAIL_CHALLENGE_STEP_TEXT",
                                .names = {std::to_string(barrels)},
                                .series = Series::Step,
                                .number = ++me.challenges->steps},
                               NowMS() / 1000));
}

// Starts with the challenge's text, which stays for a ranking that neither branch knows; such a
// letter also gets no series or number here.
static Letter LetterAbout(std::int32_t ranking, int place, const Player& me) {  // still without the rewards
    Letter letter{.category = EnumMailCategory::Alarm,
                  .type = EnumMail::SpecialEventReward,
                  .title = "MAIL_CHALLENGE_OVER",
                  .contents = "MAIL_CHALLENGE_OVER_TEXT",
                  .names = {std::to_string(place)}};
    // The title for a season is reached only if IsRanking accepts kSeasonRanking as well.
    if (GreatWar::IsRanking(ranking)) {
        letter.title = ranking == GreatWar::kSeasonRanking ? "MAIL_WAR_SEASON_OVER" : "MAIL_WAR_OVER";
        letter.series = Series::War;
        letter.number = me.war->LetterOf(ranking);
    } else if (ranking == kWeekOfPower) {
        letter.title = "MAIL_POWER_OVER";
        letter.series = Series::Power;
        // Whole weeks since 1970 when the letter is written, not when the ranking ended:
        // 1,700,000,000 seconds give 2810.
        letter.number = NowMS() / 1'000 / kWeekSeconds;
    }
    return letter;
}
// The place is worked out during this call, so the points of an ended ranking must still be there.
// MinLevel and MaxLevel are places here, both included: a row from 2 to 5 fits place 5, but not 6.
// The loop goes on after a match, so two fitting rows bring two letters, and none brings no
// letter.
void RewardPlace(Player& me, std::int32_t ranking) {
    const int place = PlaceIn(ranking, InRankings(me), *me.guilds);
    for (const SampleRow& row : SampleRows("COMMON_RANKING_INFO", "[REWARDINFO]")) {
        if (row.Number("KIND") != ranking || place < row.Number("MinLevel") || place > row.Number("MaxLevel")) continue;
        Letter letter = LetterAbout(ranking, place, me);
        letter.rewards = row.Things("Rewards");
        me.news.push_back(Make(me.mail->Bring(letter, NowMS() / 1000)));
    }
}

// The missions must begin their day before All is read, or the client would be sent yesterday's
// list. One reading of the clock serves all steps, so they agree on the day even around midnight.
void BeginDay(Player& me) {
    const std::int64_t now = NowMS() / 1000;
    me.missions->BeginDay(now);
    me.guilds->EndReservations();
    me.news.push_back(Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = me.missions->All()}));
    me.news.push_back(
        Make(answer::GS_ADVERTISE_REFRESH_NFY{.NeedRefresh = true, .AdvertiseReward = me.adverts->All()}));
    me.news.push_back(Make(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = me.firstWeek->Events(now),
                                                          .Missions = me.firstWeek->Missions(now)}));
    me.news.push_back(Changed(me, {.Assets = {me.arena->Tickets(now)}, .Buildings = {me.market->Building(now)}}));
    me.news.push_back(Make(me.arena->Market(now)));  // the first change of its goods is free again
    const std::vector<ObjID> ofLeague = me.arena->RewardDays(now);
    // Leaves the whole function, so whatever is added for each day belongs above this.
    if (ofLeague.empty()) return;
    // The number is whole days since 1970, so it changes at midnight UTC: 1,700,000,000 seconds
    // give 19675.
    me.news.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Alarm,
                                           .type = EnumMail::DailyRankingGlobalPvpBattle,
                                           .title = "MAIL_LEAGUE_DAY",
                                           .contents = "MAIL_LEAGUE_DAY_TEXT",
                                           .rewards = ofLeague,
                                           .series = Series::League,
                                           .number = now / kDaySeconds},
                                          now)));
}

std::vector<answer::INFO_MISSION_SCHEDULE> Schedules(Player& me) {
    std::vector<answer::INFO_MISSION_SCHEDULE> schedules{me.bag->Trader(), me.season->Event(),
                                                         WeekOfBattlePower(NowMS() / 1000), me.challenges->Pass()};
    // The braces make one list of the three results, so they must all have the same type.
    for (const auto& more : {me.challenges->All(), me.missions->Day(), me.war->Schedules()}) {
        schedules.insert(schedules.end(), more.begin(), more.end());
    }
    // The same moment serves the check and the entry, so the hour can't run out between them. Once
    // it is over, this list simply lacks it.
    if (const std::int64_t now = NowMS() / 1000; me.hotHour->IsOn(now)) schedules.push_back(me.hotHour->Event(now));
    return schedules;
}

std::vector<answer::INFO_POINT_REWARD> TakenSteps(Player& me) {
    auto steps = me.missions->TakenSteps();
    for (const auto& more : me.firstWeek->TakenSteps()) steps.push_back(more);
    steps.push_back(me.season->TakenOfDay());
    steps.push_back(me.war->TakenSteps());
    return steps;
}

// Two fights against kind 3 add 20 challenge points and 2 beaten raiders; other kinds than 3 and 6
// leave both report counts alone.
void CountHunt(Player& me, const ObjID& monster, int fights, Answers& answers) {
    constexpr int kPointsOfFight = 10, kRaiders = 3, kPatrol = 6;  // points as in the challenge's text; monster kinds
    const int kind = static_cast<int>(monster.KIND());
    me.challenges->AddPoints(kPointsOfFight * fights);
    if (kind == kRaiders) me.reports->raidersBeaten += fights;
    if (kind == kPatrol) me.reports->imperialsBeaten += fights;
    TellMoved(answers, me.season->Do(SeasonHall::Deed::Win, fights));
    me.firstWeek->Hunt(fights, kind);
    const int barrels = me.challenges->Hunt(fights, kind, *me.bag);
    me.war->Win(fights);
    // Totals are read only after everything above has counted the fights; read earlier, they would
    // reach the client without this hunt.
    auto points = me.challenges->Points();
    for (const auto& more : me.firstWeek->Points()) points.push_back(more);
    points.push_back(me.war->Asset());
    answers.push_back(Changed(me, {.Assets = points, .Items = me.bag->Items()}));
    if (barrels > 0) answers.push_back(TellStep(me, barrels));
    TellMoved(answers, me.missions->Do(EnumMissionCategory::KillMonster, monster.KIND(), fights));
}

// The challenge's begin time goes along with the key, so the name of the pass alone doesn't settle
// the answer.
bool HasChallengePass(Player& me) {
    return Has(me, "challenge.pass", me.challenges->BeginTime());
}

bool HasSeasonPass(Player& me) {
    return Has(me, "season.pass", me.season->BeginTime());
}

// Has its own key beside the season pass, with the same begin time; neither function looks at the
// other's key.
bool HasSeasonPlus(Player& me) {
    return Has(me, "season.pass.plus", me.season->BeginTime());
}

}  // namespace peer
