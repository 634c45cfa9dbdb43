/*
 * Checks how plates above objects in the world live. A plate copies its object's position at each
 * step, hides when the camera can't see it or while a menu is open over the same object, and ends
 * when the object is destroyed.
 */
#include "engine/Camera.h"
#include "engine/Named.h"
#include "ui/GuiFixture.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/system/WorldGUIManager.h"

namespace game {
namespace {

struct Isle : IWorldObjUI {
    ObjID id{EnumCategory::IsleUser, 1, 1};
    ObjID OID() const override { return id; }
};
class GUI_TestName final : public BillboardDisplay {
public:
    GUI_TestName() : BillboardDisplay(eHUDMirroredTransform::NamePlate, ForMenu) {}
};
const Named<GUI_TestName> s_name;
class GUI_TestMenu final : public GUI_HUDObjectMenu {};
const Named<GUI_TestMenu> s_menu;

struct Plates : GuiFixture {
    WorldGUIManager& manager = *GUIScene::WorldGUIManager();
    Isle& isle = (new SceneObject("isle"))->add<Isle>();

    Plates() {
        auto& camera = (new SceneObject("world camera"))->add<Camera>();
        // Looks down at the origin from above, so an object at x = 1000 lies far outside the view.
        camera.object().setPosition({0, 100, -100});
        camera.object().lookAt({0, 0, 0});
        scene->Workspace()->SetWorldUICamera(&camera);
    }
};

TEST_F(Plates, FollowAndEndWithTheirObject) {
    auto* plate = manager.OpenHUD<GUI_TestName>(&isle);
    EXPECT_EQ(plate->object().position(), isle.object().position());
    isle.object().setPosition({1000, 0, 0});
    step();
    EXPECT_EQ(plate->object().position().x, 1000);
    EXPECT_FALSE(plate->Shown()) << "nobody can see it there";
    isle.object().setPosition({1, 0, 0});
    step();
    EXPECT_TRUE(plate->Shown());
    // An inactive object no longer moves its plate, so the plate keeps x = 1 although the object
    // goes to 2.
    isle.object().setActive(false);
    isle.object().setPosition({2, 0, 0});
    step();
    EXPECT_EQ(plate->object().position().x, 1) << "it stays where it was";
    destroy(isle.object());
    step();
    EXPECT_FALSE(plate->IsOpened());
}

TEST_F(Plates, MakeWayForTheMenuAndAreKeptByTheirView) {
    auto* name = manager.KeepHUD<GUI_TestName>(&isle, true);
    step();
    EXPECT_TRUE(name->Shown());
    auto* menu = manager.OpenHUD<GUI_TestMenu>(&isle, {});
    step();
    EXPECT_FALSE(name->Shown());
    menu->Close();
    step();
    EXPECT_TRUE(name->Shown());
    // KeepHUD can be called on every refresh: with true it hands back the plate that is already
    // open, and with false it closes it and returns null.
    EXPECT_EQ(manager.KeepHUD<GUI_TestName>(&isle, true), name);
    EXPECT_FALSE(manager.KeepHUD<GUI_TestName>(&isle, false));
    EXPECT_FALSE(name->IsOpened());
}

}  // namespace
}  // namespace game
