// Whoever hears the player and answers: Kim, a member of his guild, one player, and all in the groups that he makes.
//     for (const auto& line : partner.Say(ChatRooms::kGuild, type, text, now)) answers.push_back(Make(…));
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

enum class Quarrel { None, Plundered, Marching, Even };  // with Nora: by him, by her, and then by both

class ChatRooms {
public:
    // Where one writes: a room by its number, or one of these. The first room is Kim's.
    static constexpr std::int64_t kWithKim = 1, kServer = -1, kGuild = -2, kGlobal = -3;
    std::int64_t RoomWith(std::int64_t userID);  // of these two alone; now, if there was none

    using Know = std::function<game::answer::INFO_USER(std::int64_t userID)>;  // who somebody is now, and the player
    ChatRooms(std::int64_t playerID, Know know, std::function<Quarrel()> quarrel)
        : m_playerID(playerID), m_know(std::move(know)), m_quarrel(std::move(quarrel)) {}

    std::string_view Reply(std::int64_t userID, std::size_t before) const;   // in English, after so many of them
    void Meet(const std::vector<game::answer::INFO_GUILD_MEMBER>& members);  // of his guild
    void LeaveGuild() { m_lines.erase(kGuild); }                             // what was said there stays there

    // What he says, and what is answered. Times are seconds since 1970.
    struct Line {
        std::string text, param = {};
    };
    std::vector<game::answer::INFO_CHAT_BASE> Say(std::int64_t place, int type, const Line& line, std::int64_t now,
                                                  int language);
    // Of something that he shows to others, or one of them to him: a text with its parameters.
    game::answer::INFO_CHAT_BASE Notice(std::int64_t place, game::eChatSystemType type, std::string_view key,
                                        const std::vector<std::string>& parameters, std::int64_t now,
                                        std::optional<std::int64_t> sender = {});
    game::answer::INFO_CHAT_BASE Hear(std::int64_t sender, std::string_view text, std::int64_t now);  // in the guild
    // The last ones before a line that is known; all when it is 0.
    std::vector<game::answer::INFO_CHAT_BASE> Before(std::int64_t place, std::int64_t line, int count) const;
    game::answer::GS_USER_FIND_NAME_NEW_ACK Find(std::string_view name) const;

    std::vector<game::answer::INFO_CHATROOM_INITIAL> Rooms() const;  // with something in them, and all groups
    std::optional<game::answer::INFO_CHATROOM> Room(std::int64_t room) const;
    const game::answer::INFO_CHATROOM& Found(int language);  // a group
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
    std::int64_t m_friend = 0;                                                  // who answers in the guild; 0: nobody
    std::map<std::int64_t, std::vector<game::answer::INFO_CHAT_BASE>> m_lines;  // by place
    std::map<std::int64_t, game::answer::INFO_CHATROOM> m_groups;
    std::set<std::int64_t> m_others;              // whom he has written to alone, but for Kim
    std::map<std::int64_t, std::string> m_names;  // that he has given these rooms
    std::int64_t m_made = 0;
};

}  // namespace peer
