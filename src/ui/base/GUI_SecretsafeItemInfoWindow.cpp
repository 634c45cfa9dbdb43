/*
 * Draws one treasure and looks it up afresh from m_param.contentID at each draw, keeping no copy
 * between draws. ShowAll draws elements, skill and use button; OnItems repeats it when the shown
 * item is among the updated ones, while a timer repeats only the button. An element that has grown
 * is animated by a Grow routine whose handle sits in m_growing at the same index as its slot. The
 * growth comes from changes that the inventory recorded, which ShowElements takes and then resets.
 */
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"

#include <algorithm>
#include <cmath>

#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Animator.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/items/Treasure.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/Requirements.h"
#include "requests/Base.h"
#include "requests/Player.h"
#include "ui/base/GUI_SecretsafeItemInfoPopup.h"
#include "ui/base/GUI_SecretsafeSkillInfoPopup.h"
#include "ui/controls/Controls.h"
#include "ui/controls/UIEffect.h"

namespace game {
using Progress = GUI_SecretsafeItemInfoWindow::Progress;

std::string GUI_SecretsafeItemInfoWindow::MainTitle() const {
    const Treasure treasure(m_param.contentID);
    return treasure.look ? Util::Text(treasure.look->Name) : "";
}
void GUI_SecretsafeItemInfoWindow::OnBuilt() {
    using Me = GUI_SecretsafeItemInfoWindow;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    // The skill's running and cooling times end without an item update, so the button needs its
    // own timer.
    Every(1s, &Me::ShowUse);
    ReceiveGameEvent(&Me::OnItems);
    // ShowElements indexes m_growing by slot without a check, so there must be one handle for each
    // slot.
    m_growing.resize(m_binderSecretItemUI.size());
    for (std::size_t place = 0; place < m_binderSecretItemUI.size(); ++place) {
        BindControlEvent(m_binderSecretItemUI[place].m_btnElement, &Me::OnClickElement, static_cast<int>(place));
    }
    BindControlEvent(m_btnSkillInfo, &Me::OnClickSkillInfo);
    BindControlEvent(m_btnUseSkill, &Me::OnClickUseSkill);
}
void GUI_SecretsafeItemInfoWindow::OnOpened(const Param& param) {
    // 0 is the default of PARAM, so no treasure was named; the window closes before it sends or
    // opens anything.
    if (m_param.contentID == 0) return Close();
    const auto mark = User::NewMarkContainer().GetData(EnumNewMark::Treasure,
                                                       static_cast<std::int64_t>(ObjID::GetKIND(m_param.contentID)), 0);
    if (mark) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark->MyObjID);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
}
void GUI_SecretsafeItemInfoWindow::OnClosed(bool) {
    for (std::size_t place = 0; place < m_binderSecretItemUI.size(); ++place) {
        m_binderSecretItemUI[place].growth.Show("");
    }
}
void GUI_SecretsafeItemInfoWindow::OnItems(const DATA_BASE_INFO_ITEM& changed) {
    const auto isShown = [&](const auto& item) { return item.first.ContentID() == m_param.contentID; };
    if (std::ranges::any_of(changed.updatedItemDic, isShown)) ShowAll();
}
void GUI_SecretsafeItemInfoWindow::ShowAll() {
    const Treasure treasure(m_param.contentID);
    ShowElements(treasure);
    ShowSkill(treasure);
    ShowUse();
}

// Its elements

static Progress ProgressOf(const ObjID& element) {
    // Progress puts the level first, but ObjID keeps it second: Value1 30 and Value2 4 become
    // level 4 with 30 experience.
    return {element.Value2(), element.Value1()};
}
static const COMMON_TREASURE_INFO::tagELEMENT* LevelOf(const ObjID& element, std::int64_t level) {
    return COMMON_TREASURE_INFO::Instance().GetELEMENT(static_cast<std::int64_t>(element.KIND()), level);
}
// The progress after `gain` more experience, but never beyond the element's current level.
static Progress Grown(const ObjID& element, Progress from, std::int64_t gain) {
    from.exp += gain;
    // Carries full levels over one at a time and stops where the table has no row. Say level 1
    // takes 100 and level 2 takes 150, and the element is now at level 2: from level 1 with 80, a
    // gain of 50 makes 130, which becomes level 2 with 30.
    while (const auto* const row = LevelOf(element, from.level)) {
        if (from.exp < row->EXPMAX) break;
        // At the element's real level the bar stays full instead of carrying over; in the same
        // example a gain of 200 ends at level 2 with 150.
        if (from.level >= element.Value2()) {
            from.exp = row->EXPMAX;
            break;
        }
        from.exp -= row->EXPMAX;
        ++from.level;
    }
    return from;
}
// The reverse of Grown: the experience between `from` and the element's present state. From level
// 1 with 80 to level 2 with 30 it is 30 - 80 + 100 = 50. The first term may be negative until the
// passed levels are added.
static std::int64_t GainOf(const ObjID& element, const Progress& from) {
    std::int64_t gain = element.Value1() - from.exp;
    for (std::int64_t level = from.level; level < element.Value2(); ++level) {
        if (const auto* const row = LevelOf(element, level)) gain += row->EXPMAX;
    }
    return gain;
}

void GUI_SecretsafeItemInfoWindow::ShowElements(const Treasure& treasure) {
    constexpr float kPause = 7 / 30.f;  // seconds between elements that begin to grow
    auto& inventory = User::InventoryContainer();
    // The changes are taken before the reset, and the loop below works on this local object.
    const InventoryContainer::ElementChanges changes = inventory.GetTreasureChangedData(m_param.contentID);
    inventory.ResetTreasureChangedData(m_param.contentID);
    const List<ObjID> group = treasure.row ? treasure.row->TreasureGroup : List<ObjID>();
    float delay = 0;
    for (std::size_t place = 0; place < m_binderSecretItemUI.size(); ++place) {
        // A routine left from the last draw would go on writing its older progress into the slot,
        // so it stops first, even if the slot is about to be hidden.
        m_growing[place].stop();
        Element& slot = m_binderSecretItemUI[place];
        slot.growth.Show("");
        m_binderSecretItemUI.objectAt(place).setActive(place < group.size());
        if (place >= group.size()) continue;
        // Without an item of this treasure, the element from the table row stands in.
        slot.Show(treasure.item ? treasure.item->GetElement(group[place].KIND()) : group[place], !treasure.isOpen);
        const auto change = changes.find(slot.id.KIND());
        if (!treasure.isOpen || change == changes.end() || !change->second.IsChanged()) continue;
        // Grow measures and limits the growth by slot.id, so this must be the current state, while
        // the drawing starts from the original one.
        slot.id = change->second.ElementCurrent;
        const Progress from = ProgressOf(change->second.ElementOrigin);
        // Show has just drawn the final progress; the old one must replace it now, or it would be
        // seen until the delay is over.
        slot.ShowProgress(from);
        m_growing[place] = run(Grow(place, from, delay));
        // Only slots that grow add a pause, so the third of them starts after 14/30 of a second,
        // wherever it stands.
        delay += kPause;
    }
}
// The parameters are values because they must outlive the waits; the caller's loop changes its
// delay and drops its `from` meanwhile.
Routine GUI_SecretsafeItemInfoWindow::Grow(std::size_t place, Progress from, float delay) {
    constexpr float kSeconds = 2;
    Element& slot = m_binderSecretItemUI[place];
    const auto gain = static_cast<float>(GainOf(slot.id, from));
    co_await seconds(delay);
    slot.PlayGrowth(from.level < slot.id.Value2());
    for (float passed = 0; passed < kSeconds;) {
        co_await nextFrame();
        // The cap makes the last step use the whole gain even after a long frame. With a gain of
        // 50, one second in gives 25.
        passed = std::min(passed + static_cast<float>(frame().delta), kSeconds);
        slot.ShowProgress(Grown(slot.id, from, static_cast<std::int64_t>(gain * passed / kSeconds)));
    }
    slot.growth.Show("");
}
void GUI_SecretsafeItemInfoWindow::Element::Show(const ObjID& shown, bool isTreasureLocked) {
    id = shown;
    isLocked = isTreasureLocked;
    const auto* const row = COMMON_TREASURE_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(id.KIND()));
    GUIDisplay::Show(m_lblName, row != nullptr);
    GUIDisplay::Show(m_sprElement, row != nullptr);
    if (row) {
        m_lblName->text = Util::Text(row->Name);
        Util::SpriteTo(m_sprElement, row->PortraitSpriteKey);
    }
    ShowProgress(ProgressOf(id));
}
void GUI_SecretsafeItemInfoWindow::Element::ShowProgress(const Progress& at) const {
    // The name and picture follow the element's real level, the plate and bar the level being
    // shown. An element growing from level 0 to 1 thus has a coloured picture at once, but a gray
    // bar until the shown level reaches 1.
    const bool isMissing = isLocked || id.Value2() < 1;
    Util::LabelColorTo(m_lblName, isMissing ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    m_sprElement->grayscale = isMissing;
    const bool isGray = isLocked || at.level < 1;
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, at.level);
    Util::LabelColorTo(lblLevelUI, isGray ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    sprLevelUIBG->grayscale = m_sprBarExpPoint->grayscale = isGray;
    const auto* const row = LevelOf(id, at.level);
    m_barExpPoint->value = row && row->EXPMAX > 0 ? static_cast<float>(at.exp) / static_cast<float>(row->EXPMAX) : 0;
}
void GUI_SecretsafeItemInfoWindow::Element::PlayGrowth(bool isLevelUp) {
    const std::string_view key = isLevelUp ? "FX_UI_SECRETSAFE_ELEMENT_LEVELUP" : "FX_UI_SECRETSAFE_ELEMENT_GROWUP";
    SceneObject* const effect = growth.Show(key);
    if (!effect) return;
    for (Animator* const animator : effect->getAll<Animator>()) animator->play(Util::GetUIEffectName(key));
}
void GUI_SecretsafeItemInfoWindow::OnClickElement(int place) {
    const Element& slot = m_binderSecretItemUI[static_cast<std::size_t>(place)];
    // During a growth slot.id already holds the final state, so the popup doesn't follow the
    // moving bar.
    Open<GUI_SecretsafeItemInfoPopup>({.element = slot.id, .isLocked = slot.isLocked});
}

// Its skill

void GUI_SecretsafeItemInfoWindow::ShowSkill(const Treasure& treasure) {
    using namespace BuffContents;
    // Two null pointers would compare equal, so the row is tested first; a treasure with neither
    // row is shown in gray.
    const bool isActive = treasure.row && treasure.row == treasure.shown;
    const FONT_COLOR color = isActive ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1;
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, treasure.shown ? treasure.shown->LV : 0);
    Util::LabelColorTo(lblLevelUI, color);
    sprLevelUIBG->grayscale = !isActive;
    m_lblCurSkillDesc->text = TreasureSkillText(treasure.look, treasure.shown);
    Util::LabelColorTo(m_lblCurSkillDesc, color);
    const auto timeOf = [&](EnumBuffCategory what) {
        const std::uint64_t effect = EffectID(what, EnumCategory::Treasure);
        return Util::TimeSpanSecToString(
            treasure.shown ? Building.GetBuffedTime(effect, treasure.shown->Properties) : 0, {.absolutely = true});
    };
    Util::TextFormatTo(m_lblCurSkillTimeDesc, "BASE_UI_SECRET_SAFE_DETAIL_DESC_95",
                       timeOf(EnumBuffCategory::TimeActivate), timeOf(EnumBuffCategory::TimeCool));
}
// The item and row are tested first because the later conditions, and the request in
// OnClickUseSkill, read through them.
static bool CanUse(const Treasure& treasure) {
    return treasure.item && treasure.row && treasure.row->LV >= COMMON_TREASURE_INFO::SKILL_ACTIVE_LEVEL &&
           Util::VerifyRequirements(treasure.row->Requirements) && treasure.RunsFor() <= 0s &&
           treasure.CoolsFor() <= 0s;
}
void GUI_SecretsafeItemInfoWindow::ShowUse() {
    const Treasure treasure(m_param.contentID);
    SetUsable(m_btnUseSkill, CanUse(treasure));
    m_lblUseSkill->text = Util::Text(treasure.RunsFor() > 0s    ? "BASE_UI_SECRET_SAFE_DETAIL_DESC_19"
                                     : treasure.CoolsFor() > 0s ? "BASE_UI_SECRET_SAFE_DETAIL_DESC_20"
                                                                : "COMMON_UI_BUTTON_TREASURE_SKILL_USE");
}
void GUI_SecretsafeItemInfoWindow::OnClickUseSkill() {
    const Treasure treasure(m_param.contentID);
    // The button is refreshed once a second, so its state may be out of date when it is clicked.
    if (!CanUse(treasure)) return;
    OnGoBackFromTitleMenu();
    SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(treasure.item->MyObjID);
}
void GUI_SecretsafeItemInfoWindow::OnClickSkillInfo() {
    Open<GUI_SecretsafeSkillInfoPopup>({m_param.contentID});
}

static const Named<GUI_SecretsafeItemInfoWindow> s_named;

}  // namespace game
