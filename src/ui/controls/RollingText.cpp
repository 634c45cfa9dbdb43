/*
 * Measures a label against its panel and moves it until the text has passed through. Begin sets
 * the starting place and the distance, lateUpdate adds to the distance covered, and PlaceNow turns
 * that into a position.
 */
#include "ui/controls/RollingText.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

Panel& RollingText::Window() const {
    return object().parent()->getOrAdd<Panel>();
}
void RollingText::MoveTo(float place) {
    Vec3& at = object().localPosition;
    (IsUp() ? at.y : at.x) = place;
}

float RollingText::PlaceNow() const {
    // Capped, so that the text stands still at its end while it rests there.
    const float covered = std::min(m_covered, m_distance);
    return IsUp() ? m_from + covered : m_from - covered;
}

void RollingText::Begin() {
    Panel& window = Window();
    if (window.clipping == Clipping::None) window.clipping = Clipping::Soft;
    const bool isUp = IsUp();
    // Taken only once, as rolling later moves the label away from its place in the layout.
    if (!m_home) m_home = object().localPosition;
    const float home = isUp ? m_home->y : m_home->x;
    label->overflow = isUp ? LabelOverflow::ResizeHeight : LabelOverflow::ResizeFreely;
    const Vec2 text = label->printedSize();
    (isUp ? label->height : label->width) = static_cast<int>(isUp ? text.y : text.x);
    const float length = isUp ? text.y : text.x, room = isUp ? window.viewSize().y : window.viewSize().x;
    m_text = label->text;
    m_begins = false;
    m_covered = m_waited = m_rested = m_distance = 0;
    if (!moves) {
        m_from = home;
    } else if (way == Way::LeftToItsEnd) {
        m_from = room;
        // In a room of 200, a text of 500 runs from 200 to -300; one of 100 stops at 0.
        m_distance = room - std::min(0.0f, room - length);
    } else if (length > room) {
        constexpr float kGap = 10;
        const float top = length * (1 - pivotOffset(label->pivot).y);  // from the label's position to its upper edge
        m_from = isUp ? -room / 2 - top : room / 2 + kGap;
        m_distance = isUp ? length + room : m_from - (home - length);
        // Makes the first round start at home: from 110 with home at 0, 110 already counts as
        // covered.
        if (way != Way::Up) m_covered = std::abs(m_from - home);
    }
    MoveTo(IsRolling() ? PlaceNow() : home);
}

void RollingText::lateUpdate() {
    if (m_begins || label->text != m_text) return Begin();
    if (!IsRolling()) return;
    constexpr float kRest = 2;
    const auto passed = static_cast<float>(frame().delta);
    if (m_waited < rest) {
        m_waited += passed;
        return;
    }
    if (m_covered < m_distance) {
        m_covered += speed * passed;
    } else {
        m_rested += passed;
    }
    const bool rests = way == Way::LeftToItsEnd && m_rested < kRest;
    if (m_covered >= m_distance && !rests) m_covered = m_rested = 0;
    MoveTo(PlaceNow());
}

static const Named<RollingText> s_named;

}  // namespace game
