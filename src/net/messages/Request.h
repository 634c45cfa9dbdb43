// The field types of requests. Ids and lists are always sent, texts and other records only when they are set.
// tools/generate_protocol.py names the few ids and lists that the server expects to be left out when they are empty.
//     Send(request::GS_USER_BOOKMARK_MODIFY_REQ{.BookmarkID = id, .Name = name, .PosX = x, .PosY = y});
#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "core/ObjID.h"
#include "net/ePACKET_ID.h"

namespace flatbuffers {
class FlatBufferBuilder;
}

namespace game::request {

class Writer;
struct Offset {
    std::uint32_t back = 0;  // distance from the end of the buffer; 0: nothing was written
};

// Accepts enums and signed or unsigned integers without a cast, but no type that could lose digits.
template <class T>
class Number {
    template <class From>
    static constexpr bool Fits() {
        if constexpr (std::is_integral_v<From> && std::is_integral_v<T>) {
            return std::is_same_v<From, T> ||
                   (!std::is_same_v<T, bool> && sizeof(From) <= std::max(sizeof(T), sizeof(int)));  // literals are ints
        } else {
            return std::is_enum_v<From> ||
                   (std::is_convertible_v<From, T> && (std::is_floating_point_v<T> || !std::is_floating_point_v<From>));
        }
    }

public:
    constexpr Number() = default;
    template <class From>
    requires(Fits<From>()) constexpr Number(const From& value) : m_value(static_cast<T>(value)) {}
    constexpr operator T() const { return m_value; }

private:
    T m_value{};
};

// A text travels as UTF-16 with a closing zero, so an empty one is two zero bytes. Other bytes travel as they are.
class Bytes {
public:
    Bytes() = default;
    Bytes(std::string_view text);
    Bytes(const std::string& text) : Bytes(std::string_view(text)) {}
    Bytes(const char* text) : Bytes(std::string_view(text)) {}
    Bytes(std::span<const std::uint8_t> raw) : Bytes(std::vector<std::uint8_t>(raw.begin(), raw.end())) {}
    Bytes(std::vector<std::uint8_t> raw) : m_bytes(std::move(raw)), m_given(true) {}

private:
    friend Writer;
    std::vector<std::uint8_t> m_bytes;
    bool m_given = false;
};

// An optional record. Unlike std::optional, it compiles fast for hundreds of records.
template <class T>
class Given {
public:
    Given() = default;
    Given(T value) : m_value(std::make_shared<const T>(std::move(value))) {}
    const T* Get() const { return static_cast<const T*>(m_value.get()); }

private:
    std::shared_ptr<const void> m_value;
};

}  // namespace game::request

namespace game::answer {  // what a server writes, for tests and peers
using namespace request;
}

namespace game {

// Writes message after message into the same memory.
class MessageBuilder {
public:
    explicit MessageBuilder(std::size_t size = 1024);
    ~MessageBuilder();

    // The result is valid until the next call.
    std::span<const std::uint8_t> Build(const void* message, request::Offset (*write)(const void*, request::Writer&));

private:
    std::unique_ptr<flatbuffers::FlatBufferBuilder> m_builder;
};

// The finished message, as it goes into a frame or into a field of another message.
template <class Message>
std::vector<std::uint8_t> ToBytes(const Message& message) {
    MessageBuilder builder;
    const auto bytes = builder.Build(&message, [](const void* it, request::Writer& writer) {
        return static_cast<const Message*>(it)->Write(writer);
    });
    return {bytes.begin(), bytes.end()};
}

}  // namespace game
