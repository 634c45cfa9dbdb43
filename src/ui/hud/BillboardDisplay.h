// The base of plates, gauges and menus that float over an object of the world. They open through WorldGUIManager.
// So far it knows its object; following that, and turning to the camera, comes with the world.
#pragma once
#include "core/ObjID.h"
#include "ui/system/GUIDisplay.h"

namespace game {

class IWorldObjUI;

class BillboardDisplay : public GUIDisplay {
public:
    Setting<bool> alwaysCheckWorldPosition{"alwaysCheckWorldPosition", false};

    void OpenOver(IWorldObjUI& target, const Param& param);  // an open one stays where it is
    const ObjID& OwnerObjID() const { return m_ownerObjID; }
    Vec3 relativePosition() const { return m_relativePosition; }  // beside the object's own place
    float worldDistance() const { return m_worldDistance; }       // from the camera
    Vec2 viewportPosition() const { return m_viewportPosition; }  // 0, 0 is the middle of the screen, its edges at 0.5
    virtual void LookAtMyCamera();

    bool DisplayBlocker() const override { return false; }
    bool CutoffAnyKeyInput() const override { return false; }
    bool CutoffAnyTouchInput() const override { return false; }
    bool BackBlockerTextureFillCenter() const override { return false; }

protected:
    const std::type_info& GuiManagerType() const override;
    void AttachDisplayToParentOnPreBuild() override;
    void ProcessPostOnClose(bool forced) override;

    float m_worldDistance = 1;
    Vec2 m_viewportPosition{};
    Vec3 m_relativePosition{};

private:
    Ref<IWorldObjUI> m_worldObject;
    ObjID m_ownerObjID;
};

}  // namespace game
