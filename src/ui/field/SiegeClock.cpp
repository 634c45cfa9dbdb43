/*
 * Finds the city anew on each call and stores nothing between calls, so the countdown moves only
 * as often as Show is called. Without a city or a siege both widgets are hidden and nothing is
 * written.
 */
#include "ui/field/SiegeClock.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "ui/controls/Controls.h"

namespace game {

void SiegeClock::Show(const ObjID& cityOrTower) const {
    const auto city = Util::FindCity(cityOrTower);
    const bool isKnown = city && city->HasSiegeWar();
    game::Show(label, isKnown);
    game::Show(bar, isKnown && city->IsDuringSiegeWar());
    if (!isKnown) return;
    if (city->IsDuringSiegeWar()) {
        // Clamped at zero, so a siege whose time has run out but which still counts as running
        // shows no negative time.
        const TimeSpan left = std::max(Util::GetSiegeWarRemainGameTime(*city), TimeSpan());
        label->text = Util::TextFormat("COMMON_UI_OCCUPATION_TIME_NOTICE",
                                       Util::TimeSpanToDigitalString(left, {.showHours = true}));
        // The bar is optional: a clock built with just a label skips it.
        if (bar) bar->value = Util::GetSiegeWarRunTimeRatio(*city);
    } else {
        const TimeSpan left = std::max(Util::GetNextSiegeWarRemainRealTime(*city), TimeSpan());
        label->text = Util::TextFormat("COMMON_OCCUPATION_NEXT_BATTLE_TIME", Util::TimeSpanToDigitalString(left));
    }
}

}  // namespace game
