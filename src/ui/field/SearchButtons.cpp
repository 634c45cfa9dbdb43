/*
 * Wires two buttons to one search callback and shows the one that fits what the player holds. The
 * point button searches directly, while the gold button first compares the player's gold with the
 * price.
 */
#include "ui/field/SearchButtons.h"

#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/messages/MessageBox.h"

namespace game {

void SearchButtons::Bind(GUIDisplay& window, std::function<void()> search, std::function<Param()> wayBack) {
    Listen(window, withPoint, search);
    // The lambda keeps a reference to the window, which must outlive the listener. wayBack runs
    // only when gold falls short, at the click, so it can describe the window's state at that
    // moment.
    Listen(window, withGold, [&window, search, wayBack] {
        constexpr EnumResourcePoint kGold = EnumResourcePoint::Gold;
        if (User::ResourcePointContainer().IsEnough(kGold, COMMON_CONST_INFO::GOLD_PER_SEARCH)) return search();
        MessageBox::ShowGotoResourceRequirement(kGold, {}, {{window.PrefabID(), wayBack()}});
    });
}
void SearchButtons::Show(bool isFree) const {
    const bool hasPoint = isFree || User::ResourcePointContainer().GetAmount(kPoint) > 0;
    game::Show(withPoint, hasPoint);
    game::Show(withGold, !hasPoint);
    ShowCost(price, COMMON_CONST_INFO::GOLD_PER_SEARCH, EnumResourcePoint::Gold);
}

}  // namespace game
