/*
 * Sets icons, tier marks, rank marks and level plates on a sprite and checks which name it ends up
 * with. The functions look up a sprite key for the content and then the sprite name in
 * CLIENT_SPRITE_INFO. What happens without a match differs: the old sprite stays, the name is
 * emptied, a default is shown or the object is hidden. Hero colours and festival icons are checked
 * without the fixture.
 */
#include <gtest/gtest.h>

#include "data/shown/ContentLook.h"
#include "data/shown/Icons.h"
#include "data/shown/LevelPlate.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Test.h"
#include "engine/Widgets.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// The tables are shared instances, so they are filled before each test and freed after it. The
// sprite is a member with an initializer and exists before the constructor's body runs.
struct Icons : testing::Test {
    Icons() {
        LoadSample<CLIENT_SPRITE_INFO>(R"(
            [SPRITE]
            SpriteKey           SpriteName
            MEAT                meat
            MAIL_ICON_DEFAULT   letter
            MAIL_ICON_SCOUT     glass
            SPR_STATE_HERO_CC   fist
            SPR_UNIT_TIER_07    seven
            SPR_UI_LEVEL_ICON_BG_01  plate
            SPR_UI_LEVEL_ICON_BG_02  redplate
        )");
        LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND SpritePortraitKey\n1 MEAT\n");
    }
    ~Icons() override {
        CLIENT_SPRITE_INFO::Instance().Free();
        CLIENT_RESOURCE_INFO::Instance().Free();
        reset();
    }
    Sprite& sprite = (new SceneObject("icon"))->add<Sprite>();
};

TEST_F(Icons, ShowTheContentOrKind) {
    Util::SetIcon(&sprite, ObjID(EnumCategory::Resource, EnumResourcePoint::Food));
    EXPECT_EQ(sprite.spriteName, "meat");
    Util::SetIcon(&sprite, ObjID(EnumCategory::Resource, 99));
    // Neither the resource 99 nor this effect has an icon in the tables. Both calls leave the
    // sprite alone, so meat from the first call must still be there.
    Util::SetIcon(&sprite, EnumBuffCategory::CriticalDamage);
    EXPECT_EQ(sprite.spriteName, "meat");
    Util::SetIcon(&sprite, EnumBuffCategory::CP);
    EXPECT_EQ(sprite.spriteName, "fist");
    Util::SetTierSprite(&sprite, 7);
    EXPECT_EQ(sprite.spriteName, "seven");
    // There is no key for tier 8. Unlike SetIcon, this empties the name, so no wrong tier remains
    // visible.
    Util::SetTierSprite(&sprite, 8);
    EXPECT_EQ(sprite.spriteName, "");
    Util::SetMailIconSprite(&sprite, EnumMail::ScoutOutpost);
    EXPECT_EQ(sprite.spriteName, "glass");
    // A kind of mail without an icon of its own gets the default letter.
    Util::SetMailIconSprite(&sprite, EnumMail::GuildSupportAsset);
    EXPECT_EQ(sprite.spriteName, "letter");
}

TEST_F(Icons, MarkTheFirstPlaces) {
    // The constant is the last rank that has a mark: 10 is still shown, 11 hides the object.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nCONST_RANK_SPRITE_NUM 10\n");
    Util::SetTopRankingSprite(&sprite, 1);
    EXPECT_EQ(sprite.spriteName, "Icon_RankMark_01");
    EXPECT_TRUE(sprite.object().active());
    Util::SetTopRankingSprite(&sprite, 10);
    // The number is put behind a fixed 0 and not padded to two digits, so rank 10 ends in 010.
    EXPECT_EQ(sprite.spriteName, "Icon_RankMark_010");
    Util::SetTopRankingSprite(&sprite, 11);
    EXPECT_FALSE(sprite.object().active());
    COMMON_CONST_INFO::Instance().Free();
}

TEST_F(Icons, PutLevelsOnAPlateThatWarnsOfEnemies) {
    auto& label = sprite.object().add<Label>();
    Util::MakeLevelUIForNameTag(&label, &sprite, 12, EnumNameTagTarget::Enemy);
    EXPECT_EQ(label.text + " " + sprite.spriteName, "12 redplate");
    // The label may be null, and the plate is still set. Enemy_Away gets the ordinary plate, so
    // only Enemy turns it red here.
    Util::MakeLevelUIForNameTag(nullptr, &sprite, 12, EnumNameTagTarget::Enemy_Away);
    EXPECT_EQ(sprite.spriteName, "plate");
}

TEST(HeroRarity, HasAColor) {
    // Colours may have six or eight digits. The last two of 00FF0080 do not count, as the result
    // equals a colour made from three parts.
    LoadSample<CLIENT_HERO_INFO>("[RARE]\nKIND Color\n1 FF0000\n2 00FF0080\n");
    EXPECT_EQ(Util::GetHeroRareColor(1), (engine::Color{1, 0, 0}));
    EXPECT_EQ(Util::GetHeroRareColor(2), (engine::Color{0, 1, 0}));
    // A rarity without a row gives the default colour.
    EXPECT_EQ(Util::GetHeroRareColor(3), engine::Color());
    CLIENT_HERO_INFO::Instance().Free();
}

TEST(FestivalIcons, TellTheMissionsApart) {
    using enum EnumMissionCategory;
    struct Case {
        EnumMissionCategory category;
        std::uint64_t kind;
        std::string_view icon;  // the icon's name after SPR_GUILD_FESTIVAL_
    };
    // The category alone does not always settle the icon. ResourceConsume shows gold for kind 5
    // but the event icon for 4, and TimedTaskAccel has a building icon for 7 and a general one for
    // 3. ItemGroupConsume knows 103 but has nothing for 105.
    const Case cases[] = {
        {BuildingUpgrade, 1, "MISSION_CONSTUCT"},
        {BuildingReward, 1, "MISSION_BUILDING"},
        {BuildingPurchase, 1, "MISSION_MARKET"},
        {ItemGroupConsume, 103, "HEROPIECE_RARE"},
        {ItemGroupConsume, 105, ""},
        {HeroAwaken, 1, "MISSION_HERO_PROMOTION"},
        {HeroPossession, 1, "MISSION_HERO"},
        {KillEliteKind, 1, "MISSION_ELITE"},
        {KillPoint, 1, "MISSION_BATTLE"},
        {ResourceConsume, 5, "MISSION_USE_GOLD"},
        {ResourceConsume, 4, "MISSION_EVENT"},
        {GuildHelpTask, 1, "MISSION_SUPPORT"},
        {GuildAcquireCoin, 1, "MISSION_GUILD"},
        {TimedTaskAccel, 7, "MISSION_BUILD"},
        {TimedTaskAccel, 3, "MISSION_ACCEL"},
        {None, 0, ""},
    };
    for (const Case& c : cases) {
        const auto key = Util::GetGuildFestivalMissionIconSpriteKey(ObjID::MakeContentID(c.category, c.kind));
        // Where no icon is expected the whole key must be empty, not just the prefix.
        EXPECT_EQ(key, c.icon.empty() ? "" : "SPR_GUILD_FESTIVAL_" + std::string(c.icon));
    }
}

}  // namespace
}  // namespace game
