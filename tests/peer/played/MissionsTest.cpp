// Tests missions and stories, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_MISSION.h"
#include "requests/Base.h"
#include "ui/system/GUIScene.h"

namespace game {
namespace {

// An empty type of its own gives these tests their own suite name, while the terminal, the text in
// seen and the helpers come from SmallWorld.
struct SmallWorldOfMissions : SmallWorld {};

TEST_F(SmallWorldOfMissions, TakesNoMissionForTheOneThatStoodThere) {
    terminal->Press("look");
    ASSERT_TRUE(Shows("] Train 3 soldiers")) << seen;
    // The key to press stands in brackets before the mission. In "[12] Train 3 soldiers", end is
    // the place of "]", rfind goes back to the "[" before it, and + 1 makes begin the first digit,
    // so the substr below gives "12".
    const std::size_t end = seen.find("] Train 3 soldiers"), begin = seen.rfind('[', end) + 1;
    constexpr std::int64_t kBeatMonster = 960'201;
    // The notice completes another mission after the key was read, so the key pressed below comes
    // from an outdated list.
    Receive(answer::GS_MISSION_REWARD_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kBeatMonster, 1),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
    Wait(0.1);
    terminal->Press(seen.substr(begin, end - begin));
    EXPECT_TRUE(Shows("Another mission stands there by now.")) << seen;
    EXPECT_TRUE(Shows("take its reward")) << seen;
}

TEST_F(SmallWorldOfMissions, LeavesTheWordsOfAFilmToIt) {
    for (const char* const touch : {"Bar", "Hire a hero", "Esra", "The scene of joining"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("A tank without a driver")) << seen;
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("window   Your headquarters has grown")) << seen;
    // The film's words may stand before those of the window, but not after them. If the window's
    // words were not in seen, the inner find would give npos and the check would pass without
    // testing anything, so the assertion above has to come first.
    EXPECT_EQ(seen.find("A tank without a driver", seen.find("Your headquarters has grown")), seen.npos) << seen;
}

TEST_F(SmallWorldOfMissions, CelebratesHisHeadquartersAfterAStory) {
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER, 1);
    // Looks the task up anew at each call and takes the first one at the castle, whatever it is.
    const auto work = [&] { return User::UserTimedTaskManager().First(castle, [](auto&) { return true; }); };
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, false, true);
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    for (const char* const touch : {"Bar", "Hire a hero", "Cleo", "The scene of joining"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Go on"); })) << seen;
    // The work is finished only once the story offers "Go on", so that the popup opens while the
    // story still runs.
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work()->MyObjID);
    ASSERT_TRUE(Until([] { return Windows::IsOpen("GUI_CommandLVPopup"); })) << "below it" << seen;
    Wait(3);  // he reads the story
    ASSERT_TRUE(Touch("Go on")) << seen;
    EXPECT_TRUE(Shows("window   Your headquarters has grown")) << seen;
}

TEST_F(SmallWorldOfMissions, NamesWhatAChapterStillTakes) {
    ASSERT_TRUE(Windows::Open("GUI_ChapterMissionPopup"));
    EXPECT_TRUE(Shows("What the chapter still takes: Train 3 soldiers")) << seen;
}

TEST_F(SmallWorldOfMissions, HasNoStoryToOpenInAChapterThatIsStillAhead) {
    for (const char* const touch : {"Events", "Chronicle"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("The story")) << seen;
    // The + 1 drops the first letter of this match, so that the searches below can find only a
    // second one.
    const std::string chapters = seen.substr(seen.find("The story") + 1);
    EXPECT_TRUE(chapters.find("The road nobody built") != chapters.npos) << seen;
    EXPECT_TRUE(chapters.find("The story") == chapters.npos) << seen;
}

}  // namespace
}  // namespace game
