// The building blocks of received messages and records. They are read in place, in the received bytes, which must have
// been verified before (net/messages/Protocol.h). A field that the sender left out reads as 0, null or an empty list.
#pragma once
#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <iterator>
#include <span>
#include <type_traits>

namespace game::proto {
static_assert(std::endian::native == std::endian::little, "messages are read as they lie in memory");

using Bytes = std::span<const std::uint8_t>;  // a text (net/messages/Take.h), a message inside a message, or plain data

template <class T>
T ReadNumber(const std::uint8_t* at) {  // needs no alignment
    if constexpr (std::is_same_v<T, bool>) {
        return *at != 0;
    } else {
        T number;
        std::memcpy(&number, at, sizeof number);
        return number;
    }
}

// Elements are numbers or references to records.
template <class T>
class List {
public:
    static constexpr bool kNumbers = std::is_arithmetic_v<T>;
    using Element = std::conditional_t<kNumbers, T, const T&>;

    class Iterator {
    public:
        using value_type = std::remove_cvref_t<Element>;
        using difference_type = std::ptrdiff_t;
        Iterator() = default;
        explicit Iterator(const std::uint8_t* at) : m_at(at) {}
        Element operator*() const {
            if constexpr (kNumbers) {
                return ReadNumber<T>(m_at);
            } else {
                return *reinterpret_cast<const T*>(m_at + ReadNumber<std::uint32_t>(m_at));
            }
        }
        Iterator& operator++() {
            m_at += kStep;
            return *this;
        }
        Iterator operator++(int) {
            const Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator&) const = default;

    private:
        const std::uint8_t* m_at = nullptr;
    };

    List() = default;
    explicit List(const std::uint8_t* at) : m_begin(at + 4), m_size(ReadNumber<std::uint32_t>(at)) {}

    explicit operator bool() const { return m_begin != nullptr; }  // false: the sender left it out
    std::size_t size() const { return m_size; }
    bool empty() const { return m_size == 0; }
    Element operator[](std::size_t i) const { return *Iterator(m_begin + i * kStep); }
    Iterator begin() const { return Iterator(m_begin); }
    Iterator end() const { return Iterator(m_begin + m_size * kStep); }

private:
    static constexpr std::size_t Step() {
        if constexpr (kNumbers) return sizeof(T);
        return 4;
    }
    static constexpr std::size_t kStep = Step();

    const std::uint8_t* m_begin = nullptr;
    std::size_t m_size = 0;
};

struct Record {
    Record() = delete;
    Record(const Record&) = delete;

protected:
    template <class T>
    T NumberAt(int slot) const {
        const std::uint8_t* const field = FieldAt(slot);
        return field ? ReadNumber<T>(field) : T();
    }
    template <class T>
    const T* RecordAt(int slot) const {
        return reinterpret_cast<const T*>(TargetAt(slot));
    }
    template <class T>
    List<T> ListAt(int slot) const {
        const std::uint8_t* const target = TargetAt(slot);
        return target ? List<T>(target) : List<T>();
    }
    Bytes BytesAt(int slot) const {
        const std::uint8_t* const target = TargetAt(slot);
        return target ? Bytes(target + 4, ReadNumber<std::uint32_t>(target)) : Bytes();
    }

private:
    const std::uint8_t* FieldAt(int slot) const {
        const auto* const self = reinterpret_cast<const std::uint8_t*>(this);
        const std::uint8_t* const offsets = self - ReadNumber<std::int32_t>(self);
        const int place = 4 + 2 * slot;
        if (place >= ReadNumber<std::uint16_t>(offsets)) return nullptr;  // the sender is older than this field
        const auto offset = ReadNumber<std::uint16_t>(offsets + place);
        return offset ? self + offset : nullptr;
    }
    const std::uint8_t* TargetAt(int slot) const {
        const std::uint8_t* const field = FieldAt(slot);
        return field ? field + ReadNumber<std::uint32_t>(field) : nullptr;
    }
};

// Returns the record, or an empty one for null.
template <class T>
const T& OrEmpty(const T* record) {
    alignas(4) static constexpr std::uint8_t kEmpty[] = {4, 0, 4, 0, 4, 0, 0, 0};
    return record ? *record : *reinterpret_cast<const T*>(kEmpty + 4);
}

}  // namespace game::proto
