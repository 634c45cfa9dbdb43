// Moves a text that is too long for its panel through it, again and again; a text that fits rests. The component sits
// on the label, and a window only has to set the label's text:
//     Bound<RollingText> rolling{"panel_RewardDesc/lbl_Desc"};
//     rolling->way = RollingText::Way::Left;  // in OnBuilt, if the text shouldn't move upwards
//     rolling->speed = 50;
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

class RollingText final : public Component {
public:
    enum class Way {
        Up,           // lines that enter from below
        UpFromHere,   // the same, but the first round starts at the label's own place
        Left,         // one line; the first round starts at the label's own place, later ones at the right edge
        LeftToItsEnd  // one line that enters from the right, even if it is short, and rests once its end can be read
    };
    Setting<Way> way{"way", Way::Up};
    Setting<float> speed{"speed", 10};  // units per second
    Setting<float> rest{"rest", 0};     // seconds before the text first moves
    Bound<Label> label{""};
    Watched<bool> moves{this, &RollingText::Begin, true};  // false: the text never moves, however long it is

    void Begin();  // starts over, as it does by itself when it appears or its text changes
    bool IsRolling() const { return m_distance > 0; }

    void onEnable() override { m_begins = true; }
    void lateUpdate() override;

private:
    Panel& Window() const;
    bool IsUp() const { return way == Way::Up || way == Way::UpFromHere; }
    void MoveTo(float place);
    float PlaceNow() const;

    std::string m_text;                               // the text that was measured
    std::optional<Vec3> m_home;                       // the label's position in the layout
    float m_from = 0, m_distance = 0, m_covered = 0;  // m_distance is 0 while the text rests
    float m_waited = 0, m_rested = 0;                 // seconds of rest at the beginning and at the end
    bool m_begins = true;
};

}  // namespace game
