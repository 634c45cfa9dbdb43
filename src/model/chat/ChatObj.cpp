/*
 * Copies a server record into a message, then settles what kind of message it is, and only after
 * that looks at the translation that came with it. The order matters: the text for players is
 * built from the final type and the parsed notice parameters. That text is made by ChatParser on
 * first use and kept until the player's language changes, so a later change to the sent fields
 * doesn't show by itself. One table of type ranges decides the channel, the system flag and the
 * list block.
 */
#include "model/chat/ChatObj.h"

#include <algorithm>

#include "core/text/Json.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/EmojiProvider.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/QdtText.h"
#include "data/typed/AsWritten.h"
#include "data/typed/PlayerText.h"
#include "model/User.h"
#include "model/chat/ChatParser.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_CHAT.h"

namespace game {

namespace {
// One row of the table below. An empty block means that the sender decides which block is used.
struct Kind {
    int first, last;  // a range of eChatSystemType
    bool isSystem;
    EnumChatType channel;  // Chat_END: the channel in which the message came
    std::string_view block = {};
};
}  // namespace
// Finds the row whose range holds the type's number, both ends included: 27 falls in {26, 28}. The
// ranges don't overlap, so their order doesn't matter. The rows are static, so the returned
// reference stays valid.
static const Kind& KindOf(eChatSystemType type) {
    using enum EnumChatType;
    static constexpr std::string_view kNotice = "sheetblock_Notice", kCelebrate = "sheetblock_Celebrate",
                                      kGuild = "sheetblock_Notice_Guild", kRaid = "sheetblock_GuildRaid";
    static constexpr Kind kKinds[] = {
        {1, 1, false, Chat_GUILD},
        {2, 6, true, Chat_GUILD, kNotice},
        {7, 7, false, Chat_PERSONAL},
        {8, 8, false, Chat_GROUP},
        {9, 12, true, Chat_GROUP, kNotice},
        {13, 13, false, Chat_GLOBAL},
        {14, 14, true, Chat_SERVER, kNotice},
        {15, 15, true, Chat_GUILD, kNotice},
        {21, 21, true, Chat_GUILD, kNotice},
        {22, 22, false, Chat_GUILD},
        {26, 28, true, Chat_END, kCelebrate},
        {29, 29, true, Chat_END, kGuild},
        {34, 34, true, Chat_END},
        {61, 61, true, Chat_GUILD, kRaid},
        {73, 74, true, Chat_SERVER, kNotice},
        {76, 76, true, Chat_SERVER, kNotice},
        {77, 79, true, Chat_GUILD, kRaid},
        {80, 80, true, Chat_SERVER, kNotice},
        {90, 90, true, Chat_SERVER, kNotice},
        {100, 102, true, Chat_SERVER, kGuild},
        {110, 110, true, Chat_END},
    };
    // For numbers in the gaps, such as 50: not a system message, and the channel stays as it came.
    static constexpr Kind kOther{0, 0, false, Chat_END};
    const int number = static_cast<int>(type);
    const auto* const found =
        std::ranges::find_if(kKinds, [&](const Kind& kind) { return kind.first <= number && number <= kind.last; });
    return found == std::end(kKinds) ? kOther : *found;
}

ChatProperty::ChatProperty(const std::string& json) {
    const Result<Json> record = Json::Parse(json);
    // Text that isn't valid JSON leaves the key and all parameters empty and the count 0.
    if (!record.Ok()) return;
    TextKey = Util::AsWritten(record->At("TextKey").As<std::string>());
    ParamCount = record->At("ParamCount").As<std::uint64_t>();
    for (std::size_t i = 0; i < Param.size(); ++i) {
        Param[i] = Util::AsWritten(record->At("Param" + std::to_string(i)).As<std::string>());
    }
}

// Decodes HTML references: the web service returns the place "<12,34>" as "&lt;12,34&gt;".
static std::string WithoutReferences(std::string text) {
    // "&amp;" must come last. Otherwise "&amp;lt;" would first become "&lt;" and then "<", decoded
    // twice.
    static constexpr std::pair<std::string_view, std::string_view> kReferences[] = {
        {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&#39;", "'"}, {"&amp;", "&"}};
    for (const auto& [reference, character] : kReferences) {
        // The step after a replacement skips the character just written, so "&amp;amp;" becomes
        // "&amp;" and isn't decoded again.
        for (std::size_t at = 0; (at = text.find(reference, at)) != text.npos; ++at) {
            text.replace(at, reference.size(), character);
        }
    }
    return text;
}

ChatObj::ChatObj(const proto::INFO_CHAT_BASE& record, EnumChatType channel, std::int64_t roomID)
    : Type(channel), RoomID(roomID) {
    Take(SystemType, record.ChatType());
    Take(ChatID, record.ChatID());
    Take(SendTime, record.SendTime());
    Take(ServerID, record.ServerID());
    Take(VipLevel, record.VipLevel());
    Take(SenderUserID, record.SenderUID());
    Take(SenderGuildID, record.SenderGuildID());
    Take(SenderPortraitIndex, record.SenderPortraitIndex());
    Take(SenderUserLevel, record.SenderUserLevel());
    Take(SenderUserRank, record.SenderUserCommanderRank());
    Take(SenderUserRoleKind, record.SenderUserRoleKind());
    Take(SenderUserName, record.SenderUserName());
    Take(SenderGuildNickName, record.SenderGuildNickName());
    Take(ReceiverUserID, record.ReceiverUID());
    Take(ReceiverPortraitIndex, record.ReceiverPortraitIndex());
    Take(ReceiverUserName, record.ReceiverUserName());
    Take(ReceiverGuildNickName, record.ReceiverGuildNickName());
    Take(SkinPortrait, record.SkinPortrait());
    Take(SkinTalkBox, record.SkinTalkBox());
    Take(SkinNameBG, record.SkinNameBG());
    Take(SentMessage, record.Message());
    Take(SentParam, record.Param());
    // Needs SentMessage, and must run before the translation is handled, which depends on the
    // final SystemType and on Property.
    AdjustChatType();

    auto translated = Taken<std::string>(record.TranslatedMessage());
    if (SystemType == eChatSystemType::CHATTYPE_COORD_SHARE) {
        translated = WithoutReferences(translated);
        if (translated == SentMessage) return;  // the codes of a shared base, say, which aren't words
    }
    if (translated.empty() || EmojiProvider::IsEmoticon(translated)) return;
    // This calls Message(), which builds and stores the shown text, so the fields above must be
    // complete by now.
    SetTranslatedText(translated);
    ShowTranslate = true;
}

void ChatObj::AdjustChatType() {
    // A place typed into ordinary chat turns the message into a shared place. From here on
    // IsUserChatting() is false for it.
    if (IsUserChatting() && ChatParser::FindPlace(SentMessage)) SystemType = eChatSystemType::CHATTYPE_COORD_SHARE;
    const EnumChatType channel = KindOf(SystemType).channel;
    // A type with a fixed channel overrides the one passed to the constructor; Chat_END keeps that
    // one.
    if (channel != EnumChatType::Chat_END) Type = channel;
    // The word "ParamCount" marks a notice sent as JSON. A player who types it in ordinary chat
    // doesn't create a notice.
    if (!IsUserChatting() && SentMessage.find("ParamCount") != SentMessage.npos) Property.emplace(SentMessage);
}

// m_shownIn is empty at first, so the first call builds the text, and so does the first call after
// a change of language.
const ChatText& ChatObj::Shown() const {
    const eLANGUAGE_CODE language = QdtText::LastLanguageCode();
    if (m_shownIn != language) {
        m_shown = ChatParser::ParseMSG(*this);
        // Only the shown copy is changed; SentMessage keeps the words as they were sent.
        if (IsUserFiltering()) m_shown.Message = Util::CorrectBannedWord(m_shown.Message);
        m_shownIn = language;
    }
    return m_shown;
}

bool ChatObj::HasTranslate() const {
    // A translation made for another language doesn't count. ShownText() then falls back to the
    // message, and SetTranslatedText() accepts a new one.
    return !MsgTranslated.empty() && m_translatedInto == QdtText::LastLanguageCode();
}
void ChatObj::SetTranslatedText(std::string_view text) {
    if (HasTranslate()) return;
    m_translatedInto = QdtText::LastLanguageCode();
    const std::string plain = Util::AsWritten(text);
    // The label goes in front only when the translation differs from the shown message.
    MsgTranslated = plain == Message() ? plain : Util::Text("CHAT_MESSAGE_TRANSLATE") + plain;
}

bool ChatObj::IsUserChatting() const {
    using enum eChatSystemType;
    return SystemType == CHATTYPE_NORMAL || SystemType == CHATTYPE_GUILD || SystemType == CHATTYPE_PERSONAL ||
           SystemType == CHATTYPE_GROUP || SystemType == CHATTYPE_GLOBAL;
}
bool ChatObj::IsUserFiltering() const {
    // Shared places are named separately because AdjustChatType() has taken them out of the player
    // types.
    return IsUserChatting() || SystemType == eChatSystemType::CHATTYPE_COORD_SHARE;
}
bool ChatObj::IsSystemChat() const {
    return Type == EnumChatType::Chat_SYSTEM || KindOf(SystemType).isSystem;
}
bool ChatObj::IsMyChatting() const {
    return SenderUserID == User::UserID();
}
bool ChatObj::UseSystemLabelColor() const {
    // Compares type numbers, so the position of a new type in the enum decides its colour here.
    return IsSystemChat() || SystemType > eChatSystemType::CHATTYPE_GLOBAL;
}
std::string_view ChatObj::SheetGetBlockID() const {
    // A block in the table wins over the sender. Rows without one, such as 34 and 110, are placed
    // by who sent them, even though they are system messages.
    const std::string_view block = KindOf(SystemType).block;
    if (!block.empty()) return block;
    return IsMyChatting() ? "sheetblock_Me" : "sheetblock_Other";
}

std::string ChatObj::ToSingleLine() const {
    const std::string guild = SenderGuildNickName.empty() ? "" : "[" + SenderGuildNickName + "]";
    return Util::ChatRoleTitle(SenderUserRoleKind) + Util::AsWritten(guild + SenderUserName);
}

}  // namespace game
