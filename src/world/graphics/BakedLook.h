// How a model whose poses were baked is drawn: its place among thousands of others, the outline around it, and the
// copies of itself that it leaves behind as it moves. Nothing is drawn, so its renderer and Trail() only tell.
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
    Setting<Outline> outlineType{"outlineType"};  // none, too, where its materials are missing
    Setting<std::string> singlePassOutlineMat{"singlePassOutlineMat"}, twoPassOutlineFillMat{"twoPassOutlineFillMat"},
        twoPassOutlineMaskMat{"twoPassOutlineMaskMat"};
    Setting<bool> UseOutlineGlobalSetting{"UseOutlineGlobalSetting", true};
    Setting<Color> OutlineColor{"OutlineColor", {0, 0, 0, 1}};
    Setting<float> OutlineWidth{"OutlineWidth", 0.01f};
    static inline Color GlobalOutlineColor{0, 0, 0, 1};
    static inline float GlobalOutlineWidth = 0.01f;
    Setting<bool> hasTwoBones{"animQuality"};  // of each vertex, for whoever looks closely

    void ChangeShader(std::string_view shader);  // until RevertShader, or until it is enabled again
    void RevertShader() { ChangeShader({}); }

    Setting<bool> UseMotionTrail{"UseMotionTrail"};
    Setting<int> TrailMaxCount{"TrailMaxCount", 8};
    Setting<float> TrailInterval{"TrailInterval", 0.08f};  // seconds, once there are so many
    struct Copy {
        Vec3 place, size;
        Quat turn;
        std::string clip;
        float part = 0;  // of the clip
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
    std::vector<Material> m_materials;  // its own ones, as they came
    std::string m_shader;
    Outline m_dressed{};
    std::deque<Copy> m_trail;
    float m_clock = 0, m_nextCopy = 0;
    bool m_isTrailFull = false;
};

// Below a baked model: its flat shadow, which stays on the ground under one of its points.
class PlaneShadow final : public Component {
public:
    Link<SceneObject> followed{"PlaneShadowFollowTarget"};  // else the model
    Setting<Vec3> offset{"planeShadowOffsetPosition", {0, 0.02f, 0}};
    void lateUpdate() override;
};

// On a baked model: while one of its clips plays, it pushes the mesh of another one.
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
