// A dictionary with several keys for each value. The type of the value comes first, then those of the keys.
//
//     MultiDictionary<SkillNewAddInfo, std::int64_t, std::int64_t> skills;  // by hero and skill
//     skills[hero][skill] = info;
//     if (skills.ContainsKey(hero, skill)) Show(skills.at(hero, skill));
//
// It is a map from the first key to a MultiDictionary of the others, which stays in the map when it becomes empty.
#pragma once
#include <ranges>
#include <utility>

#include "core/containers/HashMap.h"

namespace game {

template <class Value, class Key, class... Keys>
class MultiDictionary : public HashMap<Key, MultiDictionary<Value, Keys...>> {
    using Base = HashMap<Key, MultiDictionary<Value, Keys...>>;

public:
    using Base::at;

    void Add(KeyArg<Key> key, KeyArg<Keys>... keys, Value value) { (*this)[key].Add(keys..., std::move(value)); }
    bool ContainsKey(KeyArg<Key> key, KeyArg<Keys>... keys) const {
        const auto inner = this->find(key);
        return inner != this->end() && inner->second.ContainsKey(keys...);
    }
    // Throws for missing keys. With three keys, though, a missing first one gives a default value: callers rely on it.
    const Value& at(KeyArg<Key> key, KeyArg<Keys>... keys) const {
        if constexpr (sizeof...(Keys) == 2) {
            static const Value none{};
            if (!this->contains(key)) return none;
        }
        return this->at(key).at(keys...);
    }
    auto Values() const requires(sizeof...(Keys) == 1) {
        return std::views::join(std::views::values(*this)) | std::views::values;
    }
};

template <class Value, class Key>
class MultiDictionary<Value, Key> : public HashMap<Key, Value> {
public:
    void Add(KeyArg<Key> key, Value value) { this->insert_or_assign(key, std::move(value)); }
    bool ContainsKey(KeyArg<Key> key) const { return this->contains(key); }
};

}  // namespace game
