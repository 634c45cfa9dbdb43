// Controls what the player sees of the world, and how the view moves there. One view is on at a time; without a view,
// calls do nothing:
//     GameCameraController::TurnOnCamera<CamComponent_Territory>();
//     GameCameraController::SetTargetPos(place, {.lock = true, .onEnd = {this, &GUI_X::OnArrived}});
// While a Held{Hold::Camera} exists, the player can't move the view. Places are points of the world, zooms are in its
// units.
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

// The cameras of a view. Each shows the render layer of the same name; C1 also shows the world, C4 the plates over it.
enum class CameraLayerType { C0, C1, C2, C3, C4, C5, Count };

enum class HeightCorrection {
    DEFAULT,    // straight down to the ground
    CALCULATE,  // to the ground along the view, so that the place itself comes into the middle
    NONE
};

struct CameraZoom {    // distances: the smaller, the nearer
    float target = 1;  // the camera moves towards this
    float start = 1;   // where the stage began
    float min = 1, max = 1;
};

struct CameraMove {
    float seconds = 0;  // 0: the view's usual time; SetPosition moves at once
    HeightCorrection height = HeightCorrection::DEFAULT;
    bool lock = false;                    // nothing can be touched until the move ends
    engine::Callable<void()> onEnd = {};  // not called if another move or view, or the player, takes over
};

// What the view of the home base shows first when it is entered the next time.
struct ReservedCameraTarget {
    ObjID id;                                                     // a building, a district or an empty place
    bool showHUD = true, setTargetPos = true, showGuide = false;  // as in TerritoryFocus
};

class GameCameraController {
public:
    // Views. They are created when they are first needed.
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
    static CamComponent* CurCamComponet();  // null while no view is on

    // Null if the view has no such camera.
    static engine::Camera* GetCamera(CameraLayerType layer = CameraLayerType::C0);
    static engine::Camera* GetCurrentCamera();  // C0, unless another one was chosen
    static engine::Vec3 GetCurrentCameraDir();
    static void ChangeCamera(CameraLayerType layer);  // shows this one alone
    static void HideController(bool hide);        // hides the world until all callers show it, or a view is turned on
    static void ShowController();                 // forgets who has hidden the world, for the next view
    static engine::SceneObject& LocalMoveRoot();  // moves the cameras aside from the middle of the view
    static void SetCameraFOV(float degrees);
    static void SetCameraGraphicQualitySetting();  // shows more or less, as GraphicSetting says

    // Places
    static engine::Vec3 CamGroundPosition();  // in the middle of the view
    static engine::Vec3 GetTargetPos();       // where the view moves to
    static void SetPosition(engine::Vec3 position, HeightCorrection height = HeightCorrection::DEFAULT,
                            bool force = false);  // forced: even during a locked move
    static void SetTargetPos(engine::Vec3 position, CameraMove move = {});
    static void SetTargetBuilding(eBuildingKind kind, std::int32_t position = 0, bool resetRotation = false);
    static void ClearTargeting();  // the player may touch again, while the view still glides there
    static bool IsValidPos(engine::Vec3 position);
    static engine::Vec3 Inside(engine::Vec3 position);                   // the nearest place that the view may show
    static void SetBoundingArea(engine::Vec3 base, float halfSize = 5);  // a square for EnableBoundingArea
    static void EnableBoundingArea(bool enable);                         // keeps the view inside that square
    static bool IsOverLimitSpeed();  // the view flies so fast that asking for the field below isn't worth it
    static inline ObjID TroopObjID;  // the march that the view follows; empty once it is moved elsewhere

    static void SaveCamPos();  // keeps the view's place in the home base until the game restarts
    static engine::Vec3 LoadCamPos();
    static void ClearCamPos();
    static inline ReservedCameraTarget ReservedTarget;

    // Zoom
    static CameraZoom Zoom();
    static void SetTargetZoom(float zoom);
    static void SetZoomImmediate(float zoom);

    static void ShakeCamera(float intensity, float decay);  // for intensity / decay seconds
    static inline bool EnableCameraShake = true;

    // The player's touches outside of windows.
    static void MoveCamera(engine::Vec2 pixels);                                          // acts like a drag
    static void OnClickProc(engine::Vec2 screenPoint);                                    // acts like a tap there
    static inline engine::Event<void(engine::Vec2 pixels, bool& taken)> OnDragProcEvent;  // taken: the view stays
    static inline engine::Event<void(bool isDragging)> OnDragStartProceEvent;             // steps of a one-finger drag
    static inline engine::Event<void()> OnDragEndProcEvent;
    static inline engine::Event<void(float zoom)> onChangeZoom;  // may be beyond the limits; the corrected zoom follows

private:
    static CamComponent& Find(engine::ClassInfo& view);
    static void TurnOn(CamComponent& view);
};

}  // namespace game
