/*
 * Rates a reward from its equipment level or item rarity, then lights the slot for a lucky or
 * high-rated one.
 */
#include "ui/slots/RewardSplendour.h"

#include "core/Enums.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "ui/controls/UIEffect.h"

namespace game {

// From 1 to 5; 0 for a reward that is nothing special.
static std::int64_t TierOf(const ObjID& reward) {
    if (reward.Category() == EnumCategory::Equipment) {
        const std::int64_t level = ItemSlotEquipment::Of(reward).level;
        // With a limit of 3, level 3 gives tier 4 and level 2 gives 0. The added 1 keeps level 0
        // apart from "nothing special".
        return level >= COMMON_ITEM_INFO::DEFAULT_EQUIP_PRESENTATION_LIMIT_LEVEL ? level + 1 : 0;
    }
    const auto kind = static_cast<std::int64_t>(reward.KIND());
    const ItemRow* const item =
        reward.Category() == EnumCategory::Item ? COMMON_ITEM_INFO::Instance().GetTABLE(kind) : nullptr;
    if (!item) return 0;
    const bool isPiece = item->Type == EnumItemType::PIECE;
    // The limit holds for pieces only; other items keep their rarity as the tier, even a low one.
    return isPiece && item->Rare < COMMON_ITEM_INFO::DEFAULT_PIECE_PRESENTATION_LIMIT_RARE ? 0 : item->Rare;
}
void ShowSplendour(GUI_ItemSlot& slot, const ObjID& reward, bool isGreat) {
    const std::int64_t tier = TierOf(reward);
    slot.SetEffect(false);
    slot.SetEffect(isGreat || tier > 0);
    if (isGreat) slot.BindEffect("FX_UI_ITEM_ACQUIRE");
    if (tier >= 1 && tier <= 5) Util::UIEffectTo("FX_UI_ITEM_TIRE_0" + std::to_string(tier), slot.GetEffectRoot());
}

}  // namespace game
