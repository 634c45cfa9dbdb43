// Searches on the field map, from the choice of a monster to the next one that the radar finds.
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_SEARCH_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/Holdings.h"
#include "model/base/FirstContentsContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "net/answer/INFO_FIRST.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIRST.h"
#include "tools/TableWriter.h"
#include "ui/field/FieldPlayer.h"
#include "ui/field/GUI_CityListWindow.h"
#include "ui/field/GUI_CountNoticePopup.h"
#include "ui/field/GUI_SearchButtonWindow.h"
#include "ui/field/GUI_SearchPopup.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

// Checks which search the windows ask for, how it is paid, and what is kept for the next one. The
// tables give a chain of monsters, a price in gold and one search point, and the radar is built
// because the searches depend on it. Most tests open a window, click a search button and read the
// request. The choice and the last search live in the player's radar container, which the windows
// share, so closing a window doesn't lose them.
struct FieldSearches : FieldPlayer {
    FieldSearches() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            GOLD_PER_SEARCH  50)");
        LoadSample<COMMON_COMMANDER_POINT>(R"(
            [TABLE]
            KIND  RegenTime  MaxPoint
            107   600        5)");
        // Ant, Bee and Cat are levels 1 to 3 of one type. Dog asks for a victory over Bee, and Bee
        // comes after Ant, so the way to Dog starts with Ant.
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Level  Type  Name  Requirements
            1     1      1     Ant   -
            2     2      1     Bee   -
            3     3      1     Cat   -
            9     1      2     Dog   (Monster.2:1))");
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [CONST]
            DEFAULT_SUBLEVEL  0
            [TABLE]
            KIND  Level  SubLevel  Max_target_level
            5     1      0         9)");
        // BEE isn't valid, but its index keeps a place in the list, so CAT stays at 2. The second
        // tab has type 3 and so shows the rows with Tab 3, here just FARM.
        LoadSample<CLIENT_SEARCH_INFO>(R"(
            [TABLE]
            Tab  Index  Valid  KIND  Level  Name
            0    0      1      1     1      ANT
            0    1      0      2     2      BEE
            0    2      1      3     3      CAT
            3    0      1      4     1      FARM
            [TAB]
            KIND  Type  Name
            0     0     MONSTERS
            1     3     RESOURCES)");
        Build(eBuildingKind::RADARBASE, 1);
        Give(SearchButtons::kPoint, 1);
    }
    // Records a first victory over the monster, which is what the windows look at when they decide
    // what still stands in the way.
    static void Beat(int monster) {
        const std::uint64_t id = ObjID::MakeContentID(EnumCategory::Monster, monster);
        User::FirstContentsContainer().Upsert(*Nested<proto::INFO_FIRST_CONTENT>(
            ToBytes(answer::INFO_FIRST_CONTENT{.ContentID = static_cast<std::int64_t>(id), .Grade = 1})));
    }
};

TEST_F(FieldSearches, FindTheWeakerMonsterThatHasToBeBeatenFirst) {
    const ObjID dog(EnumCategory::Monster, 9, 1);
    const auto& popup = *Open<GUI_CountNoticePopup>({.monster = dog});
    popup.search.withPoint->click();
    const auto* asked = Asked<proto::GS_FIELD_SEARCH_REQ>();
    // Nothing has been beaten yet, so the search goes two steps back, past Bee to Ant.
    EXPECT_EQ(asked->Kind(), 1);
    EXPECT_TRUE(asked->IsNewSearch());
    EXPECT_EQ(ObjID(asked->StartObjID()), base);
    EXPECT_FALSE(popup.IsOpened());
    session.ClearQueuePackets(true);  // the session no longer waits for the answer

    Beat(1);
    // With no point left, the button for points gives way to the one for gold.
    Give(SearchButtons::kPoint, 0);
    Open<GUI_CountNoticePopup>({.monster = dog});
    EXPECT_FALSE(popup.search.withPoint->active());
    popup.search.withGold->click();
    EXPECT_NE(Box(), "") << "he lacks gold as well";
    EXPECT_TRUE(HasAskedNothing());
    Escape();
    // Exactly the price of one search, so having just enough has to do.
    Give(EnumResourcePoint::Gold, 50);
    popup.search.withGold->click();
    EXPECT_EQ(Asked<proto::GS_FIELD_SEARCH_REQ>()->Kind(), 2);

    Open<GUI_CountNoticePopup>({.monster = dog});
    // Bee was the last one before Dog. The open popup notices this by itself at the next step.
    Beat(2);
    step();
    EXPECT_FALSE(popup.IsOpened()) << "nothing is in the way any more";
}

TEST_F(FieldSearches, WaitForTheOneBeforeWhichMayTakeTheLastFreeSearch) {
    // There is a single point, and no answer comes to the first search. The second asks for
    // another monster, so it isn't held back as a repetition but because the first may still use
    // up the point.
    for (const int monster : {1, 2}) {
        Open<GUI_CountNoticePopup>({.monster = {EnumCategory::Monster, 9, 1}})->search.withPoint->click();
        Beat(monster);  // so that the next search is for another one
        pass(1);
    }
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_FIELD_SEARCH_REQ), 1);
}

TEST_F(FieldSearches, LeaveFromAnOutpostForWhatIsChosen) {
    const ObjID outpost = Outpost(1, 150);
    // The mission picks the resource tab, so the list starts with the one farm. This choice is
    // made by the code and must not sound like a click.
    const auto& popup = *Open<GUI_SearchPopup>({.mission = EnumMissionCategory::CollectResource});
    step();
    EXPECT_EQ(popup.sheet_searchList->ItemCount(), 1);
    EXPECT_TRUE(popup.toggleIncludeAlly->active());
    EXPECT_EQ(SoundManager::CountPlaying(kClickSound), 0) << "he has touched nothing";
    tap(*popup.m_TabButtons[0]);
    step();
    EXPECT_EQ(popup.sheet_searchList->ItemCount(), 3);
    // Row 1 belongs to the BEE entry that isn't valid. Tapping it must choose nothing and do no
    // harm.
    tap(*popup.sheet_searchList->FindBlockGameObjectAt(1));  // an empty row
    tap(*popup.sheet_searchList->FindBlockGameObjectAt(2));
    // The base is at 0 and the outpost at 1, and two empty places fill the row up to 4.
    EXPECT_EQ(popup.sheet_startObj->ItemCount(), 4) << "with empty places";
    tap(*popup.sheet_startObj->FindBlockGameObjectAt(1));
    popup.listExecUIData[0].search.withPoint->click();
    const auto* const asked = Asked<proto::GS_FIELD_SEARCH_REQ>();
    EXPECT_EQ(asked->Category(), static_cast<int>(EnumCategory::Monster));
    EXPECT_EQ(asked->Kind(), 3);
    EXPECT_EQ(ObjID(asked->StartObjID()), outpost);
    EXPECT_FALSE(popup.IsOpened());

    // Opened without a mission, the popup goes back to the last target, CAT at 2. The outpost
    // isn't kept: the start is the base again.
    Open<GUI_SearchPopup>();
    step();
    const auto* const target = popup.sheet_searchList->GetItemData<GUI_SearchPopup::Target>(2);
    EXPECT_TRUE(target && target->isChosen) << "as he left it";
    EXPECT_TRUE(popup.sheet_startObj->GetItemData<GUI_SearchPopup::Start>(0)->isChosen) << "but from his base";
}

TEST_F(FieldSearches, GoOnFartherAwayFromWhatWasFound) {
    auto& radar = User::RaderSearchContainer();
    // Stands in for a search that has just found something in layer 4, so that the next one has to
    // ask for layer 5.
    radar.selected = {.category = EnumCategory::Monster, .kind = 3, .level = 3, .startObjID = base};
    radar.LastSearchLayer = 4;
    radar.nowSearching = GameTimer::Now();
    radar.searching.consumedPoint = SearchButtons::kPoint;
    GUI_SearchButtonWindow::OpenSoon();
    pass(0.6);
    // Asking again puts the opening off. At 1.2 seconds the first request is over a second old but
    // this one only 0.6, so nothing opens until the check at 1.8.
    GUI_SearchButtonWindow::OpenSoon();
    pass(0.6);
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_SearchButtonWindow")) << "a second after the later one";
    pass(0.6);
    const auto window = Opened<GUI_SearchButtonWindow>();
    EXPECT_NE(Toast(), "");
    window->search.withPoint->click();
    const auto* const asked = Asked<proto::GS_FIELD_SEARCH_REQ>();
    EXPECT_EQ(asked->Layer(), 5u);
    EXPECT_TRUE(asked->IsNewSearch());
    EXPECT_FALSE(radar.nowSearching);

    radar.nowSearching = GameTimer::Now();
    Open<GUI_SearchButtonWindow>();
    // One millisecond is enough to tell this search from the one that the window was opened for.
    // When the window closes by itself, it must not clear the newer one.
    radar.nowSearching = *radar.nowSearching + std::chrono::milliseconds(1);  // another search has found something
    pass(4);
    EXPECT_FALSE(window->IsOpened());
    EXPECT_TRUE(radar.nowSearching);

    // The search window doesn't stay open over the city list, yet the search itself is kept.
    Open<GUI_CityListWindow>();
    Open<GUI_SearchButtonWindow>();
    EXPECT_FALSE(window->IsOpened());
    EXPECT_TRUE(radar.nowSearching) << "he can go on once he is back";
}

}  // namespace
}  // namespace game
