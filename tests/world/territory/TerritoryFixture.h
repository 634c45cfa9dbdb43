// A player in the home base, with the views of the buildings that a test puts there, seen by the base's camera.
#pragma once
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "net/answer/GS_DISTRICT.h"
#include "net/answer/INFO_BUILDING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/hud/GUI_HUDWorldObjectMenu.h"
#include "ui/system/WorldGUIManager.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/GameCameraController.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// A test calls the helpers to bring the base into a state, then looks at views, effects or menus.
// The helpers that change something let at least one step pass before they return, so a test can
// check the result right after the call. What the server would report goes through Receive(), so
// the model changes as it does in play.
struct TerritoryFixture : GameFixture {
    WorldGUIManager& plates = *GUIScene::WorldGUIManager();

    TerritoryFixture() {
        // Each asset is named "fx_" and its kind, since Effects() drops the first three letters of
        // a name to get the kind back. A kind that isn't listed here has no row in the table.
        std::string effects = "[TABLE]\nKIND  AssetName  Scale  LifeTime  Attach  Follow  SlotName\n";
        for (const int kind : {11001, 11002, 11003, 11027, 11101, 11201, 11202, 11203, 11204, 11301, 11401, 11402,
                               11501, 11601, 11701, 77}) {
            effects += std::to_string(kind) + "  fx_" + std::to_string(kind) + "  1  1000  TRUE  FALSE  -\n";
        }
        LoadSample<CLIENT_EFFECT_INFO>(effects);
        // The LockEffect of both districts, 77, is the last kind in the sample of effects above.
        // District 2 alone has a requirement, so tests can have one of each sort.
        LoadSample<COMMON_DISTRICT_INFO>(R"(
            [DISTRICT]
            KIND  Requirement     ConstructBuilding                          LockEffect  UseHUD  SkipBattle
            1     -               (Building.1)(Building.200)(Building.205)(Building.51)(Position.51)(Position.52)  77  TRUE  FALSE
            2     (Building.1:9)  (Building.52)                              77          TRUE    TRUE
        )");
        // The camera is turned on before its C1 layer is handed to the workspace, and the
        // container is entered last, when tables and camera are in place.
        GameCameraController::TurnOnCamera<CamComponent_Territory>();
        scene->Workspace()->SetWorldUICamera(GameCameraController::GetCamera(CameraLayerType::C1));
        WTerritoryObjContainer::Enter();
    }
    ~TerritoryFixture() override { WTerritoryObjContainer::Leave(); }

    static BuildingCVTO& Stand(eBuildingKind kind, std::string_view view = "BuildingCVTO") {
        auto& object = *new SceneObject("building");
        // The object stays inactive until its kind is set, so that whatever runs on activation
        // already finds the right kind. A view that isn't a BuildingCVTO makes the cast below
        // throw std::bad_cast.
        object.setActive(false);
        auto& building = dynamic_cast<BuildingCVTO&>(object.add(*findClass(view)));
        building.buildingKind = kind;
        object.setActive(true);
        step();
        return building;
    }
    template <class View>
    static View& Add(std::string_view name) {
        auto& object = *new SceneObject(name);
        auto& view = object.add<View>();
        step();
        return view;
    }
    static void OpenDistrict(int kind) {
        Receive(answer::GS_DISTRICT_UPDATE_NFY{
            .District = {{.KIND = kind, .State = static_cast<std::int32_t>(EnumDistrictState::DistrictCompleted)}}});
        step();
    }
    static void Own(eBuildingKind kind, eBuildingStatus status, std::int32_t position = 0,
                    request::Bytes details = {}) {
        // The position is part of the building's id, so two buildings of one kind need different
        // positions to be told apart. The level is 1 in any case.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Buildings = {{.BuildingID = BuildingContainer::IDOf(kind, position),
                                                                .LV = 1,
                                                                .Status = static_cast<std::int8_t>(status),
                                                                .Description = std::move(details)}}});
        step(), step();
    }
    // The kinds of all effects below the object, with blanks between them.
    static std::string Effects(const SceneObject& at) {
        std::string kinds;
        for (const auto* const effect : at.getAll<EffectEntity>()) {
            // An effect named "fx_11001" gives "11001", and a second one, "fx_77", makes it "11001
            // 77". A name of fewer than three letters would make substr() throw.
            kinds += (kinds.empty() ? "" : " ") + effect->object().name.substr(3);
        }
        return kinds;
    }
    struct Work {
        std::int64_t id = 1;
        EnumAcceleration kind = EnumAcceleration::Upgrade;
        // Counted from now, in the unit of GameTimer::Now().count(). A negative value gives work
        // whose end has passed.
        std::int64_t left = 60'000;
        int product = 0;
        // Sent as RemoveFlag, to take back the work with the same id.
        bool ends = false;
    };
    static void Busy(const ObjID& target, const Work& work) {
        // The whole task spans 120'000, so with the default of 60'000 left it began 60'000 ago and
        // is half done. More than 120'000 left would put its beginning in the future.
        const std::int64_t end = GameTimer::Now().count() + work.left;
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {{.TaskUID = work.id,
                                                                .GameObjID = target,
                                                                .BeginTime = end - 120'000,
                                                                .EndTime = end,
                                                                .Acceleration = static_cast<std::int16_t>(work.kind),
                                                                .KIND = work.product,
                                                                .RemoveFlag = work.ends}}});
        step();
    }
    // Taps the view where its first collider is seen.
    static void Tap(const WOViewTerritory& view) {
        const auto colliders = view.object().getAll<Collider>();
        // A failed ASSERT only leaves this function. The test that called it goes on.
        ASSERT_FALSE(colliders.empty()) << view.object().name << " can't be touched";
        const Vec3 middle = colliders.front()->bounds().center;
        GameCameraController::SetPosition({middle.x, 0, middle.z});
        pass(0.1);
        // Asked for after the camera has moved and time has passed, because the same point is seen
        // elsewhere on the screen before that.
        const Vec3 seen = GameCameraController::GetCamera(CameraLayerType::C1)->worldToScreen(middle);
        GameCameraController::OnClickProc({seen.x, seen.y});
        step();
    }
    std::vector<eWorldObjectOrder> MenuAfterTap(BuildingCVTO& building) {
        // Sent straight to the object, so unlike Tap() this works without a collider and doesn't
        // depend on what the camera sees.
        building.object().send("OnClick");
        pass(2);  // the view glides there first
        std::vector<eWorldObjectOrder> offered;
        // Order 0 is left out. The result is in ascending order of the enum, which matters when a
        // test compares it with a list.
        for (int order = 1; order <= static_cast<int>(eWorldObjectOrder::BuildingSuppressionLock); ++order) {
            const auto each = static_cast<eWorldObjectOrder>(order);
            if (plates.FindObjectMenuDisplay(each)) offered.push_back(each);
        }
        // Closed again, so that the next call doesn't find displays of this menu.
        plates.CloseTerritoryObjectMenu();
        pass(1);
        return offered;
    }
};

}  // namespace game
