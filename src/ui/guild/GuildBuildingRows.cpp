/*
 * Builds the sorted list of one building type and draws its rows. RowsOf makes rows for standing
 * buildings, free places, possible researches and walls, PlaceInList gives each its sort key, and
 * the sheet shows them in three kinds of block. Rows carry ids rather than building data, so a
 * block reads the container again whenever it is updated. OfferOf is the common ground: the same
 * decision orders the list and chooses the texts and buttons of a row.
 */
#include "ui/guild/GuildBuildingRows.h"

#include <algorithm>
#include <limits>
#include <variant>

#include "core/Overloaded.h"
#include "core/content/GuildBuildingKind.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GuildBuildingLines.h"

namespace game {
using Kind = EnumGuildBuildingKind;
using Status = EnumGuildBuildingStatus;
using Tap = GuildBuildingTap;
using Building = GuildBuildingContainer::Building;
static const auto& Table() {
    return COMMON_GUILD_BUILDING_INFO::Instance();
}
static const auto& Buildings() {
    return MyGuild::GuildBuildingContainer();
}
static std::string PlaceOf(const GuildBuildingObj& building) {
    return *Format("X:{0}, Y:{1}", building.PosX, building.PosY);
}

// What the button of a row offers. The list is sorted in this order.
enum class BuildingOffer { Constructing, Upgrading, Rebuild, Build, Research, Complete, Nothing };

// None and Removed both count as a building that can be put up again. A status not named here
// leaves the row without any button.
static BuildingOffer OfferOf(Status status) {
    switch (status) {
        case Status::None:
        case Status::Removed:
            return BuildingOffer::Rebuild;
        case Status::Active:
            return BuildingOffer::Complete;
        case Status::Constructing:
            return BuildingOffer::Constructing;
        case Status::Upgrading:
            return BuildingOffer::Upgrading;
        default:
            return BuildingOffer::Nothing;
    }
}
// Also guards the drawing code: unless the result is Nothing, the kind has its default row and a
// row for the level in question. For Rebuild, Constructing, Upgrading and Complete the building
// exists too. OnUpdatedBlock and ShowGains dereference these without checks of their own, so a new
// offer has to keep this promise.
static BuildingOffer OfferOf(const GuildBuildingRow& row) {
    const auto kind = static_cast<std::int64_t>(row.building.KIND());
    // Free and Research rows hold just a kind in their id, so there is no building to look up, and
    // level 1 is checked for them.
    const Building building = row.type == GuildBuildingRow::Stands ? Buildings().GetData(row.building) : nullptr;
    if (!Table().GetDEFAULT(kind) || !Table().GetTABLE(kind, building ? building->Level : 1))
        return BuildingOffer::Nothing;
    switch (row.type) {
        case GuildBuildingRow::Free:
            return BuildingOffer::Build;
        case GuildBuildingRow::Research:
            return COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(row.research) ? BuildingOffer::Research
                                                                                   : BuildingOffer::Nothing;
        default:
            return building ? OfferOf(building->eStatus) : BuildingOffer::Nothing;
    }
}
bool CanGoThere(const GuildBuildingRow& row) {  // not to a wall, as walls have rows of their own
    const BuildingOffer offer = OfferOf(row);
    // These three offers come only from the status of an existing building, so a true result also
    // tells the caller that the building can be dereferenced.
    const bool stands =
        offer == BuildingOffer::Constructing || offer == BuildingOffer::Upgrading || offer == BuildingOffer::Complete;
    return stands && row.building.KIND() != static_cast<std::uint64_t>(Kind::Wall);
}

// Choosing the rows

static const COMMON_GUILD_RESEARCH_INFO::tagTABLE* FindResearchFor(Kind kind) {
    const auto levels = COMMON_GUILD_RESEARCH_INFO::Instance().GetCapacityResearchInfo(kind);
    // Takes the first level not yet learned, in the order of the table's answer. The result is
    // null if all are learned or no research raises the capacity of this kind, and the list then
    // gets no research row.
    const auto next = std::ranges::find_if(levels, [](const auto* level) {
        return !MyGuild::GuildResearchContainer().HasLearned(level->KIND, static_cast<std::int32_t>(level->LV));
    });
    return next == levels.end() ? nullptr : *next;
}
std::vector<Building> GuildWalls(const std::function<bool(Status)>& isWanted) {
    return Buildings().FindAll(
        [&](const GuildBuildingObj& building) { return building.Kind() == Kind::Wall && isWanted(building.eStatus); });
}
static bool IsWorking(Status status) {
    return Util::IsInWorking(status);
}
// The walls taken back are those with None or Removed, the same two statuses for which OfferOf
// gives Rebuild.
static WallSummary CountWalls() {
    return {.most = GuildManager::GetBuildingCapacity(Kind::Wall),
            .standing = std::ssize(GuildWalls(Util::IsInFieldActive)),
            .takenBack = std::ssize(
                GuildWalls([](Status status) { return status == Status::None || status == Status::Removed; }))};
}

using Row = std::variant<GuildBuildingRow, WallSummary, WallWork>;
// The sort key of a row. The defaulted comparison goes through the members as they are declared:
// offer, kind, what, newest. Moving a member therefore changes the order of the list.
struct Place {  // in the list
    BuildingOffer offer = BuildingOffer::Nothing;
    // Wall is the default because the summary and the wall works do not set a kind, yet have to
    // sort among the walls.
    std::uint64_t kind = static_cast<std::uint64_t>(Kind::Wall);
    // The order within the same offer and kind: the buildings themselves, then walls in work,
    // their summary, and research last.
    enum { Building, Work, Summary, Research } what = Building;
    std::uint64_t newest = 0;  // smaller for newer buildings, which come first
    auto operator<=>(const Place&) const = default;
};
static std::uint64_t AgeOf(const ObjID& id) {
    // Turns the order of the ids round for an ascending sort. Of the ids 5 and 9, the second gives
    // the smaller number and comes first.
    return std::numeric_limits<std::uint64_t>::max() - static_cast<std::uint64_t>(id.DatabaseID());
}
static Place PlaceInList(const Row& row) {
    const auto last = [](BuildingOffer offer) {
        // Nothing is declared after Complete, so the minimum pulls it back to Complete and leaves
        // the other offers as they are.
        return std::min(offer, BuildingOffer::Complete);
    };  // Complete and Nothing rank equally
    return std::visit(
        Overloaded{[&](const GuildBuildingRow& of) {
                       const bool isResearch = of.type == GuildBuildingRow::Research;
                       return Place{last(OfferOf(of)), of.building.KIND(),
                                    isResearch ? Place::Research : Place::Building, AgeOf(of.building)};
                   },
                   [&](const WallSummary&) { return Place{.offer = BuildingOffer::Complete, .what = Place::Summary}; },
                   [&](const WallWork& work) {
                       // Walls in work rank as Complete, not as Constructing. Otherwise they would
                       // leave their summary and move to the head of the list.
                       return Place{.offer = BuildingOffer::Complete, .what = Place::Work, .newest = AgeOf(work.wall)};
                   }},
        row);
}

// Goes through the kinds of the wanted type and adds rows in table order. The final sort puts them
// in their places.
static std::vector<Row> RowsOf(int type) {
    std::vector<Row> rows;
    for (const auto& look : Table().GetDEFAULT()) {
        if (look.Type != type) continue;
        const auto kind = static_cast<Kind>(look.KIND);
        const ObjID ofKind(EnumCategory::GuildBuilding, kind);
        const auto ids = Buildings().GetCollectionByKIND(kind);
        // The ids include buildings of any status, so one that was removed but is still in the
        // container takes up room too. With a capacity of 3 and two ids, one free row is added,
        // not one for each free place.
        const bool hasRoom = std::ranges::distance(ids) < GuildManager::GetBuildingCapacity(kind);
        if (kind == Kind::Wall) {  // one row stands for all walls
            // When there is no room left, the first wall lends its id to the row for all walls.
            // While there is room, the free row added below fills that role.
            if (!hasRoom && std::ranges::distance(ids) > 0)
                rows.emplace_back(GuildBuildingRow{.building = *ids.begin()});
            rows.emplace_back(CountWalls());
            for (const auto& wall : GuildWalls(IsWorking)) rows.emplace_back(WallWork{wall->MyObjID});
        } else {
            for (const ObjID& id : ids) rows.emplace_back(GuildBuildingRow{.building = id});
        }
        if (hasRoom) rows.emplace_back(GuildBuildingRow{.type = GuildBuildingRow::Free, .building = ofKind});
        // This does not depend on hasRoom: a kind can have a free row and a research row together.
        if (const auto* const research = FindResearchFor(kind)) {
            rows.emplace_back(GuildBuildingRow{GuildBuildingRow::Research, ofKind, research->KIND, research->LV});
        }
    }
    // Being stable, the sort leaves rows with equal places in the order in which they were added.
    std::ranges::stable_sort(rows, {}, PlaceInList);
    return rows;
}
void ShowGuildBuildings(UISheet& sheet, int type) {
    // The key tells which row is which, not what it shows. The research level is left out, and the
    // summary gets a constant because one row covers all walls.
    const Overloaded key{[](const GuildBuildingRow& row) { return std::tuple(row.type, row.building, row.research); },
                         [](const WallSummary&) { return 0; }, [](const WallWork& work) { return work.wall; }};
    // The block types are listed in the same order as the alternatives of Row.
    sheet.ShowItems<GuildBuildingBlock, WallSummaryBlock, WallWorkBlock>(RowsOf(type), key);
}

// A row

void GuildBuildingBlock::OnInitialized() {
    // Each button reports its own Tap as a number, so whoever handles the click can tell the
    // buttons of one row apart.
    NotifyOnClick(btn_construction, static_cast<int>(Tap::Build));
    NotifyOnClick(btn_rebuild, static_cast<int>(Tap::Rebuild));
    NotifyOnClick(btn_position, static_cast<int>(Tap::Place));
    NotifyOnClick(btn_command, static_cast<int>(Tap::Work));
    NotifyOnClick(btn_gotoResearch, static_cast<int>(Tap::Research));
}
void GuildBuildingBlock::OnUpdatedBlock(const GuildBuildingRow& row) {
    const auto kind = static_cast<std::int64_t>(row.building.KIND());
    const auto* const look = Table().GetDEFAULT(kind);
    // Null for a row that has only a kind. Below, it is used only where the offer proves that the
    // building exists.
    const Building building = Buildings().GetData(row.building);
    const BuildingOffer offer = OfferOf(row);

    lbl_title->text = look ? Util::Text(look->Name) : "";
    Util::SpriteTo(spr_Portrait, look ? look->Icon : "");
    spr_BG->grayscale = row.type == GuildBuildingRow::Research;
    Show(btn_position, CanGoThere(row));
    lbl_position->text = CanGoThere(row) ? PlaceOf(*building) : "";
    // All description parts are hidden first, so each case below only has to show its own and
    // nothing remains from an earlier row.
    for (const auto& part : {go_Desc_Slider, go_Desc_IconValue, go_Desc_BuffValue}) Show(part, false);
    Show(lbl_description, false);
    Show(lbl_Percent, false);
    Show(goResources, offer == BuildingOffer::Build);

    switch (offer) {
        case BuildingOffer::Rebuild:
            lbl_rebuildpoint->text = Util::WholeAmount(Table().GetTABLE(kind, building->Level)->RebuildPoint);
            ShowText(Util::Text(look->Desc));
            break;
        case BuildingOffer::Build:
            ShowText(Util::Text(look->Desc));
            ShowPrice(static_cast<Kind>(kind));
            break;
        case BuildingOffer::Research:
            ShowText(
                Util::TextFormat("GUILD_BUILDING_RESEARCH_CONDITION",
                                 Util::Text(COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(row.research)->Name)));
            break;
        case BuildingOffer::Constructing:
        case BuildingOffer::Upgrading: {
            // A fraction that fills the bar as it is and is multiplied by 100 for the label: 0.456
            // is shown as 45.6%.
            const float done = Buildings().GetConstructionProgressValue(row.building);
            ShowBar("COMMON_UNIT_SLOT_BUILD", building->GetCurrentContribution(),
                    Buildings().GetTotalContribution(*building), done);
            Show(lbl_Percent, true);
            lbl_Percent->text = *Format("{0:f1}%", done * 100);
            break;
        }
        case BuildingOffer::Complete:
            ShowGains(*building);
            break;
        case BuildingOffer::Nothing:
            break;
    }

    Show(btn_construction, offer == BuildingOffer::Build);
    Show(btn_rebuild, offer == BuildingOffer::Rebuild);
    Show(btn_command, offer == BuildingOffer::Constructing || offer == BuildingOffer::Upgrading);
    // Offers other than Upgrading all get the second text, but the button is visible only for
    // Constructing among them.
    lbl_command->text =
        Util::Text(offer == BuildingOffer::Upgrading ? "GUILD_UI_BUILDING_UPGRADE" : "GUILD_UI_BUILDING_PRODUCT");
    Show(btn_geted, offer == BuildingOffer::Complete);
    lbl_geted->text = Util::Text("GUILD_UI_BUILDING_PRODUCT_COMPLETE");
    Show(btn_gotoResearch, offer == BuildingOffer::Research);
}
void GuildBuildingBlock::ShowText(const std::string& text) {
    Show(lbl_description, true);
    lbl_description->text = text;
}
// The fill is passed separately from the two amounts, so the caller decides what a total of zero
// looks like.
void GuildBuildingBlock::ShowBar(std::string_view titleKey, std::int64_t part, std::int64_t whole, float filled) {
    Show(go_Desc_Slider, true);
    lbl_Desc_Slider_Title->text = Util::Text(titleKey);
    lbl_Desc_Slider_Value->text = Util::WholeAmount(part) + " / " + Util::WholeAmount(whole);
    bar_Desc_Slider->value = filled;
}
void GuildBuildingBlock::ShowPrice(Kind kind) {
    // A resource that the building does not cost keeps this dash.
    for (const auto& label : lbl_resource) label->text = "-";
    // The price is that of level 1, as this row is for a new building.
    for (const ObjID& price : Buildings().GetConsumptions(kind, 1)) {
        // The label's position is the distance from GuildTaxFood. The subtraction is unsigned, so
        // a kind below it wraps round to a huge number and is dropped by the same check as one
        // beyond the last of the four labels.
        const auto place = price.KIND() - static_cast<std::uint64_t>(EnumResourcePoint::GuildTaxFood);
        if (price.Category() != EnumCategory::Resource || place >= lbl_resource.size()) continue;
        lbl_resource[place]->text = Util::WholeAmount(ObjIDAnalyzer::GetConsumptionValue(price));
    }
}

// What a building of this level gives: its first buff with the effect that it is built for, or a turret's damage.
static std::string GainOf(const COMMON_GUILD_BUILDING_INFO::tagTABLE& level) {
    using BuffContents::EffectID;
    const auto kind = static_cast<Kind>(level.KIND);
    if (kind == Kind::Turret) {
        // A turret's damage is in the level's Properties, not in a buff. Whole division makes 1250
        // into 12%, the same as in GuildBuildingLines.
        const std::int64_t harm = ObjIDAnalyzer::FindBaseValueInBuffProperties(
            level.Properties, EffectID(EnumBuffCategory::Harm, EnumCategory::Missile));
        return Util::Text("GUILD_BUILDING_DESC_13") + " " +
               Util::MakeLabelColorBBCodeText(*Format("{0}%", harm / 100), FONT_COLOR::GREEN_1);
    }
    // Only the first match is shown, since the row has room for one gain. Skills without buff data
    // are passed over.
    for (const ObjID& skill : level.Skills) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
        if (!buff || ObjIDAnalyzer::FindBuffValueInBuffProperties(buff->GetProperties(), EffectOf(kind)).IsEmpty())
            continue;
        return Util::BuffTitleString(buff) + " " +
               Util::BuffValueToString(buff, eBuffString::DEFAULT | eBuffString::COLORED);
    }
    return " ";
}
// Called for Complete only, so the rows dereferenced below were already found by OfferOf.
void GuildBuildingBlock::ShowGains(const GuildBuildingObj& building) {
    const Kind kind = building.Kind();
    if (kind == Kind::Headquarters || kind == Kind::ControlTower) {
        // The names are bound by position, so they depend on outpostInfo declaring the HP before
        // their maximum.
        const auto& [hp, most] = building.outpostInfo;
        // 50 of 200 HP fill a quarter of the bar. A maximum of zero leaves it empty and avoids the
        // division.
        ShowBar("GUILD_UI_STRING_32", hp, most, most > 0 ? static_cast<float>(hp) / static_cast<float>(most) : 0);
    } else if (Util::IsResourceBuilding(kind)) {
        Show(go_Desc_IconValue, true);
        Util::SetIcon(spr_Desc_IconValue,
                      ObjID(EnumCategory::Resource, static_cast<EnumResourcePoint>(building.resourceInfo.KIND)));
        lbl_Desc_IconValue->text =
            Util::WholeAmount(building.resourceInfo.Remain()) + " / " + Util::WholeAmount(building.resourceInfo.Total);
    } else if (kind == Kind::Turret || Util::IsBuffBuilding(kind)) {
        Show(go_Desc_BuffValue, true);
        lbl_Desc_BuffValue->text = GainOf(*Table().GetTABLE(static_cast<std::int64_t>(kind), building.Level));
    } else {
        ShowText(Util::Text(Table().GetDEFAULT(static_cast<std::int64_t>(kind))->Desc));
    }
}

// Walls

void WallSummaryBlock::OnUpdatedBlock(const WallSummary& walls) {
    // Walls taken back still count towards the limit: 3 standing and 2 taken back out of 10 give 5
    // and 10 in the first text.
    lblTitle->text = Util::TextFormat("GUILD_BUILDING_WALL_TEXT_2", walls.standing + walls.takenBack, walls.most) +
                     "\n" + Util::TextFormat("GUILD_BUILDING_WALL_TEXT_3", walls.standing) + "\n" +
                     Util::TextFormat("GUILD_BUILDING_WALL_TEXT_4", walls.takenBack);
}
void WallWorkBlock::OnUpdatedBlock(const WallWork& work) {
    const Building wall = Buildings().GetData(work.wall);
    // The wall may have left the container since the list was made. The block then keeps what it
    // showed before.
    if (!wall) return;
    const std::int64_t given = wall->GetCurrentContribution(), needed = Buildings().GetTotalContribution(*wall);
    // If no contribution is needed, the wall counts as finished, which also avoids dividing by
    // zero.
    const float done = needed < 1 ? 1 : static_cast<float>(given) / static_cast<float>(needed);
    lblName->text = Util::Text("GUILD_BUILDING_BUILD");
    barPercent->value = done;
    // The cast cuts the fraction off, so 99.9 is shown as 99% and the label does not announce 100%
    // too early.
    lblPercent->text = *Format("({0}%)", static_cast<int>(done * 100));
    lblPosition->text = PlaceOf(*wall);
}

}  // namespace game
