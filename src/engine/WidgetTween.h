// Tweens that a template puts on its widgets and the code only starts. They fade, tint, scale, move, rotate or fill.
#pragma once
#include "engine/Tween.h"
#include "engine/Widgets.h"

namespace engine {

enum class TweenStyle { Once, Loop, PingPong };

class WidgetTween : public Component {
public:
    double duration = 1;
    double delay = 0;
    Ease ease = Ease::Linear;
    TweenStyle style = TweenStyle::Once;
    bool ignoresTimeScale = true;
    Event<void()> onFinished;
    static inline Ref<WidgetTween> current;

    void play(bool forward);  // from its current state
    void playForward() { play(true); }
    void playReverse() { play(false); }
    void toggle() { play(!m_forward); }
    void resetToBeginning();  // to the start, or to the end if it plays in reverse
    void sample(float part);  // shows the state at that point, 0 to 1
    float part() const { return m_part; }
    bool forward() const { return m_forward; }

    void start() override { sample(m_part); }
    void update() override;

protected:
    virtual void apply(float eased) = 0;

private:
    float m_part = 0;
    double m_waited = 0;
    bool m_forward = true;
};

class TweenAlpha : public WidgetTween {
public:
    static void describe(Class<TweenAlpha>& c) { c.copiesWhole(); }
    float from = 1, to = 1;

protected:
    void apply(float eased) override;
};
class TweenColor : public WidgetTween {
public:
    static void describe(Class<TweenColor>& c) { c.copiesWhole(); }
    Color from, to;

protected:
    void apply(float eased) override;
};
class TweenScale : public WidgetTween {
public:
    static void describe(Class<TweenScale>& c) { c.copiesWhole(); }
    Vec3 from{1, 1, 1}, to{1, 1, 1};

protected:
    void apply(float eased) override;
};
class TweenPosition : public WidgetTween {
public:
    static void describe(Class<TweenPosition>& c) { c.copiesWhole(); }
    Vec3 from, to;

protected:
    void apply(float eased) override;
};
class TweenRotation : public WidgetTween {
public:
    static void describe(Class<TweenRotation>& c) { c.copiesWhole(); }
    Vec3 from, to;  // degrees

protected:
    void apply(float eased) override;
};
class TweenFill : public WidgetTween {  // changes a sprite's fillAmount
public:
    static void describe(Class<TweenFill>& c) { c.copiesWhole(); }
    float from = 1, to = 1;

protected:
    void apply(float eased) override;
};

// Changes the object's colour or size from its current value, by a tween component; at once if `seconds` is 0.
TweenColor& tweenColor(SceneObject& object, const Color& to, double seconds, Ease ease = Ease::Linear);
TweenScale& tweenScale(SceneObject& object, Vec3 to, double seconds, Ease ease = Ease::Linear);

}  // namespace engine
