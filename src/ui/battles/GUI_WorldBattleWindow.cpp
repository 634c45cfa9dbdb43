/*
 * Shows the world war's menu and a button that depends on which server the player is on. ShowAll
 * fills the menu with fixed entries, each with the notice that appears as a toast when it is
 * chosen, and sets the button's text and sprite. A click on the button goes through a chain of
 * checks, and only at its end is the request to move to the war server sent.
 */
#include "ui/battles/GUI_WorldBattleWindow.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "engine/Named.h"
#include "model/events/WorldWarManager.h"
#include "net/RuntimeData.h"
#include "requests/Battles.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

bool GUI_WorldBattleWindow::OpenUI() {
    // The server is tested first, so on an invasion server no window is opened and the result is
    // false.
    return !RuntimeData::IsInInvasionServer() && Open<GUI_WorldBattleWindow>();
}

std::string GUI_WorldBattleWindow::MainTitle() const {
    return Util::Text("(임시)세계대전");
}
void GUI_WorldBattleWindow::OnBuilt() {
    using Me = GUI_WorldBattleWindow;
    Draws(&Me::ShowAll);
    // OnChoose is bound to the selection and not to the click, so the sheet has to allow
    // selecting.
    sheetMenu->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(sheetMenu, eSheetEvent::ItemSelected, &Me::OnChoose);
    BindControlEvent(btn_Request, &Me::OnClickRequest);
}
void GUI_WorldBattleWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .baseParam = param,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_INVADER_DEFENSE});
}

void GUI_WorldBattleWindow::ShowAll() {
    sheetMenu->SetItems<Block>({
        {"Picto_icon_134", "(임시)연대기", "세계대전 연대기 연동 필요"},
        {"Picto_icon_122", "(임시)역사록", "세계대전 역사록 연동 필요(+아이콘 변경)"},
        {"Picto_icon_Main_Shop", "(임시)상점", "세계대전 상점 연동 필요"},
        {"Picto_icon_122", "(임시)랭킹", "세계대전 랭킹 연동 필요(+아이콘 변경)"},
    });
    const bool isAtWar = RuntimeData::IsServerType(EnumGameServerType::WorldWar);
    // There are three cases: the war server, home, and any other away server. In the last one both
    // flags are false, and the button gets neither text nor sprite.
    const bool isAtHome = !isAtWar && !RuntimeData::IsInAwayServer();
    lbl_Request->text = isAtWar    ? Util::Text("(임시)홈서버 귀환")
                        : isAtHome ? Util::Text("(임시)전쟁서버 입장")
                                   : std::string();
    spr_Request->spriteName = isAtWar ? "Win32_Button_12_N" : isAtHome ? "Win32_Button_04" : "";
}
void GUI_WorldBattleWindow::Block::OnUpdatedBlock(const Entry& entry) {
    spr_MenuIcon->spriteName = std::string(entry.sprite);
    lbl_MenuName->text = Util::Text(entry.nameKey);
}
void GUI_WorldBattleWindow::OnChoose(Entry& entry) {
    ToastMessage::Show(std::string(entry.notice));
}
void GUI_WorldBattleWindow::OnClickRequest() {
    // The phase of the match is tested before the place, so outside of it a click ends with this
    // toast on every server.
    if (!WorldWarManager::Instance().IsMatchStatus(EnumServerMatchStatus::Processing)) {
        return void(ToastMessage::Show("[임시]전쟁 서버 입장 기간이 아닙니다."));
    }
    if (RuntimeData::IsServerType(EnumGameServerType::WorldWar)) {
        return void(ToastMessage::Show("(임시)전쟁서버 → 홈 귀환예정"));
    }
    // On other away servers, where the button is blank, a click does nothing.
    if (RuntimeData::IsInAwayServer()) return;
    const auto* const row = COMMON_SERVER_MATCH_INFO::Instance().GetWORLDWARSCHEDULE(1);
    if (!row) return void(ToastMessage::Show("COMMON_SERVER_MATCH_INFO WORLDWARSCHEDULE 확인 필요"));
    const bool takesPart = std::ranges::count(row->MatchServerList, RuntimeData::CurrServerID()) > 0;
    // The request needs both: the current server in the schedule's list, and a war server above 0.
    // Otherwise the click ends without a message.
    if (takesPart && row->WorldWarServer > 0) SendHandle::SendGS_SERVER_INVASION_MOVE_REQ(row->WorldWarServer);
}

static const Named<GUI_WorldBattleWindow> s_named;

}  // namespace game
