// The card of a kind of unit, as all windows show it.
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "model/User.h"
#include "model/troops/UnitStatContainer.h"
#include "net/answer/INFO_UNIT.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_UNIT.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {
namespace {

struct CardPlace : Component {
    BoundGroup<UnitSlot> slot{"slot"};
};

std::string Text(const GUI_UnitSlot& card) {  // "small face tier3 1,200 +5"
    std::string text = dynamic_cast<const GUI_UnitBigSlot*>(&card) ? "big" : "small";
    if (card.obj_SlotEmptyParent->active()) text += " free";
    if (!card.obj_SlotParent->active()) return text;
    if (card.spr_portrait->active()) text += " " + card.spr_portrait->spriteName;
    if (card.spr_tier->active()) text += " " + card.spr_tier->spriteName;
    if (card.obj_level->active()) text += " " + card.lbl_level->text;
    if (card.obj_Reinforce->active()) text += " " + card.lbl_Reinforce->text;
    if (card.obj_lock->active()) text += " locked " + card.lbl_lock->text;
    return text + (card.spr_dimmed->active() ? " dimmed" : "");
}

TEST_F(GuiFixture, AUnitsCardShowsWhatItsWindowWants) {
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND Tier\n1 1 3");
    LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND PublicInfoKIND Tier\n1 2 3");
    LoadSample<COMMON_UNIT_PUBLIC_INFO>(
        "[TABLE]\nKIND PortraitSpriteKey BigPortraitSpriteKey\n1 FACE FACES\n2 TANK TANKS");
    LoadSample<CLIENT_SPRITE_INFO>(
        "[SPRITE]\nSpriteKey SpriteName\nFACE face\nTANK tank\nTANKS tanks\nSPR_UNIT_TIER_03 tier3");
    User::DestroyInstance();
    const auto grade = ToBytes(answer::INFO_UNIT_STAT{.ContentID = ObjID::MakeContentID(EnumCategory::UnitStat, 9),
                                                      .UnitContentID = ObjID(EnumCategory::Soldier, 1).ContentID(),
                                                      .UnitEnhanceLv = 5});
    User::UnitStatContainer().Upsert(*static_cast<const proto::INFO_UNIT_STAT*>(Root(grade)));

    const ObjID soldier(EnumCategory::Soldier, 1), vehicle(EnumCategory::Vehicle, 1);
    const struct {
        ObjID unit;
        UnitSlotOptions options;
        const char* card;
    } cases[] = {
        {soldier, {.count = 1200}, "small face tier3 1,200 +5"},
        {soldier, {.enhanced = 0, .lock = "Lv.7"}, "small face tier3 locked Lv.7 dimmed"},
        {vehicle, {.card = UnitCard::ByType}, "big tanks tier3"},
        {soldier, {.onlyPortrait = true, .card = UnitCard::ByType}, "small face"},
    };
    const auto& slot = (new SceneObject("place"))->add<CardPlace>().slot;
    for (const auto& c : cases) {
        EXPECT_EQ(Text(slot->Show(c.unit, c.options)), c.card);
        int shown = 0;
        for (const auto* const card : slot->wrapper->object().getAll<GUI_UnitSlot>(true)) shown += card->active();
        EXPECT_EQ(shown, 1);
    }
    slot->ShowEmpty();
    EXPECT_EQ(Text(slot->wrapper->SLOT()), "small free");
    User::DestroyInstance();
}

}  // namespace
}  // namespace game
