// The light, fog and sky of a battle's map, and what its ground is made of: by day, by night, in winter.
//     BattleEnvironment::Apply(map->EnvData, storyID);
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/ObjID.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

// A template of its own for each environment.
class BattleEnvironmentData final : public Component {
public:
    Setting<int> variationIndex{"variationIndex", -1};  // of the map's materials; below 0, as they are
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

// On the map.
class BattleEnvironment final : public Component {
public:
    // Each: a material of the map, and what takes its place in the first variation, the second ...
    Setting<std::vector<std::vector<std::string>>> variationData{"variationData"};

    // To the map that is loaded; the story says which floor of the laboratory it is.
    static void Apply(std::string_view environment, const ObjID& storyID);
    void SetEnvironmentData(const BattleEnvironmentData* data);  // null: an ordinary day
    void start() override;

private:
    void ChangeMaterial(int variation);
    bool m_isSet = false;
};

}  // namespace game
