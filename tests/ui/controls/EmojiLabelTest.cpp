/*
 * Checks how emojis in a text are found and drawn, in a chat label and as a single sticker. The
 * sample tables link a keyword to a sprite and the sprite to its atlas. The label leaves
 * characters marked as UTF-16 to a separate texture, while bracketed keywords are shown by
 * SetEmoticonSprite on a sprite.
 */
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_EMOJI_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/controls/UILabel4Emoji.h"

namespace game {
namespace {

TEST(EmojiLabel, LetsATextureDrawWhatTheFontHasNot) {
    LoadSample<CLIENT_SPRITE_INFO>(R"(
        [ATLAS]
        AtlasKey  Path   AtlasName
        faces     ui     Faces
        stickers  atlas  stickers
        [SPRITE]
        SpriteKey  SpriteName  AtlasKey
        smile      Smile01     faces
        dance      "tired dog" stickers
    )");
    LoadSample<COMMON_EMOJI_INFO>(R"(
        [TABLE]
        KIND  Keyword   SpriteKey  Group  IsUTF16  Platform  IsAni  FPS  Prefix
        12    u1f600    smile      0      true     0         false  0    -
        21    [#cat]    smile      1      false    0         false  0    -
        22    [#dance]  dance      1      false    0         true   2    t
    )")
        .PostLoad();
    const GuiPlace place;
    auto& object = *new SceneObject("chat");
    auto& texture = (new SceneObject("emojis", &object))->add<TextureWidget>();
    auto& label = object.add<UILabel4Emoji>();
    // The label is put together by hand here, so its texture is set through the field's Ref base.
    static_cast<Ref<TextureWidget>&>(label.mEmojiTexture) = Ref<TextureWidget>(texture);
    const struct {
        const char* text;
        bool has;
        std::size_t drawn;
    } cases[] = {{"Hi", false, 0}, {"Hi \U0001F600 and \U0001F600", true, 2}, {"[#cat]", true, 0}, {"", false, 0}};
    // A drawn emoji has four corners, so two of them make 8. "[#cat]" counts as an emoji but is
    // not drawn by the texture, which then stays hidden.
    for (const auto& c : cases) {
        label.text = c.text;
        step();
        EXPECT_EQ(label.hasEmojis(), c.has) << c.text;
        EXPECT_EQ(label.printEmojis().corners.size(), 4 * c.drawn) << c.text;
        EXPECT_EQ(texture.isVisible(), c.drawn > 0) << c.text;
    }
    // The scale is limited to 3.
    label.setEmojiScale(5);
    EXPECT_EQ(label.emojiScale(), 3);

    auto& sprite = (new SceneObject("sticker", &object))->add<Sprite>();
    EXPECT_TRUE(SetEmoticonSprite(&sprite, "[#cat]").hasPicture);
    EXPECT_EQ(sprite.spriteName, "Smile01");
    EXPECT_TRUE(SetEmoticonSprite(&sprite, "[#dance]").hasPicture);
    // The animation runs through the sprites of its atlas that begin with the prefix "t". At 2
    // pictures a second it changes every 0.5 seconds and starts over after the last.
    for (const char* const picture : {"thumbs up", "tired dog", "thumbs up"}) {
        step(0);
        EXPECT_EQ(sprite.spriteName, picture);
        step(0.5);
    }
    EXPECT_FALSE(SetEmoticonSprite(&sprite, "Hi").hasPicture);
    EXPECT_FALSE(sprite.isVisible());
    EXPECT_TRUE(SetEmojiLabel(&label, "Hi \U0001F600", 400).hasPicture);
    EXPECT_LT(label.width, 400);
    // A text that is nothing but a keyword takes no room in the label and is cleared from it,
    // since a sprite shows it instead.
    EXPECT_EQ(SetEmojiLabel(&label, "[#cat]", 400).size, Vec2());
    EXPECT_EQ(label.text, "");
}

}  // namespace
}  // namespace game
