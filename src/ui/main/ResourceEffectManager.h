// Lets resources that a list of rewards shows fly to their counters later, when the list closes or the payment is
// through.
//     ResourceEffectManager::AddResourceEffect(row.sprIcon->object(), reward);
//     ResourceEffectManager::PlayEffects();
#pragma once
#include <functional>
#include <vector>

#include "core/ObjID.h"
#include "core/TMonoSingleton.h"
#include "engine/Math.h"

namespace game {

class ResourceEffectManager final : public TMonoSingleton<ResourceEffectManager> {
public:
    static bool CheckResourcePoint(const ObjID& reward);                          // food to gold, and gems
    static void AddResourceEffect(const SceneObject& icon, const ObjID& reward);  // one at each place; others don't fly
    static void PlayEffects();
    static void Clear();

    static void SetReserve(std::function<void()> play);  // once the counters know the new amount
    static void PlayResserv();

private:
    struct Effect {
        engine::Vec3 place;
        ObjID reward;
    };
    std::vector<Effect> m_effects;
    std::function<void()> m_reserved;
};

}  // namespace game
