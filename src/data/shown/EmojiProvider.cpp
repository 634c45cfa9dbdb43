/*
 * Finds pictures in message text and replaces, removes or lists them. Init reads the emoji table
 * into m_emojis and indexes the entries by their first character, so that a search tries only a
 * few sequences at each place. Replaced walks through a message once and asks Match at each
 * position; the listing and the replacing methods are all built on it. Whether a message is
 * searched for stickers or for emojis is decided once, from its beginning.
 */
#include "data/shown/EmojiProvider.h"

#include "core/QDebug.h"
#include "core/text/CodePoints.h"
#include "core/text/Text.h"
#include "data/assets/ResourcesEx.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EMOJI_INFO.h"

namespace game {

// Measures the character by what is left after taking one code point, so a character of several
// bytes stays whole. An empty text gives an empty string.
static std::string FirstCharacter(std::string_view text) {
    std::string_view rest = text;
    if (!rest.empty()) TakeCodePoint(rest);
    return std::string(text.substr(0, text.size() - rest.size()));
}

static void TakePictures(EmojiVO& emoji, const LocalizedSprite& sprite, std::string_view framePrefix) {
    engine::EmojiSymbol& symbol = emoji.symbol;
    symbol.spriteName = sprite.spriteName;
    symbol.atlasName = sprite.atlasName;
    const auto* const atlas = ResourcesEx::Load<engine::Atlas>(sprite.atlasPath, sprite.atlasName);
    const auto picture = atlas ? atlas->sprites.find(sprite.spriteName) : decltype(atlas->sprites.end())();
    // Without a usable picture the symbol keeps its names but gets no size and no frames. The
    // entry is still indexed, so its text is still recognised in messages.
    if (!atlas || picture == atlas->sprites.end() || atlas->width <= 0 || atlas->height <= 0) return;
    for (const auto& [name, place] : atlas->sprites) {
        if (emoji.IsAni && name.starts_with(framePrefix)) emoji.Frames.push_back(name);
    }
    const engine::Rect& pixels = picture->second;
    const auto width = static_cast<float>(atlas->width), height = static_cast<float>(atlas->height);
    symbol.width = symbol.advance = pixels.width;
    symbol.height = pixels.height;
    // The vertical axis is turned round: in an atlas 256 high, a top() of 64 becomes 0.75.
    symbol.uv = {pixels.x / width, 1 - pixels.top() / height, pixels.width / width, pixels.height / height};
}

void EmojiProvider::Init() {
    // The index points into m_emojis, so both are emptied together. Pointers handed out before a
    // new Init are no longer valid.
    m_emojis.clear();
    m_byFirstCharacter.clear();
    const auto& table = COMMON_EMOJI_INFO::Instance();
    for (const auto& [text, row] : table.GetAllEmojiInfo()) {
        const auto sprite = table.GetSpriteInfo(std::string(row->Keyword), COMMON_EMOJI_INFO::KeywordOf::Row);
        if (!sprite) continue;
        // The index may keep the address of each entry because a deque doesn't move its elements
        // when it grows at the end.
        EmojiVO& emoji = m_emojis.emplace_back(
            EmojiVO{.IsEmoticon = !row->IsUTF16, .IsAni = row->IsAni, .Group = row->Group, .FPS = row->FPS});
        emoji.symbol.sequence = text;
        TakePictures(emoji, *sprite, row->Prefix);
        m_byFirstCharacter[FirstCharacter(text)].push_back(&emoji);
    }
}

bool EmojiProvider::IsEmoticon(std::string_view text) {
    static constexpr std::string_view kMark = "[#";
    std::size_t seen = 0;
    for (const char c : text) {
        // Line breaks and tabs are skipped even inside the mark, but a space is not: "\n[#cat]" is
        // a message for stickers, " [#cat]" isn't.
        if (c == '\n' || c == '\r' || c == '\t') continue;
        if (c != kMark[seen]) return false;
        if (++seen == kMark.size()) return true;
    }
    return false;
}

const EmojiVO* EmojiProvider::Match(std::string_view text, std::size_t at, bool isEmoticon) const {
    const std::string_view rest = text.substr(at);
    const auto found = m_byFirstCharacter.find(FirstCharacter(rest));
    if (found == m_byFirstCharacter.end()) return nullptr;
    // Entries are tried in the order Init added them. If one sequence begins with another, the
    // longer one is found only if it was added first.
    for (const EmojiVO* const emoji : found->second) {
        if (emoji->IsEmoticon == isEmoticon && rest.starts_with(emoji->symbol.sequence)) return emoji;
    }
    return nullptr;
}
const engine::EmojiSymbol* EmojiProvider::MatchEmoji(std::string_view text, std::size_t at) const {
    // The bounds are checked first, as substr throws for a position past the end.
    const EmojiVO* const emoji = at < text.size() ? Match(text, at, IsEmoticon(text)) : nullptr;
    return emoji ? &emoji->symbol : nullptr;
}

template <class Replace>
std::string EmojiProvider::Replaced(std::string_view text, const Replace& replace) const {
    const bool isEmoticon = IsEmoticon(text);
    std::string replaced;
    for (std::size_t at = 0; at < text.size();) {
        if (const EmojiVO* const emoji = Match(text, at, isEmoticon)) {
            replaced += replace(*emoji);
            at += emoji->symbol.sequence.size();
        } else {
            replaced += text[at++];
        }
    }
    return replaced;
}

std::vector<const EmojiVO*> EmojiProvider::GetMatches(std::string_view text) const {
    std::vector<const EmojiVO*> matches;
    // Used only for its walk through the text; the string it builds is dropped.
    Replaced(text, [&](const EmojiVO& emoji) {
        matches.push_back(&emoji);
        return "";
    });
    return matches;
}
const EmojiVO* EmojiProvider::FindEmoticon(std::string_view text) const {
    for (const EmojiVO* const emoji : GetMatches(text)) {
        // Animated pictures count as stickers too, even without IsEmoticon, so an ordinary message
        // can also hold one.
        if (emoji->IsSticker()) return emoji;
    }
    return nullptr;
}
bool EmojiProvider::HasEmoji(std::string_view text) const {
    for (const EmojiVO* const emoji : GetMatches(text)) {
        if (!emoji->IsSticker()) return true;
    }
    return false;
}

static std::string WordOf(const EmojiVO& emoji) {
    const auto* const row = COMMON_EMOJI_INFO::Instance().GetEmojiInfo(emoji.symbol.sequence);
    return Util::Text(row && !row->ReplaceText.empty() ? row->ReplaceText : "CHAT_MESSAGE_EMOJI");
}
std::string EmojiProvider::WithoutEmojis(std::string_view text) const {
    if (IsEmoticon(text)) return std::string(text);
    // Pictures that belong to a group are put back by their own sequence. Trimming removes the
    // blanks that a deleted emoji leaves at either end.
    return std::string(Trim(
        Replaced(text, [](const EmojiVO& emoji) { return emoji.Group == 0 ? std::string() : emoji.symbol.sequence; })));
}
std::string EmojiProvider::ReplaceEmoticon(std::string_view text) const {
    const EmojiVO* const sticker = FindEmoticon(text);
    // The word takes the place of the whole message, so other text beside the sticker is lost.
    return sticker ? WordOf(*sticker) : std::string(text);
}
std::string EmojiProvider::ReplaceAll(std::string_view text) const {
    return Replaced(text, WordOf);
}

}  // namespace game
