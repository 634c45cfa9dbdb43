/*
 * Sizes the grid of marks, and shows one variant of the decoration by switching the others off.
 */
#include "world/field/FieldBattleGrid.h"

#include <algorithm>

#include "engine/Named.h"

namespace game {

void FieldBattleGrid::SetGridSize(int size) {
    size = std::max(size, 0);
    // The same size again keeps the marks. A negative size became 0, which leaves every position
    // outside and so marked.
    if (std::exchange(m_size, size) != size) m_marks.assign(static_cast<std::size_t>(size * size), false);
}

void FieldBattleDeco::SetFieldBattleDeco(int variant) {
    const auto wanted = static_cast<std::size_t>(variant);
    const bool exists = variant >= 0 && wanted < decoObjects.size();
    for (std::size_t i = 0; exists && i < decoObjects.size(); ++i) {
        if (decoObjects[i]) decoObjects[i]->setActive(i == wanted);
    }
    object().setActive(exists);
}

static const Named<FieldBattleGrid> s_grid;
static const Named<FieldBattleDeco> s_deco;

}  // namespace game
