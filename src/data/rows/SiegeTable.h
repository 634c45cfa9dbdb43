// Cities, their grades and their towers, for the tables of the field map and of world wars.
#pragma once
#include <string>
#include <vector>

#include "core/QDebug.h"
#include "data/rows/IQDT.h"

namespace game {

// The getters that cities and towers share, read straight from the columns. Names are written with
// this-> because a template doesn't find members of a base that depends on its parameters by their
// bare names.
template <class Columns, class Interface>
struct SiegeRow : Columns, Interface {
    std::int64_t GetKIND() const override { return this->KIND; }
    std::string_view GetNameKey() const override { return this->NameKey; }
    std::string_view GetAssetName() const override { return this->AssetName; }
    std::uint16_t GetSize() const override { return this->Size; }
    std::string_view GetPortraitSpriteKey() const override { return this->PortraitSpriteKey; }
    std::string_view GetPortraitBIGSpriteKey() const override { return this->PortraitBIGSpriteKey; }
};

template <class Columns>
struct CityRow final : SiegeRow<Columns, IQDTCity> {
    std::uint16_t GetGrade() const override { return this->Grade; }
    std::uint16_t GetPosX() const override { return this->PosX; }
    std::uint16_t GetPosZ() const override { return this->PosZ; }
    std::uint16_t GetPosIndex() const override { return this->PosIndex; }
    List<ObjID> GetBuffReward() const override { return this->BuffReward; }
    List<ObjID> GetDailyReward() const override { return this->DailyReward; }
    List<ObjID> GetFirstReward() const override { return this->FirstReward; }
    std::uint32_t GetCalledPoint_Siegewar() const override { return this->CalledPoint_Siegewar; }
    std::int64_t GetRankPoint() const override { return this->RankPoint; }
};

// Built on Columns directly rather than on SiegeRow, which would read an asset name, a size and
// portraits from the columns. Here those getters return empty or 0.
template <class Columns>
struct CityGradeRow final : Columns, IQDTCItyGrade {
    std::int64_t GetKIND() const override { return this->KIND; }
    std::string_view GetNameKey() const override { return this->NameKey; }
    std::string_view GetAssetName() const override { return {}; }
    std::uint16_t GetSize() const override { return 0; }
    std::string_view GetPortraitSpriteKey() const override { return {}; }
    std::string_view GetPortraitBIGSpriteKey() const override { return {}; }
    std::uint16_t GetSeizeLimit() const override { return this->SeizeLimit; }
    List<std::uint16_t> GetConditionGrade() const override { return this->ConditionGrade; }
    std::int32_t GetFieldArea() const override { return this->FieldArea; }
};

template <class Columns>
struct TowerRow final : SiegeRow<Columns, IQDTTower> {
    ObjID GetLinkCity() const override { return this->LinkCity; }
    EnumCityTowerPos GetPos() const override { return this->Pos; }
    ObjID GetAttackSkill() const override { return this->AttackSkill; }
    ObjID GetDefenceSkill() const override { return this->DefenceSkill; }
    std::string_view GetInfoIconKey() const override { return this->InfoIconKey; }
    std::int32_t GetFxAttack() const override { return this->FxAttack; }
    std::int32_t GetFxDefence() const override { return this->FxDefence; }
};

// Adds searches for towers to a generated table, which must supply GetTABLE, GetCITYGRADE,
// GetTOWER and Name. The using declaration keeps the generated GetTOWER overloads visible; the
// overload with two parameters below would hide them otherwise.
template <class Generated>
class SiegeTable : public Generated {
public:
    using Generated::GetTOWER;

    // Goes through all towers at each call and keeps the table's order. The pointers refer to the
    // table's rows, so they mustn't outlive them. The result is empty if no tower links to the
    // city.
    std::vector<const IQDTTower*> GetTOWERs(std::uint64_t linkCityKind) const {
        std::vector<const IQDTTower*> towers;
        for (const auto& tower : GetTOWER()) {
            if (tower.LinkCity.KIND() == linkCityKind) towers.push_back(&tower);
        }
        return towers;
    }
    // Null if the city has no tower at this position. Each call builds the list of GetTOWERs anew,
    // so keep the result where it is needed often.
    const IQDTTower* GetTOWER(std::uint64_t linkCityKind, EnumCityTowerPos pos) const {
        const IQDTTower* found = nullptr;  // of several, the last one counts
        for (const IQDTTower* const tower : GetTOWERs(linkCityKind)) {
            if (tower->GetPos() == pos) found = tower;
        }
        return found;
    }

    // A tower's position on the field map. For an unknown tower it is the city's, for an unknown city the origin.
    engine::Vec3 GetCityTowerPosition(std::int64_t cityKind, std::int64_t towerKind) const {
        engine::Vec3 position(0);
        // Captures position by reference, so it returns what has been reached so far: the origin
        // while city or grade is missing, the city's place after that.
        const auto missing = [&](const std::string& what) {
            QDebug::LogError("{0}.partial find {1}", this->Name(), what);
            return position;
        };
        const auto* const city = this->GetTABLE(cityKind);
        if (!city) return missing("city data fail - city kind : " + std::to_string(cityKind));
        // The grade row holds the tower offsets, so cities of the same grade have the same
        // arrangement of towers.
        const auto* const grade = this->GetCITYGRADE(city->Grade);
        if (!grade) return missing("grade data fail - grade : " + std::to_string(city->Grade));
        // Set only after both lookups, so a missing grade also gives the origin.
        position = {city->PosX, 0, city->PosZ};
        // This is the generated lookup by the tower's own kind. LinkCity isn't compared, so the
        // caller should pass a tower of this city.
        const auto* const tower = GetTOWER(towerKind);
        if (!tower) return missing("tower data fail - tower kind : " + std::to_string(towerKind));
        // The enum value is the index into TowerPos, counted from 0. As an unsigned number, a
        // negative value would become huge and fail the range check too.
        const auto place = static_cast<std::size_t>(tower->Pos);
        if (place >= grade->TowerPos.size()) return missing("tower pos out of index");
        // Offsets are relative to the city: a city at (100, 0, 200) with the offset (3, 0, -2)
        // puts the tower at (103, 0, 198).
        return position + grade->TowerPos[place];
    }
};

}  // namespace game
