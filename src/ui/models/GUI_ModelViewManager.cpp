/*
 * Finds the model for a hero, unit, missile or skin and puts it into a view that belongs to one
 * window and index. LoadFromQDT reads the placement from a table and hands it to Load, which gets
 * the asset from GetModelAssetData and then makes a view or takes the one that is there. The views
 * are kept in s_views, which Find, ShowAll, Reset and CheckLoadedModelView go through. A view
 * leaves the list when its window closes, on Reset, or, if it was destroyed otherwise, when the
 * next new view is added.
 */
#include "ui/models/GUI_ModelViewManager.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/loading/QdtManager.h"
#include "data/settings/GamePath.h"
#include "data/tables/CLIENT_MODELVIEW_TRANSFORM_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "ui/system/GUIScene.h"
#include "world/field/FieldKinds.h"

namespace game {
using GamePath::eAssetType;

// An entry can be empty, as DestroyModelView destroys a view without taking it out of the list.
// Test an entry before using it.
static std::vector<Ref<GUI_ModelView>> s_views;

// The model for each content

static std::string SkinAsset(const COMMON_CUSTOMIZING_INFO::tagTABLE& skin) {
    // A row's own asset name is enough for other skins. The default isle skin looks like the
    // player's base, so its asset depends on the level of the castle, or on level 1 while there is
    // no castle.
    if (skin.KIND != COMMON_CUSTOMIZING_INFO::DEFAULT_ISLE_SKIN_KIND) return std::string(skin.AssetName);
    const auto castle = User::BuildingContainer().Castle();
    return BaseCampAsset(castle ? castle->BuildingLevel : 1, static_cast<int>(skin.KIND));
}
// An unknown unit gives an empty name, which Load for an ObjID turns into an error in the log and
// a null view.
static std::string UnitAsset(const ObjID& unit) {
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    return row ? std::string(row->GetAssetName()) : "";
}

// The category picks the frame and the kind of asset, and the tables give the name. If a row is
// missing, root and group may still be filled, so callers have to test the name to learn whether
// there is a model.
ModelAsset GUI_ModelViewManager::GetModelAssetData(const ObjID& content) {
    const auto kind = static_cast<std::int64_t>(content.KIND());
    const auto asset = [](const char* root, eAssetType type, std::string name) {
        return ModelAsset{root, std::string(GamePath::GetPathOrAssetBundleName(type, name)), name};
    };
    switch (content.Category()) {
        case EnumCategory::Customizing: {
            const auto* const skin = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind);
            if (skin && skin->CustomizingType == EnumCustomizingType::IsleSkin) {
                return asset("GUI_ModelView_IsleSkin", eAssetType::FIELD, SkinAsset(*skin));
            }
            if (skin && skin->CustomizingType == EnumCustomizingType::TroopSkin) {
                // The row only tells that this is a troop skin. The model is the same one for each
                // of them.
                return asset("GUI_ModelView_TroopSkin", eAssetType::FIELD_SKIN, "TroopSkin_ModelController_000");
            }
            return {};
        }
        case EnumCategory::Missile: {
            const auto* const missile = COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE(kind);
            return asset("GUI_ModelView_Missile", eAssetType::UNIT_TERRITORY,
                         missile ? std::string(missile->AssetName) : "");
        }
        case EnumCategory::Hero: {
            const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
            return asset("GUI_ModelView_Hero", eAssetType::UNIT_HQ, hero ? std::string(hero->AssetName) : "");
        }
        // Soldiers, vehicles and aircraft are looked up alike and differ just in the frame around
        // them.
        case EnumCategory::Soldier:
            return asset("GUI_ModelView_Soldier", eAssetType::UNIT_HQ, UnitAsset(content));
        case EnumCategory::Vehicle:
            return asset("GUI_ModelView_Vehicle", eAssetType::UNIT_HQ, UnitAsset(content));
        case EnumCategory::Aircraft:
            return asset("GUI_ModelView_Aircraft", eAssetType::UNIT_HQ, UnitAsset(content));
        default:
            return {};
    }
}

// Views

GUI_ModelView* GUI_ModelViewManager::Find(const GUIDisplayBase& display, int index) {
    // The test for an empty entry has to come first, because the other two go through the pointer.
    const auto isIt = [&](const auto& view) { return view && view->Display() == &display && view->index == index; };
    const auto found = std::ranges::find_if(s_views, isIt);
    return found == s_views.end() ? nullptr : found->get();
}
GUI_ModelView* GUI_ModelViewManager::Load(GUIDisplayBase& display, const ModelAsset& asset,
                                          const GUI_ModelView::PARAM& param, const Place& place) {
    GUI_ModelView* view = Find(display, place.index);
    if (!view) {
        // Clears out entries of destroyed views before a new one is added, so that the list
        // doesn't grow with each view that was destroyed early.
        std::erase_if(s_views, [](const auto& each) { return !each; });
        view = &(new SceneObject("GUI_ModelView", GUIScene::Instance()->m_uiRootObject))->add<GUI_ModelView>();
        view->index = place.index;
        s_views.push_back(*view);
        // Added only where the view is made. A later Load for the same window and index takes the
        // view found above and must not add a second callback that would destroy it twice.
        display.onClosedOnceCallback.add({*view, [view](GUIDisplayBase&, bool) {
                                              // Removed at once, since the window may open again in this very frame.
                                              std::erase_if(s_views,
                                                            [&](const auto& each) { return each.get() == view; });
                                              destroy(view->object());
                                          }});
    }
    // Runs for a new view and for a found one, so a second call changes the model and placement of
    // the view that the window already has.
    view->Load(display, asset, param, place.layer);
    return view;
}
GUI_ModelView* GUI_ModelViewManager::Load(GUIDisplayBase& display, const ObjID& content,
                                          const GUI_ModelView::PARAM& param, const Place& place) {
    const ModelAsset asset = GetModelAssetData(content);
    // Without a model, nothing is made or changed: a view that this window already shows under the
    // index keeps its old model.
    if (!asset.name.empty()) return Load(display, asset, param, place);
    QDebug::LogError("Can't find kind [{0}]", content.KIND());
    return nullptr;
}

// A skin names the row that tells how its model is placed.
static std::int64_t KindInTransforms(const ObjID& content) {
    const auto kind = static_cast<std::int64_t>(content.KIND());
    if (content.Category() != EnumCategory::Customizing) return kind;
    const auto* const skin = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(kind);
    const auto* const row = skin ? CLIENT_MODELVIEW_TRANSFORM_INFO::Instance().GetTABLE(skin->ModelViewKIND) : nullptr;
    // If the skin or the row it names is missing, the search goes on with the skin's own kind.
    return row ? static_cast<std::int64_t>(row->UnitKind) : kind;
}
GUI_ModelView* GUI_ModelViewManager::LoadFromQDT(GUIDisplayBase& display, const ObjID& content, const Place& place) {
    const auto rows = CLIENT_MODELVIEW_TRANSFORM_INFO::Instance().GetCollectTABLE(
        display.ObjectID(), content.Category(), KindInTransforms(content));
    // No row for this window and content: a fixed placement is used. Fields not named here keep
    // the defaults of PARAM, such as zoom limits of 1.5 and 25, no light prefab and a qdtKind of
    // 0.
    if (rows.empty()) {
        return Load(display, content,
                    {.modelPosition = {-230, -1150, 1000},
                     .modelScale = Vec3(800),
                     .modelRotation = fromEuler({0, -180, 0}),
                     .touchEnable = true,
                     .touchAreaSize = {300, 300, 1},
                     .touchAreaPosition = {-190, 25, 1}},
                    place);
    }
    // If several rows match, the first one counts.
    const auto& row = *rows.begin();
    return Load(display, content,
                {.modelPosition = row.Position,
                 .modelScale = row.Scale,
                 .modelRotation = fromEuler(row.Rotation),
                 .touchEnable = row.touchEnable != 0,
                 .touchAreaSize = Vec3(row.touchAreaSize, 0),
                 .touchAreaPosition = Vec3(row.touchAreaPosition, 0),
                 .lightSettingPrefabName = std::string(row.LightPrefab),
                 .zoomMax = row.ZoomMax,
                 .zoomMin = row.ZoomMin,
                 .qdtKind = row.KIND},
                place);
}
// The row gives just the category and the kind. The placement is then searched anew for this
// window, so it can come from another row or from the fixed values. An unknown row gives null
// without an entry in the log.
GUI_ModelView* GUI_ModelViewManager::LoadFromQDT(GUIDisplayBase& display, std::int64_t row, const Place& place) {
    const auto* const found = CLIENT_MODELVIEW_TRANSFORM_INFO::Instance().GetTABLE(row);
    return found ? LoadFromQDT(display, ObjID(found->Category, found->UnitKind), place) : nullptr;
}

// Leaves the entry in s_views, where the tests for empty entries pass over it.
void GUI_ModelViewManager::DestroyModelView(const GUIDisplayBase& display, int index) {
    if (GUI_ModelView* const view = Find(display, index)) destroyNow(view->object());
}
// Reaches the views that exist now. One that is made while the others are hidden starts out not
// hidden.
void GUI_ModelViewManager::ShowAll(bool show) {
    for (const auto& view : s_views) {
        if (view) view->SetHidden(!show);
    }
}
void GUI_ModelViewManager::Reset() {
    // The list is emptied before the first view is destroyed, so the loop runs over its own copy
    // and Find no longer returns a view that is about to go.
    for (const auto& view : std::exchange(s_views, {})) {
        if (view) destroy(view->object());
    }
}
// Hidden views count too, since what matters is that a view exists.
bool GUI_ModelViewManager::CheckLoadedModelView() {
    return std::ranges::any_of(s_views, [](const auto& view) { return static_cast<bool>(view); });
}

}  // namespace game
