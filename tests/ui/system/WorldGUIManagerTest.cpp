/*
 * Opens, places and closes displays that belong to objects of the world, and checks how the
 * manager hands them out, orders them by depth and scales them. The fixture makes three outposts
 * with different IDs, since a display is found by its class and its owner. Placing a plate only
 * stores numbers; the depths follow with step(), so the tests step before they compare.
 */
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "ui/GuiFixture.h"
#include "ui/hud/GUI_HUDNamePlate.h"
#include "ui/system/WorldGUIManager.h"

namespace game {
namespace {

struct Outpost : IWorldObjUI {
    ObjID id;
    ObjID OID() const override { return id; }
};

class GUI_TestPlate final : public BillboardDisplay {
public:
    struct PARAM {
        std::string name;
    };
    Bound<Label> lblName{"lblName"};
    // Writes the protected distance and view position directly, so the order can be tested without
    // a camera.
    void Place(float distance, Vec2 inView = {}) {
        m_worldDistance = distance;
        m_viewportPosition = inView;
    }

protected:
    void OnRefreshed(const Param& param, bool) override {
        if (const auto* shown = param.As<PARAM>()) lblName->text = shown->name;
    }
};
const Named<GUI_TestPlate> s_plate;

struct WorldDisplays : GuiFixture {
    WorldDisplays() {
        manager = GUIScene::WorldGUIManager();
        for (int i = 0; i < 3; ++i) {
            outposts[i] = &(new SceneObject("outpost"))->add<Outpost>();
            outposts[i]->id = ObjID(EnumCategory::Building, 1, i + 1);
        }
    }
    GUI_TestPlate* OpenPlate(int outpost, const HUDOptions& options = {}) {
        return manager->OpenHUD<GUI_TestPlate>(outposts[outpost], GUI_TestPlate::PARAM{.name = "new"}, options);
    }
    WorldGUIManager* manager;
    Outpost* outposts[3];
};

TEST_F(WorldDisplays, AreOneOfAClassForEachObjectAndAreUsedAgain) {
    GUI_TestPlate* first = OpenPlate(0);
    first->lblName->text = "old";
    EXPECT_EQ(OpenPlate(0), first);
    EXPECT_EQ(first->lblName->text, "new");
    // Only duplicatable gives a second plate to an object that has one; without it the open plate
    // is refreshed with the new parameter.
    GUI_TestPlate* second = OpenPlate(0, {.duplicatable = true});
    EXPECT_NE(second, first);
    EXPECT_NE(OpenPlate(1), first);
    EXPECT_FALSE(manager->OpenHUD<GUI_TestPlate>(nullptr));

    manager->CloseHUD<GUI_TestPlate>(outposts[0]);  // closes the first of its two plates
    EXPECT_EQ(manager->FindHUD<GUI_TestPlate>(outposts[0]), second);
    // The plate closed above is given to another owner instead of a new one being made.
    EXPECT_EQ(OpenPlate(2), first);
    EXPECT_EQ(first->OwnerObjID(), outposts[2]->OID());
    outposts[2]->CloseHUDs();
    EXPECT_TRUE(outposts[2]->HUDs().empty());

    // The reference turns empty when the plate is destroyed, which shows that the clean-up removes
    // closed plates too.
    const Ref<GUI_TestPlate> closed = first;
    manager->CleanUpAllHUDs();
    EXPECT_FALSE(closed);
    EXPECT_TRUE(manager->OpenedDisplays().empty());
    EXPECT_TRUE(OpenPlate(0));
}

TEST_F(WorldDisplays, AreSeenAgainThoughTheyWereHiddenWhenTheyClosed) {
    GUI_TestPlate* const plate = OpenPlate(0);
    plate->Show(false);  // as while the globe covers the field
    manager->CloseHUD<GUI_TestPlate>(outposts[0]);
    ASSERT_EQ(OpenPlate(1), plate);
    EXPECT_TRUE(plate->CanShow());
}

TEST_F(WorldDisplays, LieOverThoseFartherAway) {
    GUI_TestPlate* near = OpenPlate(0);
    GUI_TestPlate* far = OpenPlate(1);
    near->Place(10);
    far->Place(12);
    step();
    EXPECT_GT(near->CurrentDisplayPanelDepth(), far->CurrentDisplayPanelDepth());
    // A gap of 0.9 is too small to swap them.
    near->Place(12.9f);  // hardly farther than the other one
    step(), step();
    EXPECT_GT(near->CurrentDisplayPanelDepth(), far->CurrentDisplayPanelDepth());
    // It is two farther than the other now, but a plate out of the view keeps its depth until it
    // is seen again.
    near->Place(14, {0.7f, 0});  // out of the view
    step(), step();
    EXPECT_GT(near->CurrentDisplayPanelDepth(), far->CurrentDisplayPanelDepth());
    near->Place(14);
    step(), step();
    EXPECT_LT(near->CurrentDisplayPanelDepth(), far->CurrentDisplayPanelDepth());
}

TEST_F(WorldDisplays, GrowWithTheDistanceOfTheCamera) {
    struct Case {
        float target, scale, zoomRate;
    };
    // Above start the scale grows evenly: 15 is halfway from 10 to 20, so the scale is halfway
    // from 1 to 2 and the rate is 0.5. Beyond max and min both stop, as 30 and 2 show.
    for (const Case& c : {Case{10, 1, 0}, {5, 0.5f, -1}, {2, 0.5f, -1}, {15, 1.5f, 0.5f}, {30, 2, 1}}) {
        SCOPED_TRACE(c.target);
        const WorldUIScale size = WorldUIScaleAt({.target = c.target, .start = 10, .min = 5, .max = 20}, {0.5f, 1, 2});
        EXPECT_EQ(size.scale, Vec3(c.scale, c.scale, 1));
        EXPECT_EQ(size.zoomRate, c.zoomRate);
    }
    // With all distances zero the middle scale is taken as it is, even above the largest one.
    EXPECT_EQ(WorldUIScaleAt({}, {0.5f, 3, 2}).scale.x, 3);
}

TEST_F(WorldDisplays, TellWhichObjectOfTheFieldIsSelected) {
    std::vector<ObjID> told;
    const auto hear = [&](std::string_view, const EventParam& param) {
        told.push_back(param.As<UI_SHOW_FIELD_SELECT_MENU>()->TargetOID);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({*outposts[0], hear}, eEventPriority::Normal,
                                                             {UI_SHOW_FIELD_SELECT_MENU::ID});
    manager->OpenFieldObjectMenu(outposts[0], {});
    manager->OpenFieldObjectMenu(outposts[1], {});
    EXPECT_EQ(GUI_HUDNamePlate::ShowNameObjID, outposts[1]->OID());
    manager->CloseFieldObjectMenu();
    manager->CloseFieldObjectMenu();
    // Opening the second menu first closes the one before it, and both opening and closing tell
    // the object's ID; the second close has nothing left to tell.
    EXPECT_EQ(told, (std::vector{outposts[0]->OID(), outposts[0]->OID(), outposts[1]->OID(), outposts[1]->OID()}));
}

}  // namespace
}  // namespace game
