/*
 * These tests cover customizing items, the emojis that depend on them, and constants read by name.
 * The emoji tests share a fixture that loads sprites, customizing items and emojis, and then runs
 * PostLoad, which prepares the emoji lookups from all three. From there the tests ask for emojis
 * by message text, by group and by keyword. The platform of the engine's device also matters,
 * because PostLoad picks rows by it.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_EMOJI_INFO.h"
#include "engine/Device.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Customizing, ShowsVisibleItemsOfAType) {
    const auto& items = LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
        [CONST]
        DEFAULT_ISLE_SKIN_KIND  7
        DEFAULT_TROOPSKIN_KIND  8
        DEFAULT_MODELVIEW_KIND  9
        [TABLE]
        KIND  CustomizingType  Visible
        3     IsleSkin         true
        1     IsleSkin         true
        2     IsleSkin         false
        4     NameSkin         false
    )");
    const auto skins = items.GetCustomizingGroup(EnumCustomizingType::IsleSkin);
    // Three rows are of this type, but the hidden kind 2 drops out. The other two keep the order
    // of the table, so 3 comes before 1.
    ASSERT_EQ(skins.size(), 2u);
    EXPECT_EQ(skins[0].KIND, 3);
    EXPECT_TRUE(items.GetCustomizingGroup(EnumCustomizingType::NameSkin).empty());
    // Defaults come from the CONST section and needn't be rows of the table: there is no kind 7
    // here. A type without such a constant gives 0.
    EXPECT_EQ(items.GetDefaultSkinKIND(EnumCustomizingType::IsleSkin), 7);
    EXPECT_EQ(items.GetDefaultSkinKIND(EnumCustomizingType::TroopSkin), 8);
    EXPECT_EQ(items.GetDefaultSkinKIND(EnumCustomizingType::Emoticon), 0);
}

// Loads the three tables that emoji lookups need. PostLoad of the emoji table has to come last,
// since it looks at the sprites for pictures and at the customizing items for visible groups.
struct EmojiTable : testing::Test {
    EmojiTable() {
        LoadSample<CLIENT_SPRITE_INFO>(R"(
            [ATLAS]
            AtlasKey  Path  AtlasName
            faces     ui    Faces
            [SPRITE]
            SpriteKey  SpriteName  AtlasKey
            smile      Smile01     faces
            grin       Grin01      faces
            lost       Lost01      nowhere
        )");
        LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
            [TABLE]
            KIND  Visible
            1     true
            2     false
            5     true
        )");
        // Each row tests one rule. Keywords 12 and 11 write the same character with and without a
        // leading u and in different case. Row 13 is for another platform than Android, 14 is half
        // of a surrogate pair and so no character, 15 isn't a hexadecimal code, and 16 has no
        // keyword. Row 23 has a sprite whose atlas doesn't exist.
        LoadSample<COMMON_EMOJI_INFO>(R"(
            [TABLE]
            KIND  Keyword  SpriteKey  Group  IsUTF16  Platform
            12    u1f600   smile      5      true     0
            11    1F600    grin       5      true     1
            13    1f601    smile      5      true     2
            14    d800     smile      5      true     0
            15    smile!   smile      5      true     0
            16    -        smile      5      true     0
            21    hello    smile      1      false    0
            22    hello    grin       1      false    0
            23    hello    lost       1      false    0
            31    bye      lost       2      false    0
            41    well     grin       3      false    0
        )")
            .PostLoad();
    }
    // Member initializers run before the constructor's body, so this reference is taken before the
    // samples are loaded and counts on them filling the same instance.
    const COMMON_EMOJI_INFO& emojis = COMMON_EMOJI_INFO::Instance();
};

TEST_F(EmojiTable, FindsWhatStandsInMessages) {
    struct Case {
        const char* name;
        const char* text;
        std::int64_t KIND;
    };
    // A message holds the character itself, so the code that spells it in the table finds nothing.
    // Where several rows share a keyword, the first one in the table answers: 12 and not 11, 21
    // and not 22.
    const Case cases[] = {
        {"the first row of a character", "\U0001F600", 12},
        {"for other phones", "\U0001F601", 0},
        {"no character", "smile!", 0},
        {"an emoticon", "hello", 21},
        {"a code", "1F600", 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const auto* const emoji = emojis.GetEmojiInfo(c.text);
        EXPECT_EQ(emoji ? emoji->KIND : 0, c.KIND);
    }
    // Rows 11 and 12 of group 5 remain, and 21 and 22 of group 1.
    EXPECT_EQ(emojis.GetAllEmojiInfo().size(), 4u);
    // PostLoad leaves rows out of the lookups only; the table itself still has them.
    EXPECT_TRUE(emojis.GetTABLE(13));
}

TEST_F(EmojiTable, HoldsThoseOfAnIPhoneThere) {
    // The platform counts while PostLoad runs, not when a lookup is made. It is set back at once
    // because the device is shared with other tests.
    engine::device().platform = engine::Platform::IPhone;
    COMMON_EMOJI_INFO::Instance().PostLoad();
    engine::device().platform = engine::Platform::Android;
    EXPECT_TRUE(emojis.GetEmojiInfo("\U0001F601"));
    // Row 13 has come in and row 11 has gone, so the count is still 2. A repeated PostLoad
    // replaces the earlier lookups instead of adding to them.
    EXPECT_EQ(emojis.GetEmojiList(5).size(), 2u);
}

TEST_F(EmojiTable, GroupsThem) {
    EXPECT_EQ(emojis.GetAllEmojiGroup(), (std::vector<std::int32_t>{1, 5}));  // 2 is hidden, 3 has no item
    const auto faces = emojis.GetEmojiList(5);
    ASSERT_EQ(faces.size(), 2u);
    // Row 12 stands first in the table, yet 11 leads here: the list of a group doesn't keep the
    // order of the rows.
    EXPECT_EQ(faces[0]->KIND, 11);
    EXPECT_TRUE(emojis.GetEmojiList(9).empty());
}

TEST_F(EmojiTable, KnowsTheirPictures) {
    using KeywordOf = COMMON_EMOJI_INFO::KeywordOf;
    struct Case {
        const char* keyword;
        // Tells whether the keyword is text from a message or the spelling of the Keyword column.
        // The same word can lead to different rows: "hello" gives the picture of row 21 as Message
        // and that of row 22 as Row.
        KeywordOf place;
        const char* sprite;
    };
    const Case cases[] = {
        {"\U0001F600", KeywordOf::Message, "Smile01"},
        {"1F600", KeywordOf::Row, "Grin01"},
        {"1F600", KeywordOf::Message, ""},
        {"hello", KeywordOf::Message, "Smile01"},
        {"hello", KeywordOf::Row, "Grin01"},
        {"bye", KeywordOf::Row, ""},
        {"1f601", KeywordOf::Row, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.keyword);
        const auto sprite = emojis.GetSpriteInfo(c.keyword, c.place);
        // A missing sprite is compared as an empty name, so the cases need no column of their own
        // for it.
        EXPECT_EQ(sprite ? sprite->spriteName : "", c.sprite);
        if (sprite) EXPECT_EQ(sprite->atlasName, "Faces");
    }
}

TEST(Constants, AreFoundByNameAndType) {
    const auto& constants = LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        GUILD_NAME_MAX  12
        FIELDWORKER_ACC_LIMIT_TIME  0.5
        CONST_TRANSLATE_KEY  abc
    )");
    EXPECT_EQ(constants.GetValue<std::int16_t>("GUILD_NAME_MAX"), std::int16_t{12});
    EXPECT_EQ(constants.GetValue<double>("FIELDWORKER_ACC_LIMIT_TIME"), 0.5);
    EXPECT_EQ(constants.GetValue<std::string_view>("CONST_TRANSLATE_KEY"), "abc");
    // The type has to match as well as the name: this constant is held as a 16-bit number and
    // isn't converted to a wider one. The next check shows that the beginning of a name isn't
    // enough.
    EXPECT_FALSE(constants.GetValue<std::int32_t>("GUILD_NAME_MAX"));
    EXPECT_FALSE(constants.GetValue<std::int16_t>("GUILD_NAME"));
}

}  // namespace
}  // namespace game
