// Shows what pieces of equipment and their sets do, in the rows of a list.
//     ShowOptions(*m_SheetOption, Util::GetSkillText(row->Skills));
//     ShowOptions(*m_SheetSetOption, SetOptions(row->SetGroup, row->Tier));  // in groups, each with a title
#pragma once
#include <map>

#include "data/shown/BuffLines.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct OptionGroup {
    std::string title;
    std::vector<Util::BuffLine> options;
};
using OptionsByLevel = std::map<std::int64_t, OptionGroup, std::greater<>>;  // the best first
OptionsByLevel SetOptions(std::int64_t setGroup, std::int64_t tier);

// If the same options are shown again, the list keeps its scroll position.
void ShowOptions(UISheet& sheet, std::vector<Util::BuffLine> options);
void ShowOptions(UISheet& sheet, const OptionsByLevel& options);

class OptionBlock : public UISheetBlock<Util::BuffLine> {
public:
    Bound<Label> m_lblOption{"m_lblOption"}, m_lblOptionValue{"m_lblOptionValue"};

protected:
    void OnUpdatedBlock(const Util::BuffLine& option) override;
};
class OptionTitleBlock : public UISheetBlock<std::string> {
public:
    static constexpr const char* OBJECTID = "sheetblock_title";
    Bound<Label> m_lblTitle{"m_lblTitle"};

protected:
    void OnUpdatedBlock(const std::string& title) override { m_lblTitle->text = title; }
};

}  // namespace game
