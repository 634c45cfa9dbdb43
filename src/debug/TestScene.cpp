/*
 * Tries out parts of the game by hand: a unit's states, a box's outline, an effect's size, a
 * cutscene and a map of mines. The components don't call one another, but they change state that
 * the whole game shares, such as the time scale and ResourcesEx::UseAssetBundle. Mines gather in
 * s_mines as their icons are enabled, so the scenes that hold the icons must have been loaded
 * before SavePixelInfo is called.
 */
#include "debug/TestScene.h"

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Weverything"
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

#include "data/assets/MakeModel.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "engine/Application.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "story/cutscenes/CutSceneManager.h"
#include "world/UnitAnimator.h"

namespace game {

void PoolTester::Press(const char& key) {
    if (key == '1' && goUnit) destroyNow(*goUnit);
    if (key == '2' && !goUnit) goUnit = MakeModel("unit_field", "unit_mon_sol_03", object());
    if ((key == '3' || key == '4') && goUnit) {
        goUnit->getOrAdd<UnitAnimator>().Play(key == '3' ? "move" : "attack", 0.2f);
    }
    struct Step {
        char key;
        double change;
    };
    for (const Step& step : {Step{'-', -0.1}, Step{'+', 0.1}, Step{'<', -1}, Step{'>', 1}}) {
        // The step is added to the present scale, and the sum is kept within 0 and 20: at 19.5,
        // '>' gives 20, not 20.5.
        if (step.key == key) setTimeScale(std::clamp(frame().scale + step.change, 0.0, 20.0));
    }
    if (key == '*') setTimeScale(1);
}

void PoolTester::Entity::ApplyHeadRotation(const Quat& inWorld) const {
    // Takes the object's own turn out of the wanted world rotation. If the object is turned by 90
    // degrees and inWorld is 120 about the same axis, the head gets 30.
    head->localRotation = inverse(object->rotation()) * inWorld;
}

void BoxDrawer::SetBound(Vec3 newCenter, Vec3 newExtents) {
    center = newCenter;
    extents = newExtents;
    Draw();
}
void BoxDrawer::update() {
    // Drawing anew in each update lets the box follow its object. With the setting off, what
    // SetBound drew is cleared here at the next update.
    if (LocalData::ShowBattleMapOBBBox) return Draw();
    if (auto* const line = object().get<LineRenderer>()) line->points.clear();
}
void BoxDrawer::Draw() {
    // A path along all twelve edges. The bits of a corner: 1 right, 2 top, 4 back.
    static constexpr int kWay[] = {2, 3, 1, 0, 2, 6, 7, 3, 7, 5, 1, 5, 4, 0, 4, 6};
    auto& line = object().getOrAdd<LineRenderer>();
    line.startColor = line.endColor = color;
    line.points.clear();
    const Vec3 middle = center, size = extents;
    // Neighbours in kWay differ in one bit, so each segment is an edge. Three edges meet at every
    // corner, so one line must retrace some: 3-7, 1-5 and 0-4 are drawn twice.
    for (const int corner : kWay) {
        // Corner 6 has bits 2 and 4, so its side is (-1, 1, 1). The extents are half sizes: 2
        // makes an edge of 4 before the object's transform.
        const Vec3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        line.points.push_back(object().toWorld(middle + side * size));
    }
}

void ParticleScalarWithMode::update() {
    object().localScale = Vec3(sliderValue);
    if (SceneObject* const parent = object().parent()) parent->localScale = Vec3(parentSliderValue);
}

void TestStoryMainGameStarter::awake() {
    ResourcesEx::UseAssetBundle = useAssetBundle;
    if (useAssetBundle) ResourcesEx::Initialize(assetsFolder());
    if (uiScene) uiScene->clone();
}
void TestStoryMainGameStarter::start() {
    // The copy exists before the cutscene is requested, and is kept so that onDisable can destroy
    // it.
    if (directorgui) initdirectorgui = directorgui->clone();
    CutSceneManager::Request_Play_CutScene(_cutScene.value);
}
void TestStoryMainGameStarter::onDisable() {
    CutSceneManager::StopCutScene();
    if (initdirectorgui) destroy(*initdirectorgui);
}

namespace {
struct Mine {
    float x, z;
    std::size_t type;
    bool operator==(const Mine&) const = default;
};
}  // namespace
// Entries stay when their icon is disabled, so one picture can cover several scenes.
static std::vector<Mine> s_mines;

void GenerateGemsMineDistribution::onEnable() {
    constexpr int kFirst = 9, kTypes = 3;
    const int type = IconIndex - kFirst;
    const Vec3 at = object().position();
    const Mine mine{at.x, at.z, static_cast<std::size_t>(type)};
    // Icons 9 to 11 become types 0 to 2; the default -1 becomes -10 and is left out. An icon
    // enabled again at the same place adds nothing.
    if (0 <= type && type < kTypes && std::ranges::find(s_mines, mine) == s_mines.end()) s_mines.push_back(mine);
}
bool GenerateGemsMineDistribution::SavePixelInfo(const std::string& path) {
    constexpr int kSize = 1024;
    std::vector<std::array<std::uint8_t, 3>> pixels(kSize * kSize);
    for (const Mine& mine : s_mines) {
        const int x = static_cast<int>(mine.x), y = static_cast<int>(mine.z);
        if (x < 0 || y < 0 || x >= kSize || y >= kSize) continue;
        auto& pixel = pixels[static_cast<std::size_t>((kSize - 1 - y) * kSize + x)];  // the first row is the top
        // Clearing the pixel first makes a later mine replace an earlier one on the same cell
        // instead of mixing their colours. The type is the index of the channel, which is why
        // onEnable limits it to 0 to 2.
        pixel = {};
        pixel[mine.type] = 255;
    }
    return stbi_write_png(path.c_str(), kSize, kSize, 3, pixels.data(), 3 * kSize) != 0;
}

static const Named<PoolTester> s_pool;
static const Named<BoxDrawer> s_box;
static const Named<ParticleScalarWithMode> s_scalar;
static const Named<NAnimatorConverter> s_converter;
static const Named<TestStoryMainGameStarter> s_story;
static const Named<TestMainGameStarter> s_starter;
static const Named<iPhoneXSimulator> s_simulator;
static const Named<QDTLoaderTest> s_loader;
static const Named<GenerateGemsMineDistribution> s_mineIcon;

}  // namespace game
