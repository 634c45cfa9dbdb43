/*
 * Plays one cutscene that exists and one that doesn't, and checks that the end callback comes
 * either way.
 */
#include "engine/Assets.h"
#include "engine/Cutscene.h"
#include "engine/HttpServer.h"
#include "engine/Named.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/GuiFixture.h"

namespace game {
namespace {

struct cutscene_large : Cutscene {};  // found by its name, without a template in the assets
const Named<cutscene_large> s_scene;

struct CutSceneStage : GuiFixture {};

TEST_F(CutSceneStage, LastsAsLongAsItsCutscene) {
    // The cutscene makes another scene the active one, and the checks afterwards still read this
    // object.
    scene->object().keepOnLoad = true;
    int ended = 0;
    const auto play = [&](std::string_view file) {
        CutSceneManager::Request_Play_LargeScale_CutScene(file, false, false, [&] { ++ended; });
    };
    play("cutscene_large");
    EXPECT_TRUE(waitUntil([] { return CutSceneManager::IsRunning(); }));
    EXPECT_EQ(activeScene(), CutSceneManager::EMPTY_CUTSCENE);
    EXPECT_TRUE(scene->HiddenUIGroup());
    EXPECT_TRUE(waitUntil([&] { return ended == 1; }));
    EXPECT_FALSE(scene->HiddenUIGroup());
    // Without a callback for an unknown name too, whoever waits for the end would wait forever.
    play("cutscene_missing");
    EXPECT_TRUE(waitUntil([&] { return ended == 2; }));
}

}  // namespace
}  // namespace game
