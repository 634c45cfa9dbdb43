/*
 * Covers buildings with a behaviour of their own, from the burning headquarters to the air strip
 * and the locked district, and the notices that some of them raise. A test usually makes the view
 * with Stand, feeds the model with Own or a received answer, lets time pass and reads effects,
 * animator states, plates or requests. Own can carry a description of the building as bytes, whose
 * fields take their defaults where a test leaves them out. Several constants, times and IDs only
 * work together, such as the clock and the harvest time.
 */
#include "TerritoryFixture.h"
#include "core/events/Raise.h"
#include "core/system/File.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_TERRITORY_SEASON_INFO.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_SUPPLY_PLANE_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "engine/Animator.h"
#include "engine/Broker.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/FieldEvents.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_TUTORIAL.h"
#include "net/proto/GS_BUILDING.h"
#include "ui/hud/GUI_HUDDistrict.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDResource.h"
#include "ui/hud/GUI_HUDUnlock.h"
#include "world/sound/SoundManager.h"
#include "world/territory/AirStripCVTO.h"
#include "world/territory/DistrictCVTO.h"
#include "world/territory/TutorialMessage.h"

namespace game {
namespace {
using enum eBuildingKind;
using enum eWorldObjectOrder;
using Menu = std::vector<eWorldObjectOrder>;

struct SpecialBuildings : TerritoryFixture {};

TEST_F(SpecialBuildings, ADamagedHeadquartersBurnsAndCanBeRepaired) {
    BuildingCVTO& castle = Stand(HEAD_QUARTER, "HeadQuarterCVTO");
    const auto damage = [](std::int64_t points) {
        Own(HEAD_QUARTER, eBuildingStatus::Enable, 0,
            ToBytes(answer::INFO_BUILDING_DESC_CASTLE{.HP = points, .HPMAX = 100}));
    };
    damage(100);
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "");
    // The menu of the whole building is the measure, so the test needn't know its entries and asks
    // only for one more once there is damage.
    const Menu whole = MenuAfterTap(castle);
    LoadSample<COMMON_BUILDING_CASTLE_INFO>("[CONST]\nCASTLE_RECOVERY_HP  0\n[TABLE]\nLV  RegenTime\n1   1000");
    damage(40);
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "11002");
    EXPECT_EQ(MenuAfterTap(castle).size(), whole.size() + 1);
    damage(100);
    pass(0.6);  // until the fire has died down
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "");
    // With the constant at 0 above, damage stays as it was sent. Now 50 points come back per
    // RegenTime, so from 40 HP two rounds reach the full 100 and four seconds are ample.
    // LastRepairTime is in seconds, hence the division of the clock's milliseconds.
    LoadSample<COMMON_BUILDING_CASTLE_INFO>("[CONST]\nCASTLE_RECOVERY_HP  50\n[TABLE]\nLV  RegenTime\n1   1");
    Own(HEAD_QUARTER, eBuildingStatus::Enable, 0,
        ToBytes(answer::INFO_BUILDING_DESC_CASTLE{
            .HP = 40, .HPMAX = 100, .LastRepairTime = GameTimer::Now().count() / 1000}));
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "11002");
    pass(4);
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "") << "it has repaired itself";

    // A message that names another building leaves this one alone; one without an ID sets the
    // headquarters on fire, although it has just repaired itself.
    publish(TutorialMessage{TutorialMessage::StartFire, ObjID::MakeContentID(EnumCategory::Building, LAB)});
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "");
    publish(TutorialMessage{TutorialMessage::StartFire});
    EXPECT_EQ(Effects(*castle.DM_FX_Fire01), "11002");
}

TEST_F(SpecialBuildings, SomeTellOfMattersOfTheirOwn) {
    LoadSample<COMMON_GACHA_INFO>(R"(
        [CONST]
        CONST_BASIC_GACHA_KIND     1
        CONST_PREMIUM_GACHA_KIND   2
        CONST_TICKET_HEADUP_COUNT  3
        [TABLE]
        KIND  Consumption
        1     Item.71:1
        2     Item.72:1
    )");
    LoadSample<COMMON_TREASURE_INFO>("[TABLE]\nKIND  LV\n4     1\n4     2\n6     1");
    using Update = answer::GS_BASE_ASSET_UPDATE_NFY;
    // CONST_TICKET_HEADUP_COUNT is 3, so the cases with 2 and 3 tickets stand on either side of
    // the threshold.
    const auto tickets = [](std::int64_t kind, int count) {
        return Update{.Items = {{.ItemID = ObjID(EnumCategory::Item, kind), .Count = count}}};
    };
    // A negative secondsLeft puts the end into the past while State still says MissionProcessing,
    // so the view has to tell from the time, not from the state, that the heroes are back.
    const auto operation = [](std::int64_t secondsLeft) {
        const std::int64_t end = GameTimer::Now().count() + secondsLeft * 1000;
        const answer::INFO_UNIT_MISSION mission{.MissionObjID = ObjID(EnumCategory::UnitMission, 1, 1),
                                                .KIND = 1,
                                                .BeginTime = end - 100'000,
                                                .EndTime = end,
                                                .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing)};
        return Update{.Buildings = {{.BuildingID = BuildingContainer::IDOf(OPERATIONCENTER),
                                     .LV = 1,
                                     .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                                     .Description = ToBytes(
                                         answer::INFO_BUILDING_DESC_OPERATIONCENTER{.UnitMissions = {mission}})}}};
    };
    // The cases build on one another: nothing is reset between them, and a building that already
    // stands is used again. With three tickets of kind 71 still there, three of kind 72 win, and
    // the heroes' troubles then outrank both. The result of a new case for the hero camp therefore
    // depends on where it is put in.
    const struct {
        const char* name;
        eBuildingKind kind;
        const char* view;
        Update news;
        eWorldObjectOrder order;
        std::uint64_t about;
    } cases[] = {
        {"too few tickets", HEROCAMP, "HeroCampCVTO", tickets(71, 2), NoneOrder, 0},
        {"tickets for a draw", HEROCAMP, "HeroCampCVTO", tickets(71, 3), GachaSystem, 71},
        {"for a better one", HEROCAMP, "HeroCampCVTO", tickets(72, 3), GachaSystem, 72},
        {"a captured hero",
         HEROCAMP,
         "HeroCampCVTO",
         {.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 5, 1),
                      .OperationState = static_cast<std::int32_t>(EnumHeroState::Imprisoned)}}},
         Imprisoned,
         0},
        {"a hero in hospital",
         HEROCAMP,
         "HeroCampCVTO",
         {.Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 6),
                      .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 6, 6),
                                  .OperationState = static_cast<std::int32_t>(EnumHeroState::Wounded)}}}},
          .TimedTask = {{.TaskUID = 66,
                         .GameObjID = ObjID(EnumCategory::Hero, 6, 6),
                         .BeginTime = GameTimer::Now().count() - 1000,
                         .EndTime = GameTimer::Now().count() + 60'000,
                         .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair)}}},
         HeroHeal,
         0},
        {"a treasure",
         SECRETSAFE,
         "SecretSafeCVTO",
         {.NewMarks = {{ObjID(EnumNewMark::Treasure, 6), 1}}},
         TreasureLevelUp,
         6},
        {"heroes on an operation", OPERATIONCENTER, "OperationCenterCVTO", operation(50), NoneOrder, 0},
        {"who are back", OPERATIONCENTER, "OperationCenterCVTO", operation(-1), AssignOperation, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const auto* known = WTerritoryObjContainer::Find<BuildingCVTO>(c.kind);
        const BuildingCVTO& building = known ? *known : Stand(c.kind, c.view);
        if (!known) Own(c.kind, eBuildingStatus::Enable);
        Receive(c.news);
        pass(0.5);
        EXPECT_EQ(EnumText(building.ShownNotice().order), EnumText(c.order));
        EXPECT_EQ(building.ShownNotice().kind, c.about);
    }
}

// These buildings need no open district.
TEST_F(SpecialBuildings, WhatStandsThereForEverybodyCanBeTouched) {
    for (const auto& [kind, name] :
         {std::pair(COMMUNITY_TOWER, "CommunityTowerCVTO"), {GUILD_GIFT, "PresentCVTO"}, {CHINNOK, "ChinookCVTO"}}) {
        SCOPED_TRACE(name);
        for (const Collider* const collider : Stand(kind, name).object().getAll<Collider>(true)) {
            EXPECT_TRUE(collider->enabled());
        }
    }
}

// The first base is made while the game starts, and his data come later without an event for each.
TEST_F(SpecialBuildings, ShowWhatHeHasReachedOnceHeIsKnown) {
    LoadSample<COMMON_MACHINEGUNMODE>("[CONST]\nTUTORIAL_END_KIND  77");
    const auto stand = [](std::string_view view) -> const SceneObject& {
        auto& object = *new SceneObject(view);
        object.add(*findClass(view));
        return object;
    };
    const BuildingCVTO& laboratory = Stand(FORGOTTENLAB, "ForgottenLabCVTO");
    const SceneObject &dam = stand("DamCVTO"), &ground = stand("TerritoryGround");
    // Puts four observations into one string, so a single comparison also catches what should not
    // be there.
    const auto look = [&] {
        return laboratory.Model->get<Animator>()->state().name + (dam.find("m_fx_Water")->active() ? " water" : "") +
               (ground.find("m_NanoModeObjectRoot")->active() ? " guns" : "") +
               (ground.find("m_ResourceGroundPoint")->active() ? " resources" : "");
    };
    EXPECT_EQ(look(), "closed_0 guns");
    User::DistrictContainer().UpsertDistrictView(4, DistrictView::DEACTIVE);
    // The answers are received inside the lock, so what brings the views up to date is
    // STAGE_ENTER_TERRITORY below. Kind 77 is the one that TUTORIAL_END_KIND names above.
    User::TutorialContainer().LockGameEvent([] {
        for (const int kind : {77, 1000}) {
            Receive(answer::GS_TUTORIAL_UPDATE_ACK{
                .Tutorial = {
                    {.ContentsID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Tutorial, kind)),
                     .State = static_cast<std::int32_t>(EnumTutorialState::TutorialCompleted)}}});
        }
    });
    Raise(GameEvent::ID::STAGE_ENTER_TERRITORY);
    EXPECT_EQ(look(), "idle_0 water resources");
}

TEST_F(SpecialBuildings, TheLauncherTurnsBeforeItFires) {
    // The player is number 7, so the launch by 8 has to leave the launcher still.
    User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
    BuildingCVTO& center = Stand(MISSILE_CENTER, "MissileCenterCVTO");
    Own(MISSILE_CENTER, eBuildingStatus::Enable);
    const auto launch = [](std::int64_t owner) {
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::FIELD_MISSILE_ATTACK_TERRITORY,
                                                           FIELD_MISSILE_ATTACK{.OwnerID = owner});
    };
    const SceneObject& muzzle = *center.Model->find("slot_muzzle_0");
    launch(8);
    pass(1.5);
    EXPECT_EQ(Effects(muzzle), "");
    launch(7);
    // After half a second the launcher is still turning. The second order forces the first missile
    // out and its own follows within 1.2 s, so no launch is lost when orders come quickly.
    pass(0.5);
    EXPECT_EQ(Effects(muzzle), "");
    launch(7);  // the first missile leaves at once
    EXPECT_EQ(Effects(muzzle), "11301");
    pass(1.2);
    EXPECT_EQ(Effects(muzzle), "11301 11301");
}

TEST_F(SpecialBuildings, TheStorageShowsTheFullestField) {
    // 10'000'000 ms are 10'000 s, the number from which harvestedBefore subtracts; the two have to
    // be changed together.
    GameTimer::Instance().Set(10'000'000);
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [CONST]
        DEFAULT_SUBLEVEL  0
        [TABLE]
        KIND  Level  SubLevel  Products      Properties
        300   1      0         (Resource.1)  (OutTurnPerTime.601:1:3600)(Capacity.601:1:100)
        301   1      0         (Resource.2)  (OutTurnPerTime.602:1:3600)(Capacity.602:1:100)
        [DEFAULT]
        KIND  MaxLevel
        300   1
        301   1
    )");
    BuildingCVTO& storage = Stand(RESOURCE_STORAGE, "ResourceStorageCVTO");
    // Both fields make one unit a second and hold 100, so the seconds since the harvest are also
    // the percentage filled. Subtracting 249 turns kind 300 into plot 51 and 301 into plot 52; the
    // farm is removed from 51 further down.
    const auto harvestedBefore = [](eBuildingKind kind, std::int64_t seconds) {
        Own(kind, eBuildingStatus::Enable, static_cast<int>(kind) - 249,
            ToBytes(answer::INFO_BUILDING_DESC_HARVEST{.HarvestTime = 10'000 - seconds}));
    };
    const auto piles = [&] {
        int count = 0;
        for (int i = 0; i < 3; ++i) count += storage.Model->find("pile" + std::to_string(i))->active();
        return count;
    };
    harvestedBefore(OILREFINERY, 90);  // oil isn't stored here
    EXPECT_FALSE(storage.Model->active());
    // The refinery stays at 90 or more all the while, yet a farm at 20 gives one pile and not
    // three, so what isn't stored here doesn't count.
    for (const auto& [seconds, count] : {std::pair(20, 1), {50, 2}, {90, 3}}) {
        harvestedBefore(FARM, seconds);
        EXPECT_EQ(piles(), count) << seconds;
    }
    User::BuildingContainer().Remove(BuildingContainer::IDOf(FARM, 51));
    step(), step();
    EXPECT_FALSE(storage.Model->active());
}

// The 5 of CONST_START_LANDING_REQUIREMENT and the mission that FinishTheFirstMission reports have
// to be the same number. SupplyIn then says how long the plane is away, counted from the clock at
// the moment of the call.
struct AirStrip : TerritoryFixture {  // the plane comes once the first mission is done
    AirStrip() {
        LoadSample<COMMON_BUILDING_SUPPLY_PLANE_INFO>(R"(
            [CONST]
            CONST_START_LANDING_REQUIREMENT  5
            [TABLE]
            LV  Requirements
            1   (Building.305:1)
            [AIRSTRIP]
            Type       AssetName           LandingAnimName
            Christmas  fx_territory_santa  land
            [ANIMATIONNAME]
            State    Main
            Landing  land
        )");
    }
    static void FinishTheFirstMission() {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, 5),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionFinished)}}});
    }
    AirStripCVTO& StandThere() { return dynamic_cast<AirStripCVTO&>(Stand(SUPPLY_PLANE, "AirStripCVTO")); }
    static void SupplyIn(std::int64_t milliseconds) {
        Own(SUPPLY_PLANE, eBuildingStatus::Enable, 0,
            ToBytes(answer::INFO_BUILDING_DESC_SUPPLYPLANE{.NextSupplyTime = GameTimer::Now().count() + milliseconds}));
    }
};

TEST_F(AirStrip, TheSupplyPlaneLandsWaitsAndLeaves) {
    FinishTheFirstMission();
    AirStripCVTO& strip = StandThere();
    SupplyIn(5'000);
    // Less than the full five seconds are left by now, so this digit reads 4. _TexIndex holds the
    // character's code, hence '4' in quotes.
    EXPECT_EQ(std::get<int>(strip.digits[5]->properties["_TexIndex"]), '4');
    EXPECT_EQ(strip.CurrentState(), EnumAirstripState::None);
    strip.OnClick();
    pass(6);
    EXPECT_EQ(strip.CurrentState(), EnumAirstripState::Idle);
    ASSERT_TRUE(plates.FindHUD<GUI_HUDNoticeIcon>(&strip));
    EXPECT_EQ(plates.FindHUD<GUI_HUDNoticeIcon>(&strip)->LastOrder(), AssignSupply);
    // Only one request may go out for the two orders, or the reward would be asked for again
    // before the answer is in.
    for (int taps = 0; taps < 2; ++taps) strip.OnOrder(AssignSupply);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_SUPPLY_REWARD_REQ), 1);
    GameEventHandler::Instance().InvokeDispatchedEvent(DATA_BASE_INFO_SUPPLY_REWARD{});
    SupplyIn(60'000);
    pass(1);
    EXPECT_EQ(strip.CurrentState(), EnumAirstripState::None);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDNoticeIcon>(&strip));
}

// Plays the part of the plane's asset: it adds the animation component and an animator whose clip
// has the name that the table gives as LandingAnimName.
struct SantasPlane final : Component {  // takes four seconds to land
    void awake() override {
        object().add<AirStripAnimation>();
        object().add<Animator>().clips["land"] = {.length = 4};
    }
};
// Registers the class by name, so the "components" entry in the JSON that the next test writes can
// refer to it.
const Named<SantasPlane> s_santasPlane;

TEST_F(AirStrip, AStoryGivesWayToTheMusicOfThePlaneThatLandedMeanwhile) {
    setAssetsFolder(dataFolder());
    ASSERT_TRUE(WriteFile(dataFolder() + "/resources/effect_territory/fx_territory_santa.json",
                          R"({"components": ["SantasPlane"]})"));
    LoadSample<CLIENT_TERRITORY_SEASON_INFO>(R"(
        [SEASON]
        Type       Requirement  Duration               BGSound  BG_AirStrip
        Christmas  -            2000-01-01~2999-01-01  TRUE     bgm_santa
    )");
    FinishTheFirstMission();
    SoundManager::CreateInstance();
    AirStripCVTO& strip = StandThere();
    scene->OpenDisplay("GUI_StoryCutScene");
    SupplyIn(5'000);
    // The supply is due in five seconds and the landing takes four, so it starts at about one
    // second and is in progress at two, while the story is still open.
    pass(2);
    EXPECT_EQ(strip.CurrentState(), EnumAirstripState::Landing);
    scene->CloseDisplay("GUI_StoryCutScene");
    // The request for the earlier music comes after the story has closed and while the plane is
    // landing; the music of the strip has to prevail over it.
    Raise(GameEvent::ID::BGM_PREV_PLAY, USE_BGM_EVENT{BGMSound("", 1, 1, 0.5f)});
    pass(1);
    EXPECT_EQ(SoundManager::PlayingBGM().m_bgmSoundName, "bgm_santa");
}

TEST_F(AirStrip, TheFirstSupplyIsThereForWhoComesBack) {
    LocalData::TerritoryFirstAirSupplyLandingEffect = false;
    AirStripCVTO& before = StandThere();
    Own(SUPPLY_PLANE, eBuildingStatus::Enable, 0, ToBytes(answer::INFO_BUILDING_DESC_SUPPLYPLANE{}));
    Raise(GameEvent::ID::STAGE_EXIT_TERRITORY);
    // The old view has to be gone before the mission is finished, so that the strip made
    // afterwards meets a supply that is already there. One second is too short for the countdown
    // and landing seen above, so Idle means that the plane simply stands there.
    destroyNow(before.object());
    FinishTheFirstMission();
    const AirStripCVTO& after = StandThere();
    pass(1);
    EXPECT_EQ(after.CurrentState(), EnumAirstripState::Idle);
}

TEST_F(SpecialBuildings, ADistrictIsLockedUntilItsJobOpensIt) {
    auto& object = *new SceneObject("district");
    auto& district = object.add<DistrictCVTO>();
    district.DistrictNum = 2;
    district.Refresh();
    EXPECT_EQ(Effects(*district.fxRoot), "77");
    auto* const plate = plates.FindHUD<GUI_HUDUnlock>(&district);
    ASSERT_TRUE(plate);
    step();
    plate->btn_unLock->click();
    const auto* const battle = SubSequentJobManager::Waiting<SubSequentJob_SectorUnlockBattle>();
    ASSERT_TRUE(battle);
    // plate isn't used after the click, as the press takes it away; each later check looks for it
    // anew.
    EXPECT_FALSE(plates.FindHUD<GUI_HUDUnlock>(&district));
    district.run(battle->Run());
    EXPECT_TRUE(plates.FindHUD<GUI_HUDUnlock>(&district)) << "no battle has begun, and the player can try again";

    OpenDistrict(2);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDUnlock>(&district));
    district.AttachLockEffect();
    EXPECT_EQ(Effects(*district.fxRoot), "11001");
    // Closing takes time, so the effects are only expected to be gone after 5.5 s. The last check
    // covers the whole object and not just fxRoot, so nothing may be left elsewhere below it.
    district.CloseLockEffect();
    pass(5.5);
    EXPECT_EQ(Effects(object), "");
}

}  // namespace
}  // namespace game
