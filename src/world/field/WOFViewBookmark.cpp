/*
 * Puts the bookmark's plate over the middle of the marked object, whose offset from the marked
 * cell comes from a table.
 */
#include "world/field/WOFViewBookmark.h"

#include "core/Enums.h"
#include "data/tables/CLIENT_BOOKMARK_TRANSFORM_INFO.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "world/WorldPlates.h"

namespace game {

ObjID WOFViewBookmark::OID() const {
    // Before the first Show there is no bookmark, and the ID is empty.
    return m_bookmark ? m_bookmark->MyObjID : ObjID();
}

// The way from the marked cell to the middle of the object there.
static engine::Vec3 ToMiddle(const ObjID& target) {
    const auto& table = CLIENT_BOOKMARK_TRANSFORM_INFO::Instance();
    // The most exact row wins: content, then category, then the general one. An empty target or an
    // empty table leaves (1, 0, 1), so a mark at (10, 20) stands at (11, 0, 21).
    if (!target.IsEmpty()) {
        if (const auto* const row = table.GetTABLE(ObjID(target.ContentID()))) return row->Center;
        if (const auto* const row = table.GetDEFAULT(target.Category())) return row->Center;
        if (const auto* const row = table.GetDEFAULT(EnumCategory::NoneCategory)) return row->Center;
    }
    return {1, 0, 1};
}
void WOFViewBookmark::Show(const Ptr<const GuildBookmarkObj>& bookmark) {
    m_bookmark = bookmark;
    object().localPosition = engine::Vec3(bookmark->PosX, 0, bookmark->PosY) + ToMiddle(bookmark->TargetObjID);
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->Open(this, Plate::Bookmark{});
}

}  // namespace game
