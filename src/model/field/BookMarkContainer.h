// Places on the field map that the player saved under a name.
#pragma once
#include <string>

#include "core/Enums.h"
#include "core/objects/TDefaultObjContainer.h"

namespace game {
namespace proto {
struct INFO_BOOKMARK;
}

struct BookMarkObj {
    explicit BookMarkObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_BOOKMARK& record);

    const ObjID MyObjID;
    EnumBookmarkKind Kind = EnumBookmarkKind::None;  // the tab that shows it
    std::string Name;
    std::int32_t PosX = 0, PosY = 0;
    ObjID TargetObjID;  // what stood there when it was saved, if anything
};

struct DATA_BASE_INFO_BOOKMARK {
    static constexpr std::string_view ID = "BOTH.DATA_BASE_INFO_BOOKMARK";
    void SetPrev(const BookMarkObj* bookmark) { kPrev = bookmark ? bookmark->MyObjID : kPrev; }
    void SetCurr(const BookMarkObj* bookmark, bool isRemoved) { kCurr = bookmark->MyObjID, removed = isRemoved; }

    ObjID kPrev, kCurr;  // of the last change in a batch
    bool removed = false;
};

class BookMarkContainer final : public TBaseObjContainer<BookMarkContainer, BookMarkObj, DATA_BASE_INFO_BOOKMARK> {
public:
    static ObjID ExportObjID(const proto::INFO_BOOKMARK& record);
};

}  // namespace game
