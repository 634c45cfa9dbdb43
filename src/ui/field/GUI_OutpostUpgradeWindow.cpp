/*
 * Shows what an outpost gains and needs for its next level, and sends the upgrade request. RowOf
 * finds the table row of a level: without a row for the current level the outpost counts as gone,
 * while a missing row for the next one means that the highest level is reached. ShowAll fills the
 * window from these two rows and decides whether the upgrade button is usable, so the click
 * handler sends without a check of its own.
 */
#include "ui/field/GUI_OutpostUpgradeWindow.h"

#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/buffs/BuffContents.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/field/OutpostNeeds.h"
#include "ui/system/GUIScene.h"

namespace game {

// With levelsUp 1 an outpost of level 4 gets the row of level 5. The result is null when the table
// has no such row.
static const OutpostRow* RowOf(const FODIsleOutpost& outpost, int levelsUp = 0) {
    return COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(outpost.MyObjID.KIND()),
                                                           outpost.Level + levelsUp);
}

void GUI_OutpostUpgradeWindow::OnBuilt() {
    using Me = GUI_OutpostUpgradeWindow;
    NeedParam(m_param);
    // The needs and the buffed time can change with the player's goods, research and buildings, so
    // those events redraw the window too.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELD_OBJECT, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM,
                         ID::DATA_BASE_INFO_LAB, ID::DATA_BASE_INFO_BUILDING});
    BindControlEvent(btnUpgrade, &Me::OnClickUpgrade);
    needs.tellsLack = true;
    needs.Bind(*this, [this] { return Param(m_param); });
}
void GUI_OutpostUpgradeWindow::OnOpened(const Param& param) {
    if (Outpost()) Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
}
Ptr<const FODIsleOutpost> GUI_OutpostUpgradeWindow::Outpost() const {
    const auto outpost = Field::FieldObjectContainer().GetGlobalObjectData<FODIsleOutpost>(m_param.outpost);
    // Testing the row here lets ShowAll use the row of the current level without a null check.
    return outpost && RowOf(*outpost) ? outpost : nullptr;
}
std::string GUI_OutpostUpgradeWindow::BuildingNameTitle() const {
    const auto outpost = Outpost();
    return outpost ? outpost->Name : "";
}
std::string GUI_OutpostUpgradeWindow::BuildingLevelTitle() const {
    const auto outpost = Outpost();
    return outpost ? std::to_string(outpost->Level) : "";
}

// Sorted by category, then by kind.
static std::vector<Need> NeedsOf(const OutpostRow& row) {
    std::vector<Need> needs;
    for (const auto* const list : {&row.Requirements, &row.Consumptions}) {
        for (const ObjID& id : *list) {
            // Empty entries and those with a first value of 0 make no need.
            if (id.IsEmpty() || id.Value1() == 0) continue;
            needs.push_back(OutpostNeed(id, "/ "));
            needs.back().leads = id.Category() != EnumCategory::Building;
        }
    }
    // The sort is stable, so entries with the same ContentID keep their order: requirements before
    // consumptions, each in table order.
    std::ranges::stable_sort(needs, {}, [](const Need& need) { return need.id.ContentID(); });
    return needs;
}
void GUI_OutpostUpgradeWindow::ShowAll() {
    const auto outpost = Outpost();
    if (!outpost) return Close();
    // The bar takes its name and level from this window, so one that is already open is refreshed
    // along with it. A closed bar isn't opened from here.
    if (const auto* const bar = GuiScene()->GetDisplay<GUI_WindowTitleMenuBar>(); bar && bar->IsOpened()) {
        Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .justRefresh = true});
    }
    const OutpostRow* const next = RowOf(*outpost, 1);
    Util::SpriteTo(sprBuilding, RowOf(*outpost)->PortraitSpriteKey);
    Show(lblMaxLevel, !next);
    Show(lblNextLevelText, next != nullptr);
    Show(goLevelUI_Next, next != nullptr);
    std::vector<ItemData> changes;
    // At the highest level this stays 0 and the changes stay empty, so the lists below are cleared
    // rather than left with old rows.
    std::int64_t seconds = 0;
    if (next) {
        Util::SetLevelUI(lblLevelUI_Next, sprLevelUIBG_Next, next->Level);
        changes = {{"COMMON_UI_OUTPOST_STAY_HEROS", next->MaxHero}, {"COMMON_UI_OUTPOST_DURABILITY", next->HP}};
        constexpr auto kTime = BuffContents::EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::IsleOutpost);
        seconds = BuffContents::Building.GetBuffedTime(kTime, next->Properties);
    }
    sheetInformation->SetItems<Block>(std::move(changes));
    needs.Show(next ? NeedsOf(*next) : std::vector<Need>());
    lblUpgradeTime->text = Util::TimeSpanSecToDigitalString(seconds, {.absolutely = true});
    // Met is asked after Show has passed on the current needs. The test of next is still required,
    // because at the highest level the list of needs is empty.
    SetUsable(btnUpgrade, next && outpost->Status == EnumOutpostStatus::Active && needs.Met());
}
void GUI_OutpostUpgradeWindow::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_Name->text = Util::Text(item.nameKey);
    lbl_Value->text = Util::MakeAmountString(item.value, {.fullset = true});
}

void GUI_OutpostUpgradeWindow::OnClickUpgrade() {
    SendHandle::SendGS_FIELD_USER_OUTPOST_UPGRADE_REQ(m_param.outpost);
    Close();
}

static const Named<GUI_OutpostUpgradeWindow> s_named;

}  // namespace game
