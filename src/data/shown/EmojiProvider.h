// Finds the pictures in messages: emojis, which are characters, and stickers, which are keywords such as "[#cat]". In a
// message that begins with "[#", only stickers count, in others only emojis.
//     if (const EmojiVO* sticker = EmojiProvider::Instance().FindEmoticon(chat.Message())) ...
#pragma once
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "core/TSingleton.h"
#include "core/containers/HashMap.h"
#include "engine/TextPrinter.h"

namespace game {

struct EmojiVO {
    bool IsSticker() const { return IsEmoticon || IsAni; }

    engine::EmojiSymbol symbol;  // its `sequence` is the picture's text in messages
    bool IsEmoticon = false;
    bool IsAni = false;      // animated
    std::int32_t Group = 0;  // the pack of stickers; 0: an emoji
    std::int32_t FPS = 0;
    std::vector<std::string> Frames;  // names of its pictures in the atlas
};

class EmojiProvider final : public TSingleton<EmojiProvider> {
public:
    void Init();  // once the tables are loaded

    static bool IsEmoticon(std::string_view text);  // whether the message is one for stickers
    std::vector<const EmojiVO*> GetMatches(std::string_view text) const;
    const EmojiVO* FindEmoticon(std::string_view text) const;  // the first sticker; null without one
    bool HasEmoji(std::string_view text) const;
    const engine::EmojiSymbol* MatchEmoji(std::string_view text, std::size_t at) const;  // null: none begins at `at`

    std::string WithoutEmojis(std::string_view text) const;    // stickers stay
    std::string ReplaceEmoticon(std::string_view text) const;  // a text with a sticker becomes the sticker's word
    std::string ReplaceAll(std::string_view text) const;       // each picture becomes its word

private:
    friend TSingleton;
    EmojiProvider() { Init(); }
    const EmojiVO* Match(std::string_view text, std::size_t at, bool isEmoticon) const;
    template <class Replace>
    std::string Replaced(std::string_view text, const Replace& replace) const;

    std::deque<EmojiVO> m_emojis;
    HashMap<std::string, std::vector<const EmojiVO*>> m_byFirstCharacter;  // the first match counts
};

}  // namespace game
