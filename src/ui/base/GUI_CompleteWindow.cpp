/*
 * Shows one of three celebrations, chosen by the type of the parameter that OnOpened receives, and
 * sets the time of its own closing there. Only a building's new level has a list: ShowLevel builds
 * it, and ShowLines reveals it row by row under the handle m_lines. HideLines runs beside it and
 * plays the rows' end animation shortly before the window closes. When the player starts to drag
 * the list, ShowAllLines stops the reveal and shows the visible rows at once.
 */
#include "ui/base/GUI_CompleteWindow.h"

#include "core/text/Number.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "ui/base/BuildingLines.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheetScrollView.h"

namespace game {

static constexpr std::string_view kAppear = "gui_completewindow_sheetblock_start";

void GUI_CompleteWindow::OnBuilt() {
    BindSheetEvent(sheet_info, eSheetEvent::DragStart, &GUI_CompleteWindow::ShowAllLines);
}
void GUI_CompleteWindow::OnOpened(const Param& param) {
    // A pointer is null when the parameter is of another type, so the three double as the
    // conditions below.
    const auto* const upgrade = param.As<PARAM_BUILDING_UPGRADE>();
    const auto* const unlock = param.As<PARAM_BUILDING_UNLOCK>();
    const auto* const piece = param.As<PARAM_GET_ITEM>();
    sheet_info->ClearAllItems();
    Show(obj_systemMessage, !piece);
    Show(obj_buildingIcon, !piece);
    Show(obj_itemIcon, piece);
    Show(obj_info, piece);
    // The list stays hidden until ShowLines shows it, which happens only for a new level.
    Show(sheet_info, false);
    if (upgrade) ShowLevel(*upgrade);
    if (unlock) ShowBuilding(unlock->buildingKind, "COMMON_UI_POPUP_BUILDING_UNLOCKED");
    if (piece) ShowItem(piece->itemObjID);

    const AnimatorState& plays = animator->state();
    // With no state playing, the window stays for 4 seconds and the rows begin to leave after 3.5.
    const double shown = plays.name.empty() ? 4 : plays.length * animator->speed;
    CloseAfter(shown);
    run(HideLines(shown - 0.5));
}

void GUI_CompleteWindow::ShowBuilding(eBuildingKind kind, std::string_view message) {
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(kind));
    lbl_systemMessage->text = Util::Text(message);
    // Without a table row the title, the description and the sprite key are emptied, so nothing
    // remains from an earlier building.
    lbl_title->text = row ? Util::Text(row->Name) : std::string();
    lbl_info->text = row ? Util::Text(row->NameDesc) : std::string();
    Util::SpriteTo(spr_buildingIcon, row ? row->PortraitKey : std::string_view());
}
void GUI_CompleteWindow::ShowItem(const ObjID& piece) {
    lbl_title->text = Util::GetNameFrom(piece);
    lbl_info->text = Util::Text("COMMON_UI_POPUP_GET_HERO_PIECE");
    slot_item->Show(piece, {.itemType = EnumItemType::PIECE});
}

// A new level

void GUI_CompleteWindow::ShowLevel(const PARAM_BUILDING_UPGRADE& upgrade) {
    ShowBuilding(upgrade.buildingKind, "COMMON_UI_POPUP_UPGRADE_COMPLETE");
    const auto building = User::BuildingContainer().FindBuilding(upgrade.buildingKind, upgrade.buildingPosition);
    // The title and portrait are already set here; a building that isn't found only goes without
    // the list.
    if (!building) return;
    const int level = building->BuildingLevel;
    // The building must already have its new level: at level 5 this row reads Lv.4 and Lv.5. As
    // this row is always there, the index into kHeights can't fall below 0.
    std::vector<ItemData> lines = {{.title = Util::Text("COMMON_UI_POPUP_BUILDING_LEVEL"),
                                    .value1 = "Lv." + std::to_string(level - 1),
                                    .value2 = "Lv." + std::to_string(level)}};
    for (const BuildingLine& line : NewLevelLines(upgrade.buildingKind, level)) {
        if (line.isNew) {
            lines.push_back({.title = line.title, .newUnitName = line.value});
        } else {
            lines.push_back({.title = line.title, .value1 = line.value, .value2 = line.after});
        }
    }
    constexpr float kHeights[] = {-132, -112, -92};  // few lines stand lower
    // One row takes -132, two take -112, and three or more take -92: five rows give min(5, 3) - 1
    // = 2. Scrolling is enabled only from the fourth row on.
    sheet_info->object().localPosition.y = kHeights[std::min<std::size_t>(lines.size(), 3) - 1];
    sheet_info->GetScrollView().setEnabled(lines.size() > 3);
    sheet_info->SetItems<Block>(std::move(lines));
    sheet_info->SetViewPositionToItemAt(0);
    m_lines = run(ShowLines());
}
void GUI_CompleteWindow::Block::OnUpdatedBlock(const ItemData& line) {
    const auto shown = [](const std::string& value) {
        // Only text that parses as a number is formatted as an amount; a value such as Lv.5 stays
        // as it is.
        const auto number = ParseNumber<std::int32_t>(value);
        return number ? Util::MakeAmountString(*number, {.fullset = true}) : value;
    };
    // Both values are needed, so a row with just one of them shows neither. The outer group must
    // also be shown for a new unit's name, because that label lies inside it.
    const bool hasValues = !line.value1.empty() && !line.value2.empty();
    lbl_title->text = line.title;
    Show(obj_beforeAfterInfo, hasValues || !line.newUnitName.empty());
    ShowText(lbl_unitName, line.newUnitName);
    Show(obj_upgradeInfo, hasValues);
    lbl_upgradeInfoValue1->text = shown(line.value1);
    lbl_upgradeInfoValue2->text = shown(line.value2);
}

std::vector<GUI_CompleteWindow::Block*> GUI_CompleteWindow::Lines() const {
    std::vector<Block*> lines;
    for (const int row : sheet_info->GetItemsInViewport()) {
        if (Block* const line = sheet_info->GetSheetBlockHandler<Block>(row)) lines.push_back(line);
    }
    return lines;
}
// Shows the lines one after the other.
Routine GUI_CompleteWindow::ShowLines() {
    co_await seconds(1);
    Show(sheet_info, true);
    sheet_info->UpdateAllItems();
    // Lines() finds only blocks of rows in the viewport, so the sheet is shown and updated first,
    // and its blocks are then hidden again to appear in turn.
    for (Block* const line : Lines()) line->object().setActive(false);
    for (int row = 0; row < sheet_info->ItemCount(); ++row) {
        // The first row appears after 1 second, the second after 1.7 and the third after 2.4. A
        // row without a block still takes its 0.7 seconds. Rows from the fourth on are switched on
        // without the animation.
        if (row > 0) co_await seconds(0.7);
        Block* const line = sheet_info->GetSheetBlockHandler<Block>(row);
        if (!line) continue;
        line->object().setActive(true);
        if (row < 3) line->anim->play(kAppear);
    }
}
Routine GUI_CompleteWindow::HideLines(double after) {
    co_await seconds(after);
    for (Block* const line : Lines()) line->anim->play("gui_completewindow_sheetblock_end");
}
void GUI_CompleteWindow::ShowAllLines() {  // the player has begun to scroll
    // A reveal still running would start the appear animation again on rows that are already
    // shown.
    m_lines.stop();
    for (Block* const line : Lines()) {
        line->object().setActive(true);
        line->anim->play(kAppear, 0, 1);
    }
}

static const Named<GUI_CompleteWindow> s_named;

}  // namespace game
