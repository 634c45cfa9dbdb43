/*
 * Keeps the guild's bookmarks under the object ids that the server gives them, and finds them by
 * kind or by place as well.
 */
#include "model/guild/GuildBookmarkContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildBookmarkContainer, ObjID, GuildBookmarkObj, DATA_BASE_INFO_GUILD_BOOKMARK>;

void GuildBookmarkObj::SetData(const proto::INFO_GUILD_BOOKMARK& record) {
    Take(Kind, record.Kind());
    Take(Name, record.Name());
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(TargetObjID, record.TargetObjID());
    // The server sends a number, and only 1 marks the bookmark as removed. The flag is just stored
    // here; the object itself stays.
    RemoveFlag = record.RemoveFlag() == 1;
}
ObjID GuildBookmarkContainer::ExportObjID(const proto::INFO_GUILD_BOOKMARK& record) {
    // This is the bookmark's own id. TargetObjID, the thing it points at, isn't used as a key.
    return record.GameObjID();
}

Ptr<const GuildBookmarkObj> GuildBookmarkContainer::GetDataByBookmarkKind(EnumGuildBookmarkKind kind) const {
    // Kind isn't the key, so this tests the stored bookmarks one after another.
    return Find([&](const GuildBookmarkObj& bookmark) { return bookmark.Kind == kind; });
}
Ptr<const GuildBookmarkObj> GuildBookmarkContainer::GetDataByPos(std::int32_t x, std::int32_t y) const {
    // Both coordinates must match exactly; a bookmark on a neighbouring cell isn't found.
    return Find([&](const GuildBookmarkObj& bookmark) { return bookmark.PosX == x && bookmark.PosY == y; });
}

}  // namespace game
