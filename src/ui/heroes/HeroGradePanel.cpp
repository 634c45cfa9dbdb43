/*
 * Shows one step of a hero's grades, chosen in the browser, and offers either to raise him or to
 * enhance his skills. Show sets the hero and the browser's range, and Refresh draws the looked-at
 * step: CanEnhance decides between ShowEnhancement and ShowGradeUp, which fill the same list of
 * needs. Refresh also replaces m_hero by the container's current object and starts over when his
 * step has changed. The reasons against an upgrade come as bits from Util::CanUpgradeHero, and are
 * worked out both for drawing and again at the click.
 */
#include "ui/heroes/HeroGradePanel.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroRules.h"
#include "net/proto/GS_HERO.h"
#include "requests/Heroes.h"
#include "ui/heroes/GUI_SkillEnhancePopup.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

using Grades = COMMON_HERO_GRADE_INFO;
namespace Reason = Util::UpgradeHero;

void HeroGradePanel::BindControls(GUIDisplay& window, std::function<Param()> wayBack) {
    m_window = window;
    panel->browser.Bind(window, {window, [this] {
                                     ShowFromStart();
                                     // The owner is told after the panel has been drawn for the
                                     // newly chosen step.
                                     m_onLooked();
                                 }});
    panel->skills.Bind(window, {window, [this] { OnRollLimitSkill(); }});
    panel->needs.Bind(window, std::move(wayBack));
    panel->m_btnGradeUp->allowOnClickEventWhenDisabled = true;  // a click then tells why
    Listen(window, panel->m_btnGradeUp, [this] { OnClickGradeUp(); });
    Listen(window, panel->m_btnSkillEnhance, [this] { Open<GUI_SkillEnhancePopup>({m_hero->MyObjID}); });
    Listen(window, panel->m_btnSkillEnhanceGuide,
           [] { GUI_HelpInfoPopup::Open(CLIENT_HELP_POPUP_INFO::KIND_HERO_SKILL_ENHANCE); });
}

void HeroGradePanel::Show(const Ptr<const HeroObj>& hero) {
    m_hero = hero;
    // Without a hero the panel keeps what it last drew, and Refresh does nothing.
    if (!hero) return;
    const Util::HeroStep own{hero->GradeLevel, hero->GradePiece},
        next = Util::GetHeroGrade(hero->Kind(), own), allowed = Util::HeroMaxGradeByRequirement(hero->Kind());
    panel->browser.Begin(hero->Kind(), own, {std::min(next.Grade, allowed.Grade), std::min(next.Piece, allowed.Piece)});
    ShowFromStart();
}
// For a new hero or step, both lists go back to their first entry. Refresh doesn't do this itself,
// so a mere change of data needn't move the player's place in them.
void HeroGradePanel::ShowFromStart() {
    Refresh();
    panel->skills.sheet->SetViewPositionToItemAt(0);
    panel->needs.sheet->SetViewPositionToItemAt(0);
}

bool HeroGradePanel::CanEnhance() const {
    // Pairs compare the grade first and the piece second: a hero at (4, 0) has the step (3, 5),
    // but one at (3, 2) hasn't reached (3, 3).
    const bool hasIt = std::pair(m_hero->GradeLevel, m_hero->GradePiece) >= std::pair(Looked().Grade, Looked().Piece);
    return hasIt && m_hero->GradeLevel >= Grades::DEFAULT_GRADE_LEVEL;
}
void HeroGradePanel::Refresh() {
    if (!m_hero) return;
    // Taken before m_hero is replaced, or there would be nothing to compare with.
    const auto before = StepOfHero();
    if (const auto now = User::HeroContainer().GetData(m_hero->MyObjID)) m_hero = now;  // a login makes new objects
    // After a change of step the browser has to begin anew. Show comes back here through
    // ShowFromStart, but m_hero is then already the current object, so the steps are equal and the
    // second pass draws.
    if (StepOfHero() != before) return Show(m_hero);
    const bool enhances = CanEnhance();
    panel->m_labelTier->text = Util::TextFormat("COMMON_UI_HEROCAMP_HERO_GRADE", Looked().Grade);
    const bool isLimit = Util::IsHeroLimitGrade(Looked().Grade, Looked().Piece);
    const auto color = Util::HexStringToColor(isLimit ? CLIENT_HERO_INFO::LIMIT_HERO_GRADE_COLOR
                                                      : CLIENT_HERO_INFO::NORMAL_HERO_GRADE_COLOR);
    panel->m_labelStep->text = GradeText(Looked());
    if (color) panel->m_labelStep->color = *color;
    panel->skills.Refresh(*m_hero, Looked(), {.marksNew = true, .hidesLockedLevels = true});
    game::Show(panel->m_goGradeUpTilte, !enhances);
    game::Show(panel->m_btnGradeUp, !enhances);
    game::Show(panel->m_goSkillEnhanceTilte, enhances);
    game::Show(panel->m_btnSkillEnhance, enhances);
    enhances ? ShowEnhancement() : ShowGradeUp();
}

// Grades

// A hero with too few pieces of his own may still rise, by combining others.
static bool IsPossible(std::int64_t reasons) {
    // Ignores the CanCombine bit: no bits at all or CanCombine alone give true, while CanCombine
    // together with Away gives false.
    return (reasons & ~std::int64_t{Reason::CanCombine}) == 0;
}
void HeroGradePanel::ShowGradeUp() {
    // The same question as in OnClickGradeUp, so that the button's look and the effect of a click
    // agree.
    const std::int64_t reasons = Util::CanUpgradeHero(m_hero->MyObjID, true, Looked());
    const auto* const row = COMMON_HERO_INFO::Instance().GetGRADE(m_hero->Kind(), Looked().Grade, Looked().Piece);
    const bool isDone = reasons & Reason::NotHigher;
    SetUsable(panel->m_btnGradeUp, IsPossible(reasons));
    panel->m_btnGradeUp->SetTitleText(Util::Text(Util::IsHeroLimitGrade(Looked().Grade, Looked().Piece)
                                                     ? "BASE_HERO_UPGRADE_LIMIT_BREAK_TITLE"
                                                     : "COMMON_UI_BUTTON_HERO_UPGRADE"));
    panel->m_labelUpgradeComplete->text = isDone ? Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_68") : "";
    // A step already reached, or one without a row, has nothing to ask for and gets an empty list.
    panel->needs.Show(isDone || !row ? std::vector<Need>() : NeedsOf(*row, reasons), NeedOrder::GradeUp);
}
// Builds the list in a fixed order: the prices, then the line for combining if pieces are short,
// then the requirements.
std::vector<Need> HeroGradePanel::NeedsOf(const HeroGradeRow& row, std::int64_t reasons) const {
    using BuffContents::EffectID;
    const BuffQuery forItems{BuffContents::TargetID(EnumCategory::Unit, 0),
                             EffectID(EnumBuffCategory::ConsumeItem, EnumCategory::Awaken)};
    const BuffQuery forResources{forItems.target, EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Awaken)};
    const bool combines = reasons & Reason::CanCombine;
    std::vector<Need> needs;
    ObjID pieces;
    bool hasAllPieces = true;
    for (const ObjID& price : row.Consumptions) {
        const bool isItem = price.Category() == EnumCategory::Item;
        needs.push_back(isItem ? NeedOfPieces(price, forItems, combines) : NeedOfCost(price, forResources));
        if (isItem) pieces = price;
        // Turns false at the first item that falls short and stays so. Resources don't count here,
        // since a lack of them can't be made up by combining pieces.
        hasAllPieces = hasAllPieces && (!isItem || needs.back().met);
    }
    // The cost of combining matters just when pieces are short and the row names such a cost.
    if (!hasAllPieces && !row.CombineConsumption.IsEmpty()) {
        needs.push_back(NeedOfCombinePieces(row.CombineConsumption, pieces, combines));
    }
    bool hasSkills = false;  // one line stands for all skills
    for (const ObjID& requirement : row.Requirements) {
        const bool isSkill = requirement.Category() == EnumCategory::HeroSkill;
        // std::exchange returns the old flag and sets it, so the first skill passes and later ones
        // are skipped: three skill requirements give one line. It runs for skills alone, thanks to
        // the && before it.
        if (requirement.IsEmpty() || (isSkill && std::exchange(hasSkills, true))) continue;
        Need need = NeedOf(requirement, m_hero.get(), Looked());
        need.leads = false;
        needs.push_back(std::move(need));
    }
    return needs;
}

// What makes two states of the panel the same: hero, grade and piece. Needs a hero in m_hero.
std::tuple<ObjID, std::int64_t, std::int64_t> HeroGradePanel::StepOfHero() const {
    return {m_hero->MyObjID, m_hero->GradeLevel, m_hero->GradePiece};
}
void HeroGradePanel::OnClickGradeUp() {
    if (!m_hero) return;
    // Asked again at the click, because the hero or the player's stock may have changed since the
    // button was drawn.
    const std::int64_t reasons = Util::CanUpgradeHero(m_hero->MyObjID, true, Looked());
    if (reasons == 0) return GradeUp();
    // Here CanCombine is the sole bit left, so the upgrade would use up other pieces, and the
    // player is asked first.
    if (IsPossible(reasons)) {
        const bool isUsual = m_hero->GradeLevel < Grades::DEFAULT_GRADE_LEVEL;
        MessageBox::ShowHeroUpgradeConfirm(
            Util::Text("COMMON_UI_POPUP_PIECE_USE_TITLE"),
            Util::Text(isUsual ? "COMMON_UI_POPUP_PIECE_USE_DESC_01" : "COMMON_UI_POPUP_PIECE_USE_DESC_01_LIMIT_BREAK"),
            m_hero->MyObjID, {*m_window, [this, asked = StepOfHero()](const MessageBox::Feedback& answer) {
                                  // The answer may come after Refresh or Show has changed m_hero.
                                  // A yes given for a hero at (3, 2) must not raise him from (3,
                                  // 3), nor raise another hero, so the step at the time of asking
                                  // is compared.
                                  const bool isSame = m_hero && asked == StepOfHero();
                                  if (answer.Yes() && isSame) GradeUp();
                              }});
        return;
    }
    // Shows the first reason that applies.
    constexpr std::pair<std::int64_t, std::string_view> kTexts[] = {
        {Reason::NotOwned, "DUMMY_UI_033"},
        {Reason::NoMaxGrade | Reason::NoRow, "DUMMY_UI_034"},
        {Reason::NotHigher, ""},
        {Reason::AtMaxGrade, "DUMMY_UI_035"},
        {Reason::Away, "DUMMY_UI_036"},
        {Reason::Requirements, "E_HERO_LIMIT_BREAK_SKILL_LEVEL"},
        {Reason::Consumptions, "DUMMY_UI_037"},
    };
    // The order of the table is the order of importance: a hero who is both away and short of the
    // price gets the text for Away.
    const auto text = std::ranges::find_if(kTexts, [&](const auto& each) { return (reasons & each.first) != 0; });
    if (text != std::end(kTexts)) {
        ToastMessage::Show(Util::Text(text->second));
    } else {
        // Reached when no bit of the table is set; the text then comes from the chronicle's
        // requirement for the looked-at grade.
        ToastMessage::Show(ChronicleHelper::VerifyRequirement(EnumChronicleCategory::HeroLV, Looked().Grade).why);
    }
}
void HeroGradePanel::GradeUp() const {
    // The request carries the hero's id but not the looked-at step.
    AskOnce<proto::GS_HERO_UPGRADE_ACK>(*m_window, SendHandle::SendGS_HERO_UPGRADE_REQ, m_hero->MyObjID, true);
}

// Skills

void HeroGradePanel::ShowEnhancement() {
    const auto* const row = COMMON_HERO_INFO::Instance().GetGRADE(m_hero->Kind(), Looked().Grade, Looked().Piece);
    // One answer decides three things: whether the button is usable, its title, and whether the
    // price lines lead.
    const bool can = Util::CanSkillEnhance(*m_hero);
    SetUsable(panel->m_btnSkillEnhance, can);
    panel->m_btnSkillEnhance->SetTitleText(
        Util::Text(can ? "BASE_UI_HERO_CAMP_DETAIL_DESC_69" : "BASE_UI_HERO_CAMP_DETAIL_DESC_70"));
    // ShowGradeUp may have left its text for a completed step in this label.
    panel->m_labelUpgradeComplete->text.clear();
    std::vector<Need> held;
    if (row) {
        // Lists what the player holds of each price instead of what is still needed, since this
        // step is already reached.
        for (const ObjID& price : row->Consumptions) held.push_back(HeldOf(price, m_hero.get()));
        for (Need& need : held) need.leads = can;
        if (!row->CombineConsumption.IsEmpty()) {
            held.push_back(HeldOf(row->CombineConsumption, m_hero.get()));
            // The line for combining never leads, even when enhancing is possible, so it is added
            // after the loop that sets the others.
            held.back().leads = false;
        }
    }
    panel->needs.Show(std::move(held), NeedOrder::EquipmentLevelUp);
}
void HeroGradePanel::OnRollLimitSkill() {
    AskOnce<proto::GS_HERO_SKILL_RANDOM_ACK>(*m_window, SendHandle::SendGS_HERO_SKILL_RANDOM_REQ, m_hero->MyObjID,
                                             EnumOpenCondition::LimitGrade);
}

}  // namespace game
