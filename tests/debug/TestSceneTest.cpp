// Tests the components that developers put into test scenes.
#include "engine/Test.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "debug/TestPawns.h"
#include "debug/TestScene.h"
#include "engine/Application.h"
#include "engine/Widgets.h"
#include "ui/debug/DiagnosticTimer.h"

namespace game {
namespace {

// No test here deletes the objects it makes; the engine is reset after each test instead, so that
// the next one starts anew.
struct TestScenes : testing::Test {
    ~TestScenes() override { engine::reset(); }
    SceneObject& place = *new SceneObject("place");
};

TEST_F(TestScenes, PawnsFollowTheKeys) {
    place.getOrAdd<Animator>().parameters["Attack"] = 1;  // as its template sets it
    auto& pawn = place.add<AutoPawn>();
    // A reference, not a copy, so that it shows the numbers after each key.
    const auto& numbers = place.getOrAdd<Animator>().parameters;
    // The keys are pressed in this order on the same pawn, so each row builds on those before it.
    // The right button gives speed 1 after 'S', but 0 when pressed again; the left one turns
    // attack from 1 to 0 and back. The upper body's layer has weight 1 just where attack is 1 and
    // speed isn't 0.
    const struct {
        char key;
        float stance, attack, speed, upperBody;
    } kKeys[] = {
        {'S', 0, 1, -1, 1}, {AutoPawn::kRightButton, 0, 1, 1, 1}, {AutoPawn::kRightButton, 0, 1, 0, 0},
        {'W', 0, 1, 1, 1},  {AutoPawn::kLeftButton, 0, 0, 1, 0},  {AutoPawn::kLeftButton, 0, 1, 1, 1},
        {'2', 2, 1, 0, 0},
    };
    for (const auto& each : kKeys) {
        SCOPED_TRACE(each.key);
        pawn.Press(each.key);
        EXPECT_EQ(numbers.at("Stance"), each.stance);
        EXPECT_EQ(numbers.at("Attack"), each.attack);
        EXPECT_EQ(numbers.at("Speed"), each.speed);
        EXPECT_EQ(place.get<Animator>()->layerWeight(1), each.upperBody);
    }
}

TEST_F(TestScenes, ASpawnerMakesSoManyPawnsWhichWalkAbout) {
    auto& spawner = place.add<AutoSpawner>();
    for (const char* const model : {"rifleman", "gunner"}) {
        spawner.goPawns.push_back(Ref<SceneObject>(*new SceneObject(model, &templates())));
    }
    spawner.maxPawnCount = 40;
    spawner.spawnInterval = 0.01f;
    // At one pawn in 0.01 seconds, 40 need 0.4 seconds. Two seconds leave time for more, so the
    // exact count also shows that spawning stops at the maximum.
    pass(2);
    ASSERT_EQ(spawner.autoPawns.size(), 40u);
    std::set<std::string> models;
    for (const auto& pawn : spawner.autoPawns) models.insert(pawn->object().name);
    EXPECT_EQ(models.size(), 2u);
    const Vec3 before = spawner.autoPawns[0]->object().position();
    pass(1);
    EXPECT_GT(length(spawner.autoPawns[0]->object().position() - before), 0.1f);
}

TEST_F(TestScenes, TheHeadOfAGunTurnsWhereItShould) {
    // The parent is turned by 30 degrees, so a head turned by 90 relative to it would face 120.
    // The expected 90 shows that the rotation counts in the world.
    place.localRotation = fromEuler({0, 30, 0});
    SceneObject& head = *new SceneObject("head", &place);
    PoolTester::Entity{place, head}.ApplyHeadRotation(fromEuler({0, 90, 0}));
    EXPECT_NEAR(toEuler(head.rotation()).y, 90, 1e-3);
}

TEST_F(TestScenes, ABoxIsDrawnByItsTwelveEdges) {
    auto& box = place.add<BoxDrawer>();
    step();
    // The line comes only with the first bounds; a frame without them makes none.
    EXPECT_FALSE(place.get<LineRenderer>());
    box.SetBound({0, 0, 0}, {1, 2, 3});
    const auto& way = place.get<LineRenderer>()->points;
    std::set<std::pair<int, int>> edges;
    // Numbers a corner with one bit for each axis: where x and z are above 0 but y isn't, it is 1
    // + 4 = 5.
    const auto corner = [](Vec3 at) { return (at.x > 0 ? 1 : 0) + (at.y > 0 ? 2 : 0) + (at.z > 0 ? 4 : 0); };
    // One line can't pass all edges of a box without going over some again. The ordered pairs in a
    // set count such an edge once, in whichever direction it is drawn. The inner braces choose the
    // std::minmax that returns values; with two plain arguments it would return references to
    // temporaries.
    for (std::size_t i = 1; i < way.size(); ++i) edges.insert(std::minmax({corner(way[i - 1]), corner(way[i])}));
    EXPECT_EQ(edges.size(), 12u);
    // Corners joined by an edge differ in one axis, thus in one bit: 5 ^ 4 = 1, while 5 ^ 6 = 3
    // would be a diagonal.
    for (const auto& [from, to] : edges) EXPECT_TRUE(std::has_single_bit(static_cast<unsigned>(from ^ to)));
}

TEST_F(TestScenes, MinesBecomeAPicture) {
    place.localPosition = {5, 0, 7};
    auto& icon = (new SceneObject("icon", &place))->add<GenerateGemsMineDistribution>();
    // The icon is switched off while its index changes, so that it comes on with the index already
    // set.
    icon.object().setActive(false);
    icon.IconIndex = 10;
    icon.object().setActive(true);
    const std::string path = engine::dataFolder() + "/Image.png";
    EXPECT_TRUE(GenerateGemsMineDistribution::SavePixelInfo(path));
    EXPECT_GT(std::filesystem::file_size(path), 100u);
    // A missing folder isn't created; saving reports the failure by its result.
    EXPECT_FALSE(GenerateGemsMineDistribution::SavePixelInfo(engine::dataFolder() + "/nowhere/Image.png"));
}

TEST_F(TestScenes, ATimerTellsWhichTexturesCameAndWent) {
    const auto show = [&](const char* name, int size) {
        auto& texture = *new Texture;
        texture.name = name;
        texture.width = texture.height = size;
        auto& widget = (new SceneObject(name, &place))->add<TextureWidget>();
        widget.texture = texture;
        return Ref<TextureWidget>(widget);
    };
    // These two exist before the timer, so it can tell them from what comes later. At four bytes a
    // pixel they take 16 * 16 * 4 = 1,024 and 8 * 8 * 4 = 256 bytes.
    const auto old = show("old", 16), kept = show("kept", 8);
    const DiagnosticTimer timer("test", DiagnosticTimer::Textures::Compared);
    const auto added = show("new", 4);
    // This also comes after the timer, yet the expected report counts three textures and leaves it
    // out.
    show("d_hidden", 64);
    // Must be put together before `old` is destroyed, as it asks for the slot of its texture.
    const std::string expected = *Format(
        "++++ Texture2D Inspect: test\n"
        " old(Texture2D):  | InstID: {0} | Alloc: 1,024B(0B) | State: Removed\n"
        " kept(Texture2D):  | InstID: {1} | Alloc: 256B(0B) | State: Stay\n"
        " new(Texture2D):  | InstID: {2} | Alloc: 64B(0B) | State: Added\n"
        "++++ Total  3 objs  0 KB\n==============================",
        old->texture->slot(), kept->texture->slot(), added->texture->slot());
    // Destroyed at once, since no frame passes before the report.
    destroyNow(old->object());
    EXPECT_EQ(timer.Report(), expected);
}

}  // namespace
}  // namespace game
