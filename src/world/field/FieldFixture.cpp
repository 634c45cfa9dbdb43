/*
 * While enabled, a deployable fixture keeps testing for colliders around it and hides its first
 * child as long as there are some. The fixture itself stays active, so the routine can show the
 * child again.
 */
#include "world/field/FieldFixture.h"

#include "core/math/Random.h"
#include "engine/Collider.h"
#include "engine/Layers.h"
#include "engine/Named.h"

namespace game {

void FieldFixture::onEnable() {
    if (justDeploy) run(MakeWay());
}
Routine FieldFixture::MakeWay() {
    for (;;) {
        // The pause varies from 0.1 to 0.199 seconds, which spreads the tests of many fixtures
        // over different frames.
        co_await seconds(0.1 + static_cast<double>(RandomBelow(100)) / 1000);
        if (object().children().empty()) co_return;
        const bool isTaken = !overlapSphere(object().position(), Radius(), layerMask({"C1"})).empty();
        object().children().front()->setActive(!isTaken);
    }
}
FMCell FieldFixture::GetFMCell(FieldCell cell) const {
    // With an xSize of 3, cell (1, 2) is entry 1 + 2 * 3 = 7.
    const auto place = static_cast<std::size_t>(cell.x + cell.y * xSize);
    const bool isHere = CellRect{{}, xSize, ySize}.Holds(cell) && place < useCell->size();
    const int kind = isHere ? useCell.value[place] : -1;
    return 0 <= kind && kind <= FMCell::NoDeploy ? FMCell{static_cast<std::uint8_t>(kind)} : FMCell();
}
// At most half of its size, so that neighbours don't count.
float FieldFixture::Radius() const {
    // Size 1 gives 0.5, size 2 gives 0.01 and size 4 gives 0.75.
    const float half = static_cast<float>(Size()) * 0.5f;
    return half - (half >= 3 ? 1.5f : half >= 2 ? 1.25f : half >= 1 ? 0.99f : 0);
}

static const Named<FieldFixture> s_named;

}  // namespace game
