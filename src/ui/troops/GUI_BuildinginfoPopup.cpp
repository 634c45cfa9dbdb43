/*
 * Runs one popup in two modes, chosen by `dismisses` in its parameter. In the first, the button
 * leads to the factory of the unit's category, or a text gives the level needed while the kind
 * isn't open. In the second, a selector picks a number, the button sends the request, and the
 * popup stays until the answer arrives and closes it.
 */
#include "ui/troops/GUI_BuildinginfoPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/troops/UnitOrder.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_BuildinginfoSelectPopup.h"
#include "ui/troops/GUI_BuildinginfoWindow22.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/camera/TerritoryFocus.h"

namespace game {
void GUI_BuildinginfoPopup::OnBuilt() {
    using Me = GUI_BuildinginfoPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_UNIT, ID::DATA_BASE_INFO_BUILDING});
    count.Bind(this, &Me::OnCount);
    BindControlEvent(btnProduce, &Me::OnClickProduce);
    ReceiveAnswer(&Me::OnDismissed);
}
void GUI_BuildinginfoPopup::OnOpened(const Param&) {
    if (m_param.unit.IsEmpty()) return Close();
    count.Select(1);
}

void GUI_BuildinginfoPopup::ShowAll() {
    const EnumCategory units = m_param.unit.Category();
    const UnitStock stock = StockOf(m_param.unit);
    panel->Show(m_param.unit);
    lblPossesion->text =
        Util::TextFormat(HousingKey(units, "09"), Util::MakeAmountString(stock.waiting, {.fullset = true}));
    lblInfo->text = Util::TextFormat(HousingKey(units, "06"), stock.openLevel);
    lblProduce->text = Util::Text(m_param.dismisses                ? DismissKey(units)
                                  : units == EnumCategory::Soldier ? "COMMON_UI_BUTTON_RECRUIT"
                                                                   : "COMMON_UI_BUTTON_CREATE");
    // The slider depends on all units of the kind, but the button only on the waiting ones. With
    // All() at 5 and waiting at 0, the slider is shown and the button can't be used.
    Show(goSlider, m_param.dismisses && stock.All() > 0);
    Show(goInfo, !m_param.dismisses && !stock.isOpen);
    Show(btnProduce, m_param.dismisses || stock.isOpen);
    SetUsable(btnProduce, !m_param.dismisses || stock.waiting > 0);
    count.SetRange(1, stock.waiting);
}
void GUI_BuildinginfoPopup::OnCount(std::int64_t chosen) {
    lblSliderCount->text = Util::MakeAmountString(chosen, {.fullset = true});
}

void GUI_BuildinginfoPopup::OnClickProduce() {
    if (!m_param.dismisses) return GoToFactory();
    if (count.Count() > 0 && AskOnce<proto::GS_BUILDING_FIRE_ACK>(SendHandle::SendGS_BUILDING_FIRE_REQ, m_param.unit,
                                                                  static_cast<std::int32_t>(count.Count()))) {
        // Kept apart from the selector, whose count can change before the answer comes; the toast
        // in OnDismissed then still names the number sent. It is stored only if AskOnce returns
        // true.
        m_asked = count.Count();
    }
}
void GUI_BuildinginfoPopup::GoToFactory() {
    const eBuildingKind factory = UnitOrder::FactoryOf(m_param.unit.Category());
    const auto kind = static_cast<std::int64_t>(m_param.unit.KIND());
    // The list window goes into the history, with the room and kind it needs as parameter, only if
    // it is open now. This has to come before CloseDisplay below, after which IsOpened could no
    // longer tell.
    const auto* const list = GuiScene()->GetDisplay<GUI_BuildinginfoWindow22>();
    if (list && list->IsOpened()) {
        HistoryManager::Instance().Push_History(
            DisplayID<GUI_BuildinginfoWindow22>(),
            GUI_BuildinginfoWindow22::PARAM{UnitOrder::RoomOf(factory).storage, kind});
    }
    Open<GUI_UnitProductWindow>({.buildingKind = factory, .selectItemKind = kind});
    Util::MovToTerritoryBuildingPosition(factory, {.showHUD = false});
    GuiScene()->CloseDisplay<GUI_BuildinginfoWindow22>();
    GuiScene()->CloseDisplay<GUI_BuildinginfoSelectPopup>();
    Close();
}
void GUI_BuildinginfoPopup::OnDismissed(const proto::GS_BUILDING_FIRE_ACK&) {
    ToastMessage::Show(
        Util::TextFormat(HousingKey(m_param.unit.Category(), "12"), Util::GetNameFrom(m_param.unit), m_asked));
    // The selection popup opens this one for dismissing, so both close once the units are gone.
    GuiScene()->CloseDisplay<GUI_BuildinginfoSelectPopup>();
    Close();
}

static const Named<GUI_BuildinginfoPopup> s_named;

}  // namespace game
