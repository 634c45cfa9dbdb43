/*
 * Fills a tile with one hero, then lets callers add marks, a cover and effects. Make is the full
 * refresh: it clears the marks, sets level, stars, rarity and state, and ends with the portrait
 * and icon if the hero has a table row. The other setters change single parts and belong after
 * Make, which undoes many of them. The cover is one group of objects that ShowState, SetDimmed and
 * the timed text functions each rearrange, so the last call decides what it shows. The wrapper
 * creates the tile on first use and then returns the same one.
 */
#include "ui/slots/GUI_HeroSlot.h"

#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/ScrollView.h"
#include "ui/controls/UIEffect.h"

namespace game {

namespace Flag = EnumHeroUseStateFlag;

// What the tile says about the hero's state. The first entry whose flag the hero has applies.
struct StateLook {
    std::uint64_t flag;
    std::string_view textKey;
    std::uint32_t lines = 0x5A5A5AFF, background = 0x00000080;
    bool hasTime = false;
    FONT_COLOR color = FONT_COLOR::WHITE_1;
};
// The order is the priority, because ShowState stops at the first match: a hero with both
// FieldTaskKind_Move and HeroState_Wounded gets the battle text, not the injury text.
static constexpr StateLook kStateLooks[] = {
    {Flag::FieldTaskKind_Move, "COMMON_HERO_STATE_BATTLE"},
    {Flag::FieldTaskKind_Resource, "COMMON_HERO_STATE_GATHER", 0x849362FF},
    {Flag::FieldTaskKind_SquadSupport, "COMMON_HERO_STATE_DEFENSE_SUPPORT"},
    {Flag::FieldTaskKind_SquadReturn, "COMMON_UNIT_SLOT_RETURN"},
    {Flag::HeroState_Wounded, "COMMON_HERO_STATE_INJURY", 0x77413EFF, 0x1A0F1080, true, FONT_COLOR::RED_1},
    {Flag::HeroState_Imprisoned, "COMMON_HERO_STATE_CAPTIVE", 0x4E3E52FF, 0x221A2480, true},
    {Flag::HeroState_UnitMission_Processing, "BASE_UI_OPERATION_CENTER_DETAIL_DESC_04"},
    {Flag::HeroState_UnitMission_Complete, "BASE_UI_OPERATION_CENTER_DETAIL_DESC_05"},
    {Flag::HeroState_Evacuate, "BASE_UI_BUNKER_DETAIL_DESC_07"},
    {Flag::HeroState_Dead, "BATTLE_UI_RESULT_UNIT_DEAD"},
};

// Wounded and imprisoned win over options.icon, and an empty result makes Make hide spr_State. The
// priority is separate from kStateLooks: a moving, wounded hero has the battle text but the
// wounded icon.
static std::string_view IconKey(const HeroRow& row, const HeroSlotOptions& options) {
    if (options.use.Flag & Flag::HeroState_Wounded) return "SPR_HERO_STATE_WOUNDED_ICON_SLOT";
    if (options.use.Flag & Flag::HeroState_Imprisoned) return "SPR_HERO_STATE_IMPRISONED_ICON_SLOT";
    if (options.use.Flag & Flag::HeroState_Restriction) return {};
    if (options.icon == HeroSlotOptions::Icon::ExplorePosition) {
        switch (row.ExplorePosType) {
            case EnumExplorePosType::TANKER:
                return "SPR_EXPLORE_ICON_TANKER";
            case EnumExplorePosType::DEALER:
                return "SPR_EXPLORE_ICON_DEALER";
            case EnumExplorePosType::NUKER:
                return "SPR_EXPLORE_ICON_NUKER";
            default:
                return {};
        }
    }
    return Util::GetBattleUnitBranchSpriteKey(row.UnitType);
}

void GUI_HeroSlot::Make(const ShownHero& hero, const HeroSlotOptions& options) {
    Clear();
    SetLevelText(hero.level > 0 ? std::to_string(hero.level) : "");
    // Also takes back the enemy look. SetEnemyBG replaces this sprite and the background that
    // ShowRarity sets, so it has to be called after Make.
    Util::SpriteTo(spr_level, "SPR_PORT_HERO_LV_BACK");
    obj_tier->setActive(true);
    stars.Show(hero.grade);
    for (int i = 0; i < HeroStars::kCount; ++i) {
        spr_tier_left[static_cast<std::size_t>(i)]->object().setActive(!stars.IsLimitStarWhole(i));
    }
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(hero.kind);
    ShowRarity(row ? row->Rare : 0);
    ShowState(options.use, options.stateForceCenter);
    spr_Outpost->object().setActive(options.use.Flag & Flag::Host_Other);
    // A kind without a row still gets level, stars, state and the look of rarity 0. Portrait and
    // icon stay hidden, as Clear left them.
    if (!row) return;
    SetPortrait(row->PortraitSpriteKey);
    const std::string_view icon = IconKey(*row, options);
    spr_State->object().setActive(!icon.empty());
    Util::SpriteTo(spr_State, icon);
}

// Leaves the cover alone, since ShowState switches it on or off later in Make. The button's
// callback survives too.
void GUI_HeroSlot::Clear() {
    for (Component* const widget : {spr_State.get(), spr_Outpost.get(), spr_portrait.get()}) {
        widget->object().setActive(false);
    }
    for (SceneObject* const object : {go_NudgeNew.get(), go_NudgeUpgrade.get(), obj_UseRoot.get()}) {
        object->setActive(false);
    }
    SetSelect(false);
    SetSelectSubUI(true);
    SetChecked(false);
}

void GUI_HeroSlot::SetPortrait(std::string_view spriteKey) {
    spr_portrait->object().setActive(true);
    Util::SpriteTo(spr_portrait, spriteKey);
}
void GUI_HeroSlot::SetLevelText(const std::string& text) {
    obj_level->setActive(!text.empty());
    lbl_level->text = text;
}
void GUI_HeroSlot::SetEnemyBG() {
    Util::SpriteTo(spr_occupationBackground, "SPR_PORT_ENEMY_BACK");
    Util::SpriteTo(spr_level, "SPR_PORT_ENEMY_LV_BACK");
}
void GUI_HeroSlot::SetSelectSubUI(bool show) {
    spr_selectLeftLine->object().setActive(show);
    spr_selectRightArrow->object().setActive(show);
}
// With 3 left the tile shows "3" without a cover; with 0 the number is hidden and the cover is on.
// SetDimmed also hides the state texts, so the state that Make showed is lost either way.
void GUI_HeroSlot::SetUseCount(int count) {
    obj_UseRoot->setActive(count > 0);
    SetDimmed(count < 1);
    lbl_UseCount->text = std::to_string(count);
}
// Shares root and label with SetUseCount, so the later call wins, and false hides a use count as
// well.
void GUI_HeroSlot::SetRestrictionHero(bool isRestriction) {
    obj_UseRoot->setActive(isRestriction);
    if (isRestriction) lbl_UseCount->text = Util::Text("COMMON_HERO_STATE_RESTRICTON");
}

void GUI_HeroSlot::ShowRarity(std::int64_t rare) {
    spr_frameRare->color = Util::GetHeroRareColor(rare);
    const std::string_view background = Util::GetHeroBGSpriteKey(rare, Util::HeroCard::Small);
    spr_occupationBackground->object().setActive(!background.empty());
    Util::SpriteTo(spr_occupationBackground, background);

    const std::string_view key = Util::GetHeroRareEffectKey(rare, Util::HeroCard::Small);
    // The lookup by [] adds a null entry for a new key. If no effect could be made, the next call
    // tries again, and the loop below has to skip nulls.
    if (!key.empty() && !m_rareEffects[std::string(key)]) {
        m_rareEffects[std::string(key)] = Util::UIEffectTo(key, goEffectRareRoot);
    }
    for (const auto& [other, effect] : m_rareEffects) {
        if (effect) effect->setActive(other == key);
    }
}

void GUI_HeroSlot::ShowState(const HeroUseStateData& use, bool forceCenter) {
    const auto* const look =
        std::ranges::find_if(kStateLooks, [&](const StateLook& each) { return use.Flag & each.flag; });
    const bool isShown = look != std::end(kStateLooks);
    obj_dimmedStateRoot->setActive(isShown);
    if (!isShown) return;
    // Chooses between the group with a time and the one with a centred text. A wounded hero with
    // an end time gets the first; without an end time, or with forceCenter, the second.
    const bool hasTime = look->hasTime && use.TimedTaskEndTime && !forceCenter;
    obj_dimmedStateTimer->setActive(hasTime);
    obj_dimmedState->setActive(!hasTime);
    spr_dimmed->color = Util::MakeRGBAToColor(look->background);
    for (const auto& line : hasTime ? spr_dimmedLineTimer : spr_dimmedLine) {
        line->color = Util::MakeRGBAToColor(look->lines);
    }
    Label& text = hasTime ? *lbl_stateText : *lbl_stateTextCenter;
    text.text = Util::Text(look->textKey);
    Util::LabelColorTo(&text, look->color);
    // HideTimedTaskLabel and UpdateLevelUpState switch off single labels, so activating the group
    // alone wouldn't bring the text back.
    text.object().setActive(true);
    if (hasTime) {
        lbl_dimmedStateTimer->text = Util::GameTimeSpanToDigitalString(*use.TimedTaskEndTime, {.absolutely = true});
        lbl_dimmedStateTimer->object().setActive(true);
    }
}
void GUI_HeroSlot::SetDimmed(bool dimmed) {
    obj_dimmedStateRoot->setActive(dimmed);
    spr_dimmed->color = Util::MakeColor(0, 0, 0, 178);
    obj_dimmedStateTimer->setActive(false);
    obj_dimmedState->setActive(false);
}
void GUI_HeroSlot::SetDimmedTextUI(const std::string& text, const std::string& time) {
    // Comes first because it hides lbl_stateText; in the other order the text would stay hidden.
    UpdateLevelUpState(time);
    lbl_stateText->object().setActive(true);
    lbl_stateText->text = text;
}
void GUI_HeroSlot::UpdateLevelUpState(const std::string& timeText) {
    lbl_stateText->object().setActive(false);
    lbl_stateTextCenter->object().setActive(false);
    obj_dimmedStateRoot->setActive(true);
    obj_dimmedStateTimer->setActive(true);
    obj_dimmedState->setActive(false);
    lbl_dimmedStateTimer->text = timeText;
}
void GUI_HeroSlot::HideTimedTaskLabel() {
    lbl_stateText->object().setActive(false);
    obj_dimmedStateRoot->setActive(false);
}

void GUI_HeroSlot::PlayEffect(std::string_view key, double seconds) {
    // Ends the previous effect first, so quick repeats don't pile up.
    EndEffect();
    m_effect = Util::UIEffectTo(key, goEffectRareRoot);
    if (m_effect) destroy(*m_effect, seconds);
}
void GUI_HeroSlot::EndEffect() {
    if (m_effect) destroy(*m_effect);
    m_effect = nullptr;
}

void GUI_HeroSlot::BindButtonEvent(const Callable<void()>& callback, bool oneshot) {
    if (!callback) return;
    btn_slotButton->setIsEnabled(true);
    // exchange stores the new callback and returns the old one, so this removes the slot's own
    // earlier listener. An empty callback has already returned above and leaves the old binding in
    // place.
    btn_slotButton->onClick.remove(std::exchange(m_onTap, callback));
    oneshot ? btn_slotButton->onClick.addOnce(callback) : btn_slotButton->onClick.add(callback);
}
void GUI_HeroSlot::SetDragScrollView(bool enable) {
    // Turning it off doesn't add a component merely to disable it.
    if (enable || object().get<DragScrollView>()) object().getOrAdd<DragScrollView>().setEnabled(enable);
}

GUI_HeroSlot& GUI_HeroSlotWrapper::SLOT() {
    if (m_hero) return *m_hero;
    constexpr std::string_view kDummyName = "dummySlot_hero";  // a placeholder in layouts
    for (const GUI_HeroSlot* const other : object().getAll<GUI_HeroSlot>()) {
        if (other->object().name == kDummyName) destroyNow(other->object());
    }
    SceneObject* made = Util::CreateGUISlot("GUI_HeroSlot");
    if (!made) {
        QDebug::LogError("[GUI_HeroSlot] Prefab Load Fail");
        // The caller gets a reference, so even a failed load needs an object to carry the
        // component.
        made = new SceneObject("GUI_HeroSlot");
    }
    m_hero = made->getOrAdd<GUI_HeroSlot>();
    made->setParent(&object());
    LocalResetTransform(*made);
    made->setActive(true);
    m_hero->SetDragScrollView(userDragScrollView);
    return *m_hero;
}

static const Named<GUI_HeroSlot> s_named;
static const Named<GUI_HeroSlotWrapper> s_wrapper;

}  // namespace game
