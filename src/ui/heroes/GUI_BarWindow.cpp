/*
 * Shows one hero with his model, stats, skills and price, and lets the player recruit him. Begin
 * hands the owned grade and the wanted one to the grade browser, the drawing methods fill the page
 * from the tables, and OnRefreshed loads the model and starts its idle movements. Fading in and
 * out and switching between page and showcase run as routines in m_changing, one at a time. OnLoop
 * hides the showcase's controls after a pause, and OnTouched brings them back.
 */
#include "ui/heroes/GUI_BarWindow.h"

#include "core/jobs/Held.h"
#include "core/math/Random.h"
#include "core/scene/AnimatorExtension.h"
#include "core/system/ZQLogger.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroRules.h"
#include "model/items/InventoryContainer.h"
#include "model/player/Prices.h"
#include "requests/Base.h"
#include "requests/FunnelLog.h"
#include "ui/heroes/RecruitScene.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// The reasons are bits, and 0 means that the hero can be recruited now. The log, the button and
// the tap all ask here, so they agree.
static std::int64_t ReasonsAgainst(std::int64_t hero) {
    return Util::CanRecruitHero(static_cast<std::uint64_t>(hero), true);
}

void GUI_BarWindow::OnBuilt() {
    using Me = GUI_BarWindow;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowHero);
    Draws(&Me::ShowSkills);
    Draws(&Me::ShowRecruiting, {ID::DATA_BASE_INFO_ITEM});
    CloseOn({ID::AFTER_CONTENT_HERO_ASSGIN_SQUAD});
    page->grades.Bind(this, &Me::ShowSkills);
    page->m_sheetUpgrade.Bind(*this);
    BindControlEvent(page->m_btnStory, &Me::OnClickStory);
    BindControlEvent(page->btn_Hire, &Me::OnClickProduct);
    BindControlEvent(page->btn_Replay, &Me::OnClickReplay);
    BindControlEvent(page->btn_ActiveShowCaseUI, &Me::OnClickActiveShowCaseUI);
    BindControlEvent(showcase->btn_DeactiveShowCaseUI, &Me::OnClickDeactiveShowCaseUI);
    BindControlEvent(showcase->btn_ShowCase_Reset, &Me::OnClickShowCase_Reset);
    Every(100ms, &Me::Turn);
}
// For a hero that the player doesn't have, the owned step is an empty HeroStep. The wanted one is
// raised to at least grade 1 with 0 pieces: {0, -1} becomes {1, 0}, while {3, 2} stays.
void GUI_BarWindow::Begin() {
    const auto own = User::HeroContainer().FindHeroByKind(m_param.l_Kind);
    page->grades.Begin(m_param.l_Kind, own ? Util::HeroStep{own->GradeLevel, own->GradePiece} : Util::HeroStep(),
                       {std::max(m_param.l_Grade, 1), std::max(m_param.l_GradePiece, 0)});
    ShowStory(false);
}
void GUI_BarWindow::OnOpened(const Param& param) {
    if (!COMMON_HERO_INFO::Instance().GetTABLE(m_param.l_Kind, m_param.l_Level)) {
        ZQLogger::Warn("GUI_BarWindow table_hero is null",
                       {{"l_Kind", std::to_string(m_param.l_Kind)}, {"l_Level", std::to_string(m_param.l_Level)}});
    }
    if (ReasonsAgainst(m_param.l_Kind) == 0) Util::SendFunnelLog(ObjID(EnumCategory::Hero, m_param.l_Kind, 1));
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
    Util::CloseToolTip();
}
void GUI_BarWindow::OnRefreshed(const Param& param, bool opening) {
    if (!param) return;
    m_model = GUI_ModelViewManager::LoadFromQDT(*this, ObjID(EnumCategory::Hero, m_param.l_Kind));
    if (m_model) m_model->SetControlMode(GUI_ModelView::ALL);
    // The movements start anew with each loaded model, since their first wait depends on the
    // length of its spawn animation.
    m_moving.stop();
    m_moving = run(MoveAbout());
    if (!opening) return;
    Show(View::Page);
    m_changing.stop();
    m_changing = run(Appear());
}
void GUI_BarWindow::OnClosed(bool) {
    Show(View::Page);  // other windows use the same bars
    Util::CloseToolTip();
}
std::string GUI_BarWindow::MainTitle() const {
    return Util::Text("BASE_UI_BAR_DETAIL_DESC_01");
}

// The page

void GUI_BarWindow::ShowHero() {
    using enum EnumBuffCategory;
    // One category for each of the four stat groups, in their order. The loop counts the groups,
    // so this array must not be shorter.
    static constexpr EnumBuffCategory kStats[] = {CP, MaxLife, BaseDamage, Defense};
    const HeroRow* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(m_param.l_Kind);
    if (!hero) return;
    page->lbl_HeroName->text = Util::Text(hero->Name);
    page->lbl_HeroStory->text = Util::Text(hero->Desc);
    page->sv_HeroStory->resetPosition();
    Util::SpriteTo(page->spr_HeroType, Util::GetBattleUnitBranchSpriteKey(hero->UnitType));
    for (std::size_t i = 0; i < page->listItemStat.size(); ++i) {
        page->listItemStat[i].Show(kStats[i], m_param.l_Kind, m_param.l_Level);
    }
}
void GUI_BarWindow::ShowSkills() {
    const auto own = User::HeroContainer().FindHeroByKind(m_param.l_Kind);
    const GradeSkillSheet::Hero hero(own ? *own : HeroObj(ObjID(EnumCategory::Hero, m_param.l_Kind)));
    page->m_sheetUpgrade.Show(hero, page->grades.Step(), {.hidesLockedLevels = true});
}
void GUI_BarWindow::ShowStory(bool shown) {
    Show(page->m_goStory, shown);
    Show(page->m_sprStoryOnOff, shown);
    if (shown) page->sv_HeroStory->resetPosition();
}
void GUI_BarWindow::OnClickReplay() {
    if (const HeroRow* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(m_param.l_Kind)) PlayRecruitScene(*hero);
}

// Recruiting

static ObjID PieceOf(std::int64_t hero) {  // with the number that recruiting him takes
    // Level 1 holds the price of recruiting. Of several prices in the Item category, the last one
    // counts; without a row or such a price, the result is an empty ObjID.
    const HeroLevelRow* const row = COMMON_HERO_INFO::Instance().GetTABLE(hero, 1);
    ObjID piece;
    for (const ObjID& price : row ? row->Consumptions : List<ObjID>()) {
        if (price.Category() == EnumCategory::Item) piece = price;
    }
    const BuffQuery discount{BuffContents::TargetID(EnumCategory::Hero, 0),
                             BuffContents::EffectID(EnumBuffCategory::ConsumeItem, EnumCategory::Hero)};
    return piece.IsEmpty() ? piece : piece.ModValue1(Util::CalcConsumption(discount, piece));
}
void GUI_BarWindow::ShowRecruiting() {
    using namespace Util::RecruitHero;
    const std::int64_t reasons = ReasonsAgainst(m_param.l_Kind);
    Show(page->btn_Hire, !(reasons & Owned));
    Show(page->go_HireComp, (reasons & Owned) != 0);
    // Without enough pieces, the button shows where to get them.
    SetUsable(page->btn_Hire, reasons == 0 || (reasons & Consumptions));
    const ObjID piece = PieceOf(m_param.l_Kind);
    const auto* const look = CLIENT_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(piece.KIND()));
    Show(page->spr_Icon, look && Util::SpriteTo(page->spr_Icon, look->SpritePortraitKey));
    const auto amount = [](std::int64_t pieces) { return Util::MakeAmountString(pieces, {.fullset = true}); };
    const std::int64_t held = User::InventoryContainer().GetItemCount(piece.ContentID());
    // The needed number already includes the discount. With 12 pieces held and 30 needed, the 12
    // is red; 30 of 30 is white.
    const FONT_COLOR color = held < piece.Value1() ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1;
    page->lbl_require->text = Util::MakeLabelColorBBCodeText(amount(held), color) + "/" + amount(piece.Value1());
}
void GUI_BarWindow::OnClickProduct() {
    const std::int64_t reasons = ReasonsAgainst(m_param.l_Kind);
    // Missing pieces come first, even if there are other reasons too. Any other reason leaves the
    // tap without effect, and so does a request that isn't sent: the window then stays open.
    if (reasons & Util::RecruitHero::Consumptions) {
        Open<GUI_RewardGetInfoPopup>({PieceOf(m_param.l_Kind).ContentID(), {PrefabID()}});
    } else if (reasons == 0 &&
               SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_REQ(eBuildingKind::BAR, EnumCategory::Hero,
                                                              static_cast<std::int32_t>(m_param.l_Kind), 1)) {
        HistoryManager::Instance().ClearUIStack();  // the new hero is presented next; no way back leads here
        Close();
    }
}

// Switching between the page and the hero alone

void GUI_BarWindow::Show(View view) {
    // For HeroAlone, neither group is shown. The time is set anew, so each switch to the showcase
    // gives it the full three seconds.
    m_view = view;
    m_touched = frame().time;
    Show(&page.object(), view == View::Page);
    Show(&showcase.object(), view == View::Showcase);
    for (const char* const bar : {"GUI_WindowTitleMenuBar", "GUI_WindowChattingBar", "GUI_WindowChattingBar_HomeBar"}) {
        if (GUIDisplayBase* const display = GuiScene()->GetDisplay(bar)) display->Show(view == View::Page);
    }
}
void GUI_BarWindow::Change(Routine change) {
    // A change that is asked for while another runs is dropped, not queued. Thus a second tap
    // can't toggle the portrait mode twice or start a second fade-out.
    if (!m_changing) m_changing = run(std::move(change));
}
static std::int64_t RareOf(std::int64_t kind) {
    const HeroRow* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
    return hero ? hero->Rare : 0;
}
Routine GUI_BarWindow::Appear() {
    // The hold lasts as long as the routine, 0.1 + 1.45 = 1.55 seconds. The last wait serves only
    // to keep it.
    const Held held{Hold::Touches};
    AnimatorExtension::Play(anim, "GUI_BarWindow_FadeIn", true);
    co_await seconds(0.1);
    if (m_model) m_model->PlayRareGradeEffect(static_cast<int>(RareOf(m_param.l_Kind)), 0);
    co_await seconds(1.45);
}
Routine GUI_BarWindow::Disappear() {
    const Held held{Hold::Touches};
    co_await Play(anim, "GUI_BarWindow_FadeOut");
    // The call has to name the base class: the override below would ask for another Disappear,
    // which Change drops while this one runs, and the window would stay.
    IUseWindowTitleMenuBar::OnGoBackFromTitleMenu();
}
Routine GUI_BarWindow::ChangeTo(View view) {
    const Held held{Hold::Touches};
    if (m_model) {
        // Because the call toggles, it has to come exactly once for each change between page and
        // showcase. The step from the showcase to the hero alone goes through Show and leaves the
        // mode as it is.
        m_model->SetPortraitMode();  // toggles the mode
        view == View::Page ? m_model->PlayRareGradeEffect(static_cast<int>(RareOf(m_param.l_Kind)), 0)
                           : m_model->StopRareGradeEffect();
    }
    co_await seconds(0.1);
    Show(view);
}
void GUI_BarWindow::OnGoBackFromTitleMenu() {
    // Going back retraces the way one step at a time: hero alone, showcase, page, and from the
    // page out of the window.
    if (m_view == View::HeroAlone) return Show(View::Showcase);
    Change(m_view == View::Showcase ? ChangeTo(View::Page) : Disappear());
}

// The controls disappear while the player only looks at the hero. A touch brings them back.
void GUI_BarWindow::OnLoop() {
    constexpr double kPatience = 3;  // seconds
    if (m_view == View::Page) return;
    // A finger that stays down renews the time in each loop. After a last touch at second 10, the
    // controls are still there at 13.0 and go just after it.
    if (!activeTouches().empty()) m_touched = frame().time;
    if (m_view == View::Showcase && frame().time - m_touched > kPatience) Show(View::HeroAlone);
}
bool GUI_BarWindow::OnTouched(SceneObject*, bool pressed) {
    if (!pressed || m_view != View::HeroAlone) return false;
    Show(View::Showcase);
    return true;
}

// The model

Routine GUI_BarWindow::MoveAbout() {
    using enum GUI_ModelView::AnimationType;
    if (!m_model) co_return;
    co_await seconds(1.5 + m_model->GetAnimationStateLength(Spawn));
    // The model may go away during a wait, so it is tested again after each one. In portrait mode
    // a round passes without an animation, but the routine goes on.
    for (; m_model; co_await seconds(RandomBetween(5, 10))) {
        if (!m_model->IsPortrait()) m_model->PlayAnimation(Repeat, Idle, 0.35f);
    }
}
// While a button is held, each call turns the model one step, about ten in a second. If both are
// held, the left one wins.
void GUI_BarWindow::Turn() {
    const auto isHeld = [](const UIButtonEx& button) {
        return std::ranges::find(activeTouches(), &button.object(),
                                 [](const Touch& touch) { return touch.pressed.get(); }) != activeTouches().end();
    };
    const bool toTheLeft = isHeld(*showcase->listener_ShowCase_Turn_L);
    if (m_model && (toTheLeft || isHeld(*showcase->listener_ShowCase_Turn_R))) m_model->RotateXModel(toTheLeft);
}
void GUI_BarWindow::OnClickShowCase_Reset() {
    if (m_model) m_model->ResetPortraitTransform();
}

static const Named<GUI_BarWindow> s_named;

}  // namespace game
