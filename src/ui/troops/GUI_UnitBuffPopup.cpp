/*
 * Draws the sockets of one unit category with the price of new buffs, lets the player pay, sends
 * the request and plays an effect when the server's answer arrives. The category comes from the
 * unit in the parameter. While the effect runs, m_isPlaying keeps the button unusable, so the
 * effect's routine redraws the popup both after setting the flag and after clearing it.
 */
#include "ui/troops/GUI_UnitBuffPopup.h"

#include "core/scene/AnimatorExtension.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_UNIT_SOCKET_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/troops/UnitFigures.h"
#include "model/troops/UnitSocketContainer.h"
#include "net/proto/GS_UNIT.h"
#include "requests/Troops.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {

void GUI_UnitBuffPopup::OnBuilt() {
    using Me = GUI_UnitBuffPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_UNIT_SOCKET});
    costs.Bind(*this, [this] { return Param(m_param); }, {DisplayID<GUI_UnitProductWindow>()});
    costs.tellsLack = true;
    costs.windowBelow = [this] { return GUI_UnitProductWindow::WayTo(Units(), m_param.unit); };
    BindControlEvent(btn_Change, &Me::OnClickChange);
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_UNIT_SOCKET);
    ReceivePacket(&Me::OnChanged);
}
// Resets what an effect that was cut short could leave behind. A unit without a category has no
// sockets to show, so the popup closes again.
void GUI_UnitBuffPopup::OnOpened(const Param&) {
    m_isPlaying = false;
    ShowEffects(false);
    if (Units() == EnumCategory::NoneCategory) Close();
}

void GUI_UnitBuffPopup::ShowAll() {
    ShowSockets(lst_Socket, Units());
    std::vector<Need> rows;
    // Without a row for the current grade the list of costs stays empty.
    const auto* const grade = COMMON_UNIT_SOCKET_INFO::Instance().GetGRADETABLE(Util::GetSocketGrade(Units()));
    for (const ObjID& cost : grade ? grade->Consumptions : List<ObjID>()) rows.push_back(NeedOfAmount(cost));
    costs.Show(std::move(rows));
    SetUsable(btn_Change, costs.Met() && !m_isPlaying);
}
void GUI_UnitBuffPopup::ShowEffects(bool shown) {
    for (SocketSlot& slot : lst_Socket) Show(slot.go_Effect, shown && slot.IsOpen());
}

void GUI_UnitBuffPopup::OnClickChange() {
    // With no open socket there is no buff to exchange, so the tap does nothing.
    if (User::UnitSocketContainer().GetOpenSlotCount(Units()) < 1) return;
    // The answer also changes what the next time costs. Until then, a tap only brings back the screen of the first one.
    if (IsAsking<proto::GS_UNIT_SOCKET_CHANGE_ACK>()) return Change();
    AskToPay(PaidWith::Resources, Util::Text("COMMON_SOCKET_BUFF_INFORMATION_POPUP"), &GUI_UnitBuffPopup::Change);
}
void GUI_UnitBuffPopup::Change() {
    AskOnce<proto::GS_UNIT_SOCKET_CHANGE_ACK>(SendHandle::SendGS_UNIT_SOCKET_CHANGE_REQ,
                                              static_cast<std::int32_t>(Units()));
}
void GUI_UnitBuffPopup::OnChanged(const proto::GS_UNIT_SOCKET_CHANGE_ACK&) {
    // A new answer restarts the effect instead of letting two run side by side and clear each
    // other's flag.
    m_change.stop();
    m_change = run(PlayChange());
}
Routine GUI_UnitBuffPopup::PlayChange() {
    m_isPlaying = true;
    ShowAll();
    ShowEffects(true);
    // Plays the last of the animator's clips, or "change" if it lists none.
    co_await Play(ani_Effect, ani_Effect->clips.empty() ? "change" : ani_Effect->clips.rbegin()->first);
    ShowEffects(false);
    m_isPlaying = false;
    ShowAll();
}

static const Named<GUI_UnitBuffPopup> s_named;

}  // namespace game
