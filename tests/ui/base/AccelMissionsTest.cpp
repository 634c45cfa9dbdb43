/*
 * Tests the popups and the icon around a hero who is the reward for finished missions. The fixture
 * loads two missions and completes the first with an asset update like those the server sends. The
 * tests then go on with further updates, taps and passing time, and check the reward request, the
 * countdown of the march and the short speech texts.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_EXPLORE_ACCEL_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "handlers/Receive.h"
#include "net/answer/GS_BASE.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_AccelIcon.h"
#include "ui/base/GUI_AccelPopup.h"
#include "ui/base/GUI_AccelPopup2.h"

namespace game {
namespace {

struct AccelMissions : GameFixture {  // two missions, of which the first is done
    AccelMissions() {
        LoadSample<COMMON_EXPLORE_ACCEL_INFO>("[TABLE]\nKIND MissionKind Image_Text\n1 101 Once\n2 102 Later");
        LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND NameTextKey\n101 Scout\n102 Fight");
        Complete(101);
    }
    static void Complete(int mission) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, mission, mission),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    }
};

TEST_F(AccelMissions, BringTheHeroOnceAllAreDone) {
    const auto& popup = *Open<GUI_AccelPopup2>();
    EXPECT_EQ(popup.m_lbl_Mission[1]->text, "Fight");
    EXPECT_TRUE(popup.m_obj_Clear[0]->active());
    EXPECT_FALSE(popup.m_obj_Clear[1]->active());
    EXPECT_TRUE(popup.m_spr_bg->grayscale);
    Complete(102);
    step();
    EXPECT_FALSE(popup.m_spr_bg->grayscale);
    // The second tap comes before any answer and must be dropped: one request is taken below and
    // nothing is left.
    for (int taps = 0; taps < 2; ++taps) popup.m_btn_Accel->click();
    EXPECT_TRUE(Asked<proto::GS_ACHIEVEHERO_REWARD_REQ>());
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(AccelMissions, TellUntilWhenTheHeroMarches) {
    const auto now = GameTimer::Now().count();
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .TimedTask = {{.TaskUID = 3,
                       .GameObjID = User::ObjID(),
                       .BeginTime = now,
                       .EndTime = now + 5'500,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::AchieveHero)}}});
    const auto& popup =
        *Open<GUI_AccelPopup>({9, GUI_AccelPopup::PARAM::UIType::AchieveHero, EnumAcceleration::AchieveHero});
    // 5,500 ms are left; the half second is cut off, not rounded up.
    EXPECT_EQ(popup.m_lbl_Time->text, "00:05");
    pass(6);
    EXPECT_EQ(popup.m_lbl_Time->text, "");
    popup.m_btn_Detail->click();
    EXPECT_TRUE(popup.IsOpened()) << "he has arrived";
}

TEST_F(AccelMissions, SayOneThingAtATime) {
    auto& icon = *Open<GUI_AccelIcon>();
    icon.RefreshUI_SpeechAccel("Soon");
    pass(1);
    icon.RefreshUI_SpeechAccel("Now");
    // 1.5 s after "Soon" that text still stands, so "Now" hasn't replaced it. At 2.5 s the label
    // is hidden, so "Now" wasn't kept waiting for its turn either.
    pass(0.5);
    EXPECT_EQ(icon.lbl_AchieveHero->text, "Soon");
    pass(1);
    EXPECT_FALSE(icon.lbl_AchieveHero->active());
}

}  // namespace
}  // namespace game
