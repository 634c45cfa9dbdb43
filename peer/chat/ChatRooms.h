// The player's chats. Others answer him there: Kim, a member of his guild, whoever he writes to in private, and all
// members of the groups that he makes.
//     for (const auto& line : chat.Say(ChatRooms::kGuild, type, {text}, now, language)) answers.push_back(Make(…));
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "net/answer/GS_CHATROOM.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_CHAT.h"
#include "net/answer/INFO_CHATROOM.h"
#include "net/proto/GS_CHATROOM.h"

namespace peer {

// With Nora: the player has plundered her, she marches against him, or she has been there, and both are even.
enum class Quarrel { None, Plundered, Marching, Even };

class ChatRooms {
public:
    // A place to write to: the number of a room, or one of these. Room 1 is the one with Kim.
    static constexpr std::int64_t kWithKim = 1, kServer = -1, kGuild = -2, kGlobal = -3;
    std::int64_t RoomWith(std::int64_t userID);  // the room for two with this player; made if there is none

    using Know = std::function<game::answer::INFO_USER(std::int64_t userID)>;  // what is known of any player now
    // server: the number of the server where the player lives now; all others whom he meets do, too.
    ChatRooms(std::int64_t playerID, Know know, std::function<Quarrel()> quarrel, std::function<int()> server)
        : m_playerID(playerID), m_know(std::move(know)), m_quarrel(std::move(quarrel)), m_server(std::move(server)) {}

    std::string_view Reply(std::int64_t userID, std::size_t before) const;   // in English; before: earlier replies
    void Meet(const std::vector<game::answer::INFO_GUILD_MEMBER>& members);  // of the player's guild
    void LeaveGuild() { m_lines.erase(kGuild); }                             // forgets what was said there

    // Returns what the player says, and the answers to it. Times are seconds since 1970.
    struct Line {
        std::string text, param = {};
    };
    std::vector<game::answer::INFO_CHAT_BASE> Say(std::int64_t place, int type, const Line& line, std::int64_t now,
                                                  int language);
    // A line that the client builds from the key of a text and its parameters, for something that a player shows to
    // others. Without a sender it is the player's own.
    game::answer::INFO_CHAT_BASE Notice(std::int64_t place, game::eChatSystemType type, std::string_view key,
                                        const std::vector<std::string>& parameters, std::int64_t now,
                                        std::optional<std::int64_t> sender = {});
    // A line that another member writes in the guild's chat.
    game::answer::INFO_CHAT_BASE Hear(std::int64_t sender, std::string_view text, std::int64_t now);
    // The last `count` lines before this one; line 0: the last ones of all.
    std::vector<game::answer::INFO_CHAT_BASE> Before(std::int64_t place, std::int64_t line, int count) const;
    game::answer::GS_USER_FIND_NAME_NEW_ACK Find(std::string_view name) const;

    std::vector<game::answer::INFO_CHATROOM_INITIAL> Rooms() const;  // groups, and rooms where something was said
    std::optional<game::answer::INFO_CHATROOM> Room(std::int64_t room) const;
    const game::answer::INFO_CHATROOM& Found(int language);  // makes a group
    bool Rename(std::int64_t room, std::string_view title);
    bool Invite(std::int64_t room, const game::proto::INFO_CHATROOM_MEMBER& who);
    bool PutOut(std::int64_t room, std::int64_t userID);
    void Leave(std::int64_t room);

private:
    std::vector<std::int64_t> Listeners(std::int64_t place) const;
    game::answer::INFO_CHATROOM_MEMBER Member(std::int64_t userID) const;
    game::answer::INFO_CHAT_BASE& Write(std::int64_t place, std::int64_t sender, std::int64_t receiver, int type,
                                        std::string_view text, std::int64_t now);
    std::int64_t m_playerID, m_lastLine = 0;
    Know m_know;
    std::function<Quarrel()> m_quarrel;
    std::function<int()> m_server;
    std::int64_t m_friend = 0;                                                  // who answers in the guild; 0: nobody
    std::map<std::int64_t, std::vector<game::answer::INFO_CHAT_BASE>> m_lines;  // by place
    std::map<std::int64_t, game::answer::INFO_CHATROOM> m_groups;
    std::set<std::int64_t> m_others;              // players with whom he has a room for two, except Kim
    std::map<std::int64_t, std::string> m_names;  // that the player has given to rooms for two
    std::int64_t m_made = 0;
};

}  // namespace peer
