/*
 * Answers the client's chat requests: lines said, pages of older lines, chat rooms and blocked
 * users. Each handler reads its request, lets the player's ChatRooms do the work and packs the
 * result into packets; blocked users go to the mailbox instead. The handlers that send a line
 * share Say, which takes either a fixed channel or a room's id as the place. An empty list of
 * answers means that the client hears nothing back, which is how requests for unknown rooms mostly
 * end.
 */
#include "peer/chat/ChatAnswers.h"

#include "core/text/ByteText.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_CHATROOM.h"
#include "net/answer/INFO_CHAT.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_CHATROOM.h"
#include "net/proto/GS_USER.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/chat/ChatRooms.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/Membership.h"
#include "peer/mail/Mailbox.h"

namespace peer {

using namespace game;

// The player gets his own line back, and with it the answers.
template <class Ack, class Request>
static Answers Say(ChatRooms& partner, std::int64_t place, const Request& said, int language) {
    Answers answers;
    // Each line that comes back becomes a packet of its own, in the same order. The clock counts
    // milliseconds, and the lines are stamped in seconds.
    for (const auto& line :
         partner.Say(place, said.ChatType(), {Util::GetString(said.Message()), Util::GetString(said.Param())},
                     NowMS() / 1'000, language)) {
        Ack answer{.ChatInfo = line};
        // Only some of the Ack types have a ChatRoomID. For the others this assignment is dropped
        // at compile time, so that one template serves channels and rooms alike.
        if constexpr (requires { answer.ChatRoomID; }) answer.ChatRoomID = place;
        answers.push_back(Make(answer));
    }
    return answers;
}

// The latest lines of each channel, for a player who comes in: he would see nothing there until he drags the list.
Answers LatestChats(Player& me) {
    constexpr int kPage = 20;
    // The id 0 names no line to start before, so the page ends with the newest one.
    const auto latest = [&](std::int64_t place) { return me.chat->Before(place, 0, kPage); };
    // Nobody has asked for these pages, yet the server's and the guild's go out as ordinary GET
    // answers; only the global channel uses its notice.
    Answers answers{
        Make(answer::GS_CHAT_SERVER_GET_ACK{.ServerID = Server(me), .ChatInfoList = latest(ChatRooms::kServer)}),
        Make(answer::GS_CHAT_GLOBAL_GET_NFY{.SVID = 1, .ChatInfoList = latest(ChatRooms::kGlobal)})};
    if (me.guilds->HasPlayer()) {
        answers.push_back(Make(answer::GS_CHAT_GUILD_GET_ACK{.ChatInfoList = latest(ChatRooms::kGuild)}));
    }
    return answers;
}

Answers OnRequest::GS_CHAT_SERVER_SET_REQ(Player& me, const proto::GS_CHAT_SERVER_SET_REQ& asked) {
    return Say<answer::GS_CHAT_SERVER_SET_ACK>(*me.chat, ChatRooms::kServer, asked, me.language);
}

Answers OnRequest::GS_CHAT_GLOBAL_SET_REQ(Player& me, const proto::GS_CHAT_GLOBAL_SET_REQ& asked) {
    return Say<answer::GS_CHAT_GLOBAL_SET_ACK>(*me.chat, ChatRooms::kGlobal, asked, me.language);
}

Answers OnRequest::GS_CHAT_GUILD_SET_REQ(Player& me, const proto::GS_CHAT_GUILD_SET_REQ& asked) {
    if (!me.guilds->HasPlayer()) {
        constexpr int kIsInNoGuild = 18036;  // a key of text_guild
        // The refusal carries the id of the answer that the client is waiting for, so that it is
        // matched to this request.
        return {Refusal(ePACKET_ID::GS_CHAT_GUILD_SET_ACK, kIsInNoGuild)};
    }
    // Has to come before Say: members who joined since the last line would otherwise be handed
    // over too late for this one.
    me.chat->Meet(MembersNow(me));
    return Say<answer::GS_CHAT_GUILD_SET_ACK>(*me.chat, ChatRooms::kGuild, asked, me.language);
}

Answers OnRequest::GS_CHAT_PERSONAL_SET_REQ(Player& me, const proto::GS_CHAT_PERSONAL_SET_REQ& said) {
    // Checked before RoomWith, so that no room is looked up for an id that can't belong to a
    // player.
    if (said.UIDReceiver() <= 0) return {};
    // The request names a person, not a room. The room's id serves as the place, and goes back
    // with the lines if the answer has a field for it.
    const std::int64_t room = me.chat->RoomWith(said.UIDReceiver());
    return Say<answer::GS_CHAT_PERSONAL_SET_ACK>(*me.chat, room, said, me.language);
}

Answers OnRequest::GS_CHAT_GROUP_SET_REQ(Player& me, const proto::GS_CHAT_GROUP_SET_REQ& said) {
    // An unknown room gets no answer at all, not even a refusal.
    if (!me.chat->Room(said.ChatRoomID())) return {};
    return Say<answer::GS_CHAT_GROUP_SET_ACK>(*me.chat, said.ChatRoomID(), said, me.language);
}

Answers OnRequest::GS_CHAT_SERVER_GET_REQ(Player& me, const proto::GS_CHAT_SERVER_GET_REQ& asked) {
    // Start and length of the page are passed on as the client sent them; LatestChats uses the
    // same call with 0 and its own page size.
    return {Make(answer::GS_CHAT_SERVER_GET_ACK{
        .ServerID = Server(me),
        .ChatInfoList = me.chat->Before(ChatRooms::kServer, asked.ChatID(), asked.ReadCount())})};
}

Answers OnRequest::GS_CHAT_GLOBAL_GET_REQ(Player& me, const proto::GS_CHAT_GLOBAL_GET_REQ& asked) {
    // A page that was asked for goes out as an ACK, unlike the notice with the same lines when the
    // player comes in.
    return {Make(answer::GS_CHAT_GLOBAL_GET_ACK{
        .SVID = 1, .ChatInfoList = me.chat->Before(ChatRooms::kGlobal, asked.FromChatID(), asked.ReadCount())})};
}

Answers OnRequest::GS_CHAT_GUILD_GET_REQ(Player& me, const proto::GS_CHAT_GUILD_GET_REQ& asked) {
    return {Make(answer::GS_CHAT_GUILD_GET_ACK{
        .ChatInfoList = me.chat->Before(ChatRooms::kGuild, asked.ChatID(), asked.ReadCount())})};
}

Answers OnRequest::GS_CHAT_PERSONAL_GET_REQ(Player& me, const proto::GS_CHAT_PERSONAL_GET_REQ& asked) {
    // The room's id is repeated in the answer, since the list alone doesn't say which room was
    // asked for.
    return {Make(answer::GS_CHAT_PERSONAL_GET_ACK{
        .ChatRoomID = asked.ChatRoomID(),
        .ChatInfoList = me.chat->Before(asked.ChatRoomID(), asked.StartChatID(), asked.ReadCount())})};
}

Answers OnRequest::GS_CHAT_GROUP_GET_REQ(Player& me, const proto::GS_CHAT_GROUP_GET_REQ& asked) {
    return {Make(answer::GS_CHAT_GROUP_GET_ACK{
        .ChatRoomID = asked.ChatRoomID(),
        .ChatInfoList = me.chat->Before(asked.ChatRoomID(), asked.StartChatID(), asked.ReadCount())})};
}

Answers OnRequest::GS_CHAT_ALL_GET_REQ(Player&, const proto::GS_CHAT_ALL_GET_REQ&) {
    // An empty answer: the request is acknowledged, but no lines are sent with it.
    return {Make(answer::GS_CHAT_ALL_GET_ACK{})};
}

Answers OnRequest::GS_CHAT_SERVER_TRANS_REQ(Player&, const proto::GS_CHAT_SERVER_TRANS_REQ&) {
    // Acknowledged without any text, so no line is translated; the guild's request below is
    // treated in the same way.
    return {Make(answer::GS_CHAT_SERVER_TRANS_ACK{})};
}

Answers OnRequest::GS_CHAT_GUILD_TRANS_REQ(Player&, const proto::GS_CHAT_GUILD_TRANS_REQ&) {
    return {Make(answer::GS_CHAT_GUILD_TRANS_ACK{})};
}

Answers OnRequest::GS_USER_FIND_NAME_NEW_REQ(Player& me, const proto::GS_USER_FIND_NAME_NEW_REQ& asked) {
    // Find returns the complete answer packet, so nothing has to be added to it here.
    return {Make(me.chat->Find(Util::GetString(asked.Name())))};
}

Answers OnRequest::GS_CHATROOM_GET_REQ(Player& me, const proto::GS_CHATROOM_GET_REQ& asked) {
    const auto room = me.chat->Room(asked.ChatRoomID());
    if (!room) return {};
    return {Make(answer::GS_CHATROOM_GET_ACK{.ChatRoom = *room})};
}

Answers OnRequest::GS_CHATROOM_READ_REQ(Player&, const proto::GS_CHATROOM_READ_REQ& read) {
    // Nothing is stored about what was read; the answer only repeats the request's fields.
    return {Make(answer::GS_CHATROOM_READ_ACK{
        .ChatRoomID = read.ChatRoomID(), .ChatID = read.ChatID(), .ChatRoomType = read.ChatRoomType()})};
}

Answers OnRequest::GS_CHATROOM_CREATE_REQ(Player& me, const proto::GS_CHATROOM_CREATE_REQ&) {
    // The request's own content isn't used: id, title and type all come from the room that
    // ChatRooms founds, in the player's language.
    const auto& room = me.chat->Found(me.language);
    return {Make(answer::GS_CHATROOM_CREATE_ACK{
        .ChatRoomID = room.ChatRoomID, .Title = room.Title, .ChatRoomType = room.ChatRoomType})};
}

Answers OnRequest::GS_CHATROOM_TITLE_SET_REQ(Player& me, const proto::GS_CHATROOM_TITLE_SET_REQ& asked) {
    const std::string title = Util::GetString(asked.Title());
    // If the room can't be renamed, the client gets no answer, and so no confirmation of the new
    // title.
    if (!me.chat->Rename(asked.ChatRoomID(), title)) return {};
    return {Make(answer::GS_CHATROOM_TITLE_SET_ACK{.ChatRoomID = asked.ChatRoomID(), .Title = title})};
}

Answers OnRequest::GS_CHATROOM_INVITE_REQ(Player& me, const proto::GS_CHATROOM_INVITE_REQ& asked) {
    // A request may come without a member, so this is tested before the member is dereferenced.
    if (!asked.Member() || !me.chat->Invite(asked.ChatRoomID(), *asked.Member())) return {};
    // Relies on Invite adding the newcomer at the end of the list. The member is read back from
    // the room, so that both packets show the entry as it was stored.
    const auto member = me.chat->Room(asked.ChatRoomID())->Members.back();
    return {Make(answer::GS_CHATROOM_INVITE_ACK{.ChatRoomID = asked.ChatRoomID(), .Member = member}),
            Make(answer::GS_CHATROOM_NEWMEMBER_JOIN_NFY{
                .ChatRoomID = asked.ChatRoomID(), .Member = member, .ChatRoomType = asked.ChatRoomType()})};
}

Answers OnRequest::GS_CHATROOM_KICK_REQ(Player& me, const proto::GS_CHATROOM_KICK_REQ& asked) {
    if (!asked.Member() || !me.chat->PutOut(asked.ChatRoomID(), asked.Member()->UID())) return {};
    // Only the UID is filled in; the member's other fields keep their defaults.
    return {Make(answer::GS_CHATROOM_KICK_ACK{.ChatRoomID = asked.ChatRoomID(),
                                              .Member = answer::INFO_CHATROOM_MEMBER{.UID = asked.Member()->UID()}})};
}

Answers OnRequest::GS_CHATROOM_LEAVE_REQ(Player& me, const proto::GS_CHATROOM_LEAVE_REQ& asked) {
    // The answer doesn't depend on whether the room was known: leaving is confirmed in either
    // case, with the player's own id.
    me.chat->Leave(asked.ChatRoomID());
    return {Make(answer::GS_CHATROOM_LEAVE_ACK{
        .ChatRoomID = asked.ChatRoomID(), .UID = me.id, .ChatRoomType = asked.ChatRoomType()})};
}

Answers OnRequest::GS_CHATROOM_GET_NICKNAME_REQ(Player& me, const proto::GS_CHATROOM_GET_NICKNAME_REQ&) {
    answer::GS_CHATROOM_GET_NICKNAME_ACK names;
    // Without any rooms the answer still goes out, with an empty list.
    for (const auto& room : me.chat->Rooms()) {
        names.ChatRoom.push_back({.ChatRoomID = room.ChatRoomID, .Title = room.Title});
    }
    return {Make(names)};
}

Answers OnRequest::GS_CHAT_BLOCK_SET_REQ(Player& me, const proto::GS_CHAT_BLOCK_SET_REQ& asked) {
    const answer::INFO_CHAT_BLOCKUSER user{.BlockUserID = asked.BlockUID(),
                                           .BlockUserName = Util::GetString(asked.BlockName())};
    // The list of blocked users belongs to the mailbox, not to the chat. It gets the same record
    // that the answer shows.
    me.mail->Block(user);
    return {Make(answer::GS_CHAT_BLOCK_SET_ACK{.BlockUserInfo = user})};
}

Answers OnRequest::GS_CHAT_BLOCK_DELETE_REQ(Player& me, const proto::GS_CHAT_BLOCK_DELETE_REQ& asked) {
    const auto& users = asked.BlockUserID();
    for (const std::int64_t user : users) me.mail->Unblock(user);
    // Repeats all the ids that were asked for, whether or not each of them was blocked.
    return {Make(answer::GS_CHAT_BLOCK_DELETE_ACK{.BlockUserID = {users.begin(), users.end()},
                                                  .BlockNameHead = Util::GetString(asked.BlockNameHead())})};
}

}  // namespace peer
