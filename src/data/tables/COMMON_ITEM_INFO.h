// Items: what each is, holds and costs.
#pragma once
#include <vector>

#include "data/rows/IQDT.h"
#include "data/tables/base/COMMON_ITEM_INFO.h"

namespace game {

struct ItemRow final : gen::COMMON_ITEM_INFO_TABLE, IQDTProductObject {
    bool PostExecute() {
        m_buffs = BuffProperties(Properties);
        return true;
    }
    EnumCategory GetCategory() const override { return EnumCategory::Item; }
    std::int64_t GetKIND() const override { return KIND; }
    std::int64_t GetTier() const override { return Tier; }
    std::int64_t GetLevel() const override { return 0; }
    std::string_view GetName() const override { return Name; }
    std::string_view GetDesc() const override { return NameDesc; }
    List<ObjID> GetRequirements() const override { return Requirements; }
    List<ObjID> GetConsumptions() const override { return Consumptions; }
    const BuffProperties& GetBuffProperties() const override { return m_buffs; }

    bool IsForeverCustomizing() const;                                // gives a skin for good
    std::int64_t GetConsumptionValue(std::uint64_t contentID) const;  // how much of that content one item costs

private:
    BuffProperties m_buffs;
};

class COMMON_ITEM_INFO final : public gen::COMMON_ITEM_INFO<ItemRow> {
public:
    using gen::COMMON_ITEM_INFO<ItemRow>::GetGUILDMARKET;
    const tagGUILDMARKET* GetGUILDMARKET(std::uint64_t contentID) const { return GetGUILDMARKET(ObjID(contentID)); }

    Rows<tagTABLE> GetItemPieces() const { return GetItemsOfType(EnumItemType::PIECE); }  // pieces of heroes
    // Sorted by KIND.
    std::vector<const tagTABLE*> GetItemShields() const;
    std::vector<const tagTABLE*> REPO_VIPPOINT() const;

    // Items that give this skin, for some time or for good.
    std::vector<const tagTABLE*> GetItemCustomizings(std::uint64_t customizingKIND) const;
    const tagTABLE* GetItemCustomizing(std::uint64_t customizingKIND, bool foreverItem) const;
};

}  // namespace game
