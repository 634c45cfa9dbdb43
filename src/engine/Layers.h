// Render layers: 32 numbers with names, and masks of them.
#pragma once
#include <array>
#include <initializer_list>
#include <string_view>

namespace engine {

class SceneObject;

inline constexpr std::array<std::string_view, 32> layerNames = {
    "Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI", "", "",
    // The game's own layers: objects of the world, what its cameras show, and what belongs to a camera of the UI.
    "Ground", "GridMesh", "BattleMapObject", "Unit", "UI_Model",                                               //
    "C0", "C1", "C1_LOD1", "C1_LOD2", "C2", "C3", "C4", "C5",                                                  //
    "UICAM_Floor", "UI_MainMenuGroup", "UI_HighlightGroup", "UICAM_Overlay", "UICAM_Video", "UICAM_Tutorial",  //
    "UICAM_Spine", "UICAM_System"};

constexpr int layerNumber(std::string_view name) {  // -1 when no layer has this name
    for (std::size_t i = 0; i < layerNames.size() && !name.empty(); ++i) {
        if (layerNames[i] == name) return static_cast<int>(i);
    }
    return -1;
}
constexpr unsigned layerMask(std::initializer_list<std::string_view> names) {
    unsigned mask = 0;
    for (const std::string_view name : names) {
        if (const int number = layerNumber(name); number >= 0) mask |= 1u << number;
    }
    return mask;
}
constexpr bool hasLayer(unsigned mask, int number) {  // false for -1, which stands for an unknown name
    return number >= 0 && number < 32 && mask >> number & 1;
}
void setLayer(SceneObject& object, int number);  // and all below it

}  // namespace engine
