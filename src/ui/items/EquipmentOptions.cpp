#include "ui/items/EquipmentOptions.h"

#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/items/EquipmentTexts.h"

namespace game {

std::vector<OptionGroup> SetOptions(std::int64_t setGroup, std::int64_t tier) {
    std::map<std::int64_t, OptionGroup, std::greater<>> byLevel;
    for (const auto& row : COMMON_ITEM_EQUIP_SET_INFO::Instance().GetCollectTABLE(setGroup, tier)) {
        const std::string level = Util::MakeEquipmentLVText(row.LV, false);
        byLevel[row.LV] = {level + " " + Util::Text("EQUIPMENT_COMMAMDER_SET_EFFECT"),
                           Util::GetSkillText(row.SetOption)};
    }
    std::vector<OptionGroup> groups;
    for (auto& [level, group] : byLevel) groups.push_back(std::move(group));
    return groups;
}

void ShowOptions(UISheet& sheet, std::vector<Util::BuffLine> options) {
    sheet.SetItems<OptionBlock>(std::move(options));
    sheet.SetViewPositionToItemAt(0);
}
void ShowOptions(UISheet& sheet, const std::vector<OptionGroup>& groups) {
    std::vector<std::variant<std::string, Util::BuffLine>> rows;
    for (const OptionGroup& group : groups) {
        rows.emplace_back(group.title);
        rows.insert(rows.end(), group.options.begin(), group.options.end());
    }
    const Overloaded key{[](const std::string& title) { return title; },
                         [](const Util::BuffLine& option) { return std::pair(option.title, option.value); }};
    sheet.ShowItems<OptionTitleBlock, OptionBlock>(std::move(rows), key);
    sheet.SetViewPositionToItemAt(0);
}

void OptionBlock::OnUpdatedBlock(const Util::BuffLine& option) {
    m_lblOption->text = option.title;
    m_lblOptionValue->text = option.value;
}

}  // namespace game
