/*
 * Asks for the price and time reductions and shows a single value with its icon, the group with
 * both, or nothing, depending on which of the two strings are empty.
 */
#include "ui/controls/EventDiscount.h"

#include "data/shown/LocalizedSprite.h"
#include "model/events/MissionEventManager.h"
#include "ui/controls/Controls.h"

namespace game {

void EventDiscount::Show(std::uint64_t target, std::uint64_t priceEffect, std::uint64_t timeEffect,
                         std::string_view priceIcon) const {
    const std::string price = MissionEventManager::CalcPriceDiscountEventValue(target, priceEffect);
    const std::string time = MissionEventManager::CalcPriceDiscountEventValue(target, timeEffect);
    const bool isSingle = price.empty() != time.empty();
    game::Show(lblValue, isSingle);
    game::Show(sprIcon, isSingle);
    game::Show(goBoth, !price.empty() && !time.empty());
    // With a time reduction alone, the single label and icon switch to the time, and priceIcon
    // isn't used.
    lblValue->text = price.empty() ? time : price;
    lblConsume->text = price;
    lblTime->text = time;
    Util::SpriteTo(sprIcon, price.empty() ? "SPR_ACCELERATION_TIME" : priceIcon);
}

}  // namespace game
