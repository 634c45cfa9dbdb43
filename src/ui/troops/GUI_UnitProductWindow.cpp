/*
 * Runs the window in which a player picks a unit of one factory: it binds the controls, fills the
 * list and follows changes while the window is open. OnOpened fixes the factory and clears the
 * kind, ShowFactory fills the list, and OnRefreshed selects a row. That selection reaches
 * OnSelectUnit, which sets m_kind and the range of the count, and Order() is built from these two
 * and the factory wherever it is needed. Production is looked up anew through Work() each time,
 * and m_wasWorking keeps just enough to notice its end. The last choice of unit is saved for each
 * factory, and the accelerator switch is saved on closing.
 */
#include "ui/troops/GUI_UnitProductWindow.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "data/local/LocalData.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/proto/GS_BUILDING.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_DetailInfoToolTip.h"

namespace game {

MessageBox::WayBack GUI_UnitProductWindow::WayTo(EnumCategory units, const ObjID& unit) {
    // Finds the factory from the category of the unit and passes the kind as selectItemKind, so
    // the window comes back with that unit selected.
    return {DisplayID<GUI_UnitProductWindow>(),
            PARAM{UnitOrder::FactoryOf(units), static_cast<std::int64_t>(unit.KIND())}};
}

void GUI_UnitProductWindow::OnBuilt() {
    using Me = GUI_UnitProductWindow;
    m_sheetUnitList->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_sheetUnitList, eSheetEvent::ItemSelected, &Me::OnSelectUnit);
    BindSheetEvent(m_sheetUnitList, eSheetEvent::ItemFocused, &Me::OnFocusUnit);
    // The way back is built when it is asked for, so it carries the unit selected at that time and
    // not the one at binding.
    needs.Bind(*this, [this] { return Param(WayBack()); });
    count.Bind(this, &Me::OnCount);
    BindControlEvent(btnProduct, &Me::OnClickProduct);
    BindControlEvent(btnImmediateProduct, &Me::OnClickImmediate);
    BindControlEvent(btnProductAcceleration, &Me::OnClickAcceleration);
    BindControlEvent(m_btnAutoAcceleration, &Me::OnClickAutoAcceleration);
    BindControlEvent(btn_abilityDetailInfo, &Me::OnClickDetails);
    for (SocketSlot& slot : lst_Socket) BindControlEvent(slot.btn_Socket, &Me::OnClickSocket);
    // Follows the order of the enum that ends in kStats. All three kinds of damage lead to the
    // same enhancement, which is why BaseDamage stands here three times.
    constexpr EnumBuffCategory kEnhanced[kStats] = {EnumBuffCategory::MaxLife,    EnumBuffCategory::BaseDamage,
                                                    EnumBuffCategory::Defense,    EnumBuffCategory::CriticalDamage,
                                                    EnumBuffCategory::BaseDamage, EnumBuffCategory::BaseDamage};
    for (std::size_t i = 0; i < kStats; ++i) BindControlEvent(stats[i].btnEnhance, &Me::OnClickEnhance, kEnhanced[i]);

    Draws(&Me::ShowFactory);
    RefreshOn({ID::DATA_BASE_INFO_UNIT}, &Me::OnUnitsChanged);
    RefreshOn({ID::DATA_BASE_INFO_BUILDING}, &Me::OnFactoryChanged);
    RefreshOn({ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM}, &Me::ShowOrder);
    RefreshOn({ID::DATA_BASE_INFO_UNIT_STAT, ID::DATA_BASE_INFO_UNIT_SOCKET}, &Me::ShowUnit);  // includes their buffs
    RefreshOn({ID::DATA_BASE_INFO_UNIT_STAT, ID::DATA_BASE_INFO_UNIT_SOCKET}, &Me::ShowSockets);
    RefreshOn({ID::DATA_BASE_INFO_NEWMARK, ID::UI_UNIT_ENHANCE_PROCESS_COMPLETE}, &Me::UnlockSockets);
    ReceiveGameEvent(ID::DATA_BASE_INFO_USER_TIMEDTASK, &Me::OnWorkChanged);
    ReceivePacket(&Me::OnMade);
    ReceivePacket(&Me::OnMadeFaster);
    Every(500ms, &Me::Tick);
}

void GUI_UnitProductWindow::OnOpened(const Param& param) {
    const PARAM* const asked = param.As<PARAM>();
    m_factory = asked ? asked->buildingKind : eBuildingKind();
    // Read before the window can close below, because OnClosed writes the field back to the saved
    // setting.
    m_usesAccelerators = LocalData::UseAutoAcceleration;
    if (!User::BuildingContainer().FindBuilding(m_factory) || Units() == EnumCategory::NoneCategory) {
        return Close();
    }
    // Makes the first selection count as a change in OnSelectUnit, which then selects the largest
    // possible count and loads the model.
    m_kind = 0;
    m_sheetUnitList->ClearAllItems();
    for (SceneObject* const hidden : {m_goAutoResourceUse_Tooltip.get(), m_goAutoAcceleration.get(),
                                      &m_aniEffect->object(), &m_aniEffect_Model->object()}) {
        // Hints and effects may still be visible from an earlier opening. PlayToggleEffect also
        // relies on a hidden m_aniEffect to skip its closing clip.
        hidden->setActive(false);
    }
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = PARAM{m_factory}});
    const Task work = Work();
    if (work && asked->openAccelerationPopup) GUI_TimedTaskAccelerationPopup::DoOpenByCondition(work->MyObjID);
}
void GUI_UnitProductWindow::ShowFactory() {
    // Notes the present state, so that OnWorkChanged can tell a production that ends from a
    // factory that was idle anyway.
    m_wasWorking = Work() != nullptr;
    Show(obj_Soldier_BG, Units() == EnumCategory::Soldier);
    Show(obj_Vehicle_BG, Units() == EnumCategory::Vehicle);
    Show(obj_Aircraft_BG, Units() == EnumCategory::Aircraft);
    ShowList();
    if (m_kind == 0) return;  // no unit is chosen yet
    ShowUnit();
    ShowOrder();
}
void GUI_UnitProductWindow::OnRefreshed(const Param& param, bool opening) {
    SelectKind(KindToShow(param.As<PARAM>()));
    if (!opening) return;
    // The qualified name is needed because the member ShowSockets hides the free function.
    game::ShowSockets(lst_Socket, Units());
    SetAutoAcceleration(m_usesAccelerators);
    // Recommends accelerators only if switching them on would last: these are the conditions under
    // which KeepAutoAcceleration leaves the switch on.
    if (!m_usesAccelerators && Order().HasRoom() && Order().MostPossible() == Order().MostByLevel() &&
        CanAccelerate(Order().MostPossible())) {
        TellOfAcceleration(Util::Text("COMMON_UI_BUTTON_UNIT_BUNDLE_SPEED_UP_01"));
    }
}
void GUI_UnitProductWindow::OnClosed(bool) {
    LocalData::UseAutoAcceleration = m_usesAccelerators;
    GuiScene()->CloseDisplay<GUI_DetailInfoToolTip>();
}

std::string GUI_UnitProductWindow::MainTitle() const {
    return Util::Text("BASE_KIND_" + std::to_string(static_cast<int>(m_factory)) + "_NAME");
}
GUI_UnitProductWindow::Task GUI_UnitProductWindow::Work() const {
    // Tasks of the building that are not production are passed over, so they do not block an order
    // here.
    return User::UserTimedTaskManager().First(
        BuildingContainer::IDOf(m_factory), [](const UserTimedTaskObj& task) { return task.AccelerationOfProduct(); });
}
bool GUI_UnitProductWindow::IsReady() const {
    const auto building = User::BuildingContainer().FindBuilding(m_factory);
    return building && building->ReadyForAssignGoods();
}

// The list

// "Lv.7", red until the factory has that level.
static std::string LockText(std::span<const ObjID> requirements, int level) {
    std::string text;
    for (const ObjID& requirement : requirements) {
        // Other kinds of requirement are left out of the text. For a factory at level 5, a needed
        // level 7 is red and a needed level 3 is white, each on its own line.
        if (requirement.Category() != EnumCategory::Building) continue;
        const std::int64_t needed = ObjIDAnalyzer::GetRequirementValue(requirement);
        if (!text.empty()) text += "\n";
        text += Util::MakeLabelColorBBCodeText(
            Util::Text("COMMON_UI_BUTTON_CONDITION_LEVEL") + "." + std::to_string(needed),
            level >= needed ? FONT_COLOR::WHITE_2 : FONT_COLOR::RED_1);
    }
    return text;
}

// Joins two lists: the products of the factory's present step are open, and those that only its
// final step has follow as locked.
void GUI_UnitProductWindow::ShowList() {
    const auto building = User::BuildingContainer().FindBuilding(m_factory);
    const BuildingRow* const step = building ? building->GetQDT() : nullptr;
    const BuildingRow* const last = building ? building->GetFinalStepQDT() : nullptr;
    if (!step) return;
    const Task work = Work();
    auto led = User::SquadContainer().GetCategoryAllSquadUnit(Units(), false);
    std::vector<UnitRow> rows;
    const auto add = [&](const ObjID& product, bool isOpen) {
        const auto* const row = building->GetProductQDT(static_cast<std::int64_t>(product.KIND()));
        if (!row) return;
        UnitRow unit;
        unit.unit = unit._TutorialKey = ObjID(Units(), product.KIND());
        if (isOpen) {
            // Units led by squads are counted too: 120 in the container and 30 in squads make 150.
            unit.owned = User::UnitContainer().GetCount(Units(), product.KIND()) + led[unit.unit.ContentID()];
        } else {
            // The lock is set even if its text is empty. UnitBlock tests whether there is a lock,
            // not what it says.
            unit.lock = LockText(row->GetRequirements(), building->BuildingLevel);
        }
        if (work && static_cast<std::uint64_t>(work->WorkingKind) == product.KIND()) {
            const std::int64_t left = UserTimedTaskManager::GetRemainedTime(work.get());
            unit.secondsLeft = left / 1000;
            // The share of time that is left, so 30000 of 120000 gives 0.25. The check avoids a
            // division by a duration of 0.
            unit.partLeft = work->Duration() > 0 ? static_cast<float>(left) / static_cast<float>(work->Duration()) : 0;
        }
        rows.push_back(std::move(unit));
    };
    for (const ObjID& product : step->Products) add(product, true);
    for (const ObjID& product : last ? last->Products : List<ObjID>()) {
        // Skips what the present step already has, so that no unit appears both open and locked.
        if (std::ranges::find(step->Products, product) == step->Products.end()) add(product, false);
    }
    m_sheetUnitList->ShowItems<UnitBlock>(std::move(rows), &UnitRow::unit);
}
void GUI_UnitProductWindow::UnitBlock::OnUpdatedBlock(const UnitRow& row) {
    GUI_UnitSlot& card =
        unitSlot->Show(row.unit, {.count = row.owned, .enhanced = 0, .card = UnitCard::Big, .lock = row.lock});
    card.ShowCount(!row.lock);
    card.SetGrayScale(row.lock.has_value());
    card.SetTraining(row.secondsLeft, row.partLeft, row.unit.Category());
    card.SetSelect(IsSelected());
}

// Which unit

static CacheValue<int>& SavedKind(eBuildingKind factory) {
    // Returns a reference, so the same choice of factory serves for reading and for saving.
    return factory == eBuildingKind::BARRACK           ? LocalData::SaveBarrackSelectUnitKind
           : factory == eBuildingKind::VEHICLE_FACTORY ? LocalData::SaveVehicleFactorySelectUnitKind
                                                       : LocalData::SaveAircraftFactorySelectUnitKind;
}
void GUI_UnitProductWindow::RememberKind(std::int64_t kind) const {
    SavedKind(m_factory) = static_cast<int>(kind);
}

std::int64_t GUI_UnitProductWindow::KindToShow(const PARAM* asked) const {
    std::int64_t& reserved = m_factory == eBuildingKind::BARRACK           ? reserveSelectKINDSoldier
                             : m_factory == eBuildingKind::VEHICLE_FACTORY ? reserveSelectKINDVehicle
                                                                           : reserveSelectKINDAircraft;
    // Uses up the reservation even when another choice wins. With 3 reserved and 5 asked for, 5 is
    // selected and the 3 does not come back at the next opening.
    const std::int64_t guided = std::exchange(reserved, 0);
    if (asked && asked->selectItemKind > 0) return asked->selectItemKind;
    if (guided > 0) return guided;
    // The unit in production replaces the saved choice and is then returned as such.
    if (const Task work = Work()) RememberKind(work->WorkingKind);
    return SavedKind(m_factory).Value();
}
void GUI_UnitProductWindow::SelectKind(std::int64_t kind) {
    const int row = m_sheetUnitList->FindItemIndexByData<UnitRow>(
        [&](const UnitRow& unit) { return static_cast<std::int64_t>(unit.unit.KIND()) == kind; });
    // A kind that is not in the list gives a negative index, which becomes 0 and selects the first
    // row.
    m_sheetUnitList->SelectItemAt(std::max(row, 0));
    m_sheetUnitList->SetViewPositionToItemAt(std::max(row, 0));
}
void GUI_UnitProductWindow::OnSelectUnit(UnitRow& row) {
    const auto kind = static_cast<std::int64_t>(row.unit.KIND());
    // Has to come before the calls of Order(), which reads m_kind. The range is then set before a
    // count is selected within it.
    const bool isNew = std::exchange(m_kind, kind) != kind;
    count.SetRange(1, Order().MostByLevel());
    const std::int64_t most = Order().MostPossible();
    isNew ? count.Select(most) : count.Propose(most);
    ShowUnit();
    // The limits differ from unit to unit, so a switch that suited the last one may have to go
    // off.
    KeepAutoAcceleration();
    if (isNew) ShowModel();
    // Details that are already open follow the selection, but are not opened by it.
    if (const auto* const tip = GuiScene()->GetDisplay<GUI_DetailInfoToolTip>(); tip && tip->IsOpened()) {
        Open<GUI_DetailInfoToolTip>({.unit = row.unit});
    }
}

// Changes while the window is open

void GUI_UnitProductWindow::OnUnitsChanged() {
    OnFactoryChanged();
    // Comes after OnFactoryChanged, which sets the range for this proposal.
    count.Propose(Order().MostPossible());
}
void GUI_UnitProductWindow::OnFactoryChanged() {
    ShowList();
    count.SetRange(1, Order().MostByLevel());
    KeepAutoAcceleration();
}
void GUI_UnitProductWindow::OnWorkChanged() {
    const bool isWorking = Work() != nullptr;
    // True only at the step from working to idle, as the exchange returns the earlier state. The
    // start of a production just redraws the list and the order.
    if (std::exchange(m_wasWorking, isWorking) && !isWorking) {
        HistoryManager::Instance().ClearUIStack();
        // With accelerators on, the window stays open for the next order.
        if (!m_usesAccelerators) return Close();
    }
    ShowList();
    ShowOrder();
}
void GUI_UnitProductWindow::Tick() {
    // The list needs the tick only for its countdown. The buttons need it in any case, because the
    // price falls with the time left and finished units change what they do.
    if (Work()) ShowList();
    ShowButtons();
}

static const Named<GUI_UnitProductWindow> s_named;

}  // namespace game
