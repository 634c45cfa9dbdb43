/*
 * Checks the soldiers who stand about in the base: which unit kinds get a place, and how they act
 * while the reward of the barracks waits and once it is taken. Updates put units and the building
 * into the model; Refresh then fills the manager's places from it, and a separately made event
 * view animates whoever stands there. Refresh therefore comes before the building's news.
 */
#include "TerritoryFixture.h"
#include "data/tables/COMMON_BUILDING_BARRACK_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "events/UIEvents.h"
#include "net/proto/GS_BUILDING.h"
#include "ui/hud/GUI_HUDProductionNotice.h"
#include "ui/hud/GUI_HUDPuppetTalk.h"
#include "ui/hud/GUI_HUDPuppetTalk2.h"
#include "world/territory/TerritoryUnitManager.h"

namespace game {
namespace {

struct Soldiers : TerritoryFixture {
    // The manager is made before the constructor's body loads the tables, and the reference
    // doesn't own it: the component belongs to its scene object.
    TerritoryUnitManager& units = MakeUnits();
    Soldiers() {
        LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND  PublicInfoKIND\n1     1\n2     2");
        LoadSample<COMMON_UNIT_PUBLIC_INFO>(
            "[TABLE]\nKIND  AssetName   Name\n1     soldier_01  A\n2     soldier_02  B");
        LoadSample<COMMON_BUILDING_BARRACK_INFO>(R"(
            [CONST]
            TERRITORY_SOLDIER_EVENT_TAB_RATE  3
            [EVENT]
            State  Type  SoldierAnimations  ProgressTime  BubbleTextKeys  BubbleActiveTime  BubbleDelayTime  BubbleCount  TabSpeed  DiffusionRate
            1      1     peace_idle_stand_0  5            -               0                 99               0            0         1
            2      1     loaf                5            HELLO           2                 1                2            0         0.5
            3      1     fall_in             2            -               0                 99               0            0         1
            4      1     stand               2            -               0                 99               0            0         1
            5      1     listen              2            -               0                 99               0            0         1
            6      1     train               9            -               0                 99               0            0.5       1
        )");
    }
    static TerritoryUnitManager& MakeUnits() {
        auto& object = *new SceneObject("units");
        auto& manager = object.add<TerritoryUnitManager>();
        for (int i = 0; i < 4; ++i) new SceneObject("place", manager.Soldiers);
        return manager;
    }
    static answer::INFO_UNIT Unit(int kind, int count) {
        return {.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, kind)),
                .Count = count};
    }
    std::string Standing() const {
        std::string kinds;
        for (const auto& soldier : units.StandingSoldiers()) kinds += std::to_string(soldier.unit.KIND());
        return kinds;
    }
    // The flag in the data says that the reward has been received, so it is the opposite of
    // isWaiting.
    static void Reward(bool isWaiting) {
        Own(eBuildingKind::BARRACK, eBuildingStatus::Enable, 0,
            ToBytes(answer::INFO_BUILDING_DESC_BARRACK{.ReceiveFlag = !isWaiting}));
    }
};

TEST_F(Soldiers, StandForEachKindThatThePlayerHas) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Units = {Unit(1, 10), Unit(2, 10)}});
    units.Refresh();
    EXPECT_EQ(Standing(), "12");  // without quarters, one of each kind
    const UnitAnimator* const first = units.StandingSoldiers()[0].animator;
    // A count of 0 takes kind 2 away, and kind 1, which the update leaves out, stays. Its animator
    // is still the same one, so Refresh keeps the soldiers that remain instead of making them
    // anew.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Units = {Unit(2, 0)}});
    units.Refresh();
    EXPECT_EQ(Standing(), "1");
    EXPECT_EQ(units.StandingSoldiers()[0].animator.get(), first);
}

TEST_F(Soldiers, OfSquadsComeFirst) {  // there may be no place for the others
    // Kind 2 is in the squad and kind 1 outside it, so the order by number, 12, can't pass for the
    // right one.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 1), .Units = {Unit(2, 10)}}}, .Units = {Unit(1, 10)}});
    units.Refresh();
    EXPECT_EQ(Standing(), "21");
}

TEST_F(Soldiers, LoafUntilTheRewardIsTakenAndThenDrill) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Units = {Unit(1, 10)}});
    units.Refresh();
    auto& place = dynamic_cast<WOViewTerritory&>((new SceneObject("soldiers"))->add(*findClass("SoldierEventCVTO")));
    Reward(true);
    pass(1.5);
    UnitAnimator& soldier = *units.StandingSoldiers()[0].animator;
    EXPECT_TRUE(soldier.IsPlaying("loaf"));
    EXPECT_TRUE(plates.FindOpenedDisplay<GUI_HUDPuppetTalk>());
    Tap(place);
    EXPECT_TRUE(Asked<proto::GS_BUILDING_REWARD_REQ>());
    // The data change first and the event comes after, so the view finds the reward taken when it
    // hears of it.
    Reward(false);
    GameEventHandler::Instance().InvokeDispatchedEvent(UI_BUILDING_EVENT_REWARD_RECEIVE{eBuildingKind::BARRACK, 1});
    pass(0.2);
    EXPECT_TRUE(soldier.IsPlaying("fall_in"));
    EXPECT_FALSE(plates.FindOpenedDisplay<GUI_HUDPuppetTalk>());
    // fall_in, stand and listen take two seconds each in the table, so they are over after 6 s and
    // train is playing at 7.2 s.
    pass(7);
    EXPECT_TRUE(soldier.IsPlaying("train"));
    Tap(place);
    // The tap adds the TabSpeed of the state that is playing: 1 + 0.5 = 1.5.
    EXPECT_EQ(soldier.Speed(), 1.5f);
    Reward(false);  // any change of the building makes them begin anew
    pass(0.2);
    EXPECT_TRUE(soldier.IsPlaying(TerritoryUnitManager::kIdle));
}

TEST_F(Soldiers, DrawTheEyeWhenThereAreAny) {
    EXPECT_FALSE(units.AttachBuildingRewardFx(eBuildingKind::BARRACK));
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Units = {Unit(1, 10)}});
    units.Refresh();
    EXPECT_FALSE(units.AttachBuildingRewardFx(eBuildingKind::MARKET));
    // Asking twice succeeds twice but leaves one effect, as the count below shows.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(units.AttachBuildingRewardFx(eBuildingKind::BARRACK));
    step();
    ASSERT_EQ(units.m_goFxBarrackNudge->children().size(), 1U);
    EXPECT_EQ(units.m_goFxBarrackNudge->children()[0]->name, "fx_territory_soldier_nudge");
    units.DetachBuildingRewardFx(eBuildingKind::BARRACK);
    step();
    EXPECT_TRUE(units.m_goFxBarrackNudge->children().empty());
}

TEST_F(Soldiers, WaitForTheCommandersNextLineHoweverLongTheLastOne) {
    // The first line comes after a wait of 3 s and lasts 4, so it shows at 4 s and is over at
    // about 7. A wait counted from its start would bring the second at 6 s, still visible at 8;
    // counted from its end it comes at about 10, so 8 is silent and 10 isn't.
    LoadSample<COMMON_BUILDING_BARRACK_INFO>(R"(
        [EVENT]
        State  Type  SoldierAnimations  ProgressTime  BubbleTextKeys  BubbleActiveTime  BubbleDelayTime  BubbleCount  DiffusionRate
        2      2     loaf               60            HELLO           4                 3                0            1
    )");
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Units = {Unit(1, 10)}});
    units.Refresh();
    (new SceneObject("soldiers"))->add(*findClass("SoldierEventCVTO"));
    Reward(true);
    const auto speaks = [&] {
        const auto* const line = plates.FindOpenedDisplay<GUI_HUDPuppetTalk2>();
        return line && line->IsOpend();
    };
    pass(4);
    EXPECT_TRUE(speaks());
    pass(4);  // the first line has ended; the next one was due before that
    EXPECT_FALSE(speaks());
    pass(2);
    EXPECT_TRUE(speaks());
}

}  // namespace
}  // namespace game
