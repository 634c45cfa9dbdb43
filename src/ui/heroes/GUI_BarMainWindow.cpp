/*
 * Shows all heroes of the bar as a list, with the pieces the player has and needs for each, and
 * leads on to a hero's page or to the draws. Heroes builds and sorts the rows, ShowHeroes puts
 * them into the sheet, and LookAt selects one and scrolls to it. Moves to another window pass a
 * parameter with the hero's kind, so that the list can look at him again on return. m_playing
 * holds the one row animation that may run at a time.
 */
#include "ui/heroes/GUI_BarMainWindow.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/jobs/Held.h"
#include "core/scene/AnimatorExtension.h"
#include "data/rows/HeroSkills.h"
#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroRules.h"
#include "model/items/InventoryContainer.h"
#include "ui/controls/Controls.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_HeroListPopup.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

// The pieces that the hero's next step takes: to recruit him, or to add a part to his grade. At the highest grade, what
// that grade took.
static ObjID PieceOf(std::int64_t kind, const Util::HeroStep& step, bool isOwned) {
    const Util::HeroStep next =
        isOwned ? Util::GetHeroGrade(kind, step) : Util::HeroStep{1, COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE};
    // An empty result means that there is no further step, and the current one is asked for
    // instead.
    const ObjID piece = Util::GetHeroConsumptionPiece(kind, next.Grade, next.Piece);
    return piece.IsEmpty() ? Util::GetHeroConsumptionPiece(kind, step.Grade, step.Piece) : piece;
}
BarHero::BarHero(std::int64_t heroKind)
    : TutorialSheetItem{ObjID(EnumCategory::Hero, heroKind)},
      kind(heroKind),
      canRecruit(Util::CanRecruitHero(static_cast<std::uint64_t>(heroKind)) == 0),
      canUpgrade(Util::CanUpgradeHero(heroKind)) {
    // The step has to be known before PieceOf is called, as the needed pieces depend on it. A hero
    // whom the player doesn't own keeps the default step.
    if (const auto hero = User::HeroContainer().FindHeroByKind(kind)) {
        isOwned = true;
        step = {hero->GradeLevel, hero->GradePiece};
    }
    piece = PieceOf(kind, step, isOwned);
    // The piece's ObjID carries both what is needed and how many; the inventory is asked by its
    // content ID, without that number.
    needed = piece.Value1();
    held = User::InventoryContainer().GetItemCount(piece.ContentID());
}

// Rows are copied along with their keys, as each part of a key comes from the finished BarHero.
// Recruitable heroes come first, then those with canUpgrade set, then those not owned before owned
// ones, then the rarer, and last the lower kind.
std::vector<BarHero> GUI_BarMainWindow::Heroes(SheetViewFilter filter) {
    struct Keyed {
        std::tuple<bool, bool, bool, int, std::int64_t> key;
        BarHero hero;
    };
    std::vector<Keyed> keyed;
    for (const HeroRow& row : COMMON_HERO_INFO::Instance().GetHeroList()) {
        if (row.HideInPUB) continue;
        const BarHero hero(row.KIND);
        // Under NotPossses the right side is false, so an owned hero differs from it and is
        // skipped; under Posses it is the other way round.
        if (filter != SheetViewFilter::ALL && hero.isOwned != (filter == SheetViewFilter::Posses)) continue;
        keyed.push_back({{!hero.canRecruit, !hero.canUpgrade, hero.isOwned, -row.Rare, row.KIND}, hero});
    }
    std::ranges::stable_sort(keyed, {}, &Keyed::key);
    std::vector<BarHero> heroes;
    for (const Keyed& each : keyed) heroes.push_back(each.hero);
    return heroes;
}

void GUI_BarMainWindow::OnBuilt() {
    using Me = GUI_BarMainWindow;
    TakeParam(m_param);
    // The rows depend on the inventory through their piece counts, hence the tie to item data.
    Draws(&Me::ShowHeroes, {ID::DATA_BASE_INFO_ITEM});
    CloseOn({ID::AFTER_CONTENT_HERO_ASSGIN_SQUAD});
    m_sheet_herolist->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_sheet_herolist, eSheetEvent::ItemClicked, &Me::OnClickHero);
    BindSheetEvent(m_sheet_herolist, eSheetEvent::ItemNotify, &Me::OnClick_GoGachaWindow);
    BindControlEvent(btn_Filter, &Me::OnClick_Sort);
    BindControlEvent(btn_Popup, &Me::OnClick_Popup);
}
void GUI_BarMainWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PUB);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}
void GUI_BarMainWindow::OnRefreshed(const Param& param, bool opening) {
    // A refresh without a parameter leaves the selection, the scroll position and a running
    // animation as they are.
    if (!param && !opening) return;
    // Has to come before PlayRows, which animates the rows in view: LookAt decides which those
    // are.
    LookAt(m_param.HeroKIND);
    m_playing.stop();
    if (m_param.b_PlayAni) m_playing = run(PlayRows("button_Hero_FadeIn"));
}
std::string GUI_BarMainWindow::MainTitle() const {
    return Util::Text("BASE_UI_BAR_DETAIL_DESC_01");
}

void GUI_BarMainWindow::ShowHeroes() {
    // The filter's value is the index here, so the names must stand in the order of
    // SheetViewFilter, and a new filter needs a name of its own.
    static constexpr std::string_view kNames[] = {"COMMON_BUTTON_ALL", "COMMON_BUTTON_NOT_POSSESS",
                                                  "COMMON_BUTTON_POSSESS"};
    lbl_Filter->text = Util::Text(kNames[static_cast<std::size_t>(m_filter)]);
    m_sheet_herolist->ShowItems<Block>(Heroes(m_filter), &BarHero::kind);
}
// A kind that isn't in the list, for example one that the filter hides, leads to the first row.
// m_selected still keeps the kind as given.
void GUI_BarMainWindow::LookAt(std::int64_t kind) {
    m_selected = kind;
    const int row =
        m_sheet_herolist->FindItemIndexByData<BarHero>([&](const BarHero& hero) { return hero.kind == kind; });
    m_sheet_herolist->SelectItemAt(std::max(row, 0));
    m_sheet_herolist->SetViewPositionToItemAt(std::max(row, 0));
}
void GUI_BarMainWindow::OnClick_Sort() {
    using enum SheetViewFilter;
    m_filter = m_filter == ALL ? NotPossses : m_filter == NotPossses ? Posses : ALL;
    ShowHeroes();
    // Has to follow ShowHeroes, as LookAt searches the rows that the sheet holds by then.
    LookAt(0);
}
void GUI_BarMainWindow::OnClick_Popup() {
    Open<GUI_HeroListPopup>({.HeroKind = m_selected});
}

// Leaving for a hero's page, or for the draws

void GUI_BarMainWindow::OnClickHero(BarHero& hero) {
    m_selected = hero.kind;
    SoundManager::Play_SFX(Defines::SFX_UI_WHOOSH);
    // A fade-in that is still running would change the same animators as the fade-out, so it is
    // stopped first.
    m_playing.stop();
    m_playing = run(GoTo(hero));
}
// Takes the hero by value: the routine goes on after the click handler has returned, and the sheet
// may have replaced its row by then.
Routine GUI_BarMainWindow::GoTo(BarHero hero) {
    co_await PlayRows("button_Hero_FadeOut");
    LeaveFor(DisplayID<GUI_BarWindow>(), PARAM{.HeroKIND = hero.kind},
             GUI_BarWindow::PARAM{
                 .l_Kind = hero.kind, .l_Level = 1, .l_Grade = hero.step.Grade, .l_GradePiece = hero.step.Piece});
    // Undoes the fade-out for the way back.
    for (Animator* const row : m_sheet_herolist->object().getAll<Animator>(true)) row->reset();
}
// With the list open, the page is reached through LeaveFor, which also gets the hero to look at on
// the way back; this may be another hero than the page's. Otherwise the page opens directly.
void GUI_BarMainWindow::OpenPage(const Param& page, std::int64_t heroOfList) {
    auto* const list = GUIScene::Instance()->GetDisplay<GUI_BarMainWindow>();
    if (!list || !list->IsOpened()) return void(Open<GUI_BarWindow>(page));
    list->LeaveFor(DisplayID<GUI_BarWindow>(), PARAM{.HeroKIND = heroOfList}, page);
}
// Plays the animation on each row in view, one after the other.
Routine GUI_BarMainWindow::PlayRows(std::string state) {
    constexpr double kInterval = 0.1;
    // Lives as long as the routine, so touches are held back until the last row is done.
    const Held held{Hold::Touches};
    std::vector<Ref<Animator>> rows;
    for (const int row : m_sheet_herolist->GetItemsInViewport()) {
        Block* const block = m_sheet_herolist->GetSheetBlockHandler<Block>(row);
        if (!block) continue;
        rows.emplace_back(block->anim);
        // With speed 0 each row stays at the start of its animation until the loop below lets it
        // run. The first starts at once, the fourth after 0.3 seconds.
        block->anim->speed = 0;
        block->anim->play(state);
    }
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (i > 0) co_await seconds(kInterval);
        // Checked again after the wait, since a row may have been destroyed in the meantime.
        if (rows[i]) rows[i]->speed = 1;
    }
    // The last row started last, so waiting for it also covers the others, which play the same
    // state.
    if (!rows.empty() && rows.back()) co_await WaitForAnimator(rows.back(), state);
}
void GUI_BarMainWindow::OnClick_GoGachaWindow(BarHero& hero) {
    // Heroes without a piece kind have no draw to go to, and the click does nothing.
    if (COMMON_HERO_INFO::Instance().GetHeroPieceKindByHeroKind(hero.kind) > 0) {
        LeaveFor("GUI_DirectingGachaWindow", PARAM{.HeroKIND = hero.kind});
    }
}

// A row

// What the hero does for the whole base at his highest grade.
static std::string PassiveText(const HeroRow& hero) {
    // The text is the same whether or not the player owns the hero, as his current grade plays no
    // part.
    const Util::HeroStep most = Util::HeroMaxGrade(hero.KIND);
    const HeroGradeRow* const grade = COMMON_HERO_INFO::Instance().GetGRADE(hero.KIND, most.Grade, most.Piece);
    if (!grade) return "";
    for (const ObjID& skill : Util::ConvertHeroSkills(grade->Skills, EnumSkillType::PassiveBuff)) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
        // Skills without a buff row or with another buff type are passed over; the first passive
        // one gives the text, and further ones are not shown.
        if (!buff || buff->GetBuffType() != EnumBuffType::Passive) continue;
        return Util::TextFormat(hero.PubTextKey,
                                Util::BuffValueToString(buff, eBuffString::SHOWEMPTY | eBuffString::HIDEALLSIGN));
    }
    return "";
}

void GUI_BarMainWindow::Block::OnUpdatedBlock(const BarHero& hero) {
    using enum FONT_COLOR;
    const HeroRow* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(hero.kind);
    if (!row) return;
    lbl_HeroName->text = Util::Text(row->Name);
    Util::SpriteTo(spr_Portrait, row->FullPortraitSpriteKey);
    Util::SpriteTo(spr_Boarding, Util::GetBattleUnitBranchSpriteKey(row->UnitType));
    // The result of SpriteTo decides whether the sprite is visible, so a rarity without a
    // background leaves none from an earlier item.
    game::Show(spr_Rare, Util::SpriteTo(spr_Rare, Util::GetHeroBGSpriteKey(row->Rare, Util::HeroCard::Big)));
    rarity.Show(Util::GetHeroRareEffectKey(row->Rare, Util::HeroCard::Big));
    lbl_HeroPubText->text = PassiveText(*row);

    // Grade 0 stands for a hero not yet recruited; his background stars are hidden as well.
    stars.Show(hero.isOwned ? hero.step : Util::HeroStep{0, COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE});
    for (const auto& star : spr_BackGrade) game::Show(star, hero.isOwned);

    const bool hasAll = hero.held >= hero.needed;
    // At most one of the three marks shows: an owned hero has either upgrade or complete, any
    // other has the hire mark or none.
    game::Show(goHeroCanHire, !hero.isOwned && hasAll);
    game::Show(goHeroUpgrade, hero.isOwned && hero.canUpgrade);
    game::Show(goHeroComplete, hero.isOwned && !hero.canUpgrade);
    const bool isFull = hero.isOwned || hasAll;
    // Division happens only when held is below needed, so needed is above 0 there: 30 of 50 pieces
    // fill 0.6. The bar of an owned hero is always full, whatever he still lacks.
    slid_HeroPiece->value = isFull ? 1 : static_cast<float>(hero.held) / static_cast<float>(hero.needed);
    Util::LabelColorTo(spr_bar, hero.isOwned ? GRAY_1 : hasAll ? GREEN_1 : ORANGE_1);

    const ItemRow* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(hero.piece.KIND()));
    // The text turns green when the player can act, which depends on canUpgrade for an owned hero
    // and on the pieces for others. The bar has its own rule above and is gray for each owned
    // hero.
    const FONT_COLOR color = (hero.isOwned ? hero.canUpgrade : hasAll) ? GREEN_1 : WHITE_1;
    // Without an item row both labels are emptied, or a reused block would keep the text of its
    // former hero.
    lbl_ItemName->text = item ? Util::Text(item->Name) : "";
    lbl_ItemCount->text = item ? std::to_string(hero.held) + "/" + std::to_string(hero.needed) : "";
    Util::LabelColorTo(lbl_ItemName, color);
    Util::LabelColorTo(lbl_ItemCount, color);
}

static const Named<GUI_BarMainWindow> s_named;

}  // namespace game
