/*
 * Packs the background and symbol of a guild mark into one number, takes them apart again and
 * finds the sprite of each in the guild table.
 */
#include <gtest/gtest.h>

#include "data/shown/GuildMark.h"
#include "data/tables/CLIENT_GUILD_INFO.h"

namespace game {
namespace {

TEST(GuildMark, IsOneNumberOfTwo) {
    // The symbol is multiplied by 100'000'000 and the background added: 300 and 12 give
    // 30'000'000'012. A background must stay below that factor, or it would run into the symbol.
    const std::int64_t mark = Util::MakeGuildMarkValue(12, 300);
    EXPECT_EQ(mark, 30'000'000'012);
    EXPECT_EQ(Util::GetGuildMarkBackGroundValue(mark), 12);
    EXPECT_EQ(Util::GetGuildMarkSymbolValue(mark), 300);

    CLIENT_GUILD_INFO::DestroyInstance();
    ASSERT_TRUE(
        CLIENT_GUILD_INFO::Instance().LoadText("[FIELDNAMES]\nKIND\tIcon\tBig\n[GUILDINFO]\n[MARKBACKGROUND]"
                                               "\n12\tsmall\tbig\n[MARKSYMBOL]\n300\tstar\tbigstar\n"
                                               "[MEMBERRANKPOWER]\n[CONST]\n",
                                               "guild"));
    EXPECT_EQ(Util::GetGuildMarkBackGroundSpriteKey(mark, Util::SpriteSize::Icon), "small");
    // A plain 12 is a mark as well, with symbol 0.
    EXPECT_EQ(Util::GetGuildMarkBackGroundSpriteKey(12, Util::SpriteSize::Big), "big");
    EXPECT_EQ(Util::GetGuildMarkSymbolSpriteKey(mark, Util::SpriteSize::Big), "bigstar");
    // The mark 1 has the symbol 0, for which there is no row, so the key is empty.
    EXPECT_EQ(Util::GetGuildMarkSymbolSpriteKey(1, Util::SpriteSize::Big), "");
    CLIENT_GUILD_INFO::DestroyInstance();
}

}  // namespace
}  // namespace game
