// The models that windows show. Each window may have several, told apart by an index.
#pragma once
#include <map>

#include "core/ObjID.h"
#include "ui/models/GUI_ModelView.h"

namespace game::GUI_ModelViewManager {

struct Place {
    int index = 0;
    std::string_view layer = GUI_ModelView::kWindows;
};

// The same view again for the same window and index. Null, and a line in the log, for what has no model.
GUI_ModelView* Load(GUIDisplayBase& display, const ModelAsset& asset, const GUI_ModelView::PARAM& param,
                    const Place& place = {});
GUI_ModelView* Load(GUIDisplayBase& display, const ObjID& content, const GUI_ModelView::PARAM& param,
                    const Place& place = {});
// Placed as CLIENT_MODELVIEW_TRANSFORM_INFO says for this window.
GUI_ModelView* LoadFromQDT(GUIDisplayBase& display, const ObjID& content, const Place& place = {});
GUI_ModelView* LoadFromQDT(GUIDisplayBase& display, std::int64_t row, const Place& place = {});
ModelAsset GetModelAssetData(const ObjID& content);  // without a name when there is none

GUI_ModelView* Find(const GUIDisplayBase& display, int index = 0);
void DestroyModelView(const GUIDisplayBase& display, int index = 0);
void ShowAll(bool show);  // each as its window wants it, once they are shown again
void Reset();             // ends all
bool CheckLoadedModelView();

// Where cameras stand, and where they stood at first, for windows that come back to it. A view names its own by
// `controlDataID`.
struct CameraControl {
    Vec3 position{0, 0, 0};
    Quat rotation{1, 0, 0, 0};
    float orthographicSize = 1;
};
inline std::map<std::uint64_t, CameraControl> CameraControlData, CameraControlDefaultData;

}  // namespace game::GUI_ModelViewManager
