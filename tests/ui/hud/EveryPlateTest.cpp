/*
 * Finds every registered plate class and runs each one through the life of two objects. One plate
 * instance opens over the first, loses it, and is then opened over the second, so anything it
 * still holds of the first would show up.
 */
#include "PlateFixture.h"
#include "engine/Named.h"

namespace game {
namespace {

// The class list has no base classes to ask, so a component of each class is made, cast and
// destroyed at once.
std::vector<std::string> PlateNames() {
    std::vector<std::string> names;
    for (ClassInfo* info : NamedClass::All()) {
        auto& probe = *new SceneObject(info->name, &templates());  // components below the templates never wake
        if (dynamic_cast<BillboardDisplay*>(&probe.add(*info))) names.push_back(info->name);
        destroyNow(probe);
    }
    return names;
}

// Each plate opens over one object and then over another. Nothing of the first may be left.
TEST_F(PlateFixture, EveryPlateGoesWithItsObjectAndServesTheNext) {
    for (const std::string& name : PlateNames()) {
        SCOPED_TRACE(name);
        WorldThing& first = Make(ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB));
        auto* const plate = dynamic_cast<BillboardDisplay*>(scene->CreateDisplay(name, true));
        ASSERT_TRUE(plate);
        // The same instance is opened again after it has closed, so it must outlive its closing.
        plate->SetClosedLifeTime(-1);
        plate->OpenOver(first, {});
        step();
        first.object().setPosition({5, 0, 0});
        step();
        // Some plates may decline to open over a given object, hence the condition here and below.
        if (plate->IsOpened()) EXPECT_GE(first.HUDs().size(), 1u);
        destroy(first.object());
        step();
        EXPECT_FALSE(plate->IsOpened());
        EXPECT_TRUE(plate->OwnerObjID().IsEmpty());

        WorldThing& second = Make(ObjID(EnumCategory::City, 1, 2));
        plate->OpenOver(second, {});
        if (plate->IsOpened()) EXPECT_EQ(plate->OwnerObjID(), second.id);
        second.CloseHUDs();
        EXPECT_TRUE(second.HUDs().empty());
        destroy(second.object());
        step();
    }
}

}  // namespace
}  // namespace game
