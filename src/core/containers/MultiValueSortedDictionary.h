// A MultiValueDictionary with its keys in ascending order.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "core/containers/MultiValueBase.h"

namespace game {

template <class Key, class Value>
class MultiValueSortedDictionary
    : public MultiValueBase<std::map<Key, std::shared_ptr<std::vector<Value>>, std::less<>>> {
public:
    // Removes and returns the first value of the smallest key that has one, or returns a default value.
    Value PopFirstValue() {
        for (const auto& [key, value] : this->Repository()) {
            const Value first = value;
            this->Remove(Key(key), first);
            return first;
        }
        return Value();
    }
};

}  // namespace game
