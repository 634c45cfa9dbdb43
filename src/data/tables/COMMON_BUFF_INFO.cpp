/*
 * Finds buffs by KIND and makes the numbered steps of a buff on demand. GetQDTBuffData turns a
 * content id and a step into a KIND, and GetBuffTable returns either the table's row or an
 * IndexBuff kept in m_indexBuffs. Separately, PostLoad follows the lists of compatible effects and
 * stores the result in m_compatible, which later lookups only read.
 */
#include "data/tables/COMMON_BUFF_INFO.h"

#include "core/content/BuffValue.h"
#include "data/rows/CBuffHelper.h"

namespace game {

namespace {

// One step of a source buff. It answers most questions from the source and holds only its own
// raised amounts.
class IndexBuff final : public IQDTBuff {
public:
    IndexBuff(const IQDTBuff& source, std::int64_t KIND, std::int32_t index)
        : m_source(source),
          m_KIND(KIND),
          m_index(index),
          m_properties(Raise(source.GetProperties())),
          m_shownProperties(index > 0 ? Raise(source.GetShownProperties()) : m_properties) {}

    std::int64_t GetKIND() const override { return m_KIND; }
    EnumBuffType GetBuffType() const override { return m_source.GetBuffType(); }
    EnumBuffRecipient GetRecipient() const override { return m_source.GetRecipient(); }
    std::uint64_t GetBuffTarget() const override { return m_source.GetBuffTarget(); }
    List<ObjID> GetTargetRequirement() const override { return m_source.GetTargetRequirement(); }
    std::string_view GetName() const override { return m_source.GetName(); }
    std::string_view GetNameDesc() const override { return m_source.GetNameDesc(); }
    std::string_view GetSpriteKey() const override { return m_source.GetSpriteKey(); }
    // Depth and multiplier are 0 because a step can't be the source of further steps.
    std::int64_t GetIndexDepth() const override { return 0; }
    std::int64_t GetIndexMultiplier() const override { return 0; }
    const BuffProperties& GetProperties() const override { return m_properties; }
    const BuffProperties& GetShownProperties() const override { return m_shownProperties; }
    bool IsSourceOfIndexBuff() const override { return false; }
    const IQDTBuff* GetRef() const override { return &m_source; }
    std::int32_t GetIndex() const override { return m_index; }

private:
    BuffProperties Raise(const BuffProperties& properties) const {
        BuffProperties raised;
        for (const ObjID& property : properties) {
            // Only amounts with a calculating operator grow; others are copied. With a multiplier
            // of 50, step 3 turns 200 into 350.
            const bool grows = BuffValue::IsCalcOperator(property.GetOperator());
            const std::int64_t more = grows ? m_source.GetIndexMultiplier() * m_index : 0;
            raised.AddValue(property.ModValue2(property.Value2() + more));
        }
        return raised;
    }

    // The order of these members matters: Raise needs the source and the index, and
    // m_shownProperties may copy m_properties. The source is only referenced, so its row must
    // outlive this object.
    const IQDTBuff& m_source;
    const std::int64_t m_KIND;
    const std::int32_t m_index;
    const BuffProperties m_properties, m_shownProperties;
};

}  // namespace

const IQDTBuff* COMMON_BUFF_INFO::GetBuffTable(std::int64_t KIND) const {
    // A row of the table wins, even if its KIND could also be read as that of an index buff.
    if (const tagTABLE* const buff = GetTABLE(KIND)) return buff;
    if (!CBuffHelper::IsIndexBuffKIND(KIND)) return nullptr;
    const auto [sourceKIND, index] = CBuffHelper::ExtractFromIndexBuffKIND(KIND);
    const tagTABLE* const source = GetTABLE(sourceKIND);
    // The depth itself is still a valid step: an IndexDepth of 5 allows step 5 but not 6.
    if (!source || !source->IsSourceOfIndexBuff() || index > source->IndexDepth) return nullptr;
    if (index >= CBuffHelper::MAX_INDEXBUFF_DEPTH) return nullptr;

    // The map changes inside a const method, hence the lock. It is taken after the checks, so that
    // refused KINDs leave no empty entries behind.
    const std::lock_guard lock(m_mutex);
    auto& made = m_indexBuffs[KIND];
    if (!made) made = std::make_unique<IndexBuff>(*source, KIND, index);
    // The map owns the buff through a pointer, so the address handed out stays the same when
    // further steps are added.
    return made.get();
}

const IQDTBuff* COMMON_BUFF_INFO::GetQDTBuffData(std::uint64_t contentID, std::uint32_t index) const {
    const std::uint64_t KIND = ObjID::GetKIND(contentID);
    switch (ObjID::GetCategory(contentID)) {
        case EnumCategory::RandomBuff:
        case EnumCategory::IndexBuff:
            if (index >= CBuffHelper::MAX_INDEXBUFF_DEPTH) return nullptr;  // its KIND would be that of a lower step
            return GetBuffTable(CBuffHelper::MakeIndexBuffKIND(KIND, index));
        case EnumCategory::Buff:
            return GetBuffTable(KIND);
        default:
            return nullptr;
    }
}

bool COMMON_BUFF_INFO::PostLoad() {
    m_compatible.clear();
    // Entries point backwards: if A names B, A's id is stored under B, so that asking for B finds
    // A.
    for (const tagDEFAULT& effect : GetDEFAULT()) {
        InsertCompatibleBuff(effect.CompatibleContentIDs, effect.BuffContentID.ContentID(), 0);
    }
    return true;
}

// Carries the same compatibleID down through the lists of the named effects: if A names B and B
// names C, A is stored under both B and C.
void COMMON_BUFF_INFO::InsertCompatibleBuff(List<ObjID> effects, std::uint64_t compatibleID, int depth) {
    constexpr int kMostLists = 10;
    if (compatibleID == 0 || depth == kMostLists) return;
    for (const ObjID& effect : effects) {
        // A pair that is already stored isn't followed again, which ends circles: if A and B name
        // each other, the walk from A stores A under B, then under A, and stops on meeting B
        // again.
        if (effect.IsEmpty() || !m_compatible.Add(effect.ContentID(), compatibleID)) continue;
        const tagDEFAULT* const next = GetDEFAULT(effect);
        if (next) InsertCompatibleBuff(next->CompatibleContentIDs, compatibleID, depth + 1);
    }
}

}  // namespace game
