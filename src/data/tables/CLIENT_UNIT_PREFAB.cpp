/*
 * Gathers asset names by id from the rows for fights and units. emplace keeps the first name for
 * an id, so repeated rows add nothing.
 */
#include "data/tables/CLIENT_UNIT_PREFAB.h"

#include "data/tables/CLIENT_EFFECT_INFO.h"

namespace game {

std::map<std::int64_t, std::string_view> CLIENT_UNIT_PREFAB::GetDicPoolEffect() const {
    std::map<std::int64_t, std::string_view> assets;
    for (const tagFIELDBATTLEEFFECT& fight : GetFIELDBATTLEEFFECT()) {
        if (fight.AttackAni != "attack") continue;
        for (const std::int64_t kind : {fight.KindFire, fight.KindProjectile, fight.KindExplosion}) {
            const auto* const effect = CLIENT_EFFECT_INFO::Instance().GetTABLE(kind);
            // Kind 0 is left out even if the effect table has a row for it, and so are kinds
            // without a row.
            if (kind != 0 && effect) assets.emplace(kind, effect->AssetName);
        }
    }
    return assets;
}

std::map<std::int64_t, std::string_view> CLIENT_UNIT_PREFAB::GetDicPoolUnit() const {
    constexpr int kFirstKind = 8;  // the kind is the last two digits of a unit's id
    std::map<std::int64_t, std::string_view> assets;
    for (const tagTABLE& unit : GetTABLE()) {
        // An id ending in 08 passes, one ending in 07 doesn't.
        if (unit.FieldUnitID % 100 < kFirstKind || unit.PrefabName.find("user") == std::string_view::npos) continue;
        assets.emplace(unit.FieldUnitID, unit.PrefabName);
    }
    return assets;
}

}  // namespace game
