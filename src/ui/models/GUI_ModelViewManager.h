// Manages the models that windows show. A window may have several of them, told apart by an index.
#pragma once
#include <map>

#include "core/ObjID.h"
#include "ui/models/GUI_ModelView.h"

namespace game::GUI_ModelViewManager {

struct Place {
    int index = 0;
    std::string_view layer = GUI_ModelView::kWindows;
};

// Calls for the same window and index return the same view. Null, and an error in the log, if there is no model.
GUI_ModelView* Load(GUIDisplayBase& display, const ModelAsset& asset, const GUI_ModelView::PARAM& param,
                    const Place& place = {});
GUI_ModelView* Load(GUIDisplayBase& display, const ObjID& content, const GUI_ModelView::PARAM& param,
                    const Place& place = {});
// Place the model as CLIENT_MODELVIEW_TRANSFORM_INFO says for this window.
GUI_ModelView* LoadFromQDT(GUIDisplayBase& display, const ObjID& content, const Place& place = {});
GUI_ModelView* LoadFromQDT(GUIDisplayBase& display, std::int64_t row, const Place& place = {});
ModelAsset GetModelAssetData(const ObjID& content);  // the name is empty if there is no model

GUI_ModelView* Find(const GUIDisplayBase& display, int index = 0);
void DestroyModelView(const GUIDisplayBase& display, int index = 0);
void ShowAll(bool show);  // true: each view is shown again if its window wants it
void Reset();             // destroys all views
bool CheckLoadedModelView();

// Where cameras stand now and stood at first, for windows that come back there. The key is the view's `controlDataID`.
struct CameraControl {
    Vec3 position{0, 0, 0};
    Quat rotation{1, 0, 0, 0};
    float orthographicSize = 1;
};
inline std::map<std::uint64_t, CameraControl> CameraControlData, CameraControlDefaultData;

}  // namespace game::GUI_ModelViewManager
