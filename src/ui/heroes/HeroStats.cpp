#include "ui/heroes/HeroStats.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/BuffText.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"

namespace game {

std::string_view HeroStatTitleKey(EnumBuffCategory stat) {
    switch (stat) {
        case EnumBuffCategory::BaseDamage:
            return "BATTLE_STAT_INFORMATION_032";
        case EnumBuffCategory::Defense:
            return "BATTLE_STAT_INFORMATION_033";
        case EnumBuffCategory::MaxLife:
            return "BATTLE_STAT_INFORMATION_031";
        case EnumBuffCategory::CP:
            return "BATTLE_STAT_INFORMATION_001";
        default:
            return {};
    }
}

std::string HeroStatValue(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetTABLE(heroKind, level);
    if (!row) return {};
    const auto property = std::ranges::find(row->Properties, stat, &ObjID::Category<EnumBuffCategory>);
    if (property == row->Properties.end()) return {};
    if (stat == EnumBuffCategory::CP && property->GetOperator() == EnumBuffOperator::BASE) {
        return Util::BattleStatValueToString(
            static_cast<double>(ObjIDAnalyzer::FindBaseValueInBuffProperties(row->Properties, property->ContentID())));
    }
    return Util::BuffValueToString(*property, eBuffString::SHOWALLSIGN);
}

void HeroStat::Show(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level) const {
    lblTitle->text = Util::Text(HeroStatTitleKey(stat));
    lblValue->text = HeroStatValue(stat, heroKind, level);
    Util::SetIcon(sprIcon, stat);
}

}  // namespace game
