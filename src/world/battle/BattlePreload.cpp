/*
 * Finds out which models, effects and sounds a battle can need, then loads them in slices.
 * BattleAssets feeds an AssetWalk with the units of both sides, of the stage's waves and of the
 * map file. The walk goes from each unit's table row to its attacks, projectiles, skill, effects
 * and voices, and gathers the names in sets, so shared assets come out once. PreloadBattle builds
 * that whole list before its first load, then gives up the frame whenever its time slice is over.
 */
#include "world/battle/BattlePreload.h"

#include <string>
#include <string_view>

#include "core/QDebug.h"
#include "core/containers/HashSet.h"
#include "core/content/Defines.h"
#include "core/time/IntervalChecker.h"
#include "data/assets/ResourcesEx.h"
#include "data/loading/QdtManager.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_SOUND_HERO_INFO.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "net/messages/BattleFiles.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/INFO_COMBAT.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_TERRAIN.h"
#include "ui/controls/UIEffect.h"

namespace game {

using GamePath::eAssetType;

// Follows contents through the tables and collects the names of their assets.
namespace {
class AssetWalk {
public:
    explicit AssetWalk(EnumBattle battleType) : m_battleType(battleType) {}

    // The way in for units, and also the point where the walk comes back from attacks, skills and
    // projectiles. The content is marked before its row is read, so a loop such as projectile A
    // emitting B and B emitting A ends at the second A.
    void AddContent(const ObjID& id) {
        // Each content is followed once: a projectile may emit its own kind.
        if (id.IsEmpty() || !m_contents.insert(id.ContentID()).second) return;
        const auto kind = static_cast<std::int64_t>(id.KIND());
        switch (id.Category()) {
            case EnumCategory::Hero:
                return AddHero(kind);
            case EnumCategory::Structure:
                if (const auto* const row = COMMON_STRUCTURE_INFO::Instance().GetTABLE(kind)) {
                    AddEffects(row->HitEffects);
                    AddUnit(*row);
                }
                return;
            case EnumCategory::Projectile:
                return AddProjectile(kind);
            case EnumCategory::MagicObject:
                // The effects of a magic object count only if its row names a model; a row without
                // one adds nothing.
                if (const auto* const row = COMMON_MAGIC_OBJECT_INFO::Instance().GetTABLE(kind);
                    row && Add(eAssetType::UNIT_BATTLE, row->GetAssetName())) {
                    AddEffects(row->GetDieEffects());
                }
                return;
            case EnumCategory::Effect:
                AddEffect(kind);
                return;
            default:
                // The remaining unit categories share one lookup through IQDTBattleUnit. Contents
                // that aren't units end here without a message.
                if (!id.IsUnit()) return;
                if (const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(id)) AddUnit(*row);
        }
    }

    // False means that the kind has no row or that its row names no asset; its sounds are then
    // left out too. An effect that was added before still gives true, which AddEffects relies on
    // to go on with its list.
    bool AddEffect(std::int64_t kind) {
        const auto* const row = CLIENT_EFFECT_INFO::Instance().GetTABLE(kind);
        if (!row || !Add(eAssetType::EFFECT, row->AssetName)) return false;
        for (const std::uint64_t sound : row->SfxKIND) AddSound(static_cast<std::int64_t>(sound));
        return true;
    }
    // The result tells whether there was a name, not whether it was new: adding the same name
    // twice gives true both times. Types other than UNIT_BATTLE and EFFECT go to the sounds, so a
    // new asset type needs its own set here and its own loop in Found.
    bool Add(eAssetType type, std::string_view name) {
        if (name.empty()) return false;
        (type == eAssetType::UNIT_BATTLE ? m_models
         : type == eAssetType::EFFECT    ? m_effects
                                         : m_sounds)
            .insert(std::string(name));
        return true;
    }

    std::vector<PreloadData> Found() const {
        std::vector<PreloadData> found;
        for (const std::string& name : m_models) found.push_back({eAssetType::UNIT_BATTLE, name});
        for (const std::string& name : m_effects) found.push_back({eAssetType::EFFECT, name});
        for (const std::string& name : m_sounds) found.push_back({eAssetType::SOUND, name});
        return found;
    }

private:
    void AddEffects(List<ObjID> effects) {  // stops at the first that isn't in the table
        for (const ObjID& effect : effects) {
            // Kind 0 is an empty slot and is passed over without ending the list. With kinds 5, 0,
            // 7, 9 and no row for 7, effect 5 is added, 0 is skipped, 7 ends the loop and 9 isn't
            // looked up.
            if (effect.KIND() != 0 && !AddEffect(static_cast<std::int64_t>(effect.KIND()))) return;
        }
    }
    void AddSounds(List<std::string_view> names) {
        for (const std::string_view name : names) Add(eAssetType::SOUND, name);
    }
    void AddSound(std::int64_t kind) {
        if (const auto* const row = CLIENT_SOUND_INFO::Instance().GetTABLE(kind)) AddSounds(row->AssetNames);
    }

    // Heroes appear only in explore battles; in others they just speak and fire their skill.
    void AddHero(std::int64_t kind) {
        // The kind alone picks the row: the other two arguments are the same for every hero,
        // whatever grade the one in this battle has.
        const auto* const hero =
            COMMON_HERO_INFO::Instance().GetGRADE(kind, 1, COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE);
        // A missing hero is logged, while the other lookups of this class pass over a missing row
        // silently.
        if (!hero) return QDebug::LogError("Can't find {0}, {1}", EnumText(EnumCategory::Hero), kind);
        for (const auto& voice : CLIENT_SOUND_HERO_INFO::Instance().GetCollectTABLE(kind)) AddSounds(voice.AssetNames);
        if (m_battleType == EnumBattle::BATTLE_EXPLORE) AddUnit(*hero);
        // The skill depends on the type of battle, so the same hero can bring different effects in
        // another one.
        if (const auto* const skill = hero->GetActiveSkill(m_battleType)) AddSkill(*skill);
    }

    void AddUnit(const IQDTBattleUnit& unit) {
        Add(eAssetType::UNIT_BATTLE, unit.GetAssetName());
        AddEffects(unit.GetDieEffects());
        AddEffects(unit.GetRewardEffects());
        for (const ObjID& id : unit.GetAttacks()) {
            const auto* const attack =
                COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
            // A missing attack is skipped and the next one is still read, unlike in AddEffects,
            // where a missing effect ends the list.
            if (!attack) continue;
            AddEffects(attack->BeginEffects());
            AddEffects(attack->ActionEffects());
            AddEffects(attack->GetHitEffects());
            AddEffects(attack->SpotEffects());
            for (const ObjID& projectile : attack->ProjectileKinds()) {
                // The ID is built anew from the kind, so that AddContent takes its projectile
                // branch whatever category the table's ID carries.
                AddContent(ObjID(EnumCategory::Projectile, projectile.KIND()));
            }
        }
        // A wreck is a model of its own. Units without one have an empty name, which Add drops.
        Add(eAssetType::UNIT_BATTLE, unit.GetWreckageAssetName());
        for (const ObjID& voice : unit.GetVoices()) AddSound(static_cast<std::int64_t>(voice.KIND()));
    }

    void AddSkill(const COMMON_BATTLE_SKILL_INFO::tagTABLE& skill) {
        for (const auto& effects : {skill.SelectSkillEffect, skill.PreActionEffects, skill.ActionEffects,
                                    skill.GetHitEffects, skill.PostActionEffects}) {
            AddEffects(effects);
        }
        // What the skill brings into the battle is followed like any other content, with its own
        // model, attacks or effects. An empty ID is ignored by AddContent.
        AddContent(skill.ContentID);
    }

    void AddProjectile(std::int64_t kind) {
        const auto* const row = COMMON_PROJECTILE_INFO::Instance().GetTABLE(kind);
        // A projectile's own asset is an effect, not a unit model. Without a row or a name,
        // neither what it emits nor its collision effects are followed.
        if (!row || !Add(eAssetType::EFFECT, row->AssetName)) return;
        const auto addEmitted = [this](const auto& emitted) {
            // The emitted entry is optional, and a kind of 0 or less stands for nothing. Its TYPE
            // is used as the category, so a projectile can emit more than projectiles.
            if (emitted && emitted->KIND > 0) {
                AddContent(ObjID(static_cast<EnumCategory>(emitted->TYPE), emitted->KIND));
            }
        };
        addEmitted(row->EmittedInFlight);
        addEmitted(row->EmittedOnCollision);
        for (const auto& effects :
             {row->LaunchEffects, row->LifeTimeOverEffects, row->UnitCollision, row->ObjectCollision,
              row->TerrainCollision, row->BuildingCollision, row->DeflectedCollision}) {
            AddEffects(effects);
        }
    }

    const EnumBattle m_battleType;
    // Holds content IDs rather than unit IDs, so a hundred units of one content are followed a
    // single time.
    HashSet<std::uint64_t> m_contents;
    HashSet<std::string> m_models, m_effects, m_sounds;
};
}  // namespace

std::vector<PreloadData> BattleAssets(const proto::INFO_COMBAT_BATTLE_DATA& battle) {
    // The combat's ID also carries the type of battle in Sx and the key of the map's row in Sz,
    // which is used further down.
    const ObjID combatID(battle.CombatID());
    const auto battleType = static_cast<EnumBattle>(combatID.Sx());
    AssetWalk walk(battleType);
    const auto addTroops = [&walk](const proto::List<proto::INFO_COMBAT_TROOP_DATA>& troops) {
        for (const auto& troop : troops) {
            for (const auto& squad : troop.SquardData()) {
                for (const auto& unit : squad.EngagedUnits()) walk.AddContent(ObjID(unit.UnitID()));
            }
        }
    };
    addTroops(battle.Attacker());
    if (battleType == EnumBattle::BATTLE_EXPLORE) {
        if (!battle.StageData()) {
            QDebug::LogError("StageData == null");
            // Drops the attackers that were already collected, so the caller gets an empty list
            // and not half of one.
            return {};
        }
        for (const auto& wave : battle.StageData()->WaveDatas()) {
            for (const auto& spawn : wave.SpawnData()) {
                for (const auto& unit : spawn.UnitCID()) walk.AddContent(ObjID(unit));
            }
        }
    }
    addTroops(battle.Defender());
    // The map can place units of its own. If its row or its file is missing, the list just goes
    // without them.
    if (const auto* const row = COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(combatID.Sz())) {
        if (const auto map = Util::LoadBattleMapInfoFromFBFile(row->BattleMapInfoFilename)) {
            for (const auto& team : map->Team()) {
                for (const auto& squad : team.Squads()) {
                    for (const auto& unit : squad.Units()) walk.AddContent(ObjID(unit.UniqueID()));
                }
            }
        }
    }

    // What every battle shows
    using Effects = CLIENT_EFFECT_INFO;
    // These go through the effect table by kind, so their sounds are collected as well. The names
    // added below them go straight to Add and bring no sounds.
    for (const std::int32_t kind :
         {Effects::FX_UI_SELECT_DEF_01, Effects::FX_UI_SELECT_DEF_02, Effects::FX_BATTLE_PATH_LINE,
          Effects::FX_BATTLE_POINT_MOVE_01, Effects::FX_BATTLE_POINT_MOVE_02, Effects::FX_BATTLE_DIRECTION_GUIDE,
          Effects::FX_BATTLE_DIRECTION, Defines::FX_BATTLE_STATEBUFF_01, Defines::FX_BATTLE_STATEBUFF_02}) {
        walk.AddEffect(kind);
    }
    walk.Add(eAssetType::EFFECT, Defines::FX_UI_PASSIVEINFO);
    for (const std::string_view key :
         {Defines::FX_TOGGLEUI, Defines::FX_ON_SKILLPOINT_FULL_KEY, Defines::FX_SKILL_ICON_ACTIVE_KEY,
          Defines::FX_LP_GAIN_KEY, Defines::FX_LP_GAIN_ENERGY_TANK_KEY, Defines::FX_STATUS_EFF}) {
        walk.Add(eAssetType::EFFECT, Util::GetUIEffectName(key));
    }
    return walk.Found();
}

engine::Routine PreloadBattle(Nested<proto::BT_BATTLE_INIT_DATA> initData) {
    if (!initData || !initData->InitData()) co_return;
    IntervalChecker slice(TimeSpan(40));
    // The list is a temporary that the loop keeps alive, also while the routine waits for the next
    // frame.
    for (const PreloadData& asset : BattleAssets(*initData->InitData())) {
        ResourcesEx::Load(GamePath::GetPathOrAssetBundleName(asset.assetType, asset.filename), asset.filename);
        // Checked after each asset, so every slice loads at least one, and a single slow load
        // isn't divided. Without the wait the loading screen would stand still until the last
        // asset.
        if (slice.IsTimed()) co_await engine::nextFrame();
    }
}

}  // namespace game
