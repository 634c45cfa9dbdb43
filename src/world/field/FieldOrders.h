// What the player can order for many kinds of things on the field map. Each does what it needs and says why it can't.
//     FieldOrders::Give(eWorldObjectOrder::FieldAttack, monster);
#pragma once
#include "core/EnumsFwd.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game::FieldOrders {

void Give(eWorldObjectOrder order, const ObjID& target);  // nothing for an order that only some know
void MoveBase(FieldCell place);                           // the player's own, by his guild's item if he has one
void BuildOutpost(FieldCell place);
void Explore(std::int64_t stageKind);  // a monster that stands there for him alone
void KeepSearching();  // while the player looks through what a search has found, the next is a touch away

}  // namespace game::FieldOrders
