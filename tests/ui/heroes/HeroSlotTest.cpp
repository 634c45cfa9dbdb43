/*
 * Fills one hero slot again and again and checks what it draws: stars for the grade, the reason
 * why a hero is busy, and the portrait with its background. Make sets the whole slot from a hero
 * and some options, while the small setters add marks on top of it. Since a slot is used for one
 * hero after another, each Make also has to undo what the hero before and the setters left behind.
 */
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {
namespace {

struct HeroSlots : GuiFixture {
    HeroSlots() {
        // Five usual grades, and up to 4 pieces on the way to the next. The STARUI row is picked
        // by the number of pieces: row 0 is a whole star and row 2 one with two pieces. Rows for
        // other numbers aren't needed here.
        LoadSample<COMMON_HERO_GRADE_INFO>(R"(
            [CONST]
            DEFAULT_GRADE_LEVEL  5
            DEFAULT_GRADE_PIECE  0
            MAX_PIECE_COUNT      4
            [STARUI]
            KIND  NormalSmallStarSprite  LimitSmallStarSprite
            0     STAR                   LIMIT
            2     HALF                   HALFLIMIT)");
        LoadSample<CLIENT_SPRITE_INFO>(R"(
            [SPRITE]
            SpriteKey  SpriteName
            STAR       star
            HALF       half
            LIMIT      limit
            HALFLIMIT  halflimit
            FACE       face
            RARE       rare
            SPR_HERO_STATE_WOUNDED_ICON_SLOT  hurt)");
        // Hero 7 is of rarity 2, the only one that has a background below. Hero 8, of rarity 1,
        // has none.
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND Rare PortraitSpriteKey\n7 2 FACE\n8 1 FACE");
        LoadSample<CLIENT_HERO_INFO>("[RARE]\nKIND BGSpriteKey\n2 RARE");
        slot = (new SceneObject("place"))->add<GUI_HeroSlotWrapper>().SLOT();
    }
    Ref<GUI_HeroSlot> slot;
};

TEST_F(HeroSlots, ShowWholeAndBegunStars) {
    // In the expected text the usual stars stand before the plus and the limit stars after it.
    // Grade {7, 2} is five usual stars, then 7 - 5 = 2 limit stars and one begun with two pieces.
    const struct {
        const char* name;
        Util::HeroStep grade;
        const char* stars;
    } cases[] = {
        {"whole ones", {3, 0}, "star star star+"},
        {"one has begun", {3, 2}, "star star star half+"},
        {"the last of the usual ones", {5, 0}, "star star star star star+"},
        {"beyond them", {5, 2}, "star star star star star+halflimit"},
        {"limit stars", {7, 2}, "star star star star star+limit limit halflimit"},
        {"no grade at all", {11, 0}, ""},
        {"no piece", {3, 5}, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        slot->Make(ShownHero(7, 1, c.grade));
        EXPECT_EQ(slot->stars.Text(), c.stars);
    }
    slot->Make(ShownHero(7, 1, {7, 0}));
    // Grade 7 has two limit stars, which lie over the first two places, so the usual star at index
    // 1 is switched off.
    EXPECT_FALSE(slot->spr_tier_left[1]->active());  // covered by a limit star
    slot->Make(ShownHero(7, 1, {1, 0}));
    // Without limit stars nothing covers the place any longer, and the sprite has to be switched
    // on again.
    EXPECT_TRUE(slot->spr_tier_left[1]->active());
}

TEST_F(HeroSlots, TellWhyAHeroCantBeUsed) {
    using namespace EnumHeroUseStateFlag;
    // In milliseconds. The extra half second keeps the countdown at 01:30 while the test runs;
    // with exactly 90 seconds it could already read 01:29.
    const std::int64_t end = GameTimer::Now().count() + 90'500;
    const struct {
        const char* name;
        HeroSlotOptions options;
        const char* text;  // in the middle, or above the time if there is one
        const char* time;
    } cases[] = {
        {"free", {}, "", ""},
        {"marches", {.use = {.Flag = FieldTaskKind_Move}}, "COMMON_HERO_STATE_BATTLE", ""},
        {"in hospital",
         {.use = {.Flag = HeroState_Wounded, .TimedTaskEndTime = end}},
         "COMMON_HERO_STATE_INJURY",
         "01:30"},
        {"without room for a time",
         {.use = {.Flag = HeroState_Wounded, .TimedTaskEndTime = end}, .stateForceCenter = true},
         "COMMON_HERO_STATE_INJURY",
         ""},
        {"wounded, but on his way",
         {.use = {.Flag = HeroState_Wounded | FieldTaskKind_SquadReturn}},
         "COMMON_UNIT_SLOT_RETURN",
         ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        slot->Make(ShownHero(7, 3, {1, 0}), c.options);
        const bool hasTime = *c.time;
        EXPECT_EQ(slot->obj_dimmedStateRoot->active(), *c.text != 0);
        // A free hero has no dimmed part at all, so its labels may hold anything.
        if (!*c.text) continue;
        // A text with a time goes to the upper label, a text alone to the one in the middle.
        // stateForceCenter picks the middle and drops the time even if an end time is given.
        EXPECT_EQ((hasTime ? slot->lbl_stateText : slot->lbl_stateTextCenter)->text, c.text);
        EXPECT_EQ(slot->obj_dimmedStateTimer->active(), hasTime);
        if (hasTime) EXPECT_EQ(slot->lbl_dimmedStateTimer->text, c.time);
    }
    // The last case left both flags set. The text speaks of the return, but the icon still tells
    // that he is wounded.
    EXPECT_EQ(slot->spr_State->spriteName, "hurt");
}

TEST_F(HeroSlots, KeepNothingOfTheHeroBefore) {
    slot->Make(ShownHero(7, 3, {1, 0}));
    EXPECT_EQ(slot->spr_portrait->spriteName, "face");
    EXPECT_EQ(slot->spr_occupationBackground->spriteName, "rare");
    slot->SetChecked(true);
    slot->SetSelect(true);
    slot->SetUseCount(3);
    // Level 0 means that no level is shown, so the label goes as well as the three marks set
    // above.
    slot->Make(ShownHero(8, 0, {1, 0}));
    EXPECT_FALSE(slot->obj_checked->active() || slot->obj_select->active() || slot->obj_UseRoot->active());
    EXPECT_FALSE(slot->obj_level->active());
    EXPECT_FALSE(slot->spr_occupationBackground->active());  // this hero isn't rare
    // No table knows kind 99, so the portrait has to be hidden instead of keeping the last face.
    slot->Make(ShownHero(99, 1, {1, 0}));
    EXPECT_FALSE(slot->spr_portrait->active());
    // The march writes to the middle label. The later text with a time belongs to the upper one,
    // and the middle one must not stay lit beneath it.
    slot->Make(ShownHero(7, 3, {1, 0}), {.use = {.Flag = EnumHeroUseStateFlag::FieldTaskKind_Move}});
    slot->Make(ShownHero(8, 3, {1, 0}));
    slot->SetDimmedTextUI("rests", "01:30");
    EXPECT_TRUE(slot->lbl_stateText->active());
    EXPECT_FALSE(slot->lbl_stateTextCenter->active());
}

}  // namespace
}  // namespace game
