/*
 * Keeps what is said in the player's chats and makes up the replies. Say stores the player's line
 * with Write, takes from Listeners who else is in the room, and lets each of them answer with a
 * line that Reply picks by the state of the quarrel. Notice and Hear store single lines the same
 * way but call up no answers. Write numbers the lines of all places from one counter, and Before
 * pages back by these rising numbers. Groups are stored whole, while Room builds a room for two
 * anew from its number. In the guild's chat somebody answers only after Meet has found a member
 * online.
 */
#include "peer/chat/ChatRooms.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "core/text/Json.h"
#include "core/text/Text.h"
#include "net/proto/INFO_CHATROOM.h"
#include "peer/People.h"
#include "peer/Words.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kRoomsForTwo = 1'000'000;  // plus the other player's id: the number of a room for two

// The number follows from the other player's ID, so asking twice for player 42 gives 1000042 both
// times, and the set keeps him once. Room and Rooms count on this sum to get from a number to a
// player and back. Kim's room has a fixed number and is not kept in m_others.
std::int64_t ChatRooms::RoomWith(std::int64_t userID) {
    if (userID == kKim) return kWithKim;
    m_others.insert(userID);
    return kRoomsForTwo + userID;
}

// Lines

struct Replies {
    std::int64_t userID;  // 0: all others
    Quarrel quarrel;
    std::string_view lines[2];  // used in turn
};
// The first fitting entry wins, so the one with userID 0, which fits everybody, has to stay last.
// It also guarantees that the search in Reply finds something: without it the result could be the
// end of the table, which must not be read.
static constexpr Replies kReplies[] = {
    {kNeighbour,
     Quarrel::None,
     {"Hello, neighbour! Leave my iron alone, and we'll get along.", "I'm busy with my walls. Are yours as high?"}},
    {kNeighbour,
     Quarrel::Plundered,
     {"Peace? Then keep your soldiers at home. I count what you take.", "You still have my iron. Talk is cheap."}},
    {kNeighbour,
     Quarrel::Marching,
     {"Too late for words: my soldiers are on their way.", "Tell that to my soldiers. They are with you soon."}},
    {kNeighbour,
     Quarrel::Even,
     {"We're even now. Stay away from my base, and I stay away from yours.", "Let's leave it at that, shall we?"}},
    {kKim,
     Quarrel::None,
     {"How nice to hear from you! Is your farm growing?", "I'm off to hunt bears. They are the easiest ones."}},
    {kKim,
     Quarrel::Plundered,
     {"You have plundered Nora? She doesn't forget such things. Look after your walls!",
      "Keep some soldiers at home. You never know with Nora."}},
    {kKim,
     Quarrel::Marching,
     {"Nora marches to you? Call your squads home, they defend you!", "A shield stops Nora, if you have one."}},
    {kKim,
     Quarrel::Even,
     {"So Nora was at your base! She'll be calm for a day now.", "I hope your soldiers have recovered from Nora."}},
    {0, Quarrel::None, {"Good to hear from you!", "I'm in the middle of something. Let's talk later!"}},
};
std::string_view ChatRooms::Reply(std::int64_t userID, std::size_t before) const {
    const Quarrel quarrel = m_quarrel();
    const auto* const known = std::ranges::find_if(kReplies, [&](const auto& reply) {
        return reply.userID == 0 || (reply.userID == userID && reply.quarrel == quarrel);
    });
    // Alternates between the two lines: 0 earlier replies give the first, 1 gives the second, 2
    // the first again.
    return known->lines[before % std::size(known->lines)];
}

// Adds a line to a place and returns it where it is stored, so the reference holds only until the
// next line is added there. Lines of the same second still get different numbers: if the last line
// has 5000 and now is 5000, the new one gets 5001.
answer::INFO_CHAT_BASE& ChatRooms::Write(std::int64_t place, std::int64_t sender, std::int64_t receiver, int type,
                                         std::string_view text, std::int64_t now) {
    m_lastLine = std::max(m_lastLine + 1, now);  // larger than all earlier ones, also after a restart of this server
    // Receiver 0 stands for everybody in the place, so nobody is looked up and the receiver's name
    // and guild stay empty.
    const answer::INFO_USER from = m_know(sender), to = receiver == 0 ? answer::INFO_USER() : m_know(receiver);
    return m_lines[place].emplace_back(answer::INFO_CHAT_BASE{.ChatType = static_cast<std::uint8_t>(type),
                                                              .ChatID = m_lastLine,
                                                              .ServerID = m_server(),
                                                              .SendTime = now,
                                                              .SenderUID = sender,
                                                              .SenderUserLevel = from.LV,
                                                              .SenderUserName = from.Name,
                                                              .SenderGuildNickName = from.GuildNick,
                                                              .ReceiverUID = receiver,
                                                              .ReceiverUserName = to.Name,
                                                              .ReceiverGuildNickName = to.GuildNick,
                                                              .Message = text});
}
void ChatRooms::Meet(const std::vector<answer::INFO_GUILD_MEMBER>& members) {
    // Starts from nobody, so that an earlier friend falls silent when he has left or is offline.
    // After that the first other member in the list who is online becomes the one who answers.
    m_friend = 0;
    for (const auto& member : members) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        if (m_friend == 0 && userID != m_playerID && member.LoginStatus != 0) m_friend = userID;
    }
}
// Gives nobody for the guild and the other negative places, because Room knows no room by their
// numbers. Say then writes the line with receiver 0, as it does in a group with several others.
std::vector<std::int64_t> ChatRooms::Listeners(std::int64_t place) const {
    std::vector<std::int64_t> others;
    const auto room = Room(place);
    if (!room) return others;
    for (const auto& member : room->Members) {
        if (member.UID != m_playerID) others.push_back(member.UID);
    }
    return others;
}
std::vector<answer::INFO_CHAT_BASE> ChatRooms::Say(std::int64_t place, int type, const Line& line, std::int64_t now,
                                                   int language) {
    const auto others = Listeners(place);
    auto& said = Write(place, m_playerID, others.size() == 1 ? others[0] : 0, type, line.text, now);
    said.Param = line.param;
    // Copied before anyone answers: each answer goes into the same list and may move its lines,
    // after which the reference would no longer be valid.
    std::vector<answer::INFO_CHAT_BASE> lines{said};
    // Counts what this player has said here before the new line is written, so his replies
    // alternate separately in each place. Lines that came through Hear count as well.
    const auto answer = [&](std::int64_t other) {
        const auto before =
            std::ranges::count_if(m_lines[place], [&](const auto& each) { return each.SenderUID == other; });
        const std::string text = InLanguage(language, Reply(other, static_cast<std::size_t>(before)));
        lines.push_back(Write(place, other, m_playerID, type, text, now));
    };
    for (const std::int64_t other : others) answer(other);
    // The guild has no listeners of its own, so at most one member answers there. For kServer and
    // kGlobal nobody does.
    if (place == kGuild && m_friend != 0) answer(m_friend);
    return lines;
}
answer::INFO_CHAT_BASE ChatRooms::Notice(std::int64_t place, eChatSystemType type, std::string_view key,
                                         const std::vector<std::string>& parameters, std::int64_t now,
                                         std::optional<std::int64_t> sender) {
    // With two parameters the text is a JSON object with TextKey, ParamCount 2, Param0 and Param1.
    // The count has to agree with the numbered fields, which start at 0.
    Json::Object text{{"TextKey", key}, {"ParamCount", parameters.size()}};
    for (std::size_t i = 0; i < parameters.size(); ++i) text.emplace_back("Param" + std::to_string(i), parameters[i]);
    return Write(place, sender.value_or(m_playerID), 0, static_cast<int>(type), Json(std::move(text)).Write(), now);
}
answer::INFO_CHAT_BASE ChatRooms::Hear(std::int64_t sender, std::string_view text, std::int64_t now) {
    return Write(kGuild, sender, 0, static_cast<int>(eChatSystemType::CHATTYPE_GUILD), text, now);
}
std::vector<answer::INFO_CHAT_BASE> ChatRooms::Before(std::int64_t place, std::int64_t line, int count) const {
    const auto known = m_lines.find(place);
    if (known == m_lines.end()) return {};
    std::vector<answer::INFO_CHAT_BASE> older;
    for (const auto& each : known->second) {
        if (line == 0 || each.ChatID < line) older.push_back(each);
    }
    // Cuts from the front, so that the newest lines stay, oldest first: of 5 lines and a count of
    // 2 the first 3 go. The clamp keeps the cut inside the list: a count of 9 returns all 5, a
    // negative one none.
    older.erase(older.begin(), older.end() - std::clamp<std::ptrdiff_t>(count, 0, std::ssize(older)));
    return older;
}
answer::GS_USER_FIND_NAME_NEW_ACK ChatRooms::Find(std::string_view name) const {
    answer::GS_USER_FIND_NAME_NEW_ACK found;
    // Both names are compared in lower case and a part is enough, so "ann" fits Joanna. An empty
    // name fits everybody.
    const std::string wanted = ToLower(name);
    for (const Person& person : People()) {
        if (ToLower(person.name).find(wanted) != std::string::npos) found.User.push_back(m_know(person.id));
    }
    return found;
}

// Rooms

answer::INFO_CHATROOM_MEMBER ChatRooms::Member(std::int64_t userID) const {
    // Looked up now and not updated later: members of a group keep the name and level they had
    // when they were added, while a room for two asks again at every call of Room.
    const answer::INFO_USER user = m_know(userID);
    return {.UID = userID, .GuildName = user.GuildNick, .UserName = user.Name, .Level = user.LV};
}
std::optional<answer::INFO_CHATROOM> ChatRooms::Room(std::int64_t room) const {
    if (const auto group = m_groups.find(room); group != m_groups.end()) return group->second;
    // Turns the sum from RoomWith around: 1000042 gives player 42. Numbers that belong to no room,
    // such as that of a group he has left, lead to a player who is not in m_others and so to no
    // result.
    const std::int64_t other = room == kWithKim ? kKim : room - kRoomsForTwo;
    if (other != kKim && !m_others.contains(other)) return {};
    const auto name = m_names.find(room);
    return answer::INFO_CHATROOM{.ChatRoomID = room,
                                 .Title = name != m_names.end() ? name->second : m_know(other).Name,
                                 .Members = {Member(m_playerID), Member(other)},
                                 .MasterID = m_playerID,
                                 .ChatRoomType = static_cast<std::uint8_t>(eCHATROOM_TYPE::CHATROOM_PERSONAL),
                                 .UID_Receiver = other};
}
std::vector<answer::INFO_CHATROOM_INITIAL> ChatRooms::Rooms() const {
    std::vector<answer::INFO_CHATROOM_INITIAL> rooms;
    const auto add = [&](const answer::INFO_CHATROOM& room) {
        const auto last = Before(room.ChatRoomID, 0, 1);
        rooms.push_back({.ChatRoomID = room.ChatRoomID,
                         .Title = room.Title,
                         .MemberCount = static_cast<std::int32_t>(room.Members.size()),
                         .ChatRoomType = room.ChatRoomType,
                         .MasterID = room.MasterID,
                         .UIDReceiver = room.UID_Receiver});
        // A room without lines is still listed, just without a last line. Otherwise the newest
        // line is also reported as the last one read.
        if (last.empty()) return;
        rooms.back().LastReadChatID = last.back().ChatID;
        rooms.back().LastChat = last.back();
    };
    // Room knows Kim's room at any time, so here the stored lines decide whether it is listed.
    // Rooms from m_others appear even before the first line. Room finds all of these, so its
    // results can be used directly.
    if (m_lines.contains(kWithKim)) add(*Room(kWithKim));
    for (const std::int64_t other : m_others) add(*Room(kRoomsForTwo + other));
    for (const auto& [id, group] : m_groups) add(group);
    return rooms;
}
const answer::INFO_CHATROOM& ChatRooms::Found(int language) {
    // Groups get the numbers 101, 102 and so on. The counter does not go back when a group is
    // left, so its number is not given to another one.
    const std::int64_t id = 100 + ++m_made;
    return m_groups[id] = {.ChatRoomID = id,
                           .Title = InLanguage(language, "Group") + " " + std::to_string(m_made),
                           .Members = {Member(m_playerID)},
                           .MasterID = m_playerID,
                           .ChatRoomType = static_cast<std::uint8_t>(eCHATROOM_TYPE::CHATROOM_GROUP)};
}
bool ChatRooms::Rename(std::int64_t room, std::string_view title) {
    if (!Room(room)) return false;
    // A group carries its own title, but a room for two is built anew each time, so its name has
    // to be kept apart for Room to find.
    if (const auto group = m_groups.find(room); group != m_groups.end()) {
        group->second.Title = title;
    } else {
        m_names[room] = title;
    }
    return true;
}
// Works for groups only. Somebody who is invited again moves to the end of the list with his
// present name and level.
bool ChatRooms::Invite(std::int64_t room, const proto::INFO_CHATROOM_MEMBER& who) {
    const auto group = m_groups.find(room);
    if (group == m_groups.end()) return false;
    PutOut(room, who.UID());  // nobody is in a room twice
    group->second.Members.push_back(Member(who.UID()));
    return true;
}
// Returns false both for an unknown group and for a player who is not in it. Invite ignores the
// result, since a new member is usually not there yet.
bool ChatRooms::PutOut(std::int64_t room, std::int64_t userID) {
    const auto group = m_groups.find(room);
    return group != m_groups.end() &&
           std::erase_if(group->second.Members, [&](const auto& member) { return member.UID == userID; }) > 0;
}

// Erasing what is not there does nothing, so one call serves groups and rooms for two alike. Kim's
// room loses its lines and its name, and stays out of Rooms until something is said there again.
// m_lastLine is kept, so later lines still get higher numbers.
void ChatRooms::Leave(std::int64_t room) {
    m_groups.erase(room);
    m_others.erase(room - kRoomsForTwo);
    m_names.erase(room);
    m_lines.erase(room);
}

}  // namespace peer
