// The title screen and its film, as players see them.
#include "app/VideoManager.h"
#include "core/File.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "ui/GuiFixture.h"
#include "ui/title/GUI_TitleScreen.h"

namespace game {
namespace {

struct Title : GuiFixture {
    Title() {
        engine::setAssetsFolder(engine::dataFolder());
        EXPECT_TRUE(WriteFile(engine::dataFolder() + "/movie/movie_title.mp4", R"({"seconds": 20})"));
    }
    ~Title() override {
        if (scene) scene->CloseDisplay<GUI_TitleScreen>();
        engine::setAssetsFolder("");
    }
};

TEST_F(Title, ShowsHowFarTheStartIs) {
    using enum eLoadingCategory;
    GUI_TitleScreen::SetProgress(PATCH, 1, "nobody sees it");
    const auto* const title = Open<GUI_TitleScreen>();
    GUI_TitleScreen::SetProgress(QDT, 1, "forgotten when the film begins");
    EXPECT_FALSE(GUI_TitleScreen::IsPrepared());
    engine::step();
    engine::step();
    engine::step();
    ASSERT_TRUE(GUI_TitleScreen::IsPrepared());

    const struct {
        const char* name;
        eLoadingCategory category;
        float percent, total;
    } cases[] = {
        {"a tenth of all", INITIAL, 1.7f, 0.1f}, {"a fifth", PATCH, 0.8f, 0.26f},   {"never back", PATCH, 0.5f, 0.26f},
        {"less than nothing", QDT, -1, 0.26f},   {"nothing known", _Max, 1, 0.26f},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GameEventHandler::Instance().InvokeDispatchedEvent(UI_TITLE_LOADING_PROGRESS{c.category, c.percent, c.name});
        EXPECT_FLOAT_EQ(title->GetProgressTotal(), c.total);
        EXPECT_EQ(title->LastLog(), c.name);
    }
    engine::step(0.1);
    EXPECT_EQ(title->m_lblProcess->text, "26 %");
}

TEST_F(Title, DoesWithoutItsFilm) {
    std::filesystem::remove(engine::dataFolder() + "/movie/movie_title.mp4");
    Open<GUI_TitleScreen>();
    engine::pass(4.5);
    EXPECT_FALSE(GUI_TitleScreen::IsPrepared());
    engine::pass(1);
    EXPECT_TRUE(GUI_TitleScreen::IsPrepared());
}

TEST_F(Title, ChoosesTheFilmOfTheSeason) {
    auto* const title = scene->CreateDisplay<GUI_TitleScreen>();
    const DateTime now = FromUnixMS(engine::wallClock());
    title->m_SeasonalTime.value.push_back({"last_year", 1, now - 48h, now - 24h});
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
    engine::pass(19);
    EXPECT_EQ(heard, "action end ");
    EXPECT_TRUE(VideoManager::IsPlayVideo());
    videos.Stop(true);
    videos.Stop(false);
    engine::pass(30);
    EXPECT_EQ(heard, "action end closed ");
}

}  // namespace
}  // namespace game
