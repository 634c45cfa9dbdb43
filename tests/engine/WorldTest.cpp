/*
 * Checks sounds, particles, triggers and drags while simulated time passes. The tests place
 * objects in the scene, let time go on with pass or act with drag, and then read the components'
 * state or the text that callbacks gathered. The lengths of the passes are chosen around the
 * moments when something should end.
 */
#include <gtest/gtest.h>

#include "engine/Audio.h"
#include "engine/Collider.h"
#include "engine/Particles.h"
#include "engine/Test.h"
#include "engine/Touch.h"

namespace {
using namespace engine;

TEST(World, SoundsAndParticlesEndByTheirOwnClock) {
    auto* const clip = dynamic_cast<AudioClip*>(loadResource("sound_sfx/sfx_door"));
    const auto* const dust = dynamic_cast<SceneObject*>(loadResource("effect_battle/fx_dust"));
    ASSERT_TRUE(clip && dust);
    clip->length = 3;
    auto& sound = (new SceneObject("door"))->add<AudioSource>();
    sound.clip = clip;
    // At double pitch the 3 seconds last 1.5, so the sound still plays after 1.4 and is over after
    // 1.6. The particles don't age meanwhile, as the time scale is 0.
    sound.pitch = 2;
    sound.play();
    SceneObject& cloud = dust->clone();
    const auto& particles = *cloud.get<ParticleSystem>();

    setTimeScale(0);
    pass(1.4);
    EXPECT_TRUE(sound.isPlaying());
    EXPECT_TRUE(particles.isEmitting());
    pass(0.2);
    EXPECT_FALSE(sound.isPlaying());  // sounds go on while the game's time stands still
    setTimeScale(1);
    pass(1.2);
    EXPECT_FALSE(particles.isEmitting());
    EXPECT_TRUE(particles.isAlive());
    pass(0.4);
    EXPECT_FALSE(particles.isAlive());
}

TEST(World, ATriggerTellsOnceOfEachThatComes) {
    // The return type is spelled out because a lambda would otherwise return a copy of the object.
    const auto box = [](const char* name, float x) -> SceneObject& {
        auto& object = *new SceneObject(name);
        object.localPosition = {x, 0, 0};
        object.add<BoxCollider>().size = {2, 2, 2};
        return object;
    };
    box("wall", 1);  // not told, as it stands there from the start
    SceneObject& gate = box("gate", 0);
    SceneObject& tank = box("tank", 10);
    std::string came;
    gate.add<TriggerEvents>().onEnter.add([&](Collider& who) { came += who.object().name + " "; });
    pass(0.1);
    EXPECT_EQ(came, "");
    // The tank now reaches from 0.5 to 2.5 in depth and the gate from -1 to 1, so they overlap
    // without sharing a centre.
    tank.setPosition({0, 0, 1.5f});
    pass(0.1);
    EXPECT_EQ(came, "tank ");
    tank.setPosition({10, 0, 0});
    pass(0.1);
    // Having left, the tank counts as a newcomer again.
    tank.setPosition({0, 0, 0});
    pass(0.1);
    EXPECT_EQ(came, "tank tank ");
}

struct Dragged : Component, TouchListener {
    std::string heard;
    void touchPressed(bool down) override { heard += down ? "down " : "up "; }
    void touchDragEnded() override { heard += "drag-end "; }
};
TEST(World, ADragEndsBeforeItsFingerIsUp) {
    auto& map = *new SceneObject("map");
    map.add<BoxCollider>();
    const auto& dragged = map.add<Dragged>();
    EXPECT_TRUE(drag(map, {100, 0}));
    EXPECT_EQ(dragged.heard, "down drag-end up ");
}

}  // namespace
