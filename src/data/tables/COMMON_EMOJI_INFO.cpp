/*
 * Builds two indexes of the emoji for this phone, one by their text in messages and one by group,
 * and answers most lookups from them. Both point to the table's own rows, so PostLoad must fill
 * them again whenever the rows change. A search by the keyword column goes through the rows
 * instead, because m_byText knows a coded emoji by its character.
 */
#include "data/tables/COMMON_EMOJI_INFO.h"

#include <algorithm>
#include <charconv>

#include "core/QDebug.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/Device.h"
#include "engine/Text.h"

namespace game {

using Emoji = COMMON_EMOJI_INFO::tagTABLE;

static bool IsForThisPhone(const Emoji& emoji) {
    // Every platform except IPhone takes the AOS rows.
    const bool isIPhone = engine::device().platform == engine::Platform::IPhone;
    return emoji.Platform == COMMON_EMOJI_INFO::All ||
           emoji.Platform == (isIPhone ? COMMON_EMOJI_INFO::IOS : COMMON_EMOJI_INFO::AOS);
}

std::string COMMON_EMOJI_INFO::CharacterOf(std::string_view code) {
    // from_chars accepts no prefix for base 16, so "u" and "0x" must go first.
    if (code.starts_with('u')) code.remove_prefix(1);
    if (code.starts_with("0x")) code.remove_prefix(2);
    std::uint32_t number = 0;
    const char* const end = code.data() + code.size();
    const auto parsed = std::from_chars(code.data(), end, number, 16);
    const bool isSurrogate = 0xD800 <= number && number <= 0xDFFF;
    std::string character;
    // The whole code must be used up, or "1F600zz" would pass as 1F600. Surrogates and numbers
    // above 0x10FFFF are not characters in Unicode.
    if (parsed.ec == std::errc() && parsed.ptr == end && number <= 0x10FFFF && !isSurrogate) {
        engine::appendCodePoint(character, number);
    }
    return character;
}

bool COMMON_EMOJI_INFO::PostLoad() {
    m_byText.clear();
    m_groups.clear();
    for (const tagTABLE& emoji : GetTABLE()) {
        if (!IsForThisPhone(emoji)) continue;
        const std::string text = emoji.IsUTF16 ? CharacterOf(emoji.Keyword) : std::string(emoji.Keyword);
        if (text.empty()) {
            QDebug::LogError("Emoji {0} is left out: no text is \"{1}\"", emoji.KIND, emoji.Keyword);
            continue;
        }
        // A second row with the same text doesn't replace the first here, but it still joins its
        // group below.
        m_byText.emplace(text, &emoji);
        m_groups[emoji.Group].push_back(&emoji);
    }
    for (auto& [groupIdx, emojis] : m_groups) std::ranges::sort(emojis, {}, &tagTABLE::KIND);
    return true;
}

const Emoji* COMMON_EMOJI_INFO::GetEmojiInfo(const std::string& keyword) const {
    const auto emoji = m_byText.find(keyword);
    return emoji == m_byText.end() ? nullptr : emoji->second;
}

std::optional<LocalizedSprite> COMMON_EMOJI_INFO::GetSpriteInfo(const std::string& keyword, KeywordOf place) const {
    const auto spriteOf = [](const tagTABLE& emoji) {
        // A sprite without an atlas counts as no picture, so the search by row below keeps an
        // earlier one.
        const auto sprite = Util::FindSprite(emoji.SpriteKey);
        return sprite && !sprite->atlasName.empty() ? sprite : std::nullopt;
    };
    if (place == KeywordOf::Message) {
        const tagTABLE* const emoji = GetEmojiInfo(keyword);
        return emoji ? spriteOf(*emoji) : std::nullopt;
    }
    std::optional<LocalizedSprite> last;  // the last row with a picture counts
    for (const tagTABLE& emoji : GetTABLE()) {
        if (emoji.Keyword != keyword || !IsForThisPhone(emoji)) continue;
        if (const auto sprite = spriteOf(emoji)) last = sprite;
    }
    return last;
}

List<const Emoji*> COMMON_EMOJI_INFO::GetEmojiList(std::int32_t groupIdx) const {
    const auto group = m_groups.find(groupIdx);
    return group == m_groups.end() ? List<const tagTABLE*>() : group->second;
}

std::vector<std::int32_t> COMMON_EMOJI_INFO::GetAllEmojiGroup() const {
    std::vector<std::int32_t> visible;
    for (const auto& [groupIdx, emojis] : m_groups) {
        // A group's number is also the KIND of a customizing item, which decides whether players
        // see the group. Without such an item it stays hidden.
        const auto* const item = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(groupIdx);
        if (item && item->Visible) visible.push_back(groupIdx);
    }
    return visible;
}

}  // namespace game
