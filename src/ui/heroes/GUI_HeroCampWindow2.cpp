/*
 * Shows the player's heroes in a list and the chosen one in panels, slots and a 3D model, and
 * presents his rises in grade and level. Data changes lead to ShowAll, which reads the hero afresh
 * through m_hero and refills each part; m_tab, m_isAtCores and the chosen piece of equipment
 * decide what is visible. Taps on heroes, tabs and equipment go through Leave, so that a changed
 * squad can be saved before Select, OnTab or the equipment panel takes over. Longer presentations
 * are coroutines with handles, which have to be stopped before the state they rely on changes.
 * While m_isTelling is set, redraws, ticks and Leave do nothing.
 */
#include "ui/heroes/GUI_HeroCampWindow2.h"

#include "core/content/Defines.h"
#include "core/jobs/Coming.h"
#include "core/jobs/Held.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/COMMON_HERO_CORE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroUse.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/player/ContentStateManager.h"
#include "model/player/NewMarkContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_USER.h"
#include "requests/Heroes.h"
#include "requests/Player.h"
#include "ui/chat/ChattingBars.h"
#include "ui/chat/GUI_ChatPopup.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/RecruitScene.h"
#include "ui/messages/ToastMessage.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_HeroCampWindow2::OnBuilt() {
    using Me = GUI_HeroCampWindow2;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_UNIT,
                         ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_EQUIPITEM, ID::DATA_BASE_INFO_RESOURCEPOINT,
                         ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_NEWMARK, ID::SQUAD_UPDATE_ERR});
    Asks(&Me::TakeDrawnSkills);
    // Evaluated when a panel calls it, not here, so the way back names the hero, tab and piece of
    // equipment that are current at that moment.
    const auto wayBack = [this] { return Param(WayBack()); };
    BindSheetEvent(sheetHeroList, eSheetEvent::ItemClicked, &Me::OnClickHero);
    tabs.Bind(this, &Me::OnTab);
    tabs.onTap = {this, &Me::OnTapTab};
    details.Bind(*this);
    state.Bind(*this, wayBack);
    squad.Bind(this, &Me::ShowList);
    grades.Bind(this, &Me::ShowPanels, wayBack);
    equipment.Bind(this, &Me::OnClickEquipmentClose, wayBack);
    // Each handler captures its own copy of i, because the loop variable is gone by the time a
    // slot is tapped.
    for (int i = 0; i < static_cast<int>(m_EquipmentSlotUIs.size()); ++i) {
        const ItemSlot& slot = m_EquipmentSlotUIs[static_cast<std::size_t>(i)];
        slot->SetCollider(true);
        slot->BindButtonEvent({*this, [this, i] { OnTapEquipment(i); }});
    }
    coreView.Bind(*this, {this, &Me::ShowPanels}, {this, &Me::OnTapCores});
    rise.Bind(*this);
    BindControlEvent(btnStoryUI, &Me::OnClickStory);
    BindControlEvent(btnShowCutscene, &Me::OnClickCutscene);

    ReceiveGameEvent(&Me::OnHeroChanged);
    ReceiveGameEvent(&Me::OnTaskChanged);
    ReceiveGameEvent(&Me::OnEquipmentRaised);
    ReceivePacket(&Me::OnSkillDrawn);
    Every(1s, &Me::Tick);
}

// Prepares the state for a new opening. Everything that the last opening left behind has to be
// reset before Select, which already passes the hero and m_tab on to the panels.
void GUI_HeroCampWindow2::Begin() {
    if (IsOpened()) return;  // the player stays with the hero that he looks at
    m_leaving.stop();
    m_turning.stop();
    // An empty pose differs from that of any chosen hero, so ShowModel loads the model again even
    // if the same hero was shown last time.
    m_pose = {};
    m_tab = m_param.tab;
    // If the window opens on the Core tab, OnTab finds that this flag and the tab disagree and
    // starts TurnToCores, so the cores move in as they do after a tap.
    m_isAtCores = false;
    coreView.Show(nullptr, false);  // ends growth that was still shown when the window closed
    ShowStory(false);
    Show(goOriLevelUpStat, false);
    for (const Ref<Gain>& gain : m_gains) Show(gain, false);
    // An id that the container doesn't know, the empty one included, is replaced by the hero whom
    // WhoNeedsHim picks.
    Select(User::HeroContainer().GetData(m_param.hero) ? m_param.hero : WhoNeedsHim());
}
// What is hidden here under PrefabID() is brought back in OnClosed under the same id; the two have
// to stay in step.
void GUI_HeroCampWindow2::OnOpened(const Param&) {
    GuiScene()->HideHUDGroup(PrefabID(), true);
    SniperViewManager::Tween_CloseSinperHeadup();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_HERO);
    run(Guide());
}
void GUI_HeroCampWindow2::OnRefreshed(const Param& param, bool opening) {
    // The window was already open and has been asked for again with a parameter. Begin kept the
    // hero, so only the explanation of what he lacks is repeated.
    if (!opening && param && m_tab != Core) state.ExplainLack();
    if (!opening) return;
    const int row = sheetHeroList->FindItemIndexByData<CampHero>([&](const auto& each) { return each.id == m_hero; });
    // FindItemIndexByData may find no row for the hero; a negative index then becomes 0, and the
    // list starts at its top.
    sheetHeroList->SetViewPositionToItemAt(std::max(row, 0));
    // Needs m_worn as ShowEquipment has filled it. A piece that the hero doesn't wear isn't found,
    // and the window stays on its tab.
    const auto worn = std::ranges::find(m_worn, m_param.equipment);
    if (worn != m_worn.end()) OnClickEquipment(static_cast<int>(worn - m_worn.begin()));
}
void GUI_HeroCampWindow2::OnClosed(bool) {
    // The ids are gathered first, so that one request deletes all Hero marks, and none is sent if
    // there are none.
    std::vector<ObjID> seen;
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Hero)) seen.push_back(mark);
    if (!seen.empty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(seen);
    SoundManager::Stop_CV(EnumHeroVoice::HeroCamp);
    GuiScene()->ShowHUDGroup(PrefabID(), true);
    SniperViewManager::Tween_OpenSniperHeadup();
}

// Looks the hero up at every call instead of keeping a pointer, so callers see the present data.
// The result is null if no hero is chosen or the container doesn't have him; callers have to
// expect that.
Ptr<const HeroObj> GUI_HeroCampWindow2::Hero() const {
    return m_hero.IsEmpty() ? nullptr : User::HeroContainer().GetData(m_hero);
}

// What the window shows

void GUI_HeroCampWindow2::ShowAll() {
    if (m_isTelling) return;  // while a rise is presented, the panels stay as they were
    squad.Refresh();
    ShowList();
    grades.Refresh();
    equipment.Refresh();
    ShowPanels();
    ShowEquipment();
    ShowModel();
}
// Fills the list and lets heroes who have recovered since the last drawing play their effect. It
// also runs as the callback of the squad editor, so that unsaved changes to the units show in the
// list at once.
void GUI_HeroCampWindow2::ShowList() {
    std::vector<CampHero> heroes = CampHeroes();
    Show(goUpgradeNudge, std::ranges::any_of(heroes, &CampHero::canGradeUp));
    for (CampHero& hero : heroes) {
        hero.isSelected = hero.id == m_hero;
        if (squad.Edited() && squad.Hero() == hero.id) hero.edited = UnitsOf(*squad.Edited());
    }
    // These are the items from the last drawing, with the state that the heroes had then. They
    // must be read before ShowItems replaces them, or nobody could be recognised as just healed.
    std::vector<ObjID> wounded;
    for (const CampHero* const hero : sheetHeroList->GetAllItemDatas<CampHero>()) {
        if (hero->use.Flag & EnumHeroUseStateFlag::HeroState_Wounded) wounded.push_back(hero->id);
    }
    sheetHeroList->ShowItems<CampHeroBlock>(std::move(heroes), &CampHero::ID);
    for (const ObjID& id : wounded) {
        const auto hero = User::HeroContainer().GetData(id);
        const int row =
            sheetHeroList->FindItemIndexByData<CampHero>([&](const CampHero& each) { return each.id == id; });
        auto* const block = sheetHeroList->GetSheetBlockHandler<CampHeroBlock>(row);
        // A hero who has left the container, who isn't in the usual state yet or whose row has no
        // block at the moment is passed over.
        if (block && hero && hero->HeroState == EnumHeroState::Usual) (*block->heroSlot)->PlayEffect_Healed();
    }
}
// Which panels are shown depends on the hero and the chosen piece of equipment; without one, on the tab.
void GUI_HeroCampWindow2::ShowPanels() {
    // Runs on every redraw and as the callback of the grade panel and the core view. The hero may
    // be null here: the panels are then hidden or given null, and the part that needs his data is
    // skipped by the return below.
    const auto hero = Hero();
    const bool isEquipment = !equipment.Piece().IsEmpty();
    Show(sheetHeroList, !isEquipment);
    Show(&details.panel.object(), hero != nullptr);
    Show(&state.panel.object(), hero != nullptr);
    const bool showsGrades = hero && m_tab == Skill && !isEquipment;
    Show(&grades.panel.object(), showsGrades);
    state.Show(hero);
    // m_isAtCores follows m_tab only when the animation in TurnToCores has ended. Until then the
    // tab may be Core while the buttons and details of the hero remain visible.
    coreView.Show(hero, m_isAtCores);
    cores.Show(m_tab == Core ? hero : nullptr, coreView.Selected());
    Show(goCoreTapLock, !Util::AreCoresOpen());
    for (Button* const button : {btnStoryUI.get(), btnShowCutscene.get()}) Show(button, !m_isAtCores);
    // Takes back what was shown above for any hero: at the cores the details give way.
    if (m_isAtCores) Show(&details.panel.object(), false);
    if (!hero) return;
    const Util::HeroStep own{hero->GradeLevel, hero->GradePiece};
    // While the grades are visible, the details describe the grade that the player looks at there,
    // which may differ from the hero's own. Otherwise they show his own step.
    details.Show(*hero, showsGrades ? grades.Looked() : own);
    const bool hasLimitSkills =
        Global::ContentStateManager().GetContentStateActive(EnumContentState::ENABLE_HEROLIMITSKILL);
    // The mark counts as seen only when the grades are really on screen and limit skills are
    // active; otherwise it stays for later.
    if (showsGrades && hasLimitSkills) Forget(EnumNewMark::HeroLimitSkillUnlock);
    const HeroRow* const row = hero->GetQDTDEFAULT();
    lblStory->text = row ? Util::Text(row->Desc) : "";
}
// Rebuilds m_worn, whose index is the slot number. OnClickEquipment, OnRefreshed and
// OnEquipmentRaised rely on that order.
void GUI_HeroCampWindow2::ShowEquipment() {
    const auto hero = Hero();
    m_worn = hero ? hero->Equipments : std::vector<ObjID>();
    // Sorts by position: pieces at positions 2, 0 and 1 end up in slots 2, 0 and 1. A piece that
    // the inventory doesn't know counts as position 0, and pieces with equal positions keep their
    // order.
    std::ranges::stable_sort(m_worn, {}, [](const ObjID& id) {
        const auto piece = User::EquipInventoryContainer().GetData(id);
        return piece ? piece->Pos : 0;
    });
    for (std::size_t i = 0; i < m_EquipmentSlotUIs.size(); ++i) {
        const ItemSlot& slot = m_EquipmentSlotUIs[i];
        // With two pieces worn, slots 0 and 1 are filled and slot 2 is hidden. At the cores all
        // slots are hidden.
        const bool isShown = i < m_worn.size() && !m_isAtCores;
        Show(&m_EquipmentSlotUIs.objectAt(i), isShown);
        if (!isShown) continue;
        slot->MakeEquipment(m_worn[i]);
        slot->SetSelected(m_worn[i] == equipment.Piece());
    }
    // TellUnlocked owns the lock while it runs. A redraw in the middle would hide the lock at
    // once, as the slots are unlocked by then.
    if (m_unlocking) return;
    Show(goEquipmentSlotLock, hero && !hero->IsEquipmentUnlocked() && !m_isAtCores);
    if (!m_isAtCores && Forget(EnumNewMark::HeroEquipmentUnlock)) m_unlocking = run(TellUnlocked());
}
// The lock was already hidden by ShowEquipment, since the slots are open, and is shown once more
// so that the player sees it break.
Routine GUI_HeroCampWindow2::TellUnlocked() {
    Show(goEquipmentSlotLock, true);
    co_await Play(aniEquipmentSlotUnlock, "fx_ui_equipment_open_start");
    Show(goEquipmentSlotLock, false);
}
bool GUI_HeroCampWindow2::Forget(EnumNewMark what) {
    const auto hero = Hero();
    const auto mark = hero ? User::NewMarkContainer().GetData(what, hero->Kind(), 0) : nullptr;
    const auto forget = [&] { return SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark->MyObjID); };
    // The check of the mark comes first, so the request, which dereferences it, isn't made without
    // one. The kind of mark serves as the key, which keeps requests for different kinds apart.
    return mark && AskOnceFor<proto::GS_USER_NEWMARK_DELETE_ACK>(static_cast<std::uint64_t>(what), forget);
}

void GUI_HeroCampWindow2::Tick() {
    if (m_isTelling) return;
    state.Tick();
    sheetHeroList->UpdateItemsInViewport();  // for the times until heroes are back
}

// The model

void GUI_HeroCampWindow2::ShowModel() {
    using enum GUI_ModelView::AnimationType;
    using enum GUI_ModelView::CONTROL_MODE;
    constexpr float kBlend = 0.2f;  // seconds
    const auto hero = Hero();
    if (!hero) return;
    const bool isAway = User::SquadContainer().IsUsingSquad(hero->SquadID);  // then he is on his feet, even if hurt
    const bool isHurt =
        !isAway && (hero->HeroState == EnumHeroState::Wounded || hero->HeroState == EnumHeroState::Imprisoned);
    const Pose pose{m_hero, isHurt ? hero->HeroState : EnumHeroState::Usual};
    if (pose == m_pose) return;
    // Must be worked out before m_pose is overwritten. For example, a pose of the same hero with
    // Wounded, followed by the state Usual, means healed; a change to another hero doesn't.
    const bool isHealed = m_pose == Pose{m_hero, EnumHeroState::Wounded} && hero->HeroState == EnumHeroState::Usual;
    m_pose = pose;
    m_model = GUI_ModelViewManager::LoadFromQDT(*this, ObjID(EnumCategory::Hero, hero->Kind()));
    if (!m_model) return;
    m_model->SetControlMode(isHealed ? ALL : ROTATE_X);
    // A hurt hero plays Injury and doesn't go on to Idle. A healed one plays Recover and any other
    // Spawn, both with Idle to follow.
    m_model->PlayAnimation(isHurt ? Injury : isHealed ? Recover : Spawn, isHurt ? None : Idle, kBlend);
    if (isHealed) m_model->PlayRecoverEffect();
    m_model->PlayRareGradeEffect(static_cast<int>(hero->Rare()), 0);
}

// Leaving the current hero, tab or window. A player who has changed a squad may save it first, or stay.

void GUI_HeroCampWindow2::Leave(std::function<void()> then) {
    if (m_isTelling) return;
    m_leaving.stop();  // an earlier question may have been closed without an answer
    m_leaving = run(AskAndLeave(std::move(then)));
}
// Both `then` and the answer live in the coroutine's frame, so they outlast the wait for the
// player. Taking `then` by reference would leave it dangling.
Routine GUI_HeroCampWindow2::AskAndLeave(std::function<void()> then) {
    Coming<bool> answer;
    squad.AskToSave(answer);
    co_await answer.Come();
    if (*answer) then();
}

void GUI_HeroCampWindow2::OnClickHero(CampHero& hero) {
    if (hero.id == m_hero) return;
    // The id is copied because `hero` refers to an item of the list, and ShowList may replace the
    // items while the question is open.
    Leave([this, id = hero.id] {
        Select(id);
        if (m_tab != Core) state.ExplainLack();
        state.OpenHeal();
    });
}
void GUI_HeroCampWindow2::OnTapTab(int tab) {
    // A tap on the current tab still counts as a move if a piece of equipment is open, since
    // choosing the tab again closes that panel.
    const bool stays = tab == m_tab && equipment.Piece().IsEmpty();
    if (tab == Core && !Util::AreCoresOpen()) {
        return void(
            ToastMessage::Show(Util::TextFormat("BASE_UI_HERO_CAMP_DETAIL_DESC_13", COMMON_HERO_CORE_INFO::CORE_OPEN)));
    }
    Leave([this, tab, stays] {
        EndRise();
        if (!stays) tabs.Select(tab);
    });
}
// Handles only real taps. OnRefreshed calls OnClickEquipment directly and so makes no sound.
void GUI_HeroCampWindow2::OnTapEquipment(int slot) {
    SoundManager::Play_SFX(kClickSound);
    if (!m_unlocking) OnClickEquipment(slot);
}
void GUI_HeroCampWindow2::OnClickEquipment(int slot) {
    const auto hero = Hero();
    if (!hero || slot >= static_cast<int>(m_worn.size())) return;
    const ObjID piece = m_worn[static_cast<std::size_t>(slot)];
    if (piece == equipment.Piece()) return;
    // As long as the slots are locked, a tap only explains which level opens them; the level
    // depends on the hero's rarity and is given as 0 if the table has no row for it.
    if (!hero->IsEquipmentUnlocked()) {
        const auto* const row = COMMON_HERO_INFO::Instance().GetEQUIPMENTSLOT(hero->Rare());
        return void(Util::OpenHint(Util::TextFormat("BASE_UI_HERO_CAMP_DETAIL_DESC_11", row ? row->UnlockLV : 0),
                                   m_EquipmentSlotUIs.objectAt(static_cast<std::size_t>(slot))));
    }
    Leave([this, piece] {
        // The equipment panel takes the place of the squad panel, so the edit ends first; the
        // player has already answered about saving in Leave.
        squad.Edit({});
        EndSlotEffects();
        equipment.Show(m_hero, piece);
        ShowAll();
    });
}
// Puts all panels into the state for a tab: closes the equipment, shows the grades of the hero
// afresh and edits a squad only on the Squad tab. It is also called with the current tab, by
// Select and when the equipment is closed, and must work then too.
void GUI_HeroCampWindow2::OnTab(int tab) {
    m_tab = static_cast<Tab>(tab);
    EndSlotEffects();
    grades.Show(Hero());
    equipment.Show(m_hero, {});
    squad.Edit(m_tab == Squad ? m_hero : ObjID());
    if (m_tab == Core) ShowStory(false);
    if (IsOpened()) ShowAll();  // otherwise that happens when the window opens
    // Only a move to or from the cores needs the animation. From Skill to Squad both sides are
    // false and nothing turns; from Skill to Core they differ, and TurnToCores runs.
    if ((m_tab == Core) == m_isAtCores) return;
    m_turning.stop();
    m_turning = run(TurnToCores());
}
Routine GUI_HeroCampWindow2::TurnToCores() {
    const Held held{Hold::Touches};
    if (m_tab == Core) Show(coreView.goThirdCore, true);  // the cores move in
    co_await Play(aniCoreActive, m_tab == Core ? "core_tab_in" : "core_tab_out");
    // Set after the animation, so that ShowAll removes the parts of the side that was left only
    // when the move is complete.
    m_isAtCores = m_tab == Core;
    ShowAll();
}
// The order matters: m_hero must be set before the tab is selected, because OnTab hands it to the
// panels, and old effects must end first, because ShowEquipment leaves the lock alone while
// m_unlocking runs.
void GUI_HeroCampWindow2::Select(const ObjID& hero) {
    m_hero = hero;
    EndEffects();
    tabs.Select(m_tab);
    svStory->resetPosition();
    if (const auto chosen = Hero()) SoundManager::Play_CV(chosen->Kind());
    if (const auto chosen = Hero(); chosen && chosen->HeroState == EnumHeroState::Imprisoned && m_tab != Core) {
        Util::OpenHint(Util::Text("BASE_UI_POWCAMP_DETAIL_DESC_19"), state.panel->prison.object());
    }
}

// A stopped TellUnlocked leaves its animation in the middle, so the animator is put back to idle
// for the next hero.
void GUI_HeroCampWindow2::EndEffects() {
    EndRise();
    m_unlocking.stop();
    aniEquipmentSlotUnlock->play("fx_ui_equipment_open_idle");
}
void GUI_HeroCampWindow2::EndRise() {
    m_rising.stop();
    rise.Hide();
}

std::string GUI_HeroCampWindow2::MainTitle() const {
    return Util::Text("UI_MAINPAGE_HERO_MANAGEMENT");
}
void GUI_HeroCampWindow2::OnGoBackFromTitleMenu() {
    // Leave refuses while a rise is presented, which would leave the back button dead. In that
    // case the window goes back without a question.
    m_isTelling ? GoBack() : Leave([this] { GoBack(); });
}
void GUI_HeroCampWindow2::GoBack() {
    // Read before the base class handles going back, so that the choice doesn't depend on what
    // happens to m_param during that call.
    const bool looksAtBuilding = m_param.cameraFocusAtBuildingOnClose;
    IUseWindowTitleMenuBar::OnGoBackFromTitleMenu();
    if (looksAtBuilding) GameCameraController::SetTargetBuilding(eBuildingKind::HEROCAMP, 0, true);
}
bool GUI_HeroCampWindow2::OnTouched(SceneObject*, bool pressed) {
    return !pressed && details.Fold();
}

// Rises in grade and level

void GUI_HeroCampWindow2::OnHeroChanged(const DATA_BASE_INFO_HERO& changed) {
    const auto& [before, now] = changed;
    if (now.id != m_hero || before.id.IsEmpty()) return;
    const Util::HeroStep from{before.GradeLevel, before.GradePiece};
    if (from != Util::HeroStep{now.GradeLevel, now.GradePiece}) {
        m_rising.stop();
        m_rising = run(TellRise(from));
        // A rise in grade takes precedence: TellRise redraws everything itself at its end, so the
        // checks below aren't needed.
        return;
    }
    // Only the first random skill is compared. A first skill where there was none counts as drawn;
    // losing all of them doesn't.
    const bool drewSkill = !now.RandomSkills.empty() &&
                           (before.RandomSkills.empty() || before.RandomSkills.front() != now.RandomSkills.front());
    if (before.Level != now.Level || before.SkillEnhances != now.SkillEnhances || drewSkill) {
        grades.Show(Hero());  // another grade may be possible by now
    }
    // Runs without a handle, so quick successive levels overlap instead of cutting each other off.
    // FreeGain gives each its own labels.
    if (before.Level < now.Level) run(TellLevel(before.Level, now.Level));
}
// Presents a rise from step `from` to the hero's present one. m_isRising covers the whole routine
// including the star, while m_isTelling covers only the big presentation, during which the panels
// are frozen.
Routine GUI_HeroCampWindow2::TellRise(Util::HeroStep from) {
    struct While {  // keeps the flag true as long as the object lives
        // The initialiser sets the caller's flag through the parameter and then binds the member
        // to that same flag.
        explicit While(bool& lasts) : lasts(lasts = true) {}
        While(const While&) = delete;
        ~While() { lasts = false; }
        bool& lasts;
    };
    const While rises(m_isRising);
    SubSequentJobManager::Push(SubSequentJob_HeroGradeUp{});  // other news waits until the rise is over
    const auto hero = Hero();
    // A step from grade 3, piece 2 to grade 3, piece 3 skips the big presentation and gets only
    // the redraw and the star, unless it is a limit grade. A step to grade 4 gets the
    // presentation.
    if (hero->GradeLevel != from.Grade || Util::IsHeroLimitGrade(hero->GradeLevel, hero->GradePiece)) {
        const While tells(m_isTelling);
        Show(&state.panel.object(), false);  // the player can't do anything for the hero meanwhile
        Show(&grades.panel.object(), false);
        coreView.Show(nullptr, false);
        const Ref<GUI_WindowTitleMenuBar> bar = GuiScene()->GetDisplay<GUI_WindowTitleMenuBar>();
        if (bar) bar->PlayCloseAnimation();
        Util::CloseChattingBar();
        GuiScene()->CloseDisplay<GUI_ChatPopup>();
        co_await rise.Show(hero, from, m_model);
        if (bar) bar->PlayOpenAnimation();
        Util::OpenChattingBar();
    }
    // Comes after the block has released m_isTelling, or ShowAll would return at once. The grades
    // come before ShowAll because the details read the looked-at step from them.
    grades.Show(Hero());
    ShowAll();
    co_await rise.ShowStar(hero);
}
Routine GUI_HeroCampWindow2::TellLevel(std::int32_t from, std::int32_t to) {
    using enum EnumBuffCategory;
    using Type = GUI_ModelView::AnimationType;
    if (m_model) {
        m_model->SetControlMode(GUI_ModelView::ALL);
        // If several levels come quickly, the running animation goes on and only the effect is
        // played again.
        if (m_model->GetCurrentAnimationType() != Type::Levelup) {
            m_model->PlayAnimation(Type::Levelup, Type::Idle, 0.2f);
        }
        m_model->PlayLevelupEffect();
    }
    Gain& gain = FreeGain();
    std::size_t line = 0;
    for (const EnumBuffCategory stat : {CP, MaxLife, BaseDamage, Defense}) {
        const std::string more = Util::GetLevelUpStatValueText(*Hero(), from, to, stat);
        if (!more.empty()) gain.lblStats[line++]->text = Util::GetLevelUpStatDescText(stat) + " " + more;
    }
    if (line == 0) co_return;
    for (std::size_t i = 0; i < gain.lblStats.size(); ++i) Show(gain.lblStats[i], i < line);
    Show(&gain, true);
    // The reference stays valid during the wait: m_gains holds references to the objects, so a
    // growing vector doesn't move the Gain itself.
    co_await Play(gain.animator, "fx_ui_hero_levelup");
    Show(&gain, false);
}
// An inactive gain is free to be used again. If all are busy, the hidden original is cloned beside
// itself, so the list grows to the largest number shown at the same time.
GUI_HeroCampWindow2::Gain& GUI_HeroCampWindow2::FreeGain() {
    const auto free = std::ranges::find_if(m_gains, [](const auto& gain) { return !gain->object().activeSelf(); });
    if (free != m_gains.end()) return **free;
    const SceneObject& original = goOriLevelUpStat->object();
    return *m_gains.emplace_back(original.clone(original.parent()).getOrAdd<Gain>());
}

// A hero who was healed at once may also have got other units.
void GUI_HeroCampWindow2::OnTaskChanged(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    const bool isHealed = changed.taskFinishedByAccel && changed.accel == EnumAcceleration::Repair;
    // Only a repair finished by acceleration counts, and only for the hero whose squad is being
    // edited. Calling Edit with the same hero starts his edit again.
    if (isHealed && squad.Edited() && changed.targetObjID.ContentID() == squad.Hero().ContentID()) {
        squad.Edit(squad.Hero());
    }
}

void GUI_HeroCampWindow2::OnEquipmentRaised(const UI_EQUIPMENT_UPGRADE& raised) {
    // Brings m_worn up to date first, since the index found in it below selects the slot that gets
    // the effect.
    ShowEquipment();
    const auto slot = std::ranges::find(m_worn, raised.equipmentObjID);
    if (slot == m_worn.end()) return;
    const ItemSlot& shown = m_EquipmentSlotUIs[static_cast<std::size_t>(slot - m_worn.begin())];
    EndSlotEffects();
    shown->BindEffect("FX_UI_HEROCAMP_ITEM_UPGRADE_04");
    shown->SetEffect(true);
}
void GUI_HeroCampWindow2::EndSlotEffects() {
    for (const ItemSlot& slot : m_EquipmentSlotUIs) slot->SetEffect(false);
}

void GUI_HeroCampWindow2::OnSkillDrawn(const proto::GS_HERO_SKILL_RANDOM_ACK& answer) {
    if (answer.Hero().empty()) return;
    const auto& hero = *answer.Hero().begin();
    // Without temporary skills the message reports an error. With them, it depends on whether the
    // hero already had skills: if not, it says that the change takes effect directly, otherwise
    // that skills exist.
    const bool isDrawn = !hero.TempSaveRandSkills().empty();
    ToastMessage::Show(Util::Text(!isDrawn                    ? "오류입니다."
                                  : hero.HeroSkills().empty() ? "최초 시행이므로 바로 바뀝니다."
                                                              : "기존에 스킬이 있습니다."));
    TakeDrawnSkills();
}
// A drawn skill counts only once it is confirmed. The player draws it because he wants it, so it is confirmed at once,
// or when the window opens again if the answer came too late.
void GUI_HeroCampWindow2::TakeDrawnSkills() {
    // Goes through all heroes, not only the chosen one, since an unconfirmed draw may belong to
    // any of them.
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        if (!hero->TempHeroRandSkills.empty()) SendHandle::SendGS_HERO_SKILL_CONFIRM_REQ(id);
    }
}

// The hero's story, and hints for beginners

void GUI_HeroCampWindow2::ShowStory(bool shown) {
    Show(goStory, shown);
    if (shown) svStory->resetPosition();
}
void GUI_HeroCampWindow2::OnClickCutscene() {
    const auto hero = Hero();
    if (const HeroRow* const row = hero ? hero->GetQDTDEFAULT() : nullptr) PlayRecruitScene(*row);
}
// Shows at most one hint after opening, the most pressing first. The limit that needs awakening is
// explained to every player, the other two hints only below a certain castle level.
Routine GUI_HeroCampWindow2::Guide() {
    co_await seconds(0.6);
    // Looked up after the wait, because the player may have chosen another hero in the meantime.
    const auto hero = Hero();
    if (!hero || m_tab == Core || hero->HeroState == EnumHeroState::Wounded ||
        GuiScene()->IsDisplayOpened<GUI_HealPopup>())
        co_return;
    const auto hint = [&](std::string_view text, const SceneObject& at) {
        const int time = CLIENT_HERO_INFO::BEGINNER_GUIDE_HERO_TOOLTIP_TIME;
        // A time of 0 or less in the table means 5 seconds; 8 in the table means 8.
        Util::OpenHint(Util::Text(text), at, time > 0 ? static_cast<float>(time) : 5);
    };
    const SceneObject& levelUp = state.panel->normal.object();
    const bool isBeginner = User::CastleLevel() < CLIENT_HERO_INFO::BEGINNER_GUIDE_HERO_CASTLE_LEVEL;
    if (Util::GetLevelUpLack(*hero).Category() == EnumCategory::Awaken) {
        hint("BASE_HERO_UPGRADE_LIMIT_DESC", levelUp);
    } else if (isBeginner && Util::CanRise(*hero) && Util::GetMissingEXP(*hero) < 1) {
        hint("BASE_UPGRADE_LEVEL_DESC", levelUp);
    } else if (isBeginner && hero->Level >= CLIENT_HERO_INFO::BEGINNER_GUIDE_HERO_LEVELUP_EQUIP_HEROLEVEL) {
        const int levels = CLIENT_HERO_INFO::BEGINNER_GUIDE_HERO_LEVELUP_EQUIP_ADD_LEVEL;
        const bool canRaise = std::ranges::any_of(
            m_worn, [&](const ObjID& piece) { return HeroEquipmentPanel::CanRaise(*hero, piece, levels); });
        // The hint points to the first slot whichever piece can be raised.
        if (canRaise) hint("BASE_UPGRADE_GEAR_DESC", m_EquipmentSlotUIs.objectAt(0));
    }
}

static const Named<GUI_HeroCampWindow2> s_named;

}  // namespace game
