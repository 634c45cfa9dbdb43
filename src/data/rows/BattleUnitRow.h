// A row of any table of battle units. Its getters return the table's columns, or nothing for columns that the table
// doesn't have. A table overrides the getters that need another answer:
//     struct StructureRow final : BattleUnitRow<gen::COMMON_STRUCTURE_INFO_TABLE, EnumCategory::Structure> {
//         bool IsAttackableUnit() const override { return IsAttackable > 0; }
//     };
#pragma once
#include "data/rows/PublicUnitRow.h"

namespace game {

// GetBuffProperties returns a reference, so rows without a Properties column need an object that
// outlives the call.
inline const BuffProperties kNoBuffs;

// Columns is the generated row. Its columns are looked up by name at compile time, so one template
// fits tables with different columns.
template <class Columns, EnumCategory category>
struct BattleUnitRow : Columns, virtual PublicUnitRow, virtual IQDTStandardObject {
// Through `this->` the name depends on Columns, so a missing column selects the else branch
// instead of failing to compile. The answer is then 0, false or an empty list. The cast bridges
// different types: a number column read as bool is true for any value but 0.
#define ANSWER(Type, Operation, column)             \
    Type Operation() const override {               \
        if constexpr (requires { this->column; }) { \
            return static_cast<Type>(this->column); \
        } else {                                    \
            return Type();                          \
        }                                           \
    }
    ANSWER(std::int64_t, GetKIND, KIND)
    ANSWER(std::int64_t, GetTier, Tier)
    ANSWER(std::int64_t, GetPublicKIND, PublicInfoKIND)
    ANSWER(List<ObjID>, GetRequirements, Requirements)
    ANSWER(List<ObjID>, GetConsumptions, Consumptions)
    ANSWER(List<ObjID>, GetRewardEffects, RewardEffects)
    ANSWER(List<ObjID>, GetDashEffects, DashEffects)
    ANSWER(List<ObjID>, GetAttacks, Attacks)
    ANSWER(std::int64_t, GetMaxLife, MaxLife)
    ANSWER(std::int32_t, GetBaseDefense, Defense)
    ANSWER(float, GetRunSpeed, RunSpeed)
    ANSWER(float, GetLOS, LOS)
    ANSWER(std::int32_t, GetDodgeRating, DodgeRating)
    ANSWER(bool, GetIsAcquirableSP, IsAcquirableSP)
    ANSWER(std::int32_t, GetAvailableSP, AvailableSP)
    ANSWER(float, GetTraction, Traction)
    ANSWER(float, GetWalkSpeed, WalkSpeed)
    ANSWER(float, GetRotateRate, RotateRate)
    ANSWER(float, GetTurretRate, TurretRate)
    ANSWER(float, GetHoveringHeight, HoveringHeight)
    ANSWER(bool, GetIsDestroyable, IsDestroyable)
    ANSWER(bool, GetUseLowHPPose, UseLowHPPose)
    ANSWER(glm::ivec3, GetPhase, Phase)
    ANSWER(List<ObjID>, GetOnDestorySkills, OnDestroy)
#undef ANSWER
    EnumCategory GetCategory() const override {
        return category;
    }
    std::int64_t GetLevel() const override {
        // The same for each row, even if the table has a column for levels; such a table has to
        // override this.
        return 1;
    }
    bool IsAttackableUnit() const override {
        return true;
    }
    const BuffProperties& GetBuffProperties() const override {
        if constexpr (requires { this->Properties; }) {
            return this->Properties;
        } else {
            return kNoBuffs;
        }
    }
    List<ObjID> GetWeapons(int phase) const override {
        // Goes through the virtual getter, so a table that overrides GetAttacks changes its
        // weapons of phase 0 too.
        return phase == 0 ? GetAttacks() : List<ObjID>();
    }
    List<ObjID> GetSkills(int phase) const override {
        if constexpr (requires { this->Skills; }) {
            if (phase == 0) return this->Skills;
        }
        // Reached for phases other than 0 and for tables without a Skills column.
        return {};
    }
};

// A unit that players make.
template <class Columns, EnumCategory category>
struct ProductUnitRow : BattleUnitRow<Columns, category>, IQDTProductObject, IQDTBattlePowerObject {
    // Unlike the getters of BattleUnitRow, this has no fallback: Columns must have BattlePower or
    // the row doesn't compile.
    std::int64_t GetBattlePower() const override { return this->BattlePower; }
};

// Adds the interface of unit tables to a generated table.
template <class Generated>
class UnitTable : public Generated, public IUnitInfoData {
public:
    void ForEachUnit(const ForEachUnitCallback& callback) const override {
        // Calling an empty std::function would throw.
        if (!callback) return;
        for (const auto& unit : this->GetTABLE()) {
            if (callback(unit)) return;
        }
    }
};

template <class Generated>
class ProductUnitTable : public UnitTable<Generated>, public IBuildingInfoData {
public:
    std::optional<Info> GetBuildingInfoData(std::int64_t key) const override {
        const auto* const unit = this->GetTABLE(key);
        // Info refers to the row's own Properties instead of copying them, so it must not outlive
        // the row.
        return unit ? std::optional(Info{unit->Tier, unit->GetName(), unit->Properties}) : std::nullopt;
    }
    std::int64_t GetTier(std::int64_t key) const override {
        const auto* const unit = this->GetTABLE(key);
        // An unknown key gives 0, which a caller can't tell from a row whose Tier is 0.
        return unit ? unit->Tier : 0;
    }
};

}  // namespace game
