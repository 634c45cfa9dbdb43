/*
 * Shows how many units of one kind are in squads and how many are waiting, and offers two ways on.
 * Dismissing opens GUI_BuildinginfoPopup in its dismissing mode, on top of this popup; advancing
 * opens GUI_UnitMixPopup. Nothing is requested here, as both buttons just pass the unit or its
 * kind along.
 */
#include "ui/troops/GUI_BuildinginfoSelectPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/troops/UnitOrder.h"
#include "ui/troops/GUI_BuildinginfoPopup.h"
#include "ui/troops/GUI_UnitMixPopup.h"

namespace game {
void GUI_BuildinginfoSelectPopup::OnBuilt() {
    using Me = GUI_BuildinginfoSelectPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_UNIT, ID::DATA_BASE_INFO_BUILDING});
    BindControlEvent(btnKick, &Me::OnClickKick);
    BindControlEvent(btnAdvancement, &Me::OnClickAdvance);
}
void GUI_BuildinginfoSelectPopup::OnOpened(const Param&) {
    if (m_param.unit.IsEmpty()) Close();
}

// The next kind is the one numbered one higher: for kind 12, the products must include 13. They
// are read from the factory's final step, not its present one. Without a factory or that row the
// answer is false, which disables the advance button.
static bool HasNextKind(const ObjID& unit) {
    const auto factory = User::BuildingContainer().FindBuilding(UnitOrder::FactoryOf(unit.Category()));
    const BuildingRow* const last = factory ? factory->GetFinalStepQDT() : nullptr;
    return last &&
           std::ranges::any_of(last->Products, [&](const ObjID& product) { return product.KIND() == unit.KIND() + 1; });
}
void GUI_BuildinginfoSelectPopup::ShowAll() {
    const UnitStock stock = StockOf(m_param.unit);
    panel->Show(m_param.unit);
    lblKickButton->text = Util::Text(DismissKey(m_param.unit.Category()));
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    lblPossesionValue->text =
        Util::TextFormat("COMMON_UNIT_UPGRADE_UNIT_COUNT", amount(stock.inSquads), amount(stock.waiting));
    SetUsable(btnAdvancement, HasNextKind(m_param.unit));
}
void GUI_BuildinginfoSelectPopup::OnClickKick() {
    Open<GUI_BuildinginfoPopup>({.unit = m_param.unit, .dismisses = true});
}
void GUI_BuildinginfoSelectPopup::OnClickAdvance() {
    // The mix popup takes the storage room, not the factory, so the category is first mapped to
    // its factory and then to that factory's storage.
    Open<GUI_UnitMixPopup>({.buildingKind = UnitOrder::RoomOf(UnitOrder::FactoryOf(m_param.unit.Category())).storage,
                            .kind = static_cast<std::int64_t>(m_param.unit.KIND())});
}

static const Named<GUI_BuildinginfoSelectPopup> s_named;

}  // namespace game
