#include "engine/Layers.h"

#include <array>
#include <string>

#include "engine/SceneObject.h"

namespace engine {

static std::array<std::string, 32> s_names = {"Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI"};

int layerNumber(std::string_view name) {
    for (std::size_t i = 0; i < s_names.size(); ++i) {
        if (!name.empty() && s_names[i] == name) return static_cast<int>(i);
    }
    return -1;
}
std::string_view layerName(int number) {
    return number < 0 || number > 31 ? std::string_view() : s_names[static_cast<std::size_t>(number)];
}
void nameLayer(int number, std::string_view name) {
    s_names.at(static_cast<std::size_t>(number)) = name;
}
unsigned layerMask(std::initializer_list<std::string_view> names) {
    unsigned mask = 0;
    for (const std::string_view name : names) {
        if (const int number = layerNumber(name); number >= 0) mask |= 1u << number;
    }
    return mask;
}
void setLayer(SceneObject& object, int number) {
    object.layer = number;
    for (SceneObject* child : object.children()) setLayer(*child, number);
}

}  // namespace engine
