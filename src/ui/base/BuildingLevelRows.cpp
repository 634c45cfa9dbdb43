/*
 * Builds one row for each level of a building that the table knows and draws it in a sheet.
 * BuildingLevelRows walks the levels upwards and hands each table row, with the row of the level
 * below, to ContentsOf, which picks the text by the kind of building: a fixed phrase, the player's
 * resource points, the units that are new, or a capacity found through kRooms. The player's level
 * travels along in every row, so BuildingLevelBlock can style a row from that row alone.
 */
#include "ui/base/BuildingLevelRows.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

using enum eBuildingKind;

// How a building tells its capacity: a text for its first property of the category `room`.
struct RoomText {
    eBuildingKind kind;
    EnumBuffCategory room;
    // Set for a building that tells the same amount in a second line.
    std::string_view key, other = {};
};
static constexpr RoomText kRooms[] = {
    {HEROCAMP, EnumBuffCategory::Capacity, "BASE_UI_HERO_CAMP_DETAIL_DESC_01"},
    {INN, EnumBuffCategory::Capacity, "BASE_UI_INN_DETAIL_DESC_01"},
    {HOSPITAL, EnumBuffCategory::CapacityInjure, "BASE_UI_HOSPITAL_DETAIL_DESC_01"},
    {VEHICLE_GARAGE, EnumBuffCategory::Capacity, "BASE_UI_VEHICLE_GARAGE_DETAIL_DESC_01"},
    {AIRCRAFT_GARAGE, EnumBuffCategory::Capacity, "BASE_UI_AIRCRAFT_GARAGE_DETAIL_DESC_01"},
    {MAINTENANCE, EnumBuffCategory::CapacityInjure, "BASE_UI_MAINTENANCE_DETAIL_DESC_01",
     "BASE_UI_MAINTENANCE_DETAIL_DESC_02"},
};
// Takes the first property of the wanted category and ignores later ones; a row without one tells
// 0. With `other` set, the same amount fills both texts, joined by a line break.
static std::string RoomOf(const BuildingRow& row, const RoomText& text) {
    const auto room = std::ranges::find(row.Properties, text.room, &ObjID::Category<EnumBuffCategory>);
    const std::int64_t amount = room == row.Properties.end() ? 0 : ObjIDAnalyzer::GetPropertyValue(*room);
    const std::string first = Util::TextFormat(text.key, amount);
    return text.other.empty() ? first : first + "\n" + Util::TextFormat(text.other, amount);
}

static std::string NewUnits(const BuildingRow& row, const BuildingRow* before) {
    std::string names;
    for (const ObjID& unit : row.Products) {
        // Without a row before, every product counts as new, as at level 1.
        const bool isOld = before && std::ranges::find(before->Products, unit) != before->Products.end();
        if (isOld) continue;
        names += Util::GetNameFrom(unit) + " " + Util::Text("BASE_UI_VEHICLE_FACTORY_DETAIL_DESC_14") + "\n";
    }
    return names.empty() ? Util::Text("COMMON_UI_NO_CHANGE_INFO") : names;
}

static std::string ContentsOf(eBuildingKind kind, const BuildingRow& row, const BuildingRow* before) {
    const auto held = [](EnumResourcePoint point) { return User::ResourcePointContainer().GetAmount(point); };
    switch (kind) {
        case HEAD_QUARTER:
        case LAB:
            return Util::Text("COMMON_UI_NO_CHANGE_INFO");
        case RADARBASE:
            return Util::TextFormat("BASE_UI_RADAR_DETAIL_DESC_01", 0) + "\n" +
                   Util::TextFormat("BASE_UI_RADAR_DETAIL_DESC_02", held(EnumResourcePoint::CommanderSearchPoint));
        case BARRACK:
        case VEHICLE_FACTORY:
        case AIRCRAFT_FACTORY:
            return NewUnits(row, before);
        case DEPOT:
            return Util::TextFormat("BASE_UI_DEPOT_DETAIL_DESC_01", held(EnumResourcePoint::Food)) + "\n" +
                   Util::TextFormat("BASE_UI_DEPOT_DETAIL_DESC_02", held(EnumResourcePoint::Iron)) + "\n" +
                   Util::TextFormat("BASE_UI_DEPOT_DETAIL_DESC_03", held(EnumResourcePoint::Oil)) + "\n" +
                   Util::TextFormat("BASE_UI_DEPOT_DETAIL_DESC_04", held(EnumResourcePoint::Dollar)) + "\n";
        default: {
            const auto* const room = std::ranges::find(kRooms, kind, &RoomText::kind);
            // Kinds without an entry in kRooms get an empty text but keep their row.
            return room == std::end(kRooms) ? std::string() : RoomOf(row, *room);
        }
    }
}

std::vector<BuildingLevel> BuildingLevelRows(eBuildingKind kind, int current) {
    const auto& buildings = COMMON_BUILDING_INFO::Instance();
    std::vector<BuildingLevel> levels;
    const BuildingRow* before = nullptr;
    // Levels count from 1 to the highest inclusive; a level without a table row is left out.
    for (int level = 1; level <= buildings.GetMaxLevel(static_cast<std::int64_t>(kind)); ++level) {
        const BuildingRow* const row = buildings.GetTABLE(static_cast<std::int64_t>(kind), level);
        if (row) levels.push_back({level, current, ContentsOf(kind, *row, before)});
        before = row;
    }
    return levels;
}

void BuildingLevelBlock::OnUpdatedBlock(const BuildingLevel& row) {
    // With current 4, level 5 gets the bar of the next level, 6 and above the one for later
    // levels, and 1 to 4 the one for levels reached. At the highest level no row is the next one.
    const int next = row.current + 1;
    m_sprLevelBG->spriteName = row.level == next  ? "Win32_Tittle_bar_02"
                               : row.level > next ? "Win32_Tittle_bar_01"
                                                  : "Win32_Tittle_bar_05";
    m_lblLevel->text = std::to_string(row.level);
    m_lblContents->text = row.contents;
    for (Label* const label : {m_lblLevel.get(), m_lblContents.get()}) {
        Util::LabelColorTo(label, row.level > next ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    }
    // Set for both outcomes, so a block that is given another row doesn't keep the old highlight.
    m_bgSelected->object().setActive(row.level == next);
    m_fxSelected.Show(row.level == next ? "FX_UI_BUILDINGUPGRADE_LIST_SELECTED" : "");
}

}  // namespace game
