/*
 * Plays a cutscene of three clips by hand-made frames and compares the order of events with what
 * is expected. The clips and the track append to one shared list, which Take() hands over and
 * empties, so each check sees only what happened since the last one. The cases cover pausing,
 * jumping, looping, ending from within a clip, and how a clip's weight changes over time.
 */
#include <gtest/gtest.h>

#include "engine/Cutscene.h"
#include "engine/Test.h"

namespace {
using namespace engine;
using Told = std::vector<std::string>;

// Global, as clips and tracks have no link to the test; the fixture clears it for each test.
Told s_told;

struct SayClip : Clip {
    std::string text;
    void enter() override { s_told.push_back("+" + text); }
    void leave() override { s_told.push_back("-" + text); }
};
struct SayTrack : Track {
    void onPlay() override { s_told.push_back("plays"); }
    void onStopped() override { s_told.push_back("stopped"); }
};

struct Cutscenes : testing::Test {
    Cutscene& scene = (new SceneObject("scene"))->add<Cutscene>();
    SceneObject& track = *new SceneObject("track", &scene.object());
    Cutscenes() {
        s_told.clear();
        scene.length = 9;
        track.add<SayTrack>();
        Add("late", 4, 2);  // clips play by their start, whatever their order here
        Add("early", 0, 1);
        Add("moment", 2, 0);
    }
    SayClip& Add(const char* text, float start, float length) {
        auto& clip = (new SceneObject(text, &track))->add<SayClip>();
        clip.text = text;
        clip.start = start;
        clip.length = length;
        return clip;
    }
    Told Take() { return std::exchange(s_told, {}); }
};

TEST_F(Cutscenes, ClipsEnterAndLeaveAsThePlayheadPasses) {
    scene.play([] { s_told.push_back("end"); });
    step(0.5);
    EXPECT_EQ(Take(), (Told{"plays", "+early"}));
    scene.pause();
    pass(20);
    EXPECT_EQ(Take(), Told{});
    scene.setTime(5);  // clips hear of the jump during the pause, also those in between
    step();
    EXPECT_EQ(Take(), (Told{"-early", "+moment", "-moment", "+late"}));
    scene.resume();
    scene.speed = 2;
    // From 5, two seconds at double speed lead to 9, the scene's length, so it also ends here.
    step(2);
    EXPECT_EQ(Take(), (Told{"-late", "stopped", "end"}));
    EXPECT_FALSE(scene.isPlaying());
}

TEST_F(Cutscenes, WhateverEndsThemNoClipStaysEntered) {
    struct Case {
        const char* name;
        void (*end)(Cutscene&);
        Told told;
    };
    // Every case starts with "early" entered, which has to leave before the track stops.
    // Destroying is last, as the scene can't be played afterwards, and it alone doesn't call the
    // callback. The new beginning at 1.5 lies after "early" and before "moment", so no clip
    // enters.
    const Case cases[] = {
        {"stopped", [](Cutscene& scene) { scene.stop(); }, {"-early", "stopped", "end"}},
        {"begun anew", [](Cutscene& scene) { scene.play({}, 1.5f); }, {"-early", "stopped", "end", "plays"}},
        {"destroyed", [](Cutscene& scene) { destroy(scene.object()); }, {"-early", "stopped"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        scene.play([] { s_told.push_back("end"); });
        step(0.5);
        // Drops what the start has told, so that only the ending is compared.
        Take();
        c.end(scene);
        step();
        EXPECT_EQ(Take(), c.told);
    }
}

TEST_F(Cutscenes, AClipMayEndOrRepeatItsCutscene) {
    struct EndClip : Clip {
        void enter() override { cutscene().stop(); }
    };
    auto& end = (new SceneObject("end", &track))->add<EndClip>();
    end.start = 1;
    scene.play();
    step(0.5);
    // This one step passes the starts of "end", "moment" and "late". As "end" stops the scene at
    // 1, the later two must not enter any more.
    step(5);
    EXPECT_EQ(Take(), (Told{"plays", "+early", "-early", "stopped"}));

    destroyNow(end.object());
    scene.loop = true;
    scene.play();
    Take();
    // Runs just to the end; the next step begins the second round, without "stopped" or "plays" in
    // between.
    step(9);
    step(0.5);
    EXPECT_EQ(Take(), (Told{"+early", "-early", "+moment", "-moment", "+late", "-late", "+early"}));
}

TEST_F(Cutscenes, WeightsRiseAndFall) {
    SayClip& clip = Add("weighed", 0, 4);
    clip.blendIn = 1;
    EXPECT_EQ(clip.weight(0), 0);
    EXPECT_EQ(clip.weight(0.25f), 0.25f);
    EXPECT_EQ(clip.weight(2), 1);
    // Without a blendOut the clip keeps its full weight up to its end.
    EXPECT_EQ(clip.weight(4), 1);
    clip.blendOut = 2;
    // Blending out over 2 of the 4 seconds starts at 2, so half is left at 3.
    EXPECT_EQ(clip.weight(3), 0.5f);
    EXPECT_EQ(clip.weight(4), 0);
}

}  // namespace
