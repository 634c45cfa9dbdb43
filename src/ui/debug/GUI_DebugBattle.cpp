/*
 * Lets developers steer a running battle and look into its squads. The buttons go through
 * BindOrder to BattleManager or the camera, and the pause comes back as a PAUSE_BATTLE event. The
 * selected unit and its squad are the shared state: OnLoop takes them over from the battle, a
 * click in the list changes the unit, and ShowAll redraws everything from them. A timer repeats
 * ShowAll twice a second, so losses appear without any event.
 */
#include "ui/debug/GUI_DebugBattle.h"

#include <array>

#include "core/events/Raise.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/loading/QdtManager.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"

namespace game {

// The list of squads and the look-ups of their heroes use this side.
static constexpr TeamSide kSide = TeamSide::TEAM_SIDE_ATTACKER;

// Gives null both for a unit without an object and for one that is dying, so callers need a single
// check.
static BattleObject* FindAlive(const ObjID& unit) {
    BattleObject* const object = WBattleObjContainer::FindBattleObject(unit);
    return object && !object->IsDying() ? object : nullptr;
}
static std::string NameOf(const ObjID& unit) {
    // Heroes have their own table; other units are found through the interface that their rows
    // share. Without a row the name is empty.
    if (unit.Category() == EnumCategory::Hero) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(unit.KIND()));
        return hero ? Util::Text(hero->Name) : "";
    }
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    return row ? Util::Text(row->GetName()) : "";
}
static void ShowHero(Label& label, const ObjID& squad) {
    const auto& battle = BattleContainer::Instance();
    label.text = NameOf(battle.GetHeroID(kSide, BattleManager::Info().PlayerID, squad));
    // Red means that not one unit of the squad is alive.
    Util::LabelColorTo(&label, battle.GetPlayerLiveUnitCount(squad) < 1 ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1);
}

void GUI_DebugBattle::OnBuilt() {
    using Me = GUI_DebugBattle;
    BindControlEvent(btnClose, [this] {
        Raise(ID::BATTLE_CONTROL);
        Close();
    });
    BindOrder(btnSpeed, &Me::OnClickSpeed);
    BindOrder(btnPause, &Me::OnClickPause);
    BindOrder(btnChangeCam, &Me::OnClickCamera);
    BindOrder(btnQuit, &Me::OnClickQuit);
    BindSheetEvent(sheet_Unitlist, eSheetEvent::ItemClicked, &Me::OnClickUnit);
    ReceiveGameEvent(&Me::OnPaused);
    Every(std::chrono::milliseconds(500), &Me::ShowAll);
}
// Wraps the order of a button. ShowPause comes last, so that the icons and the speed reflect what
// the order has just done.
void GUI_DebugBattle::BindOrder(const Ref<Button>& button, void (GUI_DebugBattle::*order)()) {
    BindControlEvent(button, [this, order] {
        Raise(ID::BATTLE_CONTROL);
        (this->*order)();
        ShowPause();
    });
}
void GUI_DebugBattle::OnOpened(const Param&) {
    m_unit = m_squad = {};
    m_isPaused = BattleManager::IsPauseBattle();  // by an earlier window of this kind
    ShowPause();
    ShowAll();
}

// The battle itself

void GUI_DebugBattle::OnClickSpeed() {
    // The speed stays as it is during a pause of any type.
    if (!BattleManager::IsPauseBattle()) BattleManager::CirculateTimeScale();
}
void GUI_DebugBattle::OnClickPause() {
    if (!BattleManager::IsPlaying()) return;
    // Sets no flag itself: m_isPaused changes when OnPaused receives the event.
    BattleManager::SetPauseBattle(!IsPaused(), EnumBattlePause::PAUSE_DEBUG);
}
void GUI_DebugBattle::OnClickCamera() {
    // The cast gives null while another kind of camera is in use, and then the click does nothing.
    auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
    if (view) view->IncreaseCamIndex();
}
void GUI_DebugBattle::OnClickQuit() {
    if (GuiScene()->IsDisplayOpened("GUI_ForgottenlaboratoryWindow")) return;
    // The debug pause is lifted in the callback, not at the click.
    BattleManager::ProcInputBattleExit([] { BattleManager::SetPauseBattle(false, EnumBattlePause::PAUSE_DEBUG); });
}
void GUI_DebugBattle::OnPaused(const PAUSE_BATTLE& event) {
    // Pauses of other types don't touch the flag, but the icons are still refreshed.
    if (event.ePauseType == EnumBattlePause::PAUSE_DEBUG) m_isPaused = event.pause;
    ShowPause();
}
bool GUI_DebugBattle::IsPaused() const {
    return m_isPaused && BattleManager::IsPauseBattle();  // the end of a battle ends all its pauses
}
void GUI_DebugBattle::ShowPause() {
    // The icon shows what the next click does: the pause icon while the battle runs, the play icon
    // while it's paused.
    Show(sprPauseIcon, !IsPaused());
    Show(sprPlayIcon, IsPaused());
    // The cast cuts off fractions, so a scale of 1.5 would read "1x".
    lblSpeed->text = *Format("{0}x", static_cast<int>(frame().scale));
}

// Squads and units

void GUI_DebugBattle::OnLoop() {  // follows what the player selects in the battle
    const auto& selected = BattleOrders::Current();
    // Leaves early if the unit is already shown, if the current and the last unit differ, or if
    // the unit isn't alive. The cheap comparisons come before the search.
    if (selected.unitID == m_unit || selected.unitID != selected.lastUnitID || !FindAlive(selected.unitID)) return;
    const auto unit = BattleContainer::Instance().FindUnitData(selected.unitID);
    if (!unit) return;
    // Set only once the data is found, so a failed look-up is tried again in the next loop.
    m_unit = selected.unitID;
    m_squad = unit->SquadID;
    ShowAll();
    const auto isIt = [this](const UnitData& item) { return item.unitID == m_unit; };
    // Must follow ShowAll, which fills the list with the units of the new squad; before that the
    // index would belong to the old list.
    sheet_Unitlist->SetViewPositionToItemAt(sheet_Unitlist->FindItemIndexByData<UnitData>(isIt));
}
void GUI_DebugBattle::OnClickUnit(UnitData& item) {
    BattleObject* const object = FindAlive(item.unitID);
    if (!object) return;
    // With m_unit already set, OnLoop sees nothing new in this selection and doesn't scroll the
    // list. The squad needs no change, since the list holds only units of m_squad.
    m_unit = item.unitID;
    BattleOrders::SelectUnit(*object);
    ShowAll();
}
void GUI_DebugBattle::ShowAll() {
    if (GuiScene()->IsDisplayOpened("GUI_BattleSuppressionTop")) return;
    // Without a running battle the selection is dropped, which also hides the squads, the hero and
    // the unit's lines below.
    if (!BattleManager::IsPlaying()) m_unit = m_squad = {};
    std::vector<HeroData> heroes;
    if (BattleManager::IsPlaying()) {
        for (const ObjID& squad : BattleContainer::Instance().GetSquadIDList(kSide)) heroes.push_back({squad});
    }
    Show(sheet_Herolist, !heroes.empty());
    sheet_Herolist->ShowItems<HeroBlock>(std::move(heroes), &HeroData::squadID);
    Show(objHeroStat, !m_squad.IsEmpty());
    if (!m_squad.IsEmpty()) {
        ShowHero(*lblHeroName, m_squad);
        const auto hero = BattleContainer::Instance().FindHeroUnitData(kSide, BattleManager::Info().PlayerID, m_squad);
        lblHeroLevel->text = "Lv. " + (hero ? std::to_string(hero->Level) : "");
    }
    ShowUnits();
}

// Empty if the battle library lacks this function.
static std::string LibraryText(ObjID unit) {
    if (!BattleAPI::IsAvailable()) return "";
    std::array<char, 1000> text{};
    try {
        auto* const tell = reinterpret_cast<std::int32_t (*)(const ObjID*, const ObjID*, char*, std::int32_t)>(
            BattleAPI::Entry("Battle_DEBUG_Info"));
        // The buffer starts as zeros and the library is told of 999 of its 1000 bytes, so the last
        // zero remains to end the text.
        tell(&BattleManager::Info().CombatID, &unit, text.data(), static_cast<std::int32_t>(text.size() - 1));
    } catch (const std::exception&) {
        return "";
    }
    return text.data();
}
void GUI_DebugBattle::ShowUnits() {
    std::vector<UnitData> units;
    for (const auto& unit : BattleContainer::Instance().GetInitUnitsInSquad(m_squad)) {  // includes dead units
        units.push_back({unit->UnitID, unit->Level, unit->UnitID == m_unit});
    }
    sheet_Unitlist->ShowItems<UnitBlock>(std::move(units), &UnitData::unitID);

    std::vector<InfoData> lines;
    if (!m_unit.IsEmpty()) {
        constexpr std::size_t kLines = 6;
        const std::string text = LibraryText(m_unit);
        for (const std::string_view line : Split(text, '\n')) lines.push_back({std::string(line)});
        // Cuts or fills up to six lines: four lines get two empty ones, and of eight the last two
        // are lost. The sheet thus keeps its height from unit to unit.
        lines.resize(kLines);
    }
    Show(sheet_UnitInfo, !lines.empty());
    sheet_UnitInfo->SetItems<InfoBlock>(std::move(lines));
}

void GUI_DebugBattle::HeroBlock::OnUpdatedBlock(const HeroData& item) {
    ShowHero(*lbl_Name, item.squadID);
}
void GUI_DebugBattle::UnitBlock::OnUpdatedBlock(const UnitData& item) {
    FONT_COLOR color = item.isSelected ? FONT_COLOR::GREEN_1 : FONT_COLOR::WHITE_1;
    // Overrides the green of the selection, so a dead unit is red even when selected; its
    // background still marks it.
    if (!FindAlive(item.unitID)) color = FONT_COLOR::RED_1;
    game::Show(Spr_Selectbg, item.isSelected);
    lbl_UnitName->text = NameOf(item.unitID);
    lbl_UnitLevel->text = *Format("Lv. {0}", item.level);
    Util::LabelColorTo(lbl_UnitName, color);
    Util::LabelColorTo(lbl_UnitLevel, color);
}

static const Named<GUI_DebugBattle> s_named;

}  // namespace game
