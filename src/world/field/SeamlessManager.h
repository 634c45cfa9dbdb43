// From how far away the player looks at the field map, and what he sees from there: near by models, farther away icons
// of fewer and fewer things. It follows the field's view by itself. Whoever shows something else from another show
// level hears of it:
//     SeamlessManager::ShowLevelChanged.add({this, &GUI_MainBottomMenuBar::OnShowLevel});
#pragma once
#include <array>
#include <span>

#include "core/EnumsFwd.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "data/tables/CLIENT_SEAMLESS_HUD_INFO.h"
#include "engine/Callable.h"
#include "engine/Math.h"

namespace game {
struct FieldObjectData;

struct ZoomParam {
    float Zoom = 0;
    int oldObjShowLV = -1, curObjShowLV = -1;
};

struct ZoomSpeedData {
    float RangeLimit = 0;  // the zoom up to which it holds; none with 0
    float Speed = 1;
};
struct ScaleData {  // how large icons are where each show level but the first begins, and at the end of the last
    EnumCategory Category;
    std::array<float, 4> Scales{1, 1, 1, 1};
};

class SeamlessManager {
public:
    static constexpr float ZoomMin = 20, ZoomMax = 600;  // of the field's view
    static constexpr float ZoomNear = 27.5f;             // where it begins, and where the player looks at one thing

    static inline engine::Event<void(const ZoomParam&)> ShowLevelChanged;
    static void RefreshLOD(float zoom);

    static int ObjectShowLevel();  // 0 is the nearest
    static EnumLODType LODType();  // in how much detail the server tells
    static EnumLODViewType LODViewType();
    static bool ShowsModels() { return ObjectShowLevel() == 0; }
    static float GetHudScale();                // how large plates over icons are
    static float GetRatioByZoom(float zoom);   // 0 nearest, 1 farthest
    static float GetCloudRatio(float zoom);    // how many clouds lie between the view and the models
    static float ObjectShowOffset();           // how many cells a moving view looks ahead
    static CellRect AroundOf(FieldCell cell);  // what may be shown while the view stands there

    // Both can be tuned while the game runs (GUI_SeamlessZoomPopup).
    static inline std::array<ZoomSpeedData, 4> ZoomSpeeds;
    static float GetZoomSpeedData(float zoom);
    static std::span<ScaleData, 8> Scale_Data();
    static float GetScale(const ObjID& id, float zoom);

    // From so far away such a thing is shown at all; by an icon, and with a plate over that.
    static bool IsSetWOController(int showLevel, EnumCategory category);
    static CLIENT_SEAMLESS_HUD_INFO::ShownHud CheckHUDSet(const ObjID& id);
    static CLIENT_SEAMLESS_HUD_INFO::ShownHud CheckHUDSet(const FieldObjectData& object);

    // What the player wants to see of his guild among the icons.
    struct ActiveIcon {
        bool bGuild_Alliance = true, bGuild_Tower = true;
    };
    static const ActiveIcon& ActiveIcons();
    static void SetActiveIcons(ActiveIcon icons);
    static inline engine::Event<void()> ActiveIconsChanged;

    static engine::Vec3 CameraFocus(const ObjID& id, engine::Vec3 place);  // where the view looks at an object there
};

}  // namespace game
