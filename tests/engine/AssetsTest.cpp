/*
 * Writes small bundles as JSON into a temporary file, opens them and checks the templates, scenes
 * and settings that come out. Components declared here are registered by name, so that a bundle
 * can ask for them and fill their settings. Loading an asset gives a template, which a test clones
 * to get an object in the scene, while a scene's objects appear there when it is loaded. Wrong
 * input has to end in a null result or a logged message, with defaults kept.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/Animator.h"
#include "engine/Assets.h"
#include "engine/Curve.h"
#include "engine/FontSizePreset.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "engine/Widgets.h"

namespace {
using namespace engine;

// Notes the setting as awake() sees it, which shows whether settings are filled in before the
// component wakes.
struct AssetWindow : Component {
    Bound<Label> lblTitle{"lblTitle"};
    Setting<int> m_rows{"m_rows", 1};
    int rowsAtFirst = 0;
    void awake() override { rowsAtFirst = m_rows; }
};
// Makes the component known by its name; without this neither a bundle nor loadResource could
// create it.
const Named<AssetWindow> s_window;

struct Assets : testing::Test {
    // Puts 32 bytes of filler before the text, which the tests skip by passing 32 to open(). The
    // name depends only on the running test, so a second call within one test overwrites the first
    // file. The stream is a temporary and thus closed before the path is returned.
    std::string Write(const std::string& text) {
        const auto file = std::filesystem::temp_directory_path() /
                          (std::string("assets_test_") + testing::UnitTest::GetInstance()->current_test_info()->name());
        std::ofstream(file, std::ios::binary) << std::string(32, '#') << text;
        return file;
    }
};

TEST_F(Assets, ABundleGivesTemplatesScenesAndOthers) {
    const std::string file = Write(R"({
        "assets": {
            "house": {"position": [1, 2, 3], "components": ["BoxCollider"], "layer": "UI",
                      "children": {"DM_lock": {"active": false}}},
            "AssetWindow": {"settings": {"m_rows": 4}},
            "font_standard": {"kind": "Font"},
            "broken": 5},
        "scenes": {"town": {"ground": {"components": ["GroundCollider"]}, "sky": {
                       "tag": "Sky", "components": ["AssetWindow"], "settings": {"m_rows": 3}}}}})");
    AssetBundle* bundle = AssetBundle::open(file, 32);
    ASSERT_TRUE(bundle);
    auto* house = dynamic_cast<SceneObject*>(bundle->load("house"));
    ASSERT_TRUE(house);
    EXPECT_FALSE(house->active());
    EXPECT_TRUE(rootObjects().empty());  // templates lie outside the scene
    SceneObject& built = house->clone();
    EXPECT_TRUE(built.active());
    EXPECT_EQ(built.layer, 5);
    EXPECT_FALSE(built.find("DM_lock")->active());
    // The house has its box at {1, 2, 3}, right below the start of this ray.
    EXPECT_TRUE(castRay({{1, 9, 3}, {0, -1, 0}}));
    // An unknown name gives a layer on which the ray no longer finds the box.
    built.layer = layerNumber("no such layer");
    EXPECT_FALSE(castRay({{1, 9, 3}, {0, -1, 0}}));
    // This asset lists no components: its own name is enough to give it the component of that
    // name.
    EXPECT_EQ(dynamic_cast<SceneObject*>(bundle->load("AssetWindow"))->get<AssetWindow>()->m_rows, 4);
    EXPECT_EQ(dynamic_cast<Asset*>(bundle->load("font_standard"))->kind, "Font");
    EXPECT_FALSE(bundle->load("missing"));
    // Empties the log, so that the count below is of the broken asset alone.
    takeLog();
    EXPECT_FALSE(bundle->load("broken"));
    EXPECT_EQ(takeLog().size(), 1u);

    // This object outlives the change of scene, while the next one goes with the old scene. With
    // "ground" and "sky" that makes the three root objects expected below.
    built.keepOnLoad = true;
    (new SceneObject("left behind"));
    AssetRequest town = loadSceneAsync("town");
    EXPECT_FALSE(town.done());
    step();
    EXPECT_TRUE(town.done());
    EXPECT_EQ(activeScene(), "town");
    EXPECT_EQ(rootObjects().size(), 3u);
    EXPECT_TRUE(findObject("ground"));
    EXPECT_EQ(findTagged("Sky").at(0)->get<AssetWindow>()->rowsAtFirst, 3);
    EXPECT_FALSE(loadScene("nowhere"));
    bundle->close(true);
    EXPECT_FALSE(hasScene("town"));
    std::filesystem::remove(file);
}

TEST_F(Assets, DamagedBundlesAreRefused) {
    // Nothing, an unfinished object, a list in place of an object, and bytes that aren't UTF-8.
    // Each overwrites the same file.
    for (const char* text : {"", "{", "[1]", "\xff\xff"}) EXPECT_FALSE(AssetBundle::open(Write(text), 32)) << text;
    EXPECT_FALSE(AssetBundle::open("/nowhere"));
    const std::string deep = std::string(200'000, '[') + std::string(200'000, ']');  // nested too deeply for the stack
    // The bundle still opens, as the nesting matters only when its asset is loaded; that then has
    // to fail with null.
    AssetBundle* const bundle = AssetBundle::open(Write(R"({"assets": {"deep": )" + deep + "}}"), 32);
    ASSERT_TRUE(bundle);
    EXPECT_FALSE(bundle->load("deep"));
    bundle->close(true);
    // Called only for the path, which is the same throughout the test.
    std::filesystem::remove(Write(""));
}

TEST_F(Assets, AWindowNeedsNoFile) {
    // The last part of the path is the name of a registered component, from which a template is
    // made, with the label that it binds. Asking again gives the same template, and an
    // unregistered name gives null.
    auto* made = dynamic_cast<SceneObject*>(loadResource("ui/AssetWindow"));
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->clone().get<AssetWindow>()->lblTitle);
    EXPECT_EQ(loadResource("ui/AssetWindow"), made);
    EXPECT_FALSE(loadResource("ui/GUI_NotThere"));
    auto* effect = dynamic_cast<SceneObject*>(loadResource("effect_ui/fx_ui_glow"));
    ASSERT_TRUE(effect);
    auto* animator = effect->clone().get<Animator>();
    animator->play("open");
    pass(1);
    EXPECT_GE(animator->state().normalizedTime, 1);
}

struct SettingsWindow : Component {
    Setting<std::vector<std::string>> names{"names"};
    Setting<std::vector<Vec3>> places{"places"};
    Setting<Color> color{"color"};
    Setting<Curve> curve{"curve"};
};
const Named<SettingsWindow> s_settingsWindow;

TEST_F(Assets, SettingsMayBeListsPlacesColoursAndCurves) {
    AssetBundle* bundle = AssetBundle::open(Write(R"({"assets": {
        "SettingsWindow": {"settings": {"names": ["one, two", "3"], "places": [[1, 2, 3], [4, 5, 6]],
                                        "color": [1, 0.5, 0], "curve": [[0, 2], [4, 6, 1, 0]]}},
        "wrong": {"components": ["SettingsWindow"],
                  "settings": {"names": "one", "places": [[1, 2]], "color": [1], "curve": [[4, 1], [0, 2]]}}}})"),
                                            32);
    const auto settings = [&](const char* name) {
        return dynamic_cast<SceneObject*>(bundle->load(name))->get<SettingsWindow>();
    };
    const SettingsWindow& read = *settings("SettingsWindow");
    EXPECT_EQ(read.names.value, (std::vector<std::string>{"one, two", "3"}));
    EXPECT_EQ(read.places.value, (std::vector<Vec3>{{1, 2, 3}, {4, 5, 6}}));
    // The bundle gives three numbers; the fourth, alpha, is then 1.
    EXPECT_EQ(read.color.value, (Color{1, 0.5f, 0, 1}));
    EXPECT_EQ(read.curve->at(-1), 2);
    // Halfway between 2 and 6 is 4. The second key's incoming slope of 1 over a span of 4 takes
    // off an eighth of 4, which gives 3.5. Outside its keys the curve keeps the value of the
    // nearest one.
    EXPECT_EQ(read.curve->at(2), 3.5f);  // less than 4, half of the way, as the curve arrives rising
    EXPECT_EQ(read.curve->at(5), 6);
    takeLog();
    const SettingsWindow& wrong = *settings("wrong");
    // One message for each setting: a text instead of a list, a place of two numbers, a colour of
    // one, and curve keys that run back in time.
    EXPECT_EQ(takeLog().size(), 4u);
    EXPECT_TRUE(wrong.names->empty() && wrong.places->empty() && wrong.curve->keys.empty());
}

TEST_F(Assets, ALabelMayBeLaidOutToSuitItsFont) {
    AssetBundle* bundle = AssetBundle::open(Write(R"({"assets": {"title": {
        "components": ["Label"], "settings": {"fontName": "Gothic", "fontSize": 16, "fixedFontSize": true}}}})"),
                                            32);
    addFontSizePreset("Gothic", {{20, 18}});
    // The label asks for 16 and gets 18, the nearer of the preset's sizes, though it is listed
    // second.
    EXPECT_EQ(dynamic_cast<SceneObject*>(bundle->load("title"))->get<Label>()->renderingFontSize(), 18);
    // Presets are kept by font name outside the bundle, so this one would otherwise remain for
    // later tests.
    removeFontSizePreset("Gothic");
}

}  // namespace
