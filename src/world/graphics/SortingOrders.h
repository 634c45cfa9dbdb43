// Components of scenes that set the order in which renderers are drawn, so that each material is drawn in one go.
#pragma once
#include "engine/Bound.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

enum class SortingGroup { Underground, Buildings, Props };
enum class SortingAllocation { SameMaterials, SingleValue };  // SameMaterials: one order for each material

bool IsOpaque(const Renderer& renderer);  // by its first material

// Sorts all renderers below its object. Renderers with the same material and name share an order, in any scene.
class NGraphicSortingManager final : public Component {
public:
    Setting<SortingGroup> group{"group"};
    Setting<SortingAllocation> allocateMode{"allocateMode"};
    Links<Renderer> ignoreRenderer{"ignoreRenderer"};  // these keep their order, and so does all that hangs below them
    void start() override;
    void onEnable() override;
    void onDisable() override;

private:
    void Sort(SceneObject& at, int& order) const;
    void SortOne(Renderer& renderer, int& order) const;
};

// On a renderer below an NGraphicSortingManager: gives it a group of its own, or a fixed order.
class NGraphicSortingOverride final : public Component {
public:
    Setting<SortingGroup> OverrideSortingGroup{"OverrideSortingGroup"};
    Setting<SortingAllocation> OverrideAllocate{"OverrideAllocate"};
    Setting<bool> isManual{"isManual"};
    Setting<int> orderProperty{"orderProperty"};
};

// Draws the parts of a background object one after the other. Other objects of the same name begin at the same order.
class ObjectRendererSortingOrder final : public Component {
public:
    enum class GroundType { Background, Foreground, Zero };
    Setting<GroundType> groundType{"groundType"};
    Setting<SortingAllocation> orderType{"orderType"};
    Links<Renderer> ignoreRenderer{"ignoreRenderer"};
    void start() override;
    static void Forget();  // forgets the names, when another scene begins
};

}  // namespace game
