// Places on the field map that the guild's leaders marked for all members, at most one of each kind.
#pragma once
#include <string>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_BOOKMARK;
}

struct GuildBookmarkObj {
    explicit GuildBookmarkObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_BOOKMARK& record);
    bool Expired() const { return RemoveFlag; }

    const ObjID MyObjID;
    EnumGuildBookmarkKind Kind{};
    std::string Name;
    std::int32_t PosX = 0, PosY = 0;
    ObjID TargetObjID;  // what stands there, if anything
    bool RemoveFlag = false;
};

struct DATA_BASE_INFO_GUILD_BOOKMARK {  // describes the last change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_BOOKMARK;
    void SetPrev(const GuildBookmarkObj* bookmark) { kPrev = bookmark ? bookmark->MyObjID : kPrev; }
    void SetCurr(const GuildBookmarkObj* bookmark, bool isRemoved) { kCurr = bookmark->MyObjID, removed = isRemoved; }

    ObjID kPrev, kCurr;
    bool removed = false;
};

class GuildBookmarkContainer final
    : public TGuildContainer<GuildBookmarkContainer, ObjID, GuildBookmarkObj, DATA_BASE_INFO_GUILD_BOOKMARK> {
public:
    static ObjID ExportObjID(const proto::INFO_GUILD_BOOKMARK& record);

    Ptr<const GuildBookmarkObj> GetDataByBookmarkKind(EnumGuildBookmarkKind kind) const;
    Ptr<const GuildBookmarkObj> GetDataByPos(std::int32_t x, std::int32_t y) const;
};

}  // namespace game
