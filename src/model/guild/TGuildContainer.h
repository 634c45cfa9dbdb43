// The base of containers for what the player's guild has. Without a guild they store nothing: messages about the last
// one may still arrive after the player has left it.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "model/guild/MyGuild.h"

namespace game {

template <class Self, class Key, class Obj, class Event>
class TGuildContainer : public TDefaultObjContainer<Self, Key, Obj, Event> {
protected:
    bool ValidateID(const Key& id) const override { return id != Key() && MyGuild::Exists(); }
};

}  // namespace game
