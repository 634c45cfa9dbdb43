/*
 * Checks that effects between widgets are drawn at the right place, and that plates pass their
 * values to the renderer. A plug on the effect reads its queue number from a socket, the first
 * worker packs that number, and the second one writes it into the materials of the receiver's
 * renderer.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Test.h"
#include "ui/controls/UIDrawcallReceiver.h"
#include "ui/controls/UIDrawcallSocket.h"
#include "ui/controls/UIHUD.h"

namespace game {
namespace {

// The controls pass this on without knowing its type, which is why the receiver's worker has to
// cast it back.
struct Queue final : IUIDrawcallParameter {
    int queue = 0;
};

// A window with two pictures, and an effect with one renderer below the second.
struct Drawcalls : testing::Test {
    Drawcalls() {
        // The workers are static and shared by all plugs and receivers, so the destructor has to
        // clear them.
        UIDrawcallPlug::SetExternalWorker([](UIDrawcallPlug& plug) {
            auto parameter = std::make_shared<Queue>();
            parameter->queue = plug.CurRenderQueue();
            return parameter;
        });
        UIDrawcallReceiver::SetExternalWorker([](const auto& parameter, std::vector<Material>& materials) {
            const auto* queue = dynamic_cast<const Queue*>(parameter.get());
            // -1 stands out from any real queue, so a receiver that got no number is easy to spot.
            for (Material& material : materials) material.renderQueue = queue ? queue->queue : -1;
        });
        (new SceneObject("back", &panel->object()))->add<Sprite>().atlasName = "one";
        front = (new SceneObject("front", &panel->object()))->add<Sprite>();
        // Different atlases keep the two pictures in separate draw calls, and the depth puts this
        // one second.
        front->atlasName = "two";
        front->depth = 1;
        effect = new SceneObject("effect", &front->object());
        plug = effect->add<UIDrawcallPlug>();
        renderer = (new SceneObject("mesh", effect))->add<Renderer>();
        // ShownAt() reads the first material, so there has to be one.
        renderer->materials.resize(1);
        renderer->object().add<UIDrawcallReceiver>().m_parentPlug = plug;
    }
    ~Drawcalls() override {
        UIDrawcallPlug::SetExternalWorker({});
        UIDrawcallReceiver::SetExternalWorker({});
    }
    int ShownAt() const { return renderer->materials.front().renderQueue; }
    // Set before the constructor's body runs, which already hangs its objects below the panel.
    Ref<Panel> panel = (new SceneObject("window"))->add<Panel>();
    Ref<Sprite> front;
    Ref<SceneObject> effect;
    Ref<UIDrawcallPlug> plug;
    Ref<Renderer> renderer;
};

TEST_F(Drawcalls, AnEffectIsDrawnWithTheWidgetAboveIt) {
    renderer->object().get<UIDrawcallReceiver>()->setEnabled(true);  // it had no plug when it woke, so it was off
    for (int i = 0; i < 4; ++i) step();
    EXPECT_TRUE(plug->TargetSocket());  // created, as there was none
    EXPECT_EQ(ShownAt(), 3001);
    plug->SetRenderQueueOffset(5);
    // A new offset acts at once, without a frame. The effect moves up by one place only, not by
    // five.
    EXPECT_EQ(ShownAt(), 3002);

    panel->startingRenderQueue = 4000;
    step();
    // Without an object to follow, the socket keeps its old number although the panel has moved.
    EXPECT_EQ(ShownAt(), 3002);
    plug->TargetSocket()->SetHookingObject(&front->object());  // from now on it follows in every frame
    step();
    EXPECT_EQ(ShownAt(), 4002);

    // Taken out of the window and switched off, the effect gives up its socket.
    effect->setParent(nullptr);
    effect->setActive(false);
    EXPECT_FALSE(plug->TargetSocket());
}

TEST_F(Drawcalls, APlateTellsItsRendererWhatHasChanged) {
    auto& number = effect->add<UIHUDNumber>();
    auto& sprite = effect->add<UIHUDSprite>();
    Atlas atlas;
    atlas.width = 512;
    atlas.height = 256;
    atlas.sprites["level"] = {128, 0, 64, 32};
    number.SetNumber(7);
    sprite.SetAtlas(&atlas);
    sprite.SetSpriteName("level");
    step();
    EXPECT_EQ(std::get<int>(renderer->properties["_NumberIndex"]), 7);
    // The first two values are the size, 64 / 512 and 32 / 256, with the height negative because
    // the picture is read downwards. The last two are the start: 128 / 512 from the left, and 1
    // for the top edge.
    EXPECT_EQ(std::get<Vec4>(renderer->properties["_UVRect"]), Vec4(0.125f, -0.125f, 0.25f, 1));
    // The frame has already passed the number on, so there is nothing left to refresh.
    EXPECT_FALSE(number.Refresh());
    sprite.SetSpriteName("unknown");
    step();
    EXPECT_EQ(sprite.SpriteUV(), Vec4());
}

}  // namespace
}  // namespace game
