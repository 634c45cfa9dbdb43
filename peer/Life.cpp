/*
 * Rebuilds a player from the diary and keeps him up to date. LiveAgain sets all parts to the time
 * of the first deed, then replays the deeds in order, with the spins in between, and at last
 * brings him to the present. GoOn does what the passing of time alone brings, and runs before each
 * replayed deed as well as at the end, so that every request meets the state of its own time. What
 * it has to tell gathers in me.news.
 */
#include "peer/Life.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_GUILD.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_USER.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/base/Grounds.h"
#include "peer/base/PrisonCamp.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Arena.h"
#include "peer/events/Adverts.h"
#include "peer/events/Challenges.h"
#include "peer/events/EventNews.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/GreatWar.h"
#include "peer/events/HotHour.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Neighbours.h"
#include "peer/field/Reports.h"
#include "peer/field/Siege.h"
#include "peer/field/SiegeAnswers.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildMarket.h"
#include "peer/heroes/HeroAnswers.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/mail/FieldReports.h"
#include "peer/mail/Mailbox.h"
#include "peer/missions/Chronicle.h"
#include "peer/missions/MissionBook.h"
#include "peer/player/Career.h"
#include "peer/player/Profile.h"
#include "peer/player/RankingAnswers.h"
#include "peer/player/Strength.h"
#include "peer/shop/MarketHall.h"
#include "peer/shop/ShopAnswers.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

bool GoOn(Player& me) {
    const std::int64_t now = NowMS() / 1000;
    me.bag->Renew(now / kDaySeconds);
    me.market->Renew(now / kDaySeconds);
    me.guildMarket->Renew(now / kDaySeconds);
    me.arena->GoOn(now);
    me.arena->RenewMarket(now / kDaySeconds);
    if (!me.war->EndedRankings(now).empty()) {  // a week has begun
        RewardPlace(me, kWeekOfPower);
        if (!me.map->IsAtWar()) me.news.push_back(TellPlace(me, FieldMap::kHarbour));
    }
    // Both lists are complete before the first reward is given, and they are asked for ahead of
    // the GoOn of the war and of the challenges further down.
    for (const auto& ended : {me.war->EndedRankings(now), me.challenges->EndedRankings(now)}) {
        for (const std::int32_t ranking : ended) RewardPlace(me, ranking);
    }
    me.war->GoOn(now);
    me.adverts->Forget(now);
    if (auto over = me.firstWeek->End(now); !over.empty())
        me.news.push_back(Make(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = std::move(over)}));
    if (const auto gone = me.profile->DropOld(NowMS()); !gone.empty()) {
        me.news.push_back(Make(answer::GS_USER_CUSTOMIZING_CHANGE_NFY{.Customizing = gone}));
        // Worn is read after the drop, so this tells the skin that is left to him.
        me.news.push_back(Make(answer::GS_COMMANDER_SKIN_SELECT_ACK{.CommanderSkin = {me.profile->Worn()}}));
    }
    if (const auto forgotten = me.arena->EndSeason(now); !forgotten.empty()) {
        me.news.push_back(Make(me.mail->Bring({.category = EnumMailCategory::Alarm,
                                               .type = EnumMail::SeasonRankingGlobalPvpBattle,
                                               .title = "MAIL_ARENA_SEASON",
                                               .contents = "MAIL_ARENA_SEASON_TEXT",
                                               .rewards = forgotten,
                                               .series = Series::Season,
                                               .number = now / kWeekSeconds},
                                              now)));
    }
    // The siege learns his present badge before it goes on. GoOn then hands out one piece of news
    // per call, and the loop runs until there is none, so a long absence is caught up in one go.
    me.siege->Follow(me.guilds->Badge());
    while (const auto news = me.siege->GoOn(now)) TellOfCity(me, *news);
    FollowFriend(me);  // before Nora's revenge: squads that come home can defend the base
    SufferRevenge(me);
    DischargeHealed(me);
    ForgetPlans(me);
    // All three are called here and not within the return, where || would skip the rest after the
    // first true and leave those parts behind.
    const bool isNewChallenge = me.challenges->GoOn(now), isNewFestival = me.fair->Renew(now),
               isNewDay = me.season->GoOn(now);
    if (isNewDay) BeginDay(me);
    return isNewDay || isNewChallenge || isNewFestival;
}

std::optional<int> LanguageIn(const std::vector<Deed>& deeds) {  // none: never chosen
    std::optional<int> language;
    for (const Deed& deed : deeds) {
        // The last valid choice wins, as later deeds overwrite earlier ones. A message is opened
        // only once Verify has passed it.
        if (deed.request == ePACKET_ID::GS_USER_LANGUAGE_UPDATE_REQ && Verify(deed.request, deed.message))
            language = Open<proto::GS_USER_LANGUAGE_UPDATE_REQ>(deed.message)->Language();
    }
    return language;
}
static void DoAgain(Player& me, const Deed& deed) {
    if (!Verify(deed.request, deed.message)) return;
    // Lasts to the end of the function, so that GoOn and the answer see the time of the deed and
    // not the present.
    const Then then(deed.time);
    GoOn(me);
    // A victory left by the deed before must not count for this one.
    me.reports->victory.reset();
    AnswerTo(me, deed.request, deed.message);
    MeetFriend(me);
    // Measured after each deed because power can fall again: 500, 800 and 650 leave 800.
    me.told->mostPower = std::max(me.told->mostPower, PowerNow(me).All());
}
void LiveAgain(Player& me) {
    std::vector<Deed> deeds = me.world.diary.Of(me.id);
    // The first deed holds just a time. It goes into the list as well as the diary, so front()
    // below is valid and the next replay begins at the same moment. HasOther is asked before Add
    // changes the diary.
    if (deeds.empty()) {  // a new player
        me.beginsAnew = me.world.diary.HasOther(me.id);
        me.world.diary.Add(me.id, deeds.emplace_back(Deed{.time = NowMS()}));
    }
    me.firstTime = deeds.front().time;
    // Three scales: firstTime is in milliseconds, startTime in seconds, and gameMS counts
    // milliseconds since the start of the world. With a start of 1000 and a first time of 1060500,
    // seconds is 1060 and gameMS 60500.
    const std::int64_t seconds = me.firstTime / 1000, gameMS = me.firstTime - me.world.startTime * 1000;
    me.career->Begin(seconds);
    me.mail->Begin(seconds);
    me.prison->Catch(gameMS);
    me.barrack->Begin(gameMS);
    me.grounds->Begin(gameMS);
    me.chronicle->Begin(me.world.startTime, seconds);
    me.firstWeek->Begin(seconds);
    me.challenges->Begin(seconds);
    me.hotHour->Begin(seconds);
    me.language = LanguageIn(deeds).value_or(me.language);  // the replay writes mails in the player's present language
    me.season->Begin(seconds);
    me.missions->BeginDay(seconds);
    me.war->Begin(me.world.startTime, seconds);
    me.arena->Begin(seconds);
    me.market->Begin(seconds / kDaySeconds);
    me.siege->Begin(me.world.startTime);
    // Taken before spins and deeds change anything, as the state he started from.
    me.told->first = InRankings(me);
    const std::vector<Spin> spins = DeliverAgain(me);
    {
        const Unheard unheard;
        auto next = spins.begin();
        // Merges the spins into the deeds. The iterator is kept between calls, so each spin is
        // shot once, and the spins must be sorted by time. With deeds at 10 and 20 and spins at 5,
        // 10 and 15, the order is spins 5 and 10, deed 10, spin 15, deed 20.
        const auto shootUntil = [&](std::int64_t time) {
            for (; next != spins.end() && next->time <= time; ++next) Shoot(me, *next);
        };
        for (const Deed& deed : deeds) {
            shootUntil(deed.time);
            try {
                DoAgain(me, deed);
            } catch (const std::exception& failure) {  // the player keeps what all other orders have brought
                LogFailure(me.world, deed.request, failure);
            }
        }
        // Spins later than the last deed have no deed to bring them up.
        shootUntil(NowMS());
    }
    // Covers the time from the last deed to now; it must come before the news is cleared, or its
    // messages would stay.
    GoOn(me);
    me.told->haveSquadsChanged = false;
    me.range->SetManned(me.boosts->HasFor(kMatch));
    me.news.clear();  // the player finds these in his mails and his first data
    // Comes last, so that it holds the base as the whole replay has left it.
    me.told->base = TellPlace(me, me.map->BaseID()).message;
}

}  // namespace peer
