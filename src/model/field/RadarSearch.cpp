/*
 * Sends a search for a target on the field map if the player's radar allows it, and otherwise
 * tells the player what is lacking. The checks run in a fixed order, from a complete target
 * through an existing radar and its level to the request interval, and the first that fails ends
 * the attempt. Without a radar the popup function takes over, which either names the needed radar
 * level or offers the way to the district where a radar can be built.
 */
#include "model/field/RadarSearch.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/PlayerMessage.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingObj.h"
#include "model/base/DistrictContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "requests/Field.h"

namespace game {

static void TellNeededRadar(std::int64_t targetLevel) {
    PlayerMessage::Toast(Util::TextFormat("BASE_UI_RADAR_DETAIL_DESC_11",
                                          COMMON_BUILDING_INFO::Instance().GetSearchableRadarLevel(targetLevel)));
}

void Util::SendMonsterSearchRequest(const SendHandle::FieldSearch& wanted,
                                    const engine::Callable<void()>& gotoDistrict) {
    SendHandle::FieldSearch search = wanted;
    // An incomplete target is dropped without a message.
    if (search.category == EnumCategory::NoneCategory || search.kind == 0 || search.level == 0) return;
    const auto radar = User::BuildingContainer().FindBuilding(eBuildingKind::RADARBASE);
    if (!radar) {
        ShowRadarBaseNotExistDistrictPopup(gotoDistrict);
        return;
    }
    const auto& table = COMMON_BUILDING_INFO::Instance();
    const auto* const row = table.GetTABLE(static_cast<std::int64_t>(eBuildingKind::RADARBASE), radar->BuildingLevel,
                                           COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL);
    // A radar that reaches level 10 may search for level 10, while level 12 brings up the message.
    // If the radar has no row, this check is skipped.
    if (row && row->Max_target_level < search.level) return TellNeededRadar(search.level);
    search.isNewSearch = true;
    auto& searches = User::RaderSearchContainer();
    // The order matters: nothing is sent within the interval, and the request is noted only when
    // sending succeeded, so a failed attempt doesn't start a new wait.
    if (searches.CheckRequestInterval() && SendHandle::SendGS_FIELD_SEARCH_REQ(search)) searches.NoteRequest();
}

// The district where a radar can be built; 0: none.
static std::int64_t RadarDistrict() {
    const auto isRadar = [](const ObjID& building) {
        return building.Category() == EnumCategory::Building &&
               building.KIND() == static_cast<std::uint64_t>(eBuildingKind::RADARBASE);
    };
    for (const auto& district : COMMON_DISTRICT_INFO::Instance().GetDISTRICT()) {
        if (std::ranges::any_of(district.ConstructBuilding, isRadar)) return district.KIND;
    }
    return 0;
}
bool Util::ShowRadarBaseNotExistDistrictPopup(const engine::Callable<void()>& gotoDistrict) {
    if (COMMON_DISTRICT_INFO::Instance().GetDISTRICT().empty()) return false;
    const std::int64_t district = RadarDistrict();
    const auto owned = User::DistrictContainer().GetData(static_cast<std::uint64_t>(district));
    // With the district completed there is no need to lead the player there, so the level message
    // is shown. It uses the level selected in the container, as this function isn't given one.
    if (owned && owned->State == EnumDistrictState::DistrictCompleted) {
        TellNeededRadar(User::RaderSearchContainer().selected.level);
        return true;
    }
    // Both values are captured by copy, so the callback stays valid even when the answer comes
    // after this function has returned.
    const auto answered = [district, gotoDistrict](bool yes) {
        // District 0 means that no district offers a radar, so a yes then leads nowhere. Otherwise
        // the caller's optional step runs before the district is shown.
        if (!yes || district <= 0) return;
        if (gotoDistrict) gotoDistrict();
        ShowAtHome(ObjID(EnumCategory::District, district));
    };
    PlayerMessage::Ask(Text("UI_COMMON_NOTICE"), Text("BASE_UI_RADAR_DETAIL_DESC_14"),
                       Text("COMMON_UI_BUTTON_SECTOR3_LINK"), Text("UI_COMMON_CONFIRM_CANCEL"), answered);
    return true;
}

}  // namespace game
