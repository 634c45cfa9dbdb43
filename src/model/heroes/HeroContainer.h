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

    // His rows in the table, null when there is none: as he is, at his level and grade, and at the next of each.
    const HeroRow* GetQDTDEFAULT() const;
    const HeroLevelRow* GetQDTTABLE() const;
    const HeroLevelRow* GetNextQDTTABLE() const;
    const HeroGradeRow* GetQDTGRADE() const;
    const HeroGradeRow* GetNextQDTGRADE() const;

    std::int64_t Rare() const;
    EnumCategory GetUnitType() const;   // that he leads
    EnumCategory GetUnitClass() const;  // Bionic or Mechanic
    std::int64_t GetBaseCommanderPoint() const;
    std::int64_t GetMaxCommandPoint() const;  // what his troop may cost
    std::int64_t GetBaseLabor() const;
    std::int64_t GetBattlePowerRuntime() const;
    double GetExplorBattlePower() const;
    bool IsEquipmentUnlocked() const;
    std::int64_t GetSkillEnhance(const ObjID& skill) const;
    bool IsSecretOperation() const;
    bool IsHeroUsableState(bool virtualMode) const;  // for a squad, a real one or one that is only played with

    const ObjID MyObjID;
    std::int32_t Level = 0, Exp = 0;
    std::int32_t GradeLevel = 0, GradePiece = 0;  // a grade takes several pieces
    EnumHeroState HeroState{};
    ObjID SquadID;
    std::vector<ObjID> Equipments;                          // what he wears
    std::vector<ObjID> SkillEnhances;                       // skills with how far each is enhanced in Value2
    std::vector<ObjID> HeroRandSkills, TempHeroRandSkills;  // those he has, and those just drawn
    std::map<EnumCoreType, std::int32_t> HeroCoreInfo;      // levels

    struct Prison {
        ObjID WarderID;  // who holds him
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
        ObjID id;  // empty: there was none
        std::int32_t Level = 0, GradeLevel = 0, GradePiece = 0, Exp = 0;
        std::vector<ObjID> RandomSkills, SkillEnhances;
        EnumHeroState HeroState{};
    };
    void SetPrev(const HeroObj* hero);
    void SetCurr(const HeroObj* hero, bool removed);

    SimpleInfo prev, curr;  // of a batch, the last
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

    // One level-up at a time: until the server has answered, or for five seconds.
    void HeroLevelUpLockOn();
    void HeroLevelUpLockOff() { m_levelUpLock.reset(); }
    bool IsHeroLevelUpLock() const;

    bool canRecruit = true;  // false while a request is on its way that may bring one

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
// The step after a grade's, or before it; the same one when there is none.
HeroStep GetHeroGrade(std::int64_t kind, const HeroStep& step, bool prev = false);
}  // namespace Util

}  // namespace game
