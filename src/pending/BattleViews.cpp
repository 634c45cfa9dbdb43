// Units in battle: their views, projectiles, orders.
#include "core/Enums.h"
#include "pending/NotBuilt.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/battle/WProjectileObjContainer.h"

namespace game {

// The setters of place and rotation drop their arguments, so nothing is stored that a later call
// could read back.
void BattleObject::SetPosition(Vec3) {
    NotBuilt("BattleObject::SetPosition");
}
void BattleObject::SetFakePosition(Vec3, Vec3) {
    NotBuilt("BattleObject::SetFakePosition");
}
void BattleObject::SetRotation(const Quat&, int) {
    NotBuilt("BattleObject::SetRotation");
}
void BattleObject::SetHeadRotation(float) {
    NotBuilt("BattleObject::SetHeadRotation");
}
// Both ways to show or hide a unit ignore the flag, whether it comes from the game or from the fog
// of war.
void BattleObject::Show(bool) {
    NotBuilt("BattleObject::Show");
}
void BattleObject::ShowByWarFog(bool) {
    NotBuilt("BattleObject::ShowByWarFog");
}
void BattleObject::SetUnitPose(EnumUnitPose) {
    NotBuilt("BattleObject::SetUnitPose");
}
// Neither the state nor the bool reaches an animation, and SetAnimSpeed likewise changes no speed.
void BattleObject::SetAnimState(EnumUnitAnimState, bool) {
    NotBuilt("BattleObject::SetAnimState");
}
void BattleObject::SetAnimSpeed(float) {
    NotBuilt("BattleObject::SetAnimSpeed");
}
// False for each unit, so no caller is held up by a script.
bool BattleObject::IsScriptState() const {
    NotBuilt("BattleObject::IsScriptState");
    return false;
}
// False even after GetDamage, because no health is tracked here.
bool BattleObject::IsDying() const {
    NotBuilt("BattleObject::IsDying");
    return false;
}
// There is no slot under any name. Callers have to check for null before they attach something.
SceneObject* BattleObject::FindSlot(std::string_view) const {
    NotBuilt("BattleObject::FindSlot");
    return nullptr;
}
// Takes a hit rather than returning an amount. The damage and the health passed along are both
// dropped, so no bar or number changes.
void BattleObject::GetDamage(const BattleHit&, std::int64_t, const BattleHealth&) {
    NotBuilt("BattleObject::GetDamage");
}
void BattleObject::Heal(const BattleHit&, std::int64_t, const BattleHealth&) {
    NotBuilt("BattleObject::Heal");
}
// Calls neither RefreshHPBar nor CreateDamageText, so a caller can't count on either as a result
// of this call.
void BattleObject::RefreshDamageProc(const BattleHit&, std::int64_t, BattleGauge, EnumDamageType) {
    NotBuilt("BattleObject::RefreshDamageProc");
}
void BattleObject::ShowObjectKillReward() {
    NotBuilt("BattleObject::ShowObjectKillReward");
}
// Nothing is remembered about the buff, so RemoveBuff and NotifyBuff have no earlier buff to look
// up.
void BattleObject::GiveBuff(const BattleHit&, std::int32_t, std::int64_t, std::int64_t) {
    NotBuilt("BattleObject::GiveBuff");
}
void BattleObject::RemoveBuff(std::int32_t, std::int64_t) {
    NotBuilt("BattleObject::RemoveBuff");
}
void BattleObject::NotifyBuff(std::int32_t, std::int64_t) {
    NotBuilt("BattleObject::NotifyBuff");
}
void BattleObject::RefreshHPBar(const BattleHealth&) {
    NotBuilt("BattleObject::RefreshHPBar");
}
// False for each unit, so code that asks first finds no target.
bool BattleObject::IsAttackable() const {
    NotBuilt("BattleObject::IsAttackable");
    return false;
}
void BattleObject::SetOutline(bool) {
    NotBuilt("BattleObject::SetOutline");
}
// Opens nothing and keeps no time, so the refresh and close calls below are harmless without a
// matching open.
void BattleObject::OpenTargetHUD(std::int64_t, float) {
    NotBuilt("BattleObject::OpenTargetHUD");
}
void BattleObject::RefreshTargetHUDState(const ObjID&) {
    NotBuilt("BattleObject::RefreshTargetHUDState");
}
void BattleObject::CloseTargetHUD() {
    NotBuilt("BattleObject::CloseTargetHUD");
}
// The start of an attack and the attack itself are separate calls. Neither keeps anything for the
// other, so their order has no effect here.
void BattleObject::AttackObjectBegin(const ObjID&, const ObjID&, std::int32_t, Vec3, std::int64_t) {
    NotBuilt("BattleObject::AttackObjectBegin");
}
void BattleObject::AttackObject(const BattleHit&, bool) {
    NotBuilt("BattleObject::AttackObject");
}
void BattleObject::AttackPosition(const BattleHit&, Vec3, bool) {
    NotBuilt("BattleObject::AttackPosition");
}
// Hits and misses have their own calls, and neither creates an object that would need to be
// removed.
void BattleObject::CreateHitEffect(const BattleHit&) {
    NotBuilt("BattleObject::CreateHitEffect");
}
void BattleObject::CreateMissEffect(const BattleHit&) {
    NotBuilt("BattleObject::CreateMissEffect");
}
// Reported as BattleAttackEffect::PlayEffect, the only report of this class that doesn't carry the
// name of its own method.
void BattleObject::PlaySkillStep(const ObjID&, const ObjID&, std::int32_t, std::int32_t, const SKILL_STEP_DATA&) {
    NotBuilt("BattleAttackEffect::PlayEffect");
}

// Stores no object: an id pushed here still gives null from FindBattleObject.
void WBattleObjContainer::PushBattleObject(const ObjID&, const ObjID&, const ObjID&, const BattleObjectData&) {
    NotBuilt("WBattleObjContainer::PushBattleObject");
}
// Accepts unknown ids too, since it looks nothing up.
void WBattleObjContainer::RemoveBattleObject(const ObjID&) {
    NotBuilt("WBattleObjContainer::RemoveBattleObject");
}
// Null for every id, including those that were just pushed.
BattleObject* WBattleObjContainer::FindBattleObject(const ObjID&) {
    NotBuilt("WBattleObjContainer::FindBattleObject");
    return nullptr;
}
// An empty list, never one with null entries, so a loop over it simply doesn't run.
std::vector<BattleObject*> WBattleObjContainer::GetBattleObjectsOfSquad(const ObjID&) {
    NotBuilt("WBattleObjContainer::GetBattleObjectsOfSquad");
    return {};
}
// The braces give an empty optional, not a zero vector. A caller can thus tell "no centre" from a
// centre at the origin.
std::optional<Vec3> WBattleObjContainer::GetCenterPosition(const std::vector<ObjID>&) {
    NotBuilt("WBattleObjContainer::GetCenterPosition");
    return {};
}
// The id, categories and target kind are all ignored; the result is empty for any combination.
std::vector<BattleObject*> WBattleObjContainer::FindBattleObjects(const ObjID&, std::span<const EnumCategory>,
                                                                  EnumTarget) {
    NotBuilt("WBattleObjContainer::FindBattleObjects");
    return {};
}
void WBattleObjContainer::ShowAllBattleUnits(bool) {
    NotBuilt("WBattleObjContainer::ShowAllBattleUnits");
}
void WBattleObjContainer::SetBattleObjStateToIdle() {
    NotBuilt("WBattleObjContainer::SetBattleObjStateToIdle");
}
// There are no stored objects to let go of, so it can be called repeatedly.
void WBattleObjContainer::ResetBattle() {
    NotBuilt("WBattleObjContainer::ResetBattle");
}

// Keeps no projectile, so FindProjectile gives null for the same id afterwards.
void WProjectileObjContainer::CreateProjectile(const ObjID&, const ObjID&, const PROJECTILE_DATA&) {
    NotBuilt("WProjectileObjContainer::CreateProjectile");
}
void WProjectileObjContainer::RemoveProjectile(const ObjID&) {
    NotBuilt("WProjectileObjContainer::RemoveProjectile");
}
SceneObject* WProjectileObjContainer::FindProjectile(const ObjID&) {
    NotBuilt("WProjectileObjContainer::FindProjectile");
    return nullptr;
}
// Needs no earlier CreateProjectile, as it doesn't look the id up.
void WProjectileObjContainer::SetPosition(const ObjID&, Vec3) {
    NotBuilt("WProjectileObjContainer::SetPosition");
}
void WProjectileObjContainer::ResetProjectile() {
    NotBuilt("WProjectileObjContainer::ResetProjectile");
}

// No orders are held, so removing a unit and resetting leave nothing different.
void BattleOrders::RemovePlayerUnit(const ObjID&) {
    NotBuilt("BattleOrders::RemovePlayerUnit");
}
void BattleOrders::Reset() {
    NotBuilt("BattleOrders::Reset");
}

}  // namespace game
