// A player in his home base: the views of the buildings that a test puts there, seen by the base's camera.
#pragma once
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/hud/GUI_HUDWorldObjectMenu.h"
#include "ui/system/WorldGUIManager.h"
#include "world/GameCameraController.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

struct TerritoryFixture : GameFixture {
    WorldGUIManager& plates = *GUIScene::WorldGUIManager();

    TerritoryFixture() {
        GameCameraController::TurnOnCamera<CamComponent_Territory>();
        scene->Workspace()->SetWorldUICamera(GameCameraController::GetCamera(CameraLayerType::C1));
        WTerritoryObjContainer::Enter();
    }
    ~TerritoryFixture() override { WTerritoryObjContainer::Leave(); }

    template <class View = BuildingCVTO>
    static View& Stand(eBuildingKind kind) {
        auto& object = *new SceneObject("building");
        object.setActive(false);
        auto& view = object.add<View>();
        view.buildingKind = kind;
        object.setActive(true);
        step();
        return view;
    }
    struct Work {
        std::int64_t id = 1;
        EnumAcceleration kind = EnumAcceleration::Upgrade;
        std::int64_t left = 60'000;
        int product = 0;
        bool ends = false;
    };
    static void Busy(const ObjID& target, const Work& work) {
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
    std::vector<eWorldObjectOrder> MenuAfterTap(BuildingCVTO& building) {
        building.object().send("OnClick");
        pass(2);  // the view glides there first
        std::vector<eWorldObjectOrder> offered;
        for (int order = 1; order <= static_cast<int>(eWorldObjectOrder::BuildingSuppressionLock); ++order) {
            const auto each = static_cast<eWorldObjectOrder>(order);
            if (plates.FindObjectMenuDisplay(each)) offered.push_back(each);
        }
        plates.CloseTerritoryObjectMenu();
        pass(1);
        return offered;
    }
};

}  // namespace game
