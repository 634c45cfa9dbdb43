// Opens what many windows share: lists of a package's contents, guides to the shop, the mark that says "here".
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace engine {
class SceneObject;
}

namespace game {

class GUIDisplayBase;

namespace GUI_Utility {

// Empty titles are replaced by those of the package. `CloseCB` runs once the list has closed.
void OpenPackageItemList(const ObjID& rewardID, const std::string& Title = {}, const std::string& SubTitle = {},
                         std::function<void()> CloseCB = {});
void OpenPackage_GetLucky(EnumCategory Category, std::uint64_t Kind, int count);  // count: for equipment, the level
void OpenRewardPopup(std::vector<ObjID> RewardList, const std::string& Title, const std::string& SubTitle = {},
                     std::function<void()> CloseCB = {});

// A widget has at most one such mark, and must contain nothing else that is animated.
void OpenSelectNudge(engine::SceneObject* widget);
void CloseSelectNudge(engine::SceneObject* widget);

// A character that leads to a product that helps here. The large one opens in four windows only.
struct ProductGuide {
    std::vector<GUIDisplayBase*> closeDisplays;  // closed when the player follows the guide
    std::vector<ObjID> objIDs;                   // contents that the guide's conditions must name; empty: any guide
    engine::Vec3 scale{1, 1, 1};
    bool forceDepthUpdate = false;
};
void OpenProductGuideToolTip(GUIDisplayBase& parentDisplay, engine::SceneObject* parent, const ProductGuide& guide);
void CloseProductGuideToolTip();
void OpenMiniProductGuideToolTip(int Category, engine::SceneObject* parent, engine::Vec3 scale,
                                 const std::vector<ObjID>& objIDs, bool UseRate);
void OpenMiniProductGuideToolTip(bool IsRate);  // on the main screen

// Texts and pictures of a content; empty for what has none.
std::string GetItemName(std::uint64_t contentID);
std::string GetItemNameDesc(std::uint64_t contentID);
std::string_view GetItemSpriteName(std::uint64_t contentID);
std::string GetItemPointCout(std::uint64_t contentID);  // the amount that using it gives
std::string_view GetResourceSpriteName(EnumResourcePoint ePoint);

}  // namespace GUI_Utility
}  // namespace game
