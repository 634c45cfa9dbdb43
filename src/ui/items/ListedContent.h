// A row for one content of a reward or a box, with its tile, name and amount.
//     sheet->SetItems<ListedContentBlock>(ListContents(rewards));
//     sheet->SetItems<ListedContentBlock>(ListUnpacked(rewards));  // adds up the food of all boxes
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct ListedContent {
    ObjID content;  // Value1: the amount, or the level of equipment
    std::int64_t count = 1;
    std::int64_t level = -1;  // of equipment that nobody owns yet; -1: not set
    bool isLucky = false, isSelected = false;
    std::string amount = {};  // in place of the count: "2h"
    bool explainsLikelihoods = false;
    bool operator==(const ListedContent&) const = default;
};
void OpenLikelihoods();                           // opens a web page with the chances of all random boxes
std::string NameOfContent(const ObjID& content);  // of anything that a reward or a box can contain
std::vector<ListedContent> ListContents(const std::vector<ObjID>& contents);
std::vector<ListedContent> ListUnpacked(const std::vector<ObjID>& contents);
ListedContent ListPackage(const ObjID& content);  // lists the package itself, not its contents

class ListedContentBlock : public UISheetBlock<ListedContent> {
public:
    static constexpr const char* OBJECTID = "sheet_Block";
    BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
    Bound<Label> m_Title{"m_Title"}, m_ItemCount{"m_ItemCount"};
    Bound<SceneObject> goSelect{"goSelect"};
    KeptUIEffect lucky{"m_goFxNode"};
    Bound<Button> btn_Getinfo{"btn_Getinfo"};  // for random boxes: calls OpenLikelihoods
    Bound<Label> lbl_Getinfo{"btn_Getinfo/lbl_Getinfo"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ListedContent& row) override;
};
// A title above a group of rows, such as "Day 1 to 30".
struct ContentTitle {
    std::string text;
};
class ContentTitleBlock final : public UISheetBlock<ContentTitle> {
public:
    static constexpr const char* OBJECTID = "sheetblock_Title";
    Bound<Label> lbl_Title{"lbl_Title"};

protected:
    void OnUpdatedBlock(const ContentTitle& title) override { lbl_Title->text = title.text; }
};

}  // namespace game
