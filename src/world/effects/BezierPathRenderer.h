// Draws the line along which a march moves on the field map, and says where on it the rows of its troop are:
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
    enum class LineType { Single, Joint, JointMember, None };   // Joint: for a whole rally

    Bound<LineRenderer> Line{""};
    Setting<bool> isLooping{"isLooping"};
    Setting<int> curveSegment{"curveSegment", 2};  // steps in each half of a curve
    Setting<float> curveOffset{"curveOffset", 0.2f};

    void SetLineTypes(LineColor color, LineType type, float width);
    void ChangeLineColor(LineColor color);
    void SetLineSpeed(float marchSpeed);  // the line flows nine times as fast as the march
    void SetLineSpeedConst(float speed);

    // Each end is cut back by its offset. Returns how long the line is; 0 when nothing is left of it.
    float GenerateLines(std::span<const Vec2> path, float startOffset, float endOffset);
    void ClearPath();

    void FadeIn();
    void FadeOut(bool thenDestroy);

    const BezierPath& Path() const { return m_path; }
    // The point at `part` of a way that begins `startOffset` after the line's start and ends `targetOffset` beyond its
    // end, moved on by `offset`. Beyond the ends of the line the way goes straight on.
    PathPoint GetTargetData(float part, float startOffset, float targetOffset, float offset) const;
    PathPoint GetTargetData(float part, Vec3 offset) const;  // offset: z along the line, x to its right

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
