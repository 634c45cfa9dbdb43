// The line on the field map along which a march goes, and where on it the march's rows stand:
//     line.SetLineTypes(LineColor::Mine, LineType::Single, 1);
//     line.GenerateLines(task.Paths, 0.1f, 0.1f);
//     line.FadeIn();
#pragma once
#include <span>

#include "engine/Bound.h"
#include "engine/Renderer.h"
#include "engine/Tween.h"
#include "world/effects/BezierPath.h"

namespace game {
using namespace engine;

class BezierPathRenderer final : public Component {
public:
    enum class LineColor { Mine, Guild, Enemy, InvaderEvent };  // whose march it is
    enum class LineType { Single, Joint, JointMember, None };   // Joint: of a whole rally

    Bound<LineRenderer> Line{""};
    Setting<bool> isLooping{"isLooping"};
    Setting<int> curveSegment{"curveSegment", 2};  // steps of half a curve
    Setting<float> curveOffset{"curveOffset", 0.2f};

    void SetLineTypes(LineColor color, LineType type, float width);
    void ChangeLineColor(LineColor color);
    void SetLineSpeed(float marchSpeed);  // it runs nine times as fast
    void SetLineSpeedConst(float speed);

    // Each end is cut back by its offset. Returns how long the line is; 0 when nothing is left of it.
    float GenerateLines(std::span<const Vec2> path, float startOffset, float endOffset);
    void ClearPath();

    void FadeIn();
    void FadeOut(bool thenDestroy);

    const BezierPath& Path() const { return m_path; }
    // At that part of the way between `startOffset` behind the start and `targetOffset` beyond the end, and `offset`
    // farther; beyond the line's ends straight on.
    PathPoint GetTargetData(float part, float startOffset, float targetOffset, float offset) const;
    PathPoint GetTargetData(float part, Vec3 offset) const;  // z: farther on, x: aside, to the right

    void awake() override;
    void onDisable() override { ShowAlpha(0); }

private:
    void Fade(float alpha, Callable<void()> then = {});
    void ShowAlpha(float alpha);

    BezierPath m_path;
    Tween m_fade;
    float m_alpha = 0;
};

}  // namespace game
