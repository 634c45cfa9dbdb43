// Emoji and emoticons: what stands for each in a message, how it looks, and in which groups players find them. Some
// rows are for one kind of phone; all but GetTABLE leave out those of others.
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
        Row,      // as the column has it: of an emoji it is the code of the character
        Message,  // where the character itself stands
    };

    // Of "1F600", "u1f600" or "0x1F600"; empty when no character has that code.
    static std::string CharacterOf(std::string_view code);

    bool PostLoad() override;

    const HashMap<std::string, const tagTABLE*>& GetAllEmojiInfo() const { return m_byText; }  // as in messages
    const tagTABLE* GetEmojiInfo(const std::string& keyword) const;
    std::optional<LocalizedSprite> GetSpriteInfo(const std::string& keyword, KeywordOf place) const;

    List<const tagTABLE*> GetEmojiList(std::int32_t groupIdx) const;  // by their KIND
    std::vector<std::int32_t> GetAllEmojiGroup() const;               // those that players get to see

private:
    HashMap<std::string, const tagTABLE*> m_byText;
    std::map<std::int32_t, std::vector<const tagTABLE*>> m_groups;
};

}  // namespace game
