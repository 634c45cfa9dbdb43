/*
 * Casts rays from the camera to each registered unit and fades the scenery they hit.
 * RefreshObstacle compares the new hits with s_faded: new obstacles fade out, those no longer hit
 * fade in. The component does the fading by switching materials to a fade shader, and restores the
 * usual one a second after fading in began. Units must be pushed while the mode is active, as
 * pushes at other times are dropped.
 */
#include "world/battle/BattleObstacle.h"

#include <algorithm>
#include <vector>

#include "core/content/Defines.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "world/battle/BattleObject.h"

namespace game {

static bool s_active = false;
static std::vector<Ref<BattleObject>> s_units;
static std::vector<Ref<BattleObstacleComponent>> s_faded;

bool BattleObstacle::Active() {
    return s_active;
}
static void Recover(const std::vector<Ref<BattleObstacleComponent>>& obstacles) {
    for (const auto& obstacle : obstacles) {
        if (obstacle) obstacle->Fade(false);
    }
}
void BattleObstacle::SetActive(bool active) {
    Recover(std::exchange(s_faded, {}));
    s_active = active;
}
void BattleObstacle::Reset() {
    s_active = false;
    s_units.clear();
    // The objects are forgotten without fading them in, unlike in SetActive.
    s_faded.clear();
}
void BattleObstacle::PushVisibleUnit(BattleObject& unit) {
    // Removing first keeps a unit from being listed twice, and also clears out references that
    // have become empty.
    RemoveVisibleUnit(unit);
    if (s_active) s_units.emplace_back(unit);
}
void BattleObstacle::RemoveVisibleUnit(const BattleObject& unit) {
    std::erase_if(s_units, [&](const Ref<BattleObject>& one) { return !one || one.get() == &unit; });
}

void BattleObstacle::RefreshObstacle() {
    constexpr unsigned kScenery = 1u << Defines::LAYER_C1 | 1u << Defines::LAYER_C1_LOD1 | 1u << Defines::LAYER_C1_LOD2;
    const Camera* const camera = Camera::main();
    if (!s_active || !camera) return;
    const Vec3 eye = camera->object().position();
    std::vector<Ref<BattleObstacleComponent>> faded;
    for (const Ref<BattleObject>& unit : s_units) {
        const Vec3 way = unit ? unit->object().position() - eye : Vec3(0);
        if (way == Vec3(0)) continue;
        for (const RayHit& hit : castRayAll({eye, normalize(way)}, length(way), kScenery)) {
            const Ref<BattleObstacleComponent> obstacle(hit.object().getOrAdd<BattleObstacleComponent>());
            // One obstacle may hide several units, but is handled once per refresh.
            if (std::ranges::find(faded, obstacle) != faded.end()) continue;
            faded.push_back(obstacle);
            // Erasing tells whether it was faded already; only new ones start to fade. What is
            // left in s_faded afterwards no longer blocks a view and is recovered below.
            if (std::erase(s_faded, obstacle) == 0) obstacle->Fade(true);
        }
    }
    Recover(std::exchange(s_faded, faded));
}

// Materials fade with another shader, whose name is derived from that of the usual one.

static std::string Without(std::string name, std::string_view part) {
    if (const auto at = name.find(part); at != name.npos) name.erase(at, part.size());
    return name;
}
static std::string FadeShader(const std::string& name) {
    if (name.find("(Fade)") != name.npos) return name;
    const bool isPlain = name.find("Hidden/") == name.npos && name.find("_Glow") == name.npos;
    // "Stone" becomes "Hidden/Stone(Fade)", while "Stone_Glow" becomes "Stone_Glow(Fade)".
    return (isPlain ? "Hidden/" : "") + name + "(Fade)";
}
static std::string UsualShader(const std::string& name) {
    const std::string usual = Without(name, "(Fade)");
    return usual.find("_Glow") == usual.npos ? Without(usual, "Hidden/") : usual;
}

Routine BattleObstacleComponent::Restore() {  // once the object has faded in again
    co_await seconds(1);
    for (Renderer* const renderer : object().getAll<Renderer>(true)) {
        for (Material& material : renderer->materials) material.shader = UsualShader(material.shader);
    }
}
void BattleObstacleComponent::Fade(bool fadeOut) {
    // A pending restore would otherwise bring back the usual shader in the middle of a new fade.
    m_restore.stop();
    for (Renderer* const renderer : object().getAll<Renderer>(true)) {
        for (Material& material : renderer->materials) {
            if (material.shader.empty()) continue;
            material.shader = FadeShader(material.shader);
            material.values["_FadeTime"] = static_cast<float>(frame().time);
            material.values["_FadeMode"] = fadeOut ? 1.0f : 0.0f;
        }
    }
    if (!fadeOut) m_restore = run(Restore());
}

}  // namespace game
