/*
 * Names the server group shown on the globe and turns the globe to the next or previous one. The
 * list and the current group's number live in ServerListManager, so this window keeps no state: it
 * asks for the list if needed and redraws when the data arrives or a turn reports back.
 */
#include "ui/field/GUI_ServerList.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/player/ServerListManager.h"
#include "requests/Session.h"
#include "ui/system/GUIMain.h"
#include "ui/system/HistoryManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

std::string GUI_ServerList::MainTitle() const {
    return Util::Text("COMMON_SERVERLIST_TITLE");
}
void GUI_ServerList::OnGoBackFromTitleMenu() {
    Close();
    HistoryManager::Instance().UndoUIHistory();
}

void GUI_ServerList::OnBuilt() {
    using Me = GUI_ServerList;
    Asks(&Me::AskForServers);
    Draws(&Me::ShowServers, {DATA_BASE_INFO_SERVERLIST::ID});
    BindControlEvent(btn_Next, &Me::OnClickTurn, EarthMap::Next);
    BindControlEvent(btn_Previous, &Me::OnClickTurn, EarthMap::Previous);
}
void GUI_ServerList::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGroundOnly,
                                  .fullScreen = false,
                                  .openChattingBar = false});
    // Has to be paired with the call in OnClosed, or the display stays hidden after the window.
    SniperViewManager::HideSniperHeadUp();
}
void GUI_ServerList::OnClosed(bool) {
    SniperViewManager::ShowSniperHeadUp();
    // The globe closes with the window, whatever closed it: there is no other way back from the globe.
    if (!GUIMain::IsDoingShutdown() && EarthMap::IsOpen()) EarthMap::Close();
}

void GUI_ServerList::AskForServers() {
    // A list that is already there is used again without a request. The answer to a request
    // redraws the window through the data ID given to Draws.
    if (Global::ServerListManager().Count() == 0) SendHandle::SendGS_SERVER_LIST_REQ();
}
void GUI_ServerList::ShowServers() {
    const auto& servers = Global::ServerListManager();
    lbl_ServerGroupName->text = Util::TextFormat("COMMON_SERVER_GROUP_NAME", servers.SERVERGROUP_INDEX);
    // Groups count from 1. With three groups, the first shows only Next, the second both buttons
    // and the third only Previous.
    btn_Previous->object().setActive(servers.SERVERGROUP_INDEX > 1);
    btn_Next->object().setActive(servers.SERVERGROUP_INDEX < servers.GetServerGroupCount());
}
void GUI_ServerList::OnClickTurn(EarthMap::Direction direction) {
    // Clicks during a turn are dropped.
    if (!EarthMap::IsChanging()) EarthMap::ShowGroup(direction, {this, &GUI_ServerList::ShowServers});
}

static const Named<GUI_ServerList> s_named;

}  // namespace game
