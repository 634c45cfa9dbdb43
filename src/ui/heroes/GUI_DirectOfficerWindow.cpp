/*
 * Fills the screen with one hero: his model on a background for his rarity, his skills, and his
 * stats at level 1. The drawing methods read the tables by Kind(), while OnRefreshed hides the
 * other models, places his own and starts two routines, one for the stepped entrance and one that
 * locks the exit for a second. ShowSkills leaves m_skills behind for the taps on the icons, and
 * m_isExplore decides which of two stat pages is visible. Closing shows the other models again.
 */
#include "ui/heroes/GUI_DirectOfficerWindow.h"

#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/items/GUI_BoxOpen.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_DirectOfficerWindow::OnBuilt() {
    using Me = GUI_DirectOfficerWindow;
    TakeParam(m_param);
    Draws(&Me::ShowHero);
    Draws(&Me::ShowSkills);
    Draws(&Me::ShowStats);
    Draws(&Me::ShowPage);
    SetAlwaysTopInLayer(true);
    BindControlEvent(btn_changeStatType, &Me::OnClick_ChangeStatType);
    BindControlEvent(btn_exit, &Me::OnClick_Exit);
    for (int i = 0; i < kSkills; ++i) {
        BindControlEvent(list_heroSkills[static_cast<std::size_t>(i)].btn_heroSkill, &Me::OnClick_HeroSkill, i);
    }
}
// The new hero has the screen to himself: other popups close. Those that he may come from stay open below.
void GUI_DirectOfficerWindow::OnOpened(const Param&) {
    const auto makesWay = [](const PopupDisplay& popup) {
        // The null pointers only carry the types; each is tried with dynamic_cast, so classes
        // derived from these three stay open, too.
        const auto is = [&]<class... D>(D*...) { return (dynamic_cast<const D*>(&popup) || ...); };
        return popup.IsOpened() && !is(static_cast<GUI_GachaResultWindow*>(nullptr), static_cast<GUI_BoxOpen*>(nullptr),
                                       static_cast<MessageBoxDisplay*>(nullptr));
    };
    for (PopupDisplay* const popup : GuiScene()->FindAllDisplays<PopupDisplay>(makesWay)) popup->Close();
}
void GUI_DirectOfficerWindow::OnRefreshed(const Param& param, bool opening) {
    // A refresh without a parameter neither locks the exit again nor replays the entrance, unless
    // the window is just opening.
    if (!param && !opening) return;
    m_waiting.stop();
    m_waiting = run(WaitForInput());
    // This comes before ShowModel, which makes the hero's own model visible again; the other way
    // round, it would be hidden with the rest.
    GUI_ModelViewManager::ShowAll(false);
    ShowModel();
    m_steppingUp.stop();
    m_steppingUp = run(StepUp());
}
void GUI_DirectOfficerWindow::OnClosed(bool) {
    GUI_ModelViewManager::ShowAll(true);
    User::HeroContainer().canRecruit = true;
}

// The hero

void GUI_DirectOfficerWindow::ShowHero() {
    const HeroRow* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(Kind());
    const auto* const rarity = hero ? CLIENT_HERO_INFO::Instance().GetRARE(hero->Rare) : nullptr;
    lbl_heroName->text = hero ? Util::Text(hero->Name) : "";
    lbl_heroGrade->text = rarity ? Util::Text(rarity->GradeName) : "";
    for (std::size_t i = 0; i < list_bgInfo.size(); ++i) {
        // Rarities count from 1 and backgrounds from 0, so rarity 3 turns on the one at index 2.
        // Without a rarity, all are off.
        list_bgInfo.objectAt(i).setActive(rarity && rarity->KIND == static_cast<std::int64_t>(i) + 1);
    }
    if (!rarity) return;
    bg3Texture->color = Util::HexStringToColor(rarity->RecruitColorBG3).value_or(Color());
    bg4Texture->color = Util::HexStringToColor(rarity->RecruitColorBG4).value_or(Color());
}

// A new hero has his skills at level 1.
void GUI_DirectOfficerWindow::ShowSkills() {
    const auto* const row = CLIENT_HERO_INFO::Instance().GetRECRUIT(Kind());
    m_skills.clear();
    // The explore skills go first in m_skills, so this number is the border between the two kinds.
    // With 3 of them and 4 for the squad, icons 0 to 2 are for exploring, 3 to 6 for the squad,
    // and the rest are hidden.
    m_exploreSkills = row ? row->ExploreSkills.size() : 0;
    for (const List<ObjID> skills : {row ? row->ExploreSkills : List<ObjID>(), row ? row->Skills : List<ObjID>()}) {
        for (const ObjID& skill : skills) m_skills.push_back(skill.ModValue1(1));
    }
    for (std::size_t i = 0; i < list_heroSkills.size(); ++i) {
        // A skill without view data hides its button but keeps its place, so that the icons after
        // it still match m_skills.
        const auto look = i < m_skills.size() ? Util::GetSkillViewData(m_skills[i]) : std::nullopt;
        Show(list_heroSkills[i].btn_heroSkill, look.has_value());
        if (look) Util::SpriteTo(list_heroSkills[i].spr_heroSkill, look->icon);
    }
}
void GUI_DirectOfficerWindow::OnClick_HeroSkill(int icon) {
    const auto i = static_cast<std::size_t>(icon);
    if (i >= m_skills.size()) return;
    GUI_SkillToolTip* const tip = Util::OpenSkillToolTip(
        {.skill = m_skills[i], .heroKind = Kind(), .heroLevel = 1, .isExplore = i < m_exploreSkills},
        list_heroSkills[i].spr_heroSkill->object());
    // This window is itself kept on top of its layer, so the tip needs the same to be seen over
    // it.
    if (tip) tip->SetAlwaysTopInLayer(true);
}

// The hero's strength at the start

void GUI_DirectOfficerWindow::ShowStats() {
    using enum EnumBuffCategory;
    const auto& heroes = COMMON_HERO_INFO::Instance();
    const HeroLevelRow* const level = heroes.GetTABLE(Kind(), 1);
    const HeroGradeRow* const grade = heroes.GetGRADE(Kind(), 1, 0);
    const ExploreStats& explore = *exploreBattle;
    for (const auto& label :
         {explore.BaseDamage, explore.Defense, explore.MaxLife, explore.CriticalRate, explore.AttackSpeed,
          explore.AttackRange, lbl_troop_CP, lbl_troop_BaseDamage, lbl_troop_Defense, lbl_troop_MaxLife}) {
        label->text.clear();  // it may still be the previous hero's
    }
    // Without both rows, the labels stay empty rather than show part of the values.
    if (!level || !grade) return;
    explore.Show(*grade, 1);
    lbl_troop_BaseDamage->text = HeroStatValue(BaseDamage, Kind(), 1);
    lbl_troop_Defense->text = HeroStatValue(Defense, Kind(), 1);
    lbl_troop_MaxLife->text = HeroStatValue(MaxLife, Kind(), 1);
    const auto points = std::ranges::find(level->Properties, CP, &ObjID::Category<EnumBuffCategory>);
    // Only the first CP property counts, and only as a base value; otherwise the label shows 0.
    const bool hasPoints = points != level->Properties.end() && points->GetOperator() == EnumBuffOperator::BASE;
    lbl_troop_CP->text = hasPoints ? HeroStatValue(CP, Kind(), 1) : "0";
}
void GUI_DirectOfficerWindow::ShowPage() {
    Show(&exploreBattle.object(), m_isExplore);
    Show(obj_exploreSkillGroup, m_isExplore);
    Show(obj_troopsRoot, !m_isExplore);
    Show(obj_squadSkillGroup, !m_isExplore);
    lbl_statTypeName->text =
        Util::Text(m_isExplore ? "COMMON_UI_RECRUIT_SKILL_TYPE_01" : "COMMON_UI_RECRUIT_SKILL_TYPE_02");
    const HeroRow* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(Kind());
    const auto* const explorer = COMMON_EXPLORE_HERO_INFO::Instance().GetHERO(Kind());
    if (!hero || !explorer) return;
    Util::SpriteTo(spr_heroPicto, m_isExplore
                                      ? explorer->WeaponBig_SpriteKey
                                      : Util::GetBattleUnitBranchSpriteKey(hero->UnitType, Util::SpriteSize::Big));
}
void GUI_DirectOfficerWindow::OnClick_ChangeStatType() {
    m_isExplore = !m_isExplore;
    ShowPage();
}

// The hero's entrance

void GUI_DirectOfficerWindow::ShowModel() {
    const auto* const row = CLIENT_HERO_INFO::Instance().GetRECRUIT(Kind());
    if (!row) return;
    GUI_ModelView* const view = GUI_ModelViewManager::Load(
        *this, ObjID(EnumCategory::Hero, Kind()),
        {.modelPosition = row->ModelPos, .modelScale = row->ModelScale, .modelRotation = fromEuler(row->ModelRot)});
    if (view) view->SetHidden(false);
    for (const BgInfo& background : list_bgInfo) {
        // The effect follows the model in x and y but keeps its own z: for a model at (1, 2, 5),
        // an effect with z 8 goes to (1, 2, 8).
        Vec3& place = background.bgEffectTransform->localPosition;
        place = {row->ModelPos.x, row->ModelPos.y, place.z};
    }
}
Routine GUI_DirectOfficerWindow::StepUp() {
    SoundManager::Play_CV(Kind());
    // An earlier run may have been stopped halfway or left both shown, so they start hidden. They
    // appear after 0.3 and after 1.3 seconds.
    Show(go_effectRoot, false);
    Show(go_statInfoEffet, false);
    co_await seconds(0.3);
    Show(go_effectRoot, true);
    co_await seconds(1);
    Show(go_statInfoEffet, true);
}

Routine GUI_DirectOfficerWindow::WaitForInput() {
    m_canInput = false;
    // Taps and Escape reach OnClick_Exit during this second, too, but have no effect, so a hasty
    // tap can't close the window unseen.
    co_await realSeconds(1);
    m_canInput = true;
}
void GUI_DirectOfficerWindow::OnClick_Exit() {
    if (m_canInput) Close();
}
bool GUI_DirectOfficerWindow::OnKeyDown(Key key) {
    if (key == Key::Escape) OnClick_Exit();
    // Escape counts as handled even while the exit is locked; other keys don't.
    return key == Key::Escape;
}

static const Named<GUI_DirectOfficerWindow> s_named;

}  // namespace game
