/*
 * Turns the stored reports of one category into sheet rows: a title with the time, followed by a
 * row with the details. The category in the parameter decides which of the two sheets is visible,
 * which report type is read and which caption appears. A click on a position comes back from the
 * block through the sheet as an ItemNotify event, asks the server for that cell and closes the
 * popup. Clearing the reports is a separate request for the category.
 */
#include "ui/battles/GUI_ResourceReportPopup.h"

#include "core/text/Format.h"
#include "data/rows/ResourcePoint.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "requests/Field.h"
#include "requests/Missions.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_ResourceReportPopup::OnBuilt() {
    using Me = GUI_ResourceReportPopup;
    NeedParam(m_param);
    m_titleLabels = {lbl_title};
    // Ties ShowAll to the table of first-time contents, from which all rows are built.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS});
    // These events start at the position buttons of the turret and gathering blocks. Building
    // blocks have no such button, so there is no handler for them.
    BindSheetEvent(sheetBattle, eSheetEvent::ItemNotify, &Me::GoToTurret);
    BindSheetEvent(sheetResorce, eSheetEvent::ItemNotify, &Me::GoToGathered);
}
void GUI_ResourceReportPopup::OnRefreshed(const Param&, bool opening) {
    // Scrolls to the top only on opening; a later refresh must not tear the reader away from the
    // current row.
    if (!opening) return;
    sheetBattle->SetViewPositionToItemAt(0);
    sheetResorce->SetViewPositionToItemAt(0);
}
// The content id is made with 0 in place of a single report's kind, so the request names only the
// category.
void GUI_ResourceReportPopup::Forget() const {
    SendHandle::SendGS_FIRST_CONTENTS_REPORT_CLEAR_REQ(
        static_cast<std::int64_t>(ObjID::MakeContentID(m_param.eCategory, 0)));
}
// The place belongs to a row of the sheet, so its cell is read before the popup closes.
void GUI_ResourceReportPopup::GoTo(const Place& place) {
    SendHandle::SendGS_FIELD_POS_SEARCH_REQ(place.cell.Clipped(), EnumFieldObjectFindType::Normal);
    Close();
}

void GUI_ResourceReportPopup::ShowAll() {
    // Only IsleResource uses the gathering sheet; whatever else is passed goes to the battle
    // sheet.
    const bool isGathering = m_param.eCategory == EnumCategory::IsleResource;
    Show(sheetBattle, !isGathering);
    Show(sheetResorce, isGathering);
    SetCaption(Util::Text(isGathering ? "COMMON_RESOURCE_REPORT_TITLE" : "COMMON_BUILDING_REPORT_TITLE"));
    isGathering ? ShowGathered() : ShowDamages();
}
// Report has to be the type that belongs to the category, and the caller must pair them correctly.
// The category is checked before Get, so contents of other categories are never read as this type.
// Rows follow the order of the repository.
template <class Report, class Add>
static void ForEachReport(EnumCategory category, const Add& add) {
    for (const auto& [id, content] : User::FirstContentsContainer().Repository()) {
        if (content->GetContentCategory() == category) add(id, content->template Get<Report>());
    }
}
// Key of a row for both sheets. It is generic because it is called with each row type of the
// variant, so a new row type needs a report field too. The title and the details of one report
// yield the same number.
static constexpr auto kReport = [](const auto& row) { return row.report; };

// Gathering

static std::string_view TitleOf(EnumResourcePoint resource) {
    switch (resource) {
        case EnumResourcePoint::Food:
            return "COMMON_RESOURCE_REPORT_SUB_TITLE_FOOD";
        case EnumResourcePoint::Oil:
            return "COMMON_RESOURCE_REPORT_SUB_TITLE_OIL";
        case EnumResourcePoint::Iron:
            return "COMMON_RESOURCE_REPORT_SUB_TITLE_IRON";
        case EnumResourcePoint::Dollar:
            return "COMMON_RESOURCE_REPORT_SUB_TITLE_DOLLAR";
        default:
            return "";
    }
}
void GUI_ResourceReportPopup::ShowGathered() {
    std::vector<std::variant<Title, Gathered>> rows;
    ForEachReport<CollectReportInfo>(m_param.eCategory, [&](std::uint64_t id, const CollectReportInfo& report) {
        const EnumResourcePoint resource = report.eResourceType;
        // Gathering reports use the real time formatter here, whereas turret and building reports
        // use the game time one. The two are not interchangeable.
        rows.emplace_back(Title{id, TitleOf(resource), Util::RealTimeSpanToStringRoughly(report.Time)});
        // The inner braces fill the Place base in the order of its fields, and the resource and
        // amount follow. Reordering the fields in the header would change what lands where.
        rows.emplace_back(Gathered{{id,
                                    Util::Text(report.Name),
                                    report.Level,
                                    Util::GetTextResourcePortraitName(resource),
                                    {report.PosX, report.PosY}},
                                   resource,
                                   report.Collectd});
    });
    // The block types have to cover the row types of the variant: Title is drawn by TitleBlock and
    // Gathered by GatheredBlock.
    sheetResorce->ShowItems<TitleBlock, GatheredBlock>(std::move(rows), kReport);
}
void GUI_ResourceReportPopup::GatheredBlock::OnUpdatedBlock(const Gathered& gathered) {
    lbl_nameTitle->text = gathered.name;
    Util::SetLevelUI(lbl_level, spr_LevelBG, gathered.level);
    // The target's icon is the portrait chosen for the resource; the smaller detail next to the
    // amount comes from the resource's ObjID instead.
    Util::SpriteTo(spr_targetIcon, gathered.icon);
    lbl_position->text = Util::GetTextPosition(gathered.cell.x, gathered.cell.y);
    Util::SetIcon(spr_resoureIcon, ObjID(EnumCategory::Resource, gathered.resource));
    lbl_collectValue->text = Util::WholeAmount(gathered.amount);
}
void GUI_ResourceReportPopup::TitleBlock::OnUpdatedBlock(const Title& title) {
    // An empty key must not reach the text lookup.
    lbl_title->text = title.textKey.empty() ? "" : Util::Text(title.textKey);
    lbl_receiveTime->text = title.when;
}

// Turrets and buildings

void GUI_ResourceReportPopup::ShowDamages() {
    std::vector<std::variant<Title, TurretShot, Damage>> rows;
    const auto addTurret = [&](std::uint64_t id, const GuildTurretReportInfo& report) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(
            static_cast<std::int64_t>(ObjID::GetKIND(report.DamagedHeroContentID)));
        // Leaves before the title is added, so a hero that is missing from the table doesn't leave
        // a heading with nothing below it.
        if (!hero) return;
        rows.emplace_back(
            Title{id, "COMMON_BUILDING_REPORT_SUB_TITLE_TURRET", Util::GameTimeSpanToStringRoughly(report.Time)});
        rows.emplace_back(TurretShot{{id,
                                      Util::MakeNameTagText("", report.GuildNick, report.Name),
                                      report.Level,
                                      hero->RoundPortraitSpriteKey,
                                      {report.PosX, report.PosY}},
                                     report.DamagedUnits});
    };
    const auto addBuilding = [&](std::uint64_t id, const GuildBuildingReportInfo& report) {
        // The table is keyed by kind, so the kind is taken out of the full content id first.
        const auto* const building = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(
            static_cast<std::int64_t>(ObjID::GetKIND(report.TargetContentID)));
        // As with turrets, an unknown building drops the title as well as the details.
        if (!building) return;
        rows.emplace_back(
            Title{id, "COMMON_BUILDING_REPORT_SUB_TITLE_BUILDING", Util::GameTimeSpanToStringRoughly(report.Time)});
        rows.emplace_back(
            Damage{{id, Util::Text(building->Name), report.Level, building->Icon, {report.PosX, report.PosY}},
                   report.Damage,
                   report.CurBuildingHP,
                   report.MaxBuildingHP});
    };
    // ShowAll sends every category but IsleResource here, and all of those except GuildTurret are
    // read as building reports.
    if (m_param.eCategory == EnumCategory::GuildTurret) {
        ForEachReport<GuildTurretReportInfo>(m_param.eCategory, addTurret);
    } else {
        ForEachReport<GuildBuildingReportInfo>(m_param.eCategory, addBuilding);
    }
    sheetBattle->ShowItems<TitleBlock, TurretBlock, BuildingBlock>(std::move(rows), kReport);
}
void GUI_ResourceReportPopup::TurretBlock::OnUpdatedBlock(const TurretShot& shot) {
    // A report without lost units counts as a shot that hit nobody. This picks the text and also
    // the flag handed to ShowOutcome, which is true for a miss.
    const bool hasHit = !shot.lostUnits.empty();
    ShowOutcome(*lbl_result, hasHit ? "BASE_UI_DEFENSE_BASE_DETAIL_DESC_17" : "BASE_UI_DEFENSE_BASE_DETAIL_DESC_16",
                !hasHit);
    lbl_nameTitle->text = shot.name;
    Util::SpriteTo(spr_targetIcon, shot.icon);
    Util::SetLevelUI(lbl_level, spr_level, shot.level);
    lbl_position->text = Util::GetTextPosition(shot.cell.x, shot.cell.y);
    sheet_DamagedUnits->SetItems<LostUnitBlock>(shot.lostUnits);
    // Each update starts the inner list at its first unit, wherever it was scrolled before.
    sheet_DamagedUnits->SetViewPositionToItemAt(0);
}
void GUI_ResourceReportPopup::BuildingBlock::OnUpdatedBlock(const Damage& damage) {
    lbl_buildingTitle->text = damage.name;
    Util::SetLevelUI(lbl_buildingLevel, spr_buildingLevelBG, damage.level);
    Util::SpriteTo(spr_buildingIcon, damage.icon);
    lbl_position->text = Util::GetTextPosition(damage.cell.x, damage.cell.y);
    lbl_damage->text = Util::TextFormat("COMMON_BUILDING_REPORT_CONTENT_HP", Util::WholeAmount(damage.damage));
    // Joins the health left and the full health into one argument, since the text has a single
    // place for both.
    lbl_durability->text =
        Util::TextFormat("COMMON_BUILDING_REPORT_CONTENT_HP_1",
                         Util::WholeAmount(damage.health) + "/" + Util::WholeAmount(damage.mostHealth));
}

static const Named<GUI_ResourceReportPopup> s_named;

}  // namespace game
