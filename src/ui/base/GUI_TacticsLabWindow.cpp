/*
 * Lists the branches of the laboratory with their progress, lock and running research, and leads
 * to the tree of the one clicked. ShowAll builds a Branch for each active page that has a tree,
 * and the sheet draws them through Block. Data updates call it directly; Tick calls it twice a
 * second, but only while a branch shows remaining time.
 */
#include "ui/base/GUI_TacticsLabWindow.h"

#include <algorithm>
#include <tuple>

#include "core/content/ObjIDAnalyzer.h"
#include "core/text/Format.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleHelper.h"
#include "model/base/LabContainer.h"
#include "model/base/LabNotice.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/FunnelLog.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/sheets/TechTreeSheet.h"
#include "ui/system/HistoryManager.h"

namespace game {

std::string GUI_TacticsLabWindow::MainTitle() const {
    return Util::Text("BASE_UI_LABORATORY_DETAIL_DESC_20");
}

void GUI_TacticsLabWindow::OnBuilt() {
    using Me = GUI_TacticsLabWindow;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_LAB, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_BUILDING});
    BindSheetEvent(m_sheetLabCategory, eSheetEvent::ItemClicked, &Me::OnClickBranch);
    Every(500ms, &Me::Tick);
}
void GUI_TacticsLabWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}

// The lowest level of the laboratory that opens a research in the first row of a branch.
static std::int64_t FirstLevelOf(const IClientQDTTechTree& tree) {
    // 0 means that no requirement has been found yet, so the first level is taken as it is;
    // std::min alone would stay at 0. Levels 5 and then 3 give 5, then 3. With no laboratory
    // requirement at all the result stays 0, which ShowAll reads as open.
    std::int64_t lowest = 0;
    const std::uint64_t lab = ObjID::MakeContentID(EnumCategory::Building, eBuildingKind::LAB);
    // Columns count from 1 up to and including COUNT_COLUMN; a place without a node yields no row
    // and is passed over.
    for (int column = 1; column <= TechTreeNode::COUNT_COLUMN; ++column) {
        const TechTreeNode* const node = tree.GetTREENODE(1, column);
        const auto* const row =
            node ? COMMON_LAB_INFO::Instance().GetTABLE(static_cast<std::int64_t>(node->Kind()), 1) : nullptr;
        for (const ObjID& requirement : row ? row->Requirements : List<ObjID>()) {
            if (requirement.ContentID() != lab) continue;
            const std::int64_t level = ObjIDAnalyzer::GetRequirementValue(requirement);
            lowest = lowest == 0 ? level : std::min(lowest, level);
        }
    }
    return lowest;
}

void GUI_TacticsLabWindow::ShowAll() {
    const LabTechs techs;
    const ObjID lab = BuildingContainer::IDOf(eBuildingKind::LAB);
    const auto building = User::BuildingContainer().FindBuilding(eBuildingKind::LAB);
    std::vector<Branch> rows;
    for (const auto& page : COMMON_LAB_INFO::Instance().GetACTIVETABLE()) {
        Branch branch;
        // Finds the page's category by asking for the page of each category and comparing
        // addresses. This works only because `page` is a reference into the same table; a copy
        // would match none.
        for (int each = 1; each < static_cast<int>(eLabCategory::_Max); ++each) {
            const auto category = static_cast<eLabCategory>(each);
            if (COMMON_LAB_INFO::Instance().GetActiveTableByLabCategory(category) == &page) branch.category = category;
        }
        const IClientQDTTechTree* const tree = Util::GetClientQDTTechTree(branch.category);
        if (!page.Active || !tree) continue;
        // Counts only the rows already added, so pages that were skipped leave no gap in the keys.
        branch._TutorialKey = ObjID(EnumCategory::Lab, rows.size());
        branch.title = Util::Text(page.TitleTextKey);
        branch.desc = Util::Text(page.DescTextKey);
        branch.learned = User::LabContainer().GetLearnedKindLevelCount(branch.category);
        branch.highest = Util::GetLabCategoryMaxCount(branch.category);
        const std::int64_t needed = FirstLevelOf(*tree);
        // With a needed level of 3, a laboratory at level 2 locks the branch and shows 3, while
        // one at level 3 leaves neededLevel at 0. A missing building counts as too low.
        if (!building || building->BuildingLevel < needed) branch.neededLevel = needed;
        // A task belongs to a branch when it shares the page's Acceleration; the other tasks of
        // the laboratory are left to their own rows.
        const auto work = User::UserTimedTaskManager().First(
            lab, [&](const UserTimedTaskObj& task) { return task.Acceleration == page.Acceleration; });
        if (const auto progress = work ? techs.ProgressOf(work->WorkingKind) : std::nullopt) {
            branch.work = progress->text;
            // The dial shows the complement of the progress: a part of 0.25 fills it to 0.75, so
            // it empties as the research goes on.
            branch.workPart = 1 - progress->part;
        }
        rows.push_back(std::move(branch));
    }
    m_sheetLabCategory->ShowItems<Block>(std::move(rows), &Branch::category);
    // The notice is chosen with the text now on the label as input, and this happens at every
    // redraw, including those from Tick.
    const std::string notice = Util::GetLabNotice(m_lbl_NPCTalk->text);
    m_lbl_NPCTalk->text = notice;
}
void GUI_TacticsLabWindow::Tick() {
    // An empty text marks a branch without running research; if all are empty, no time is counting
    // down and the redraw is spared.
    const auto isWorkedOn = [](const Branch* branch) { return !branch->work.empty(); };
    if (std::ranges::any_of(m_sheetLabCategory->GetAllItemDatas<Branch>(), isWorkedOn)) ShowAll();
}

bool GUI_TacticsLabWindow::Branch::operator==(const Branch& other) const {
    const auto all = [](const Branch& branch) {
        // std::tie compares references, so no strings are copied. A new field that Block shows has
        // to be added here, or a change in it alone would leave two branches equal. The tutorial
        // key takes no part.
        return std::tie(branch.category, branch.title, branch.desc, branch.learned, branch.highest, branch.neededLevel,
                        branch.work, branch.workPart);
    };
    return all(*this) == all(other);
}
void GUI_TacticsLabWindow::Block::OnUpdatedBlock(const Branch& branch) {
    // Both states come from the data itself: a level above 0 means locked, a time text means
    // research under way. Every control is set in either state, hidden ones too, so nothing stays
    // from a branch that the block showed earlier.
    const bool isLocked = branch.neededLevel > 0, isWorkedOn = !branch.work.empty();
    Util::SetIcon(m_sprCategory, branch.category);
    m_sprCategory->grayscale = m_sprBG->grayscale = isLocked;
    m_lblTitle->text = branch.title;
    m_lblDesc->text = branch.desc;
    m_lblCompleteCount->text = std::to_string(branch.learned) + " / " + std::to_string(branch.highest);
    m_prgCompleteCount->value =
        branch.highest > 0 ? static_cast<float>(branch.learned) / static_cast<float>(branch.highest) : 0;
    Util::LabelColorTo(m_lblTitle, isLocked ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    Util::LabelColorTo(m_lblDesc, isLocked ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_2);
    Util::LabelColorTo(m_lblCompleteCount, isLocked ? FONT_COLOR::GRAY_1 : FONT_COLOR::SKYBLUE_1);
    Show(m_goLock, isLocked);
    m_lblLock->text = "Lv." + std::to_string(branch.neededLevel);
    Show(m_goTimedTaskActivated, isWorkedOn);
    m_lblRemainTime->text = branch.work;
    m_sprRemainTime->fillAmount = branch.workPart;
}

void GUI_TacticsLabWindow::OnClickBranch(Branch& branch) {
    constexpr std::int64_t kResources = 304'080;
    // The click depends on the chronicle requirement and not on neededLevel, so a branch drawn as
    // locked can still open its tree. If the requirement fails, the player gets the reason as a
    // toast and the window stays.
    const auto [isOpen, why] = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::LabCategory,
                                                                  static_cast<std::int64_t>(branch.category));
    if (!isOpen) return void(ToastMessage::Show(why));
    if (branch.category == eLabCategory::Resource) Util::SendFunnelLog(kResources);
    Open<GUI_TacticsLabTechTreeWindow>({.labCategory = branch.category});
    HistoryManager::Instance().Push_History<GUI_TacticsLabWindow>();
    Close();
}

static const Named<GUI_TacticsLabWindow> s_named;

}  // namespace game
