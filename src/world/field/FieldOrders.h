// The orders that the player can give for many kinds of objects on the field map. Each order does what it needs, or
// tells the player why it can't be given.
//     FieldOrders::Give(eWorldObjectOrder::FieldAttack, monster);
#pragma once
#include "core/EnumsFwd.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game::FieldOrders {

void Give(eWorldObjectOrder order, const ObjID& target);  // ignores orders that only some objects know
void MoveBase(FieldCell place);  // the player's own base, with an item of the guild if possible
void BuildOutpost(FieldCell place);
void Explore(std::int64_t stageKind);  // for a monster that only the player sees
void KeepSearching();                  // offers the next result while the player looks through those of a search

}  // namespace game::FieldOrders
