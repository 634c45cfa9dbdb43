// Draws a row of a sheet. A window has one class for each kind of row, which works without a layout, too:
//     class Block : public UISheetBlock<ItemData> {
//     public:
//         Bound<Label> lbl_Name{"lbl_Name"};
//         Bound<Button> btn_Use{"btn_Use"};
//
//     protected:
//         void OnInitialized() override { NotifyOnClick(btn_Use); }  // the window gets ItemNotify with the row's data
//         void OnUpdatedBlock(const ItemData& item) override { lbl_Name->text = item.name; }
//     };
// A block whose rows differ in length tells the length of each: static int LengthOf(const ItemData& item).
// A few blocks serve all rows in turn, so keep what belongs to a row in its data. A block that shows no row is
// inactive: its routines end, and onDisable is the place to drop its effects.
#pragma once
#include <memory>

#include "ui/sheets/TutorialSheetItem.h"
#include "ui/sheets/UIBlockGrid.h"

namespace game {

class UISheet;
class UISheetBlockBase;

// A row as its sheet stores it.
struct SheetItem {
    explicit SheetItem(const std::type_info& type) : type(type) {}
    virtual ~SheetItem() = default;
    virtual const TutorialSheetItem* ForTutorial() const { return nullptr; }
    template <class Data>
    Data* As();  // null when it is a row of another kind

    const std::type_info& type;
    Ref<UISheetBlockBase> refBlock;      // the template of the blocks that draw it
    Ref<UISheetBlockBase> currentBlock;  // the last block that drew it
    // `place` counts from an arbitrary start, so that rows inserted in front don't renumber the others.
    int Index() const { return firstPlace ? place - *firstPlace : -1; }  // -1 once it has left the sheet
    std::shared_ptr<const int> firstPlace;                               // `place` of the sheet's first row
    int place = 0;
    int flexableLength = 0;  // 0: the default length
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
    // The name of the template among the sheet's objects. It is made when the layout has none.
    static constexpr const char* OBJECTID = "sheetblock";

    // The length of rows that have none of their own. Off: m_itemBlockSize of the sheet applies.
    Setting<bool> m_enableFixedBlockSize{"m_enableFixedBlockSize", true};
    Setting<BlockSize> m_fixedBlockSize{"m_fixedBlockSize", {100, 100}};

    UISheet* Sheet() const;
    int Index() const { return m_item ? m_item->Index() : -1; }
    bool LinkedWithItem() const { return Index() >= 0; }
    bool IsSelected() const { return LinkedWithItem() && m_item->selected; }
    bool ChangedItem() const { return m_changedItem; }  // in a hook: whether the block has just begun to show this row
    void SendEventToSheet(SceneObject* child, int param);

protected:
    // A click on one of these is a click on the row. Without any, the whole block is one button.
    std::vector<Ref<UIButtonBase>> m_interactionButtons;
    std::vector<Ref<SceneObject>> m_onSelectObjects, m_onUnselectObjects;  // shown while the row is, or isn't, selected

    virtual void OnInitialized() {}    // called once
    virtual void OnStateAppeared() {}  // begins to show another row; its selection hook and OnUpdatedBlock follow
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
