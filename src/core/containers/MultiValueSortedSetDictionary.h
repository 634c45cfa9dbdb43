// A MultiValueSetDictionary with the values of each key in order.
#pragma once
#include <functional>
#include <memory>

#include "core/containers/HashMap.h"
#include "core/containers/MultiValueBase.h"
#include "core/containers/SortedSet.h"

namespace game {

template <class Key, class Value, class Less = std::less<>>
using MultiValueSortedSetDictionary = MultiValueBase<HashMap<Key, std::shared_ptr<SortedSet<Value, Less>>>>;

}  // namespace game
