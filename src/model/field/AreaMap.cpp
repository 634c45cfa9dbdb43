/*
 * Keeps the land that each object claims and works out who owns a cell when claims overlap.
 * Nothing is cached: for each question, OwnersOf gathers the claims in force that touch the ground
 * and Divide paints them onto a grid of owners, while AnyAlone looks at the other claims one by
 * one. Outlines uses the same painting on a grid squeezed to the edges of the claims, then lets
 * Tracer walk the borders. Changes to the claims raise the version, which tells callers that their
 * outlines are out of date.
 */
#include "model/field/AreaMap.h"

#include <algorithm>
#include <array>
#include <ranges>

namespace game {

void AreaMap::Set(const ObjID& object, const FieldArea& area) {
    FieldArea& kept = m_areas[object];
    // Setting an equal area again must not raise the version, or outlines would be traced anew for
    // nothing.
    if (kept == area) return;
    kept = area;
    ++m_version;
}
void AreaMap::Remove(const ObjID& object) {
    if (m_areas.erase(object)) ++m_version;
}
void AreaMap::Clear() {
    m_areas.clear();
    ++m_version;
}

struct Claim {
    ObjID object;
    const FieldArea* area;
    CellRect cells;
};
using Owners = std::vector<std::int64_t>;  // of each cell, row by row

// Finds the owner of each cell by the claims in force; 0: nobody owns it.
static Owners Divide(const CellRect& ground, std::vector<Claim> claims) {
    const auto order = [](const Claim& claim) { return std::tie(claim.area->priority, claim.object); };
    // Sorted from weakest to strongest, since later claims paint over earlier ones. With
    // priorities 1 and 3, the 3 is painted first and the 1 then takes the shared cells. Equal
    // priorities are settled by the smaller object id, so the result doesn't depend on the map's
    // order.
    std::ranges::sort(claims, [&](const Claim& a, const Claim& b) { return order(b) < order(a); });
    // Every cell starts as 0, which is free land.
    Owners owners(static_cast<std::size_t>(ground.width) * static_cast<std::size_t>(ground.height));
    for (const Claim& claim : claims) {
        const CellRect shared = claim.cells.Shared(ground);
        for (int row = 0; row < shared.height; ++row) {
            // On a ground that starts at (10, 20) and is 5 wide, a shared part from (12, 21)
            // starts at (21 - 20) * 5 + 12 - 10 = 7.
            const int start = (shared.first.y - ground.first.y + row) * ground.width + shared.first.x - ground.first.x;
            std::fill_n(owners.begin() + start, shared.width, claim.area->owner);
        }
    }
    return owners;
}
Owners AreaMap::OwnersOf(const CellRect& ground) const {
    std::vector<Claim> claims;
    for (const auto& [object, area] : m_areas) {
        // The claims point into m_areas, so the map must not change until Divide is done.
        if (area.Is(FieldArea::InForce) && area.cells.Overlaps(ground)) claims.push_back({object, &area, area.cells});
    }
    return Divide(ground, std::move(claims));
}

// Whether `call` returns true for any claim that isn't in force. These claims take no land from each other.
template <class Call>
bool AreaMap::AnyAlone(const CellRect& ground, FieldArea::Wanted wanted, const Call& call) const {
    return std::ranges::any_of(m_areas, [&](const auto& entry) {
        const FieldArea& area = entry.second;
        // With `wanted` as InForce the first two conditions exclude each other, so nothing is
        // found and only the divided land counts.
        return !area.Is(FieldArea::InForce) && area.Is(wanted) && area.cells.Overlaps(ground) && call(area);
    });
}

bool AreaMap::IsOverlapArea(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const {
    if (ground.IsEmpty()) return true;
    // `wanted` doesn't filter the land in force, which counts in any case. It only says which of
    // the remaining claims count too.
    return (owner != 0 && std::ranges::count(OwnersOf(ground), owner) > 0) ||  // 0 stands for free land
           AnyAlone(ground, wanted, [&](const FieldArea& area) { return area.owner == owner; });
}
bool AreaMap::IsOverlapAreaOther(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const {
    // Empty ground is tested here because GetOverlabOtherAreaID answers 0 for it, which would read
    // as no overlap.
    return ground.IsEmpty() || GetOverlabOtherAreaID(owner, ground, wanted) > 0;
}
std::int64_t AreaMap::GetOverlabOtherAreaID(std::int64_t owner, const CellRect& ground,
                                            FieldArea::Wanted wanted) const {
    if (ground.IsEmpty()) return 0;
    const auto isOther = [owner](std::int64_t id) { return id > 0 && id != owner; };
    const Owners owners = OwnersOf(ground);
    // Land in force goes first, row by row; other claims are asked only if it has no foreign
    // owner.
    if (const auto other = std::ranges::find_if(owners, isOther); other != owners.end()) return *other;
    std::int64_t found = 0;
    // The result of AnyAlone isn't needed: the lambda stores the owner itself and returns true
    // only to stop the search.
    AnyAlone(ground, wanted, [&](const FieldArea& area) {
        if (isOther(area.owner)) found = area.owner;
        return found != 0;
    });
    return found;
}
bool AreaMap::IsCoverArea(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const {
    if (ground.IsEmpty()) return true;
    const Owners owners = OwnersOf(ground);
    // Several claims in force can cover the ground together, but a claim that isn't in force must
    // cover all of it by itself.
    return (owner != 0 && std::ranges::count(owners, owner) == std::ssize(owners)) ||
           AnyAlone(ground, wanted,
                    [&](const FieldArea& area) { return area.owner == owner && area.cells.Shared(ground) == ground; });
}

// Outlines

// Traces the borders between owners, clockwise around each cell. An edge belongs only to the cell on its right, so that
// each owner's border is traced once.
class Tracer {
public:
    Tracer(const CellRect& ground, const std::vector<std::int64_t>& owners)
        : m_ground(ground), m_owners(owners), m_walked(owners.size()) {}

    std::vector<AreaMap::Outline> Trace() {
        std::vector<AreaMap::Outline> outlines;
        // Runs over points, not cells, so there is one more of them in each direction than there
        // are cells.
        for (int y = 0; y <= m_ground.height; ++y) {
            for (int x = 0; x <= m_ground.width; ++x) {
                for (int side = 0; side < 4; ++side) {
                    // Follow marks the edge that it starts on, so the next call of EdgeFrom gives
                    // 0 and the loop ends.
                    while (const std::int64_t owner = EdgeFrom({x, y}, side))
                        outlines.push_back(Follow({x, y}, side, owner));
                }
            }
        }
        return outlines;
    }

private:
    // Up, right, down, left. kStep leads to the next point, and kCell to the cell on the right of the edge in between.
    static constexpr std::array<FieldCell, 4> kStep = {{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
    static constexpr std::array<FieldCell, 4> kCell = {{{0, 0}, {0, -1}, {-1, -1}, {-1, 0}}};
    static FieldCell Add(FieldCell a, FieldCell b) { return {a.x + b.x, a.y + b.y}; }

    int IndexOf(FieldCell cell) const {
        const bool isInside = 0 <= cell.x && cell.x < m_ground.width && 0 <= cell.y && cell.y < m_ground.height;
        // Cells outside the ground get -1 and so count as free land, which puts a border along the
        // ground's edge.
        return isInside ? cell.y * m_ground.width + cell.x : -1;
    }
    std::int64_t OwnerOf(FieldCell cell) const {
        const int index = IndexOf(cell);
        return index < 0 ? 0 : m_owners[static_cast<std::size_t>(index)];
    }
    // The owner whose border leaves the point in this direction; 0: none, or it was already traced.
    std::int64_t EdgeFrom(FieldCell point, int side) const {
        const FieldCell cell = Add(point, kCell[static_cast<std::size_t>(side)]);
        const std::int64_t owner = OwnerOf(cell);
        // The test for 0 must come first: a cell outside has no owner, and its index of -1 must
        // not reach m_walked.
        if (owner == 0 || m_walked[static_cast<std::size_t>(IndexOf(cell))] & 1 << side) return 0;
        // Three sides on is a turn to the left, so this is the cell across the edge. If the owner
        // is the same there, the edge lies inside his land.
        const FieldCell beyond = Add(cell, kStep[static_cast<std::size_t>((side + 3) % 4)]);
        return OwnerOf(beyond) == owner ? 0 : owner;
    }
    AreaMap::Outline Follow(FieldCell point, int side, std::int64_t owner) {
        // The flags keep their default of true, which fits because only claims in force are
        // traced.
        AreaMap::Outline outline{.owner = owner, .corners = {point}};
        for (int last = side;;) {
            const FieldCell cell = Add(point, kCell[static_cast<std::size_t>(last)]);
            m_walked[static_cast<std::size_t>(IndexOf(cell))] |= static_cast<unsigned char>(1 << last);
            point = Add(point, kStep[static_cast<std::size_t>(last)]);
            // Trying left first joins two cells of one owner that touch only at a corner into a
            // single outline.
            int next = last + 3;  // to the left if it can, else straight on, else to the right
            while (next < last + 6 && EdgeFrom(point, next % 4) != owner) ++next;
            // No edge is left to follow: the walk is back at its start, whose edge is already
            // marked.
            if (next == last + 6) break;
            // Points on a straight line are left out, so a single cell gives just four corners.
            if (next % 4 != last) outline.corners.push_back(point);
            last = next % 4;
        }
        return outline;
    }

    CellRect m_ground;
    // Not a copy, so the owners must outlive the tracer.
    const std::vector<std::int64_t>& m_owners;
    std::vector<unsigned char> m_walked;  // by cell, a bit for each side
};

// The columns or rows where claims begin or end. Nothing changes between two of them, so tracing can skip the rest.
class Sides {
public:
    void Add(int first, int length) { m_places.insert(m_places.end(), {first, first + length}); }
    void Sort() {
        std::ranges::sort(m_places);
        m_places.erase(std::ranges::unique(m_places).begin(), m_places.end());
    }
    int Count() const { return static_cast<int>(m_places.size()); }
    int At(int index) const { return m_places[static_cast<std::size_t>(index)]; }
    int IndexOf(int place) const {
        // Exact only for places that were added before Sort; Outlines asks for no others.
        return static_cast<int>(std::ranges::lower_bound(m_places, place) - m_places.begin());
    }

private:
    std::vector<int> m_places;
};

std::vector<AreaMap::Outline> AreaMap::Outlines(const std::function<bool(const ObjID&)>& isWanted) const {
    std::vector<Outline> outlines;
    std::vector<Claim> claims;
    Sides columns, rows;
    for (const auto& [object, area] : m_areas) {
        const auto& [first, width, height] = area.cells;
        if (area.cells.IsEmpty() || !isWanted(object)) continue;
        if (area.Is(FieldArea::InForce)) {
            claims.push_back({object, &area, area.cells});
            columns.Add(first.x, width);
            rows.Add(first.y, height);
        } else {
            // A claim that isn't in force shares no land, so its rectangle is its outline, given
            // clockwise from `first`.
            const int right = first.x + width, top = first.y + height;
            outlines.push_back({area.owner,
                                area.complete,
                                area.functionOpen,
                                {first, {first.x, top}, {right, top}, {right, first.y}}});
        }
    }
    // Without claims there are no places, and the grid below would get a size of -1.
    if (claims.empty()) return outlines;
    columns.Sort(), rows.Sort();
    // Turns cells into indexes of places. Columns 10 to 14 and 12 to 20 give the places 10, 12, 14
    // and 20, so the second claim starts at 1 and is 2 wide. `first` is replaced last, because
    // both sizes need its old value.
    for (auto& [first, width, height] : claims | std::views::transform(&Claim::cells)) {
        const FieldCell from{columns.IndexOf(first.x), rows.IndexOf(first.y)};
        width = columns.IndexOf(first.x + width) - from.x;
        height = rows.IndexOf(first.y + height) - from.y;
        first = from;
    }
    // Four places enclose three columns, hence one less.
    const CellRect ground{{}, columns.Count() - 1, rows.Count() - 1};
    const Owners owners = Divide(ground, std::move(claims));
    for (Outline& outline : Tracer(ground, owners).Trace()) {
        for (FieldCell& corner : outline.corners) corner = {columns.At(corner.x), rows.At(corner.y)};
        outlines.push_back(std::move(outline));
    }
    return outlines;
}

}  // namespace game
