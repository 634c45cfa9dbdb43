// A time that a scene's file says, such as 2026-03-02T09:05:00Z. A text that is none counts as long past.
#pragma once
#include <string_view>

#include "core/JsonRecord.h"
#include "core/Time.h"

namespace game {

struct UDateTime {
    DateTime dateTime;
    UDateTime(DateTime time) : dateTime(time) {}
    explicit UDateTime(std::string_view text) : dateTime(ReadJsonTime(text).value_or(DateTime())) {}
    operator DateTime() const { return dateTime; }
};

}  // namespace game
