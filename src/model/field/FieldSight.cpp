/*
 * Compares a cell's sector with the one in view, both picked by the same `Sight`, because sectors
 * of different levels never match.
 */
#include "model/field/FieldSight.h"

#include <algorithm>

#include "model/field/Field.h"

namespace game {

static FieldSector SectorOf(FieldCell cell, Sight sight) {
    return sight == Sight::Lookup ? FieldSector::Of(cell) : FieldSector::Of(cell, Field::Instance().EyesightLOD());
}
static FieldSector Seen(Sight sight) {
    return sight == Sight::Lookup ? Field::Instance().LookupSector() : Field::Instance().EyesightSector();
}
bool IsInSight(FieldCell cell, Sight sight) {
    // A cell off the map has no sector, which would equal a view without one.
    return cell.IsOnMap() && SectorOf(cell, sight) == Seen(sight);
}
bool IsAroundSight(FieldCell cell, Sight sight) {
    return cell.IsOnMap() && std::ranges::count(Seen(sight).Around(), SectorOf(cell, sight)) > 0;
}

}  // namespace game
