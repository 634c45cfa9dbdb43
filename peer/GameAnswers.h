// What the game server answers to each player, from his login on.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <tuple>
#include <vector>

#include "Accounts.h"
#include "Arena.h"
#include "Arsenal.h"
#include "Bag.h"
#include "Barrack.h"
#include "Boosts.h"
#include "Buffs.h"
#include "Builder.h"
#include "Campaign.h"
#include "Career.h"
#include "ChatPartner.h"
#include "Chronicle.h"
#include "Diary.h"
#include "EventBoard.h"
#include "Faults.h"
#include "FieldLife.h"
#include "Fields.h"
#include "ForgottenLab.h"
#include "GreatWar.h"
#include "Grounds.h"
#include "GuildBoard.h"
#include "GuildFair.h"
#include "GuildFriends.h"
#include "GuildHall.h"
#include "GuildMarket.h"
#include "GuildYard.h"
#include "HeroCamp.h"
#include "Infirmary.h"
#include "Invasion.h"
#include "Laboratory.h"
#include "Lairs.h"
#include "MarketHall.h"
#include "MissionBook.h"
#include "Payments.h"
#include "PostOffice.h"
#include "Power.h"
#include "PrisonCamp.h"
#include "Profile.h"
#include "Rankings.h"
#include "Reports.h"
#include "SampleBattle.h"
#include "SeasonHall.h"
#include "SecretService.h"
#include "ShootingRange.h"
#include "StoryTeller.h"
#include "Survey.h"
#include "Tactics.h"
#include "Veterans.h"
#include "net/answer/GS_BASE.h"
#include "net/ePACKET_ID.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Request.h"

namespace game::proto {
struct GS_TIMEDTASK_FINISH_HERO_HEAL_REQ;
}

namespace peer {
struct Person;
struct Product;

struct Answer {
    game::ePACKET_ID protocol;
    std::vector<std::uint8_t> message;
};
Answer Refusal(game::ePACKET_ID answer, int error);  // names the answer that will not come
template <class Message>
Answer Make(const Message& message) {
    return {Message::kProtocol, game::ToBytes(message)};
}
bool IsPast();                                // the server lives through again what a player did
std::int64_t NowMS();                         // what a player lives through again happens at its own time
void SetNow(std::optional<std::int64_t> ms);  // in this thread, for who can't wait for hours

class GameAnswers;

struct GameWorld {
    Accounts& accounts;
    Payments& payments;
    Faults& faults;
    std::int64_t startTime;  // seconds since 1970; another one makes clients start anew
    Diary& diary;
    bool refuses;
    bool rewardsAttendance;
    std::function<void(const std::string& line)> log;
    std::mutex mutex = {};                                    // one request after the other
    std::map<std::int64_t, const GameAnswers*> players = {};  // the connection with which each came last
};

// One client.
class GameAnswers {
public:
    explicit GameAnswers(GameWorld& world) : m_world(world) {}

    // Nothing at all: no server would go on with such a client.
    std::optional<std::vector<Answer>> To(game::ePACKET_ID request, std::int64_t userID,
                                          std::span<const std::uint8_t> message);
    std::vector<Answer> News();  // what has happened to him since he was last told something

private:
    template <class Ack, class Request>
    Answer Login(std::int64_t userID, const Request& request);
    void LiveAgain();  // as far as he has come
    bool GoOn();       // events begin anew; true: one of them has, or another day
    void BeginDay();
    Answer TellStep(int barrels);
    void RewardPlace(std::int32_t ranking);  // in one that has ended
    void TellOfCity(Siege::News news);
    void GiveUpCity();
    template <class Ack>
    std::vector<Answer> LeaveGuild(const Ack& told);
    void SufferRevenge();  // also what has happened while he was away
    void MeetFriend();     // who lives near him while they are in one guild
    void FollowFriend();   // to a joint attack, or not
    void CallFriend();     // to defend the player's base
    Answer HearFriend(std::string_view english);
    void Defend(game::answer::INFO_FIELD_TASK march);
    // From the base to which the march goes. Who is left of its first squad.
    game::answer::INFO_SQUAD Fire(const std::vector<game::ObjID>& missiles, const game::answer::INFO_FIELD_TASK& march);
    std::int64_t Defence() const;  // the battle power of his walls, and of who is at home
    std::vector<game::answer::INFO_MISSION_SCHEDULE> Schedules() const;
    std::vector<game::answer::INFO_POINT_REWARD> TakenSteps() const;  // of all rewards for points
    // What only a player does who has logged in.
    std::vector<Answer> Answers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
#define ANSWER(name) std::vector<Answer> name(game::ePACKET_ID request, std::span<const std::uint8_t> message);
#include "Answers.def"
#undef ANSWER
    // Those that a test gives itself.
    std::vector<Answer> FurtherAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> AccountAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    // What the player's guild does together: on the map, in research, against invaders.
    std::vector<Answer> GuildAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> BoardAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    game::answer::INFO_GUILD_BASE Read(game::answer::INFO_GUILD_BASE guild) const;  // in his language
    game::answer::INFO_GUILD GuildNow() const;
    std::vector<game::answer::INFO_GUILD_MEMBER> MembersNow() const;
    std::vector<game::answer::INFO_GUILD_MEMBER> MeetMembers();  // he is told of all
    void TellWhoComes(std::vector<Answer>& answers);             // and goes, since then
    void TellHelp(std::vector<Answer>& answers);                 // that others need, or give him as he has asked
    std::vector<game::answer::INFO_GUILD_LIST> ListGuilds(std::string_view word = {}) const;
    game::answer::INFO_GUILD_MEMBER MemberNow() const;
    void Complete(game::answer::INFO_GUILD_MEMBER& member) const;  // if it is the player
    Answer TellMember() const;
    std::vector<Answer> RewardAttendance(int before);
    std::vector<Answer> TakeIn(const Person& person);            // into his guild
    std::vector<Answer> AnswerInvitation(const Person& person);  // by coming, or by mail
    void TellCelebrated(std::vector<Answer>& answers);  // that a mission of the festival has brought its points
    std::vector<Answer> FairAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    // SocialAnswers.cpp: what he says, keeps and agrees with others.
    std::vector<Answer> LatestChats() const;
    std::vector<Answer> ChatAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> SocialAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    Answer MailToGuild(const std::string& text);  // he gets it, too
    std::vector<Answer> AllianceAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    // WorldAnswers.cpp: what he wants to know of the map, and does to marches that are on their way.
    std::vector<Answer> WorldAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    // BaseAnswers.cpp: what he owns, beside what he builds, trains and learns.
    std::vector<Answer> BaseAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> RewardMissions(const game::proto::GS_MISSION_REWARD_REQ& asked);
    template <class Ack>
    std::vector<Answer> UseBoost(std::int64_t item);
    std::vector<Answer> LabAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> LandAnswers(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> DoubleFirstKill(const game::proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked);
    std::vector<Answer> Advertise(game::ePACKET_ID request, std::span<const std::uint8_t> message);
    std::vector<Answer> ChangeGuild(game::answer::INFO_GUILD_BASE& guild, game::ePACKET_ID request,
                                    std::span<const std::uint8_t> message);
    template <class Joined>
    std::vector<Answer> Join(Joined joined);
    std::vector<Answer> Refuse(game::ePACKET_ID request, bool isKnown) const;
    int Server() const {
        return m_world.accounts.Server(m_account->userID);
    }
    Answer TellPlace(const game::ObjID& place) const;
    Answer TellMarket() const;
    Answer TellOutposts() const;
    Answer TellGone(const std::vector<game::answer::INFO_GAMEOBJECT>& objects) const;
    std::string Name(std::int64_t userID) const;
    game::answer::INFO_USER Self() const;
    game::answer::INFO_USER Know(std::int64_t userID) const;  // as everybody sees him now
    Answer Changed(game::answer::GS_BASE_ASSET_UPDATE_NFY notice) const;
    template <class Request>
    Answer Purchase(const Request& request);
    std::vector<game::ObjID> Shoot(std::size_t purchase, const Product& spin);  // at the wheel; what he wins
    std::optional<game::answer::INFO_MAIL> Deliver(int number, std::string_view product);
    Answer RaiseGuild(std::int64_t given, game::EnumResourcePoint coins);  // by what he has given to its work
    bool Has(std::string_view product, std::int64_t since = 0) const;      // he has bought it
    static constexpr int kSecondBuilder = 39'010;                          // CONSTRUCTION_STATIC_BUFF_KIND
    static constexpr int kWeakSpots = 957'010;                             // of the raiders, which practice teaches
    std::vector<game::answer::INFO_LAB> LearnedForGood() const;  // beside his research: what works for him for good
    bool HasChallengePass() const {
        return Has("challenge.pass", m_events.BeginOfChallenge());
    }
    bool HasSeasonPass() const {
        return Has("season.pass", m_season.BeginTime());
    }
    // Which also brings buffs, and more points.
    bool HasSeasonPlus() const {
        return Has("season.pass.plus", m_season.BeginTime());
    }
    static std::vector<game::ObjID> SpoilsOf(const game::ObjID& monster, int fights);
    Bag::Giver Giver();
    template <class Ack>
    std::vector<Answer> RewardedBy(Ack answer) {  // with what Giver has brought
        answer.Items = Belongings();
        return {Make(answer)};
    }
    Quarrel QuarrelNow();
    std::vector<Answer> TellOfFight(const game::answer::INFO_FIELD_TASK& march);  // or of what scouts have seen
    // How it has ended, and what the first victory brings.
    game::answer::INFO_FIELD_BATTLE_RESULT Outcome(const game::ObjID& march, const game::ObjID& monster, bool isWon);
    Answer TellOutcome(const game::answer::INFO_FIELD_TASK& march, bool isWon);
    game::answer::INFO_BUILDING AirStrip() const;
    game::answer::INFO_BUILDING BarrackNow() const;
    int LevelOf(game::eBuildingKind building) const;  // of which he has only one
    int CastleLevel() const;
    void IntroducePlayer();      // to those who see him on the field
    int ResearchLevels() const;  // of all that he has learned
    std::vector<game::answer::INFO_SHIELD_LOG> ShieldLog() const;
    int LevelOfCommander(std::int64_t userID) const;   // of the same account
    std::int64_t LastSeen(std::int64_t userID) const;  // in seconds since 1970
    std::vector<game::answer::INFO_RANKING_DETAIL> InArena() const;
    game::answer::INFO_RANKING StandingIn(std::int32_t ranking) const;
    game::answer::INFO_RANKING ArenaRanking() const;
    void TellNewRanks(std::vector<Answer>& answers);
    Ranked InRankings() const;
    template <class ID>
    Answer Result(const ID& march, bool isWon, std::int64_t checkSum);
    std::vector<Answer> PlayerData(game::eLoaderGroup::ENUM group);
    std::int64_t GameTimeMS() const;
    GuildFair::Time Time() const;
    game::answer::INFO_BUILDING Headquarters() const;
    std::vector<game::answer::INFO_BUILDING> Buildings() const;
    Buffs BuffsNow() const;
    Buffs BuffsInFight() const;  // with what he wears, has made of himself and works for a while
    Help HelpInFight() const;
    bool WillWin(const game::ObjID& march) const;  // a fight that is shown
    Answer Enter(const game::ObjID& march) const;  // its battle, with his soldiers as strong as his base makes them
    FactoryLevels FactoriesNow() const;
    Power PowerNow() const;
    game::answer::INFO_ASSET MostPower();  // that he has ever had

    std::int64_t Gold() const;
    bool CanPay(const Price& price);
    Price InGold(Price price) const;
    bool BuySupplies(const game::ObjID& item, std::int64_t count);  // for gold
    bool JoinRepaired();                                            // true: there were some
    void TellRepaired(std::vector<Answer>& answers);
    void DischargeHealed();  // and tell of them
    std::vector<Answer> Heal(const game::proto::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ& asked);
    void TellReady(std::vector<Answer>& answers);                     // soldiers, missiles and the like
    Answer TellTrained(const game::ObjID& units);                     // missions that they move on
    void CountExpeditions(std::vector<Answer>& answers, int fights);  // that he has won
    static void TellMoved(std::vector<Answer>& answers, const std::vector<game::answer::INFO_MISSION>& missions);
    bool Spend(std::int64_t item);  // or what it costs
    bool Pay(const Price& price);   // false, and nothing is taken, when he has too little
    // The same, with the barrels that he opens for it.
    bool Pay(const Price& price, const game::proto::List<game::proto::INFO_OBJID>& boxes);
    bool PayCoins(std::string_view product, int count = 1);
    void Bring(const game::ObjID& supplies);
    void Give(const game::ObjID& thing);                        // whatever it is, as many as its Value1 says
    std::vector<game::answer::INFO_ITEM> Belongings() const;    // all that Give may change, beside Supplies
    game::answer::INFO_TIMEDTASK* FindWork(std::int64_t task);  // in any of his buildings; null: there is none
    std::vector<game::answer::INFO_ASSET> Supplies() const;

    GameWorld& m_world;
    std::optional<Account> m_account;      // once it has logged in
    std::optional<ChatPartner> m_partner;  // as well
    std::optional<PostOffice> m_post;
    std::size_t m_written = 0;  // letters to others
    Arena m_arena;
    Arsenal m_arsenal;
    Barrack m_barrack;
    std::int64_t m_firstTime = 0;                          // when he first came, in ms since 1970
    std::set<std::int64_t> m_away;                         // of his guild's other members, as he was told
    std::int64_t m_toldWorks = 0;                          // when he was told of theirs
    bool m_hasHeardOfGuild = false, m_isProposed = false;  // and has answered that, or been in one
    bool m_isToldIdle = false, m_isToldHotTime = false;    // that his soldiers loaf about, and of the builders' hour
    int m_toldCastle = 0;                                  // its level; 0: not yet
    std::vector<std::uint8_t> m_toldBase;                  // as the map shows it
    std::optional<Boosts> m_boosts;
    Builder m_builder;
    Campaign m_campaign;
    Lairs m_lairs;
    Career m_career;
    Chronicle m_chronicle;
    std::int64_t m_playersBeaten = 0, m_raidersBeaten = 0, m_imperialsBeaten = 0;
    int m_steps = 0;  // of challenges, that he was told of
    Reports m_reports;
    EventBoard m_events;
    Fields m_fields;
    ForgottenLab m_forgotten;
    Grounds m_grounds;
    game::ObjID m_toldFound;  // on his land; empty: nothing
    Survey m_survey;
    PrisonCamp m_prison;
    Laboratory m_laboratory;
    Tactics m_tactics;
    Veterans m_veterans;
    SecretService m_secrets;
    ShootingRange m_range;
    StoryTeller m_stories;
    GuildHall m_guilds;
    GuildYard m_yard;
    std::vector<Answer> m_news;  // that he hasn't been told of: of events that have ended, and of the city
    // His last one over another kind of monster, if he has done nothing since: he may have left before he was told.
    std::optional<game::answer::INFO_FIELD_BATTLE_RESULT> m_victory;
    int m_shots = 0;              // of missiles, by all
    bool m_hasTooLittle = false;  // for what he asks
    bool m_hasDefended = false;   // his base, and hasn't been told what that has changed
    GuildFriends m_friends;
    GuildBoard m_board;
    GuildFair m_fair;
    std::map<game::ObjID, std::tuple<GuildFriends, GuildFair, GuildBoard, GuildYard>> m_leftGuilds;  // as they were
    GuildMarket m_guildMarket;
    HeroCamp m_camp;
    Infirmary m_infirmary;
    Bag m_bag;
    MissionBook m_missions;
    MarketHall m_market;
    SeasonHall m_season;
    GreatWar m_war;
    Profile m_profile;
    std::optional<FieldLife> m_field;           // then, too
    std::int64_t m_spentGold = 0, m_gifts = 0;  // the second in dollars, with what banks brought
    bool m_isRepaired = false;                  // the headquarters
    std::string m_name;                         // that he has chosen himself
    std::uint64_t m_model = 1;                  // his looks
    std::uint64_t m_picture = 0;                // of his own, which he may use instead
    std::int64_t m_pictureTime = 0;             // when he sent it in, since 1970
    bool m_usesPicture = false;
    std::optional<std::vector<std::int32_t>> m_alarms;  // that he wants; none: he hasn't said
    std::optional<std::size_t> m_districts;             // that he knows to be open, once he has asked
    std::int64_t m_nextSupply = 0;                      // by plane, in milliseconds of game time; 0: none has come yet
    std::int64_t m_salaryTime = 0;                      // seconds since 1970
    Power m_toldPower;
    Ranked m_first;  // as he came
    std::int64_t m_mostPower = 0;
    int m_learned = 1;               // levels that his missions know of
    std::int32_t m_statusBoard = 0;  // whether he has opened it
    bool m_isRunwayClean = false;
    bool m_hasPractised = false;  // and won
    int m_language = 0;           // of the player, as he logs in or chooses it
    bool m_isUntaught = false;    // he has yet to go through his first tutorial
    bool m_beginsAnew = false;    // as his game was one of another version
};

}  // namespace peer
