/*
 * Lets the player pick a recipe in a building, see its costs and time, and start, speed up or
 * cancel the work. Only the building's position is kept; Building and Work look up the building
 * and its task anew at each call, so a null result has to be handled wherever they are used. The
 * chosen recipe, m_selected, feeds the costs, the time and the state of the buttons, which is why
 * ShowAll settles the selection before it draws the rest. One button both starts and speeds up,
 * depending on whether Work finds a task.
 */
#include "ui/base/GUI_KeyItemWindow.h"

#include <algorithm>

#include "core/content/Conversions.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/controls/Controls.h"
#include "ui/controls/ResourceLack.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/HistoryManager.h"

namespace game {

using BuffContents::EffectID;
using enum eBuildingKind;

// The texts for each building, and where the player's last choice is kept.
struct Workshop {
    eBuildingKind building;
    std::string_view title, desc;
    // A reference into LocalData, so assigning to it changes the stored choice itself.
    // HEAD_QUARTER and MARKET share one, and a choice made in either shows up in the other.
    CacheValue<ObjID>& chosen;
};
// Null for a building without an entry, which callers have to check. The table is static, so the
// pointer stays valid after the call.
static const Workshop* WorkshopOf(eBuildingKind building) {
    static const Workshop kWorkshops[] = {
        {HEAD_QUARTER, "BASE_CRAFT_BOOK_TITLE1", "BASE_CRAFT_BOOK_DESC", LocalData::SaveHQSelectItem},
        {MARKET, "BASE_CRAFT_BOOK_TITLE1", "BASE_CRAFT_BOOK_DESC", LocalData::SaveHQSelectItem},
        {EQUIPMENT_FACTORY, "BASE_CRAFT_STONE_TITLE", "BASE_CRAFT_STONE_DESC", LocalData::SaveEmbassySelectItem},
        {DEPOT, "BASE_CRAFT_SPEED_TITLE", "BASE_CRAFT_SPEED_DESC", LocalData::SaveDepotSelectItem},
    };
    const auto* const found = std::ranges::find(kWorkshops, building, &Workshop::building);
    return found == std::end(kWorkshops) ? nullptr : found;
}
// Looks up by KIND alone. Value1 holds the amount to make, so crafts that differ only in amount
// share one row.
static const COMMON_ITEM_CRAFT_INFO::tagTABLE* RowOf(const ObjID& craft) {
    return COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(craft.KIND()));
}

void GUI_KeyItemWindow::OnBuilt() {
    using Me = GUI_KeyItemWindow;
    // Buffs are listened to because they change both the costs and the time.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_BUILDING, ID::UPDATE_USER_BUFF});
    // A change of resources affects only what the player holds, so the recipes and the selection
    // needn't be drawn again.
    RefreshOn({ID::DATA_BASE_INFO_RESOURCEPOINT}, &Me::ShowCosts);
    m_sheetItem->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_sheetItem, eSheetEvent::ItemSelected, &Me::OnSelect);
    BindSheetEvent(m_sheetRequirement, eSheetEvent::ItemClicked, &Me::OnClickCost);
    BindControlEvent(m_btnProduction, &Me::OnClick_Production);
    BindControlEvent(m_btnCancel, &Me::OnClick_Cancel);
    ReceiveGameEvent(&Me::OnTaskChanged);
    Every(500ms, &Me::ShowTime);
}
void GUI_KeyItemWindow::OnOpened(const Param& param) {
    const PARAM* const asked = param.As<PARAM>();
    m_position = asked ? asked->buildingPosition : static_cast<std::int32_t>(MARKET);
    const auto building = Building();
    // Leaves before the camera moves and the title bar opens, as both need a building.
    if (!building) return Close();
    const Workshop* const workshop = WorkshopOf(building->BuildingKind());
    // May be empty or name a recipe that this building doesn't offer; ShowRecipes then falls back
    // to the first row.
    m_selected = workshop ? workshop->chosen.Value() : ObjID();
    // Drops the rows and the selection of an earlier opening, which may belong to another
    // building.
    m_sheetItem->ClearAllItems();
    m_view.Enter(*this, building->MyObjID, "DM_Cam_Upgrade");
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .fullScreen = false, .baseParam = PARAM{m_position}});
}

Ptr<const BuildingObj> GUI_KeyItemWindow::Building() const {
    return User::BuildingContainer().FindBuilding(m_position);
}
// Null both when the building is gone and when it has no such task, so a caller that needs the
// building itself asks for it separately.
GUI_KeyItemWindow::Task GUI_KeyItemWindow::Work() const {
    const auto building = Building();
    return building ? User::UserTimedTaskManager().First(building->MyObjID, &UserTimedTaskObj::AccelerationOfProduct)
                    : nullptr;
}
std::string GUI_KeyItemWindow::MainTitle() const {
    const auto building = Building();
    const Workshop* const workshop = building ? WorkshopOf(building->BuildingKind()) : nullptr;
    return workshop ? Util::Text(workshop->title) : std::string();
}

void GUI_KeyItemWindow::ShowAll() {
    // Has to come first: it may select a row and so change m_selected, which everything below
    // reads.
    ShowRecipes();
    ShowCosts();
    const auto building = Building();
    const Workshop* const workshop = building ? WorkshopOf(building->BuildingKind()) : nullptr;
    if (workshop) m_lblDesc->text = Util::Text(workshop->desc);
    const auto* const row = RowOf(m_selected);
    // A missing row or an empty product list gives an empty ObjID. That isn't an Item, so the name
    // is left blank.
    const ObjID product = row && !row->Product.empty() ? row->Product.front() : ObjID();
    const auto* const item = product.Category() == EnumCategory::Item
                                 ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(product.KIND()))
                                 : nullptr;
    m_lblSelectItem->text = item ? Util::Text(item->Name) : std::string();
    ShowButtons();
}

// Recipes

// Recipes of the building's level first, then those that higher levels add.
std::vector<GUI_KeyItemWindow::Recipe> GUI_KeyItemWindow::Recipes() const {
    const auto building = Building();
    if (!building) return {};
    std::vector<Recipe> recipes;
    std::vector<ObjID> known;
    for (const BuildingRow& step :
         COMMON_BUILDING_INFO::Instance().GetCollectTABLE(static_cast<std::int64_t>(building->BuildingKind()))) {
        // At building level 3, a row of level 2 is skipped, one of level 3 gets openLevel 0, and
        // one of level 5 gets 5 and is shown as locked.
        if (step.SubLevel != COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL || step.Level < building->BuildingLevel) continue;
        const int openLevel = step.Level > building->BuildingLevel ? static_cast<int>(step.Level) : 0;
        for (const ObjID& craft : step.Products) {
            // Higher levels may list a recipe again. The first row that names it wins, so a recipe
            // open now isn't repeated as a locked one.
            const bool isKnown = std::ranges::find(known, craft) != known.end();
            const auto* const row = craft.Category() == EnumCategory::Craft && !isKnown ? RowOf(craft) : nullptr;
            if (!row) continue;
            known.push_back(craft);
            // A recipe with two products becomes two rows with the same craft.
            for (const ObjID& product : row->Product) recipes.push_back({craft, product, openLevel});
        }
    }
    return recipes;
}
void GUI_KeyItemWindow::ShowRecipes() {
    m_sheetItem->ShowItems<RecipeBlock>(Recipes(),
                                        [](const Recipe& recipe) { return std::pair(recipe.craft, recipe.product); });
    const auto isChosen = [&](const Recipe& recipe) { return recipe.craft == m_selected; };
    const Recipe* const shown = m_sheetItem->GetItemData<Recipe>(m_sheetItem->GetSelectedItemIndex());
    // The selection still fits, so a redraw doesn't pull the list away from where the player has
    // scrolled.
    if (shown && isChosen(*shown)) return;
    // The search gives a negative index when the recipe isn't there, for instance after opening
    // with no stored choice; max turns that into the first row.
    const int row = std::max(m_sheetItem->FindLastItemIndexByData<Recipe>(isChosen), 0);
    m_sheetItem->SetViewPositionToItemAt(row);
    m_sheetItem->SelectItemAt(row);
}
void GUI_KeyItemWindow::RecipeBlock::OnUpdatedBlock(const Recipe& recipe) {
    const bool isItem = recipe.product.Category() == EnumCategory::Item;
    // Products other than items leave the slot empty. The count is the amount in the craft, not a
    // number from the product.
    itemSlot->Show(isItem ? recipe.product : ObjID(), {.count = recipe.craft.Value1()});
    GUI_ItemSlot& slot = itemSlot->wrapper->SLOT();
    slot.SetCollider(false);  // the row takes the touch
    slot.SetDimmed(recipe.openLevel > 0);
    slot.SetLock(recipe.openLevel > 0, recipe.openLevel > 0 ? "Lv." + std::to_string(recipe.openLevel) : "");
    slot.SetSelected(IsSelected());
}
void GUI_KeyItemWindow::OnSelect(Recipe& recipe) {
    // Redraws only when the recipe really changes. This also ends the circle in which ShowAll
    // selects a row and that selection calls back here.
    if (std::exchange(m_selected, recipe.craft) != recipe.craft) ShowAll();
}

// Costs

std::vector<ContentValue> GUI_KeyItemWindow::Costs() const {
    const auto* const row = RowOf(m_selected);
    // An amount below 1 makes nothing, and so costs nothing.
    if (!row || m_selected.Value1() < 1) return {};
    const EnumCategory made = row->Product.empty() ? EnumCategory::NoneCategory : row->Product.back().Category();
    std::vector<ContentValue> costs = Util::ConvertConsumptions(row->Consumptions, m_selected.Value1());
    // Changes the prices in place, after they were worked out for the whole amount.
    BuffContents::Craft.ApplyBuffedAssetConsumptions(EffectID(EnumBuffCategory::ConsumeResourceProduct, made), costs);
    return costs;
}
std::int64_t GUI_KeyItemWindow::Seconds() const {
    const auto* const row = RowOf(m_selected);
    if (!row) return 0;
    const auto buffs = static_cast<std::uint64_t>(Util::GetCraftBuffCategory(row->Type));
    // The amount is passed along, so the result is the time for the whole order rather than for
    // one piece.
    return BuffContents::Target(EnumCategory::Craft, buffs)
        .GetBuffedTime(EffectID(EnumBuffCategory::TimeProduct, EnumCategory::Craft), row->Properties, {},
                       m_selected.Value1());
}
void GUI_KeyItemWindow::ShowCosts() {
    std::vector<Cost> rows;
    for (const ContentValue& price : Costs()) {
        const bool isResource = price.Category() == EnumCategory::Resource;
        rows.push_back(
            {price,
             isResource ? User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(price.KIND())) : 0});
    }
    m_sheetRequirement->ShowItems<CostBlock>(std::move(rows), [](const Cost& cost) { return cost.price.ContentID; });
}
void GUI_KeyItemWindow::CostBlock::OnUpdatedBlock(const Cost& cost) {
    const bool isResource = cost.price.Category() == EnumCategory::Resource;
    Show(lblRequirementValue, isResource);
    Show(sprValue, isResource);
    Show(sprCheck, isResource);
    // The fields below are hidden for other categories and needn't be filled.
    if (!isResource) return;
    const std::string held = Util::MakeAmountString(cost.held), needed = Util::MakeAmountString(cost.price.Value);
    // With 50 held and 80 needed, only the 50 turns red. Once the price is met, the whole text has
    // one colour.
    lblRequirementValue->text = cost.IsMet() ? Util::MakeLabelColorBBCodeText(held + "/ " + needed, FONT_COLOR::WHITE_2)
                                             : Util::MakeLabelColorBBCodeText(held, FONT_COLOR::RED_1) + "/ " +
                                                   Util::MakeLabelColorBBCodeText(needed, FONT_COLOR::WHITE_2);
    Util::SetIcon(sprValue, ObjID(cost.price.Category(), cost.price.KIND()));
    sprCheck->spriteName = cost.IsMet() ? "able_icon" : "Win32_Shortcuts_01";
}
void GUI_KeyItemWindow::OnClickCost(Cost& cost) {
    // Only a resource that is short leads anywhere; a tap on a price already met is ignored.
    if (cost.IsMet() || cost.price.Category() != EnumCategory::Resource) return;
    const auto lacking = static_cast<EnumResourcePoint>(cost.price.KIND());
    const ObjID wanted(EnumCategory::Craft, m_selected.KIND(), m_selected.Value1(), 1);
    Util::GotoResourceRequirement(lacking, wanted, {{PrefabID(), PARAM{m_position}}});
}

// The buttons

void GUI_KeyItemWindow::ShowButtons() {
    const Task work = Work();
    // Kept for OnTaskChanged, which has to recognise the task when it is removed and can no longer
    // be looked up.
    m_work = work ? work->MyObjID : 0;
    SetUsable(m_btnCancel, work != nullptr);
    if (work) {
        SetUsable(m_btnProduction, COMMON_CONST_INFO::ABLE_TO_USE_ITEM_PRODUCTION_ACCEL > 0);
        // While work is running, the label counts down to its end, so the time that the selected
        // recipe would take must not overwrite it.
        return ShowTime();
    }
    if (!RowOf(m_selected)) return;
    m_lblTime->text = Util::TimeSpanSecToDigitalString(Seconds(), {.absolutely = true});
    m_lblBtn->text = Util::Text("COMMON_UI_BUTTON_CREATE");
    // A locked recipe can be selected to look at its costs, but it can't be made. Only a row with
    // openLevel 0 counts.
    const bool canMake = m_sheetItem->FindItemIndexByData<Recipe>([&](const Recipe& recipe) {
        return recipe.craft == m_selected && recipe.openLevel == 0;
    }) >= 0;
    SetUsable(m_btnProduction, canMake);
}
void GUI_KeyItemWindow::ShowTime() {
    const Task work = Work();
    // The timer calls this even when nothing is being made. Returning here keeps the duration that
    // ShowButtons has written.
    if (!work) return;
    m_lblTime->text = Util::GameTimeSpanToDigitalString(work->EndTime, {.absolutely = true});
    m_lblBtn->text = Util::Text("BASE_UI_AIRCRAFT_FACTORY_DETAIL_DESC_32");
}

void GUI_KeyItemWindow::OnClick_Production() {
    const auto building = Building();
    if (!building || m_selected.IsEmpty() || building->ReadyForAssignGoods()) return;
    // Running work turns the click into speeding up. The return below applies even if that is
    // switched off, so a second order is never sent from here.
    if (const Task work = Work()) {
        if (COMMON_CONST_INFO::ABLE_TO_USE_ITEM_PRODUCTION_ACCEL > 0) {
            GUI_TimedTaskAccelerationPopup::DoOpenByCondition(work->MyObjID);
        }
        return;
    }
    std::vector<ContentValue> lacked;  // only what gold could buy; the server checks the rest
    Util::VerifyConsumptionsNew(Costs(), &lacked);
    // Each price that is short gets a message of its own, and only then does the method give up.
    for (const ContentValue& lack : lacked) {
        ToastMessage::Show(Util::TextFormat("BASE_UI_DEPOT_DETAIL_DESC_18", GUI_Utility::GetItemName(lack.ContentID),
                                            Util::MakeAmountString(lack.Value)));
    }
    if (!lacked.empty()) return;
    const bool hasLeft = SendHandle::SendGS_BUILDING_PRODUCT_REQ(building->BuildingKind(), m_selected.Category(),
                                                                 static_cast<std::int32_t>(m_selected.KIND()),
                                                                 static_cast<std::int32_t>(m_selected.Value1()), {});
    // If the request didn't go out, the window stays open and the stored choice is unchanged.
    if (!hasLeft) return;
    const Workshop* const workshop = WorkshopOf(building->BuildingKind());
    if (workshop) workshop->chosen = m_selected;
    Close();
}

// Only asks. The request is sent by Cancel, after the player has agreed.
void GUI_KeyItemWindow::OnClick_Cancel() {
    if (m_selected.IsEmpty() || !Work()) return;
    const std::string warning = Util::Text("What it took won't come back, and the work would begin anew.");
    Ask(Util::Text("UI_COMMON_NOTICE"), warning + "\n\n" + Util::Text("Do you want to cancel it?"),
        &GUI_KeyItemWindow::Cancel);
}
void GUI_KeyItemWindow::Cancel() {
    const auto building = Building();
    if (!building || !Work()) return;  // the work ended while the question was open
    // Closes only if the request went out; otherwise the player can try again.
    if (SendHandle::SendGS_BUILDING_PRODUCT_CANCEL_REQ(building->BuildingKind(), m_position)) Close();
}

void GUI_KeyItemWindow::OnTaskChanged(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    // The test for 0 keeps an idle window from taking a change with ID 0 for its own.
    const bool isOurs = m_work != 0 && changed.timedTaskID == m_work;
    // Changes to other tasks, and changes that leave ours running, such as a new end time, only
    // need the buttons redrawn.
    if (!isOurs || !changed.taskRemoved) return ShowButtons();
    // Our task is gone, whether finished or cancelled. The stack is cleared before closing, so no
    // earlier window is left in it to return to.
    HistoryManager::Instance().ClearUIStack();
    Close();
}

static const Named<GUI_KeyItemWindow> s_named;

}  // namespace game
