// Converts names and numbers in table cells, such as "(Item.1001:5)", to numbers.
// Letter case doesn't matter. Nothing throws: what can't be read gives nothing, or 0 and a line in the log.
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "core/EnumNames.h"

namespace game::IParamConverter {

// Each function logs only the first names that it doesn't find.
std::uint32_t SeekCategory(std::string_view name);
std::uint32_t SeekBuffCategory(std::string_view name);
std::uint32_t SeekMissionCategory(std::string_view name);
std::uint32_t SeekBattleCategory(std::string_view name);

std::optional<std::int64_t> GetValue(std::string_view text);       // a number, or an operator of buffs such as "MUL"
std::optional<EnumDayOfWeek> GetDayOfWeek(std::string_view text);  // "MON", "Monday" or a number

// The enum of this name, or null when object ids can't be made of it.
const EnumNames* FindContentObjIDType(std::string_view type);
std::uint32_t GetCategoryEnum(const EnumNames& type, std::string_view name);
// The kind of a buff is the category of objects that it changes, so it may be written as that category's name.
std::optional<std::uint64_t> GetKIND(const EnumNames& type, std::string_view text);

}  // namespace game::IParamConverter
