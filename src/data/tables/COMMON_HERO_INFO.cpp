/*
 * Works out what a hero's levels and grades mean for experience, skills and explore battles, and
 * looks heroes up by what they cost. Level arithmetic reads EXPMAX from the level rows. The
 * explore getters of a grade go through Explore(), which substitutes a shared fallback row when
 * the hero has none. PostLoad builds three indexes from the level and grade rows, and the lookups
 * by cost and by piece read only these, so they find nothing before it has run.
 */
#include "data/tables/COMMON_HERO_INFO.h"

#include <algorithm>

#include "core/content/BuffValue.h"
#include "data/rows/AnimationData.h"
#include "data/rows/CBuffHelper.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"

namespace game {

// Heroes outside of battles

std::int64_t HeroRow::GetPublicKIND() const {
    return COMMON_UNIT_PUBLIC_INFO::HERO_PUBLIC_KIND;
}
List<AnimationData> HeroRow::GetAnimList() const {
    return {};
}

// Levels

const COMMON_BATTLE_SKILL_INFO::tagTABLE* HeroLevelRow::GetActiveSkill(EnumBattle battleType,
                                                                       std::int64_t awakenLevel) const {
    // A level row defers to the hero's grade for skills. The grade row is the one for awakenLevel
    // at the default piece; without such a row there is no skill.
    const auto* const grade =
        COMMON_HERO_INFO::Instance().GetGRADE(KIND, awakenLevel, COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE);
    return grade ? grade->GetActiveSkill(battleType) : nullptr;
}

// The experience that it takes to get through these levels.
static std::int64_t SumOfEXP(std::int64_t KIND, std::int64_t firstLV, std::int64_t lastLV) {
    std::int64_t sum = 0;
    for (const HeroLevelRow& level : COMMON_HERO_INFO::Instance().GetContainerTABLE(KIND)) {
        // Both ends count. When firstLV is above lastLV nothing is added, which GetEXPDiff relies
        // on for a hero who is still on the same level.
        if (firstLV <= level.LV && level.LV <= lastLV) sum += level.EXPMAX;
    }
    return sum;
}

std::int64_t HeroLevelRow::GetEXPDiff(std::int64_t KIND, std::int64_t prevLV, std::int64_t prevEXP, std::int64_t LV,
                                      std::int64_t EXP) {
    // Adds the full cost of the levels left behind, then corrects for the partial ones. With
    // EXPMAX 100 for level 3 and 120 for level 4, going from level 3 with 40 to level 5 with 10
    // gives 100 + 120 + 10 - 40 = 190.
    return SumOfEXP(KIND, prevLV, LV - 1) + EXP - prevEXP;
}

HeroLevelRow::EXPResult HeroLevelRow::CalcAddEXPResult(std::int64_t KIND, std::int64_t prevLV, std::int64_t prevEXP,
                                                       std::int64_t plus) {
    // One call raises a hero by at most this many levels.
    constexpr int kMostLevels = 60;
    const auto& heroes = COMMON_HERO_INFO::Instance();
    const std::int64_t maxLevel = heroes.GetHeroMaxLevel(KIND);
    const HeroLevelRow* level = heroes.GetTABLE(KIND, prevLV);
    const std::int64_t prevEXPMax = level ? level->EXPMAX : 0;
    // EXP starts as the old and new experience together, and the loop pays for levels out of it.
    // With EXPMAX 100, 120 and 150 for levels 3 to 5, adding 190 to level 3 with 40 starts at 230,
    // leaves 130 at level 4 and 10 at level 5, where it stops because 10 < 150.
    EXPResult result{prevLV, prevEXP + plus, prevEXPMax, prevEXPMax};
    for (int risen = 0; risen < kMostLevels; ++risen) {
        result.isMax = result.LV >= maxLevel;
        // At the highest level the loop ends before EXP is reduced, so surplus experience stays in
        // the result.
        if (result.isMax || !level) break;
        result.EXPMax = level->EXPMAX;
        if (result.EXP < result.EXPMax) break;
        result.EXP -= result.EXPMax;
        level = heroes.GetTABLE(KIND, ++result.LV);
    }
    return result;
}

std::int64_t HeroLevelRow::CalcTotalRemainEXP(std::int64_t KIND, std::int64_t LV, std::int64_t EXP,
                                              std::int64_t targetLV) {
    const bool isHighest = targetLV >= COMMON_HERO_INFO::Instance().GetHeroMaxLevel(KIND);
    // The target level's own EXPMAX is included. With 100, 120 and 150 for levels 3 to 5, a hero
    // at level 3 with 40 needs 370 - 40 = 330 to fill level 5, or 329 if that is the highest,
    // since the bool subtracts as 1.
    return SumOfEXP(KIND, LV, targetLV) - EXP - isHighest;
}

// Grades

using ExploreRow = COMMON_EXPLORE_HERO_INFO::tagGRADE;

const ExploreRow* HeroGradeRow::GetExploreInfo() const {
    // The lookup ignores GradePiece, so the pieces of one grade share an explore row.
    return COMMON_EXPLORE_HERO_INFO::Instance().GetGRADE(KIND, GradeLV);
}

static const ExploreRow& Explore(const HeroGradeRow& grade) {
    // Built once, on first use, and static because callers get a reference to it. Fields not set
    // here keep the defaults of ExploreRow.
    static const ExploreRow none = [] {
        ExploreRow row;
        row.DodgeRating = 1;
        row.Traction = row.RunSpeed = row.RotateRate = row.LOS = 1;
        row.IsDestoryable = -1;  // destroyable, although IsAttackableUnit() is false
        return row;
    }();
    const ExploreRow* const row = grade.GetExploreInfo();
    return row ? *row : none;
}

const COMMON_EXPLORE_HERO_INFO::tagLEVEL* HeroGradeRow::GetExploreLevelInfo(std::int64_t level) const {
    for (const auto& levels : COMMON_EXPLORE_HERO_INFO::Instance().GetContainerLEVEL(KIND)) {
        // Rows cover ranges of levels, both ends included; the first range that contains the level
        // wins.
        if (levels.MinLV <= level && level <= levels.MaxLV) return &levels;
    }
    return nullptr;
}

ObjID HeroGradeRow::GetSkillID(int skillIndex) const {
    // A negative index becomes a huge unsigned number, so the single comparison below rejects it
    // too.
    const auto place = static_cast<std::size_t>(skillIndex);
    return place < Skills.size() ? Skills[place] : ObjID();
}

const COMMON_BATTLE_SKILL_INFO::tagTABLE* HeroGradeRow::GetActiveSkill(EnumBattle battleType) const {
    // Explore battles take their skills from the explore row, other battles from the grade itself.
    // The first skill in list order that is Active is the result.
    const List<ObjID> skills = battleType == EnumBattle::BATTLE_EXPLORE ? GetExploreBattleSkills() : Skills;
    for (const ObjID& skillID : Util::ConvertHeroSkills(skills, EnumSkillType::BattleSkill)) {
        const auto* const skill = COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(skillID.KIND());
        if (skill && skill->ModeType == static_cast<int>(EnumSkillModeType::Active)) return skill;
    }
    return nullptr;
}

std::int64_t HeroGradeRow::GetPublicKIND() const {
    return Explore(*this).PublicInfoKIND;
}
List<ObjID> HeroGradeRow::GetExploreBattleSkills() const {
    return Explore(*this).BattleSkills;
}
List<ObjID> HeroGradeRow::GetAttacks() const {
    return Explore(*this).Attacks;
}
float HeroGradeRow::GetRunSpeed() const {
    return Explore(*this).RunSpeed;
}
float HeroGradeRow::GetLOS() const {
    return Explore(*this).LOS;
}
std::int32_t HeroGradeRow::GetDodgeRating() const {
    return Explore(*this).DodgeRating;
}
bool HeroGradeRow::IsAttackableUnit() const {
    // IsDestoryable has three cases: 0 is neither attackable nor destroyable, a negative value is
    // only destroyable, and a positive one is both. GetIsDestroyable reads the same field.
    return Explore(*this).IsDestoryable > 0;
}
bool HeroGradeRow::GetIsAcquirableSP() const {
    return Explore(*this).IsAcquirableSP;
}
std::int32_t HeroGradeRow::GetAvailableSP() const {
    return Explore(*this).AvailableSP;
}
float HeroGradeRow::GetTraction() const {
    return Explore(*this).Traction;
}
float HeroGradeRow::GetRotateRate() const {
    return Explore(*this).RotateRate;
}
bool HeroGradeRow::GetIsDestroyable() const {
    return Explore(*this).IsDestoryable != 0;
}
List<ObjID> HeroGradeRow::GetOnDestorySkills() const {
    return Explore(*this).OnDestroy;
}

// The table

bool COMMON_HERO_INFO::PostLoad() {
    // The indexes are emptied first so that another run can't mix in old entries; m_levelsByCost
    // holds pointers to level rows.
    m_levelsByCost.clear();
    m_pieces.clear();
    m_upgradedWith.clear();
    for (const tagTABLE& level : GetTABLE()) {
        for (const ObjID& cost : level.Consumptions) {
            // emplace keeps the entry that is already there, so the first level in table order
            // counts. The same holds for a hero's piece below.
            m_levelsByCost.emplace(cost.KIND(), &level);
            if (cost.Category() != EnumCategory::Item) continue;
            const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(cost.KIND());
            if (item && item->Type == EnumItemType::PIECE) m_pieces.emplace(level.KIND, item->KIND);
        }
    }
    for (const tagGRADE& grade : GetGRADE()) {
        const tagDEFAULT* const hero = GetDEFAULT(grade.KIND);
        // Grades without a hero row are left out along with those of hidden heroes.
        if (!hero || hero->HideInPUB) continue;
        for (const ObjID& cost : grade.Consumptions) {
            // The key is the ContentID, not the bare KIND that m_levelsByCost uses, so callers of
            // FindInHeroUpgradeConsume must pass a ContentID.
            std::vector<std::int64_t>& heroes = m_upgradedWith[cost.ContentID()];
            if (heroes.empty() || heroes.back() != grade.KIND)
                heroes.push_back(grade.KIND);  // the grades of a hero are in consecutive rows
        }
    }
    return true;
}

void COMMON_HERO_INFO::ForEachUnit(const ForEachUnitCallback& callback) const {
    if (!callback) return;
    for (const tagDEFAULT& hero : GetDEFAULT()) {
        // A callback that returns true ends the walk.
        if (callback(hero)) return;
    }
}

std::pair<std::int64_t, std::int64_t> COMMON_HERO_INFO::GetHeroMaxGrade(std::int64_t KIND) const {
    std::pair<std::int64_t, std::int64_t> highest;
    for (const tagGRADE& grade : GetContainerGRADE(KIND)) {
        // Pairs compare by grade first and piece second, so (3, 0) beats (2, 5). Without grade
        // rows the result stays (0, 0).
        highest = std::max(highest, {grade.GradeLV, grade.GradePiece});
    }
    return highest;
}

std::int64_t COMMON_HERO_INFO::GetHeroMaxLevelOfCondition(std::int64_t KIND, std::int64_t grade,
                                                          std::int64_t headquartersLevel) const {
    const Rows<tagTABLE> levels = GetContainerTABLE(KIND);
    // A hero without level rows skips this and falls through to GetHeroMaxLevel.
    if (!levels.empty() && (grade < 1 || headquartersLevel < 1)) return 1;
    const auto isMissing = [&](const ObjID& requirement) {
        switch (requirement.Category()) {
            case EnumCategory::Awaken:
                return requirement.Value1() > grade;
            case EnumCategory::Building:  // whichever building it names
                return requirement.Value1() > headquartersLevel;
            default:
                return false;
        }
    };
    std::int64_t highest = GetHeroMaxLevel(KIND);
    for (const tagTABLE& level : levels) {
        // The check against highest makes row order irrelevant. If level 21 needs headquarters 5
        // and level 31 needs 7, headquarters 4 give 20; without the check, level 31 coming later
        // would lift the limit back to 30.
        if (level.LV <= highest && std::ranges::any_of(level.Requirements, isMissing)) highest = level.LV - 1;
    }
    return highest;
}

float COMMON_HERO_INFO::GetSkillRevise(std::int64_t KIND, std::int64_t level) const {
    const tagTABLE* const row = GetTABLE(KIND, level);
    // A factor of 1 leaves skills unchanged when the level has no row.
    if (!row) return 1;
    constexpr std::uint64_t kSkillRevise =
        ObjID::MakeContentID(EnumBuffCategory::SkillRevise, EnumCategory::NoneCategory);
    return static_cast<float>(CBuffHelper::GetBuffValue(row->Properties, kSkillRevise).Buff(1));
}

SkillNewAddInfo COMMON_HERO_INFO::GetNewAddInfo(std::int64_t heroKIND, std::int64_t skillKIND) const {
    return FindNewAddInfo(GetContainerGRADE(heroKIND), &tagGRADE::Skills, skillKIND);
}

List<std::int64_t> COMMON_HERO_INFO::FindInHeroUpgradeConsume(std::uint64_t contentID) const {
    const auto heroes = m_upgradedWith.find(contentID);
    return heroes == m_upgradedWith.end() ? List<std::int64_t>() : heroes->second;
}

std::int64_t COMMON_HERO_INFO::GetHeroPieceKindByHeroKind(std::int64_t KIND) const {
    const auto piece = m_pieces.find(KIND);
    return piece == m_pieces.end() ? 0 : piece->second;
}

std::int64_t COMMON_HERO_INFO::GetHeroKindByPieceKind(std::int64_t pieceKind) const {
    // m_pieces is keyed by hero, so the reverse direction has to scan. If heroes share a piece,
    // the map's order decides which one is returned.
    for (const auto& [hero, piece] : m_pieces) {
        if (piece == pieceKind) return hero;
    }
    return 0;
}

const COMMON_HERO_INFO::tagTABLE* COMMON_HERO_INFO::GetTABLEByItemKind(std::uint64_t itemKind) const {
    const auto level = m_levelsByCost.find(itemKind);
    return level == m_levelsByCost.end() ? nullptr : level->second;
}

int COMMON_HERO_INFO::GetAddTroopSlotCountByHero(int heroCount) const {
    const tagTROOPSLOT* reached = nullptr;
    for (const tagTROOPSLOT& slots : GetTROOPSLOT()) {
        // Picks the highest threshold reached, in whatever order the rows come. TroopSlots of that
        // row is the whole answer, not a sum: with 5 heroes for 1 slot and 10 for 2, having 7
        // gives 1 and having 10 gives 2.
        if (slots.HeroCounts <= heroCount && (!reached || reached->HeroCounts < slots.HeroCounts)) reached = &slots;
    }
    return reached ? reached->TroopSlots : 0;
}

const COMMON_HERO_INFO::tagTROOPSLOT* COMMON_HERO_INFO::GetNextTroopSlotData(int heroCount) const {
    const tagTROOPSLOT* next = nullptr;
    for (const tagTROOPSLOT& slots : GetTROOPSLOT()) {
        // The lowest threshold strictly above heroCount; null once the last one is reached.
        if (slots.HeroCounts > heroCount && (!next || slots.HeroCounts < next->HeroCounts)) next = &slots;
    }
    return next;
}

}  // namespace game
