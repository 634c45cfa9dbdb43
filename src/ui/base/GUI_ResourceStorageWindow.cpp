/*
 * Compares, for each resource, the amount the player holds with the amount the depot protects, as
 * two numbers and a bar. ShowAll fills one group of widgets per resource and is run again when the
 * resource points change. It gets the protected amount from SafeAmount, which reads the depot's
 * table row and applies the buffs.
 */
#include "ui/base/GUI_ResourceStorageWindow.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabNotice.h"
#include "model/buffs/BuffContents.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

void GUI_ResourceStorageWindow::OnBuilt() {
    Draws(&GUI_ResourceStorageWindow::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(btn_Close, &GUI_ResourceStorageWindow::OnClick_Close);
}
void GUI_ResourceStorageWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}
std::string GUI_ResourceStorageWindow::MainTitle() const {
    return Util::Text("BASE_UI_DEPOT_DETAIL_DESC_11");
}

// The amount comes from the highest depot level the player has, so further depots of lower level
// add nothing.
static std::int64_t SafeAmount(EnumResourcePoint resource) {
    constexpr eBuildingKind kDepot = eBuildingKind::DEPOT;
    const auto* const row = COMMON_BUILDING_DEPOT_INFO::Instance().GetTABLE(
        static_cast<std::int64_t>(kDepot), User::BuildingContainer().GetBuildingHighestLevel(kDepot));
    // Without a table row the result is 1, which keeps the division in ShowAll defined.
    if (!row) return 1;
    // The base amount is looked up for the single resource, but the buff is the one for the whole
    // Resource category, so it applies to all of them alike.
    return BuffContents::Building.GetBuffedQuantity(
        BuffContents::EffectID(EnumBuffCategory::CapacityProtect, EnumCategory::Resource),
        ObjIDAnalyzer::FindInElements(row->Protection, ObjID::MakeContentID(EnumCategory::Resource, resource))
            .Value1());
}

void GUI_ResourceStorageWindow::ShowAll() {
    lbl_characterMessage->text = Util::GetStorageNotice(lbl_characterMessage->text);
    lbl_resourceStatusText->text = Util::Text("BASE_UI_DEPOT_DETAIL_DESC_12");
    for (std::size_t i = 0; i < kResources; ++i) {
        // Resources count from 1 and the widget lists from 0, so index 0 is resource 1 and takes
        // its name from COMMON_RESOURCE_1_NAME.
        const auto resource = static_cast<EnumResourcePoint>(i + 1);
        const std::int64_t held = User::ResourcePointContainer().GetAmount(resource), safe = SafeAmount(resource);
        lbl_resourceName[i]->text = Util::Text("COMMON_RESOURCE_" + std::to_string(i + 1) + "_NAME");
        lbl_resourceOwnCapacityText[i]->text = Util::Text("BASE_UI_DEPOT_DETAIL_DESC_14");
        lbl_progressProtectCapacityText[i]->text = Util::Text("BASE_UI_DEPOT_DETAIL_DESC_15");
        lbl_resourceOwnCapacity[i]->text = Util::MakeAmountString(held, {.fullset = true});
        lbl_resourceProtectCapacity[i]->text = Util::MakeAmountString(safe, {.fullset = true});
        Util::SetIcon(spr_resourceIcon[i], ObjID(EnumCategory::Resource, resource));
        // Holding 300 with 1200 protected gives 0.25. When nothing is protected, the bar is full
        // if the player holds anything and empty otherwise, which avoids dividing by zero.
        progress_resourceCurrentCapacity[i]->value =
            safe > 0 ? static_cast<float>(held) / static_cast<float>(safe) : held > 0;
    }
}

static const Named<GUI_ResourceStorageWindow> s_named;

}  // namespace game
