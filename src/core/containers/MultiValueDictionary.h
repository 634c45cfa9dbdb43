// A dictionary with many values for each key, in the order in which they were added. Values may repeat.
// MultiValueBase.h has the functions.
#pragma once
#include <memory>
#include <vector>

#include "core/containers/HashMap.h"
#include "core/containers/MultiValueBase.h"

namespace game {

template <class Key, class Value>
using MultiValueDictionary = MultiValueBase<HashMap<Key, std::shared_ptr<std::vector<Value>>>>;

}  // namespace game
