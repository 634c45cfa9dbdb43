// The card with which every window shows a kind of unit, a small one or a big one.
//     BoundGroups<UnitSlot> units{"unit", 5};
//     units[0].Show(unit, {.count = 1200});              // with its tier and the player's enhancement of such units
//     units[0].Show(unit, {.card = UnitCard::ByType});   // big for vehicles and aircraft
//     units[0].Show(unit, {.onlyPortrait = true});       // for a unit of another player
//     units[0]->SetSelect(true);                         // marks stay until the next Show
#pragma once
#include <optional>
#include <string>

#include "core/ObjID.h"
#include "data/shown/FontColor.h"
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

enum class UnitCard { Small, Big, ByType };

struct UnitSlotOptions {
    std::optional<std::int64_t> count = {};
    std::optional<std::int64_t> enhanced = {};  // the grade to show instead of the player's own, as in a report
    bool onlyPortrait = false;                  // without tier and grade
    UnitCard card = UnitCard::Small;
    std::optional<std::string> lock = {};  // says what is lacking to have the unit; covers the card
};

class GUI_UnitSlot : public Component {
public:
    void Make(const ObjID& unit, const UnitSlotOptions& options = {});
    void ShowEmpty();  // shows an empty place for a unit

    void SetPortrait(std::string_view spriteKey);
    void SetCount(std::int64_t count);
    void ShowCount(bool show) { obj_level->setActive(show); }
    void SetCountColor(FONT_COLOR color) { Util::LabelColorTo(lbl_level, color); }
    void SetKillCount(std::int64_t count);  // negative: hidden
    void SetCountText(const std::string& text);
    void SetReinforce(std::int64_t grade);
    void SetOccupation(EnumCategory units);  // shows the kind of units instead of the tier
    void SetTraining(std::int64_t secondsLeft, float partLeft, EnumCategory units);
    void SetLock(const std::optional<std::string>& text);  // none: unlocked

    void SetDimmed(bool dimmed) { spr_dimmed->object().setActive(dimmed); }
    void SetGrayScale(bool gray);
    void SetSelect(bool select, bool simpleStyle = false);
    void SetDragScrollView(bool enable);

    Bound<SceneObject> obj_SlotParent{"obj_SlotParent"}, obj_SlotEmptyParent{"obj_SlotEmptyParent"};
    Bound<Sprite> spr_tier{"obj_SlotParent/spr_tier"}, spr_portrait{"obj_SlotParent/spr_portrait"};
    Bound<Sprite> spr_frame{"obj_SlotParent/spr_frame"}, spr_dimmed{"obj_SlotParent/spr_dimmed"};
    Bound<SceneObject> obj_level{"obj_SlotParent/obj_level"};
    Bound<Label> lbl_level{"obj_SlotParent/obj_level/lbl_level"};
    Bound<SceneObject> obj_lock{"obj_SlotParent/obj_lock"};
    Bound<Label> lbl_lock{"obj_SlotParent/obj_lock/lbl_lock"};
    Bound<SceneObject> obj_killCount{"obj_SlotParent/obj_killCount"};
    Bound<Label> lbl_killCount{"obj_SlotParent/obj_killCount/lbl_killCount"};
    Bound<SceneObject> obj_Count{"obj_SlotParent/obj_Count"};
    Bound<Label> lbl_Count{"obj_SlotParent/obj_Count/lbl_Count"};
    Bound<SceneObject> obj_Reinforce{"obj_SlotParent/obj_Reinforce"};
    Bound<Label> lbl_Reinforce{"obj_SlotParent/obj_Reinforce/lbl_Reinforce"};
    Bound<SceneObject> obj_select{"obj_select"};
    Bound<Sprite> spr_selectLeftLine{"obj_select/spr_selectLeftLine"};
    Bound<Sprite> spr_selectRightArrow{"obj_select/spr_selectRightArrow"};
    Bound<SceneObject> obj_training{"obj_training"};
    Bound<Label> lbl_trainingText{"obj_training/lbl_trainingText"};
    Bound<Label> lbl_trainingTimer{"obj_training/lbl_trainingTimer"};
    Bound<Sprite> spr_trainingDimmed{"obj_training/spr_trainingDimmed"};

private:
    void Clear();
};
struct GUI_UnitBigSlot final : GUI_UnitSlot {};

// Marks the place of a unit's card, and creates the card when it is first used.
class GUI_UnitSlotWrapper final : public Component {
public:
    Setting<bool> userDragScrollView{"userDragScrollView", false};  // a drag on the card scrolls the list around it
    GUI_UnitSlot& SLOT(bool big = false);                           // the small or the big card; hides the other one

private:
    Ref<GUI_UnitSlot> m_small, m_big;
};

struct UnitSlot {
    Bound<GUI_UnitSlotWrapper> wrapper{""};

    GUI_UnitSlot& Show(const ObjID& unit, const UnitSlotOptions& options = {});
    void ShowEmpty();
    void Hide() const { wrapper->object().setActive(false); }
    GUI_UnitSlot* operator->() const { return m_shown ? m_shown.get() : &wrapper->SLOT(); }

private:
    Ref<GUI_UnitSlot> m_shown;
};

}  // namespace game
