/*
 * Turns option texts into sheet rows. SetOptions collects the effects of an equipment set by
 * level, and ShowOptions lists either plain options or such groups, each title followed by its
 * options.
 */
#include "ui/items/EquipmentOptions.h"

#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/items/EquipmentTexts.h"

namespace game {

OptionsByLevel SetOptions(std::int64_t setGroup, std::int64_t tier) {
    OptionsByLevel options;
    for (const auto& row : COMMON_ITEM_EQUIP_SET_INFO::Instance().GetCollectTABLE(setGroup, tier)) {
        const std::string level = Util::MakeEquipmentLVText(row.LV, false);
        // Keyed by level, so a second row for the same level would replace the first.
        options[row.LV] = {level + " " + Util::Text("EQUIPMENT_COMMAMDER_SET_EFFECT"),
                           Util::GetSkillText(row.SetOption)};
    }
    return options;
}

static std::pair<std::string, std::string> KeyOf(const Util::BuffLine& option) {
    // Title and value together identify an option, so two with the same title but different values
    // stay apart.
    return {option.title, option.value};
}
void ShowOptions(UISheet& sheet, std::vector<Util::BuffLine> options) {
    sheet.ShowItems<OptionBlock>(std::move(options), &KeyOf);
}
void ShowOptions(UISheet& sheet, const OptionsByLevel& options) {
    // One flat list holds both kinds of row; the type in the variant tells titles from options.
    std::vector<std::variant<std::string, Util::BuffLine>> rows;
    for (const auto& [level, group] : options) {
        rows.emplace_back(group.title);
        rows.insert(rows.end(), group.options.begin(), group.options.end());
    }
    const Overloaded key{[](const std::string& title) { return title; },
                         [](const Util::BuffLine& option) { return KeyOf(option); }};
    sheet.ShowItems<OptionTitleBlock, OptionBlock>(std::move(rows), key);
}

void OptionBlock::OnUpdatedBlock(const Util::BuffLine& option) {
    m_lblOption->text = option.title;
    m_lblOptionValue->text = option.value;
}

}  // namespace game
