// Buffs: what they change, on whose side and under which conditions.
//
// Two things aren't in the table's file. Index buffs are the numbered steps of a buff, for example of a skill that can
// be enhanced; the buff's amounts grow with each step. And buffs of one effect can also count for other effects, for
// those that these name in turn, and so on.
#pragma once
#include <memory>
#include <mutex>

#include "core/containers/HashMap.h"
#include "core/containers/MultiValueSetDictionary.h"
#include "data/rows/IQDT.h"
#include "data/tables/base/COMMON_BUFF_INFO.h"

namespace game {

struct BuffRow final : gen::COMMON_BUFF_INFO_TABLE, IQDTBuff {
    std::int64_t GetKIND() const override { return KIND; }
    EnumBuffType GetBuffType() const override { return Type; }
    EnumBuffRecipient GetRecipient() const override { return Recipient; }
    std::uint64_t GetBuffTarget() const override { return BuffTarget.ContentID(); }
    List<ObjID> GetTargetRequirement() const override { return TargetRequirement; }
    std::string_view GetName() const override { return Name; }
    std::string_view GetNameDesc() const override { return NameDesc; }
    std::string_view GetSpriteKey() const override { return SpriteKey; }
    std::int64_t GetIndexDepth() const override { return IndexDepth; }
    std::int64_t GetIndexMultiplier() const override { return IndexMultiplier; }
    const BuffProperties& GetProperties() const override { return Properties; }
    const BuffProperties& GetShownProperties() const override {
        return ShownProperties.empty() ? Properties : ShownProperties;
    }
    bool IsSourceOfIndexBuff() const override { return IndexDepth != 0 || IndexMultiplier != 0; }
    const IQDTBuff* GetRef() const override { return nullptr; }
    std::int32_t GetIndex() const override { return 0; }
};

class COMMON_BUFF_INFO final : public gen::COMMON_BUFF_INFO<BuffRow> {
public:
    using EffectIDs = MultiValueSetDictionary<std::uint64_t, std::uint64_t>;

    bool PostLoad() override;

    const IQDTBuff* GetBuffTable(std::int64_t KIND) const;  // also of an index buff, see CBuffHelper.h
    const IQDTBuff* GetQDTBuffData(std::uint64_t contentID, std::uint32_t index) const;
    const IQDTBuff* GetQDTBuffData(const ObjID& buff) const {
        return GetQDTBuffData(buff.ContentID(), static_cast<std::uint32_t>(buff.Value1()));
    }
    // The effects whose buffs count for this one, which is among them if two name each other.
    EffectIDs::ValueEnumerable GetCompatibleEffectIDs(std::uint64_t effectID) const {
        return m_compatible.GetValues(effectID);
    }

private:
    void InsertCompatibleBuff(List<ObjID> effects, std::uint64_t compatibleID, int depth);

    EffectIDs m_compatible;
    // Made when they are first asked for.
    mutable std::mutex m_mutex;
    mutable HashMap<std::int64_t, std::unique_ptr<const IQDTBuff>> m_indexBuffs;
};

}  // namespace game
