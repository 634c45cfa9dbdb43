/*
 * Checks how things find their place on the field: the cells that show where a base or guild
 * building would stand, the borders of guild land, the menus of touched objects, and monsters that
 * make room. The fixture lays out a map with one blocked cell and a home for the player. Tests
 * show objects or claim land, create a cell cluster for a plan and a place, and read its colours
 * or give it an order. What follows is a popup, a message or a request to the server, and mostly
 * the end of the cluster.
 */
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_FIELD_EXPLORE_MONSTER_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/Touch.h"
#include "model/field/AreaMap.h"
#include "model/field/LockRegionManager.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_PRIVATE.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_PRIVATE.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/hud/GUI_HUDFieldObjectSelection.h"
#include "world/FieldViewsFixture.h"
#include "world/camera/Picking.h"
#include "world/effects/BezierOutlineRenderer.h"
#include "world/field/FieldPawnViews.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {
namespace {
using enum eWorldObjectOrder;
using Cluster = WOFViewCellCluster;

struct Placement : GameFixture, FieldPlace {
    Placement() {
        // Cells can be judged only against a map, so this comes first; the flag then blocks the
        // single cell (120, 100).
        root->Map->FieldMapData = FieldMapData(1024, 1024, 16);
        root->Map->FieldMapData.SetCellFlag({120, 100}, FMCell::NoDeploy);
        User::Instance().PosX = 90, User::Instance().PosY = 100;
        LoadSample<COMMON_GUILD_BUILDING_INFO>(R"(
            [DEFAULT]
            KIND  Size
            3     1
            5     3
            [TABLE]
            KIND  Level  AssetName
            3     1      turret
            5     1      farm)");
    }
    // The cells row by row, from below; R for a red one.
    static std::string Cells() {
        // One letter for each cell, so the length of the text tells the size as well: 4 for a
        // base, 1 for a turret, 9 for a farm. There has to be a current cluster.
        std::string cells;
        for (const auto& cell : Cluster::Current()->Cells()) cells += cell.isRed ? 'R' : '-';
        return cells;
    }
    static void Claim(std::int64_t guild, CellRect cells) {
        // The guild's number also serves as the number of the building that holds the land, so
        // different guilds get different entries. The rectangle is a first cell with width and
        // height.
        Field::AreaMap().Set(ObjID(EnumCategory::GuildBuilding, 1, guild), {.owner = guild, .cells = cells});
    }
};

// Seen from afar, a base doesn't tell whose it is.
TEST_F(Placement, TellsOfTheCommanderOfABase) {
    Show(kTheirs, {});
    WFieldObjContainer::FindFieldObject(kTheirs)->OnOrder(FieldInformatoin);
    // The request names the owner of the base, user 9, and not the base's own ID.
    EXPECT_EQ(Asked<proto::GS_USER_COMMANDER_INFO_REQ>()->UserDataBaseID(), 9);
}

// A resource's current record is requested first, and may come late.
TEST_F(Placement, OpensTheMenuOfAResourceUnlessThePlayerHasGoneOn) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n6  4  FieldInformatoin");
    const ObjID food(EnumCategory::IsleResource, 1, 1);
    // Both rounds run the same touch and the same answer. In the second the camera is sent
    // elsewhere in between, and the late answer must not open a menu over what the player now
    // looks at.
    for (const bool hasGoneOn : {false, true}) {
        SCOPED_TRACE(hasGoneOn);
        Show(food, 100, 100, answer::INFO_SIMPLE_DESC_ISLE_RESOURCE{});
        pass(11);
        WFieldObjContainer::FindFieldObject(food)->object().send("OnClick");
        EXPECT_TRUE(Asked<proto::GS_FIELD_OBJECT_DETAIL_REQ>());
        if (hasGoneOn) GameCameraController::SetTargetPos({110, 0, 100});
        Answer(answer::GS_FIELD_OBJECT_DETAIL_ACK{.GameObjects = {{.GameObjID = food, .Pos_X = 100, .Pos_Y = 100}}});
        step();
        EXPECT_EQ(plates.FindObjectMenuDisplay(FieldInformatoin) != nullptr, !hasGoneOn);
        plates.CloseFieldObjectMenu();
        pass(1);
    }
}

TEST_F(Placement, OpensOnlyTheMenuOfTheResourceThatWasTouchedLast) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n6  4  FieldInformatoin");
    const ObjID resources[] = {{EnumCategory::IsleResource, 1, 1}, {EnumCategory::IsleResource, 1, 2}};
    for (const ObjID& id : resources)
        Show(id, 100 + 5 * static_cast<int>(id.Value1()), 100, answer::INFO_SIMPLE_DESC_ISLE_RESOURCE{});
    pass(11);
    // Both resources, at x = 105 and 110, are touched before any answer comes.
    for (const ObjID& id : resources) WFieldObjContainer::FindFieldObject(id)->object().send("OnClick");
    for (const ObjID& id : resources) {
        // This is checked before each answer, so in the second round it proves that the answer for
        // the first resource has opened nothing.
        EXPECT_FALSE(plates.FindObjectMenuDisplay(FieldInformatoin));
        const int x = 100 + 5 * static_cast<int>(id.Value1());
        Answer(answer::GS_FIELD_OBJECT_DETAIL_ACK{.GameObjects = {{.GameObjID = id, .Pos_X = x, .Pos_Y = 100}}});
        step();
    }
    EXPECT_TRUE(plates.FindObjectMenuDisplay(FieldInformatoin));
}

TEST_F(Placement, ShowsWhereSomethingFits) {
    Show(kMine, {.x = 90});
    Show(kTheirs, {.x = 100});
    // The player belongs to guild 5. The first claim is therefore the player's own land, y from
    // 106 to 109, and the second is foreign.
    User::Instance().GuildID = ObjID(EnumCategory::Guild, 0, 5);
    Claim(5, {{100, 106}, 20, 4});
    Claim(6, {{130, 100}, 10, 10});
    const ObjID turret(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Turret, 1),
        farm(EnumCategory::GuildBuilding, EnumGuildBuildingKind::ResourceFood, 1);
    // A base covers 2 by 2 cells that end at the given place: (102, 101) means x 101 to 102 and y
    // 100 to 101. The other base reaches to x = 101, so the left cell of each row is red. A farm's
    // 3 by 3 cells lie around its place: at (105, 106) the lowest row, y = 105, is below the
    // guild's land and gives the leading RRR.
    const struct {
        const char* name;
        Cluster::Plan plan;
        FieldCell place;
        const char* cells;
    } cases[] = {
        {"free ground", {}, {110, 100}, "----"},
        {"half on another base", {}, {102, 101}, "R-R-"},
        {"where it stands", {}, {91, 101}, "----"},
        {"a rock", {}, {121, 101}, "R---"},
        {"others' land costs the shield alone", {}, {131, 101}, "----"},
        {"from another server", {Cluster::MOVE_SERVER}, {131, 101}, "RRRR"},
        {"on the guild's land", {Cluster::BUILD, turret}, {105, 107}, "-"},
        {"beside it", {Cluster::BUILD, turret}, {105, 105}, "R"},
        {"partly on it", {Cluster::BUILD, farm}, {105, 106}, "RRR------"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Cluster::Create(c.plan, c.place);
        EXPECT_EQ(Cells(), c.cells);
    }
    const auto* const selection = plates.FindHUD<GUI_HUDFieldObjectSelection>(Cluster::Current());
    ASSERT_TRUE(selection);
    // The cluster of the last case is still there. The label names its lowest left cell, one less
    // than the place (105, 106) in both directions.
    EXPECT_EQ(selection->m_lblCoordination->text, "104,105") << "where it will stand";
    // A place far outside the map gives no cluster at all, while one at the edge is moved: at (0,
    // 0) a base would begin at -1.
    Cluster::Create({}, {2000, 5});
    EXPECT_FALSE(Cluster::Current());
    Cluster::Create({}, {0, 0});
    EXPECT_EQ(Cluster::Current()->Ground().first, (FieldCell{0, 0}));  // pushed onto the map
    SeamlessManager::RefreshLOD(100);
    EXPECT_FALSE(Cluster::Current());  // too far away to place anything
}

TEST_F(Placement, ShowsWhoseLandItIs) {
    const auto borders = [&] {
        std::vector<std::int64_t> owners;
        // There is one outline for each area, and its ColorID is the guild that owns it.
        for (const auto* border : root->object().find("borders")->getAll<BezierOutlineRenderer>()) {
            owners.push_back(border->ColorID);
        }
        return owners;
    };
    Claim(5000, {{100, 106}, 20, 4});
    step();
    EXPECT_EQ(borders(), (std::vector<std::int64_t>{5000}));
    Claim(6000, {{130, 100}, 10, 10});
    step();
    EXPECT_EQ(borders().size(), 2u);
    SeamlessManager::RefreshLOD(100);  // at this zoom the buildings have no icon, and so no border
    step();
    EXPECT_TRUE(borders().empty());
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomNear);
    // No step is needed here: zooming in has to bring the borders back at once.
    EXPECT_EQ(borders().size(), 2u);
    Field::AreaMap().Clear();
    step();
    EXPECT_TRUE(borders().empty());
}

TEST_F(Placement, MovesTheBaseOrSaysWhyNot) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n2028  1  FieldMovePlace");
    Show(kMine, {.x = 90});
    Cluster::Create({}, {110, 100});
    step();
    EXPECT_TRUE(plates.FindObjectMenuDisplay(FieldMovePlace));
    // The order ends the cluster and hands over to the popup.
    Cluster::Current()->OnOrder(FieldMovePlace);
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_MoveUserIslePopup>());
    scene->CloseDisplay<GUI_MoveUserIslePopup>();
    EXPECT_FALSE(Cluster::Current());

    Claim(6000, {{130, 100}, 10, 10});
    // The cells are free here, as the land costs only the shield. So the order isn't refused but
    // asks first, and saying no gives up the move.
    Cluster::Create({}, {131, 101});
    Cluster::Current()->OnOrder(FieldMovePlace);
    EXPECT_EQ(Box(), "FIELD_SHIELD_FORCE_REMOVE_BODY_1");
    Press("UI_COMMON_CONFIRM_CANCEL");
    step();
    EXPECT_FALSE(Cluster::Current());

    Cluster::Create({}, {121, 101});
    Cluster::Current()->OnOrder(FieldMovePlace);
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_MOVE_ERROR_AREA");
    // A troop of the player, user 7, is now on its way, and this alone forbids the move: the cells
    // at (110, 100) are the same that were accepted above. Old messages are removed first so that
    // the one read is new.
    March(kTheirs, 7, EnumFieldTaskState::GoToTarget);
    Cluster::Create({}, {110, 100});
    ToastMessage::RemoveAll();
    pass(5);
    Cluster::Current()->OnOrder(FieldMovePlace);
    EXPECT_EQ(Toast(), "COMMON_SYSTEM_MESSAGE_MOVE_ERROR_EXPEDITION");
    EXPECT_FALSE(Cluster::Current());
}

TEST_F(Placement, FollowsTheFingerThatHoldsIt) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n2028  1  FieldMovePlace");
    Cluster::Create({}, {110, 100});
    pass(1);
    // Turns cells into screen points through the camera. The target is worked out anew for every
    // move, because the view may have shifted meanwhile, and the moves are spread over several
    // frames.
    const auto drag = [&](Vec2 from, Vec2 to) {  // in cells
        const auto seen = [](Vec2 cell) {
            return Vec2(GameCameraController::GetCamera(CameraLayerType::C1)->worldToScreen({cell.x, 0, cell.y}));
        };
        touchDown(1, seen(from));
        step();
        for (int i = 0; i < 3; ++i) touchMoved(1, seen(to)), step();
        touchUp(1);
        pass(1);
    };
    // The finger goes from cell (110, 100) to (113, 102), 3 to the right and 2 up. The ground
    // began at (109, 99), so it now begins at (112, 101).
    drag({110.9f, 100.9f}, {113.5f, 102.5f});  // beside the menu of the cells
    ASSERT_TRUE(Cluster::Current());
    EXPECT_EQ(Cluster::Current()->Ground().first, (FieldCell{112, 101}));
    EXPECT_TRUE(plates.FindObjectMenuDisplay(FieldMovePlace));
    // This touch begins at x = 108, left of the cells, and so it doesn't take hold of them.
    drag({108, 102}, {109, 104});
    EXPECT_FALSE(Cluster::Current());  // the player has moved the map instead
}

TEST_F(Placement, PutsUpOneWallAfterTheOther) {
    LoadSample<COMMON_GUILD_BUILDING_INFO>(R"(
        [DEFAULT]
        KIND  Size
        4     1
        [TABLE]
        KIND  Level  AssetName  Properties
        4     1      wall       (CapacityStructure.GuildWall:BASE:9))");
    JoinGuild(5, {Member(7, Rank::R4)});
    const ObjID walls[] = {ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Wall, 1),
                           ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Wall, 2)};
    // Plays the server's message about a wall. The status decides whether the wall still has to be
    // rebuilt.
    const auto tell = [](const ObjID& id, EnumGuildBuildingStatus status) {
        Receive(answer::GS_GUILD_BUILDING_UPDATE_NFY{
            .GuildBuildings = {{.BuildingID = id, .Level = 1, .Status = status, .AreaFunction = true}}});
    };
    for (const ObjID& wall : walls) tell(wall, EnumGuildBuildingStatus::Removed);
    Claim(5, {{100, 106}, 20, 4});
    // y = 105 is just below the guild's land, which begins at 106: the order is refused with a
    // message. The next cluster, at 107, is inside.
    Cluster::Create({Cluster::REBUILD, walls[0]}, {105, 105});
    Cluster::Current()->OnOrder(FieldReBuild);
    EXPECT_EQ(Toast(), "GUILD_UI_STRING_21");
    Cluster::Create({Cluster::REBUILD, walls[0]}, {105, 107});
    // Only the first cluster is created by the test. After each answer the next one must come by
    // itself, for the other wall, and when no removed wall is left there must be none.
    for (const ObjID& wall : walls) {
        ASSERT_TRUE(Cluster::Current());
        Cluster::Current()->OnOrder(FieldReBuild);
        const auto* const asked = Asked<proto::GS_GUILD_BUILDING_REBUILD_REQ>();
        EXPECT_EQ(ObjID(asked->GameObjID()), wall);
        EXPECT_EQ(asked->PosY(), 107);
        // The wall is told to be active before the event goes out, so that it no longer counts as
        // removed when the next one is looked for.
        tell(wall, EnumGuildBuildingStatus::Active);
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::FIELD_GUILD_BUILDING_REBUILD);
        step(), step();
    }
    EXPECT_FALSE(Cluster::Current());
}

TEST_F(Placement, GivesWayToWhatIsBuilt) {
    LoadSample<COMMON_EXPLOREBATTLE_INFO>("[STAGE]\nKIND Type\n77 ExploreMonster");
    LoadSample<COMMON_FIELD_EXPLORE_MONSTER_INFO>(
        "[TABLE]\nKIND  AssetName  Volume  ExploreBattleKIND\n4  wolf  2  77");
    const ObjID wolf(EnumCategory::IsleExploreMonster, 4, 1);
    for (const int x : {90, 100}) {  // the server may move the monster
        // The second round has the same ID with another place, so the view that exists has to move
        // instead of staying at 90.
        User::PrivatePawnContainer().Upsert(*Nested<proto::INFO_PRIVATE_PAWN>(
            ToBytes(answer::INFO_PRIVATE_PAWN{.GameObjID = wolf,
                                              .State = static_cast<int>(EnumPrivatePawnState::Active),
                                              .PosX = x,
                                              .PosY = 100,
                                              .Volume = 2})));
        step();
        ASSERT_TRUE(FieldPawnViews::Find(wolf));
        EXPECT_EQ(FieldPawnViews::Find(wolf)->object().localPosition, Vec3(x, 0, 100));
    }
    FieldPawnViews::Find(wolf)->object().send("OnClick");
    EXPECT_TRUE(LedTo("GUI_SuppressionPopup2"));
    // The server in view is shared state, so it is counted back below; the monster then has to be
    // there again for the rest of the test.
    ++WorldObjectManager::ViewServerID;
    step();
    EXPECT_FALSE(FieldPawnViews::Find(wolf)) << "it isn't on another server's map";
    --WorldObjectManager::ViewServerID;
    step();
    // The monster stands right here but doesn't count as an obstacle. A base does, and once it is
    // shown the client asks for the monster under it to be destroyed, one time and with no other
    // request.
    EXPECT_FALSE(Util::IsOverlap_Field({101, 101}));
    Show(kTheirs, {.x = 101, .y = 101});
    EXPECT_TRUE(Util::IsOverlap_Field({101, 101}));
    EXPECT_EQ(ObjID(Asked<proto::GS_EXPLORE_MONSTER_DESTROY_REQ>()->ID()), wolf);
    EXPECT_TRUE(HasAskedNothing());
    // Taken before the removal, as the lookup loses the view at once while the object stays for
    // more than a second.
    const Ref<IWorldObjUI> view = FieldPawnViews::Find(wolf);
    User::PrivatePawnContainer().Remove(wolf);
    pass(1);
    EXPECT_FALSE(FieldPawnViews::Find(wolf));
    EXPECT_TRUE(view);  // its explosion still shows
    pass(1);
    EXPECT_FALSE(view);
}

}  // namespace
}  // namespace game
