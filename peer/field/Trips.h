// The marches of the player's squads, as many as he has squads, and scouts. They go where he sends them, fight or
// gather there, and come home with some iron, or with food from a field.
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

    std::list<Trip>& All() { return m_trips; }  // who left last comes first
    const std::list<Trip>& All() const { return m_trips; }
    std::vector<game::answer::INFO_FIELD_TASK> Marches() const;
    Trip* Of(const game::ObjID& march);  // null: it isn't his, or is home
    bool IsGatheredAt(const game::ObjID& place) const;
    std::vector<game::answer::INFO_SQUAD> Defenders(std::int64_t now) const;                  // those at home
    game::ObjID NewID(int kind) { return {game::EnumCategory::FieldTask, kind, ++m_count}; }  // of one that is to leave
    std::int64_t Count() const { return m_count; }                                            // of all that have left

    // Null without squads that are home, or to what isn't there. Scouts need none.
    Trip* Depart(const game::proto::GS_FIELD_TASK_CREATE_REQ& asked, const Help& help, std::int64_t now);
    void Weaken(Trip& trip, const game::answer::INFO_SQUAD& squad);  // as it leaves: who is left of that one
    std::optional<Trip> GoOn(std::int64_t now);                      // one that has got further
    // His own march, and that of a friend who had joined it; none: it is on its way back already.
    std::vector<game::answer::INFO_FIELD_TASK> Recall(const game::ObjID& march, std::int64_t now);
    std::vector<game::answer::INFO_FIELD_TASK> LeaveCity(std::int64_t now);  // who was on guard there
    // Half of its way that is left. Null: it isn't on its way.
    const Trip* Hurry(const game::ObjID& march, std::int64_t now);
    // Of the fights in a row that he has ordered one is left. How many they were; 0: it is too late, or there is one.
    int FightOnce(const game::ObjID& march);
    // Those that wait somewhere, once he has been introduced under his new name. Others are soon home.
    std::vector<game::answer::INFO_FIELD_TASK> RenameMarches();

    // The mammoth is so strong that his squads wait a minute for him to lead them. He comes, or has seen how it ended.
    Trip* Fighting(const game::ObjID& march);  // null: it doesn't wait there
    void TakeOver(Trip& trip, std::int64_t now);
    void EndFight(Trip& trip, std::int64_t now);
    void OfferFights();  // also those that he led before he left the game

private:
    void GetFurther(Trip& trip, std::int64_t now);
    void Act(Trip& trip, std::int64_t way, std::int64_t now);  // where he has sent it
    void Gather(Trip& trip, std::int64_t now);
    void WaitForHim(Trip& trip, std::int64_t now);
    void StandGuard(Trip& trip, std::int64_t way, std::int64_t now);
    void Station(const Trip& trip, const game::ObjID& host);  // its squads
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
