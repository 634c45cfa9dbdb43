/*
 * Creates projectile models, moves them and removes them, keeping their views by id under
 * ProjectileRoot. CreateProjectile places and turns the model, enters it in the map and then plays
 * its launch effects; SetPosition moves it from there. RemoveProjectile leaves the entry in place,
 * so the projectile can be found until its destruction empties the Ref. Such empty entries count
 * as not found and are swept out by later removals.
 */
#include "world/battle/WProjectileObjContainer.h"

#include "core/QDebug.h"
#include "core/TMonoSingleton.h"
#include "core/containers/HashMap.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/effects/EffectManager.h"

namespace game {

// The view of a projectile, with the effects of its launch.
class ProjectileObject final : public Component {
public:
    // Attached effects are held in a bunch, and loose ones with ProjectileEmission are remembered
    // as trails. Other loose effects are played without keeping a reference, so nothing here ends
    // them.
    void Launch(const List<ObjID>& effects) {
        for (const ObjID& id : effects) {
            const auto* const row = CLIENT_EFFECT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
            const auto effect = row ? EffectManager::PlayEffect(*row, &object()) : Ref<EffectEntity>();
            if (!effect) continue;
            if (row->Attach) m_attached.Add(effect);
            if (!row->Attach && row->Extension && row->Extension->ProjectileEmission) m_trails.push_back(effect);
        }
    }
    void onDestroy() override {  // trails stay until they have faded
        for (const Ref<EffectEntity>& trail : m_trails) {
            // Stops new particles only; those already in the air can fade where they are.
            if (trail) trail->SetParticlesEmission(false);
        }
    }

private:
    EffectBunch m_attached;
    std::vector<Ref<EffectEntity>> m_trails;
};

class ProjectileRoot final : public TMonoSingleton<ProjectileRoot> {  // the parent of all projectiles
public:
    HashMap<ObjID, Ref<ProjectileObject>> flying;
};
static HashMap<ObjID, Ref<ProjectileObject>>& Flying() {
    return ProjectileRoot::Instance().flying;
}

// A way of almost no length has no direction to look in, so the projectile keeps its rotation.
static void Face(SceneObject& projectile, Vec3 way) {
    constexpr float kNothing = 0.001f;
    if (length(way) > kNothing) projectile.localRotation = lookRotation(way);
}
void WProjectileObjContainer::CreateProjectile(const ObjID&, const ObjID&, const PROJECTILE_DATA& data) {
    const ObjID& id = data.m_ProjID;
    if (FindProjectile(id)) return QDebug::LogError("Same objID was already added. Kind: {0}", id.KIND());
    const auto* const row = COMMON_PROJECTILE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
    if (!row) return;
    if (row->AssetName.empty()) {
        return QDebug::LogError("Can't find a table. Category: {0}, Kind: {1}", id.Category(), id.KIND());
    }
    SceneObject& model = MakeModel(GamePath::eAssetType::EFFECT, row->AssetName, ProjectileRoot::Instance().object());
    model.localPosition = data.m_StartPos;
    // This rotation remains if start and destination coincide, as Face changes nothing then.
    model.localRotation = Quat(1, 0, 0, 0);
    // A scale of zero in the row counts as not set and becomes 1, or the model would be invisible.
    model.localScale = row->Scale == Vec3(0) ? Vec3(1) : row->Scale;
    Face(model, data.m_DestPos - data.m_StartPos);
    auto& view = model.getOrAdd<ProjectileObject>();
    // The map may still hold an empty Ref under this id, which has to be replaced.
    Flying().insert_or_assign(id, Ref<ProjectileObject>(view));
    view.Launch(row->LaunchEffects);
}
SceneObject* WProjectileObjContainer::FindProjectile(const ObjID& id) {
    const auto found = Flying().find(id);
    return found == Flying().end() || !found->second ? nullptr : &found->second->object();
}
void WProjectileObjContainer::SetPosition(const ObjID& id, Vec3 position) {
    SceneObject* const projectile = FindProjectile(id);
    if (!projectile) return;
    // Must come before the move: the direction is the new position minus the old one, which is
    // lost afterwards.
    Face(*projectile, position - projectile->localPosition);
    projectile->localPosition = position;
}
void WProjectileObjContainer::RemoveProjectile(const ObjID& id) {
    SceneObject* const projectile = FindProjectile(id);
    if (!projectile) return;
    erase_if(Flying(), [](const auto& each) { return !each.second; });  // those removed in earlier frames
    destroy(*projectile);
}
void WProjectileObjContainer::ResetProjectile() {
    if (!ProjectileRoot::ValidInstance()) return;
    // Nothing can be flying without a root, so none is asked for just to be emptied.
    for (const auto& [id, view] : std::exchange(Flying(), {})) {
        if (view) destroy(view->object());
    }
}

}  // namespace game
