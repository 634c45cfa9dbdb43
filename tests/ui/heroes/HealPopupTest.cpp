/*
 * Tests what healing a wounded hero costs and how the popup lets the player pay for it. The
 * fixture loads three heroes with their prices and wounds the first two. One test turns the share
 * of healing time left into a price; the other keeps one popup through three openings, then lets
 * answers heal the heroes one after the other until it closes.
 */
#include "model/heroes/HeroUse.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

struct HealPopup : SquadsFixture {
    HealPopup() {
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  RecoveryCost       Properties
            1     1   (Resource.4:1000)  (CP.2034:BASE:100)
            2     9   (Resource.4:600)   (CP.2035:BASE:100)
            3     5   (Resource.4:500)   (CP.2034:BASE:100)
            [DEFAULT]
            KIND  UnitType
            1     Soldier
            2     Vehicle
            3     Soldier)");
        const auto hurt = EnumHeroState::Wounded;
        Own({{.state = hurt}, {.level = 9, .state = hurt}, {.level = 5}});
    }
};

TEST_F(HealPopup, AsksLessTheLongerAHeroHasRested) {
    const struct {
        double left;
        // The full cost times the share of time left, rounded up: 1000 / 3 is 333.3 and asks 334.
        std::int64_t cost;
    } cases[] = {{1, 1000}, {0.5, 500}, {1 / 3.0, 334}, {0, 0}};
    for (const auto& c : cases) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {Healing(1, c.left)}});
        EXPECT_EQ(Util::HealCost(HeroOf(1)), c.cost) << c.left;
    }
    EXPECT_EQ(Util::HealCost(HeroOf(3)), 0) << "he is well";
}

TEST_F(HealPopup, HealsWhomThePlayerPicks) {
    Give(EnumResourcePoint::Dollar, 550);
    auto& popup = *Open<GUI_HealPopup>({.hero = Hero(1)});
    EXPECT_EQ(popup.sheet_List->SelectedCount(), 1);
    EXPECT_EQ(popup.lbl_Cost->text, "550 / 500");
    // The popup is still open, so the same object has to choose anew instead of keeping hero 1.
    Open<GUI_HealPopup>({.hero = Hero(3)});
    EXPECT_EQ(popup.sheet_List->SelectedCount(), 0) << "he isn't wounded, which is no reason to pay for others";
    Open<GUI_HealPopup>({.hero = Hero(1)});
    popup.btn_ToggleSelect->click();
    EXPECT_TRUE(popup.btn_Goto->active()) << "both are too dear";
    popup.btn_Heal->click();
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_RESOURCE_LACK_04");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ), 0);

    // The one row left selected is within the 550 dollars again.
    popup.sheet_List->UnselectItemAt(1);
    popup.btn_Heal->click();
    popup.btn_Heal->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ), 1);
    pass(5);  // until the toast about the missing resource has gone
    Answer(Healed(1));
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_SELECT");
    EXPECT_EQ(popup.sheet_List->ItemCount(), 1) << "the other one still is wounded";
    // Without this wait Toast() could still give the message about the first hero.
    pass(5);
    Answer(Healed(2));
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_SELECT_ALL");
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_HealPopup>());
}

}  // namespace
}  // namespace game
