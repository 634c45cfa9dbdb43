/*
 * Shows one laboratory branch as a tree, with a count of the levels learned in it. Begin settles
 * the branch from the parameter and must do so before ShowAll, which counts by m_category. Later
 * lab and task data redraw the tree, and a finished research of this branch also plays its effect.
 */
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/base/LabNotice.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

static eLabCategory BranchOf(std::int64_t kind) {
    // Level 1 stands for the whole research here; a kind without that row gives _Max, which Begin
    // takes as no branch.
    const auto* const row = COMMON_LAB_INFO::Instance().GetTABLE(kind, 1);
    return row ? static_cast<eLabCategory>(row->Category) : eLabCategory::_Max;
}

std::string GUI_TacticsLabTechTreeWindow::MainTitle() const {
    const auto* const page = COMMON_LAB_INFO::Instance().GetActiveTableByLabCategory(m_category);
    return Util::Text(page ? page->TitleTextKey : "BASE_UI_LABORATORY_DETAIL_DESC_04");
}

void GUI_TacticsLabTechTreeWindow::OnBuilt() {
    using Me = GUI_TacticsLabTechTreeWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_LAB, ID::DATA_BASE_INFO_USER_TIMEDTASK});
    tree.Bind(*this);
    ReceiveGameEvent(&Me::OnLearned);
    Every(500ms, &Me::Tick);
}

void GUI_TacticsLabTechTreeWindow::Begin() {
    std::int64_t target = m_param.targetLabKind;
    // A research named by the caller wins over one that is under way.
    if (target == 0 && m_param.timedTaskHeroAutoSelect) {
        const auto work = User::UserTimedTaskManager().First(BuildingContainer::IDOf(eBuildingKind::LAB),
                                                             &UserTimedTaskObj::AccelerationOfLearn);
        if (work) target = work->WorkingKind;
    }
    // The target's own branch comes first, then the requested category, then Hero if the chosen
    // one has no tree. A target from Battle therefore opens Battle even if another labCategory was
    // passed.
    m_category = BranchOf(target);
    if (m_category == eLabCategory::_Max) m_category = m_param.labCategory;
    if (!Util::GetClientQDTTechTree(m_category)) m_category = eLabCategory::Hero;
    tree.Show(*Util::GetClientQDTTechTree(m_category), std::make_shared<LabTechs>());
    // The title bar gets the category that was settled on, which may differ from the requested
    // one.
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this,
         .baseParam = PARAM{.labCategory = m_category, .targetLabKind = m_param.targetLabKind}});
    tree.MoveTo(static_cast<std::uint64_t>(target), true);
}
void GUI_TacticsLabTechTreeWindow::ShowAll() {
    tree.Refresh();
    const std::int64_t learned = User::LabContainer().GetLearnedKindLevelCount(m_category);
    const std::int64_t all = Util::GetLabCategoryMaxCount(m_category);
    m_lblProcess->text = std::to_string(learned) + " /" + std::to_string(all);
    m_prgProcess->value = all > 0 ? static_cast<float>(learned) / static_cast<float>(all) : 0;
}
void GUI_TacticsLabTechTreeWindow::OnLearned(const DATA_BASE_INFO_LAB& learned) {
    // The event also arrives when a research has merely begun, and for branches that this tree
    // doesn't show.
    if (!learned.hasOnlyBegun && BranchOf(learned.KIND) == m_category) {
        tree.PlayComplete(static_cast<std::uint64_t>(learned.KIND));
    }
}
void GUI_TacticsLabTechTreeWindow::OnOpened(const Param&) {
    m_onlyCloses = m_param.timedTaskHeroAutoSelect;
}
void GUI_TacticsLabTechTreeWindow::OnGoBackFromTitleMenu() {
    m_onlyCloses ? Close() : IUseWindowTitleMenuBar::OnGoBackFromTitleMenu();
}

static const Named<GUI_TacticsLabTechTreeWindow> s_named;

}  // namespace game
