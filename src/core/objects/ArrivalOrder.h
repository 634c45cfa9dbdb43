// Lets a container list its objects in the order in which they arrived. The container and its indexes lose that order
// as soon as an object is removed.
//     struct MissionObj : ArrivalOrder { … };
//     for (const ObjID& id : ByArrival(*this, m_byType->GetValues(type))) …
#pragma once
#include <algorithm>
#include <cstdint>
#include <type_traits>
#include <vector>

namespace game {

struct ArrivalOrder {
    const std::uint64_t Order = ++s_last;

private:
    static inline std::uint64_t s_last = 0;
};

template <class Container, class IDs>
auto ByArrival(const Container& container, const IDs& ids) {
    std::vector<std::remove_cvref_t<decltype(*ids.begin())>> sorted(ids.begin(), ids.end());
    std::ranges::sort(sorted, {}, [&](const auto& id) { return container.GetData(id)->Order; });
    return sorted;
}

}  // namespace game
