/*
 * Lists the player's other commanders, so that one can be entered or deleted or, while there is
 * room, a new one created. The rows come from User::UserListContainer, which is requested only
 * while it is empty. ShowList turns its entries into ItemData, and a userID of 0 marks the row for
 * a new commander, both when a block is drawn and when it is clicked. Choices go out as requests
 * to the server, and creating and deleting ask the player first.
 */
#include "ui/account/GUI_ChangeCommanderPopup.h"

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingObj.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserListContainer.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "requests/Session.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"

namespace game {

void GUI_ChangeCommanderPopup::OnBuilt() {
    using Me = GUI_ChangeCommanderPopup;
    Asks(&Me::AskForCommanders);
    m_closeButtons = {m_btn_Close};
    Draws(&Me::ShowAll);
    BindSheetEvent(m_sheetAccount, eSheetEvent::ItemClicked, &Me::OnClick);
    BindSheetEvent(m_sheetAccount, eSheetEvent::ItemNotify, &Me::OnClickDelete);
    ReceivePacket(&Me::OnListed);
    ReceivePacket(&Me::OnDeleted);
    ReceivePacket(&Me::OnNewcomers);
}
void GUI_ChangeCommanderPopup::AskForCommanders() {
    // The list is kept outside this window, so a later opening can draw it at once without a
    // request.
    if (User::UserListContainer().Count() > 0) return;
    AskOnce<proto::GS_USER_SECONDARY_LIST_ACK>(SendHandle::SendGS_USER_SECONDARY_LIST_REQ);
}

// Level 30 with sub-level 2 gives the text for 30 followed by "-2"; sub-level 0 adds nothing.
static std::string CastleText(int level, int subLevel) {
    const std::string text = Util::TextFormat("COMMON_UI_COMMANDER_INFO_HEADQUARTER_LV", level);
    return subLevel == 0 ? text : text + "-" + std::to_string(subLevel);
}
void GUI_ChangeCommanderPopup::ShowAll() {
    ShowList();
    m_lblName->text = User::UserName();
    const auto castle = User::BuildingContainer().FindBuilding(eBuildingKind::HEAD_QUARTER);
    // List and name are already drawn by now; without a headquarters the other controls keep what
    // they showed.
    if (!castle) return;
    const auto own = User::UserListContainer().GetData(static_cast<std::uint64_t>(User::UserID()));
    m_lblInfo->text = CastleText(castle->BuildingLevel, castle->BuildingSubLevel);
    // The server number comes from the list, so the label is left alone until the player's own
    // entry is there.
    if (own) m_lblServer->text = Util::TextFormat("COMMON_SERVER_NAME", own->ServerID);
    Util::SetPortraitRound(m_sprImage, m_customPortrait, User::UserBaseData().GetUsingPortraitID());
    Util::SetCommanderRankUI(wrapper_Rank, User::UserBaseData().Rank);
}
void GUI_ChangeCommanderPopup::ShowList() {
    const auto& commanders = User::UserListContainer();
    if (commanders.Count() == 0) return;  // the server hasn't sent the list yet
    std::vector<ItemData> rows;
    for (const auto& [id, commander] : commanders.Repository()) {
        // The player's own commander is in the list too, but ShowAll draws it apart from the rows.
        if (id == static_cast<std::uint64_t>(User::UserID())) continue;
        rows.push_back({.userID = id,
                        .name = commander->UserName,
                        .server = commander->ServerID,
                        .portrait = commander->ImageID,
                        .castleLevel = commander->CastleLV,
                        .castleSubLevel = commander->CastleSubLV,
                        .logoutTime = commander->RealTimeLogout});
    }
    // The count includes the player's own commander, which has no row. With a limit of 5, say, 3
    // commanders give 2 rows and one more for a new commander, while 5 commanders give 4 rows and
    // no such extra.
    if (commanders.Count() < COMMON_CONST_INFO::USER_LIMIT_COUNT) {
        rows.push_back({.server = RuntimeData::NewbieServerID});
    }
    m_sheetAccount->ShowItems<Block>(std::move(rows), &ItemData::userID);
}
void GUI_ChangeCommanderPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const bool isCommander = item.userID != 0;
    // Both groups are set each time, so the block comes out right whichever kind of row it showed
    // before.
    goEmpty->setActive(!isCommander);
    goInfo->setActive(isCommander);
    Show(btnDeleteReservation, isCommander);
    if (!isCommander) {
        lblEmptyText->text = Util::TextFormat("COMMON_SERVER_CHANGE_ADDITION", item.server);
        return;
    }
    lblName->text = item.name;
    lblInfo->text = CastleText(item.castleLevel, item.castleSubLevel);
    lblSever->text = Util::TextFormat("COMMON_SERVER_NAME", item.server);
    lblTime->text = Util::RealTimeSpanToStringRoughly(item.logoutTime * 1000);
    Util::SetPortraitRound(sprFace, customPortrait, item.portrait);
}

void GUI_ChangeCommanderPopup::OnClick(const ItemData& row) {
    if (row.userID == 0) return AskToCreate();
    AskOnce<proto::GS_USER_SECONDARY_LOGIN_ACK>(SendHandle::SendGS_USER_SECONDARY_LOGIN_REQ, row.userID);
}
void GUI_ChangeCommanderPopup::AskToCreate() {
    // Checked again at the click, since the list may have grown after the row was drawn. The
    // player sees the error that belongs to the server's answer, and no request is sent.
    if (User::UserListContainer().Count() >= COMMON_CONST_INFO::USER_LIMIT_COUNT) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_USER_SECONDARY_CREATE_ACK, proto::Error::E_USER_LIMIT_COUNT);
        return;
    }
    const auto answered = [this](const MessageBox::Feedback& answer) {
        // The box has a single button, so an answer without touchSpace is taken as yes.
        if (!answer.touchSpace)
            AskOnce<proto::GS_USER_SECONDARY_CREATE_ACK>(SendHandle::SendGS_USER_SECONDARY_CREATE_REQ);
    };
    MessageBox::Show(Util::Text("COMMON_UI_BUTTON_OK"),
                     Util::TextFormat("COMMON_SERVER_CHANGE_ADDITION_NOTICE", RuntimeData::NewbieServerID),
                     {*this, answered}, {Util::Text("COMMON_SERVER_CHANGE_PRODUCE")});
}
void GUI_ChangeCommanderPopup::OnClickDelete(const ItemData& row) {
    // Copies the id alone, because the row is only a reference and may be gone by the time the
    // player answers.
    const auto answered = [this, id = row.userID](const MessageBox::Feedback& answer) {
        if (answer.Yes() && !answer.touchSpace) Delete(id);
    };
    MessageBox::Show(Util::Text("COMMON_OPTION_ACCOUNT_DELETE_CONFIRM"),
                     Util::TextFormat("COMMON_OPTION_ACCOUNT_DELETE_DESC", row.name), {*this, answered},
                     {Util::Text("UI_COMMON_CONFIRM_CHECK"), Util::Text("UI_COMMON_CONFIRM_CANCEL")});
}
void GUI_ChangeCommanderPopup::Delete(std::uint64_t userID) {
    // Looked up anew at the answer, as the request needs the commander's ServerID besides the id.
    const auto commander = User::UserListContainer().GetData(userID);
    if (!commander) return;  // deleted while the question was open
    AskOnceFor<proto::GS_USER_DELETE_DEL_ACK>(userID, SendHandle::SendGS_USER_DELETE_DEL_REQ, commander->ServerID,
                                              userID);
}

static const Named<GUI_ChangeCommanderPopup> s_named;

}  // namespace game
