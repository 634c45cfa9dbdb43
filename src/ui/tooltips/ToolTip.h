// Says what a reward, an item or a thing of a window is when the player touches it.
//     Util::OpenToolTip(reward, slot->object());
//     Util::OpenToolTip(Util::Text("…_TITLE"), Util::Text("…_DESC"), {.position = place});
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "core/ObjID.h"
#include "core/content/tooltipData.h"
#include "ui/tooltips/GUI_ToolTip.h"

namespace game::Util {

using TIP_DIRECTION = GUI_ToolTip::TIP_DIRECTION;

struct ToolTipPlace {
    Vec2 position{}, positionOffset{};
    TIP_DIRECTION direction = TIP_DIRECTION::NORMAL;
    bool directionForce = false;  // else it lies towards the middle of the screen
    bool isCloseImmediately = false;
    float openTime = GUI_ToolTip::PARAM::DEFAULT_OPEN_TIME;
};
GUI_ToolTip* OpenToolTip(const std::string& title, const std::string& desc, const ToolTipPlace& place = {});
GUI_ToolTip* OpenHint(const std::string& text, const SceneObject& at, float seconds = 5);  // below it, without a title

// A reward that stands for several things opens their list, and equipment its own window. `closed` is told of the list.
void OpenToolTip(const ObjID& reward, const ToolTipPlace& place = {}, std::function<void()> closed = {});
void OpenToolTip(const ObjID& reward, const SceneObject& at, ToolTipPlace place = {});
void OpenShopToolTip(const ObjID& reward, const SceneObject& at);
void OpenSimpleTooptlp(const ObjID& reward, const SceneObject& slot);  // above it, and always a text
std::optional<tooltipData> GetItemNameAndDesc(const ObjID& reward);    // none for what has no text

void CloseToolTip();
void DestoryToolTip();

}  // namespace game::Util
