// Only for the generated lists of columns: creates tables, and reads values from JSON.
#pragma once
#include <cstddef>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "core/text/JsonRecord.h"
#include "data/loading/Table.h"
#include "data/loading/TableLayout.h"

// Some rows inherit columns from another table's rows. The compiler decides where these lie, but offsetof knows.
#pragma clang diagnostic ignored "-Winvalid-offsetof"

namespace game {

template <class T>
std::unique_ptr<Table> MakeTable() {
    return std::make_unique<T>();
}

template <class T>
void ReadJsonInto(std::string_view text, std::optional<T>& value) {
    value = Util::JsonToObject<T>(text).value_or(T());
}
template <class T>
void ReadJsonInto(std::string_view text, std::vector<T>& value) {
    value = Util::JsonToObjectList<T>(text);
}
template <class Value>
void ReadJson(std::string_view text, void* value) {
    ReadJsonInto(text, *static_cast<Value*>(value));
}

template <class T>
std::string JsonOf(const std::optional<T>& value) {
    return value ? Util::ObjectToJson(*value) : std::string();
}
template <class T>
std::string JsonOf(const std::vector<T>& value) {
    return value.empty() ? std::string() : Util::ObjectToJson(value);
}
template <class Value>
std::string WriteJson(const void* value) {
    return JsonOf(*static_cast<const Value*>(value));
}

}  // namespace game
