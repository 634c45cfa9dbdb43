// A row that tells what a reward or a box holds: its tile, its name and how many.
//     sheet->SetItems<ListedContentBlock>(ListContents(rewards));
//     sheet->SetItems<ListedContentBlock>(ListUnpacked(rewards));  // the food of all boxes together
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
    std::string amount = {};  // in place of the count: "2h"
    bool explainsLikelihoods = false;
    bool operator==(const ListedContent&) const = default;
};
void OpenLikelihoods();                           // a page of the web: how likely each content of a random box is
std::string NameOfContent(const ObjID& content);  // whatever a reward or a box can hold
std::vector<ListedContent> ListContents(const std::vector<ObjID>& contents);
std::vector<ListedContent> ListUnpacked(const std::vector<ObjID>& contents);
ListedContent ListPackage(const ObjID& content);  // as it is

class ListedContentBlock : public UISheetBlock<ListedContent> {
public:
    static constexpr const char* OBJECTID = "sheet_Block";
    BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
    Bound<Label> m_Title{"m_Title"}, m_ItemCount{"m_ItemCount"};
    Bound<SceneObject> goSelect{"goSelect"};
    KeptUIEffect lucky{"m_goFxNode"};
    Bound<Button> btn_Getinfo{"btn_Getinfo"};  // OpenLikelihoods, of a random one
    Bound<Label> lbl_Getinfo{"btn_Getinfo/lbl_Getinfo"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ListedContent& row) override;
};
// Above the rows of a part: "Day 1 to 30".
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
