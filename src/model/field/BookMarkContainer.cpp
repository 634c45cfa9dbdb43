/*
 * Fills bookmarks from server records and names the id under which the container keeps them.
 */
#include "model/field/BookMarkContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_BOOKMARK.h"

namespace game {
// The template's bodies come from the .inl, so they are instantiated here once for bookmarks.
template class TDefaultObjContainer<BookMarkContainer, ObjID, BookMarkObj, DATA_BASE_INFO_BOOKMARK>;

void BookMarkObj::SetData(const proto::INFO_BOOKMARK& record) {
    Take(Kind, record.Kind());
    Take(Name, record.Name());
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(TargetObjID, record.TargetObjID());
}

ObjID BookMarkContainer::ExportObjID(const proto::INFO_BOOKMARK& record) {
    return record.GameObjID();
}

}  // namespace game
