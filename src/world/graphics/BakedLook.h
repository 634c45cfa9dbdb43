// How a model with baked poses is drawn: its order among thousands of others, the outline around it, and the trail of
// copies that it leaves behind as it moves. Nothing is really drawn: the renderer and Trail() only describe it.
//     auto& look = unit.getOrAdd<BakedLook>();
//     look.outlineType = BakedLook::Outline::SinglePass;
#pragma once
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Curve.h"
#include "engine/Renderer.h"
#include "world/UnitAnimator.h"

namespace game {

class BakedLook final : public Component {
public:
    enum class Outline { None, SinglePass, TwoPass };
    Setting<Outline> outlineType{"outlineType"};  // becomes None if the outline's materials are missing
    Setting<std::string> singlePassOutlineMat{"singlePassOutlineMat"}, twoPassOutlineFillMat{"twoPassOutlineFillMat"},
        twoPassOutlineMaskMat{"twoPassOutlineMaskMat"};
    Setting<bool> UseOutlineGlobalSetting{"UseOutlineGlobalSetting", true};
    Setting<Color> OutlineColor{"OutlineColor", {0, 0, 0, 1}};
    Setting<float> OutlineWidth{"OutlineWidth", 0.01f};
    static inline Color GlobalOutlineColor{0, 0, 0, 1};
    static inline float GlobalOutlineWidth = 0.01f;
    Setting<bool> hasTwoBones{"animQuality"};  // two bones for each vertex, for a close look

    void ChangeShader(std::string_view shader);  // until RevertShader, or until the component is enabled again
    void RevertShader() { ChangeShader({}); }

    Setting<bool> UseMotionTrail{"UseMotionTrail"};
    Setting<int> TrailMaxCount{"TrailMaxCount", 8};
    Setting<float> TrailInterval{"TrailInterval", 0.08f};  // seconds between copies, once there are TrailMaxCount
    struct Copy {
        Vec3 place, size;
        Quat turn;
        std::string clip;
        float part = 0;  // how much of the clip has passed, from 0 to 1
    };
    const std::deque<Copy>& Trail() const { return m_trail; }  // the last one is drawn first

    void awake() override;
    void onEnable() override { RevertShader(); }
    void onDisable() override { m_trail.clear(); }
    void lateUpdate() override;

private:
    void Sort(const std::vector<Renderer*>& renderers) const;
    void Dress();
    void LeaveCopy(const AnimatorState& state);

    Ref<Renderer> m_main;
    std::vector<Material> m_materials;  // the model's original materials
    std::string m_shader;
    Outline m_dressed{};
    std::deque<Copy> m_trail;
    float m_clock = 0, m_nextCopy = 0;
    bool m_isTrailFull = false;
};

// On an object below a baked model: its flat shadow, which stays on the ground under one of the model's points.
class PlaneShadow final : public Component {
public:
    Link<SceneObject> followed{"PlaneShadowFollowTarget"};  // none: the model itself
    Setting<Vec3> offset{"planeShadowOffsetPosition", {0, 0.02f, 0}};
    void lateUpdate() override;
};

// On a baked model: pushes the mesh of another model while one of its own clips plays.
class ForceCurve final : public Component {
public:
    Setting<std::string> clip{"animationName"};
    Setting<Curve> x{"x"}, y{"y"}, z{"z"};  // along the clip, from 0 to 1
    Ref<BaseAnimation> target;
    void lateUpdate() override;
    void onDisable() override { Push({}); }

private:
    void Push(Vec3 force);
    Ref<Renderer> m_pushed;
};

}  // namespace game
