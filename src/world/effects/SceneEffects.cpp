/*
 * These components act on state outside themselves: global shader values, a light, the ground
 * camera, or the objects linked to them. The skill mask, the constraint and, if set so, the shadow
 * write their values again each frame, while the terrain values are written once at the start and
 * the flickering runs as a routine. A constraint does nothing until SetUpdateState has switched it
 * on. Optimizers apply the current quality when they are enabled, and again through ApplyAll.
 */
#include "world/effects/SceneEffects.h"

#include <algorithm>

#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

// Switching on and off both park the centre and set the radius to 0, so that no circle shows at an
// old place. The real values follow with the next update.
void SkillAreaMaskController::Tell(bool isOn) const {
    globalShaderValues["AREA_SKILL_EFFECT"] = isOn ? 1 : 0;
    globalShaderValues["_GlobalSkillCenterPoint"] = Vec4(object().position() - Vec3(9999), 0);  // far away for now
    globalShaderValues["_GlobalSkillRadius"] = 0.0f;
}
void SkillAreaMaskController::update() {
    globalShaderValues["_GlobalSkillCenterPoint"] = Vec4(object().position(), 0);
    globalShaderValues["_GlobalSkillRadius"] = float(radius);
}

void MapDirectionLightFlickering::PlayLight_Flickering() {
    // A second routine would take a half-changed colour for the original one and leave the light
    // with it.
    if (!m_flicker && _light) m_flicker = run(Flicker());
}
Routine MapDirectionLightFlickering::Flicker() {
    const Color before = _light->color;
    // Each repeat has two passes, so a repeatCount of 3 makes six: even ones go to _color, odd
    // ones back. A pass takes recoverTime, and with 0.5 seconds it is halfway at 0.25. The light
    // is tested before each step because it can disappear between frames.
    for (int i = 0; i < 2 * repeatCount; ++i) {
        const Color &from = i % 2 ? _color : before, &to = i % 2 ? before : _color;
        for (double time = 0; time < recoverTime && _light; time += frame().delta) {
            _light->color = lerp(from, to, static_cast<float>(time) / recoverTime);
            co_await nextFrame();
        }
    }
    // The last step of a pass stops short of its target, so the exact colour is set here.
    if (_light) _light->color = before;
}

void ShadowPlane::RefresHeight() {
    // Where no ground is found, the object stays where it is.
    if (const auto ground = Util::GetGroundPos(object().position(), groundOffset)) object().setPosition(*ground);
}

void SetFieldTerrainTextures::start() {
    const std::pair<const char*, const std::string&> textures[] = {
        {"_G_FieldTerrainTex_R", texture_R}, {"_G_FieldTerrainTex_G", texture_G}, {"_G_FieldTerrainTex_B", texture_B}};
    for (const auto& [name, texture] : textures) {
        // A texture without a name leaves the global value as it was, whereas the numbers and
        // tiles below are written even if they are 0.
        if (!texture.empty()) globalShaderValues[name] = texture;
    }
    const std::pair<const char*, float> numbers[] = {{"_Height0Shift", _Height0Shift},
                                                     {"_Height1Shift", _Height1Shift},
                                                     {"_Height2Shift", _Height2Shift},
                                                     {"_HeightmapBlending0", _HeightmapBlending0},
                                                     {"_HeightmapBlending1", _HeightmapBlending1},
                                                     {"_HeightmapBlending2", _HeightmapBlending2}};
    for (const auto& [name, number] : numbers) globalShaderValues[name] = number;
    const std::pair<const char*, Vec2> tiles[] = {
        {"_TileUV_R", _TileUV_R}, {"_TileUV_G", _TileUV_G}, {"_TileUV_B", _TileUV_B}};
    for (const auto& [name, tile] : tiles) globalShaderValues[name] = Vec4(tile, 0, 0);
}

std::optional<Vec3> PositionConstraint::Center() const {
    Vec3 sum(0);
    int count = 0;
    for (const Ref<SceneObject>& target : targetNodes) {
        // Targets that no longer exist don't count. Two that are left at x = 2 and x = 6 give a
        // centre at x = 4.
        if (target) sum += target->position(), ++count;
    }
    if (count > 0) return sum / static_cast<float>(count);
    const Camera* const camera = GameCameraController::GetCamera();
    return camera ? std::optional(camera->object().position()) : std::nullopt;
}
void PositionConstraint::SetUpdateState(bool follows) {
    m_follows = follows;
    // Forgetting the offset makes the next lateUpdate measure it anew from where the object is
    // then.
    m_offset.reset();
    if (!follows || std::ranges::any_of(targetNodes, [](const auto& target) { return target != nullptr; })) return;
    // Effects at the field's camera have one form for phones and one for PCs.
    for (SceneObject* const form : object().children()) {
        // Children with other names keep their state.
        if (form->name == "Mobile" || form->name == "PC") form->setActive(form->name == "Mobile");
    }
}
void PositionConstraint::SetUpdateStates(bool follow) {
    for (const SceneObject* const root : rootObjects()) {
        for (auto* const constraint : root->getAll<PositionConstraint>(true)) constraint->SetUpdateState(follow);
    }
}
void PositionConstraint::lateUpdate() {
    const auto center = m_follows ? Center() : std::nullopt;
    if (!center) return;
    const Vec3 now = object().position();
    // The offset is measured once per start. An object at x = 5 with its centre at x = 3 keeps an
    // offset of 2, and stands at x = 12 when the centre reaches 10.
    if (!m_offset) m_offset = keepInitialOffset ? now - *center : Vec3(0);
    const Vec3 place = *center + *m_offset;
    // An axis that is switched off keeps the object's present coordinate, so other code can move
    // it along that axis.
    object().setPosition({xAxis ? place.x : now.x, yAxis ? place.y : now.y, zAxis ? place.z : now.z});
}

void GraphicGroundCam::onEnable() {
    GraphicSetting::SetGroundCam(groundCam);
}
void GraphicGroundCam::onDisable() {
    GraphicSetting::SetGroundCam(nullptr);
}

void GraphicOptimizer::Refresh() const {
    if (!OptimizerOn) return;
    using enum GraphicSetting::Custom_QualitySetting;
    const auto quality = GraphicSetting::customQualitySetting;
    // Any quality other than LOW and MIDDLE counts as high.
    const bool isOn = quality == LOW ? QualityLow : quality == MIDDLE ? QualityMiddle : QualityHigh;
    for (const Ref<SceneObject>& operated : OperatingGameObjects) {
        if (operated && operated.get() != &object()) operated->setActive(isOn);
    }
    for (const Ref<SceneObject>& operated : OperatingScripts) {
        for (Component* const script : operated ? operated->components() : std::vector<Component*>()) {
            // The optimizer must not disable itself: ApplyAll passes over disabled ones, so it
            // would not come back at a better quality.
            if (script != this) script->setEnabled(isOn);
        }
    }
    for (const Ref<Animator>& operated : OperatingAnimators) {
        if (operated) operated->setEnabled(isOn);
    }
}
void GraphicOptimizer::ApplyAll() {
    // Refresh switches objects, which can run other code. The list is therefore complete before
    // the first one runs, and each reference is tested again when its turn comes.
    std::vector<Ref<GraphicOptimizer>> all;
    for (const SceneObject* const root : rootObjects()) {
        for (GraphicOptimizer* const optimizer : root->getAll<GraphicOptimizer>()) all.emplace_back(optimizer);
    }
    for (const auto& optimizer : all) {
        if (optimizer && optimizer->enabled()) optimizer->Refresh();
    }
}

static const Named<SkillAreaMaskController> s_mask;
static const Named<MapDirectionLightFlickering> s_flickering;
static const Named<ShadowPlane> s_shadow;
static const Named<SetFieldTerrainTextures> s_terrain;
static const Named<PositionConstraint> s_constraint;
static const Named<GraphicGroundCam> s_groundCam;
static const Named<GraphicOptimizer> s_optimizer;

}  // namespace game
