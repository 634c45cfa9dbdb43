// A place on the field map that the player's guild has marked for its members.
#pragma once
#include "core/Ptr.h"
#include "world/IWorldObjUI.h"

namespace game {
struct GuildBookmarkObj;

class WOFViewBookmark final : public IWorldObjUI {
public:
    void Show(const Ptr<const GuildBookmarkObj>& bookmark);  // at first, and whenever it has changed
    ObjID OID() const override;

private:
    Ptr<const GuildBookmarkObj> m_bookmark;
};

}  // namespace game
