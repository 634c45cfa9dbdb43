/*
 * Answers a connection's requests for one player. To checks the message and locks the world, and
 * ToVerified either logs in or creates an account, or brings the player up to date, answers,
 * records the request in the diary and adds notices of what else has changed. A login must come
 * first, since it makes the player from his account and replays his earlier requests. News takes
 * the same path with a ping of its own.
 */
#include "peer/GameAnswers.h"

#include <utility>

#include "core/text/ByteText.h"
#include "net/Error.h"
#include "net/answer/GS_ACCOUNT.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_LOGIN.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_SEASON.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"
#include "net/proto/GS_ACCOUNT.h"
#include "net/proto/GS_LOGIN.h"
#include "net/request/GS_USER.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/Faults.h"
#include "peer/Life.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/base/ShootingRange.h"
#include "peer/events/Challenges.h"
#include "peer/events/EventNews.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/GreatWar.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Neighbours.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/Membership.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/player/Accounts.h"
#include "peer/player/Career.h"
#include "peer/player/Power.h"
#include "peer/player/Strength.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

GameAnswers::GameAnswers(GameWorld& world) : m_world(world) {}
GameAnswers::~GameAnswers() = default;

// Refuses a key that was never issued, or that belongs to another player.
template <class Ack, class Request>
Answer GameAnswers::Login(std::int64_t userID, const Request& request) {
    const auto account = m_world.accounts.Find(Util::GetString(request.AuthKey()));
    if (!account || account->userID != userID)
        return Refusal(Ack::kProtocol, static_cast<int>(proto::Error::E_LOGIN_INVALID_AUTHKEY));
    // From now on this connection speaks for the player. ToVerified compares against this entry,
    // so an older connection of the same player gets no more answers.
    m_world.players[userID] = this;
    const auto takeLanguage = [&] {  // called before the replay, too, for players who never chose a language
        if constexpr (requires { request.Language(); }) m_player->language = request.Language();
    };
    // A player who is already loaded on this connection isn't built and replayed again.
    if (!m_player || m_player->id != userID) {
        m_player = std::make_unique<Player>(m_world, *account);
        takeLanguage();
        LiveAgain(*m_player);
        m_player->trips->OfferFights();
    }
    // Once more after the replay, so that the language of this login wins over one that the replay
    // may have set.
    takeLanguage();
    if (m_world.faults.Take("untaught"))
        return Refusal(Ack::kProtocol, static_cast<int>(proto::Error::E_LOGIN_CHARACTER_CREATION));
    const int server = Server(*m_player);
    Ack answer{.RealTimeMSEC = NowMS(),
               .GameTimeMSEC = GameTimeMS(*m_player),
               .AuthKey = KeyBytes(m_world.accounts.Issue(*account)),
               .ServerStartTime = m_world.startTime,
               .ServerCreateTime = kCreateTime,
               .HomeServerID = server,
               .CurrServerID = m_player->map->IsAtWar() ? Accounts::kWarServer : server,
               .NewbieServerID = Accounts::kFirstServer};
    // Login serves two types of answer, and the field is set just where the type has it.
    if constexpr (requires { answer.MasterLV; }) answer.MasterLV = 1;
    return Make(answer);
}

// Tells the player all that begins anew with a day or an event.
static void TellWhatBegins(Player& me, Answers& answers) {
    answers.push_back(Make(answer::GS_SEASON_PASS_NFY{.SeasonPassInfo = me.season->Season(HasSeasonPlus(me)),
                                                      .PointReward = TakenSteps(me)}));
    TellMoved(answers, me.season->Missions());
    auto assets = Supplies(me);
    for (const auto& asset : {me.season->Points(), me.season->DayPoints(), me.missions->DayPoints(), me.war->Asset()})
        assets.push_back(asset);
    for (const auto& points : {me.bag->Trades(), me.challenges->Points(), me.firstWeek->Points()})
        assets.insert(assets.end(), points.begin(), points.end());
    answers.push_back(Changed(me, {.Assets = assets, .Items = me.bag->Items(), .MissionSchedule = Schedules(me)}));
    for (const auto& taken : {me.season->Taken(), me.challenges->TakenTiers()})
        answers.push_back(Make(answer::GS_PASS_REWARD_ACK{.PassReward = taken}));  // no notice has a field for it
    // All further notices read guild data, so a player without a guild stops here.
    if (!me.guilds->HasPlayer()) return;
    answers.push_back(
        Make(answer::GS_GUILD_FESTIVAL_NFY{.Base = me.fair->Festival(), .FestivalMission = me.fair->Board()}));
    answers.push_back(Make(answer::GS_GUILD_FESTIVAL_ASSET_NFY{.Assets = me.fair->Assets()}));
    const auto guild = me.guilds->Guild();
    answers.push_back(Make(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_NFY{guild.SiegeWarReserve}));
    answers.push_back(Make(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY{guild.SiegeWarReserveSchedule}));
    answers.push_back(TellMember(me));
}
// Any request may make the player stronger or weaker.
static void TellPower(Player& me, Answers& answers) {
    // The power that the client was last told is kept in told->power, so a request that doesn't
    // change it sends nothing here.
    const Power power = PowerNow(me);
    if (me.told->power == power) return;
    me.told->power = power;
    auto assets = power.Assets();
    assets.push_back(MostPower(me));
    for (const auto& point : me.career->Points()) assets.push_back(point);  // some come with a new level
    answers.push_back(Changed(me, {.Assets = assets}));
    if (me.guilds->OfPlayer().IsEmpty()) return;
    answers.push_back(Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow(me)}));
    answers.push_back(TellMember(me));  // the headquarters may have a new level
}

std::optional<Answers> GameAnswers::To(ePACKET_ID request, std::int64_t userID, std::span<const std::uint8_t> message) {
    // Checked first, because ToVerified opens messages and uses the result without a test.
    if (!Verify(request, message)) return {};
    // Held until the answer is complete: requests of all players who share the world are handled
    // one after another.
    const std::lock_guard lock(m_world.mutex);
    try {
        return ToVerified(request, userID, message);
    } catch (const std::exception& failure) {  // it mustn't end the server for everybody
        LogFailure(m_world, request, failure);
        return {};
    }
}
std::optional<Answers> GameAnswers::ToVerified(ePACKET_ID request, std::int64_t userID,
                                               std::span<const std::uint8_t> message) {
    // Each successful login answer carries this time, so raising it makes the server look newly
    // started.
    if (m_world.faults.Take("restarted")) ++m_world.startTime;
    // Logins and new accounts return before the diary is reached, so neither is recorded here.
    if (request == ePACKET_ID::GS_LOGIN_REQ)
        return {{Login<answer::GS_LOGIN_ACK>(userID, *Open<proto::GS_LOGIN_REQ>(message))}};
    if (request == ePACKET_ID::GS_LOGIN_RELOGIN_REQ)
        return {{Login<answer::GS_LOGIN_RELOGIN_ACK>(userID, *Open<proto::GS_LOGIN_RELOGIN_REQ>(message))}};
    if (request == ePACKET_ID::GS_ACCOUNT_CREATE_REQ) {
        const std::int64_t accountNo = Open<proto::GS_ACCOUNT_CREATE_REQ>(message)->AccountNo();
        // The player's number follows from the account's: account 7 gets player 1007. The key
        // issued for him is what Login later looks up.
        const Account made{accountNo, 1000 + accountNo};
        return {{Make(answer::GS_ACCOUNT_CREATE_ACK{.UserID = made.userID,
                                                    .ServerID = Accounts::kFirstServer,
                                                    .AuthKey = KeyBytes(m_world.accounts.Issue(made))})}};
    }
    if (!m_player || m_player->id != userID) return {};
    if (m_world.players[userID] != this) return {};  // a newer connection took over, and wouldn't know of this request

    Player& me = *m_player;
    // The clock stands still from here to the return, so the diary's entry has the very time that
    // GoOn and AnswerTo saw.
    const Moment moment;
    // Runs before the request is answered, so that the answer starts from the present state. What
    // began anew is told only after the answer.
    const bool hasBegunAnew = GoOn(me);
    Answers answers = AnswerTo(me, request, message);
    MeetFriend(me);
    // Without an answer nothing is added: the mark for changed squads and the waiting news stay
    // until a later request is answered.
    if (!answers.empty()) {
        if (hasBegunAnew) TellWhatBegins(me, answers);
        if (std::exchange(me.told->haveSquadsChanged, false)) {  // after the request, to include its effects
            answers.push_back(Changed(me, {.Assets = {Iron(me)},
                                           .Squads = me.squads->All(),
                                           .Units = me.squads->Reserve(),
                                           .TimedTask = me.barrack->Work()}));
        }
        // The exchange empties the list, so each piece of news is sent once.
        for (Answer& each : std::exchange(me.news, {})) answers.push_back(std::move(each));
    }
    // Comes before the return below, so that IsWorthKeeping also decides about requests without an
    // answer.
    if (IsWorthKeeping(request, answers))
        m_world.diary.Add(userID, {NowMS(), request, {message.begin(), message.end()}});
    if (answers.empty()) return answers;
    if (request == ePACKET_ID::GS_USER_PING_REQ) TellWhoComes(me, answers);  // not replayed later
    // It follows that TellPower never sends a player's first power, only later changes.
    if (me.told->power == Power()) return answers;                           // the player hasn't got his first data yet
    if (me.range->SetManned(me.boosts->HasFor(kMatch)))
        answers.push_back(Changed(me, {.Buildings = {me.range->Buildings().back()}}));
    // Last, since any step above may have changed the power.
    TellPower(me, answers);
    return answers;
}

Answers GameAnswers::News() {
    const bool hasBegun = m_player && m_player->told->power != Power();  // the player has got his first data
    // A ping made here goes through To like one from the client, so due changes are gathered the
    // same way and under the same lock.
    auto news =
        hasBegun ? To(ePACKET_ID::GS_USER_PING_REQ, m_player->id, ToBytes(request::GS_USER_PING_REQ{})) : std::nullopt;
    if (!news) return {};
    // The client didn't send this ping, so its own answer is left out and only the notices remain.
    std::erase_if(*news, [](const Answer& each) { return each.protocol == ePACKET_ID::GS_USER_PING_ACK; });
    return std::move(*news);
}

}  // namespace peer
