/*
 * Checks which assets a battle wants loaded before it starts. Small tables link units to effects,
 * sounds, attacks, skills and projectiles; AssetsOf packs units into battle data and returns the
 * names that BattleAssets lists for it. Whole lists are compared, so the order of the names counts
 * as well.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_SOUND_HERO_INFO.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "net/answer/BT_BATTLE.h"
#include "net/proto/BT_BATTLE.h"
#include "tools/TableWriter.h"
#include "world/battle/BattlePreload.h"

namespace game {
namespace {

// Builds the data as a server's answer, writes it to bytes and reads it back through
// proto::BT_BATTLE_INIT_DATA, the form that BattleAssets takes. All units go into one squad of the
// attacker.
std::vector<std::string> AssetsOf(EnumBattle kind, bool hasStage, std::vector<ObjID> units) {
    answer::INFO_COMBAT_SQUAD_DATA squad;
    for (const ObjID& unit : units) squad.EngagedUnits.push_back({.UnitID = unit});
    answer::INFO_COMBAT_BATTLE_DATA battle{
        .CombatID = ObjID(ObjID::MakeContentID(EnumCategory::Combat, kind, 0, 0)),
        .Attacker = {{.SquardData = {squad}}},
    };
    if (hasStage) battle.StageData = answer::INFO_COMBAT_STAGE_DATA();
    const Nested<proto::BT_BATTLE_INIT_DATA> data(ToBytes(answer::BT_BATTLE_INIT_DATA{battle}));
    std::vector<std::string> names;
    for (const PreloadData& asset : BattleAssets(*data->InitData())) names.push_back(asset.filename);
    return names;
}

TEST(BattlePreload, FollowsUnitsToAllThatTheyShowAndSound) {
    LoadSample<CLIENT_EFFECT_INFO>(R"(
        [TABLE]
        KIND  AssetName  SfxKIND
        1     fx_die     1
        2     fx_shot    -
        3     fx_never   -
    )");
    LoadSample<CLIENT_SOUND_INFO>("[TABLE]\nKIND AssetNames\n1 sfx_die");
    LoadSample<CLIENT_SOUND_HERO_INFO>("[TABLE]\nKIND VoiceType AssetNames\n5 1 cv_hero");
    // Effect 9 has no row of its own. The soldier's assets hold fx_die but not fx_never, so the
    // walk through DieEffects ends at the first kind that isn't found.
    LoadSample<COMMON_UNIT_PUBLIC_INFO>(R"(
        [TABLE]
        KIND  AssetName  DieEffects
        7     soldier    (Effect.1)(Effect.9)(Effect.3)
        8     hero       -
    )");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND PublicInfoKIND Attacks\n4 7 (BattleAttack.1)");
    LoadSample<COMMON_BATTLE_PUBLIC_INFO>("[ATTACK]\nKIND ProjectileKinds\n1 (Projectile.1)");
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND PublicKIND\n1 1");
    // The two projectiles emit each other, so the walk must remember which it has seen or it would
    // never end. From rocket it yields rocket, splinter; from splinter, as with the hero's skill,
    // the reverse.
    LoadSample<COMMON_PROJECTILE_INFO>(R"(
        [TABLE]
        KIND  AssetName  LaunchEffects  EmittedInFlight
        1     rocket     (Effect.2)     {"TYPE":1151,"KIND":2}
        2     splinter   -              {"TYPE":1151,"KIND":1}
    )");
    LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nBATTLE_DEFAULT_PIECE 1");
    LoadSample<COMMON_EXPLORE_HERO_INFO>("[GRADE]\nKIND GradeLV PublicInfoKIND\n5 1 8");
    LoadSample<COMMON_HERO_INFO>("[GRADE]\nKIND GradeLV GradePiece Skills\n5 1 1 (BattleSkill.6)");
    LoadSample<COMMON_BATTLE_SKILL_INFO>("[TABLE]\nKIND ModeType ContentID\n6 2 (Projectile.2)");

    using Names = std::vector<std::string>;
    const ObjID soldier(EnumCategory::Soldier, 4), hero(EnumCategory::Hero, 5);
    // In BATTLE_MONSTER the hero's model is left out but his skill's projectiles are listed; in
    // BATTLE_EXPLORE with a stage it is the other way round. Without stage data an explore battle
    // lists nothing, while a monster battle does without it.
    const struct {
        const char* name;
        EnumBattle battle;
        bool hasStage;
        std::vector<ObjID> units;
        Names assets;
    } cases[] = {
        {"a soldier, once",
         EnumBattle::BATTLE_MONSTER,
         false,
         {soldier, soldier},
         {"soldier", "fx_die", "rocket", "splinter", "fx_shot", "FX_UI_PASSIVEINFO", "sfx_die"}},
        {"a hero who isn't seen",
         EnumBattle::BATTLE_MONSTER,
         false,
         {hero},
         {"splinter", "rocket", "fx_shot", "FX_UI_PASSIVEINFO", "cv_hero"}},
        {"a hero who fights", EnumBattle::BATTLE_EXPLORE, true, {hero}, {"hero", "FX_UI_PASSIVEINFO", "cv_hero"}},
        {"no stage", EnumBattle::BATTLE_EXPLORE, false, {soldier}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(AssetsOf(c.battle, c.hasStage, c.units), c.assets);
    }
}

}  // namespace
}  // namespace game
