// What draws a row of a sheet. A window has one class for each kind of row, and no layout is needed for it:
//     class Block : public UISheetBlock<ItemData> {
//     public:
//         Bound<Label> lbl_Name{"lbl_Name"};
//         Bound<Button> btn_Use{"btn_Use"};
//
//     protected:
//         void OnInitialized() override { NotifyOnClick(btn_Use); }  // the window gets ItemNotify with the row's data
//         void OnUpdatedBlock(const ItemData& item) override { lbl_Name->text = item.name; }
//     };
// Rows of a length of their own have a block that tells it: static int LengthOf(const ItemData& item).
// A few blocks serve all rows in turn, so what belongs to a row stays in its data. A block that shows no row is
// inactive: its routines end, and onDisable is the place to drop its effects.
#pragma once
#include <memory>

#include "ui/sheets/TutorialSheetItem.h"
#include "ui/sheets/UIBlockGrid.h"

namespace game {

class UISheet;
class UISheetBlockBase;

// A row as its sheet keeps it.
struct SheetItem {
    explicit SheetItem(const std::type_info& type) : type(type) {}
    virtual ~SheetItem() = default;
    virtual const TutorialSheetItem* ForTutorial() const { return nullptr; }
    template <class Data>
    Data* As();  // null when it is a row of another kind

    const std::type_info& type;
    Ref<UISheetBlockBase> refBlock;      // the template of its blocks
    Ref<UISheetBlockBase> currentBlock;  // the last one that drew it
    // Places count from anywhere, so that a row in front changes no other's.
    int Index() const { return firstPlace ? place - *firstPlace : -1; }  // -1 once it has left the sheet
    std::shared_ptr<const int> firstPlace;                               // that of the sheet's first row
    int place = 0;
    int flexableLength = 0;  // 0: as long as the others
    bool selected = false;
    bool forceRefresh = false;
};
template <class Data>
struct SheetItemOf final : SheetItem {
    explicit SheetItemOf(Data data) : SheetItem(typeid(Data)), data(std::move(data)) {}
    const TutorialSheetItem* ForTutorial() const override {
        if constexpr (std::is_base_of_v<TutorialSheetItem, Data>) return &data;
        return nullptr;
    }
    Data data;
};
template <class Data>
Data* SheetItem::As() {
    return type == typeid(Data) ? &static_cast<SheetItemOf<Data>*>(this)->data : nullptr;
}

class UISheetBlockBase : public Component {
public:
    // The template is the sheet's object of this name, or is made when the layout has none.
    static constexpr const char* OBJECTID = "sheetblock";

    // For rows that have no length of their own. Off: these are as long as the sheet says.
    Setting<bool> m_enableFixedBlockSize{"m_enableFixedBlockSize", true};
    Setting<BlockSize> m_fixedBlockSize{"m_fixedBlockSize", {100, 100}};

    UISheet* Sheet() const;
    int Index() const { return m_item ? m_item->Index() : -1; }
    bool LinkedWithItem() const { return Index() >= 0; }
    bool IsSelected() const { return LinkedWithItem() && m_item->selected; }
    bool ChangedItem() const { return m_changedItem; }  // in a hook: it has just begun to show this row
    void SendEventToSheet(SceneObject* child, int param);

protected:
    // A click on one of these is a click on the row. Without any, the whole block is one button.
    std::vector<Ref<UIButtonBase>> m_interactionButtons;
    std::vector<Ref<SceneObject>> m_onSelectObjects, m_onUnselectObjects;  // shown while the row is, or isn't, selected

    virtual void OnInitialized() {}    // once
    virtual void OnStateAppeared() {}  // begins to show another row; its selection and OnUpdatedBlock follow
    virtual void OnStateSelected() {}
    virtual void OnStateUnselected() {}
    virtual void OnStateFocused() {}
    virtual void OnStateUnfocused() {}
    void NotifyOnClick(const Ref<Button>& button, int param = 0);

private:
    friend class UISheet;
    template <class ItemData>
    friend class UISheetBlock;
    virtual void UpdateBlock() = 0;
    void Init(UISheet& sheet);
    void Link(const std::shared_ptr<SheetItem>& item);
    void Place(const Rect& cell);
    void OnClickInteractionButton();
    void NotifyUpdate();
    void NotifyStateSelect();

    Ref<UISheet> m_sheet;
    std::shared_ptr<SheetItem> m_item;
    Ref<UISheetBlockBase> m_refBlock;
    bool m_changedItem = false;
};

template <class ItemData>
class UISheetBlock : public UISheetBlockBase {
public:
    using Data = ItemData;
    ItemData* GetItemData() const { return LinkedWithItem() ? m_item->template As<ItemData>() : nullptr; }

protected:
    virtual void OnUpdatedBlock(const ItemData& item) = 0;

private:
    void UpdateBlock() final {
        if (const ItemData* item = GetItemData()) OnUpdatedBlock(*item);
    }
};

}  // namespace game
