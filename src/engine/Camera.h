// Looks at the scene from its object's position, and converts between points of the screen and of the world.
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
        c.info.readable.push_back({"cullingMask", &Camera::ReadLayers});  // names of layers: "UI, UICAM_System"
        c.reads<&Camera::fieldOfView>("fieldOfView").reads<&Camera::farPlane>("farPlane");
        c.reads<&Camera::orthographic>("orthographic").reads<&Camera::orthographicSize>("orthographicSize");
    }
    float depth = 0;  // cameras draw in this order
    unsigned cullingMask = ~0u;
    ClearMode clearMode = ClearMode::Skybox;
    Color background{0, 0, 0, 1};
    float fieldOfView = 60;  // vertical, in degrees
    bool orthographic = false;
    float orthographicSize = 5;  // half the height of the picture
    float nearPlane = 0.3f;
    float farPlane = 1000;
    Rect viewport{0, 0, 1, 1};  // the part of the screen that it draws to
    Ref<Texture> target;        // drawn to instead of the screen

    Ray screenPointToRay(Vec2 pixel) const;
    Vec3 worldToScreen(Vec3 point) const;  // pixels from the bottom left; z is the distance ahead
    Vec3 screenToWorld(Vec3 pixel) const;
    Vec3 worldToViewport(Vec3 point) const;  // x and y are 0 to 1 inside the picture
    bool sees(Vec3 point) const;
    static Camera* main();  // the active camera called "Main Camera", else the one with the lowest depth

    void onEnable() override;
    void onDisable() override;

private:
    static bool ReadLayers(Component& camera, std::string_view names);
};

std::vector<Camera*> activeCameras();  // sorted by depth

// The resolution at which the game is drawn, in pixels.
Vec2 screenSize();
void setScreenSize(Vec2 pixels);

}  // namespace engine
