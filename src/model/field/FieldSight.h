// Whether a place on the field map is where the player looks.
#pragma once
#include "core/FieldCell.h"

namespace game {

enum class Sight {
    Lookup,   // by sectors of the default size
    Eyesight  // by those of the current level of detail, for which the server sends objects
};
bool IsInSight(FieldCell cell, Sight sight);      // in the same sector as the view
bool IsAroundSight(FieldCell cell, Sight sight);  // in that sector or one beside it

}  // namespace game
