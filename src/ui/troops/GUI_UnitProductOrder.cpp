// The order in GUI_UnitProductWindow: how many units, what they take, and the accelerators that are used with it.
#include <algorithm>

#include "core/FieldMove.h"
#include "core/scene/AnimatorExtension.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/items/AccelerationPlan.h"
#include "model/items/InventoryContainer.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourceBoxes.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "ui/base/GUI_AccelerationInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/sound/SoundManager.h"

namespace game {

// What the order takes

static Need NeedOfOrder(const ContentValue& cost) {
    const ObjID id(cost.ContentID, cost.Value);
    Need need{.id = id, .icon = id, .needed = cost.Value, .isCost = true};
    std::int64_t inBoxes = 0;
    if (cost.Category() == EnumCategory::Resource) {
        // A resource can also lie in unopened boxes, so its supply comes in two parts. For other
        // content inBoxes stays 0, and met and passes are then the same.
        const auto supply = Util::GetResourceSupply(static_cast<EnumResourcePoint>(cost.KIND()), cost.Value);
        need.held = supply.held;
        inBoxes = supply.inBoxes;
    } else {
        need.held = User::InventoryContainer().GetItemCount(cost.ContentID);
    }
    // Tells two degrees of enough apart: met looks at what is held, passes adds the boxes. For a
    // cost of 1000 with 700 held and 400 in boxes, met is false and passes is true, so the row
    // shows 1100 in orange and does not lead. With 200 in boxes the sum is 900, which turns red
    // and leads.
    need.met = need.held >= cost.Value;
    need.passes = need.held + inBoxes >= cost.Value;
    need.leads = !need.passes;
    const FONT_COLOR color = need.met ? FONT_COLOR::WHITE_2 : need.passes ? FONT_COLOR::ORANGE_1 : FONT_COLOR::RED_1;
    need.name = Util::MakeLabelColorBBCodeText(Util::MakeAmountString(need.held + inBoxes), color) + "/ " +
                Util::MakeAmountString(cost.Value);
    need.isPainted = true;
    return need;
}

void GUI_UnitProductWindow::OnCount(std::int64_t) {
    // Makes the order count as new, so that ShowButtons can show the box hint again. The argument
    // is ignored because Order() reads the count from the selector.
    m_hasHinted.reset();
    ShowOrder();
}
// Redraws what depends on the count. Changes of resources and items come here directly and not
// through OnCount, so they do not reset the box hint by themselves.
void GUI_UnitProductWindow::ShowOrder() {
    lblProductCount->text = std::to_string(count.Count()) + "/" + std::to_string(count.Most());
    ShowNeeds();
    ShowButtons();
    const std::uint64_t target = BuffContents::TargetID(EnumCategory::Unit, 0);
    const std::uint64_t price = BuffContents::EffectID(EnumBuffCategory::ConsumeResourceProduct, Units());
    const std::uint64_t time = BuffContents::EffectID(EnumBuffCategory::TimeProduct, Units());
    immediateDiscount->Show(target, price, time, "SPR_ACCELERATION_CASH");
    productDiscount->Show(target, price, time, "SPR_GUILD_FESTIVAL_MISSION_RESOURCE1");
}
void GUI_UnitProductWindow::ShowNeeds() {
    const UnitOrder order = Order();
    const auto* const row = order.Row();
    std::vector<Need> rows;
    // Requirements are listed only while they are unmet, and ahead of the costs, which are listed
    // in any case. If the kind has no row, there are no requirements to go through.
    for (const ObjID& requirement : row ? row->GetRequirements() : List<ObjID>()) {
        if (!Util::VerifyRequirement(requirement)) rows.push_back(NeedOf(requirement));
    }
    for (const ContentValue& cost : order.Costs()) rows.push_back(NeedOfOrder(cost));
    needs.wanted = order.Unit().ModValues(row ? row->GetTier() : 0, order.count);
    needs.Show(std::move(rows));
}

// Derives the state of each button from the order, the current production and the finished units.
// Tick calls it every half second, so whatever it does must bear being repeated without a visible
// restart.
void GUI_UnitProductWindow::ShowButtons() {
    const UnitOrder order = Order();
    const UnitOrder::Price price = order.PriceNow();
    const Task work = Work();
    // When the factory makes another kind, this is false although work is set. Then canOrder and
    // canBuy are both false too, and the buttons stay visible but cannot be used, except
    // btnProduct when finished units wait.
    const bool isBusyWithIt = work && work->WorkingKind == m_kind;
    const bool isSoldier = Units() == EnumCategory::Soldier;

    // An empty list means that the order opens no boxes, which needs no hint. A missing list
    // blocks the order itself, as canOrder shows.
    const bool usesBoxes = !work && price.acceptable && price.boxes && !price.boxes->empty();
    const bool canOrder = isBusyWithIt ? IsReady() : !work && price.acceptable && price.boxes;
    // Hidden while this unit is in production, and back once finished units wait, because the same
    // button then collects them.
    Show(btnProduct, !isBusyWithIt || IsReady());
    SetUsable(btnProduct, canOrder || IsReady());
    lblProduct->text = Util::Text(isSoldier ? "COMMON_UI_BUTTON_RECRUIT" : "COMMON_UI_BUTTON_CREATE");
    Show(lblProductRecuitTime, !isBusyWithIt);
    lblProductRecuitTime->text = Util::TimeSpanSecToDigitalString(order.Seconds(), {.absolutely = true});
    Util::LabelColorTo(lblProductRecuitTime, canOrder ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);

    const std::int64_t gold = PriceAtOnce();
    const bool canBuy = isBusyWithIt || (!work && price.acceptable);
    SetUsable(btnImmediateProduct, canBuy);
    lblImmediateProduct->text = Util::Text(isBusyWithIt ? "COMMON_UI_BUTTON_COMPLETE_BY_CASH"
                                           : isSoldier  ? "COMMON_UI_BUTTON_RECRUIT_BY_CASH"
                                                        : "COMMON_UI_BUTTON_CREATE_BY_CASH");
    lblImmediateProductPrice->text = std::to_string(gold);
    // Too little gold only turns the price red. The button stays usable, since OnClickImmediate
    // answers that case with a message that leads to the resource.
    const bool hasGold = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold);
    Util::LabelColorTo(lblImmediateProductPrice, !canBuy   ? FONT_COLOR::GRAY_1
                                                 : hasGold ? FONT_COLOR::WHITE_1
                                                           : FONT_COLOR::RED_1);

    Show(btnProductAcceleration, isBusyWithIt);
    if (work) {
        lblProductAccelerationTime->text = Util::GameTimeSpanToDigitalString(work->EndTime, {.absolutely = true});
    }
    const int row = m_sheetUnitList->GetSelectedItemIndex();
    const auto* const unit = m_sheetUnitList->GetItemData<UnitRow>(row);
    // Nothing can be counted without a selected row, for a locked unit, or while finished units
    // wait to be collected.
    const bool canCount = unit && !unit->lock && !IsReady();
    SetUsable(btnPlus, canCount && !work);
    SetUsable(btnMinus, canCount);

    // Goes on only when the answer differs from the last one, so that Tick does not restart the
    // five seconds of the hint. After OnCount the stored value is empty, which equals neither true
    // nor false, and the first call always passes.
    if (std::exchange(m_hasHinted, usesBoxes) == usesBoxes) return;
    m_hint.stop();
    // A stopped ShowBoxHint does not reach its own last line, so the tooltip has to be hidden
    // here.
    Show(m_goAutoResourceUse_Tooltip, false);
    if (usesBoxes) m_hint = run(ShowBoxHint());
}
Routine GUI_UnitProductWindow::ShowBoxHint() {  // tells that the order opens resource boxes
    // Players whose castle has reached this level get no hint. m_hasHinted is set all the same, so
    // the question is not raised again at each tick.
    if (User::CastleLevel() >= CLIENT_CONST_INFO::TOOLTIP_PASS_LEVEL) co_return;
    Show(m_goAutoResourceUse_Tooltip, true);
    co_await seconds(5);
    Show(m_goAutoResourceUse_Tooltip, false);
}
// The price to finish the current production if it makes this unit, otherwise that of the order.
std::int64_t GUI_UnitProductWindow::PriceAtOnce() const {
    const Task work = Work();
    // Work on another kind has no part in the price: the label then shows what the order for the
    // selected unit would cost.
    if (!work || work->WorkingKind != m_kind) return Order().PriceNow().gold;
    // The time left is in milliseconds and is cut down to whole seconds, so 90500 is priced as 90
    // seconds.
    return Util::TimeToGold(UserTimedTaskManager::GetRemainedTime(work.get()) / 1000);
}

// Ordering

void GUI_UnitProductWindow::TellThereIsNoRoom() {
    const UnitRoom room = UnitOrder::RoomOf(m_factory);
    const std::string_view key = Units() == EnumCategory::Soldier   ? "BASE_UI_BARRACK_DETAIL_DESC_42"
                                 : Units() == EnumCategory::Vehicle ? "BASE_UI_VEHICLE_FACTORY_DETAIL_DESC_30"
                                                                    : "BASE_UI_AIRCRAFT_FACTORY_DETAIL_DESC_30";
    const std::string text = Util::TextFormat(key, Util::MakeAmountString(room.owned, {.fullset = true}),
                                              Util::MakeAmountString(room.capacity, {.fullset = true}));
    // Copies the storage building, because room is gone by the time the player answers. Yes leads
    // to that building and closes this window; any other answer leaves everything as it is.
    const auto answered = [this, storage = room.storage](const MessageBox::Feedback& answer) {
        if (!answer.Yes()) return;
        Util::ShowAtHome(BuildingContainer::IDOf(storage));
        Close();
    };
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), text, {*this, answered},
                     {Util::Text("BASE_UI_COMMON_UPGRADE"), Util::Text("UI_COMMON_CONFIRM_CANCEL")});
}

// One button serves three states, and the order of the checks decides between them: finished units
// are collected, a running production opens the acceleration popup, and an idle factory takes the
// order. Room is checked ahead of all three, so it also holds back the collecting.
void GUI_UnitProductWindow::OnClickProduct() {
    const UnitOrder order = Order();
    if (!order.HasRoom()) return TellThereIsNoRoom();
    if (IsReady()) {
        AskOnce<proto::GS_BUILDING_ASSIGN_ACK>(SendHandle::SendGS_BUILDING_ASSIGN_REQ, m_factory,
                                               static_cast<std::int32_t>(m_factory));
        return;
    }
    if (const Task work = Work()) return void(GUI_TimedTaskAccelerationPopup::DoOpenByCondition(work->MyObjID));
    const UnitOrder::Price price = order.PriceNow();
    // The same conditions that make the button usable for an idle factory are tested again, since
    // ShowButtons may have last run up to half a second ago.
    if (!order.Row() || !price.acceptable || !price.boxes) return;
    const auto building = User::BuildingContainer().FindBuilding(m_factory);
    if (const auto* const look = building ? building->GetDefaultQDT() : nullptr) {
        SoundManager::Play_SFX(look->EffectSound);
    }
    // Saved before either way of ordering, so that the next opening selects this unit.
    RememberKind(m_kind);
    // This path leaves the window open, while the plain order below goes back when AskOnce returns
    // true.
    if (m_usesAccelerators) return ProductWithAccelerators(*price.boxes);
    const bool hasLeft = AskOnce<proto::GS_BUILDING_PRODUCT_ACK>(SendHandle::SendGS_BUILDING_PRODUCT_REQ, m_factory,
                                                                 Units(), static_cast<std::int32_t>(m_kind),
                                                                 static_cast<std::int32_t>(order.count), *price.boxes);
    if (hasLeft) OnGoBackFromTitleMenu();
}

// Finishes the current production or makes the units at once, both for gold. Room and gold are
// checked first, and then small prices are paid directly while larger ones need a yes.
void GUI_UnitProductWindow::OnClickImmediate() {
    const std::int64_t gold = PriceAtOnce();
    if (!Order().HasRoom()) return TellThereIsNoRoom();
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold)) {
        return MessageBox::ShowGotoResourceRequirement<GUI_UnitProductWindow>(EnumResourcePoint::Gold, WayBack());
    }
    if (IsReady()) return;
    const Task work = Work();
    // 0 stands for an idle factory, and BuyNow uses it to tell the two purchases apart.
    const std::int64_t task = work ? work->MyObjID : 0;
    // A price equal to the limit is already asked about. The task, the order and the gold are
    // handed over as they are now, so that the answer applies to what the player saw.
    if (gold < COMMON_CONST_INFO::OPEN_GOLD_POPUP_USE_VALUE) return BuyNow(task, Order(), gold);
    AskToPay(PaidWith::Gold, Util::TextFormat("COMMON_UI_BUTTON_GOLD_BUNDLE_SPEED_UP_DESC", gold),
             &GUI_UnitProductWindow::BuyNow, task, Order(), gold);
}
// Finishes this task, or makes these units if it is 0, but only while the factory still does what it did when the
// player was asked.
void GUI_UnitProductWindow::BuyNow(std::int64_t task, UnitOrder order, std::int64_t gold) {
    const Task work = Work();
    // If production started or ended while the question was open, the ids differ and nothing is
    // bought. For example, a question asked with 0 is dropped once a task is running.
    if (task != (work ? work->MyObjID : 0)) return;
    if (work) {
        AskOnce<proto::GS_TIMEDTASK_FINISH_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_REQ, task);
        return;
    }
    // A price that has fallen is fine: after a yes to 500, an order that now costs 480 is sent,
    // while one at 520 starts over.
    if (order.PriceNow().gold > gold) return OnClickImmediate();  // asks with the new price
    // Takes the kind from the agreed order and not from m_kind, because another unit may have been
    // selected in the meantime.
    RememberKind(order.kind);
    AskOnce<proto::GS_BUILDING_PRODUCT_ASSIGN_ACK>(SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_REQ, m_factory, Units(),
                                                   static_cast<std::int32_t>(order.kind),
                                                   static_cast<std::int32_t>(order.count));
}

// Accelerators

static AccelerationPlan PlanFor(std::int64_t seconds) {
    return PlanAcceleration(EnumAcceleration::Product, seconds);
}
bool GUI_UnitProductWindow::CanAccelerate(std::int64_t ordered) const {
    const std::int64_t seconds = UnitOrder{m_factory, m_kind, ordered}.Seconds();
    // The plan has to cover the whole time: 3500 seconds of accelerators do not do for an order of
    // 3600. An order that takes no time has nothing to accelerate and gives false.
    return seconds > 0 && PlanFor(seconds).Seconds() >= seconds;
}
// Changes the switch together with its check mark and effect. OnOpened sets the field without this
// method, and OnRefreshed then calls it to draw the result.
void GUI_UnitProductWindow::SetAutoAcceleration(bool on) {
    m_usesAccelerators = on;
    Show(m_goAutoAccelerationCheck, on);
    m_toggleEffect.stop();
    m_toggleEffect = run(PlayToggleEffect());
}
Routine GUI_UnitProductWindow::PlayToggleEffect() {
    if (m_usesAccelerators) {
        m_aniEffect->reset();  // starts again, not at the end of the clip that played last
    } else if (m_aniEffect->active()) {
        // The closing clip is played only if the effect is visible. A switch that is already off
        // therefore stays quiet when the window opens.
        co_await Play(m_aniEffect, "fx_ui_use_automatic_acceleration_end");
    }
    Show(m_aniEffect, m_usesAccelerators);
}
// Switches accelerators off unless the order is full and they can finish it.
void GUI_UnitProductWindow::KeepAutoAcceleration() {
    if (!m_usesAccelerators) return;
    const UnitOrder order = Order();
    // Looks at the largest possible order and not at the chosen count. If the level allows 100
    // units and only 80 are possible, the switch goes off even when 50 are chosen.
    const std::int64_t possible = order.MostPossible();
    if (possible < order.MostByLevel() || !order.HasRoom() || !CanAccelerate(possible)) SetAutoAcceleration(false);
}

// Turns the switch over if nothing speaks against it. Otherwise it is switched off, whatever it
// was, and the player is told why.
void GUI_UnitProductWindow::OnClickAutoAcceleration() {
    const UnitOrder order = Order();
    if (!order.Row()) return;
    std::string refusal;
    // A fuller order and more room matter only before production starts. With work under way, just
    // the accelerators are checked.
    if (!Work()) {
        if (order.MostPossible() != order.MostByLevel()) {
            refusal = Util::Text("COMMON_UI_BUTTON_UNIT_BUNDLE_SPEED_UP_03");
        }
        if (!order.HasRoom()) {
            const eBuildingKind storage =
                Units() == EnumCategory::Soldier ? m_factory : UnitOrder::RoomOf(m_factory).storage;
            refusal = Util::TextFormat("COMMON_UI_BUTTON_UNIT_BUNDLE_SPEED_UP_04",
                                       Util::GetNameFrom(EnumCategory::Building, storage));
        }
    }
    // Each later check replaces the text of an earlier one, so missing accelerators are reported
    // before lack of room, and that before an order that is not full.
    if (!CanAccelerate(order.count)) refusal = Util::Text("COMMON_UI_BUTTON_UNIT_BUNDLE_SPEED_UP_02");
    if (refusal.empty()) return SetAutoAcceleration(!m_usesAccelerators);
    SetAutoAcceleration(false);
    TellOfAcceleration(refusal);
}
void GUI_UnitProductWindow::TellOfAcceleration(const std::string& text) {
    if (User::CastleLevel() >= CLIENT_CONST_INFO::TOOLTIP_PASS_LEVEL) return;
    m_lblAutoAccelerationInfo->text = text;
    Show(m_goAutoAcceleration, true);
    // Stops the earlier countdown, which would otherwise hide the new text before its own five
    // seconds are over.
    m_tip.stop();
    m_tip = run(HideTip());
}
Routine GUI_UnitProductWindow::HideTip() {
    co_await seconds(5);
    Show(m_goAutoAcceleration, false);
}

// Plans the accelerators for the order, then passes up to two questions before sending: the list
// of accelerators, unless the player has turned it off, and a warning about wasted time.
void GUI_UnitProductWindow::ProductWithAccelerators(const std::vector<ObjID>& boxes) {
    const UnitOrder order = Order();
    const std::int64_t needed = order.Seconds();
    const AccelerationPlan plan = PlanFor(needed);
    // Captures copies of the order, boxes and items. The popups answer after this method has
    // returned, and the selection may have changed by then.
    const auto send = [this, order, boxes, items = plan.Items()] {
        AskOnce<proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK>(
            SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ, order.factory, order.Unit().Category(),
            static_cast<std::int32_t>(order.kind), static_cast<std::int32_t>(order.count), items, boxes);
    };
    const auto use = Callable<void()>(*this, [this, send, wasted = plan.Seconds() - needed] {
        // With a plan of 4000 seconds for an order of 3600, 400 are wasted. Up to the limit this
        // is accepted silently, and above it the player has to agree.
        if (wasted <= COMMON_CONST_INFO::ACCELERATOR_ALL_OVER_TIME) return send();
        MessageBox::Show(Util::Text("UI_COMMON_NOTICE"),
                         Util::TextFormat("COMMON_UI_BUTTON_WORK_BUNDLE_SPEED_UP_03",
                                          Util::TimeSpanSecToDigitalString(wasted, {.absolutely = true})),
                         MessageBox::OkCancel, {*this, [send](const MessageBox::Feedback& answer) {
                                                    if (answer.Yes()) send();
                                                }});
    });
    if (LocalData::NotUse_AccelerationList) return use();
    Open<GUI_AccelerationInfoPopup>({.plan = plan, .onUse = use});
}

void GUI_UnitProductWindow::OnClickAcceleration() {
    const Task work = Work();
    if (!work) return;
    // Keeps the id and not the task, since the callbacks below run later.
    const std::int64_t task = work->MyObjID;
    const auto choose = [task] { GUI_TimedTaskAccelerationPopup::DoOpenByCondition(task); };
    if (!m_usesAccelerators) return choose();
    // Rounds up to whole seconds, unlike PriceAtOnce: 1500 milliseconds become 2 seconds, because
    // a plan for 1 would leave the rest of the time uncovered.
    const AccelerationPlan plan = PlanFor((UserTimedTaskManager::GetRemainedTime(work.get(), true) + 999) / 1000);
    const auto use = [=] { GUI_TimedTaskAccelerationPopup::SendPacket_AllAcceleration(task, plan, true, choose); };
    if (LocalData::NotUse_AccelerationList) return use();
    Open<GUI_AccelerationInfoPopup>({.plan = plan, .onUse = use});
}

void GUI_UnitProductWindow::OnMade(const proto::GS_BUILDING_PRODUCT_ASSIGN_ACK&) {
    // Stops a clip that is still playing, whose last line would otherwise hide the effect in the
    // middle of the new one.
    m_modelEffect.stop();
    m_modelEffect = run(PlayModelEffect());
}
void GUI_UnitProductWindow::OnMadeFaster(const proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK&) {
    m_modelEffect.stop();
    m_modelEffect = run(PlayModelEffect());
}
Routine GUI_UnitProductWindow::PlayModelEffect() {
    Show(m_aniEffect_Model, true);
    co_await Play(m_aniEffect_Model, "fx_ui_use_automatic_acceleration2");
    Show(m_aniEffect_Model, false);
}

}  // namespace game
