/*
 * Builds small scenes of renderers and checks the sorting orders they are given after a step. The
 * first test puts a manager on two scenes and compares orders by material, mirroring, transparency
 * and manual override. The second creates named objects one after another and collects their
 * orders in a string, since each result depends on the names that came before.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "world/graphics/SortingOrders.h"

namespace game {
namespace {

// Hangs a child with one opaque material under the parent. A negative scale mirrors the part in x,
// which moves its order up by one.
Renderer& Part(SceneObject& parent, const char* name, const char* material, float scale = 1) {
    auto& part = *new SceneObject(name, &parent);
    part.localScale.x = scale;
    auto& renderer = part.add<Renderer>();
    renderer.materials = {
        {.name = material, .shader = "ZQ/Background/Base", .values = {{"RenderType", std::string("Opaque")}}}};
    return renderer;
}

TEST(SortingOrders, OfAMaterialAreTheSameInAllScenes) {
    SceneObject &town = *new SceneObject("town"), &village = *new SceneObject("village");
    const Renderer &house = Part(town, "house", "brick"), &twin = Part(town, "house", "brick", -1),
                   &fence = Part(town, "fence", "wood"), &fixed = Part(town, "flag", "cloth"),
                   &glass = Part(town, "pane", "glass"), &cloud = Part(town, "cloud", "air"),
                   &other = Part(village, "house", "brick");
    glass.object().get<Renderer>()->materials[0].values["RenderType"] = std::string("Transparent");
    auto& own = fixed.object().add<NGraphicSortingOverride>();
    own.isManual = true;
    own.orderProperty = 12;
    // Both scenes get their own manager, yet the brick house must come out with the same order in
    // each.
    for (SceneObject* const scene : {&town, &village}) {
        auto& manager = scene->add<NGraphicSortingManager>();
        manager.group = SortingGroup::Props;
        manager.ignoreRenderer.emplace_back(*cloud.object().get<Renderer>());
    }
    step();
    EXPECT_GE(house.sortingOrder, -21000);
    EXPECT_EQ(twin.sortingOrder, house.sortingOrder + 1) << "mirrored";
    EXPECT_GT(fence.sortingOrder, house.sortingOrder);
    EXPECT_EQ(fixed.sortingOrder, 12);
    EXPECT_GE(glass.sortingOrder, -14000) << "transparent ones come last";
    EXPECT_EQ(cloud.sortingOrder, 0);
    EXPECT_EQ(other.sortingOrder, house.sortingOrder);
}

TEST(SortingOrders, OfABackgroundFollowThoseOfOthersBefore) {
    // Orders are remembered by object name beyond a single object, so what earlier tests left
    // would shift the numbers.
    ObjectRendererSortingOrder::Forget();
    std::string orders;
    for (const char* name : {"road", "river", "bridge", "road"}) {
        SceneObject& object = *new SceneObject(name);
        const Renderer &first = Part(object, "a", "stone"), &second = Part(object, "b", "wood"),
                       &again = Part(object, "c", "stone", -1);
        object.add<ObjectRendererSortingOrder>().groundType = ObjectRendererSortingOrder::GroundType::Foreground;
        step();
        for (const Renderer* part : {&first, &second, &again}) orders += std::to_string(part->sortingOrder) + " ";
    }
    // A new name starts one above the name before it: road at -10000, river at -9999, bridge at
    // -9998. The second road gets its old -10000 back. Within an object the first part takes the
    // start, the other two the number after it.
    EXPECT_EQ(orders, "-10000 -9999 -9999 -9999 -9998 -9998 -9998 -9997 -9997 -10000 -9999 -9999 ");
}

}  // namespace
}  // namespace game
