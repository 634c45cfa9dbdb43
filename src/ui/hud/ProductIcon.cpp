/*
 * Finds the sprite key for a kind by asking the table that belongs to its category. For research,
 * the row's Acceleration is matched against a fixed list; missiles, units and treasures take the
 * key from their own row. Categories without a case go to Util::GetIconSpriteKey.
 */
#include "ui/hud/ProductIcon.h"

#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"

namespace game {

static constexpr std::pair<EnumAcceleration, std::string_view> kResearchIcons[] = {
    {EnumAcceleration::Learn_Hero, "SPR_TACTICS_LAB_CATEGORY_HERO"},
    {EnumAcceleration::Learn_Battle, "SPR_TACTICS_LAB_CATEGORY_BATTLE"},
    {EnumAcceleration::Learn_Resource, "SPR_TACTICS_LAB_CATEGORY_RESOURCE"},
    {EnumAcceleration::Learn_Operation, "SPR_TACTICS_LAB_CATEGORY_OPERATION"},
    {EnumAcceleration::Learn_UnitAdvantage, "SPR_TACTICS_LAB_CATEGORY_UNITADVANTAGE"},
    {EnumAcceleration::Learn_Battleadvanced, "SPR_TACTICS_LAB_CATEGORY_BATTLEADVANCED"},
};

// The result is a view that owns no text, so whoever keeps it relies on the table data staying
// loaded.
std::string_view ProductIcon(EnumCategory category, std::int64_t kind) {
    switch (category) {
        case EnumCategory::Lab: {
            const auto* const row = COMMON_LAB_INFO::Instance().GetTABLE(kind, 1);
            for (const auto& [acceleration, icon] : kResearchIcons) {
                // A missing row matches nothing, and neither does an acceleration that isn't in
                // the list, so both end in the empty key below.
                if (row && row->Acceleration == acceleration) return icon;
            }
            return {};
        }
        case EnumCategory::Missile: {
            const auto* const row = COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE(kind);
            return row ? row->PortraitSpritekey : std::string_view();
        }
        case EnumCategory::Soldier:
        case EnumCategory::Vehicle:
        case EnumCategory::Aircraft: {
            // The three categories share one interface, so a single lookup serves them.
            const auto* const unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(category, kind, 0);
            return unit ? unit->GetRoundPortraitSpriteKey() : std::string_view();
        }
        case EnumCategory::Treasure: {
            const auto* const row = COMMON_TREASURE_INFO::Instance().GetTREASUREDEFAULT(kind);
            return row ? row->IconSpriteKey : std::string_view();
        }
        default:
            return Util::GetIconSpriteKey(category, kind);
    }
}

}  // namespace game
