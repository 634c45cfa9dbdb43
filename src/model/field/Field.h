// The player's view of the field map: where he looks, and the containers that keep what the server sends for that
// place. A reboot deletes the view, and the next use creates a new one.
//     Field::Instance().TurnOnEyesight();
//     Field::Instance().SetFieldLookup({x, y}, EnumLODType::LOD_1);  // as the camera moves
#pragma once
#include "core/Ptr.h"
#include "core/TSingleton.h"
#include "core/time/Time.h"
#include "engine/Math.h"
#include "model/field/FieldSector.h"

namespace game {
class AreaMap;
class FieldObjectContainer;
class FieldSectorManager;
class FieldTaskContainer;
struct FieldTaskObj;
class LockRegionManager;

class Field final : public TSingleton<Field> {
public:
    static game::FieldTaskContainer& FieldTaskContainer();
    static game::FieldSectorManager& FieldSectorManager();
    static game::FieldObjectContainer& FieldObjectContainer();
    static game::LockRegionManager& LockRegionManager();
    static game::AreaMap& AreaMap();  // which land belongs to whom

    // Where the player looks. The server hears of it at most five times a second.
    void InitFieldLookup(FieldCell cell, EnumLODType lod);  // requests nothing yet
    bool SetFieldLookup(FieldCell cell, EnumLODType lod);   // true: something has changed or was requested
    // The same for the field's camera, several times a second. The camera stands above `ground` and moves to `target`.
    // While it moves forward, the place `ahead` cells further on counts.
    bool RefreshEyesight(engine::Vec3 ground, engine::Vec3 target, const engine::Quat& rotation, EnumLODType lod,
                         float ahead);
    void TurnOnEyesight();  // requests what is in sight, even if it was on
    bool TurnOnEyesight(FieldCell cell);
    void TurnOffEyesight();
    void UpdateCurrentEyesightRegion(bool verify);  // keeps the known sectors around the view fresh

    bool IsEyesightOn() const { return m_eyesight.isOn; }
    FieldCell LookupCoord() const { return m_lookupCoord; }      // follows the view only at LOD_1
    FieldCell EyesightCoord() const { return m_eyesightCoord; }  // always follows the view
    EnumLODType EyesightLOD() const { return m_lod; }
    FieldSector LookupSector() const { return m_eyesight.lookup; }
    FieldSector EyesightSector() const { return m_eyesight.sector; }

    // What an attack on something means.
    static bool IsAI(const ObjID& id);
    static bool IsProtectedByShield(const ObjID& id);
    static bool IsPVP(const ObjID& id);
    static bool IsPVP(const FieldTaskObj& march);
    static bool IsPlunderPVP(const FieldTaskObj& march);
    static bool IsShieldRemover2(const ObjID& id);  // attacking it costs the player his shield
    static bool IsShieldRemover2(const FieldTaskObj& march);
    static bool IsScout(const ObjID& id);  // can be scouted

private:
    friend TSingleton;
    Field();
    ~Field() override;

    struct Eyesight {
        FieldSector lookup, sector;  // of the default size, and at the current level of detail
        bool isOn = false;
    };
    bool SetLookup(FieldCell cell, EnumLODType lod, bool forced);
    bool RefreshEyesightRegion(bool forced);

    Ptr<game::FieldTaskContainer> m_tasks;
    Ptr<game::FieldSectorManager> m_sectors;
    Ptr<game::FieldObjectContainer> m_objects;
    Ptr<game::LockRegionManager> m_regions;
    Ptr<game::AreaMap> m_areas;

    engine::Vec3 m_cameraGround{0, 0, 0};
    FieldCell m_lookupCoord{-1, -1}, m_eyesightCoord{-1, -1};
    EnumLODType m_lod = EnumLODType::LOD_1;
    Eyesight m_eyesight, m_sent;
    TimeSpan m_lastSentTime{};  // zero: nothing was asked yet
};

}  // namespace game
