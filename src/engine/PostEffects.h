// Effects on a camera's finished picture. Nothing is drawn: the values are only kept as the game sets them.
#pragma once
#include <string>

#include "engine/SceneObject.h"

namespace engine {

struct PostProfile {
    struct DepthOfField {
        bool on = false;
        float focusDistance = 10, aperture = 5, focalLength = 50;
    } depthOfField;
    struct Lookup {  // replaces colours by a table in a texture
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
    struct VideoScreen {  // makes the picture look like a monitor's, with lines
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
        Vec3 red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};  // what each channel gets of red, green and blue
    } colorGrading;
    bool chromaticAberration = false;
};

// A component for a camera. A template with one serves as a profile that others copy.
class PostEffects : public Component {
public:
    static void describe(Class<PostEffects>& c) { c.copiesWhole(); }
    PostProfile profile;
};

// On a camera it draws outlines, on an object it asks for one; both only while it is enabled.
class Outline : public Component {
public:
    static void describe(Class<Outline>& c) { c.copiesWhole(); }
    Color color;
    float width = 1;
};

}  // namespace engine
