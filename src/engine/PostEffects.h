// What is done to a camera's finished picture. Nothing is drawn: the values are kept as the game sets them.
#pragma once
#include <string>

#include "engine/SceneObject.h"

namespace engine {

struct PostProfile {
    struct DepthOfField {
        bool on = false;
        float focusDistance = 10, aperture = 5, focalLength = 50;
    } depthOfField;
    struct Lookup {  // colours by a table in a texture
        bool on = false;
        std::string texture;
        float contribution = 1;
    } lookup;
    struct Bloom {
        bool on = false;
        float intensity = 0.5f, threshold = 1, softKnee = 0.5f, radius = 4;
    } bloom;
    struct MotionBlur {
        bool on = false;
        float shutterAngle = 270;
        int sampleCount = 10;
        float frameBlending = 0;
    } motionBlur;
    struct VideoScreen {  // as a monitor shows it, with lines
        bool on = false;
        bool infrared = false;
        std::string frameTexture;
        float distortion = 0;
        Color color;
        float lineWidth = 1, hardness = 1, speed = 1;
    };
    struct Tones {
        float blackIn = 0, whiteIn = 1, blackOut = 0, whiteOut = 1, whiteLevel = 1, whiteClip = 1;
    };
    struct Basic {
        float postExposure = 0, temperature = 0, tint = 0, hueShift = 0, saturation = 1, contrast = 1;
        bool operator==(const Basic&) const = default;
    };
    struct ColorGrading {
        bool forceDisable = false;
        VideoScreen videoScreen;
        Tones tones;
        Basic basic;
        Vec3 red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};  // how much of each goes into a channel
    } colorGrading;
    bool chromaticAberration = false;
};

// On a camera. A template with one serves as the profile that others copy.
class PostEffects : public Component {
public:
    static void describe(Class<PostEffects>& c) { c.copiesWhole(); }
    PostProfile profile;
};

// On a camera it draws outlines, on what is drawn it asks for one; while it is enabled.
class Outline : public Component {
public:
    static void describe(Class<Outline>& c) { c.copiesWhole(); }
    Color color;
    float width = 1;
};

}  // namespace engine
