/*
 * Reads the cell flags and the rocks and trees of the field map from binary data, answers
 * questions about them, and writes both formats for map tools. LoadFieldMap must read the cells
 * first, because this resets the whole object and sets SectorGrids, by which ReadDecoData sorts
 * the objects into sectors. Cells take one byte each and are stored row by row. ReadPlacements
 * parses the rocks and trees for the game and for the tools, and must match ToDecoData field by
 * field, down to the width of each number.
 */
#include "model/field/FieldMapData.h"

#include <cmath>
#include <cstring>
#include <functional>

#include "core/ByteReader.h"
#include "core/Enums.h"
#include "core/QDebug.h"
#include "net/RuntimeData.h"
#include "net/messages/BattleFiles.h"

namespace game {

// This keeps width * height within an int, as 8192 * 8192 is 67,108,864, and coordinates within
// the 16 bits that ToCellData writes.
static constexpr int kMaxSide = 8192;  // cells

FieldMapData::FieldMapData(int mapWidth, int mapHeight, int sectorGrids)
    : MapWidth(mapWidth), MapHeight(mapHeight), SectorGrids(sectorGrids) {
    // The new cells are zero, which is Free.
    m_cells.resize(static_cast<std::size_t>(mapWidth) * static_cast<std::size_t>(mapHeight));
}

bool FieldMapData::IsOfWorldWar() {
    return RuntimeData::IsServerType(EnumGameServerType::WorldWar) || RuntimeData::IsForceWorldWarFieldView;
}
static std::string ForThisServer(const std::string& name) {
    return FieldMapData::IsOfWorldWar() ? name + "_worldwar" : name;
}
std::string FieldMapData::PlaneName() {
    return ForThisServer("fo_etc_fieldplane");
}
bool FieldMapData::LoadFieldMap() {
    const auto read = [&](const std::string& name, Result<> (FieldMapData::*take)(std::string_view)) {
        const auto bytes = Util::LoadFieldMapDataFile(ForThisServer(name));
        const Result<> taken = bytes ? (this->*take)(*bytes) : Result<>(Error(bytes.Why()));
        if (!taken) QDebug::LogError("{0}: {1}", name, taken.Why());
        return static_cast<bool>(taken);
    };
    const bool hasCells = read("cs_celldata", &FieldMapData::ReadCellData);
    // The read stands before hasCells, so that it also runs, and logs its own error, when the
    // cells have failed.
    return read("client_decorator", &FieldMapData::ReadDecoData) && hasCells;
}

// Cells

Result<> FieldMapData::ReadCellData(std::string_view bytes) {
    *this = FieldMapData();
    ByteReader reader(bytes);
    const auto width = reader.Read<std::int32_t>(), height = reader.Read<std::int32_t>();
    const auto grids = reader.Read<std::int32_t>(), count = reader.ReadCount(1);
    const auto isSide = [](std::int32_t side) { return 0 < side && side <= kMaxSide; };
    // The sides are checked before they are multiplied, so the product can't overflow. A larger
    // count is accepted, and the surplus cells aren't used.
    if (!reader || !isSide(width) || !isSide(height) || !isSide(grids) || count < width * height) {
        return Error("damaged cells of the field map");
    }
    // These are set only after the checks, so damaged data leaves a map of size 0, on which each
    // cell counts as blocked.
    MapWidth = width, MapHeight = height, SectorGrids = grids;
    // Reading ends here, so the lists that ToCellData appends are ignored.
    m_cells = reader.ReadBytes(static_cast<std::size_t>(count));
    return {};
}
std::string FieldMapData::ToCellData() const {
    std::string bytes;
    // The type of the number decides its width in the data: an int takes four bytes, an int16_t
    // two.
    const auto write = [&bytes](auto number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); };
    for (const int number : {MapWidth, MapHeight, SectorGrids, static_cast<int>(m_cells.size())}) write(number);
    bytes += m_cells;
    for (const FMCell::Flag flag : {FMCell::Obstacle, FMCell::NoDeploy}) {  // lists of marked cells, for the map tools
        std::vector<std::int16_t> marked;
        for (int i = 0; i < MapWidth * MapHeight; ++i) {
            if (!(m_cells[static_cast<std::size_t>(i)] & flag)) continue;
            // On a map 10 cells wide, index 23 gives x = 23 % 10 = 3 and y = 23 / 10 = 2.
            marked.push_back(static_cast<std::int16_t>(i % MapWidth));
            marked.push_back(static_cast<std::int16_t>(i / MapWidth));
        }
        // This counts numbers, not cells: three marked cells give 6.
        write(static_cast<int>(marked.size()));
        for (const std::int16_t number : marked) write(number);
    }
    return bytes;
}

std::size_t FieldMapData::IndexOf(FieldCell cell) const {
    // With a width of 100, cell {5, 2} has the index 5 + 2 * 100 = 205. Callers must check IsOnMap
    // first: a negative coordinate would give a huge index, and an x beyond the width a cell of
    // another row.
    return static_cast<std::size_t>(cell.x) + static_cast<std::size_t>(cell.y) * static_cast<std::size_t>(MapWidth);
}
FMCell FieldMapData::GetFMCell(FieldCell cell) const {
    return IsOnMap(cell) ? FMCell{static_cast<std::uint8_t>(m_cells[IndexOf(cell)])} : FMCell();
}
void FieldMapData::SetCellFlag(FieldCell cell, FMCell::Flag flag, bool on) {
    if (!IsOnMap(cell)) return;
    char& flags = m_cells[IndexOf(cell)];
    // Only the given flag changes: clearing NoDeploy in 3 gives 3 & ~2 = 1. Free has no bit, so
    // passing it changes nothing.
    flags = static_cast<char>(on ? flags | flag : flags & ~flag);
}
static void ForEachCell(const CellRect& ground, const std::function<void(FieldCell)>& call) {
    for (int y = 0; y < ground.height; ++y) {
        for (int x = 0; x < ground.width; ++x) call({ground.first.x + x, ground.first.y + y});
    }
}
void FieldMapData::SetCellDeployFlag(const CellRect& ground, bool deployed) {
    ForEachCell(ground, [&](FieldCell cell) { SetCellFlag(cell, FMCell::Deployed, deployed); });
}
bool FieldMapData::GetCellDeployFlag(const CellRect& ground) const {
    bool found = false;
    // IsOnMap is needed because the 255 of a cell beyond the map contains the Deployed bit too.
    ForEachCell(ground, [&](FieldCell cell) { found |= IsOnMap(cell) && GetFMCell(cell).val & FMCell::Deployed; });
    return found;
}

// Rocks and trees

struct Placement {
    // Both point into the bytes that were read, so a Placement must not outlive them. ReadDecoData
    // and ReadGroups copy the names that they keep.
    std::string_view group, asset;
    FieldMapData::Size size;
    std::vector<engine::Vec3> places;
};
static Result<std::vector<Placement>> ReadPlacements(std::string_view bytes) {
    std::vector<Placement> placements;
    ByteReader reader(bytes);
    // The numbers given to ReadCount are the least bytes that one item takes: 5 for a group with
    // an empty name (1 for its length, 4 for a count), 9 for an entry with two more 16-bit sizes,
    // and 12 for three floats.
    for (int groups = reader.ReadCount(5); groups > 0; --groups) {
        const std::string_view group = reader.ReadText();
        for (int entries = reader.ReadCount(9); entries > 0; --entries) {
            Placement placement{.group = group, .asset = reader.ReadText()};
            placement.size.width = reader.Read<std::int16_t>();
            placement.size.depth = reader.Read<std::int16_t>();
            for (int left = reader.ReadCount(12); left > 0; --left) {
                // The numbers go into variables first, because the order in which a call evaluates
                // its arguments isn't fixed.
                const float x = reader.Read<float>(), y = reader.Read<float>(), z = reader.Read<float>();
                placement.places.emplace_back(x, y, z);
            }
            placements.push_back(std::move(placement));
        }
    }
    // One check covers all reads above, and a failure discards the whole list.
    if (!reader) return Error("damaged rocks and trees of the field map");
    return placements;
}

// The first and the last cell that an object touches along one axis. It is `cells` long, with its centre at `place`.
static std::pair<int, int> Reach(float place, int cells) {
    const float half = static_cast<float>(cells) * 0.5f;
    // An even length of 4 at 10.0 gives cells 8 to 12. An odd length of 9 at 10.5 has a half of
    // 4.5, rounded up to 5, and gives 10 - 5 = 5 to 10 + 5 + 1 = 16.
    if (cells % 2 == 0) return {static_cast<int>(place - half), static_cast<int>(place + half)};
    const int whole = static_cast<int>(std::ceil(half));
    return {static_cast<int>(place) - whole, static_cast<int>(place) + whole + 1};
}

Result<> FieldMapData::ReadDecoData(std::string_view bytes) {
    constexpr int kSmall = 7;  // up to this size, an object belongs only to the sector of its centre
    // The old objects go before anything is checked, so after an error there are none.
    m_assets.clear();
    m_fixtures.clear();
    // This also protects the divisions by SectorGrids below.
    if (SectorGrids <= 0) return Error("rocks and trees without a map");
    const auto placements = ReadPlacements(bytes);
    if (!placements) return Error(placements.Why());
    int instanceID = 0;
    for (const Placement& placement : *placements) {
        m_assets.emplace_back(placement.asset);
        for (const engine::Vec3& place : placement.places) {
            // Skipped objects use up a number too, so instanceID is the object's position in the
            // data, counted from 0.
            const Fixtance fixture{instanceID++, static_cast<int>(m_assets.size()) - 1, place};
            // Objects a little beyond the edge can be seen from the map, or reach onto it.
            const auto isNear = [](float at, int length) { return std::abs(at) < 2 * static_cast<float>(length); };
            // This must come before the casts below, since converting a float beyond the range of
            // int is undefined.
            if (!isNear(place.x, MapWidth) || !isNear(place.z, MapHeight)) continue;  // also skips NaN
            auto [left, right] = std::pair(static_cast<int>(place.x), static_cast<int>(place.x));
            auto [bottom, top] = std::pair(static_cast<int>(place.z), static_cast<int>(place.z));
            if (placement.size.width > kSmall || placement.size.depth > kSmall) {
                std::tie(left, right) = Reach(place.x, placement.size.width);
                std::tie(bottom, top) = Reach(place.z, placement.size.depth);
            }
            // Limiting the cells to the map keeps the sectors on it. With 100 cells and sectors of
            // 10, an object from 85 to 105 is cut at 99 and stands in sectors 8 and 9.
            for (int y = std::max(bottom, 0) / SectorGrids; y <= std::min(top, MapHeight - 1) / SectorGrids; ++y) {
                for (int x = std::max(left, 0) / SectorGrids; x <= std::min(right, MapWidth - 1) / SectorGrids; ++x) {
                    // The copies in several sectors share their instanceID, which shows that they
                    // are one object.
                    m_fixtures[{x, y}].push_back(fixture);
                }
            }
        }
    }
    return {};
}
const std::vector<FieldMapData::Fixtance>& FieldMapData::FixturesIn(FieldCell sector) const {
    // One shared empty list makes it possible to return a reference for a sector without objects.
    static const std::vector<Fixtance> none;
    const auto found = m_fixtures.find(sector);
    return found != m_fixtures.end() ? found->second : none;
}

std::string FieldMapData::ToDecoData(const Groups& groups, const std::map<std::string, Size>& sizes) {
    std::string bytes;
    const auto write = [&bytes](auto number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); };
    const auto writeText = [&](const std::string& text) {
        // The length is written in groups of 7 bits, lowest first, and the top bit says that more
        // follow. A length of 300 becomes 0xAC, 0x02, and an empty text a single 0.
        for (std::size_t left = text.size();; left >>= 7) {
            write(static_cast<std::uint8_t>(left > 0x7F ? left | 0x80 : left));
            if (left <= 0x7F) break;
        }
        bytes += text;
    };
    write(static_cast<int>(groups.size()));
    for (const auto& [group, entries] : groups) {
        writeText(group);
        write(static_cast<int>(entries.size()));
        for (const auto& [asset, places] : entries) {
            writeText(asset);
            const auto size = sizes.find(asset);
            // An asset without a known size is written as 1 by 1. A plain 1 would make the number
            // an int of four bytes, where ReadPlacements expects two.
            write(size != sizes.end() ? size->second.width : std::int16_t{1});
            write(size != sizes.end() ? size->second.depth : std::int16_t{1});
            write(static_cast<int>(places.size()));
            for (const engine::Vec3& place : places) write(place.x), write(place.y), write(place.z);
        }
    }
    return bytes;
}
Result<FieldMapData::Groups> FieldMapData::ReadGroups(std::string_view decoData) {
    const auto placements = ReadPlacements(decoData);
    if (!placements) return Error(placements.Why());
    Groups groups;
    for (const Placement& placement : *placements) {
        // Entries with the same group and asset are merged. Their sizes aren't kept, so a tool
        // must pass them to ToDecoData itself.
        auto& places = groups[std::string(placement.group)][std::string(placement.asset)];
        places.insert(places.end(), placement.places.begin(), placement.places.end());
    }
    return groups;
}

}  // namespace game
