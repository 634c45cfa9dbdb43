// The tile with which every window shows a hero.
//     BoundGroups<HeroSlot> heroes{"hero", 5};
//     heroes[0].Show(*hero);                                             // any hero that has a level and a grade
//     heroes[0].Show(*hero, {.use = Util::MakeUserHeroUseState({…})});   // says why the hero can't be used now
//     heroes[0]->SetChecked(true);                                       // marks stay until the next Show
#pragma once
#include "core/ObjID.h"
#include "model/heroes/HeroUse.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/HeroStars.h"

namespace game {

struct ShownHero {
    std::int64_t kind = 0;
    std::int32_t level = 0;  // 0: no level is shown
    Util::HeroStep grade;

    ShownHero(std::int64_t kind, std::int32_t level, const Util::HeroStep& grade)
        : kind(kind), level(level), grade(grade) {}
    template <class Hero>
    requires requires(const Hero& hero) { hero.MyObjID, hero.Level, hero.GradeLevel, hero.GradePiece; }
    ShownHero(const Hero& hero)
        : ShownHero(static_cast<std::int64_t>(hero.MyObjID.KIND()), hero.Level, {hero.GradeLevel, hero.GradePiece}) {}
    bool operator==(const ShownHero&) const = default;
};

struct HeroSlotOptions {
    enum class Icon { UnitType, ExplorePosition };  // the hero's kind of units, or his position in explore battles
    HeroUseStateData use = {};
    Icon icon = Icon::UnitType;
    bool stateForceCenter = false;  // shows the state without the time left
};

class GUI_HeroSlot final : public Component {
public:
    void Make(const ShownHero& hero, const HeroSlotOptions& options = {});

    void SetPortrait(std::string_view spriteKey);
    void SetLevelText(const std::string& text);
    void SetEnemyBG();
    void ShowTierSprite(bool show) { obj_tier->setActive(show); }
    void ShowLevel(bool show) { obj_level->setActive(show); }
    void ShowTypeStatus(bool show) { spr_State->object().setActive(show); }

    // Marks
    void SetChecked(bool check) { obj_checked->setActive(check); }
    void SetSelect(bool select) { obj_select->setActive(select); }
    void SetSelectSubUI(bool show);
    void ShowNudgeNew(bool show) { go_NudgeNew->setActive(show); }
    void ShowNudgeUpgrade(bool show) { go_NudgeUpgrade->setActive(show); }
    void SetUseCount(int count);  // how often the hero can still be used
    void SetRestrictionHero(bool isRestriction);

    // The cover over the portrait
    void SetDimmed(bool dimmed);
    void SetDimmedTextUI(const std::string& text, const std::string& time);
    void UpdateLevelUpState(const std::string& timeText);
    void HideTimedTaskLabel();

    // One effect at a time
    void PlayEffect_Healed() { PlayEffect("FX_UI_RECOVERY_ICON", 3); }
    void PlayEffect_LevelUp() { PlayEffect("FX_UI_SECRET_MISSION_HERO_LEVEL_UP", 3); }
    void PlayEffect_AttackForgotten() { PlayEffect("FX_UI_ATTACK_FORGOTTENLAB", 1); }

    void BindButtonEvent(const Callable<void()>& callback, bool oneshot = false);  // replaces the previous callback
    void SetDragScrollView(bool enable);
    void onDisable() override { EndEffect(); }

    Bound<Sprite> spr_State{"spr_State"}, spr_Outpost{"spr_Outpost"}, spr_portrait{"spr_portrait"};
    Bound<SceneObject> obj_dimmedStateRoot{"obj_dimmedStateRoot"};
    Bound<Sprite> spr_dimmed{"obj_dimmedStateRoot/spr_dimmed"};
    Bound<SceneObject> obj_dimmedStateTimer{"obj_dimmedStateRoot/obj_dimmedStateTimer"};  // a text and a time
    BoundList<Sprite> spr_dimmedLineTimer{"obj_dimmedStateRoot/obj_dimmedStateTimer/spr_dimmedLineTimer", 2};
    Bound<Label> lbl_stateText{"obj_dimmedStateRoot/obj_dimmedStateTimer/lbl_stateText"};
    Bound<Label> lbl_dimmedStateTimer{"obj_dimmedStateRoot/obj_dimmedStateTimer/lbl_dimmedStateTimer"};
    Bound<SceneObject> obj_dimmedState{"obj_dimmedStateRoot/obj_dimmedState"};  // a text in the middle
    BoundList<Sprite> spr_dimmedLine{"obj_dimmedStateRoot/obj_dimmedState/spr_dimmedLine", 2};
    Bound<Label> lbl_stateTextCenter{"obj_dimmedStateRoot/obj_dimmedState/lbl_stateTextCenter"};
    Bound<SceneObject> obj_tier{"obj_tier"};
    HeroStars stars{"obj_tier/spr_tier_right", "obj_tier/spr_limit", HeroStars::Size::Small};
    BoundList<Sprite> spr_tier_left{"obj_tier/spr_tier_left", HeroStars::kCount};  // hidden by whole limit stars
    Bound<SceneObject> obj_level{"obj_level"};
    Bound<Label> lbl_level{"obj_level/lbl_level"};
    Bound<Sprite> spr_level{"obj_level/spr_level"};
    Bound<SceneObject> obj_select{"obj_select"}, obj_checked{"obj_checked"};
    Bound<Sprite> spr_selectLeftLine{"spr_selectLeftLine"}, spr_selectRightArrow{"spr_selectRightArrow"};
    Bound<Sprite> spr_occupationBackground{"spr_occupationBackground"}, spr_frameRare{"spr_frameRare"};
    Bound<SceneObject> go_NudgeNew{"go_NudgeNew"}, go_NudgeUpgrade{"go_NudgeUpgrade"};
    Bound<SceneObject> goEffectRareRoot{"goEffectRareRoot"}, obj_UseRoot{"obj_UseRoot"};
    Bound<Label> lbl_UseCount{"obj_UseRoot/lbl_UseCount"};
    Bound<UIButtonEx> btn_slotButton{"btn_slotButton"};

private:
    void Clear();
    void ShowRarity(std::int64_t rare);
    void ShowState(const HeroUseStateData& use, bool forceCenter);
    void PlayEffect(std::string_view key, double seconds);
    void EndEffect();

    std::map<std::string, Ref<SceneObject>, std::less<>> m_rareEffects;  // by effect key; kept for reuse
    Ref<SceneObject> m_effect;
    Callable<void()> m_onTap;
};

// Marks the place of a hero slot, and creates the slot when it is first used.
class GUI_HeroSlotWrapper final : public Component {
public:
    Setting<bool> userDragScrollView{"userDragScrollView", false};  // a drag on the slot scrolls the list around it
    GUI_HeroSlot& SLOT();

private:
    Ref<GUI_HeroSlot> m_hero;
};

struct HeroSlot {
    Bound<GUI_HeroSlotWrapper> wrapper{""};

    void Show(const ShownHero& hero, const HeroSlotOptions& options = {}) const { wrapper->SLOT().Make(hero, options); }
    GUI_HeroSlot* operator->() const { return &wrapper->SLOT(); }
};

}  // namespace game
