/*
 * Runs two event popups, one for group 1000 and one for group 4000, through the same story of
 * days, missions and point rewards. The fixture loads small tables, and its helpers play the
 * server by announcing opened days and mission states. Check then walks one popup from its tabs to
 * its closing, each step building on the state that the one before left. A last test opens one
 * popup several times to see which tabs it chooses.
 */
#include "core/events/GameEventHandler.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "events/UIEvents.h"
#include "handlers/Receive.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/events/GUI_EventNewPopup.h"
#include "ui/events/GUI_ExploreBattleEventPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"

namespace game {
namespace {
using enum EnumMissionState;

// Three days, whose missions (11 to 13, 21 and 22, 31) form two groups. Points bring rewards at 10 and 20.
struct NewcomerPopups : GameFixture {
    NewcomerPopups() {
        // Priority decides the sub tab: 11 and 13 have 1 and are listed under FIGHT, while 12 has
        // 2 and counts for BUILD.
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  Priority  ProgressType  NameTextKey  Rewards
            11    1         1             ELEVEN       (Resource.12101:5)(Item.1:1)
            13    1         0             THIRTEEN     (Item.3:1)
            12    2         0             TWELVE       (Item.2:1)
            21    1         0             TWENTY1      (Item.1:1)
            22    2         0             TWENTY2      (Item.2:1)
            31    1         0             THIRTY1      (Item.1:1))");
        // Each KIND is the group plus the day, which OpenDay relies on. Both groups hold the same
        // missions and lead to reward group 7, so one set of expectations fits both popups.
        LoadSample<COMMON_MISSION_USER_SCHEDULE_INFO>(R"(
            [TABLE]
            KIND  GroupID  Missions
            1001  1000     (Mission.13)(Mission.11)(Mission.12)
            1002  1000     (Mission.21)(Mission.22)
            1003  1000     (Mission.31)
            4001  4000     (Mission.13)(Mission.11)(Mission.12)
            4002  4000     (Mission.21)(Mission.22)
            4003  4000     (Mission.31)
            [GROUP]
            GroupID  RewardKIND
            1000     7
            4000     7)");
        // The first step of group 7 brings two items, which Check later counts as two slots. Group
        // 8 belongs to neither event and serves as a foreign answer.
        LoadSample<COMMON_POINT_REWARD_INFO>(R"(
            [REWARD]
            KIND  Step  Point  Rewards
            7     1     10     (Item.5:1)(Item.7:1)
            7     2     20     (Item.6:1)
            8     1     10     (Item.9:1))");
        LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
            [NEWPOPUP_EVENT]
            KIND  GroupKIND  UI_Type  Title_TitleText  Main_ButtonText  Sub_ButtonTextList
            1001  1000       202      HELLO            DAY1             (FIGHT,BUILD)
            1002  1000       202      HELLO            DAY2             (FIGHT,BUILD)
            1003  1000       202      HELLO            DAY3             (FIGHT,BUILD)
            [EXPLORE_BATTLE_EVENT]
            KIND  GroupKIND  UI_Type  Title_TitleText  Main_ButtonText  Sub_ButtonTextList
            4001  4000       202      HELLO            DAY1             (FIGHT,BUILD)
            4002  4000       202      HELLO            DAY2             (FIGHT,BUILD)
            4003  4000       202      HELLO            DAY3             (FIGHT,BUILD))");
    }
    // Tells the client that one day is running. OpenDay(1000, 2) announces schedule 1002, so group
    // + day must be a KIND of the tables above. Check expects a day that was not announced to be
    // locked.
    static void OpenDay(int group, int day) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Schedules = {{.ScheduleObjID = ObjID(EnumCategory::Schedule, group + day, day),
                           .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                           .EndTime = 9'000'000'000,
                           .GroupID = static_cast<std::uint64_t>(group)}}});
    }
    // Missions travel in the same message as the days. CurrValue is 1 whatever the state, so only
    // State tells a finished mission from a running one.
    static void Set(int mission, EnumMissionState state) {
        Receive(
            answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, mission, mission),
                                                         .State = static_cast<std::int8_t>(state),
                                                         .CurrValue = 1}}});
    }
    // A count of zero is left out and a locked tab ends in " locked", so one string compares
    // titles, order, counts, choice and locks at once.
    static std::string Tabs(const UISheet& sheet) {  // "DAY1 2*, DAY2": DAY1 is chosen and has two rewards
        std::string text;
        for (const auto* const tab : sheet.GetAllItemDatas<NewcomerPopup::Tab>()) {
            text += (text.empty() ? "" : ", ") + tab->title + (tab->waiting ? " " + std::to_string(tab->waiting) : "") +
                    (tab->isChosen ? "*" : "") + (tab->isLocked ? " locked" : "");
        }
        return text;
    }
    // Needs group 1000 or 4000, the ones with tables. The kind of points given here is both handed
    // to the player and expected in the request for the reward.
    template <class Popup>
    void Check(int group, EnumResourcePoint points) {
        OpenDay(group, 1);
        OpenDay(group, 2);
        Set(11, MissionCompleted);
        Set(12, MissionCompleted);
        Set(13, MissionProcessing);
        const Ref popup = Open<Popup>({EnumUserScheduleEvent(group), EnumEvent_UIType::New_Hero_7_Days_3Tab, points});
        EXPECT_EQ(popup->lbl_title->text, "HELLO");
        // Missions 11 and 12 are complete and 13 is still running, so two rewards wait on the
        // first day, one under each sub tab. The third day was not announced yet.
        EXPECT_EQ(Tabs(*popup->MainTabList), "DAY1 2*, DAY2, DAY3 locked");
        EXPECT_EQ(Tabs(*popup->SubTabList), "FIGHT 1*, BUILD 1");
        // The type of popup depends on Popup, so member templates called through it need the word
        // "template". The list is read anew at each call, as its order changes below.
        const auto missions = [&] {
            std::string text;
            for (const auto* const row : popup->sheet_missionList->template GetAllItemDatas<ListedMission>())
                text += " " + std::to_string(row->Kind());
            return text;
        };
        EXPECT_EQ(missions(), " 11 13");
        // Index 2 is DAY3, still locked. The tap brings a message and leaves DAY1 chosen, as the
        // tabs show after the unlocking.
        tap(*popup->MainTabList->FindBlockGameObjectAt(2));
        EXPECT_EQ(Toast(), "MISSION_HERO_7_DAYS_GROUP_NO_OPEN");
        OpenDay(group, 3);
        step();
        const auto* const day = popup->MainTabList->template GetSheetBlockHandler<NewcomerPopup::TabBlock>(2);
        EXPECT_TRUE(day->obj_tabLock->active()) << "it opens before his eyes";
        // The lock is still there right after the day opens and gone once this time has passed, so
        // the two checks must stand on either side of it.
        engine::pass(0.7);
        EXPECT_FALSE(day->obj_tabLock->active());
        EXPECT_EQ(Tabs(*popup->MainTabList), "DAY1 2*, DAY2, DAY3");

        const auto* const mission =
            popup->sheet_missionList->template GetSheetBlockHandler<NewcomerPopup::MissionBlock>(0);
        // Both clicks come before the answer and must send a single request: Asked takes the
        // first, and nothing may be left after it.
        for (int taps = 0; taps < 2; ++taps) mission->btn_receive->click();
        EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]).KIND(), 11u);
        EXPECT_TRUE(HasAskedNothing());
        Answer(answer::GS_MISSION_REWARD_ACK{.Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 11, 11),
                                                           .State = static_cast<std::int8_t>(MissionFinished)}}});
        step();
        // The finished mission sinks below the one still running.
        EXPECT_EQ(missions(), " 13 11");

        // Ten points reach the first step and not the second, which needs 20.
        GameFixture::Give(points, 10);
        step();
        // With the type written out, the calls on track below don't depend on Popup and do without
        // the word "template".
        const UISheet* const track = &*popup->pointReward->track.sheet;
        EXPECT_EQ(track->GetItemData<PointStep>(0)->state, AchievementRewardState::Completed);
        EXPECT_EQ(track->GetItemData<PointStep>(1)->state, AchievementRewardState::Processing);
        // Taps the step out of reach, then the reached one twice. Only one request may come of it,
        // for SerialID 1. Inside the loop the variable hides the fixture's step().
        for (const int step : {1, 0, 0})
            tap(*(*track->GetSheetBlockHandler<PointStepRow>(step)->itemSlot)->btnItemSlot);
        const auto* const asked = Asked<proto::GS_POINT_REWARD_REQ>();
        EXPECT_EQ(std::tuple(asked->KIND(), asked->RewardGroup(), asked->SerialID()),
                  std::tuple(static_cast<int>(points), 7, 1));
        EXPECT_TRUE(HasAskedNothing());
        // This group is the reward group, 7 or 8, and hides the event group that Check was given.
        const auto grant = [&](int group) {
            Answer(answer::GS_POINT_REWARD_ACK{.KIND = static_cast<int>(points), .RewardGroup = group, .SerialID = 1});
        };
        grant(8);
        EXPECT_FALSE(Opened<GUI_RewardItemDirector>()) << "another event's";
        grant(7);
        engine::pass(0.5);
        // The two slots are items 5 and 7 of the first step.
        EXPECT_EQ(Opened<GUI_RewardItemDirector>()->object().template getAll<GUI_ItemSlotWrapper>().size(), 2);

        eDynamicSlotCategory told{};
        const auto listen = [&](std::string_view, const EventParam& param) {
            told = param.As<UI_POPUP_CLOSE>()->ecategory;
        };
        // The popup tells its category while closing, so the listener has to be attached before
        // Close.
        GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal, {UI_POPUP_CLOSE::ID});
        popup->Close();
        EXPECT_EQ(told, group == 1000 ? eDynamicSlotCategory::NewPlayerEvent : eDynamicSlotCategory::ExploreBattle);
    }
};

// The two popups remember their last event in separate fields, so this one must leave the other's
// at 0.
TEST_F(NewcomerPopups, LeadNewPlayersThroughTheirDays) {
    Check<GUI_EventNewPopup>(1000, EnumResourcePoint::UserEvent_NewbieMissionPoint);
    EXPECT_EQ(LocalData::NewPlayerEventLastEvent, 1000);
    EXPECT_EQ(LocalData::ExploreBattleEventLastEvent, 0);
}
TEST_F(NewcomerPopups, LeadThroughExploreBattles) {
    Check<GUI_ExploreBattleEventPopup>(4000, EnumResourcePoint::UserEvent_ExploreBattlePoint);
    EXPECT_EQ(LocalData::ExploreBattleEventLastEvent, 4000);
}
TEST_F(NewcomerPopups, OpenWhereHeWasUnlessARewardWaitsElsewhere) {
    const GUI_EventNewPopup::PARAM event{EnumUserScheduleEvent(1000), EnumEvent_UIType::New_Hero_7_Days_3Tab,
                                         EnumResourcePoint::UserEvent_NewbieMissionPoint};
    for (const int day : {1, 2, 3}) OpenDay(1000, day);
    Ref popup = Open<GUI_EventNewPopup>(event);
    EXPECT_EQ(Tabs(*popup->MainTabList), "DAY1*, DAY2, DAY3");
    // Leaves the popup on DAY2 and BUILD, neither of them the first tab, so that opening it again
    // shows whether the place was kept.
    tap(*popup->MainTabList->FindBlockGameObjectAt(1));
    tap(*popup->SubTabList->FindBlockGameObjectAt(1));
    popup->Close();
    popup = Open<GUI_EventNewPopup>(event);
    EXPECT_EQ(Tabs(*popup->MainTabList) + "; " + Tabs(*popup->SubTabList), "DAY1, DAY2*, DAY3; FIGHT, BUILD*");
    popup->Close();
    // Mission 12 waits on day 1 under BUILD and 31 on day 3 under FIGHT, while the popup was left
    // on day 2. Of the two days with a reward, the later one is chosen.
    Set(12, MissionCompleted);
    Set(31, MissionCompleted);
    popup = Open<GUI_EventNewPopup>(event);
    EXPECT_EQ(Tabs(*popup->MainTabList) + "; " + Tabs(*popup->SubTabList), "DAY1 1, DAY2, DAY3 1*; FIGHT 1*, BUILD");
}

}  // namespace
}  // namespace game
