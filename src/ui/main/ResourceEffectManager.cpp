/*
 * Collects reward effects by icon position until PlayEffects starts their flights, and keeps one
 * reserved callback for PlayResserv.
 */
#include "ui/main/ResourceEffectManager.h"

#include "engine/SceneObject.h"
#include "ui/main/GUI_ResourceDirector.h"

namespace game {

bool ResourceEffectManager::CheckResourcePoint(const ObjID& reward) {
    const auto kind = static_cast<EnumResourcePoint>(reward.KIND());
    // The range test relies on the enum listing the resources from Food to Gold without others in
    // between.
    return reward.Category() == EnumCategory::Gem ||
           (reward.Category() == EnumCategory::Resource && kind >= EnumResourcePoint::Food &&
            kind <= EnumResourcePoint::Gold);
}
void ResourceEffectManager::AddResourceEffect(const SceneObject& icon, const ObjID& reward) {
    auto& effects = Instance().m_effects;
    const Vec3 place = icon.position();
    const bool isTaken = std::ranges::any_of(effects, [&](const Effect& each) { return each.place == place; });
    if (CheckResourcePoint(reward) && !isTaken) effects.push_back({place, reward});
}
void ResourceEffectManager::PlayEffects() {
    // The list is emptied before the first flight starts, so an effect added meanwhile waits for
    // the next call.
    for (const Effect& effect : std::exchange(Instance().m_effects, {})) {
        GUI_ResourceDirector::FlyToCounter(effect.reward, effect.place);
    }
}
void ResourceEffectManager::Clear() {
    Instance().m_effects.clear();
}

void ResourceEffectManager::SetReserve(std::function<void()> play) {
    Instance().m_reserved = std::move(play);
}
void ResourceEffectManager::PlayResserv() {
    // Without an instance nothing can be reserved. The callback is taken out before it runs, so it
    // plays once and may reserve another.
    if (!ValidInstance()) return;
    if (const auto play = std::exchange(Instance().m_reserved, nullptr)) play();
}

}  // namespace game
