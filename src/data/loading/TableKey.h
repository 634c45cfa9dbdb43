// The key by which the rows of a table are found.
#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <string_view>
#include <type_traits>

#include "core/ObjID.h"

namespace game {

// Up to three numbers, enum values or texts, or an object id. Texts are compared by content. The key only points to
// them, so they must outlive it.
struct TableKey {
    struct Number {
        template <std::integral T>
        Number(T number) : bits(static_cast<std::int64_t>(number)) {}
        template <class E>
        requires std::is_enum_v<E> Number(E value) : bits(static_cast<std::uint32_t>(value)) {}
        std::int64_t bits;
    };
    struct Word : Number {
        using Number::Number;
        Word(Number number) : Number(number) {}
        Word(const std::string_view& text) : Number(reinterpret_cast<std::intptr_t>(&text)) {}
    };

    TableKey(Word first, Word second = 0, Word third = 0) : words{first.bits, second.bits, third.bits} {}
    TableKey(const ObjID& id) : TableKey(id.ContentID(), id.DatabaseID(), id.ReservedID()) {}

    std::array<std::int64_t, 3> words;
};

}  // namespace game
