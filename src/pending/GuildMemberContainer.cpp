/*
 * Gives null for the player's own member record, so callers must check it.
 */
#include "model/guild/GuildMemberContainer.h"

#include "pending/NotBuilt.h"

namespace game {

const GuildMemberObj* GuildMemberContainer::MyMember() {
    NotBuilt("GuildMemberContainer::MyMember");
    return nullptr;
}

}  // namespace game
