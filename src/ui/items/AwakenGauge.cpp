/*
 * Show and ShowMax set the two labels and pass the filled part, from 0 to 1, to Fill, which moves
 * the bar and the arrow together.
 */
#include "ui/items/AwakenGauge.h"

#include <algorithm>

#include "data/shown/Amount.h"

namespace game {

AwakenGauge::AwakenGauge(const Names& names)
    : bar(names.bar), lblPoints(names.points), lblMost(names.most), arrow(names.arrow), end(names.end) {}

float AwakenGauge::PartOf(double points, std::int64_t most) {
    // 50 of 200 points give 0.25; without a positive maximum the bar counts as full.
    return most > 0 ? std::clamp(static_cast<float>(points / static_cast<double>(most)), 0.f, 1.f) : 1;
}
void AwakenGauge::Show(double points, std::int64_t most) {
    lblPoints->text = Util::WholeAmount(static_cast<std::int64_t>(points));
    lblMost->text = Util::WholeAmount(most);
    Fill(PartOf(points, most));
}
void AwakenGauge::ShowMax() {
    lblPoints->text = lblMost->text = "MAX";
    Fill(1);
}
void AwakenGauge::Fill(float part) {
    engine::Vec3 place = arrow->position();
    // Kept from the first call only, since later the arrow has already moved.
    if (!m_start) m_start = place.x;
    place.x = *m_start + part * (end->position().x - *m_start);
    arrow->setPosition(place);
    bar->value = part;
    goProgressFull->setActive(part >= 1);
}

}  // namespace game
