// Finds the objects of a container by one of their properties. Each batch of the container keeps the index up to date:
//     Index<EnumNewMark> m_byCategory{this, [](const NewMarkObj& mark) { return mark.MarkCategory(); }};
//     for (const ObjID& id : m_byCategory->GetValues(EnumNewMark::Hero)) ...
// The function may also return a std::optional (an object without a value stays out) or a std::vector of groups.
#pragma once
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "core/containers/HashMap.h"
#include "core/containers/MultiValueSetDictionary.h"

namespace game {

template <class Key, class Obj>
class ObjFollower {
public:
    virtual void Follow(const Key& id, const Obj* object) = 0;  // null: removed
    virtual void ForgetAll() = 0;

protected:
    ~ObjFollower() = default;
};

template <class T>
struct GroupsOf {
    using Group = T;
    static std::span<const T> All(const T& group) { return {&group, 1}; }
};
template <class T>
struct GroupsOf<std::optional<T>> {
    using Group = T;
    static std::span<const T> All(const std::optional<T>& group) {
        return group ? std::span(&*group, 1) : std::span<const T>();
    }
};
template <class T>
struct GroupsOf<std::vector<T>> {
    using Group = T;
    static std::span<const T> All(const std::vector<T>& groups) { return groups; }
};

template <class Key, class Obj, class Groups>
class ObjIndex final : ObjFollower<Key, Obj> {
public:
    using Members = MultiValueSetDictionary<typename GroupsOf<Groups>::Group, Key>;
    using IDs = typename Members::ValueEnumerable;
    using GetGroups = Groups (*)(const Obj&);

    template <class Container>
    ObjIndex(Container* container, GetGroups getGroups) : m_getGroups(getGroups) {
        container->m_indexes.push_back(this);
    }
    ObjIndex(const ObjIndex&) = delete;

    const Members& operator*() const { return m_members; }
    const Members* operator->() const { return &m_members; }
    Key First(const typename GroupsOf<Groups>::Group& group) const {  // empty when there is none
        const IDs ids = m_members.GetValues(group);
        return ids.empty() ? Key() : *ids.begin();
    }

private:
    void Follow(const Key& id, const Obj* object) override {
        const auto known = m_groups.find(id);
        if (known != m_groups.end()) {
            if (object && known->second == m_getGroups(*object)) return;
            for (const auto& group : GroupsOf<Groups>::All(known->second)) m_members.Remove(group, id);
            m_groups.erase(known);
        }
        if (!object) return;
        const Groups& groups = m_groups.emplace(id, m_getGroups(*object)).first->second;
        for (const auto& group : GroupsOf<Groups>::All(groups)) m_members.Add(group, id);
    }
    void ForgetAll() override {
        m_members.clear();
        m_groups.clear();
    }

    GetGroups m_getGroups;
    Members m_members;
    HashMap<Key, Groups> m_groups;  // the last known groups of each object, to remove it from them
};

}  // namespace game
