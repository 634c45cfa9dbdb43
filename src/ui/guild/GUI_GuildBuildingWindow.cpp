/*
 * Draws the guild's buildings and gem mines on two sheets, of which one is visible at a time. The
 * tabs set m_param.category through OnCategory, and ShowPage and the row clicks work from there.
 * The remaining parts, marks, taxes and rebuild points, are redrawn on their own when their data
 * changes. A click on a row either goes to the thing on the field with GoTo, or reaches
 * ChoosePlace. ChoosePlace checks the rules, closes the window and starts the placing on the field
 * map.
 */
#include "ui/guild/GUI_GuildBuildingWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/GuildAreas.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/MyGuild.h"
#include "ui/guild/GUI_GuildDefenseWellInfoPopup.h"
#include "ui/guild/GUI_GuildTechTreeWindow.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/GameCameraController.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/sound/SoundManager.h"

namespace game {
using GuildManager::FailedReason;

std::string GUI_GuildBuildingWindow::MainTitle() const {
    return Util::Text("GUILD_UI_BUILDING");
}
void GUI_GuildBuildingWindow::OnBuilt() {
    using Me = GUI_GuildBuildingWindow;
    // Begin is handed over together with the parameter, because the first tab depends on the
    // category in it.
    TakeParam(m_param, &Me::Begin);
    // Each drawing method is tied to the data that it reads. Gem mine data stands in two of the
    // lists, because it changes both the harvest mark on the tab and the page of mines.
    Draws(&Me::ShowCategories, {ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_GUILD_BUILDING_STATUS,
                                ID::DATA_BASE_INFO_GUILD_GEM_MINE});
    Draws(&Me::ShowTaxes, {ID::DATA_BASE_INFO_GUILD_ASSET_TAX});
    Draws(&Me::ShowRebuildPoints, {ID::DATA_BASE_INFO_GUILD_REBUILD_POINT});
    Draws(&Me::ShowPage, {ID::DATA_BASE_INFO_GUILD_BUILDING, ID::DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_HP,
                          ID::DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION,
                          ID::DATA_BASE_INFO_GUILD_RESEARCH, ID::DATA_BASE_INFO_GUILD_GEM_MINE});
    tabs.Bind(this, &Me::OnCategory);
    tabs.onTap = {this, &Me::OnTapCategory};
    // Three handlers share one sheet and one event. They differ in the row type that they take,
    // since the sheet mixes buildings, a summary of the walls and works on single walls.
    BindSheetEvent(sheetBuilding, eSheetEvent::ItemNotify, &Me::OnClickBuilding);
    BindSheetEvent(sheetBuilding, eSheetEvent::ItemNotify, &Me::OnClickWalls);
    BindSheetEvent(sheetBuilding, eSheetEvent::ItemNotify, &Me::OnClickWall);
    BindSheetEvent(sheetGemMine, eSheetEvent::ItemNotify, &Me::OnClickMine);
    // The time left runs down without any change in the data, so it has to be redrawn each second.
    Every(1s, &Me::ShowRebuildPoints);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildBuildingWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_BUILDING_ASSET});
}

// The page

void GUI_GuildBuildingWindow::Begin() {
    // Categories count from 1 and tabs from 0. An unset category 0 is raised to Ground and gives
    // tab 0; GemMine, 6, gives tab 5, and so does anything larger.
    tabs.Select(std::clamp<int>(m_param.category, Ground, GemMine) - 1);
}
void GUI_GuildBuildingWindow::OnRefreshed(const Param& param, bool opening) {
    // A refresh without a new parameter must not move the list under the player's finger.
    if (!opening && !param) return;
    const int first = sheetBuilding->FindLastItemIndexByData<GuildBuildingRow>(
        [&](const GuildBuildingRow& row) { return row.building.KIND() == static_cast<std::uint64_t>(m_param.shown); });
    // A negative index becomes 0, so the list then stands at its top.
    sheetBuilding->SetViewPositionToItemAt(std::max(first, 0));
    m_param.shown = {};  // the list scrolls there only once
}
// Select has to come first: ShowPage reads m_param.category, which changes only in OnCategory.
// Both sheets go back to the top, although only one of them is visible.
void GUI_GuildBuildingWindow::OnTapCategory(int tab) {
    tabs.Select(tab);
    ShowPage();
    sheetBuilding->SetViewPositionToItemAt(0);
    sheetGemMine->SetViewPositionToItemAt(0);
}
// Fills only the sheet that is visible. The other one gets its rows when a tap on its tab leads
// here again.
void GUI_GuildBuildingWindow::ShowPage() {
    const bool hasMines = m_param.category == GemMine;
    Show(sheetGemMine, hasMines);
    Show(sheetBuilding, !hasMines);
    if (hasMines) return ShowGuildMines(*sheetGemMine);
    ShowGuildBuildings(*sheetBuilding, m_param.category);
}
void GUI_GuildBuildingWindow::ShowCategories() {
    // The names stand in the order of Category, so that category - 1 finds both the name and the
    // mark: Asset is 4 and takes kNames[3] and marks[3]. A new category needs its name at the
    // matching place.
    constexpr std::string_view kNames[] = {"GUILD_UI_AREA",
                                           "GUILD_UI_BUILDING_DEFENSE",
                                           "GUILD_UI_BUILDING_WALL",
                                           "GUILD_UI_BUILDING_RESOURCE",
                                           "GUILD_UI_BUILDING_SPECIAL",
                                           "GUILD_UI_BUILDING_GUILDJEM"};
    for (int category = Ground; category <= GemMine; ++category) {
        const auto place = static_cast<std::size_t>(category - 1);
        marks[place].lblCategory->text = Util::Text(kNames[place]);
        // The mines' tab is marked for harvests; the other tabs are marked for construction and
        // upgrades in their own category.
        const std::int64_t waiting = category == GemMine
                                         ? GuildManager::GetNewMarkCount_GemMineHarvest()
                                         : GuildManager::GetNewMarkCount_ConstructingUpgrading(category);
        Show(marks[place].goNewMark, waiting > 0);
    }
}
void GUI_GuildBuildingWindow::ShowTaxes() {
    for (std::size_t i = 0; i < listAssetTaxUI.size(); ++i) {
        // The tax resources are reached by counting up from GuildTaxFood, so their enum values
        // must stay consecutive and in the order of the four places in the window.
        const ObjID tax(EnumCategory::Resource, static_cast<std::uint64_t>(EnumResourcePoint::GuildTaxFood) + i);
        const auto held = MyGuild::GuildAssetTaxContainer().GetData(tax.KIND());
        Util::SetIcon(listAssetTaxUI[i].sprIcon, tax);
        // A resource without a record yet is shown as 0.
        listAssetTaxUI[i].lblValue->text = Util::MakeAmountString(held ? held->CurrTax : 0, {.fullset = true});
    }
}

// RebuildPointTime is the time of the last point. The next one comes a period later.
static std::string TimeOfNextPoint() {
    const GuildBaseInfoObj& guild = MyGuild::BaseInfo();
    const std::int64_t period = COMMON_CONST_INFO::GUILD_BUILDING_REBUILD_REGENTIME;
    const bool isFull = guild.RebuildPoint >= COMMON_CONST_INFO::GUILD_BUILDING_REBUILD_MAX_POINT;
    // There is nothing to count down to when the points are full, or when the last time is less
    // than one period, as with a time of 0. The period is tested before the division, which would
    // fail on 0.
    if (isFull || period == 0 || guild.RebuildPointTime / period == 0) return "00:00:00";
    const auto now = std::chrono::duration_cast<std::chrono::seconds>(GameTimer::Now()).count();
    // With the last point at 10000, a period of 3600 and the clock at 12000, 1600 seconds are
    // left.
    return Util::TimeSpanSecToDigitalString(guild.RebuildPointTime + period - now);
}
void GUI_GuildBuildingWindow::ShowRebuildPoints() {
    const auto text = [](std::int64_t points) { return Util::MakeAmountString(points, {.fullset = true}); };
    lblRebuildPoint->text =
        text(MyGuild::BaseInfo().RebuildPoint) + "/" + text(COMMON_CONST_INFO::GUILD_BUILDING_REBUILD_MAX_POINT);
    lblRebuildEndTime->text = TimeOfNextPoint();
}

// Going to a building

void GUI_GuildBuildingWindow::GoTo(const ObjID& target, FieldCell place) {
    Util::ShowOnField({.cell = place, .target = target});
}
void GUI_GuildBuildingWindow::GoToWall(ObjID id) {
    const auto wall = MyGuild::GuildBuildingContainer().GetData(id);
    // A wall that the container does not hold is passed over without a message.
    if (wall) GoTo(id, {wall->PosX, wall->PosY});
}
void GUI_GuildBuildingWindow::OnClickWall(WallWork& work) {
    GoToWall(work.wall);
}
void GUI_GuildBuildingWindow::OnClickMine(MineRow& row, int number) {
    // A row can have fewer mines than places to tap, so a number past the end does nothing.
    if (number >= std::ssize(row.mines)) return;
    const GuildGemMineObj& mine = *row.mines[static_cast<std::size_t>(number)];
    GoTo(mine.MyObjID, {mine.PosX, mine.PosY});
}
void GUI_GuildBuildingWindow::OnClickWalls(WallSummary&) {
    SoundManager::Play_SFX(kClickSound);
    using Me = GUI_GuildBuildingWindow;
    // The popup gets this window's own methods as callbacks, so a wall chosen there takes the same
    // path as one chosen in the list.
    Open<GUI_GuildDefenseWellInfoPopup>({.goTo = {this, &Me::GoToWall}, .rebuild = {this, &Me::Rebuild}});
}
void GUI_GuildBuildingWindow::OnClickBuilding(GuildBuildingRow& row, int tap) {
    const ObjID id = row.building;
    switch (static_cast<GuildBuildingTap>(tap)) {
        case GuildBuildingTap::Build:
            SoundManager::Play_SFX(kClickSound);
            // A new building is placed at level 1; Rebuild looks up the level instead.
            return ChoosePlace(id, 1, false);
        case GuildBuildingTap::Rebuild:
            return Rebuild(id);
        case GuildBuildingTap::Place:
        // Both taps lead to the building and differ only in the click sound, which Work plays
        // here.
        case GuildBuildingTap::Work: {
            if (!CanGoThere(row)) return;
            if (tap == static_cast<int>(GuildBuildingTap::Work)) SoundManager::Play_SFX(kClickSound);
            const auto building = MyGuild::GuildBuildingContainer().GetData(id);
            // Volume 3 moves the target by 1 cell on both axes, and volumes 4 and 5 by 2. Volumes
            // 1 and 2 keep the building's own cell.
            const int volume = Util::GetVolume(id.ContentID());
            const int half = volume >= 3 ? volume / 2 : 0;  // aims at the middle of a large building
            return GoTo(id, {building->PosX + half, building->PosY + half});
        }
        case GuildBuildingTap::Research: {
            SoundManager::Play_SFX(kClickSound);
            // The table row tells which category of the tech tree holds this research. Without a
            // row for this level the click ends here.
            const auto* const level = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(row.research, row.researchLevel);
            if (!level) return;
            // m_param goes along with its category up to date, since OnCategory writes each change
            // of tab into it.
            return LeaveFor(
                "GUI_GuildTechTreeWindow", m_param,
                GUI_GuildTechTreeWindow::PARAM{
                    .category = static_cast<eLabCategory>(level->Type), .shown = level->KIND, .opens = true});
        }
    }
}

// Choosing the place of a new building

static GuildManager::BuildCheck MayChoosePlace(const ObjID& building, bool again) {
    // A new building is checked by its kind alone. For a rebuild the general situation of the kind
    // comes first, and the building itself is checked only if that finds no obstacle. The rebuild
    // branch fills in just the reason and leaves the rest of BuildCheck at its defaults.
    const auto kind = static_cast<EnumGuildBuildingKind>(building.KIND());
    if (!again) return GuildManager::CanBuildBuilding(kind);
    const FailedReason situation = GuildManager::CanRebuildBuildingSituation(kind);
    return {situation == FailedReason::NONE ? GuildManager::CanReBuildBuilding(building) : situation};
}
// Asks instead of merely telling: a yes opens the help page about guild resources.
static void TellLack(std::string_view textKey) {
    const auto explain = [](bool yes) {
        if (yes) GUI_HelpInfoPopup::Open(CLIENT_HELP_POPUP_INFO::KIND_GUILD_BUILDING_ASSET);
    };
    PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"), Util::Text(textKey), PlayerMessage::Buttons::OkCancel, explain);
}
void GUI_GuildBuildingWindow::Rebuild(ObjID building) {
    // The building comes back at the level that it had, or at level 1 if the container does not
    // know it.
    const auto known = MyGuild::GuildBuildingContainer().GetData(building);
    ChoosePlace(building, known ? known->Level : 1, true);
}
// Everything that can refuse comes before the window closes, so after a refusal the player is
// still in the list. The two shortages offer help; other reasons get the common message.
void GUI_GuildBuildingWindow::ChoosePlace(const ObjID& building, int level, bool again) {
    if (Util::ShowFieldBlock()) return;
    const auto [reason, missing] = MayChoosePlace(building, again);
    switch (reason) {
        case FailedReason::NONE:
            break;
        case FailedReason::BUILDING_CONSTRUCT_LACK_OF_REBUILDPOINT:
            return TellLack("GUILD_BUILDING_RELOCATION_POINT_LACK");
        case FailedReason::BUILDING_CONSTRUCT_LACK_OF_CONSUMPTION:
            return TellLack("GUILD_UI_POPUP_NOTENOUGH_GUILD_RESOURCES_DESC");
        default:
            return GuildManager::ShowFailedMessage(reason, missing);
    }
    const bool isThere = GameFlow::IsAt(StageType::StageField);
    // Only a player who is not on the field yet has to pass the check for moving there.
    if (!isThere && !Util::CheckFieldMoveAndShowAlarm()) return;
    const engine::Vec3 seen = GameCameraController::CamGroundPosition();
    // On the field the placing starts where the camera looks, with fractions cut off: x 120.7 and
    // z 48.2 give cell 120, 48. From elsewhere it starts at the player's own position.
    const FieldCell place = isThere ? FieldCell{static_cast<int>(seen.x), static_cast<int>(seen.z)}
                                    : FieldCell{User::Instance().PosX, User::Instance().PosY};
    HistoryManager::Instance().ClearUIStack();
    Close();
    // The lambda copies the building, level and place, because it may run after this window has
    // closed and the reference parameters have ended.
    Util::GotoFieldMap([=] {
        WOFViewCellCluster::Create({.type = again ? WOFViewCellCluster::REBUILD : WOFViewCellCluster::BUILD,
                                    .building = building,
                                    .level = level},
                                   place);
    });
}

static const Named<GUI_GuildBuildingWindow> s_named;

}  // namespace game
