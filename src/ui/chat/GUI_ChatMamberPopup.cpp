/*
 * Draws the members of one room from the chat's room container and sends invitations and kicks as
 * requests. Nothing is changed locally: ShowAll runs again when the room's data changes and builds
 * the rows anew. A row with user id 0 is the button for inviting, so OnClick answers to that one
 * alone, while kicking comes through the row's own button.
 */
#include "ui/chat/GUI_ChatMamberPopup.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "net/proto/GS_CHATROOM.h"
#include "requests/Chat.h"
#include "ui/controls/Controls.h"
#include "ui/player/GUI_UserSearchPopup.h"

namespace game {

void GUI_ChatMamberPopup::OnBuilt() {
    using Me = GUI_ChatMamberPopup;
    TakeParam(m_param);
    Asks(&Me::AskForMembers);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_CHATROOM});
    BindSheetEvent(m_sheetChatUserList, eSheetEvent::ItemClicked, &Me::OnClick);
    BindSheetEvent(m_sheetChatUserList, eSheetEvent::ItemNotify, &Me::OnClickKick);
}
void GUI_ChatMamberPopup::AskForMembers() {
    const auto room = ChatManager::ChatRoomContainer().GetRoom(m_param.RoomID);
    // The room may be known without its members. They are asked for only then, and the list is
    // filled when the room's data arrives.
    if (room && room->Members.empty()) SendHandle::SendGetChatRoomInfo(m_param.RoomID);
}

void GUI_ChatMamberPopup::ShowAll() {
    const auto room = ChatManager::ChatRoomContainer().GetRoom(m_param.RoomID);
    // The room can vanish while the popup is open, for example when the player is removed from it.
    if (!room) return Close();
    m_lblTitle->text = room->GetTitleBar();
    m_lblUserNum->text = room->Members.empty() ? "" : Util::TextFormat("CHAT_UI_CONTENTS_MEMBER", room->MemberCount);
    std::vector<ItemData> rows;
    for (const ChatRoomMember& member : room->Members) {
        const bool isMaster = member.UID == room->MasterID;
        rows.push_back({.userID = member.UID,
                        .guildNick = member.GuildName,
                        .name = member.UserName,
                        .portrait = member.PortraitID,
                        .rank = member.CommanderRank,
                        .isMaster = isMaster,
                        .canKick = room->MasterID == User::UserID() && !isMaster});
    }
    // Puts the master first; being stable, the sort leaves the other members in the order of the
    // room.
    std::ranges::stable_sort(rows, std::greater(), &ItemData::isMaster);
    // The row for inviting comes after the sort to stay last. It is left out while the members are
    // unknown, so it never stands alone.
    if (!rows.empty()) rows.emplace_back();
    m_sheetChatUserList->ShowItems<Block>(std::move(rows), &ItemData::userID);
}

void GUI_ChatMamberPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const bool isMember = item.userID != 0;
    player.object().setActive(isMember);
    add->setActive(!isMember);
    // Also runs for the inviting row, with empty values, while the player's part is hidden.
    player->Show({.portrait = item.portrait, .rank = item.rank, .guildNick = item.guildNick, .name = item.name});
    Util::LabelColorTo(player->m_lblUserName, item.isMaster ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    Show(m_btnKick, item.canKick);
}

void GUI_ChatMamberPopup::OnClickKick(const ItemData& member) {
    // The user id goes along as the key, so that a request about one member is told apart from a
    // request about another.
    AskOnceFor<proto::GS_CHATROOM_KICK_ACK>(static_cast<std::uint64_t>(member.userID), SendHandle::SendKickUser,
                                            m_param.RoomID, member.userID);
}
void GUI_ChatMamberPopup::OnClick(const ItemData& row) {
    if (row.userID == 0) Open<GUI_UserSearchPopup>({.onChosen = {this, &GUI_ChatMamberPopup::Invite}});
}
void GUI_ChatMamberPopup::Invite(const FoundUser& user) {
    // Looked up again, because the room may have gone while the player was searching for somebody.
    const auto room = ChatManager::ChatRoomContainer().GetRoom(m_param.RoomID);
    if (!room) return void(ToastMessage::Show(Util::Text("E_CHAT_ROOM_INVITE_USER_FAIL")));
    SendHandle::SendInviteChatRoom(room->RoomID(), static_cast<std::uint8_t>(room->Type),
                                   static_cast<std::int64_t>(user.id), user.guildNick, user.name, 0, 0);
}

static const Named<GUI_ChatMamberPopup> s_named;

}  // namespace game
