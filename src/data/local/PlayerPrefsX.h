// Stores small values that outlive the program, each under a key; the file shows neither. Most values belong in
// LocalData.def, which also caches them. Use this for values whose keys are only known while the game runs:
//     PlayerPrefsX::SetData("Preset" + std::to_string(i), squads);
//     PlayerPrefsX::GetInt32("FunnelStep", 0)   also 0 when the stored value can't be read or isn't a number
//
// All functions throw when the stored values were written with another cipher key, and leave the values as they are.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/QDebug.h"
#include "core/text/Format.h"
#include "core/text/JsonRecord.h"
#include "data/settings/NDataStr.h"
#include "engine/Math.h"

namespace game::PlayerPrefsX {

std::optional<std::string> GetData(std::string_view key);
std::int32_t GetEnumValue(std::string_view key, const EnumNames& names, std::int32_t defaultValue);
template <class T>
T GetData(std::string_view key, T defaultValue) {  // enums are stored by name
    if constexpr (std::is_enum_v<T>) {
        return static_cast<T>(GetEnumValue(key, NamesOf(defaultValue), static_cast<std::int32_t>(defaultValue)));
    } else {
        const auto text = GetData(key);
        return text ? ParseData<T>(*text).value_or(defaultValue) : defaultValue;
    }
}
inline std::int32_t GetInt32(std::string_view key, std::int32_t defaultValue) {
    return GetData(key, defaultValue);
}
inline std::int64_t GetInt64(std::string_view key, std::int64_t defaultValue) {
    return GetData(key, defaultValue);
}
inline std::uint8_t GetByte(std::string_view key, std::uint8_t defaultValue) {
    return GetData(key, defaultValue);
}
inline float GetFloat(std::string_view key, float defaultValue) {
    return GetData(key, defaultValue);
}
inline bool GetBool(std::string_view key, bool defaultValue) {
    return GetData(key, defaultValue);
}
std::string GetString(std::string_view key, std::string_view defaultValue = {});
void SetData(std::string_view key, const FormatArgument& value);  // numbers, booleans, texts, enums

bool HasKey(std::string_view key);    // whether there is a value that isn't empty
bool IsStored(std::string_view key);  // whether there is any value, even one that can't be read
void DeleteKey(std::string_view key);
void DeleteAll();  // everything that the phone keeps for the game, whoever wrote it

// Lists are stored as texts with commas, so a text that contains a comma comes back as two. An empty list isn't stored.
template <class T>
std::string FromArrayToString(const std::vector<T>& array, std::string_view delimiter = ",") {
    std::string text;
    for (const T& value : array) {
        if (&value != array.data()) text += delimiter;
        text += *FormatArgument(value).Text("");
    }
    return text;
}
template <class T>
void SetData(std::string_view key, const std::vector<T>& values) {
    if (values.empty()) return DeleteKey(key);
    SetData(key, FromArrayToString(values));
}
std::vector<std::int32_t> GetIntArray(std::string_view key);
std::vector<std::int64_t> GetInt64Array(std::string_view key);
std::vector<std::string> GetStringArray(std::string_view key, char delimiter = ',');

void SetData(std::string_view key, const engine::Color& color);
void SetData(std::string_view key, const engine::Vec3& vector);
std::optional<engine::Color> GetColor(std::string_view key);
std::optional<engine::Vec3> GetVector3(std::string_view key);

// Whole maps are stored as JSON in Base64, without encryption.
std::string GetPlainText(std::string_view key);  // empty when there is none
void SetPlainText(std::string_view key, std::string_view text);
template <class Map>
std::optional<Map> GetDictionary(std::string_view key) {
    const std::string text = GetPlainText(key);
    if (text.empty()) return std::nullopt;
    if (const Result<Map> map = FromJson<Map>(text)) return *map;
    QDebug::LogError("playerpref 로컬데이터 로드 실패");
    return std::nullopt;
}
template <class Map>
void SetDictionary(std::string_view key, const Map& value) {
    SetPlainText(key, ToJson(value).Write());
}

}  // namespace game::PlayerPrefsX
