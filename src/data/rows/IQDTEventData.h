// How the event window shows an event of any kind: its tab, its page, its notice and where its button leads. Columns
// that only some events have are in the row's own class:
//     if (const auto* pass = dynamic_cast<const CLIENT_MISSION_SPECIAL_EVENT::tagMISSIONPASS_EVENT*>(event)) ...
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "data/loading/Rows.h"

namespace game {

struct IQDTEventData {
    virtual ~IQDTEventData() = default;
    virtual std::int64_t GetKIND() const = 0;
    virtual EnumEvent_UIType GetUIType() const = 0;
    virtual std::int32_t GetTabDir() const = 0;
    virtual std::string_view GetTabTitleTypeTextKey() const = 0;
    virtual std::string_view GetTabTitleTextKey() const = 0;
    virtual std::string_view GetTabSpriteKey() const = 0;
    virtual std::string_view GetPageTitleTypeTextKey() const = 0;
    virtual std::string_view GetPageSpriteKey() const = 0;
    virtual List<std::string_view> GetPageDescSpriteKey() const = 0;
    virtual std::string_view GetPageTitleTextKey() const = 0;
    virtual List<std::string_view> GetPageDescTextKeys() const = 0;
    virtual std::string_view GetNoticeTextKey() const = 0;
    virtual std::string_view GetNoticeTitleKey() const = 0;
    virtual ObjID GetMoveTarget() const = 0;  // the button's target, a mission's condition; empty: none
    virtual std::uint16_t GetSortPriority() const = 0;
    virtual std::int32_t GetTabCategory() const = 0;  // the tab's group, a row of CATEGORY_EVENT; 0: none
};

}  // namespace game
