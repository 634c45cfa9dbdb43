/*
 * Runs the screen on which the player gathers squads and sends them to a target. Begin turns the
 * departure parameter into m_mode, which supplies rules, texts, questions and the final request,
 * and into m_deck, which holds the chosen squads. Changes to the deck or the game data end in
 * Refresh, which draws the changeable parts again from that state. Questions to the player run as
 * routines: m_changing for edits and going back, m_departing for the order to leave. Windows
 * opened on the way get a WayBack, from which Begin restores deck, choices and edited hero.
 */
#include "ui/troops/GUI_SquadDepartureWindow.h"

#include <algorithm>

#include "core/InputBlock.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/jobs/Coming.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabRules.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/DepartureMemory.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadPresets.h"
#include "net/NetGame.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_USER.h"
#include "requests/Field.h"
#include "requests/Player.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"
#include "ui/troops/GUI_RallyWaitTimePopup.h"
#include "ui/troops/GUI_SkinTroopsPopup.h"
#include "ui/troops/GUI_UnitInfoPopup.h"
#include "world/sound/SoundManager.h"

namespace game {

using Backdrop = DepartureTarget::Backdrop;

void GUI_SquadDepartureWindow::OnBuilt() {
    using Me = GUI_SquadDepartureWindow;
    SetBlockOtherBGM(true);
    displayBGMData = BGMSound(Defines::BGM_FORGOTTENLAB, 0.3f, 0.3f, 0.5f, true);

    button.Bind(this, &Me::OnClickDepart);
    relay.Bind(this, &Me::Refresh, &Me::OnWantsMoreBattles);
    editor.Bind(this, &Me::OnSquadEdited);
    BindSheetEvent(sheet_Deck, eSheetEvent::ItemNotify, &Me::OnClickPlace);
    BindControlEvent(btn_AutoAssign, &Me::OnClickAutoAssign);
    BindControlToOnPlaySfx(btn_AutoAssign, Defines::SFX_UI_BUTTON_CLICK_02);
    BindControlEvent(btn_UnitInfoPopup, &Me::OnClickUnitInfo);
    BindControlEvent(btn_SquadEditUIClose, &Me::OnClickEditClose);
    for (int i = 0; i < Util::CONST_PRESET_MAX; ++i) {
        // One handler serves all presets and gets the index i to tell them apart.
        BindControlEvent(Presets[static_cast<std::size_t>(i)].btn, &Me::OnClickPreset, i);
    }
    BindControlEvent(btn_SavePreset, &Me::OnClickSavePreset);
    BindControlEvent(btn_TroopSkinSelect, &Me::OnClickTroopSkin);

    ReceiveGameEvent(&Me::OnSquadUpdate);
    ReceiveGameEvent(&Me::OnSquadsAssigned);
    ReceiveGameEvent(&Me::OnSkinChosen);
    ReceiveGameEvent(ID::SQUAD_UPDATE_ERR, &Me::EmptyDeck);  // it is unclear which units the server has kept
    Draws(&Me::Refresh,
          {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_UNIT, ID::DATA_BASE_INFO_FIELDTASK,
           ID::DATA_BASE_INFO_FIELD_OBJECT, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_ITEM,
           ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_CUSTOMIZING});
    RefreshOn({ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_FIELDTASK}, &Me::GreetHeroes);
    RefreshOn({ID::DATA_BASE_INFO_NEWMARK}, &Me::UnlockPlaces);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::OnLoggedIn);
    ReceiveAnswer(&Me::OnOutpostFounded);
    ReceiveAnswer(&Me::OnMarchBegun);
}

void GUI_SquadDepartureWindow::OnOpened(const Param& param) {
    const PARAM* const wanted = param.As<PARAM>();
    if (!wanted) return Close();
    m_param = *wanted;  // stays the same until the window closes
    // The music is requested only when the player comes from this window. OnClosed raises its
    // closing event in either case.
    if (HistoryManager::Instance().CheckPreviousWindow("GUI_ForgottenlaboratoryWindow")) {
        Raise(ID::GUI_OPEN, USE_BGM_EVENT{displayBGMData});
    }
    Begin();
}
void GUI_SquadDepartureWindow::OnLoop() {
    if (m_view) m_view->Follow();
}
void GUI_SquadDepartureWindow::OnClosed(bool) {
    Util::CloseToolTip();
    m_view.reset();
    // The world was blocked only for the World backdrop, so only then is it released. Exchanging
    // the value for None keeps a second call from releasing a block that another window has set
    // since.
    if (std::exchange(m_backdrop, Backdrop::None) == Backdrop::World) Util::BlockInputToWorld(false);
    Raise(ID::GUI_CLOSE, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
}

// Opening

static std::int32_t RememberedRelay(const ObjID& target) {
    // Reads what Remember stored. A MultiBattle of 2 with kind 5 gives 5, and with kind 0 it gives
    // -1. A MultiBattle of 1 gives 0 whatever kind is stored beside it.
    constexpr int kOften = 2, kAnyNumber = -1;
    const auto last = DepartureLocalRegist::Get(target.ContentID());
    if (last.MultiBattle != kOften) return 0;
    return last.MultiBattleKIND == 0 ? kAnyNumber : last.MultiBattleKIND;
}

// Sets up the window from m_param alone. The mode comes first, since the rules come from it and
// the deck's size from the rules. Without a mode the window still opens, with default rules and an
// empty target.
void GUI_SquadDepartureWindow::Begin() {
    m_hasSent = false;
    m_mode = DepartureMode::Of(m_param.departure);
    m_rules = m_mode ? m_mode->Rules() : DeckRules();
    m_deck = SquadDeck(m_rules.slots, m_rules.openSlots);
    m_preset = -1;
    const auto& state = m_param.state;
    // A saved state takes precedence over the squads first asked for. Its squads are tested again,
    // because a hero may have become unavailable while another window was open.
    TakeFirst(state ? state->squads : m_param.squads);
    // On a first opening only the skin is carried over from the last departure; the relay choice
    // is looked up separately below.
    m_choices = state ? state->choices : DepartureChoices{.troopSkinKind = LocalData::DepartureLocalSkin};
    button.Reset();
    relay.Offer(m_mode ? m_mode->Relays() : RelayAttacks(), state    ? state->choices.relayKind
                                                            : m_mode ? RememberedRelay(m_mode->Content())
                                                                     : 0);
    editor.Edit(state ? state->editedHero : ObjID());
    ShowTarget();
    UnlockPlaces();
    sheet_Deck->SetViewPositionToItemAt(0);
    // This is set after UnlockPlaces, whose Refresh would already judge the flag, and before
    // FillDeck, so it records whether the requested squads gave the deck anything. Decks for a
    // district neither wait for heroes nor fill themselves.
    m_awaitsHeroes = m_rules.kind != DeckRules::District && m_deck.Squads().empty();
    if (m_rules.kind != DeckRules::District) FillDeck(false);
}
// Adds those of the given squads whose heroes are known and may come unasked. The others are
// passed over silently, so the deck can stay empty.
void GUI_SquadDepartureWindow::TakeFirst(const std::vector<ObjID>& squads) {
    for (const ObjID& squad : squads) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        if (hero && ComesUnasked(*hero)) m_deck.Add(squad);
    }
}
// If all heroes were away when the window opened, the deck begins with those who come home.
void GUI_SquadDepartureWindow::GreetHeroes() {
    if (!m_awaitsHeroes) return;
    // The squads first asked for get their places before FillDeck deals with the rest.
    TakeFirst(m_param.squads);
    FillDeck(false);
    Refresh();
}

// Draws what depends on the target and not on the deck. Begin calls it once for each opening, so
// Refresh need not repeat it.
void GUI_SquadDepartureWindow::ShowTarget() {
    const DepartureTarget target = m_mode ? m_mode->Target() : DepartureTarget();
    m_backdrop = target.backdrop;
    Show(goBG_World, m_backdrop == Backdrop::World);
    Show(goBG_Full, m_backdrop == Backdrop::Full);
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None, .fullScreen = m_backdrop != Backdrop::World});
    // OnClosed undoes this block by looking at m_backdrop, which must therefore keep its value
    // until then.
    if (m_backdrop == Backdrop::World) Util::BlockInputToWorld(true);
    // The old view must go even if the new target has none, or OnLoop would keep following it.
    m_view.reset();
    if (!target.view.IsEmpty()) m_view.emplace(*this, target.view, target.followed);

    lblDefenderName->text = target.name;
    Util::SetLevelUI(lbl_DefenderLevel, spr_DefenderLevelBack, target.level,
                     target.isEnemy ? Util::LevelPlate::Red : Util::LevelPlate::Normal);
    Show(lbl_DefenderLevel, target.level > 0);
    lbl_DefenderLevelOfDifficulty->text = target.difficulty;
    Show(spritePortrait_Person, target.portrait == DepartureTarget::Portrait::Person);
    Show(spritePortrait_Building, target.portrait == DepartureTarget::Portrait::Building);
    Util::SpriteTo(spritePortrait_Person, target.sprite);
    Util::SpriteTo(spritePortrait_Building, target.sprite);

    const std::string hint = m_mode ? m_mode->Hint() : "";
    lblEnemyUnitClassHelpText->text = hint;
    Show(lblEnemyUnitClassHelpText, !hint.empty());
    const std::string barred =
        m_rules.kind == DeckRules::Laboratory ? Util::GetForgottenRestrictionInfo(m_rules.stage) : "";
    lbl_ForgottenInfo->text = barred;
    Show(lbl_ForgottenInfo, !barred.empty());
    sheet_Enemy->SetItems<EnemyBlock>(StrongestEnemies(m_mode ? m_mode->BattleMap() : 0));

    const ObjID rated = m_mode ? m_mode->Rated() : ObjID();
    // A grade of 2 lights the stars with index 0 and 1 and shows the others as not yet won. The
    // whole row is hidden when the mode has nothing rated.
    const int grade = User::FirstContentsContainer().GetGrade(rated.ContentID());
    Show(go_Rank, !rated.IsEmpty());
    for (int i = 0; i < static_cast<int>(m_ClearRank.size()); ++i) {
        const Star& star = m_ClearRank[static_cast<std::size_t>(i)];
        Show(star.RankClear, i < grade);
        Show(star.RankNone, i >= grade);
    }
}
void GUI_SquadDepartureWindow::EnemyBlock::OnUpdatedBlock(const ObjID& unit) {
    wrapper_Slot->Show(unit, {.onlyPortrait = true}).SetOccupation(unit.Category());
}

std::string GUI_SquadDepartureWindow::MainTitle() const {
    return m_mode ? Util::Text(m_mode->Title()) : "";
}

// Everything that can change

void GUI_SquadDepartureWindow::Refresh() {
    // The flag can only fall here. Once the deck has held a squad, emptying it again does not make
    // the window wait for returning heroes.
    m_awaitsHeroes = m_awaitsHeroes && m_deck.Squads().empty();
    editor.Refresh();
    ShowDeck();
    ShowPower();
    ShowPresets();
    ShowSkin();
    const DepartureCost cost = m_mode ? CostOf(m_param.departure) : DepartureCost();
    const std::vector<ObjID> lacks = LacksOf(cost);
    // The button's mark depends only on the price it displays. A lack of some other price does not
    // show here, but Depart still stops for it.
    const bool isEnough = std::ranges::find(lacks, cost.Shown().ContentID(), &ObjID::ContentID) == lacks.end();
    button.Show(m_mode ? m_mode->Button() : "", !m_mode || m_mode->IsPeaceful(), cost, isEnough);

    // The order must match the values of Proposal, which serve as the index.
    static constexpr std::string_view kProposals[] = {"BASE_UI_SQUADEDIT_AUTO", "BASE_UI_SQUADEDIT_FILL_UP",
                                                      "BASE_UI_SQUADEDIT_CANCEL"};
    const Proposal next = NextProposal();
    lbl_AutoAssign->text = Util::Text(kProposals[static_cast<int>(next)]);
    // While m_proposal holds no value yet, there is nothing to compare with and the effect stays
    // still.
    if (const auto last = std::exchange(m_proposal, next); last && *last != next) {  // the button's effect plays again
        go_FxHeroAutoSetSwitch->setActive(false);
        go_FxHeroAutoSetSwitch->setActive(true);
    }
}

void GUI_SquadDepartureWindow::ShowDeck() {
    std::vector<DeckPlace> places;
    for (const ObjID& squad : m_deck.Places()) {
        // The index is the number of places gathered so far, so it starts at 0 and equals the
        // row's position in the sheet. OpenLockNotice relies on that to find the block.
        DeckPlace place{.squad = squad, .index = static_cast<int>(places.size())};
        place.isLocked = m_deck.IsLocked(place.index);
        place.hero = squad.IsEmpty() ? nullptr : User::HeroContainer().GetHeroBySquadID(squad);
        if (place.isLocked && m_mode) place.lockText = m_mode->LockText(place.index, false);
        if (place.hero) {
            // In the laboratory heroes lead made-up units, so there is no squad of their own to
            // edit.
            place.canEdit = m_rules.kind != DeckRules::Laboratory;
            place.isEdited = editor.Edited() && editor.Hero() == place.hero->MyObjID;
            // The hero being edited is shown with the editor's unsaved units, and the others with
            // the units they have under the rules. That is why Depart must have changes saved
            // before it sends anything.
            place.units = place.isEdited ? UnitsOf(*editor.Edited()) : UnitsOf(*place.hero, m_rules.Points());
        }
        places.push_back(std::move(place));
    }
    sheet_Deck->SetItems<DeckBlock>(std::move(places));
    ShowEditedHero();
}
// Each button sends its own code, which reaches OnClickPlace as `tap`. The button for an empty
// place and for a locked one is the same, so the handler has to tell these two apart.
void GUI_SquadDepartureWindow::DeckBlock::OnInitialized() {
    NotifyOnClick(m_btnSlot, kRemove);
    NotifyOnClick(m_btnSquadEdit, kEdit);
    NotifyOnClick(m_btnSquadEmptyOrLock, kFill);
}
void GUI_SquadDepartureWindow::DeckBlock::OnUpdatedBlock(const DeckPlace& place) {
    const bool isTaken = place.hero != nullptr;
    Show(goHeroParent, isTaken);
    if (isTaken) heroSlot->Show(*place.hero);
    units.Show(isTaken ? std::optional(place.units) : std::nullopt);
    Show(m_btnSlot, isTaken);
    Show(m_btnSquadEdit, place.canEdit);
    Show(m_btnSquadEmptyOrLock, !isTaken);
    Show(goSquadEditting, place.isEdited);
    Show(goSubBG, isTaken || place.isLocked);
    Show(m_goPlus, !isTaken && !place.isLocked);
    Show(m_goLock, !isTaken && place.isLocked);
    m_lblLock->text = place.lockText;
}
void GUI_SquadDepartureWindow::ShowEditedHero() {
    const auto hero = editor.Edited() ? User::HeroContainer().GetData(editor.Hero()) : nullptr;
    const HeroRow* const row = hero ? hero->GetQDTDEFAULT() : nullptr;
    // With no hero being edited there is no row, and the panel's old contents are left as they
    // are.
    if (!row) return;
    Util::SpriteTo(sprSquadEditHeroPortrait, row->FullPortraitSpriteKey);
    lblSquadEditHeroName->text = Util::Text(row->Name);
    lblSquadEditHeroLevel->text = std::to_string(hero->Level);
    editedStars.Show({hero->GradeLevel, hero->GradePiece});
}

// Works out two powers: `power` is the number shown for the deck, while `inner` serves only the
// prediction. In the laboratory both are computed from the made-up units instead of those in the
// squads.
void GUI_SquadDepartureWindow::ShowPower() {
    const std::vector<ObjID> squads = m_deck.Squads();
    std::vector<Ptr<const HeroObj>> heroes;
    std::vector<ObjID> madeUp;  // what the heroes lead in the laboratory
    for (const ObjID& squad : squads) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        // A squad without a known hero adds neither load nor made-up units, though its id is still
        // passed to the power calculation.
        if (!hero) continue;
        heroes.push_back(hero);
        if (m_rules.kind != DeckRules::Laboratory) continue;
        const auto units = UnitsOf(*hero, m_rules.Points()).units;
        madeUp.insert(madeUp.end(), units.begin(), units.end());
    }
    const bool isReal = m_rules.kind != DeckRules::Laboratory;
    const std::int64_t power = isReal ? CUserBattlePower::CalcSquadsDepartureBattlePower(squads)
                                      : CUserBattlePower::CalcSquadsBattlePowerVirtual(squads, madeUp);
    const std::int64_t inner = isReal ? CUserBattlePower::CalcSquads_InnerBattlePower(squads)
                                      : CUserBattlePower::CalcSquads_InnerBattlePowerVirtual(squads, madeUp);
    lblAttackerTotalPower->text = Util::MakeAmountString(power, {.fullset = true});
    lblAttackerTotalLaborPower->text = Util::MakeAmountString(m_mode ? m_mode->Load(heroes) : 0, {.fullset = true});

    // An empty prediction hides the label. It stays empty unless the mode says that the outcome
    // can be predicted.
    const std::string_view prediction = m_mode && m_mode->IsPredicted() ? Predict(inner, m_mode->BattleMap()) : "";
    Show(lbl_Predict, !prediction.empty());
    lbl_Predict->text = Util::Text(prediction);
}

void GUI_SquadDepartureWindow::ShowSkin() {
    const bool isMarch = m_rules.kind == DeckRules::Field && m_mode;
    Show(go_TroopSkinSelect, isMarch);
    if (!isMarch) return;
    // The fallback changes only m_choices. The skin remembered on the device is written when the
    // player picks one, in OnSkinChosen.
    if (!User::CustomizingContainer().IsUsable(m_choices.troopSkinKind)) {  // it may have expired
        m_choices.troopSkinKind = COMMON_CUSTOMIZING_INFO::DEFAULT_TROOPSKIN_KIND;
    }
    const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(m_choices.troopSkinKind);
    if (row) Util::SpriteTo(spr_TroopSkinSelect, row->SpritePortraitKey);
    ShowSkinBuff(m_choices.troopSkinKind, lbl_TroopSkinBuffName, lbl_TroopSkinBuffValue);
}
void GUI_SquadDepartureWindow::OnClickTroopSkin() {
    Open<GUI_SkinTroopsPopup>({.worn = m_choices.troopSkinKind});
}
void GUI_SquadDepartureWindow::OnSkinChosen(const SQUAD_SKIN_UI_UPDATE& chosen) {
    m_choices.troopSkinKind = chosen.SetSkinKIND;
    ShowSkin();
    // Saved after ShowSkin, which may have replaced an unusable skin with the default one.
    LocalData::DepartureLocalSkin = m_choices.troopSkinKind;
}
void GUI_SquadDepartureWindow::OnClickUnitInfo() {
    Open<GUI_UnitInfoPopup>();
}

// Changes of the deck

// Whether a hero may join the deck without being chosen by the player: he must not come from elsewhere, nor be wounded
// when he is to fight for a district.
bool GUI_SquadDepartureWindow::ComesUnasked(const HeroObj& hero) const {
    // The usable-state test is skipped in the laboratory. The last test matters only when the
    // rules name a host: then the squad must belong to it, and with an empty host squads from
    // everywhere pass.
    if (MayCome(m_rules, hero) != SquadRefusal::None) return false;
    if (m_rules.kind != DeckRules::Laboratory && !hero.IsHeroUsableState(false)) return false;
    return m_rules.host.IsEmpty() || User::SquadContainer().GetData(hero.SquadID)->HostID == m_rules.host;
}

// When the castle has grown, more squads can go together. The player sees that now, so its "new" mark is deleted.
void GUI_SquadDepartureWindow::UnlockPlaces() {
    // The mode is asked for its rules again, since m_rules is a copy made in Begin and does not
    // notice a castle that has grown.
    if (m_mode) m_deck.Unlock(m_mode->Rules().openSlots);
    const auto mark = User::NewMarkContainer().GetData(EnumNewMark::BattleSquadUnlock, 0, 0);
    if (mark) {
        AskOnce<proto::GS_USER_NEWMARK_DELETE_ACK>(
            [&] { return SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark->MyObjID); });
    }
    Refresh();
}

// Handles the taps on a place of the deck. An empty place has no hero, so filling is dealt with
// before the test for one.
void GUI_SquadDepartureWindow::OnClickPlace(DeckPlace& place, int tap) {
    // The ids are copied because `place` belongs to the sheet's rows, which ShowDeck replaces,
    // while the routines below can run on long after the tap.
    const ObjID squad = place.squad;
    const ObjID hero = place.hero ? place.hero->MyObjID : ObjID();
    if (tap == DeckBlock::kFill) return place.isLocked ? OpenLockNotice(place) : ChooseSquads();
    if (hero.IsEmpty()) return;
    SoundManager::Play_SFX(kClickSound);
    // Stops a change that still waits for an answer, so that two routines never alter the deck or
    // the editor at once.
    m_changing.stop();
    if (tap == DeckBlock::kEdit) {
        // Tapping the hero who is already being edited passes an empty id, which closes the panel.
        m_changing = run(EditSquad(place.isEdited ? ObjID() : hero));
    } else if (Util::CanHeal(*place.hero)) {
        // A hero who can be healed is offered healing instead of being removed.
        OpenHeal(hero);
    } else {
        m_changing = run(Remove(squad));
    }
}
void GUI_SquadDepartureWindow::OpenLockNotice(const DeckPlace& place) {
    const std::string text = m_mode->LockText(place.index, true);
    if (m_rules.kind == DeckRules::District) return void(ToastMessage::Show(text));
    const auto* const block = sheet_Deck->GetSheetBlockHandler<DeckBlock>(place.index);
    // The hint hangs on the lock icon of the block, so without a block there is nothing to attach
    // it to.
    if (block) Util::OpenHint(text, *block->m_goLock);
}

void GUI_SquadDepartureWindow::ChooseSquads() {
    m_awaitsHeroes = false;  // or returning heroes would take the places that the player fills
    Open<GUI_OfficerSelectionPopup>({.rules = m_rules,
                                     .deck = m_deck.Squads(),
                                     .count = m_deck.FreeCount(),
                                     .chosen = {this, &GUI_SquadDepartureWindow::OnChosen},
                                     .heal = {this, &GUI_SquadDepartureWindow::OpenHeal},
                                     .goToHeroCamp = {this, &GUI_SquadDepartureWindow::OpenHeroCamp}});
}
void GUI_SquadDepartureWindow::OnChosen(const std::vector<ObjID>& squads) {
    // The new squads join those already in the deck; nothing is replaced.
    for (const ObjID& squad : squads) m_deck.Add(squad);
    OnDeckChosen();
}
// The player no longer wants the squads to which the server may still be giving units.
void GUI_SquadDepartureWindow::OnDeckChosen(int preset) {
    m_preset = preset;
    m_awaitsUnits = false;
    Refresh();
}

// Moves the editor to another hero, or closes it when the id is empty. The answer is awaited
// first: if it is false, the editor keeps its hero and the unsaved units.
Routine GUI_SquadDepartureWindow::EditSquad(ObjID hero) {
    Coming<bool> answer;
    editor.AskToSave(answer);
    co_await answer.Come();
    if (!*answer) co_return;
    editor.Edit(hero);
    Refresh();
}
void GUI_SquadDepartureWindow::OnClickEditClose() {
    m_changing.stop();
    m_changing = run(EditSquad({}));
}
Routine GUI_SquadDepartureWindow::Remove(ObjID squad) {
    const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
    // Only removing the hero being edited needs the question. Any other squad can go while the
    // panel stays open with its changes.
    if (hero && editor.Edited() && editor.Hero() == hero->MyObjID) {
        Coming<bool> answer;
        editor.AskToSave(answer);
        co_await answer.Come();
        if (!*answer) co_return;
        editor.Edit({});
    }
    m_deck.Remove(squad);
    OnDeckChosen();
}

// Heroes whose squads have lost all units leave the deck. A squad is also empty for a moment while it is being saved,
// but then the event is marked as `unregistered`.
void GUI_SquadDepartureWindow::OnSquadUpdate(const SQUAD_UPDATE& changed) {
    if (changed.unregistered) return;
    for (const ObjID& id : changed.squadIDs) {
        const auto squad = User::SquadContainer().GetData(id);
        // Remove stands last because it changes the deck: it runs only for a known squad without
        // units outside the laboratory. It returns false for a squad that was not in the deck, and
        // then the preset and the editor are left alone.
        if (!squad || squad->HasUnit() || m_rules.kind == DeckRules::Laboratory || !m_deck.Remove(id)) continue;
        // The deck no longer matches the preset it was filled from.
        m_preset = -1;
        const auto hero = User::HeroContainer().GetHeroBySquadID(id);
        if (hero && editor.Hero() == hero->MyObjID) editor.Edit({});
    }
    Refresh();
}

// Ways out

GUI_SquadDepartureWindow::PARAM GUI_SquadDepartureWindow::WayBack() const {
    PARAM param = m_param;
    param.state = State{m_deck.Squads(), m_choices, editor.Edited() ? editor.Hero() : ObjID()};
    // The relay control holds the current choice; m_choices takes it over only when the player
    // departs, so it could be outdated here.
    param.state->choices.relayKind = relay.Kind();
    return param;
}
void GUI_SquadDepartureWindow::OpenHeal(const ObjID& hero) {
    // The state is captured now, and this window stays open below the popup. The list lets it be
    // opened again with the same deck if the player is led away from there.
    Open<GUI_HealPopup>({.hero = hero, .windowsBelow = [back = WayBack()] {
                             return std::vector<MessageBox::WayBack>{{DisplayID<GUI_SquadDepartureWindow>(), back}};
                         }});
}
void GUI_SquadDepartureWindow::OpenHeroCamp(const ObjID& hero) {
    const PARAM back = WayBack();
    Close();
    Open<GUI_HeroCampWindow2>({.hero = hero});
    // Going back from the camp opens this window with the saved deck, choices and edited hero.
    HistoryManager::Instance().Push_History<GUI_SquadDepartureWindow>(back);
}
void GUI_SquadDepartureWindow::OnWantsMoreBattles(const ObjID& by) {
    const PARAM back = WayBack();
    Close();  // first, as closing lets touches through to the world, which the next window may block
    Util::GotoForRequirement(by);
    HistoryManager::Instance().Push_History<GUI_SquadDepartureWindow>(back);
}

bool GUI_SquadDepartureWindow::ConfirmToPressESCFromTitleMenu() {
    // OnGoBackFromTitleMenu takes this flag and clears it in the same step, so one press of Escape
    // affects one attempt to go back.
    m_isEscape = true;
    return true;
}
void GUI_SquadDepartureWindow::OnGoBackFromTitleMenu() {
    if (IsAsking<proto::GS_FIELD_CREATE_OUTPOST_ACK>()) return;  // the squads can only leave from here
    m_changing.stop();
    m_changing = run(GoBack(std::exchange(m_isEscape, false)));
}
// With the editor open, Escape closes the panel and a second press leaves the window. The back
// button does both at once. A refused question stops either of them and leaves everything as it
// was.
Routine GUI_SquadDepartureWindow::GoBack(bool isByEscape) {
    if (editor.Edited()) {
        Coming<bool> answer;
        editor.AskToSave(answer);
        co_await answer.Come();
        if (!*answer) co_return;
        editor.Edit({});
        if (isByEscape) {  // Escape closes only the panel
            Refresh();
            co_return;
        }
    }
    // The class name is needed: without it the call would reach this window's own override, which
    // starts GoBack again.
    IUseWindowTitleMenuBar::OnGoBackFromTitleMenu();
}
void GUI_SquadDepartureWindow::Leave() {
    // Unlike GoBack, this empties the history first, so the player does not return to the windows
    // he came through.
    HistoryManager::Instance().ClearUIStack();
    Close();
}

// Departing

std::vector<ObjID> GUI_SquadDepartureWindow::LacksOf(const DepartureCost& cost) const {
    std::vector<ObjID> lacks;
    for (const ObjID& price : cost.buffed) {
        const bool isFree = price.IsEmpty() || (cost.isFree && price.ContentID() == cost.freeContent);
        if (!isFree && !Util::VerifyConsumptionNew(price)) lacks.push_back(price);
    }
    return lacks;
}

void GUI_SquadDepartureWindow::OnClickDepart() {
    if (!m_mode) return;
    m_departing.stop();  // it may wait for a question that was closed without an answer
    m_departing = run(Depart());
}
// Tells the player why the deck can't leave and returns true if there is a reason. A refusal of
// the kind Leave shows its text as a toast and then closes the window, so callers must stop at
// once.
bool GUI_SquadDepartureWindow::IsRefused() {
    const auto refusal = m_mode->Refuse(m_deck);
    if (!refusal) return false;
    if (refusal->how == DepartureRefusal::How::Box) {
        MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), refusal->text);
    } else {
        ToastMessage::Show(refusal->text);
    }
    if (refusal->how == DepartureRefusal::How::Leave) Leave();
    return true;
}
// Takes the order through its steps: save edits, wait for the server, check, ask, check again,
// send. Any refusal or negative answer ends it without sending, and the deck stays for another
// attempt.
Routine GUI_SquadDepartureWindow::Depart() {
    if (editor.HasChanges()) {  // the deck shows them already, but only saved units leave
        Coming<bool> answer;
        editor.AskToSave(answer);
        co_await answer.Come();
        if (!*answer) co_return;
        editor.Edit({});
        Refresh();
    }
    // Registrations of squads still under way must finish first, as the checks and the order below
    // depend on the units the server has.
    while (NetGame::Instance().Requests().Waits(ePACKET_ID::GS_SQUAD_REGISTER_REQ)) {
        co_await nextFrame();
        if (!NetGame::Instance().IsConnected()) co_return;  // the next login shows which units the squad has
    }
    if (IsRefused()) co_return;
    std::vector<std::string> questions = m_mode->Questions(m_deck);
    const DepartureCost cost = CostOf(m_param.departure);
    if (const auto lacks = LacksOf(cost); !lacks.empty()) {
        const auto lack = static_cast<EnumResourcePoint>(lacks.front().KIND());
        // A lack can be accepted only for a field departure, only if it is the single one, and
        // only if it is the kind the cost allows. If A is acceptable but A and B are lacking, the
        // popup for A opens and the order ends.
        const bool isAccepted = m_rules.kind == DeckRules::Field && lacks.size() == 1 && lack == cost.acceptedLack;
        if (!isAccepted) {
            Open<GUI_VigorLackPopup>({.type = lack});
            co_return;
        }
        // This question goes to the front, so the player decides about the lack before anything
        // else.
        questions.insert(questions.begin(), cost.acceptQuestion);
    }
    for (const std::string& question : questions) {
        Coming<MessageBox::Feedback> answer;
        MessageBox::Show(Util::Text("COMMON_UI_TITLE_NOTICE"), question, MessageBox::YesNo, answer);
        co_await answer.Come();
        if (!answer->Yes()) co_return;
    }
    if (m_mode->AsksHowLongToWait()) {
        const Coming<std::pair<EnumRallyWaitTimeType, bool>> chosen;
        // The popup gets a copy that shares its answer with this routine. Only its OK button
        // answers; if it is closed otherwise, the routine keeps waiting until the next click on
        // depart stops it.
        Open<GUI_RallyWaitTimePopup>({chosen});
        co_await chosen.Come();
        m_choices.rallyWaitTime = static_cast<std::int32_t>(chosen->first);
        m_choices.rallyStartsItself = chosen->second;
    }
    if (IsRefused()) co_return;  // the target may have gone while the player was deciding
    m_choices.relayKind = relay.Kind();
    Remember();
    // When Send returns false the flag is left as it is, because an earlier order may still be
    // waiting for its answer.
    if (m_mode->Send(*this, m_deck, m_choices)) m_hasSent = true;  // a repeated order sends nothing
}
// If the answer was lost with the connection, the outpost or the rally may exist. The map shows it, and here the player
// would pay for another one.
void GUI_SquadDepartureWindow::OnLoggedIn() {
    // The flag is set only between sending an order and its answer, so after a login it means that
    // the outcome is unknown.
    if (m_hasSent && m_rules.kind == DeckRules::Field) Leave();
}
void GUI_SquadDepartureWindow::Remember() const {
    if (!relay.CanChoose() || m_mode->Content().IsEmpty()) return;
    // The stored entry is read first so that its other values survive. Choosing kind 5 and later
    // none leaves MultiBattle at 1 and the kind at 5, which RememberedRelay reads as 0.
    auto choice = DepartureLocalRegist::Get(m_mode->Content().ContentID());
    choice.MultiBattle = relay.Kind() ? 2 : 1;
    if (relay.Kind()) choice.MultiBattleKIND = relay.Kind();
    DepartureLocalRegist::Set(choice);
}

// The outpost exists: now the squads that will live in it set out.
void GUI_SquadDepartureWindow::OnOutpostFounded(const proto::GS_FIELD_CREATE_OUTPOST_ACK* answer,
                                                const IPACKET_ERROR*) {
    // The pointer becomes a bool: an answer keeps the flag set, and a failure clears it so that a
    // later login doesn't close the window.
    m_hasSent = answer;
    const auto* const outpost = std::get_if<OutpostDeparture>(&m_param.departure);
    if (!outpost || !answer) return;
    // The new outpost's id is known only from this answer, so the march can't be requested
    // together with the founding. The deck is read before Leave closes the window.
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ({.startID = outpost->startID,
                                              .targetID = ObjID(answer->OutpostID()),
                                              .kind = OutpostDeparture::kind,
                                              .troopSkinKIND = m_choices.troopSkinKind,
                                              .squadIDs = m_deck.Squads()});
    Leave();
}
void GUI_SquadDepartureWindow::OnMarchBegun(const proto::GS_FIELD_TASK_CREATE_ACK* answer, const IPACKET_ERROR*) {
    m_hasSent = answer;
    if (!answer) return;
    const auto* const march = std::get_if<FieldDeparture>(&m_param.departure);
    // Only the leader of a rally goes on from here to the rally's own window.
    if (march && march->rally == EnumFieldTaskRally::RallyLeader) run(FollowRally(march->startID));
}
// Shows the leader of a rally who joins it. The march may be known only some time after the server's answer.
Routine GUI_SquadDepartureWindow::FollowRally(ObjID start) {
    const auto find = [=] { return Field::FieldTaskContainer().GetActiveLeaderRallyByAttackerID(start); };
    // Looks again and again until the march is among the known tasks. The lambdas hold copies of
    // the id and stay valid while the routine is suspended.
    co_await until([=] { return find() != nullptr; });
    // The id is taken before Leave, so the next window doesn't depend on anything in this one.
    const ObjID rally = find()->MyObjID;
    Leave();
    Open<GUI_GuildJointAttackInfoWindow>({rally});
}

static const Named<GUI_SquadDepartureWindow> s_named;

}  // namespace game
