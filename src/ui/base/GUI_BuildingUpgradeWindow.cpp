/*
 * Shows what the next step of a building needs, costs and brings, and orders it either with
 * resources and time or at once for gold. Building() and NextStep() look the data up afresh, and
 * PriceNow() computes the price from them, so display and clicks work from the current state.
 * Changed buildings, research or buffs redraw the window, while changed resources or items redraw
 * just the requirements and the price. Both buttons end in SendUpgradeBuilding, the upgrade button
 * after a check for a free builder unless the step is free. Once an upgrade is running, the window
 * gives way to the acceleration popup.
 */
#include "ui/base/GUI_BuildingUpgradeWindow.h"

#include <map>

#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleHelper.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "model/player/ItemUse.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourceBoxes.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/TaskSlots.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/NetGame.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "requests/FunnelLog.h"
#include "ui/base/GUI_ConstructionOverTimePopup.h"
#include "ui/base/GUI_ConstructionSlotPopup.h"
#include "ui/base/GUI_ConstructionStatusPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/base/NextUpgrade.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/controls/ResourceLack.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/TerritoryFocus.h"

namespace game {

using BuffContents::EffectID;
static constexpr std::uint64_t kPriceEffect = EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Building);
static constexpr std::uint64_t kTimeEffect = EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building);

// AskPrice and PriceNow both take their condition from here, so the listed prices and the total
// are worked out for the same kind and level.
static ObjID ConditionOf(const BuildingRow& row) {
    return BuffContents::TargetCondition(EnumCategory::Building, row.KIND, row.Level);
}

void GUI_BuildingUpgradeWindow::OnBuilt() {
    using Me = GUI_BuildingUpgradeWindow;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_LAB, ID::UPDATE_USER_BUFF});
    BindSheetEvent(m_sheetRequirements, eSheetEvent::ItemClicked, &Me::OnClickRequirement);
    BindControlEvent(m_btnCompleteNow, &Me::OnClickComplete);
    BindControlEvent(m_btnUpgrade, &Me::OnClickUpgrade);
    BindControlToOnPlaySfx(m_btnUpgrade, Defines::SFX_FIELD_CONSTRUCTION);
    RefreshOn({ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM}, &Me::ShowSupplies);
    RefreshOn({ID::DATA_BASE_INFO_USER_TIMEDTASK}, &Me::LeaveIfUnderWay);
}

void GUI_BuildingUpgradeWindow::OnOpened(const Param&) {
    // Forgetting the last position makes OnRefreshed move the camera again, even when the same
    // building is opened twice in a row.
    m_shown = 0;
    boxHint->Show({});
    // With an empty list, ShowRequirements takes the coming rows for another step and scrolls to
    // the first one that isn't met.
    m_sheetRequirements->ClearAllItems();
}
// The level rises only when an upgrade is over, so until then the window would offer the same step again.
void GUI_BuildingUpgradeWindow::LeaveIfUnderWay() {
    const auto building = Building();
    const auto upgrade = building ? Util::UpgradeOf(building->MyObjID) : nullptr;
    if (!upgrade || upgrade->FinishedByAccel()) return;  // one that is done at once is over in a moment
    // This window closes first, then the popup opens for the running task.
    Close();
    GUI_TimedTaskAccelerationPopup::DoOpenByCondition(upgrade->MyObjID);
}
void GUI_BuildingUpgradeWindow::OnRefreshed(const Param&, bool) {
    const auto building = Building();
    if (!building) return Close();
    LeaveIfUnderWay();
    // LeaveIfUnderWay may have closed the window, and then neither the title bar nor a popup may
    // be opened for it.
    if (!IsOpened()) return;
    // The camera moves only when the position differs from the one shown last, not on each refresh
    // of the same building.
    if (std::exchange(m_shown, m_param.buildingPosition) != m_param.buildingPosition) {
        Util::MovToTerritoryBuildingPosition(building->BuildingKind(), building->BuildingPosition());
        m_view.Enter(*this, building->MyObjID, "DM_Cam_Upgrade");
        // A player who has come from another window stays here when this one closes.
        if (HistoryManager::Instance().HasHistory()) m_view.StayAtBuilding();
    }
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .fullScreen = false, .baseParam = WayBack()});
    GUI_Utility::OpenProductGuideToolTip(*this, go_Tooltip_Pos,
                                         {.closeDisplays = {this}, .objIDs = {building->MyObjID}, .scale = Vec3(1.5f)});
    // The flag is cleared as it is read, so the popup opens once and not again with each refresh.
    if (std::exchange(m_param.isOpendOverTimePopup, false)) {
        Open<GUI_ConstructionOverTimePopup>({m_param.buildingPosition, PriceNow().baseSeconds});
    }
}
void GUI_BuildingUpgradeWindow::OnClosed(bool) {
    constexpr std::int64_t kFirstMission = 8031, kLeftAfterwards = 303'060;
    m_view.Leave(*this);
    GUI_Utility::CloseProductGuideToolTip();
    const auto mission = User::MissionContainer().GetMission(kFirstMission);
    // Sent only if the mission is known and is no longer in progress.
    if (mission && mission->State != EnumMissionState::MissionProcessing) Util::SendFunnelLog(kLeftAfterwards);
}

Ptr<const BuildingObj> GUI_BuildingUpgradeWindow::Building() const {
    return User::BuildingContainer().FindBuilding(m_param.buildingPosition);
}
// Null means that there is no building or no further step. ShowNextLevel takes it for the highest
// level, because ShowAll has already ruled out a missing building.
const BuildingRow* GUI_BuildingUpgradeWindow::NextStep() const {
    const auto building = Building();
    return building ? building->GetNextStepQDT() : nullptr;
}
std::string GUI_BuildingUpgradeWindow::BuildingNameTitle() const {
    const auto building = Building();
    return building ? Util::GetNameFrom(building->MyObjID) : std::string();
}
std::string GUI_BuildingUpgradeWindow::BuildingLevelTitle() const {
    const auto building = Building();
    return building ? std::to_string(building->BuildingLevel) : std::string();
}

void GUI_BuildingUpgradeWindow::ShowAll() {
    // ShowSubLevels and ShowNextLevel use the building without a check of their own and rely on
    // this one.
    if (!Building()) return;
    ShowSupplies();
    ShowSubLevels();
    ShowNextLevel();
    ShowDiscounts();
    GuideAnew();
    if (const auto* const bar = GuiScene()->GetDisplay<GUI_WindowTitleMenuBar>(); bar && bar->IsOpened()) {
        // An open title bar shows the building's level, which may just have changed, so it is
        // asked to refresh.
        Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .justRefresh = true});
    }
}

// What it takes

void GUI_BuildingUpgradeWindow::ShowSupplies() {
    ShowRequirements();
    ShowPrice();
}

static GUI_BuildingUpgradeWindow::Requirement AskBuilding(const ObjID& id) {
    const auto level = static_cast<int>(id.Value1());
    // The highest building of that kind counts, wherever it stands: if level 10 is needed and the
    // best one has 9, the row turns red.
    const bool ok = User::BuildingContainer().GetBuildingHighestLevel(static_cast<eBuildingKind>(id.KIND())) >= level;
    const std::string name = Util::GetNameFrom(id);
    return {id, ok ? name : Util::MakeLabelColorBBCodeText(name, FONT_COLOR::RED_1), level, ok};
}
static GUI_BuildingUpgradeWindow::Requirement AskResearch(const ObjID& id) {
    const Need need = NeedOf(id);
    return {id, need.met ? need.name : Util::MakeLabelColorBBCodeText(need.name, FONT_COLOR::RED_1),
            static_cast<int>(need.needed), need.met};
}
// The row reads "what the player has / price", where boxes that could be opened count as owned.
// With 300 held and 250 in boxes against a price of 500, it shows 550/ 500 in orange, which tells
// that boxes are needed. Red means that even the boxes don't suffice, and an amount that is
// covered without them keeps its normal colour.
static GUI_BuildingUpgradeWindow::Requirement AskPrice(const ObjID& id, const ObjID& condition) {
    std::int64_t price = id.Value1();
    Util::ResourceSupply supply;
    if (id.Category() == EnumCategory::Resource) {
        // Buffs lower or raise resource prices only; prices in items are taken as the table gives
        // them.
        price = BuffContents::Building.GetBuffedAssetConsumption(kPriceEffect, ContentValue(id), condition).Value;
        supply = Util::GetResourceSupply(static_cast<EnumResourcePoint>(id.KIND()), price);
    } else if (id.Category() == EnumCategory::Item) {
        supply.held = User::InventoryContainer().GetItemCount(id.ContentID());
    }
    std::string has = Util::MakeAmountString(supply.held + supply.inBoxes);
    if (supply.held < price) {
        has = Util::MakeLabelColorBBCodeText(has, supply.IsEnough(price) ? FONT_COLOR::ORANGE_1 : FONT_COLOR::RED_1);
    }
    return {id, has + "/ " + Util::MakeAmountString(price), 0, supply.IsEnough(price), price};
}

void GUI_BuildingUpgradeWindow::ShowRequirements() {
    std::vector<Requirement> rows;
    if (const BuildingRow* const step = NextStep()) {
        for (const auto& ids : {step->Requirements, step->Consumptions}) {
            for (const ObjID& id : ids) {
                // Empty ids and zero amounts ask for nothing. Skipping them also keeps level 0
                // free as the mark of a price row, which RequirementBlock relies on.
                if (id.IsEmpty() || id.Value1() == 0) continue;
                rows.push_back(id.Category() == EnumCategory::Building ? AskBuilding(id)
                               : id.Category() == EnumCategory::Lab    ? AskResearch(id)
                                                                       : AskPrice(id, ConditionOf(*step)));
            }
        }
    }
    // Rows are grouped by content; equal ones keep the table's order, with requirements ahead of
    // consumptions.
    std::ranges::stable_sort(rows, {}, [](const Requirement& row) { return row.id.ContentID(); });
    const auto shown = m_sheetRequirements->GetAllItemDatas<Requirement>();
    // Compared by id alone, so a changed stock or colour doesn't count as another step. This has
    // to happen before ShowItems, which replaces the rows that are compared here.
    const bool isOtherStep = !std::ranges::equal(
        shown, rows, {}, [](const Requirement* row) { return row->id; }, &Requirement::id);
    m_sheetRequirements->ShowItems<RequirementBlock>(std::move(rows), &Requirement::id);
    if (!isOtherStep) return;  // the list stays where the player has moved it
    const int lack = m_sheetRequirements->FindItemIndexByData<Requirement>([](const auto& row) { return !row.ok; });
    // FindItemIndexByData gives a negative index when nothing is lacking; std::max then turns it
    // into the top of the list.
    m_sheetRequirements->SetViewPositionToItemAt(std::max(lack, 0));
}
SceneObject* GUI_BuildingUpgradeWindow::GetRequirementFailObject() const {
    const int lack = m_sheetRequirements->FindItemIndexByData<Requirement>([](const auto& row) { return !row.ok; });
    // Null if all requirements are met.
    return lack < 0 ? nullptr : m_sheetRequirements->FindBlockGameObjectAt(lack);
}

void GUI_BuildingUpgradeWindow::OnClickRequirement(Requirement& requirement) {
    const ObjID id = requirement.id;
    const auto building = Building();
    // Only rows that lack something lead anywhere.
    if (requirement.ok || !building) return;
    if (id.Category() == EnumCategory::Building) {
        LeadToBuilding(requirement);
    } else if (id.Category() == EnumCategory::Lab) {
        // Puts this window on the history with the param it needs to come back to the same
        // building.
        HistoryManager::Instance().Push_History(PrefabID(), WayBack(), true);
        Util::GotoForRequirement(id);
    } else if (id.Category() == EnumCategory::Resource) {
        // The bag marks all that the next level lacks. It knows no prices of steps between two levels.
        const BuildingRow* const step = NextStep();
        const bool isLevel = step && step->SubLevel == COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL;
        // A step to a full level names the building and its present level, so that the whole cost
        // can be marked. A step between levels names just this resource, with the price from the
        // clicked row, buffs included.
        Util::GotoResourceRequirement(
            static_cast<EnumResourcePoint>(id.KIND()),
            isLevel ? ObjID(EnumCategory::Building, building->BuildingKind(), building->BuildingLevel, 1)
                    : ObjID(EnumCategory::Resource, id.KIND(), requirement.price),
            {{PrefabID(), WayBack()}});
    } else if (GUI_RewardGetInfoPopup::CanOpen(id.ContentID())) {
        Open<GUI_RewardGetInfoPopup>({.ContentID = id.ContentID(), .closeDisplays = {PrefabID()}});
    } else if (id.Category() == EnumCategory::Item) {
        // Reached only by items for which the popup above can't be opened.
        MessageBox::Show(Util::GetNameFrom(id), Util::Text("COMMON_ERROR_NOT_ENOUGH_ITEM"));
    }
}
// Three cases: a building that is ready for use is visited, with a way back to this window. One
// that exists but isn't ready just closes the window. If there is none, the camera goes to the
// first district whose list of buildings contains the kind.
void GUI_BuildingUpgradeWindow::LeadToBuilding(const Requirement& requirement) {
    const std::uint64_t kind = requirement.id.KIND();
    const auto needed = User::BuildingContainer().GetBuildingHighest(static_cast<eBuildingKind>(kind));
    if (needed && needed->BuildingStatus == eBuildingStatus::Enable) {
        HistoryManager::Instance().Push_History(PrefabID(), WayBack(), true);
        return Util::GotoForRequirement(requirement.id);
    }
    HistoryManager::Instance().ClearUIStack();
    // Must come before Close(), because OnClosed leaves the view.
    m_view.StayAtBuilding();
    Close();
    if (needed) return;
    for (const auto& district : COMMON_DISTRICT_INFO::Instance().GetDISTRICT()) {
        const bool hasIt =
            std::ranges::find(district.ConstructBuilding, kind, &ObjID::KIND) != district.ConstructBuilding.end();
        if (hasIt) return Util::MoveToTerritoryDistrictPosition(static_cast<int>(district.KIND), true);
    }
}

// What it costs

StepPrice GUI_BuildingUpgradeWindow::PriceNow() const {
    const BuildingRow* const step = NextStep();
    if (!step) return {};
    StepPrice price = PriceOf({EnumCategory::Building, step->Consumptions, step->Properties, ConditionOf(*step)});
    // PriceOf gets the consumptions but not the required buildings and research, so these are
    // checked here. Both have to hold before a button can be used.
    price.acceptable = price.acceptable && Util::VerifyRequirements(step->Requirements);
    return price;
}

void GUI_BuildingUpgradeWindow::ShowPrice() {
    const StepPrice price = PriceNow();
    // A step that costs no gold is left to the upgrade button, which passes it on to
    // OnClickComplete.
    SetUsable(m_btnCompleteNow, price.acceptable && price.gold > 0);
    m_lblCompleteGold->text =
        price.gold < 1 ? Util::Text("COMMON_UI_FREE_TIME") : Util::MakeAmountString(price.gold, {.fullset = true});
    // Too little gold only colours the price red. The button stays usable, since a click then
    // leads the player to where gold can be had.
    const bool canPay = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, price.gold);
    Util::LabelColorTo(m_lblCompleteGold, !price.acceptable ? FONT_COLOR::GRAY_1
                                          : canPay          ? FONT_COLOR::WHITE_1
                                                            : FONT_COLOR::RED_1);
    // This tests whether there is a list of boxes at all: an empty list means that none need
    // opening and still allows the upgrade.
    SetUsable(m_btnUpgrade, price.acceptable && price.boxes);
    // The label shows baseSeconds, while the caption of the button below depends on seconds, so a
    // time can stand beside a button that says "free".
    m_lblUpgradeTime->text = Util::TimeSpanSecToDigitalString(price.baseSeconds, {.absolutely = true});
    m_lblUpgradeBtn->text =
        Util::Text(price.seconds < 1 ? "COMMON_UI_TEXT_ACCELERATOR_FREE" : "COMMON_UI_BUTTON_UPGRADE");

    // An empty list clears the hint when the upgrade can't be ordered with resources.
    boxHint->Show(price.acceptable && price.boxes ? *price.boxes : std::vector<ObjID>());
}
// A guide that points at a button which can't be used begins from its start.
void GUI_BuildingUpgradeWindow::GuideAnew() {
    const auto* const guided = MissionGuideManager::CurrentStep();
    const bool isStuck = NextStep() && !PriceNow().acceptable;
    // A step that points at the back button can still be followed, so it is left alone.
    if (isStuck && guided && guided->type != MissionGuideStep::Type::BackButton) MissionGuideManager::ClearResetStep();
}

void GUI_BuildingUpgradeWindow::ShowDiscounts() {
    const std::uint64_t target = BuffContents::TargetID(EnumCategory::Building, 0);
    // Both marks look up the same effects and differ only in their sprite.
    immediateDiscount->Show(target, kPriceEffect, kTimeEffect, "SPR_ACCELERATION_CASH");
    upgradeDiscount->Show(target, kPriceEffect, kTimeEffect, "SPR_GUILD_FESTIVAL_MISSION_RESOURCE1");
}

// What it brings

void GUI_BuildingUpgradeWindow::ShowSubLevels() {
    const auto building = Building();
    const auto steps = COMMON_BUILDING_INFO::Instance().GetCollectTABLE(
        static_cast<std::int64_t>(building->BuildingKind()), building->BuildingLevel);
    std::vector<SubLevel> marks;
    for (int i = 0; i < static_cast<int>(steps.size()); ++i) {
        // With 5 steps and sublevel 2, steps 0 and 1 are achieved, 2 is current, and 3 and 4 are
        // still goals.
        marks.push_back(i < building->BuildingSubLevel    ? SubLevel::Achieved
                        : i == building->BuildingSubLevel ? SubLevel::Current
                                                          : SubLevel::Goal);
    }
    // A level made of a single step has no progress to show, so the group is hidden.
    Show(m_objSublevelGroup, marks.size() > 1);
    m_sheetSubLevel->SetItems<SubLevelBlock>(std::move(marks));
}

void GUI_BuildingUpgradeWindow::ShowNextLevel() {
    const auto building = Building();
    const BuildingRow* const next = NextStep();
    Show(m_lblMaxLevelText, !next);
    Show(m_lblNextLevelText, next);
    Show(m_lblNextLevelValue, next);
    m_lblMaxLevelText->text = Util::Text("COMMON_UI_MAX_LV");
    if (!next) return m_sheetDetailNextLevelInfo.Show({}, Util::Text("BASE_UI_COMMON_MAX_LEVEL_DESC"));
    m_lblNextLevelValue->text =
        std::to_string(next->Level) + (next->SubLevel ? "-" + std::to_string(next->SubLevel) : "");
    // Passing both the present and the next step lets the lines set one against the other.
    m_sheetDetailNextLevelInfo.Show(
        BuildingLines(building->BuildingKind(), {building->BuildingLevel, building->BuildingSubLevel},
                      ExLV(static_cast<std::int32_t>(next->Level), static_cast<std::int32_t>(next->SubLevel))));
}

// The buttons

void GUI_BuildingUpgradeWindow::OnClickUpgrade() {
    // A step without a gold price is done at once, so it needs no free builder and skips
    // CheckSlotState.
    if (PriceNow().gold < 1) return OnClickComplete();
    if (CheckSlotState()) SendUpgradeBuilding(false, false);
}

void GUI_BuildingUpgradeWindow::OnClickComplete() {
    const std::int64_t gold = PriceNow().gold;
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold)) {
        return MessageBox::ShowGotoResourceRequirement<GUI_BuildingUpgradeWindow>(EnumResourcePoint::Gold, WayBack());
    }
    // Small sums are spent without a question; from OPEN_GOLD_POPUP_USE_VALUE upwards the player
    // has to confirm.
    if (gold < COMMON_CONST_INFO::OPEN_GOLD_POPUP_USE_VALUE) return BuyNow(NextStep(), gold);
    // The step and the price go along with the question, so that BuyNow can tell whether either
    // has changed by the time the player answers.
    AskToPay(PaidWith::Gold, Util::TextFormat("COMMON_UI_BUTTON_GOLD_BUNDLE_SPEED_UP_DESC", gold),
             &GUI_BuildingUpgradeWindow::BuyNow, NextStep(), gold);
}
void GUI_BuildingUpgradeWindow::BuyNow(const BuildingRow* step, std::int64_t gold) {
    if (step != NextStep()) return;                        // it is finished; the player wasn't asked about the next one
    if (PriceNow().gold > gold) return OnClickComplete();  // asks with the new price
    SendUpgradeBuilding(true, false);
}

// Whether a builder is free. If not, a popup tells the player what to do.
bool GUI_BuildingUpgradeWindow::CheckSlotState() {
    using Const = COMMON_CONST_INFO;
    // With no upgrade running, nothing else is checked.
    const auto running = std::ssize(Util::RunningUpgrades());
    if (running < 1) return true;
    // The number of builders is the default plus what buffs add.
    const std::int64_t builders = BuffContents::Building.GetBuffedQuantity(
        EffectID(EnumBuffCategory::CapacityTask, EnumCategory::Building), Const::DEFAULT_CAPACITY_TASK_BUILDING);
    // No buff adds a builder and at least one upgrade is running, so the player is told about
    // further slots, unless the default already reaches the maximum.
    if (builders <= Const::DEFAULT_CAPACITY_TASK_BUILDING) {
        if (builders >= Const::CAPACITY_TASK_BUILDING_MAX) return true;
        Open<GUI_ConstructionSlotPopup>({.buildingPosition = m_param.buildingPosition, .parent = *this});
        return false;
    }
    // All slots that can exist are taken, so the popup shows the running work instead of offering
    // another slot.
    if (running >= Const::CAPACITY_TASK_BUILDING_MAX) {
        Open<GUI_ConstructionStatusPopup>();
        return false;
    }
    // Once this research is learned, the end time of a hired builder no longer matters, so the
    // check below is skipped.
    if (User::LabContainer().IsLearned(Const::CONSTRUCTION_STATIC_BUFF_KIND)) return true;
    const auto hired = Util::GetTimedTaskBuff(EnumItemBuffGroup::ConstructSlot);
    if (!hired) return true;  // the builder comes from something else
    const std::int64_t seconds = PriceNow().baseSeconds;
    // The hired builder has to stay for the whole work. The remaining time is in milliseconds:
    // 7'200'000 are 7'200 seconds, too few for a step of 10'800, so the popup opens.
    if (Util::GetRemainedTime(hired->EndTime).count() / 1000 >= seconds) return true;
    Open<GUI_ConstructionOverTimePopup>({m_param.buildingPosition, seconds});
    return false;
}

void GUI_BuildingUpgradeWindow::SendUpgradeBuilding(bool isRightNow, bool AcceptToUseGold) {
    const auto building = Building();
    // To be called before Close(), as OnClosed leaves the view and by then must know that the
    // camera stays.
    const auto leave = [this] {
        HistoryManager::Instance().ClearUIStack();
        m_view.StayAtBuilding();
    };
    if (!building) {
        leave();
        return Close();
    }
    // Until the level has risen, the window still shows the price of this level, but another order would be for the
    // next one. So each building takes one order at a time, even if the window was closed since. A reboot needn't clear
    // the numbers of these requests, because none is given twice.
    static std::map<ObjID, int> s_orders;
    const OpenRequests& requests = NetGame::Instance().Requests();
    // For a building without an order, the map creates an entry of 0. The second check covers the
    // time after the answer, when the request no longer waits but the upgrade is running.
    if (requests.Waits(s_orders[building->MyObjID]) || Util::UpgradeOf(building->MyObjID)) return;
    if (building->BuildingKind() == eBuildingKind::HEAD_QUARTER) {
        // The headquarters has a further condition, checked for the level it would reach; if it
        // fails, a toast gives the reason and nothing is sent.
        const auto [open, why] =
            ChronicleHelper::VerifyRequirement(EnumChronicleCategory::BuildingCastle, building->BuildingLevel + 1);
        if (!open) return void(ToastMessage::Show(why));
    }
    // Gold also pays for what is missing, so then no boxes are opened.
    const std::vector<ObjID> boxes =
        isRightNow ? std::vector<ObjID>() : PriceNow().boxes.value_or(std::vector<ObjID>());
    // If the request doesn't go out, the window stays open and no order is noted, so the player
    // can try again.
    if (!AskOnce<proto::GS_BUILDING_UPGRADE_ACK>(SendHandle::SendGS_BUILDING_UPGRADE_REQ, building->BuildingKind(),
                                                 building->BuildingPosition(), boxes, isRightNow, AcceptToUseGold)) {
        return;
    }
    // Read right after sending, before another request can become the last one.
    s_orders[building->MyObjID] = requests.Last();
    leave();
    if (!isRightNow) Close();  // else it goes on with the next step
}

// Rows

void GUI_BuildingUpgradeWindow::RequirementBlock::OnUpdatedBlock(const Requirement& requirement) {
    // Price rows carry level 0. Buildings and research have a level and share the layout with name
    // and level.
    const bool isBuilding = requirement.level != 0;
    Util::SetIcon(m_sprIcon, requirement.id);
    Show(m_lblContents, !isBuilding);
    Show(m_lblBuildingName, isBuilding);
    Show(m_lblBuildingLevel, isBuilding);
    // Both labels get the text, as only one of them is visible; this also overwrites what a reused
    // block showed before.
    m_lblContents->text = m_lblBuildingName->text = requirement.text;
    m_lblBuildingLevel->text = std::to_string(requirement.level);
    m_sprStateOk->spriteName = requirement.ok ? "able_icon" : "Win32_Shortcuts_01";
}
void GUI_BuildingUpgradeWindow::SubLevelBlock::OnUpdatedBlock(const SubLevel& step) {
    // A goal shows neither mark.
    Show(sprAchieve, step == SubLevel::Achieved);
    Show(sprNow, step == SubLevel::Current);
}

static const Named<GUI_BuildingUpgradeWindow> s_named;

}  // namespace game
