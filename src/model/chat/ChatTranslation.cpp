/*
 * Translates a chat message on request, and switches between the original and the translation once
 * there is one. The first request goes to TranslateHelper, whose callback looks the message up
 * again by its ID, stores the text, tells the UI and hands translations of server and guild
 * messages to the game server. Later calls for a translated message just flip ShowTranslate,
 * without another web request.
 */
#include "core/events/Raise.h"
#include "data/typed/PlayerText.h"
#include "model/chat/ChatContainer.h"
#include "model/chat/ChatManager.h"
#include "platform/web/TranslateHelper.h"
#include "requests/Chat.h"

namespace game {

static void Tell(const ChatObj& chat) {
    Raise(CHAT_TRANSLATED{chat.ChatID});
}

// Sends the translation to the game server, so that others who read that language needn't request it again.
static void Share(const ChatObj& chat, const TransData& translated) {
    if (chat.SystemType == eChatSystemType::CHATTYPE_SERVER) {
        SendHandle::SendChatTrans_Server(chat.ChatID, translated.dstText, translated.dstLanguage);
    } else if (chat.SystemType == eChatSystemType::CHATTYPE_GUILD) {
        SendHandle::SendChatTrans_Guild(chat.ChatID, translated.dstText, translated.dstLanguage);
    }
}

void ChatContainer::TranslateChat(std::int64_t chatID) {
    const auto chat = GetData(chatID);
    if (!chat || !TranslateHelper::CanExecTranslate()) return;
    if (chat->HasTranslate()) {
        chat->ShowTranslate = !chat->ShowTranslate;
        return Tell(*chat);
    }
    const std::string text = chat->IsUserFiltering() ? Util::CorrectBannedWord(chat->SentMessage) : chat->Message();
    TranslateHelper::Instance().Translate(text, [chatID](const TransData& translated) {
        const auto stored = ChatManager::ChatContainer().GetData(chatID);  // may be gone with its room
        // A text that is already in the reader's language gets no translation and raises no event,
        // so nothing is shared with the server either.
        if (!stored || translated.srcLanguage == translated.dstLanguage) return;
        stored->SetTranslatedText(translated.dstText);
        stored->ShowTranslate = true;
        Tell(*stored);
        Share(*stored, translated);
    });
}

}  // namespace game
