/*
 * Runs three pages behind one set of tabs and one action button. m_tab decides which page Page()
 * returns; ShowPage draws that page and takes the button's state, caption and tip from its Now(),
 * and a click on the button goes to its Act(). Choices on the pages only ask for a new draw. Since
 * m_tab starts at -1, a tab must be selected before anything calls Page().
 */
#include "ui/guild/GUI_GuildSupportWindow.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"

namespace game {
std::string GUI_GuildSupportWindow::MainTitle() const {
    return Util::Text("COMMON_UI_GUILD_BUTTON_SUPPORT");
}

void GUI_GuildSupportWindow::OnBuilt() {
    using Me = GUI_GuildSupportWindow;
    TakeParam(m_param, &Me::ChooseTab);
    Asks(&Me::AskForDepots);
    Draws(&Me::ShowPage,
          {ID::DATA_BASE_INFO_GUILD_MEMBER_WORKER, ID::DATA_BASE_INFO_GUILD_SUPPORT_ASSET, ID::DATA_BASE_INFO_FIELDTASK,
           ID::DATA_BASE_INFO_GUILD_MEMBER_DEPOT_INFO, ID::DATA_BASE_INFO_RESOURCEPOINT});
    tabs.Bind(this, &Me::OnTab);
    some->asset.Bind(this, &Me::OnAsset);
    some->members.Bind(this, &Me::OnChoice);
    some->amount.Bind(this, &Me::OnCount);
    for (SupportOne::Asset& asset : one->assets) asset.count.Bind(this, &Me::OnCount);
    BindControlEvent(btn_Support, &Me::OnClickButton);
    BindSheetEvent(work->sheetSupport, eSheetEvent::ItemClicked, &Me::OnClickWork);
    BindSheetEvent(one->sheet_Member, eSheetEvent::ItemClicked, &Me::OnClickMember);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildSupportWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_SUPPORT});
}
void GUI_GuildSupportWindow::ChooseTab() {
    // Forgetting the old tab makes OnTab see a change, so the page begins afresh even if the
    // window is opened again on the same one.
    m_tab = -1;
    tabs.Select(static_cast<int>(m_param.state));
}

// The pages stand in the order of UIState and of the tabs. m_tab must be 0 to 2 here, as -1 would
// read outside the array.
SupportPage& GUI_GuildSupportWindow::Page() const {
    SupportPage* const pages[] = {&*work, &*one, &*some};
    return *pages[m_tab];
}

static int DepotLevel() {  // 0 without a depot
    const auto depot = User::BuildingContainer().FindBuilding(eBuildingKind::DEPOT);
    return depot ? depot->BuildingLevel : 0;
}
static bool CanSendToOne() {
    return DepotLevel() >= COMMON_GUILD_SUPPORT_ASSET_INFO::SUPPORT_REQUIREMENT_LEVEL;
}
void GUI_GuildSupportWindow::OnTab(int tab) {
    // The tab for a single member needs a depot of the required level. With a lower one the player
    // is told the level; without a depot he is sent back with no message.
    if (tab == static_cast<int>(UIState::Distribute_Personal) && !CanSendToOne()) {
        if (DepotLevel() > 0) {
            ToastMessage::Show(Util::TextFormat("GUILD_NOTICE_NOT_OPEN_SUPPORT_TAB2",
                                                COMMON_GUILD_SUPPORT_ASSET_INFO::SUPPORT_REQUIREMENT_LEVEL));
        }
        // m_tab still holds the tab that was open before, so this returns there. If the window was
        // opened straight on the locked tab, m_tab is -1 and the first tab is taken.
        return tabs.Select(std::max(m_tab, 0));
    }
    // Begin runs only when the tab really changes, not when the same one is selected again. The
    // exchange comes first, so Page() is already the new page.
    if (std::exchange(m_tab, tab) != tab) Page().Begin();
    AskForDepots();
    DrawSoon();
}
// Only the page for a single member needs the depots, so nothing is asked on the other tabs or
// while the container's data is still good.
void GUI_GuildSupportWindow::AskForDepots() {
    const bool isForOne = m_tab == static_cast<int>(UIState::Distribute_Personal);
    if (isForOne && MyGuild::GuildSupportAssetContainer().IsNeedUpdateDetpotInfo()) {
        AskOnce<proto::GS_GUILD_MEMBER_DEPOT_INFO_ACK>(SendHandle::SendGS_GUILD_MEMBER_DEPOT_INFO_REQ);
    }
}
void GUI_GuildSupportWindow::ShowPage() {
    Page().Draw();
    const SupportPage::Action action = Page().Now();
    // The two buttons share one condition, so exactly one of them is shown.
    Show(btn_Support, !action.isDone);
    Show(btn_DiableSupport, action.isDone);
    SetUsable(btn_Support, action.isUsable);
    lbl_SupportButton->text = action.caption;
    lbl_Tip->text = action.tip;
    // The lock follows the same rule as the message in OnTab: it appears for a depot that is too
    // low, not for a missing one.
    Show(go_SupportLock, DepotLevel() > 0 && !CanSendToOne());
}
void GUI_GuildSupportWindow::PassTime() {
    lbl_ButtonTask->text = Util::DigitalStringRemainTimeToTomorrow();
    // The visibility of btn_DiableSupport records what the last draw found. Comparing it with the
    // page's present state brings a full draw only when the two differ, such as when a new day
    // makes the action possible again.
    if (btn_DiableSupport->active() != Page().Now().isDone) DrawSoon();
}

void GUI_GuildSupportWindow::OnAsset(int) {
    some->amount.SetRange(1, 0);  // empty until the next draw, which resets the amount for the new resource
}
void GUI_GuildSupportWindow::OnClickWork(SupportWork::ItemData& work) {
    // The player's own tasks are in the list too, but he can't help himself.
    if (work.isMine) return;
    AskOnceFor<proto::GS_GUILD_HELP_MEMBER_ACK>(work.taskID, SendHandle::SendGS_GUILD_HELP_MEMBER_REQ,
                                                {static_cast<std::int64_t>(work.taskID)});
}
void GUI_GuildSupportWindow::OnClickMember(SupportOne::ItemData& member) {
    if (member.isChosen) return;
    one->Choose(member);
    DrawSoon();
}

// Shows the transport on the map after each distribution to several members, but only after the player's first shipment
// to a single one.
void GUI_GuildSupportWindow::OnSent() {
    const bool isForOne = m_tab == static_cast<int>(UIState::Distribute_Personal);
    // Later shipments to one member stay in the window and only clear the chosen member, ready for
    // the next. Clearing the flag below is what leads them here.
    if (isForOne && !LocalData::SupportAssetShowDirection) return one->Choose({});
    if (isForOne) LocalData::SupportAssetShowDirection = false;
    HistoryManager::Instance().ClearUIStack();
    Close();
    // Goes to the first transport of the player that the container yields; the code after the loop
    // runs only if there is none.
    for (const auto& march : Field::FieldTaskContainer().GetDataByOwnerID(User::ObjID())) {
        if (march->FieldTaskKind() == EnumFieldTaskKind::Transport)
            return Util::GotoFieldTask(march->MyObjID, Util::FieldZoom::Kept);
    }
    // The transport isn't known yet, but will soon appear on the map.
    if (GameFlow::IsAt(StageType::StageTerritory) && Util::CheckFieldMoveAndShowAlarm()) Util::GotoFieldMap();
}

static const Named<GUI_GuildSupportWindow> s_named;

}  // namespace game
