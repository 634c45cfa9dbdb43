// The title screen and its film, as players see them.
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/system/File.h"
#include "data/tables/CLIENT_VIDEO_TEXT.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/title/GUI_TitleScreen.h"
#include "ui/video/GUI_IntroCIScreen.h"
#include "ui/video/GUI_VideoBack.h"
#include "ui/video/GUI_VideoClose.h"
#include "ui/video/GUI_VideoFade.h"
#include "ui/video/GUI_VideoTalk.h"
#include "ui/video/VideoManager.h"

namespace game {
namespace {

struct Title : GuiFixture {
    Title() {
        engine::setAssetsFolder(engine::dataFolder());
        // The film's file holds nothing but its length, and the times in the tests below count on
        // these 20 seconds.
        EXPECT_TRUE(WriteFile(engine::dataFolder() + "/movie/movie_title.mp4", R"({"seconds": 20})"));
    }
    ~Title() override {
        // A test may have lost its scene by now, hence the check.
        if (scene) scene->CloseDisplay<GUI_TitleScreen>();
        engine::setAssetsFolder("");
    }
};

TEST_F(Title, ShowsHowFarTheStartIs) {
    using enum eLoadingCategory;
    GUI_TitleScreen::SetProgress(PATCH, 1, "nobody sees it");
    const auto* const title = Open<GUI_TitleScreen>();
    // Neither this nor the call before Open may leave a trace, or the first case below would find
    // more than 0.1.
    GUI_TitleScreen::SetProgress(QDT, 1, "forgotten when the film begins");
    EXPECT_FALSE(GUI_TitleScreen::IsPrepared());
    engine::step();
    engine::step();
    engine::step();
    ASSERT_TRUE(GUI_TitleScreen::IsPrepared());

    const struct {
        const char* name;
        eLoadingCategory category;
        // INITIAL makes up a tenth of the total and PATCH a fifth, and a percent above 1 counts as
        // 1. So 1.7 gives 0.1, and 0.8 then gives 0.1 + 0.2 * 0.8 = 0.26. The total never falls:
        // PATCH at 0.5 would be 0.2, but 0.26 stays.
        float percent, total;
    } cases[] = {
        {"a tenth of all", INITIAL, 1.7f, 0.1f}, {"a fifth", PATCH, 0.8f, 0.26f},   {"never back", PATCH, 0.5f, 0.26f},
        {"less than nothing", QDT, -1, 0.26f},   {"nothing known", _Max, 1, 0.26f},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GameEventHandler::Instance().InvokeDispatchedEvent(UI_TITLE_LOADING_PROGRESS{c.category, c.percent, c.name});
        EXPECT_FLOAT_EQ(title->GetProgressTotal(), c.total);
        // The text is taken over even when the total doesn't move.
        EXPECT_EQ(title->LastLog(), c.name);
    }
    engine::step(0.1);
    EXPECT_EQ(title->m_lblProcess->text, "26 %");
}

TEST_F(Title, MayFollowTheLogosOfWhoMadeIt) {
    auto* const intro = scene->CreateDisplay<GUI_IntroCIScreen>();
    SceneObject& logos = intro->m_splashTweener->object();
    for (const char* const name : {"publisher", "studio"}) new SceneObject(name, &logos);
    int ends = 0;
    intro->onNotifyCallback.add([&](auto&, auto&) { ++ends; });
    // Joins the names of all visible logos, so two at the same time would give "publisherstudio"
    // and fail.
    const auto shown = [&] {
        std::string names;
        for (const SceneObject* const logo : logos.children()) names += logo->activeSelf() ? logo->name : "";
        return names;
    };
    // Opened without splashStart, the screen shows no logo yet; the second Open starts them.
    Open<GUI_IntroCIScreen>();
    EXPECT_EQ(shown(), "");
    Open<GUI_IntroCIScreen>({.splashStart = true});
    for (const char* const name : {"publisher", "studio"}) {  // each fades in, stays for a second and fades out
        EXPECT_EQ(shown(), name);
        EXPECT_EQ(ends, 0);
        // Long enough for one logo with both its fades, so the next turn finds the other logo and
        // the end comes after the last.
        engine::pass(3.2);
    }
    EXPECT_EQ(ends, 1);
    intro->Close();
}

TEST_F(Title, DoesWithoutItsFilm) {
    std::filesystem::remove(engine::dataFolder() + "/movie/movie_title.mp4");
    Open<GUI_TitleScreen>();
    // Without a film the title waits about five seconds before it counts as prepared: not yet
    // after 4.5, but after 5.5.
    engine::pass(4.5);
    EXPECT_FALSE(GUI_TitleScreen::IsPrepared());
    engine::pass(1);
    EXPECT_TRUE(GUI_TitleScreen::IsPrepared());
}

TEST_F(Title, ChoosesTheFilmOfTheSeason) {
    // Created before it is opened, because the seasons must be in place when Open chooses the
    // film.
    auto* const title = scene->CreateDisplay<GUI_TitleScreen>();
    const DateTime now = FromUnixMS(engine::wallClock());
    title->m_SeasonalTime.value.push_back({"last_year", 1, now - 48h, now - 24h});
    // The entry holds from a day ago until a day from now, while the one before ended yesterday.
    // Its 2 comes back below as the height of the logo.
    title->m_SeasonalTime.value.push_back({"snow", 2, now - 24h, now + 24h});
    Open<GUI_TitleScreen>();
    EXPECT_TRUE(VideoManager::Instance().CurrentVideo()->file.ends_with("/snow.mp4"));
    EXPECT_EQ(title->m_goLogo->localPosition.y, 2);
}

TEST_F(Title, FilmsTellWhatHappens) {
    std::string heard;
    const VideoPlaySetting film = {
        .Filename = "movie_title",
        .TurnOffBGM = true,
        .onEndReached = [&] { heard += "end "; },
        .onAction = [&] { heard += "action "; },
        .ActionDelayTime = 2,
        .onExitAction = [&](bool byPlayer) { heard += byPlayer ? "closed " : "stopped "; },
    };
    VideoManager& videos = VideoManager::Instance();
    EXPECT_TRUE(videos.Play(film));
    engine::pass(1.9);
    EXPECT_EQ(heard, "");
    // 20.9 seconds have passed by now: the action came at 2 and the end at 20.
    engine::pass(19);
    EXPECT_EQ(heard, "action end ");
    // The end of the film doesn't close it; it counts as played until Stop is called.
    EXPECT_TRUE(VideoManager::IsPlayVideo());
    videos.Stop(true);
    // The film is already closed, so this second Stop mustn't report another exit as "stopped".
    videos.Stop(false);
    engine::pass(30);
    EXPECT_EQ(heard, "action end closed ");

    heard.clear();
    VideoPlaySetting again = film;
    again.Loop = true;
    EXPECT_TRUE(videos.Play(again));
    // In 50 seconds a film of 20 ends twice, at 20 and at 40, but the action comes only in the
    // first round.
    engine::pass(50);
    EXPECT_EQ(heard, "action end end ");
}

TEST_F(Title, FilmsBehindAChangeOfTheScreenCanBeSkipped) {
    scene->Workspace()->GetUICameraByRenderLayer(0)->object().layer = Defines::LAYER_UICAM_Video;
    std::string heard;
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Video,
                                         {.m_FileName = "movie_title",
                                          .m_ExitCB = [&](bool byPlayer) { heard += byPlayer ? "skipped" : "ended"; },
                                          .m_OnAction = [] { Open<GUI_VideoClose>(); },
                                          .m_fActionDelayTime = 1});
    // The action after one second opens the button that the test presses next.
    engine::pass(4);
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_VideoBack>());
    auto* const close = scene->GetDisplay<GUI_VideoClose>();
    ASSERT_TRUE(close);
    close->Button_Close->click();
    engine::pass(5);
    EXPECT_EQ(heard, "skipped");
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenOpen(SceneChangeManager::ChangeMode::Video));
}

// The film lasts 20 seconds.
TEST_F(Title, FilmsOfTheStoryHaveTextsAndCanBeSkipped) {
    LoadSample<CLIENT_VIDEO_TEXT>(R"(
        [CONST]
        OFFSET_TIME  2
        [TABLE]
        NameKey      PointTime  PointTextKey
        movie_title  1,2,6      first,second,third
    )");
    VideoPlaySetting film = VideoPlaySetting::OfStory("movie_title");
    film.TargetTexture = new Texture;
    std::string heard;
    film.onAction = [] { Open<GUI_VideoClose>(); };
    film.onExitAction = [&](bool byPlayer) { heard += byPlayer ? "skipped" : "ended"; };
    ASSERT_TRUE(VideoManager::Instance().Play(film));

    // The display for the texts is there as soon as Play returns.
    auto* const talk = scene->GetDisplay<GUI_VideoTalk>();
    ASSERT_TRUE(talk);
    // Looks in the middle of each second. A text appears at its PointTime and stays for the 2
    // seconds of OFFSET_TIME, unless the next one comes first: "first" runs from 1 to 2, "second"
    // from 2 to 4, and "third" from 6 to 8. In between, the label is hidden.
    for (const std::string_view text : {"", "first", "second", "second", "", "", "third", "third"}) {
        engine::pass(0.5);
        EXPECT_EQ(talk->m_go_LabelRoot->active() ? talk->m_lbl_Text->text : "", text);
        engine::pass(0.5);
    }
    engine::pass(0.5);
    EXPECT_FALSE(talk->IsOpened());  // no text is left

    scene->GetDisplay<GUI_VideoClose>()->Button_Close->click();
    // The click only starts the fade; the exit is reported once that is over, so nothing is heard
    // yet.
    EXPECT_TRUE(GUI_VideoFade::IsCheckOpenVideoFade());
    EXPECT_EQ(heard, "");
    engine::pass(5);
    EXPECT_EQ(heard, "skipped");
    EXPECT_FALSE(VideoManager::IsPlayVideo());
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_VideoBack>());
    EXPECT_FALSE(GUI_VideoFade::IsCheckOpenVideoFade());
    LoadSample<CLIENT_VIDEO_TEXT>("");
}

}  // namespace
}  // namespace game
