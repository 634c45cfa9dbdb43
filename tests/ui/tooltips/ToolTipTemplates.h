// Lets tooltips open in tests that write their own tables and so have no template files.
//     AddToolTips(*scene);
//     …
//     EXPECT_TRUE(GUI_ToolTip::IsOpen());
#pragma once
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_ToolTip.h"

namespace game {

inline void AddToolTips(GUIScene& scene) {
    for (int side = 0;; ++side) {
        const auto name = GUI_ToolTip::GetToolTipPrefabName(static_cast<GUI_ToolTip::TIP_DIRECTION>(side));
        if (name.empty()) return;
        scene.RegisterDisplayPrefabPath(name, "GUI_ToolTip");
    }
}

}  // namespace game
