/*
 * Builds the store address from the running application's own identifier.
 */
#include "core/content/Defines.h"

#include "engine/Application.h"

namespace game {

std::string Defines::UrlAppMarket() {
    return "market://details?id=" + engine::application().identifier;
}

}  // namespace game
