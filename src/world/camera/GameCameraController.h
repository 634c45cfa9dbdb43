// What the player sees of the world, and how the view moves there. One view is on at a time, and without one nothing
// here happens:
//     GameCameraController::TurnOnCamera<CamComponent_Territory>();
//     GameCameraController::SetTargetPos(place, {.lock = true, .onEnd = {this, &GUI_X::OnArrived}});
// While Held{Hold::Camera} lives, the player can't move it. Places are points of the world, zooms its units.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace engine {
class Camera;
}

namespace game {

class CamComponent;

// The cameras of a view. Each shows the render layer of its name, C1 the world too, C4 the plates over it.
enum class CameraLayerType { C0, C1, C2, C3, C4, C5, Count };

enum class HeightCorrection {
    DEFAULT,    // straight down to the ground
    CALCULATE,  // to the ground along the view, so that the place itself comes into the middle
    NONE
};

struct CameraZoom {    // distances: the smaller, the nearer
    float target = 1;  // to which the camera moves
    float start = 1;   // where the stage began
    float min = 1, max = 1;
};

struct CameraMove {
    float seconds = 0;  // 0: as the view usually moves; SetPosition is at once
    HeightCorrection height = HeightCorrection::DEFAULT;
    bool lock = false;                    // nothing can be touched until it ends
    engine::Callable<void()> onEnd = {};  // not when another move or view, or the player, takes over
};

// What the territory shows first when it is entered next.
struct ReservedCameraTarget {
    ObjID id;                                                     // a building, a district or an empty place
    bool showHUD = true, setTargetPos = true, showGuide = false;  // as in TerritoryFocus.h
};

class GameCameraController {
public:
    // Views. One that isn't there yet is made.
    template <class T>
    static T& TurnOnCamera() {
        T& view = Find<T>();
        TurnOn(view);
        return view;
    }
    template <class T>
    static T& Find() {
        return static_cast<T&>(Find(engine::classOf<T>()));
    }
    static void TurnOffCurCamera();
    static CamComponent* CurCamComponet();  // null outside of the world

    // Null where the view has no such camera.
    static engine::Camera* GetCamera(CameraLayerType layer = CameraLayerType::C0);
    static engine::Camera* GetCurrentCamera();  // C0, unless another one was chosen
    static engine::Vec3 GetCurrentCameraDir();
    static void ChangeCamera(CameraLayerType layer);  // shows this one alone
    static void HideController(bool hide);            // nothing of the world is shown while anyone hides it
    static void ShowController();                     // whoever has hidden it
    static engine::SceneObject& LocalMoveRoot();      // moves the cameras aside from the middle of the view
    static void SetCameraFOV(float degrees);
    static void SetCameraGraphicQualitySetting();  // shows more or less, as GraphicSetting says

    // Places
    static engine::Vec3 CamGroundPosition();  // in the middle of the view
    static engine::Vec3 GetTargetPos();       // where it moves to
    static void SetPosition(engine::Vec3 position, HeightCorrection height = HeightCorrection::DEFAULT,
                            bool force = false);  // forced: even during a locked move
    static void SetTargetPos(engine::Vec3 position, CameraMove move = {});
    static void SetTargetBuilding(eBuildingKind kind, std::int32_t position = 0, bool resetRotation = false);
    static void ClearTargeting();  // ends a move where it is
    static bool IsValidPos(engine::Vec3 position);
    static engine::Vec3 Inside(engine::Vec3 position);                   // the nearest place that the view may show
    static void SetBoundingArea(engine::Vec3 base, float halfSize = 5);  // a square in which the view stays,
    static void EnableBoundingArea(bool enable);                         // for as long as this says so
    static bool IsOverLimitSpeed();  // it flies over the field: what is below isn't worth asking for
    static inline ObjID TroopObjID;  // the march that the view follows, until it is led elsewhere

    static void SaveCamPos();  // of the territory, until the game starts anew
    static engine::Vec3 LoadCamPos();
    static void ClearCamPos();
    static inline ReservedCameraTarget ReservedTarget;

    // Zoom
    static CameraZoom Zoom();
    static void SetTargetZoom(float zoom);
    static void SetZoomImmediate(float zoom);

    static void ShakeCamera(float intensity, float decay);  // for intensity / decay seconds
    static inline bool EnableCameraShake = true;

    // What the player's fingers do where no window is.
    static void MoveCamera(engine::Vec2 pixels);                                          // as if he had dragged
    static void OnClickProc(engine::Vec2 screenPoint);                                    // as if he had tapped there
    static inline engine::Event<void(engine::Vec2 pixels, bool& taken)> OnDragProcEvent;  // taken: the view stays
    static inline engine::Event<void(bool isDragging)> OnDragStartProceEvent;             // at each step of one finger
    static inline engine::Event<void()> OnDragEndProcEvent;
    static inline engine::Event<void(float zoom)> onChangeZoom;  // may lie beyond the limits, and is corrected then

private:
    static CamComponent& Find(engine::ClassInfo& view);
    static void TurnOn(CamComponent& view);
};

}  // namespace game
