// How events appear in the event window and in popups of their own.
#pragma once
#include "core/Enums.h"
#include "data/rows/IQDTEventData.h"
#include "data/tables/base/CLIENT_MISSION_SPECIAL_EVENT.h"

namespace game {

// Lets rows of differently generated sheets be read through one interface: each getter forwards to
// a column of the base `Columns`. The columns are reached through `this->` because the base
// depends on the template parameter, and a bare name wouldn't be looked up in it. A sheet without
// one of these columns fails to compile, except for MoveTarget and TabCategory, which a sheet may
// lack.
template <class Columns>
struct EventRow : Columns, IQDTEventData {
    std::int64_t GetKIND() const override { return this->KIND; }
    EnumEvent_UIType GetUIType() const override { return this->UI_Type; }
    std::int32_t GetTabDir() const override { return this->Tab_TitleDir; }
    std::string_view GetTabTitleTypeTextKey() const override { return this->Tab_TitleTypeText; }
    std::string_view GetTabTitleTextKey() const override { return this->Tab_TitleText; }
    std::string_view GetTabSpriteKey() const override { return this->Tab_SpriteKey; }
    std::string_view GetPageTitleTypeTextKey() const override { return this->Page_TitleTypeText; }
    std::string_view GetPageSpriteKey() const override { return this->Page_SpriteKey; }
    List<std::string_view> GetPageDescSpriteKey() const override { return this->Page_DescSpriteKey; }
    std::string_view GetPageTitleTextKey() const override { return this->Page_TitleText; }
    List<std::string_view> GetPageDescTextKeys() const override { return this->Page_DescText; }
    std::string_view GetNoticeTextKey() const override { return this->Notice_Text; }
    std::string_view GetNoticeTitleKey() const override { return this->Notice_Title; }
    ObjID GetMoveTarget() const override {
        // For a sheet without this column the condition is false at compile time and the return is
        // discarded, so the event gets an empty target.
        if constexpr (requires { this->MoveTarget; }) return this->MoveTarget;
        return {};
    }
    std::uint16_t GetSortPriority() const override { return this->SortPriority; }
    std::int32_t GetTabCategory() const override {
        // The same test as for MoveTarget; events of a sheet without the column fall into category
        // 0.
        if constexpr (requires { this->TabCategory; }) return this->TabCategory;
        return 0;
    }
};

// A type of its own, since this sheet alone departs from EventRow. The getter is virtual, so
// callers that hold an IQDTEventData get 0 as well.
struct ExchangeEventRow final : EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_EXCHANGE_EVENT> {
    std::int32_t GetTabCategory() const override { return 0; }  // whatever its column says
};

// The row types are matched to the sheets by position, so their order must stay that of the
// generated template's parameters.
class CLIENT_MISSION_SPECIAL_EVENT final
    : public gen::CLIENT_MISSION_SPECIAL_EVENT<EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_MISSIONPASS_EVENT>,
                                               EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_SCHEDULE_EVENT>,
                                               EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_USERSCHEDULE_EVENT>,
                                               EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_SERVERSCHEDULE_EVENT>,
                                               EventRow<gen::CLIENT_MISSION_SPECIAL_EVENT_ACHIEVEMENT_EVENT>,
                                               ExchangeEventRow> {};

}  // namespace game
