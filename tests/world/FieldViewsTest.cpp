/*
 * Feeds the field with objects, marches and messages as a server would send them, and checks what
 * the player then gets to see: models, icons, HUD plates, menus, effects, toasts and the camera's
 * place. Data mostly goes into the field containers or through dispatched events, and the views
 * follow from there, so many checks run a frame or two first. Tests load the few table rows they
 * depend on before the checks that use them. The user, the camera, the zoom and the local data are
 * shared singletons, which is why several tests set or restore them by hand. Tests about stages
 * destroy the fixture's root and let StageManager build the field instead.
 */
#include "app/StageManager.h"
#include "core/EnumNames.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_MONSTER_INFO.h"
#include "data/tables/CLIENT_SEAMLESS_HUD_INFO.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_JAM_MINE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_PLUNDER_PAYBACK_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Test.h"
#include "events/ClientEvents.h"
#include "events/FieldEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildPlayer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_ASSET.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "ui/hud/GUI_HUDFieldObjectMenu.h"
#include "ui/hud/GUI_HUDMissileHit.h"
#include "ui/hud/GUI_HUDNamePlate.h"
#include "ui/hud/GUI_HUDTimeCountPlate.h"
#include "ui/hud/GUI_HUDTimedTaskPlate.h"
#include "ui/hud/GUI_HUD_Field_BookMark.h"
#include "ui/hud/GUI_HUD_Field_Headup.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "world/FieldViewsFixture.h"
#include "world/camera/CamComponent_WorldMap.h"
#include "world/effects/SceneEffects.h"
#include "world/field/FieldKinds.h"
#include "world/field/FieldPawnViews.h"
#include "world/field/LockRegionWatch.h"
#include "world/field/Payback.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOFViewGuildBuilding.h"
#include "world/field/WOFViewIcon.h"
#include "world/field/WOFViewResource.h"
#include "world/field/WorldMap.h"
#include "world/troops/MonsterUnitFSM.h"

namespace game {
namespace {
using enum EnumCategory;

// Two camps trade places here. The one at x = 140 has no model while the camera is elsewhere and
// gets one when the camera moves there, while the near one loses its model. The data of both stays
// in the container throughout, so an empty asset means out of sight, not removed.
TEST_F(FieldViews, StandForWhatIsSeenAndNothingElse) {
    Show(kFar, {.x = 140});
    EXPECT_EQ(Asset(kFar), "");
    Show(kTheirs, {.level = 3});
    EXPECT_EQ(Asset(kTheirs), "fov_basecamp_03");
    // The camp stands at 100, 100 and also covers 101, 101, but not column 102. It is thus two
    // cells wide in x, counted from its own position towards larger values.
    EXPECT_EQ(WFieldObjContainer::FindFieldObject(FieldCell{100, 100}), WFieldObjContainer::OccupiedBy({101, 101}));
    EXPECT_FALSE(WFieldObjContainer::OccupiedBy({102, 101}));
    EXPECT_TRUE(plates.FindHUD<GUI_HUDNamePlate>(kTheirs));

    // Showing the same ID again updates the view. Level 12 gives the suffix 12, and map
    // coordinates x, y become x, z in the world, with y as the height.
    Show(kTheirs, {.x = 98, .level = 12});  // it has grown, and moved
    EXPECT_EQ(Asset(kTheirs), "fov_basecamp_12");
    EXPECT_EQ(WFieldObjContainer::FindFieldObject(kTheirs)->MovingPlace(), Vec3(98, 0, 100));
    GameCameraController::SetPosition({140, 0, 100});
    step(), step(), step();
    EXPECT_EQ(Asset(kTheirs), "");
    EXPECT_EQ(Asset(kFar), "fov_basecamp_03");

    // Of the two camps, one is out of sight and the other is now removed, so no name plate at all
    // may remain open. A plate that outlived its view would show up here.
    Field::FieldObjectContainer().Remove(kFar);
    step(), step();
    EXPECT_EQ(Asset(kFar), "");
    EXPECT_FALSE(plates.FindOpenedDisplay<GUI_HUDNamePlate>());
}

// The state is a set of bits, while the effect is a single number: the position of the highest bit
// set. For example, 2 | 4 has the bits of guild and system and gives 3.
TEST_F(FieldViews, ShowTheStrongestShield) {
    constexpr int kUser = 1, kGuild = 2, kSystem = 4;
    const struct {
        // The order matters because one view goes through all the cases. It climbs from 0 to 3 and
        // falls back through 1 to 0, so a stronger effect has to be taken away again, not just
        // added.
        int state, effect;
    } cases[] = {{0, 0}, {kUser, 1}, {kUser | kGuild, 2}, {kGuild | kSystem, 3}, {kUser, 1}, {0, 0}};
    for (const auto& c : cases) {
        Show(kTheirs, {.state = c.state});
        EXPECT_EQ(Shield(), c.effect);
    }
}

// The single row covers camps of category IsleUser at level 1 with Cond_Owner 1. The player's own
// camp meets it and turns into an icon; the other one finds no row and shows nothing at that
// level.
TEST_F(FieldViews, BecomeIconsFromFarAway) {
    LoadSample<CLIENT_SEAMLESS_HUD_INFO>(R"(
        [SEAMSET]
        Kind  ShowLevel  Category  Cond_Owner  Show_Icon  Show_Headup
        1     1          IsleUser  1           true       true)");
    Show(kMine, {});
    Show(kTheirs, {.x = 103});
    std::vector<int> levels;
    SeamlessManager::ShowLevelChanged.add({*root, [&](const ZoomParam& zoom) { levels.push_back(zoom.curObjShowLV); }});
    // Three zoom values raise just one change, to level 1. Listeners hear of a new level, not of
    // every zoom within it, so 60 after 50.1 adds nothing to the list.
    for (const float zoom : {50.0f, 50.1f, 60.0f}) SeamlessManager::RefreshLOD(zoom);
    step(), step();
    EXPECT_EQ(levels, std::vector{1});
    EXPECT_EQ(Asset(kMine), "fov_etc_icon");
    EXPECT_EQ(dynamic_cast<WOFViewIcon&>(*WFieldObjContainer::FindFieldObject(kMine)).icon->index,
              static_cast<int>(eWorldObjectIcon::IsleUser_Mine));
    EXPECT_EQ(Asset(kTheirs), "");
    EXPECT_TRUE(plates.FindHUD<GUI_HUD_Field_Headup>(kMine));
    // The player's own icon obeys the switch for guild and alliance, although he has no guild
    // here. The icon's object is made inactive and stays in place, so that the default settings
    // can bring it back.
    SeamlessManager::SetActiveIcons({.bGuild_Alliance = false});
    EXPECT_FALSE(dynamic_cast<WOFViewIcon&>(*WFieldObjContainer::FindFieldObject(kMine)).icon->object().active());
    // The switches are static and would outlast this test, so they go back to their defaults.
    SeamlessManager::SetActiveIcons({});
    // After 600 and 9999 the last level reported is 3, so even a zoom far beyond the usual range
    // has to end in a valid level.
    SeamlessManager::RefreshLOD(600);
    SeamlessManager::RefreshLOD(9999);
    EXPECT_EQ(levels.back(), 3);
}

// The menu type depends on who owns the camp and on both guilds, and it selects the row whose
// button is offered. Every row has a different button, so the order found tells which row was
// taken. Another player's camp with guilds 5 and 6, for instance, leads to type 6 and FieldAttack.
TEST_F(FieldViews, OfferWhatCanBeOrdered) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [MENU]
        Category  MenuType  Button1
        3         1         FieldBaseBuff
        3         3         FieldMovePlace
        3         5         FieldDefenseSupport
        3         6         FieldAttack
        3         7         FieldGotoScout)");
    using enum eWorldObjectOrder;
    const struct {
        const char* name;
        ObjID whose;
        std::int64_t myGuild, itsGuild;
        eWorldObjectOrder offered;
    } cases[] = {
        {"my own", kMine, 0, 0, FieldBaseBuff},
        {"my own in a guild", kMine, 5, 5, FieldMovePlace},
        {"of my guild", kTheirs, 5, 5, FieldDefenseSupport},
        {"of another guild", kTheirs, 5, 6, FieldAttack},
        {"I have none", kTheirs, 0, 0, FieldGotoScout},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Here 0 means no guild. The player then gets an empty ID instead of a Guild ID with the
        // number 0, which would still carry a category.
        User::Instance().GuildID = c.myGuild ? ObjID(Guild, 0, c.myGuild) : ObjID();
        Show(c.whose, {.guild = c.itsGuild});
        EXPECT_TRUE(Offers(c.whose, c.offered));
    }
}

// Follows one order through all its stages: tap, menu, button, question, departure. Neither camp
// has a guild, so the menu type is 7, and its row is filled with FieldAttack to offer the attack
// without any guild setup.
TEST_F(FieldViews, LeadToADepartureOnceThePlayerGivesUpHisShield) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n3  7  FieldAttack");
    constexpr auto kAttack = eWorldObjectOrder::FieldAttack;
    // State 2 puts a shield on the player's own camp, not on the target. This is the shield that
    // the box asks about before the attack may go on.
    Show(kMine, {.x = 97, .state = 2});
    Show(kTheirs, {});
    // The tap is sent to the scene object by name, as input would arrive, instead of calling the
    // view directly. The menu can be looked up after the next frame.
    WFieldObjContainer::FindFieldObject(kTheirs)->object().send("OnClick");
    step();
    plates.FindObjectMenuDisplay(kAttack)->GetOrderButton(kAttack)->click();
    EXPECT_EQ(Box(), "FIELD_SHIELD_FORCE_REMOVE_BODY");
    // The battle window must not depend on the order button alone: it opens after the question is
    // answered with the first button. The menu has to be closed by then.
    Press(Buttons().front());
    step(), step();
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_BattleInfoPopup3"));
    EXPECT_FALSE(plates.FindObjectMenuDisplay(kAttack));
}

// Covers first which orders a monster offers, then the ways in which its view can end: removal,
// absence from a sector's list, an answer that calls its ID invalid, and a cleared container.
TEST_F(FieldViews, KnowWhoFightsAMonster) {
    LoadSample<COMMON_MONSTER_INFO>(R"(
        [TABLE]
        KIND  Type  AssetName  Volume
        1     1     bear       1
        2     2     tank       2
        3     3     fortress   2)");
    // An unattended tank takes type 1 and a fortress type 6. With a march of the player fighting
    // there, type 4 applies to a member of a rally, and type 3 to its leader or to someone who
    // fights alone.
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [MENU]
        Category  MenuType  Button1
        2         1         FieldAttack
        2         3         ReturnCombat
        2         4         FieldJointAttack
        2         6         FieldGotoScout)");
    using enum eWorldObjectOrder;
    constexpr auto kFights = EnumFieldTaskState::BattleThreadWait;
    const ObjID bear(Monster, 1, 1), tank(Monster, 2, 2), fortress(Monster, 3, 3);
    for (const ObjID& id : {bear, tank, fortress}) Show(id, 100, 100, answer::INFO_SIMPLE_DESC_MONSTER{});
    EXPECT_EQ(Asset(tank), "tank");

    EXPECT_FALSE(Offers(bear, FieldAttack));  // a tap on a bear attacks at once
    EXPECT_TRUE(Offers(tank, FieldAttack));
    EXPECT_TRUE(Offers(fortress, FieldGotoScout));
    User::Instance().GuildID = ObjID(Guild, 0, 5);
    // Owner 7 is the player. Marching again for the same owner changes his role from member to
    // leader, and with it the menu of the same tank.
    March(tank, 7, kFights, EnumFieldTaskRally::RallyMember);
    EXPECT_TRUE(Offers(tank, FieldJointAttack));
    March(tank, 7, kFights, EnumFieldTaskRally::RallyLeader);
    EXPECT_TRUE(Offers(tank, ReturnCombat));
    March(bear, 7, kFights);
    EXPECT_TRUE(Offers(bear, ReturnCombat));

    // The view outlives its entry in the container. After the first pass the monster can't be
    // found any more, but the object still exists; after the second it is gone. The Ref makes this
    // visible because it turns empty when its target is destroyed.
    const Ref<WOViewField> dying = WFieldObjContainer::FindFieldObject(bear);
    Field::FieldObjectContainer().Remove(bear);
    pass(1);
    EXPECT_TRUE(dying);
    EXPECT_FALSE(WFieldObjContainer::FindFieldObject(bear));
    pass(1);
    EXPECT_FALSE(dying);

    const Ref<WOViewField> beaten = WFieldObjContainer::FindFieldObject(fortress);
    // With a sector volume of 20, position 100 falls into sector 100 / 20 = 5. The list below is
    // therefore complete for the sector where the fortress stands.
    LoadSample<COMMON_FIELD_SECTOR_INFO>("[LODTABLE]\nLODKIND  SectorVolume\n1  20");
    const auto rest = ToBytes(answer::INFO_SIMPLE_GAMEOBJECTS{
        .SimpleGameObjects = {
            {.GameObjID = tank, .PosX = 100, .PosY = 100, .Description = answer::INFO_SIMPLE_DESC_MONSTER{}}}});
    // A sector's list replaces what was known there. It names the tank alone, so the fortress has
    // to go, and within two frames, without the delay that the bear had when it was removed
    // singly.
    Field::FieldObjectContainer().UpsertBySector(EnumLODType::LOD_1, {{5, 5, EnumLODType::LOD_1}},
                                                 Nested<proto::INFO_SIMPLE_GAMEOBJECTS>(rest)->SimpleGameObjects());
    step(), step();
    EXPECT_FALSE(beaten) << "it fell while he looked elsewhere";

    Show(bear, 100, 100, answer::INFO_SIMPLE_DESC_MONSTER{});
    const Ref<WOViewField> outdated = WFieldObjContainer::FindFieldObject(bear);
    // Without this check an empty Ref would satisfy the expectation below, and the test would pass
    // without a view to remove.
    ASSERT_TRUE(outdated);
    Receive(answer::GS_FIELD_OBJECT_DETAIL_ACK{.InvalidIDs = {bear}});
    step(), step();
    EXPECT_FALSE(outdated) << "it went long ago";

    // The tank is the last monster left, since the sector's list kept it. Its view has to vanish
    // although the container is cleared inside LockGameEvent.
    const Ref<WOViewField> lost = WFieldObjContainer::FindFieldObject(tank);
    // The map is emptied like this when the connection is lost.
    Field::FieldObjectContainer().LockGameEvent([] { Field::FieldObjectContainer().Clear(); });
    step(), step();
    EXPECT_FALSE(lost);
}

// Checks the symbol above food, gold and a guild's farm while marches come and go. Owner 7 is the
// player; 8 and 9 are others. The constant's value 4 refers to the effect row with KIND 4, so the
// two tables belong together.
TEST_F(FieldViews, KnowWhoGathers) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nRESOURCE_GETHER_HEADUP_EFFECT_KIND  4");
    LoadSample<CLIENT_EFFECT_INFO>(R"(
        [TABLE]
        KIND  AssetName      Scale  LifeTime  Attach
        4     fx_battle_hit  1      60        TRUE)");
    const ObjID food(IsleResource, 1, 1), gold(IsleResource, 5, 2),
        farm(GuildBuilding, EnumGuildBuildingKind::ResourceFood, 3);
    // Returns the index of the active symbol, or -1 if there is no gathering effect or none of its
    // three symbols is active. Callers compare this with None.
    const auto symbol = [](const ObjID& id) {
        int shown = -1;
        for (const auto* gathering : WFieldObjContainer::FindFieldObject(id)->object().getAll<GetherFXController>()) {
            for (int i = 0; i < 3; ++i) shown = gathering->Symbols[static_cast<std::size_t>(i)]->active() ? i : shown;
        }
        return shown;
    };
    Show(farm, 100, 100, answer::INFO_SIMPLE_DESC_GUILD_BUILDING{.LV = 1, .GuildID = 6});
    for (const ObjID& id : {food, gold}) {
        Show(id, 100, 100, answer::INFO_SIMPLE_DESC_ISLE_RESOURCE{.LV = 2, .Status = 2});
    }
    for (const ObjID& id : {food, gold, farm}) {
        EXPECT_EQ(symbol(id), GetherFXController::None);
        March(id, 7, EnumFieldTaskState::CollectResource);
        EXPECT_EQ(symbol(id), GetherFXController::Mine);
        // The player is still gathering when 9 arrives, yet the symbol changes: the latest arrival
        // decides. On food and on the farm he appears as an enemy, on gold as an ally.
        March(id, 9, EnumFieldTaskState::CollectResource);
        EXPECT_EQ(symbol(id), id == gold ? GetherFXController::Ally : GetherFXController::Enemy);  // gold is shared
        for (const int owner : {7, 9}) March(id, owner, EnumFieldTaskState::ComebackHome);
        EXPECT_EQ(symbol(id), GetherFXController::None);
        Field::FieldTaskContainer().Clear();
        // The marches come in the order 8, 9, 7, and 8 is taken out in between. What remains is 9
        // and then 7, so the symbol must be the player's. An index kept from before the removal
        // would point to the wrong march.
        for (const int owner : {8, 9}) March(id, owner, EnumFieldTaskState::CollectResource);
        Field::FieldTaskContainer().Remove(ObjID(FieldTask, EnumFieldTaskKind::Move, 8));
        March(id, 7, EnumFieldTaskState::CollectResource);
        EXPECT_EQ(symbol(id), GetherFXController::Mine) << "he came last";
        // The next object in the loop starts by expecting no symbol, and the same owners are used
        // again, so no march may be left over.
        Field::FieldTaskContainer().Clear();
    }
    EXPECT_EQ(Asset(gold), "fov_st_goldmine_02");
}

// The clock stands at 1000 in the unit of the cases, as Set takes thousandths. Had the effect been
// shown at 970, the next one would be due at 970 + 60 = 1030, which is still ahead, so nothing
// plays. A due time of 900 has passed. One of 30,000,000 lies more than 60 ahead and can't stem
// from this clock, so it must not block the effect.
TEST_F(FieldViews, ShowReturnedPlunderOncePerMinuteOnAnyServer) {
    LoadSample<COMMON_PLUNDER_PAYBACK_INFO>("[CONST]\nEFFECT_DELAY_TIME  60");
    const struct {
        const char* name;
        float notBefore;
        bool isShown;
    } cases[] = {
        {"the first time", 0, true},
        {"a moment ago", 1030, false},
        {"long ago", 900, true},
        {"on an older server", 30'000'000, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GameTimer::Instance().Set(1'000'000);
        // This flag is the result that is read below, so it is cleared for every case; otherwise
        // the first success would hide later failures.
        LocalData::PaybackEffectPlay = false;
        LocalData::PaybackEffectDelayTime = c.notBefore;
        Util::PlayPaybackEffect();
        EXPECT_EQ(LocalData::PaybackEffectPlay, c.isShown);
    }
}

// Takes a city through a siege and then through the zoom levels. The capital is given kind 9, so
// the city of kind 1 is an ordinary one.
TEST_F(FieldViews, ShowASiege) {
    LoadSample<COMMON_ROLE_INFO>("[CONST]\nSERVER_CAPITAL_KIND  9");
    LoadSample<COMMON_SIEGE_INFO>(R"(
        [TABLE]
        KIND  Grade  AssetName  Size
        1     1      roma       10
        [TOWER]
        KIND  AssetName  Size
        1     gate       3)");
    // Categories 9 and 11 are the city and its tower. Before the siege the city offers type 3.
    // While it runs, a player outside the holding guild gets type 1, and a member of that guild
    // gets type 2, at the tower as well.
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [MENU]
        Category  MenuType  Button1
        9         1         FieldJointAttack
        9         2         FieldCityStation
        9         3         FieldInformatoin
        11        2         FieldCityStation)");
    using enum eWorldObjectOrder;
    const ObjID city(City, 1), tower(CityTower, 1);
    // The city has size 10, so placing it at 95, 95 puts its middle at 100, 100. The tower at 108
    // then lies outside its area.
    const auto show = [&](EnumSiegeWarStatus status, std::int64_t guild) {
        Show(city, 95, 95,
             answer::INFO_SIMPLE_DESC_CITY{.GuildID = guild, .Status = static_cast<std::uint8_t>(status)});
    };
    show(EnumSiegeWarStatus::Ready, 0);
    EXPECT_EQ(Asset(city), "roma");
    EXPECT_TRUE(Offers(city, FieldInformatoin));
    show(EnumSiegeWarStatus::Run, 5);
    EXPECT_TRUE(Offers(city, FieldJointAttack));
    EXPECT_TRUE(plates.FindHUD<GUI_HUDTimeCountPlate>(city));
    User::Instance().GuildID = ObjID(Guild, 0, 5);
    EXPECT_TRUE(Offers(city, FieldCityStation));
    Show(tower, 108, 100, answer::INFO_SIMPLE_DESC_CITY_TOWER{.GuildID = 5, .OwnerCityID = city});
    EXPECT_EQ(Asset(tower), "gate");
    EXPECT_TRUE(Offers(tower, FieldCityStation));
    // The event names just the tower, but the hit is displayed on the city. The tower's
    // OwnerCityID, set when it was shown, is the link between them.
    GameEventHandler::Instance().InvokeDispatchedEvent(FIELD_CITYTOWER_MISSILE_ATTACK{.TowerID = tower, .Damage = 250});
    EXPECT_TRUE(plates.FindHUD<GUI_HUDMissileHit>(city));

    LoadSample<CLIENT_SEAMLESS_HUD_INFO>(R"(
        [SEAMSET]
        Kind  ShowLevel  Category  Show_Icon  Show_Headup
        1     1          City      true       true
        2     2          City      true       true)");
    const struct {
        float zoom;
        std::string asset;  // a city keeps its own model farther away than other objects
        bool headUp;
    } cases[] = {{100, "roma", true}, {200, "fov_etc_icon", true}, {SeamlessManager::ZoomNear, "roma", false}};
    // The name plate and the head-up take turns: near by there is the plate, farther away the
    // head-up. The countdown stays at every zoom. The tower has no row in the table and still
    // keeps its model, unlike a camp without a matching row, which disappears. The last case
    // returns to the near zoom, so the icon must turn back into the model.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.zoom);
        SeamlessManager::RefreshLOD(c.zoom);
        step(), step();
        EXPECT_EQ(Asset(city), c.asset);
        EXPECT_EQ(plates.FindHUD<GUI_HUD_Field_Headup>(city) != nullptr, c.headUp);
        EXPECT_TRUE(plates.FindHUD<GUI_HUDTimeCountPlate>(city));
        EXPECT_EQ(plates.FindHUD<GUI_HUDNamePlate>(city) != nullptr, !c.headUp);
        EXPECT_EQ(Asset(tower), "gate");
    }
}

// The camera is meant to go to a falling city even if the city is just an icon at that moment.
// DestroyFocus is set for its grade, and the player has a march under way to it.
TEST_F(FieldViews, LeadToACityThatFallsHoweverFarAway) {
    LoadSample<COMMON_SIEGE_INFO>(R"(
        [CONST]
        DESTROY_DIRECTION_FOCUS_ZOOM  40
        [TABLE]
        KIND  Grade  AssetName  Size
        1     1      roma       10
        [CITYGRADE]
        KIND  DestroyFocus
        1     true)");
    LoadSample<CLIENT_SEAMLESS_HUD_INFO>(
        "[SEAMSET]\nKind ShowLevel Category Show_Icon Show_Headup\n2 2 City true true");
    const ObjID city(City, 1);
    // The city's condition comes with the full INFO_GAMEOBJECT. It is a different value from the
    // siege status that ShowASiege passes in the simple description.
    const auto tell = [&](EnumCityStatus status) {
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{
            .GameObjID = city,
            .Pos_X = 150,
            .Pos_Y = 150,
            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.CityStatus = static_cast<int>(status)}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
        step(), step();
    };
    const auto march =
        ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::City, 7),
                                        .OwnerID = User::ObjID(),
                                        .State = static_cast<int>(EnumFieldTaskState::GoToTarget),
                                        .DefenderID = city,
                                        .Path = answer::INFO_PATH{}});
    Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(march));
    SeamlessManager::RefreshLOD(200);
    // The city is first told to be normal, so that a view exists and the next message is a change.
    // The icon is asserted because a visible model would not test the case of a distant city.
    tell(EnumCityStatus::Normal);
    ASSERT_EQ(Asset(city), "fov_etc_icon");
    tell(EnumCityStatus::Disabled);
    pass(3);
    // The city starts at 150 and has size 10, so its middle is at 155. The tolerance of 10 accepts
    // any place on the city.
    EXPECT_NEAR(GameCameraController::CamGroundPosition().x, 155, 10);
}

// For guild buildings the menu depends on the guild and on the status: type 5 for another guild,
// type 1 for the own guild during construction, and type 4 once the building is active.
TEST_F(FieldViews, ShowWhatGuildsBuild) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>(R"(
        [MENU]
        Category  MenuType  Button1
        7         1         FieldCancel
        7         4         GuildRemove
        7         5         FieldAttack)");
    using enum eWorldObjectOrder;
    using enum EnumGuildBuildingStatus;
    const ObjID headquarters(GuildBuilding, EnumGuildBuildingKind::Headquarters, 1);
    const ObjID left(GuildBuilding, EnumGuildBuildingKind::Wall, 2),
        right(GuildBuilding, EnumGuildBuildingKind::Wall, 3);
    const auto show = [&](const ObjID& id, int x, EnumGuildBuildingStatus status) {
        Show(id, x, 100,
             answer::INFO_SIMPLE_DESC_GUILD_BUILDING{
                 .LV = 1, .GuildID = 5, .Status = static_cast<std::uint8_t>(status)});
    };
    User::Instance().GuildID = ObjID(Guild, 0, 6);
    show(headquarters, 100, Constructing);
    EXPECT_TRUE(Offers(headquarters, FieldAttack));
    User::Instance().GuildID = ObjID(Guild, 0, 5);
    WFieldObjContainer::FindFieldObject(headquarters)->OnClick();
    step();
    EXPECT_TRUE(plates.FindObjectMenuDisplay(FieldCancel));
    // The menu opened by the tap offers FieldCancel, which no longer fits an active building. The
    // open menu must change to GuildRemove without a second tap.
    show(headquarters, 100, Active);  // while its menu is open
    EXPECT_TRUE(plates.FindObjectMenuDisplay(GuildRemove));

    show(left, 103, Active);
    EXPECT_EQ(Asset(left), "fov_gd_wall_00");
    // The wall's asset depends on its neighbours. Alone it ends in 00; with one at larger x it
    // ends in 08, and the one on the other side in 01. The left wall is not shown again, so it has
    // to react to its neighbour's arrival and, below, to its removal.
    show(right, 104, Active);
    EXPECT_EQ(Asset(left) + Asset(right), "fov_gd_wall_08fov_gd_wall_01");
    Field::FieldObjectContainer().Remove(right);
    step(), step();
    EXPECT_EQ(Asset(left), "fov_gd_wall_00");
}

// The two effects share an asset and differ in scale, 1 for the scaffolding and 2 for completion.
// That is how the list of sizes can tell which of them is present.
TEST_F(FieldViews, ShowHowFarSomethingIsBuilt) {
    LoadSample<COMMON_FIELD_BUILDING_INFO>("[TABLE]\nKIND  Level  AssetName\n1  1  camp\n1  2  fort");
    LoadSample<COMMON_GUILD_BUILDING_INFO>(
        "[TABLE]\nKIND  Level  ConsumptionsConstruct\n1  1  (Resource.1:100)\n[DEFAULT]\nKIND  Size\n1  2");
    LoadSample<CLIENT_EFFECT_INFO>(R"(
        [CONST]
        FX_FIELD_BUILD_SCAFFOLDING  1
        FX_FIELD_BUILD_COMPLATE     2
        [TABLE]
        KIND  AssetName      Scale  LifeTime  Attach
        1     fx_battle_hit  1      60        TRUE
        2     fx_battle_hit  2      60        TRUE)");
    const auto effects = [] {
        std::vector<float> sizes;
        for (const SceneObject* const object : rootObjects()) {
            for (const auto* const effect : object->getAll<EffectEntity>()) {
                sizes.push_back(effect->object().localScale.x);
            }
        }
        return sizes;
    };
    const ObjID outpost(IsleOutpost, 1, 1), headquarters(GuildBuilding, EnumGuildBuildingKind::Headquarters, 1);
    const auto show = [&](int level, EnumOutpostStatus status) {
        Show(outpost, 97, 100,
             answer::INFO_SIMPLE_DESC_ISLE_OUTPOST{.LV = level, .Status = static_cast<std::uint8_t>(status)});
    };
    show(1, EnumOutpostStatus::Upgrading);
    EXPECT_EQ(effects(), std::vector{1.0f});
    show(2, EnumOutpostStatus::Active);
    EXPECT_EQ(Asset(outpost), "fort");
    // The list must hold the 2 and nothing else: the scaffolding has to be gone when the
    // completion effect appears.
    EXPECT_EQ(effects(), std::vector{2.0f});

    JoinGuild(5, {Member(7, Rank::R4)});
    constexpr auto kConstructing = EnumGuildBuildingStatus::Constructing;
    // The headquarters is known in two places, in the guild's own data and as an object on the
    // field. The guild's data comes first here, then the view, then the contribution that the
    // plate has to pick up while it is open.
    Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
        .GuildBuildings = {{.BuildingID = headquarters, .Level = 1, .Status = kConstructing}}});
    Show(headquarters, 102, 100,
         answer::INFO_SIMPLE_DESC_GUILD_BUILDING{
             .LV = 1, .GuildID = 5, .Status = static_cast<std::uint8_t>(kConstructing)});
    Receive(answer::GS_GUILD_BUILDING_UPDATE_CONTRIBUTION_NFY{.BuildingID = headquarters,
                                                              .Contribution = {{.KIND = 1, .Value = 25}}});
    const auto* const plate = plates.FindHUD<GUI_HUDTimedTaskPlate>(headquarters);
    ASSERT_TRUE(plate);
    // Construction takes 100 of resource 1 and 25 have been given, so the plate shows 25 / 100
    // with one decimal.
    EXPECT_EQ(plate->m_default.Text(), "25.0%");
}

// Covers a raid monster that the guild has summoned and a turret that aims at a march.
TEST_F(FieldViews, ShowWhatGuildsDoToMonstersAndMarches) {
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND  Type  AssetName\n8  4  boss");
    LoadSample<CLIENT_MONSTER_INFO>("[TABLE]\nLevel  CategoryKindPosList\n8  (Monster.8:0),(Monster.8:3)");
    User::Instance().GuildID = ObjID(Guild, 0, 5);
    const ObjID boss(Monster, 8, 1), turret(GuildBuilding, EnumGuildBuildingKind::Turret, 2);
    // The summons ends an hour from now, so the raid is still running when the boss appears. Its
    // RaidOwnerID matches the player's guild.
    MyGuild::GuildInvaderEventContainer().SetRaidSummons({boss}, RealTimer::UtcNow() + std::chrono::hours(1));
    Show(boss, 100, 100, answer::INFO_SIMPLE_DESC_RAID_MONSTER{.HP = 1, .HPMax = 1, .RaidOwnerID = 5});
    const auto units = WFieldObjContainer::FindFieldObject(boss)->object().getAll<MonsterUnitFSM>();
    ASSERT_EQ(units.size(), 1U);
    EXPECT_EQ(units[0]->Animation(), "battle_appear");
    March(boss, 9, EnumFieldTaskState::BattleThreadWait);
    // The unit was fetched before the march came, so this reads the same unit that has just
    // appeared. Owner 9 is not the player, and the unit must react to him all the same.
    EXPECT_EQ(units[0]->Animation(), "move") << "they turn to others who attack, too";

    Show(turret, 98, 98, answer::INFO_SIMPLE_DESC_GUILD_BUILDING{.LV = 1, .GuildID = 5});
    // The order is given directly, past the menu. A turret of the player's own guild has to refuse
    // the attack by itself.
    WFieldObjContainer::FindFieldObject(turret)->OnOrder(eWorldObjectOrder::FieldAttack);
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_BattleInfoPopup3")) << "whatever its menu says";
    March(kMine, 9, EnumFieldTaskState::WaitRally);  // this march stands at the corner of the map
    const ObjID march = Field::FieldTaskContainer().GetDataByOwnerID(ObjID(User, 0, 9)).front()->MyObjID;
    GameEventHandler::Instance().InvokeDispatchedEvent(
        FIELD_MISSILE_ATTACK{.ShooterID = turret, .FieldTaskID = march, .Type = EnumMissileType::Guild});
    pass(0.2);
    const auto& view = dynamic_cast<WOFViewGuildBuilding&>(*WFieldObjContainer::FindFieldObject(turret));
    // The barrel points along the head's negative x axis, so that axis is rotated into the world.
    // The turret at 98, 98 and the corner at 0, 0 lie on one diagonal, so the direction is (-1, 0,
    // -1) normalized, whether it is measured from the turret's cell or from the middle of a square
    // base.
    const Vec3 barrel = rotate(view.Part("turret_head").rotation(), {-1, 0, 0});
    EXPECT_LT(length(barrel - normalize(Vec3(-1, 0, -1))), 0.01f);
}

// Bookmarks reach the views through guild messages, not through the field's object container, and
// their views are found in FieldPawnViews.
TEST_F(FieldViews, ShowWhatTheGuildHasMarked) {
    const ObjID id(Bookmark, 1, 1);
    // Sends one bookmark and returns where its view stands, or zero if there is none. The view
    // stands one unit further on both axes: x = 100, y = 100 becomes 101, 0, 101.
    const auto mark = [&](int x, bool removed = false) {
        Receive(answer::GS_GUILD_BOOKMARK_UPDATE_NFY{
            .GuildBookmarks = {{.GameObjID = id, .Kind = 3, .PosX = x, .PosY = 100, .RemoveFlag = removed}}});
        step();
        const IWorldObjUI* const view = FieldPawnViews::Find(id);
        return view ? view->MovingPlace() : Vec3(0);
    };
    JoinGuild(5, {Member(7, Rank::R4)});
    EXPECT_EQ(mark(100), Vec3(101, 0, 101));
    EXPECT_TRUE(plates.FindHUD<GUI_HUD_Field_BookMark>(FieldPawnViews::Find(id)));
    EXPECT_EQ(mark(102), Vec3(103, 0, 101));
    // Two bookmarks come in one message, and the known one is listed first. It must still move, to
    // 104 + 1 = 105, although another entry follows it.
    Receive(answer::GS_GUILD_BOOKMARK_UPDATE_NFY{
        .GuildBookmarks = {{.GameObjID = id, .PosX = 104, .PosY = 100}, {.GameObjID = ObjID(Bookmark, 1, 2)}}});
    step();
    EXPECT_EQ(FieldPawnViews::Find(id)->MovingPlace(), Vec3(105, 0, 101)) << "whatever else has changed";
    EXPECT_EQ(mark(102, true), Vec3(0));
    // The first bookmark went by its RemoveFlag, this one goes by the answer to a deletion. With
    // both gone, no bookmark plate may be open.
    Receive(answer::GS_GUILD_BOOKMARK_DELETE_ACK{.BookmarkID = ObjID(Bookmark, 1, 2)});
    step();
    EXPECT_FALSE(plates.FindOpenedDisplay<GUI_HUD_Field_BookMark>());
}

// The toast depends on the harvest count when the event arrives, compared with the maximum of 2.
// At 1 the normal text appears, at 2 the text about the limit, and at 3 none, so a player beyond
// the limit isn't told again.
TEST_F(FieldViews, TellHowOftenThePlayerMayStillHarvest) {
    LoadSample<COMMON_JAM_MINE_INFO>("[CONST]\nUSER_MAX_HARVEST  2\nUSER_GAIN_RATE  10000");
    const ObjID mine(Mine, 1, 1);
    Show(mine, 100, 100, answer::INFO_SIMPLE_DESC_GEM_MINE());
    const std::pair<int, const char*> cases[] = {
        {1, "E_GUILD_JEM_MINE_DAILY_GATHER"}, {2, "E_GUILD_JEM_MINE_DAILY_GATHER_ERROR_01"}, {3, ""}};
    for (const auto& [count, toast] : cases) {
        // Old toasts are removed first. Otherwise the last case, which expects no text, would read
        // the one from the case before.
        ToastMessage::RemoveAll();
        pass(1);
        User::ResourcePointContainer().Upsert(*Nested<proto::INFO_ASSET>(ToBytes(answer::INFO_ASSET{
            .KIND = static_cast<int>(EnumResourcePoint::GuildGemMineDailyHarvest), .Value = count})));
        GameEventHandler::Instance().InvokeDispatchedEvent(
            FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER{.MineID = mine, .GuildTexAmount = 100});
        EXPECT_EQ(Toast(), toast);
    }
}

// Raises all events that views listen to, each about this object.
static void TellAll(const ObjID& id) {
    // The same ID serves as target, shooter, tower, mine and headquarters, whatever its category.
    // Listeners therefore also meet events that don't suit their kind of object and must cope with
    // them.
    GameEventHandler& events = GameEventHandler::Instance();
    events.InvokeDispatchedEvent(FIELD_OBJECT_TARGETING_SHOW{.TargetOID = id, .text = "Here!"});
    for (const EnumMissileType type : {EnumMissileType::User, EnumMissileType::Guild}) {
        events.InvokeDispatchedEvent(FIELD_MISSILE_ATTACK{.ShooterID = id, .Type = type});
        // The end of an attack uses the same payload type as its start, so the event's ID has to
        // be given explicitly. The object's ID also stands in for the march, so a listener can't
        // count on finding one.
        events.InvokeDispatchedEvent(GameEvent::ID::FIELD_MISSILE_ATTACK_END,
                                     FIELD_MISSILE_ATTACK{.ShooterID = id, .FieldTaskID = id, .Type = type});
    }
    events.InvokeDispatchedEvent(UI_SHOW_GUILD_TAX_GAIN_EFFECT{.TargetOID = id});
    events.InvokeDispatchedEvent(FIELD_CITYTOWER_MISSILE_ATTACK{.TowerID = id});
    events.InvokeDispatchedEvent(FIELD_GUILD_GEM_MINE_HARVEST{.MineID = id, .GuildHeadQuarterID = id});
    events.InvokeDispatchedEvent(FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER{.MineID = id, .GuildHeadQuarterID = id});
    events.InvokeDispatchedEvent(DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION{.buildingID = id});
    events.InvokeDispatchedEvent(GameEvent::ID::FIELD_DUMMY_TASK_FINISH_NFY);
    events.InvokeDispatchedEvent(GameEvent::ID::DISPATCH_FIELD_OBJECT_MY_ISLE_FORCE_MOVE);
    events.AddUpdatedEvent(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT);
    pass(0.1);
}
// Puts each kind of field object through a whole life: appearing, hearing events, moving, a tap,
// zooming out and in, and removal. The objects carry no description, so the views must manage
// without one. The first round starts whatever stays running for good; the second is the one that
// is measured.
TEST_F(FieldViews, OfAllKindsComeHearAndGo) {
    const auto live = [&](const ObjID& id) {
        Show(id, 100, 100, std::monostate());
        // A failed ASSERT leaves just this lambda, so the loop goes on with the next kind.
        ASSERT_TRUE(WFieldObjContainer::FindFieldObject(id));
        TellAll(id);
        Show(id, 101, 100, std::monostate());
        WFieldObjContainer::FindFieldObject(id)->OnClick();
        for (const float zoom : {60.0f, SeamlessManager::ZoomNear}) {
            SeamlessManager::RefreshLOD(zoom);
            step(), step();
        }
        EXPECT_TRUE(WFieldObjContainer::FindFieldObject(id));
        Field::FieldObjectContainer().Remove(id);
        // The wait is long enough for views that outlast their removal, such as monsters, and for
        // the effects that the events have started.
        pass(8);
        EXPECT_FALSE(WFieldObjContainer::FindFieldObject(id));
    };
    for (const FieldKind& kind : FieldKinds()) live(ObjID(kind.category, 1, 50));
    const Running before = running();  // what windows and toasts have started once keeps running
    for (const FieldKind& kind : FieldKinds()) {
        SCOPED_TRACE(EnumText(kind.category));
        takeLog();
        // The number 51 makes this a new object, not the one from the first round. The log was
        // emptied just before, so the lines read below belong to this kind alone.
        live(ObjID(kind.category, 1, 51));
        EXPECT_EQ(running(), before);
        for (const std::string& line : takeLog()) {
            // A missing text group is expected with the sparse sample tables. Any other line in
            // the log counts as a failure.
            if (line.find("Can't find any text group") == line.npos) ADD_FAILURE() << line;
        }
    }
}

// Visits the field's stage repeatedly and compares what remains after leaving it. The amount
// itself doesn't matter, since the stages keep some things alive; it just must not grow from the
// second visit to the third.
TEST_F(FieldViews, LeaveNothingInOtherStages) {
    destroy(root->object());
    const auto visit = [&] {
        StageManager::ChangeStage(StageType::StageField);
        pass(1);
        GameCameraController::SetPosition({100, 0, 100});
        // State 7 sets all three shield bits, 1 | 2 | 4.
        Show(kMine, {.state = 7});
        Show(ObjID(Monster, 1, 1), 102, 102, std::monostate());
        March(ObjID(Monster, 1, 1), 7, EnumFieldTaskState::GoToTarget);
        WOFViewCellCluster::Create({}, {96, 96});
        TellAll(kMine);
        // The camp must really have been there; an empty field would leave nothing behind and
        // prove nothing.
        EXPECT_TRUE(WFieldObjContainer::FindFieldObject(kMine));
        StageManager::ChangeStage(StageType::StageCleanup);
        pass(8);
        std::size_t components = 0;
        for (const SceneObject* const object : rootObjects()) components += object->getAll<Component>(true).size();
        return std::pair(components, running());
    };
    visit();  // the first visit also starts the music
    const auto second = visit();
    EXPECT_EQ(visit(), second);
}

// Destroys the root while a shield, a targeting mark and a missile attack are in progress, so the
// views get no orderly removal through the container.
TEST_F(FieldViews, LeaveNothingBehind) {
    Show(kMine, {.state = 7});
    GameEventHandler::Instance().InvokeDispatchedEvent(FIELD_OBJECT_TARGETING_SHOW{.TargetOID = kMine});
    GameEventHandler::Instance().InvokeDispatchedEvent(FIELD_MISSILE_ATTACK{.ShooterID = kMine});
    destroy(root->object());
    step(), step();
    EXPECT_FALSE(WFieldObjContainer::FindFieldObject(kMine));
    EXPECT_FALSE(plates.FindOpenedDisplay<GUI_HUDNamePlate>());
    // No expectation follows, as arriving here is the test: a view that was still subscribed would
    // now handle the event after its destruction.
    GameEventHandler::Instance().InvokeDispatchedEvent(FIELD_MISSILE_ATTACK{.ShooterID = kMine});
}

// Each region's opening is to be reported once, whether it happens during play or was missed
// before. The root makes way for the one that the stage creates.
TEST_F(FieldViews, TellOnceThatARegionHasOpened) {
    destroy(root->object());
    StageManager::ChangeStage(StageType::StageField);
    pass(1);
    RuntimeData::NetDataStateInfo.GameStarted = true;
    // Sets the end of a region's lock relative to now. Negative seconds mean that it has already
    // opened; calling it again for the same kind moves the end.
    const auto lock = [](int kind, std::int64_t seconds) {
        const std::int64_t end = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()) + seconds;
        const auto bytes = ToBytes(answer::INFO_FIELD_LOCK_REGION{
            .GameObjID = ObjID(LockRegion, kind),
            .ServerID = LocalData::ServerID,
            .MapLength = 1024,
            .Properties = R"({"Left":10,"Bottom":20,"Right":30,"Top":40,"EndTime":)" + std::to_string(end) + "}"});
        Field::LockRegionManager().Upsert(*Nested<proto::INFO_FIELD_LOCK_REGION>(bytes));
    };
    // Returns the kind of the region whose opening waits to be shown, or 0. It also empties the
    // queue, so a later call reports only what was added since.
    const auto told = [] {
        const auto* const job = SubSequentJobManager::Waiting<SubSequentJob_FieldLockRegionOpen>();
        const int kind = job ? static_cast<int>(job->targetID.KIND()) : 0;
        SubSequentJobManager::Reset();
        return kind;
    };
    // Region 1 opened 500 seconds ago and region 2 only 100, so Begin must choose 2. Regions 3 and
    // 4 stay locked for now.
    lock(1, -500);
    lock(2, -100);
    lock(3, 5000);
    lock(4, 5000);
    LockRegionWatch::Instance().Begin();
    EXPECT_EQ(told(), 2);  // the last opening that the player missed
    pass(1);
    EXPECT_EQ(told(), 0);
    // The end moves into the past while the watch is running, so the opening must be noticed
    // without another Begin.
    lock(3, -1);
    pass(1);
    EXPECT_EQ(told(), 3);
    pass(1);
    EXPECT_EQ(told(), 0);
    LockRegionWatch::Instance().Begin();  // after a lost connection
    EXPECT_EQ(told(), 0);
    // Region 4 opens at this very moment, later than all the others. Begin must report it at once,
    // although the Begin before had nothing to tell.
    lock(4, 0);
    LockRegionWatch::Instance().Begin();
    EXPECT_EQ(told(), 4);
    RuntimeData::NetDataStateInfo.GameStarted = false;
}

// Checks what entering the field's stage sets up and that leaving it takes this down again. The
// root is destroyed first so that the stage's own FieldRoot can be observed.
TEST_F(FieldViews, BelongToTheFieldsStage) {
    destroy(root->object());
    step();
    User::Instance().PosX = 300;
    User::Instance().PosY = -1;
    auto& sky = (new SceneObject("sky"))->add<PositionConstraint>();
    // The sky has to survive the change of stage, since it is examined afterwards.
    sky.object().keepOnLoad = true;
    const auto& forComputers = *new SceneObject("PC", &sky.object());
    // Counted before the stage begins, so that the last check can show that the field has removed
    // its zoom listeners.
    const std::size_t listeners = GameCameraController::onChangeZoom.size();
    StageManager::ChangeStage(StageType::StageField);
    pass(1);
    EXPECT_FLOAT_EQ(sky.object().position().x, GameCameraController::GetCamera()->object().position().x);
    EXPECT_FALSE(forComputers.active());
    EXPECT_TRUE(StageManager::IsUpdateState());
    EXPECT_TRUE(FieldRoot::Instance());
    EXPECT_TRUE(Field::Instance().IsEyesightOn());
    // The view starts one cell beyond the player's position, so 300 becomes 301. The -1 would give
    // 0 that way; the expected 1 shows that a position off the map is brought back into it.
    EXPECT_EQ(Field::Instance().LookupCoord(), (FieldCell{301, 1}));
    StageManager::ChangeStage(StageType::StageCleanup);
    step(), step();
    EXPECT_FALSE(FieldRoot::Instance());
    EXPECT_FALSE(Field::Instance().IsEyesightOn());
    EXPECT_EQ(GameCameraController::onChangeZoom.size(), listeners);
}

TEST_F(FieldViews, GroundBringsTheBarsBackThatMadeWay) {
    GUIScene* const scene = GUIScene::Instance();
    for (const char* const bar : {"GUI_MainRightMenuBar", "GUI_MainBottomMenuBar"}) scene->OpenDisplay(bar);
    const auto* const bar = dynamic_cast<GUI_MainTopMenuBar*>(scene->OpenDisplay("GUI_MainTopMenuBar"));
    ASSERT_TRUE(bar);
    // Runs a frame first so that the animation takes up its new state, then reads the name of that
    // state.
    const auto movement = [&] {
        step();
        return bar->m_AnimAppearEffect->state().name;
    };
    LocalData::Fixed_UI = true;
    // Starting a drag plays the animation ending in "in", and a tap on the ground the one ending
    // in "out". Going by this order, "in" makes way and "out" brings the bar back, contrary to
    // what the names suggest.
    GameCameraController::OnDragStartProceEvent(true);
    EXPECT_EQ(movement(), "gui_maintopmenubar_in");
    // The ray starts at height 50 and points straight down, with every layer in its mask. The test
    // shows no field objects, so the tap meets bare ground.
    GameCameraController::CurCamComponet()->OnClick({{130, 50, 130}, {0, -1, 0}}, ~0u);
    EXPECT_EQ(movement(), "gui_maintopmenubar_out");
    // Fixed_UI is static and would otherwise carry over into later tests.
    LocalData::Reset();
}

// Goes from the field to the flat map and back. A point chosen on the map must become the camera's
// place on the field, with the Seamless camera and the field's eyesight restored.
TEST_F(FieldViews, AreLeftForTheFlatMapAndFoundAgainWhereItWasTapped) {
    auto& map = (new SceneObject("map"))->add<WorldMap>();
    // The map lies 500 above the field, so a conversion that forgets its position can't succeed by
    // chance.
    map.mapCollider->setPosition({0, 500, 0});
    step();
    const Vec3 place{700, 0, 300};
    EXPECT_LT(length(map.TransformToField(map.TransformToFieldMap(place)) - place), 0.1f);
    // The field's full width of 1024 shrinks to 1.7 on the map, about 0.0017 per unit. A round
    // trip within 0.1 of the field therefore allows an error of less than 0.0002 on the map.
    EXPECT_NEAR(length(map.TransformToFieldMap({1024, 0, 512}) - map.TransformToFieldMap({0, 0, 512})), 1.7f, 0.001f);
    map.OnEnter();
    auto& view = GameCameraController::Find<CamComponent_WorldMap>();
    EXPECT_EQ(GameCameraController::CurCamComponet(), &view);
    // The choice is made while the map is still open, in the map's coordinates. OnExit comes
    // afterwards, and the camera must then stand at the matching place on the field.
    view.onChoose(map.TransformToFieldMap(place));
    map.OnExit();
    EXPECT_EQ(GameCameraController::CurCamComponet(), &GameCameraController::Find<CamComponent_Seamless>());
    EXPECT_LT(length(GameCameraController::CamGroundPosition() - place), 0.1f);
    EXPECT_TRUE(Field::Instance().IsEyesightOn());
}

}  // namespace
}  // namespace game
