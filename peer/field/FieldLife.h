// A player's troops, at first two heroes and 60 recruits, and the field map around his base, with something of each
// kind. A squad goes there, and comes home with some iron, or with food from a field. A joint attack waits for a
// member of his guild, who comes after some seconds. An outpost costs iron, and stands once his squads are there,
// which stay until he calls them home. His base moves where he likes, for gold.
//     FieldLife life(userID);
//     if (const auto march = life.Depart(request, now)) …
#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_SQUAD.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_ROLE.h"
#include "net/answer/INFO_SEARCH.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/INFO_HERO.h"
#include "peer/field/Lairs.h"
#include "peer/field/Muster.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"
#include "peer/heroes/Armoury.h"
#include "peer/player/Power.h"

namespace peer {

// One of his marches, and what comes of it.
struct Trip {
    std::optional<game::answer::INFO_FIELD_TASK> m_march, m_friend;  // the second in his rally
    bool m_hasTurned = false;                                        // before it was there, or found nobody to fight
    bool m_hasWon = false, m_hasLost = false;
    int m_narrowWins = 0;         // that have cost soldiers
    bool m_isForNothing = false;  // they bring no plunder
    bool m_isGarrison = false;    // of a city or its tower
    Help m_help;                  // that his troops had when they left
    int m_fights = 1;
    bool m_isFriendFirst = false;            // to fight
    std::int64_t m_joined = 0;               // the friend who went along; 0: nobody
    bool m_isImpatient = false;              // the rally starts as soon as a friend has come
    game::ObjID m_rally;                     // that of a friend, in which he takes part
    bool m_isTakenOver = false;              // its fight: he leads it
    bool m_isSeen = false;                   // how that has ended
    std::int64_t m_way = 0, m_gathered = 0;  // the first in milliseconds, while it gathers
};

// He may have as many as he has squads, and scouts. What is told and done is about the one that was last named or got
// further.
class FieldLife : Trip {
public:
    explicit FieldLife(std::int64_t userID);

    game::answer::INFO_GAMEOBJECT Base() const;
    void Protect(bool isProtected) { m_isProtected = isProtected; }  // the base, by a shield
    void GoToWar(bool goes) { m_isAtWar = goes; }                    // on another server, without cities and mines
    bool IsAtWar() const { return m_isAtWar; }
    void Study(const game::ObjID& monster) { m_studied = monster; }  // he knows its weak spots
    std::vector<game::answer::INFO_GAMEOBJECT> AlwaysKnown() const;  // the base, and all cities
    const std::vector<game::answer::INFO_SQUAD>& Squads() const { return m_squads; }
    game::answer::INFO_HERO* HeroOf(const game::ObjID& id);  // null: he has no such hero
    const game::answer::INFO_SQUAD& Welcome(int hero);       // who joins him, with a squad of his own
    Armoury& Arms() { return m_armoury; }                    // what his heroes wear
    const std::vector<game::answer::INFO_UNIT>& Reserve() const { return m_reserve; }
    void Join(const game::ObjID& units);                                // how many in Value1
    bool Dismiss(const game::proto::GS_BUILDING_FIRE_REQ& asked);       // false when there are fewer
    int CountOf(int kind) const;                                        // in the reserve
    std::vector<game::answer::INFO_UNIT> Promote(int kind, int count);  // to the next one; what is left, and they
    std::vector<game::answer::INFO_FIELD_TASK> Marches() const;
    game::answer::INFO_ASSET Iron() const;  // with the spoils
    void AddIron(std::int64_t amount) { m_iron += amount; }
    std::vector<game::ObjID> TakeDamaged() { return std::exchange(m_damaged, {}); }  // machines, by defeats
    std::vector<game::ObjID> TakeWounded() { return std::exchange(m_wounded, {}); }
    void Heal(const game::ObjID& hero);
    bool Refill(const game::proto::INFO_HERO_HEAL& healed);       // his squad; false: nobody is left for it
    std::int64_t TakeFood() { return std::exchange(m_food, 0); }  // that his squads have gathered, and brought home

    game::answer::GS_FIELD_EYESIGHT_UPDATE_ACK See(const game::proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked) const;
    std::vector<game::answer::INFO_GAMEOBJECT> Describe(std::span<const game::ObjID> places) const;
    const game::answer::INFO_SIMPLE_GAMEOBJECT* Neighbour(const game::ObjID& id) const;  // null: it isn't one
    std::int64_t Friend() const { return m_joined; }                                     // on his march; 0: nobody
    bool HasTurned() const { return m_hasTurned; }                                       // it has fought nobody there
    bool HasWon() const { return m_hasWon && !m_hasTurned; }
    bool HasLost() const { return m_hasLost; }
    int NarrowWins() const { return m_narrowWins; }
    bool IsSeen() const { return m_isSeen; }
    bool IsForNothing() const { return m_isForNothing; }
    int Fights() const { return m_fights; }                // that his squads are out for, one after the other
    static std::vector<game::answer::INFO_ROLE> Titles();  // of the server: its general, and who is wanted
    Siege& City() { return m_city; }
    Revenge& Enemy() { return m_revenge; }  // who may march to his base
    const Muster& Caller() const { return m_muster; }
    void BeHelped(bool isHelped) { m_muster.Help(isHelped); }  // by that friend, at home
    // What stands there of a kind, the nearest first.
    std::vector<game::answer::INFO_SEARCH> Find(game::EnumCategory category, std::uint64_t kind) const;

    // Monsters that stand there while his guild's raid goes on. What has come, or is gone.
    std::vector<game::answer::INFO_GAMEOBJECT> Summon(const game::ObjID& guild);
    bool HasSummoned() const { return !m_summoned.empty(); }
    std::vector<game::answer::INFO_GAMEOBJECT> Vanish(const game::ObjID& monster = {});  // or all

    // The player's outposts. His squads build one and stay there, until he calls them home.
    const std::vector<game::answer::INFO_GAMEOBJECT>& Outposts() const { return m_outposts; }
    game::answer::INFO_GAMEOBJECT Plan(const game::proto::GS_FIELD_CREATE_OUTPOST_REQ& asked);
    void Rename(const game::proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ& asked);
    void Raise(const game::ObjID& outpost);
    std::optional<game::answer::INFO_GAMEOBJECT> GiveUp(const game::ObjID& outpost);  // none: it isn't there
    static std::int64_t PriceOfOutpost(int level);                                    // in iron
    int LevelOf(const game::ObjID& outpost) const;                                    // 0: it isn't there

    game::answer::INFO_GAMEOBJECT Move(const game::proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked);  // the base
    void Show(std::vector<game::answer::INFO_GAMEOBJECT> ofGuild) { m_buildings = std::move(ofGuild); }
    void Harvest(std::int64_t gameSeconds) { m_harvested = gameSeconds; }  // the mine, which belongs to the guild

    game::ObjID At(int x, int y) const;                                 // what stands there; empty for nothing
    std::pair<int, int> FreeGround(const Lairs::Pawns& besides) const;  // near his base
    game::answer::GS_SQUAD_AUTO_ACK Lead(const game::proto::GS_SQUAD_AUTO_REQ& asked);
    game::answer::GS_SQUAD_REGISTER_ACK Lead(const game::proto::GS_SQUAD_REGISTER_REQ& asked);
    game::answer::GS_SQUAD_UNREGISTER_ACK Relieve(const game::proto::GS_SQUAD_UNREGISTER_REQ& asked);

    game::answer::GS_SQUAD_DEFENCE_ACK Defend(const game::proto::GS_SQUAD_DEFENCE_REQ& asked);  // the base

    std::vector<game::answer::INFO_SQUAD> Defenders(std::int64_t now) const;             // those at home
    void Bury(const std::vector<game::answer::INFO_SQUAD>& fought, int narrowWins = 0);  // who has fallen

    // Who he is, as his base and his next marches tell it.
    void Introduce(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& player) { m_self = player; }
    const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& Self() const { return m_self; }
    void Befriend(std::int64_t userID) { m_ally = userID; }  // who joins his rallies; 0: nobody
    // Times are game time in milliseconds. None without squads that are home, or to what isn't there. Scouts need none.
    std::optional<game::answer::INFO_FIELD_TASK> Depart(const game::proto::GS_FIELD_TASK_CREATE_REQ& asked,
                                                        const Help& help, std::int64_t now);
    // His own march, and that of a friend who had joined it; none: it is on its way back already.
    std::vector<game::answer::INFO_FIELD_TASK> Recall(const game::ObjID& march, std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> GoOn(std::int64_t now);     // a march that has got further
    std::vector<game::answer::INFO_FIELD_TASK> LeaveCity(std::int64_t now);  // who was on guard there
    // A rally waits until he starts it, which he can once a friend has come. It starts by itself when it is due: if he
    // wants so then, else at the end of the time that he has set.
    std::optional<game::answer::INFO_FIELD_TASK> Join(std::int64_t now);  // who has just come
    // Who takes part in a joint attack, or whose march it is.
    game::answer::GS_FIELD_TASK_RALLY_INFO_ACK Rally(const game::ObjID& march, int castleLevel);
    std::vector<game::answer::INFO_FIELD_TASK> StartRally(std::int64_t now);  // none: he is alone
    bool IsRallyDue(std::int64_t now);
    std::vector<game::answer::INFO_FIELD_TASK> SendHome(const game::ObjID& march, std::int64_t now);  // a friend
    bool SwapOrder();                                                                                 // of the two
    // Another friend calls him to his own. What changes is told, the friend's march first.
    std::vector<game::answer::INFO_FIELD_TASK> Meet(std::int64_t friendID, std::int64_t now);  // 0: nobody any more
    std::optional<std::int64_t> FriendsNext(std::int64_t now) const;
    std::vector<game::answer::INFO_FIELD_TASK> FollowFriend(std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> GoAlong(const game::proto::GS_FIELD_TASK_RALLY_JOIN_REQ& asked,
                                                         const Help& help, std::int64_t now);
    // His squads that defend a place of somebody else, or are on their way there.
    game::answer::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK Helpers(const game::ObjID& place, const Help& help) const;
    // Of the fights in a row that he has ordered one is left. How many they were; 0: it is too late, or there is one.
    int FightOnce(const game::ObjID& march);
    // The mammoth is so strong that his squads wait a minute for him to lead them. He comes, or has seen how it ended.
    bool IsFighting(const game::ObjID& march) const;
    std::optional<game::answer::INFO_FIELD_TASK> TakeOver(const game::ObjID& march, std::int64_t now);
    void EndFight(const game::ObjID& march, std::int64_t now);
    void OfferFights();  // also those that he led before he left the game
    // Those that wait somewhere, once he has been introduced under his new name. Others are soon home.
    std::vector<game::answer::INFO_FIELD_TASK> RenameMarches();
    bool WillWin(const game::ObjID& march) const;
    bool WillBeNarrow(const game::ObjID& march) const;
    double LostByWinner(const game::ObjID& march) const;  // a part of his side
    bool HasWon(const game::ObjID& march) const { return march == m_won; }
    const std::vector<game::answer::INFO_SQUAD>& SquadsOf(const game::ObjID& march) const;  // one of his
    // Supplies for members of his guild need no squads, and go beside his march.
    game::answer::INFO_FIELD_TASK Carry(const game::proto::GS_GUILD_SUPPORT_ASSET_REQ& asked, std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> Arrive(std::int64_t now);  // those that have just come there
    // Who is left of a squad on the march that has just left.
    game::answer::INFO_FIELD_TASK Weaken(const game::answer::INFO_SQUAD& squad);
    void ForgoPlunder() { m_isForNothing = true; }  // of the march that has just left
    // Half of its way that is left. None: it isn't on its way.
    std::optional<game::answer::INFO_FIELD_TASK> Hurry(const game::ObjID& march, std::int64_t now);

private:
    template <class Is>
    void TurnTo(const Is& isIt);  // the first march that is so; to none where there is none
    void TurnToRally();
    template <class Description>
    Description DescribeBase() const;
    const Trip* Meeting() const;  // on its way to a friend's attack, or waits there; null: none
    void MoveIntoTheBlue();
    bool IsHere(const game::ObjID& neighbour) const;           // on the server where he is
    bool IsFree(int x, int y, int room) const;                 // as many cells around it
    Cell FreeCell(Cell wanted) const;                          // there, or beside what has it
    game::answer::INFO_SQUAD* SquadOf(const game::ObjID& id);  // null: there is none
    template <class Units>
    void Fill(game::answer::INFO_SQUAD& squad, const Units& units);  // from the reserve, as far as it goes
    void Disband(game::answer::INFO_SQUAD& squad);                   // into the reserve
    bool MayChange(const game::answer::INFO_SQUAD& squad) const;
    game::answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST* OutpostOf(const game::ObjID& id);  // null: there is none
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT Attacker() const;  // the player, as strong as who marches
    game::answer::INFO_FIELD_TASK_BASE_CLIENT Sides(const game::ObjID& target) const;
    std::vector<std::uint8_t> DescribeBattle(game::EnumBattleEngageState engaged) const;
    std::vector<std::uint8_t> DescribeFights(const game::ObjID& target, int done) const;
    std::vector<std::uint8_t> DescribeRally(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& member) const;
    const Trip* Find(const game::ObjID& march) const;  // null: it isn't his, or is home
    void Fight();
    std::int64_t PowerOf(const Trip& trip) const;
    bool IsStrongEnough(const Trip& trip, double times = 1) const;  // with 0.5 for half as many of them
    void Wound(game::answer::INFO_SQUAD& beaten);
    void Release(std::int64_t iron);                                       // that they bring
    game::answer::INFO_GAMEOBJECT CampOf(const game::ObjID& start) const;  // an outpost of his, else the base
    void Gather(std::int64_t now);
    void StandGuard(std::int64_t now, std::int64_t way);
    std::int64_t EndOfSiege() const { return m_city.Show().EndGameTime * 1'000; }
    bool IsBack(const Trip& trip, std::int64_t now) const;
    bool IsGathering() const;
    bool IsOnGuard() const;
    bool IsGatheredAt(const game::ObjID& place) const;
    std::int64_t Load() const;
    void Station(const game::ObjID& host);  // the squads that are out
    std::int64_t WayHome();
    int Level() const { return std::max(3, int{m_self.ObjectLevel}); }  // with which he begins

    const game::ObjID m_player, m_base;
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT m_self;
    bool m_isProtected = false, m_isAtWar = false;
    game::ObjID m_studied;
    int State() const;
    int m_x = 120, m_y = 80;  // of the base
    std::vector<game::answer::INFO_SQUAD> m_squads;
    Armoury m_armoury;
    std::vector<game::answer::INFO_UNIT> m_reserve;
    std::vector<game::answer::INFO_GAMEOBJECT> m_buildings, m_outposts;
    std::vector<game::answer::INFO_SIMPLE_GAMEOBJECT> m_summoned;
    int m_planned = 0, m_summons = 0;
    std::vector<Trip> m_others;
    std::vector<game::answer::INFO_FIELD_TASK> m_supplies;
    game::ObjID m_won;  // the last march whose fight he has led, and won
    std::int64_t m_marches = 0, m_iron = 5'000, m_harvested = 0;
    std::int64_t m_ally = 0;
    Siege m_city;
    Revenge m_revenge;
    Muster m_muster;
    std::vector<game::ObjID> m_damaged, m_wounded;
    std::int64_t m_food = 0;  // that his squads have brought home
};

}  // namespace peer
