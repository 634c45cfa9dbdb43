// What many windows open in the same way: lists of what a package holds, guides to the shop, the mark that says "here".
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

// Empty titles are those of the package itself. `CloseCB` runs once the list has closed.
void OpenPackageItemList(const ObjID& rewardID, const std::string& Title = {}, const std::string& SubTitle = {},
                         std::function<void()> CloseCB = {});
void OpenPackage_GetLucky(EnumCategory Category, std::uint64_t Kind, int count);  // of equipment: its level
void OpenRewardPopup(std::vector<ObjID> RewardList, const std::string& Title, const std::string& SubTitle = {},
                     std::function<void()> CloseCB = {});

// At most one on a widget, which must hold nothing else that is animated.
void OpenSelectNudge(engine::SceneObject* widget);
void CloseSelectNudge(engine::SceneObject* widget);

// A character that leads to what helps here. The larger one knows four windows; in all others nothing opens.
struct ProductGuide {
    std::vector<GUIDisplayBase*> closeDisplays;  // when the player follows it
    std::vector<ObjID> objIDs;                   // only for these; empty: for anything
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
std::string GetItemPointCout(std::uint64_t contentID);  // what using it gives
std::string_view GetResourceSpriteName(EnumResourcePoint ePoint);

}  // namespace GUI_Utility
}  // namespace game
