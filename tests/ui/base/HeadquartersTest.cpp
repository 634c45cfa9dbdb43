/*
 * Checks the popup that repairs a damaged castle and the one that celebrates a new castle level.
 * The castle's state arrives as an asset update, as it would from the server, and an open popup
 * shows it after the next step. Repair requests are left without a reply by the server, so the
 * test itself decides when the answer comes.
 */
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_CommandLVPopup.h"
#include "ui/base/GUI_DurabilityPopup.h"

namespace game {
namespace {

struct Headquarters : GameFixture {  // regain 5 of 1000 points in 10 seconds; free repair after a minute
    Headquarters() {
        LoadSample<COMMON_BUILDING_CASTLE_INFO>(R"(
            [TABLE]
            LV  RepairConsumptions  RegenTime  LevelUpDesc        PopUpTextKey
            1   (Resource.5:30)     10         "Well done, {0}."  -
            [CONST]
            CASTLE_RECOVERY_HP              5
            CASTLE_DAMAGE_FREE_REPAIR_TIME  60)");
        // Every test starts with a castle damaged just now, so the repair popup has something to
        // offer when it opens.
        Damage(900, 0);
    }
    // Two clocks are at work: the free repair counts from real time, the last repair from game
    // time, both in whole seconds. The last repair is set to the present, so no regained points
    // are due on top of the given durability.
    static answer::INFO_BUILDING Castle(int durability, int seconds) {  // seconds: since the damage
        const std::int64_t real = RealTimer::Now().time_since_epoch() / 1s, game = GameTimer::Now() / 1s;
        return {.BuildingID = ObjID(EnumCategory::Building, 1, 1),
                .LV = 1,
                .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                .Description = ToBytes(answer::INFO_BUILDING_DESC_CASTLE{
                    .HP = durability, .HPMAX = 1'000, .LastRepairTime = game, .FreeRepairTime = real - seconds})};
    }
    static void Damage(int durability, int seconds) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Buildings = {Castle(durability, seconds)}});
    }
};

TEST_F(Headquarters, AreRepairedForGoldOrLaterForFree) {
    server.Faults().Add("silent:GS_BUILDING_CASTLE_REPAIR_REQ=9");
    const auto& popup = *Open<GUI_DurabilityPopup>();
    EXPECT_EQ(popup.lbl_Durability->text, "900 / 1000");
    EXPECT_EQ(popup.lbl_ImmediateGold->text, "30");
    // Regaining 5 points in 10 seconds makes 5 * 6 = 30 in a minute.
    EXPECT_NE(popup.lbl_RecoverAmoutPer60Second->text.find(": 30"), std::string::npos);
    // The free repair opens after 60 seconds, so 61 is just past the limit. A whole castle offers
    // neither repair, however long ago the damage was.
    const struct {
        const char* name;
        int durability, seconds;
        bool forGold, forFree, waits;
    } cases[] = {
        {"just damaged", 900, 0, true, false, true},
        {"a minute ago", 900, 61, false, true, false},
        {"whole", 1'000, 61, false, false, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Damage(c.durability, c.seconds);
        step();
        EXPECT_EQ(popup.btn_ImmediateRepair->isEnabled(), c.forGold);
        EXPECT_EQ(popup.btn_FreeRepair->isEnabled(), c.forFree);
        EXPECT_EQ(popup.btn_FreeRepairRemainTime->active(), c.waits);
    }

    // The last case left the castle whole, with both repairs disabled, so it has to be damaged
    // again before the taps.
    Damage(900, 0);
    step();
    for (int taps = 0; taps < 2; ++taps) popup.btn_ImmediateRepair->click();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_CASTLE_REPAIR_REQ>());
    // The pending request must outlast the popup: closing and reopening it may not allow a second
    // payment.
    Opened<GUI_DurabilityPopup>()->Close();
    Open<GUI_DurabilityPopup>()->btn_ImmediateRepair->click();
    EXPECT_TRUE(HasAskedNothing()) << "the answer is late, and one repair is enough";
    Answer(answer::GS_BUILDING_CASTLE_REPAIR_ACK{.Building = {Castle(1'000, 0)}});
    step();
    EXPECT_EQ(popup.lbl_Durability->text, "1000 / 1000");
}

TEST_F(Headquarters, CelebrateUntilTheSecondTouch) {
    User::UserBaseData().UserName = "Kim";
    // The step between down and up lets the popup see the press and the release in separate
    // frames.
    const auto touch = [] {  // in an empty place
        touchDown(0, {5, 5});
        step();
        touchUp(0);
        step();
    };
    const Ref popup = Open<GUI_CommandLVPopup>({1});
    EXPECT_EQ(popup->m_lblContents->text, "Well done, Kim.");
    // The clip gets its length only after the first opening, so the popup is opened again to play
    // an animation of 3 seconds that the first touch can cut short.
    popup->m_anim->clips["gui_commandlvpopup_start"] = {.length = 3};
    Open<GUI_CommandLVPopup>({1});
    touch();
    EXPECT_TRUE(popup->IsOpened()) << "this only skips the animation";
    touch();
    EXPECT_TRUE(popup->IsOpened()) << "too soon";
    // The touch made right after the skip didn't count. Once a little over a second has passed,
    // the next one closes the popup.
    pass(1.1);
    touch();
    EXPECT_FALSE(popup->IsOpened());
}

}  // namespace
}  // namespace game
