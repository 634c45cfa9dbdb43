/*
 * Numbers renderers so that those sharing a material can share an order, with lower orders drawn
 * first. NGraphicSortingManager walks the tree below its object and looks each renderer up in
 * s_orders, which all managers share; the last one to be disabled empties it.
 * ObjectRendererSortingOrder works apart from that: it numbers the parts of one object and shifts
 * them by the place of the object's name in s_names, which lasts until Forget.
 */
#include "world/graphics/SortingOrders.h"

#include <algorithm>
#include <map>

#include "engine/Named.h"

namespace game {

static bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}
// A mirrored renderer can't be drawn in one go with the others.
static int IsMirrored(const Renderer& renderer) {
    const Vec3 scale = renderer.object().localScale;
    // One or three negative axes mirror, two cancel out: (-1, 1, 1) counts, (-1, -1, 1) doesn't.
    return scale.x * scale.y * scale.z < 0 ? 1 : 0;
}
bool IsOpaque(const Renderer& renderer) {
    if (renderer.materials.empty()) return false;
    const ShaderValues& values = renderer.materials.front().values;
    const auto tag = values.find("RenderType");
    return tag != values.end() && tag->second == ShaderValues::mapped_type(std::string("Opaque"));
}

static bool Holds(const Links<Renderer>& renderers, const Renderer& renderer) {
    return std::ranges::any_of(renderers, [&](const Ref<Renderer>& each) { return each.get() == &renderer; });
}

struct Range {
    int first, last;
};
static Range RangeOf(SortingGroup group, bool isOpaque) {  // transparent renderers come last
    static constexpr Range kOpaque[] = {{-32768, -27001}, {-27000, -21001}, {-21000, -16001}},
                           kTransparent[] = {{-16000, -15001}, {-15000, -14001}, {-14000, -13001}};
    return (isOpaque ? kOpaque : kTransparent)[static_cast<std::size_t>(group)];
}

// Scenes

static std::map<std::string, int> s_orders;  // kept as long as there is any manager
static int s_managers = 0;

void NGraphicSortingManager::onEnable() {
    ++s_managers;
}
void NGraphicSortingManager::onDisable() {
    if (--s_managers == 0) s_orders.clear();
}
void NGraphicSortingManager::start() {
    int order = 0;
    Sort(object(), order);
}
void NGraphicSortingManager::Sort(SceneObject& at, int& order) const {
    if (auto* const renderer = at.get<Renderer>()) {
        // Leaves the whole branch alone, children included, also below a renderer without
        // materials.
        if (renderer->materials.empty() || Holds(ignoreRenderer, *renderer)) return;
        SortOne(*renderer, order);
    }
    // Children count on from a copy, so they don't advance the count for their parent's siblings.
    int below = order;
    for (SceneObject* const child : at.children()) Sort(*child, below);
}
void NGraphicSortingManager::SortOne(Renderer& renderer, int& order) const {
    const Material& material = renderer.materials.front();
    const auto* const own = renderer.object().get<NGraphicSortingOverride>();
    Range range = RangeOf(own ? own->OverrideSortingGroup : group, IsOpaque(renderer));
    // For a new key, whatever is added to the first order is cut back to this one by the min
    // below.
    if (own && own->isManual) range = {own->orderProperty, own->orderProperty};
    const SortingAllocation allocation = own ? own->OverrideAllocate : allocateMode;
    const std::string key =
        allocation == SortingAllocation::SingleValue ? object().name : material.name + renderer.object().name;
    const int mirrored = IsMirrored(renderer);
    // In the opaque Buildings range, with order at 2 and 5 keys known, a new key gets -27000 + 2 +
    // 5 = -26993. A known key keeps its first order, whichever manager set it.
    const auto [known, isNew] = s_orders.try_emplace(key, range.first + order + static_cast<int>(s_orders.size()));
    // A mirrored renderer takes two numbers, as it is drawn one after its key's order.
    if (isNew) order += 1 + mirrored;
    renderer.sortingOrder = std::min(known->second + mirrored, range.last);
}

// Objects of the background

static std::vector<std::string> s_names;

void ObjectRendererSortingOrder::Forget() {
    s_names.clear();
}
void ObjectRendererSortingOrder::start() {
    static constexpr int kFirst[] = {-30000, -10000, 0};
    auto name = std::ranges::find(s_names, object().name);
    if (name == s_names.end()) name = s_names.insert(name, object().name);
    const int index = static_cast<int>(name - s_names.begin());
    std::map<std::string, int> orders;  // by material
    int count = 0;
    for (Renderer* const renderer : object().getAll<Renderer>()) {
        const std::string shader = renderer->materials.empty() ? "" : renderer->materials.front().shader;
        // A renderer without materials has an empty shader name and drops out here, so front()
        // below has something to return.
        if (!Contains(shader, "ZQ/Background") || Contains(shader, "ZQ/Character")) continue;
        if (Holds(ignoreRenderer, *renderer)) continue;
        const bool isGround = Contains(shader, "BuildingGround");
        // Foreground, third name, four orders used: -10000 + 4 + 2 = -9994. Ground starts from 0
        // whatever groundType says.
        const int next = (isGround ? 0 : kFirst[static_cast<std::size_t>(groundType.value)]) + count + index;
        // Unlike in the manager, SingleValue gives each renderer an order of its own here.
        if (orderType == SortingAllocation::SingleValue) {
            renderer->sortingOrder = next;
            ++count;
            continue;
        }
        const int mirrored = IsMirrored(*renderer);
        const auto [known, isNew] = orders.try_emplace(renderer->materials.front().name, next);
        if (isNew) count += 1 + mirrored;
        renderer->sortingOrder = known->second + mirrored;
    }
}

static const Named<NGraphicSortingManager> s_manager;
static const Named<NGraphicSortingOverride> s_override;
static const Named<ObjectRendererSortingOrder> s_object;

}  // namespace game
