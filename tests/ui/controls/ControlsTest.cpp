// Shared controls with which all windows show and ask for the same things in the same way.
#include <unistd.h>

#include <filesystem>

#include "core/text/Base64.h"
#include "core/time/GameTimer.h"
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Application.h"
#include "engine/HttpServer.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "platform/web/CustomPortraitManager.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/controls/CountSelector.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

// The count selector and the separate bindings use the same names, so a test can work the raw
// slider, buttons and input and then ask the selector what it made of them.
class GUI_FormsWindow final : public WindowDisplay {
public:
    Countdown timer{"lbl_Timer", "prog_Timer"};
    CountSelector count{{.slider = "sld", .minus = "btn_Minus", .plus = "btn_Plus", .max = "btn_Max", .input = "inp"}};
    Bound<Slider> slider{"sld"};
    Bound<Button> minus{"btn_Minus"}, plus{"btn_Plus"}, max{"btn_Max"};
    Bound<Input> input{"inp"};
    Bound<Label> lbl_Price{"lbl_Price"};
    Bound<Sprite> sprFace{"sprFace"};
    Bound<CustomPortrait> portrait{"portrait"};
    // The whole history of reported counts in order, so that a test can see a change reported
    // twice or not at all.
    std::vector<std::int64_t> counts;

protected:
    void OnBuilt() override { count.Bind(this, &GUI_FormsWindow::OnCount); }

private:
    void OnCount(std::int64_t chosen) { counts.push_back(chosen); }
};
const Named<GUI_FormsWindow> s_window;

struct Forms : GuiFixture {
    // GoogleTest builds a new fixture for each test, so each begins with its own window and an
    // empty list of reported counts.
    GUI_FormsWindow& window = *Open<GUI_FormsWindow>();
};

// The times are milliseconds. With 90,000 gone of 120,000 the bar stands at 0.75 and 30 seconds
// are left. Before the begin the bar is empty, but the text already counts to the end: "02:00",
// not the one minute until it begins. One millisecond after the end, Update returns false and the
// bar is full.
TEST_F(Forms, ACountdownFillsItsBarUntilItIsOver) {
    const std::int64_t now = GameTimer::Now().count();
    const struct {
        const char* name;
        std::int64_t begin, end;
        const char* text;
        float part;
        bool lasts;
    } cases[] = {
        {"a quarter is left", now - 90'000, now + 30'000, "00:30", 0.75f, true},
        {"over", now - 90'000, now - 1, "00:00", 1, false},
        {"not begun", now + 60'000, now + 120'000, "02:00", 0, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(window.timer.Update(c.begin, c.end), c.lasts);
        EXPECT_EQ(window.timer.Text(), c.text);
        EXPECT_FLOAT_EQ(window.timer.Part(), c.part);
    }
}

// The cases share one window and build on each other, so their order matters. The slider's middle
// is 1 + 0.5 * 11 = 6.5, which counts as 6. 999 is cut to 12 and 0 is raised to 1, while an
// emptied input leaves the count as it was. A range whose greatest is below its least, such as 1
// to 0, means a count of 0.
TEST_F(Forms, ACountStaysBetweenItsLimitsHoweverItIsChosen) {
    window.count.SetRange(1, 12);
    const struct {
        const char* name;
        std::function<void()> choose;
        std::int64_t count;
    } cases[] = {
        {"minus at the least", [&] { window.minus->click(); }, 1},
        {"plus", [&] { window.plus->click(); }, 2},
        {"slider", [&] { window.slider->slideTo(0.5f); }, 6},
        {"typed", [&] { window.input->value = "9"; }, 9},
        {"too much", [&] { window.input->value = "999"; }, 12},
        {"nothing yet", [&] { window.input->value = ""; }, 12},
        {"a typed zero", [&] { window.input->value = "0"; }, 1},
        {"typed again", [&] { window.input->value = "12"; }, 12},
        {"slider at its left end", [&] { window.slider->slideTo(0); }, 1},
        {"all", [&] { window.max->click(); }, 12},
        {"fewer are left", [&] { window.count.SetRange(1, 5); }, 5},
        {"none is left", [&] { window.count.SetRange(1, 0); }, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.choose();
        EXPECT_EQ(window.count.Count(), c.count);
    }
    // The input follows the count down to 0, although the least of the range is still given as 1.
    EXPECT_EQ(*window.input->value, "0");
    EXPECT_EQ(window.GetSfxIDInControl(window.slider), "sfx_ui_button_slider");
    EXPECT_EQ(window.GetSfxIDInControl(window.input), "");  // letters are typed without a click sound
    // Twelve cases leave eleven entries, because emptying the input keeps 12 and so reports
    // nothing.
    EXPECT_EQ(window.counts,
              (std::vector<std::int64_t>{1, 2, 6, 9, 12, 1, 12, 1, 12, 5, 0}));  // each change is told once
}

// A proposal replaces the count until the player has chosen. Select sets a count without making it
// the player's choice, so 5 replaces 3. The click on minus is a choice: it gives 4, and the
// proposal of 12 is ignored. A later Select takes the choice back, and 12 is accepted.
TEST_F(Forms, ACountIsProposedUntilThePlayerChoosesOne) {
    window.count.SetRange(1, 12);
    window.count.Select(3);
    window.count.Propose(5);
    EXPECT_EQ(window.count.Count(), 5);
    window.minus->click();
    window.count.Propose(12);
    EXPECT_EQ(window.count.Count(), 4);
    window.count.Select(1);  // for something else
    window.count.Propose(12);
    EXPECT_EQ(window.count.Count(), 12);
    // Choosing the count that is already set changes no number but still makes it the player's
    // choice, so the next proposal has no effect.
    window.count.Choose(12);
    window.count.Propose(5);
    EXPECT_EQ(window.count.Count(), 12);
}

// Valid counts here are 0 and 100 to 500, with nothing between. Plus leads from 0 straight to 100
// and minus from 100 straight back to 0.
TEST_F(Forms, ACountMayBeNoneOrAtLeastSoMany) {
    window.count.SetRangeOrNone(100, 500);
    // Replaces the whole text of the input, so typing 250 is imitated by its first digit and then
    // the full number.
    const auto type = [&](const char* number) { window.input->value = number; };
    const struct {
        const char* name;
        std::function<void()> choose;
        std::int64_t count;
    } cases[] = {
        {"none at first", [&] { window.count.Select(0); }, 0},
        {"the least", [&] { window.plus->click(); }, 100},
        {"about to type 250", [&] { type("2"); }, 100},
        {"typed", [&] { type("250"); }, 250},
        {"too few", [&] { type("25"), window.input->submit(); }, 100},
        {"none again", [&] { window.minus->click(); }, 0},
    };
    // A text below the least counts as 100 and not as 0, both while the number is still being
    // typed ("2") and once it is submitted ("25").
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.choose();
        EXPECT_EQ(window.count.Count(), c.count);
    }
}

// The count depends on how long the button is held. The hold of 2.95 seconds adds 25. The one of
// 3.95 seconds adds the same 25 and then six steps of ten, which leads from 27 to 112.
TEST_F(Forms, AHeldButtonStepsFasterAndFaster) {
    window.count.SetRange(1, 1000);
    EXPECT_TRUE(hold(window.plus->object(), 0.45));
    EXPECT_EQ(window.count.Count(), 2);  // one click
    hold(window.plus->object(), 2.95);
    EXPECT_EQ(window.count.Count(), 2 + 25);
    hold(window.plus->object(), 3.95);
    EXPECT_EQ(window.count.Count(), 27 + 25 + 10 * 6);
    // Repeating must run on real time, otherwise a button held while the time scale is 0 would not
    // get beyond its first click. The long hold also shows that stepping down ends at the least
    // count.
    setTimeScale(0);  // a battle below the window is paused
    hold(window.minus->object(), 60);
    EXPECT_EQ(window.count.Count(), 1);
}

// The portrait and the sprite take turns: where the custom portrait is active, the sprite is
// disabled. 1001 is the custom image here while 1000 is not. Neither has a row in the portrait
// table, and the sprite name expected for both is the one that image 3 set before, so the order of
// the cases matters.
TEST_F(Forms, APortraitIsOneOfOursOrThePlayersOwn) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        COMMANDER_DEFAULT_IMAGEID  1
        COMMANDER_CUSTOM_IMAGE_BASE_FIRST  100
        COMMANDER_CUSTOM_IMAGE_BASE_SECOND  10)");
    LoadSample<CLIENT_COMMANDER_PORTRAIT_INFO>("[TABLE]\nKIND PortraitIconKey\n3 FACE_3");
    LoadSample<CLIENT_SPRITE_INFO>(R"(
        [SPRITE]
        SpriteKey  SpriteName
        SPR_PORT_EMPTY_ROUND  empty
        SPR_PORT_DFAULT_ROUND  default
        FACE_3  face)");
    const struct {
        std::uint64_t image;
        const char* sprite;
        bool custom;
    } cases[] = {
        {3, "face", false}, {1001, "face", true}, {1000, "face", false}, {1, "default", false}, {0, "empty", false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.image);
        Util::SetPortraitRound(window.sprFace, window.portrait, c.image);
        EXPECT_EQ(window.sprFace->spriteName, c.sprite);
        EXPECT_EQ(window.sprFace->enabled(), !c.custom);
        EXPECT_EQ(window.portrait->active(), c.custom);
    }
}

// Follows one picture from its download until it is dropped. What is shown must fit the number set
// last, and a picture that has been loaded can come back without waiting for the server.
TEST_F(Forms, APortraitFromTheWebTakesThePlaceOfAnother) {
    // The process number keeps test runs that happen at the same time out of each other's folder.
    const std::string oldFolder = dataFolder(), folder = testing::TempDir() + "portraits" + std::to_string(::getpid());
    setDataFolder(folder + "/files");
    // The server knows a picture for 1001 and answers 404 to everything else, so 1002 stays
    // without one.
    const HttpServer server([](const HttpServer::Request& request) {
        const std::string png =
            *FromBase64("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR42mNgAAAAAgAB5Sfe/AAAAABJRU5ErkJggg==");
        return request.target == "/1001.jpg" ? HttpServer::Answer{200, png} : HttpServer::Answer{404};
    });
    CustomPortraitManager::PortraitUrl = server.url("/");
    TextureWidget& picture = *window.portrait->m_PortraitTexture;
    window.portrait->SetInfo(1001);
    // SetInfo returns before the picture has come. It appears during the wait below, which
    // therefore must come before any check for a texture.
    EXPECT_FALSE(picture.texture);
    EXPECT_TRUE(waitUntil([&] { return bool(picture.texture); }));
    window.portrait->SetInfo(1002);
    EXPECT_FALSE(picture.texture) << "not the picture of somebody else";
    window.portrait->SetInfo(1001);
    EXPECT_TRUE(picture.texture) << "it is still here";
    // More than two minutes in steps of one second. Time alone doesn't drop a picture that is on
    // show.
    pass(130, 1);
    EXPECT_TRUE(picture.texture) << "as long as somebody shows it";
    // The two minutes count from here: after 119 seconds the picture is still kept, after 121 it
    // is gone.
    window.portrait->Deactivate();
    pass(119, 1);
    EXPECT_TRUE(picture.texture);
    pass(2, 1);
    EXPECT_FALSE(picture.texture) << "nobody has needed it for two minutes";
    // The address, the downloads and the data folder outlast the test, so they are put back for
    // the tests that follow. The checks above are EXPECTs, which let the test run on to this point
    // even when one fails. The folder is removed last, when the data folder no longer lies in it.
    CustomPortraitManager::PortraitUrl = "";
    HttpImageDownloadManager::Instance().ClearAll();
    setDataFolder(oldFolder);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game
