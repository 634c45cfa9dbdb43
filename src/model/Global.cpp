/*
 * Builds the contents of the game server together when the singleton is constructed, and hands
 * each out by reference through a static accessor. GlobalContents.def drives both, and an entry
 * there needs its class's header included here.
 */
#include "model/Global.h"

#include "model/battles/RankingManager.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "model/player/ContentStateManager.h"
#include "model/player/PackageLocalizationManager.h"
#include "model/player/RoleManager.h"
#include "model/player/ServerListManager.h"

namespace game {

struct Global::Contents {
#define CONTENT(name) const Ptr<game::name> name = game::name::New();
#include "model/GlobalContents.def"
#undef CONTENT
};

Global::Global() : m_contents(std::make_unique<Contents>()) {}
Global::~Global() = default;

#define CONTENT(name)                        \
    game::name& Global::name() {             \
        return *Instance().m_contents->name; \
    }
#include "model/GlobalContents.def"
#undef CONTENT

}  // namespace game
