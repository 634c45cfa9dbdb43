/*
 * Fills the cards that show a kind of unit, and creates them on first use. UnitSlot::Show picks
 * the small or big card, gets it from the wrapper, and lets GUI_UnitSlot::Make clear and refill
 * it. The wrapper keeps one card of each size and shows one at a time. Since each Make starts by
 * clearing, marks such as selection, kills or training have to be set after it.
 */
#include "ui/slots/GUI_UnitSlot.h"

#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/loading/QdtManager.h"
#include "data/shown/Amount.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "engine/ScrollView.h"
#include "model/User.h"
#include "model/troops/UnitStatContainer.h"
#include "ui/controls/UIEffect.h"

namespace game {

void GUI_UnitSlot::Make(const ObjID& unit, const UnitSlotOptions& options) {
    Clear();
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    // A unit without a row gets no portrait, tier or grade, but its count and lock are still
    // shown.
    if (row) {
        // The card's class decides which portrait is used, so a big card has to be a
        // GUI_UnitBigSlot and not just a bigger template.
        const bool isBig = dynamic_cast<const GUI_UnitBigSlot*>(this) != nullptr;
        SetPortrait(isBig ? row->GetBigPortraitSpriteKey() : row->GetPortraitSpriteKey());
    }
    if (options.count) SetCount(*options.count);
    SetLock(options.lock);
    if (options.onlyPortrait || !row) return;
    spr_tier->object().setActive(true);
    Util::SetTierSprite(spr_tier, row->GetTier());
    // An explicit grade of 0 counts as given and hides the badge. Only when none is given is the
    // player's own total for the unit's category looked up.
    SetReinforce(options.enhanced.value_or(User::UnitStatContainer().GetTotalEnhanceLV(unit.Category())));
}
void GUI_UnitSlot::ShowEmpty() {
    // Has to come first: Clear switches the card's parent on and the empty place off, and the next
    // two lines turn that round.
    Clear();
    obj_SlotParent->setActive(false);
    obj_SlotEmptyParent->setActive(true);
}
void GUI_UnitSlot::Clear() {
    obj_SlotParent->setActive(true);
    for (SceneObject* const object :
         {obj_SlotEmptyParent.get(), &spr_portrait->object(), &spr_tier->object(), obj_level.get(), obj_killCount.get(),
          obj_Count.get(), obj_select.get(), obj_Reinforce.get(), obj_training.get()}) {
        object->setActive(false);
    }
    // Also removes the dimming, which SetLock controls.
    SetLock({});
}

void GUI_UnitSlot::SetPortrait(std::string_view spriteKey) {
    spr_portrait->object().setActive(true);
    Util::SpriteTo(spr_portrait, spriteKey);
}
// The count is written to the level label; lbl_Count belongs to SetCountText. The colour goes back
// to white here, so SetCountColor must be called after this.
void GUI_UnitSlot::SetCount(std::int64_t count) {
    obj_level->setActive(true);
    lbl_level->text = Util::MakeAmountString(count, {.fullset = true});
    SetCountColor(FONT_COLOR::WHITE_1);
}
void GUI_UnitSlot::SetKillCount(std::int64_t count) {
    obj_killCount->setActive(count >= 0);
    if (count >= 0) lbl_killCount->text = std::to_string(count);
}
void GUI_UnitSlot::SetCountText(const std::string& text) {
    obj_Count->setActive(!text.empty());
    lbl_Count->text = text;
}
// Grade 3 reads "+3"; 0 or less hides the badge.
void GUI_UnitSlot::SetReinforce(std::int64_t grade) {
    obj_Reinforce->setActive(grade > 0);
    lbl_Reinforce->text = "+" + std::to_string(grade);
}
// Uses the same sprite as the tier, so whichever is set last is seen. Categories other than these
// four get an empty key.
void GUI_UnitSlot::SetOccupation(EnumCategory units) {
    spr_tier->object().setActive(true);
    Util::SpriteTo(spr_tier, units == EnumCategory::Soldier     ? "SPR_UNIT_DELTAFORCE_ICON_SLOT"
                             : units == EnumCategory::Vehicle   ? "SPR_UNIT_VEHICLE_ICON_SLOT"
                             : units == EnumCategory::Aircraft  ? "SPR_UNIT_AIRCRAFT_ICON_SLOT"
                             : units == EnumCategory::Artillery ? "SPR_UNIT_ARTILLERY_ICON_SLOT"
                                                                : "");
}
void GUI_UnitSlot::SetTraining(std::int64_t secondsLeft, float partLeft, EnumCategory units) {
    obj_training->setActive(secondsLeft > 0);
    // With no time left the timer is hidden and its texts and fill keep their old values unseen.
    if (secondsLeft < 1) return;
    lbl_trainingTimer->text = Util::TimeSpanSecToDigitalString(secondsLeft);
    spr_trainingDimmed->fillAmount = partLeft;
    lbl_trainingText->text = Util::Text(units == EnumCategory::Vehicle    ? "BASE_UI_VEHICLE_FACTORY_DETAIL_DESC_32"
                                        : units == EnumCategory::Aircraft ? "BASE_UI_AIRCRAFT_FACTORY_DETAIL_DESC_32"
                                                                          : "");
}
// An empty string still locks the card, just without words; only nullopt unlocks it. Dimming
// follows the lock, so a separate SetDimmed has to come after this call.
void GUI_UnitSlot::SetLock(const std::optional<std::string>& text) {
    obj_lock->setActive(text.has_value());
    lbl_lock->text = text.value_or("");
    SetDimmed(text.has_value());
}
void GUI_UnitSlot::SetGrayScale(bool gray) {
    for (Sprite* const sprite : {spr_portrait.get(), spr_tier.get(), spr_frame.get()}) sprite->grayscale = gray;
}
void GUI_UnitSlot::SetSelect(bool select, bool simpleStyle) {
    obj_select->setActive(select);
    spr_selectLeftLine->object().setActive(!simpleStyle);
    spr_selectRightArrow->object().setActive(!simpleStyle);
}
void GUI_UnitSlot::SetDragScrollView(bool enable) {
    // Turning dragging off does not add the component to a card that never had it.
    if (enable || object().get<DragScrollView>()) object().getOrAdd<DragScrollView>().setEnabled(enable);
}

// Replaces the layout's placeholder with a new card. If the template fails to load, or has no card
// component, one of the class fitting the type is added, so a card always results.
static GUI_UnitSlot& Make(GUI_UnitSlotWrapper& place, std::string_view type) {
    constexpr std::string_view kDummyName = "dummySlot_unit";  // a placeholder in layouts
    for (const GUI_UnitSlot* const other : place.object().getAll<GUI_UnitSlot>()) {
        if (other->object().name == kDummyName) destroyNow(other->object());
    }
    SceneObject* made = Util::CreateGUISlot(type);
    if (!made) {
        QDebug::LogError("[{0}] Prefab Load Fail", type);
        made = new SceneObject(std::string(type));
    }
    made->setParent(&place.object());
    LocalResetTransform(*made);
    GUI_UnitSlot* const slot = made->get<GUI_UnitSlot>();
    return slot ? *slot : type == "GUI_UnitSlot" ? made->add<GUI_UnitSlot>() : made->add<GUI_UnitBigSlot>();
}
GUI_UnitSlot& GUI_UnitSlotWrapper::SLOT(bool big) {
    // A reference to the member, so that the new card is kept and the next call finds it.
    Ref<GUI_UnitSlot>& slot = big ? m_big : m_small;
    if (!slot) {
        slot = Make(*this, big ? "GUI_UnitBigSlot" : "GUI_UnitSlot");
        slot->SetDragScrollView(userDragScrollView);
    }
    // The other card is hidden and not destroyed, so switching back needs no new one.
    if (const auto& other = big ? m_small : m_big) other->object().setActive(false);
    slot->object().setActive(true);
    return *slot;
}

GUI_UnitSlot& UnitSlot::Show(const ObjID& unit, const UnitSlotOptions& options) {
    const bool isLarge = unit.Category() == EnumCategory::Vehicle || unit.Category() == EnumCategory::Aircraft;
    wrapper->object().setActive(true);
    // ByType gives a vehicle or an aircraft the big card and a soldier the small one. Small is
    // used for every unit when asked for, whatever its category.
    m_shown = wrapper->SLOT(options.card == UnitCard::Big || (options.card == UnitCard::ByType && isLarge));
    m_shown->Make(unit, options);
    return *m_shown;
}
void UnitSlot::ShowEmpty() {
    wrapper->object().setActive(true);
    // An empty place always uses the small card, even after a big one was shown. Storing it makes
    // operator-> reach this card from now on.
    m_shown = wrapper->SLOT();
    m_shown->ShowEmpty();
}

static const Named<GUI_UnitSlot> s_named;
static const Named<GUI_UnitBigSlot> s_big;
static const Named<GUI_UnitSlotWrapper> s_wrapper;

}  // namespace game
