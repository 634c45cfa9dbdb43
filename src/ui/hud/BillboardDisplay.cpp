#include "ui/hud/BillboardDisplay.h"

#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/WorldGUIManager.h"
#include "world/IWorldObjUI.h"

namespace game {

const std::type_info& BillboardDisplay::GuiManagerType() const {
    return typeid(WorldGUIManager);
}

void BillboardDisplay::AttachDisplayToParentOnPreBuild() {
    GUIDisplay::AttachDisplayToParentOnPreBuild();
    const GUIWorkspace* workspace = GuiScene() ? GuiScene()->Workspace() : nullptr;
    const bool inWorld = DisplaySetting() && !DisplaySetting()->m_attachToWorkspace;
    if (inWorld && workspace && workspace->WorldUIRootPanel()) {
        object().setParent(&workspace->WorldUIRootPanel()->object());
    }
}

void BillboardDisplay::OpenOver(IWorldObjUI& target, const Param& param) {
    if (!IsOpened()) {
        m_worldObject = target;
        m_ownerObjID = target.OID();
        target.RegisterHUD(InstanceID());
    }
    Open(param);
}
void BillboardDisplay::ProcessPostOnClose(bool forced) {
    GUIDisplay::ProcessPostOnClose(forced);
    if (m_worldObject) m_worldObject->UnregisterHUD(InstanceID());
    m_worldObject = nullptr;
    m_ownerObjID = {};
    m_viewportPosition = {};
    m_worldDistance = 0;
}

}  // namespace game
