/*
 * Checks that Util::SpriteTo gives a sprite its atlas and picture, either by a key of the sprite
 * table or by a text key whose text is such a key. One sprite is used throughout, so each step
 * also shows what the previous one left behind.
 */
#include "data/TextFiles.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "engine/Test.h"
#include "engine/Widgets.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using LocalizedSpriteTest = TextFiles;

TEST_F(LocalizedSpriteTest, FindsPicturesByTheirKeyOrThatOfAText) {
    WriteResource("atlas/logos.json", R"({"kind": "Atlas"})");
    LoadTexts("SPR_LOGO_LOCAL\tSPR_LOGO_ENG\n");
    LoadSample<CLIENT_SPRITE_INFO>(R"(
        [ATLAS]
        AtlasKey  Path   AtlasName
        LOGOS     atlas  logos
        [SPRITE]
        SpriteKey     AtlasKey  SpriteName
        SPR_LOGO_ENG  LOGOS     logo_eng
        SPR_PLAIN     -         plain
        SPR_LOST      NONE      lost
    )");
    auto& sprite = (new SceneObject("sprite"))->add<Sprite>();
    EXPECT_TRUE(Util::SpriteTo(&sprite, "SPR_LOGO_LOCAL"));
    EXPECT_EQ(sprite.atlasName + ":" + sprite.spriteName, "logos:logo_eng");
    EXPECT_TRUE(sprite.atlas);
    // This row names no atlas, so the sprite keeps the one from the step before and only its
    // picture changes.
    EXPECT_TRUE(Util::SpriteTo(&sprite, "SPR_PLAIN"));
    EXPECT_EQ(sprite.atlasName + ":" + sprite.spriteName, "logos:plain");
    // SPR_LOST has a row, but its atlas key NONE has none. A failed call must leave the picture as
    // it was.
    for (const char* key : {"SPR_LOST", "SPR_UNKNOWN", ""}) EXPECT_FALSE(Util::SpriteTo(&sprite, key)) << key;
    EXPECT_EQ(sprite.spriteName, "plain");
    CLIENT_SPRITE_INFO::Instance().Free();
    reset();
}

}  // namespace
}  // namespace game
