/*
 * Builds the home bar as a list of plain Slot values, computed afresh by Slots() from the running
 * upgrades and researches, the marks of newly opened places and the state of the status board.
 * Events, taps and timers don't touch the drawn blocks: they change data or a member and call
 * ShowSlots. Short-lived effects work through m_boardUnlocks, m_speech and m_limitEnd, which a
 * routine sets, draws, holds for some seconds, then resets and draws again. A Block draws from its
 * Slot, except for the remaining time, which it reads from the task itself.
 */
#include "ui/main/GUI_MainTimedTaskMenuBar.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/base/LabContainer.h"
#include "model/events/PresentConditionManager.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/UserBaseData.h"
#include "model/tasks/TaskSlots.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadRules.h"
#include "net/NetGame.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/GS_USER.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Base.h"
#include "requests/Player.h"
#include "ui/base/GUI_AccelIcon.h"
#include "ui/base/GUI_ConstructionSlotNewPopup.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/NextUpgrade.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/camera/TerritoryFocus.h"

namespace game {

using Kind = GUI_MainTimedTaskMenuBar::Slot::Kind;
using BoardState = PresentConditionManager::eState;

static constexpr const char* kUnlockAnimation = "gui_squadeventlock_open";

static BoardState StateOfBoard() {
    return static_cast<BoardState>(User::UserBaseData().PresentConditionState);
}
// How many troops and means of defence the player could use now.
static int CountIdle() {
    // Clamped below, so that more troops out than active slots can't eat into the defence counts:
    // 2 active slots with 3 in use and 1 sniper give 0 + 1, not -1 + 1.
    const int troops = Util::GetActiveTroopSlotCount() - Util::GetTroopSlotUseInfo().Count();
    return std::max(troops, 0) + Util::CountSecurity(SecurityType::SNIPER) + Util::CountSecurity(SecurityType::BOMB) +
           Util::CountSecurity(SecurityType::MACHINEGUN);
}

// The order matters: the building places come first, and TryShowLimit tells a default place from a
// bought one by its index in the sheet.
std::vector<GUI_MainTimedTaskMenuBar::Slot> GUI_MainTimedTaskMenuBar::Slots() const {
    std::vector<Slot> slots;
    // Numbers the copies from 0, which keeps their keys distinct. A zero or negative count adds
    // nothing, so the subtractions passed in below need no clamp.
    const auto add = [&](Slot slot, std::int64_t count) {
        for (slot.id = 0; slot.id < count; ++slot.id) slots.push_back(slot);
    };
    const auto upgrades = Util::RunningUpgrades(), researches = Util::RunningResearches();
    const std::int64_t opened = std::ssize(OpenedMarks());
    const std::int64_t most = COMMON_CONST_INFO::CAPACITY_TASK_BUILDING_MAX, capacity = Util::GetBuildingSlotCount();
    // A place that was just opened hides a task until it has played its animation.
    const std::int64_t shown = std::max<std::int64_t>(0, std::ssize(upgrades) - opened);

    // Takes upgrades from the front, so those at the end of the list are the hidden ones. With
    // capacity 3, one opened mark and 2 upgrades, this shows 1 task, then 3 - 1 - 1 = 1 free
    // place, and the opened place follows further down.
    for (std::int64_t i = 0; i < shown; ++i) slots.push_back({.kind = Kind::Task, .id = upgrades[i]->MyObjID});
    add({.kind = Kind::Free}, capacity - opened - shown);
    // The hint pulses until the player has tapped a locked place and been shown the purchase
    // popup, where OnClickSlot sets this flag.
    const bool isNew = !LocalData::PlayTimedTaskMenuFirstNudge;
    if (shown < most) add({.kind = Kind::Locked, .pulses = isNew}, most - opened - capacity);
    for (std::int64_t i = 0; i < opened; ++i) {
        slots.push_back({.kind = Kind::Opened, .id = i, .pulses = isNew, .unlocks = HasUnlocked(i)});
    }
    for (const auto& research : researches) {
        slots.push_back({.kind = Kind::Task, .isLab = true, .id = research->MyObjID});
    }
    add({.kind = Kind::Free, .isLab = true}, COMMON_CONST_INFO::DEFAULT_CAPACITY_TASK_LAB - std::ssize(researches));

    if (User::CastleLevel() >= COMMON_CONST_INFO::OPERATION_BOARD_OPEN_LEVEL) {
        const BoardState state = StateOfBoard();
        // While m_boardUnlocks is set, the board stays a locked place although its state is
        // already Open, because the unlocking animation belongs to that kind of slot. Below the
        // required castle level the bar has no board place at all.
        if (state == BoardState::Open && !m_boardUnlocks) {
            slots.push_back({.kind = Kind::Board, .count = CountIdle(), .speech = m_speech});
        } else {
            slots.push_back(
                {.kind = Kind::BoardLocked, .pulses = state == BoardState::Lock, .unlocks = m_boardUnlocks});
        }
    }
    // An end time of 0 means that no limit is shown. The place is matched by key, so the text
    // disappears early if the place changes kind, for example when a free one receives a task.
    for (Slot& slot : slots) {
        if (m_limitEnd == 0 || slot.Key() != m_limited) continue;
        slot.limit = Util::Text("COMMON_UI_BOARD_BUILD_SLOT") + " " + Util::Text("COMMON_WORKSLOT_TIEM_LIMIT") + "\n" +
                     Util::GameTimeSpanToDigitalString(m_limitEnd);
    }
    return slots;
}

// The window

void GUI_MainTimedTaskMenuBar::OnBuilt() {
    using Me = GUI_MainTimedTaskMenuBar;
    Draws(&Me::OnTasksChanged, {ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_NEWMARK});
    Draws(&Me::TryOpenRecommendedGuild);
    BindSheetEvent(sheet, eSheetEvent::ItemClicked, &Me::OnClickSlot);
    RefreshOn(
        {ID::DATA_BASE_INFO_SNIPERMODE, ID::DATA_BASE_INFO_NANOMODE, ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_HERO,
         ID::DATA_BASE_INFO_FIELDTASK, ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_LAB, ID::UPDATE_USER_BUFF},
        &Me::ShowSlots);
    for (const std::string_view bombs :
         {ID::DATA_BASE_INFO_EMOTION_BOMB_RESULT, ID::DATA_BASE_INFO_EMOTION_BOMB_RESPAWN}) {
        ReceiveGameEvent(bombs, &Me::ShowSlots);
    }
    ReceiveGameEvent(ID::UI_CHANGE_PRESENTCONDITION_STATE, &Me::OnBoardChanged);
    Listen();
    // Squad news is polled, not sent here as an event. ShowNotices returns at once if there is
    // nothing to start.
    Every(400ms, &Me::ShowNotices);
}
void GUI_MainTimedTaskMenuBar::OnOpened(const Param&) {
    // Clears what an earlier showing may have left behind. A leftover m_boardUnlocks would keep an
    // open board drawn as locked.
    m_boardUnlocks = false;
    m_speech.clear();
    m_limitEnd = 0;
}
void GUI_MainTimedTaskMenuBar::OnClosed(bool forced) {
    SlotBar::OnClosed(forced);
    // The icon is a display of its own, opened by OnTasksChanged, so it has to be closed along
    // with the bar.
    GuiScene()->CloseDisplay<GUI_AccelIcon>();
}
void GUI_MainTimedTaskMenuBar::DrawSlots() {
    // The key holds kind, lab flag and id, but not count, speech or limit. A place thus keeps its
    // identity while these change.
    sheet->ShowItems<Block>(Slots(), &Slot::Key);
}
std::vector<ObjID> GUI_MainTimedTaskMenuBar::OpenedMarks() const {
    return Util::OpenedSlotMarks(OpenedSlot::Building);
}

void GUI_MainTimedTaskMenuBar::OnTasksChanged() {
    ShowSlots();
    if (GUI_AccelIcon::IsDue()) {
        Open<GUI_AccelIcon>();
    } else {
        GuiScene()->CloseDisplay<GUI_AccelIcon>();
    }
    // The castle has reached the level but the stored state still says Under_LV, so the server is
    // asked to move it on to Lock. In that state the board's place pulses to invite a tap.
    if (User::CastleLevel() >= COMMON_CONST_INFO::OPERATION_BOARD_OPEN_LEVEL &&
        StateOfBoard() == BoardState::Under_LV &&
        !NetGame::Instance().IsBlockActivated(
            EnumNetBlockType::RefundBlock)) {  // otherwise the player would get a notice each time
        AskOnce<proto::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK>(
            SendHandle::SendGS_USER_PRESENTCONDITION_STATE_UPDATE_REQ, static_cast<std::int32_t>(BoardState::Lock));
    }
    // With only the default number of places, marks of new places are outdated.
    const bool isOld = Util::GetBuildingSlotCount() == COMMON_CONST_INFO::DEFAULT_CAPACITY_TASK_BUILDING;
    if (!isOld) return TryUnlockSlots();
    if (!OpenedMarks().empty()) DeleteMarks(OpenedMarks());
}

// The status board

void GUI_MainTimedTaskMenuBar::OnBoardChanged() {
    const auto isLocked = [](const Slot& slot) { return slot.kind == Kind::BoardLocked; };
    // The sheet still shows the state before the change, so a locked place there together with the
    // new Open state means that the board has just been opened. Redrawing before this check would
    // lose that and skip the animation.
    if (StateOfBoard() == BoardState::Open && sheet->FindItemIndexByData<Slot>(isLocked) >= 0) {
        run(UnlockBoard());
    } else {
        ShowSlots();
    }
}
Routine GUI_MainTimedTaskMenuBar::UnlockBoard() {
    m_boardUnlocks = true;
    ShowSlots();
    co_await seconds(Util::kSlotUnlockSeconds);
    // Must be cleared before the redraw, or Slots() would go on giving a locked place instead of
    // the board.
    m_boardUnlocks = false;
    ShowSlots();
    MessageBox::Show(
        Util::Text("COMMON_OPERATION_BOARD_OPEN_POPUP_TITLE"),
        Util::TextFormat("COMMON_OPERATION_BOARD_OPEN_POPUP_CONTENTS", +COMMON_CONST_INFO::OPERATION_BOARD_OPEN_LEVEL));
}

void GUI_MainTimedTaskMenuBar::ShowNotices() {
    const auto isBoard = [](const Slot& slot) { return slot.kind == Kind::Board; };
    // One routine works through all waiting messages, so a second isn't started beside it. Without
    // a board place there is nothing to carry the speech, and the messages are left waiting.
    if (m_notices || sheet->FindItemIndexByData<Slot>(isBoard) < 0) return;
    if (!PresentConditionManager::Instance().GetRecentSquadNoticeMessage().empty()) m_notices = run(ShowSquadNotices());
}
Routine GUI_MainTimedTaskMenuBar::ShowSquadNotices() {
    auto& notices = PresentConditionManager::Instance();
    for (;;) {
        m_speech = notices.GetRecentSquadNoticeMessage();
        ShowSlots();
        // Checked after the redraw, so that the empty text first removes the last speech. Two
        // waiting messages appear at 0 and 2 seconds, and the speech goes at 4.
        if (m_speech.empty()) co_return;
        co_await seconds(2);
        notices.DeleteRecentMessage();
    }
}

// Taps

void GUI_MainTimedTaskMenuBar::OnClickSlot(Slot& slot) {
    // A copy, because the handlers below can redraw the sheet, and the item behind the reference
    // may not outlive that.
    const Slot clicked = slot;
    switch (clicked.kind) {
        case Kind::Task:
            OnClickTask(clicked.id);
            return clicked.isLab ? void() : TryShowLimit(clicked);
        case Kind::Free:
            OnClickFree(clicked.isLab);
            return clicked.isLab ? void() : TryShowLimit(clicked);
        case Kind::Locked:
            if (PaymentManager::PackageShop().IsBought(COMMON_CONST_INFO::CONSTRUCTION_SLOT_PERMENANT_KIND)) return;
            GUI_ConstructionSlotNewPopup::OpenUI();
            // Ends the pulsing of locked and opened places, and the redraw makes that visible at
            // once.
            LocalData::PlayTimedTaskMenuFirstNudge = true;
            return ShowSlots();
        case Kind::Opened:
            return;
        case Kind::Board:
            return void(GuiScene()->OpenDisplay("GUI_PresentConditionPopup"));
        // Nothing is redrawn here. OnBoardChanged starts the unlocking once the state has become
        // Open.
        case Kind::BoardLocked:
            AskOnce<proto::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK>(
                SendHandle::SendGS_USER_PRESENTCONDITION_STATE_UPDATE_REQ, static_cast<std::int32_t>(BoardState::Open));
    }
}
void GUI_MainTimedTaskMenuBar::OnClickTask(std::int64_t id) {
    // The task may have ended since the place was drawn, in which case the tap does nothing.
    const auto task = User::UserTimedTaskManager().GetData(id);
    if (!task) return;
    // The same test by which Block::update writes the "free" text, except that a task with no time
    // left passes here too. Such a task is finished by the tap; others lead to where they can be
    // sped up.
    const bool isFree = UserTimedTaskManager::GetRemainedTime(task.get(), true) <= 0;
    if (!isFree && task->AccelerationOfLearn()) {
        Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = task->WorkingKind, .timedTaskHeroAutoSelect = true});
        return;
    }
    Util::GotoBuildingView(task->TargetObjID, !isFree);
    if (isFree) AskOnce<proto::GS_TIMEDTASK_FINISH_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_REQ, id);
}
void GUI_MainTimedTaskMenuBar::OnClickFree(bool isLab) {
    if (!isLab) return Util::GotoUpgradeBuilding();
    Util::MovToTerritoryBuildingPosition(eBuildingKind::LAB);
    ToastMessage::Show(Util::Text("BASE_MESSAGE_TRY_RESEARCH"));
}

// Places beyond the default ones are bought for a limited time. This shows when it ends.
void GUI_MainTimedTaskMenuBar::TryShowLimit(const Slot& slot) {
    constexpr int kSlotItems = 90;  // group of the items that open places
    // The index counts building places of all kinds together, whereas a slot's id restarts for
    // each kind. With one default place, index 0 shows no limit and index 1 can. A place that
    // isn't found has a negative index and is left out as well.
    const int index = sheet->FindItemIndexByData<Slot>([&](const Slot& each) { return each.Key() == slot.Key(); });
    if (User::LabContainer().IsLearned(COMMON_CONST_INFO::CONSTRUCTION_STATIC_BUFF_KIND) ||
        index < COMMON_CONST_INFO::DEFAULT_CAPACITY_TASK_BUILDING) {
        return;
    }
    const auto buff = User::UserTimedTaskManager().First(EnumAcceleration::ItemBuff, [](const UserTimedTaskObj& task) {
        const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(task.TargetKind());
        return item && item->Group == kSlotItems && task.IsRunning();
    });
    if (!buff) return;
    m_limited = slot.Key();
    m_limitEnd = buff->EndTime;
    // The earlier routine would otherwise reset m_limitEnd on its own schedule: after taps at 0
    // and 3 seconds, the second text would vanish at 5 instead of 8.
    m_showLimit.stop();
    m_showLimit = run(ShowLimit());
}
Routine GUI_MainTimedTaskMenuBar::ShowLimit() {
    ShowSlots();
    co_await seconds(5);
    m_limitEnd = 0;
    ShowSlots();
}

// Drawing a place

void GUI_MainTimedTaskMenuBar::Block::OnUpdatedBlock(const Slot& slot) {
    // Labels without text are switched off, not just emptied.
    const auto write = [](Label& label, const std::string& text) {
        label.text = text;
        label.object().setActive(!text.empty());
    };
    const bool isTask = slot.kind == Kind::Task, isFree = slot.kind == Kind::Free;
    spr_Icon->object().setActive(isTask || isFree);
    Util::SpriteTo(spr_Icon,
                   slot.isLab
                       ? (isTask ? "SPR_TimedTaskMenuBar_Lab_Active" : "SPR_TimedTaskMenuBar_Lab_Empty")
                       : (isTask ? "SPR_TimedTaskMenuBar_Building_Active" : "SPR_TimedTaskMenuBar_Building_Empty"));
    lbl_Time->object().setActive(isTask);
    write(*lbl_SlotBuffTimeNotice, slot.limit);
    write(*lbl_Count, slot.count > 0 ? std::to_string(slot.count) : "");
    write(*lbl_Speech, slot.speech);
    // A place has one effect at a time: being free wins over unlocking, and unlocking over
    // pulsing. An opened place can have both of the latter flags and then shows the unlocking.
    const SceneObject* const made = effect.Show(isFree         ? "FX_UI_SLOT_REST"
                                                : slot.unlocks ? "FX_UI_SLOT_UNLOCK"
                                                : slot.pulses  ? "FX_UI_SLOT_NUDGE"
                                                               : "");
    if (!made || !slot.unlocks) return;
    for (Animator* const animator : made->getAll<Animator>(true)) animator->play(kUnlockAnimation);
}
void GUI_MainTimedTaskMenuBar::Block::update() {
    // The time is written here because it runs on while the slot's data stay the same. A task that
    // is gone counts as 0 left and leaves the label empty. If time is left but the second call,
    // with true, gives 0 or less, the "free" text replaces the clock.
    const Slot* const slot = GetItemData();
    if (!slot || slot->kind != Kind::Task) return;
    const auto task = User::UserTimedTaskManager().GetData(slot->id);
    const std::int64_t left = task ? UserTimedTaskManager::GetRemainedTime(task.get()) : 0;
    const bool isFree = left > 0 && UserTimedTaskManager::GetRemainedTime(task.get(), true) <= 0;
    lbl_Time->text = left < 1 ? ""
                     : isFree ? Util::Text("COMMON_UI_TEXT_ACCELERATOR_FREE")
                              : Util::TimeSpanToDigitalString(left, {.absolutely = true});
}

static const Named<GUI_MainTimedTaskMenuBar> s_named;

}  // namespace game
