/*
 * Keeps the lock's state around a purchase and runs its break: draw without the cover, wait, light
 * up the rows in view, draw unlocked.
 */
#include "ui/shop/PassLock.h"

#include "ui/controls/Controls.h"
#include "ui/shop/PassTierRow.h"

namespace game {

void PassLock::Show(bool isBought) const {
    game::Show(cover, !isBought || m_state == State::Whole);
}
void PassLock::Reset() {
    m_state = State::AsBought;
    effect.Show("");
}
Routine PassLock::Break(Breaking how) {
    effect.Show(how.effect);
    m_state = State::Broken;
    how.draw();
    co_await seconds(how.seconds);
    for (const int row : how.list->GetItemsInViewport()) {
        if (auto* const tier = how.list->GetSheetBlockHandler<PassTierRow>(row))
            tier->unlockEffect.Show("FX_UI_PASS_NEWBIE_UNLOCK_ITEMSLOT");
    }
    // Must precede the last draw, since IsOpenFor holds only in this state.
    m_state = State::AsBought;
    how.draw();
}

}  // namespace game
