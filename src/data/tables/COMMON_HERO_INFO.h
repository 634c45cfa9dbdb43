// Heroes: how they look, what their levels and grades need, cost and give, and what the player gets for having many.
#pragma once
#include <utility>
#include <vector>

#include "core/containers/HashMap.h"
#include "data/rows/BattleUnitRow.h"
#include "data/rows/HeroSkills.h"
#include "data/rows/StandardRow.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/base/COMMON_HERO_INFO.h"

namespace game {

// A hero outside of battles: a unit with portraits and a voice, but without anything to fight with.
struct HeroRow final : BattleUnitRow<gen::COMMON_HERO_INFO_DEFAULT, EnumCategory::Hero>, IQDTProductObject {
    std::int64_t GetLevel() const override { return 0; }
    std::string_view GetName() const override { return Name; }
    std::string_view GetDesc() const override { return Desc; }
    std::int64_t GetPublicKIND() const override;
    std::string_view GetAssetName() const override { return AssetName; }
    DieDirectionType GetDieDirectionType() const override { return DieDirectionType::NoneDieDirType; }
    float GetDieDirectionDelay() const override { return 0; }
    List<ObjID> GetDieEffects() const override { return {}; }
    std::string_view GetWreckageAssetName() const override { return {}; }
    bool GetUseProjectorShadow() const override { return false; }
    engine::Vec3 GetScale() const override { return engine::Vec3(0); }
    EnumUnitType GetUnitType() const override { return EnumUnitType::Unit_None; }
    std::int32_t GetPathingLayer() const override { return 0; }
    bool IsAttackableUnit() const override { return false; }
    List<ObjID> GetVoices() const override { return Voices; }
    EnumHPBarType GetHPBarType() const override { return HPBarType; }
    List<AnimationData> GetAnimList() const override;
    float GetHPWeight() const override { return 0; }
    engine::Vec3 GetCollisionBox() const override { return engine::Vec3(0); }
    engine::Vec3 GetAlertBox() const override { return engine::Vec3(0); }
    float GetPlaceRadius() const override { return 0; }
    std::string_view GetPortraitSpriteKey() const override { return PortraitSpriteKey; }
    std::string_view GetBigPortraitSpriteKey() const override { return FullPortraitSpriteKey; }
    std::string_view GetRoundPortraitSpriteKey() const override { return RoundPortraitSpriteKey; }
};

struct HeroLevelRow final : StandardRow<gen::COMMON_HERO_INFO_TABLE, EnumCategory::Hero>,
                            IQDTProductObject,
                            IQDTBattlePowerObject {
    std::int64_t GetLevel() const override { return LV; }
    std::int64_t GetBattlePower() const override { return BattlePower; }
    const BuffProperties& GetCollectProperties() const { return CollectProperties; }
    const COMMON_BATTLE_SKILL_INFO::tagTABLE* GetActiveSkill(EnumBattle battleType, std::int64_t awakenLevel) const;

    // The experience that a hero has gained since he was at (prevLV, prevEXP).
    static std::int64_t GetEXPDiff(std::int64_t KIND, std::int64_t prevLV, std::int64_t prevEXP, std::int64_t LV,
                                   std::int64_t EXP);
    // The level and experience that a hero reaches with `plus` more experience.
    struct EXPResult {
        std::int64_t LV = 0;
        std::int64_t EXP = 0;
        std::int64_t prevEXPMax = 0;
        std::int64_t EXPMax = 0;
        bool isMax = false;
    };
    static EXPResult CalcAddEXPResult(std::int64_t KIND, std::int64_t prevLV, std::int64_t prevEXP, std::int64_t plus);
    // The experience that a hero needs to fill `targetLV`. The highest level stays one point short of full.
    static std::int64_t CalcTotalRemainEXP(std::int64_t KIND, std::int64_t LV, std::int64_t EXP, std::int64_t targetLV);
};

// A hero in explore battles. These battles have their own rows for heroes; a hero without one gets minimal values.
struct HeroGradeRow final : BattleUnitRow<gen::COMMON_HERO_INFO_GRADE, EnumCategory::Hero> {
    const COMMON_EXPLORE_HERO_INFO::tagGRADE* GetExploreInfo() const;
    const COMMON_EXPLORE_HERO_INFO::tagLEVEL* GetExploreLevelInfo(std::int64_t level) const;
    List<ObjID> GetExploreBattleSkills() const;

    // `skillIndex` is a place in Skills; outside of the list these return nothing.
    ObjID GetSkillID(int skillIndex) const;
    std::int64_t GetSkillLevel(int skillIndex) const { return GetSkillID(skillIndex).Value1(); }
    // The skill that players fire themselves.
    const COMMON_BATTLE_SKILL_INFO::tagTABLE* GetActiveSkill(EnumBattle battleType) const;

    std::int64_t GetLevel() const override { return GradeLV; }
    std::string_view GetName() const override { return {}; }
    std::string_view GetDesc() const override { return {}; }
    std::int64_t GetPublicKIND() const override;
    List<ObjID> GetAttacks() const override;
    std::int64_t GetMaxLife() const override { return 1; }
    std::int32_t GetBaseDefense() const override { return 1; }
    float GetRunSpeed() const override;
    float GetLOS() const override;
    std::int32_t GetDodgeRating() const override;
    bool IsAttackableUnit() const override;
    List<ObjID> GetSkills(int phase) const override { return phase == 0 ? GetExploreBattleSkills() : List<ObjID>(); }
    bool GetIsAcquirableSP() const override;
    std::int32_t GetAvailableSP() const override;
    float GetTraction() const override;
    float GetWalkSpeed() const override { return GetRunSpeed(); }
    float GetRotateRate() const override;
    bool GetIsDestroyable() const override;
    List<ObjID> GetOnDestorySkills() const override;
};

class COMMON_HERO_INFO final : public gen::COMMON_HERO_INFO<HeroLevelRow, HeroRow, HeroGradeRow>, public IUnitInfoData {
public:
    static constexpr int MAX_SKILL_SLOT = 10;

    bool PostLoad() override;
    void ForEachUnit(const ForEachUnitCallback& callback) const override;

    std::pair<std::int64_t, std::int64_t> GetHeroMaxGrade(std::int64_t KIND) const;  // grade, and piece within it
    // The highest level that a hero can reach with this grade and these headquarters. 0 for an unknown hero.
    std::int64_t GetHeroMaxLevelOfCondition(std::int64_t KIND, std::int64_t grade,
                                            std::int64_t headquartersLevel) const;
    float GetSkillRevise(std::int64_t KIND, std::int64_t level) const;  // the level's factor for the hero's skills
    SkillNewAddInfo GetNewAddInfo(std::int64_t heroKIND, std::int64_t skillKIND) const;

    // Heroes whose grades cost this content, without those that players can't see.
    List<std::int64_t> FindInHeroUpgradeConsume(std::uint64_t contentID) const;
    // The piece item that a hero is made of, and the hero that is made of it; 0: there is none.
    std::int64_t GetHeroPieceKindByHeroKind(std::int64_t KIND) const;
    std::int64_t GetHeroKindByPieceKind(std::int64_t pieceKind) const;
    const tagTABLE* GetTABLEByItemKind(std::uint64_t itemKind) const;  // the first level with a cost of this kind

    // How many more squads a number of heroes brings, and the next number that brings more.
    int GetAddTroopSlotCountByHero(int heroCount) const;
    const tagTROOPSLOT* GetNextTroopSlotData(int heroCount) const;

private:
    HashMap<std::uint64_t, std::vector<std::int64_t>> m_upgradedWith;  // heroes, by what their grades cost
    HashMap<std::int64_t, std::int64_t> m_pieces;                      // by hero
    HashMap<std::uint64_t, const tagTABLE*> m_levelsByCost;            // by the kind of what they cost
};

}  // namespace game
