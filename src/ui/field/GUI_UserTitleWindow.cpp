/*
 * Shows who holds the server's titles and leads the general through giving them and taking them
 * back. To give one, a click goes through Assign, the user search, OnChosen and a question to
 * Give; to take one back, it goes through Discharge and a question to TakeBack. Those last steps
 * just send a request: the rows change when new role data makes ShowChief and ShowTitles draw
 * again from the role manager. A tick of half a second keeps the countdowns running in between.
 * While the capital is destroyed, clicks are answered with a toast.
 */
#include "ui/field/GUI_UserTitleWindow.h"

#include "data/shown/BuffLines.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/player/RoleManager.h"
#include "net/proto/GS_ROLE.h"
#include "requests/Player.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_UserSearchPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

// What differs between the two tabs: the type of their titles and the texts for the speech, a
// vacant title, and the questions before giving and taking back.
struct TitlePage {
    EnumRoleType type;
    std::string_view speechKey, emptyKey, giveKey, takeBackKey;
};
// The index is the page number of the tabs and the index into sheet_RoleTabs, so the order and the
// number of entries must match both.
static constexpr TitlePage kPages[] = {
    {EnumRoleType::Appoint, "CITY_USERTITLE_APPOINTMENT_SPEECH", "CITY_USERTITLE_APPOINTMENT_SELECT_USER",
     "CITY_USERTITLE_APPOINTMENT_POPUP00", "CITY_USERTITLE_APPOINTMENT_POPUP01"},
    {EnumRoleType::Wanted, "CITY_USERTITLE_WANTED_SPEECH", "CITY_USERTITLE_WANTED_SELECT_USER",
     "CITY_USERTITLE_WANTED_POPUP00", "CITY_USERTITLE_WANTED_POPUP01"},
};
static const COMMON_ROLE_INFO::tagTABLE* RowOf(std::int64_t title) {
    return COMMON_ROLE_INFO::Instance().GetTABLE(title);
}
static const TitlePage* PageOf(std::int64_t title) {  // null for titles that this window doesn't give
    // The row is null for a title that the table doesn't know; the loop then matches no page.
    const auto* const row = RowOf(title);
    for (const TitlePage& page : kPages) {
        if (row && row->Type == page.type) return &page;
    }
    return nullptr;
}
static Ptr<const RoleObj> HeldRole(std::int64_t title) {  // null while nobody holds the title
    const auto role = Global::RoleManager().FindRoleByKIND(title);
    // A role can exist without a user. ShowLock relies on that: it reads the waiting time of a
    // vacant title from such a role.
    return role && role->AssignUser ? role : nullptr;
}
static GUI_UserTitleWindow::Holder HolderOf(const RoleObj& role) {
    return {role.UserName, role.UserLevel, role.GuildNick, role.BattlePower, role.PortraitID};
}
static std::string LeftText(TimeSpan left) {
    return Util::TimeSpanToDigitalString(left, {.absolutely = true, .showHours = true});
}

std::string GUI_UserTitleWindow::MainTitle() const {
    return Util::Text("CITY_USERTITLE_TITLE");
}
void GUI_UserTitleWindow::OnBuilt() {
    using Me = GUI_UserTitleWindow;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForTitles);
    // Field objects matter to both drawings because the state of the capital changes their texts.
    Draws(&Me::ShowChief, {ID::DATA_BASE_INFO_ROLE, ID::DATA_BASE_INFO_FIELD_OBJECT});
    Draws(&Me::ShowTitles, {ID::DATA_BASE_INFO_ROLE, ID::DATA_BASE_INFO_FIELD_OBJECT});
    pages.Bind(this, &Me::OnPage);
    // The sheets of both tabs share one handler; the kind in the clicked row is enough to find its
    // page again.
    for (const auto& sheet : sheet_RoleTabs) BindSheetEvent(sheet, eSheetEvent::ItemNotify, &Me::OnClickButton);
    Every(500ms, &Me::PassTime);
}
void GUI_UserTitleWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None, .baseParam = param});
}
void GUI_UserTitleWindow::AskForTitles() {
    AskOnce<proto::GS_ROLE_INFO_LIST_ACK>(SendHandle::SendGS_ROLE_INFO_LIST_REQ);
}
void GUI_UserTitleWindow::OnPage(int page) {
    lbl_Speech->text = Util::Text(kPages[page].speechKey);
}

Ptr<const FODCity> GUI_UserTitleWindow::LostCity() const {
    const auto city = Util::FindCity(m_param.city);
    // A city that can't be found gives null as well, so the window then behaves as if the capital
    // stood.
    return city && city->CityStatus == EnumCityStatus::Disabled ? city : nullptr;
}
void GUI_UserTitleWindow::ShowChief() {
    const auto role = HeldRole(COMMON_ROLE_INFO::SERVER_GENERAL_KIND);
    go_AssignUser->setActive(role != nullptr);
    Show(lbl_EmptyUser, !role);
    if (role) chief->Show(HolderOf(*role));
    // The usual text has to be set before ShowRestoring, which replaces it while the capital is
    // destroyed and otherwise leaves it alone. That is also how the usual text comes back after
    // the repair.
    lbl_EmptyUser->text = Util::Text("CITY_USERTITLE_NOOCCUPYING_DESC");
    ShowRestoring();
    if (const auto* const row = RowOf(COMMON_ROLE_INFO::SERVER_GENERAL_KIND)) {
        lbl_Title->text = Util::Text(row->NameKey);
        lbl_Buff->text = Util::GetRoleBuffText(row->BuffReward);
    }
}
void GUI_UserTitleWindow::ShowRestoring() {
    const auto city = LostCity();
    if (!city) return;
    lbl_EmptyUser->text = Util::Text("COMMON_SERVER_INVASION_RESTORING_CAPITAL") + " " +
                          Util::TimeSpanToDigitalString(Util::GetRepairRemainRealTime(*city), {.absolutely = true});
}
void GUI_UserTitleWindow::ShowTitles() {
    const bool isLost = LostCity() != nullptr;
    for (std::size_t page = 0; page < sheet_RoleTabs.size(); ++page) {
        std::vector<ItemData> rows;
        // The rows come from the table and not from the roles, so a title that nobody holds gets a
        // row too.
        for (const auto& row : COMMON_ROLE_INFO::Instance().GetKindOfType(static_cast<int>(kPages[page].type))) {
            const auto role = HeldRole(row.KIND);
            // A row holds copies of what is known now. The waiting time is left out, because
            // ShowLock looks it up anew at each tick.
            rows.push_back({.kind = row.KIND,
                            .title = Util::Text(row.NameKey),
                            .buffs = Util::GetRoleBuffText(row.BuffReward),
                            .emptyText = Util::Text(isLost ? "COMMON_SERVER_INVASION_DESTROY_CAPITAL_USERTITLE"
                                                           : kPages[page].emptyKey),
                            .holder = role ? std::optional(HolderOf(*role)) : std::nullopt,
                            .canGive = Global::RoleManager().IsServerChief(),
                            .isLost = isLost});
        }
        sheet_RoleTabs[page]->ShowItems<Block>(std::move(rows), &ItemData::kind);
    }
}
void GUI_UserTitleWindow::PassTime() {
    ShowRestoring();
    // The rows of the hidden tab aren't ticked.
    UISheet& sheet = *sheet_RoleTabs[static_cast<std::size_t>(pages.Selected())];
    for (const int title : sheet.GetItemsInViewport()) {
        if (auto* const block = sheet.GetSheetBlockHandler<Block>(title)) block->ShowLock();
    }
}

void GUI_UserTitleWindow::HolderView::Show(const Holder& holder) const {
    Util::SetPortraitRound(spr_Portrait, cp_Portrait, holder.portrait);
    lbl_UserName->text = Util::MakeTextNameTagOnly(holder.name);
    lbl_Level->text = holder.level;
    lbl_GuildNick->text = holder.guildNick;
    lbl_BattlePower->text = holder.battlePower;
}
void GUI_UserTitleWindow::Block::OnInitialized() {
    NotifyOnClick(btn_Assign, kAssign);
    NotifyOnClick(btn_Discharge, kDischarge);
}
void GUI_UserTitleWindow::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_Title->text = item.title;
    lbl_Buff->text = item.buffs;
    lbl_EmptyText->text = item.emptyText;
    go_AssigeUser->setActive(item.holder.has_value());
    go_Empty->setActive(!item.holder);
    if (item.holder) holder->Show(*item.holder);
    // The button lies inside go_AssigeUser, so it is hidden with that part when the title is
    // vacant and needs no check for a holder.
    Show(btn_Discharge, item.canGive);
    ShowLock();
}
void GUI_UserTitleWindow::Block::ShowLock() {
    const ItemData* const item = GetItemData();
    // The lock belongs to the part for vacant titles, which is hidden while there is a holder.
    if (!item || item->holder) return;
    // HeldRole would give null here, since the title has no holder, and the waiting time would be
    // lost.
    const auto role = Global::RoleManager().FindRoleByKIND(item->kind);
    // A title without a role has no waiting time and counts as unlocked.
    const TimeSpan left = role ? role->GetRenewalRemainGameTime() : TimeSpan();
    const bool isLocked = left > TimeSpan(), canAssign = item->canGive && !isLocked;
    ShowText(lbl_EmptyLock, isLocked ? LeftText(left) : "");
    SetUsable(btn_Assign, canAssign);
    Show(spr_AssignDimmed, !canAssign);
    // For the general, a title with 90 seconds left shows the countdown, a dimmed button and no
    // empty text; at zero the countdown goes and the text and button come back. With the capital
    // destroyed the text is shown in either case, as it then gives the reason.
    Show(lbl_EmptyText, canAssign || item->isLost);
}

// Giving titles

bool GUI_UserTitleWindow::RefuseWhileLost() const {
    if (LostCity()) ToastMessage::Show(Util::Text("COMMON_SERVER_INVASION_DESTROY_CAPITAL_USERTITLE"));
    return LostCity() != nullptr;
}
void GUI_UserTitleWindow::OnClickButton(ItemData& title, int button) {
    // The capital's state is looked up at the click and not taken from the row. The assign button
    // stays usable while the capital is destroyed, so that a click can bring up the toast.
    if (!RefuseWhileLost()) button == Block::kAssign ? Assign(title.kind) : Discharge(title.kind);
}
void GUI_UserTitleWindow::Assign(std::int64_t kind) {
    if (HeldRole(kind)) return;
    // The search reports a user and nothing about the title, so OnChosen reads the title from
    // here.
    m_given = kind;
    Open<GUI_UserSearchPopup>({.onChosen = {this, &GUI_UserTitleWindow::OnChosen}});
}
void GUI_UserTitleWindow::OnChosen(const FoundUser& user) {
    // Asked again because the capital can fall while the search is open.
    if (RefuseWhileLost()) return;
    const auto has = RowOf(Global::RoleManager().FindKINDByUID(user.id));
    // A player can hold one title at a time, and the general's own counts. The toast depends on
    // the title he has, not on the one to be given.
    if (has && (has->Type == EnumRoleType::Chief || has->Type == EnumRoleType::Appoint)) {
        return void(ToastMessage::Show(Util::Text("CITY_USERTITLE_APPOINTMENT_ALREADY")));
    }
    if (has && has->Type == EnumRoleType::Wanted) {
        return void(ToastMessage::Show(Util::Text("CITY_USERTITLE_WANTED_ALREADY")));
    }
    // A page is found just for titles with a row in the table, so RowOf(m_given) below can't be
    // null.
    const TitlePage* const page = PageOf(m_given);
    if (!page) return;
    Ask(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::TextFormat(page->giveKey, Util::Text(RowOf(m_given)->NameKey)),
        &GUI_UserTitleWindow::Give, user.id, m_given);
}
void GUI_UserTitleWindow::Give(std::uint64_t user, std::int64_t kind) {
    AskOnce<proto::GS_ROLE_ASSIGN_ACK>(SendHandle::SendGS_ROLE_ASSIGN_REQ, user, static_cast<std::uint64_t>(kind));
}
void GUI_UserTitleWindow::Discharge(std::int64_t kind) {
    const auto role = HeldRole(kind);
    if (!role) return;
    const std::string notice = Util::Text("COMMON_UI_TITLE_NOTICE");
    // The waiting time that blocks giving a vacant title also blocks taking back a held one. The
    // player is told how long it lasts, and no request is sent.
    if (const TimeSpan left = role->GetRenewalRemainGameTime(); left > TimeSpan()) {
        MessageBox::Show(notice, Util::TextFormat("CITY_USERTITLE_COOLTIME_DESC", LeftText(left)));
        return;
    }
    if (const TitlePage* const page = PageOf(kind)) {
        Ask(notice, Util::TextFormat(page->takeBackKey, Util::MakeTextNameTagOnly(role->UserName)),
            &GUI_UserTitleWindow::TakeBack, role->MyObjID);
    }
}
// Here title is the object ID of the role, while Give names the title by its kind.
void GUI_UserTitleWindow::TakeBack(std::uint64_t title) {
    AskOnceFor<proto::GS_ROLE_DISCHARGE_ACK>(title, SendHandle::SendGS_ROLE_DISCHARGE_REQ, title);
}

static const Named<GUI_UserTitleWindow> s_named;

}  // namespace game
