/*
 * These tests drive music, effects and hero voices through SoundManager, through game events and
 * through the components that templates send messages to, then look at the audio sources that
 * result in the scene. Music is requested by events and read back with Heard or Music, while
 * effects are mostly counted by clip name. The fixture creates the SoundManager before each test
 * body runs. Simulated time moves only when a test calls pass or step, so checks without such a
 * call in between demand an immediate effect.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_SOUND_HERO_INFO.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "engine/Audio.h"
#include "engine/Test.h"
#include "engine/Widgets.h"
#include "events/BGMClip.h"
#include "events/ClientEvents.h"
#include "tools/TableWriter.h"
#include "ui/video/VideoManager.h"
#include "world/sound/AudioManager.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {
using namespace engine;

struct SoundTest : testing::Test {
    SoundTest() { SoundManager::CreateInstance(); }
    // Volumes go in negated, so an ascending sort puts the loudest first and equal volumes fall
    // back to the order of names. Sources at 0.9 and 0.4 become -0.9 and -0.4 and come out in that
    // order. Paused, stopped and muted sources are left out, so an empty string means silence in
    // that group.
    static std::string Heard(int group) {  // what plays, the loudest first
        std::vector<std::pair<float, std::string>> all;
        for (const SceneObject* const root : rootObjects()) {
            for (const AudioSource* const source : root->getAll<AudioSource>()) {
                if (source->group == group && source->isPlaying() && !source->mute) {
                    all.emplace_back(-source->volume, source->clip->name);
                }
            }
        }
        std::ranges::sort(all);
        std::string names;
        for (const auto& [volume, name] : all) names += (names.empty() ? "" : " ") + name;
        return names;
    }
    // Returns the first source in group 1 whether or not it plays. While two pieces overlap, that
    // may be either of them, so callers use it where a single piece is expected.
    static AudioSource& Music() {
        for (const SceneObject* const root : rootObjects()) {
            for (AudioSource* const source : root->getAll<AudioSource>()) {
                if (source->group == 1) return *source;
            }
        }
        throw std::runtime_error("no music");
    }
    // The same payload goes out with every id, so requests such as stop or pause simply carry an
    // empty name.
    static void Tell(std::string_view id, std::string name = {}, float volume = 0.5f) {
        GameEventHandler::Instance().InvokeDispatchedEvent(
            id, USE_BGM_EVENT{BGMSound(std::move(name), 1, 1, volume), StageType::StageBattle});
    }
};

TEST_F(SoundTest, DropsWhatComesTooSoonOrTooOften) {
    SoundManager::Play_SFX("sfx_ui_x");
    SoundManager::Play_SFX("sfx_ui_x");
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_x"), 1);
    for (int i = 0; i < 8; ++i) {
        pass(0.1);
        SoundManager::Play_SFX("sfx_ui_x");
    }
    // One sound is already running and eight more are asked for at intervals of 0.1, yet the count
    // must stop at five.
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_x"), 5);
    pass(2);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_x"), 0);
}

TEST_F(SoundTest, MusicGivesWayToTheNextInTheOrderOfTheWishes) {
    using namespace GameEvent;
    Tell(ID::BGM_PLAY, "bgm_b");  // loads it, so that it starts at once below
    pass(0.1);
    Tell(ID::BGM_STOP);
    Tell(ID::BGM_PLAY, "bgm_a");
    Tell(ID::BGM_PLAY, "bgm_b");
    pass(0.5);
    // Half a second in, both pieces are audible and the newer one is already the louder. A second
    // later the older one must have gone.
    EXPECT_EQ(Heard(1), "bgm_b bgm_a");
    pass(1);
    EXPECT_EQ(Heard(1), "bgm_b");
    Tell(ID::BGM_PREV_PLAY);
    pass(2);
    EXPECT_EQ(Heard(1), "bgm_a");
    Tell(ID::BGM_STAGE_PLAY);
    pass(2);
    EXPECT_EQ(Heard(1), "bgm_battle_01");
    Tell(ID::BGM_STOP);
    EXPECT_EQ(Heard(1), "");
    // After a stop, the previous music is the piece that was stopped, not the one before it, so
    // bgm_a must not return here.
    Tell(ID::BGM_PREV_PLAY);
    pass(2);
    EXPECT_EQ(Heard(1), "bgm_battle_01");
    Tell(ID::BGM_PAUSE);
    EXPECT_EQ(Heard(1), "");
    Tell(ID::BGM_UNPAUSE);
    EXPECT_EQ(Heard(1), "bgm_battle_01");
}

TEST_F(SoundTest, TheStagesMusicWaitsForTheEndOfAFilm) {
    using namespace GameEvent;
    Tell(ID::BGM_PLAY, "bgm_a");
    pass(0.1);
    VideoPlaySetting film = VideoPlaySetting::OfStory("film");
    film.TargetTexture = new Texture;
    ASSERT_TRUE(VideoManager::Instance().Play(film));
    // The request arrives while the film runs. It must neither be lost nor let bgm_a through, and
    // it is honoured after the film has stopped.
    Tell(ID::BGM_STAGE_PLAY);
    pass(1);
    EXPECT_EQ(Heard(1), "");
    VideoManager::Instance().Stop(false);
    pass(5);
    EXPECT_EQ(Heard(1), "bgm_battle_01");
}

TEST_F(SoundTest, MusicMayBeAClipThatLiesNowhere) {
    auto& clip = *new AudioClip;
    clip.name = "hum";
    clip.length = 9;
    // The clip itself travels under the same id that otherwise carries a name, so listeners to
    // BGM_PLAY have to accept both payloads. The check below compares addresses, to show that this
    // very clip is used.
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::BGM_PLAY, USE_BGM_CLIP_EVENT(clip, 0, 0, 0.5f));
    step(2);
    EXPECT_EQ(Music().clip.get(), &clip);
    EXPECT_TRUE(SoundManager::IsPlayingBGM("hum"));
}

TEST_F(SoundTest, MusicIsAsLoudAsAskedTimesThePlayersSetting) {
    LocalData::Sound_BGMVolume = 0.5f;
    Tell(GameEvent::ID::BGM_PLAY, "bgm_a", 0.8f);
    pass(0.2);
    // The requested 0.8 times the player's 0.5 gives 0.4. The later request for 0.2 heads for 0.1,
    // and the volume gets there gradually.
    EXPECT_FLOAT_EQ(Music().volume, 0.4f);
    Tell(GameEvent::ID::BGM_PLAY, "bgm_a", 0.2f);  // the same music, quieter behind a window
    pass(0.6);
    EXPECT_LT(Music().volume, 0.3f);
    pass(1);
    EXPECT_FLOAT_EQ(Music().volume, 0.1f);
    // A change of the player's setting applies at once: the requested 0.2 times 1 gives 0.2 with
    // no time passing.
    SoundManager::UpdateBGMVolume(1);
    EXPECT_FLOAT_EQ(Music().volume, 0.2f);
    LocalData::Sound_MuteBGM = true;
    EXPECT_EQ(Heard(1), "");
}

TEST_F(SoundTest, InTheWorldItIsOnceOnEachObjectAndEndsWithIt) {
    LoadSample<CLIENT_SOUND_INFO>(R"(
        [TABLE]
        KIND  AssetNames        MaxCount  Volume  Use3DSound  UseLoop
        7     sfx_field_engine  3         1       TRUE        TRUE
    )");
    SceneObject &tank = *new SceneObject("tank"), &truck = *new SceneObject("truck");
    // The tank is listed twice, but an object carries this sound once, so three requests give two
    // sources. MaxCount is 3 and therefore isn't what holds the number down.
    for (SceneObject* const object : {&tank, &tank, &truck}) SoundManager::Play_SFX(7, object);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_field_engine"), 2);
    tank.setPosition({5, 0, 0});
    // The source needs a step to follow the tank to its new place. Once the truck's sound has
    // ended, the source found below must be the tank's.
    step();
    SoundManager::Stop_3DSFX(truck);
    pass(0.5);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_field_engine"), 1);
    EXPECT_EQ(findFirst<AudioSource>()->object().position(), Vec3(5, 0, 0));
    destroyNow(tank);
    pass(0.5);
    EXPECT_EQ(findFirst<AudioSource>(), nullptr);
}

TEST_F(SoundTest, AfterACutsceneTheWorldIsHeardAgainUnlessThePlayerWantsSilence) {
    LoadSample<CLIENT_SOUND_INFO>(
        "[TABLE]\nKIND AssetNames MaxCount Volume Use3DSound UseLoop\n7 sfx_field_engine 3 1 TRUE TRUE");
    SoundManager::Play_SFX(7, new SceneObject("tank"));
    const AudioSource& engine = *findFirst<AudioSource>();
    for (const bool isMuted : {true, false}) {
        LocalData::Sound_MuteSFX = isMuted;
        SoundManager::Set_Mute3DSFX(true);
        EXPECT_TRUE(engine.mute);
        // Lifting the cutscene's mute falls back to the player's own setting instead of simply
        // switching the sound on. With isMuted true the source stays mute, and with false it is
        // heard again.
        SoundManager::Set_Mute3DSFX(false);
        EXPECT_EQ(engine.mute, isMuted);
    }
}

TEST_F(SoundTest, AShotIsHeardToItsEndThoughItsEffectIsGone) {
    LoadSample<CLIENT_SOUND_INFO>("[TABLE]\nKIND AssetNames MaxCount Volume Use3DSound\n7 sfx_field_shot 3 1 TRUE");
    SceneObject& flash = *new SceneObject("flash");
    flash.setPosition({5, 0, 0});
    SoundManager::Play_SFX(7, &flash);
    // Unlike the looping engine above, this sound must outlive its object and stay where the
    // object was. It still plays after 0.8 seconds and has gone by 1.3.
    destroyNow(flash);
    pass(0.8);
    ASSERT_EQ(SoundManager::CountPlaying("sfx_field_shot"), 1);
    EXPECT_EQ(findFirst<AudioSource>()->object().position(), Vec3(5, 0, 0));
    pass(0.5);
    EXPECT_EQ(findFirst<AudioSource>(), nullptr);
}

TEST_F(SoundTest, AHerosSkillIsNotInterrupted) {
    using enum EnumHeroVoice;
    LoadSample<CLIENT_SOUND_HERO_INFO>(R"(
        [TABLE]
        KIND  VoiceType  AssetNames
        1     1          cv_battle_1_select
        1     2          cv_battle_1_move
        1     5          cv_battle_1_skill
        2     1          cv_battle_2_select
        2     2          cv_battle_2_move
    )");
    // The steps build on each other, because no time passes between them. A skill replaces a move,
    // but then neither a move nor a selection by the other hero may replace the skill.
    const struct {
        std::int64_t hero;
        EnumHeroVoice voice;
        bool isAllSelect;
        const char* heard;
    } steps[] = {
        {1, Move, false, "cv_battle_1_move"},
        {1, Skill, false, "cv_battle_1_skill"},
        {2, Move, false, "cv_battle_1_skill"},
        {2, BattleSelect, true, "cv_battle_1_skill"},
    };
    for (const auto& step : steps) {
        SoundManager::Play_BattleCV(step.hero, step.voice, step.isAllSelect);
        EXPECT_EQ(Heard(3), step.heard);
    }
    pass(2);
    // With the skill over, voices give way again: the second hero's selection replaces the first
    // one's, so one voice is heard rather than two.
    SoundManager::Play_BattleCV(1, BattleSelect, true);
    SoundManager::Play_BattleCV(2, BattleSelect, true);
    EXPECT_EQ(Heard(3), "cv_battle_2_select");
}

TEST_F(SoundTest, ATemplateAsksByMessages) {
    auto& object = *new SceneObject("button");
    auto& sounds = object.add<AudioManager>();
    EXPECT_TRUE(object.send("PlaySound", "sfx_ui_click"));
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_click"), 1);
    sounds.Play("sfx_ui_other", ePlayType::NONE);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_other"), 0);
    // The pause keeps the second click clear of the rule against repeats that come too soon. FORCE
    // must still leave one click playing, not two.
    pass(0.1);
    sounds.Play("sfx_ui_click", ePlayType::FORCE);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_click"), 1);
    LoadSample<CLIENT_SOUND_INFO>("[TABLE]\nKIND AssetNames MaxCount Volume Use3DSound\n7 sfx_field_shot 3 1 TRUE");
    object.send("PlaySFX", std::int64_t{7});
    EXPECT_EQ(SoundManager::CountPlaying("sfx_field_shot"), 1) << "here, too";
    object.send("StopSFX", "sfx_ui_click");
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_click"), 0);
    object.add<AniEventSound>().arr_audioClips.value = {"sfx_ui_step"};
    // One clip is listed, so -1 and 1 lie outside the list and must be ignored. Index 0 alone adds
    // a sound.
    for (const int number : {-1, 1, 0}) object.send("AniSoundPlaySFX", number);
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_step"), 1);
    for (const bool mute : {true, false}) {
        object.send("SetMuteSFX", mute);
        sounds.Play("sfx_ui_mute", ePlayType::OVERLAP);
        EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_mute"), mute ? 0 : 1);
    }
    sounds.Play("sfx_ui_loop", ePlayType::OVERLAP, 1, true);
    object.setActive(false);
    step();
    EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_loop"), 0) << "what is hidden is silent";
}

TEST_F(SoundTest, TimeOutsComeOnceAndAtTheLatestAtTheEnd) {
    auto& timeOuts = (new SceneObject("timeOuts"))->add<AudioTimeController>();
    std::string called;
    // The names come from the due times: 0.5 gives "5 ", 0.2 gives "2 " and 9.0 gives "90 ". They
    // are added out of order to show that the due time decides who is called first.
    for (const double due : {0.5, 0.2, 9.0}) {
        timeOuts.AddTimeOut(
            due, [&](const std::string& name) { called += name; }, std::to_string(int(due * 10)) + " ");
    }
    pass(0.3);
    EXPECT_EQ(called, "2 ");
    pass(1);
    EXPECT_EQ(called, "2 5 ");
    // At 1.3 seconds the last one is far from due, so its call comes from the destruction. The
    // callbacks write to a local string, which has to outlive the component.
    destroyNow(timeOuts.object());
    EXPECT_EQ(called, "2 5 90 ");
}

}  // namespace
}  // namespace game
