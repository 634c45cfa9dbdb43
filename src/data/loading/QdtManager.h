// Loads the data tables during the title screen, and finds rows by category for code that doesn't know their table.
//     run(QdtManager::Instance().LoadAllPatchedAsync([&](int total, int done, std::string_view label) { ... }));
//     if (const auto* unit = QdtManager::GetQDTUnit<IQDTBattleUnit>(unitID)) Show(unit->GetPortraitSpriteKey());
#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/TSingleton.h"
#include "data/rows/IQDT.h"
#include "engine/Routine.h"

namespace game {

class Table;

class QdtManager final : public TSingleton<QdtManager> {
public:
    enum class LoadStatus { None, Done, Loading, Failed };
    using Progress = std::function<void(int total, int done, std::string_view label)>;

    LoadStatus Status() const { return m_status; }

    // Loads what the title screen needs before the first patch: the built-in fixed texts and error codes.
    void LoadFixedFiles(bool reset);
    engine::Routine LoadFixedFilesAsync(bool reset);

    // Loads the text list, the texts that it names, and all tables. If that fails, the player is asked to restart.
    engine::Routine LoadAllPatchedAsync(Progress progress = {});

    // Stops a running load and waits for its jobs. Quitting the game does so, too.
    void StopLoading();
    void Reset();  // stops loading, and drops all tables and texts

    // These functions find rows by category. Null: there is no row, or it isn't a T. An unknown category is logged.
    // `Reload::Yes` reads the table's file again first.
    enum class Reload { No, Yes };

    template <std::derived_from<IQDTIdentity> T>
    static const T* GetQDT(EnumCategory category, std::int64_t kind, std::int64_t level = 0,
                           std::int64_t sublevel = 0) {
        return dynamic_cast<const T*>(FindQDT(category, kind, level, sublevel));
    }
    template <std::derived_from<IQDTIdentity> T>  // `grade` only matters for heroes
    static const T* GetQDTUnit(EnumCategory category, std::int64_t kind, std::int64_t grade,
                               Reload reload = Reload::No) {
        return dynamic_cast<const T*>(FindUnit(category, kind, grade, reload));
    }
    template <std::derived_from<IQDTIdentity> T>
    static const T* GetQDTUnit(const ObjID& unitID, Reload reload = Reload::No) {
        return GetQDTUnit<T>(unitID.Category(), static_cast<std::int64_t>(unitID.KIND()), GradeOf(unitID), reload);
    }
    // Cities and towers of a world war have tables of their own. The kind tells which table to use.
    template <std::derived_from<IQDTSiegeInfo> T>
    static const T* GetQDTSiege(EnumCategory category, std::int64_t kind, Reload reload = Reload::No) {
        if (category == EnumCategory::CityTower) return GetQDTTower<T>(kind, reload);
        return category == EnumCategory::City ? GetQDTCity<T>(kind, reload) : nullptr;
    }
    template <std::derived_from<IQDTSiegeInfo> T>
    static const T* GetQDTCity(std::int64_t cityKind, Reload reload = Reload::No) {
        return dynamic_cast<const T*>(FindCity(cityKind, reload));
    }
    template <std::derived_from<IQDTSiegeInfo> T>
    static const T* GetQDTCityGrade(std::int64_t cityKind, std::int64_t gradeKind, Reload reload = Reload::No) {
        return dynamic_cast<const T*>(FindCityGrade(cityKind, gradeKind, reload));
    }
    template <std::derived_from<IQDTSiegeInfo> T>
    static const T* GetQDTTower(std::int64_t towerKind, Reload reload = Reload::No) {
        return dynamic_cast<const T*>(FindTower(towerKind, reload));
    }
    template <std::derived_from<IQDTSiegeInfo> T>
    static const T* GetQDTTower(std::uint64_t linkCityKind, EnumCityTowerPos pos, Reload reload = Reload::No) {
        return dynamic_cast<const T*>(FindTower(linkCityKind, pos, reload));
    }
    static engine::Vec3 GetCityTowerPosition(std::int64_t cityKind, std::int64_t towerKind, Reload reload = Reload::No);

    // False for a category without units.
    static bool ForEachUnit(EnumCategory category, const ForEachUnitCallback& callback, Reload reload = Reload::No);

private:
    friend TSingleton;
    struct Load;

    QdtManager() = default;
    engine::Routine RunJobs(std::shared_ptr<Load> load, std::string_view label, double slice,
                            std::function<void(Table&)> work);
    void Fail(std::string_view why);

    static const IQDTKeyBase* FindQDT(EnumCategory category, std::int64_t kind, std::int64_t level,
                                      std::int64_t sublevel);
    static const IQDTKeyBase* FindUnit(EnumCategory category, std::int64_t kind, std::int64_t grade, Reload reload);
    static std::int64_t GradeOf(const ObjID& unitID);  // of a hero in battle
    static const IQDTSiegeInfo* FindCity(std::int64_t cityKind, Reload reload);
    static const IQDTSiegeInfo* FindCityGrade(std::int64_t cityKind, std::int64_t gradeKind, Reload reload);
    static const IQDTSiegeInfo* FindTower(std::int64_t towerKind, Reload reload);
    static const IQDTSiegeInfo* FindTower(std::uint64_t linkCityKind, EnumCityTowerPos pos, Reload reload);

    LoadStatus m_status = LoadStatus::None;
    std::shared_ptr<Load> m_load;
};

}  // namespace game
