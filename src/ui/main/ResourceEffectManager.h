// Remembers resources in a list of rewards, to let them fly to their counters later: when the list closes or a payment
// has gone through.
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
    static bool CheckResourcePoint(const ObjID& reward);  // food, oil, iron, dollars, gold or gems
    // Ignores other rewards, and a second one at the same place.
    static void AddResourceEffect(const SceneObject& icon, const ObjID& reward);
    static void PlayEffects();
    static void Clear();

    static void SetReserve(std::function<void()> play);  // for PlayResserv, once the counters know the new amount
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
