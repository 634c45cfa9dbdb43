/*
 * Runs the lists of objects that developers browse. Choosing a tab leads to OnTab, which asks the
 * subclass for its objects, has each described, sorts the rows and shows the detail. A tap on a
 * row's button stores the tab, the object and the button, and ShowDetail looks the object up again
 * from these. The selection therefore outlives a refresh of the rows, which replaces only their
 * texts.
 */
#include "ui/debug/DebugListWindow.h"

#include "core/EnumNames.h"
#include "core/text/Format.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"

namespace game {

// `tabs` is declared before m_titles and so initialised first; its count is read before the titles
// are moved away.
DebugListWindow::DebugListWindow(std::vector<std::string> titles)
    : tabs("btn_Tab", nullptr, static_cast<int>(titles.size())), m_titles(std::move(titles)) {}

void DebugListWindow::OnBuilt() {
    using Me = DebugListWindow;
    Draws(&Me::RefreshRows);
    BindControlEvent(btnClose, [this] { Close(); });
    BindSheetEvent(sheetDebug, eSheetEvent::ItemNotify, &Me::OnClickRow);
    tabs.Bind(this, &Me::OnTab);
    for (int tab = 0; tab < tabs.Count(); ++tab) tabs.Tab(tab)->SetTitleText(m_titles[static_cast<std::size_t>(tab)]);
}
void DebugListWindow::OnOpened(const Param&) {
    // Forgotten before the first tab is selected, so that the selection from an earlier opening
    // can't reappear.
    m_selectedTab = -1;
    const ObjID user = User::ObjID();
    lblUserID->text = *Format("ID : {0} {1} / DBID : {2}", user.Category(), user.KIND(), User::UserID());
    tabs.Select(0);
}
void DebugListWindow::OnTab(int) {
    Fill();
    ShowDetail();
}

void DebugListWindow::Fill() {
    std::vector<ItemData> rows;
    for (const ObjID& id : IDs()) DescribeAnew(rows.emplace_back(ItemData{.tab = tabs.Selected(), .DebugID = id}));
    std::ranges::sort(rows, [](const ItemData& a, const ItemData& b) {
        // Equal priorities are ordered by database ID, the lowest first. Priorities 5, 9, 5 with
        // the IDs 7, 3, 2 give the order 3, 2, 7.
        return a.SortPriority != b.SortPriority ? a.SortPriority > b.SortPriority
                                                : a.DebugID.DatabaseID() < b.DebugID.DatabaseID();
    });
    sheetDebug->SetItems<Block>(std::move(rows));
    sheetDebug->SetViewPosition(0, 0);
}
void DebugListWindow::RefreshRows() {
    // Priorities are computed anew as well, but the rows keep their places until the next Fill.
    for (ItemData* item : sheetDebug->GetAllItemDatas<ItemData>()) DescribeAnew(*item);
    sheetDebug->UpdateItemsInViewport();
    ShowDetail();
}
void DebugListWindow::DescribeAnew(ItemData& item) const {
    // Describe expects an empty row. Without this, a subclass that appends to the summary would
    // repeat the old text at each refresh.
    item.Summary.clear();
    item.SortPriority = 0;
    Describe(item);
}
void DebugListWindow::ShowDetail() {
    labelDetail->text.clear();
    // The selection belongs to one tab. On another the detail is empty, and on return it shows
    // again if the object is still listed.
    if (m_selectedTab == tabs.Selected()) {
        for (const ItemData* item : sheetDebug->GetAllItemDatas<ItemData>()) {
            if (item->DebugID == m_selectedID) labelDetail->text = Detail(*item, m_button);
        }
    }
    svDetail->resetPosition();
}
void DebugListWindow::OnClickRow(ItemData& item, int button) {
    m_selectedTab = item.tab;
    m_selectedID = item.DebugID;
    m_button = button;
    ShowDetail();
}

void DebugListWindow::Block::OnInitialized() {
    // The number reaches OnClickRow and then Detail, so a subclass can show something different
    // for each button.
    NotifyOnClick(btn01, 1);
    NotifyOnClick(btn02, 2);
    NotifyOnClick(btn03, 3);
}

// Objects of the field map

static constexpr EnumCategory kCategories[] = {
    EnumCategory::NoneCategory, EnumCategory::City,          EnumCategory::CityTower,
    EnumCategory::Monster,      EnumCategory::IsleUser,      EnumCategory::IsleResource,
    EnumCategory::IsleOutpost,  EnumCategory::GuildBuilding, EnumCategory::Mine};

static std::vector<std::string> CategoryTitles() {
    std::vector<std::string> titles;
    for (const EnumCategory category : kCategories) titles.push_back(EnumText(category));
    // The first tab stands for NoneCategory, which IDs treats as no filter. The titles keep the
    // order of kCategories, because the tab's index is used to look up the category.
    titles.front() = "All";
    return titles;
}
DebugObjectList::DebugObjectList() : DebugListWindow(CategoryTitles()) {}

std::vector<ObjID> DebugObjectList::IDs() const {
    const EnumCategory category = kCategories[tabs.Selected()];
    std::vector<ObjID> ids;
    for (const auto& [id, object] : Field::FieldObjectContainer().Repository()) {
        const bool isShown = category == EnumCategory::NoneCategory || id.Category() == category;
        if (isShown && IsListed(*object)) ids.push_back(id);
    }
    return ids;
}

}  // namespace game
