// The base class of the developers' lists of objects: a tab for each kind, a row for each object, and beside them the
// details of the object whose button was tapped. A subclass lists and describes the objects; see GUI_DebugFieldPopup.
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "engine/ScrollView.h"
#include "ui/controls/Controls.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct FieldObjectData;

class DebugListWindow : public DebugWindow {
public:
    struct ItemData {
        int tab = 0;
        ObjID DebugID;
        std::string Summary = {};
        std::uint64_t SortPriority = 0;  // the highest comes first
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblInfo{"lblInfo"};
        Bound<Button> btn01{"btn01"}, btn02{"btn02"}, btn03{"btn03"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override { lblInfo->text = item.Summary; }
    };

    Tabs tabs;
    Bound<Button> btnClose{"btnClose"};
    Bound<Label> lblUserID{"lblUserID"};
    Bound<UISheet> sheetDebug{"sheetDebug"};
    Bound<ScrollView> svDetail{"svDetail"};
    Bound<Label> labelDetail{"svDetail/labelDetail"};

protected:
    explicit DebugListWindow(std::vector<std::string> titles);  // one for each tab

    virtual std::vector<ObjID> IDs() const = 0;       // of the tab that is shown
    virtual void Describe(ItemData& item) const = 0;  // fills an empty row
    virtual std::string Detail(const ItemData& item, int /*button*/) const { return item.Summary; }
    virtual void OnTab(int tab);

    void Fill();
    void RefreshRows();  // only their texts
    void ShowDetail();

    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void DescribeAnew(ItemData& item) const;
    void OnClickRow(ItemData& item, int button);

    std::vector<std::string> m_titles;
    int m_selectedTab = -1, m_button = 0;
    ObjID m_selectedID;
};

// Lists objects of the field map: all of them, or those of one category.
class DebugObjectList : public DebugListWindow {
protected:
    DebugObjectList();
    std::vector<ObjID> IDs() const override;
    virtual bool IsListed(const FieldObjectData& object) const = 0;
};

}  // namespace game
