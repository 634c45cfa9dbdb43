/*
 * Keeps the cell grids of a battle map and looks after the objects and tables that its scene
 * needs. Reads and writes of single cells go through Grid's Find, which gives null beyond the
 * edge: writes there do nothing, while reads return what suits the grid, namely the greatest
 * distance, a collision or false. The rest empties the scene's tagged roots, checks and reloads
 * tables, and holds one static Named object for each component type.
 */
#include "world/battle/BattleMap.h"

#include <algorithm>
#include <cmath>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"

namespace game::BattleMap {

Coords Coords::FromPositionToCoords(Vec3 position) {
    // Rounds down instead of cutting off the fraction: -0.5 becomes cell -1, which is outside the
    // map, where a plain cast would put it into cell 0.
    return {static_cast<int>(std::floor(position.x)), static_cast<int>(std::floor(position.z))};
}

template <class T>
Json Grid<T>::ToJson(const char* name) const {
    Json::Array rows;
    for (int z = 0; z < Height; ++z) {
        Json::Array row;
        for (int x = 0; x < Width; ++x) row.emplace_back(*Find({x, z}));
        rows.emplace_back(std::move(row));
    }
    return Json::Object{{name, std::move(rows)}};
}
// The body of ToJson is visible only in this source file, so a grid of another cell type needs its
// own line here to link.
template class Grid<std::uint8_t>;
template class Grid<std::int32_t>;

void PassableInfo::SetDistance(Coords at, std::uint8_t distance) {
    if (std::uint8_t* const cell = Find(at)) *cell = distance;
}
std::uint8_t PassableInfo::GetDistance(Coords at) const {
    const std::uint8_t* const cell = Find(at);
    return cell ? *cell : m_maxDistance;
}

std::uint8_t PassableInfo::GetDistance(int index) const {
    // With a width of 10, index 23 is x 3, z 2. An index beyond the grid is logged and still gets
    // the greatest distance.
    const Coords at = Coords::ToCoords(index, Width);
    if (!IsValid(at)) QDebug::LogError("Invalid coodinate. (x: {0}, z: {1})", at.x, at.z);
    return GetDistance(at);
}

bool CollisionInfo::PushCollision(Coords at) {
    std::int32_t* const cell = Find(at);
    // Returns false beyond the edge, where nothing was counted.
    if (cell) ++*cell;
    return cell != nullptr;
}
void CollisionInfo::PopCollision(Coords at) {
    // The count stops at 0, so one removal too many can't cancel out an object that is added
    // later.
    if (std::int32_t* const cell = Find(at)) *cell = std::max(*cell - 1, 0);
}
bool CollisionInfo::IsCollision(Coords at) const {
    const std::int32_t* const cell = Find(at);
    return !cell || *cell > 0;
}

BitDisposition::BitDisposition(int width, int height, std::span<const std::uint8_t> bytes) : Grid(width, height, 0) {
    // Cell 10 is bit 2 of byte 1. Cells beyond the given bytes stay 0, and surplus bytes are
    // ignored.
    for (std::size_t i = 0; i < std::min(m_cells.size(), bytes.size() * 8); ++i) {
        m_cells[i] = bytes[i / 8] >> i % 8 & 1;
    }
}
void BitDisposition::SetValue(Coords at, bool value) {
    if (std::uint8_t* const cell = Find(at)) *cell = value;
}
bool BitDisposition::GetValue(Coords at) const {
    const std::uint8_t* const cell = Find(at);
    return cell && *cell;
}
std::vector<std::uint8_t> BitDisposition::ToBytes() const {
    // Rounds up, so 10 cells take 2 bytes; an empty grid still gives one byte.
    std::vector<std::uint8_t> bytes(std::max<std::size_t>((m_cells.size() + 7) / 8, 1));
    // Relies on each cell being 0 or 1, because a larger value would spill into the neighbouring
    // bits.
    for (std::size_t i = 0; i < m_cells.size(); ++i) bytes[i / 8] |= m_cells[i] << i % 8;
    return bytes;
}

static bool RemoveBelow(std::string_view tag) {
    bool any = false;
    for (SceneObject* const root : findTagged(tag)) {
        // The loop runs over a copy, so it doesn't depend on the root's own list while objects are
        // destroyed.
        const std::vector<SceneObject*> laidOut = root->children();
        for (SceneObject* const object : laidOut) destroy(*object);
        any |= !laidOut.empty();
    }
    return any;
}
bool RemoveLogicalPawnObjects() {
    return RemoveBelow(Defines::TAG_PawnObjectRoot);
}
bool RemoveLogicalGoalPoint() {
    return RemoveBelow(Defines::TAG_GoalPointRoot);
}

template <class... Tables>
static bool HaveRows() {
    // ValidInstance is asked before Instance, and the check stops at the first table that is
    // missing or empty.
    return ((Tables::ValidInstance() && !Tables::Instance().GetTABLE().empty()) && ...);
}
bool CheckQDTData() {
    return HaveRows<COMMON_UNIT_SOLDIER_INFO, COMMON_UNIT_VEHICLE_INFO, COMMON_UNIT_AIRCRAFT_INFO,
                    COMMON_UNIT_BOSS_INFO, COMMON_UNIT_ARTILLERY_INFO, COMMON_STRUCTURE_INFO,
                    COMMON_BATTLE_ATTACK_INFO>();
}
template <class... Tables>
static void Reload() {
    (Tables::Reload(), ...);
}
void ReloadBattleQDT() {
    Reload<COMMON_UNIT_PUBLIC_INFO, COMMON_PROJECTILE_INFO, COMMON_BATTLE_SKILL_INFO, COMMON_HERO_INFO,
           COMMON_UNIT_SOLDIER_INFO, COMMON_UNIT_VEHICLE_INFO, COMMON_UNIT_AIRCRAFT_INFO, COMMON_UNIT_BOSS_INFO,
           COMMON_UNIT_ARTILLERY_INFO, COMMON_STRUCTURE_INFO, COMMON_MAGIC_OBJECT_INFO, COMMON_BATTLE_ATTACK_INFO>();
}

static const Named<PawnObject> s_pawn;
static const Named<GoalPoint> s_goal;
static const Named<ReinforcePoint> s_reinforcement;
static const Named<SpawnPoint> s_spawn;
static const Named<BattleMapPoint> s_point;
static const Named<PawnObjectRoot> s_pawns;
static const Named<TeamObject> s_team;
static const Named<SquadObject> s_squad;
static const Named<GoalPointRoot> s_goals;
static const Named<FormationBaker> s_formation;

}  // namespace game::BattleMap
