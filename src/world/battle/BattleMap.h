// Battle maps before they become files for the battle library: their grids, and what designers lay out in a map's
// scene. A cell is as wide as a unit of the world, and heights don't matter.
#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "core/Enums.h"
#include "core/containers/HashMap.h"
#include "core/text/Json.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

namespace BattleMap {

struct Coords {
    int x = 0, z = 0;

    static Coords FromPositionToCoords(Vec3 position);
    static Coords ToCoords(int index, int width) { return {index % width, index / width}; }
    int ToIndex(int width) const { return x + width * z; }  // row by row
    Coords operator+(Coords other) const { return {x + other.x, z + other.z}; }
    bool operator==(const Coords&) const = default;
};

template <class T>
class Grid {
public:
    Grid(int width, int height, T first) : Width(width), Height(height), m_cells(width * height, first) {}
    const int Width, Height;

    bool IsValid(Coords at) const { return 0 <= at.x && at.x < Width && 0 <= at.z && at.z < Height; }
    void Clear(T value) { std::fill(m_cells.begin(), m_cells.end(), value); }

protected:
    T* Find(Coords at) { return IsValid(at) ? &m_cells[at.ToIndex(Width)] : nullptr; }
    const T* Find(Coords at) const { return IsValid(at) ? &m_cells[at.ToIndex(Width)] : nullptr; }
    Json ToJson(const char* name) const;
    std::vector<T> m_cells;
};

class PassableInfo final : public Grid<std::uint8_t> {  // each cell's distance to the nearest obstacle
public:
    PassableInfo(int width, int height, std::uint8_t maxDistance)
        : Grid(width, height, maxDistance), m_maxDistance(maxDistance) {}
    void Clear() { Grid::Clear(m_maxDistance); }
    void SetDistance(Coords at, std::uint8_t distance);
    std::uint8_t GetDistance(Coords at) const;
    std::uint8_t GetDistance(int index) const;  // logs an index beyond the grid
    bool IsSet(Coords at) const { return GetDistance(at) < m_maxDistance; }
    Json ToJson() const { return Grid::ToJson("Displacements"); }

private:
    const std::uint8_t m_maxDistance;
};

class CollisionInfo final : public Grid<std::int32_t> {  // how many objects stand on each cell
public:
    CollisionInfo(int width, int height) : Grid(width, height, 0) {}
    void Clear() { Grid::Clear(0); }
    bool PushCollision(Coords at);
    void PopCollision(Coords at);
    bool IsCollision(Coords at) const;  // also true beyond the edge
    Json ToJson() const { return Grid::ToJson("Collisions"); }
};

class BitDisposition final : public Grid<std::uint8_t> {  // yes or no for each cell
public:
    BitDisposition(int width, int height, std::span<const std::uint8_t> bytes = {});
    void SetValue(Coords at, bool value);
    bool GetValue(Coords at) const;
    std::vector<std::uint8_t> ToBytes() const;  // eight cells to a byte, the first in the lowest bit
};

// The components of a map's scene. The units themselves come from the battle library.

struct PawnObject final : Component {
    Setting<std::uint32_t> DatabaseID{"databaseID"};
    Setting<EnumCategory> Category{"category"};
    Setting<std::uint32_t> Kind{"kind"}, SquadKIND{"squadKind"};
    Setting<int> pathingLayer{"pathingLayer", -1};
    Setting<TeamSide> teamSide{"teamSide"};
    Setting<std::uint32_t> unitCount{"unitCount"}, level{"level"}, gradeLevel{"gradeLevel"};
    std::vector<Coords> InsideCoords;  // the cells that the object covers

    // For the tool that lays the objects out: numbers for new ones, from 1 on, and the objects by their numbers.
    static std::uint32_t IncDatabaseIDIndexer() { return ++databaseIDIndexer; }
    static inline std::uint32_t databaseIDIndexer = 0;
    static inline HashMap<std::uint32_t, Ref<PawnObject>> allIds;
};
struct GoalPoint final : Component {
    Setting<TeamSide> teamSide{"teamSide", TeamSide::TEAM_SIDE_ATTACKER};
    Setting<int> lineNum{"lineNum"}, Idx{"Idx"};
    Setting<float> Radius{"Radius"};
};
struct ReinforcePoint final : Component {
    static constexpr const char* ROOT_NAME = "ReinforcePointsRoot";
    Setting<TeamSide> eTeamSide{"eTeamSide", TeamSide::TEAM_SIDE_ATTACKER};
    Setting<int> Idx{"Idx"};
};
struct SpawnPoint final : Component {
    static constexpr const char* ROOT_NAME = "SpawnPointRoot";
    static constexpr const char* TeamNames[] = {"SpawnPoint_Neutral", "SpawnPoint_Attacker", "SpawnPoint_Defender"};
    Setting<int> LineNum{"LineNum"};
};
struct BattleMapPoint final : Component {  // a place at which skills or attacks aim
    static constexpr const char* TypeRootNames[] = {"", "SkillPointRoot", "AttackPointRoot"};  // by EnumBattlePointType
    static constexpr const char* TeamNames[] = {"Neutral", "Attacker", "Defender"};
    static constexpr Color TeamColor[] = {{0.5f, 0.5f, 0.5f, 1}, {0, 1, 0, 1}, {1, 0, 0, 1}};
    Setting<std::uint16_t> WaveNum{"WaveNum"}, LineNum{"LineNum"}, Index{"Index"};
    Setting<float> Radius{"Radius"};
};
// These only group the components above.
struct PawnObjectRoot final : Component {};
struct TeamObject final : Component {};
struct SquadObject final : Component {};
struct GoalPointRoot final : Component {};
struct FormationBaker final : Component {};

bool RemoveLogicalPawnObjects();  // before a battle begins; false: there was nothing to remove
bool RemoveLogicalGoalPoint();

bool CheckQDTData();     // whether the tables of everything that can be laid out are loaded
void ReloadBattleQDT();  // reads the tables from their files again

}  // namespace BattleMap
}  // namespace game
