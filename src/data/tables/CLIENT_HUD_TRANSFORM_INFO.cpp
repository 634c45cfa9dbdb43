/*
 * Turns an attach point into the column of a row that holds its offset. Points that both kinds of
 * rows have go through one list of member pointers, instantiated for each kind, while rows by
 * content check three further points first. A new shared point needs an entry in that list, or it
 * reads as zero.
 */
#include "data/tables/CLIENT_HUD_TRANSFORM_INFO.h"

#include "core/Enums.h"

namespace game {

template <class Columns>
struct AttachPoint {
    eHUDMirroredTransform point;
    // A pointer to the member, not a value, so one constant list serves all rows of the type.
    engine::Vec3 Columns::*column;
};
// The points that both kinds of rows have.
template <class Columns>
static constexpr AttachPoint<Columns> kPoints[] = {
    {eHUDMirroredTransform::NamePlate, &Columns::NamePlate},
    {eHUDMirroredTransform::Menu, &Columns::Menu},
    {eHUDMirroredTransform::Coordinate, &Columns::Coordinate},
    {eHUDMirroredTransform::Indicator, &Columns::Indicator},
    {eHUDMirroredTransform::SelectCenter, &Columns::SelectCenter},
    {eHUDMirroredTransform::TimedTaskGauge, &Columns::TimedTaskGauge},
    {eHUDMirroredTransform::HeadUP, &Columns::Headup},
    {eHUDMirroredTransform::HPBar, &Columns::HPBar},
    {eHUDMirroredTransform::District, &Columns::District},
    {eHUDMirroredTransform::TimeCount, &Columns::TimeCount},
    {eHUDMirroredTransform::Bonus, &Columns::Bonus},
    {eHUDMirroredTransform::NoneWorldObjectHUD, &Columns::NoneWorldObjectHUD},
};

// Returns zero for a point that isn't listed, which callers can't tell from a column that really
// holds zero.
template <class Columns>
static engine::Vec3 Find(const Columns& row, eHUDMirroredTransform wanted) {
    for (const auto& [point, column] : kPoints<Columns>) {
        if (point == wanted) return row.*column;
    }
    return engine::Vec3(0);
}

engine::Vec3 ContentHUDRow::GetPosition(eHUDMirroredTransform point) const {
    switch (point) {
        case eHUDMirroredTransform::Unlock:
            return UnLock;
        case eHUDMirroredTransform::LevelPlate:
            return LevelPlate;
        case eHUDMirroredTransform::Upgradable:
            return Upgradable;
        default:
            // The base is named because deduction from `*this` would pick ContentHUDRow and
            // instantiate a second list for it.
            return Find<gen::CLIENT_HUD_TRANSFORM_INFO_TABLE>(*this, point);
    }
}
engine::Vec3 CategoryHUDRow::GetPosition(eHUDMirroredTransform point) const {
    return Find<gen::CLIENT_HUD_TRANSFORM_INFO_DEFAULT>(*this, point);
}

}  // namespace game
