/*
 * Holds what the views on the field map share: scaling, plates, damage, explosions, bonuses,
 * rallies and the path of a touch. Refresh reads the record and the state of the game, then calls
 * the virtual ShowPlates; the Refresh of a subclass calls this one first and adds its own effects.
 * A touch passes TakeClick, which refuses or announces it, then OpenMenu, which looks up the menu
 * that MenuType chose and moves the camera. The chosen order comes back through OnOrder.
 */
#include "world/field/WOViewField.h"

#include <algorithm>

#include "core/Windows.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_FIELD_BONUS_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Collider.h"
#include "events/UIEvents.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldMapData.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/LockRegionManager.h"
#include "world/WorldPlates.h"
#include "world/camera/CameraShakingActor.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldOrders.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/sound/SoundManager.h"

namespace game {

SceneObject& WOViewField::Part(std::string_view name) const {
    // A missing part is made, so callers get a reference that they needn't check. The const covers
    // the view, not the model, which can gain a part here.
    SceneObject* const part = object().find(name);
    return part ? *part : object().findOrMake(name);
}

void WOViewField::Refresh() {
    ShowServerParts();
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        // Off the screen, or while models aren't shown, ShowPlates still runs, but with false, so
        // that the plates from before don't stay.
        ShowPlates(*plates, m_isOnScreen && SeamlessManager::ShowsModels());
    }
}
void WOViewField::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    plates.Keep(this, isOnScreen, Plate::Name{});
}
void WOViewField::ShowServerParts() const {
    const bool isWar = FieldMapData::IsOfWorldWar();
    for (const auto& part : NormalServer) part->setActive(!isWar);
    for (const auto& part : WorldWar) part->setActive(isWar);
}

// The area for touches grows with the view, up to kTouchable cells.
void WOViewField::ScaleTo(float zoom) {
    constexpr float kTouchable = 20;
    const float scale = SeamlessManager::GetScale(OID(), zoom);
    // A scale of 0 would shrink the parts to nothing, and the next call would divide by it.
    if (scale <= 0 || scale == m_scale) return;
    // Multiplying by the ratio keeps each part's own proportions: from scale 2 to 3 it grows by
    // 1.5. This needs the old m_scale, so the new one is stored afterwards.
    for (const auto& part : ScaleTargets) part->localScale *= scale / m_scale;
    m_scale = scale;
    auto* const box = object().get<BoxCollider>();
    if (!box) return;
    // The size is read once, before the first change, and zero marks it as not read yet. Later
    // sizes start from it, so the factors don't pile up: 8 at scale 3 would be 24 and is held at
    // 20.
    if (m_touchSize == Vec3(0)) m_touchSize = box->size;
    box->size.x = std::min(m_touchSize.x * scale, kTouchable);
    box->size.z = std::min(m_touchSize.z * scale, kTouchable);
}

void WOViewField::ShowDamage() {
    int damaged = COMMON_CONST_INFO::BASE_CAMP_DAMAGED_EFFECT_KIND,
        fired = COMMON_CONST_INFO::BASE_CAMP_FIRED_EFFECT_KIND;
    if (const auto* const isle = dynamic_cast<const FODIsleUser*>(&Record())) {
        const auto* const skin = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(isle->IsleSkin);
        // A base takes its effects from its skin alone; if the skin has no row, it shows neither
        // effect, not the constants above.
        damaged = skin ? skin->FXDamaged : 0;
        fired = skin ? skin->FXFired : 0;
    }
    m_damaged.Show(Record().Damaged() ? damaged : 0, object(), {.keepsSize = true});
    m_fired.Show(Record().Fired() ? fired : 0, object(), {.keepsSize = true});
}

// Some effects end with the object that they are played on, so they get an empty object of their own.
void WOViewField::PlayInItsPlace(std::int64_t effect, const SceneObject& at) const {
    constexpr double kSeconds = 5;
    // The new object hangs on the parent, so it can outlive the view's own object; destroy removes
    // it after 5 seconds.
    SceneObject& place = *new SceneObject("effect", object().parent());
    place.setPosition(at.position());
    EffectManager::PlayEffect(effect, &place);
    destroy(place, kSeconds);
}

Ref<EffectEntity> PlayExplosionOf(const ObjID& id, SceneObject& at) {
    const bool isMonster = id.Category() == EnumCategory::Monster;
    const auto explosion = EffectManager::PlayEffect(
        isMonster ? CLIENT_EFFECT_INFO::FX_FIELD_EXPLOSION_ELITE : CLIENT_EFFECT_INFO::FX_FIELD_EXPLOSION_TERRORIST,
        &at);
    if (!explosion) return {};
    const bool isMine = Field::FieldTaskContainer().GetDataByDefenderTargetID(id) != nullptr;
    for (auto* const shaking : explosion->object().getAll<CameraShakingActor>(true)) shaking->Ignore = !isMine;
    return explosion;
}
void WOViewField::PlayExplosion() {
    if (!m_explosion && m_isOnScreen) m_explosion = PlayExplosionOf(OID(), *Center);
}

bool WOViewField::CanCounterAttack() const {
    const auto kind = static_cast<std::int64_t>(OID().KIND());
    return OID().Category() == EnumCategory::IsleUser ||
           (OID().Category() == EnumCategory::Monster && COMMON_MONSTER_INFO::Instance().IsEmpire(kind));
}
void WOViewField::PlayCounterAttack(Vec3 direction) {
    if (m_counterAttack || !m_isOnScreen) return;
    m_counterAttack = EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_COUNTER_ATTACK, Center);
    if (!m_counterAttack) return;
    // A zero direction can't be turned into a rotation, so a diagonal stands in for it.
    m_counterAttack->object().setRotation(lookRotation(length(direction) > 0 ? direction : Vec3(1)));
}

// The notice of a rally that waits there, which also tells whether it has room for the player.
static std::optional<Plate::NoticeIcon> RallyNotice(const ObjID& start) {
    const FieldTaskContainer& tasks = Field::FieldTaskContainer();
    const auto rally = tasks.GetActiveLeaderRallyByAttackerID(start);
    if (!rally || !rally->IsShowRallyHeadupUI()) return {};
    Plate::NoticeIcon notice{.operation = eWorldObjectOrder::FieldJointAttack};
    int members = 0, squads = 0;
    for (const auto& member : tasks.GetDataByRallyLeaderTaskID(rally->MyObjID)) {
        // A member that has come back takes up no room in the rally.
        if (member->IsCombackFinish()) continue;
        notice.isCheck |= Util::IsMyFieldTask(*member);
        squads += static_cast<int>(member->AttkSquads.size());
        ++members;
    }
    int capacity = rally->RallyInfo.SquadCapacity, maxMembers = 0;
    const bool onMonster = rally->DefenderID.Category() == EnumCategory::Monster;
    const auto* const monster =
        onMonster ? COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(rally->DefenderID.KIND()))
                  : nullptr;
    // An elite monster's row replaces the rally's own squad limit and adds a limit on players; a
    // limit of 0 means none. With Squad_Max 10 and User_Max 5, five members with seven squads are
    // full, and so are two members with ten.
    if (monster && static_cast<EnumMonsterType>(monster->Type) == EnumMonsterType::Elite) {
        capacity = monster->Squad_Max;
        maxMembers = monster->User_Max;
    }
    const bool isFull = (maxMembers && members >= maxMembers) || (capacity && squads >= capacity);
    notice.isDimd = notice.isCheck || isFull;
    notice.isAimLoop = !notice.isDimd;
    return notice;
}

void WOViewField::ShowBonus(WorldPlates& plates, bool isOnScreen) {
    const auto* const row = Util::GetFieldBonusData(OID());
    const bool hasBonus = row && !row->isDefault();
    if (!hasBonus) m_bonus.Hide();
    if (hasBonus && Record().SuperRewards) {
        m_bonus.Show(CLIENT_EFFECT_INFO::FX_FIELD_BONUS_OBJECT, *Center, {.keepsSize = true});
    }
    std::optional<Plate::Bonus> plate;
    // The plate depends on the screen, the effect above doesn't. An empty plate is passed on too,
    // so that the one before doesn't stay.
    if (isOnScreen && hasBonus && row->SpriteType != 0 && !row->SpriteKey.empty()) {
        plate = {std::string(row->SpriteKey), row->SpriteType};
    }
    plates.Keep(this, plate);
}
void WOViewField::ShowRally(WorldPlates& plates, bool isOnScreen) {
    plates.Keep(this, isOnScreen ? RallyNotice(OID()) : std::nullopt);
}

// Touches

bool WOViewField::CanClick() const {
    return Field::FieldObjectContainer().Contains(OID()) && !Field::LockRegionManager().IsInside(Record().Cell());
}
void WOViewField::PlayClickSound() const {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
}
bool WOViewField::TakeClick() {
    // Refused before anything else happens, so an ignored touch leaves the target and the cell
    // cluster alone and makes no sound.
    if (!CanClick()) return false;
    WFieldObjContainer::HideTarget();
    WOFViewCellCluster::Remove();
    Raise(UI_CLICK_FIELDOBJECT{OID()});
    PlayClickSound();
    return true;
}
void WOViewField::OnClick() {
    if (TakeClick()) OpenMenu(static_cast<std::int64_t>(OID().Category()), MenuType());
}

// A touch on an object that is already selected moves the camera there at once, but not while the chat is open.
void WOViewField::OpenMenu(std::int64_t category, std::int64_t type) {
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    // While models aren't shown, a touch only moves the camera closer; no menu opens.
    if (!SeamlessManager::ShowsModels()) return SeamlessZoomIn();
    // Read before the menu opens, since afterwards a first touch would look like a second one.
    const bool wasOpen = plates->IsOpenedWorldObjectMenu(OID());
    plates->OpenFieldObjectMenu(this, CLIENT_WORLDOBJECTORDER_INFO::Instance().GetMENUArray(category, type));
    ShowArea();
    GameCameraController::TroopObjID = {};
    if (Windows::IsOpen("GUI_ChatPopup")) return;
    if (!wasOpen) return SeamlessZoomIn();
    GameCameraController::SetPosition(SeamlessManager::CameraFocus(OID(), MovingPlace()), HeightCorrection::CALCULATE,
                                      true);
}
void WOViewField::SeamlessZoomIn() const {
    GameCameraController::SetTargetPos(SeamlessManager::CameraFocus(OID(), MovingPlace()),
                                       {.height = HeightCorrection::CALCULATE});
}

void WOViewField::OnOrder(eWorldObjectOrder order) {
    // An order that Orders doesn't list is dropped. The default list is empty, so a view that
    // overrides neither method passes on no orders at all.
    if (std::ranges::count(Orders(), order)) FieldOrders::Give(order, OID());
}

}  // namespace game
