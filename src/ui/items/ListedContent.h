// A row that tells what a reward or a box holds: its tile, its name and how many.
//     std::vector<ListedContent> rows = ListContents(rewards);
//     sheet->SetItems<ListedContentBlock>(std::move(rows));
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct ListedContent {
    ObjID content;  // with its amount in Value1, of equipment its level
    std::int64_t count = 1;
    std::int64_t level = -1;  // of a piece of equipment that nobody has yet
    bool isLucky = false, isSelected = false;
    bool operator==(const ListedContent&) const = default;
};
std::string NameOfContent(const ObjID& content);  // whatever a reward or a box can hold
std::vector<ListedContent> ListContents(const std::vector<ObjID>& contents);

class ListedContentBlock : public UISheetBlock<ListedContent> {
public:
    static constexpr const char* OBJECTID = "sheet_Block";
    BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
    Bound<Label> m_Title{"m_Title"}, m_ItemCount{"m_ItemCount"};
    Bound<SceneObject> goSelect{"goSelect"};
    KeptUIEffect lucky{"m_goFxNode"};

protected:
    void OnUpdatedBlock(const ListedContent& row) override;
};

}  // namespace game
