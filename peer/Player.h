// One player of the game server: all that he has and does, divided into parts. To use a part, include its header.
//     if (!Pay(me, {.gold = 20})) return {};
//     me.builder->isRepaired = true;
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "net/answer/GS_BASE.h"
#include "net/answer/INFO_USER.h"
#include "peer/Answer.h"
#include "peer/GameWorld.h"
#include "peer/player/Accounts.h"

namespace peer {
class Adverts;
class Allies;
class Arena;
class Arsenal;
class Attendance;
class Barrack;
class Boosts;
class Builder;
class Campaign;
class Career;
class Challenges;
class ChatRooms;
class Chronicle;
class FieldMap;
class Fights;
class FirstWeek;
class ForgottenLab;
class GreatWar;
class Grounds;
class GuildBoard;
class GuildFair;
class GuildFriends;
class GuildHall;
class GuildMarket;
class GuildYard;
class HeroCamp;
class HotHour;
class Infirmary;
class Inventory;
class Laboratory;
class Lairs;
struct LeftGuilds;
class LevelRewards;
class Mailbox;
class MarketHall;
class MissionBook;
class Plots;
class PrisonCamp;
class Profile;
struct Purse;
class Reports;
class Revenge;
class SeasonHall;
class SecretService;
class Siege;
class Squads;
class ShootingRange;
class StoryTeller;
class Survey;
class Tactics;
struct Told;
class Trips;
struct Tutorials;
class Veterans;

// A part of the player, constructed together with him. Only code that uses it needs its header.
template <class T>
class Part {
public:
    template <class... Args>
    explicit Part(Args&&... args) : m_part(std::make_shared<T>(std::forward<Args>(args)...)) {}
    T* operator->() const { return m_part.get(); }
    T& operator*() const { return *m_part; }

private:
    std::shared_ptr<T> m_part;
};

struct Player {
    Player(GameWorld& world, const Account& account);
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    GameWorld& world;
    const Account account;
    const std::int64_t id = account.userID;
    std::int64_t firstTime = 0;  // when the player first came, in ms since 1970
    int language = 0;            // told at the login, or chosen later
    bool beginsAnew = false;     // the player's earlier game is of another version
    Answers news;                // sent with the next answer

    // the player himself
    Part<Career> career;
    Part<Profile> profile;
    Part<Tactics> tactics;
    Part<Told> told;
    Part<Tutorials> tutorials;

    // the base
    Part<Builder> builder;
    Part<Laboratory> laboratory;
    Part<Arsenal> arsenal;
    Part<Plots> plots;
    Part<Grounds> grounds;
    Part<PrisonCamp> prison;
    Part<ShootingRange> range;
    Part<SecretService> secrets;

    // heroes and troops
    Part<HeroCamp> camp;
    Part<Infirmary> infirmary;
    Part<Squads> squads;
    Part<Barrack> barrack;
    Part<Veterans> veterans;

    // items
    Part<Purse> purse;
    Part<Inventory> bag;
    Part<Boosts> boosts;
    Part<MarketHall> market;

    // missions and events
    Part<MissionBook> missions;
    Part<StoryTeller> stories;
    Part<Chronicle> chronicle;
    Part<FirstWeek> firstWeek;
    Part<Challenges> challenges;
    Part<HotHour> hotHour;
    Part<LevelRewards> levelRewards;
    Part<Attendance> attendance;
    Part<Adverts> adverts;
    Part<SeasonHall> season;
    Part<GreatWar> war;

    // the guild
    Part<GuildHall> guilds;
    Part<GuildBoard> board;
    Part<GuildYard> yard;
    Part<GuildFriends> friends;
    Part<GuildFair> fair;
    Part<GuildMarket> guildMarket;
    Part<LeftGuilds> leftGuilds;

    // chat and mail
    Part<ChatRooms> chat;
    Part<Mailbox> mail;

    // the field map, and battles
    Part<Siege> siege;
    Part<FieldMap> map;
    Part<Fights> fights;
    Part<Trips> trips;
    Part<Allies> allies;
    Part<Revenge> revenge;
    Part<Reports> reports;
    Part<Survey> survey;
    Part<Lairs> lairs;
    Part<Arena> arena;
    Part<Campaign> campaign;
    Part<ForgottenLab> forgottenLab;
};

std::int64_t GameTimeMS(const Player& me);
int Server(const Player& me);
std::string Name(Player& me, std::int64_t userID);
game::answer::INFO_USER Self(Player& me);
game::answer::INFO_USER Know(Player& me, std::int64_t userID);  // a player as everybody sees him now
void IntroducePlayer(Player& me);  // updates what others see of the player on the field map
// Every such notice also tells the player's level and rank, and when he was last paid for his rank.
Answer Changed(Player& me, game::answer::GS_BASE_ASSET_UPDATE_NFY notice);

}  // namespace peer
