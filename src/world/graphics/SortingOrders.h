// What scenes carry so that their renderers are drawn one after the other, each material in one go.
#pragma once
#include "engine/Bound.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

enum class SortingGroup { Underground, Buildings, Props };
enum class SortingAllocation { SameMaterials, SingleValue };  // an order for each material, or one for all

bool IsOpaque(const Renderer& renderer);  // as its first material is

// Sorts all that hangs below it. What shares a material and a name shares an order, too, in any scene.
class NGraphicSortingManager final : public Component {
public:
    Setting<SortingGroup> group{"group"};
    Setting<SortingAllocation> allocateMode{"allocateMode"};
    Links<Renderer> ignoreRenderer{"ignoreRenderer"};  // they keep their order, and what hangs below them
    void start() override;
    void onEnable() override;
    void onDisable() override;

private:
    void Sort(SceneObject& at, int& order) const;
    void SortOne(Renderer& renderer, int& order) const;
};

// On a renderer below it: has its own group, or a fixed order.
class NGraphicSortingOverride final : public Component {
public:
    Setting<SortingGroup> OverrideSortingGroup{"OverrideSortingGroup"};
    Setting<SortingAllocation> OverrideAllocate{"OverrideAllocate"};
    Setting<bool> isManual{"isManual"};
    Setting<int> orderProperty{"orderProperty"};
};

// The parts of one object of the background follow each other; other objects of its name begin where it does.
class ObjectRendererSortingOrder final : public Component {
public:
    enum class GroundType { Background, Foreground, Zero };
    Setting<GroundType> groundType{"groundType"};
    Setting<SortingAllocation> orderType{"orderType"};
    Links<Renderer> ignoreRenderer{"ignoreRenderer"};
    void start() override;
    static void Forget();  // the names: another scene begins anew
};

}  // namespace game
