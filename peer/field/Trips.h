// The marches of the player's squads. They go where he sends them, fight or gather there, and come home with some iron,
// or with food from a field.
//     if (const auto march = trips.Depart(request, help, now)) …
//     while (const auto march = trips.GoOn(now)) …
#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_FIELD.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Muster.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"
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
class Trips : public FieldMap, protected Trip {
public:
    using FieldMap::FieldMap;

    void Study(const game::ObjID& monster) { m_studied = monster; }  // he knows its weak spots
    std::vector<game::answer::INFO_FIELD_TASK> Marches() const;
    game::answer::INFO_ASSET Iron() const;  // with the spoils
    void AddIron(std::int64_t amount) { m_iron += amount; }
    std::int64_t TakeFood() { return std::exchange(m_food, 0); }  // that his squads have gathered, and brought home
    std::int64_t Friend() const { return m_joined; }              // on his march; 0: nobody
    bool HasTurned() const { return m_hasTurned; }                // it has fought nobody there
    bool HasWon() const { return m_hasWon && !m_hasTurned; }
    bool HasLost() const { return m_hasLost; }
    int NarrowWins() const { return m_narrowWins; }
    bool IsSeen() const { return m_isSeen; }
    bool IsForNothing() const { return m_isForNothing; }
    int Fights() const { return m_fights; }  // that his squads are out for, one after the other
    Revenge& Enemy() { return m_revenge; }   // who may march to his base

    std::vector<game::answer::INFO_SQUAD> Defenders(std::int64_t now) const;  // those at home
    void Befriend(std::int64_t userID) { m_ally = userID; }                   // who joins his rallies; 0: nobody
    // Times are game time in milliseconds. None without squads that are home, or to what isn't there. Scouts need none.
    std::optional<game::answer::INFO_FIELD_TASK> Depart(const game::proto::GS_FIELD_TASK_CREATE_REQ& asked,
                                                        const Help& help, std::int64_t now);
    // His own march, and that of a friend who had joined it; none: it is on its way back already.
    std::vector<game::answer::INFO_FIELD_TASK> Recall(const game::ObjID& march, std::int64_t now);
    std::optional<game::answer::INFO_FIELD_TASK> GoOn(std::int64_t now);     // a march that has got further
    std::vector<game::answer::INFO_FIELD_TASK> LeaveCity(std::int64_t now);  // who was on guard there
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
    // Who is left of a squad on the march that has just left.
    game::answer::INFO_FIELD_TASK Weaken(const game::answer::INFO_SQUAD& squad);
    void ForgoPlunder() { m_isForNothing = true; }  // of the march that has just left
    // Half of its way that is left. None: it isn't on its way.
    std::optional<game::answer::INFO_FIELD_TASK> Hurry(const game::ObjID& march, std::int64_t now);

protected:
    game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT Attacker() const;  // the player, as strong as who marches
    game::answer::INFO_FIELD_TASK_BASE_CLIENT Sides(const game::ObjID& target) const;
    std::vector<std::uint8_t> DescribeBattle(game::EnumBattleEngageState engaged) const;
    std::vector<std::uint8_t> DescribeFights(const game::ObjID& target, int done) const;
    std::vector<std::uint8_t> DescribeRally(const game::answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT& member) const;
    const Trip* TripOf(const game::ObjID& march) const;  // null: it isn't his, or is home
    void Fight();
    std::int64_t PowerOf(const Trip& trip) const;
    bool IsStrongEnough(const Trip& trip, double times = 1) const;  // with 0.5 for half as many of them
    void Release(std::int64_t iron);                                // that they bring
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
    static bool IsWaiting(const std::optional<game::answer::INFO_FIELD_TASK>& march);
    static bool IsLed(const std::optional<game::answer::INFO_FIELD_TASK>& march);  // by the player
    // To the first march that is so; to none where there is none.
    template <class Is>
    void TurnTo(const Is& isIt) {
        if (m_march && isIt(*m_march)) return;
        const auto found = std::ranges::find_if(m_others, [&](const Trip& other) { return isIt(*other.m_march); });
        if (found != m_others.end()) std::swap(static_cast<Trip&>(*this), *found);
    }

    game::ObjID m_studied;
    std::vector<Trip> m_others;
    std::vector<game::answer::INFO_FIELD_TASK> m_supplies;
    game::ObjID m_won;  // the last march whose fight he has led, and won
    std::int64_t m_marches = 0, m_iron = 5'000;
    std::int64_t m_ally = 0;
    Revenge m_revenge;
    std::int64_t m_food = 0;  // that his squads have brought home
};

}  // namespace peer
