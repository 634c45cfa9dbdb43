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
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {

using Popup = GUI_UnitBuffPopup;

void Popup::OnBuilt() {
    TakeParam(m_param);
    costs.Bind(*this, [this] { return Param(m_param); }, {DisplayID<GUI_UnitProductWindow>()});
    costs.tellsLack = true;
    costs.windowBelow = [this] { return GUI_UnitProductWindow::WayTo(Units(), m_param.unit); };
    BindControlEvent(btn_Change, &Popup::OnClickChange);
    BindControlEvent(btn_Help, &Popup::OnClickHelp);
    RefreshOn({GameEvent::ID::DATA_BASE_INFO_RESOURCEPOINT, GameEvent::ID::DATA_BASE_INFO_ITEM,
               GameEvent::ID::DATA_BASE_INFO_UNIT_SOCKET},
              &Popup::ShowAll);
    ReceivePacket(&Popup::OnChanged);
}
void Popup::OnOpened(const Param&) {
    m_isPlaying = false;
    ShowEffects(false);
    if (Units() == EnumCategory::NoneCategory) Close();
}
void Popup::OnRefreshed(const Param&, bool) {
    ShowAll();
}

void Popup::ShowAll() {
    ShowSockets(lst_Socket, Units());
    std::vector<Need> rows;
    const auto* const grade = COMMON_UNIT_SOCKET_INFO::Instance().GetGRADETABLE(Util::GetSocketGrade(Units()));
    for (const ObjID& cost : grade ? grade->Consumptions : List<ObjID>()) rows.push_back(NeedOfCost(cost));
    costs.Show(std::move(rows));
    SetUsable(btn_Change, costs.Met() && !m_isPlaying);
}
void Popup::ShowEffects(bool shown) {
    for (SocketSlot& slot : lst_Socket) Show(slot.go_Effect, shown && slot.IsOpen());
}

void Popup::OnClickChange() {
    if (User::UnitSocketContainer().GetOpenSlotCount(Units()) < 1) return;
    MessageBox::ShowCheckbox({.title = Util::Text("COMMON_UI_BUTTON_OK"),
                              .message = Util::Text("COMMON_SOCKET_BUFF_INFORMATION_POPUP"),
                              .CheckBoxText = Util::Text("SHOP_GEM_BILLING_CHECK_PASS"),
                              .PlayerPrefsKey = std::string(GUI_CheckMsgbox::USE_RESOURCE),
                              .CheckTimer = true},
                             {this, &Popup::OnConfirmed});
}
void Popup::OnConfirmed(const MessageBox::Feedback& answer) {
    if (!answer.Yes() || !IsOpened()) return;
    AskOnce<proto::GS_UNIT_SOCKET_CHANGE_ACK>(SendHandle::SendGS_UNIT_SOCKET_CHANGE_REQ,
                                              static_cast<std::int32_t>(Units()));
}
void Popup::OnChanged(const proto::GS_UNIT_SOCKET_CHANGE_ACK&) {
    m_change.stop();
    m_change = run(PlayChange());
}
Routine Popup::PlayChange() {
    m_isPlaying = true;
    ShowAll();
    ShowEffects(true);
    co_await Play(ani_Effect, ani_Effect->clips.empty() ? "change" : ani_Effect->clips.rbegin()->first);
    ShowEffects(false);
    m_isPlaying = false;
    ShowAll();
}
void Popup::OnClickHelp() {
    GUI_HelpInfoPopup::Open(CLIENT_HELP_POPUP_INFO::KIND_UNIT_SOCKET);
}

static const Named<GUI_UnitBuffPopup> s_named;

}  // namespace game
