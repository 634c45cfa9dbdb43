// Render layers: 32 numbers with names, and masks of them.
#pragma once
#include <string_view>

namespace engine {

class SceneObject;

int layerNumber(std::string_view name);  // -1 when no layer has this name
std::string_view layerName(int number);
void nameLayer(int number, std::string_view name);
unsigned layerMask(std::initializer_list<std::string_view> names);
void setLayer(SceneObject& object, int number);  // and all below it

}  // namespace engine
