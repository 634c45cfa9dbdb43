/*
 * Copies a server record's state, position and width into a private pawn through Take, and names
 * the record's GameObjID as the key under which the container files that pawn.
 */
#include "model/field/PrivatePawnContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_PRIVATE.h"

namespace game {
template class TDefaultObjContainer<PrivatePawnContainer, ObjID, PrivatePawn, DATA_BASE_INFO_PRIVATE_PAWN>;

void PrivatePawn::SetData(const proto::INFO_PRIVATE_PAWN& record) {
    Take(State, record.State());
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(Volume, record.Volume());
}

ObjID PrivatePawnContainer::ExportObjID(const proto::INFO_PRIVATE_PAWN& record) {
    return record.GameObjID();
}

}  // namespace game
