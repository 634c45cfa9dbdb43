/*
 * Presents a hero's new grade in a panel that first shows his skills as they were and then as they
 * are now. Show stores the hero, and Fill compares the old grade step with the present one to
 * build m_changes, which the labels, the effects and the explanations then read. A place in
 * m_changes is also the place of its button, so the list's order must not change once Fill has
 * used it. The OK handler just sets a flag that the coroutine waits for. ShowStar uses neither the
 * list nor the flags, but it ends in Hide, which closes the panel too, so it must not run while
 * Show does.
 */
#include "ui/heroes/HeroRise.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/jobs/Held.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "ui/models/GUI_ModelView.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

using Grades = COMMON_HERO_GRADE_INFO;

// Plays the sound of a rise, with quieter music, as long as the object lives.
class RiseSound {
public:
    // The music is noted once, before anything is changed. Both volumes come from that note: an
    // original volume of 0.8 gives 0.4 during the rise and exactly 0.8 afterwards.
    RiseSound() : m_music(SoundManager::PlayingBGM()) {
        SoundManager::PlayFading_SFX(Defines::SFX_HERO_GRADE_UP, 1, 0, 1);
        PlayMusic(m_music.m_fOriginalVolume / 2);
    }
    // A copy would stop the sound and restore the volume when it died, while the first object
    // still lived. Deleting this also rules out moves, so Show builds the object in place.
    RiseSound(const RiseSound&) = delete;
    ~RiseSound() {
        SoundManager::Stop_SFX(Defines::SFX_HERO_GRADE_UP, 1);
        PlayMusic(m_music.m_fOriginalVolume);
    }

private:
    void PlayMusic(float volume) const {
        // Without music in use at the start there is nothing to make quieter or to bring back, so
        // no event is raised.
        if (!m_music.isUsed) return;
        const USE_BGM_EVENT wish{BGMSound(m_music.m_bgmSoundName, 1, 1, volume, true)};
        Raise(ID::BGM_PLAY, wish);
    }
    const BGMSound m_music;
};

void HeroRise::Bind(GUIDisplay& window) {
    // A tap is remembered, not acted on here. One that comes before the skills grow cuts that wait
    // short and also satisfies the later wait, so the gains are set and the panel goes straight on
    // to its closing animation.
    Listen(window, panel->btnGradeUpOk, [this] { m_isConfirmed = true; });
    // The number is captured by value and looked up in m_changes at the time of the tap, so the
    // handlers stay valid when Fill replaces the list.
    for (int skill = 0; skill < kSkills; ++skill) {
        Listen(window, panel->GradeUpSkills[static_cast<std::size_t>(skill)].button,
               [this, skill] { Explain(skill, Told::WithLimit); });
    }
}

// The hero and the step are taken by value because the coroutine goes on after the caller's
// expression has ended. References could dangle after the first wait.
Routine HeroRise::Show(Ptr<const HeroObj> hero, Util::HeroStep from, Ref<GUI_ModelView> model) {
    using enum GUI_ModelView::AnimationType;
    constexpr double kUntilSkillsGrow = 0.5;  // seconds
    // An optional lets the sound end before the coroutine does. If the coroutine is destroyed
    // while it waits, the destructor still brings the music back.
    std::optional<RiseSound> sound(std::in_place);
    m_hero = hero;
    // Both flags may still be true from the last rise. Without this reset, the waits below would
    // end at once.
    m_hasGrown = m_isConfirmed = false;
    // The labels are filled before the panel appears, so that it doesn't open with the skills of
    // an earlier rise.
    Fill(*hero, from);
    game::Show(&panel.object(), true);
    {
        // The block limits the hold to the opening animation. It has to end before the waits
        // below, which need the player's tap on OK.
        const Held held{Hold::Touches};
        if (model) model->PlayGradeupStartEffect();
        if (model) model->PlayAnimation(Repeat, Idle, 0.2f);
        co_await Play(panel->animator, "gui_herocamp_gradeup_start");
    }
    if (model) model->PlayAnimation(Levelup, Idle, 0.2f);
    // The deadline counts from the end of the opening animation: if that ends at 10.0, the skills
    // grow at 10.5 or at an earlier tap on OK.
    const double grow = frame().time + kUntilSkillsGrow;
    co_await until([&] { return m_isConfirmed || frame().time >= grow; });
    ShowGains();
    m_hasGrown = true;
    co_await until([this] { return m_isConfirmed; });
    // The sound stops and the music returns before the closing animation, not after it.
    sound.reset();
    const Held held{Hold::Touches};
    if (model) model->PlayGradeupEndEffect();
    co_await Play(panel->animator, "gui_herocamp_gradeup_end");
    Hide();
}
Routine HeroRise::ShowStar(Ptr<const HeroObj> hero) {
    const bool isWhole = hero->GradePiece == Grades::DEFAULT_GRADE_PIECE;
    // A whole grade lights its own star, and a piece lights the star after it. If
    // DEFAULT_GRADE_LEVEL were 5, whole grade 3 would give star 2, a piece on top of grade 3 star
    // 3, and whole grade 6 star 0 again. The maximum with 1 prevents a division by zero.
    const int star = (hero->GradeLevel - isWhole) % std::max<int>(Grades::DEFAULT_GRADE_LEVEL, 1);
    // The remainder keeps the sign in C++, so a whole grade 0 can give -1. Nothing is shown then,
    // nor for a star beyond those bound.
    if (star < 0 || star >= HeroStars::kCount) co_return;
    stars[static_cast<std::size_t>(star)].effect.Show("FX_UI_HEROCAMP_GRADE_STAR");
    co_await seconds(2);
    Hide();
}
void HeroRise::Hide() {
    game::Show(&panel.object(), false);
    for (Skill& skill : panel->GradeUpSkills) skill.effect.Show("");
    // The stars are bound as a group of their own beside the panel, so they are handled
    // separately.
    for (Star& star : stars) star.effect.Show("");
}
// The place must not be negative. The pointer leads into m_changes and is valid until the next
// Fill replaces the list.
const GradeSkillSheet::ItemData* HeroRise::SkillAt(int place) const {
    return place < static_cast<int>(m_changes.size()) ? &m_changes[static_cast<std::size_t>(place)].now : nullptr;
}
bool HeroRise::IsGrowing() const {
    // The flag alone is not enough, as it is also false before the first rise.
    return panel.object().active() && !m_hasGrown;
}

// Lists the skills of the new grade, each with what it was before.
std::vector<HeroRise::Change> HeroRise::ChangesOf(const HeroObj& hero, const Util::HeroStep& from) {
    // The same hero is listed twice, with just the step set back, so differences between the two
    // lists come from the grade.
    GradeSkillSheet::Hero was(hero);
    was.step = from;
    const auto before = GradeSkillSheet::Rows(was, from, {});
    const Util::HeroStep to{hero.GradeLevel, hero.GradePiece};
    // True just for a whole grade beyond the usual ones. A single piece doesn't raise the limit
    // yet.
    const bool allowsMore = to.Grade > Grades::DEFAULT_GRADE_LEVEL && to.Piece == Grades::DEFAULT_GRADE_PIECE;
    std::vector<Change> changes;
    for (auto& now : GradeSkillSheet::Rows(hero, to, {})) {
        if (now.isLimitSkill && now.skill.IsEmpty()) now.isLocked = true;  // until one is drawn
        // The comparison includes the unlock grade itself, so the limit skill is listed from the
        // grade after it.
        if (now.isLimitSkill && to.Grade <= Grades::HERO_LIMITSKILL_UNLOCK_GRADE) continue;
        // Locked skills that open beyond the usual grades stay out of the list until the hero has
        // passed those grades.
        const bool isFarOff = now.isLocked && now.newAddedGrade > Grades::DEFAULT_GRADE_LEVEL;
        if (isFarOff && to.Grade <= Grades::DEFAULT_GRADE_LEVEL) continue;
        if (now.isLocked && now.isExplore) continue;  // it is presented with the grade that opens it
        // The limit skill is matched by its role, whatever its kind. Other skills are matched by
        // kind and not by the whole ID, which also holds the level in Value1.
        const auto same = std::ranges::find_if(before, [&](const auto& row) {
            return row.isLimitSkill == now.isLimitSkill && (now.isLimitSkill || row.skill.KIND() == now.skill.KIND());
        });
        // A skill without an earlier row gets its present one as a stand-by, so that before can be
        // read in either case. The branches below then mark it as locked.
        Change change{.before = same == before.end() ? now : *same, .now = now};
        change.hasHigherLimit = allowsMore && !now.isLimitSkill && Util::CanSkillEnhance(hero, now.skill);
        // The order of these cases matters: the end check must come before same is read, and a
        // skill that opens counts as opened whatever its level. Going from level 2 to 3 is Grows,
        // and staying at 3 with a higher limit is MayGrow. hasHigherLimit is kept beside the gain,
        // because a skill that grows may have it as well.
        if (now.isLocked) {
            change.before.isLocked = true;
        } else if (same == before.end() || same->isLocked) {
            change.before.isLocked = true;
            change.gain = Gain::Opens;
        } else if (now.skill.Value1() > same->skill.Value1()) {
            change.gain = Gain::Grows;
        } else if (change.hasHigherLimit) {
            change.gain = Gain::MayGrow;
        }
        changes.push_back(change);
    }
    // The limit skill goes last and the others keep their order. This must happen before places
    // are matched with buttons.
    std::ranges::stable_partition(changes, [](const Change& change) { return !change.now.isLimitSkill; });
    return changes;
}

static std::string LevelText(const ObjID& skill) {
    return "Lv." + std::to_string(skill.Value1());
}
// How far a skill can be enhanced now or, after a single piece of a grade, what the whole grade will allow. 0: this
// skill can't be enhanced.
static int MostEnhanced(const HeroObj& hero, const GradeSkillSheet::ItemData& shown) {
    const bool grows = !shown.isLimitSkill && Util::GetMaxEnhance(shown.skill, hero, Util::SkillLimit::OfSkill) != 0;
    if (!grows || !Util::IsHeroLimitGrade(hero.GradeLevel, hero.GradePiece)) return 0;
    const bool isWhole = hero.GradePiece == Grades::DEFAULT_GRADE_PIECE;
    // A piece counts towards the next grade: whole grade 6 reads the row of grade 6, and a piece
    // on top of it reads the row of whole grade 7.
    const auto* const row = COMMON_HERO_INFO::Instance().GetGRADE(hero.Kind(), hero.GradeLevel + (isWhole ? 0 : 1),
                                                                  Grades::DEFAULT_GRADE_PIECE);
    return row ? static_cast<int>(row->MaxSkillLevel) : 0;
}
// Empty once the skill is enhanced as far as it can be.
static std::string LimitText(const HeroObj& hero, const GradeSkillSheet::ItemData& shown) {
    const int most = MostEnhanced(hero, shown);
    // This compares with the skill's own limit, whereas the number shown is the grade's. With 3
    // reached, a skill limit of 5 and a grade limit of 3, "(+3)" is still shown.
    const bool isThere =
        hero.GetSkillEnhance(shown.skill) >= Util::GetMaxEnhance(shown.skill, hero, Util::SkillLimit::OfSkill);
    return most < 1 || isThere
               ? ""
               : Util::MakeLabelColorBBCodeText("(+" + std::to_string(most) + ")", FONT_COLOR::TOOLTIP_ORANGE_1);
}
void HeroRise::Fill(const HeroObj& hero, const Util::HeroStep& from) {
    m_changes = ChangesOf(hero, from);
    for (std::size_t i = 0; i < panel->GradeUpSkills.size(); ++i) {
        const Skill& skill = panel->GradeUpSkills[i];
        game::Show(skill.button, i < m_changes.size());
        if (i >= m_changes.size()) continue;
        const Change& change = m_changes[i];
        if (const auto look = Util::GetSkillViewData(change.now.skill)) Util::SpriteTo(skill.sprIcon, look->icon);
        game::Show(skill.goLock, change.before.isLocked);
        game::Show(skill.goLevel, !change.before.isLocked);
        game::Show(skill.lblChange, false);
        // A skill that was locked already carries the level it opens with, hidden behind the lock.
        // Others start with their old level, which ShowGains replaces.
        skill.lblLevelVal->text = LevelText(change.before.isLocked ? change.now.skill : change.before.skill);
        // The limit is added just where ShowGains leaves the level text alone. For Opens and Grows
        // it would be overwritten.
        const bool keepsLevel = change.gain == Gain::None || change.gain == Gain::MayGrow;
        if (keepsLevel && !change.now.isLocked) skill.lblLevelVal->text += LimitText(hero, change.now);
    }
    const bool isLimit = Util::IsHeroLimitGrade(hero.GradeLevel, hero.GradePiece);
    const bool isWhole = hero.GradePiece == Grades::DEFAULT_GRADE_PIECE;
    // Picks the skill to explain first: opened ranks 3, grown 2, other unlocked ones 1 and locked
    // ones 0. Among equals the earliest wins.
    const auto first = std::ranges::max_element(m_changes, {}, [](const Change& change) {
        return change.gain == Gain::Opens ? 3 : change.gain == Gain::Grows ? 2 : !change.now.isLocked;
    });
    const bool gains = first != m_changes.end() && (first->gain == Gain::Opens || first->gain == Gain::Grows);
    game::Show(panel->goUnLockSkill, false);
    // A limit piece without gains explains the coming grade, and a whole limit grade without gains
    // explains a skill with its limit. A usual grade without gains explains nothing. If the list
    // is empty, Explain gets 0 and returns, since 0 is not below the size.
    if (isLimit && !isWhole && !gains) {
        ExplainPiece();
    } else if (gains || isLimit) {
        Explain(static_cast<int>(first - m_changes.begin()), gains ? Told::Itself : Told::WithLimit);
    }

    const HeroGradeRow* const row = hero.GetQDTGRADE();
    panel->lblGradeUpMaxLV->text =
        !isLimit
            ? Util::TextFormat("BASE_HERO_UPGRADE_MAX_LEVEL", COMMON_HERO_INFO::Instance().GetHeroMaxLevelOfCondition(
                                                                  hero.Kind(), hero.GradeLevel, User::CastleLevel()))
        : isWhole && row ? Util::TextFormat("BASE_HERO_UPGRADE_MAX_SKILL", row->MaxSkillLevel)
                         : Util::Text("BASE_HERO_UPGRADE_LIMIT_BREAK");
}
void HeroRise::ShowGains() const {
    // Indexed by Gain, so the texts must keep the order of that enum.
    static constexpr std::string_view kTexts[] = {"", "COMMON_UI_NOTICE_NEW", "BASE_UI_OPERATION_CENTER_DETAIL_DESC_14",
                                                  "COMMON_UI_TEXT_MAX_UP"};
    for (std::size_t i = 0; i < std::min(m_changes.size(), panel->GradeUpSkills.size()); ++i) {
        const Change& change = m_changes[i];
        Skill& skill = panel->GradeUpSkills[i];
        if (change.gain == Gain::None) continue;
        skill.effect.Show(change.gain == Gain::Opens ? "FX_UI_HEROCAMP_SKILL_OPEN" : "FX_UI_HEROCAMP_SKILL_UP");
        game::Show(skill.goLock, false);
        game::Show(skill.goLevel, true);
        game::Show(skill.lblChange, true);
        // A skill that grew and may also be enhanced further is announced with the text for the
        // higher limit, though its new level is still set below.
        const Gain told = change.gain == Gain::Grows && change.hasHigherLimit ? Gain::MayGrow : change.gain;
        skill.lblChange->text = Util::Text(kTexts[static_cast<std::size_t>(told)]);
        if (change.gain != Gain::MayGrow) skill.lblLevelVal->text = LevelText(change.now.skill);
    }
}
void HeroRise::Explain(int skill, Told told) {
    // The buttons are bound before the first rise, when there is no hero and the list is empty.
    if (!m_hero || skill >= static_cast<int>(m_changes.size())) return;
    const GradeSkillSheet::ItemData& shown = m_changes[static_cast<std::size_t>(skill)].now;
    const auto look = Util::GetSkillViewData(shown.skill);
    if (!look || shown.isLocked) return;
    game::Show(panel->sprUnLockSkill, true);
    Util::SpriteTo(panel->sprUnLockSkill, look->icon);
    const bool withLimit = told == Told::WithLimit;
    panel->lblUnLockSkillName->text = Util::Text(look->name) + (withLimit ? LimitText(*m_hero, shown) : "");
    panel->lblUnLockSkillDesc->text = Util::DescribeSkill({.skill = shown.skill,
                                                           .enhance = withLimit ? MostEnhanced(*m_hero, shown) : 0,
                                                           .heroKind = m_hero->Kind(),
                                                           .heroLevel = m_hero->Level,
                                                           .isExplore = shown.isExplore},
                                                          SkillLevels::Hidden);
    panel->goUnLockSkill->setActive(false);  // so that it appears anew
    panel->goUnLockSkill->setActive(true);
}
// Explains what the grade will bring that this piece belongs to.
void HeroRise::ExplainPiece() {
    // m_hero must be set, which Show does before it calls Fill. As in MostEnhanced, the piece
    // belongs to the grade one above the hero's.
    const auto* const next =
        COMMON_HERO_INFO::Instance().GetGRADE(m_hero->Kind(), m_hero->GradeLevel + 1, Grades::DEFAULT_GRADE_PIECE);
    game::Show(panel->goUnLockSkill, true);
    // No single skill is meant here, so the icon is hidden. Explain shows it again when a skill is
    // tapped.
    game::Show(panel->sprUnLockSkill, false);
    panel->lblUnLockSkillName->text = GradeText({m_hero->GradeLevel, m_hero->GradePiece});
    panel->lblUnLockSkillDesc->text =
        next ? Util::TextFormat("BASE_HERO_UPGRADE_LIMIT_BREAK_DESC", next->MaxSkillLevel) : "";
}

}  // namespace game
