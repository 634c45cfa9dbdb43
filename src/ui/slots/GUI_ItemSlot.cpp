/*
 * Changes the parts of a tile that can take several looks, each a child object with its own
 * ItemSlotLayout. m_type names the current look, and the setters reach their widgets through
 * Layout(), so they affect that look alone and a change of look has to come before them. A look is
 * set up on first use, with its marks off. Looks may lack widgets, so many setters pass over a
 * null one. Count and level share a background, and the two kinds of time left exclude each other,
 * so the order of calls matters.
 */
#include "ui/slots/GUI_ItemSlot.h"

#include "core/scene/TransformExtensionMethods.h"
#include "core/time/GameTimer.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "engine/ScrollView.h"
#include "ui/controls/UIEffect.h"

namespace game {

// Looks

ItemSlotLayout& GUI_ItemSlot::Layout() {
    Ref<ItemSlotLayout>& known = m_layouts[m_type];
    if (known) return *known;
    SceneObject& root = object().findOrMake(ItemSlotLayout::kNames[m_type]);
    // Must be stored before the setters below run: they call Layout() themselves and would recurse
    // without end if this entry were still null.
    known = root.getOrAdd<ItemSlotLayout>();
    root.setActive(false);  // until there is something to show
    const ItemSlotLayout& made = *known;
    for (SceneObject* mark :
         {made.goDimmed.get(), made.goBan.get(), made.goChecked.get(), made.goNew.get(), made.goFirest.get(),
          made.goBonus.get(), made.goHeroRecruit.get(), made.goProductionLv.get(), made.goUnitTier.get(),
          made.goDetailView.get(), made.goCheckCompletion.get(), made.goLockCondition.get(), made.goEquipLock.get()}) {
        Show(mark, false);
    }
    SetQuestion(false);
    SetLock(false);
    SetTimeInfoText(false);
    SetLimitTime(false);
    return *known;
}

bool GUI_ItemSlot::TrySetActivateSlot(UIType type) {
    // A slot bound to one look refuses the others and stays as it was.
    if (m_only != UIType::END && type != m_only) return false;
    m_type = type;
    SceneObject& shown = Layout().object();
    for (const char* name : ItemSlotLayout::kNames) {
        SceneObject* other = object().child(name);
        if (other && other != &shown) other->setActive(false);
    }
    shown.setActive(true);
    // Only child objects were switched, so the slot's own enabling can't be relied on to start the
    // new look's animation.
    onEnable();
    return true;
}

void GUI_ItemSlot::onEnable() {
    // Reads the array directly, since Layout() would create a look just because the slot was
    // enabled.
    const ItemSlotLayout* shown = m_layouts[m_type];
    if (!shown || !shown->active() || !shown->animator || shown->EnableAnimationKey.empty()) return;
    shown->animator->play(shown->EnableAnimationKey);
}

// Pictures

void GUI_ItemSlot::SetSprite(Sprite* sprite, bool active, std::string_view spriteKey) {
    if (!sprite) return;
    sprite->spriteName.clear();
    sprite->atlasName.clear();
    Show(sprite, active && !spriteKey.empty());
    Util::SpriteTo(sprite, spriteKey);
}
void GUI_ItemSlot::SetGradeBackgroundSprite(std::string_view spriteKey) {
    // A key of spaces counts as blank too: in "  " nothing but spaces is found, so the result is
    // npos and the background is hidden.
    const bool blank = spriteKey.find_first_not_of(' ') == spriteKey.npos;
    SetSprite(Layout().sprGradeBackGround, !blank, spriteKey);
}
void GUI_ItemSlot::SetUnitTierSprite(std::string_view spriteKey) {
    Show(Layout().goUnitTier, !spriteKey.empty());
    SetSprite(Layout().sprUnitTier, true, spriteKey);
}
void GUI_ItemSlot::SetTiers(bool active, std::string_view spriteKey) {
    // The container follows active alone, and an empty key hides just the picture in it. In
    // SetUnitTierSprite the key decides about both.
    Show(Layout().goTier, active);
    SetSprite(Layout().sprTier, active, spriteKey);
}

// Texts and bars

void GUI_ItemSlot::SetCount(bool active, std::string_view text, FONT_COLOR color) {
    Label* label = Layout().lblCount;
    // Returning here also leaves sprCountBack alone. SetLevel uses the same background, so where
    // both labels exist, SetCount(false) after SetLevel(true) takes it away from the level.
    if (!label) return;
    Show(label, active);
    Show(Layout().sprCountBack, active);
    if (!active) return;
    label->text = text;
    Util::LabelColorTo(label, color);
}
void GUI_ItemSlot::SetBuffText(bool active, std::string_view text) {
    Show(Layout().lblBuffText, active);
    Show(Layout().goTimeBack, active && !text.empty());
    if (active && Layout().lblBuffText) Layout().lblBuffText->text = text;
}
void GUI_ItemSlot::SetTimeInfoText(bool active, std::string_view text) {
    Show(Layout().lblTimeInfo, active);
    // Also hides the event time, so SetEventLimitTime has to come after this call.
    Show(Layout().lblTimeEvent, false);
    if (active && Layout().lblTimeInfo) Layout().lblTimeInfo->text = text;
}
void GUI_ItemSlot::SetLock(bool enable, std::string_view text) {
    Show(Layout().goLock, enable);
    if (Label* label = Layout().lblLockText) label->text = Util::MakeLabelColorBBCodeText(text, FONT_COLOR::RED_1);
}
void GUI_ItemSlot::SetProductionLv(bool active, int lv) {
    Show(Layout().goProductionLv, active);
    Label* label = Layout().lblProductionLv;
    if (active && label) label->text = Util::GetTextLevel(lv);
}
void GUI_ItemSlot::SetLevel(bool active, std::int64_t level) {
    Label* label = Layout().lblLevel;
    if (!label) return;
    Show(label, active);
    Show(Layout().sprCountBack, active);
    label->text = "+" + std::to_string(level);
}
void GUI_ItemSlot::SetMaxLevel() {
    // Replaces only the text, so it goes after SetLevel, which would write "+" and a number over
    // it and which decides whether the label shows.
    if (Label* label = Layout().lblLevel) label->text = Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_40");
}
void GUI_ItemSlot::SetAwaken(bool active, bool max, std::int64_t awakenLevel) {
    Show(Layout().goAwaken, active);
    if (Label* label = Layout().lblAwaken) label->text = max ? "MAX" : "+" + std::to_string(awakenLevel);
}
void GUI_ItemSlot::SetProgressBar(bool active, float rate) {
    ProgressBar* bar = Layout().barProgress;
    Show(bar, active);
    if (bar) bar->value = rate;
}

// Times

void GUI_ItemSlot::SetLimitTime(bool active, std::int64_t beginTime, std::int64_t endTime) {
    // Switched on before the update, which returns early while goLimiteTime is off.
    Show(Layout().goLimiteTime, active);
    Show(Layout().goTimeEvent, false);
    if (active) UpdateLimitTime(beginTime, endTime);
}
void GUI_ItemSlot::UpdateLimitTime(std::int64_t beginTime, std::int64_t endTime) {
    const ItemSlotLayout& shown = Layout();
    if (!shown.goLimiteTime || !shown.goLimiteTime->activeSelf()) return;
    shown.lblLimiteTime->text = Util::GameTimeSpanToDigitalString(endTime);
    const auto left = static_cast<double>(GameTimer::GetTimeSpanFrom(endTime).count());
    // The bar fills as time runs out: from 1000 to 5000 with 1000 left, part is 0.25 and the fill
    // 0.75. Past the end the clamp gives a full bar. An end that isn't after the beginning skips
    // the division and gives a full bar too.
    const double part = endTime > beginTime ? left / static_cast<double>(endTime - beginTime) : 0;
    shown.sprLimiteTime->fillAmount = 1 - clamp01(static_cast<float>(part));
}
void GUI_ItemSlot::SetEventLimitTime(bool active, std::int64_t beginTime, std::int64_t endTime) {
    Show(Layout().goLimiteTime, false);
    Show(Layout().goTimeEvent, active);
    // The label needs its own switch because SetTimeInfoText, which also runs when a look is first
    // set up, turns it off.
    Show(Layout().lblTimeEvent, active);
    if (active) UpdateEventLimitTime(beginTime, endTime);
}
void GUI_ItemSlot::UpdateEventLimitTime(std::int64_t, std::int64_t endTime) {
    const ItemSlotLayout& shown = Layout();
    if (!shown.goTimeEvent || !shown.goTimeEvent->activeSelf()) return;
    shown.lblTimeEvent->text = Util::RealTimeSpanToDigitalString(endTime, {.absolutely = true});
}

// Effects

void GUI_ItemSlot::BindEffect(std::string_view effectKey) {
    SceneObject* root = GetEffectRoot();
    // A second key is ignored while an effect is there, so SetEffect(false) has to clear it first.
    // That also switches the root off, and SetEffect(true) is needed to see the new one.
    if (root && root->children().empty()) Util::UIEffectTo(effectKey, root);
}
void GUI_ItemSlot::SetEffect(bool enable) {
    SceneObject* root = GetEffectRoot();
    if (!root) return;
    // At once, or BindEffect would find the old effect until the end of the frame.
    if (!enable) {
        // Goes through a copy, because destroying a child changes the list of children.
        for (SceneObject* const effect : std::vector(root->children())) destroyNow(*effect);
    }
    root->setActive(enable);
}
void GUI_ItemSlot::SetEnalbleAnimation(std::string_view key) {
    // Kept per look and not played now; onEnable starts it the next time.
    if (Layout().animator) Layout().EnableAnimationKey = key;
}

// Touches

void GUI_ItemSlot::BindButtonEvent(const Callable<void()>& callback, bool oneshot) {
    if (!callback) return;
    btnItemSlot->onClick.remove(std::exchange(m_onTap, callback));
    oneshot ? btnItemSlot->onClick.addOnce(callback) : btnItemSlot->onClick.add(callback);
}
void GUI_ItemSlot::SetCollider(bool enable) {
    if (Collider* collider = object().get<Collider>()) collider->setEnabled(enable);
}
void GUI_ItemSlot::SetDragScrollView(bool enable) {
    if (enable || object().get<DragScrollView>()) object().getOrAdd<DragScrollView>().setEnabled(enable);
}

bool GUI_ItemSlot::isValidCategory(EnumCategory category) {
    switch (category) {
        case EnumCategory::Resource:
        case EnumCategory::Item:
        case EnumCategory::Equipment:
        case EnumCategory::Package:
        case EnumCategory::UnPackage:
            return true;
        default:
            return false;
    }
}

GUI_ItemSlot* GUI_ItemSlot::TryInstantiate(SceneObject* parent, bool useCollider, Vec3 localPos, Vec3 localScale,
                                           const Quat& localRotate) {
    SceneObject* made = Util::CreateGUISlot("GUI_ItemSlot");
    GUI_ItemSlot* slot = made ? made->get<GUI_ItemSlot>() : nullptr;
    if (!slot) return nullptr;
    SetParent(*made, parent, localPos);
    made->localScale = localScale;
    made->localRotation = localRotate;
    made->setActive(true);
    if (!useCollider) slot->SetCollider(false);
    return slot;
}
// Copies the placement, not the content or the look.
GUI_ItemSlot* GUI_ItemSlot::TryInstantiate(const GUI_ItemSlot& origin, bool useCollider) {
    const SceneObject& at = origin.object();
    return TryInstantiate(at.parent(), useCollider, at.localPosition, at.localScale, at.localRotation);
}

static const Named<GUI_ItemSlot> s_named;

}  // namespace game
