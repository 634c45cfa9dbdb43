// A text that is too long for its panel moves through it, again and again; one that fits rests. It stands on the label,
// which is all that a window has to fill:
//     Bound<RollingText> rolling{"panel_RewardDesc/lbl_Desc"};
//     rolling->way = RollingText::Way::Left;  // in OnBuilt, where it isn't upwards
//     rolling->speed = 50;
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

class RollingText final : public Component {
public:
    enum class Way {
        Up,           // lines that come in from below
        UpFromHere,   // the same, but they first rise from their own place
        Left,         // one line: first from its own place, then from the right
        LeftToItsEnd  // one that comes in from the right even if it is short, and rests once its end can be read
    };
    Setting<Way> way{"way", Way::Up};
    Setting<float> speed{"speed", 10};  // units each second
    Setting<float> rest{"rest", 0};     // seconds before it first moves
    Bound<Label> label{""};
    Watched<bool> moves{this, &RollingText::Begin, true};  // off: it rests at its own place, however long it is

    void Begin();  // anew, as it does by itself when it appears or has another text
    bool IsRolling() const { return m_distance > 0; }

    void onEnable() override { m_begins = true; }
    void lateUpdate() override;

private:
    Panel& Window() const;
    bool IsUp() const { return way == Way::Up || way == Way::UpFromHere; }
    void MoveTo(float place);
    float PlaceNow() const;

    std::string m_text;                               // for which it was measured
    std::optional<Vec3> m_home;                       // where the layout has put it
    float m_from = 0, m_distance = 0, m_covered = 0;  // 0: it rests
    float m_waited = 0, m_rested = 0;                 // seconds, at its beginning and at its end
    bool m_begins = true;
};

}  // namespace game
