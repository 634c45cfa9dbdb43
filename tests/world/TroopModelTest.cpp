/*
 * Checks that a troop model shows either its skin or its units, depending on the kind given to the
 * controller, and that the shown skin alternates between firing and idling. The table sample has
 * to be loaded first, as it names the default kind and the assets.
 */
#include <gtest/gtest.h>

#include <set>

#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/Layers.h"
#include "engine/Test.h"
#include "tools/TableWriter.h"
#include "world/troops/TroopModel.h"

namespace game {
namespace {

TEST(TroopModels, StandInTheirWindowAndFireByTurns) {
    LoadSample<COMMON_CUSTOMIZING_INFO>("[CONST]\nDEFAULT_TROOPSKIN_KIND 1\n[TABLE]\nKIND AssetName\n1 tanks\n2 ships");
    auto& model = *new SceneObject("model");
    auto& skin = *new SceneObject("skin", &model);
    auto& units = *new SceneObject("units", &model);
    auto& agent = skin.add<TroopModelAgent>();
    agent.unitType = TroopModelAgent::UnitType::TroopSkin;
    auto& controller = model.add<TroopModelController>();
    controller.skinGO = Ref<SceneObject>(skin);
    controller.unitsGO = Ref<SceneObject>(units);
    // Kind 2 differs from the default kind 1, so the skin is shown and the units are hidden.
    controller.InitTroopController(2);
    EXPECT_FALSE(units.active());
    const auto shown = skin.getAll<UnitAnimator>();
    ASSERT_EQ(shown.size(), 1U);
    EXPECT_EQ(shown.front()->object().layer, layerNumber("UI_Model"));
    std::set<std::string> played;
    for (int i = 0; i < 30; ++i) {
        step(0.1);
        played.insert(shown.front()->LastState());
    }
    EXPECT_EQ(played, (std::set<std::string>{"attack", "attack_idle"}));
    controller.InitTroopController(1);
    EXPECT_TRUE(units.active());
    EXPECT_FALSE(skin.active());
    // Going back to the default kind must also end the routine that made the skin fire.
    EXPECT_EQ(running().routines, 0U);
}

}  // namespace
}  // namespace game
