// Looks at the scene from its object's place: turns screen points into rays and places into screen points.
#pragma once
#include "engine/SceneObject.h"

namespace engine {

class Texture;
enum class ClearMode { Skybox, Color, Depth, Nothing };

class Camera : public Component {
public:
    static void describe(Class<Camera>& c) {
        c.copiesWhole();
        c.reads<&Camera::depth>("depth").reads<&Camera::clearMode>("clearMode");
        c.info.readable.push_back({"cullingMask", &Camera::ReadLayers});  // "UI, UICAM_System"
        c.reads<&Camera::fieldOfView>("fieldOfView").reads<&Camera::farPlane>("farPlane");
        c.reads<&Camera::orthographic>("orthographic").reads<&Camera::orthographicSize>("orthographicSize");
    }
    float depth = 0;  // cameras draw in this order
    unsigned cullingMask = ~0u;
    ClearMode clearMode = ClearMode::Skybox;
    Color background{0, 0, 0, 1};
    float fieldOfView = 60;  // degrees from bottom to top
    bool orthographic = false;
    float orthographicSize = 5;  // half the height
    float nearPlane = 0.3f;
    float farPlane = 1000;
    Rect viewport{0, 0, 1, 1};  // part of the screen
    Ref<Texture> target;        // that it draws into instead of the screen

    Ray screenPointToRay(Vec2 pixel) const;
    Vec3 worldToScreen(Vec3 point) const;  // pixels from the bottom left; z is the distance ahead
    Vec3 screenToWorld(Vec3 pixel) const;
    Vec3 worldToViewport(Vec3 point) const;  // 0 to 1 where it is seen
    bool sees(Vec3 point) const;
    static Camera* main();  // the first active one whose object is called "Main Camera", else the lowest

    void onEnable() override;
    void onDisable() override;

private:
    static bool ReadLayers(Component& camera, std::string_view names);
};

std::vector<Camera*> activeCameras();  // by depth

// The part of the screen that is drawn to, in pixels.
Vec2 screenSize();
void setScreenSize(Vec2 pixels);

}  // namespace engine
