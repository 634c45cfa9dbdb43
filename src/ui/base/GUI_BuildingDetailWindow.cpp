/*
 * Describes a building and lets the player page through what it does at each level, starting from
 * the level it has. ShowAll reads the building and ShowLevel draws one level, which the arrow
 * buttons also call with a step of -1 or 1. A separate routine slides the panel of lines up or
 * down and remembers the choice for the next opening. Farms can also be torn down, or their
 * demolition cancelled, after a question to the player.
 */
#include "ui/base/GUI_BuildingDetailWindow.h"

#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/Base.h"
#include "world/sound/SoundManager.h"

namespace game {

// Kinds without levels show just their description: ShowLevel hides the arrows, the level and the
// backgrounds for them.
static bool HasLevels(eBuildingKind kind) {
    return kind != eBuildingKind::BAR && kind != eBuildingKind::SCRIPTORIUM;
}

void GUI_BuildingDetailWindow::OnBuilt() {
    using Me = GUI_BuildingDetailWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_levelLeft, &Me::OnClickLevel, -1);
    BindControlEvent(btn_levelRight, &Me::OnClickLevel, 1);
    BindControlEvent(btn_buildingInfoUp, &Me::SlideLines, true);
    BindControlEvent(btn_buildingInfoDown, &Me::SlideLines, false);
    BindControlEvent(btn_buildingDestroy, &Me::OnClickBuildingDestroy);
    BindControlEvent(btn_buildingDestroyCancel, &Me::OnClickBuildingDestroyCancel);
}

void GUI_BuildingDetailWindow::Begin() {
    // Makes ShowAll start at the building's own level. Later redraws keep the level the player has
    // paged to.
    m_level = 0;
}
void GUI_BuildingDetailWindow::ShowAll() {
    const auto building = User::BuildingContainer().FindBuilding(m_param.kind, m_param.position);
    // A building that doesn't stand yet is shown as level 1.
    m_ownLevel = building ? building->BuildingLevel : 1;
    ShowLevel(m_level > 0 ? m_level : m_ownLevel);  // the player may be looking at another one

    // The cast gives null for other kinds and for a missing building, so both buttons stay hidden
    // then.
    const auto* const farm = dynamic_cast<const ResourceBuildingObj*>(building.get());
    // Tearing down is offered only while no timed task runs on the farm, cancelling only while the
    // running task is the demolition.
    Show(btn_buildingDestroy, farm && !User::UserTimedTaskManager().Contains(farm->MyObjID));
    Show(btn_buildingDestroyCancel, farm && farm->IsExistDestroyTimedTask());
}
void GUI_BuildingDetailWindow::OnOpened(const Param&) {
    SlideLines(s_linesUp);
}
void GUI_BuildingDetailWindow::OnRefreshed(const Param&, bool) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .fullScreen = false, .baseParam = m_param});
    m_view.Enter(*this, BuildingContainer::IDOf(m_param.kind, m_param.position), "DM_Cam",
                 BuildingView::Unmarked::GoesToPlate);
}
void GUI_BuildingDetailWindow::OnClosed(bool) {
    m_view.Leave(*this);
}

std::string GUI_BuildingDetailWindow::BuildingNameTitle() const {
    return Util::GetNameFrom(EnumCategory::Building, m_param.kind);
}
std::string GUI_BuildingDetailWindow::BuildingLevelTitle() const {
    return m_param.kind == eBuildingKind::FORGOTTENLAB ? "" : std::to_string(m_ownLevel);
}

void GUI_BuildingDetailWindow::ShowLevel(int level) {
    const auto& buildings = COMMON_BUILDING_INFO::Instance();
    const auto kind = static_cast<std::int64_t>(m_param.kind);
    // At least 1 even if the table knows no level, since std::clamp needs an upper bound that
    // isn't below the lower one.
    const int highest = std::max(static_cast<int>(buildings.GetMaxLevel(kind)), 1);
    const bool hasLevels = HasLevels(m_param.kind);
    // Clamping covers steps past either end: with 30 levels, 31 becomes 30 and 0 becomes 1.
    m_level = std::clamp(level, 1, highest);
    Show(btn_levelLeft, hasLevels && m_level > 1);
    Show(btn_levelRight, hasLevels && m_level < highest);
    Show(lbl_level, hasLevels);
    lbl_level->text = "Lv." + std::to_string(m_level);
    for (const auto& background : spr_bottomBackground) Show(background, hasLevels);
    const auto* const row = buildings.GetDEFAULT(kind);
    lbl_text->text = row ? Util::Text(row->NameDesc) : "";
    Show(obj_bottomDetail, hasLevels && m_param.kind != eBuildingKind::FORGOTTENLAB);
    sheet_buildingInfoMultiLine.Show(BuildingLines(m_param.kind, {m_level, COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL}));
}

void GUI_BuildingDetailWindow::SlideLines(bool up) {
    // OnOpened calls this with the remembered state, which would count as "no change". While the
    // window isn't open yet, the early return is therefore skipped, so that the animator gets its
    // pose.
    const bool isOpening = !IsOpened();
    if (!isOpening && up == s_linesUp) return;
    s_linesUp = up;
    // A slide still under way would otherwise finish later and set its own idle pose over the new
    // one.
    m_sliding.stop();
    // On opening, lines that are down go straight to their idle pose, while lines that are up play
    // the slide. Once open, both directions slide.
    m_sliding = run(PlaySlide(up, up || !isOpening));
}
Routine GUI_BuildingDetailWindow::PlaySlide(bool up, bool moves) {
    const std::string state = up ? "fx_ui_buildingdetail_up" : "fx_ui_buildingdetail_down";
    if (moves) co_await Play(buildingInfoAnimator, state + "_start");
    buildingInfoAnimator->play(state + "_idle");
}

// Farms and the like can be torn down.

void GUI_BuildingDetailWindow::OnClickBuildingDestroy() {
    Ask(Util::TextFormat("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_04", BuildingNameTitle()),
        &GUI_BuildingDetailWindow::Destroy);
}
void GUI_BuildingDetailWindow::Destroy() {
    // The farm is named by kind and position, the same pair the window was opened with.
    SendHandle::SendGS_BUILDING_DESTROY_REQ(m_param.kind, m_param.position);
    SoundManager::Play_SFX(Defines::SFX_DIRECT_DEMOLITING);
    Close();
}
void GUI_BuildingDetailWindow::OnClickBuildingDestroyCancel() {
    Ask("[" + BuildingNameTitle() + "] " + Util::Text("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_09"),
        &GUI_BuildingDetailWindow::CancelDestroy);
}
void GUI_BuildingDetailWindow::CancelDestroy() {
    SendHandle::SendGS_BUILDING_DESTROY_CANCEL_REQ(m_param.kind, m_param.position);
    Close();
}

static const Named<GUI_BuildingDetailWindow> s_named;

}  // namespace game
