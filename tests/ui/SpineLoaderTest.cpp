/*
 * Checks that a speaker's animated figure is placed in a corner, replaced on the next load, and
 * removed along with the window it speaks for. The figure is looked up in the scene after each
 * step, as the loader creates and destroys it by itself.
 */
#include "GuiFixture.h"
#include "core/content/Defines.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "engine/Named.h"
#include "engine/Renderer.h"
#include "tools/TableWriter.h"
#include "ui/guides/GUI_SpineLoader.h"

namespace game {
namespace {

struct TestCaptain : SkeletonAnimation {};
// The loader knows its figure only by the SpineName in the table, so the type has to be registered
// under its name.
const Named<TestCaptain> s_captain;
class GUI_TestTalk final : public WindowDisplay {};
const Named<GUI_TestTalk> s_talk;

using Speakers = GuiFixture;

TEST_F(Speakers, StandInTheirCornerUntilTheirWindowCloses) {
    // Hero 5 leads to the figure registered above, while hero 4 leads to "nobody", a name without
    // a figure.
    LoadSample<CLIENT_NPCNOTICE_DIALOGUE_INFO>(
        "[NOTICE]\nKIND Index ShowHeroKIND SpineName\n1 1 4 nobody\n1 2 5 TestCaptain");
    // The shader is checked on this camera, which has to share the figure's layer.
    auto& camera = (new SceneObject("spine"))->add<Camera>();
    camera.object().layer = Defines::LAYER_UISpine;
    scene->Workspace()->AddDynamicUICamera(&camera);
    GUI_TestTalk& talk = *Open<GUI_TestTalk>();
    GUI_SpineLoader& loader = *Open<GUI_SpineLoader>({.targetDisplay = talk, .heroKind = 5, .shaderKindFromQDT = 1});

    const Ref<TestCaptain> captain = findFirst<TestCaptain>();
    ASSERT_TRUE(captain);
    EXPECT_EQ(captain->object().parent(), loader.trBottomLeft.get());
    EXPECT_EQ(captain->object().localPosition, Vec3(250, 385, 0));
    EXPECT_EQ(captain->object().layer, Defines::LAYER_UISpine);
    EXPECT_EQ(camera.object().get<ReplacementShader>()->tag, "Hologram");

    EXPECT_FALSE(loader.Load(&talk, 4, false, 0));  // a hero without a picture leaves the corner empty
    step();
    EXPECT_FALSE(findFirst<TestCaptain>());
    EXPECT_EQ(camera.object().get<ReplacementShader>()->tag, "");
    // A figure can also be loaded by its name, without going through a hero.
    EXPECT_TRUE(loader.Load(&talk, "TestCaptain", false, 0));
    // Closing the window is enough: the loader notices it, closes itself and takes the figure
    // along.
    talk.Close();
    step();
    EXPECT_FALSE(loader.IsOpened());
    EXPECT_FALSE(findFirst<TestCaptain>());
}

}  // namespace
}  // namespace game
