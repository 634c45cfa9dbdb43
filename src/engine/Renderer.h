// Renderers, materials and lights. Nothing is drawn: they only keep the values that a shader would get.
#pragma once
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "engine/SceneObject.h"

namespace engine {

using Vec4 = glm::vec4;
// Values by their names in the shader. A text is the name of a texture; a keyword is 1 while it is on, else 0.
using ShaderValues = std::map<std::string, std::variant<int, float, Vec4, std::string>, std::less<>>;

struct Material {
    std::string name, shader;
    int renderQueue = 3000;
    ShaderValues values;
};

class Renderer : public Component {
public:
    static void describe(Class<Renderer>& c) { c.copiesWhole(); }
    std::vector<Material> materials;  // not shared: a change affects only this renderer
    ShaderValues properties;          // override those of the materials
    int sortingOrder = 0;
};

class LineRenderer : public Renderer {
public:
    static void describe(Class<LineRenderer>& c) { c.base<Renderer>().copiesWhole(); }
    std::vector<Vec3> points;
    Color startColor, endColor;
    float startWidth = 1, endWidth = 1;
};

// A flat figure that is animated by its bones.
class SkeletonAnimation : public Renderer {
public:
    static void describe(Class<SkeletonAnimation>& c) {
        c.base<Renderer>().copiesWhole();
        c.reads<&SkeletonAnimation::animationName>("animationName").reads<&SkeletonAnimation::loop>("loop");
    }
    std::string animationName;
    bool loop = true;
};

inline ShaderValues globalShaderValues;  // every shader reads them

enum class LightType { Spot, Directional, Point };

class Light : public Component {
public:
    static void describe(Class<Light>& c) {
        c.copiesWhole().reads<&Light::type>("type").reads<&Light::intensity>("intensity").reads<&Light::range>("range");
    }
    LightType type = LightType::Point;
    Color color;
    float intensity = 1;
    float range = 10;
    unsigned cullingMask = ~0u;  // the layers that it lights
};

// A component for a camera: whatever has the tag is drawn with this shader instead of its own.
class ReplacementShader : public Component {
public:
    std::string shader, tag;
};

class TextMesh : public Component {
public:
    static void describe(Class<TextMesh>& c) { c.copiesWhole().reads<&TextMesh::text>("text"); }
    std::string text;
};

}  // namespace engine
