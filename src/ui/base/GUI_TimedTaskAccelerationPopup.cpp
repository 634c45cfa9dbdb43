/*
 * Lets the player shorten a timed task with accelerator items, gold, a bundle of items or an
 * advert. Rows builds the choices, ShowItems keeps the selection across redraws, and Propose and
 * FollowTime fit the count to the time left. The counter reports to OnCount, which redraws the
 * buttons. OnClickStart then leads to a finish request, to Spend, to UseAll or to OfferGold. The
 * task is looked up by its id whenever it is needed, so a task that has ended is noticed at once
 * and closes the popup. With m_isFake set, there is no task and the regular redraws are off.
 */
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/UnitOrder.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "requests/Events.h"
#include "requests/FunnelLog.h"
#include "ui/base/GUI_AccelerationInfoPopup.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/controls/ResourceLack.h"
#include "ui/controls/UIEffect.h"
#include "ui/messages/ToastMessage.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {

using Type = GUI_TimedTaskAccelerationPopup::ItemData::Type;
using TaskPtr = Ptr<const UserTimedTaskObj>;

// A task that is over counts as missing, even while the container still has it. Callers therefore
// need just one null check.
static TaskPtr FindTask(std::int64_t id) {
    const auto task = User::UserTimedTaskManager().GetData(id);
    return task && !task->IsOver ? task : nullptr;
}
// Rounds milliseconds up to whole seconds, so a task that still runs never shows 0: 1 ms gives 1,
// 1500 ms gives (1500 + 999) / 1000 = 2, and 0 stays 0.
static std::int64_t SecondsLeftOf(const UserTimedTaskObj* task) {
    return (UserTimedTaskManager::GetRemainedTime(task, true) + 999) / 1000;
}
// Asks the container directly, not FindTask, to tell a task that is over but still stored from one
// that is not there at all.
static void ToastOver(std::int64_t task) {
    ToastMessage::ShowFirst(Util::Text(User::UserTimedTaskManager().GetData(task)
                                           ? "COMMON_UI_ERROR_ACCELERATOR_CANNOT_USE_MORE_AVAILABLE"
                                           : "COMMON_UI_ERROR_ACCELERATOR_CANNOT_FIND_TARGET"));
}

// Opens the popup only while the task has time left. Otherwise it tells the player why, closes a
// popup that may still be open, and returns false.
bool GUI_TimedTaskAccelerationPopup::DoOpenByCondition(std::int64_t timedTaskID) {
    const TaskPtr task = FindTask(timedTaskID);
    if (UserTimedTaskManager::GetRemainedTime(task.get(), true) > 0) {
        Open<GUI_TimedTaskAccelerationPopup>({.timedTaskID = timedTaskID});
        return true;
    }
    ToastOver(timedTaskID);
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_TimedTaskAccelerationPopup>();
    return false;
}

void GUI_TimedTaskAccelerationPopup::OnBuilt() {
    using Me = GUI_TimedTaskAccelerationPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForAdverts);
    Draws(&Me::ShowAll);
    SetCaption(Util::Text("COMMON_UI_POPUP_TITLE_ACCELERATOR"));
    m_sheetItem->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_sheetItem, eSheetEvent::ItemSelected, &Me::OnSelect);
    BindControlEvent(m_btnAcceleration, &Me::OnClickStart);
    m_btnAdView.Bind(this, &Me::OnClickAdvert);
    RefreshOn({ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE}, &Me::ShowAll);
    count.Bind(this, &Me::OnCount);
    ReceiveGameEvent(&Me::OnTaskChanged);
    ReceivePacket(&Me::OnAccelerated);
}

// Without this, ShowItems would look for the selection made for an earlier task, and on not
// finding it would treat that item as used up.
void GUI_TimedTaskAccelerationPopup::Begin() {
    m_selected.reset();
    m_chosenCount = 0;
    m_sheetItem->ClearAllItems();  // also drops the selected row
}
void GUI_TimedTaskAccelerationPopup::OnOpened(const Param& param) {
    const PARAM_FAKE* const fake = param.As<PARAM_FAKE>();
    // The type of the parameter decides the mode. ShowAll, OnLoop, OnTaskChanged and AskForAdverts
    // check the flag, so that they don't draw over what ShowFake has put there.
    m_isFake = fake != nullptr;
    if (fake) ShowFake(*fake);
}
void GUI_TimedTaskAccelerationPopup::AskForAdverts() {
    if (!m_isFake && User::AdHistoryContainer().IsOfEarlierDay())
        AskOnce<proto::GS_ADVERTISE_REFRESH_ACK>(SendHandle::SendGS_ADVERTISE_REFRESH_REQ);
}
void GUI_TimedTaskAccelerationPopup::ShowAll() {
    if (m_isFake) return;
    ShowItems();
    ShowTask();
}
void GUI_TimedTaskAccelerationPopup::OnLoop() {
    if (m_isFake) return;
    const std::int64_t left = SecondsLeft();
    // The counter and the rows depend on whole seconds, so they are adjusted only when that number
    // changes. The texts and progress bars follow in every loop.
    if (std::exchange(m_secondsLeft, left) != left) FollowTime();
    ShowTask();
}
void GUI_TimedTaskAccelerationPopup::OnClosed(bool) {
    if (m_effect) m_effect->setActive(false);
}

TaskPtr GUI_TimedTaskAccelerationPopup::Task() const {
    return FindTask(m_param.timedTaskID);
}
EnumAcceleration GUI_TimedTaskAccelerationPopup::Group() const {
    const auto task = Task();
    return task ? GetAccelerationGroup(task->Acceleration) : EnumAcceleration::None;
}
std::int64_t GUI_TimedTaskAccelerationPopup::SecondsLeft() const {
    return SecondsLeftOf(Task().get());
}
// Time that is worth less than one gold costs nothing. OnClickStart checks this first, so that no
// item is spent on it.
bool GUI_TimedTaskAccelerationPopup::IsFree() const {
    return Util::TimeToGold(SecondsLeft()) < 1;
}

// What the player can spend

static std::optional<GUI_TimedTaskAccelerationPopup::ItemData> GoldRow() {
    // One gold is treated like one item: the seconds it saves come from the table row of its item
    // kind, and the count of the row is the player's gold. Without gold, or without a time in the
    // table, there is no row.
    const std::int64_t gold = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold);
    const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(COMMON_CONST_INFO::ACCELERATOR_GOLD_KIND);
    const std::int64_t seconds = row ? std::abs(ObjIDAnalyzer::FindValueInProperties(
                                           row->Properties, EnumCategory::Accelerator, EnumAcceleration::Common))
                                     : 0;
    if (gold < 1 || seconds < 1) return {};
    return GUI_TimedTaskAccelerationPopup::ItemData{.type = Type::Gold,
                                                    .id = ObjID(EnumCategory::Resource, EnumResourcePoint::Gold),
                                                    .isCommon = true,
                                                    .seconds = seconds,
                                                    .count = gold};
}

std::vector<GUI_TimedTaskAccelerationPopup::ItemData> GUI_TimedTaskAccelerationPopup::Rows() const {
    std::vector<ItemData> rows;
    const EnumAcceleration group = Group();
    for (const auto& item : User::InventoryContainer().GetAllAcceleration(group, true)) {
        if (item.Count() < 1) continue;
        // An item made for another group than the task's, yet usable for it, is marked as common,
        // which places it after the group's own items of the same type.
        rows.push_back({.id = item.ItemID,
                        .isCommon = item.AccelType != group,
                        .seconds = static_cast<std::int64_t>(item.TimeSec),
                        .count = item.Count()});
    }
    const std::int64_t left = SecondsLeft();
    const std::int64_t all = COMMON_CONST_INFO::ALL_ACCELERATOR_KIND;
    const AccelerationPlan plan = PlanAcceleration(group, left);
    // The bundle is offered only if it can finish the task. With 600 seconds left, a plan of 900
    // seconds adds the row and one of 500 doesn't. Its count is 1 because the plan is spent as a
    // whole.
    if (left > 0 && plan.Seconds() >= left && COMMON_ITEM_INFO::Instance().GetTABLE(all)) {
        rows.push_back(
            {.type = Type::All, .id = ObjID(EnumCategory::Item, all), .seconds = plan.Seconds(), .count = 1});
    }
    if (const auto gold = GoldRow()) rows.push_back(*gold);
    // Sorts by type, then the group's own items before common ones, then short times before long
    // ones. The kind settles ties, so the order stays the same from one redraw to the next.
    std::ranges::stable_sort(
        rows, {}, [](const ItemData& row) { return std::tuple(row.type, row.isCommon, row.seconds, row.id.KIND()); });
    return rows;
}

void GUI_TimedTaskAccelerationPopup::ShowItems() {
    // Rows are matched by type and content, not by count or seconds, so an item stays selected
    // after some of it has been spent.
    const auto same = [](const ItemData& row) { return std::pair(row.type, row.id.ContentID()); };
    m_sheetItem->ShowItems<Block>(Rows(), same);
    const int chosen = m_selected ? m_sheetItem->FindItemIndexByData<ItemData>(
                                        [&](const auto& row) { return same(row) == same(*m_selected); })
                                  : -1;
    if (chosen >= 0) {
        // The copy is renewed because the count, or the seconds of the bundle, may have changed
        // since the selection.
        m_selected = *m_sheetItem->GetItemData<ItemData>(chosen);
        return Propose();
    }
    // If the selected item is used up, the player's next tap may still be meant for it. So it must spend neither all
    // the others nor much gold.
    const bool isUsedUp = m_selected.has_value();
    const auto* const first = m_sheetItem->GetItemData<ItemData>(0);
    const bool skipsAll = isUsedUp && first && first->type == Type::All && m_sheetItem->ItemCount() > 1;
    m_selected.reset();
    // The flag serves as the index: 0 is the first row, 1 the one after the bundle. If no row can
    // be selected, Propose still has to run to bring the counter in line with an empty selection.
    if (!m_sheetItem->SelectItemAt(skipsAll)) return Propose();
    // Propose would suggest as much gold as the whole task needs. Starting at 1 makes a hasty tap
    // cost little.
    if (isUsedUp && m_selected && m_selected->type == Type::Gold) count.Select(1);
}
void GUI_TimedTaskAccelerationPopup::OnSelect(ItemData& item) {
    m_selected = item;
    m_chosenCount = 0;
    Propose();
}

// The largest count that makes sense: the time left divided by the item's seconds, rounded up, but
// no more than the player has. With 3500 seconds left and 1000 per item, 4 are needed; a player
// with 3 gets 3. An item without seconds gives 0, which also avoids dividing by zero.
std::int64_t GUI_TimedTaskAccelerationPopup::Useful() const {
    if (!m_selected || m_selected->seconds < 1) return 0;
    if (m_selected->type == Type::All) return 1;
    return std::min((SecondsLeft() + m_selected->seconds - 1) / m_selected->seconds, m_selected->count);
}
// Proposes as many items as the task needs, or one fewer if a smaller item can finish the rest.
void GUI_TimedTaskAccelerationPopup::Propose() {
    const std::int64_t most = Useful();
    std::int64_t proposed = most;
    if (m_selected && m_selected->type != Type::All) {
        const std::int64_t left = SecondsLeft(), each = m_selected->seconds;
        const bool hasSmaller = std::ranges::any_of(m_sheetItem->GetAllItemDatas<ItemData>(), [&](const auto* row) {
            return row->type == Type::All || (row->type == Type::Item && row->seconds < each);
        });
        // With 5000 seconds left and items of 3600, most is 2, and 7200 seconds would be too much.
        // If a smaller item or the bundle is there, 1 is proposed and the rest is left to that.
        // Gold is not reduced this way.
        const bool isTooMuch = left < most * each;
        if (m_selected->type == Type::Item && hasSmaller && isTooMuch && most > 1) proposed = most - 1;
        // A count the player has chosen goes before the proposal, as long as the task can still
        // use that many.
        if (m_chosenCount > 0 && m_chosenCount <= most) proposed = m_chosenCount;
    }
    Show(m_goSliderGroup, !m_selected || m_selected->type != Type::All);
    // The counter reports to OnCount, which writes m_chosenCount for changes made by code as well.
    // So the value is kept here and put back after the calls.
    const std::int64_t chosen = m_chosenCount;
    count.SetRange(1, most);
    count.Select(proposed);
    m_chosenCount = chosen;  // the player hasn't chosen what is only proposed
}
// While the player thinks, the task goes on, and needs fewer items.
void GUI_TimedTaskAccelerationPopup::FollowTime() {
    if (!Task()) return;
    // The bundle's plan depends on the time left, so its row has to be built again. For a single
    // item only the upper end of the counter moves, and the list stays untouched.
    if (!m_selected || m_selected->type == Type::All) return ShowItems();
    // The limit moves only when a whole item becomes needless: with items of 3600 seconds, 7201
    // seconds left need 3 and 7200 need 2.
    if (Useful() == count.Most()) return;
    const std::int64_t chosen = m_chosenCount;
    count.SetRange(1, Useful());
    m_chosenCount = chosen;
}
// Runs for the player's changes and for those made by code; Propose and FollowTime restore
// m_chosenCount afterwards. A count below 1, as when nothing is useful, is shown as dashes.
void GUI_TimedTaskAccelerationPopup::OnCount(std::int64_t chosen) {
    m_chosenCount = chosen;
    m_lblItemCount->text = chosen < 1 ? "--" : std::to_string(chosen);
    m_lblAccelerationTime->text = Util::TimeSpanSecToDigitalString(m_selected ? chosen * m_selected->seconds : 0);
    ShowButtons();
}

void GUI_TimedTaskAccelerationPopup::Block::OnUpdatedBlock(const ItemData& item) {
    GUI_ItemSlot& slot = m_itemSlot->SLOT();
    slot.Make(item.id.ModValue1(item.count));
    if (item.type == Type::All) {
        // The count of this row is a fixed 1 and says nothing about how many items will be spent,
        // so a text takes its place.
        slot.SetCount(false);
        slot.SetBuffText(true, "ALL");
    } else if (item.type == Type::Gold) {
        slot.SetCount(true, Util::MakeAmountString(item.count));
    }
    slot.SetCollider(false);  // the row takes the touches
    m_lblName->text = item.type == Type::Gold ? Util::Text("SHOP_GOLD_NAME") : Util::GetNameFrom(item.id);
    ShowSelected(IsSelected());
}
void GUI_TimedTaskAccelerationPopup::Block::ShowSelected(bool selected) {
    m_itemSlot->SLOT().SetSelected(selected);
    Show(m_lblName, selected);
}

// The task's progress

void GUI_TimedTaskAccelerationPopup::ShowTask() {
    const auto task = Task();
    // This also runs from OnLoop, so the popup closes when the task ends by itself, even if no
    // event reports it.
    if (!task) return Close();
    m_lblRemainedTime->text =
        Util::TimeSpanSecToDigitalString(UserTimedTaskManager::GetRemainedTime(task.get()) / 1000);
    const std::string bonus = Util::BuffValueToString(UserTimedTaskManager::GetBonusTime(*task), EnumBuffOperator::ADD,
                                                      {.positiveDirection = 0, .notationADD = EnumBuffNotation::Minute},
                                                      eBuffString::INVERSE);
    Show(m_lblBonusTime, !bonus.empty());
    m_lblBonusTime->text = Util::TextFormat("COMMON_POPUP_ACCELERATOR_FREETIME", bonus);

    const auto whole = static_cast<double>(task->Duration());
    const auto left = static_cast<double>(UserTimedTaskManager::GetRemainedTime(task.get(), true));
    // Turns remaining milliseconds into a share done. With 3600000 in all, 1800000 left and one
    // item of 600 seconds selected, the first bar stands at 0.5 and the second at 1 - 1200000 /
    // 3600000, about 0.67. A task without duration counts as done, which avoids dividing by zero.
    const auto done = [&](double rest) { return whole < 1 ? 1.f : static_cast<float>(1 - rest / whole); };
    const std::int64_t saved = m_selected ? m_selected->seconds * count.Count() * 1000 : 0;
    m_prgRemainedTime->value = done(left);
    m_prgAccelTime->value = done(left - static_cast<double>(saved));
    ShowButtons();
}
void GUI_TimedTaskAccelerationPopup::ShowButtons() {
    // Without a count the button still has a use: a free task is finished, and with an empty list
    // the click offers gold.
    SetUsable(m_btnAcceleration, count.Count() > 0 || IsFree() || m_sheetItem->Empty());
    m_lblAcceleration->text = Util::Text(SecondsLeft() > 0 ? "COMMON_ACCELERATOR_1_NAME" : "COMMON_UI_FREE");
    ShowAdvert();
}

// Watching an advert also shortens the task: a limited number of times a day, and with a pause in between.

static std::optional<DateTime> EndOfPause(EnumAcceleration root) {
    const auto& history = User::AdHistoryContainer();
    std::int64_t last = 0;
    for (const auto& [id, advert] : history.Repository()) {
        const bool isSame =
            advert->Type == EnumAdvertiseType::Accelerator && advert->AdvertiseKind == static_cast<std::int64_t>(root);
        if (isSame) last = std::max(last, advert->EndTime);
    }
    if (last == 0 || history.bIsRemoveCooltime) return {};
    const DateTime end = Util::ConvertUTCSecondsToDateTime(last + COMMON_ADVERTISE_INFO::AD_ACCEL_TYPE_VIEW_COOL_TIME);
    return Util::IsTimeExpired(end) ? std::nullopt : std::optional(end);
}
static std::string AdvertToolTip(EnumAcceleration root) {
    const ObjID reward = AdHistoryContainer::GetCurAdvertiseReward(EnumAdvertiseType::Accelerator);
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()));
    // The table value may be negative, so its size is taken; -1800 seconds become 30 minutes.
    // Seconds beyond a whole minute are dropped.
    const std::int64_t minutes = item ? std::abs(ObjIDAnalyzer::FindValueInProperties(
                                            item->Properties, EnumCategory::Accelerator, EnumAcceleration::Common)) /
                                            60
                                      : 0;
    const std::string_view key = root == EnumAcceleration::Learn     ? "COMMON_UI_ADVERTISING_RESEARCH_TIME_REDUCTION"
                                 : root == EnumAcceleration::Product ? "COMMON_UI_ADVERTISING_CREATE_TIME_REDUCTION"
                                 : root == EnumAcceleration::Upgrade ? "COMMON_UI_ADVERTISING_BUILD_TIME_REDUCTION"
                                                                     : "";
    const std::string brings =
        key.empty() ? "" : Util::MakeLabelColorBBCodeText(Util::TextFormat(key, minutes), FONT_COLOR::TOOLTIP_GREEN_1);
    return brings + "\n" + Util::TextFormat("COMMON_UI_RESET_TIME", Util::DigitalStringRemainTimeToTomorrow());
}

void GUI_TimedTaskAccelerationPopup::ShowAdvert() {
    const auto task = Task();
    Show(m_goAdToolTip, task != nullptr);
    if (!task) return m_btnAdView.SetUsable(false);
    const auto& history = User::AdHistoryContainer();
    const EnumAcceleration root = UserTimedTaskManager::ConvertRootAccel(task->Acceleration);
    const bool isUsedUp = history.IsCompleteAccelReward(root);
    const auto pause = EndOfPause(root);
    m_btnAdView.SetUsable(!isUsedUp && !pause);
    // Has to come after SetUsable, because the effect follows the state that the button has just
    // been given.
    Show(m_goAdEffect, m_btnAdView->isEnabled());
    const std::string watch = Util::Text("COMMON_UI_BUTTON_WORK_ADVERTISING") + "\n";
    // The countdown is shown only if another advert is possible after the pause. Once the day's
    // limit is reached, waiting for its end would not help, so the count stands there instead.
    m_lblAdViewButton->text =
        watch + (pause && !isUsedUp ? Util::RealTimeSpanToDigitalString(*pause)
                                    : "(" + std::to_string(history.GetCompleteAccelReward(root)) + "/" +
                                          std::to_string(AdHistoryContainer::GetAccelLimitCount(root)) + ")");
    m_lblAdToolTip->text = AdvertToolTip(root);
}
void GUI_TimedTaskAccelerationPopup::OnClickAdvert() {
    const auto task = Task();
    if (!task) {
        ToastOver(m_param.timedTaskID);
        return Close();
    }
    const auto* const row = COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(EnumAdvertiseType::Accelerator);
    // The conditions are checked again at the click, since the task, the limit and the pause may
    // have changed since the button was drawn.
    if (!row || !Util::VerifyRequirements(row->Requirements)) return;
    const EnumAcceleration root = UserTimedTaskManager::ConvertRootAccel(task->Acceleration);
    if (User::AdHistoryContainer().IsCompleteAccelReward(root)) {
        return void(ToastMessage::ShowFirst(Util::Text("E_ADTIMEDTASK_ALREADY_USE")));
    }
    if (EndOfPause(root)) return;
    // The function takes copies of the ids and neither the popup nor the task, so a step that is
    // reported later doesn't depend on either of them.
    m_btnAdView.Watch([root, target = task->TargetObjID, id = task->MyObjID](std::int32_t step) {
        return SendHandle::SendGS_ADVERTISE_ACCEL_REWARD_REQ(step, static_cast<std::int64_t>(root),
                                                             static_cast<std::int64_t>(target.ContentID()), id,
                                                             enumAdViewType::ADXType);
    });
}

// Fills the popup without a task: gold and the given item, if that is an accelerator, with fixed
// texts for count and time. No row is selected here and nothing is asked of the server.
void GUI_TimedTaskAccelerationPopup::ShowFake(const PARAM_FAKE& fake) {
    std::vector<ItemData> rows;
    if (const auto gold = GoldRow()) rows.push_back(*gold);
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(fake.ItemID.KIND()));
    if (item && item->Type == EnumItemType::ACCELERATOR) {
        const std::int64_t seconds = std::abs(ObjIDAnalyzer::FindValueInProperties(
            item->Properties, EnumCategory::Accelerator, EnumAcceleration::Common));
        rows.push_back({.id = fake.ItemID, .isCommon = true, .seconds = seconds, .count = fake.count});
    }
    m_sheetItem->SetItems<Block>(std::move(rows));
    m_lblItemCount->text = "1";
    m_lblRemainedTime->text = Util::TimeSpanSecToDigitalString(static_cast<std::int64_t>(fake.fFakeTime));
}

void GUI_TimedTaskAccelerationPopup::OnTaskChanged(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    // The event comes for other tasks, too, so it is filtered by id. If this one can no longer be
    // found or is over, there is nothing left to accelerate.
    if (m_isFake || changed.timedTaskID != m_param.timedTaskID) return;
    if (!Task()) return Close();
    ShowItems();
    ShowTask();
}
void GUI_TimedTaskAccelerationPopup::OnAccelerated(const proto::GS_TIMEDTASK_ACCELERATION_ACK&) {
    // The effect is made at the first acceleration and then used again; OnClosed only switches it
    // off.
    if (!m_effect) m_effect = Util::UIEffectTo("FX_UI_ACCELBAR", m_goProgressEffectRoot);
    if (!m_effect) return;
    m_effect->setActive(false);  // restarts the effect
    m_effect->setActive(true);
}

// Spending

static void LogAcceleration(const UserTimedTaskObj& task) {
    // Only tasks of buildings are logged; for others the call does nothing.
    if (task.TargetCategory() != EnumCategory::Building) return;
    Util::SendFunnelLog(ObjID(EnumCategory::Accelerator, task.Acceleration, task.WorkingKind));
}

void GUI_TimedTaskAccelerationPopup::OnClickStart() {
    const auto task = Task();
    if (!task) {
        ToastOver(m_param.timedTaskID);
        return Close();
    }
    // Goes before the checks of items, so a free task can be finished with an empty list or no
    // selection. The popup isn't closed here: OnTaskChanged or ShowTask does that once the task is
    // over.
    if (IsFree()) {
        LogAcceleration(*task);
        return void(SendHandle::SendGS_TIMEDTASK_FINISH_REQ(task->MyObjID));
    }
    if (m_sheetItem->Empty()) return OfferGold();
    if (!m_selected) {
        return void(ToastMessage::ShowFirst(Util::Text("COMMON_UI_ERROR_ACCELERATOR_CANNOT_FIND_SELETED_ACCELERATOR")));
    }
    // Comes before the log entry because SendPacket_AllAcceleration writes its own; otherwise the
    // bundle would be logged twice.
    if (m_selected->type == Type::All) return UseAll();
    LogAcceleration(*task);
    Spend();
}
void GUI_TimedTaskAccelerationPopup::Spend() {
    // The task has gone on by itself since the count was chosen.
    const std::int64_t each = m_selected->seconds, needed = each > 0 ? (SecondsLeft() + each - 1) / each : 0;
    // The smallest of what the player has, what is chosen and what is still needed. With 7000
    // seconds left and 3600 per item, 2 are needed, so a chosen 3 sends only 2.
    const std::int64_t used = std::min({m_selected->count, count.Count(), needed});
    if (used < 1) {
        return void(ToastMessage::ShowFirst(Util::Text("COMMON_UI_ERROR_ACCELERATOR_NOT_ENOUGH_AMOUNT")));
    }
    // The request names items only, so gold has an item kind, too.
    const std::uint64_t kind = m_selected->type == Type::Gold
                                   ? static_cast<std::uint64_t>(COMMON_CONST_INFO::ACCELERATOR_GOLD_KIND)
                                   : m_selected->id.KIND();
    const bool hasLeft = AskOnce<proto::GS_TIMEDTASK_ACCELERATION_ACK>([&] {
        return SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(m_param.timedTaskID, kind, static_cast<std::int32_t>(used),
                                                             false);
    });
    // Keeps the amount sent as the player's choice, so Propose offers it again for the next use if
    // the task still needs that many.
    if (hasLeft) m_chosenCount = used;
}

void GUI_TimedTaskAccelerationPopup::UseAll() {
    // The plan is made anew for the present time, as the one behind the row may be older.
    const AccelerationPlan plan = PlanAcceleration(Group(), SecondsLeft());
    const std::int64_t task = m_param.timedTaskID;
    // Works on copies of the task's id and the plan, since the list popup may call it later. It
    // closes this popup only if the task has ended in the meantime.
    const auto use = [=] {
        if (!SendPacket_AllAcceleration(task, plan, true))
            GUIScene::Instance()->CloseDisplay<GUI_TimedTaskAccelerationPopup>();
    };
    if (LocalData::NotUse_AccelerationList) return use();
    Open<GUI_AccelerationInfoPopup>({.plan = plan, .onUse = use});
}
// Returns false only if the task is gone. True means that the call was dealt with, which includes
// running lack or merely asking the player, so it is no proof that anything was sent.
bool GUI_TimedTaskAccelerationPopup::SendPacket_AllAcceleration(std::int64_t timedTaskID, const AccelerationPlan& plan,
                                                                bool useComplete, const std::function<void()>& lack) {
    const auto task = FindTask(timedTaskID);
    if (!task) {
        ToastOver(timedTaskID);
        return false;
    }
    LogAcceleration(*task);
    const std::int64_t left = SecondsLeftOf(task.get()), wasted = plan.Seconds() - left;
    // Copies the plan, although it came in by reference: the answer to the message box may arrive
    // after this method has returned.
    const auto send = [=] { SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(timedTaskID, plan.Items(), useComplete); };
    // The order matters: a free task is finished without spending items, a plan that is too short
    // goes to lack if there is one, and only then is waste looked at. With 3600 seconds left and a
    // plan of 5400, 1800 are wasted, and the player is asked if that is above the limit.
    if (Util::TimeToGold(left) < 1) {
        SendHandle::SendGS_TIMEDTASK_FINISH_REQ(timedTaskID);
    } else if (wasted < 0 && lack) {
        lack();
    } else if (wasted > COMMON_CONST_INFO::ACCELERATOR_ALL_OVER_TIME) {
        MessageBox::Show(
            Util::Text("UI_COMMON_NOTICE"),
            Util::TextFormat("COMMON_UI_BUTTON_WORK_BUNDLE_SPEED_UP_03", Util::TimeSpanSecToDigitalString(wasted)),
            MessageBox::OkCancel, [=](const MessageBox::Feedback& answer) {
                if (answer.Yes()) send();
            });
    } else {
        send();
    }
    return true;
}

// For a player who has nothing to spend. From the shop, the way back leads to the laboratory, to the factory that
// produces the units, or to this popup.
void GUI_TimedTaskAccelerationPopup::OfferGold() {
    // The task is used without a null check, so callers have to make sure that it is still
    // running, as OnClickStart does.
    const auto task = Task();
    if (Group() == EnumAcceleration::Learn) {
        return MessageBox::ShowGotoResourceRequirement<GUI_TacticsLabTechTreeWindow>(
            EnumResourcePoint::Gold,
            GUI_TacticsLabTechTreeWindow::PARAM{.targetLabKind = task->WorkingKind, .timedTaskHeroAutoSelect = true});
    }
    const auto factory = static_cast<eBuildingKind>(task->TargetKind());
    // A production task whose building makes no units has no place in the unit window, so it comes
    // back to this popup like the remaining kinds of task.
    if (Group() != EnumAcceleration::Product || UnitOrder::UnitsOf(factory) == EnumCategory::NoneCategory) {
        return MessageBox::ShowGotoResourceRequirement<GUI_TimedTaskAccelerationPopup>(EnumResourcePoint::Gold,
                                                                                       m_param);
    }
    MessageBox::ShowGotoResourceRequirement<GUI_UnitProductWindow>(
        EnumResourcePoint::Gold,
        GUI_UnitProductWindow::PARAM{
            .buildingKind = factory, .selectItemKind = task->WorkingKind, .openAccelerationPopup = true});
}

static const Named<GUI_TimedTaskAccelerationPopup> s_named;

}  // namespace game
