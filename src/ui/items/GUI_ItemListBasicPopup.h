// Lists what a reward, a package or a pass can contain. Equal contents share a row, and so do all boxes of the same
// resource. A tap on a tile tells more about it.
//     Open<GUI_ItemListBasicPopup>({.m_ItemIDList = rewards, .m_Title = Util::Text("…")});
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemListBasicPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ObjID> m_ItemIDList;     // with their amounts
        std::string m_Title, m_SubTitle;     // an empty m_SubTitle is replaced by a standard text
        std::function<void()> m_OKCallBack;  // called once the popup has closed, for whatever reason
        eRewardPreviewType m_SortType = eRewardPreviewType::List;
    };
    struct ItemData {
        ObjID id;                // for equipment, with its level
        std::int64_t count = 0;  // for boxes, the amount in them
        std::string name;
        bool isResourceBox = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "sheet_Block";
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
        Bound<Label> m_ItemCount{"m_ItemCount"}, m_Title{"m_Title"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;

    private:
        void OnClickSlot();
    };

    Bound<UISheet> m_SheetItem{"m_SheetItem"};
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_SubTitle{"m_lbl_SubTitle"};
    Bound<Button> m_btn_Click{"m_btn_Click"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void OnDrag();
    PARAM m_param;
};

}  // namespace game
