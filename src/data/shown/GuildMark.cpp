/*
 * Turns a guild's mark, or the number of one of its parts, into sprite keys from the tables. The
 * type of the number picks the overload: an std::int64_t is split first and the part passed on as
 * an int, so 300000007 asks for background 7 or symbol 3, while an int is looked up as it is.
 */
#include "data/shown/GuildMark.h"

#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_NATIONAL_FLAG_INFO.h"

namespace game::Util {

template <class Row>
static std::string SpriteKey(const Row* row, SpriteSize size) {
    // A number without a row in the table ends here as an empty key.
    if (!row) return {};
    return std::string(size == SpriteSize::Big ? row->BigSpriteKey : row->IconSpriteKey);
}

std::string GetGuildMarkBackGroundSpriteKey(int background, SpriteSize size) {
    return SpriteKey(CLIENT_GUILD_INFO::Instance().GetMARKBACKGROUND(background), size);
}
std::string GetGuildMarkBackGroundSpriteKey(std::int64_t mark, SpriteSize size) {
    return GetGuildMarkBackGroundSpriteKey(GetGuildMarkBackGroundValue(mark), size);
}
std::string GetGuildMarkSymbolSpriteKey(int symbol, SpriteSize size) {
    return SpriteKey(CLIENT_GUILD_INFO::Instance().GetMARKSYMBOL(symbol), size);
}
std::string GetGuildMarkSymbolSpriteKey(std::int64_t mark, SpriteSize size) {
    return GetGuildMarkSymbolSpriteKey(GetGuildMarkSymbolValue(mark), size);
}

std::string GetGuildNationalitySpriteKey(int nationality) {
    const auto* const row = COMMON_NATIONAL_FLAG_INFO::Instance().GetTABLE(nationality);
    return row ? std::string(row->Portrait) : std::string();
}

}  // namespace game::Util
