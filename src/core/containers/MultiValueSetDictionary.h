// A dictionary with many values for each key, where no value repeats. MultiValueBase.h has the functions.
#pragma once
#include <memory>

#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "core/containers/MultiValueBase.h"

namespace game {

template <class Key, class Value>
using MultiValueSetDictionary = MultiValueBase<HashMap<Key, std::shared_ptr<HashSet<Value>>>>;

}  // namespace game
