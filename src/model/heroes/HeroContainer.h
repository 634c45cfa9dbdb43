// The player's heroes.
//     if (const auto hero = User::HeroContainer().GetHeroBySquadID(squad)) Show(hero->GetMaxCommandPoint());
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
struct HeroGradeRow;
struct HeroLevelRow;
struct HeroRow;
namespace proto {
struct INFO_HERO;
}

struct HeroObj {
    explicit HeroObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_HERO& record);
    std::int64_t Kind() const { return static_cast<std::int64_t>(MyObjID.KIND()); }

    // The hero's table rows: the general one, and those of the current and the next level and grade. Null without one.
    const HeroRow* GetQDTDEFAULT() const;
    const HeroLevelRow* GetQDTTABLE() const;
    const HeroLevelRow* GetNextQDTTABLE() const;
    const HeroGradeRow* GetQDTGRADE() const;
    const HeroGradeRow* GetNextQDTGRADE() const;

    std::int64_t Rare() const;
    EnumCategory GetUnitType() const;   // the units that the hero leads
    EnumCategory GetUnitClass() const;  // Bionic or Mechanic
    std::int64_t GetBaseCommanderPoint() const;
    std::int64_t GetMaxCommandPoint() const;  // how many command points the hero's troop may cost
    std::int64_t GetBaseLabor() const;
    std::int64_t GetBattlePowerRuntime() const;
    double GetExplorBattlePower() const;
    bool IsEquipmentUnlocked() const;
    std::int64_t GetSkillEnhance(const ObjID& skill) const;
    bool IsSecretOperation() const;
    bool IsHeroUsableState(bool virtualMode) const;  // whether the hero can join a squad; virtualMode: a virtual one

    const ObjID MyObjID;
    std::int32_t Level = 0, Exp = 0;
    std::int32_t GradeLevel = 0, GradePiece = 0;  // a grade takes several pieces
    EnumHeroState HeroState{};
    ObjID SquadID;
    std::vector<ObjID> Equipments;                          // what the hero wears
    std::vector<ObjID> SkillEnhances;                       // skills, each with its enhancement level in Value2
    std::vector<ObjID> HeroRandSkills, TempHeroRandSkills;  // the hero's skills, and those just drawn
    std::map<EnumCoreType, std::int32_t> HeroCoreInfo;      // levels by core

    struct Prison {
        ObjID WarderID;  // the player who holds the hero
        std::int32_t CastleLv = 0, UserLv = 0, Rank = 0;
        std::uint64_t Image = 0;
        std::string Name, GuildName;
        std::int32_t PosX = 0, PosY = 0;
        std::int64_t BeginTime = 0, EndTime = 0;
    } Warder;
};

struct DATA_BASE_INFO_HERO {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_HERO;
    struct SimpleInfo {
        ObjID id;  // empty: the hero is new or has gone
        std::int32_t Level = 0, GradeLevel = 0, GradePiece = 0, Exp = 0;
        std::vector<ObjID> RandomSkills, SkillEnhances;
        EnumHeroState HeroState{};
    };
    void SetPrev(const HeroObj* hero);
    void SetCurr(const HeroObj* hero, bool removed);

    SimpleInfo prev, curr;  // the last change of a batch
};

class HeroContainer final : public TBaseObjContainer<HeroContainer, HeroObj, DATA_BASE_INFO_HERO> {
public:
    static constexpr int HeroMaxCapacity = 50;
    static ObjID ExportObjID(const proto::INFO_HERO& record);

    // Null when there is none.
    Ptr<const HeroObj> FindHeroByKind(std::int64_t kind) const;
    Ptr<const HeroObj> GetHeroBySquadID(const ObjID& squad) const;
    ObjID GetEquipmentOwnerHero(const ObjID& equipment) const;
    std::vector<Ptr<const HeroObj>> GetHeroes(EnumHeroState state) const;
    bool HasImprisonedHero() const;

    // Only one level-up at a time: the lock ends with the server's answer, or after five seconds.
    void HeroLevelUpLockOn();
    void HeroLevelUpLockOff() { m_levelUpLock.reset(); }
    bool IsHeroLevelUpLock() const;

    bool canRecruit = true;  // false while a request is under way that may bring a hero

private:
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<HeroObj>& hero,
                           DATA_BASE_INFO_HERO* event) override;

    Index<std::uint64_t> m_byKind{this, [](const HeroObj& hero) { return hero.MyObjID.KIND(); }};
    Index<ObjID> m_bySquad{this, [](const HeroObj& hero) { return hero.SquadID; }};
    Index<std::vector<ObjID>> m_byEquipment{this, [](const HeroObj& hero) { return hero.Equipments; }};
    std::optional<TimeSpan> m_levelUpLock;
};

namespace Util {
struct HeroStep {
    std::int32_t Grade = 0, Piece = 0;
    bool operator==(const HeroStep&) const = default;
};
// The step after `step`, or with `prev` the one before it; `step` itself when there is none.
HeroStep GetHeroGrade(std::int64_t kind, const HeroStep& step, bool prev = false);
}  // namespace Util

}  // namespace game
