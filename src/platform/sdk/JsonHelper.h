// Wraps records into the form that the tracker's server takes, {"logs":[…]}, and unwraps them.
//     const std::string text = JsonHelper::ToJson(records);
//     const auto records = JsonHelper::FromJson<Record>(text);  // empty if the text can't be read
#pragma once
#include "core/text/JsonRecord.h"

namespace game::JsonHelper {

template <class Record>
struct Wrapper {
    std::vector<Record> logs;
    JSON_RECORD(logs)
};

template <class Record>
std::string ToJson(const std::vector<Record>& array, bool prettyPrint = false) {
    return game::ToJson(Wrapper<Record>{array}).Write(prettyPrint ? 4 : -1);
}
template <class Record>
std::vector<Record> FromJson(std::string_view json) {
    return Util::JsonToObject<Wrapper<Record>>(json).value_or(Wrapper<Record>()).logs;
}

}  // namespace game::JsonHelper
