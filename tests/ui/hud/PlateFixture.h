// Something in the world that plates float over, and a camera that sees it.
#pragma once
#include "engine/Camera.h"
#include "ui/MessageFixture.h"
#include "ui/hud/GUI_HUDNamePlate.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

struct WorldThing final : IWorldObjUI {
    ObjID id;
    std::vector<eWorldObjectOrder> orders;  // orders that the object was given
    int clicks = 0;
    ObjID OID() const override { return id; }
    void OnOrder(eWorldObjectOrder order) override { orders.push_back(order); }
    void OnClick() override { ++clicks; }
};

struct PlatePlace : MessagePlace {
    WorldGUIManager& manager = *GUIScene::WorldGUIManager();

    PlatePlace() {
        auto& camera = (new SceneObject("world camera"))->add<Camera>();
        camera.object().setPosition({0, 100, -100});
        camera.object().lookAt({0, 0, 0});
        scene->Workspace()->SetWorldUICamera(&camera);
    }
    ~PlatePlace() { GUI_HUDNamePlate::ShowNameObjID = {}; }
    static WorldThing& Make(const ObjID& id) {
        auto& thing = (new SceneObject("thing"))->add<WorldThing>();
        thing.id = id;
        return thing;
    }
};
struct PlateFixture : testing::Test, PlatePlace {};

}  // namespace game
