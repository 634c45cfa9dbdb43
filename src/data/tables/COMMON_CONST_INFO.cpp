/*
 * Reads a constant by its name through the table's layout: the name finds a column, and the
 * column's offset leads to the value's bytes.
 */
#include "data/tables/COMMON_CONST_INFO.h"

#include <algorithm>
#include <concepts>

#include "data/loading/TableLayout.h"

namespace game {

template <class T>
std::optional<T> COMMON_CONST_INFO::GetValue(std::string_view valueName) const {
    // The last case takes whatever type is left, which is only std::int16_t as long as the
    // instantiations below stay as they are.
    constexpr ColumnType kType = std::same_as<T, std::string_view> ? ColumnType::Text
                                 : std::same_as<T, double>         ? ColumnType::F64
                                 : std::same_as<T, float>          ? ColumnType::F32
                                 : std::same_as<T, std::int64_t>   ? ColumnType::I64
                                 : std::same_as<T, std::int32_t>   ? ColumnType::I32
                                                                   : ColumnType::I16;
    const auto constants = Layout().constants;
    const auto constant = std::ranges::find(constants, valueName, &TableColumn::name);
    // This must come before the read: asking for std::int64_t where an I32 is stored would read 8
    // bytes at a value of 4. Nothing is converted, so a near match is also empty.
    if (constant == constants.end() || constant->type != kType) return std::nullopt;
    return *reinterpret_cast<const T*>(static_cast<const std::byte*>(Layout().constantValues) + constant->offset);
}
// The body is only in this file, so other files can link just the types listed here. A new type
// needs a line here and a case in kType.
template std::optional<std::int16_t> COMMON_CONST_INFO::GetValue(std::string_view) const;
template std::optional<std::int32_t> COMMON_CONST_INFO::GetValue(std::string_view) const;
template std::optional<std::int64_t> COMMON_CONST_INFO::GetValue(std::string_view) const;
template std::optional<float> COMMON_CONST_INFO::GetValue(std::string_view) const;
template std::optional<double> COMMON_CONST_INFO::GetValue(std::string_view) const;
template std::optional<std::string_view> COMMON_CONST_INFO::GetValue(std::string_view) const;

}  // namespace game
