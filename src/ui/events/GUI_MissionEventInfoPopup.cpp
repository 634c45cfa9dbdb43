/*
 * Fills the popup from the mission's table row, then explains its points in one of two panels: a
 * line of text, or a list of resources. ShowAll picks the panel by the mission's completion
 * condition and calls ShowPoints just for the list. ShowPoints prepares finished strings, so Block
 * only copies them into its widgets.
 */
#include "ui/events/GUI_MissionEventInfoPopup.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "model/missions/MissionContainer.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_MissionEventInfoPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_MissionEventInfoPopup::ShowAll);
    m_closeButtons = {btn_confirm};
}
void GUI_MissionEventInfoPopup::ShowAll() {
    const auto* const mission = COMMON_MISSION_INFO::Instance().GetTABLE(m_param.missionKind);
    Util::TextTo(lbl_confirm, "UI_COMMON_CONFIRM_CHECK");
    Util::TextTo(lbl_title, mission ? mission->NameTextKey : "");
    Util::TextTo(lbl_infoTitle, mission ? mission->ActionGroupTextKey : "");
    // A mission that isn't in the table gets empty titles, and both panels stay as they were.
    if (!mission) return;
    static constexpr struct {
        int condition;
        std::string_view textKey;  // empty: shows the points for each resource instead
    } kInfos[] = {{100, ""},
                  {200, ""},
                  {201, ""},
                  {300, ""},
                  {400, ""},
                  {500, ""},
                  {600, ""},
                  {700, ""},
                  {800, "MISSION_EVENT_MONSTER_KILL_POINT_DESC"},
                  {802, "MISSION_EVENT_MONSTER_KILL_POINT_DESC"},
                  {804, "MISSION_EVENT_KILLFORGOTTONLAB_POINT_DESC"},
                  {807, "MISSION_EVENT_KILLELITE_POINT_DESC"},
                  {809, "MISSION_EVENT_KILLEMPIER_POINT_DESC"}};
    // The condition's category selects the entry. For example, 804 finds a text key and shows
    // go_textInfo, while 300 finds an empty key and shows go_pointInfo with the list.
    const int condition = static_cast<int>(mission->CompleteCondition.Category());
    const auto info = std::ranges::find(kInfos, condition, [](const auto& each) { return each.condition; });
    // For a condition that isn't listed, neither panel is switched on or off.
    if (info == std::end(kInfos)) return;
    Show(go_pointInfo, info->textKey.empty());
    Show(go_textInfo, !info->textKey.empty());
    Util::TextTo(lbl_textInfo, info->textKey);
    if (info->textKey.empty()) ShowPoints();
}
void GUI_MissionEventInfoPopup::ShowPoints() {
    using enum EnumResourcePoint;
    std::vector<ItemData> rows;
    for (const EnumResourcePoint resource : {Food, Oil, Iron, Dollar}) {
        const auto* const row = CLIENT_RESOURCE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(resource));
        const double points = MissionContainer::GetEventMissionPointByResourceType(resource);
        // The row is added before the table row is checked, so the sheet gets four rows in a fixed
        // order. A resource without a table row leaves a blank one.
        rows.push_back({});
        if (!row) continue;
        rows.back() = {std::string(row->SpritePortraitKey),
                       Util::TextFormat("MISSION_EVENT_MISSION_POINT_RESOURCE", Util::Text(row->Name), points),
                       *Format("{0}", points)};
    }
    sheet_list->SetItems<Block>(std::move(rows));
    sheet_list->SetViewPositionToItemAt(0);
}
void GUI_MissionEventInfoPopup::Block::OnUpdatedBlock(const ItemData& item) {
    Util::SpriteTo(spr_icon, item.iconSpriteKey);
    lbl_quantity->text = item.title;
    lbl_point->text = item.point;
}

static const Named<GUI_MissionEventInfoPopup> s_named;

}  // namespace game
