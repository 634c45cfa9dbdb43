// The base class of the developers' windows. They lie above all others, and in a live build none of them opens.
#pragma once
#include "core/Enums.h"
#include "platform/servers/S3URL.h"
#include "ui/system/PopupDisplay.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class DebugWindow : public WindowDisplay {
public:
    // Code that offers a developers' tool checks this first.
    static inline bool isTestBuild = S3URL::GetClientServer() <= EnumAuthServerType::QA;

    int DisplayLayerID() const override { return SystemGUIManager::Debug; }

protected:
    const std::type_info& GuiManagerType() const override { return typeid(SystemGUIManager); }
    void ProcessPreOnOpen() override {
        if (!isTestBuild) return Close();
        WindowDisplay::ProcessPreOnOpen();
    }
};

// The base class of developers' popups that lie among the game's own popups.
class DebugPopup : public PopupDisplay {
protected:
    void ProcessPreOnOpen() override {
        if (!DebugWindow::isTestBuild) return Close();
        PopupDisplay::ProcessPreOnOpen();
    }
};

}  // namespace game
