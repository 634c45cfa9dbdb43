/*
 * Shows one list of what the player's buildings, squads, buffs, treasures, operations and defences
 * are doing, and leads from a row to the place or window behind it. ShowAll collects plain rows
 * section by section and gives them to the sheet with a title before each section. A block turns
 * its row into a look and a clock, which it reads from the live model, and repeats this while the
 * row's task runs. A click travels through the sheet to OnButton, which acts by button and section
 * and then usually closes the popup. The value of a row changes its meaning with the section: a
 * timed task's id, a treasure's id, the kind of an operation, or a number of defences.
 */
#include "ui/main/GUI_PresentConditionPopup.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/SceneChangeManager.h"
#include "core/time/GameTimer.h"
#include "data/rows/BuildingLevels.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_BUILDING_CATSLE_BUFF_INFO.h"
#include "data/tables/CLIENT_PRESENTCONDITION_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ItemUse.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadRules.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "ui/base/GUI_BuffPopup.h"
#include "ui/base/GUI_ConstructionSlotPopup.h"
#include "ui/base/GUI_KeyItemWindow.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/base/NextUpgrade.h"
#include "ui/controls/Controls.h"
#include "ui/main/SquadActivity.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_LockToolTip.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/camera/TerritoryFocus.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/emotions/TerritoryEmotions.h"

namespace game {

using enum eBuildingKind;
using Section = EnumPresentCondition;
using Row = GUI_PresentConditionPopup::Condition;
using State = Row::State;
using Conditions = std::vector<Row>;

static std::string NameOf(eBuildingKind kind) {
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(kind));
    return row ? Util::Text(row->Name) : std::string();
}

// Rows

static void Add(Conditions& rows, const Row& row, int count) {
    // A count of zero or below adds nothing. The callers rely on this when more slots are in use
    // than are active, where active - used is negative.
    for (int i = 0; i < count; ++i) rows.push_back(row);
}
// Lists running upgrades first, then free slots, then locked ones. With a maximum of 4, 2 active
// slots and 1 upgrade, that is one task, one free and two locked rows.
static Conditions Construction() {
    Conditions rows;
    const auto upgrades = Util::RunningUpgrades();
    const int used = static_cast<int>(upgrades.size()), active = Util::GetBuildingSlotCount();
    const int most = COMMON_CONST_INFO::CAPACITY_TASK_BUILDING_MAX;
    for (const auto& task : upgrades) {
        // The task's id becomes the row's value, by which the clock, the choice of button and
        // SpeedUp find the task again.
        rows.push_back({Section::BUILDING, State::TIMETASK, NameOf(task->WorkingBuilding()), {}, task->MyObjID});
    }
    Add(rows, {Section::BUILDING, State::NONE, Util::Text("COMMON_UI_BUTTON_BUILD")}, active - used);
    Add(rows, {Section::BUILDING, State::LOCK, Util::Text("COMMON_UI_BOARD_BUILD_SLOT")},
        used < most ? most - active : 0);
    return rows;
}
static Conditions Troops() {
    Conditions rows;
    const auto& marches = Field::FieldTaskContainer();
    const Util::TroopSlots used = Util::GetTroopSlotUseInfo();
    const int active = Util::GetActiveTroopSlotCount();
    const auto add = [&](const ObjID& id, const ObjID& host, const ObjID& squad) {
        const auto march = marches.GetData(id);
        // A squad that stays somewhere has no march, so its text comes from its host and itself.
        // All three ids go into the row, because ClockOf and Move have to make the same choice
        // later.
        rows.push_back({.section = Section::SQUAD,
                        .state = State::TIMETASK,
                        .name = march ? ActivityOf(*march).text : ActivityAt(host, squad).text,
                        .march = id,
                        .host = host,
                        .squad = squad});
    };
    for (const ObjID& scout : used.scouts) add(scout, {}, {});
    // A group is represented by its first squad, so it must hold at least one.
    for (const auto& [host, march, squads] : used.groups) add(march, host, squads.front());
    Add(rows, {Section::SQUAD, State::NONE, Util::Text("COMMON_UI_BOARD_TITLE_TROOP")}, active - used.Count());
    // At most one locked row stands for all the slots still to be gained, unlike the construction
    // slots: 3 active of 6 still give a single row.
    Add(rows, {Section::SQUAD, State::LOCK, Util::Text("COMMON_UI_BOARD_TROOP_SLOT")},
        active < COMMON_CONST_INFO::CAPACITY_TASK_TROOP_MAX ? 1 : 0);
    return rows;
}

// The id of a building's research or production. 0: it has none, or a task is just ending.
static std::int64_t WorkOf(const BuildingObj& building) {
    std::int64_t work = 0;
    for (const auto& task : User::UserTimedTaskManager().Of(building.MyObjID)) {
        // One ending task makes the whole result 0, even if a research or production was found
        // before it.
        if (task->Duration() < 0 || task->FinishedByAccel()) return 0;
        if (task->AccelerationOfLearn() || task->AccelerationOfProduct()) work = task->MyObjID;
    }
    return work;
}
// Adds no row if the player lacks the building, or if its current level has no data or no
// properties. The section itself exists already, as the caller made its entry in the map.
static void AddBuilding(Conditions& rows, Section section, eBuildingKind kind, bool isForceActive) {
    const auto building = User::BuildingContainer().FindBuilding(kind);
    const BuildingRow* const step = building ? building->GetQDT() : nullptr;
    if (!step || step->Properties.empty()) return;
    const bool isProductive = isForceActive || std::ranges::any_of(step->Properties, [](const ObjID& property) {
                                  return property.Category<EnumBuffCategory>() == EnumBuffCategory::QuantityProduct;
                              });
    const std::int64_t work = WorkOf(*building);
    // The order decides: a building that is not enabled is LOCK whatever else holds, and one that
    // cannot produce yet is LOCK_FUNC even if a task was found. The two lead to different texts in
    // ReasonOf.
    const State state = building->BuildingStatus != eBuildingStatus::Enable ? State::LOCK
                        : !isProductive                                     ? State::LOCK_FUNC
                        : work > 0                                          ? State::TIMETASK
                                                                            : State::NONE;
    rows.push_back({section, state, NameOf(kind), kind, work});
}

static Conditions Buffs() {
    constexpr std::int64_t kShield = 1;
    Conditions rows;
    for (const auto& group : CLIENT_BUILDING_CATSLE_BUFF_INFO::Instance().GetTABTABLE()) {
        // The shield's group is answered by CShieldHelper; the other groups are looked up as
        // running item buffs.
        const auto task = group.TabGroup == kShield ? CShieldHelper::GetShield()
                                                    : Util::GetTimedTaskBuff(EnumCategory::Item, group.TabGroup);
        // Buffs belong to no building of their own. With the headquarters as building, Move goes
        // there and OpenWindowOf opens the buff popup at this group.
        rows.push_back({Section::BUFFITEM, task ? State::TIMETASK : State::NONE, Util::Text(group.TabName),
                        HEAD_QUARTER, task ? task->MyObjID : 0, static_cast<std::int32_t>(group.TabGroup)});
    }
    return rows;
}
static Conditions Treasures() {
    const auto safe = User::BuildingContainer().FindBuilding(SECRETSAFE);
    // A missing safe and one that is not enabled look the same: a single locked row in place of
    // the treasures.
    if (!safe || safe->BuildingStatus != eBuildingStatus::Enable) {
        return {{Section::SECRET_SAFE, State::LOCK, NameOf(SECRETSAFE), SECRETSAFE}};
    }
    Conditions rows;
    const auto& table = COMMON_TREASURE_INFO::Instance();
    std::int64_t last = 0;
    for (const auto& step : table.GetTABLE()) {  // a treasure has a row for each level
        // Compares with the row before, so the rows of one treasure must be next to each other.
        // The kinds 1, 1, 1, 2, 2 give two entries.
        if (std::exchange(last, step.KIND) == step.KIND) continue;
        const std::uint64_t id = ObjID::MakeContentID(EnumCategory::Treasure, step.KIND);
        const auto treasure = User::InventoryContainer().GetTreasure(id);
        // Owning a treasure is not enough: it needs a level above 0 and an end time still to come.
        // Otherwise the row is idle and its value is 0.
        const bool isOn = treasure && treasure->Level > 0 && GameTimer::IsFutureTime(treasure->EndTime);
        const auto* const look = table.GetTREASUREDEFAULT(step.KIND);
        rows.push_back({Section::SECRET_SAFE, isOn ? State::TIMETASK : State::NONE,
                        look ? Util::Text(look->Name) : std::string(), SECRETSAFE,
                        isOn ? static_cast<std::int64_t>(id) : 0});
    }
    return rows;
}
static Conditions Operations() {
    const auto center = User::BuildingContainer().OperationCenter();
    // Without an operation center the section has a title and no rows, while one that is not
    // enabled gets a locked row.
    if (!center || !center->GetDefaultQDT()) return {};
    if (center->BuildingStatus != eBuildingStatus::Enable) {
        return {{Section::SECRET_OPERATION, State::LOCK, NameOf(OPERATIONCENTER), OPERATIONCENTER}};
    }
    const auto kinds = center->GetUnitMissionList();
    // With no operations to list, one row without a name still lets the player go to the center.
    if (kinds.empty()) return {{.section = Section::SECRET_OPERATION, .building = OPERATIONCENTER}};
    Conditions rows;
    for (const std::uint64_t kind : kinds) {
        const auto id = static_cast<std::int64_t>(kind);
        const auto* const look = COMMON_UNIT_MISSION_INFO::Instance().GetTABLE(id);
        if (!look) continue;
        // An operation that is completed but still in the container counts as TIMETASK as well;
        // LookOf and ClockOf tell the two apart by its state.
        const bool goesOn = User::UnitMissionContainer().GetUnitMissionByKind(id) != nullptr;
        rows.push_back({Section::SECRET_OPERATION, goesOn ? State::TIMETASK : State::NONE,
                        Util::Text(look->NameTextKey), OPERATIONCENTER, id});
    }
    return rows;
}
static Conditions Defences() {
    Conditions rows;
    for (const auto& row : CLIENT_PRESENTCONDITION_INFO::Instance().GetSECURITYTABLE()) {
        const auto type = static_cast<SecurityType>(row.KIND);
        // The state is left out because a defence has no task. The count in value decides instead
        // whether the row can be followed.
        rows.push_back({.section = Section::SECURITY,
                        .name = Util::Text(row.NameTextKey),
                        .value = Util::CountSecurity(type),
                        .security = type});
    }
    return rows;
}

void GUI_PresentConditionPopup::ShowAll() {
    std::vector<std::variant<Title, Condition>> all;
    const auto add = [&](Section section, const Conditions& rows) {
        all.emplace_back(Title{section});
        all.insert(all.end(), rows.begin(), rows.end());
    };
    add(Section::BUILDING, Construction());
    add(Section::SQUAD, Troops());
    // The map orders the sections by their enum value and not by their place in the table; inside
    // a section the rows keep the table's order.
    std::map<Section, Conditions> buildings;  // each section has its title, whatever the player owns
    for (const auto& row : CLIENT_PRESENTCONDITION_INFO::Instance().GetBUILDINGTABLE()) {
        AddBuilding(buildings[row.PresentConditionKIND], row.PresentConditionKIND, static_cast<eBuildingKind>(row.KIND),
                    row.isForceActive);
    }
    for (auto& [section, rows] : buildings) add(section, rows);
    add(Section::BUFFITEM, Buffs());
    add(Section::SECRET_SAFE, Treasures());
    add(Section::SECRET_OPERATION, Operations());
    add(Section::SECURITY, Defences());
    // The key tells one entry of the list from another. Idle buildings all have the value 0 and
    // differ by building, idle buffs by name. Keys can be equal: two free construction slots have
    // the same one, and they look and act alike.
    const Overloaded key{
        [](const Title& title) { return title.section; },
        [](const Condition& row) { return std::tuple(row.section, row.building, row.value, row.squad, row.name); }};
    sheet->ShowItems<TitleBlock, Block>(std::move(all), key);
}

// The window

void GUI_PresentConditionPopup::OnBuilt() {
    using Me = GUI_PresentConditionPopup;
    // Between these events the rows with a running task keep themselves current through
    // Block::update.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_FIELDTASK});
    BindSheetEvent(sheet, eSheetEvent::ItemNotify, &Me::OnButton);
}
void GUI_PresentConditionPopup::OnRefreshed(const Param&, bool opening) {
    // Done on opening only, so that a refresh does not throw the player back to the top while he
    // scrolls.
    if (opening) sheet->SetViewPositionToItemAt(0);
}
void GUI_PresentConditionPopup::OnClosed(bool) {
    // The lock tooltip is a display of its own and has to be closed together with the popup.
    GuiScene()->CloseDisplay<GUI_LockToolTip>();
}
bool GUI_PresentConditionPopup::OnTouched(SceneObject* target, bool pressed) {
    const auto* const toolTip = GuiScene()->GetDisplay<GUI_LockToolTip>();
    // While the lock tooltip is open, a touch is not passed on to PopupDisplay and the answer is
    // false.
    return (!toolTip || !toolTip->IsOpened()) && PopupDisplay::OnTouched(target, pressed);
}

// Where each row leads

static void OpenWindowOf(eBuildingKind kind, std::int32_t buffGroup) {
    struct WindowOf {
        eBuildingKind building;
        std::string_view window;
    };
    static constexpr WindowOf kWindows[] = {
        {LAB, "GUI_TacticsLabWindow"},
        {MISSILE_CENTER, "GUI_MissileCenterWindow"},
        {SECRETSAFE, "GUI_SecretsafeInfoWindow"},
        {OPERATIONCENTER, "GUI_SecretOperationListInfoWindow"},
    };
    // Windows that need a parameter are opened in the switch, the others by their name in the
    // table above. A building found in neither opens nothing, and the player just arrives at it.
    switch (kind) {
        case HEAD_QUARTER:
            Open<GUI_BuffPopup>({buffGroup});
            return;
        case MARKET:
        case EQUIPMENT_FACTORY:
        case DEPOT:
            Open<GUI_KeyItemWindow>({.buildingPosition = static_cast<std::int32_t>(kind)});
            return;
        case BARRACK:
        case VEHICLE_FACTORY:
        case AIRCRAFT_FACTORY:
            Open<GUI_UnitProductWindow>({.buildingKind = kind});
            return;
        default:
            break;
    }
    const auto* const found = std::ranges::find(kWindows, kind, &WindowOf::building);
    if (found != std::end(kWindows)) GUIScene::Instance()->OpenDisplay(found->window);
}
static void FocusOn(SecurityType security) {
    if (security == SecurityType::MACHINEGUN) {
        const auto* const gun = WorldObjectManager::FindWorldObject(BuildingContainer::IDOf(MACHINEGUNMODE));
        // The gun's world object may not exist at the moment, and then nothing happens.
        if (gun) gun->object().send("SetFocus");
    } else if (security == SecurityType::SNIPER) {
        const auto targets = User::SniperModeContainer().GetAllTargets();
        if (targets.empty()) return;
        // With several targets the first one in the container's list is taken.
        SniperViewManager::OnClickHeadUpIcon(static_cast<std::int64_t>(targets.front().unit.KIND()));
    } else {
        TerritoryEmotionManager::SetFocus();
    }
}
// False means that there was nothing to go to, and OnButton then keeps the popup open. The last
// branch serves every section without a rule of its own, buffs, treasures and operations included.
bool GUI_PresentConditionPopup::Move(const Condition& row) {
    if (row.section == Section::BUILDING) {
        Util::GotoUpgradeBuilding();
    } else if (row.section == Section::SQUAD && row.state != State::TIMETASK) {
        // If the first check already blocks the move, the second one and its alarm are not run. A
        // refused move still returns true, so the popup closes.
        if (Util::ShowFieldBlock() || !Util::CheckFieldMoveAndShowAlarm()) return true;
        SceneChangeManager::PlaySceneChange(SceneChangeManager::ChangeMode::Logo, StageType::StageField);
    } else if (row.section == Section::SQUAD) {
        // An empty march id marks a squad that stays at its host, so the way leads to the squad
        // and not to a field task.
        row.march.IsEmpty() ? Util::GotoSquad(row.squad) : Util::GotoFieldTask(row.march);
    } else if (row.section == Section::SECURITY) {
        if (row.value < 1) return false;
        FocusOn(row.security);
    } else {
        Util::MovToTerritoryBuildingPosition(row.building, {.showHUD = false});
        OpenWindowOf(row.building, row.buffGroup);
    }
    return true;
}
void GUI_PresentConditionPopup::SpeedUp(std::int64_t id) {
    const auto task = User::UserTimedTaskManager().GetData(id);
    // The task may have ended since the row was drawn; then there is nothing left to speed up.
    if (!task) return;
    Util::MovToTerritoryBuildingPosition(task->WorkingBuilding(), {.showHUD = false});
    // The time is read again at the click, with the same test that chose between ACCEL and FREE. A
    // button drawn as ACCEL a moment too early therefore still finishes the task without the
    // acceleration popup.
    if (UserTimedTaskManager::GetRemainedTime(task.get(), true) > 0) {
        GUI_TimedTaskAccelerationPopup::DoOpenByCondition(id);
    } else {
        AskOnce<proto::GS_TIMEDTASK_FINISH_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_REQ, id);
    }
}
void GUI_PresentConditionPopup::OnButton(Condition& row, int button) {
    // The row is the sheet's own item, and the calls below open windows and change the view, so
    // the handler works on a copy.
    const Condition chosen = row;
    switch (button) {
        case Block::MOVE:
            if (!Move(chosen)) return;
            break;
        case Block::BUY:
            Open<GUI_ConstructionSlotPopup>();
            break;
        case Block::ACCEL:
        case Block::FREE:
            SpeedUp(chosen.value);
            break;
        case Block::COMPLETE:
            // LookOf gives these two sections no COMPLETE button. Should the code arrive all the
            // same, it is ignored and the popup stays open.
            if (chosen.section == Section::BUILDING || chosen.section == Section::SQUAD) return;
            // Goes to the building without opening its window, unlike Move.
            Util::MovToTerritoryBuildingPosition(chosen.building);
            break;
        default:
            return;
    }
    Close();
}

// Drawing a row

void GUI_PresentConditionPopup::TitleBlock::OnUpdatedBlock(const Title& title) {
    const auto* const row = CLIENT_PRESENTCONDITION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(title.section));
    if (!row) return;
    Util::TextTo(lblTitle, row->NameTextKey);
    Util::SpriteTo(sprIcon, row->SpriteKey);
}

namespace {
struct Clock {  // progress of a task
    bool isShown = false;
    float part = 0;
    std::string text = {};
    bool hasBar = true;  // false: only the text is shown
};
// What LookOf decides about a row, before a widget is touched. The button is a single value, so a
// row never shows two buttons at once.
struct Look {
    bool isIdle = false, isRed = false, hasNudge = false, isLocked = false;
    int button = GUI_PresentConditionPopup::Block::NONE;
    bool canMove = true;  // false: btnMove is grey
    bool hasToolTip = false;
};
}  // namespace

static Clock ClockOf(std::int64_t begin, std::int64_t end) {
    // With a begin of 1000, an end of 1600 and the time at 1150, left is 450 and whole is 600, so
    // the bar stands at 1 - 0.75 = 0.25. A task that is overdue or has no length counts as over:
    // the bar is full and the text stays at zero.
    const std::int64_t left = GameTimer::GetTimeSpanFrom(end).count(), whole = end - begin;
    const bool isOver = left < 0 || whole < 1;
    return {.isShown = true,
            .part = isOver ? 1 : 1 - static_cast<float>(left) / static_cast<float>(whole),
            .text = Util::TimeSpanToDigitalString(std::max<std::int64_t>(left, 0))};
}
static Clock ClockOfTask(const UserTimedTaskObj& task) {
    Clock clock = ClockOf(task.BeginTime, task.EndTime);
    clock.hasBar = !CShieldHelper::IsGuildShield(&task);
    // Tested before the guild text, so that a task which can be finished for free says so in
    // either case.
    if (UserTimedTaskManager::GetRemainedTime(&task, true) < 1) {
        clock.part = 1;
        clock.text = Util::Text("COMMON_UI_TEXT_ACCELERATOR_FREE");
    } else if (!clock.hasBar) {
        clock.text = Util::Text("BASE_BUFF_TAB_1_GUILD");
    }
    return clock;
}
static Clock ClockOf(const Row& row) {
    // A row without a running task gets the default clock, which shows nothing.
    if (row.state != State::TIMETASK) return {};
    if (row.section == Section::SQUAD) {
        const auto march = Field::FieldTaskContainer().GetData(row.march);
        const SquadActivity activity = march ? ActivityOf(*march) : ActivityAt(row.host, row.squad);
        const bool fights = march && march->IsRunningBattle();
        // A march in battle has no clock. A squad without a march has one only if its activity
        // says so, while another march always gets its times shown.
        if (fights || (!march && !activity.hasClock)) return {};
        return ClockOf(activity.BeginTime, activity.EndTime);
    }
    if (row.section == Section::SECRET_SAFE) {
        const auto treasure = User::InventoryContainer().GetTreasure(static_cast<std::uint64_t>(row.value));
        return treasure ? ClockOf(treasure->BeginTime, treasure->EndTime) : Clock();
    }
    if (row.section == Section::SECRET_OPERATION) {
        const auto operation = User::UnitMissionContainer().GetUnitMissionByKind(row.value);
        // A completed operation still has a TIMETASK row but no clock; its COMPLETE button takes
        // that place.
        const bool goesOn = operation && operation->State() == EnumMissionState::MissionProcessing;
        return goesOn ? ClockOf(operation->BeginTime, operation->EndTime) : Clock();
    }
    // In the remaining sections value is a timed task's id. If the task has just gone, the row
    // shows no clock until the list is rebuilt.
    const auto task = User::UserTimedTaskManager().GetData(row.value);
    return task ? ClockOfTask(*task) : Clock();
}

static Look LookOf(const Row& row) {
    using Button = GUI_PresentConditionPopup::Block::Button;
    // For these buildings a running task keeps the MOVE button, and the player speeds it up from
    // the window that Move opens.
    constexpr eBuildingKind kWithWindow[] = {EQUIPMENT_FACTORY, HEAD_QUARTER, MARKET, DEPOT, MISSILE_CENTER};
    const bool runs = row.state == State::TIMETASK;
    const bool isLocked = row.state == State::LOCK || row.state == State::LOCK_FUNC;
    // Uses the same limit as SpeedUp, so the label of the button and what it does agree. A task
    // that is no longer found gives ACCEL.
    const auto faster = [&] {
        const auto task = User::UserTimedTaskManager().GetData(row.value);
        return task && UserTimedTaskManager::GetRemainedTime(task.get(), true) < 1 ? Button::FREE : Button::ACCEL;
    };
    // These defaults suit most rows; the switch below changes only what a section does
    // differently.
    Look look{.isRed = isLocked, .button = Button::MOVE, .canMove = !isLocked, .hasToolTip = isLocked};
    switch (row.section) {
        case Section::BUILDING:
            look.isIdle = row.state == State::NONE;
            // A locked construction slot can be bought, so it offers BUY instead of a grey MOVE.
            look.button = isLocked ? Button::BUY : runs ? faster() : Button::MOVE;
            break;
        case Section::SQUAD:
            look.isIdle = look.hasNudge = row.state == State::NONE;
            break;
        case Section::SECRET_OPERATION: {
            const auto operation = User::UnitMissionContainer().GetUnitMissionByKind(row.value);
            look.isLocked = isLocked;
            if (runs && operation && operation->State() == EnumMissionState::MissionCompleted) {
                look.button = Button::COMPLETE;
            }
            break;
        }
        case Section::SECRET_SAFE:
            if (isLocked) look.button = Button::NONE;
            break;
        case Section::SECURITY:
            // Defences have no lock state, so the count alone decides: at 0 the button is grey and
            // the nudge is hidden.
            look.canMove = look.hasNudge = row.value > 0;
            break;
        case Section::BUFFITEM:
            break;
        default: {
            const auto building = User::BuildingContainer().FindBuilding(row.building);
            const bool hasWindow = std::ranges::find(kWithWindow, row.building) != std::end(kWithWindow);
            // Finished goods count only while the building is idle. With a new task running, the
            // row shows that task.
            if (row.state == State::NONE && building && building->ReadyForAssignGoods()) {
                look.button = Button::COMPLETE;
            } else if (runs && !hasWindow) {
                look.button = faster();
            }
        }
    }
    return look;
}

void GUI_PresentConditionPopup::Block::OnInitialized() {
    // Passes a button code with the click; through the sheet it arrives in OnButton together with
    // the row.
    NotifyOnClick(btnMove, MOVE);
    NotifyOnClick(btnBuy, BUY);
    NotifyOnClick(btnAccel, ACCEL);
    NotifyOnClick(btnFree, FREE);
    NotifyOnClick(btnComplete, COMPLETE);
    btnToolTip->onClick.add({this, &Block::OnClickToolTip});
    btnMove->tweenTarget = nullptr;  // the button keeps its colour while it is pressed
}
// Sets each widget both ways, shown or hidden, because the same block is drawn again as its row
// changes. It runs in every frame for a running task, so it should stay cheap.
void GUI_PresentConditionPopup::Block::OnUpdatedBlock(const Condition& row) {
    const Look look = LookOf(row);
    lblName->text = row.name;
    Util::LabelColorTo(lblName, look.isRed ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1);
    Show(goActiveLabel, look.isIdle);
    Show(goNudge, look.hasNudge);
    Show(goLock, look.isLocked);
    Show(btnToolTip, look.hasToolTip);
    const std::pair<UIButtonEx*, Button> buttons[] = {
        {btnMove, MOVE}, {btnBuy, BUY}, {btnAccel, ACCEL}, {btnFree, FREE}, {btnComplete, COMPLETE}};
    for (const auto& [button, meaning] : buttons) Show(button, look.button == meaning);
    // A defence with a count of 0 is grey but can still be pressed; Move then returns false and
    // the popup stays open.
    btnMove->setIsEnabled(look.canMove || row.section == Section::SECURITY);
    sprMove->grayscale = !look.canMove;

    const bool isDefence = row.section == Section::SECURITY;
    Show(lblLockFunc, isDefence);
    lblLockFunc->text = row.value > 0 ? std::to_string(row.value) : Util::Text("COMMON_UI_BOARD_SNIPER_NONE");
    Util::LabelColorTo(lblLockFunc, row.value > 0 ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);

    const Clock clock = ClockOf(row);
    // Goods wait with no task running, so ClockOf has nothing to show and the full bar is set
    // here, without a text. A completed operation is in state TIMETASK and gets no bar.
    const bool isDone = look.button == COMPLETE && row.state == State::NONE;
    Show(prgTimeTask, isDone || (clock.isShown && clock.hasBar));
    Show(lblTime, clock.isShown);
    prgTimeTask->value = isDone ? 1 : clock.part;
    lblTime->text = clock.text;
}
void GUI_PresentConditionPopup::Block::update() {
    const Condition* const row = GetItemData();
    // Only a running row changes by itself: its clock moves on, and its button can turn from ACCEL
    // to FREE with no event to announce it.
    if (row && row->state == State::TIMETASK) OnUpdatedBlock(*row);
}
void GUI_PresentConditionPopup::Block::onDestroy() {
    // The tooltip is a separate window and would otherwise stay open after its row is gone.
    if (m_toolTip) m_toolTip->Close();
}

// Why something is locked

struct ToolTipText {
    eBuildingKind building;
    std::string_view title, description;
};
static constexpr ToolTipText kToolTips[] = {
    {MARKET, "COMMON_UI_BOARD_TITLE_002", "COMMON_UI_BOARD_TEXT_002"},
    {MISSILE_CENTER, "COMMON_UI_BOARD_TITLE_004", "COMMON_UI_BOARD_TEXT_004"},
    {SECRETSAFE, "COMMON_UI_BUTTON_TREASURE_SKILL_USE", ""},
    {OPERATIONCENTER, "COMMON_RESOURCE_103_NAME", ""},
    {EQUIPMENT_FACTORY, "COMMON_UI_BOARD_TITLE_001", "COMMON_UI_BOARD_TEXT_001"},
    {DEPOT, "COMMON_UI_BOARD_TITLE_003", "COMMON_UI_BOARD_TEXT_003"},
};
static ToolTipText ToolTipOf(eBuildingKind kind) {
    // A building without an entry gives empty texts, which the callers test for. The views in the
    // copy point to string literals, so they stay valid.
    const auto* const found = std::ranges::find(kToolTips, kind, &ToolTipText::building);
    return found == std::end(kToolTips) ? ToolTipText() : *found;
}
static std::string Wants(eBuildingKind kind, std::int64_t level) {
    // A building's own description takes only the level, while the general text takes the name and
    // the level. The laboratory has no entry in the table, so a wanted level of 5 is told with its
    // name and 5.
    const std::string_view own = ToolTipOf(kind).description;
    return own.empty() ? Util::TextFormat("BASE_UI_POPUP_LOCK_OPEN_CONDITION", NameOf(kind), level)
                       : Util::TextFormat(own, level);
}
// No value means that no tooltip opens at all; an empty string still opens one, just without a
// reason.
static std::optional<std::string> ReasonOf(const Row& row) {
    if (row.section == Section::BUILDING) return Util::Text("COMMON_UI_BOARD_TOOLTIP_CDS");
    if (row.state == State::LOCK_FUNC) {
        const auto steps = ObjIDAnalyzer::ExportQDTBuildingsPerLevel(row.building);
        // Looks for the first level that makes craft goods and names it as the goal. If levels 1
        // and 2 make none and level 3 does, the player is told 3; if no level does, he is told 0.
        const auto makes = std::ranges::find_if(steps, [](const BuildingRow* step) {
            return std::ranges::any_of(step->Products,
                                       [](const ObjID& product) { return product.Category() == EnumCategory::Craft; });
        });
        return Wants(row.building, makes == steps.end() ? 0 : (*makes)->Level);
    }
    const auto* const look = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(row.building));
    if (!look || look->Requirements.empty()) return {};
    for (const ObjID& requirement : look->Requirements) {
        if (requirement.Category() != EnumCategory::Building) continue;
        // Names the first required building and ignores the rest, as well as requirements of other
        // categories.
        return Wants(static_cast<eBuildingKind>(requirement.KIND()), requirement.Value1());
    }
    return std::string();
}
void GUI_PresentConditionPopup::Block::OnClickToolTip() {
    const Condition* const row = GetItemData();
    if (!row) return;
    const Vec3 place = btnToolTip->object().position();
    // A locked squad slot has a ready-made tooltip, so no reason is worked out for it.
    if (row->section == Section::SQUAD) {
        Open<GUI_LockToolTip>(
            {.eUICategory = GUI_LockToolTip::UICategory::CUSTOM_TROOP, .position = {place.x, place.y}});
        return;
    }
    const auto reason = ReasonOf(*row);
    if (!reason) return;
    // The old tooltip must be closed before its handle is overwritten, or this block could no
    // longer close it.
    if (m_toolTip) m_toolTip->Close();
    const std::string_view title = ToolTipOf(row->building).title;
    m_toolTip = Util::OpenToolTip(title.empty() ? std::string() : Util::Text(title), *reason,
                                  {.position = {place.x, place.y}, .isCloseImmediately = true});
}

static const Named<GUI_PresentConditionPopup> s_named;

}  // namespace game
