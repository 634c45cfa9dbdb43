// Turns the names and numbers that table cells put together, as in "(Item.1001:5)", into numbers.
// Names are read whatever their letter case. Nothing throws: what can't be read is none, or 0 and a line in the log.
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "core/EnumNames.h"

namespace game::IParamConverter {

// Each logs its first misses only.
std::uint32_t SeekCategory(std::string_view name);
std::uint32_t SeekBuffCategory(std::string_view name);
std::uint32_t SeekMissionCategory(std::string_view name);
std::uint32_t SeekBattleCategory(std::string_view name);

std::optional<std::int64_t> GetValue(std::string_view text);       // a number, or an operator of buffs such as "MUL"
std::optional<EnumDayOfWeek> GetDayOfWeek(std::string_view text);  // "MON", "Monday" or a number

// The enum of that name if object ids can be made of it.
const EnumNames* FindContentObjIDType(std::string_view type);
std::uint32_t GetCategoryEnum(const EnumNames& type, std::string_view name);
// What a buff changes is a category of objects, so its kind may be the name of one.
std::optional<std::uint64_t> GetKIND(const EnumNames& type, std::string_view text);

}  // namespace game::IParamConverter
