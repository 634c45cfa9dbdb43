// Knows from how far away the player looks at the field map, and what is shown at that distance: models near by,
// farther away icons of fewer and fewer objects. It follows the field's view by itself. Code that shows something else
// at another show level listens to its event:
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
    float RangeLimit = 0;  // the speed holds up to this zoom; 0: the entry isn't used
    float Speed = 1;
};
struct ScaleData {  // size of icons at the start of each show level but the first, and at the end of the last
    EnumCategory Category;
    std::array<float, 4> Scales{1, 1, 1, 1};
};

class SeamlessManager {
public:
    static constexpr float ZoomMin = 20, ZoomMax = 600;  // of the field's view
    static constexpr float ZoomNear = 27.5f;             // at the start, and when the player looks at one object

    static inline engine::Event<void(const ZoomParam&)> ShowLevelChanged;
    static void RefreshLOD(float zoom);

    static int ObjectShowLevel();  // 0 is the nearest
    static EnumLODType LODType();  // how much detail the server sends
    static EnumLODViewType LODViewType();
    static bool ShowsModels() { return ObjectShowLevel() == 0; }
    static float GetHudScale();                // how large plates over icons are
    static float GetRatioByZoom(float zoom);   // 0 nearest, 1 farthest
    static float GetCloudRatio(float zoom);    // how many clouds lie between the view and the models
    static float ObjectShowOffset();           // how many cells a moving view looks ahead
    static CellRect AroundOf(FieldCell cell);  // the cells that may be shown while the view is there

    // Zoom speeds and icon sizes. Both can be tuned while the game runs (GUI_SeamlessZoomPopup).
    static inline std::array<ZoomSpeedData, 4> ZoomSpeeds;
    static float GetZoomSpeedData(float zoom);
    static std::span<ScaleData, 8> Scale_Data();
    static float GetScale(const ObjID& id, float zoom);

    // Whether an object is shown at all from that far away; and whether by an icon, and with a plate over the icon.
    static bool IsSetWOController(int showLevel, EnumCategory category);
    static CLIENT_SEAMLESS_HUD_INFO::ShownHud CheckHUDSet(const ObjID& id);
    static CLIENT_SEAMLESS_HUD_INFO::ShownHud CheckHUDSet(const FieldObjectData& object);

    // Which icons of the player's guild the player wants to see.
    struct ActiveIcon {
        bool bGuild_Alliance = true, bGuild_Tower = true;
    };
    static const ActiveIcon& ActiveIcons();
    static void SetActiveIcons(ActiveIcon icons);
    static inline engine::Event<void()> ActiveIconsChanged;

    static engine::Vec3 CameraFocus(const ObjID& id, engine::Vec3 place);  // where the camera looks to show an object
};

}  // namespace game
