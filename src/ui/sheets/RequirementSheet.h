// Lists what the player must have or pay before he may do something. Each row has a mark that tells whether it is met:
//     RequirementSheet needs{"m_sheetRequirements"};
//     needs.Show({MakeCost(foodID, held), {.id = barrackID, .text = name, .met = level >= needed}});
//     SetUsable(btn_Upgrade, needs.Met());
// A window that draws its rows in another way derives its block from RequirementBlock, or has one of its own.
#pragma once
#include "ui/sheets/UISheet.h"

namespace game {

struct Requirement {
    ObjID id;  // its picture is shown
    std::string text;
    bool met = false;
};
Requirement MakeCost(const ObjID& consumption, std::int64_t held);  // "120/ 300"; the id carries the needed amount
Requirement MakeCost(const ObjID& content, std::int64_t held, std::int64_t needed);

class RequirementBlock : public UISheetBlock<Requirement> {
public:
    Bound<Sprite> m_sprIcon{"m_sprIcon"}, m_sprStateOk{"m_sprStateOk"};
    Bound<Label> m_lblContents{"m_lblContents"};

protected:
    void OnUpdatedBlock(const Requirement& requirement) override;
};

class RequirementSheet {
public:
    explicit RequirementSheet(const char* name) : sheet(name) {}
    void Show(std::vector<Requirement> rows) { sheet->SetItems<RequirementBlock>(std::move(rows)); }
    bool Met() const {
        return std::ranges::all_of(sheet->GetAllItemDatas<Requirement>(), [](const auto* row) { return row->met; });
    }
    Bound<UISheet> sheet;
};

}  // namespace game
