/*
 * Shows which players of this server will invade, and lets the owner of the list change it. The
 * window asks the server for the roles and the list, then draws rows copied from the manager's
 * shared container. The owner flag comes with the list's answer, is kept here, and decides which
 * buttons can be used and which rows can be removed. A change passes its checks first and then
 * goes out as a request; the handlers never edit the rows themselves. Sorting touches only the
 * copies, which are built anew for each draw.
 */
#include "ui/battles/GUI_ServerInvasionWindow.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/player/RoleManager.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_ROLE.h"
#include "net/proto/GS_SERVER.h"
#include "requests/Battles.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_UserSearchPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

static const ServerInvasionManager& Invasion() {
    return ServerInvasionManager::Instance();
}

std::string GUI_ServerInvasionWindow::MainTitle() const {
    return Util::Text("COMMON_SERVER_INVASION_PLAYER_SETTING");
}
void GUI_ServerInvasionWindow::OnBuilt() {
    using Me = GUI_ServerInvasionWindow;
    Asks(&Me::AskForInvaders);
    Draws(&Me::ShowChief, {ID::DATA_BASE_INFO_ROLE});
    // The rows are copies, so without these events they would go on showing the users as they were
    // at the last draw.
    Draws(&Me::ShowUsers, {ID::DATA_BASE_INFO_SERVER_INVASION_USER, ID::UI_SERVER_INVASION_USER_DELETE});
    Draws(&Me::ShowButtons);
    for (const auto* const button : {&m_btnAllClear, &m_btnAutoMakeUp, &m_btnAddUser}) {
        (*button)->allowOnClickEventWhenDisabled = true;  // a tap then tells why
    }
    // Clearing and automatic filling share one handler and one request; the bound flag tells them
    // apart, true for clearing.
    BindControlEvent(m_btnAllClear, &Me::OnClickFill, true);
    BindControlEvent(m_btnAutoMakeUp, &Me::OnClickFill, false);
    BindControlEvent(m_btnAddUser, &Me::OnClickAdd);
    BindControlEvent(m_btnSort, &Me::OnClickSort);
    BindSheetEvent(m_sheetUser, eSheetEvent::ItemNotify, &Me::OnClickRemove);
    BindSheetEvent(m_sheetSort, eSheetEvent::ItemClicked, &Me::OnSort);
    ReceivePacket(&Me::OnList);
}
void GUI_ServerInvasionWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .baseParam = param,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_INVASION_USER});
    // The list of orders starts hidden. OnClickSort reads this state to tell opening from closing.
    Show(m_sheetSort, false);
}
void GUI_ServerInvasionWindow::AskForInvaders() {
    AskOnce<proto::GS_ROLE_INFO_LIST_ACK>(SendHandle::SendGS_ROLE_INFO_LIST_REQ);
    AskOnce<proto::GS_SERVER_INVASION_USER_LIST_ACK>(SendHandle::SendGS_SERVER_INVASION_USER_LIST_REQ);
}
void GUI_ServerInvasionWindow::OnList(const proto::GS_SERVER_INVASION_USER_LIST_ACK& answer) {
    m_isOwner = answer.IsOwner();
    // The rows and the buttons both take their state from m_isOwner, so both have to be drawn
    // again once it is set.
    ShowUsers();
    ShowButtons();
}

void GUI_ServerInvasionWindow::ShowChief() {
    const auto role = Global::RoleManager().FindRoleByKIND(COMMON_ROLE_INFO::SERVER_GENERAL_KIND);
    // As long as the general's role isn't found, the slot keeps what it showed before.
    if (!role) return;
    Util::SetPortraitRound(m_chiefSlot->sprChief, m_chiefSlot->customPortrait, role->PortraitID);
    m_chiefSlot->lblName->text = Util::MakeTextNameTagOnly(role->UserName);
    m_chiefSlot->lblLV->text = role->UserLevel;
    m_chiefSlot->lblPower->text = role->BattlePower;
    m_chiefSlot->lblGuild->text = role->GuildNick;
}
void GUI_ServerInvasionWindow::ShowUsers() {
    std::vector<Invader> rows;
    for (const auto& [id, user] : Invasion().InvasionUserContainer->Repository()) {
        // Users from other home servers are skipped here, so they don't count in the capacity
        // label either.
        if (user->nHomeServerID != RuntimeData::HomeServerID) continue;
        rows.push_back(
            {id, user->strName, user->strGuildNick, user->nLV, user->nBattlePower, user->nImageID, m_isOwner});
    }
    // An unset order equals none of the three, so the rows then keep the container's order. Levels
    // and powers run from high to low, names upward. The sort is stable: levels 30, 50, 30 become
    // 50, 30, 30, with the two 30s in the order the container gave them.
    if (m_order == SortType::LEVEL) std::ranges::stable_sort(rows, std::greater(), &Invader::level);
    if (m_order == SortType::POWER) std::ranges::stable_sort(rows, std::greater(), &Invader::battlePower);
    if (m_order == SortType::STRING) std::ranges::stable_sort(rows, {}, &Invader::name);
    m_lblCapacity->text =
        std::to_string(rows.size()) + "/" + std::to_string(COMMON_SERVER_MATCH_INFO::SERVER_INVASION_USER_CAPACITY);
    // The rows are moved away here, so their number has to be read before this call.
    m_sheetUser->ShowItems<UserBlock>(std::move(rows), &Invader::id);
}
void GUI_ServerInvasionWindow::ShowButtons() {
    for (UIButtonEx* const button : {m_btnAllClear.get(), m_btnAutoMakeUp.get(), m_btnAddUser.get()}) {
        SetUsable(button, m_isOwner);
    }
}
void GUI_ServerInvasionWindow::UserBlock::OnUpdatedBlock(const Invader& user) {
    Util::SetPortraitRound(sprPortrait, customPortrait, user.portrait);
    lblName->text = Util::MakeTextNameTagOnly(user.name);
    lblLV->text = std::to_string(user.level);
    lblPower->text = Util::MakeAmountString(user.battlePower, {.fullset = true});
    lblGuild->text = user.guildNick;
    Show(btnDelete, user.canRemove);
}

// Changing the list

static bool Refuse(std::string_view textKey) {
    // The result is always false, so a check can end in "|| Refuse(...)" and show the toast only
    // when it has failed.
    ToastMessage::Show(Util::Text(textKey));
    return false;
}
static bool IsStillOpen() {
    return Invasion().CanRegistInvasionUser() || Refuse("COMMON_SERVER_INVASION_PLAYER_ADD_ERROR");
}
bool GUI_ServerInvasionWindow::MayChange() const {
    // The first check that fails decides the answer. On an away server that happens without a
    // toast, before ownership is looked at.
    if (RuntimeData::IsInAwayServer()) return false;
    if (!m_isOwner) return Refuse("COMMON_SERVER_INVASION_PLAYER_ADD_ERROR_03");
    return IsStillOpen();
}
void GUI_ServerInvasionWindow::OnClickFill(bool clear) {
    if (!MayChange()) return;
    AskOnce<proto::GS_SERVER_INVASION_USER_LIST_AUTO_ACK>(SendHandle::SendGS_SERVER_INVASION_USER_LIST_AUTO_REQ, clear);
}
void GUI_ServerInvasionWindow::OnClickAdd() {
    // The count is that of the rows ShowUsers last put into the sheet. With a full list the click
    // ends here without a toast.
    if (!MayChange() || m_sheetUser->ItemCount() >= COMMON_SERVER_MATCH_INFO::SERVER_INVASION_USER_CAPACITY) return;
    Open<GUI_UserSearchPopup>({.onChosen = {this, &GUI_ServerInvasionWindow::OnChosen}, .canFindSelf = true});
}
void GUI_ServerInvasionWindow::OnChosen(const FoundUser& user) {
    // This looks into the whole container and not just the visible rows, so a user whom the home
    // server filter hides is refused as well. The registration is tested once more below, because
    // it may have closed while the search popup was open.
    if (Invasion().InvasionUserContainer->Contains(user.id)) {
        Refuse("COMMON_SERVER_INVASION_PLAYER_ADD_ERROR_02");
    } else if (IsStillOpen()) {
        Ask(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_SERVER_INVASION_POPUP_PLAYER_SET"),
            &GUI_ServerInvasionWindow::Add, user.id);
    }
}
void GUI_ServerInvasionWindow::Add(std::uint64_t user) {
    // The cast keeps all 64 bits of the id; one above the signed range becomes a negative number
    // and isn't cut off.
    AskOnce<proto::GS_SERVER_INVASION_USER_INCLUDE_ACK>(SendHandle::SendGS_SERVER_INVASION_USER_INCLUDE_REQ,
                                                        static_cast<std::int64_t>(user));
}
void GUI_ServerInvasionWindow::OnClickRemove(Invader& user) {
    if (!IsStillOpen() || !user.canRemove) return;
    AskOnceFor<proto::GS_SERVER_INVASION_USER_EXCLUDE_ACK>(user.id, SendHandle::SendGS_SERVER_INVASION_USER_EXCLUDE_REQ,
                                                           static_cast<std::int64_t>(user.id));
}

// Sorting

void GUI_ServerInvasionWindow::OnClickSort() {
    // One button both opens and closes the list, so the state must be read before Show changes it.
    const bool opens = !m_sheetSort->active();
    Show(m_sheetSort, opens);
    if (!opens) return;
    std::vector<Sorting> orders;
    for (const SortType type : {SortType::LEVEL, SortType::POWER, SortType::STRING}) {
        // The entries are rebuilt at each opening, so the mark follows m_order. While that is
        // unset, no entry is marked.
        orders.push_back({type, type == m_order});
    }
    m_sheetSort->SetItems<SortBlock>(std::move(orders));
}
void GUI_ServerInvasionWindow::OnSort(Sorting& sorting) {
    m_order = sorting.type;
    Show(m_sheetSort, false);
    // The rows are built from the container again, so orders don't add up: after sorting by name
    // and then by level, equal levels stand in the container's order and not by name.
    ShowUsers();
}
void GUI_ServerInvasionWindow::SortBlock::OnUpdatedBlock(const Sorting& sorting) {
    // The enum's value is the index: LEVEL 0, POWER 1, STRING 2. A new order needs its name here
    // at the same position, or the lookup below reads the wrong entry or past the end.
    static constexpr std::string_view kNames[] = {"COMMON_UI_BUTTON_SORT_LEVEL", "COMMON_UI_BUTTON_SORT_POWER",
                                                  "COMMON_UI_BUTTON_SORT_NAME"};
    lblName->text = Util::Text(kNames[static_cast<int>(sorting.type)]);
    goSelected->setActive(sorting.isSelected);
}

static const Named<GUI_ServerInvasionWindow> s_named;

}  // namespace game
