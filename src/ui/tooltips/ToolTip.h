// Explains a reward, an item or a part of a window when the player touches it.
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
    bool directionForce = false;  // false: the tool tip lies towards the middle of the screen
    bool isCloseImmediately = false;
    float openTime = GUI_ToolTip::PARAM::DEFAULT_OPEN_TIME;
};
GUI_ToolTip* OpenToolTip(const std::string& title, const std::string& desc, const ToolTipPlace& place = {});
GUI_ToolTip* OpenHint(const std::string& text, const SceneObject& at, float seconds = 5);  // below it, without a title

// Explains a reward. If its table row asks for it, its list of contents opens instead, or a piece of equipment.
// `closed` is called when the list closes.
void OpenToolTip(const ObjID& reward, const ToolTipPlace& place = {}, std::function<void()> closed = {});
void OpenToolTip(const ObjID& reward, const SceneObject& at, ToolTipPlace place = {});
void OpenShopToolTip(const ObjID& reward, const SceneObject& at);
void OpenSimpleTooptlp(const ObjID& reward, const SceneObject& slot);  // above the slot; never opens a list
std::optional<tooltipData> GetItemNameAndDesc(const ObjID& reward);    // none: the content has no text

void CloseToolTip();
void DestoryToolTip();

}  // namespace game::Util
