/*
 * Tracks where the player looks on the field map, asks the server for what is there, and judges
 * what an attack on a target means. Each move of the view goes through SetLookup, which updates
 * m_eyesight and raises events, and then to RefreshEyesightRegion, which compares it with m_sent,
 * the state of the last request. A difference that can't be sent yet remains and is sent by a
 * later call. UpdateCurrentEyesightRegion repeats a request that stays unanswered. The rules about
 * attacks are static and don't depend on the view.
 */
#include "model/field/Field.h"

#include "core/QDebug.h"
#include "core/content/GuildBuildingKind.h"
#include "core/events/GameEventHandler.h"
#include "core/time/TimeCheck.h"
#include "data/rows/ResourcePoint.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/field/AreaMap.h"
#include "model/field/FODIsle.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldSectorManager.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/LockRegionManager.h"
#include "model/player/CShieldHelper.h"
#include "net/NetGame.h"
#include "requests/Field.h"
#include "world/WorldObjectManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

static constexpr TimeSpan kRequestInterval{200}, kPatience = 10s;

// The types need game:: here, because inside Field a bare FieldTaskContainer means the method of
// that name.
Field::Field()
    : m_tasks(game::FieldTaskContainer::New()),
      m_sectors(std::make_shared<game::FieldSectorManager>()),
      m_objects(game::FieldObjectContainer::New()),
      m_regions(game::LockRegionManager::New()),
      m_areas(std::make_shared<game::AreaMap>()) {}
Field::~Field() = default;

// The reference doesn't own the container. Fetch it anew instead of keeping it over a reboot,
// which deletes the view.
game::FieldTaskContainer& Field::FieldTaskContainer() {
    return *Instance().m_tasks;
}
game::FieldSectorManager& Field::FieldSectorManager() {
    return *Instance().m_sectors;
}
game::FieldObjectContainer& Field::FieldObjectContainer() {
    return *Instance().m_objects;
}
game::LockRegionManager& Field::LockRegionManager() {
    return *Instance().m_regions;
}
game::AreaMap& Field::AreaMap() {
    return *Instance().m_areas;
}

// Eyesight

// Stores a new value and raises the event. False: the value is the same as before.
template <class T>
static bool Change(T& value, const T& now, std::string_view eventID) {
    if (value == now) return false;
    value = now;
    GameEventHandler::Instance().AddUpdatedEvent(eventID);
    return true;
}
static EnumLODType ValidLod(EnumLODType lod) {
    return std::clamp(lod, EnumLODType::LOD_1, EnumLODType::LOD_3);
}

void Field::InitFieldLookup(FieldCell cell, EnumLODType lod) {
    m_lookupCoord = m_eyesightCoord = cell.Clipped();
    m_lod = ValidLod(lod);
    // With the same sectors in m_sent, the new place isn't a difference and causes no request by
    // itself.
    m_sent.lookup = m_eyesight.lookup = FieldSector::Of(m_lookupCoord);
    m_sent.sector = m_eyesight.sector = FieldSector::Of(m_lookupCoord, m_lod);
    // Zero lets the next request go out without waiting for the interval.
    m_lastSentTime = {};
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_FIELD_LOOKUP_COORD);
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_FIELD_LOOKUP_SECTOR);
}

// The view has left a sector only when it is beyond the edge by a third of the sector's size. This way, moving back and
// forth over an edge causes no requests.
static bool HasLeft(FieldSector sector, FieldCell cell) {
    // A size of 30 cells gives a margin of 30 / 3 = 10, so the view must go some 10 cells past the
    // edge before the sector changes.
    return !sector.Cells(FieldSector::Volume(sector.Lod()) / 3).Holds(cell);
}

bool Field::SetLookup(FieldCell cell, EnumLODType lod, bool forced) {
    using namespace GameEvent::ID;
    m_eyesightCoord = cell = cell.Clipped();
    const bool isOtherLod = Change(m_lod, ValidLod(lod), UPDATE_FIELD_LOD);
    bool changed = isOtherLod;
    // At LOD_2 and LOD_3, the lookup coordinate and sector stay where they were, and only the
    // eyesight sector follows the view.
    if (m_lod == EnumLODType::LOD_1) {
        changed |= Change(m_lookupCoord, cell, UPDATE_FIELD_LOOKUP_COORD);
        if (HasLeft(m_eyesight.lookup, cell)) {
            changed |= Change(m_eyesight.lookup, FieldSector::Of(cell), UPDATE_FIELD_LOOKUP_SECTOR);
        }
    }
    // A sector belongs to one level of detail, so a new level needs a new sector even if the view
    // stands still.
    if (isOtherLod || HasLeft(m_eyesight.sector, cell)) {
        changed |= Change(m_eyesight.sector, FieldSector::Of(cell, m_lod), UPDATE_FIELD_EYESIGHT);
    }
    // The call must stand first, since || would skip the request whenever something has changed.
    return RefreshEyesightRegion(forced) || changed;
}
bool Field::SetFieldLookup(FieldCell cell, EnumLODType lod) {
    return SetLookup(cell, lod, false);
}

bool Field::RefreshEyesight(engine::Vec3 ground, engine::Vec3 target, const engine::Quat& rotation, EnumLODType lod,
                            float ahead) {
    const engine::Vec3 way = ground - std::exchange(m_cameraGround, ground);
    // A camera at rest gives a way of zero and a product of 0, so normalize isn't called on a
    // vector without length.
    if (engine::dot(way, engine::rotate(rotation, {1, 1, 1})) > 0) target += engine::normalize(way) * ahead;
    // The ground lies along x and z, so z becomes the cell's y. The casts cut off fractions: 12.7
    // is cell 12.
    const bool changed = SetFieldLookup({static_cast<int>(target.x), static_cast<int>(target.z)}, lod);
    UpdateCurrentEyesightRegion(!changed);
    return changed;
}

void Field::TurnOnEyesight() {
    m_eyesight.isOn = true;
    RefreshEyesightRegion(true);
}
bool Field::TurnOnEyesight(FieldCell cell) {
    const bool wasOn = std::exchange(m_eyesight.isOn, true);
    // Only the step from off to on forces a request. If it was on already, one is sent just when
    // the view differs from the last request.
    return SetLookup(cell, m_lod, !wasOn);
}
void Field::TurnOffEyesight() {
    // This must be forced, because an unforced refresh returns at once when the eyesight is off,
    // and the server wouldn't hear of it.
    if (std::exchange(m_eyesight.isOn, false)) RefreshEyesightRegion(true);
}

bool Field::RefreshEyesightRegion(bool forced) {
    const bool isOtherLookup = m_eyesight.lookup != m_sent.lookup && m_lod == EnumLODType::LOD_1;
    const bool isOtherSector = m_eyesight.sector != m_sent.sector;
    const bool hasTurned = m_eyesight.isOn != m_sent.isOn;  // since the last request
    std::vector<FieldSector> objects, marches;
    if (!forced) {
        if (!m_eyesight.isOn || !(isOtherLookup || isOtherSector || hasTurned)) return false;
        // What isn't requested now is requested by a later call.
        const bool isEarly = !Util::IsTimeExpired(m_lastSentTime, kRequestInterval);
        // A zero time means that nothing was requested yet, so the first request goes out even
        // while the camera moves fast.
        if (m_lastSentTime != TimeSpan() && (isEarly || GameCameraController::IsOverLimitSpeed())) return false;
    }
    if (forced || hasTurned) {
        objects = m_eyesight.sector.Around();
    } else if (isOtherSector) {
        // After a mere change of sector, objects are requested only for expired sectors. The
        // others around the view go into the second list, so that no sector is in both. If only
        // the lookup sector differs, both lists stay empty and the request just reports the new
        // place.
        objects = m_sectors->FindAllExpiredSectorsBy(m_eyesight.sector);
        marches = m_eyesight.sector.Around();
        std::erase_if(marches, [&](FieldSector sector) { return std::ranges::count(objects, sector) > 0; });
    }
    // This is set before sending, so that after a failed attempt, too, unforced requests wait for
    // the interval.
    m_lastSentTime = GameTimer::Now();
    if (WorldObjectManager::ViewServerID == 0) {
        QDebug::LogError("Field WorldObjectManager.Instance.ViewServerID is 0");
        // The view counts as sent, so the same view doesn't log this error again at each camera
        // move.
        m_sent = m_eyesight;
        return false;
    }
    const bool hasLeft = SendHandle::SendGS_FIELD_EYESIGHT_UPDATE_REQ(WorldObjectManager::ViewServerID, m_eyesight.isOn,
                                                                      m_lookupCoord, m_lod, objects, marches);
    // If sending fails, m_sent keeps the old state, and a remaining difference makes a later call
    // try again.
    if (hasLeft) m_sent = m_eyesight;
    return hasLeft;
}

void Field::UpdateCurrentEyesightRegion(bool verify) {
    if (!m_eyesight.isOn) return;
    m_sectors->RefreshValidSectorsLifecycle(m_eyesight.sector);
    // Without an answer, the map would stay empty until the player looks elsewhere.
    const bool isAsked = m_sent.sector == m_eyesight.sector &&
                         NetGame::Instance().Requests().Waits(ePACKET_ID::GS_FIELD_EYESIGHT_UPDATE_REQ);
    const bool isLate = isAsked && Util::IsTimeExpired(m_lastSentTime, kPatience);
    // The repeated request sets m_lastSentTime anew, so the next repeat comes after another 10
    // seconds at the earliest.
    if (isLate && !m_sectors->IsValid(m_eyesight.sector)) RefreshEyesightRegion(true);
    if (m_sectors->LastUpdatedTime == TimeSpan()) return;
    const bool isRecent = !Util::IsTimeExpired(m_sectors->LastUpdatedTime, FieldSectorManager::DURATION_SECTOR_VALID);
    if (verify && isRecent) m_sectors->Verify();
}

// What an attack means

static bool IsEmpire(const ObjID& monster) {
    return COMMON_MONSTER_INFO::Instance().IsEmpire(static_cast<std::int64_t>(monster.KIND()));
}
static bool IsOutpost(const ObjID& guildBuilding) {
    return Util::IsHPBuilding(static_cast<EnumGuildBuildingKind>(guildBuilding.KIND()));
}
static bool IsWarKind(const FieldTaskObj& march) {
    return march.IsTaskKind_Battle() || march.IsScout();
}

bool Field::IsAI(const ObjID& id) {
    return id.Category() == EnumCategory::User && id.KIND() == 1;
}
bool Field::IsProtectedByShield(const ObjID& id) {
    // A base that isn't in the container counts as unprotected.
    const auto isle = FieldObjectContainer().GetData<FODIsleUser>(id);
    return isle && id.Category() == EnumCategory::IsleUser && isle->Shield();
}

static bool IsCollectedByEnemy(const ObjID& resource) {
    const auto collecting = Field::FieldTaskContainer().GetDataByTargetID(resource, EnumFieldTaskKind::Move,
                                                                          EnumFieldTaskState::CollectResource);
    return std::ranges::any_of(collecting, [](const auto& march) { return Util::IsEnemyFieldTask(*march); });
}

bool Field::IsPVP(const ObjID& id) {
    switch (id.Category()) {
        case EnumCategory::Monster:
            return IsEmpire(id);
        case EnumCategory::IsleUser:
        case EnumCategory::IsleOutpost:
        case EnumCategory::City:
        case EnumCategory::CityTower:
            return true;
        case EnumCategory::IsleResource:
            // A resource point counts only while an enemy gathers there, so the answer can change
            // as marches come and go.
            return !Util::IsGoldMine(id) && IsCollectedByEnemy(id);
        case EnumCategory::GuildBuilding:
            return IsOutpost(id);
        default:
            return false;
    }
}
bool Field::IsPVP(const FieldTaskObj& march) {
    // A march that neither fights nor scouts isn't PVP, whatever its target.
    return IsWarKind(march) && IsPVP(march.FinalTargetID);
}
bool Field::IsPlunderPVP(const FieldTaskObj& march) {
    return !IsAI(march.OwnerID) && march.FieldTaskKind() == EnumFieldTaskKind::Move &&
           march.FinalTargetID.Category() == EnumCategory::IsleUser;
}

bool Field::IsShieldRemover2(const ObjID& id) {
    const bool isMonster = id.Category() == EnumCategory::Monster;
    // Of the monsters, only those of the Empire pass IsPVP, and while the player has the
    // User_Birtyday shield, even they give false.
    return IsPVP(id) && !(isMonster && CShieldHelper::GetUserOwnShield(EnumShieldType::User_Birtyday));
}
bool Field::IsShieldRemover2(const FieldTaskObj& march) {
    // The defender decides here, whereas IsPVP goes by the final target of the march.
    return IsWarKind(march) && IsShieldRemover2(march.DefenderID);
}

bool Field::IsScout(const ObjID& id) {
    switch (id.Category()) {
        case EnumCategory::Monster:
            return IsEmpire(id);
        case EnumCategory::IsleUser:
        // Unlike in IsPVP, a resource point counts whoever gathers there, and cities and their
        // towers don't count.
        case EnumCategory::IsleResource:
        case EnumCategory::IsleOutpost:
            return true;
        case EnumCategory::GuildBuilding:
            return IsOutpost(id);
        default:
            return false;
    }
}

}  // namespace game
