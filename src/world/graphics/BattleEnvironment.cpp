/*
 * Loads an environment and writes it into the global shader values, the skybox and the materials
 * of the scene. Apply finds the map's component and the environment's data and passes them to
 * SetEnvironmentData, which tells the shaders and then lets ChangeMaterial swap materials. m_isSet
 * links this with start: an environment applied before start is kept, otherwise start sets the
 * default one.
 */
#include "world/graphics/BattleEnvironment.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "engine/Named.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "events/ClientEvents.h"
#include "world/graphics/GraphicSetting.h"
#include "world/graphics/InstancedRenderers.h"
#include "world/graphics/ShaderColor.h"

namespace game {

// The two fog vectors come separately, because the ordinary day doesn't use the defaults of
// BattleEnvironmentData: its second fog number is 160, not 150.
static void Tell(const BattleEnvironmentData& data, Vec4 fog, Vec4 heightFog) {
    const std::pair<const char*, float> numbers[] = {
        {"_G_SkyBoxHeight", data.SkyboxHeight},
        {"_G_SkyFog_Height", data.SkyFog_Height},
        {"_G_SkyFog_Strangth", data.SkyFog_Strangth},
        {"_G_SkyFog_Limit", data.SkyFog_Limit},
        {"_G_EnvCustomAmbient_BG_Multiplier", data.BG_CustomAmbientMultiplier},
        {"_G_EnvCustomAmbient_Char_Multiplier", data.Char_CustomAmbientMultiplier},
        {"_G_BattleDirectionLightIntensity", data.UnitDirectionalLightIntensity},
        {"_G_HQ_DirectionLightIntensity", data.HQ_LightIntensity},
        {"_G_BG_DirectionLightIntensity", data.Background_LightIntensity},
        {"_G_EnvCustomFogFactorCharacter", data.WorldFogFactor_Character},
    };
    for (const auto& [name, value] : numbers) globalShaderValues[name] = value;
    // GraphicRoot::update doesn't write this value in battles and cutscenes, so the zero stays
    // there.
    globalShaderValues["_G_CamGroundPosition"] = Vec4(0);
    globalShaderValues["_G_SkyTintColor"] = ToVec4(data.SkyTintColor);
    globalShaderValues["_G_EnvCustomAmbient_Color"] = ToVec4(data.CustomAmbientColor);
    globalShaderValues["_G_EnvCustomFogColor"] = ToVec4(data.WorldEnvCustomFogColor);
    globalShaderValues["_G_EnvCustomFogSetting"] = fog;
    globalShaderValues["_G_EnvCustomFogHeightSetting"] = heightFog;
    screen().skybox = data.SkyboxMaterial;
}

void BattleEnvironment::SetEnvironmentData(const BattleEnvironmentData* data) {
    m_isSet = true;
    if (!data) return Tell(BattleEnvironmentData(), {50, 160, 1, 60}, {-999, 999, 999, 1});
    Tell(*data,
         {data->WorldFogFactor_Min, data->WorldFogFactor_Max, data->WorldFogBright, data->WorldFogDistanceLimint},
         {data->WorldFogHeightFactor_Min, data->WorldFogHeightFactor_Max, data->WorldFogHeightDistanceLimint, 1});
    if (data->variationIndex >= 0) ChangeMaterial(data->variationIndex);
}
void BattleEnvironment::ChangeMaterial(int variation) {
    // The first name in an entry is the map's own material, so variation 0 reads place 1.
    const auto place = static_cast<std::size_t>(variation) + 1;
    // Takes the list out of the component. A second call finds it empty and changes nothing, so
    // the materials are swapped once at most.
    const auto swaps = std::exchange(variationData.value, {});
    for (const SceneObject* const root : rootObjects()) {
        for (Renderer* const renderer : root->getAll<Renderer>()) {
            if (renderer->materials.empty()) continue;
            // A reference, so that assigning to it renames the renderer's first material. Further
            // materials stay as they are.
            std::string& name = renderer->materials.front().name;
            for (const auto& swap : swaps) {
                // An entry that is too short or has an empty name for this variation leaves the
                // material alone.
                if (place < swap.size() && name == swap.front() && !swap[place].empty()) name = swap[place];
            }
        }
    }
}

void BattleEnvironment::start() {
    if (!m_isSet) SetEnvironmentData(nullptr);
    const bool isBattle = GameFlow::IsAt(StageType::StageBattle);
    GraphicSetting::SetShadowOption(isBattle ? GraphicSetting::sceneState::BATTLE
                                             : GraphicSetting::sceneState::CUTSCENE);
}

void BattleEnvironment::Apply(std::string_view environment, const ObjID& storyID) {
    const auto maps = findTagged(Defines::TAG_MapRoot);
    if (environment.empty() || maps.empty()) return;
    const auto ofMap = maps.front()->getAll<BattleEnvironment>();
    // Looks below the map's root first and falls back to the whole scene.
    BattleEnvironment* const map = ofMap.empty() ? findFirst<BattleEnvironment>() : ofMap.front();
    const auto group = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::ENV_BATTLE, environment);
    const auto* const asset = map ? ResourcesEx::Load<SceneObject>(group, environment) : nullptr;
    // Without a map nothing is loaded, so data is null too and map needs no check of its own here.
    // If a step finds nothing, the current environment stays.
    if (const auto* const data = asset ? asset->get<BattleEnvironmentData>() : nullptr) map->SetEnvironmentData(data);
    const auto floors = maps.front()->getAll<InstancingForgottenlabStage>();
    // Runs even when the environment wasn't found, but not when its name is empty, since that
    // returns above.
    if (storyID.Category() == EnumCategory::ForgottenLab && !floors.empty()) floors.front()->RefreshSetting(storyID);
}

static const Named<BattleEnvironment> s_environment;
static const Named<BattleEnvironmentData> s_data;

}  // namespace game
