// What cutscenes show and hold while they play.
#include "app/StageManager.h"
#include "core/jobs/Held.h"
#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/Named.h"
#include "engine/PostEffects.h"
#include "engine/Test.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/GameFixture.h"
#include "ui/guides/GUI_StoryCutScene.h"
#include "ui/guides/GUI_Talk.h"

namespace game {
namespace {

using Settings = std::map<std::string, std::string>;

// Holds a cutscene with a single track, below which Add hangs the clips. The members are
// initialised in the order they are written, so root has to come before track and cutscene, which
// are both made from it. Twenty seconds are more than any test here plays.
struct StoryClips : GameFixture {
    SceneObject& root = *new SceneObject("cutscene");
    SceneObject& track = *new SceneObject("track", &root);
    Cutscene& cutscene = root.add<Cutscene>();

    StoryClips() { cutscene.length = 20; }
    // Looks each setting up by its field's path and has the field parse the text into the
    // component. The offset counts from the start of the whole object, which dynamic_cast to void*
    // gives even where Component is not its first base. A name that no field has is passed over,
    // so one set of settings can serve many classes, but a value that can't be read fails the
    // test.
    static void Set(Component& component, ClassInfo& info, const Settings& settings) {
        for (const auto& [name, value] : settings) {
            for (const BoundField& field : info.fields.fields) {
                if (field.path == name) {
                    EXPECT_TRUE(field.read(static_cast<char*>(dynamic_cast<void*>(&component)) + field.offset, value,
                                           component.object()));
                }
            }
        }
    }
    // The name has to be that of a registered class derived from Clip: the result of findClass is
    // used unchecked, and the cast of a reference throws for any other component.
    Clip& Add(std::string_view name, const Settings& settings) {
        ClassInfo& info = *findClass(name);
        auto& clip = dynamic_cast<Clip&>((new SceneObject("clip", &track))->add(info));
        Set(clip, info, settings);
        return clip;
    }
    GUI_StoryCutScene& Window() { return *Opened<GUI_StoryCutScene>(); }
};

TEST_F(StoryClips, ANarrationIsTypedWhileThePictureStandsStill) {
    // The speed and delay tag is never shown, and neither is the last '<', which opens no tag, so
    // "d<3" ends up as "d3". The doubled backslash puts a backslash and an n into the text, and
    // these two characters stay as they are.
    Add("StoryUIControlClip", {{"_controlType", "2"}, {"szMainParam", "Ab<speed0.1/delay1>[ff0000]\\nc[-]d<3"}});
    cutscene.play();
    pass(0.2);
    ASSERT_TRUE(Window().m_NarrationRoot->active());
    // Takes the blinking cursor off the end, of which only the size counts. Inside the red text it
    // has its own colour tags, so "[ff0000]|[-]" removes 12 characters; in plain text it is one,
    // and between two blinks there is none.
    const auto text = [&] {
        const std::string all = Window().m_typing_Naration->object().get<Label>()->text;
        const std::string cursor = all.ends_with("|[-]") ? "[ff0000]|[-]" : all.ends_with("|") ? "|" : "";
        return all.substr(0, all.size() - cursor.size());
    };
    EXPECT_TRUE(cutscene.isPaused());
    EXPECT_EQ(text(), "[ff0000]A[-]");  // a colour holds for all text up to its end
    pass(2);                            // without a speed, each letter takes a second
    EXPECT_EQ(text().find("\\n"), std::string::npos);
    pass(1.3);
    EXPECT_NE(text().find("\\n"), std::string::npos);
    pass(1);
    EXPECT_EQ(text(), "[ff0000]Ab\\nc[-]d3");
    EXPECT_FALSE(cutscene.isPaused());
}

TEST_F(StoryClips, ATalkStopsThePictureUntilItIsRead) {
    Add("StoryUIControlClip", {{"szMainParam", "Emily"}, {"szSubParam", "Hello"}});
    Add("StoryUIControlClip", {{"_controlType", "3"}, {"szMainParam", "Title"}, {"start", "2"}});
    cutscene.play();
    // The title's clip starts at 2, but five seconds don't bring it up, as the picture stands
    // still while the talk is open. Only after Close does the time go on, and 2.1 seconds more
    // take it past that start.
    pass(5);
    EXPECT_TRUE(cutscene.isPaused());
    EXPECT_EQ(Opened<GUI_Talk>()->noticePacks[0].lbl_Name->text, "Emily");
    Opened<GUI_Talk>()->Close();
    pass(2.1);
    EXPECT_FALSE(cutscene.isPaused());
    EXPECT_EQ(Window().m_Label_Title->text, "Title");
    EXPECT_TRUE(Window().m_TitleRoot->active());
    pass(1.5);
    EXPECT_FALSE(Window().m_TitleRoot->active());
}

TEST_F(StoryClips, TheWindowThatAClipHasOpenedClosesWithTheCutscene) {
    // It is the track that closes the window when the cutscene stops. The last test below adds
    // none and has to close the window itself.
    track.add(*findClass("StoryUIExtentionTrack"));
    Add("StoryUIETCClip", {});
    cutscene.play();
    pass(0.5);
    EXPECT_TRUE(Opened<GUI_StoryCutScene>());
    cutscene.stop();
    EXPECT_FALSE(Opened<GUI_StoryCutScene>());
}

TEST_F(StoryClips, ASoundThatGoesOnFadesAsItsClipSays) {
    auto& director = *new SceneObject("director", &root);
    director.add<Camera>();
    cutscene.director = &director;
    // The volume is a curve of time and value, falling from 1 at the start to 0 after two seconds.
    // At one second it is halfway, so 0.5 is expected, and the tolerance covers the step by which
    // the loop may overshoot.
    Add("PlayLoop_SFXClip", {{"audioClip", "sfx_ui_wind"}, {"volume", "[[0, 1], [2, 0]]"}, {"length", "2"}});
    cutscene.play();
    while (cutscene.time() < 1) step(0.01);
    // Starts at full volume, so that the check fails if no source plays this sound at all.
    float volume = 1;
    for (const SceneObject* const object : rootObjects()) {
        for (const AudioSource* const source : object->getAll<AudioSource>()) {
            if (source->clip && source->clip->name == "sfx_ui_wind") volume = source->volume;
        }
    }
    EXPECT_NEAR(volume, 0.5f, 0.02f);
}

TEST_F(StoryClips, EffectsOfThePictureLastAsLongAsTheirClips) {
    auto& director = *new SceneObject("director", &root);
    director.add<Camera>();
    cutscene.director = &director;
    auto& profile = (new SceneObject("profile", &root))->add<PostEffects>();
    profile.profile.depthOfField.focusDistance = 3;
    Set(track.add(*findClass("CameraPostEffectTrack")), *findClass("CameraPostEffectTrack"), {});
    // The field is read with root as its object, where Set would pass the track's own. The object
    // named "profile" hangs below root.
    for (const BoundField& field : findClass("CameraPostEffectTrack")->fields.fields) {
        auto* const component = track.components().front();
        if (field.path == std::string_view("_ShaderFile")) {
            field.read(static_cast<char*>(dynamic_cast<void*>(component)) + field.offset, "profile", root);
        }
    }
    // Both clips start at 1, so at 1.25 they are a quarter of a second old. The bloom is then on
    // its way from 2 to 4. The lookup is halfway through its blend of 0.5 seconds, which makes 0.8
    // * 0.5 = 0.4.
    Add("CameraPostBloomClip", {{"start", "1"}, {"Intensity", "[[0, 2], [1, 4]]"}});
    Add("CameraPostLUTClip", {{"start", "1"}, {"_LutTex", "night"}, {"_LutPower", "0.8"}, {"blendIn", "0.5"}});
    cutscene.play();
    pass(0.5);
    // The director has its effects only while the cutscene plays. Before the clips begin they show
    // the values of the profile, such as the focus distance of 3, and after stop the component is
    // gone.
    const Ref<PostEffects> effects = director.get<PostEffects>();
    ASSERT_TRUE(effects);
    EXPECT_FALSE(effects->profile.bloom.on);
    EXPECT_EQ(effects->profile.depthOfField.focusDistance, 3);
    while (cutscene.time() < 1.25f) step(0.01);
    EXPECT_TRUE(effects->profile.bloom.on);
    EXPECT_GT(effects->profile.bloom.intensity, 2);
    EXPECT_NEAR(effects->profile.lookup.contribution, 0.4, 0.02);
    pass(1);
    EXPECT_FALSE(effects->profile.bloom.on || effects->profile.lookup.on);
    cutscene.stop();
    EXPECT_FALSE(director.get<PostEffects>());
}

// Plays every registered clip class for a moment and stops it in the middle. Nothing may stay
// behind: no window, hold, camera object or routine. A new clip class is covered as soon as it is
// registered.
TEST_F(StoryClips, CutOffAnywhereTheyHoldNothing) {
    // Windows that were open before the first clip don't count against any of them.
    const std::set<std::string> before = [&] {
        std::set<std::string> open;
        for (const auto* const display : scene->Displays()) {
            if (display->IsOpened()) open.insert(display->PrefabID());
        }
        return open;
    }();
    int count = 0;
    for (ClassInfo* const info : NamedClass::All()) {
        // Whether a class is a clip shows only on an object made from it, so one is made among the
        // templates and destroyed at once.
        auto& probe = *new SceneObject(info->name, &templates());
        const bool isClip = dynamic_cast<Clip*>(&probe.add(*info));
        destroyNow(probe);
        if (!isClip) continue;
        SCOPED_TRACE(info->name);
        ++count;
        const std::size_t routines = running().routines;
        Clip& clip = Add(info->name, {{"_szLocationText", "A"}, {"szMainParam", "B"}});
        cutscene.play();
        pass(0.3);
        cutscene.stop();
        // The next round needs the track to itself, or this clip would play again along with the
        // next one.
        destroyNow(clip.object());
        scene->CloseDisplay<GUI_StoryCutScene>();  // as the clip's own track does
        // Gives windows and routines time to finish closing before they are counted.
        pass(3);
        for (const auto* const display : scene->Displays()) {
            if (!before.contains(display->PrefabID())) EXPECT_FALSE(display->IsOpened()) << display->PrefabID();
        }
        for (const Hold hold : {Hold::Touches, Hold::MainMenu, Hold::Camera, Hold::Battle})
            EXPECT_FALSE(Held::Is(hold));
        EXPECT_FALSE(CutSceneManager::CAMERA_OBJECT);
        EXPECT_LE(running().routines, routines);
    }
    // Without this the test would also pass if the loop found no clips.
    EXPECT_GT(count, 20);
}

}  // namespace
}  // namespace game
