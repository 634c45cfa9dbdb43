/*
 * Turns a category and kind into one unit number, and that number into a model under a parent.
 * FieldUnitID gives numbers above zero that MakeFieldUnit looks up in CLIENT_UNIT_PREFAB, while
 * zero and below stand for marches without squads, whose models have fixed names. Troop skins skip
 * this numbering and take their model from COMMON_CUSTOMIZING_INFO. A missing row is logged, and
 * MakeModel is still called, with an empty name.
 */
#include "world/troops/FieldUnits.h"

#include "core/Enums.h"
#include "core/QDebug.h"
#include "data/assets/MakeModel.h"
#include "data/tables/CLIENT_UNIT_PREFAB.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/SceneObject.h"

namespace game {

// Units of marches without squads.
enum OfMarch : std::int64_t { Drone = 0, Scout = -1, Transport = -2, Hero = -3 };

static std::int64_t OfMarchKind(std::int64_t kind) {
    switch (static_cast<EnumFieldTaskKind>(kind)) {
        case EnumFieldTaskKind::Scout:
            return Scout;
        case EnumFieldTaskKind::Transport:
            return Transport;
        case EnumFieldTaskKind::AchieveHero:
            return Hero;
        default:
            return Drone;
    }
}
std::int64_t FieldUnitID(EnumCategory category, std::int64_t kind, WhoseUnit whose) {
    const bool isPlayers = whose == WhoseUnit::Player;
    // A player's vehicle of kind 4 becomes 4 + 100'000 + 2000 = 102'004; for others it is 2004.
    const std::int64_t unit = kind + (isPlayers ? 100'000 : 0);
    switch (category) {
        case EnumCategory::Monster:
            return isPlayers ? unit : kind + 200'000;
        case EnumCategory::IsleExploreMonster:
            return isPlayers ? unit : kind + 300'000;
        case EnumCategory::Soldier:
            return unit + 1000;
        case EnumCategory::Vehicle:
            return unit + 2000;
        case EnumCategory::Aircraft:
            return unit + 3000;
        case EnumCategory::Hero:
            return unit + 4000;
        case EnumCategory::FieldTask:
            return OfMarchKind(kind);
        default:
            return Drone;
    }
}

engine::SceneObject& MakeFieldUnit(std::int64_t unitID, engine::SceneObject& parent) {
    using enum GamePath::eAssetType;
    // Hero is -3 and so lies below Scout, too; tested after the next line, it would get the
    // transport's model.
    if (unitID == Hero) return MakeModel(FIELD_UNIT, "unit_user_achievehero", parent);
    if (unitID < Scout) return MakeModel(FIELD_UNIT, "unit_user_chinook", parent);
    // Scout and Drone, -1 and 0, share this model.
    if (unitID <= Drone) return MakeModel(FIELD_UNIT, "unit_user_drone", parent);
    const auto* const row = CLIENT_UNIT_PREFAB::Instance().GetTABLE(unitID);
    if (!row) QDebug::LogError("CLIENT_UNIT_PREFAB has no unit {0}", unitID);
    // These are the numbers of players' heroes 1 to 98, whose models are of another asset type.
    const bool isHero = 104'001 <= unitID && unitID <= 104'098;
    return MakeModel(isHero ? FIELD_HERO : FIELD_UNIT, row ? row->PrefabName : "", parent);
}
engine::SceneObject& MakeTroopSkin(std::int64_t customizingKind, engine::SceneObject& parent) {
    const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(customizingKind);
    if (!row) QDebug::LogError("COMMON_CUSTOMIZING_INFO has no troop {0}", customizingKind);
    return MakeModel(GamePath::eAssetType::FIELD_SKIN, row ? row->AssetName : "", parent);
}

}  // namespace game
