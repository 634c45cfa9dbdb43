/*
 * Defines one static Named object for each of the two note components.
 */
#include "debug/FieldMarks.h"

#include "engine/Named.h"

namespace game {

static const Named<FieldMapRectShow> s_squares;
static const Named<RegionProjectorData> s_colors;

}  // namespace game
