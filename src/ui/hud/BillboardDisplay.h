// The base class of plates, gauges and menus that float over an object of the world.
#pragma once
#include "core/Enums.h"
#include "core/ObjID.h"
#include "engine/CameraView.h"
#include "ui/system/GUIDisplay.h"

namespace game {

class IWorldObjUI;
struct WorldUIScale;

class BillboardDisplay : public GUIDisplay {
public:
    enum MakesWay : unsigned { ForMenu = 1, ForMenuAtHome = 2, ForSniperView = 4, ForAllianceScreen = 8 };
    explicit BillboardDisplay(eHUDMirroredTransform attachPosition = eHUDMirroredTransform::NamePlate,
                              unsigned makesWay = 0)
        : m_attachPosition(attachPosition), m_makesWay(makesWay) {}

    Setting<bool> alwaysCheckWorldPosition{"alwaysCheckWorldPosition", true};

    void OpenOver(IWorldObjUI& target, const Param& param);  // an open plate stays over its object
    void Follow(const std::optional<CameraView>& view);      // each frame before OnLoop, with the world camera's view
    IWorldObjUI* WorldObject() const;
    const ObjID& OwnerObjID() const { return m_ownerObjID; }
    Vec3 relativePosition() const { return m_relativePosition; }  // offset from the object's own place
    float worldDistance() const { return m_worldDistance; }       // from the camera
    Vec2 viewportPosition() const { return m_viewportPosition; }  // 0, 0 is the middle of the screen, its edges at 0.5
    void LookAtMyCamera(const CameraView& view) { LookAtMyCamera(view, object().position()); }

    bool DisplayBlocker() const override { return false; }
    bool CutoffAnyKeyInput() const override { return false; }
    bool CutoffAnyTouchInput() const override { return false; }
    bool BackBlockerTextureFillCenter() const override { return false; }

protected:
    const std::type_info& GuiManagerType() const override;
    void AttachDisplayToParentOnPreBuild() override;
    void ProcessPreOnBuild() override { m_builtScale = object().localScale; }
    void ProcessPostOnOpen() override;
    void ProcessPostOnClose(bool forced) override;
    bool IsVisibleCondition() const override;
    virtual Vec3 Spot() const;  // where it floats
    virtual float ScaleAt(const WorldUIScale& zoom) const;

    // The scale of a plate that grows as the field map is zoomed out; `speed` says how fast.
    static float FieldScale(float nearest, float farthest, float speed = 1);
    float LeveledScale(const WorldUIScale& zoom) const;  // in the home base, nearer plates are smaller

    void GiveOrder(eWorldObjectOrder order) const;                       // to the plate's object
    static void LogTouch(const ObjID& object, eWorldObjectOrder order);  // for the server's statistics

    float m_worldDistance = 1;
    Vec2 m_viewportPosition{};
    Vec3 m_relativePosition{}, m_relativeScaleFactor{1, 1, 1}, m_builtScale{1, 1, 1};

private:
    void LookAtMyCamera(const CameraView& view, Vec3 place);

    Ref<IWorldObjUI> m_worldObject;
    ObjID m_ownerObjID;
    eHUDMirroredTransform m_attachPosition;
    unsigned m_makesWay;
    bool m_visible = true;
};

}  // namespace game
