// What the player's guild has of one kind. Without a guild it takes nothing: messages about the last one may still be
// under way when he has left it.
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
