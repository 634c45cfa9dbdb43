// The base of developers' windows: they lie above all others, and in a live build none of them opens.
#pragma once
#include "core/Enums.h"
#include "platform/servers/S3URL.h"
#include "ui/system/PopupDisplay.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class DebugWindow : public WindowDisplay {
public:
    // Also of the ways to them: whoever opens a developer's tool asks this first.
    static inline bool isTestBuild = S3URL::GetClientServer() <= EnumAuthServerType::QA;

    int DisplayLayerID() const override { return SystemGUIManager::Debug; }

protected:
    const std::type_info& GuiManagerType() const override { return typeid(SystemGUIManager); }
    void ProcessPreOnOpen() override {
        if (!isTestBuild) return Close();
        WindowDisplay::ProcessPreOnOpen();
    }
};

// Those that lie among the game's own popups.
class DebugPopup : public PopupDisplay {
protected:
    void ProcessPreOnOpen() override {
        if (!DebugWindow::isTestBuild) return Close();
        PopupDisplay::ProcessPreOnOpen();
    }
};

}  // namespace game
