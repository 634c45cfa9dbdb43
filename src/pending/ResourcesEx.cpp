/*
 * Records an unload request by name; no asset is released here.
 */
#include "platform/ResourcesEx.h"

#include "pending/NotBuilt.h"

namespace game {

void ResourcesEx::Unload(std::string_view, std::string_view) {
    NotBuilt("ResourcesEx::Unload");
}

}  // namespace game
