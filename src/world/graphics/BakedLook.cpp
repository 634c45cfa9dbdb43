/*
 * Sets up the renderers of a baked model, keeps its outline, shader and trail current, and places
 * its shadow and force. BakedLook::awake takes the first renderer as the main one and stores its
 * materials; Dress rebuilds the renderer's list from that store when the outline or the shader
 * changes. BakedLook::lateUpdate writes the outline's values and records the copies that Trail()
 * hands out. PlaneShadow and ForceCurve work on their own and read a BaseAnimation in each frame.
 */
#include "world/graphics/BakedLook.h"

#include <algorithm>
#include <cmath>

#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/graphics/SortingOrders.h"

namespace game {

static const Named<BakedLook> s_look;
static const Named<PlaneShadow> s_shadow;
static const Named<ForceCurve> s_force;

// A looping clip at 2.25 gives 0.25, since whole rounds are dropped; one that doesn't loop stays
// at 1 once it has ended.
static float PartOf(const AnimatorState& state) {
    return state.loop ? state.normalizedTime - std::floor(state.normalizedTime) : std::min(state.normalizedTime, 1.0f);
}

void BakedLook::awake() {
    const auto renderers = object().getAll<Renderer>(true);
    if (renderers.empty()) return;
    m_main = *renderers.front();
    m_materials = m_main->materials;
    Sort(renderers);
    Dress();
}

// Models of the same name share an order, so that they are drawn in one go. All orders are below that of renderers
// without an order of their own.
void BakedLook::Sort(const std::vector<Renderer*>& renderers) const {
    struct Range {
        int first, last;
    };
    constexpr Range kMain[] = {{-8999, -7001}, {-12999, -11001}}, kParts[] = {{-7000, -5001}, {-11000, -9001}},
                    kShadows = {-6000, -5001};  // kMain and kParts: transparent renderers, then opaque ones
    // Shared by the models and never shortened, so a name keeps its index for as long as the
    // program runs.
    static std::vector<std::string> names;
    auto known = std::ranges::find(names, object().name);
    if (known == names.end()) known = names.insert(names.end(), object().name);
    const int index = static_cast<int>(known - names.begin());
    int part = 0;
    for (Renderer* const renderer : renderers) {
        const bool isMain = renderer == m_main.get(), isShadow = renderer->object().get<PlaneShadow>() != nullptr;
        if (!isMain && !isShadow) ++part;
        const Range range = isShadow ? kShadows : (isMain ? kMain : kParts)[IsOpaque(*renderer)];
        // For the fourth name, index 3, an opaque main renderer gets -12999 + 3 = -12996 and its
        // first opaque part -11000 + 3 + 1 = -10996. Names beyond a range share its last order
        // instead of running into the next range.
        renderer->sortingOrder = std::min(range.first + index + (isMain || isShadow ? 0 : part), range.last);
    }
}

void BakedLook::Dress() {
    std::vector<std::string> outline;
    if (outlineType == Outline::SinglePass) outline = {singlePassOutlineMat};
    if (outlineType == Outline::TwoPass) outline = {twoPassOutlineFillMat, twoPassOutlineMaskMat};
    // One missing name drops the whole outline. The type is reset before m_dressed copies it, so
    // that lateUpdate sees no difference and doesn't dress again.
    if (std::ranges::any_of(outline, &std::string::empty)) {
        outline.clear();
        outlineType = Outline::None;
    }
    m_dressed = outlineType;
    // Starting from the originals keeps outlines of earlier calls from piling up, and brings back
    // the original shaders when m_shader is empty.
    m_main->materials = m_materials;
    for (Material& material : m_main->materials) {
        material.values["_2WEIGHT_BONES"] = hasTwoBones ? 1 : 0;
        if (!m_shader.empty()) material.shader = m_shader;
    }
    // Added after the loop, so the outline's materials keep their own shader.
    for (const std::string& name : outline) m_main->materials.push_back({.name = name});
}
void BakedLook::ChangeShader(std::string_view shader) {
    // Before awake there is no main renderer: the name is just stored, and the Dress call in awake
    // applies it.
    if (std::exchange(m_shader, shader) != shader && m_main) Dress();
}

void BakedLook::lateUpdate() {
    if (!m_main) return;
    if (m_dressed != outlineType) Dress();
    const Color color = UseOutlineGlobalSetting ? GlobalOutlineColor : OutlineColor;
    const float width = UseOutlineGlobalSetting ? GlobalOutlineWidth : OutlineWidth;
    m_main->properties["_OutlineColor"] = Vec4(color.r, color.g, color.b, color.a);
    m_main->properties["_OutlineWidth"] = width * object().scale().x;

    const auto* const model = object().get<BaseAnimation>();
    if (!model || !UseMotionTrail || model->state().name.empty()) return m_trail.clear();
    // The clock follows the model's speed, so a model with speed 0 leaves no further copies.
    m_clock += static_cast<float>(frame().delta) * model->speed;
    LeaveCopy(model->state());
}
// Adds a copy in each frame until there are enough. From then on a new copy replaces the oldest one at intervals.
void BakedLook::LeaveCopy(const AnimatorState& state) {
    // A new clip starts the trail afresh. With m_nextCopy at 0, the running clock is past it at
    // once.
    if (m_trail.empty() || m_trail.back().clip != state.name) {
        m_trail.clear();
        m_isTrailFull = false;
        m_nextCopy = 0;
    }
    if (m_clock <= m_nextCopy) return;
    m_trail.push_back({object().position(), object().scale(), object().rotation(), state.name, PartOf(state)});
    m_isTrailFull = m_isTrailFull || std::ssize(m_trail) >= TrailMaxCount;
    if (!m_isTrailFull) return;
    // With TrailMaxCount 8, the eighth copy fills the trail and the oldest goes, which leaves
    // seven between calls.
    m_trail.pop_front();
    m_nextCopy = m_clock + TrailInterval;
}

void PlaneShadow::lateUpdate() {
    const auto* const model = object().getAbove<BaseAnimation>();
    if (!model) return;
    const Vec3 ground = model->object().position(), point = followed ? followed->position() : ground;
    // Coordinates that aren't finite leave the shadow where it was. The height comes from the
    // model, not from the followed point.
    if (std::isfinite(point.x) && std::isfinite(point.z)) {
        object().setPosition(Vec3(point.x, ground.y, point.z) + offset.value);
    }
    object().setRotation(fromEuler({-90, 180, 0}));
}

void ForceCurve::lateUpdate() {
    const auto* const model = object().get<BaseAnimation>();
    const auto renderers = target ? target->object().getAll<Renderer>() : std::vector<Renderer*>();
    if (!model || renderers.empty() || model->state().name != clip.value) return Push({});
    // Takes the force off the old renderer before m_pushed moves on, or that mesh would stay
    // pushed.
    if (m_pushed.get() != renderers.front()) Push({});
    m_pushed = *renderers.front();
    const float part = PartOf(model->state());
    Push({x->at(part), y->at(part), z->at(part)});
}
void ForceCurve::Push(Vec3 force) {
    if (m_pushed) m_pushed->properties["_ForceXYZ"] = Vec4(force, 0);
}

}  // namespace game
