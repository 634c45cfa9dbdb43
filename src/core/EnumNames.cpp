/*
 * Looks up enum members by value and by name, in two hash maps that the constructor fills from one
 * list. AnyCase is both the hash and the comparison of the name map, so the two must agree: names
 * that compare equal must also hash alike. Find looks up whole enums by their type name, but there
 * the case of letters counts.
 */
#include "core/EnumNames.h"

#include <algorithm>
#include <cstring>

namespace game {

static char Lower(char letter) {
    return 'A' <= letter && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
}

std::size_t EnumNames::AnyCase::operator()(std::string_view name) const {
    constexpr std::uint64_t kLower = 0x2020202020202020;  // the bit that lower-case letters have and capitals lack
    std::uint64_t hash = name.size();
    while (!name.empty()) {
        std::uint64_t letters = 0;
        const std::size_t size = std::min(name.size(), sizeof(letters));
        std::memcpy(&letters, name.data(), size);
        // Setting the bit makes "Hero" and "hero" hash alike. It also merges a few other
        // characters, such as '[' and '{', but the comparison still tells those apart.
        hash = (hash ^ (letters | kLower)) * 0x9E3779B97F4A7C15;
        hash ^= hash >> 32;
        name.remove_prefix(size);
    }
    return hash;
}

bool EnumNames::AnyCase::operator()(std::string_view one, std::string_view other) const {
    return std::ranges::equal(one, other, {}, Lower, Lower);
}

EnumNames::EnumNames(std::string_view type, std::vector<Member> members) : m_type(type), m_members(std::move(members)) {
    for (const Member& member : m_members) {
        // emplace keeps an existing entry, so the member declared first gives a shared value its
        // name. Both maps hold views, so the characters of the names must outlive this object.
        m_names.emplace(member.value, member.name);
        m_values.emplace(member.name, member.value);
    }
}

const EnumNames* EnumNames::Find(std::string_view type) {
    static const auto known = [] {
        std::unordered_map<std::string_view, const EnumNames*> names;
        for (const EnumNames* each : All()) names.emplace(each->Type(), each);
        return names;
    }();
    const auto found = known.find(type);
    return found == known.end() ? nullptr : found->second;
}

std::string_view EnumNames::Name(std::int32_t value) const {
    const auto found = m_names.find(value);
    return found == m_names.end() ? std::string_view() : found->second;
}

std::string EnumNames::FlagsText(std::int32_t value) const {
    if (const std::string_view name = Name(value); !name.empty()) return std::string(name);
    std::vector<Member> members = m_members;
    // The largest value first, so that a member that combines several flags comes before those flags.
    std::ranges::stable_sort(members, std::greater(), [](const Member& each) { return std::uint32_t(each.value); });
    std::string text;
    std::int32_t left = value;
    for (const auto& [name, flags] : members) {
        // A member counts only if all its bits are still left, and then takes them away. With Food
        // = 1 and Oil = 2, the value 3 takes Oil first and then puts Food before it: "Food, Oil".
        if (!flags || (left & flags) != flags) continue;
        text = text.empty() ? std::string(name) : std::string(name) + ", " + text;
        left &= ~flags;
    }
    // One bit that no member covers turns the whole text into the number: with the same two
    // members, 5 gives "5", not "Food".
    return left || text.empty() ? std::to_string(value) : text;
}

std::optional<std::int32_t> EnumNames::Value(std::string_view name) const {
    const auto found = m_values.find(name);
    return found == m_values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace game
