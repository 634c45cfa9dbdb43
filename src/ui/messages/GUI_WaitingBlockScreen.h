// The class of all block screens (see core/BlockScreen.h). Those for loading a stage also show a picture and a tip.
#pragma once
#include <set>

#include "ui/system/WindowDisplay.h"

namespace game {

class GUIWorkspace;

class GUI_WaitingBlockScreen final : public WindowDisplay {
public:
    Link<TextureWidget> _loadingScreen{"_loadingScreen"};
    Link<Label> _loadingTitle{"_loadingTitle"}, _loadingTip{"_loadingTip"};

    void Block(std::string_view blockedID) { m_BlockedIDs.emplace(blockedID); }
    void Release(std::string_view blockedID);
    const std::set<std::string, std::less<>>& BlockedIDs() const { return m_BlockedIDs; }
    void RefreshLoadingInfos();

    int DisplayLayerID() const override { return SystemGUIManager::Loading; }
    bool DisplayBlocker() const override { return true; }
    bool CutoffAnyKeyInput() const override { return true; }
    bool CutoffAnyTouchInput() const override { return true; }

protected:
    const std::type_info& GuiManagerType() const override { return typeid(SystemGUIManager); }
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    void OnTerminated() override;

private:
    GUIWorkspace* Workspace() const;
    void RefreshToolTipInfos();
    void RefreshTextureInfos();

    std::set<std::string, std::less<>> m_BlockedIDs;  // names of those who need the screen
};

}  // namespace game
