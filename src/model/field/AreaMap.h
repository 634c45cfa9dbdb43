// The land that cities and guilds claim on the field map. Where claims in force overlap, a cell belongs to the claim
// that was there first. A claim that isn't in force yet takes no land from others.
//     if (areas.IsCoverArea(User::GuildDBID(), ground, FieldArea::InForce)) ...
//     for (const AreaMap::Outline& outline : areas.Outlines(&IsShown)) ...
#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "core/containers/HashMap.h"

namespace game {

struct FieldArea {
    enum Wanted : unsigned char { Any, Complete = 1, FunctionOpen = 2, InForce = 3 };

    std::int64_t owner = 0;  // a guild's database id, or a city's kind
    CellRect cells;
    bool complete = true, functionOpen = true;
    std::int64_t priority = 1;  // the smaller one keeps the land
    bool operator==(const FieldArea&) const = default;

    // What an object claims: its own ground, which is `volume` cells wide, and `size` / 2 cells more on each side.
    static CellRect Around(FieldCell place, int volume, int size) {
        return CellRect{place, volume, volume}.Grown(size / 2).Clipped();
    }
    bool Is(Wanted wanted) const { return !(wanted & ~(complete * Complete | functionOpen * FunctionOpen)); }
};

class AreaMap {
public:
    // The border of one owner's land, given by its corners. Around a hole, it runs in the opposite direction.
    struct Outline {
        std::int64_t owner = 0;
        bool complete = true, functionOpen = true;
        std::vector<FieldCell> corners;
        bool operator==(const Outline&) const = default;
    };

    void Set(const ObjID& object, const FieldArea& area);
    void Remove(const ObjID& object);
    void Clear();

    // An empty `ground` counts as overlapped and covered by any land.
    bool IsOverlapArea(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const;
    bool IsOverlapAreaOther(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const;
    std::int64_t GetOverlabOtherAreaID(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const;
    bool IsCoverArea(std::int64_t owner, const CellRect& ground, FieldArea::Wanted wanted) const;

    // The outlines of the land that these objects claim, as if there were no others.
    std::vector<Outline> Outlines(const std::function<bool(const ObjID&)>& isWanted) const;
    std::uint32_t Version() const { return m_version; }  // changes whenever outlines must be traced again

private:
    std::vector<std::int64_t> OwnersOf(const CellRect& ground) const;
    template <class Call>
    bool AnyAlone(const CellRect& ground, FieldArea::Wanted wanted, const Call& call) const;

    HashMap<ObjID, FieldArea> m_areas;
    std::uint32_t m_version = 0;
};

}  // namespace game
