/*
 * Shows how many units of one category the player has, against the room for them, with a card for
 * each kind. The category and the factory are both worked out from the building kind in m_param,
 * so the methods ask Units() and Factory() instead of keeping copies. ShowAll gathers the stock
 * and the squads' units into rows and totals, and Block draws each row. Clicks on cards and
 * buttons lead on to other windows.
 */
#include "ui/troops/GUI_BuildinginfoWindow22.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitOrder.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/troops/GUI_BuildinginfoPopup.h"
#include "ui/troops/GUI_BuildinginfoSelectPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/UnitsAtHome.h"
#include "world/camera/TerritoryFocus.h"

namespace game {

// The camera jumps there at once, because the next window covers the view.
static constexpr TerritoryFocus kAtOnce{.showHUD = false, .setTargetPos = false};

EnumCategory GUI_BuildinginfoWindow22::Units() const {
    return UnitOrder::UnitsIn(m_param.buildingKind);
}
eBuildingKind GUI_BuildinginfoWindow22::Factory() const {
    return UnitOrder::FactoryOf(Units());
}
std::string GUI_BuildinginfoWindow22::MainTitle() const {
    return HousingText(Units(), "02");
}
void GUI_BuildinginfoWindow22::OnBuilt() {
    using Me = GUI_BuildinginfoWindow22;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_UNIT, ID::DATA_BASE_INFO_SQUAD});
    BindSheetEvent(sheetUnit, eSheetEvent::ItemClicked, &Me::OnClickUnit);
    BindControlEvent(btnSquadEdit, &Me::OnClickSquads);
    BindControlEvent(btnProduceUnit, &Me::OnClickProduce);
}
void GUI_BuildinginfoWindow22::OnOpened(const Param& param) {
    // A building that houses no units has nothing to list, so the window closes before the title
    // bar is opened for it.
    if (Units() == EnumCategory::NoneCategory) return Close();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
}
void GUI_BuildinginfoWindow22::OnRefreshed(const Param&, bool) {
    const ObjID target(Units(), m_param.targetUnitKind);
    // std::exchange clears the flag at the first refresh, even if the player has none of the unit,
    // so later refreshes don't open the popup again.
    if (std::exchange(m_param.isOpened, false) && StockOf(target).All() > 0) {
        Open<GUI_BuildinginfoSelectPopup>({.unit = target});
    }
}

void GUI_BuildinginfoWindow22::ShowAll() {
    const auto factory = User::BuildingContainer().FindBuilding(Factory());
    // The final step also names products that the factory can't make yet, which is how locked
    // kinds get a card. Without a factory the list stays empty, but units in squads are still
    // counted below.
    const BuildingRow* const last = factory ? factory->GetFinalStepQDT() : nullptr;
    std::int64_t waiting = 0, inSquads = 0;
    std::vector<ItemData> rows;
    for (const ObjID& product : last ? last->Products : List<ObjID>()) {
        const ObjID unit(Units(), product.KIND());
        const UnitStock stock = StockOf(unit);
        waiting += stock.waiting;
        rows.push_back({unit, stock.All(), stock.isOpen});
    }
    sheetUnit->ShowItems<Block>(std::move(rows), &ItemData::unit);
    for (const auto& [id, squad] : User::SquadContainer().Repository()) inSquads += squad->GetCount(Units());

    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    // With 30 units waiting and 90 in squads, 120 are owned. If the capacity is 100, the count is
    // coloured as too high and the bar gets 1.2.
    const std::int64_t owned = waiting + inSquads, capacity = UnitOrder::RoomOf(Factory()).capacity;
    lblInfoTitle->text = MainTitle();
    lblPossesion->text = HousingText(Units(), "03");
    lblSquadUnit->text = HousingText(Units(), "04");
    lblWaiting->text = HousingText(Units(), "05");
    lblProduceUnit->text = Util::Text(Units() == EnumCategory::Soldier   ? "COMMON_UI_BUTTON_TROOPS_TRAINING"
                                      : Units() == EnumCategory::Vehicle ? "COMMON_UI_BUTTON_VEHICLE_PRODUCT"
                                                                         : "COMMON_UI_BUTTON_AIRCRAFT_PRODUCT");
    lblPossesionValue->text =
        (owned > capacity ? "[D7433E]" + amount(owned) + "[-]" : amount(owned)) + " / " + amount(capacity);
    lblSquadUnitValue->text = amount(inSquads);
    lblWaitingValue->text = amount(waiting);
    // The check keeps a capacity of 0 from being a divisor; the bar is empty then.
    prgPossesion->value = capacity > 0 ? static_cast<float>(owned) / static_cast<float>(capacity) : 0;
}
void GUI_BuildinginfoWindow22::Block::OnUpdatedBlock(const ItemData& item) {
    GUI_UnitSlot& card = unitSlot->Show(item.unit, {.count = item.owned});
    // Units that are owned although the factory can't make them yet keep a normal card, because
    // the player can still open them.
    const bool isLocked = !item.isOpen && item.owned == 0;
    card.SetDimmed(isLocked);
    card.SetGrayScale(isLocked);
    if (item.isOpen && item.owned == 0) card.SetCountColor(FONT_COLOR::GRAY_1);
}

void GUI_BuildinginfoWindow22::OnClickUnit(ItemData& item) {
    // Only owned units have something to dismiss or improve; the others get the popup that just
    // needs the kind.
    if (item.owned > 0) {
        Open<GUI_BuildinginfoSelectPopup>({.unit = item.unit});
    } else {
        Open<GUI_BuildinginfoPopup>({.unit = item.unit});
    }
}
void GUI_BuildinginfoWindow22::OnClickSquads() {
    Close();
    Open<GUI_HeroCampWindow2>();
    Util::MovToTerritoryBuildingPosition(eBuildingKind::HEROCAMP, kAtOnce);
}
void GUI_BuildinginfoWindow22::OnClickProduce() {
    // Read before Close(), so that the steps after it don't depend on this window's parameter.
    const eBuildingKind factory = Factory();
    Close();
    Open<GUI_UnitProductWindow>({.buildingKind = factory});
    Util::MovToTerritoryBuildingPosition(factory, kAtOnce);
}

static const Named<GUI_BuildinginfoWindow22> s_named;

}  // namespace game
