// Holds what a function returns, or the reason why it failed.
//     Result<ServerAddress> ParseServerAddress(std::string_view text) {
//         if (text.empty()) return Error("no server address");
//         return ServerAddress{...};
//     }
#pragma once
#include <sstream>
#include <stdexcept>
#include <string>
#include <utility>
#include <variant>

namespace game {

struct Failure {
    std::string why;
};

// Streams the parts one after another, so whatever has an operator<< can be a part: Error("level
// ", 7) holds "level 7".
template <class... Parts>
Failure Error(const Parts&... parts) {
    std::ostringstream text;
    (text << ... << parts);
    return {std::move(text).str()};
}

template <class T = std::monostate>
class Result {
public:
    // This constructor and the next are implicit, so that a function can return either a plain
    // value or an Error(...).
    Result(T value) : m_state(std::in_place_index<0>, std::move(value)) {}
    Result(Failure failure) : m_state(std::in_place_index<1>, std::move(failure)) {}
    // For a function with nothing to return: the variant starts with its first alternative, so
    // Result<>() is a success.
    Result() requires std::is_same_v<T, std::monostate> {}

    bool Ok() const { return m_state.index() == 0; }
    explicit operator bool() const { return Ok(); }
    std::string Why() const { return Ok() ? std::string() : std::get<1>(m_state).why; }

    T& operator*() { return Value(*this); }
    const T& operator*() const { return Value(*this); }
    T* operator->() { return &Value(*this); }
    const T* operator->() const { return &Value(*this); }

private:
    template <class Self>
    static auto& Value(Self& self) {
        // Reading a failed result throws with the reason in the message, so test Ok() first.
        if (!self.Ok()) throw std::logic_error("no result: " + self.Why());
        return std::get<0>(self.m_state);
    }

    std::variant<T, Failure> m_state;
};

}  // namespace game
