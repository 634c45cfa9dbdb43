/*
 * Builds a small stage for a 3D model shown inside the UI: a root with two cameras, the model and
 * its lights. Load() runs these steps in order, because the model hangs under the root and the
 * lights take their place from the model. Root and model are kept when the next load asks for the
 * same names, while the lights are made anew. Camera settings come first from the lights and then,
 * where the model carries a matching ModelViewParam, its lens settings override them. Material
 * changes are recorded so they can be undone later.
 */
#include "ui/models/GUI_ModelView.h"

#include <algorithm>
#include <cmath>

#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/assets/ResourcesEx.h"
#include "data/tables/CLIENT_MODELVIEW_TRANSFORM_INFO.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "platform/device/DisplayDeviceManager.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_ModelView::Load(GUIDisplayBase& display, const ModelAsset& asset, PARAM param, std::string_view layer) {
    m_display = display;
    m_param = std::move(param);
    m_layer = layerNumber(layer);
    if (const auto* const row = CLIENT_MODELVIEW_TRANSFORM_INFO::Instance().GetTABLE(m_param.qdtKind)) {
        m_touchInPortrait = row->touchEnable_Portrait != 0;
        m_nearestInPortrait = row->ZoomMax_Portrait;
        m_farthestInPortrait = row->ZoomMin_Portrait;
    }
    MakeRoot(asset.root);
    TakeModel(asset);
    MakeLights(asset.name);
    // Has to follow the three steps above, so that newly made objects get the layer too; the
    // cameras draw nothing outside it.
    setLayer(m_root->object(), m_layer);
    SetVisible(m_param.show);
}

void GUI_ModelView::MakeRoot(const std::string& name) {
    if (!m_root || m_root->object().name != name) {
        SceneObject& made = MakeModel(GamePath::UI, name, object());
        // The new root is made before the old one is destroyed, and the model moves over in
        // between; left under the old root it would be destroyed along with it.
        if (m_model) m_model->setParent(&made);  // the model stays if only the frame changes
        if (m_root) destroy(m_root->object());
        m_root = made.getOrAdd<ModelViewRoot>();
        m_root->DM_FX->setActive(false);
        m_root->Effect_Point->setActive(false);
        m_effect.clear();
    }
    SceneObject& root = m_root->object();
    root.localPosition = {0, m_layer == layerNumber(kTalks) ? 50'000 : 0, 0};  // away from the models of windows
    root.localScale = Vec3(1);
    m_root->Animation->setEnabled(false);

    Camera &camera = ModelCamera(), &behind = *m_root->BG;
    // One bit per layer: layer 5 gives the mask 32.
    camera.cullingMask = behind.cullingMask = 1u << m_layer;
    camera.depth = static_cast<float>(m_param.cameraDepth);
    // The background camera draws just before the model's, so a cameraDepth of 37 puts it at 36.
    behind.depth = camera.depth - 1;
    behind.object().setActive(m_param.useBlackBG);
    auto& shader = camera.object().getOrAdd<ReplacementShader>();
    // Written on each load, also when there is no hologram, because a reused root may still carry
    // the shader of the load before.
    shader.shader = m_param.isHologram ? "Hidden/ZQ/Spine/Skeleton_Replacement(Hologram)" : "";
    shader.tag = m_param.isHologram ? "Hologram" : "";

    SceneObject& touchArea = m_root->TouchArea->object();
    touchArea.localPosition = m_param.touchAreaPosition;
    touchArea.localScale = m_param.touchAreaSize;
}

void GUI_ModelView::TakeModel(const ModelAsset& asset) {
    if (!m_model || m_model->name != asset.name) {
        if (m_model) destroy(*m_model);
        // The records point at renderers of the model just destroyed, so they must not outlive it.
        m_changed.clear();
        m_model = MakeModel(asset.group, asset.name, m_root->object());
    }
    auto& animator = m_model->getOrAdd<UnitAnimator>();
    animator.Engine().ignoresTimeScale = m_param.isInRealTime;
    if (animator.Controller() != UnitAnimator::ControllerName(UnitAnimator::UnitType::UI, asset.name)) {
        animator.AttachController(UnitAnimator::UnitType::UI, asset.name);
    }
    for (Renderer* const renderer : m_model->getAll<Renderer>(true)) {
        for (Material& material : renderer->materials) material.values["_TUTORIAL"] = 1;
    }
}

void GUI_ModelView::MakeLights(const std::string& model) {
    if (m_lights) destroy(*m_lights);
    const std::string wanted =
        m_param.lightSettingPrefabName.empty() ? "GUI_Light_" + model : m_param.lightSettingPrefabName;
    const bool exists = ResourcesEx::IsExisting(GamePath::UIModelLighting, wanted);
    // A model without lights of its own gets the default ones, so m_lights can be relied on below.
    m_lights = MakeModel(GamePath::UIModelLighting, exists ? wanted : "GUI_Light_default", m_root->object());
    m_lights->getOrAdd<GUI_Light>().SetPointLightRange();
    for (Light* const light : m_lights->getAll<Light>(true)) light->cullingMask = 1u << m_layer;
    // Must come before PlaceModel(), which may replace the lens set here; the camera position from
    // the lights stays in either case.
    ApplyLight();

    const ModelViewParam* place = nullptr;
    for (const auto* const each : m_model->getAll<ModelViewParam>(true)) {
        // Takes the first place meant for the class of the window on display and for no particular
        // district. If there is none, place stays null and the values in m_param apply.
        const bool isMeant = each->districtKind == 0 && each->GUI_Name.value == m_display->classInfo().name;
        if (isMeant && !place) place = each;
    }
    PlaceModel(place);
    // Read after PlaceModel(), so the lights stand where the model has ended up.
    m_lights->localPosition = m_model->localPosition;
    m_lights->localScale = Vec3(1);
}

// The camera

void GUI_ModelView::ApplyLight() {
    const GUI_Light& light = m_lights->getOrAdd<GUI_Light>();
    ModelCamera().object().localPosition = light.camPosition;
    if (ModelCamera().orthographic) {
        // camAngleWidth has two meanings: the size of the view for an orthographic camera, and an
        // angle in degrees for a perspective one.
        ModelCamera().orthographicSize = light.camAngleWidth;
    } else {
        SetPerspective(light.camAngleWidth);
    }
}
void GUI_ModelView::SetPerspective(float degrees) {
    constexpr float kUsual = 16.0f / 9;
    const float shape = screenSize().x / screenSize().y;
    const GUIScene* const scene = GUIScene::Instance();
    const bool isNarrow = shape < kUsual && !(scene && scene->IsDisplayOpened("GUI_CustomizingWindow"));
    ModelCamera().orthographic = false;
    // Widens the angle on screens narrower than 16:9 so that the same width stays in view. On a
    // 4:3 screen 30 degrees become about 39.3: tan 15 is 0.268, times 1.333 is 0.357, whose
    // arctangent of 19.66 is doubled. Wider screens keep the angle, as do narrow ones while
    // GUI_CustomizingWindow is open.
    ModelCamera().fieldOfView =
        isNarrow ? 2 * std::atan(std::tan(degrees * kDegrees / 2) * kUsual / shape) / kDegrees : degrees;
}

Light* GUI_Light::PointLight() const {
    const auto lights = object().getAll<Light>();
    const auto point = std::ranges::find(lights, LightType::Point, &Light::type);
    return point == lights.end() ? nullptr : *point;
}
void GUI_Light::awake() {
    // Keeps the range the light came with, so that later scaling starts from it and repeated calls
    // do not add up.
    if (const Light* const light = PointLight()) m_pointLightRange = light->range;
}
void GUI_Light::SetPointLightRange() const {
    const float drawn = DisplayDeviceManager::FactoryResolution.WidthAspect();
    const float shape = screenSize().x / screenSize().y;
    Light* const light = PointLight();
    // Shrinks the range on screens narrower than the factory one and leaves it on wider ones. With
    // a factory aspect of 2 and a range of 10, a screen of 1.5 gives 7.5, and one of 2.2 still
    // gives 10.
    if (light && drawn > 0) light->range = m_pointLightRange * std::min(drawn, shape) / drawn;
}
void GUI_Light::ResetPointLightRange() const {
    if (Light* const light = PointLight()) light->range = m_pointLightRange;
}

// The model's place

void GUI_ModelView::PlaceModel(const ModelViewParam* place) {
    // Without a place only the model is moved, and the camera keeps the lens it has.
    if (!place) {
        m_model->localPosition = m_param.modelPosition;
        m_model->localRotation = m_param.modelRotation;
        m_model->localScale = m_param.modelScale;
        return;
    }
    m_model->localPosition = place->Position;
    m_model->localRotation = fromEuler(place->Rotation);
    m_model->localScale = place->Scale;
    if (place->isOrthographic) {
        ModelCamera().orthographic = true;
        ModelCamera().orthographicSize = place->OrthoSize;
    } else {
        SetPerspective(place->FieldOfView);
    }
}
void GUI_ModelView::SetDistrict(std::int64_t districtKind) {
    const auto places = m_model->getAll<ModelViewParam>(true);
    // Goes by the district alone, without comparing GUI_Name as MakeLights() does; the first match
    // wins.
    const auto found =
        std::ranges::find_if(places, [=](const auto* each) { return each->districtKind == districtKind; });
    PlaceModel(found == places.end() ? nullptr : *found);
}

// Materials

void GUI_ModelView::SetModelMaterialProperty(std::string_view property, float value) {
    for (Renderer* const renderer : m_model->getAll<Renderer>()) {
        for (std::size_t i = 0; i < renderer->materials.size(); ++i) {
            const auto found = renderer->materials[i].values.find(property);
            float* const shown =
                found == renderer->materials[i].values.end() ? nullptr : std::get_if<float>(&found->second);
            // A property that the material lacks, or that holds something other than a float, is
            // left alone rather than added.
            if (!shown) continue;
            const bool isKnown = std::ranges::any_of(m_changed, [&](const Changed& each) {
                return each.renderer.get() == renderer && each.material == i && each.property == property;
            });
            // Recorded at the first change only. Setting 0.2 to 0.5 and then to 0.9 keeps 0.2,
            // which is what a reset brings back.
            if (!isKnown) m_changed.push_back({renderer, i, std::string(property), *shown});
            *shown = value;
        }
    }
}
void GUI_ModelView::ResetModelMaterialProperty(std::string_view property) {
    // Restores and forgets in one pass. An empty name matches every record, and a record whose
    // renderer has gone is dropped with nothing to restore.
    std::erase_if(m_changed, [&](const Changed& each) {
        if (!property.empty() && each.property != property) return false;
        if (each.renderer) each.renderer->materials.at(each.material).values[each.property] = each.before;
        return true;
    });
}

static const Named<ModelViewRoot> s_root;
static const Named<GUI_Light> s_light;
static const Named<ModelViewParam> s_place;

}  // namespace game
