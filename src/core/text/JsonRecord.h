// Reads and writes plain structs as JSON. A struct lists its members once, with the same names as in the text:
//     struct BannerAnswer {
//         int ResultCode = 0;
//         std::vector<Banner> Banners;  // a record as well
//         JSON_RECORD(ResultCode, Banners)
//     };
//     struct ShopAnswer : BannerAnswer {
//         std::string ShopUrl;
//         JSON_RECORD_AFTER(BannerAnswer, ShopUrl)
//     };
//     if (const auto answer = Util::JsonToObject<ShopAnswer>(text)) Show(answer->Banners);
// Members that the text lacks keep their defaults; those that the struct lacks are ignored.
#pragma once
#include <algorithm>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "core/EnumNames.h"
#include "core/text/Json.h"
#include "core/time/Time.h"

#define JSON_RECORD(...) JSON_RECORD_AFTER(void, __VA_ARGS__)
#define JSON_RECORD_AFTER(Base, ...)                             \
    using JsonBase = Base;                                       \
    static constexpr std::string_view kJsonNames = #__VA_ARGS__; \
    template <class Visit>                                       \
    void VisitJsonFields(Visit&& visit) {                        \
        visit(__VA_ARGS__);                                      \
    }                                                            \
    template <class Visit>                                       \
    void VisitJsonFields(Visit&& visit) const {                  \
        visit(__VA_ARGS__);                                      \
    }

namespace game {

template <class T>
concept JsonRecord = requires {
    typename T::JsonBase;
};
template <class T>
concept JsonMap = requires {
    typename T::mapped_type;
};
template <class T>
concept JsonOptional = std::same_as<T, std::optional<typename T::value_type>>;  // written as null when it isn't set

// Calls `visit` with each member's name and value, those of the base first. Members are numbered in this order, too.
template <class Record, class Visit>
void EachJsonField(Record& record, Visit&& visit) {
    using Base = typename Record::JsonBase;
    if constexpr (!std::is_void_v<Base>) {
        EachJsonField(static_cast<std::conditional_t<std::is_const_v<Record>, const Base, Base>&>(record), visit);
    }
    std::string_view names = Record::kJsonNames;
    const auto next = [&names] {
        const std::string_view name = names.substr(0, names.find(','));
        names.remove_prefix(std::min(names.size(), names.find_first_not_of(", ", name.size())));
        return name;
    };
    record.VisitJsonFields([&](auto&... fields) { (visit(next(), fields), ...); });
}

std::string WriteJsonTime(DateTime time);  // 2026-03-02T09:05:00.500Z
std::optional<DateTime> ReadJsonTime(std::string_view text);

// The error names the path of the first value that doesn't fit.
template <class T>
Result<> ReadJson(const Json& json, T& value) {
    if (json.IsNull()) return {};
    if constexpr (std::is_same_v<T, Json>) {
        value = json;
        return {};
    } else if constexpr (JsonRecord<T>) {
        const bool isNumbered = json.If<Json::Array>();  // MessagePack writes records as arrays
        if (!isNumbered && !json.If<Json::Object>()) return Error("no object");
        Result<> result;
        std::size_t number = 0;
        EachJsonField(value, [&](std::string_view name, auto& field) {
            if (!result) return;
            const Json& member = isNumbered ? json.At(number++) : json.At(name);
            if (const auto read = ReadJson(member, field); !read) result = Error(name, ": ", read.Why());
        });
        return result;
    } else if constexpr (JsonMap<T>) {
        const auto* const members = json.If<Json::Object>();
        if (!members) return Error("no object");
        for (const auto& [name, member] : *members) {
            typename T::key_type key{};
            if (const auto read = ReadJson(Json(name), key); !read) return read;
            if (const auto read = ReadJson(member, value[key]); !read) return Error(name, ": ", read.Why());
        }
        return {};
    } else if constexpr (JsonOptional<T>) {
        return ReadJson(json, value.emplace());
    } else if constexpr (std::is_same_v<T, DateTime>) {
        const auto time = ReadJsonTime(json.As<std::string>());
        if (!time) return Error("no date");
        value = *time;
        return {};
    } else if constexpr (std::is_enum_v<T>) {
        if (const auto number = json.To<std::underlying_type_t<T>>()) {
            value = static_cast<T>(*number);
            return {};
        }
        if constexpr (requires { NamesOf(T()); }) {
            if (const auto named = ParseEnum<T>(json.As<std::string>())) {
                value = *named;
                return {};
            }
        }
        return Error("no value of its enum");
    } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
        auto read = json.To<T>();
        if (!read) return Error("a value of another type");
        value = std::move(*read);
        return {};
    } else {
        const auto* const values = json.If<Json::Array>();
        if (!values) return Error("no array");
        for (std::size_t i = 0; i < values->size(); ++i) {
            typename T::value_type item{};
            if (const auto read = ReadJson((*values)[i], item); !read) return Error("[", i, "] ", read.Why());
            value.insert(value.end(), std::move(item));
        }
        return {};
    }
}

template <class T>
Json ToJson(const T& value) {
    if constexpr (JsonRecord<T>) {
        Json::Object members;
        EachJsonField(value,
                      [&](std::string_view name, const auto& field) { members.emplace_back(name, ToJson(field)); });
        return members;
    } else if constexpr (JsonMap<T>) {
        Json::Object members;
        for (const auto& [key, member] : value)
            members.emplace_back(ToJson(key).template As<std::string>(), ToJson(member));
        return members;
    } else if constexpr (JsonOptional<T>) {
        return value ? ToJson(*value) : Json();
    } else if constexpr (std::is_same_v<T, DateTime>) {
        return WriteJsonTime(value);
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (requires { NamesOf(value); }) {
            if (const std::string_view name = EnumName(value); !name.empty()) return name;
        }
        return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (std::is_constructible_v<Json, const T&>) {
        return value;
    } else {
        Json::Array values;
        for (const auto& item : value) values.push_back(ToJson(item));
        return values;
    }
}

// The form for MessagePack: records are arrays of their members, and enums are numbers.
template <class T>
Json ToNumberedJson(const T& value) {
    if constexpr (JsonRecord<T>) {
        Json::Array members;
        EachJsonField(value, [&](std::string_view, const auto& field) { members.push_back(ToNumberedJson(field)); });
        return members;
    } else if constexpr (std::is_enum_v<T>) {
        return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (std::is_same_v<T, DateTime> || JsonMap<T> || JsonOptional<T> ||
                         std::is_constructible_v<Json, const T&>) {
        return ToJson(value);
    } else {
        Json::Array values;
        for (const auto& item : value) values.push_back(ToNumberedJson(item));
        return values;
    }
}

template <class T>
Result<T> FromJson(std::string_view text) {
    const Result<Json> json = Json::Parse(text);
    if (!json) return Failure{json.Why()};
    T value{};
    if (const auto read = ReadJson(*json, value); !read) return Failure{read.Why()};
    return value;
}

// Returns what the text may have been before a spreadsheet, or a JSON text around it, put its objects in quotes.
std::vector<std::string> UndoJsonQuotes(std::string_view text);
void LogJsonFailure(const std::type_info& record, const std::string& why);

namespace Util {

// Returns nothing when the text can't be read, and logs an error unless there is none. Quotes around objects are undone
// only when the text can't be read as it stands.
template <class T>
std::optional<T> JsonToObject(std::string_view json) {
    if (json.size() < 2 || json == "null") return std::nullopt;
    const Result<T> object = FromJson<T>(json);
    if (object) return *object;
    for (const std::string& text : UndoJsonQuotes(json)) {
        if (const Result<T> unquoted = FromJson<T>(text)) return *unquoted;
    }
    LogJsonFailure(typeid(T), object.Why());
    return std::nullopt;
}

template <class T>
std::vector<T> JsonToObjectList(std::string_view json) {
    return JsonToObject<std::vector<T>>(json).value_or(std::vector<T>());
}

template <class T>
std::string ObjectToJson(const T& object) {
    return ToJson(object).Write();
}

}  // namespace Util
}  // namespace game
