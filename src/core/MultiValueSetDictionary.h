// Many values under one key, each once. MultiValueBase.h has the operations.
#pragma once
#include <memory>

#include "core/HashMap.h"
#include "core/HashSet.h"
#include "core/MultiValueBase.h"

namespace game {

template <class Key, class Value>
using MultiValueSetDictionary = MultiValueBase<HashMap<Key, std::shared_ptr<HashSet<Value>>>>;

}  // namespace game
