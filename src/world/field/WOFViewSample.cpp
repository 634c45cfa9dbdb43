/*
 * Opens menu 1 of the object's category at a touch, without the check and the sound of TakeClick,
 * and answers the information order itself with a popup.
 */
#include "world/field/WOFViewSample.h"

#include "core/Enums.h"
#include "engine/Named.h"
#include "ui/field/GUI_ResourceFieldinfoPopup.h"

namespace game {

void WOFViewSample::OnClick() {
    OpenMenu(static_cast<std::int64_t>(OID().Category()), 1);
}
void WOFViewSample::OnOrder(eWorldObjectOrder order) {
    if (order == eWorldObjectOrder::FieldInformatoin) GUI_ResourceFieldinfoPopup::OpenFor(OID());
}

static const Named<WOFViewSample> s_named;

}  // namespace game
