/*
 * Fills heroes from the server's records, answers questions about them from the data tables, and
 * keeps the player's collection of them. SetData stores what a record says; table rows, command
 * points and battle power are looked up at each call from the kind, level and grade, so they
 * follow a change without being refreshed. The container finds heroes through its indexes by kind,
 * squad and equipment. After a change, its hook at the end passes the hero's passive buffs to the
 * user's buff manager.
 */
#include "model/heroes/HeroContainer.h"

#include "core/content/ObjIDAnalyzer.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/player/UserBaseData.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_USER.h"

namespace game {
// The .inl included above has the definitions of the container's member functions; this line
// compiles them here, so that other files can link against them.
template class TDefaultObjContainer<HeroContainer, ObjID, HeroObj, DATA_BASE_INFO_HERO>;

// Empty IDs are dropped, so an entry's position in the record may differ from its position in the
// list.
static void TakeIDs(std::vector<ObjID>& ids, const proto::List<proto::INFO_OBJID>& records) {
    Take(ids, records);
    std::erase_if(ids, [](const ObjID& id) { return id.IsEmpty(); });
}

void HeroObj::SetData(const proto::INFO_HERO& record) {
    Take(GradeLevel, record.AwakenLV());
    Take(GradePiece, record.AwakenPiece());
    Take(Level, record.LV());
    Take(Exp, record.EXP());
    Take(HeroState, record.OperationState());
    TakeIDs(TempHeroRandSkills, record.TempSaveRandSkills());
    TakeIDs(HeroRandSkills, record.HeroSkills());
    TakeIDs(Equipments, record.Equipments());
    TakeIDs(SkillEnhances, record.SkillEnhances());
    SquadID = ObjID(EnumCategory::Squad, 0, record.SquadID());
    for (const auto& core : record.CoreInfo()) HeroCoreInfo[static_cast<EnumCoreType>(core.Type())] = core.LV();

    const Nested<proto::INFO_HERO_PRISONER> prison(record.Description());
    const proto::INFO_USER* const warder = prison ? prison->UserInfo() : nullptr;
    // Without a prison, or with one that names no player, the state from the record stands and
    // Warder isn't touched.
    if (!warder || warder->UserID() == 0) return;
    // Replaces the state taken from OperationState, so it has to come after that line.
    HeroState = EnumHeroState::Imprisoned;
    Warder = {.WarderID = ObjID(EnumCategory::User, 0, warder->UserID()),
              .CastleLv = warder->CastleLV(),
              .UserLv = warder->LV(),
              .Rank = warder->CommanderRank(),
              .Image = BASE_INFO_EX::GetUserPortrait(*warder),
              .Name = Taken<std::string>(warder->Name()),
              .GuildName = Taken<std::string>(warder->GuildNick()),
              .PosX = warder->PosX(),
              .PosY = warder->PosY(),
              .BeginTime = prison->BeginTime(),
              .EndTime = prison->EndTime()};
}

// Table rows

static const COMMON_HERO_INFO& Heroes() {
    return COMMON_HERO_INFO::Instance();
}
const HeroRow* HeroObj::GetQDTDEFAULT() const {
    return Heroes().GetDEFAULT(Kind());
}
const HeroLevelRow* HeroObj::GetQDTTABLE() const {
    return Heroes().GetTABLE(Kind(), Level);
}
const HeroLevelRow* HeroObj::GetNextQDTTABLE() const {
    // Widened before the addition, so that the sum can't overflow 32 bits.
    return Heroes().GetTABLE(Kind(), std::int64_t{Level} + 1);
}
const HeroGradeRow* HeroObj::GetQDTGRADE() const {
    return Heroes().GetGRADE(Kind(), GradeLevel, GradePiece);
}
const HeroGradeRow* HeroObj::GetNextQDTGRADE() const {
    // GetHeroGrade answers with the step it was given when there is no further one, so equal steps
    // mean that the hero is at the end.
    const Util::HeroStep step{GradeLevel, GradePiece}, next = Util::GetHeroGrade(Kind(), step);
    return next == step ? nullptr : Heroes().GetGRADE(Kind(), next.Grade, next.Piece);
}

// Pieces run from 0 to `most` within a grade, and a step past either end moves to the neighbouring
// grade. If `most` were 5, grade 3 piece 5 would go to 3/6 and so to 4/0, and with `prev` 4/0
// would go to 4/-1 and so to 3/5.
Util::HeroStep Util::GetHeroGrade(std::int64_t kind, const HeroStep& step, bool prev) {
    constexpr std::int32_t kLastGrade = 10;
    const std::int32_t most = COMMON_HERO_GRADE_INFO::MAX_PIECE_COUNT;
    HeroStep next{step.Grade, step.Piece + (prev ? -1 : 1)};
    if (next.Piece < 0) next = {step.Grade - 1, most};
    if (next.Piece > most) next = {step.Grade + 1, 0};
    // The carry above can lead to grade 0 or 11, and a hero's kind may have no row for a step
    // within the range; in both cases the caller gets its own step back.
    const bool exists =
        next.Grade >= 1 && next.Grade <= kLastGrade && Heroes().GetGRADE(kind, next.Grade, next.Piece) != nullptr;
    return exists ? next : step;
}

// Strength and state

std::int64_t HeroObj::Rare() const {
    const HeroRow* const row = GetQDTDEFAULT();
    return row ? row->Rare : 0;
}
EnumCategory HeroObj::GetUnitType() const {
    const HeroRow* const row = GetQDTDEFAULT();
    return row ? row->UnitType : EnumCategory::NoneCategory;
}
EnumCategory HeroObj::GetUnitClass() const {
    return BuffContents::UnitClassOf(GetUnitType());
}
std::int64_t HeroObj::GetBaseCommanderPoint() const {
    const HeroLevelRow* const row = GetQDTTABLE();
    const auto effect = BuffContents::EffectID(EnumBuffCategory::CP, GetUnitClass());
    return row ? ObjIDAnalyzer::FindBaseValueInBuffProperties(row->GetBuffProperties(), effect) : 0;
}
// The buildings' points for this unit class are added to the level's base before GetTroopQuantity
// works on the sum, so they are part of the quantity it starts from.
std::int64_t HeroObj::GetMaxCommandPoint() const {
    const auto effect = BuffContents::EffectID(EnumBuffCategory::CP, GetUnitClass());
    const std::int64_t points = GetBaseCommanderPoint() + User::BuildingContainer().GetCommanderPoint(GetUnitClass());
    return BuffContents::GetTroopQuantity(*this, effect, points);
}
std::int64_t HeroObj::GetBaseLabor() const {
    const HeroLevelRow* const row = GetQDTTABLE();
    constexpr auto kEffect = BuffContents::EffectID(EnumBuffCategory::Labor);
    return row ? ObjIDAnalyzer::FindBaseValueInBuffProperties(row->GetCollectProperties(), kEffect) : 0;
}
// Adds up the power of the level, the grade, the worn equipment and the enhanced skills. A part
// whose row or item can't be found adds nothing, and the others still count.
std::int64_t HeroObj::GetBattlePowerRuntime() const {
    std::int64_t power = 0;
    if (const auto* const row = GetQDTTABLE()) power += row->BattlePower;
    if (const auto* const row = GetQDTGRADE()) power += row->BattlePower;
    for (const ObjID& id : Equipments) {
        const auto worn = User::EquipInventoryContainer().GetData(id);
        const auto* const row = worn ? COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(worn->Kind(), worn->Level) : nullptr;
        if (row) power += row->BattlePower;
    }
    const auto& skills = COMMON_SKILL_INFO::Instance();
    for (const ObjID& enhanced : SkillEnhances) {
        // The power of an enhancement isn't in the skill's own row: that row names a group, and
        // the group has a row for each enhancement level. Value2 of the hero's entry is that
        // level.
        const auto* const skill = skills.GetTABLE(static_cast<std::int64_t>(enhanced.KIND()));
        const auto* const row =
            skill ? skills.GetENHANCELEVELGROUP(skill->EnhanceLevelGroupKIND, enhanced.Value2()) : nullptr;
        // A skill at enhancement level 0 adds nothing, even if its group has a row for that level.
        if (row && enhanced.Value2() >= 1) power += row->BattlePower;
    }
    return power;
}
// Attack, defence and life each count as growth per level times level, plus a base, and the three
// are summed. At level 10, a growth of 2.5 and a base of 40 give 65 for one of them. The result is
// 0 if the grade has no exploration row for the level.
double HeroObj::GetExplorBattlePower() const {
    const HeroGradeRow* const grade = GetQDTGRADE();
    const auto* const row = grade ? grade->GetExploreLevelInfo(Level) : nullptr;
    if (!row) return 0;
    const auto grown = [&](auto perLevel, auto base) { return perLevel * Level + static_cast<double>(base); };
    return grown(row->LvATT, row->BaseATT) + grown(row->LvDEF, row->BaseDEF) + grown(row->LvLIFE, row->BaseLIFE);
}
bool HeroObj::IsEquipmentUnlocked() const {
    const auto* const row = Heroes().GetEQUIPMENTSLOT(Rare());
    // A rarity without a row in the slot table has no level to reach, so its equipment counts as
    // unlocked.
    return !row || Level >= row->UnlockLV;
}
std::int64_t HeroObj::GetSkillEnhance(const ObjID& skill) const {
    return Util::GetSkillEnhanceByList(SkillEnhances, skill);
}
bool HeroObj::IsSecretOperation() const {
    // A completed operation still counts as one, so the hero stays in it until his state changes.
    return HeroState == EnumHeroState::Processing || HeroState == EnumHeroState::Completed;
}
// A virtual squad takes any hero who isn't imprisoned, even a wounded one. A real squad takes just
// those in the usual state or on a secret operation.
bool HeroObj::IsHeroUsableState(bool virtualMode) const {
    return virtualMode ? HeroState != EnumHeroState::Imprisoned
                       : HeroState == EnumHeroState::Usual || IsSecretOperation();
}

// The container

static DATA_BASE_INFO_HERO::SimpleInfo InfoOf(const HeroObj* hero) {
    if (!hero) return {};
    // The values go by position and must keep the order of SimpleInfo's fields. Several neighbours
    // share a type, so a swap would still compile and put a level in place of a grade.
    return {hero->MyObjID, hero->Level,          hero->GradeLevel,    hero->GradePiece,
            hero->Exp,     hero->HeroRandSkills, hero->SkillEnhances, hero->HeroState};
}
void DATA_BASE_INFO_HERO::SetPrev(const HeroObj* hero) {
    prev = InfoOf(hero);
}
// A removed hero may still be passed in; `removed` makes `curr` empty all the same, which tells
// listeners that he has gone.
void DATA_BASE_INFO_HERO::SetCurr(const HeroObj* hero, bool removed) {
    curr = InfoOf(removed ? nullptr : hero);
}

ObjID HeroContainer::ExportObjID(const proto::INFO_HERO& record) {
    return record.HeroID();
}
Ptr<const HeroObj> HeroContainer::FindHeroByKind(std::int64_t kind) const {
    // Kinds of 0 or less are turned away before the cast, which would make a huge unsigned number
    // of a negative one.
    return kind > 0 ? GetData(m_byKind.First(static_cast<std::uint64_t>(kind))) : nullptr;
}
Ptr<const HeroObj> HeroContainer::GetHeroBySquadID(const ObjID& squad) const {
    return GetData(m_bySquad.First(squad));
}
ObjID HeroContainer::GetEquipmentOwnerHero(const ObjID& equipment) const {
    return m_byEquipment.First(equipment);
}
std::vector<Ptr<const HeroObj>> HeroContainer::GetHeroes(EnumHeroState state) const {
    return FindAll([&](const HeroObj& hero) { return hero.HeroState == state; });
}
bool HeroContainer::HasImprisonedHero() const {
    return Exists([](const HeroObj& hero) { return hero.HeroState == EnumHeroState::Imprisoned; });
}

void HeroContainer::HeroLevelUpLockOn() {
    m_levelUpLock = GameTimer::Now();
}
bool HeroContainer::IsHeroLevelUpLock() const {
    // The lock runs out by itself, as no timer resets it: set at 12 s, it holds up to and
    // including 17 s. The first test also keeps an unset time from being dereferenced.
    return m_levelUpLock && GameTimer::Now() - *m_levelUpLock <= 5000ms;
}

void HeroContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<HeroObj>& hero,
                                      DATA_BASE_INFO_HERO* event) {
    Base::OnPostProcessData(result, id, hero, event);
    if (result == eObjContainerProcess::PostFailed) return;
    // The result is tested first, so `hero` isn't dereferenced for a removal.
    const HeroGradeRow* const row = result == eObjContainerProcess::PostRemoved ? nullptr : hero->GetQDTGRADE();
    std::vector<ObjID> buffs;
    if (row) buffs = Util::ConvertHeroSkills(row->Skills, EnumSkillType::PassiveBuff, List<ObjID>(hero->SkillEnhances));
    // Called even when the list is empty, as it is for a removed hero or one without a grade row,
    // so that the manager learns of that under the hero's key too.
    User::CUserBuffManager().Grant({eBuffContributor::Hero, id}, buffs);
}

}  // namespace game
