// Emoji and emoticons: their texts in messages, their pictures and their groups. Some rows are only for one kind of
// phone; all functions except GetTABLE leave out rows for other phones.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/containers/HashMap.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/base/COMMON_EMOJI_INFO.h"

namespace game {

class COMMON_EMOJI_INFO final : public gen::COMMON_EMOJI_INFO {
public:
    enum E_PLATFORM_TYPE { All, AOS, IOS };
    enum class KeywordOf {
        Row,      // as in the column, where an emoji has its character's code
        Message,  // as in messages, where an emoji is the character itself
    };

    // The character for "1F600", "u1f600" or "0x1F600"; empty if no character has that code.
    static std::string CharacterOf(std::string_view code);

    bool PostLoad() override;

    const HashMap<std::string, const tagTABLE*>& GetAllEmojiInfo() const { return m_byText; }  // by text in messages
    const tagTABLE* GetEmojiInfo(const std::string& keyword) const;
    std::optional<LocalizedSprite> GetSpriteInfo(const std::string& keyword, KeywordOf place) const;

    List<const tagTABLE*> GetEmojiList(std::int32_t groupIdx) const;  // sorted by KIND
    std::vector<std::int32_t> GetAllEmojiGroup() const;               // only groups that players can see

private:
    HashMap<std::string, const tagTABLE*> m_byText;
    std::map<std::int32_t, std::vector<const tagTABLE*>> m_groups;
};

}  // namespace game
