// A chat message. It keeps what the server sent, and makes the text that players read from it, in their language.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/ObjID.h"

namespace game {
namespace proto {
struct INFO_CHAT_BASE;
}

struct ChatText {
    std::string Message;  // empty: there is nothing to show
    std::string Link;     // where a click leads, such as the place "12,34"; for a raid, its details
};

struct ChatProperty {  // a notice's text and parameters
    explicit ChatProperty(const std::string& json);

    std::string TextKey;
    std::uint64_t ParamCount = 0;
    std::array<std::string, 10> Param;
};

struct ChatObj {
    ChatObj(const proto::INFO_CHAT_BASE& record, EnumChatType channel, std::int64_t roomID);

    const std::string& Message() const { return Shown().Message; }
    const std::string& Link() const { return Shown().Link; }

    bool IsUserChatting() const;   // written by a player
    bool IsUserFiltering() const;  // written or shared by a player, so that banned words are replaced
    bool IsSystemChat() const;
    bool IsMyChatting() const;
    bool UseSystemLabelColor() const;
    std::string_view SheetGetBlockID() const;  // the block of the window's list that shows it
    std::string ToSingleLine() const;          // who wrote it: "[King][ABC]Kim"

    bool HasTranslate() const;  // into the player's present language
    const std::string& ShownText() const { return ShowTranslate && HasTranslate() ? MsgTranslated : Message(); }
    void SetTranslatedText(std::string_view text);  // only the first one into a language is kept

    EnumChatType Type;  // the channel that shows it
    eChatSystemType SystemType{};
    std::int64_t ChatID = 0;
    std::int64_t RoomID = 0;    // 0 outside rooms
    std::int64_t SendTime = 0;  // seconds since 1970

    std::int32_t ServerID = 0;  // the server that the message came from
    std::int64_t SenderUserID = 0, SenderGuildID = 0;
    std::string SenderUserName, SenderGuildNickName;
    std::uint64_t SenderPortraitIndex = 0;
    std::int32_t SenderUserLevel = 0, SenderUserRank = 0, VipLevel = 0;
    std::int64_t SenderUserRoleKind = 0;  // the sender's title on this server; 0: none
    std::int32_t SkinPortrait = 0, SkinTalkBox = 0, SkinNameBG = 0;
    std::int64_t ReceiverUserID = 0;
    std::uint64_t ReceiverPortraitIndex = 0;
    std::string ReceiverUserName, ReceiverGuildNickName;

    std::string SentMessage, SentParam;
    std::optional<ChatProperty> Property;  // only for notices

    std::string MsgTranslated;
    bool ShowTranslate = false;

private:
    const ChatText& Shown() const;
    void AdjustChatType();

    mutable ChatText m_shown;
    mutable std::optional<eLANGUAGE_CODE> m_shownIn;
    eLANGUAGE_CODE m_translatedInto{};
};

}  // namespace game
