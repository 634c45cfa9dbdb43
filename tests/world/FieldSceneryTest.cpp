#include "core/system/File.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "engine/Collider.h"
#include "world/FieldViewsFixture.h"
#include "world/WorldTransformTransmitter.h"
#include "world/field/FieldFixture.h"
#include "world/field/FieldGroundDoubleTab.h"
#include "world/field/WOFViewSample.h"

namespace game {
namespace {

struct FieldScenery : FieldViews {
    const std::string oldAssets = assetsFolder();
    FieldScenery() { setAssetsFolder(dataFolder()); }
    ~FieldScenery() override { setAssetsFolder(oldAssets); }
    static void Write(const std::string& asset, std::string_view json) {
        ASSERT_TRUE(WriteFile(dataFolder() + "/resources/" + asset + ".json", json));
    }
};

TEST_F(FieldScenery, IsAroundTheViewAndMakesWay) {
    Write("field_fixture/stone", R"({"components": ["FieldFixture"], "children": {"rock": {}}})");
    const auto stones = [&] {
        std::vector<std::pair<float, bool>> seen;  // where each stone is, and whether it shows
        for (const auto* stone : root->Map->object().getAll<FieldFixture>()) {
            seen.emplace_back(stone->object().position().x, stone->object().children().front()->active());
        }
        return seen;
    };
    using Stones = std::vector<std::pair<float, bool>>;
    Field::Instance().TurnOnEyesight(FieldCell{100, 100});
    root->Map->ClearDecorator();
    root->Map->FieldMapData = FieldMapData(FieldCell::kMapSize, FieldCell::kMapSize, 32);
    ASSERT_TRUE(root->Map->FieldMapData.ReadDecoData(
        FieldMapData::ToDecoData({{"rocks", {{"stone", {{100, 0, 100}, {600, 0, 600}}}}}}, {})));
    pass(0.5);
    EXPECT_EQ(stones(), (Stones{{100.0f, true}}));
    Show(kTheirs, {});
    pass(0.5);
    EXPECT_EQ(stones(), (Stones{{100.0f, false}}));
    GameCameraController::SetPosition({600, 0, 600});
    pass(0.5);
    EXPECT_EQ(stones(), (Stones{{600.0f, true}}));
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomMax);
    pass(0.5);
    EXPECT_EQ(stones(), Stones());
}

TEST_F(FieldScenery, BringsViewsOfItsOwn) {
    LoadSample<CLIENT_WORLDOBJECTORDER_INFO>("[MENU]\nCategory  MenuType  Button1\n6  1  FieldInformatoin");
    Write("field_structure/fov_st_food", R"({"components": ["WOFViewSample"]})");
    const ObjID food(EnumCategory::IsleResource, 1, 1);
    Show(food, 100, 100, answer::INFO_SIMPLE_DESC_ISLE_RESOURCE{});
    EXPECT_TRUE(dynamic_cast<WOFViewSample*>(WFieldObjContainer::FindFieldObject(food)));
    EXPECT_TRUE(Offers(food, eWorldObjectOrder::FieldInformatoin));
}

TEST_F(FieldScenery, LeadsTheViewToASpotOnce) {
    SeamlessManager::RefreshLOD(60);
    const Ref<FieldGroundDoubleTab> spot = (new SceneObject("spot"))->add<FieldGroundDoubleTab>();
    spot->object().localPosition = {130, 0, 110};
    step();
    const RayHit hit = castRay({{134, 50, 110}, {0, -1, 0}}, 100);
    ASSERT_TRUE(hit);
    hit.object().send("OnClick");
    pass(2);
    EXPECT_FALSE(spot);
    EXPECT_LT(length(GameCameraController::CamGroundPosition() - Vec3(130, 0, 110)), 1);
    EXPECT_NEAR(GameCameraController::Zoom().target, GameCameraController::Zoom().min, 0.1f);
}

struct Spots final : WorldTransformTransmitterBase<int> {
    bool IsValidKey(const int& key) const override { return key > 0; }
};
struct Spot final : WorldTransformTransmitterUnitBase<int, Spots> {};

TEST(WorldTransformTransmitter, KnowsThePlacesBelowIt) {
    auto& model = *new SceneObject("model");
    const auto& spots = model.add<Spots>();
    for (const int key : {0, 1, 2}) {
        auto& place = *new SceneObject("place", &model);
        place.setActive(false);
        place.add<Spot>().m_Key = key;
        place.setActive(true);
    }
    EXPECT_EQ(spots.Count(), 2u);
    EXPECT_EQ(&spots.GetSubTransform(2), model.children()[2]);
    destroy(*model.children()[2]);
    step();
    for (const int key : {0, 2, 3}) EXPECT_EQ(&spots.GetSubTransform(key), &model);
}

}  // namespace
}  // namespace game
