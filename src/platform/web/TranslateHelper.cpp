/*
 * Translates a text by the cheapest means that will do. Translate drops texts that need no
 * translation, removes the emojis and looks in the table of phrases; what isn't found there goes
 * to the web service through Ask. A phrase from the table calls back before Translate returns, an
 * answer from the web later, so callers have to be ready for both.
 */
#include "platform/web/TranslateHelper.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/text/CodePoints.h"
#include "core/text/Json.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/EmojiProvider.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_AUTO_TRANSLATION_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"
#include "engine/WebRequest.h"

namespace game {

std::string TranslateHelper::GetTranslateCode() {
    const auto language = static_cast<std::int64_t>(Language::Instance().GetLanguageCode());
    // The number of the language is the key of the row; a language without a row gives an empty
    // code.
    const auto* const row = COMMON_TEXTLIST_INFO::Instance().GetTABLE(language);
    return row ? std::string(row->TranslateCode) : "";
}

// Spaces don't count: "a a" is one character repeated and gives false, "ok" gives true. "12.5"
// fails as a number and "!?" for want of a letter or digit.
bool TranslateHelper::IsWorthIt(std::string_view text) {
    if (ParseNumber<double>(text)) return false;
    bool hasLetter = false, differs = false;
    int count = 0;
    char32_t first = 0;
    while (!text.empty()) {
        // Takes the character off the front of text, which is what ends the loop. The view is a
        // copy, so the caller's stays whole.
        const char32_t character = TakeCodePoint(text);
        if (character == ' ') continue;
        if (++count == 1) first = character;
        differs |= character != first;
        hasLetter |= IsLetterOrDigit(character);
    }
    return hasLetter && (differs || count == 1);  // one character can be a word
}

void TranslateHelper::Translate(std::string_view text, OnTranslated callback) {
    const std::string language = GetTranslateCode();
    if (text.empty() || language.empty()) {
        QDebug::LogError(text.empty() ? "There is no text to translate" : "Nobody translates into this language");
        return;
    }
    if (!IsWorthIt(text)) return;
    const std::string words = EmojiProvider::Instance().WithoutEmojis(text);
    // Nothing is left of a text made of emojis alone.
    if (words.empty()) return;
    const std::string_view known = CLIENT_AUTO_TRANSLATION_INFO::Instance().GetPreTrans(words);
    if (!known.empty()) return callback(TransData{.dstText = std::string(known), .dstLanguage = language});
    run(Ask(words, language, std::move(callback)));
}

// The strings come by value, because the routine still needs them after Translate has returned.
engine::Routine TranslateHelper::Ask(std::string text, std::string language, OnTranslated callback) {
    const BS_Corvane& services = NBuildSettings::Instance().GetApplier<BS_Corvane>();
    if (services.translationURL.empty()) co_return;
    const std::string_view key = COMMON_CONST_INFO::CONST_TRANSLATE_KEY;
    // Escaping keeps the text in its own parameter: a bare & in "a&b" would end it after the a.
    // The key from the table of constants goes before the one in the build settings.
    engine::WebRequest request(services.translationURL + "/language/translate/v2?q=" + engine::escapeUrl(text) +
                               "&target=" + language +
                               "&format=text&key=" + engine::escapeUrl(key.empty() ? services.translationKey : key));
    request.timeout = 20;
    request.maxSize = 1 << 20;
    co_await request.send();
    if (!request.ok()) {
        QDebug::LogError("No translation: {0}", request.error());
        co_return;
    }
    const Result<Json> answer = Json::Parse(request.text());
    if (!answer.Ok()) co_return;
    // Reads the first entry of an answer such as
    // {"data":{"translations":[{"translatedText":"Hi","detectedSourceLanguage":"de"}]}}.
    const Json& translation = answer->At("data").At("translations").At(0);
    if (translation.IsNull()) co_return;
    const TransData translated{.srcLanguage = translation.At("detectedSourceLanguage").As<std::string>(),
                               .dstText = translation.At("translatedText").As<std::string>(),
                               .dstLanguage = language};
    // The message doesn't replace the result: the callback runs in this case too.
    if (translated.srcLanguage == language) PlayerMessage::Toast(Util::Text("MAIL_TRANSLATE_SAME_LANGUAGE_ERROR"));
    callback(translated);
}

}  // namespace game
