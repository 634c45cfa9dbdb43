#include "GameAnswers.h"

#include <algorithm>
#include <chrono>
#include <map>
#include <set>
#include <tuple>
#include <unordered_map>

#include "Goods.h"
#include "Missiles.h"
#include "People.h"
#include "Rankings.h"
#include "Refusals.h"
#include "SampleRows.h"
#include "Words.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/content/GuildBuildingKind.h"
#include "core/system/Gzip.h"
#include "core/text/ByteText.h"
#include "core/text/CodePoints.h"
#include "core/text/Number.h"
#include "data/loading/Parser.h"
#include "data/shown/GuildMark.h"
#include "model/troops/HelpInFight.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/BT_BATTLE.h"
#include "net/answer/GS_ACCOUNT.h"
#include "net/answer/GS_ACHIEVEHERO.h"
#include "net/answer/GS_ALLIANCE.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_DISTRICT.h"
#include "net/answer/GS_EXCHANGE.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/GS_FORGOTTENLAB.h"
#include "net/answer/GS_GEM.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_LOG.h"
#include "net/answer/GS_LOGIN.h"
#include "net/answer/GS_OPERATIONCENTER.h"
#include "net/answer/GS_PLUNDER.h"
#include "net/answer/GS_PRODUCT.h"
#include "net/answer/GS_PlUNDER.h"
#include "net/answer/GS_ROLE.h"
#include "net/answer/GS_ROULETTE.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_SUPPRESSION.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/GS_TRANS.h"
#include "net/answer/GS_TRIGGEREVENT.h"
#include "net/answer/GS_TUTORIAL.h"
#include "net/answer/GS_UNIT.h"
#include "net/answer/GS_USER.h"
#include "net/answer/GS_WORLDMISSION.h"
#include "net/answer/ID_ERROR.h"
#include "net/answer/ID_SYSTEM.h"
#include "net/answer/INFO_BASE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_ACCOUNT.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "net/proto/GS_ACHIEVEMENT.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FIRST.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_PRODUCT.h"
#include "net/proto/GS_ROULETTE.h"
#include "net/proto/GS_SEASON.h"
#include "net/proto/GS_SUPPRESSION.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/GS_TRANS.h"
#include "net/proto/GS_TUTORIAL.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/GS_USER.h"
#include "net/request/GS_USER.h"

namespace peer {

using namespace game;
using Group = eLoaderGroup::ENUM;

static constexpr std::int64_t kCreateTime = 1'600'000'000;
static constexpr std::int64_t kFirstDollars = 3'000, kFirstGold = 250, kFirstTutorial = 1, kMachineGunTutorial = 2,
                              kRunwayTutorial = 3;  // as in COMMON_TUTORIAL_INFO
static constexpr int kYoungServer = 3;
static constexpr ObjID kMatch(EnumCategory::Resource, EnumResourcePoint::CommanderPointNano, 1);  // at the machine gun
static constexpr int kPassports = 4, kMove = 2;  // that he has at first, and that a move takes
static const ObjID kPassport(EnumCategory::Item, 937'001, 937'001);

static thread_local std::optional<std::int64_t> s_then, s_now;

void SetNow(std::optional<std::int64_t> ms) {
    s_now = ms;
}

bool IsPast() {
    return s_then.has_value();
}
std::int64_t NowMS() {
    using namespace std::chrono;
    if (s_then || s_now) return s_then ? *s_then : *s_now;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// In which a request is answered, however long that takes: who lives through it again finds just as much ready then.
class Moment {
public:
    Moment() : m_before(s_now) { s_now = NowMS(); }
    ~Moment() { s_now = m_before; }
    Moment(const Moment&) = delete;
    Moment& operator=(const Moment&) = delete;

private:
    std::optional<std::int64_t> m_before;
};

// Keys travel in ASCII, unlike all other texts.
static std::vector<std::uint8_t> KeyBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

static bool IsFought(const answer::INFO_FIELD_TASK& march) {
    return march.State == static_cast<int>(EnumFieldTaskState::BattleThreadWait);
}
static Answer Tell(const answer::INFO_FIELD_TASK& march) {
    return Make(answer::GS_FIELD_TASK_UPDATE_NFY{.CompFieldTaskInfos = ToBytes(march)});
}

static constexpr int kGuildIsCalledSo = 18035;  // a key of text_guild

Answer Refusal(ePACKET_ID answer, int error) {
    return Make(answer::ID_ERROR_ACK{.ProtocolID = static_cast<int>(answer), .ErrorNo = error, .Desc = "refused"});
}

static answer::INFO_TUTORIAL Learned(std::int64_t tutorial) {
    constexpr std::int32_t kCompleted = 1;
    return {.ContentsID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Tutorial, tutorial)),
            .State = kCompleted};
}

std::int64_t GameAnswers::GameTimeMS() const {
    return NowMS() - m_world.startTime * 1000;
}
GuildFair::Time GameAnswers::Time() const {
    return {.seconds = NowMS() / 1000, .gameMS = GameTimeMS()};
}

Answer GameAnswers::TellGone(const std::vector<answer::INFO_GAMEOBJECT>& objects) const {
    return Make(answer::GS_FIELD_OBJECT_NFY{
        .ServerID = Server(), .FieldObjects = objects, .Status = static_cast<int>(EnumFieldObjectStatus::Delete)});
}
Answer GameAnswers::TellPlace(const ObjID& place) const {  // who is there
    return Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(), .FieldObjects = m_field->Describe({&place, 1})});
}
Answer GameAnswers::TellMarket() const {
    return Make(
        answer::GS_BUILDING_MARKET_REFRESH_ACK{.Building = m_market.Building(NowMS() / 1000), .Asset = Supplies()});
}
Answer GameAnswers::TellOutposts() const {
    return Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(), .FieldObjects = m_field->Outposts()});
}

// A key that nobody issued, or that belongs to another player, opens nothing.
template <class Ack, class Request>
Answer GameAnswers::Login(std::int64_t userID, const Request& request) {
    const auto account = m_world.accounts.Find(Util::GetString(request.AuthKey()));
    if (!account || account->userID != userID) {
        return Refusal(Ack::kProtocol, static_cast<int>(proto::Error::E_LOGIN_INVALID_AUTHKEY));
    }
    m_account = account;
    m_world.players[userID] = this;
    const auto takeLanguage = [&] {  // also that in which he has lived until then, if he never chose another
        if constexpr (requires { request.Language(); }) m_language = request.Language();
    };
    takeLanguage();
    if (!m_field) {
        LiveAgain();
        m_field->OfferFights();
    }
    takeLanguage();
    if (m_world.faults.Take("untaught"))
        return Refusal(Ack::kProtocol, static_cast<int>(proto::Error::E_LOGIN_CHARACTER_CREATION));
    Ack answer{.RealTimeMSEC = NowMS(),
               .GameTimeMSEC = GameTimeMS(),
               .AuthKey = KeyBytes(m_world.accounts.Issue(*account)),
               .ServerStartTime = m_world.startTime,
               .ServerCreateTime = kCreateTime,
               .HomeServerID = Server(),
               .CurrServerID = m_field->IsAtWar() ? Accounts::kWarServer : Server(),
               .NewbieServerID = Accounts::kFirstServer};
    if constexpr (requires { answer.MasterLV; }) answer.MasterLV = 1;
    return Make(answer);
}

bool GameAnswers::GoOn() {
    const std::int64_t now = NowMS() / 1000;
    m_bag.Renew(now / (24 * 60 * 60));
    m_market.Renew(now / (24 * 60 * 60));
    m_arena.RenewMarket(now / (24 * 60 * 60));
    for (const auto& ended : {m_war.EndedRankings(now), m_events.EndedRankings(now)}) {
        for (const std::int32_t ranking : ended) RewardPlace(ranking);
    }
    m_war.GoOn(now);
    m_events.ForgetAdverts(now);
    if (const auto forgotten = m_arena.EndSeason(now); !forgotten.empty()) {
        m_news.push_back(Make(m_post->Bring({.category = EnumMailCategory::Alarm,
                                             .type = EnumMail::SeasonRankingGlobalPvpBattle,
                                             .title = "MAIL_ARENA_SEASON",
                                             .contents = "MAIL_ARENA_SEASON_TEXT",
                                             .rewards = forgotten,
                                             .series = Series::Season,
                                             .number = now / (7 * 24 * 60 * 60)},
                                            now)));
    }
    m_field->City().Follow(m_guilds.HasPlayer() ? *m_guilds.Guild().GuildBase.Get() : answer::INFO_GUILD_BASE());
    while (const auto news = m_field->City().GoOn(now)) TellOfCity(*news);
    FollowFriend();  // his squads may be home before Nora comes
    SufferRevenge();
    DischargeHealed();
    const bool isNewChallenge = m_events.GoOn(now), isNewFestival = m_fair.Renew(now), isNewDay = m_season.GoOn(now);
    if (isNewDay) BeginDay();
    return isNewDay || isNewChallenge || isNewFestival;
}
void GameAnswers::BeginDay() {
    const std::int64_t now = NowMS() / 1000;
    m_missions.BeginDay(now);
    m_news.push_back(Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = m_missions.All()}));
    m_news.push_back(
        Make(answer::GS_ADVERTISE_REFRESH_NFY{.NeedRefresh = true, .AdvertiseReward = m_events.Adverts()}));
    m_news.push_back(
        Make(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = m_events.OfPlayer(now), .Missions = m_events.Missions(now)}));
    m_news.push_back(Changed({.Assets = {m_arena.Tickets(now)}, .Buildings = {m_market.Building(now)}}));
    const std::vector<ObjID> ofLeague = m_arena.RewardDays(now);
    if (ofLeague.empty()) return;
    m_news.push_back(Make(m_post->Bring({.category = EnumMailCategory::Alarm,
                                         .type = EnumMail::DailyRankingGlobalPvpBattle,
                                         .title = "MAIL_LEAGUE_DAY",
                                         .contents = "MAIL_LEAGUE_DAY_TEXT",
                                         .rewards = ofLeague,
                                         .series = Series::League,
                                         .number = now / (24 * 60 * 60)},
                                        now)));
}
Answer GameAnswers::TellStep(int barrels) {  // of a challenge, whose reward he would take for one of the hunt
    return Make(m_post->Bring({.category = EnumMailCategory::Alarm,
                               .type = EnumMail::SpecialEventReward,
                               .title = "MAIL_CHALLENGE_STEP",
                               .contents = "MAIL_CHALLENGE_STEP_TEXT",
                               .names = {std::to_string(barrels)},
                               .series = Series::Step,
                               .number = ++m_steps},
                              NowMS() / 1000));
}
void GameAnswers::RewardPlace(std::int32_t ranking) {
    const int place = PlaceIn(ranking, InRankings(), m_guilds);
    const bool isOfWar = GreatWar::IsRanking(ranking);
    for (const SampleRow& row : SampleRows("COMMON_RANKING_INFO", "[REWARDINFO]")) {
        if (row.Number("KIND") != ranking || place < row.Number("MinLevel") || place > row.Number("MaxLevel")) continue;
        m_news.push_back(Make(m_post->Bring({.category = EnumMailCategory::Alarm,
                                             .type = EnumMail::SpecialEventReward,
                                             .title = ranking == GreatWar::kSeasonRanking ? "MAIL_WAR_SEASON_OVER"
                                                      : isOfWar                           ? "MAIL_WAR_OVER"
                                                                                          : "MAIL_CHALLENGE_OVER",
                                             .contents = "MAIL_CHALLENGE_OVER_TEXT",
                                             .names = {std::to_string(place)},
                                             .rewards = row.Things("Rewards"),
                                             .series = isOfWar ? Series::War : Series::Counted,
                                             .number = isOfWar ? m_war.LetterOf(ranking) : 0},
                                            NowMS() / 1000)));
    }
}
static Answer TellFall(const Siege& siege) {
    return Make(answer::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY{.CityKind = static_cast<int>(Siege::kCity.KIND()),
                                                                   .OccupyInfo = siege.Holder(Siege::kCity),
                                                                   .FirstSeize = siege.Number() == 1});
}
void GameAnswers::GiveUpCity() {
    m_field->City().GiveUp();
    for (const auto& march : m_field->LeaveCity(GameTimeMS())) m_news.push_back(Tell(march));
    m_guilds.HoldCity({});
}
template <class Ack>
std::vector<Answer> GameAnswers::LeaveGuild(const Ack& told) {
    const ObjID guild = m_guilds.OfPlayer();
    const bool goesOn = m_guilds.Leave();
    m_partner->LeaveGuild();
    m_field->Show({});  // on this small map the next one takes the same land
    for (const auto& march : m_field->LeaveCity(GameTimeMS())) m_news.push_back(Tell(march));
    if (!goesOn && m_field->City().IsTakenBy(guild)) GiveUpCity();
    return {Make(told), TellGone(m_yard.OnTheMap()), TellPlace(GuildYard::kMine), TellPlace(Siege::kCity),
            TellPlace(Siege::kTower)};
}
void GameAnswers::TellOfCity(Siege::News news) {
    const Siege& siege = m_field->City();
    m_guilds.HoldCity(siege.Keeper());
    if (news == Siege::News::Lost) {
        m_news.push_back(TellFall(siege));
    } else if (siege.IsKept()) {
        const auto row =
            SampleRowOf("COMMON_SIEGE_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(Siege::kCity.KIND())}});
        constexpr int kRewarded = 3;  // FIRST_REWARD_LIMIT_COUNT
        m_news.push_back(Make(m_post->Bring(
            {.category = EnumMailCategory::Alarm,
             .type = EnumMail::SiegeWarWin,
             .title = "MAIL_CITY_KEPT",
             .contents = "MAIL_CITY_KEPT_TEXT",
             .rewards = row && siege.Number() <= kRewarded ? row->Things("FirstReward") : std::vector<ObjID>()},
            NowMS() / 1000)));
        m_news.push_back(Make(answer::GS_FIELD_CITY_SIEGEWAR_INFO_NFY{.CityKind = static_cast<int>(Siege::kCity.KIND()),
                                                                      .SeizeInfo = siege.Holder(Siege::kCity)}));
    }
    m_news.push_back(TellPlace(Siege::kCity));
    m_news.push_back(TellPlace(Siege::kTower));
}
std::int64_t GameAnswers::Defence() const {
    constexpr std::int64_t kMostOfWalls = 1'000;  // none hold her off alone
    const auto squads = m_field->Defenders(GameTimeMS());
    return PowerInFight(squads, HelpInFight()) + TroopPower(m_field->Caller().Helpers()) +
           std::min(Power({.commanderLevel = 0, .buildings = {Headquarters()}}).All(), kMostOfWalls);
}
void GameAnswers::SufferRevenge() {
    Revenge& revenge = m_field->Enemy();
    const auto face = [&] {
        IntroducePlayer();
        auto player = m_field->Self();
        player.BattlePower = Defence();
        return revenge.Face(player);
    };
    while (const auto time = revenge.Due(GameTimeMS())) {
        const auto before = std::exchange(s_then, m_world.startTime * 1000 + *time);
        if (revenge.IsComing()) {
            Defend(*revenge.March());
            m_field->BeHelped(false);
            revenge.TurnBack();
            m_news.push_back(Tell(*revenge.March()));
        } else if (revenge.March()) {
            auto march = *revenge.March();
            march.State = static_cast<int>(EnumFieldTaskState::Finish);
            m_news.push_back(Tell(march));
            revenge.Rest();
        } else if (m_boosts->HasTruce(*time)) {
            revenge.Rest();
        } else {
            revenge.Leave(*m_field->Neighbour(ObjID(EnumCategory::IsleUser, 1, kNeighbour)), m_field->Base());
            CallFriend();
            face();
            m_news.push_back(Tell(*revenge.March()));
            m_news.push_back(Make(m_post->BringFrom(
                kNeighbour, KnownPerson(kNeighbour).name,
                InLanguage(m_language,
                           "You have plundered me too often. I come for my iron, with big carts: in five minutes!"),
                NowMS() / 1000, Series::Threat, NowMS() / (24 * 60 * 60 * 1'000))));
        }
        s_then = before;
    }
    if (revenge.IsComing() && face()) m_news.push_back(Tell(*revenge.March()));
}
// Right after what he has done, so that they have met at the same time when he lives through it again.
void GameAnswers::MeetFriend() {
    const Muster& caller = m_field->Caller();
    std::int64_t last = 0;  // the first one comes along on his own attacks
    for (const auto& member : m_guilds.HasPlayer() ? m_guilds.Members() : std::vector<answer::INFO_GUILD_MEMBER>()) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        if (userID == caller.Friend()) return;
        if (userID != m_account->userID) last = userID;
    }
    if (last == caller.Friend()) return;
    const ObjID before = caller.Home();
    if (caller.Friend() != 0) m_news.push_back(TellGone(m_field->Describe({&before, 1})));
    IntroducePlayer();
    for (const auto& march : m_field->Meet(last, GameTimeMS())) m_news.push_back(Tell(march));
    m_news.push_back(Changed({.Squads = m_field->Squads()}));  // who has defended the last one is home
    if (last != 0) m_news.push_back(TellPlace(caller.Home()));
}
Answer GameAnswers::HearFriend(std::string_view english) {
    return Make(answer::GS_CHAT_GUILD_SET_ACK{
        .ChatInfo = m_partner->Hear(m_field->Caller().Friend(), InLanguage(m_language, english), NowMS() / 1000)});
}
void GameAnswers::CallFriend() {
    if (m_field->Caller().Friend() == 0) return;
    m_field->BeHelped(true);
    m_news.push_back(HearFriend("Somebody marches to your base. My soldiers help you there."));
}
void GameAnswers::FollowFriend() {
    const Muster& caller = m_field->Caller();
    while (const auto time = m_field->FriendsNext(GameTimeMS())) {
        const auto before = std::exchange(s_then, m_world.startTime * 1000 + *time);
        const bool wasCalling = caller.IsCalling();
        const auto changed = m_field->FollowFriend(*time);
        for (const auto& march : changed) m_news.push_back(Tell(march));
        const ObjID rally = changed[0].GameObjID;
        if (caller.IsCalling()) {
            const auto row = MonsterRow(Muster::kTarget);
            m_news.push_back(Make(answer::GS_CHAT_GUILD_SET_ACK{
                .ChatInfo = m_partner->Notice(
                    ChatPartner::kGuild, eChatSystemType::CHATTYPE_RALLY_SHARE, "CHAT_RALLY_SHARED",
                    {std::to_string(row->Number("Level")), "", row->cells.at("Name"), std::to_string(Muster::kTargetX),
                     std::to_string(Muster::kTargetY), std::to_string(rally.DatabaseID())},
                    NowMS() / 1000, caller.Friend())}));
            m_news.push_back(HearFriend("I wait ten minutes at most, and start as soon as you are here."));
        } else if (wasCalling && changed.size() > 1) {  // he has come, or would have come too late
            constexpr auto kAlone = static_cast<int>(proto::Error::E_FIELD_TASK_RALLY_START_FAIL_ALONE);
            m_news.push_back(Make(
                answer::GS_FIELD_TASK_RALLY_START_NFY{.FieldTaskID = rally, .ErrorCode = caller.March() ? 0 : kAlone}));
        }
        s_then = before;
    }
}
static std::set<EnumCategory> TroopsOf(const std::vector<answer::INFO_SQUAD>& squads) {
    std::set<EnumCategory> troops;
    for (const auto& squad : squads) {
        for (const auto& units : squad.Units) troops.insert(ObjID(units.ContentID).Category());
    }
    return troops;
}
answer::INFO_SQUAD GameAnswers::Fire(const std::vector<ObjID>& missiles, const answer::INFO_FIELD_TASK& march) {
    answer::INFO_SQUAD squad = march.AttackerSquads[0];
    const bool isAtHim = march.DefenderID != m_field->Base().GameObjID;
    const Person& nora = KnownPerson(kNeighbour);
    const auto shots = FireAt(squad, missiles, m_shots);
    for (const Letter& letter : LettersOf(shots, nora.name, isAtHim, m_shots))
        m_news.push_back(Make(m_post->Bring(letter, NowMS() / 1000)));
    const auto reports = m_reports.Strike({.TargetUserID = static_cast<std::int64_t>(march.OwnerID.DatabaseID()),
                                           .Level = nora.level,
                                           .Time = GameTimeMS(),
                                           .Name = nora.name,
                                           .MissileAttacks = shots},
                                          isAtHim);
    m_shots += static_cast<int>(missiles.size());
    answer::GS_FIELD_MISSILE_ATTACK_NFY fired;
    for (const ObjID& missile : missiles) {
        fired.MissileInfo.push_back({.ShooterID = march.DefenderID,
                                     .OwnerID = static_cast<std::int64_t>(march.DefenderID.DatabaseID()),
                                     .FieldTaskID = march.GameObjID,
                                     .KIND = static_cast<std::int64_t>(missile.KIND())});
    }
    m_news.push_back(Make(fired));
    m_news.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{.FirstContents = reports}));
    return squad;
}
void GameAnswers::Defend(answer::INFO_FIELD_TASK march) {
    const std::int64_t now = NowMS() / 1000;
    const answer::INFO_GAMEOBJECT base = m_field->Base();
    const bool hasMoved = march.PosTarget.Get()->X != base.Pos_X || march.PosTarget.Get()->Y != base.Pos_Y;
    if (hasMoved || m_boosts->HasTruce(GameTimeMS())) {
        m_news.push_back(Make(m_post->Bring({.category = EnumMailCategory::Notice,
                                             .type = EnumMail::Notice,
                                             .title = "MAIL_SPARED",
                                             .contents = hasMoved ? "MAIL_SPARED_MOVED" : "MAIL_SPARED_TRUCE",
                                             .names = {std::string(KnownPerson(kNeighbour).name)},
                                             .series = Series::Revenge,
                                             .number = now / (24 * 60 * 60),
                                             .staysLong = true},
                                            now)));
        return;
    }
    JoinRepaired();  // before others are damaged, for whom these would wait
    const int center = LevelOf(eBuildingKind::MISSILE_CENTER);
    const auto missiles = m_arsenal.Launch(center, GameTimeMS());
    if (!missiles.empty()) {
        march.AttackerSquads[0] = Fire(missiles, march);
        m_news.push_back(Changed({.Buildings = {m_arsenal.MissileCenter(center)}}));
    }
    const auto squads = m_field->Defenders(GameTimeMS());
    const Muster& caller = m_field->Caller();
    Marcher player{.name = Name(m_account->userID),
                   .castleLevel = CastleLevel(),
                   .ally = caller.Helpers().empty() ? nullptr : FindPerson(caller.Friend()),
                   .buffs = BuffsInFight().InReport(TroopsOf(squads)),
                   .hasLost = !Wins(Defence(), 1, TroopPower(march.AttackerSquads))};
    const std::int64_t iron = player.hasLost ? -std::min(kPlunder, std::int64_t{m_field->Iron().Value}) : kPlunder;
    m_field->AddIron(iron);
    if (player.hasLost) m_field->Bury(squads);
    if (const auto damaged = m_field->TakeDamaged(); !damaged.empty()) m_barrack.Repair(damaged, GameTimeMS());
    m_hasDefended = true;
    Letter report = ReportOfDefence(march, squads, player, iron);
    report.series = Series::Revenge;
    report.number = now / (24 * 60 * 60);
    m_news.push_back(Make(m_post->Bring(report, now)));
}
std::vector<answer::INFO_MISSION_SCHEDULE> GameAnswers::Schedules() const {
    std::vector<answer::INFO_MISSION_SCHEDULE> schedules{m_bag.Trader(), m_season.Event(),
                                                         WeekOfBattlePower(NowMS() / 1000), m_events.Pass()};
    for (const auto& more : {m_events.Challenges(), m_missions.Day(), m_war.Schedules()}) {
        schedules.insert(schedules.end(), more.begin(), more.end());
    }
    if (const std::int64_t now = NowMS() / 1000; m_events.IsHotTime(now)) schedules.push_back(m_events.HotTime(now));
    return schedules;
}
std::vector<answer::INFO_POINT_REWARD> GameAnswers::TakenSteps() const {
    auto steps = m_missions.TakenSteps();
    for (const auto& more : m_events.TakenSteps()) steps.push_back(more);
    steps.push_back(m_season.TakenOfDay());
    steps.push_back(m_war.TakenSteps());
    return steps;
}
static std::optional<int> LanguageIn(const std::vector<Deed>& deeds) {  // none: nobody has told it yet
    std::optional<int> language;
    for (const Deed& deed : deeds) {
        if (deed.request == ePACKET_ID::GS_USER_LANGUAGE_UPDATE_REQ && Verify(deed.request, deed.message))
            language = Open<proto::GS_USER_LANGUAGE_UPDATE_REQ>(deed.message)->Language();
    }
    return language;
}
void GameAnswers::LiveAgain() {
    const std::int64_t userID = m_account->userID;
    m_field.emplace(userID);
    m_partner.emplace(
        userID, [this](std::int64_t id) { return Know(id); }, [this] { return QuarrelNow(); });
    m_boosts.emplace(ObjID(EnumCategory::User, 0, userID));
    std::vector<Deed> deeds = m_world.diary.Of(userID);
    if (deeds.empty()) {  // he has come
        m_beginsAnew = m_world.diary.HasOther(userID);
        m_world.diary.Add(userID, deeds.emplace_back(Deed{.time = NowMS()}));
    }
    const std::int64_t firstTime = m_firstTime = deeds.front().time;
    m_career.Begin(firstTime / 1000);
    m_post.emplace(firstTime / 1000);
    m_prison.Catch(firstTime - m_world.startTime * 1000);
    m_barrack.Begin(firstTime - m_world.startTime * 1000);
    m_grounds.Begin(firstTime - m_world.startTime * 1000);
    m_chronicle.Begin(m_world.startTime, firstTime / 1000);
    m_events.Begin(firstTime / 1000);
    m_language = LanguageIn(deeds).value_or(m_language);  // what he has bought is told in his language of today
    m_season.Begin(firstTime / 1000);
    m_missions.BeginDay(firstTime / 1000);
    m_war.Begin(m_world.startTime, firstTime / 1000);
    m_arena.Begin(firstTime / 1000);
    m_market.Begin(firstTime / 1000 / (24 * 60 * 60));
    m_field->City().Begin(m_world.startTime);
    m_first = InRankings();
    const std::vector<std::string> given = m_world.payments.Given(userID);
    const std::vector<std::int64_t> times = m_world.payments.GivenTimes(userID);  // no fewer: payments only grow
    int number = 0;
    for (const std::string& product : given) {
        const Product* const known = FindProduct(product);
        const auto place = static_cast<std::size_t>(number);
        if (known && known->shots > 0) Shoot(place, *known);
        s_then = std::max(times[place], firstTime);
        Deliver(number++, product);
    }
    s_then.reset();
    for (const Deed& deed : deeds) {
        if (!Verify(deed.request, deed.message)) continue;
        s_then = deed.time;
        GoOn();
        m_victory.reset();
        Answers(deed.request, deed.message);
        MeetFriend();
        m_mostPower = std::max(m_mostPower, PowerNow().All());
    }
    s_then.reset();
    GoOn();
    m_hasDefended = false;
    m_range.SetManned(m_boosts->HasFor(kMatch));
    m_news.clear();  // he finds them among his mails, and with his data
}

// Those that leave nothing behind here. What is paid for is kept with the payments.
static bool IsWorthKeeping(ePACKET_ID request, const std::vector<Answer>& answers) {
    using enum ePACKET_ID;
    constexpr ePACKET_ID kOthers[] = {GS_BASE_INFOEX_REQ,
                                      GS_BASE_GAMESTART_REQ,
                                      GS_FIELD_EYESIGHT_UPDATE_REQ,
                                      GS_FIELD_OBJECT_DETAIL_REQ,
                                      GS_LOG_FUNNEL_REQ,
                                      GS_MAIL_DETAIL_INFO_REQ,
                                      GS_MAIL_NEWFLAGS_GET_REQ,
                                      GS_PRODUCT_PURCHASE_REQ,
                                      GS_ROULETTE_PURCHASE_REQ,
                                      GS_RANK_SIMPLE_REQ,
                                      GS_RANK_LIST_REQ,
                                      GS_USER_COMMANDER_INFO_REQ,
                                      GS_RANK_GROUP_SERVER_LIST_REQ,
                                      GS_GLOBALPVP_USER_INFO_REQ,
                                      GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ,
                                      GS_RANK_GUILD_CITY_REQ,
                                      GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ,
                                      GS_COMMANDER_RANK_GET_REQ,
                                      GS_SERVER_LIST_REQ,
                                      GS_TRANS_SERVER_VERIFY_REQ,
                                      GS_USER_SECONDARY_LIST_REQ,
                                      GS_USER_SECONDARY_CREATE_REQ,
                                      GS_USER_SECONDARY_LOGIN_REQ,
                                      GS_USER_DELETE_DEL_REQ,
                                      GS_ROLE_INFO_LIST_REQ,
                                      GS_SERVER_INVASION_SCORE_INFO_REQ,
                                      GS_SERVER_INVASION_RANK_LIST_REQ,
                                      GS_SERVER_INVASION_USER_LIST_REQ,
                                      GS_FIELD_INVASION_SIEGEWAR_INFO_REQ};
    if (answers.empty() || answers[0].protocol == ID_ERROR_ACK) return false;
    const bool isPing = request == GS_USER_PING_REQ;  // with which his troops come home
    return isPing ? answers.size() > 1 : std::ranges::find(kOthers, request) == std::end(kOthers);
}

// What he has bought is kept with the payments.
std::int64_t GameAnswers::Gold() const {
    return kFirstGold + m_world.payments.Gold(m_account->userID) - m_spentGold;
}
bool GameAnswers::CanPay(const Price& price) {
    m_hasTooLittle = m_barrack.Food().Value < price.food || m_bag.Oil().Value < price.oil ||
                     m_field->Iron().Value < price.iron || Gold() < price.gold ||
                     kFirstDollars + m_gifts < price.dollars;
    return !m_hasTooLittle;
}
bool GameAnswers::Pay(const Price& price) {
    if (!CanPay(price)) return false;
    m_barrack.AddFood(-price.food);
    m_bag.AddOil(-static_cast<int>(price.oil));
    m_field->AddIron(-price.iron);
    m_spentGold += price.gold;
    m_gifts -= price.dollars;
    return true;
}
bool GameAnswers::Pay(const Price& price, const proto::List<proto::INFO_OBJID>& boxes) {
    std::int64_t barrels = 0;
    for (const auto& box : boxes) barrels += Bag::Holds(box) ? static_cast<std::int64_t>(ObjID(box).Value1()) : 0;
    Price others = price;
    others.oil -= m_bag.OilIn(barrels);
    if (!CanPay(others)) return false;
    if (barrels > 0) {
        m_bag.OpenBarrels(barrels);
        m_news.push_back(Changed({.Items = m_bag.Items()}));
    }
    return Pay(price);
}
bool GameAnswers::PayCoins(std::string_view product, int count) {
    m_hasTooLittle = !s_then && !m_world.payments.GiveForCoins(m_account->userID, product, count);
    return !m_hasTooLittle;
}
// For who wants something at once gold makes up for what he lacks, at the rates of COMMON_CONST_INFO.
Price GameAnswers::InGold(Price price) const {
    const auto exchange = [&](std::int64_t& wanted, std::int64_t held, std::int64_t perGold) {
        const std::int64_t lack = std::max<std::int64_t>(wanted - held, 0);
        wanted -= lack;
        price.gold += (lack + perGold - 1) / perGold;
    };
    exchange(price.food, m_barrack.Food().Value, 100);
    exchange(price.oil, m_bag.Oil().Value, 100);
    exchange(price.iron, m_field->Iron().Value, 50);
    return price;
}
bool GameAnswers::Spend(std::int64_t item) {
    const auto price = m_boosts->PriceOf(item);
    if (!price || !Pay(*price)) return false;
    m_boosts->Take(item);
    return true;
}
// What a fight on the map takes of the commander's points.
static ObjID PointsFor(const ObjID& target, bool isAlone, int castleLevel) {
    if (target.Category() == EnumCategory::IsleUser) {  // as COMMON_CONST_INFO has it
        constexpr int kMuchWeaker = 5;
        const bool isWeak = castleLevel - KnownPerson(kNeighbour).level >= kMuchWeaker;
        return ObjID(EnumCategory::Resource, EnumResourcePoint::CommanderPointSack, isWeak ? 2 : 1);
    }
    const auto row = MonsterRow(target);
    const auto prices = row ? row->Things(isAlone ? "Consumptions" : "ConsumptionsJoin") : std::vector<ObjID>();
    return prices.empty() ? ObjID() : prices[0];
}
static std::optional<SampleRow> SupplyRow(const ObjID& item) {
    return SampleRowOf("COMMON_ITEM_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(item.KIND())}});
}
static bool IsSupply(const ObjID& item) {  // food, oil, iron, dollars
    return (item.KIND() >= 59'301 && item.KIND() <= 59'307) || Bag::Holds(item);
}
bool GameAnswers::BuySupplies(const ObjID& item, std::int64_t count) {
    const auto row = SupplyRow(item);
    if (!row || count < 1 || count > 10'000) return false;
    const auto brings = [&](std::string_view resource) { return row->Value("Properties", resource) * count; };
    if (!Pay({.gold = row->Value("Consumptions", "Resource.5") * count})) return false;
    m_barrack.AddFood(brings("Resource.1"));
    m_bag.AddOil(static_cast<int>(brings("Resource.2")));
    m_field->AddIron(brings("Resource.3"));
    m_gifts += brings("Resource.4");
    return true;
}
answer::INFO_TIMEDTASK* GameAnswers::FindWork(std::int64_t task) {
    for (auto* const work : {m_builder.Find(task), m_laboratory.Find(task), m_arsenal.Find(task), m_fields.Find(task),
                             m_barrack.Find(task)}) {
        if (work) return work;
    }
    return nullptr;
}
static bool IsOf(const ObjID& supplies, EnumResourcePoint kind) {
    return supplies.ContentID() == ObjID::MakeContentID(EnumCategory::Resource, kind);
}
void GameAnswers::Bring(const ObjID& supplies) {
    const std::int64_t amount = supplies.Value1();
    if (IsOf(supplies, EnumResourcePoint::Dollar)) m_gifts += amount;
    Pay({.food = IsOf(supplies, EnumResourcePoint::Food) ? -amount : 0,
         .oil = IsOf(supplies, EnumResourcePoint::Oil) ? -amount : 0,
         .iron = IsOf(supplies, EnumResourcePoint::Iron) ? -amount : 0,
         .gold = IsOf(supplies, EnumResourcePoint::Gold) ? -amount : 0});
}
static constexpr std::int64_t kDay = 24 * 60 * 60;
static std::int64_t Today() {  // since 1970
    return NowMS() / 1'000 / kDay;
}
std::vector<answer::INFO_ASSET> GameAnswers::Supplies() const {
    const bool hasHarvested = m_yard.Harvested() > 0 && (m_yard.Harvested() + m_world.startTime) / kDay == Today();
    std::vector<answer::INFO_ASSET> all = m_guildMarket.Earned(Today());
    const std::vector<answer::INFO_ASSET> held{
        m_barrack.Food(),
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GuildGemMineDailyHarvest),
         .Value = hasHarvested ? GuildYard::kGems : 0},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GuildJoinMovePopup), .Value = m_yard.hasInvited},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::ExploreAccelMissionComplete),
         .Value = m_missions.HasRewardedDeeds()},
        m_bag.Oil(),
        m_field->Iron(),
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Dollar), .Value = kFirstDollars + m_gifts},
        {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Gold), .Value = Gold()},
        m_guildMarket.Coins()};
    all.insert(all.end(), held.begin(), held.end());
    return all;
}

// A request that nobody refuses leaves a button dead, since the client waits for its answer.
std::vector<Answer> GameAnswers::Refuse(ePACKET_ID request, bool isKnown) const {
    std::string name(EnumText(request));
    if (m_world.log && !s_then) m_world.log((isKnown ? "refused: " : "unknown request: ") + name);
    if (!m_world.refuses || !name.ends_with("REQ")) return {};
    const auto answer = ParseEnum<ePACKET_ID>(name.replace(name.size() - 3, 3, "ACK"));
    const auto why = !isKnown         ? proto::Error::E_SERVER_PROTOCOL_BLOCK
                     : m_hasTooLittle ? proto::Error::E_BUILDING_CONSUMPTIONS
                                      : ReasonToRefuse(request);
    return answer ? std::vector{Refusal(*answer, static_cast<int>(why))} : std::vector<Answer>();
}

// Rolls over the screen, but only soon after the start: later it would come in the middle of something.
static answer::INFO_NOTICEINFO Greeting(int language, bool beginsAnew) {
    constexpr std::int64_t kSoon = 45;
    const std::int64_t now = NowMS() / 1000;
    return {
        .NoticeID = 1,
        .Type = 1,
        .BeginTime = now - 60,  // the client's clock may be a little behind
        .EndTime = now + kSoon,
        .Interval = 60,
        .Message = InLanguage(language, beginsAnew ? "Your server has changed: you begin anew. Your old game is kept"
                                                   : "Your server welcomes you, commander")};
}

std::optional<std::vector<Answer>> GameAnswers::To(ePACKET_ID request, std::int64_t userID,
                                                   std::span<const std::uint8_t> message) {
    if (!Verify(request, message)) return {};
    const std::lock_guard lock(m_world.mutex);
    if (m_world.faults.Take("restarted")) ++m_world.startTime;
    switch (request) {
        case ePACKET_ID::GS_LOGIN_REQ:
            return {{Login<answer::GS_LOGIN_ACK>(userID, *Open<proto::GS_LOGIN_REQ>(message))}};
        case ePACKET_ID::GS_LOGIN_RELOGIN_REQ:
            return {{Login<answer::GS_LOGIN_RELOGIN_ACK>(userID, *Open<proto::GS_LOGIN_RELOGIN_REQ>(message))}};
        case ePACKET_ID::GS_ACCOUNT_CREATE_REQ: {
            const std::int64_t accountNo = Open<proto::GS_ACCOUNT_CREATE_REQ>(message)->AccountNo();
            const Account made{accountNo, 1000 + accountNo};
            return {{Make(answer::GS_ACCOUNT_CREATE_ACK{.UserID = made.userID,
                                                        .ServerID = Accounts::kFirstServer,
                                                        .AuthKey = KeyBytes(m_world.accounts.Issue(made))})}};
        }
        default:
            break;
    }
    if (!m_account || m_account->userID != userID) return {};
    if (m_world.players[userID] != this) return {};  // he wouldn't find what a lost connection still brings
    const Moment moment;
    const std::int64_t now = NowMS();
    const bool hasBegunAnew = GoOn();
    auto answers = Answers(request, message);
    MeetFriend();
    if (hasBegunAnew && !answers.empty()) {
        answers.push_back(Make(answer::GS_SEASON_PASS_NFY{.SeasonPassInfo = m_season.Season(HasSeasonPlus()),
                                                          .PointReward = TakenSteps()}));
        TellMoved(answers, m_season.Missions());
        auto assets = m_bag.Trades();
        for (const auto& asset : {m_season.Points(), m_season.DayPoints(), m_missions.DayPoints(), m_war.Asset()})
            assets.push_back(asset);
        for (const auto& asset : m_events.Points()) assets.push_back(asset);
        answers.push_back(Changed({.Assets = assets, .Items = m_bag.Items(), .MissionSchedule = Schedules()}));
        for (const auto& taken : {m_season.Taken(), m_events.TakenTiers()}) {
            answers.push_back(Make(answer::GS_PASS_REWARD_ACK{.PassReward = taken}));  // no notice has room for it
        }
        if (m_guilds.HasPlayer()) {
            answers.push_back(
                Make(answer::GS_GUILD_FESTIVAL_NFY{.Base = m_fair.Festival(), .FestivalMission = m_fair.Board()}));
            answers.push_back(Make(answer::GS_GUILD_FESTIVAL_ASSET_NFY{.Assets = m_fair.Assets()}));
            answers.push_back(TellMember());
        }
    }
    if (!answers.empty()) {
        if (std::exchange(m_hasDefended, false)) {  // with what he has only just done
            answers.push_back(Changed({.Assets = {m_field->Iron()},
                                       .Squads = m_field->Squads(),
                                       .Units = m_field->Reserve(),
                                       .TimedTask = m_barrack.Work()}));
        }
        for (Answer& each : std::exchange(m_news, {})) answers.push_back(std::move(each));
    }
    if (IsWorthKeeping(request, answers)) {
        m_world.diary.Add(userID, {now, request, {message.begin(), message.end()}});
    }
    if (request == ePACKET_ID::GS_USER_PING_REQ && !answers.empty()) TellWhoComes(answers);  // nothing to live again
    if (!answers.empty() && m_toldPower != Power() && m_range.SetManned(m_boosts->HasFor(kMatch)))
        answers.push_back(Changed({.Buildings = {m_range.Buildings().back()}}));
    // Whatever he does may make him stronger or weaker. Before his first data he knows nothing of it.
    if (const Power power = PowerNow(); m_toldPower != Power() && m_toldPower != power && !answers.empty()) {
        m_toldPower = power;
        auto assets = power.Assets();
        assets.push_back(MostPower());
        for (const auto& point : m_career.Points()) assets.push_back(point);  // a new level brings some
        answers.push_back(Changed({.Assets = assets}));
        if (!m_guilds.OfPlayer().IsEmpty()) {
            answers.push_back(Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow()}));
            answers.push_back(TellMember());  // his headquarters may have grown
        }
    }
    return answers;
}

std::vector<Answer> GameAnswers::News() {
    const bool hasBegun = m_account && m_toldPower != Power();  // he has his first data
    auto news = hasBegun ? To(ePACKET_ID::GS_USER_PING_REQ, m_account->userID, ToBytes(request::GS_USER_PING_REQ{}))
                         : std::nullopt;
    if (!news) return {};
    std::erase_if(*news, [](const Answer& each) { return each.protocol == ePACKET_ID::GS_USER_PING_ACK; });
    return std::move(*news);
}

std::vector<answer::INFO_SHIELD_LOG> GameAnswers::ShieldLog() const {
    std::vector<answer::INFO_SHIELD_LOG> log;
    for (const answer::INFO_TIMEDTASK& truce : m_boosts->Truces()) {
        const std::int64_t begin = truce.BeginTime / 1000, end = truce.EndTime / 1000;  // of the game
        log.push_back({.ShieldID = static_cast<std::int64_t>(log.size() + 1),
                       .ShieldKIND = truce.TaskUID,  // that of the item
                       .BeginTime = m_world.startTime + begin,
                       .EndTime = m_world.startTime + end,
                       .IntervalTime = end - begin,
                       .TaskID = truce.TaskUID,
                       .SubType = truce.SubType});
    }
    return log;
}
int GameAnswers::LevelOfCommander(std::int64_t userID) const {
    if (userID == m_account->userID) return CastleLevel();
    GameAnswers other(m_world);
    other.m_account = m_account;
    other.m_account->userID = userID;
    other.LiveAgain();
    return other.CastleLevel();
}
std::int64_t GameAnswers::LastSeen(std::int64_t userID) const {
    const auto deeds = m_world.diary.Of(userID);
    return (userID == m_account->userID || deeds.empty() ? NowMS() : deeds.back().time) / 1000;
}

int GameAnswers::ResearchLevels() const {
    int levels = 0;
    for (const auto& each : m_laboratory.Levels(GameTimeMS())) levels += each.LV;
    return levels;
}
Answer GameAnswers::TellTrained(const ObjID& units) {
    const int count = static_cast<int>(units.Value1());
    if (units.Category() != EnumCategory::Soldier) {
        const auto deed = units.Category() == EnumCategory::Vehicle ? EnumMissionCategory::VehicleProduct
                                                                    : EnumMissionCategory::AirCraftProduct;
        return Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = m_missions.Do(deed, units.KIND(), count)});
    }
    auto missions = m_missions.Do(EnumMissionCategory::SoldierProduct, units.KIND(), count);
    for (const auto& more : {m_events.Train(count, NowMS() / 1000), m_season.Do(SeasonHall::Deed::Train, count)}) {
        missions.insert(missions.end(), more.begin(), more.end());
    }
    return Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = missions});
}
void GameAnswers::CountExpeditions(std::vector<Answer>& answers, int fights) {
    TellMoved(answers, m_missions.Do(EnumMissionCategory::KillSuppressionCount, 0, fights));
    TellMoved(answers, m_events.WinExpeditions(fights, NowMS() / 1000));
}
void GameAnswers::TellMoved(std::vector<Answer>& answers, const std::vector<answer::INFO_MISSION>& missions) {
    if (!missions.empty()) answers.push_back(Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = missions}));
}
bool GameAnswers::JoinRepaired() {
    const auto repaired = m_barrack.TakeRepaired(GameTimeMS());
    for (const ObjID& units : repaired) m_field->Join(units);
    return !repaired.empty();
}
void GameAnswers::DischargeHealed() {
    const auto healed = m_infirmary.TakeHealed(GameTimeMS());
    for (const ObjID& hero : healed) m_field->Heal(hero);
    if (!healed.empty()) m_news.push_back(Changed({.Squads = m_field->Squads()}));
}
void GameAnswers::TellRepaired(std::vector<Answer>& answers) {
    if (JoinRepaired()) answers.push_back(Changed({.Units = m_field->Reserve()}));
}
void GameAnswers::TellReady(std::vector<Answer>& answers) {
    TellMoved(answers, m_missions.Build(Buildings()));
    if (const int learned = ResearchLevels(); learned > m_learned) {
        TellMoved(answers, m_missions.Do(EnumMissionCategory::LabCompleteCount, 0, learned - m_learned));
        m_learned = learned;
    }
    for (const ObjID& units : m_barrack.TakeReady(GameTimeMS())) {
        m_field->Join(units);
        answers.push_back(Changed({.Units = m_field->Reserve()}));
        answers.push_back(TellTrained(units));
    }
    TellRepaired(answers);
    if (const int castle = CastleLevel(); m_toldCastle > 0 && std::exchange(m_toldCastle, castle) != castle)
        answers.push_back(Changed({.Buildings = {Headquarters()}}));  // of stronger walls
    IntroducePlayer();
    const Answer base = TellPlace(m_field->Base().GameObjID);
    if (std::exchange(m_toldBase, base.message) != base.message) answers.push_back(base);
    const bool isIdle = m_barrack.IsIdle(LevelOf(eBuildingKind::BARRACK), GameTimeMS());
    if (std::exchange(m_isToldIdle, isIdle) != isIdle) answers.push_back(Changed({.Buildings = {BarrackNow()}}));
    if (const auto stories = m_stories.GoOn(CastleLevel()); !stories.empty())
        answers.push_back(Make(answer::GS_TRIGGEREVENT_UPDATE_NFY{.TriggerEvents = stories}));
    const bool isHotTime = m_events.IsHotTime(NowMS() / 1000);
    if (std::exchange(m_isToldHotTime, isHotTime) != isHotTime)
        answers.push_back(Changed({.MissionSchedule = {m_events.HotTime(NowMS() / 1000)}}));
    if (const std::int64_t now = NowMS() / 1000; m_chronicle.GoOn(now))
        answers.push_back(Make(answer::GS_WORLDMISSION_INFO_NFY{.WorldMission = m_chronicle.Missions(now)}));
    const auto made = m_arsenal.TakeReady(GameTimeMS());
    for (const ObjID& thing : made.goods) Give(thing);
    if (!made.goods.empty()) answers.push_back(Changed({.Assets = Supplies(), .Items = Belongings()}));
    if (made.timeSavers + made.steel + made.missiles > 0) {
        m_builder.AddAccelerators(made.timeSavers);
        m_bag.AddSteel(made.steel);
        auto items = m_bag.Items();
        items.push_back(m_builder.Accelerators());
        answers.push_back(
            Changed({.Items = items, .Buildings = {m_arsenal.MissileCenter(LevelOf(eBuildingKind::MISSILE_CENTER))}}));
    }
    if (m_secrets.Complete(GameTimeMS()))
        answers.push_back(Changed({.Buildings = {m_secrets.Center(LevelOf(eBuildingKind::OPERATIONCENTER))}}));
    if (m_range.Renew(GameTimeMS())) answers.push_back(Changed({.Buildings = {m_range.Buildings().front()}}));
}
void GameAnswers::IntroducePlayer() {
    answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT player{.Name = Name(m_account->userID),
                                                      .ObjectName = Name(m_account->userID),
                                                      .Level = CastleLevel(),
                                                      .ObjectLevel = CastleLevel(),
                                                      .BattlePower = PowerNow().All(),
                                                      .HomeServer = Server()};
    const auto guild = m_guilds.HasPlayer() ? *m_guilds.Guild().GuildBase.Get() : answer::INFO_GUILD_BASE();
    player.GuildID = guild.GuildID;
    player.GuildNick = guild.NickName;
    player.GuildMark = guild.Mark;
    m_field->Introduce(player);
    m_field->Protect(m_boosts->HasTruce(GameTimeMS()));
    const auto members = m_guilds.HasPlayer() ? m_guilds.Members() : std::vector<answer::INFO_GUILD_MEMBER>();
    const auto ally = std::ranges::find_if(
        members, [&](const auto& member) { return member.UserInfo.Get()->UserID != m_account->userID; });
    m_field->Befriend(ally == members.end() ? 0 : std::int64_t{ally->UserInfo.Get()->UserID});
}
std::vector<Answer> GameAnswers::Answers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    using Call = std::vector<Answer> (GameAnswers::*)(ePACKET_ID request, std::span<const std::uint8_t> message);
    static const std::unordered_map<ePACKET_ID, Call> calls = {
#define ANSWER(name) {ePACKET_ID::name, &GameAnswers::name},
#include "Answers.def"
#undef ANSWER
    };
    m_hasTooLittle = false;
    const auto known = calls.find(request);
    auto answers = known != calls.end() ? (this->*known->second)(request, message)
                   : m_world.refuses    ? FurtherAnswers(request, message)
                                        : std::vector<Answer>();
    return answers.empty() ? Refuse(request, known != calls.end()) : answers;
}

std::vector<Answer> GameAnswers::GS_LOGIN_CREATE_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    m_isUntaught = true;
    return {{Make(answer::GS_LOGIN_CREATE_ACK{.RealTimeMSEC = NowMS(),
                                              .GameTimeMSEC = GameTimeMS(),
                                              .AuthKey = KeyBytes(m_world.accounts.Issue(*m_account)),
                                              .ServerStartTime = m_world.startTime,
                                              .ServerCreateTime = kCreateTime,
                                              .HomeServerID = Server(),
                                              .CurrServerID = Server(),
                                              .NewbieServerID = Accounts::kFirstServer})}};
}

std::vector<Answer> GameAnswers::GS_BASE_INFOEX_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return PlayerData(static_cast<Group>(Open<proto::GS_BASE_INFOEX_REQ>(message)->Group()));
}

std::vector<Answer> GameAnswers::GS_BASE_GAMESTART_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    m_language = Open<proto::GS_BASE_GAMESTART_REQ>(message)->LanguageType();
    if (LanguageIn(m_world.diary.Of(userID)) != m_language) {  // that of his phone, which no later login tells
        m_world.diary.Add(userID, {.time = NowMS(),
                                   .request = ePACKET_ID::GS_USER_LANGUAGE_UPDATE_REQ,
                                   .message = ToBytes(request::GS_USER_LANGUAGE_UPDATE_REQ{m_language})});
    }
    std::vector<Answer> answers{
        Make(answer::GS_BASE_GAMESTART_ACK{.ServerStartTime = m_world.startTime,
                                           .ServerCreateTime = kCreateTime,
                                           .UserCreateTime = kCreateTime,
                                           .NoticeInfos = {Greeting(m_language, m_beginsAnew)}}),
        Changed({}), Make(m_post->Blocked()), Make(answer::GS_CHATROOM_LIST_NFY{.ChatRooms = m_partner->Rooms()})};
    for (Answer& latest : LatestChats()) answers.push_back(std::move(latest));
    if (auto scouted = m_post->Scouted(NowMS() / 1000); !scouted.Mail.empty())
        answers.push_back(Make(std::move(scouted)));
    if (!m_lairs.All().empty()) answers.push_back(Make(answer::GS_EXPLORE_MONSTER_UPDATE_NFY{.Pawns = m_lairs.All()}));
    if (const auto victory = std::exchange(m_victory, std::nullopt))
        answers.push_back(Make(answer::GS_BATTLE_FINISH_NFY{.BattleResult = *victory}));
    for (const auto& march : m_field->Marches()) {
        if (IsFought(march)) answers.push_back(Tell(march));
    }
    if (m_arena.IsFighting(m_arena.Battle()))  // what it changes is told when it ends
        answers.push_back(Make(answer::GS_GLOBALPVP_UPDATE_INFO_NFY{.UserInfo = m_arena.Record()}));
    return answers;
}

std::vector<Answer> GameAnswers::GS_USER_PING_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    const std::int64_t userID = m_account->userID;
    std::vector<Answer> answers{Make(answer::GS_USER_PING_ACK{.RealTimeMSEC = NowMS(), .GameTimeMSEC = GameTimeMS()})};
    if (m_field->IsRallyDue(GameTimeMS())) {
        for (const auto& march : m_field->StartRally(GameTimeMS())) answers.push_back(Tell(march));
    }
    if (const auto supplies = m_field->Arrive(GameTimeMS())) answers.push_back(Tell(*supplies));
    const std::int64_t now = GameTimeMS();
    TellRepaired(answers);  // before others are damaged, for whom these would wait
    // Several may be there at once. Who has to turn at once waits for the next ping.
    const auto isDone = [now](const answer::INFO_FIELD_TASK& march) {
        return march.EndTime > now || march.State == static_cast<int>(EnumFieldTaskState::Finish);
    };
    for (auto march = m_field->GoOn(now); march; march = isDone(*march) ? m_field->GoOn(now) : std::nullopt) {
        if (const std::int64_t food = m_field->TakeFood(); food > 0) {
            const ObjID field = march->DefenderID;
            m_barrack.AddFood(food);
            answers.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
                .FirstContents = m_reports.Gather(m_field->Describe({&field, 1}).front(), food, NowMS())}));
        }
        std::vector<answer::INFO_TIMEDTASK> healing;
        for (const ObjID& hero : m_field->TakeWounded())
            healing.push_back(m_infirmary.Receive(*m_field->HeroOf(hero), now));
        answers.push_back(Changed({.Assets = {m_field->Iron(), m_barrack.Food()},
                                   .Squads = m_field->Squads(),
                                   .Units = m_field->Reserve(),
                                   .TimedTask = healing}));
        answers.push_back(Tell(*march));
        if (const auto damaged = m_field->TakeDamaged(); !damaged.empty())
            answers.push_back(Changed({.TimedTask = {m_barrack.Repair(damaged, now)}}));
        if (march->DefenderID.Category() == EnumCategory::IsleResource) answers.push_back(TellPlace(march->DefenderID));
        if (march->State == static_cast<int>(EnumFieldTaskState::ComebackHome) ||
            march->State == static_cast<int>(EnumFieldTaskState::CityWait)) {
            const int fights = m_field->Fights();
            const auto spoils = m_field->HasWon() ? SpoilsOf(march->DefenderID, fights) : std::vector<ObjID>();
            for (const ObjID& thing : spoils) {  // they still carry the iron
                if (!IsOf(thing, EnumResourcePoint::Iron)) Give(thing);
            }
            if (!spoils.empty() && m_guilds.HasPlayer()) {
                answers.push_back(Make(m_fair.Share(march->DefenderID, Name(userID), Time())));
            }
            if (!spoils.empty()) {
                answers.push_back(Changed({.Assets = {m_camp.Points()}, .Items = Belongings()}));
                m_career.Win(fights, NowMS() / 1000);
                m_chronicle.Beat(fights, NowMS() / 1000);
                answers.push_back(Changed({.Assets = m_career.Points()}));
                if (const int narrow = m_field->NarrowWins(); narrow > 0) m_reports.CountFallen(*march, narrow);
                answers.push_back(Make(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
                    .FirstContents = m_reports.Add(march->DefenderID, spoils, fights, GameTimeMS())}));
            }
            if (m_field->HasWon()) {
                if (!m_field->IsSeen()) answers.push_back(TellOutcome(*march, true));
                answers.push_back(Changed({.Assets = Supplies(), .Items = Belongings()}));
                if (march->DefenderID == Siege::kCity) {
                    answers.push_back(TellFall(m_field->City()));
                    answers.push_back(TellPlace(Siege::kCity));
                }
                if (march->DefenderID == Siege::kTower) {
                    answers.push_back(TellPlace(Siege::kTower));
                    answers.push_back(Make(answer::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_TOWER_NFY{
                        .LeaderID = march->OwnerID, .OccupyInfo = m_field->City().Holder(Siege::kTower)}));
                }
            }
            if (m_field->HasLost()) {
                if (!m_field->IsSeen()) answers.push_back(TellOutcome(*march, false));
                if (march->DefenderID.Category() == EnumCategory::Monster)
                    answers.push_back(Make(
                        answer::GS_FIRST_CONTENTS_UPDATE_NFY{.FirstContents = m_reports.Lose(*march, GameTimeMS())}));
            }
            const bool isLeft = m_field->HasTurned() || m_field->HasLost();
            const auto beaten = isLeft ? std::vector<answer::INFO_GAMEOBJECT>() : m_field->Vanish(march->DefenderID);
            if (!beaten.empty() && m_yard.Score(NowMS() / 1000, !m_field->HasSummoned())) {
                answers.push_back(Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {m_yard.Points(userID)}}));
            }
            if (!beaten.empty()) answers.push_back(TellGone(beaten));
            for (auto& report : TellOfFight(*march)) answers.push_back(std::move(report));
            if (!spoils.empty()) {
                constexpr int kPointsOfFight = 10, kRaiders = 3,
                              kPatrol = 6;  // the first as the challenge says
                const int kind = static_cast<int>(march->DefenderID.KIND());
                m_events.AddChallengePoints(kPointsOfFight * fights);
                if (kind == kRaiders) m_raidersBeaten += fights;
                if (kind == kPatrol) m_imperialsBeaten += fights;
                TellMoved(answers, m_season.Do(SeasonHall::Deed::Win));
                const int barrels = m_events.Hunt(fights, kind, m_bag);
                m_war.Win(fights);
                auto points = m_events.Points();
                points.push_back(m_war.Asset());
                answers.push_back(Changed({.Assets = points, .Items = m_bag.Items()}));
                if (barrels > 0) answers.push_back(TellStep(barrels));
                TellMoved(answers, m_missions.Do(EnumMissionCategory::KillMonster, march->DefenderID.KIND(), fights));
            }
        }
        if (!m_field->Outposts().empty()) answers.push_back(TellOutposts());
    }
    if (const auto districts = m_grounds.Districts(CastleLevel()); m_districts && districts.size() > *m_districts) {
        m_districts = districts.size();
        answers.push_back(Make(answer::GS_DISTRICT_UPDATE_NFY{.District = {districts.back()}}));
    }
    TellHelp(answers);
    TellReady(answers);
    if (m_boosts->Rest(m_career.Level(), GameTimeMS() / 1000))
        answers.push_back(Changed({.Assets = m_boosts->Points()}));
    if (m_prison.Goes(GameTimeMS())) {
        answers.push_back(Make(answer::GS_PlUNDER_UPSERT_NFY{.AtkPlunders = m_prison.Prisoners(GameTimeMS())}));
    }
    if (m_survey.GoOn(GameTimeMS() / 1000)) answers.push_back(Changed({.Assets = {m_survey.Searches()}}));
    if (const auto joined = m_field->Join(GameTimeMS())) answers.push_back(Tell(*joined));
    if (const auto news = m_yard.GoOn(NowMS() / 1000)) {
        const std::int64_t now = NowMS() / 1000;
        answers.push_back(Make(*news));
        const auto wave =
            SampleRowOf("COMMON_GUILD_INVADER_EVENT_INFO", "[RANK]", {{"KIND", std::int64_t{news->RoundKIND}}});
        if (news->NoticeType == static_cast<int>(EnumGuildInvaderEventNoticeType::RoundResult)) {
            const std::string number = std::to_string(wave->Number("UIRank"));
            answers.push_back(Make(answer::GS_GUILD_LOG_NFY{.Log = m_board.Log(GuildBoard::kDefended, {number}, now)}));
        } else {
            std::vector<ObjID> rewards = wave->Things("Rewards");
            const std::int64_t points = m_yard.DefensePoints(userID, now).InvaderDefDaily;
            for (const SampleRow& step : SampleRows("COMMON_GUILD_INVADER_EVENT_INFO", "[MEMBERREWARD]")) {
                if (step.Number("PointMin") > points || points > step.Number("PointMax")) continue;
                for (const ObjID& reward : step.Things("Rewards")) rewards.push_back(reward);
            }
            answers.push_back(Make(m_post->Bring({.category = EnumMailCategory::Alarm,
                                                  .type = EnumMail::SpecialEventReward,
                                                  .title = "MAIL_DEFENDED",
                                                  .contents = "MAIL_DEFENDED_TEXT",
                                                  .rewards = rewards},
                                                 now)));
        }
        answers.push_back(Make(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = m_yard.Defense(now)}));
        answers.push_back(
            Make(answer::GS_GUILD_MEMBER_INVADER_DEFENSE_NFY{.InvaderDefense = {m_yard.DefensePoints(userID, now)}}));
    }
    if (const std::int64_t now = NowMS() / 1000; m_yard.TakeEnd(now)) {
        if (const auto gone = m_field->Vanish(); !gone.empty()) answers.push_back(TellGone(gone));
        answers.push_back(Make(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = m_yard.Raid()}));
        answers.push_back(Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {m_yard.Points(userID)}}));
    }
    if (const auto guild = m_guilds.TakesHimIn(NowMS() / 1000)) {
        const std::string name = m_guilds.NameOf(*guild);
        m_guilds.Join(*guild, userID);
        for (Answer& joined : Join(answer::GS_GUILD_APPLY_NFY())) answers.push_back(std::move(joined));
        answers.push_back(Make(m_post->Bring({.category = EnumMailCategory::Notice,
                                              .type = EnumMail::Notice,
                                              .title = "MAIL_GUILD_JOINED",
                                              .contents = "MAIL_GUILD_JOINED_TEXT",
                                              .names = {name}},
                                             NowMS() / 1000)));
    }
    const auto application = m_guilds.Own() ? m_board.GoOn(NowMS() / 1000) : std::nullopt;
    if (application && m_guilds.Of(application->UserInfo.Get()->UserID)) {  // he was invited before
        m_board.Settle(application->UserInfo.Get()->UserID);
    } else if (application) {
        answers.push_back(Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application}));
    }
    const auto invited = m_guilds.HasPlayer() ? m_board.TakeAnswered(NowMS() / 1000) : std::nullopt;
    if (const Person* const person = invited ? FindPerson(*invited) : nullptr) {
        for (Answer& each : AnswerInvitation(*person)) answers.push_back(std::move(each));
    }
    if (const auto missions = m_fair.GoOn(Time()); !missions.empty()) {
        answers.push_back(Make(answer::GS_GUILD_FESTIVAL_MISSION_NFY{.FestivalMission = missions}));
    }
    return answers;
}

std::vector<Answer> GameAnswers::GS_FIELD_EYESIGHT_UPDATE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    IntroducePlayer();
    return {{Make(m_field->See(*Open<proto::GS_FIELD_EYESIGHT_UPDATE_REQ>(message)))}};
}

std::vector<Answer> GameAnswers::GS_FIELD_OBJECT_DETAIL_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto& asked = Open<proto::GS_FIELD_OBJECT_DETAIL_REQ>(message)->GameObjIDs();
    const std::vector<ObjID> places(asked.begin(), asked.end());
    return {{Make(answer::GS_FIELD_OBJECT_DETAIL_ACK{.GameObjects = m_field->Describe(places)})}};
}

// who gathers there: nobody
std::vector<Answer> GameAnswers::GS_FIELD_OBJECT_DATA_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(answer::GS_FIELD_OBJECT_DATA_ACK{})}};
}

std::vector<Answer> GameAnswers::GS_FIELD_TASK_ISLE_MOVE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_FIELD_TASK_ISLE_MOVE_REQ>(message);
    if (!Pay({.gold = std::max<std::int64_t>(asked->ConsumeGold(), 0)})) return {};
    for (const auto& van : asked->ConsumeItem()) {
        m_boosts->Take(static_cast<std::int64_t>(ObjID(van.ItemID()).KIND()));
    }
    const auto base = m_field->Move(*asked);
    return {
        {Make(answer::GS_FIELD_TASK_ISLE_MOVE_ACK{.GameObject = base, .Asset = Supplies(), .Item = m_boosts->Items()}),
         Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(), .FieldObjects = {base}})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_LIST_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(answer::GS_GUILD_LIST_ACK{.Page = 1, .Guilds = ListGuilds()})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_LIST_SEARCH_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto word = Util::GetString(Open<proto::GS_GUILD_LIST_SEARCH_REQ>(message)->SearchWord());
    return {{Make(answer::GS_GUILD_LIST_SEARCH_ACK{.GuildList = ListGuilds(word)})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_APPLY_INFO_BY_USER_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(answer::GS_GUILD_APPLY_INFO_BY_USER_ACK{
        .GuildApply = answer::INFO_GUILD_APPLY_BY_USER{.GuildID = m_guilds.Applied()}})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_BASE_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID guild(Open<proto::GS_GUILD_BASE_INFO_REQ>(message)->GuildID());
    if (guild.IsEmpty()) {  // of a player who is in none
        return {
            {Refusal(ePACKET_ID::GS_GUILD_BASE_INFO_ACK, static_cast<int>(proto::Error::E_GUILD_ALLIANCE_NOT_FOUND))}};
    }
    const bool isHis = guild == m_guilds.OfPlayer();
    const auto shown = isHis ? *GuildNow().GuildBase.Get() : Read(m_guilds.Describe(guild));
    return {{Make(answer::GS_GUILD_BASE_INFO_ACK{.GuildInfo = shown})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_MEMBER_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID guild(Open<proto::GS_GUILD_MEMBER_REQ>(message)->GuildID());
    auto members = m_guilds.Members(guild);
    for (auto& member : members) Complete(member);
    return {{Make(answer::GS_GUILD_MEMBER_ACK{.GuildID = guild, .GuildMemberInfo = std::move(members)})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_JOIN_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    m_guilds.Join(ObjID(Open<proto::GS_GUILD_JOIN_REQ>(message)->GuildID()), userID);
    return Join(answer::GS_GUILD_JOIN_ACK());
}

std::vector<Answer> GameAnswers::GS_GUILD_JOIN_BY_INVITE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    m_guilds.Join(ObjID(Open<proto::GS_GUILD_JOIN_BY_INVITE_REQ>(message)->GuildID()), userID);
    return Join(answer::GS_GUILD_JOIN_BY_INVITE_ACK());
}

std::vector<Answer> GameAnswers::GS_GUILD_APPLY_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    m_guilds.Apply(ObjID(Open<proto::GS_GUILD_APPLY_REQ>(message)->GuildID()), NowMS() / 1000);
    return {{Make(answer::GS_GUILD_APPLY_ACK{})}};
}

std::vector<Answer> GameAnswers::GS_GUILD_CREATE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    constexpr std::int64_t kPrice = 100;  // GUILD_CREATE_COST
    const auto& asked = *Open<proto::GS_GUILD_CREATE_REQ>(message);
    if (IsGuildCalled(Util::GetString(asked.Name())) || IsGuildCalled(Util::GetString(asked.NickName())))
        return {{Refusal(ePACKET_ID::GS_GUILD_CREATE_ACK, kGuildIsCalledSo)}};
    if (!Pay({.gold = kPrice})) return {};
    m_guilds.Found(asked, userID);
    return Join(answer::GS_GUILD_CREATE_ACK{.Asset = Supplies()});
}

std::vector<Answer> GameAnswers::GS_GUILD_QUIT_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return LeaveGuild(answer::GS_GUILD_QUIT_ACK{});
}

std::vector<Answer> GameAnswers::GS_GUILD_DISMISS_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return LeaveGuild(answer::GS_GUILD_DISMISS_ACK{});
}

std::vector<Answer> GameAnswers::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    const auto& cities = Open<proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ>(message)->CityList();
    const auto log = m_board.Log(GuildBoard::kReserved, {Name(userID)}, NowMS() / 1000);
    return {{Make(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK{m_guilds.Reserve({cities.begin(), cities.end()})}),
             Make(answer::GS_GUILD_LOG_NFY{.Log = log})}};
}

std::vector<Answer> GameAnswers::GS_FIELD_CITY_SIEGEWAR_CANCEL_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto& cities = Open<proto::GS_FIELD_CITY_SIEGEWAR_CANCEL_REQ>(message)->CityList();
    return {{Make(answer::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK{m_guilds.Cancel({cities.begin(), cities.end()})})}};
}

std::vector<Answer> GameAnswers::GS_SERVER_INVASION_SCORE_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(Invasion::Score())}};
}

std::vector<Answer> GameAnswers::GS_SERVER_INVASION_RANK_LIST_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(Invasion::Ranking())}};
}

std::vector<Answer> GameAnswers::GS_SERVER_INVASION_USER_LIST_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(Invasion::Invaders())}};
}

std::vector<Answer> GameAnswers::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(Invasion::Sieges(m_field->City().Points()))}};
}

std::vector<Answer> GameAnswers::GS_ROLE_INFO_LIST_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(answer::GS_ROLE_INFO_LIST_ACK{FieldLife::Titles()})}};
}

std::vector<Answer> GameAnswers::GS_RANK_GUILD_CITY_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(m_guilds.RankByCities())}};
}

std::vector<Answer> GameAnswers::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(m_field->City().Ranking())}};
}

std::vector<Answer> GameAnswers::GS_SQUAD_AUTO_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {{Make(m_field->Lead(*Open<proto::GS_SQUAD_AUTO_REQ>(message)))}};
}

std::vector<Answer> GameAnswers::GS_FIELD_TASK_CREATE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    IntroducePlayer();
    const auto* const asked = Open<proto::GS_FIELD_TASK_CREATE_REQ>(message);
    if (!m_reports.MayFight(ObjID(asked->TargetObjID()))) return {};
    const bool isFight = asked->Type() == static_cast<int>(EnumFieldTaskKind::Move);
    const bool isAlone = asked->RallyType() == static_cast<int>(EnumFieldTaskRally::Single);
    const ObjID price = isFight ? PointsFor(ObjID(asked->TargetObjID()), isAlone, CastleLevel()) : ObjID();
    m_boosts->Rest(m_career.Level(), GameTimeMS() / 1000);  // until now: not each ping is lived through again
    if (!m_boosts->HasFor(price)) {
        return {{Refusal(ePACKET_ID::GS_FIELD_TASK_CREATE_ACK,
                         static_cast<int>(proto::Error::E_FIELD_TASK_NOT_ENOUGH_AIPOINT))}};
    }
    auto march = m_field->Depart(*asked, HelpInFight(), GameTimeMS());
    if (!march) return {};
    if (!m_boosts->Exert(price)) m_field->ForgoPlunder();
    const bool attacksPlayer = isFight && march->DefenderID.Category() == EnumCategory::IsleUser;
    if (attacksPlayer && isAlone && m_field->Enemy().IsWary(GameTimeMS()))
        march = m_field->Weaken(Fire({kArrow}, *march));
    std::vector<Answer> answers{
        Make(answer::GS_FIELD_TASK_CREATE_ACK{.Asset = m_boosts->Points(), .Squads = m_field->Squads()}), Tell(*march)};
    if (const auto truce = attacksPlayer ? m_boosts->BreakTruce(GameTimeMS()) : std::nullopt) {
        answers.push_back(Changed({.TimedTask = {m_boosts->Expose(GameTimeMS())}, .DeletedTaskUID = {truce->TaskUID}}));
        answers.push_back(Make(answer::GS_USER_SHIELD_LOG_NFY{.ShieldLog = ShieldLog()}));
        m_field->Protect(false);
        answers.push_back(Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(), .FieldObjects = {m_field->Base()}}));
    }
    TellMoved(answers, m_season.Do(SeasonHall::Deed::March));
    return answers;
}

std::vector<Answer> GameAnswers::GS_FIELD_TASK_RALLY_JOIN_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    IntroducePlayer();
    const auto refuse = [](proto::Error why) {
        return std::vector{Refusal(ePACKET_ID::GS_FIELD_TASK_RALLY_JOIN_ACK, static_cast<int>(why))};
    };
    m_boosts->Rest(m_career.Level(), GameTimeMS() / 1000);
    const ObjID price = PointsFor(Muster::kTarget, false, CastleLevel());
    if (!m_boosts->HasFor(price)) return refuse(proto::Error::E_FIELD_TASK_NOT_ENOUGH_AIPOINT);
    const auto march =
        m_field->GoAlong(*Open<proto::GS_FIELD_TASK_RALLY_JOIN_REQ>(message), HelpInFight(), GameTimeMS());
    if (!march) return refuse(proto::Error::E_FIELD_TASK_RALLY_JOIN_FAIL);
    m_boosts->Exert(price);
    std::vector<Answer> answers{Make(answer::GS_FIELD_TASK_RALLY_JOIN_ACK{.FieldTaskID = march->GameObjID}),
                                Changed({.Assets = m_boosts->Points(), .Squads = m_field->Squads()}), Tell(*march)};
    TellMoved(answers, m_season.Do(SeasonHall::Deed::March));
    return answers;
}

std::vector<Answer> GameAnswers::GS_FIELD_TASK_CANCEL_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID id(Open<proto::GS_FIELD_TASK_CANCEL_REQ>(message)->FieldTaskID());
    const auto changed = m_field->Recall(id, GameTimeMS());
    if (changed.empty()) {  // they come home by themselves
        const auto why = m_field->IsFighting(id) ? proto::Error::E_FIELD_TASK_RALLY_CANCEL_BATTLE_NOT_EXIT
                                                 : proto::Error::E_FIELD_TASK_NOT_FOUND;
        return {{Refusal(ePACKET_ID::GS_FIELD_TASK_CANCEL_ACK, static_cast<int>(why))}};
    }
    std::vector<Answer> answers{Make(answer::GS_FIELD_TASK_CANCEL_ACK{.FieldTaskID = id})};
    for (const auto& march : changed) answers.push_back(Tell(march));
    if (changed[0].DefenderID.Category() == EnumCategory::IsleResource)
        answers.push_back(TellPlace(changed[0].DefenderID));
    const bool wasOnItsWay = changed[0].EndTime > changed[0].BeginTime;
    if (wasOnItsWay && Spend(Boosts::kHorn)) {
        answers.push_back(Changed({.Assets = Supplies(), .Items = m_boosts->Items()}));
    }
    return answers;
}

std::vector<Answer> GameAnswers::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ(ePACKET_ID,
                                                                       std::span<const std::uint8_t> message) {
    const ObjID id(Open<proto::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ>(message)->FieldTaskID());
    const auto changed = m_field->Recall(id, GameTimeMS());
    if (changed.empty()) return {};
    return {{Make(answer::GS_FIELD_TASK_CITY_DEFENSE_RETURN_ACK{.FieldTaskID = id}), Tell(changed[0])}};
}

std::vector<Answer> GameAnswers::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ(ePACKET_ID,
                                                                           std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ>(message);
    const auto skill = static_cast<EnumCityTowerSkill>(asked->UseSkill());
    if (ObjID(asked->GameObjID()) != Siege::kTower || !m_field->City().Use(skill)) return {};
    std::vector<Answer> answers{Make(answer::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_ACK{}), TellPlace(Siege::kTower),
                                Make(answer::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_NFY{.UseSkill = asked->UseSkill()})};
    if (m_field->City().IsUnderFire())
        answers.push_back(
            Make(answer::GS_FIELD_CITYTOWER_MISSILE_ATTACK_NFY{.TowerID = Siege::kTower, .Damage = Siege::kDamage}));
    return answers;
}

std::vector<Answer> GameAnswers::GS_BUILDING_PRODUCT_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_BUILDING_PRODUCT_REQ>(message);
    const ObjID unit(asked->ProductID());
    if (const auto factory = Barrack::FactoryOf(unit); factory != eBuildingKind::INVALID) {
        const bool isAble = asked->ProductCount() > 0 && Barrack::CanTrain(unit, LevelOf(factory));
        const bool isIdle = isAble && !m_barrack.IsBusy(unit);
        if (!isIdle || !Pay(Barrack::PriceFor(unit, asked->ProductCount()), asked->NeedItemIDs())) return {};
        auto begun = m_barrack.Train(*asked, GameTimeMS());
        begun.Asset = Supplies();
        return {{Make(begun)}};
    }
    const auto price = m_arsenal.PriceOf(*asked);
    if (!price || !Pay(*price, asked->NeedItemIDs())) return {};
    auto begun = m_arsenal.Make(*asked, GameTimeMS(), BuffsNow());
    begun.Asset = Supplies();
    return {{Make(begun)}};
}

std::vector<Answer> GameAnswers::GS_BUILDING_FIRE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (!m_field->Dismiss(*Open<proto::GS_BUILDING_FIRE_REQ>(message))) return {};
    return {{Make(answer::GS_BUILDING_FIRE_ACK{.Units = m_field->Reserve()})}};
}

std::vector<Answer> GameAnswers::GS_BUILDING_UPGRADE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_BUILDING_UPGRADE_REQ>(message);
    const int builders = Has("builder") ? 2 : m_boosts->Builders(GameTimeMS());
    const auto price = m_builder.PriceOf(*asked, GameTimeMS(), builders, BuffsNow());
    if (!price || !(asked->RightNow() ? Pay(InGold(*price)) : Pay(*price, asked->NeedItemIDs()))) return {};
    auto begun = m_builder.Upgrade(*asked, GameTimeMS(), BuffsNow());
    begun.Asset = Supplies();
    return {{Make(begun)}};
}

// recruits who come at once
std::vector<Answer> GameAnswers::GS_BUILDING_PRODUCT_ASSIGN_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_BUILDING_PRODUCT_ASSIGN_REQ>(message);
    if (ObjID(asked->ProductID()).Category() == EnumCategory::Hero) {
        if (const auto hired = m_camp.Recruit(*asked, *m_field)) return {{Make(*hired)}};
        return {};
    }
    const int count = asked->ProductCount();
    const ObjID unit(asked->ProductID());
    if (count < 1 || !Barrack::CanTrain(unit, LevelOf(Barrack::FactoryOf(unit)))) return {};
    const std::int64_t seconds = Barrack::SecondsFor(unit, count);
    Price price = Barrack::PriceFor(unit, count);
    price.gold = (seconds + Builder::kSecondsForGold - 1) / Builder::kSecondsForGold;
    if (!Pay(InGold(price))) return {};
    const ObjID units = unit.ModValue1(static_cast<std::uint64_t>(count));
    m_field->Join(units);
    return {{Make(answer::GS_BUILDING_PRODUCT_ASSIGN_ACK{
                 .BuildingID = asked->BuildingID(), .Asset = Supplies(), .Units = m_field->Reserve()}),
             TellTrained(units)}};
}

std::vector<Answer> GameAnswers::GS_BUILDING_LEARN_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_BUILDING_LEARN_REQ>(message);
    const auto price = m_laboratory.PriceOf(*asked, GameTimeMS(), BuffsNow());
    if (!price || !(asked->RightNow() ? Pay(InGold(*price)) : Pay(*price, asked->NeedItemIDs()))) return {};
    auto begun = m_laboratory.Learn(*asked, GameTimeMS(), BuffsNow());
    begun.Asset = Supplies();
    return {{Make(begun)}};
}

std::vector<Answer> GameAnswers::GS_TIMEDTASK_ACCELERATION_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_TIMEDTASK_ACCELERATION_REQ>(message);
    answer::INFO_TIMEDTASK* const work = FindWork(asked->TaskUID());
    const bool isOver = !work || work->EndTime <= GameTimeMS();
    if (isOver || !Pay({.gold = Builder::GoldIn(*asked)})) return {};
    auto done = m_builder.SpeedUp(*asked, GameTimeMS(), work);
    done.Asset = Supplies();
    std::vector<Answer> answers{Make(done)};
    TellReady(answers);
    return answers;
}

std::vector<Answer> GameAnswers::GS_TIMEDTASK_FINISH_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t task = Open<proto::GS_TIMEDTASK_FINISH_REQ>(message)->TaskUID(), now = GameTimeMS();
    answer::INFO_TIMEDTASK* const work = FindWork(task);
    if (!work) return {};
    const std::int64_t left = std::max<std::int64_t>(work->EndTime - now, 0) / 1'000;
    if (!Pay({.gold = left / Builder::kSecondsForGold})) return {};  // nothing for the last seconds
    work->EndTime = std::min<std::int64_t>(work->EndTime, now);
    std::vector<Answer> answers{
        Make(answer::GS_TIMEDTASK_FINISH_ACK{.TimeStamp = now, .Asset = Supplies(), .TimedTask = {*work}})};
    TellReady(answers);
    return answers;
}

std::vector<Answer> GameAnswers::GS_HERO_GROWUP_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    constexpr int kExperienceForGem = 10;  // as COMMON_CONST_INFO has it
    const auto* const asked = Open<proto::GS_HERO_GROWUP_REQ>(message);
    answer::INFO_HERO* const hero = m_field->HeroOf(asked->HeroID());
    const int lack = asked->UseGem() ? m_camp.LackOf(hero) : 0;
    if (lack > 0 && !PayCoins("hero.experience", (lack - 1) / kExperienceForGem + 1)) return {};
    m_camp.AddPoints(lack);
    answer::GS_HERO_GROWUP_ACK grown = m_camp.Grow(hero);
    grown.UseGem = asked->UseGem();
    grown.CurCoin = m_world.payments.Coins(userID);
    std::vector<Answer> answers{Make(grown)};
    if (!grown.Hero.empty())
        TellMoved(answers, m_missions.Do(EnumMissionCategory::HeroExpUp, ObjID(hero->HeroID).KIND()));
    return answers;
}

std::vector<Answer> GameAnswers::GS_HERO_UPGRADE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {{Make(m_camp.Raise(m_field->HeroOf(Open<proto::GS_HERO_UPGRADE_REQ>(message)->HeroID())))}};
}

std::vector<Answer> GameAnswers::GS_HERO_SKILL_ENHANCE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_HERO_SKILL_ENHANCE_REQ>(message);
    if (const auto done = m_camp.Enhance(*asked, m_field->HeroOf(asked->HeroID()))) return {{Make(*done)}};
    return {};
}

std::vector<Answer> GameAnswers::GS_INVEN_USE_HEROLEVELUP_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_INVEN_USE_HEROLEVELUP_REQ>(message);
    const auto done = m_camp.Teach(*asked, m_field->HeroOf(asked->HeroID()));
    if (!done) return {};
    std::vector<Answer> answers{Make(*done)};
    TellMoved(answers, m_missions.Do(EnumMissionCategory::HeroExpUp, ObjID(asked->HeroID()).KIND()));
    return answers;
}

std::vector<Answer> GameAnswers::GS_GACHA_PLAY_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto drawn = m_camp.Draw(*Open<proto::GS_GACHA_PLAY_REQ>(message))) return {{Make(*drawn)}};
    return {};
}

std::vector<Answer> GameAnswers::GS_MISSION_REWARD_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto reward = m_fair.Reward(*Open<proto::GS_MISSION_REWARD_REQ>(message), Time())) {
        std::vector<Answer> answers{Make(*reward),
                                    Make(answer::GS_GUILD_FESTIVAL_MISSION_NFY{.FestivalMission = m_fair.Board()})};
        TellCelebrated(answers);
        return answers;
    }
    if (const auto reward = m_events.Reward(*Open<proto::GS_MISSION_REWARD_REQ>(message), NowMS() / 1000, m_bag)) {
        return {{Make(*reward)}};
    }
    return RewardMissions(*Open<proto::GS_MISSION_REWARD_REQ>(message));
}

std::vector<Answer> GameAnswers::GS_MISSION_CHAPTER_UNLOCK_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID opening(Open<proto::GS_MISSION_CHAPTER_UNLOCK_REQ>(message)->Mission());
    const auto begun = m_missions.OpenChapter(opening);
    if (begun.empty()) return {};
    return {{Make(
        answer::GS_MISSION_CHAPTER_UNLOCK_ACK{.Missions = begun, .KIND = static_cast<std::int64_t>(opening.KIND())})}};
}

std::vector<Answer> GameAnswers::GS_MISSION_EVENT_FINAL_REWARD_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto reward = m_events.Reward(*Open<proto::GS_MISSION_EVENT_FINAL_REWARD_REQ>(message), m_bag)) {
        return {{Make(*reward)}};
    }
    return {};
}

std::vector<Answer> GameAnswers::GS_SNIPERMODE_SHOT_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    auto [shot, won] = m_range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(message), GameTimeMS());
    for (const ObjID& reward : won) Give(reward);
    if (!won.empty()) shot.Rewards = Belongings();
    return {{Make(shot)}};
}

std::vector<Answer> GameAnswers::GS_INVEN_USE_RESOURCE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_INVEN_USE_RESOURCE_REQ>(message);
    if (Profile::IsMedal(asked->ItemID())) {
        if (m_profile.HasMostHonour()) {
            return {{Refusal(ePACKET_ID::GS_INVEN_USE_RESOURCE_ACK,
                             static_cast<int>(proto::Error::E_FIELD_TASK_IMPOSSIBLE_ITEM))}};
        }
        const std::int64_t lacked = std::clamp<std::int64_t>(asked->Count(), 0, 10'000) - m_profile.Medals().Count;
        if (lacked > 0) {  // he buys them for gold
            const auto row = SupplyRow(asked->ItemID());
            if (!row || !Pay({.gold = row->Value("Consumptions", "Resource.5") * lacked})) return {};
            m_profile.AddMedals(static_cast<int>(lacked));
        }
        const int before = m_profile.Honour().LV;
        auto used = m_profile.Use(*asked);
        for (const auto& asset : Supplies()) used.Asset.push_back(asset);
        std::vector<Answer> answers{Make(used)};
        const auto now = m_profile.Honour();
        if (now.LV == before) return answers;
        for (const SampleRow& level : SampleRows("COMMON_VIP_INFO", "[TABLE]")) {
            const bool isNew = level.Number("KIND") > before && level.Number("KIND") <= now.LV;
            for (const ObjID& reward : level.Things("VIP_REWARD")) {
                if (isNew) Give(reward);
            }
        }
        answers.push_back(Changed({.Items = Belongings()}));
        answers.push_back(Make(answer::GS_VIP_UPDATE_NFY{.Info = {now}}));
        return answers;
    }
    if (const auto kind = static_cast<std::int64_t>(ObjID(asked->ItemID()).KIND()); m_boosts->PriceOf(kind)) {
        std::uint64_t used = 0;
        for (; std::cmp_less(used, std::min<std::int64_t>(asked->Count(), 100)) && Spend(kind); ++used) {
            m_boosts->Refresh(kind);
            if (kind == Boosts::kArenaTicket) m_arena.AddTicket(NowMS() / 1000);
        }
        if (used == 0) return {};
        auto assets = Supplies();
        for (const auto& points : m_boosts->Points()) assets.push_back(points);
        assets.push_back(m_arena.Tickets(NowMS() / 1000));
        return {{Make(answer::GS_INVEN_USE_RESOURCE_ACK{
            .Consumption = ObjID(asked->ItemID()).ModValue1(used), .Asset = assets, .Item = m_boosts->Items()})}};
    }
    if (m_bag.HasLeft(asked->ItemID())) return {{Make(m_bag.Use(*asked))}};
    if (IsSupply(asked->ItemID())) {  // there is none in his bag: he buys and uses it at once
        if (!BuySupplies(asked->ItemID(), asked->Count())) return {};
        const auto count = static_cast<std::uint64_t>(asked->Count());
        return {{Make(answer::GS_INVEN_USE_RESOURCE_ACK{.Consumption = ObjID(asked->ItemID()).ModValue1(count),
                                                        .Asset = Supplies()})}};
    }
    return {{Make(m_range.Load(*asked))}};
}

std::vector<Answer> GameAnswers::GS_INVEN_USE_PACKAGE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {{Make(m_bag.Open(*Open<proto::GS_INVEN_USE_PACKAGE_REQ>(message)))}};
}

std::vector<Answer> GameAnswers::GS_CRAFT_ITEM_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_CRAFT_ITEM_REQ>(message);
    const auto iron = m_bag.IronFor(*asked);
    const auto price = [&] {
        return BuffValue::REQUIREMENT(
            BuffsNow().Of(*iron, Buffs::kCraft, EnumBuffCategory::ConsumeResourceProduct, EnumCategory::Craft));
    };
    if (!iron || !Pay({.iron = price()})) return {};
    auto made = m_bag.Craft(*asked);
    made.Asset = Supplies();
    return {{Make(made)}};
}

std::vector<Answer> GameAnswers::GS_CRAFT_EQUIP_UPGRADE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto& asked = *Open<proto::GS_CRAFT_EQUIP_UPGRADE_REQ>(message);
    const auto iron = m_field->Arms().IronFor(asked, m_field->HeroOf(asked.OwnerID()), CastleLevel());
    if (!iron || !Pay({.iron = *iron})) return {};
    auto raised = m_field->Arms().Raise(asked);
    raised.Asset = Supplies();
    return {{Make(raised)}};
}

std::vector<Answer> GameAnswers::GS_EXCHANGE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto got = m_bag.Exchange(*Open<proto::GS_EXCHANGE_REQ>(message))) {
        Give(*got);
        return {{Changed({.Assets = Supplies()}),
                 Make(answer::GS_EXCHANGE_ACK{.Items = Belongings(), .Assets = m_bag.Trades()})}};
    }
    return {};
}

std::vector<Answer> GameAnswers::GS_COMMANDER_INVEN_EQUIP_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto worn = m_bag.Wear(*Open<proto::GS_COMMANDER_INVEN_EQUIP_REQ>(message))) return {{Make(*worn)}};
    return {};
}

std::vector<Answer> GameAnswers::GS_COMMANDER_EQUIP_LOCK_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto kept = m_bag.Lock(*Open<proto::GS_COMMANDER_EQUIP_LOCK_REQ>(message))) return {{Make(*kept)}};
    return {};
}

std::vector<Answer> GameAnswers::GS_COMMANDER_EQUIP_AWAKEN_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto tried = m_bag.Awaken(*Open<proto::GS_COMMANDER_EQUIP_AWAKEN_REQ>(message))) {
        return {{Make(*tried)}};
    }
    return {};
}

std::vector<Answer> GameAnswers::GS_UNIT_MISSION_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    if (const auto begun = m_secrets.Begin(*Open<proto::GS_UNIT_MISSION_REQ>(message), GameTimeMS())) {
        return {{Make(answer::GS_UNIT_MISSION_ACK{.KIND = begun->KIND, .UnitMissions = {*begun}})}};
    }
    return {};
}

std::vector<Answer> GameAnswers::GS_UNIT_MISSION_CANCEL_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID mission(Open<proto::GS_UNIT_MISSION_CANCEL_REQ>(message)->MissionObjID());
    if (!m_secrets.CallBack(mission)) return {};
    return {{Make(answer::GS_UNIT_MISSION_CANCEL_ACK{
        .MissionObjID = mission, .Building = {m_secrets.Center(LevelOf(eBuildingKind::OPERATIONCENTER))}})}};
}

std::vector<Answer> GameAnswers::GS_UNIT_MISSION_REWARD_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID mission(Open<proto::GS_UNIT_MISSION_REWARD_REQ>(message)->MissionObjID());
    const auto spoils = m_secrets.Reward(mission, GameTimeMS());
    if (!spoils) return {};
    for (const auto* const brought : {&spoils->rewards, &spoils->bonus}) {
        for (const ObjID& reward : *brought) Bring(reward);
    }
    return {{Make(
        answer::GS_UNIT_MISSION_REWARD_ACK{.MissionObjID = mission,
                                           .Building = {m_secrets.Center(LevelOf(eBuildingKind::OPERATIONCENTER))},
                                           .Asset = Supplies(),
                                           .Item = {m_secrets.Weapon()},
                                           .Rewards = spoils->rewards,
                                           .AddRewards = spoils->bonus})}};
}

std::vector<Answer> GameAnswers::GS_UNIT_MISSION_REFRESH_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    if (!Pay(m_secrets.PriceOfOthers(GameTimeMS()))) return {};
    m_secrets.OfferOthers(GameTimeMS());
    return {{Make(answer::GS_UNIT_MISSION_REFRESH_ACK{
        .Building = m_secrets.Center(LevelOf(eBuildingKind::OPERATIONCENTER)), .Asset = Supplies()})}};
}

std::vector<Answer> GameAnswers::GS_BUILDING_TREASURE_BUFF_USE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID weapon(Open<proto::GS_BUILDING_TREASURE_BUFF_USE_REQ>(message)->TreasureID());
    const auto work = m_secrets.Use(weapon, GameTimeMS(), BuffsNow());
    if (!work) return {};
    return {{Make(answer::GS_BUILDING_TREASURE_BUFF_USE_ACK{.Items = {m_secrets.Weapon()}, .TimedTasks = {*work}})}};
}

std::vector<Answer> GameAnswers::GS_MACHINEGUN_MODE_REWARD_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    m_boosts->Rest(m_career.Level(), GameTimeMS() / 1000);
    m_boosts->Exert(kMatch);
    return {{Make(m_range.Reward(*Open<proto::GS_MACHINEGUN_MODE_REWARD_REQ>(message))),
             Changed({.Assets = m_boosts->Points()})}};
}

std::vector<Answer> GameAnswers::GS_MISSION_CHAPTER_REWARD_SELECT_REQ(ePACKET_ID,
                                                                      std::span<const std::uint8_t> message) {
    return {{Make(m_missions.Choose(*Open<proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ>(message)))}};
}

std::vector<Answer> GameAnswers::GS_POINT_REWARD_REQ(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const auto& asked = *Open<proto::GS_POINT_REWARD_REQ>(message);
    const bool isOfSeason = SeasonHall::IsOfDay(asked.KIND()), isOfDay = MissionBook::IsOfDay(asked.KIND());
    const bool isOfWar = GreatWar::IsOf(asked.KIND());
    if (isOfSeason || isOfDay || isOfWar || EventBoard::HasSteps(asked.RewardGroup())) {
        const auto rewards = isOfSeason ? m_season.TakeOfDay(asked.SerialID()).rewards
                             : isOfDay  ? m_missions.TakeDayStep(asked.SerialID())
                             : isOfWar  ? m_war.TakeStep(asked.SerialID())
                                        : m_events.TakeStep(asked);
        if (rewards.empty()) return Refuse(request, true);
        for (const ObjID& reward : rewards) Give(reward);
        return {{Make(answer::GS_POINT_REWARD_ACK{.KIND = asked.KIND(),
                                                  .RewardGroup = asked.RewardGroup(),
                                                  .SerialID = asked.SerialID(),
                                                  .Asset = Supplies(),
                                                  .Item = Belongings()})}};
    }
    if (!m_missions.HasPointsFor(asked)) return {};
    if (const auto reward = m_missions.Reward(asked, m_bag)) return {{Make(*reward)}};
    return {};
}

std::vector<Answer> GameAnswers::GS_POINT_REWARD_ALL_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto& asked = *Open<proto::GS_POINT_REWARD_ALL_REQ>(message);
    const auto taken = SeasonHall::IsOfDay(asked.KIND()) ? m_season.TakeOfDay() : SeasonHall::DaySteps();
    if (taken.steps.empty()) return {};
    for (const ObjID& reward : taken.rewards) Give(reward);
    return {{Make(answer::GS_POINT_REWARD_ALL_ACK{.KIND = asked.KIND(),
                                                  .RewardGroup = asked.RewardGroup(),
                                                  .SerialIDs = {taken.steps.begin(), taken.steps.end()},
                                                  .Asset = Supplies(),
                                                  .Item = Belongings()})}};
}

std::vector<Answer> GameAnswers::GS_POINT_BONUS_REWARD_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto& asked = *Open<proto::GS_POINT_BONUS_REWARD_REQ>(message);
    const auto rewards = m_missions.TakeDayStep(asked.SerialID());
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(reward);
    return {{Make(answer::GS_POINT_BONUS_REWARD_ACK{.KIND = asked.KIND(),
                                                    .RewardGroup = asked.RewardGroup(),
                                                    .SerialID = asked.SerialID(),
                                                    .Asset = Supplies(),
                                                    .Item = Belongings()})}};
}

std::vector<Answer> GameAnswers::GS_PRODUCT_PURCHASE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const bool hadPlus = HasSeasonPlus();
    std::vector answers{Purchase(*Open<proto::GS_PRODUCT_PURCHASE_REQ>(message)), Changed({.Labs = LearnedForGood()})};
    if (!hadPlus && HasSeasonPlus()) answers.push_back(Make(SeasonHall::Unlock()));
    return answers;
}

std::vector<Answer> GameAnswers::GS_ROULETTE_PURCHASE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    const auto* const asked = Open<proto::GS_ROULETTE_PURCHASE_REQ>(message);
    const Product* const spin = FindProduct(Util::GetString(asked->ProductID()));
    if (!spin || spin->shots == 0 || !m_world.payments.GiveForCoins(userID, spin->code, 1)) return {};
    auto won = Shoot(m_world.payments.Given(userID).size() - 1, *spin);
    return {{Make(answer::GS_ROULETTE_PURCHASE_ACK{
        .Item = m_bag.Items(), .Rewards = std::move(won), .CurCoin = m_world.payments.Coins(userID)})}};
}

std::vector<Answer> GameAnswers::GS_BATTLE_ENTER_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID march(Open<proto::GS_BATTLE_ENTER_REQ>(message)->FieldWorkerID());
    std::vector<Answer> answers{Make(answer::GS_BATTLE_ENTER_ACK{.FieldWorkerID = march}), Enter(march)};
    if (const auto led = m_field->TakeOver(march, GameTimeMS())) answers.push_back(Tell(*led));
    return answers;
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_ENTER_MAIN_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    m_arena.Invite(m_field->Squads(), FactoriesNow(), CastleLevel());
    return {{Make(m_arena.Enter(NowMS() / 1000)), Make(m_arena.Offer(NowMS() / 1000)),
             Make(m_arena.Market(NowMS() / 1000))}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    const std::int64_t userID = m_account->userID;
    return {{Make(m_arena.Winners(Know(userID)))}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_USER_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {{Make(m_arena.Describe(Know(Open<proto::GS_GLOBALPVP_USER_INFO_REQ>(message)->UserID())))}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_MARKET_REFRESH_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    if (!Pay({.gold = m_arena.GoldForOtherGoods()})) return {};
    auto others = m_arena.RefreshMarket();
    others.Asset = Supplies();
    return {{Make(others)}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_MARKET_PURCHASE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const ObjID slot(Open<proto::GS_GLOBALPVP_MARKET_PURCHASE_REQ>(message)->SlotItem());
    const auto bought = m_arena.Offers(slot) ? m_arena.Buy(slot) : std::nullopt;
    if (!bought) return {};
    Give(*bought);
    return {{Make(
        answer::GS_GLOBALPVP_MARKET_PURCHASE_ACK{.SlotItem = slot, .Asset = {m_arena.Coins()}, .Item = Belongings()})}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_MATCH_REFRESH_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    if (m_arena.HasOthers() && !Pay({.gold = m_arena.GoldForOthers()})) return {};
    auto others = m_arena.Refresh();
    others.Asset = Supplies();
    return {{Make(others)}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_ENTER_REPLAY_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {
        {Make(m_arena.Records(Open<proto::GS_GLOBALPVP_ENTER_REPLAY_REQ>(message)->IsAttack(), m_account->userID))}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_REWARD_GET_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    const int tier = Open<proto::GS_GLOBALPVP_REWARD_GET_REQ>(message)->Tier();
    const auto rewards = m_arena.Reward(tier);
    if (rewards.empty()) return {};
    for (const ObjID& reward : rewards) Give(reward);
    return {{Changed({.Assets = Supplies(), .Items = Belongings()}),
             Make(answer::GS_GLOBALPVP_REWARD_GET_ACK{.UserID = userID, .Tier = tier})}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_SEASONREWARD_GET_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    const std::int64_t userID = m_account->userID;
    for (const ObjID& reward : m_arena.RewardSeason()) Give(reward);
    return {{Make(answer::GS_GLOBALPVP_SEASONREWARD_GET_ACK{.UserID = userID}),
             Changed({.Assets = Supplies(), .Items = Belongings()})}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_DECK_GET_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(m_arena.Defence())}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_DECK_SET_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {
        {Make(m_arena.Defend(*Open<proto::GS_GLOBALPVP_DECK_SET_REQ>(message), m_field->Squads(), FactoriesNow()))}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_BATTLE_READY_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t opponent = Open<proto::GS_GLOBALPVP_BATTLE_READY_REQ>(message)->UserID();
    if (!Arena::IsOpponent(opponent)) return {};
    return {{Make(m_arena.Show(opponent))}};
}

std::vector<Answer> GameAnswers::GS_GLOBALPVP_BATTLE_START_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto& asked = *Open<proto::GS_GLOBALPVP_BATTLE_START_REQ>(message);
    if (!Arena::IsOpponent(asked.TargetUserID()) || m_arena.Tickets(NowMS() / 1000).Value == 0) return {};
    const auto begun = m_arena.Attack(asked, m_field->Squads(), FactoriesNow(), HelpInFight(), NowMS() / 1000);
    return {{Make(begun), Enter(begun.FieldTaskID)}};
}

std::vector<Answer> GameAnswers::GS_EXPLORE_BATTLE_START_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_EXPLORE_BATTLE_START_REQ>(message);
    if (!Pay({.oil = Campaign::OilFor(asked->KIND())})) return {};
    m_campaign.Begin(*asked, m_field->Squads(), HelpInFight());
    return {
        {Make(answer::GS_EXPLORE_BATTLE_START_ACK{.Success = true, .Asset = Supplies()}), Enter(Campaign::kBattle)}};
}

std::vector<Answer> GameAnswers::GS_EXPLORE_BATTLE_CONTINUE_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    if (!m_campaign.IsFighting()) return {};
    return {{Make(answer::GS_EXPLORE_BATTLE_CONTINUE_ACK{.Building = m_campaign.Record()}), Enter(Campaign::kBattle)}};
}

std::vector<Answer> GameAnswers::GS_FORGOTTENLAB_BATTLE_START_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const asked = Open<proto::GS_FORGOTTENLAB_BATTLE_START_REQ>(message);
    const std::int64_t stage = asked->KIND();
    const Price price{.oil = m_forgotten.OilFor(stage)};
    auto squads = InTheirPlaces(asked->Squads(), m_field->Squads());
    for (auto& squad : squads) {
        squad.Units = LedBy(squad.Heroes[0], FactoriesNow(), squad.Units).Units;
    }
    if (!CanPay(price) || !m_forgotten.Begin(stage, std::move(squads))) return {};
    Pay(price);
    return {{Make(answer::GS_FORGOTTENLAB_BATTLE_START_ACK{.Success = true, .Asset = Supplies()}),
             Enter(ForgottenLab::kBattle)}};
}

std::vector<Answer> GameAnswers::GS_BATTLE_FINISH_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const told = Open<proto::GS_BATTLE_FINISH_REQ>(message);
    const ObjID march(told->FieldWorkerID());
    if (march == Campaign::kBattle && !m_campaign.IsFighting()) return {};  // he has had what it brings
    if (march == ForgottenLab::kBattle && !m_forgotten.IsFighting()) return {};
    const bool isOfArena = m_arena.IsFighting(march);
    if (march == m_arena.Battle() && !isOfArena) return {};
    const bool isOfMarch = march.KIND() != 0;  // unlike practice, and all others here
    if (isOfMarch && !m_field->IsFighting(march))
        return {{Refusal(ePACKET_ID::GS_BATTLE_FINISH_ACK, static_cast<int>(proto::Error::E_BATTLE_CANT_FIND_BATTLE))}};
    const bool isWon = WillWin(march);
    std::vector<Answer> answers{Make(answer::GS_BATTLE_FINISH_ACK{}), Result(march, isWon, told->CheckSum()),
                                Changed({.Assets = Supplies(), .Labs = LearnedForGood()})};
    if (isOfMarch) {  // what it brings comes when they turn back, at once
        m_field->EndFight(march, GameTimeMS());
        return answers;
    }
    if (isWon) TellMoved(answers, m_season.Do(SeasonHall::Deed::Win));
    if (isOfArena) TellNewRanks(answers);
    if (isOfArena && isWon) TellMoved(answers, m_missions.Do(EnumMissionCategory::KillArena, 0));
    if (march == Campaign::kBattle) {
        if (isWon) CountExpeditions(answers, 1);
        answers.push_back(Make(answer::GS_OPERATIONCENTER_EXPLORE_UPDATE_NFY{.Building = m_campaign.Record()}));
    }
    if (march == ForgottenLab::kBattle) {
        answer::GS_FORGOTTENLAB_CLEAR_NFY cleared;
        if (m_forgotten.Finish(true)) cleared.FirstClearKinds = {m_forgotten.Stage()};
        cleared.Building = m_forgotten.Building(NowMS() / 1000);
        answers.push_back(Make(cleared));
    }
    return answers;
}

// who leaves a battle has lost it
std::vector<Answer> GameAnswers::GS_BATTLE_CANCEL_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const told = Open<proto::GS_BATTLE_CANCEL_REQ>(message);
    const ObjID march(told->FieldWorkerID());
    if (m_field->IsFighting(march)) {  // but his squads fight on
        std::vector<Answer> answers{Make(answer::GS_BATTLE_CANCEL_ACK{.TurnFrame = told->TurnFrame()}),
                                    Result(march, WillWin(march), 0)};
        m_field->EndFight(march, GameTimeMS());
        return answers;
    }
    if (march.KIND() != 0) {  // or have come to an end without him
        const auto outcome = Outcome(march, Muster::kTarget, m_field->HasWon(march));
        return {{Make(answer::GS_BATTLE_CANCEL_ACK{.TurnFrame = told->TurnFrame()}),
                 Make(answer::GS_BATTLE_FINISH_NFY{.BattleResult = outcome})}};
    }
    const bool isOfArena = m_arena.IsFighting(told->FieldWorkerID());
    std::vector<Answer> answers{Make(answer::GS_BATTLE_CANCEL_ACK{.TurnFrame = told->TurnFrame()}),
                                Result(told->FieldWorkerID(), false, 0)};
    if (isOfArena) {
        m_arena.KeepNoReplay();
        TellNewRanks(answers);
    }
    if (ObjID(told->FieldWorkerID()) == ForgottenLab::kBattle) m_forgotten.Finish(false);
    return answers;
}

std::vector<Answer> GameAnswers::GS_TUTORIAL_START_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    if (!m_isUntaught) return {};
    return {{Make(answer::GS_TUTORIAL_START_ACK{})}};
}

std::vector<Answer> GameAnswers::GS_TUTORIAL_UPDATE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t tutorial = Open<proto::GS_TUTORIAL_UPDATE_REQ>(message)->KIND();
    const bool isOfRunway = tutorial == kRunwayTutorial;
    if (!isOfRunway && !std::exchange(m_isUntaught, false)) return {};
    m_isRunwayClean |= isOfRunway;
    return {{Make(answer::GS_TUTORIAL_UPDATE_ACK{.Tutorial = {Learned(tutorial)}})}};
}

std::vector<Answer> GameAnswers::GS_CHAT_SERVER_SET_REQ(ePACKET_ID request, std::span<const std::uint8_t> message) {
    if (auto answers = ChatAnswers(request, message); !answers.empty()) return answers;
    return {};
}

std::vector<Answer> GameAnswers::GS_CHAT_PERSONAL_SET_REQ(ePACKET_ID request, std::span<const std::uint8_t> message) {
    return GS_CHAT_SERVER_SET_REQ(request, message);
}

std::vector<Answer> GameAnswers::GS_USER_FIND_NAME_NEW_REQ(ePACKET_ID request, std::span<const std::uint8_t> message) {
    return GS_CHAT_SERVER_SET_REQ(request, message);
}

std::vector<Answer> GameAnswers::GS_CHATROOM_GET_REQ(ePACKET_ID request, std::span<const std::uint8_t> message) {
    return GS_CHAT_SERVER_SET_REQ(request, message);
}

std::vector<Answer> GameAnswers::GS_CHATROOM_READ_REQ(ePACKET_ID request, std::span<const std::uint8_t> message) {
    return GS_CHAT_SERVER_SET_REQ(request, message);
}

std::vector<Answer> GameAnswers::GS_MAIL_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    if (const auto redeemed = m_world.payments.Redeemed(userID); redeemed && *redeemed <= NowMS()) {
        m_post->BringCouponGift((*redeemed > 0 ? *redeemed : NowMS()) / 1000);  // older files don't say
    }
    return {{Make(m_post->Page(*Open<proto::GS_MAIL_INFO_REQ>(message), NowMS() / 1000))}};
}

std::vector<Answer> GameAnswers::GS_MAIL_READFLAGS_UPSERT_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto mails = m_post->Read(Open<proto::GS_MAIL_READFLAGS_UPSERT_REQ>(message)->MailIDs());
    if (mails.empty()) return {};
    return {{Make(answer::GS_MAIL_READFLAGS_UPSERT_ACK{.Mails = mails})}};
}

std::vector<Answer> GameAnswers::GS_MAIL_RECEIVE_REWARD_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto mails = m_post->Receive(Open<proto::GS_MAIL_RECEIVE_REWARD_REQ>(message)->MailIDs());
    if (mails.empty()) return {};
    for (const auto& mail : mails) {
        for (const ObjID& reward : mail.Rewards) Give(reward);
    }
    return {{Make(answer::GS_MAIL_RECEIVE_REWARD_ACK{.Mail = mails, .Asset = Supplies(), .Item = Belongings()})}};
}

std::vector<Answer> GameAnswers::GS_MAIL_INDIVIDUAL_SEND_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto* const letter = Open<proto::GS_MAIL_INDIVIDUAL_SEND_REQ>(message);
    const Person* const person = FindPerson(static_cast<std::int64_t>(letter->UserID()));
    std::vector<Answer> answers{Make(answer::GS_MAIL_INDIVIDUAL_SEND_ACK{})};
    if (person) {  // everybody answers at once
        const std::string text = InLanguage(m_language, m_partner->Reply(person->id, m_written++));
        answers.push_back(Make(m_post->BringFrom(person->id, person->name, text, NowMS() / 1000)));
    }
    return answers;
}

std::vector<Answer> GameAnswers::GS_MAIL_DELETE_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    const auto mails = m_post->Delete(Open<proto::GS_MAIL_DELETE_REQ>(message)->MailIDs());
    if (mails.empty()) return {};
    return {{Make(answer::GS_MAIL_DELETE_ACK{.MailIDs = mails})}};
}

std::vector<Answer> GameAnswers::GS_LOG_FUNNEL_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(answer::GS_LOG_FUNNEL_ACK{})}};
}

std::vector<Answer> GameAnswers::GS_MAIL_DETAIL_INFO_REQ(ePACKET_ID, std::span<const std::uint8_t> message) {
    return {{Make(m_post->Report(Open<proto::GS_MAIL_DETAIL_INFO_REQ>(message)->MailID()))}};
}

std::vector<Answer> GameAnswers::GS_MAIL_NEWFLAGS_GET_REQ(ePACKET_ID, std::span<const std::uint8_t>) {
    return {{Make(m_post->Unread(NowMS() / 1000))}};
}

std::vector<Answer> GameAnswers::GS_USER_PRESENTCONDITION_STATE_UPDATE_REQ(ePACKET_ID,
                                                                           std::span<const std::uint8_t> message) {
    m_statusBoard = Open<proto::GS_USER_PRESENTCONDITION_STATE_UPDATE_REQ>(message)->State();
    return {{Make(answer::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK{.State = m_statusBoard})}};
}
template <class Joined>
std::vector<Answer> GameAnswers::Join(Joined joined) {
    const ObjID guild = m_guilds.Guild().GuildBase.Get()->GuildID;
    const bool isNew = m_guilds.IsNew();
    const std::string name = Name(m_account->userID);
    if (!m_fair.Guild().IsEmpty()) m_leftGuilds[m_fair.Guild()] = {m_friends, m_fair, m_board, m_yard};
    if (const auto known = m_leftGuilds.find(guild); known != m_leftGuilds.end() && !isNew) {
        std::tie(m_friends, m_fair, m_board, m_yard) = known->second;
        m_board.Log(GuildBoard::kJoined, {name}, NowMS() / 1000);
    } else {
        m_yard = {};
        m_yard.Furnish(guild, isNew);
        m_board.Begin(guild, MemberNow(), name, NowMS() / 1000, m_language);
        m_friends.Meet(guild, m_account->userID, NowMS() / 1000);
        m_fair.Open(guild, MemberNow(), Time(), m_language);
    }
    m_field->Show(m_yard.OnTheMap());
    m_field->Harvest(m_yard.Harvested());
    joined.GuildInfo = GuildNow();
    joined.GuildMember = MeetMembers();
    m_hasHeardOfGuild = true;
    const auto missions = m_missions.Do(EnumMissionCategory::GuildJoin, 0);
    std::vector<Answer> answers{
        Make(joined),
        Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = missions}),
        Make(answer::GS_GUILD_FESTIVAL_ASSET_NFY{.Assets = m_fair.Assets()}),
        Make(m_yard.RebuildPoints(GameTimeMS() / 1000)),
        Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(), .FieldObjects = m_yard.OnTheMap()}),
        TellPlace(GuildYard::kMine),
        Changed({.Assets = Supplies()})};  // this guild may not have invited him to its land
    // The raid of the guild that he has left goes on without him.
    if (const auto gone = m_field->Vanish(); !gone.empty()) answers.push_back(TellGone(gone));
    return answers;
}
std::vector<Answer> GameAnswers::TakeIn(const Person& person) {
    const auto member = m_guilds.TakeIn(person.Tell());
    const auto log = m_board.Log(GuildBoard::kJoined, {std::string(person.name)}, NowMS() / 1000);
    return {Make(answer::GS_GUILD_MEMBER_NFY{.GuildID = m_guilds.OfPlayer(), .GuildMemberInfo = member}),
            Make(answer::GS_GUILD_LOG_NFY{.Log = log}), Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow()})};
}
std::vector<Answer> GameAnswers::AnswerInvitation(const Person& person) {
    const auto write = [&](std::string_view english) {
        return Make(m_post->BringFrom(person.id, person.name, InLanguage(m_language, english), NowMS() / 1000));
    };
    constexpr int kModest = 4;  // the level up to which they come
    const auto member = m_guilds.Of(person.id);
    if (member && member->guild.GuildID == m_guilds.OfPlayer()) {
        return {write("Thank you, but I am in your guild already.")};
    }
    if (member || person.level > kModest) {
        return {write("Thank you for inviting me, but I have other plans.")};
    }
    std::vector<Answer> answers = TakeIn(person);
    if (const auto application = m_board.Settle(person.id)) {
        answers.push_back(Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application, .Remove = 1}));
    }
    answers.push_back(write("Thank you for inviting me. I have joined your guild."));
    return answers;
}
answer::INFO_GUILD_BASE GameAnswers::Read(answer::INFO_GUILD_BASE guild) const {
    const bool isOthers = !MembersOf(static_cast<int>(ObjID(guild.GuildID).DatabaseID())).empty();
    if (isOthers) guild.Description = InLanguage(m_language, "Be kind");
    return guild;
}
answer::INFO_GUILD GameAnswers::GuildNow() const {
    answer::INFO_GUILD guild = m_guilds.Guild();
    m_yard.Describe(guild, NowMS() / 1000);
    if (m_field->IsAtWar()) guild.Mines.clear();
    const auto points = m_yard.RebuildPoints(GameTimeMS() / 1000);
    answer::INFO_GUILD_BASE base = Read(*guild.GuildBase.Get());
    base.RebuildPoint = points.RebuildPoint;
    base.RebuildPointTime = points.RebuildPointTime;
    base.MasterName = Know(static_cast<std::int64_t>(ObjID(base.MasterID).DatabaseID())).Name;
    base.BattlePower = 0;
    for (const auto& member : MembersNow()) {
        base.BattlePower = base.BattlePower + member.UserInfo.Get()->BattlePower;
    }
    guild.GuildBase = base;
    m_friends.Describe(guild, m_guilds.Members(), GameTimeMS(), m_field->IsAtWar());
    m_board.Describe(guild);
    m_fair.Describe(guild);
    return guild;
}
Answer GameAnswers::RaiseGuild(std::int64_t given, EnumResourcePoint coins) {
    constexpr std::int64_t kForCoin = 20;
    m_guilds.Earn(given);
    m_guildMarket.Earn(coins, given / kForCoin, Today());
    return Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow()});
}
std::vector<answer::INFO_GUILD_LIST> GameAnswers::ListGuilds(std::string_view word) const {
    auto list = m_guilds.List(word);
    for (answer::INFO_GUILD_LIST& each : list) {
        if (ObjID(each.GuildID) != m_guilds.OfPlayer()) continue;  // else it has no member but its own
        const answer::INFO_GUILD_BASE his = *GuildNow().GuildBase.Get();
        each.BattlePower = his.BattlePower;
        each.MemberCount = his.MemberCount;
    }
    return list;
}
// Others take some minutes off in each hour, one after the other.
static bool IsAway(std::int64_t userID, std::int64_t minute) {
    constexpr std::int64_t kApart = 25, kHour = 60, kAway = 10;
    return (minute + userID * kApart) % kHour < kAway;
}
void GameAnswers::TellWhoComes(std::vector<Answer>& answers) {
    if (const std::int64_t now = NowMS() / 1000; m_arena.IsOfferOver(now)) answers.push_back(Make(m_arena.Offer(now)));
    auto found = m_grounds.Found(GameTimeMS());
    const ObjID isThere = found.empty() ? ObjID() : ObjID(found.front().ObjID);
    if (const ObjID before = std::exchange(m_toldFound, isThere); before != isThere) {
        if (!before.IsEmpty()) found.push_back(Grounds::Gone(before));
        for (const auto type : {EnumEmotionType::Animal, EnumEmotionType::Bomb}) {
            answers.push_back(
                Make(answer::GS_USER_EMOTION_UPDATE_NFY{.EmotionType = static_cast<int>(type), .Emotion = found}));
        }
    }
    if (m_guilds.HasPlayer()) {
        for (const auto& member : MembersNow()) {
            const std::int64_t userID = member.UserInfo.Get()->UserID;
            if (member.LoginStatus == 0 && m_away.insert(userID).second)
                answers.push_back(Make(answer::GS_GUILD_MEMBER_LOGOUT_NFY{.GuildMember = member}));
            if (member.LoginStatus != 0 && m_away.erase(userID) > 0)
                answers.push_back(Make(answer::GS_GUILD_MEMBER_LOGIN_NFY{.GuildMember = member}));
        }
        return;
    }
    // Who has had no guild in his first hour hears of one at each login, until he has looked at it or said no.
    constexpr std::int64_t kAlone = 60 * 60 * 1'000;
    const bool isAlone = m_guilds.Applied().empty() && NowMS() - m_firstTime >= kAlone;
    if (!isAlone || m_hasHeardOfGuild || std::exchange(m_isProposed, true)) return;
    const auto guild = Read(m_guilds.Describe(ObjID(EnumCategory::Guild, 0, kOpenDoor)));
    answers.push_back(Make(answer::GS_USER_RECOMMEND_GUILD_NFY{.GuildID = guild.GuildID,
                                                               .Name = guild.Name,
                                                               .NickName = guild.NickName,
                                                               .Description = guild.Description,
                                                               .Mark = guild.Mark,
                                                               .MemberCount = guild.MemberCount,
                                                               .MemberCap = guild.MemberCap}));
}
void GameAnswers::TellHelp(std::vector<Answer>& answers) {
    if (!m_guilds.HasPlayer()) return;
    const std::int64_t before = std::exchange(m_toldWorks, GameTimeMS());
    if (before / GuildFriends::kWorkMS != m_toldWorks / GuildFriends::kWorkMS) {
        answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY over;
        for (const auto& work : m_friends.ToHelp(m_guilds.Members(), before))
            over.WorkerTaskID.push_back(work.TimedTask[0].TaskUID);
        answers.push_back(Make(over));
        answers.push_back(
            Make(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = m_friends.ToHelp(m_guilds.Members(), m_toldWorks)}));
    }
    const std::vector<std::int64_t> works = m_friends.Asked();
    if (works.empty()) return;
    std::vector<std::int64_t> there;
    for (const auto& member : MembersNow()) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        if (member.LoginStatus != 0 && userID != m_account->userID) there.push_back(userID);
    }
    for (const std::int64_t task : works) {
        answer::INFO_TIMEDTASK* const work = FindWork(task);
        if (!work || work->EndTime <= GameTimeMS()) {
            m_friends.Forget(task);
            answers.push_back(Make(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = {task}}));
        } else if (const auto helper = m_friends.NextHelper(task, there, GameTimeMS())) {
            const auto& told = m_friends.Help(*work, *helper, GameTimeMS());
            answers.push_back(Make(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = {told}}));
            answers.push_back(Make(answer::GS_GUILD_HELP_MEMBER_NFY{.UserID = *helper}));
            answers.push_back(Changed({.TimedTask = {*work}}));
        }
    }
}
std::vector<answer::INFO_GUILD_MEMBER> GameAnswers::MembersNow() const {
    auto members = m_guilds.Members();
    for (auto& member : members) Complete(member);
    return members;
}
std::vector<answer::INFO_GUILD_MEMBER> GameAnswers::MeetMembers() {
    auto members = MembersNow();
    m_toldWorks = GameTimeMS();
    m_away.clear();
    for (const auto& member : members) {
        if (member.LoginStatus == 0) m_away.insert(member.UserInfo.Get()->UserID);
    }
    return members;
}
void GameAnswers::Complete(answer::INFO_GUILD_MEMBER& member) const {
    m_fair.Complete(member);
    const std::int64_t userID = m_account->userID, now = NowMS() / 1000;
    if (const std::int64_t other = member.UserInfo.Get()->UserID; other != userID) {
        const Muster& caller = m_field->Caller();
        const bool leads = other == caller.Friend() && caller.March();
        member.LoginStatus = leads || !IsAway(other, now / 60);
        return;
    }
    member.UserInfo = Know(userID);
    const auto defense = m_yard.DefensePoints(userID, now);
    member.InvaderDefDaily = defense.InvaderDefDaily;
    member.InvaderDefBeginTime = defense.InvaderDefBeginTime;
    const auto raid = m_yard.Points(userID);
    member.SupportAssetPoint = m_friends.Given();
    member.RaidPoint = raid.RaidPoint;
    member.RaidReward = raid.RaidReward;
    member.RaidBeginTime = raid.RaidBeginTime;
    const std::int64_t gameTime = GameTimeMS() / 1000;
    member.Properties = R"({"LabBonus":)" + m_friends.forResearch.Tell(gameTime) + R"(,"BuildBonus":)" +
                        m_friends.forBuildings.Tell(gameTime) + "}";
}
answer::INFO_GUILD_MEMBER GameAnswers::MemberNow() const {  // the player, with all that he has there
    answer::INFO_GUILD_MEMBER me = m_guilds.Player();
    Complete(me);
    return me;
}
Answer GameAnswers::TellMember() const {  // what has changed of him
    return Make(answer::GS_GUILD_MEMBER_NFY{.GuildID = m_fair.Guild(), .GuildMemberInfo = MemberNow()});
}
// Gifts and the festival
void GameAnswers::TellCelebrated(std::vector<Answer>& answers) {
    answers.push_back(Make(answer::GS_GUILD_FESTIVAL_BASE_NFY{.Base = m_fair.Festival()}));
    answers.push_back(TellMember());
    answers.push_back(Make(answer::GS_GUILD_LOG_NFY{
        .Log = m_board.Log(GuildBoard::kCelebrated, {Name(m_account->userID)}, NowMS() / 1000)}));
}
std::vector<Answer> GameAnswers::FairAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    const auto tellGems = [&] { return Make(answer::GS_GEM_REFRESH_NFY{.CurCoin = m_world.payments.Coins(userID)}); };
    const auto tellItems = [&] { return Changed({.Items = Belongings()}); };
    switch (request) {
        case ePACKET_ID::GS_GUILD_GIFT_REWARD_REQ: {
            const auto taken = m_fair.Take(*Open<proto::GS_GUILD_GIFT_REWARD_REQ>(message));
            for (const ObjID& reward : taken.RewardItem) Give(reward);
            return {TellMember(), Make(taken), Make(m_fair.TellBox()), tellItems()};
        }
        case ePACKET_ID::GS_GUILD_GIFT_DELETE_REQ:
            return {Make(m_fair.Delete(Open<proto::GS_GUILD_GIFT_DELETE_REQ>(message)->Tab()))};
        case ePACKET_ID::GS_GUILD_GIFTBOX_REWARD_REQ: {
            const auto opened = m_fair.OpenBox();
            if (!opened) return Refuse(request, true);
            for (const ObjID& reward : opened->Rewards) Give(reward);
            return {Make(*opened), Changed({.Assets = Supplies(), .Items = Belongings()})};
        }
        case ePACKET_ID::GS_GUILD_USE_BULLET_POINT_REQ:
            return {Make(m_fair.Shoot(Open<proto::GS_GUILD_USE_BULLET_POINT_REQ>(message)->BulletPoint()))};
        case ePACKET_ID::GS_USER_PACKAGE_LOCALIZATION_REQ:
            return {Make(answer::GS_USER_PACKAGE_LOCALIZATION_ACK{})};
        case ePACKET_ID::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ: {
            const int slot = Open<proto::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ>(message)->SlotNumber();
            const bool hasDone = m_fair.HasDone();
            const auto changed = m_fair.Start(slot, Name(userID), Time());
            if (!changed) return Refuse(request, true);
            std::vector<Answer> answers{
                Make(answer::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK{.SlotNumber = slot, .Mission = *changed}),
                Make(answer::GS_GUILD_FESTIVAL_ASSET_NFY{.Assets = m_fair.Assets()})};
            if (hasDone) TellCelebrated(answers);
            return answers;
        }
        case ePACKET_ID::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ: {
            const int slot = Open<proto::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ>(message)->SlotNumber();
            const auto changed = m_fair.GiveUp(slot, Time());
            if (!changed) return Refuse(request, true);
            return {Make(answer::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK{.SlotNumber = slot, .Mission = *changed})};
        }
        case ePACKET_ID::GS_GUILD_FESTIVAL_MISSION_REMOVE_REQ: {
            const int slot = Open<proto::GS_GUILD_FESTIVAL_MISSION_REMOVE_REQ>(message)->SlotNumber();
            const auto changed = m_fair.Remove(slot, Time());
            if (!changed) return Refuse(request, true);
            return {Make(answer::GS_GUILD_FESTIVAL_MISSION_REMOVE_ACK{.SlotNumber = slot, .Mission = *changed})};
        }
        case ePACKET_ID::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ:
            if (!m_fair.CanCharge() || !PayCoins("festival.try")) return Refuse(request, true);
            m_fair.Charge();
            return {Make(answer::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_ACK{.Asset = m_fair.Assets()}), tellGems()};
        case ePACKET_ID::GS_GUILD_FESTIVAL_RANK_REWARD_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_FESTIVAL_RANK_REWARD_REQ>(message);
            const auto choice = GuildFair::RewardsOf(asked.Rank());
            const auto reward =
                std::ranges::find(choice, int{asked.SelectIndex()}, &std::pair<const int, ObjID>::first);
            if (reward == choice.end() || !m_fair.RewardRank(asked.Rank())) return Refuse(request, true);
            Give(reward->second);
            return {Make(answer::GS_GUILD_FESTIVAL_RANK_REWARD_ACK{
                        .Rank = asked.Rank(), .Reward = reward->second, .Member = MemberNow()}),
                    tellItems()};
        }
        case ePACKET_ID::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ: {
            const int rank = Open<proto::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ>(message)->Rank();
            if (!m_fair.CanReward(rank) || !PayCoins("festival.rank")) return Refuse(request, true);
            m_fair.RewardRank(rank);
            answer::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_ACK taken{.Rank = rank, .Member = MemberNow()};
            for (const auto& [index, reward] : GuildFair::RewardsOf(rank)) {
                Give(reward);
                taken.Reward.push_back(reward);
            }
            return {Make(taken), tellItems(), tellGems()};
        }
        case ePACKET_ID::GS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ: {
            const std::int64_t kind = Open<proto::GS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ>(message)->KIND();
            if (!m_fair.RewardPoints(kind)) return Refuse(request, true);
            const auto row = SampleRowOf("COMMON_GUILD_FESTIVAL_INFO", "[USER_REWARD]", {{"KIND", kind}});
            for (const ObjID& reward : row->Things("Rewards")) Give(reward);
            return {Make(answer::GS_GUILD_FESTIVAL_USER_POINT_REWARD_ACK{
                        .PointReward = answer::INFO_GUILD_FESTIVAL_USER_POINT_REWARD{.RewardKIND = kind}}),
                    tellItems()};
        }
        default:
            return BaseAnswers(request, message);
    }
}
// Once more members have come by than before, on a day.
std::vector<Answer> GameAnswers::RewardAttendance(int before) {
    std::vector<Answer> mails;
    const std::int64_t now = NowMS() / 1000;
    const int present = m_guilds.Present(now);
    for (const SampleRow& step : SampleRows("COMMON_GUILD_INFO", "[ATTENDREWARD]")) {
        if (step.Number("Count") <= before || step.Number("Count") > present) continue;
        mails.push_back(Make(m_post->Bring({.category = EnumMailCategory::Alarm,
                                            .type = EnumMail::GuildAttendanceReward,
                                            .title = "MAIL_ATTENDANCE",
                                            .contents = "MAIL_ATTENDANCE_TEXT",
                                            .rewards = ContentsOfPackage(step.Number("Reward"))},
                                           now)));
    }
    return mails;
}
// What members read and decide.
std::vector<Answer> GameAnswers::BoardAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t now = NowMS() / 1000;
    switch (request) {
        case ePACKET_ID::GS_GUILD_NOTICE_INFO_REQ:
            return {Make(answer::GS_GUILD_NOTICE_INFO_ACK{.Notice = m_board.Notices()})};
        case ePACKET_ID::GS_GUILD_NOTICE_CREATE_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_NOTICE_CREATE_REQ>(message);
            const std::string text = Util::GetString(asked.Notice());
            const auto& notice = m_board.Write(text, MemberNow(), now);
            if (asked.SetMain() != 0) m_board.SetMain(notice.NoticeID);
            std::vector answers{Make(answer::GS_GUILD_NOTICE_CREATE_ACK{.Notice = notice, .SetMain = asked.SetMain()})};
            if (asked.SendMail() != 0) answers.push_back(MailToGuild(text));
            return answers;
        }
        case ePACKET_ID::GS_GUILD_NOTICE_REMOVE_REQ: {
            const ObjID notice(Open<proto::GS_GUILD_NOTICE_REMOVE_REQ>(message)->NoticeID());
            m_board.Remove(notice);
            return {Make(answer::GS_GUILD_NOTICE_REMOVE_ACK{.NoticeID = notice})};
        }
        case ePACKET_ID::GS_GUILD_NOTICE_SET_MAIN_REQ: {
            const ObjID notice(Open<proto::GS_GUILD_NOTICE_SET_MAIN_REQ>(message)->NoticeID());
            m_board.SetMain(notice);
            return {Make(answer::GS_GUILD_NOTICE_SET_MAIN_ACK{.NoticeID = notice})};
        }
        case ePACKET_ID::GS_GUILD_LOG_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_LOG_REQ>(message);
            return {Make(answer::GS_GUILD_LOG_ACK{
                .Logs = m_board.Logs(static_cast<EnumGuildLogType>(int{asked.LogType()})), .Complete = true})};
        }
        case ePACKET_ID::GS_GUILD_RECOMMEND_USER_REQ: {
            answer::GS_GUILD_RECOMMEND_USER_ACK proposed;
            for (const Person& person : MembersOf(0)) {  // the player's guild may have taken one in
                if (person.server == 1 && !m_guilds.Of(person.id)) proposed.UserInfo.push_back(person.Tell());
            }
            return {Make(proposed)};
        }
        case ePACKET_ID::GS_GUILD_INVITE_SEND_REQ: {
            const ObjID user(Open<proto::GS_GUILD_INVITE_SEND_REQ>(message)->InviteUserID());
            m_board.Invite(static_cast<std::int64_t>(user.DatabaseID()), now);
            return {Make(answer::GS_GUILD_INVITE_SEND_ACK{
                .UserID = user, .UserName = Know(static_cast<std::int64_t>(user.DatabaseID())).Name})};
        }
        case ePACKET_ID::GS_GUILD_ACCEPT_MEMBER_REQ: {
            const auto application = m_board.Settle(Open<proto::GS_GUILD_ACCEPT_MEMBER_REQ>(message)->UserID());
            if (!application) return Refuse(request, true);
            std::vector<Answer> answers = TakeIn(KnownPerson(application->UserInfo.Get()->UserID));
            answers.insert(answers.begin(),
                           Make(answer::GS_GUILD_ACCEPT_MEMBER_ACK{.GuildMemberInfo = m_guilds.Members().back()}));
            answers.push_back(Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application, .Remove = 1}));
            return answers;
        }
        case ePACKET_ID::GS_GUILD_REFUSE_APPLY_REQ: {
            const ObjID user(Open<proto::GS_GUILD_REFUSE_APPLY_REQ>(message)->RefuseUserID());
            const auto application = m_board.Settle(static_cast<std::int64_t>(user.DatabaseID()));
            if (!application) return Refuse(request, true);
            return {Make(answer::GS_GUILD_REFUSE_APPLY_ACK{}),
                    Make(answer::GS_GUILD_APPLY_INFO_NFY{.GuildApply = *application, .Remove = 1})};
        }
        case ePACKET_ID::GS_GUILD_CHANGE_RANK_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_CHANGE_RANK_REQ>(message);
            const ObjID user(asked.UserID());
            m_guilds.SetRank(static_cast<std::int64_t>(user.DatabaseID()), asked.Rank());
            return {Make(answer::GS_GUILD_CHANGE_RANK_ACK{.UserID = user, .Rank = asked.Rank()})};
        }
        case ePACKET_ID::GS_GUILD_CHANGE_MASTER_REQ: {
            const ObjID next(Open<proto::GS_GUILD_CHANGE_MASTER_REQ>(message)->NewMasterUserID());
            if (!m_guilds.MakeMaster(static_cast<std::int64_t>(next.DatabaseID()))) return Refuse(request, true);
            return {Make(answer::GS_GUILD_CHANGE_MASTER_ACK{
                .OldMasterUserID = ObjID(EnumCategory::User, 0, m_account->userID), .NewMasterUserID = next})};
        }
        case ePACKET_ID::GS_GUILD_KICK_MEMBER_REQ: {
            const ObjID user(Open<proto::GS_GUILD_KICK_MEMBER_REQ>(message)->UserID());
            const auto userID = static_cast<std::int64_t>(user.DatabaseID());
            std::vector<std::int64_t> works;  // nobody can help him there any more
            for (const auto& worker : GuildNow().MemberWorkers) {
                if (worker.UserID == userID) works.push_back(worker.TimedTask[0].TaskUID);
            }
            const auto gone = m_guilds.PutOut(userID);
            if (!gone) return Refuse(request, true);
            return {Make(*gone), Make(answer::GS_GUILD_INFO_ACK{.GuildInfo = GuildNow()}),
                    Make(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = works})};
        }
        case ePACKET_ID::GS_GUILD_MEMBER_ATTENDANCE_REQ: {
            const int type = Open<proto::GS_GUILD_MEMBER_ATTENDANCE_REQ>(message)->Request();
            const int before = m_guilds.Present(now);
            type == static_cast<int>(EnumAttendance::Attend) ? m_guilds.Attend(now) : m_guilds.CallOthers(now);
            std::vector<Answer> answers{Make(answer::GS_GUILD_MEMBER_ATTENDANCE_ACK{.AttendanceType = type})};
            for (const auto& member : MembersNow()) {
                answers.push_back(
                    Make(answer::GS_GUILD_MEMBER_NFY{.GuildID = m_fair.Guild(), .GuildMemberInfo = member}));
            }
            for (auto& mail : RewardAttendance(before)) answers.push_back(std::move(mail));
            return answers;
        }
        case ePACKET_ID::GS_GUILD_ROLE_ASSIGN_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_ROLE_ASSIGN_REQ>(message);
            return {Make(answer::GS_GUILD_ROLE_ASSIGN_ACK{
                .RoleInfo = m_guilds.GivePost(asked.AssignKIND(), asked.AssignUID()).back()})};
        }
        case ePACKET_ID::GS_GUILD_ROLE_CHANGE_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_ROLE_CHANGE_REQ>(message);
            return {Make(answer::GS_GUILD_ROLE_CHANGE_ACK{
                .RoleInfo = m_guilds.GivePost(asked.AssignKIND(), asked.AssignUID())})};
        }
        case ePACKET_ID::GS_GUILD_ROLE_DISCHARGE_REQ: {
            const auto kind = Open<proto::GS_GUILD_ROLE_DISCHARGE_REQ>(message)->AssignKIND();
            return {Make(answer::GS_GUILD_ROLE_DISCHARGE_ACK{.RoleInfo = m_guilds.GivePost(kind, 0).back()})};
        }
        default:
            return FairAnswers(request, message);
    }
}
std::vector<Answer> GameAnswers::GuildAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t now = NowMS() / 1000;
    const auto tell = [&](Answer answer, const GuildYard::Building* changed) -> std::vector<Answer> {
        if (!changed) return Refuse(request, true);
        m_field->Show(m_yard.OnTheMap());
        const bool stands = Util::IsInField(static_cast<EnumGuildBuildingStatus>(int{changed->Status}));
        const auto status = stands ? EnumFieldObjectStatus::Normal : EnumFieldObjectStatus::Delete;
        return {std::move(answer), Make(answer::GS_GUILD_BUILDING_UPDATE_NFY{.GuildBuildings = {*changed}}),
                Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(),
                                                 .FieldObjects = {GuildYard::OnTheMap(*changed)},
                                                 .Status = static_cast<int>(status)})};
    };
    switch (request) {
        case ePACKET_ID::GS_GUILD_BUILDING_CONSTRUCT_REQ:
            return tell(Make(answer::GS_GUILD_BUILDING_CONSTRUCT_ACK{}),
                        &m_yard.Construct(*Open<proto::GS_GUILD_BUILDING_CONSTRUCT_REQ>(message)));
        case ePACKET_ID::GS_GUILD_BUILDING_REBUILD_REQ: {
            auto told = tell(Make(answer::GS_GUILD_BUILDING_REBUILD_ACK{}),
                             m_yard.Rebuild(*Open<proto::GS_GUILD_BUILDING_REBUILD_REQ>(message), GameTimeMS() / 1000));
            told.push_back(Make(m_yard.RebuildPoints(GameTimeMS() / 1000)));
            return told;
        }
        case ePACKET_ID::GS_GUILD_BUILDING_REMOVE_REQ:
            return tell(Make(answer::GS_GUILD_BUILDING_REMOVE_ACK{}),
                        m_yard.Remove(ObjID(Open<proto::GS_GUILD_BUILDING_REMOVE_REQ>(message)->GameObjID())));
        case ePACKET_ID::GS_GUILD_BUILDING_UPGRADE_REQ: {
            const auto* const building =
                m_yard.Upgrade(ObjID(Open<proto::GS_GUILD_BUILDING_UPGRADE_REQ>(message)->GameObjID()));
            if (!building) return Refuse(request, true);
            return tell(Make(answer::GS_GUILD_BUILDING_UPGRADE_ACK{.GuildBuilding = *building}), building);
        }
        case ePACKET_ID::GS_GUILD_BUILDING_CANCEL_REQ: {
            const auto* const building =
                m_yard.Cancel(ObjID(Open<proto::GS_GUILD_BUILDING_CANCEL_REQ>(message)->GameObjID()));
            if (!building) return Refuse(request, true);
            return tell(Make(answer::GS_GUILD_BUILDING_CANCEL_ACK{.GuildBuilding = *building}), building);
        }
        case ePACKET_ID::GS_GUILD_BUILDING_CONTRIBUTE_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_BUILDING_CONTRIBUTE_REQ>(message);
            const bool isFood = asked.Kind() == static_cast<std::int64_t>(EnumResourcePoint::Food);
            const bool hasChance = m_friends.forBuildings.Left(GameTimeMS() / 1000) > 0;
            if (!isFood || !hasChance || asked.Amount() < 1 || !CanPay({.food = asked.Amount()})) {
                return Refuse(request, true);
            }
            const auto* const building = m_yard.Give(ObjID(asked.BuildingID()), asked.Amount());
            if (!building) return Refuse(request, true);
            Pay({.food = asked.Amount()});
            m_friends.forBuildings.Take(GameTimeMS() / 1000);
            auto told = tell(
                Make(answer::GS_GUILD_BUILDING_CONTRIBUTE_ACK{.Member = MemberNow(), .Building = *building}), building);
            told.push_back(RaiseGuild(asked.Amount(), EnumResourcePoint::GuildCoinAmountBuild));
            told.push_back(Changed({.Assets = Supplies()}));
            const bool isWall = building->BuildingID.KIND() == static_cast<std::uint64_t>(EnumGuildBuildingKind::Wall);
            if (isWall && building->Status == static_cast<int>(EnumGuildBuildingStatus::Active)) {
                const std::string place = *Format("({0},{1})", int{building->PosX}, int{building->PosY});
                const auto log = m_board.Log(GuildBoard::kBuilt, {Name(m_account->userID), place}, now);
                told.push_back(Make(answer::GS_GUILD_LOG_NFY{.Log = log}));
            }
            return told;
        }
        case ePACKET_ID::GS_FIELD_TASK_RALLY_INFO_REQ:
            return {Make(m_field->Rally(ObjID(Open<proto::GS_FIELD_TASK_RALLY_INFO_REQ>(message)->FieldTaskID()),
                                        CastleLevel()))};
        case ePACKET_ID::GS_FIELD_TASK_RALLY_START_REQ: {
            const auto marches = m_field->StartRally(GameTimeMS());
            if (marches.empty()) return Refuse(request, true);
            return {Make(answer::GS_FIELD_TASK_RALLY_START_ACK{.FieldTaskID = marches[0].GameObjID}), Tell(marches[0]),
                    Tell(marches[1])};
        }
        case ePACKET_ID::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ:
            return {Make(m_field->Helpers(
                ObjID(Open<proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ>(message)->GameObjID()), HelpInFight()))};
        case ePACKET_ID::GS_GUILD_RESEARCH_OPEN_REQ:
            if (!m_friends.Begin(*Open<proto::GS_GUILD_RESEARCH_OPEN_REQ>(message), m_field->IsAtWar())) {
                return {Refusal(ePACKET_ID::GS_GUILD_RESEARCH_OPEN_ACK,
                                static_cast<int>(proto::Error::E_BUILDING_REQUIREMENTS))};
            }
            return {Make(answer::GS_GUILD_RESEARCH_OPEN_ACK{.GuildResearch = m_friends.Research(m_field->IsAtWar())})};
        case ePACKET_ID::GS_GUILD_RESEARCH_CONTRIBUTE_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_RESEARCH_CONTRIBUTE_REQ>(message);
            const bool isFood = asked.AssetKind() == static_cast<std::int64_t>(EnumResourcePoint::Food);
            const bool hasChance = m_friends.forResearch.Left(GameTimeMS() / 1000) > 0;
            const bool isGiven = isFood && hasChance && asked.AssetAmount() > 0 &&
                                 m_barrack.Food().Value >= asked.AssetAmount() &&
                                 m_friends.Give(asked.Kind(), asked.AssetAmount(), m_field->IsAtWar());
            if (!isGiven) return Refuse(request, true);
            Pay({.food = asked.AssetAmount()});
            m_friends.forResearch.Take(GameTimeMS() / 1000);
            return {Make(answer::GS_GUILD_RESEARCH_CONTRIBUTE_ACK{
                        .GuildMember = MemberNow(), .GuildResearch = m_friends.Research(m_field->IsAtWar())}),
                    RaiseGuild(asked.AssetAmount(), EnumResourcePoint::GuildCoinAmountLab),
                    Changed({.Assets = Supplies()})};
        }
        case ePACKET_ID::GS_GUILD_HELP_MEMBER_REQ: {
            const auto& tasks = Open<proto::GS_GUILD_HELP_MEMBER_REQ>(message)->TaskUIDs();
            const std::vector<std::int64_t> helped(tasks.begin(), tasks.end());
            const int count = m_friends.Help(helped, m_guilds.Members());
            std::vector<Answer> answers{Make(answer::GS_GUILD_HELP_MEMBER_ACK{.WorkerIDs = helped}),
                                        Make(answer::GS_GUILD_MEMBER_WORKERS_DELETE_NFY{.WorkerTaskID = helped})};
            TellMoved(answers, m_missions.Do(EnumMissionCategory::GuildHelpTask, 0, count));
            return answers;
        }
        case ePACKET_ID::GS_GUILD_MEMBER_DEPOT_INFO_REQ:
            return {Make(m_friends.Depots(m_guilds.Members()))};
        case ePACKET_ID::GS_GUILD_SUPPORT_ASSET_REQ: {
            Price sent;
            for (const ObjID asset : Open<proto::GS_GUILD_SUPPORT_ASSET_REQ>(message)->SupportAsset()) {
                if (asset.Value1() < 0) return Refuse(request, true);
                if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Food)) sent.food += asset.Value1();
                if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Oil)) sent.oil += asset.Value1();
                if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Iron)) sent.iron += asset.Value1();
                if (asset.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Dollar))
                    sent.dollars += asset.Value1();
            }
            if (!Pay(sent)) return Refuse(request, true);
            const auto& asked = *Open<proto::GS_GUILD_SUPPORT_ASSET_REQ>(message);
            const auto& gift = m_friends.Send(asked, now);
            return {
                Tell(m_field->Carry(asked, GameTimeMS())), Make(answer::GS_GUILD_SUPPORT_ASSET_ACK{}),
                Make(answer::GS_GUILD_SUPPORT_ASSET_NFY{.SupportAsset = {gift}}),
                Make(answer::GS_GUILD_SUPPORT_ASSET_POINT_NFY{
                    .SenderID = ObjID(EnumCategory::User, 0, m_account->userID), .SupportPoint = m_friends.Given()}),
                Changed({.Assets = Supplies()})};
        }
        case ePACKET_ID::GS_GUILD_SUPPORT_ASSET_ASSIGN_REQ: {
            const auto taken = m_friends.Take();
            if (!taken) return Refuse(request, true);
            m_barrack.AddFood(GuildFriends::kFood);
            return {Make(answer::GS_GUILD_SUPPORT_ASSET_ASSIGN_ACK{.GuildSupportAsset = *taken}),
                    Changed({.Assets = Supplies()})};
        }
        case ePACKET_ID::GS_GUILD_INVADER_EVENT_START_REQ: {
            const auto kind = static_cast<EnumGuildInvaderEventKind>(
                Open<proto::GS_GUILD_INVADER_EVENT_START_REQ>(message)->EventKIND());
            const auto event = m_yard.Start(kind, now, GameTimeMS());
            if (!event) return Refuse(request, true);
            std::vector<Answer> answers{
                Make(answer::GS_GUILD_INVADER_EVENT_START_ACK{.InvaderEvent = *event}),
                Make(answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY{
                    .NoticeType = static_cast<int>(EnumGuildInvaderEventNoticeType::EventStart),
                    .EventID = event->EventID}),
                Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {m_yard.Points(m_account->userID)}})};
            if (kind != EnumGuildInvaderEventKind::Raid) return answers;
            const auto come = m_field->Summon(m_guilds.Guild().GuildBase.Get()->GuildID);
            answer::GS_GUILD_RAID_SUMMON_NFY summoned{.EndTime = std::int64_t{event->EndTime}};
            for (const auto& monster : come) summoned.MonsterID.push_back(monster.GameObjID);
            answers.push_back(Make(summoned));
            answers.push_back(Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(), .FieldObjects = come}));
            return answers;
        }
        case ePACKET_ID::GS_GUILD_INVADER_EVENT_REWARD_REQ: {
            auto reward = m_yard.Reward(now);
            if (!reward) return Refuse(request, true);
            for (const auto& [section, kind] : {std::pair("[RAID]", std::int64_t{reward->RaidRewardKIND}),
                                                {"[RAIDMEMBERREWARD]", std::int64_t{reward->RaidMemberRewardKIND}}}) {
                const auto row = SampleRowOf("COMMON_GUILD_INVADER_EVENT_INFO", section, {{"KIND", kind}});
                for (const ObjID& thing : row ? row->Things("Rewards") : std::vector<ObjID>()) Give(thing);
            }
            reward->Asset = Supplies();
            return {Make(*reward), Make(answer::GS_GUILD_INVADER_EVENT_NFY{.InvaderEvent = m_yard.Raid()}),
                    Make(answer::GS_GUILD_MEMBER_RAID_POINT_NFY{.RaidAsset = {m_yard.Points(m_account->userID)}})};
        }
        case ePACKET_ID::GS_ALLIANCE_LIST_REQ:
            return {Make(m_guilds.Alliances(Open<proto::GS_ALLIANCE_LIST_REQ>(message)->CurLayerIndex()))};
        case ePACKET_ID::GS_ALLIANCE_SEARCH_REQ: {
            const auto& asked = *Open<proto::GS_ALLIANCE_SEARCH_REQ>(message);
            return {Make(m_guilds.Find(Util::GetString(asked.SearchWord()), asked.GuildID()))};
        }
        default:
            return m_guilds.Own() ? ChangeGuild(*m_guilds.Own(), request, message) : BoardAnswers(request, message);
    }
}
std::vector<Answer> GameAnswers::ChangeGuild(answer::INFO_GUILD_BASE& guild, ePACKET_ID request,
                                             std::span<const std::uint8_t> message) {
    constexpr std::int64_t kNamePrice = 50, kMarkPrice = 20;  // as COMMON_CONST_INFO has them
    switch (request) {
        case ePACKET_ID::GS_GUILD_CHANGE_NAME_REQ:
            if (IsGuildCalled(Util::GetString(Open<proto::GS_GUILD_CHANGE_NAME_REQ>(message)->Name())))
                return {Refusal(ePACKET_ID::GS_GUILD_CHANGE_NAME_ACK, kGuildIsCalledSo)};
            if (!Pay({.gold = kNamePrice})) return Refuse(request, true);
            m_guilds.Rename(Util::GetString(Open<proto::GS_GUILD_CHANGE_NAME_REQ>(message)->Name()));
            return {Make(answer::GS_GUILD_CHANGE_NAME_ACK{.Name = guild.Name}), Changed({.Assets = Supplies()})};
        case ePACKET_ID::GS_GUILD_CHANGE_NICKNAME_REQ:
            if (IsGuildCalled(Util::GetString(Open<proto::GS_GUILD_CHANGE_NICKNAME_REQ>(message)->NickName())))
                return {Refusal(ePACKET_ID::GS_GUILD_CHANGE_NICKNAME_ACK, kGuildIsCalledSo)};
            if (!Pay({.gold = kNamePrice})) return Refuse(request, true);
            guild.NickName = Util::GetString(Open<proto::GS_GUILD_CHANGE_NICKNAME_REQ>(message)->NickName());
            return {Make(answer::GS_GUILD_CHANGE_NICKNAME_ACK{.Name = guild.NickName}),
                    Changed({.Assets = Supplies()})};
        case ePACKET_ID::GS_GUILD_CHANGE_DESC_REQ:
            guild.Description = Util::GetString(Open<proto::GS_GUILD_CHANGE_DESC_REQ>(message)->Desc());
            return {Make(answer::GS_GUILD_CHANGE_DESC_ACK{.Desc = guild.Description})};
        case ePACKET_ID::GS_GUILD_CHANGE_JOIN_OPTION_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_CHANGE_JOIN_OPTION_REQ>(message);
            guild.JoinType = asked.JoinType();
            guild.JoinLevel = asked.CastleLevel();
            guild.JoinPower = asked.BattlePower();
            return {Make(answer::GS_GUILD_CHANGE_JOIN_OPTION_ACK{
                .JoinType = guild.JoinType, .CastleLevel = guild.JoinLevel, .BattlePower = guild.JoinPower})};
        }
        case ePACKET_ID::GS_GUILD_CHANGE_LANGUAGE_REQ:
            guild.Language = Open<proto::GS_GUILD_CHANGE_LANGUAGE_REQ>(message)->Language();
            return {Make(answer::GS_GUILD_CHANGE_LANGUAGE_ACK{.Language = guild.Language})};
        case ePACKET_ID::GS_GUILD_CHANGE_NATIONALITY_REQ:
            guild.Nationality = Open<proto::GS_GUILD_CHANGE_NATIONALITY_REQ>(message)->Nationality();
            return {Make(answer::GS_GUILD_CHANGE_NATIONALITY_ACK{.Nationality = guild.Nationality})};
        case ePACKET_ID::GS_GUILD_CHANGE_RANKNAME_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_CHANGE_RANKNAME_REQ>(message);
            const std::string name = Util::GetString(asked.Name());
            m_guilds.NameRank(asked.Rank(), name);
            return {Make(answer::GS_GUILD_CHANGE_RANKNAME_ACK{.Rank = asked.Rank(), .Name = name})};
        }
        case ePACKET_ID::GS_GUILD_CHANGE_MARK_REQ: {
            const auto& asked = *Open<proto::GS_GUILD_CHANGE_MARK_REQ>(message);
            if (!Pay({.gold = kMarkPrice})) return Refuse(request, true);
            guild.Mark = Util::MakeGuildMarkValue(asked.MarkBackground(), asked.Mark());
            guild.SymbolColor = asked.SymbolColor();
            return {Make(answer::GS_GUILD_CHANGE_MARK_ACK{.Mark = guild.Mark, .SymbolColor = guild.SymbolColor}),
                    Changed({.Assets = Supplies()})};
        }
        default:
            return BoardAnswers(request, message);
    }
}

std::vector<Answer> GameAnswers::FurtherAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    const std::int64_t userID = m_account->userID;
    switch (request) {
        case ePACKET_ID::GS_SQUAD_REGISTER_REQ:
            return {{Make(m_field->Lead(*Open<proto::GS_SQUAD_REGISTER_REQ>(message)))}};
        case ePACKET_ID::GS_SQUAD_UNREGISTER_REQ:
            return {{Make(m_field->Relieve(*Open<proto::GS_SQUAD_UNREGISTER_REQ>(message)))}};
        case ePACKET_ID::GS_FIRST_CONTENTS_CLEAR_REQ:
            return {{Make(answer::GS_FIRST_CONTENTS_CLEAR_ACK{.FirstContents = m_reports.Forget()})}};
        case ePACKET_ID::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ: {
            const std::int64_t read = Open<proto::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ>(message)->ContentID();
            const EnumCategory category = ObjID(static_cast<std::uint64_t>(read)).Category();
            return {{Make(answer::GS_FIRST_CONTENTS_REPORT_CLEAR_ACK{.FirstContents = m_reports.Forget(category)})}};
        }
        case ePACKET_ID::GS_SUPPRESSION_SWEEP_REQ: {
            const auto* const asked = Open<proto::GS_SUPPRESSION_SWEEP_REQ>(message);
            const std::int64_t times = std::clamp<std::int64_t>(asked->Count(), 1, 99);
            if (!m_campaign.MaySweep(asked->Stage()) || !Pay({.oil = times * Campaign::OilFor(asked->Stage())}))
                return Refuse(request, true);
            const std::int64_t iron = times * Campaign::IronOf(asked->Stage());
            m_field->AddIron(iron);
            std::vector<Answer> answers{Make(answer::GS_SUPPRESSION_SWEEP_ACK{
                                            .Rewards = {ObjID(EnumCategory::Resource, EnumResourcePoint::Iron, iron)}}),
                                        Changed({.Assets = Supplies()})};
            CountExpeditions(answers, static_cast<int>(times));
            return answers;
        }
        case ePACKET_ID::GS_EXPLORE_CLEAR_POINT_REWARD_REQ: {
            const int step = Open<proto::GS_EXPLORE_CLEAR_POINT_REWARD_REQ>(message)->StepKind();
            const auto rewards = m_campaign.TakeReward(step);
            if (rewards.empty()) return Refuse(request, true);
            for (const ObjID& reward : rewards) Give(reward);
            return {
                {Make(answer::GS_EXPLORE_CLEAR_POINT_REWARD_ACK{.StepKind = step}), Changed({.Items = Belongings()})}};
        }
        case ePACKET_ID::GS_COMMANDER_RANK_GET_REQ: {
            std::vector<std::int32_t> ranks;
            for (int rank = 1; rank <= m_career.Rank(); ++rank) ranks.push_back(rank);
            return {{Make(
                answer::GS_COMMANDER_RANK_GET_ACK{.Rank = std::move(ranks), .PromotedTime = m_career.Promoted()})}};
        }
        case ePACKET_ID::GS_COMMANDER_PRESET_LEARN_REQ:
            if (const auto learned =
                    m_tactics.Learn(*Open<proto::GS_COMMANDER_PRESET_LEARN_REQ>(message), m_career.Level())) {
                return {{Make(*learned)}};
            }
            return Refuse(request, true);
        case ePACKET_ID::GS_COMMANDER_PRESET_INITIALIZE_REQ: {
            if (!Spend(Boosts::kCleanSheet)) return Refuse(request, true);
            auto done = m_tactics.Forget(Open<proto::GS_COMMANDER_PRESET_INITIALIZE_REQ>(message)->SlotNumb());
            done.Asset = Supplies();
            done.Item = m_boosts->Items();
            return {{Make(done)}};
        }
        case ePACKET_ID::GS_COMMANDER_MODIFY_SHAPE_REQ: {
            const int slot = Open<proto::GS_COMMANDER_MODIFY_SHAPE_REQ>(message)->CurrPreset();
            if (!m_tactics.Choose(slot)) return Refuse(request, true);
            return {{Make(answer::GS_COMMANDER_MODIFY_SHAPE_ACK{.CurrPreset = slot})}};
        }
        case ePACKET_ID::GS_VIP_DAILY_REWARD_REQ:
            return {{Make(m_profile.Reward(NowMS() / 1000, m_bag))}};
        case ePACKET_ID::GS_COMMANDER_SKIN_SELECT_REQ:
            m_profile.Wear(Open<proto::GS_COMMANDER_SKIN_SELECT_REQ>(message)->KIND());
            return {{Make(answer::GS_COMMANDER_SKIN_SELECT_ACK{.CommanderSkin = {m_profile.Worn()}})}};
        case ePACKET_ID::GS_USER_COMMANDER_INFO_REQ: {
            const std::int64_t who = Open<proto::GS_USER_COMMANDER_INFO_REQ>(message)->UserDataBaseID();
            const Person* const other = FindPerson(who);
            const auto guild = m_guilds.Of(who);
            auto shown = Profile::Show(Know(who), other ? other->hero : 1, other ? other->level : 3);
            if (guild) shown.GuildMemberRank = guild->rank;
            return {{Make(answer::GS_USER_COMMANDER_INFO_ACK{.CommanderShow = shown})}};
        }
        case ePACKET_ID::GS_PLUNDER_LABOR_REQ:
        case ePACKET_ID::GS_PLUNDER_EXPLOIT_REQ: {
            if (!m_prison.Work(GameTimeMS())) return Refuse(request, true);
            m_barrack.AddFood(static_cast<std::int64_t>(BuffsNow().Of(
                PrisonCamp::kFood, Buffs::kBuilding, EnumBuffCategory::CollectResource, EnumCategory::Prisoner)));
            const auto prisoners = m_prison.Prisoners(GameTimeMS());
            if (request == ePACKET_ID::GS_PLUNDER_EXPLOIT_REQ) {
                return {{Make(answer::GS_PLUNDER_EXPLOIT_ACK{.AtkPlunders = prisoners, .Asset = Supplies()})}};
            }
            return {{Make(answer::GS_PLUNDER_LABOR_ACK{.AtkPlunders = prisoners, .Asset = Supplies()})}};
        }
        case ePACKET_ID::GS_PLUNDER_PAROLE_REQ:
            m_prison.Release();
            return {{Make(answer::GS_PLUNDER_PAROLE_ACK{.AtkPlunders = m_prison.Prisoners(GameTimeMS())})}};
        case ePACKET_ID::GS_BUILDING_CONSTRUCT_REQ: {
            const auto built = m_fields.Build(*Open<proto::GS_BUILDING_CONSTRUCT_REQ>(message), GameTimeMS());
            if (!built) return Refuse(request, true);
            m_builder.Forget(built->BuildingID);
            return {{Make(answer::GS_BUILDING_CONSTRUCT_ACK{.BuildingID = built->BuildingID, .Building = {*built}})}};
        }
        case ePACKET_ID::GS_BUILDING_HARVEST_REQ: {
            const std::int64_t now = GameTimeMS();
            const Harvest harvest = m_fields.Reap(m_builder, now);
            const bool wantsMore = Open<proto::GS_BUILDING_HARVEST_REQ>(message)->UseAdBonus();
            const auto advert = wantsMore ? m_events.TakeDoubling() : std::nullopt;
            const int times = advert ? 2 : 1;
            m_barrack.AddFood(harvest.food * times);
            m_field->AddIron(harvest.iron * times);
            m_gifts += harvest.dollars * times;
            answer::GS_BUILDING_HARVEST_ACK answer{
                .Asset = Supplies(), .UpdateTime = now / 1'000, .UseAdBonus = advert.has_value()};
            for (const auto& field : m_fields.All(now)) answer.BuildingID.push_back(field.BuildingID);
            if (!advert) return {{Make(answer)}};
            auto adverts = m_events.Adverts();  // the client forgets all others
            adverts.push_back(*advert);
            return {Make(answer), Make(answer::GS_ADVERTISE_REFRESH_NFY{.AdvertiseReward = std::move(adverts)})};
        }
        case ePACKET_ID::GS_BUILDING_CASTLE_REPAIR_REQ:
            if (!Pay({.gold = 20})) return Refuse(request, true);  // as in COMMON_BUILDING_CASTLE_INFO
            m_isRepaired = true;
            return {{Make(answer::GS_BUILDING_CASTLE_REPAIR_ACK{.Building = {Headquarters()}, .Asset = Supplies()})}};
        case ePACKET_ID::GS_BUILDING_CASTLE_FREEREPAIR_REQ:
            m_isRepaired = true;
            return {{Make(answer::GS_BUILDING_CASTLE_FREEREPAIR_ACK{.Building = {Headquarters()}})}};
        case ePACKET_ID::GS_BUILDING_MARKET_PURCHASE_REQ: {
            const ObjID slot(Open<proto::GS_BUILDING_MARKET_PURCHASE_REQ>(message)->SlotItemID());
            const auto price = MarketHall::PriceOf(slot);
            if (!m_market.Offers(slot)) {
                auto answers = Refuse(request, true);
                if (!answers.empty()) answers.push_back(TellMarket());  // a new day may have begun
                return answers;
            }
            if (!price || !Pay(*price)) return Refuse(request, true);
            Give(MarketHall::GoodsOf(slot));
            std::vector answers{Make(answer::GS_BUILDING_MARKET_PURCHASE_ACK{
                .Asset = Supplies(), .Item = Belongings(), .SlotItem = m_market.Buy(slot)})};
            if (slot.Category<EnumSlotCategory>() == EnumSlotCategory::SuperSale) answers.push_back(TellMarket());
            return answers;
        }
        case ePACKET_ID::GS_BUILDING_MARKET_REFRESH_REQ:
            if (!Pay(m_market.PriceOfRefresh())) return Refuse(request, true);
            m_market.Refresh();
            return {{TellMarket()}};
        case ePACKET_ID::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ: {
            const auto* const asked = Open<proto::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ>(message);
            const int place = asked->ItemIndex();
            const std::int64_t content = asked->ItemContentID();
            const auto bought = m_guildMarket.Offers(place, content) ? m_guildMarket.Buy(place, content) : std::nullopt;
            if (!bought) return Refuse(request, true);
            Give(*bought);
            return {{Make(answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK{.Building = m_guildMarket.Building(),
                                                                        .Asset = Supplies(),
                                                                        .Item = Belongings(),
                                                                        .ProductIndex = place,
                                                                        .ProductContentID = content})}};
        }
        case ePACKET_ID::GS_BUILDING_GUILD_MARKET_REFRESH_REQ:
            if (!m_guildMarket.Refresh()) return Refuse(request, true);
            return {{Make(answer::GS_BUILDING_GUILD_MARKET_REFRESH_ACK{.Building = m_guildMarket.Building(),
                                                                       .Asset = {m_guildMarket.Coins()}})}};
        case ePACKET_ID::GS_GUILD_REFRESH_TIME_MARKET_REQ:
            return {{Make(answer::GS_GUILD_REFRESH_TIME_MARKET_ACK{.Building = m_guildMarket.Building()})}};
        case ePACKET_ID::GS_USER_DAILYASSET_REFRESH_REQ:
            return {{Changed({.Assets = Supplies()}), Make(answer::GS_USER_DAILYASSET_REFRESH_ACK{})}};
        case ePACKET_ID::GS_USER_PURCHASE_EVENT_REWARD_REQ: {
            const auto* const asked = Open<proto::GS_USER_PURCHASE_EVENT_REWARD_REQ>(message);
            const int package = asked->PackageKind(), step = asked->Index();
            if (!s_then) {
                const auto* const offer = std::ranges::find(kSpecialGoods, package, &Product::kind);
                const auto begin = offer == std::end(kSpecialGoods) ? 0 : BeginOfOffer(*offer, NowMS());
                if (m_world.payments.HasTakenReward(userID, package, step, begin)) return Refuse(request, true);
                m_world.payments.TakeReward(userID, package, step);
            }
            m_bag.Add(Bag::Thing::Barrel, asked->GoalValue() / 10);
            return {{Changed({.Items = m_bag.Items()}),
                     Make(answer::GS_USER_PURCHASE_EVENT_REWARD_ACK{.Index = step, .PackageKind = package})}};
        }
        case ePACKET_ID::GS_ACHIEVEMENT_REWARD_REQ: {
            const auto& asked = *Open<proto::GS_ACHIEVEMENT_REWARD_REQ>(message);
            const auto row = SampleRowOf("COMMON_ACHIEVEMENT_INFO", "[TABLE]", {{"KIND", asked.KIND()}});
            const bool isReached = row && CastleLevel() >= row->Value("Requirements", "Building.1") &&
                                   (!asked.PremiumFlags() || Has("level.pass"));
            const auto taken = isReached ? m_events.TakeLevel(asked.KIND(), asked.PremiumFlags()) : std::nullopt;
            if (!taken) return Refuse(request, true);
            for (const ObjID& reward : row->Things(asked.PremiumFlags() ? "PremiumRewards" : "Rewards")) Give(reward);
            return {{Make(answer::GS_ACHIEVEMENT_REWARD_ACK{
                .Achievement = {*taken}, .Assets = Supplies(), .Items = Belongings()})}};
        }
        case ePACKET_ID::GS_ACHIEVEHERO_REWARD_REQ: {  // nothing more for a second touch
            const std::int64_t kind = Open<proto::GS_ACHIEVEHERO_REWARD_REQ>(message)->KIND();
            for (const ObjID& reward : m_missions.RewardDeeds(kind)) Give(reward);
            std::vector<Answer> answers{Make(answer::GS_ACHIEVEHERO_REWARD_ACK{.KIND = kind, .Items = m_camp.Items()}),
                                        Changed({.Assets = Supplies()})};
            TellMoved(answers, m_missions.All());  // the button in the base goes only when it hears of missions
            return answers;
        }
        case ePACKET_ID::GS_PASS_REWARD_ALL_REQ: {
            const auto rewards = m_events.TakeNewcomerTiers(Has("newcomer.pass"), NowMS() / 1000);
            if (rewards.empty()) return Refuse(request, true);
            for (const ObjID& reward : rewards) Give(reward);
            return {{Make(answer::GS_PASS_REWARD_ALL_ACK{
                .PassReward = m_events.TakenNewcomerTiers(), .Assets = Supplies(), .Items = Belongings()})}};
        }
        case ePACKET_ID::GS_PASS_REWARD_REQ:
            if (const auto& asked = *Open<proto::GS_PASS_REWARD_REQ>(message);
                asked.ContentID() == m_events.TakenNewcomerTiers().ContentID) {
                const auto rewards = m_events.TakeNewcomerTier(asked.PassTier(), asked.IsPremium(),
                                                               Has("newcomer.pass"), NowMS() / 1000);
                if (rewards.empty()) return Refuse(request, true);
                for (const ObjID& reward : rewards) Give(reward);
                return {{Make(answer::GS_PASS_REWARD_ACK{
                    .PassReward = m_events.TakenNewcomerTiers(), .Assets = Supplies(), .Items = Belongings()})}};
            }
            if (const auto reward =
                    m_events.Reward(*Open<proto::GS_PASS_REWARD_REQ>(message), HasChallengePass(), Giver())) {
                return RewardedBy(*reward);
            }
            return RewardedBy(m_season.Reward(*Open<proto::GS_PASS_REWARD_REQ>(message), HasSeasonPass(), Giver()));
        case ePACKET_ID::GS_BATTLE_PASS_REWARD_ALL_REQ:
            return RewardedBy(m_events.RewardAll(HasChallengePass(), Giver()));
        case ePACKET_ID::GS_COMMANDER_ATTENDANCE_REWARD_REQ: {
            const auto* const asked = Open<proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ>(message);
            if (const auto reward = m_events.Reward(*asked, NowMS() / 1000, Giver())) return RewardedBy(*reward);
            return Refuse(request, true);
        }
        case ePACKET_ID::GS_ADVERTISE_REWARD_REQ: {
            const auto watched =
                m_events.Watch(*Open<proto::GS_ADVERTISE_REWARD_REQ>(message), NowMS() / 1000, Giver());
            if (!watched) return Refuse(request, true);
            return {{Changed({.Items = Belongings()}), Make(*watched)}};
        }
        case ePACKET_ID::GS_ADVERTISE_DOUBLE_REWARD_REQ: {
            const auto* const asked = Open<proto::GS_ADVERTISE_DOUBLE_REWARD_REQ>(message);
            if (const auto watched = m_events.Watch(*asked, NowMS() / 1000)) return {{Make(*watched)}};
            if (auto doubled = DoubleFirstKill(*asked); !doubled.empty()) return doubled;
            return Refuse(request, true);
        }
        case ePACKET_ID::GS_ADVERTISE_REFRESH_REQ:
            return {{Make(answer::GS_ADVERTISE_REFRESH_ACK{.Refresh = true, .AdvertiseReward = m_events.Adverts()})}};
        case ePACKET_ID::GS_ADVERTISE_REWARD_NEWMARK_REQ:
            return {{Make(answer::GS_ADVERTISE_REWARD_NEWMARK_ACK{
                .ConfirmID = ObjID(EnumAdvertiseType::DailyReward,
                                   Open<proto::GS_ADVERTISE_REWARD_NEWMARK_REQ>(message)->ConfirmedID())})}};
        case ePACKET_ID::GS_SEASON_PASS_REWARD_ALL_REQ:
            return RewardedBy(m_season.RewardAll(HasSeasonPass(), Giver()));
        case ePACKET_ID::GS_SEASON_PASS_MISSION_REWARD_REQ:
            return {{Make(m_season.Reward(*Open<proto::GS_SEASON_PASS_MISSION_REWARD_REQ>(message), HasSeasonPass(),
                                          HasSeasonPlus()))}};
        case ePACKET_ID::GS_SEASON_PASS_TIER_PURCHASE_REQ: {
            const int tiers = Open<proto::GS_SEASON_PASS_TIER_PURCHASE_REQ>(message)->TierCount();
            if (!PayCoins("season.tier", tiers)) return Refuse(request, true);
            return {{Make(m_season.Rise(tiers)),
                     Make(answer::GS_GEM_REFRESH_NFY{.CurCoin = m_world.payments.Coins(userID)})}};
        }
        case ePACKET_ID::GS_RANK_SIMPLE_REQ: {
            answer::GS_RANK_SIMPLE_ACK rankings;
            for (const std::int32_t ranking : Open<proto::GS_RANK_SIMPLE_REQ>(message)->RankKIND())
                rankings.RankInfos.push_back(StandingIn(ranking));
            return {{Make(RanksOf(userID, rankings)), Make(rankings)}};
        }
        case ePACKET_ID::GS_FIELD_SEARCH_REQ: {
            const auto* const asked = Open<proto::GS_FIELD_SEARCH_REQ>(message);
            const auto found =
                m_field->Find(static_cast<EnumCategory>(asked->Category()), static_cast<std::uint64_t>(asked->Kind()));
            if (found.empty()) {
                return {{Refusal(ePACKET_ID::GS_FIELD_SEARCH_ACK,
                                 static_cast<int>(proto::Error::E_FIELD_OBJECT_NOT_FOUND))}};
            }
            const bool isFree = m_survey.TakeSearch(GameTimeMS() / 1000);
            if (!isFree && !Pay({.gold = Survey::kPriceInGold})) return Refuse(request, true);
            return {
                {Make(answer::GS_FIELD_SEARCH_ACK{.Layer = asked->Layer(),
                                                  .PosX = m_field->Base().Pos_X,
                                                  .PosY = m_field->Base().Pos_Y,
                                                  .IsNewSearch = true,
                                                  .SearchTarget = found,
                                                  .Asset = isFree ? std::vector{m_survey.Searches()} : Supplies()})}};
        }
        case ePACKET_ID::GS_FIELD_CREATE_OUTPOST_REQ: {
            if (!Pay({.iron = FieldLife::PriceOfOutpost(1)})) return Refuse(request, true);
            const auto planned = m_field->Plan(*Open<proto::GS_FIELD_CREATE_OUTPOST_REQ>(message));
            return {{TellOutposts(), Changed({.Assets = Supplies()}),
                     Make(answer::GS_FIELD_CREATE_OUTPOST_ACK{.OutpostID = planned.GameObjID})}};
        }
        case ePACKET_ID::GS_FIELD_OUTPOST_CHANGE_NAME_REQ:
            m_field->Rename(*Open<proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ>(message));
            return {{Make(answer::GS_FIELD_OUTPOST_CHANGE_NAME_ACK{}), TellOutposts()}};
        case ePACKET_ID::GS_FIELD_USER_OUTPOST_UPGRADE_REQ: {
            const ObjID outpost(Open<proto::GS_FIELD_USER_OUTPOST_UPGRADE_REQ>(message)->TargetID()->ObjectID());
            const int level = m_field->LevelOf(outpost);
            const std::int64_t price = FieldLife::PriceOfOutpost(level + 1);
            if (level == 0 || price == 0 || !Pay({.iron = price})) return Refuse(request, true);
            m_field->Raise(outpost);
            std::vector<Answer> answers{Make(answer::GS_FIELD_USER_OUTPOST_UPGRADE_ACK{.Asset = Supplies()}),
                                        TellOutposts()};
            TellMoved(answers, m_missions.Do(EnumMissionCategory::IsleOutPostUpgrade, 0));
            return answers;
        }
        case ePACKET_ID::GS_FIELD_OUTPOST_DESTROY_REQ: {
            const auto gone = m_field->GiveUp(ObjID(Open<proto::GS_FIELD_OUTPOST_DESTROY_REQ>(message)->OutpostID()));
            if (!gone) return Refuse(request, true);
            return {{Make(answer::GS_FIELD_OUTPOST_DESTROY_ACK{}), TellGone({*gone}),
                     Changed({.Squads = m_field->Squads()})}};  // they are home
        }
        case ePACKET_ID::GS_USER_BOOKMARK_CREATE_REQ:
            return {{Make(m_survey.Keep(*Open<proto::GS_USER_BOOKMARK_CREATE_REQ>(message)))}};
        case ePACKET_ID::GS_USER_BOOKMARK_MODIFY_REQ:
            return {{Make(m_survey.Rename(*Open<proto::GS_USER_BOOKMARK_MODIFY_REQ>(message)))}};
        case ePACKET_ID::GS_USER_BOOKMARK_DELETE_REQ:
            return {{Make(m_survey.Forget(*Open<proto::GS_USER_BOOKMARK_DELETE_REQ>(message)))}};
        case ePACKET_ID::GS_RANK_LIST_REQ: {
            auto ranking = Ranking(*Open<proto::GS_RANK_LIST_REQ>(message), InRankings(), m_guilds);
            if (ranking.RankKIND == Arena::kRanking) ranking.RankInfos = InArena();
            // His own place stands beside the list, and may be known from earlier.
            return {{Make(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {StandingIn(ranking.RankKIND)}}), Make(ranking)}};
        }
        case ePACKET_ID::GS_RANK_GROUP_SERVER_LIST_REQ:
            return {{Make(answer::GS_RANK_GROUP_SERVER_LIST_ACK{.ServerID = {1}})}};
        default:
            return AccountAnswers(request, message);
    }
}

std::vector<answer::INFO_RANKING_DETAIL> GameAnswers::InArena() const {
    return m_arena.Ranking({.TargetObjID = m_account->userID,
                            .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::User),
                            .Lv = CastleLevel(),
                            .TargetName = Name(m_account->userID),
                            .CommanderRank = m_career.Rank(),
                            .ServerID = Server()});
}

answer::INFO_RANKING GameAnswers::StandingIn(std::int32_t ranking) const {
    return ranking == Arena::kRanking ? ArenaRanking() : Standing(ranking, InRankings(), m_first, m_guilds);
}
answer::INFO_RANKING GameAnswers::ArenaRanking() const {
    auto all = InArena();
    const auto me =
        std::ranges::find(all, m_account->userID, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
    const std::int32_t rank = me->Rank;
    const std::int64_t points = me->Point;
    return {.RankKIND = Arena::kRanking,
            .MyRank = rank,
            .MyOldRank = rank,
            .RankInfos = std::move(all),
            .MyRankingPoint = points};
}
// After a fight he and his opponent may have another one.
void GameAnswers::TellNewRanks(std::vector<Answer>& answers) {
    answers.push_back(Make(m_arena.Offer(NowMS() / 1000)));
    answers.push_back(Make(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {ArenaRanking()}}));
}

Ranked GameAnswers::InRankings() const {
    return {.userID = m_account->userID,
            .name = Name(m_account->userID),
            .castleLevel = CastleLevel(),
            .power = PowerNow(),
            .huntPoints = m_events.HuntPoints(),
            .hardHuntPoints = m_events.HardHuntPoints(),
            .warPoints = m_war.Points(),
            .seasonPoints = m_war.PointsOfSeason(),
            .labScore = m_forgotten.Score(),
            .shot = m_range.ShotWithGun(),
            .rank = m_career.Rank(),
            .playersBeaten = m_playersBeaten,
            .raidersBeaten = m_raidersBeaten,
            .imperialsBeaten = m_imperialsBeaten};
}

// Such a notice always tells of his rank, too, and of his last salary.
Answer GameAnswers::Changed(answer::GS_BASE_ASSET_UPDATE_NFY notice) const {
    notice.LV = m_career.Level();
    notice.Rank = m_career.Rank();
    notice.RankRewardTime = static_cast<std::uint64_t>(m_salaryTime);
    return Make(notice);
}
std::string GameAnswers::Name(std::int64_t userID) const {
    if (userID != m_account->userID) return NameOf(userID, m_world.diary);
    return m_name.empty() ? FirstNameOf(userID) : m_name;
}
answer::INFO_USER GameAnswers::Self() const {
    answer::INFO_USER self{.UserID = m_account->userID,
                           .Name = Name(m_account->userID),
                           .PresentConditionState = m_statusBoard,
                           .CommanderRank = m_career.Rank()};
    self.UseCustomPortrait = m_usesPicture;
    return self;
}
answer::INFO_USER GameAnswers::Know(std::int64_t userID) const {
    const Person* const other = FindPerson(userID);
    answer::INFO_USER user = other ? other->Tell() : answer::INFO_USER{.UserID = userID, .Name = Name(userID)};
    if (userID == m_account->userID) {
        user.HeroModelID = m_model;
        user.ImageID = m_picture;
        user.UseCustomPortrait = m_usesPicture;
        user.LV = m_career.Level();
        user.CastleLV = CastleLevel();
        user.BattlePower = PowerNow().All();
        user.CommanderRank = m_career.Rank();
    }
    if (const auto member = m_guilds.Of(userID)) {
        user.GuildID = member->guild.GuildID;
        user.GuildName = member->guild.Name;
        user.GuildNick = member->guild.NickName;
    }
    return user;
}
// His commanders, their servers, and what he tells of himself.
std::vector<Answer> GameAnswers::AccountAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    Accounts& accounts = m_world.accounts;
    const auto own = accounts.Commanders(*m_account);
    const auto isOwn = [&](std::int64_t userID) { return std::ranges::find(own, userID) != own.end(); };
    switch (request) {
        case ePACKET_ID::GS_USER_SECONDARY_LIST_REQ: {
            answer::GS_USER_SECONDARY_LIST_ACK list;
            for (const std::int64_t userID : own) {
                list.User.push_back({.UserID = userID,
                                     .ServerID = accounts.Server(userID),
                                     .Name = Name(userID),
                                     .CastleLV = LevelOfCommander(userID),
                                     .RealTimeLogout = LastSeen(userID)});
            }
            return {{Make(list)}};
        }
        case ePACKET_ID::GS_USER_SECONDARY_CREATE_REQ: {
            const std::int64_t made = own.back() + 10'000;
            accounts.Play(*m_account, made);
            return {{Make(answer::GS_USER_SECONDARY_CREATE_ACK{.UserID = made, .ServerID = Accounts::kFirstServer})}};
        }
        case ePACKET_ID::GS_USER_SECONDARY_LOGIN_REQ: {
            const std::int64_t next = Open<proto::GS_USER_SECONDARY_LOGIN_REQ>(message)->UserID();
            if (!isOwn(next)) return Refuse(request, true);
            accounts.Play(*m_account, next);
            return {{Make(answer::GS_USER_SECONDARY_LOGIN_ACK{})}};
        }
        case ePACKET_ID::GS_USER_DELETE_DEL_REQ: {
            const std::int64_t gone = Open<proto::GS_USER_DELETE_DEL_REQ>(message)->UserID();
            if (!isOwn(gone) || gone == m_account->userID) return Refuse(request, true);
            accounts.Dismiss(*m_account, gone);
            return {{Make(answer::GS_USER_DELETE_DEL_ACK{.UserID = gone})}};
        }
        case ePACKET_ID::GS_ACCOUNT_LEAVE_REQ:  // after some days, in which he may come back
            return {{Make(answer::GS_ACCOUNT_LEAVE_ACK{.LeaveCount = 1})}};
        case ePACKET_ID::GS_ACCOUNT_LINK_INFO_REQ: {
            const std::string text = Util::GetString(Open<proto::GS_ACCOUNT_LINK_INFO_REQ>(message)->AccountID());
            const auto accountNo = ParseNumber<std::int64_t>(text);
            if (!accountNo) return Refuse(request, true);
            const std::int64_t other = accounts.Playing({*accountNo, *accountNo});
            return {{Make(answer::GS_ACCOUNT_LINK_INFO_ACK{
                .Name = Name(other), .ImageID = 1, .ServerID = accounts.Server(other)})}};
        }
        case ePACKET_ID::GS_SERVER_LIST_REQ: {
            answer::GS_SERVER_LIST_ACK list;
            for (const int server : {1, Accounts::kWarServer, kYoungServer, 4}) {
                const std::int64_t birth = server == kYoungServer ? NowMS() / 1000 - 3 * 24 * 60 * 60 : kCreateTime;
                list.ServerInfos.push_back({.ServerID = server, .Birthday = birth, .TopCastleLV = 9, .Visible = 1});
            }
            return {{Make(list)}};
        }
        case ePACKET_ID::GS_TRANS_SERVER_VERIFY_REQ: {  // he is too strong for the young one
            const int server = Open<proto::GS_TRANS_SERVER_VERIFY_REQ>(message)->TargerServID();
            const auto verdict =
                server == kYoungServer ? proto::Error::E_TRANS_SERVER_FAIL_BATTLEPOWER : proto::Error::E_SUCCCEED;
            return {{Make(answer::GS_TRANS_SERVER_VERIFY_ACK{
                .Error = static_cast<int>(verdict), .Desc = R"({"Base":2})", .TargerServID = server})}};
        }
        case ePACKET_ID::GS_TRANS_SERVER_DIRECT_REQ:  // such an error without a number means that it is done
            if (kMove * (accounts.Moves(m_account->userID) + 1) > kPassports) return Refuse(request, true);
            accounts.Move(m_account->userID, Open<proto::GS_TRANS_SERVER_DIRECT_REQ>(message)->TargerServID());
            return {{Refusal(ePACKET_ID::GS_TRANS_SERVER_DIRECT_ACK, 0)}};
        case ePACKET_ID::GS_USER_LANGUAGE_UPDATE_REQ:
            m_language = Open<proto::GS_USER_LANGUAGE_UPDATE_REQ>(message)->Language();
            return {Make(answer::GS_USER_LANGUAGE_UPDATE_ACK{.Language = m_language}),
                    Make(answer::GS_SERVER_NOTICE_UPDATE_NFY{.NoticeInfos = {Greeting(m_language, m_beginsAnew)}})};
        case ePACKET_ID::GS_USER_OPINION_REQ:
            return {{Make(answer::GS_USER_OPINION_ACK{})}};
        case ePACKET_ID::GS_COMMANDER_RANK_REWARD_REQ: {
            if (m_salaryTime / kDay == Today()) return Refuse(request, true);
            m_salaryTime = NowMS() / 1000;
            m_gifts += m_career.Salary();
            return {{Make(answer::GS_COMMANDER_RANK_REWARD_ACK{.Assets = Supplies()}), Changed({})}};
        }
        case ePACKET_ID::GS_USER_MODEL_UPDATE_REQ:
            m_model = Open<proto::GS_USER_MODEL_UPDATE_REQ>(message)->ModelID();
            return {{Make(answer::GS_USER_MODEL_UPDATE_ACK{.User = {{.HeroModelID = m_model}}})}};
        case ePACKET_ID::GS_USER_FIND_NAME_REQ: {
            answer::GS_USER_FIND_NAME_ACK found;
            const Person* const person =
                FindPerson(Util::GetString(Open<proto::GS_USER_FIND_NAME_REQ>(message)->Name()));
            if (person) found.User = {person->Tell()};
            return {{Make(found)}};
        }
        case ePACKET_ID::GS_USER_NAME_UPDATE_REQ: {
            const std::string name = Util::GetString(Open<proto::GS_USER_NAME_UPDATE_REQ>(message)->Name());
            if (FindPerson(name)) {  // mails go by name
                return {{Refusal(ePACKET_ID::GS_USER_NAME_UPDATE_ACK,
                                 static_cast<int>(proto::Error::E_LOGIN_BANNED_NAME))}};
            }
            if (!Pay({.gold = 30})) return Refuse(request, true);  // as in COMMON_ITEM_TICKET_INFO
            m_name = name;
            std::vector<Answer> answers{Changed({.Assets = Supplies()}),
                                        Make(answer::GS_USER_NAME_UPDATE_ACK{.User = {Self()}})};
            IntroducePlayer();
            for (const auto& march : m_field->RenameMarches()) answers.push_back(Tell(march));
            if (!m_guilds.HasPlayer()) return answers;
            answers.push_back(TellMember());
            answers.push_back(Make(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = m_friends.Rename(name)}));
            return answers;
        }
        default:
            return GuildAnswers(request, message);
    }
}

template <class ID>
Answer GameAnswers::Result(const ID& march, bool isWon, std::int64_t checkSum) {
    if (m_arena.IsFighting(march)) return Make(m_arena.End(isWon, checkSum, NowMS() / 1000));
    const bool isOfMarch = m_field->IsFighting(ObjID(march));
    const bool isPractice = !isOfMarch && ObjID(march) != Campaign::kBattle && ObjID(march) != ForgottenLab::kBattle;
    answer::INFO_FIELD_BATTLE_RESULT result{
        .FieldTaskID = march,
        .WinSide = isWon ? 1 : 2,
        .TeamSide = 1,
        .UserID = ObjID(0, m_account->userID),
        .Squads = {{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 1), .LV = 3}},
                    .Units = {{.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 1)),
                               .Count = 10}}}},  // the battles that are shown cost none of his
        .ClearGrade = isWon ? 3 : 0,
        .RemainHP = {0, 90}};
    const bool isRepeated = ObjID(march) == ForgottenLab::kBattle && m_forgotten.IsCleared(m_forgotten.Stage());
    if (isOfMarch) {
        auto outcome = Outcome(ObjID(march), Muster::kTarget, isWon);
        outcome.UserID = result.UserID;
        outcome.Squads = m_field->SquadsOf(ObjID(march));
        const bool costs = !isWon || m_field->WillBeNarrow(ObjID(march));
        for (auto& squad : outcome.Squads) {
            for (auto& unit : squad.Units) {
                const int lost = costs ? Fallen(unit.Count, isWon ? 1 : 0) : 0;
                unit.Properties = FateOf(unit, isWon ? lost : int{unit.Count}, lost);
            }
        }
        outcome.ClearGrade = result.ClearGrade;
        outcome.RemainHP = result.RemainHP;
        if (isWon) outcome.RepeatReward = SpoilsOf(Muster::kTarget, 1);  // his squads bring them at once
        result = std::move(outcome);
    }
    if (isWon && !isPractice && !isOfMarch && !isRepeated) {
        result.RepeatReward = ObjID(march) == ForgottenLab::kBattle
                                  ? m_forgotten.Spoils()
                                  : std::vector{ObjID(EnumCategory::Resource, EnumResourcePoint::Iron,
                                                      Campaign::IronOf(m_campaign.Stage()))};
        for (const ObjID& thing : result.RepeatReward) Give(thing);
    }
    if (isPractice && isWon && !std::exchange(m_hasPractised, true)) {
        const ObjID enemy = SampleBattle().monster;
        result.FirstContents = m_reports.Of(enemy).value_or(
            answer::INFO_FIRST_CONTENT{.ContentID = static_cast<std::int64_t>(enemy.ContentID())});
        result.IsFirstGrade = true;
        result.RatingReward = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 500)};
        for (const ObjID& thing : result.RatingReward) Give(thing);
        m_field->Study(enemy);
    }
    if (ObjID(march) == Campaign::kBattle) {
        if (const auto beaten = isWon ? m_lairs.Beat(m_campaign.Stage()) : Lairs::Pawns(); !beaten.empty())
            m_news.push_back(Make(answer::GS_EXPLORE_MONSTER_UPDATE_NFY{.Pawns = beaten}));
        auto fought = m_campaign.Finish(isWon);
        if (!fought.squads.empty()) result.Squads = std::move(fought.squads);
        result.IsFirstKill = fought.isFirst;
        return Make(answer::GS_EXPLORE_BATTLE_RESULT_NFY{
            .BattleResult = result, .ClientCheckSum = checkSum, .ServerCheckSum = checkSum});
    }
    if (ObjID(march) == ForgottenLab::kBattle) {
        if (!m_forgotten.Squads().empty()) result.Squads = m_forgotten.Squads();
        result.RemainHP = {0, static_cast<std::int16_t>(m_forgotten.HealthLeft())};
    }
    return Make(
        answer::GS_BATTLE_FINISH_NFY{.BattleResult = result, .ClientCheckSum = checkSum, .ServerCheckSum = checkSum});
}

bool GameAnswers::Has(std::string_view product, std::int64_t since) const {
    // A later one doesn't count while he lives through it again.
    return m_world.payments.HasGiven(m_account->userID, product, since * 1'000, NowMS());
}
std::vector<answer::INFO_LAB> GameAnswers::LearnedForGood() const {
    auto learned = m_boosts->Learned();
    if (Has("builder")) learned.push_back({.KIND = kSecondBuilder, .LV = 1});
    if (m_hasPractised) learned.push_back({.KIND = kWeakSpots, .LV = 1});
    return learned;
}
// None for what comes at once.
std::optional<answer::INFO_MAIL> GameAnswers::Deliver(int number, std::string_view product) {
    const Product* const known = FindProduct(product);
    std::vector<ObjID> goods;
    if (!known || known->shots > 0 || !Parser::GetColumn(known->contents, goods, "EnumCategory") || goods.empty())
        return std::nullopt;
    const std::string title = InLanguage(m_language, known->title);  // a shop may have a second line
    return m_post->Deliver(number, title.substr(0, title.find(';')), std::move(goods), NowMS() / 1000);
}
// Gold and gems come at once, all else by mail.
template <class Request>
Answer GameAnswers::Purchase(const Request& request) {
    const std::string key = Util::GetString(request.PaymentKey());
    std::string product = Util::GetString(request.ProductID());
    auto status = PurchaseStatus::Ok;
    if (request.IsUseCoin()) {
        const bool isGiven =
            m_world.payments.GiveForCoins(m_account->userID, product, request.Count(), request.CouponUnique());
        const Product* const wanted = FindProduct(product);
        const bool isTooDear =
            !wanted || std::int64_t{wanted->coins} * request.Count() > m_world.payments.Coins(m_account->userID);
        if (!isGiven) status = isTooDear ? PurchaseStatus::UseCoinNotEnoughByCoin : PurchaseStatus::TooManyCountByCoin;
    } else {
        using enum Payments::Outcome;
        const std::map<Payments::Outcome, PurchaseStatus> reasons = {
            {Given, PurchaseStatus::Ok},
            {Unknown, PurchaseStatus::BillingPaymentKeySetNoResult},
            {AlreadyGiven, PurchaseStatus::BillingPaymentKeySetAlreadyProcessed},
            {PaidForAnother, PurchaseStatus::RequestUserIDAndPayloadUserIDNotSame}};
        status = reasons.at(m_world.payments.Give(key, m_account->userID, product));
    }
    const Product* const known = FindProduct(product);
    std::vector<answer::INFO_MAIL> mails;
    std::vector<std::int64_t> mailIDs;
    if (status == PurchaseStatus::Ok) {
        const auto given = m_world.payments.Given(m_account->userID);
        const int count = request.IsUseCoin() ? request.Count() : 1;
        for (int left = count; left > 0; --left) {
            const auto mail = Deliver(static_cast<int>(given.size()) - left, product);
            if (!mail) break;
            mails.push_back(*mail);
            mailIDs.push_back(mail->MailID);
        }
    }
    return Make(answer::GS_PRODUCT_PURCHASE_ACK{
        .Status = static_cast<int>(status),
        .ProductType = request.ProductType(),
        .ProductKind = known ? known->kind : 0,
        .ProductID = product,
        .PaymentKey = key,
        .MailIDs = mailIDs,
        .MailInfo = mails,
        .Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Gold), .Value = Gold()}},
        .CurCoin = m_world.payments.Coins(m_account->userID),
        .GroupCode = known ? known->group : 0});
}
// As COMMON_PACKAGE_INFO lists them. The same purchase always wins the same.
std::vector<ObjID> GameAnswers::Shoot(std::size_t purchase, const Product& spin) {
    struct Prize {
        ObjID id;
        Bag::Thing thing;
    };
    static constexpr Prize kPrizes[] = {{ObjID(EnumCategory::Item, 201, 1), Bag::Thing::Barrel},
                                        {ObjID(EnumCategory::Package, 1, 1), Bag::Thing::Crate},
                                        {ObjID(EnumCategory::Item, 201, 3), Bag::Thing::Barrel},
                                        {ObjID(EnumCategory::Package, 1, 2), Bag::Thing::Crate},
                                        {ObjID(EnumCategory::Item, 201, 8), Bag::Thing::Barrel}};
    std::vector<ObjID> won;
    for (int shot = 0; shot < spin.shots; ++shot) {
        const Prize& prize = kPrizes[(purchase * 7 + static_cast<std::size_t>(shot) * 3) % std::size(kPrizes)];
        m_bag.Add(prize.thing, static_cast<int>(prize.id.Value1()));
        won.push_back(prize.id);
    }
    return won;
}

Bag::Giver GameAnswers::Giver() {
    return [this](const std::vector<ObjID>& things) {
        for (const ObjID& thing : things) Give(thing);
    };
}
Quarrel GameAnswers::QuarrelNow() {
    const Revenge& nora = m_field->Enemy();
    if (nora.IsComing()) return Quarrel::Marching;
    if (nora.IsWary(GameTimeMS())) return Quarrel::Even;
    return m_playersBeaten > 0 ? Quarrel::Plundered : Quarrel::None;
}
std::vector<Answer> GameAnswers::TellOfFight(const answer::INFO_FIELD_TASK& march) {
    const auto* const target = m_field->Neighbour(march.DefenderID);
    const bool isHunt = march.DefenderID.Category() == EnumCategory::Monster;
    const Marcher player{.name = Name(m_account->userID),
                         .castleLevel = CastleLevel(),
                         .ally = FindPerson(m_field->Friend()),
                         .buffs = BuffsInFight().InReport(TroopsOf(march.AttackerSquads)),
                         .hasLost = m_field->HasLost(),
                         .isForNothing = m_field->IsForNothing(),
                         .armoury = isHunt ? &m_field->Arms() : nullptr};
    const auto report = target && !m_field->HasTurned() ? ReportOf(march, *target, player) : std::nullopt;
    if (!report) return {};
    std::vector<Answer> answers;
    const bool isFirst = report->type == EnumMail::BattleUser && !player.hasLost && m_playersBeaten == 0;
    if (report->type == EnumMail::BattleUser && !player.hasLost) {
        if (!player.isForNothing) {
            m_career.Win(m_field->Fights(), NowMS() / 1000);
            m_field->Enemy().Suffer(m_field->Fights(), GameTimeMS());
        }
        m_playersBeaten += m_field->Fights();
        answers.push_back(Changed({.Assets = m_career.Points()}));
    }
    answers.push_back(Make(m_post->Bring(*report, NowMS() / 1000)));
    for (int i = 1; i < m_field->Fights(); ++i) {
        answers.push_back(Make(m_post->Bring(*ReportOf(march, *target, player), NowMS() / 1000)));
    }
    if (isFirst && !player.isForNothing) {  // numbered before all days on which she threatens him
        answers.push_back(Make(m_post->BringFrom(
            kNeighbour, KnownPerson(kNeighbour).name,
            InLanguage(m_language, "Well fought, neighbour. But that was my iron. Don't make a habit of it!"),
            NowMS() / 1000, Series::Threat, 0)));
    }
    return answers;
}

answer::INFO_BUILDING GameAnswers::Headquarters() const {
    constexpr auto kKind = eBuildingKind::HEAD_QUARTER;
    const ObjID id(EnumCategory::Building, kKind, kKind);
    std::vector<answer::INFO_ATTENDANCE> attendance;
    if (m_world.rewardsAttendance) attendance = {m_events.Attendance()};
    const int level = m_builder.Level(id, GameTimeMS());
    const auto row = SampleRowOf("COMMON_BUILDING_CASTLE_INFO", "[TABLE]", {{"LV", level}});
    const std::int64_t walls = row ? row->Number("MaxHP") : 0;
    return {.BuildingID = id,
            .LV = level,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(answer::INFO_BUILDING_DESC_CASTLE{.HP = m_isRepaired ? walls : walls - 100,
                                                                     .HPMAX = walls,
                                                                     .LastRepairTime = GameTimeMS() / 1'000,
                                                                     .FreeRepairTime = NowMS() / 1'000,
                                                                     .ServerCreateTime = kCreateTime,
                                                                     .Attendance = std::move(attendance),
                                                                     .Achievement = m_events.TakenLevels()})};
}

// A first day: a name, a commander, an island and some resources.
static answer::INFO_BASE DataOf(Group group, const Account& account, const FieldLife& field) {
    answer::INFO_BASE data;
    const auto bring = [&](std::initializer_list<EnumUserContents> contents) {
        for (const EnumUserContents content : contents) data.Contents.push_back(static_cast<int>(content));
    };
    if (group == Group::Building) {
        using enum EnumUserContents;
        bring({EnumUserContents::Building, TimedTask, Lab, Attendance, Achievement, UnitMission, AtkPlunder});
        using enum eBuildingKind;
        for (const auto& [kind, level] : {std::pair(HEAD_QUARTER, 3),
                                          {BARRACK, 2},
                                          {DEPOT, 1},
                                          {eBuildingKind::LAB, 1},
                                          {INN, 1},
                                          {VEHICLE_FACTORY, 1},
                                          {VEHICLE_GARAGE, 1},
                                          {AIRCRAFT_FACTORY, 1},
                                          {AIRCRAFT_GARAGE, 1},
                                          {MAINTENANCE, 1},
                                          {HEROCAMP, 1},
                                          {BAR, 1},
                                          {SECRETSAFE, 1},
                                          {EQUIPMENT_FACTORY, 1}}) {
            data.Building.push_back({.BuildingID = ObjID(EnumCategory::Building, kind, kind),
                                     .LV = level,
                                     .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)});
        }
        bring({Unit, UnitStat, UnitSocket, Hero, Squad});
        data.Unit = field.Reserve();
        data.Squad = field.Squads();
        for (const auto& squad : data.Squad) data.Hero.push_back(squad.Heroes[0]);
    } else if (group == Group::Mission) {
        bring({EnumUserContents::Mission});
    } else if (group == Group::Etc) {
        bring({EnumUserContents::User, EnumUserContents::Asset, EnumUserContents::ContentStates,
               EnumUserContents::District, EnumUserContents::FieldTask});
        data.User = {{.UserID = account.userID, .Name = FirstNameOf(account.userID)}};
        data.Commander = {{.HeroModelID = 1, .CurrPreset = 1}};
        for (const EnumContentState state : {EnumContentState::GLOBAL_PVP, EnumContentState::EXPLORE_ENTER}) {
            data.ContentStates.push_back({.ContentStateID = static_cast<std::uint32_t>(state)});
        }
        data.UserGameObject = field.AlwaysKnown();
        for (const auto& outpost : field.Outposts()) data.UserGameObject.push_back(outpost);
        data.FieldTask = field.Marches();
        for (auto& march : data.FieldTask) {  // the client asks him to lead only those that begin while he is there
            if (IsFought(march)) march.State = static_cast<int>(EnumFieldTaskState::BattleStartWait);
        }
    }
    return data;
}

std::vector<answer::INFO_BUILDING> GameAnswers::Buildings() const {
    std::vector<answer::INFO_BUILDING> buildings = DataOf(Group::Building, *m_account, *m_field).Building;
    buildings[0] = Headquarters();
    buildings[1] = BarrackNow();
    buildings.push_back(m_arsenal.MissileCenter(LevelOf(eBuildingKind::MISSILE_CENTER)));
    buildings.push_back(Survey::Radar());
    buildings.push_back(m_prison.Camp(GameTimeMS()));
    buildings.push_back(m_campaign.Record());
    buildings.push_back(m_secrets.Center(LevelOf(eBuildingKind::OPERATIONCENTER)));
    buildings.push_back(m_forgotten.Building(NowMS() / 1000));
    buildings.push_back(AirStrip());
    for (const auto& field : m_fields.All(GameTimeMS())) buildings.push_back(field);
    buildings.push_back(m_market.Building(NowMS() / 1000));
    buildings.push_back(m_guildMarket.Building());
    for (auto& building : buildings) building.LV = m_builder.Level(building.BuildingID, GameTimeMS());
    for (const auto& building : m_range.Buildings()) buildings.push_back(building);  // no builder's work
    return buildings;
}
Buffs GameAnswers::BuffsNow() const {
    auto research = m_laboratory.Levels(GameTimeMS());
    for (const auto& learned : LearnedForGood()) research.push_back(learned);
    Buffs buffs(
        Buildings(), research,
        m_guilds.HasPlayer() ? m_friends.Research(m_field->IsAtWar()).Research : std::vector<answer::INFO_LAB>());
    buffs.Add(m_veterans.Buffs());
    if (m_events.IsHotTime(NowMS() / 1000)) buffs.Add(EventBoard::kQuickerBuilders);
    return buffs;
}
Buffs GameAnswers::BuffsInFight() const {
    Buffs buffs = BuffsNow();
    for (const auto& work : m_boosts->Work(GameTimeMS())) buffs.Add(static_cast<std::int64_t>(work.GameObjID.KIND()));
    const auto add = [&](std::string_view table, std::initializer_list<std::pair<std::string_view, std::int64_t>> row,
                         std::string_view skills) {
        if (const auto found = SampleRowOf(table, "[TABLE]", row)) buffs.Add(found->Things(skills));
    };
    std::map<std::int64_t, std::vector<std::int64_t>> sets;  // the levels of their pieces
    for (const auto& piece : m_bag.Worn()) {
        const auto kind = static_cast<std::int64_t>(piece.ItemID.KIND());
        const auto row = SampleRowOf("COMMON_ITEM_EQUIP_INFO", "[TABLE]", {{"KIND", kind}, {"LV", piece.LV}});
        if (row) sets[row->Number("SetGroup")].push_back(piece.LV);
        if (piece.AwakenLV > 0)
            add("COMMON_ITEM_EQUIP_AWAKEN_INFO", {{"KIND", kind}, {"AwakenLV", piece.AwakenLV}}, "Skills");
        else
            add("COMMON_ITEM_EQUIP_INFO", {{"KIND", kind}, {"LV", piece.LV}}, "Skills");
    }
    for (const auto& [set, levels] : sets) {
        if (std::ssize(levels) < SampleConstant("COMMON_CONST_INFO", "EQUIPMENT_SET_GROUP_COUNT")) continue;
        add("COMMON_ITEM_EQUIP_SET_INFO", {{"KIND", set}, {"LV", std::ranges::min(levels)}}, "SetOption");
    }
    add("COMMON_VIP_INFO", {{"KIND", m_profile.Honour().LV}}, "VIP_BUFF");
    const auto post = m_guilds.HasPlayer() ? m_guilds.PostOf(m_account->userID) : 0;
    add("COMMON_ROLE_INFO", {{"KIND", static_cast<std::int64_t>(post)}}, "BuffReward");
    if (HasSeasonPlus()) buffs.Add(SeasonHall::BuffsOfPlus());
    buffs.Add(m_secrets.BuffsOfWeapon(GameTimeMS()));
    for (const auto& skin : m_profile.Skins()) add("COMMON_CUSTOMIZING_INFO", {{"KIND", skin.KIND}}, "PassiveBuff");
    for (const auto& squad : m_field->Squads()) {
        for (const auto& hero : squad.Heroes) {
            const auto kind = static_cast<std::int64_t>(ObjID(hero.HeroID).KIND());
            const auto grade = SampleRowOf("COMMON_HERO_INFO", "[GRADE]", {{"KIND", kind}, {"GradeLV", hero.AwakenLV}});
            for (const ObjID& skill : grade ? grade->Things("Skills") : std::vector<ObjID>()) {
                const auto row = SampleRowOf("COMMON_SKILL_INFO", "[TABLE]", {{"KIND", skill.KIND()}});
                const auto levels = row ? row->Things("LinkSkills") : std::vector<ObjID>();
                const auto level = static_cast<std::size_t>(skill.Value1());
                if (level < 1 || level > levels.size() || levels[level - 1].Category() != EnumCategory::Buff) continue;
                buffs.Add(static_cast<std::int64_t>(levels[level - 1].KIND()));
            }
        }
    }
    for (const auto& tactics : m_tactics.Slots()) {
        if (tactics.SlotNumb != m_tactics.Slot()) continue;
        for (const auto& learned : tactics.Labs)
            add("COMMON_LAB_INFO", {{"KIND", learned.KIND}, {"LV", learned.LV}}, "Skills");
    }
    return buffs;
}
FactoryLevels GameAnswers::FactoriesNow() const {
    FactoryLevels levels;
    for (const Factory& factory : kFactories) levels[factory.units] = LevelOf(factory.kind);
    return levels;
}
Help GameAnswers::HelpInFight() const {
    const Buffs buffs = BuffsInFight();
    Help help;
    for (const Factory& factory : kFactories) {
        const auto troops = ObjID::MakeContentID(EnumCategory::Battle, factory.units);
        help[factory.units] =
            game::HelpInFight(factory.units, [&](EnumBuffCategory what) { return buffs.Of(100, troops, what); });
    }
    return help;
}
Power GameAnswers::PowerNow() const {
    return Power({.commanderLevel = m_career.Level(),
                  .buildings = Buildings(),
                  .lab = m_laboratory.Levels(GameTimeMS()),
                  .squads = m_field->Squads(),
                  .reserve = m_field->Reserve(),
                  .worn = m_bag.Worn()});
}
answer::INFO_ASSET GameAnswers::MostPower() {
    m_mostPower = std::max(m_mostPower, m_toldPower.All());
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::BattlePowerMax), .Value = m_mostPower};
}

bool GameAnswers::WillWin(const ObjID& march) const {
    return m_arena.IsFighting(march)    ? m_arena.IsStronger()
           : march == Campaign::kBattle ? m_campaign.IsStronger()
           : m_field->IsFighting(march) ? m_field->WillWin(march)
                                        : true;
}
Answer GameAnswers::Enter(const ObjID& march) const {
    SampleBattle battle{.player = ObjID(EnumCategory::User, 0, m_account->userID), .march = march};
    battle.hero = ObjID(EnumCategory::Hero, 1, 13);
    auto type = EnumBattle::BATTLE_MONSTER;
    const auto send = [&](const std::vector<answer::INFO_SQUAD>& squads) {
        std::vector<SampleBattle::Led> sent;
        for (const auto& squad : squads) {
            const ObjID units = squad.Units.empty() ? battle.soldier : ObjID(squad.Units[0].ContentID);
            const std::uint64_t number = 2 * sent.size() + 13;  // of none who stands there
            sent.push_back({.hero = ObjID(EnumCategory::Hero, squad.Heroes[0].HeroID.KIND(), number),
                            .soldier = ObjID(units.Category(), units.KIND(), number + 1)});
        }
        if (sent.empty()) return;
        battle.hero = sent[0].hero;
        battle.soldier = sent[0].soldier;
        battle.others.assign(sent.begin() + 1, sent.end());
    };
    if (march == Campaign::kBattle) {
        battle.monster = ObjID(EnumCategory::ExploreBattle, m_campaign.Stage());
        type = EnumBattle::BATTLE_EXPLORE;
        send(m_campaign.Squads());
    } else if (march == ForgottenLab::kBattle) {
        battle.monster = ObjID(EnumCategory::ForgottenLab, m_forgotten.Stage());
        type = EnumBattle::BATTLE_FORGOTTON_LAB;
        send(m_forgotten.Squads());
    } else if (m_arena.IsFighting(march)) {
        type = EnumBattle::BATTLE_GLOBAL_PVP;
        send(m_arena.Squads());
        battle.others.clear();  // nobody leads them there, and who sees it again sees the first
    }
    if (m_field->IsFighting(march)) {
        battle.monster = Muster::kTarget;
        send(m_field->SquadsOf(march));
    }
    battle.isHopeless = !WillWin(march);
    if (m_arena.IsFighting(march)) {  // reports tell what these cost
        battle.CostWinner(m_arena.LostByWinner());
    } else if (march == Campaign::kBattle) {
        battle.CostWinner(m_campaign.LostByWinner());
    } else if (march == ForgottenLab::kBattle) {
        battle.CostWinner(1 - m_forgotten.HealthLeft() / 100.0);
    } else if (m_field->IsFighting(march)) {
        battle.CostWinner(m_field->LostByWinner(march));
    } else {
        const Buffs buffs = BuffsNow();
        const auto troops = ObjID::MakeContentID(EnumCategory::Battle, battle.soldier.Category());
        battle.health = BuffValue::FLOOR(buffs.Of(battle.health, troops, EnumBuffCategory::MaxLife));
        battle.damageScale = static_cast<float>(buffs.Of(100, troops, EnumBuffCategory::BaseDamage) / 100 - 1);
    }
    return Make(answer::BT_BATTLE_ENTER_NFY{.EnterData = EnterData(battle.Data(SampleBattle::CombatOf(type)))});
}

static std::vector<std::uint8_t> Bomb() {  // gzip data may be put together: 100 MB in some 100 KB
    const auto zeros = Util::GZipHelper::Compress(std::vector<std::uint8_t>(1 << 20));
    std::vector<std::uint8_t> bomb;
    for (int i = 0; i < 100; ++i) bomb.insert(bomb.end(), zeros.begin(), zeros.end());
    return bomb;
}

std::vector<Answer> GameAnswers::PlayerData(Group wanted) {
    IntroducePlayer();
    std::vector<Answer> answers;
    const auto missing = m_world.faults.Take("group-missing"), twice = m_world.faults.Take("group-twice");
    const auto content = m_world.faults.Take("content");
    for (const Group group : {Group::Building, Group::Inventory, Group::Mission, Group::Etc, Group::Guild}) {
        const int number = static_cast<int>(group);
        if ((wanted != Group::__FINISHED && wanted != group) || missing == number) continue;
        answer::INFO_BASE data = DataOf(group, *m_account, *m_field);
        if (group == Group::Etc) {
            data.User = {Self()};
            data.Contents.push_back(static_cast<int>(EnumUserContents::ServerInvasion));
            data.Contents.push_back(static_cast<int>(EnumUserContents::ShieldLog));
            data.ShieldLog = ShieldLog();
            data.InvasionInfo = Invasion::Now(NowMS() / 1000, m_world.startTime);
            data.Commander[0].LV = m_career.Level();
            data.Commander[0].HeroModelID = m_model;
            data.Commander[0].ImageID = m_picture;
            data.Commander[0].ImageUpdateTime = m_pictureTime;
            data.Contents.push_back(static_cast<int>(EnumUserContents::Commander));
            data.Commander[0].CurrPreset = m_tactics.Slot();
            data.Commander[0].Preset = m_tactics.Slots();
        }
        if (group == Group::Building) {
            data.Building = Buildings();
            m_toldCastle = CastleLevel();
            data.TimedTask = m_builder.Work(GameTimeMS());
            for (const auto& more : {m_laboratory.Work(GameTimeMS()), m_barrack.Work(), m_arsenal.Work(),
                                     m_fields.Work(GameTimeMS()), m_boosts->Work(GameTimeMS()), m_infirmary.Work()}) {
                data.TimedTask.insert(data.TimedTask.end(), more.begin(), more.end());
            }
            for (const auto& work : m_secrets.Work(GameTimeMS())) data.TimedTask.push_back(work);
            data.UnitStat = m_veterans.Figures();
            data.UnitSocket = m_veterans.Sockets();
            data.Lab = m_laboratory.Levels(GameTimeMS());
            for (const auto& learned : LearnedForGood()) data.Lab.push_back(learned);
        } else if (group == Group::Inventory) {
            data.Contents.push_back(static_cast<int>(EnumUserContents::Inventory));
            data.Item = m_range.Items();
            data.Item.push_back(m_builder.Accelerators());
            data.Item.push_back(m_profile.Medals());
            data.Item.push_back(m_secrets.Weapon());
            data.Item.push_back(
                {.ItemID = kPassport, .Count = kPassports - kMove * m_world.accounts.Moves(m_account->userID)});
            for (const auto& more : {m_camp.Items(), m_bag.Items(), m_boosts->Items()}) {
                data.Item.insert(data.Item.end(), more.begin(), more.end());
            }
            data.Contents.push_back(static_cast<int>(EnumUserContents::EquipInventory));
            data.EquipItem = m_bag.Pieces();
            for (const auto& squad : m_field->Squads()) {
                for (const auto& piece : m_field->Arms().Pieces(squad.Heroes[0])) data.EquipItem.push_back(piece);
            }
        } else if (group == Group::Mission) {
            data.Contents.push_back(static_cast<int>(EnumUserContents::Schedule));
            data.Contents.push_back(static_cast<int>(EnumUserContents::MissionSchedule));
            data.Schedule = m_events.OfPlayer(NowMS() / 1000);
            data.MissionSchedule = Schedules();
            data.Contents.push_back(static_cast<int>(EnumUserContents::TriggerEvent));
            data.TriggerEvent = m_stories.All(CastleLevel());
            data.Contents.push_back(static_cast<int>(EnumUserContents::ServerChronicle));
            data.Contents.push_back(static_cast<int>(EnumUserContents::WorldMission));
            data.Contents.push_back(static_cast<int>(EnumUserContents::WorldMissionHistory));
            data.ChronicleInfo = m_chronicle.Info();
            data.ChronicleStep = Chronicle::Steps();
            data.WorldMission = m_chronicle.Missions(NowMS() / 1000);
            data.WorldMissionHistory = m_chronicle.Taken();
            data.Mission = m_missions.All();
            for (const auto& more : {m_events.Missions(NowMS() / 1000), m_season.Missions()}) {
                data.Mission.insert(data.Mission.end(), more.begin(), more.end());
            }
            data.Contents.push_back(static_cast<int>(EnumUserContents::SeasonPassHistory));
            data.Contents.push_back(static_cast<int>(EnumUserContents::PassEvent));
            data.SeasonPassHistory = m_season.Season(HasSeasonPlus());
            data.PassEvent = {m_season.Taken(), m_events.TakenTiers(), m_events.TakenNewcomerTiers()};
        } else if (group == Group::Etc) {
            data.Contents.push_back(static_cast<int>(EnumUserContents::FirstContents));
            data.FirstContents = m_reports.All();
            data.District = m_grounds.Districts(CastleLevel());
            m_districts = data.District.size();
            data.Contents.push_back(static_cast<int>(EnumUserContents::Emotion));
            data.Emotion = m_grounds.Found(GameTimeMS());
            m_toldFound = data.Emotion.empty() ? ObjID() : ObjID(data.Emotion.front().ObjID);
            const auto more = m_range.Assets();
            data.Asset.insert(data.Asset.end(), more.begin(), more.end());
            data.UserBookmarks = m_survey.Places();
            for (const auto& asset : {m_survey.Searches(), m_camp.Points(), m_missions.Points(), m_missions.DayPoints(),
                                      m_profile.Points(), m_season.Points(), m_season.DayPoints(), m_war.Asset()}) {
                data.Asset.push_back(asset);
            }
            for (const auto& asset : m_events.Points()) data.Asset.push_back(asset);
            data.Contents.push_back(static_cast<int>(EnumUserContents::PointReward));
            data.Contents.push_back(static_cast<int>(EnumUserContents::AdHistory));
            data.PointRewards = TakenSteps();
            data.AdHistory = m_events.Adverts();
            for (const auto content : {EnumUserContents::VIP, EnumUserContents::Customizing,
                                       EnumUserContents::CommanderSkin, EnumUserContents::UserBookmark}) {
                data.Contents.push_back(static_cast<int>(content));
            }
            data.VIP = {m_profile.Honour()};
            if (m_alarms) {
                data.Contents.push_back(static_cast<int>(EnumUserContents::Environment));
                data.Environment = {{.PushOption = answer::INFO_PUSHOPTION{.ActivePushOption = *m_alarms}}};
            }
            data.Customizing = m_profile.Skins();
            data.CommanderSkin = {m_profile.Worn()};
            for (const auto& asset : Supplies()) data.Asset.push_back(asset);
            for (const auto& asset : m_fair.Assets()) data.Asset.push_back(asset);
            for (const auto& asset : m_boosts->Points()) data.Asset.push_back(asset);
            for (const auto& asset : m_career.Points()) data.Asset.push_back(asset);
            m_toldPower = PowerNow();
            for (const auto& asset : m_toldPower.Assets()) data.Asset.push_back(asset);
            data.Asset.push_back(MostPower());
            for (const auto& asset : m_bag.Trades()) data.Asset.push_back(asset);
            for (const auto& asset : {m_arena.Tickets(NowMS() / 1000), m_arena.Coins()}) data.Asset.push_back(asset);
            data.EquipmentSlot = m_bag.Worn();
            data.Contents.push_back(static_cast<int>(EnumUserContents::GlobalPVP));
            data.GlobalPVP = m_arena.UnderWay(NowMS() / 1000);
        } else if (group == Group::Guild && m_guilds.HasPlayer()) {
            data.Contents = {static_cast<int>(EnumUserContents::Guild),
                             static_cast<int>(EnumUserContents::GuildMember)};
            data.Guild = {GuildNow()};
            data.GuildMember = MeetMembers();
            data.Contents.push_back(static_cast<int>(EnumUserContents::GuildFestivalPointReward));
            for (const std::int64_t kind : m_fair.RewardedPoints()) {
                data.GuildFestivalPointReward.push_back({.RewardKIND = kind});
            }
        }
        if (content && group == Group::Etc) data.Contents.push_back(*content);
        if (group == Group::Etc && !m_isUntaught) {
            data.Contents.push_back(static_cast<int>(EnumUserContents::Tutorial));
            data.Tutorial = {Learned(kFirstTutorial), Learned(kMachineGunTutorial)};
            if (m_isRunwayClean) data.Tutorial.push_back(Learned(kRunwayTutorial));
        }
        auto packed = Util::GZipHelper::Compress(ToBytes(data));
        if (m_world.faults.Take("gzip-broken")) packed.resize(packed.size() / 2);
        if (m_world.faults.Take("gzip-bomb")) packed = Bomb();
        answers.push_back(Make(answer::GS_BASE_INFOEX_ACK{.Group = number, .Data = packed}));
        if (twice == number) answers.push_back(answers.back());
    }
    return answers;
}

}  // namespace peer
