#include "core/time/GameTimer.h"
#include "model/heroes/HeroUse.h"
#include "net/answer/GS_TIMEDTASK.h"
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
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {Repair(1, 0.5), Repair(2, 0.5)}});
    }
    static answer::INFO_TIMEDTASK Repair(int hero, double left) {  // of ten hours
        constexpr std::int64_t kTime = 36'000'000;
        const std::int64_t end = GameTimer::Now().count() + std::llrint(left * kTime);
        return {.TaskUID = hero,
                .GameObjID = Hero(hero),
                .BeginTime = end - kTime,
                .EndTime = end,
                .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair),
                .Count = 1};
    }
};

TEST_F(HealPopup, AsksLessTheLongerAHeroHasRested) {
    const struct {
        double left;
        std::int64_t cost;
    } cases[] = {{1, 1000}, {0.5, 500}, {1 / 3.0, 334}, {0, 0}};
    for (const auto& c : cases) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {Repair(1, c.left)}});
        EXPECT_EQ(Util::HealCost(HeroOf(1)), c.cost) << c.left;
    }
    EXPECT_EQ(Util::HealCost(HeroOf(3)), 0) << "he is well";
}

TEST_F(HealPopup, HealsWhomThePlayerPicks) {
    Give(EnumResourcePoint::Dollar, 550);
    auto& popup = *Open<GUI_HealPopup>({.hero = Hero(1)});
    EXPECT_EQ(popup.sheet_List->SelectedCount(), 1);
    EXPECT_EQ(popup.lbl_Cost->text, "550 / 500");
    popup.btn_ToggleSelect->click();
    EXPECT_TRUE(popup.btn_Goto->active()) << "both are too dear";
    popup.btn_Heal->click();
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_RESOURCE_LACK_04");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ), 0);

    popup.sheet_List->UnselectItemAt(1);
    popup.btn_Heal->click();
    popup.btn_Heal->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ), 1);
    Own({{}, {.level = 9, .state = EnumHeroState::Wounded}, {.level = 5}});
    Answer(answer::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK{});
    step();
    EXPECT_EQ(popup.sheet_List->ItemCount(), 1) << "the other one still is";
    Own({{}, {.level = 9}, {.level = 5}});
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_HealPopup>());
}

}  // namespace
}  // namespace game
