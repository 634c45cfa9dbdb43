// The fixed contents of the field map: cells on which nobody can build, and rocks and trees. They come from two files,
// of which world wars have their own versions.
//     if (map.GetFMCell({x, y}).IsObstacle()) ...
// A damaged file isn't used at all. Then the whole map is blocked, or there are no rocks and trees.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/FieldCell.h"
#include "core/Result.h"
#include "core/containers/HashMap.h"
#include "engine/Math.h"

namespace game {

struct FMCell {
    enum Flag : std::uint8_t { Free = 0, Obstacle = 1, NoDeploy = 2, Deployed = 4, ReservedLast = 8 };

    std::uint8_t val = 255;  // beyond the map
    bool IsFree() const { return val == Free; }
    bool IsObstacle() const { return val & Obstacle; }
    bool IsNoDeploy() const { return val & NoDeploy; }
};

class FieldMapData {
public:
    struct Fixtance {  // one rock or tree
        int instanceID = 0;
        int fixtureIdx = 0;  // which asset
        engine::Vec3 position{0, 0, 0};
    };
    // The form that map tools use: the assets of each group, and where they stand.
    using Groups = std::map<std::string, std::map<std::string, std::vector<engine::Vec3>>>;
    struct Size {
        std::int16_t width = 1, depth = 1;
    };

    FieldMapData() = default;
    FieldMapData(int mapWidth, int mapHeight, int sectorGrids);  // an empty map
    int MapWidth = 0, MapHeight = 0;                             // cells
    int SectorGrids = 0;                                         // cells along a sector of rocks and trees

    static bool IsOfWorldWar();      // whether the map of world wars is used, which has its own files and ground
    static std::string PlaneName();  // the asset of the ground
    bool LoadFieldMap();             // for the current server; errors are logged
    Result<> ReadCellData(std::string_view bytes);
    Result<> ReadDecoData(std::string_view bytes);

    FMCell GetFMCell(FieldCell cell) const;
    const std::vector<Fixtance>& FixturesIn(FieldCell sector) const;  // a large one stands in each that it touches

    const std::string& AssetOf(const Fixtance& fixture) const {
        return m_assets.at(static_cast<std::size_t>(fixture.fixtureIdx));
    }

    // For map tools.
    void SetCellFlag(FieldCell cell, FMCell::Flag flag, bool on = true);
    void SetCellDeployFlag(const CellRect& ground, bool deployed);
    bool GetCellDeployFlag(const CellRect& ground) const;  // on any of its cells
    std::string ToCellData() const;
    static std::string ToDecoData(const Groups& groups, const std::map<std::string, Size>& sizes);
    static Result<Groups> ReadGroups(std::string_view decoData);
    static engine::Color ColorOf(int index) {  // one of 27, from black to white
        const auto part = [](int step) { return static_cast<float>(step % 3) / 2; };
        return {part(index / 9), part(index / 3), part(index), 1};
    }

private:
    std::size_t IndexOf(FieldCell cell) const;
    bool IsOnMap(FieldCell cell) const { return 0 <= cell.x && cell.x < MapWidth && 0 <= cell.y && cell.y < MapHeight; }

    std::string m_cells;
    std::vector<std::string> m_assets;
    HashMap<FieldCell, std::vector<Fixtance>> m_fixtures;  // by sector
};

}  // namespace game
