/*
 * Drives the missile production window around one value, the chosen kind in m_kind. Opening sets
 * it from the parameter or from the saved choice, and selecting a row in the list changes it.
 * Changed game data redraws the list, the building's figures and the chosen missile in that order,
 * while a timer redraws just the time label. The cost list, the button state and the check at the
 * click share the same cost calculation, so they agree on what can be paid. A request that was
 * sent saves the kind and closes the window.
 */
#include "ui/base/GUI_MissileCenterWindow.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/Base.h"
#include "ui/controls/Controls.h"
#include "ui/controls/ResourceLack.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/HistoryManager.h"

namespace game {

using BuffContents::EffectID;
using Buff = EnumBuffCategory;

// Gives null for a kind that the table lacks, and callers test for it. ShowModel is the exception:
// it relies on ShowChosen having found the row first.
static const COMMON_MISSILE_PRODUCT_INFO::tagTABLE* RowOf(std::int64_t kind) {
    return COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE(kind);
}
static std::int64_t ValueOf(const BuffProperties& properties, Buff what) {
    return ObjIDAnalyzer::FindBaseValueInBuffProperties(properties, EffectID(what, EnumCategory::Missile));
}

void GUI_MissileCenterWindow::OnBuilt() {
    using Me = GUI_MissileCenterWindow;
    // ShowAll reads the resources for the costs, the building for stock and level, and the timed
    // task for Work(). A source added to the drawing must be added here too, or its changes would
    // not show.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_BUILDING,
                         ID::DATA_BASE_INFO_USER_TIMEDTASK});
    // m_kind holds a single kind, so the list may not have more than one selected row.
    m_sheetItemList->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_sheetItemList, eSheetEvent::ItemSelected, &Me::OnSelect);
    BindSheetEvent(m_sheetRequirements, eSheetEvent::ItemNotify, &Me::OnClickCost);
    BindControlEvent(m_btnExec, &Me::OnClickExec);
    BindControlToOnPlaySfx(m_btnExec, Defines::SFX_UI_BUTTON_MISSILE);
    Every(1s, &Me::ShowTime);
}
void GUI_MissileCenterWindow::OnOpened(const Param& param) {
    const PARAM* const asked = param.As<PARAM>();
    // The saved kind is the one OnClickExec stored after its last request that went out. A
    // parameter wins over it even when its KIND is 0.
    m_kind = asked ? asked->KIND : LocalData::SaveMissileCenterProductKind.Value();
    // Forgets the model of the last opening, so that ShowModel loads it again even if the same
    // kind is chosen.
    m_shownModel = 0;
    // Drops the old rows with their selection; otherwise ShowMissiles could find its row still
    // selected and return before it scrolls there.
    m_sheetItemList->ClearAllItems();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}
std::string GUI_MissileCenterWindow::MainTitle() const {
    return Util::Text("COMMON_UI_FUNCTION_BUTTON_DEFENSE_BASE");
}

Ptr<const UserTimedTaskObj> GUI_MissileCenterWindow::Work() const {
    return User::UserTimedTaskManager().First(BuildingContainer::IDOf(eBuildingKind::MISSILE_CENTER),
                                              &UserTimedTaskObj::AccelerationOfProduct);
}

void GUI_MissileCenterWindow::ShowAll() {
    // The list goes first because selecting a row can change m_kind through OnSelect. ShowChosen
    // then runs in any case, since costs and times may have changed while the kind stayed the
    // same.
    ShowMissiles();
    ShowCenter();
    ShowChosen();
}

// The list

std::vector<GUI_MissileCenterWindow::Missile> GUI_MissileCenterWindow::Missiles() const {
    const auto center = User::BuildingContainer().MissileCenter();
    std::vector<Missile> missiles;
    for (const auto& row : COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE()) {
        // Each table row gets an entry, open or not, so locked missiles are listed as well.
        // Without a missile center the held count stays 0.
        Missile& missile = missiles.emplace_back(Missile{.kind = row.KIND, .icon = row.PortraitSpritekey});
        if (center) {
            missile.held = ObjIDAnalyzer::FindInElements(center->BuildingGoods,
                                                         ObjID::MakeContentID(EnumCategory::Missile, row.KIND))
                               .Value1();
        }
        for (const ObjID& requirement : row.Requirements) {  // the last building counts
            if (requirement.Category() != EnumCategory::Building) continue;
            // Level and lock come from the same requirement, so they belong together: with
            // buildings of level 3 and then 7, the block shows 7 and the lock follows the second
            // check. CanMake still verifies all requirements.
            missile.openLevel = requirement.Value1();
            missile.isOpen = Util::VerifyRequirement(requirement);
        }
    }
    return missiles;
}
void GUI_MissileCenterWindow::ShowMissiles() {
    m_sheetItemList->ShowItems<MissileBlock>(Missiles(), &Missile::kind);
    const int own =
        m_sheetItemList->FindItemIndexByData<Missile>([&](const Missile& missile) { return missile.kind == m_kind; });
    // A kind that is not in the list gives a negative index, which becomes row 0, so the first
    // missile is chosen instead.
    const int row = std::max(own, 0);
    // ShowAll also runs when data changes. Without this return each such redraw would scroll the
    // list back to the chosen row while the player is looking elsewhere.
    if (m_sheetItemList->IsSelectedAt(row)) return;
    m_sheetItemList->SetViewPositionToItemAt(row);
    m_sheetItemList->SelectItemAt(row);
}
void GUI_MissileCenterWindow::MissileBlock::OnUpdatedBlock(const Missile& missile) {
    Util::SpriteTo(sprIcon, missile.icon);
    lblCount->text = Util::TextFormat("BASE_UI_DEFENSE_BASE_DETAIL_DESC_05", missile.held);
    Show(goLock, !missile.isOpen);
    lblLockLevel->text = "Lv." + std::to_string(missile.openLevel);
}
void GUI_MissileCenterWindow::OnSelect(Missile& missile) {
    // The exchange stores the new kind and returns the old one. Going from 3 to 5 compares 3 with
    // 5 and redraws; selecting 5 again compares 5 with 5 and does nothing.
    if (std::exchange(m_kind, missile.kind) != missile.kind) ShowChosen();
}

// The building

void GUI_MissileCenterWindow::ShowCenter() {
    const auto center = User::BuildingContainer().MissileCenter();
    const BuildingRow* const level = center ? center->GetQDT() : nullptr;
    m_lblMissileCount->text =
        Util::TextFormat("BASE_UI_DEFENSE_BASE_DETAIL_DESC_10", center ? center->HaveMissileCount() : 0,
                         center ? center->MaxMissileCount() : 0);
    // Without a center, or without a row for its level, the counts above are still written, but
    // the salvo label keeps its text.
    if (!level) return;
    // A level without a salvo bonus still fires one missile, so a value of 0 is shown as 1.
    const std::int64_t salvo = std::max<std::int64_t>(ValueOf(level->Properties, Buff::SalvoFire), 1);
    m_lblMissileSalvoCount->text = Util::TextFormat("BASE_UI_DEFENSE_BASE_DETAIL_DESC_18", salvo);
}

// The chosen missile

static std::vector<GUI_MissileCenterWindow::Cost> CostsOf(const COMMON_MISSILE_PRODUCT_INFO::tagTABLE& row) {
    std::vector<GUI_MissileCenterWindow::Cost> costs;
    // The table's consumptions go through the effects for the missile's tier, so Result() is the
    // price after them. The list and CanMake both use this function and so compare the held amount
    // with the same reduced price.
    const auto prices = BuffContents::Missile(row.Tier).GetConsumptions(
        EffectID(Buff::ConsumeResourceProduct, EnumCategory::Missile), row.Consumptions);
    for (const auto& price : prices) {
        const ContentValue cost(price.ContentID, price.Result());
        costs.push_back({cost, User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(cost.KIND()))});
    }
    return costs;
}
void GUI_MissileCenterWindow::ShowChosen() {
    // Stays empty when the kind has no row. The cost list is then cleared and CanMake refuses,
    // which turns the button off.
    std::vector<Cost> costs;
    if (const auto* const row = RowOf(m_kind)) {
        m_lblMissileLevel->text = "Lv." + std::to_string(row->Tier);
        m_lblMissileName->text = Util::Text(row->Name);
        // Harm is cut by an integer division: a stored 12345 is shown as 123, and anything below
        // 100 as 0.
        m_lblMissileDesc->text =
            Util::TextFormat("BASE_UI_DEFENSE_BASE_DETAIL_DESC_20", ValueOf(row->Properties, Buff::Harm) / 100,
                             BuffValue::BPToPCT(ValueOf(row->Properties, Buff::Accuracy)));
        costs = CostsOf(*row);
        ShowModel();
    }
    m_sheetRequirements->ShowItems<CostBlock>(std::move(costs), [](const Cost& cost) { return cost.price.ContentID; });
    SetUsable(m_btnExec, CanMake());
    // Called here as well as by the timer, so a newly chosen missile does not show the previous
    // one's time for up to a second.
    ShowTime();
}
void GUI_MissileCenterWindow::ShowModel() {
    // The kind is recorded before the load. If no view comes back, the next redraw does not try
    // again; another choice or a new opening does.
    if (std::exchange(m_shownModel, m_kind) == m_kind) return;  // the player may have turned it
    auto* const view = GUI_ModelViewManager::Load(*this, ObjID(EnumCategory::Missile, m_kind),
                                                  {.modelPosition = {457, -423.5f, 884},
                                                   .modelScale = RowOf(m_kind)->ScaleHQ,
                                                   .modelRotation = engine::fromEuler({10, -70, 0})});
    if (!view) return;
    view->PlayAnimationSequence();
    view->SetControlMode(GUI_ModelView::ALL);
}
void GUI_MissileCenterWindow::ShowTime() {
    const auto* const row = RowOf(m_kind);
    const auto work = Work();
    // The countdown appears just for the missile that is being made. Any other choice shows how
    // long its own production would take, as does a task whose EndTime is still 0.
    if (work && work->WorkingKind == m_kind && work->EndTime != 0) {
        m_lblExecTime->text = Util::GameTimeSpanToDigitalString(work->EndTime, {.absolutely = true});
    } else if (row) {
        const std::int64_t seconds = BuffContents::Unit(row->Tier).GetBuffedTime(
            EffectID(Buff::TimeProduct, EnumCategory::Missile), row->Properties);
        m_lblExecTime->text = Util::TimeSpanSecToDigitalString(seconds, {.absolutely = true});
    }
}

bool GUI_MissileCenterWindow::CanMake() const {
    const auto* const row = RowOf(m_kind);
    const auto center = User::BuildingContainer().MissileCenter();
    // A running task blocks a new one, and so does a full store: with 20 of 20 missiles the answer
    // is false whatever the player can pay.
    if (!row || !center || Work() || center->HaveMissileCount() >= center->MaxMissileCount()) return false;
    const auto isHeld = [](const ObjID& cost) {
        // Resources pass here because CostsOf has already compared them at the reduced price.
        // Testing the table's raw amount as well could refuse a missile that the player can
        // afford. Other consumptions must verify with 0.
        return cost.Category() == EnumCategory::Resource || Util::VerifyConsumption({}, cost) == 0;
    };
    // An empty list passes all_of, so a missile without costs depends on its requirements alone.
    return Util::VerifyRequirements(row->Requirements) && std::ranges::all_of(CostsOf(*row), &Cost::IsMet) &&
           std::ranges::all_of(row->Consumptions, isHeld);
}
void GUI_MissileCenterWindow::OnClickExec() {
    const auto kind = static_cast<std::int32_t>(m_kind);
    // Checks again at the click, as the state may have changed since the button was drawn. If the
    // check or the sending fails, the window stays open and the saved kind is untouched.
    const bool hasLeft = CanMake() && SendHandle::SendGS_BUILDING_PRODUCT_REQ(eBuildingKind::MISSILE_CENTER,
                                                                              EnumCategory::Missile, kind, 1, {});
    if (!hasLeft) return;
    LocalData::SaveMissileCenterProductKind = kind;
    HistoryManager::Instance().ClearUIStack();
    Close();
}

void GUI_MissileCenterWindow::CostBlock::OnUpdatedBlock(const Cost& cost) {
    constexpr std::uint32_t kPlain = 0xC3CBCE, kRed = 0xFF0000;
    const std::string held = Util::MakeAmountString(cost.held), needed = "/" + Util::MakeAmountString(cost.price.Value);
    // With 50 held of 80, the 50 is red and the "/80" plain; with 80 of 80 the whole text is
    // plain.
    lblRequirementValue->text = cost.IsMet()
                                    ? Util::MakeUIColorString(held + needed, kPlain)
                                    : Util::MakeUIColorString(held, kRed) + Util::MakeUIColorString(needed, kPlain);
    // Builds the id from category and kind alone, leaving the amount out, since the icon depends
    // on what is paid and not on how much.
    Util::SetIcon(sprValue, ObjID(cost.price.Category(), cost.price.KIND()));
    Show(sprCheck, cost.IsMet());
    Show(sprGoto, !cost.IsMet());
    Show(btnGoto, !cost.IsMet());
}
void GUI_MissileCenterWindow::OnClickCost(Cost& cost) {
    const auto* const row = RowOf(m_kind);
    if (!cost.IsMet() && row) {
        // Hands over the missile that lacks the resource, together with this window's prefab and
        // the chosen kind as its parameter, so the way back can lead to the same missile. The
        // window closes afterwards in any case.
        Util::GotoResourceRequirement(static_cast<EnumResourcePoint>(cost.price.KIND()),
                                      ObjID(EnumCategory::Missile, m_kind, row->Tier, 1),
                                      {{PrefabID(), PARAM{m_kind}}});
    }
    Close();
}

static const Named<GUI_MissileCenterWindow> s_named;

}  // namespace game
