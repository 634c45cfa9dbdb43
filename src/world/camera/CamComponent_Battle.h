// The view of a battle. While a hero's skill is being aimed, touches aim it. Otherwise they move the view or
// select a unit.
#pragma once
#include <string>

#include "core/EnumsFwd.h"
#include "engine/Animator.h"
#include "engine/PostEffects.h"
#include "world/camera/CamComponent.h"

namespace game {

class CamComponent_Battle final : public CamComponent {
public:
    struct CamData {  // how one part of the battle is seen
        Vec3 BasePosition{0, 0, 0}, Bound_Min{0, 0, 0}, Bound_Max{0, 0, 0};
        Vec3 CamRotation{45, 45, 0};
        float moveSmoothTime = 0.2f, moveMaxSpeed = 1000;
        float zoomSmoothTime = 0.2f, zoomMaxSpeed = 1000;
        float targetDistance = 60;  // the zoom, which the player can't change
        float camFOV = 30;
        Vec3 TargetPosOffset{0, 0, 0};  // added to the places that the view follows by itself
        Vec3 ForceRotation{0, 0, 0};    // while a boss appears, and after it
    };

    std::vector<CamData> Cameras;              // from the battle's map; empty: one that shows the whole map
    float StageStartToZoom_ForSmallScale = 0;  // for a battle with few squads, if it is farther away
    Vec3 CamOffsetPos{0, 0, 0};

    Bound<Animator> CameraAnimator{""};
    Bound<PostEffects> Effects{"C1"};
    Bound<Outline> OutlineEffect{"C1"};

    int CurCamidx() const { return m_index; }
    void SetCamIndex(int index);  // beyond the last one: the last one
    void IncreaseCamIndex();      // the next one; after the last comes the first
    void SetForceRotation();      // uses ForceRotation and keeps the zoom until the battle is left

    void SetOutlineState(EnumOutlineState reason, bool on);  // outlines are drawn while there is any reason
    PostProfile::Basic GetBasicSettings() const { return Effects->profile.colorGrading.basic; }
    void SetBasicSettings(const PostProfile::Basic& colors) { Effects->profile.colorGrading.basic = colors; }
    void CamAnimation_BossAppear(std::string_view animation, Callable<void()> onComplete);

    void OnEnter() override;
    void OnExit() override { SetBasicSettings(m_colors); }  // restores the colours: a lost battle is shown in grey
    bool OnClick(const Ray& ray, unsigned layers) override;
    bool OnPress(bool isPressed, const Ray& ray, unsigned layers) override;
    void OnDrag(bool isMultiTouch, Vec2 pixels) override;
    void OnDragEnd(bool isMultiTouch) override;
    void OnScroll(float delta) override;
    void StartZoom(float fromZoom) override;
    void UpdateZoom(float zoom) override;

    void awake() override;

private:
    void SetCamera(const CamData& data);
    Routine PlayBossAppear(std::string animation, Callable<void()> onComplete);

    int m_index = 0;
    unsigned m_outlines = 0;  // a bit for each reason
    bool m_ignoresZoom = false;
    PostProfile::Basic m_colors;
};
bool readSetting(CamComponent_Battle::CamData& camera, std::string_view text);  // {"_targetDistance": 50, …}

// A component of a battle's map: how its parts are seen.
class BattleCameras final : public Component {
public:
    Setting<std::vector<CamComponent_Battle::CamData>> Camera{"Camera"};
    Setting<float> StageStartToZoom_ForSmallScale{"_StageStartToZoom_ForSmallScale"};
    Setting<Vec3> CamOffsetPos{"CamOffsetPos", {0, 0, 0}};
};

}  // namespace game
