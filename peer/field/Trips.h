// The player's marches: at most one for each of his squads, and scouts. They go where he sends them, fight or gather
// there, and come home with some iron, or with food from a field.
//     if (Trip* const trip = trips.Depart(request, help, now)) …
//     while (const auto trip = trips.GoOn(now)) …
#pragma once
#include <cstdint>
#include <list>
#include <optional>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_FIELD.h"
#include "peer/field/Trip.h"
#include "peer/player/Power.h"

namespace peer {
class FieldMap;
class Fights;
class Siege;
class Squads;

class Trips {  // all times are game time in milliseconds
public:
    Trips(FieldMap& map, Siege& siege, Fights& fights, Squads& squads);

    std::list<Trip>& All() { return m_trips; }  // the latest first
    const std::list<Trip>& All() const { return m_trips; }
    std::vector<game::answer::INFO_FIELD_TASK> Marches() const;
    Trip* Of(const game::ObjID& march);  // null: not the player's, or home already
    bool IsGatheredAt(const game::ObjID& place) const;
    std::vector<game::answer::INFO_SQUAD> Defenders(std::int64_t now) const;                  // squads at home
    game::ObjID NewID(int kind) { return {game::EnumCategory::FieldTask, kind, ++m_count}; }  // for a new march
    std::int64_t Count() const { return m_count; }                                            // marches so far

    // Null: a squad isn't at home, or there is nothing at the target. Scouts need no squads.
    Trip* Depart(const game::proto::GS_FIELD_TASK_CREATE_REQ& asked, const Help& help, std::int64_t now);
    void Weaken(Trip& trip, const game::answer::INFO_SQUAD& squad);  // as the march leaves; squad: what is left of it
    std::optional<Trip> GoOn(std::int64_t now);                      // a march that has got further; none: no more
    // Returns the march, and that of a friend who had joined. Empty: it is on its way back already, or can't turn.
    std::vector<game::answer::INFO_FIELD_TASK> Recall(const game::ObjID& march, std::int64_t now);
    std::vector<game::answer::INFO_FIELD_TASK> LeaveCity(std::int64_t now);  // marches that were on guard there
    // Halves the rest of the march's way. Null: it isn't on its way.
    const Trip* Hurry(const game::ObjID& march, std::int64_t now);
    // Cuts the fights in a row that the player has ordered down to one. Returns how many there were; 0: too late, or
    // only one.
    int FightOnce(const game::ObjID& march);
    // Puts the player's new name, as the map already has it, on marches that wait somewhere. The others are soon home.
    std::vector<game::answer::INFO_FIELD_TASK> RenameMarches();

    // The mammoth is so strong that the squads wait a minute for the player to lead them. TakeOver: he leads them;
    // EndFight: he has seen how the fight ended.
    Trip* Fighting(const game::ObjID& march);  // null: the march is in no such fight
    void TakeOver(Trip& trip, std::int64_t now);
    void EndFight(Trip& trip, std::int64_t now);
    void OfferFights();  // also those that the player led before he left the game

private:
    void GetFurther(Trip& trip, std::int64_t now);
    void Act(Trip& trip, std::int64_t way, std::int64_t now);  // at the march's target
    void Gather(Trip& trip, std::int64_t now);
    void WaitForHim(Trip& trip, std::int64_t now);
    void StandGuard(Trip& trip, std::int64_t way, std::int64_t now);
    void Station(const Trip& trip, const game::ObjID& host);  // host: where its squads stay
    void Release(const Trip& trip);
    bool IsBack(const Trip& trip, std::int64_t now) const;
    std::int64_t WayHome(Trip& trip) const;
    std::int64_t EndOfSiege() const;

    FieldMap& m_map;
    Siege& m_siege;
    Fights& m_fights;
    Squads& m_squads;
    std::list<Trip> m_trips;
    std::int64_t m_count = 0;
};

}  // namespace peer
