// Applies an environment to a battle's map, such as day, night or winter: light, fog, sky and materials.
//     BattleEnvironment::Apply(map->EnvData, storyID);
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/ObjID.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

// One environment. Each has a template of its own.
class BattleEnvironmentData final : public Component {
public:
    Setting<int> variationIndex{"variationIndex", -1};  // which materials the map gets; below 0: it keeps its own
    Setting<std::string> SkyboxMaterial{"SkyboxMaterial"};
    Setting<Color> SkyTintColor{"SkyTintColor", {0.5f, 0.5f, 0.5f, 1}};
    Setting<float> SkyboxHeight{"SkyboxHeight"};
    Setting<float> SkyFog_Height{"SkyFog_Height"}, SkyFog_Strangth{"SkyFog_Strangth", 2},
        SkyFog_Limit{"SkyFog_Limit", 1};
    Setting<Color> CustomAmbientColor{"CustomAmbientColor", {0.5f, 0.5f, 0.5f, 1}};
    Setting<float> BG_CustomAmbientMultiplier{"BG_CustomAmbientMultiplier", 1},
        Char_CustomAmbientMultiplier{"Char_CustomAmbientMultiplier", 1};
    Setting<float> UnitDirectionalLightIntensity{"UnitDirectionalLightIntensity", 1},
        HQ_LightIntensity{"HQ_LightIntensity", 1}, Background_LightIntensity{"Background_LightIntensity", 1};
    Setting<Color> WorldEnvCustomFogColor{"_WorldEnvCustomFogColor"};
    Setting<float> WorldFogFactor_Min{"WorldFogFactor_Min", 50}, WorldFogFactor_Max{"WorldFogFactor_Max", 150},
        WorldFogFactor_Character{"WorldFogFactor_Character", 1}, WorldFogBright{"WorldFogBright", 1},
        WorldFogDistanceLimint{"WorldFogDistanceLimint", 60};
    Setting<float> WorldFogHeightFactor_Min{"WorldFogHeightFactor_Min", 50},
        WorldFogHeightFactor_Max{"WorldFogHeightFactor_Max", 150},
        WorldFogHeightDistanceLimint{"WorldFogHeightDistanceLimint", 60};
};

// The component of a battle's map that applies an environment.
class BattleEnvironment final : public Component {
public:
    // Each entry: a material of the map, then what replaces it in the first variation, in the second, and so on.
    Setting<std::vector<std::vector<std::string>>> variationData{"variationData"};

    // Applies an environment to the loaded map. The story gives the floor's number in the forgotten laboratory.
    static void Apply(std::string_view environment, const ObjID& storyID);
    void SetEnvironmentData(const BattleEnvironmentData* data);  // null: an ordinary day
    void start() override;

private:
    void ChangeMaterial(int variation);
    bool m_isSet = false;
};

}  // namespace game
