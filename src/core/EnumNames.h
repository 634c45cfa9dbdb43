// Converts every enum of core/Enums.h to text and back. Reading ignores the case of letters, as tables and texts do.
//     EnumName(EnumCategory::Hero)             "Hero"; empty for a value that no member has
//     EnumText(EnumCategory::Hero)             "Hero"; the number of a value that no member has
//     ParseEnum<EnumCategory>("hero")          nothing for an unknown name
//     for (auto kind : EnumValues<EnumCategory>())
// For tables that know an enum only by its name: EnumNames::Find("EnumCategory")->Value("Hero").
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "core/EnumsFwd.h"

namespace game {

class EnumNames {
public:
    struct Member {
        std::string_view name;
        std::int32_t value;
    };

    EnumNames(std::string_view type, std::vector<Member> members);
    static const EnumNames* Find(std::string_view type);

    std::string_view Type() const { return m_type; }
    const std::vector<Member>& Members() const { return m_members; }  // in the order of their declaration
    std::string_view Name(std::int32_t value) const;  // the first one if several members share the value
    std::optional<std::int32_t> Value(std::string_view name) const;
    std::string FlagsText(std::int32_t value) const;  // combined flags as "Food, Oil", else the number

private:
    struct AnyCase {
        std::size_t operator()(std::string_view name) const;
        bool operator()(std::string_view one, std::string_view other) const;
    };

    static std::vector<const EnumNames*> All();

    std::string_view m_type;
    std::vector<Member> m_members;
    std::unordered_map<std::int32_t, std::string_view> m_names;
    std::unordered_map<std::string_view, std::int32_t, AnyCase, AnyCase> m_values;
};

template <class E>
std::string_view EnumName(E value) {
    return NamesOf(value).Name(static_cast<std::int32_t>(value));
}

template <class E>
std::string EnumText(E value) {
    const std::string_view name = EnumName(value);
    return name.empty() ? std::to_string(static_cast<std::underlying_type_t<E>>(value)) : std::string(name);
}

template <class E>
std::optional<E> ParseEnum(std::string_view name) {
    const auto value = NamesOf(E()).Value(name);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const EnumNames::Member& member : NamesOf(E()).Members()) values.push_back(static_cast<E>(member.value));
    return values;
}

}  // namespace game
